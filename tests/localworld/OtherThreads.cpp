#include "OtherThreads.h"

#include <dirent.h>
#include <fcntl.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <cstring>
#include <map>
#include <string>
#include <thread>

static char StateOf(int thread) {  // 0 once it has ended
    char text[256];
    const auto size = pread(thread, text, sizeof text - 1, 0);
    text[size > 0 ? size : 0] = 0;
    const char* name = std::strrchr(text, ')');  // its state follows
    return name ? name[2] : 0;
}

static bool AreAllAsleep() {
    static DIR* const tasks = opendir("/proc/self/task");
    static std::map<int, int> files;  // of each thread: opened once, since this is asked several times a frame
    const int own = gettid();
    rewinddir(tasks);
    while (const dirent* entry = readdir(tasks)) {
        const int thread = std::atoi(entry->d_name);
        if (!thread || thread == own)
            continue;
        const auto [file, isNew] = files.try_emplace(thread);
        if (isNew)
            file->second = openat(dirfd(tasks), (std::string(entry->d_name) + "/stat").c_str(), O_RDONLY | O_CLOEXEC);
        const char state = StateOf(file->second);
        if (!state) {
            close(file->second);
            files.erase(file);
        }
        if (!state || state == 'R' || state == 'D')
            return false;
    }
    return true;
}

void AwaitOtherThreads() {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::seconds(2);
    // One that was seen asleep may have been woken by the next: they all sleep when they do so twice.
    for (int quiet = 0; quiet < 2 && Clock::now() < end;) {
        quiet = AreAllAsleep() ? quiet + 1 : 0;
        if (!quiet)
            std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
}
