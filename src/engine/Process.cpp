#include "Process.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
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

static void Forget(pid_t process, std::function<void()> onFailure = {}) {
    std::thread([process, onFailure = std::move(onFailure)] {
        int status = 0;
        if (waitpid(process, &status, 0) == process && status != 0 && onFailure)
            onFailure();
    }).detach();
}

// It may outlive the game, so it gets none of the game's files and pipes.
void Start(std::vector<std::string> arguments, std::function<void()> onFailure) {
    FileActions actions;
    posix_spawn_file_actions_addclosefrom_np(&actions.list, STDERR_FILENO + 1);
    Forget(Spawn(arguments, actions), std::move(onFailure));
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

// ---- Beside the game

static void WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t count = write(file, bytes.data(), bytes.size());
        if (count <= 0)
            throw std::runtime_error("no memory for the input of a program");
        bytes.remove_prefix(static_cast<std::size_t>(count));
    }
}

Task::Task(std::vector<std::string> arguments, std::string_view input) : answer_(memfd_create("answer", MFD_CLOEXEC)) {
    const int question = memfd_create("question", MFD_CLOEXEC);
    try {
        WriteAll(question, input);
        lseek(question, 0, SEEK_SET);
        FileActions actions;
        posix_spawn_file_actions_adddup2(&actions.list, question, STDIN_FILENO);
        posix_spawn_file_actions_adddup2(&actions.list, answer_, STDOUT_FILENO);
        posix_spawn_file_actions_addclosefrom_np(&actions.list, STDERR_FILENO + 1);
        process_ = Spawn(arguments, actions);
    } catch (...) {
        close(question);
        close(answer_);
        throw;
    }
    close(question);
}

Task& Task::operator=(Task&& other) noexcept {
    std::swap(process_, other.process_);
    std::swap(answer_, other.answer_);
    std::swap(status_, other.status_);
    return *this;
}

Task::~Task() {
    if (process_) {
        kill(process_, SIGKILL);
        Forget(process_);  // a large one takes a while to end
    }
    if (answer_ >= 0)
        close(answer_);
}

bool Task::IsDone() {
    if (process_ && waitpid(process_, &status_, WNOHANG) == process_)
        process_ = 0;
    return answer_ >= 0 && !process_;
}

std::string Task::Answer() const {
    if (status_ != 0)
        throw std::runtime_error("the program has failed");
    struct stat file {};
    fstat(answer_, &file);
    std::string answer(static_cast<std::size_t>(file.st_size), '\0');
    if (pread(answer_, answer.data(), answer.size(), 0) != file.st_size)
        throw std::runtime_error("the answer of a program can't be read");
    return answer;
}

}  // namespace Process
