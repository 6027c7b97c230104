#include "Process.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <stdexcept>
#include <thread>

namespace Process {

// What a new process does with the files of this one.
struct FileActions {
    FileActions() { posix_spawn_file_actions_init(&list); }
    ~FileActions() { posix_spawn_file_actions_destroy(&list); }
    FileActions(const FileActions&) = delete;
    posix_spawn_file_actions_t list;
};

static pid_t Spawn(std::vector<std::string>& arguments, const FileActions& actions) {
    std::vector<char*> pointers;
    for (std::string& argument : arguments)
        pointers.push_back(argument.data());
    pointers.push_back(nullptr);
    pid_t process = 0;
    if (posix_spawnp(&process, pointers[0], &actions.list, nullptr, pointers.data(), environ) != 0)
        throw std::runtime_error("can't start " + arguments[0]);
    return process;
}

// It may outlive the game, so it gets none of the game's files and pipes.
void Start(std::vector<std::string> arguments) {
    FileActions actions;
    posix_spawn_file_actions_addclosefrom_np(&actions.list, STDERR_FILENO + 1);
    const pid_t process = Spawn(arguments, actions);
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

std::string Output(std::vector<std::string> arguments) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0)
        throw std::runtime_error("no pipe for " + arguments[0]);
    FileActions actions;
    posix_spawn_file_actions_adddup2(&actions.list, ends[1], STDOUT_FILENO);
    pid_t process = 0;
    try {
        process = Spawn(arguments, actions);
    } catch (...) {
        close(ends[0]);
        close(ends[1]);
        throw;
    }
    close(ends[1]);
    std::string output;
    char piece[4096];
    for (ssize_t count; (count = read(ends[0], piece, sizeof piece)) > 0;)
        output.append(piece, static_cast<std::size_t>(count));
    close(ends[0]);
    waitpid(process, nullptr, 0);
    return output;
}

}  // namespace Process
