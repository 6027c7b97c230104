/*
 * Judges by Linux's /proc/self/task whether the other threads have work left: two rounds in a row
 * must find none running or in an uninterruptible wait, and two seconds are the limit.
 */
#include "OtherThreads.h"

#include <dirent.h>
#include <fcntl.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <string>
#include <thread>

static bool IsAsleep(int tasks, const char* thread) {
    const int file = openat(tasks, (std::string(thread) + "/stat").c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return true;  // it has ended
    char text[256];
    const auto size = read(file, text, sizeof text - 1);
    close(file);
    text[size > 0 ? size : 0] = 0;
    // The thread's name stands in parentheses and may contain some itself, so the last one is
    // sought: in "12 (a) b) S" the state is S, two characters on.
    const char* name = std::strrchr(text, ')');  // its state follows
    return !name || (name[2] != 'R' && name[2] != 'D');
}

static bool AreAllAsleep() {
    const std::unique_ptr<DIR, int (*)(DIR*)> tasks(opendir("/proc/self/task"), &closedir);
    // The calling thread is running while it looks, so counting it would make the answer false
    // each time.
    const int own = gettid();
    while (const dirent* entry = tasks ? readdir(tasks.get()) : nullptr)
        if (entry->d_name[0] != '.' && std::atoi(entry->d_name) != own && !IsAsleep(dirfd(tasks.get()), entry->d_name))
            return false;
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
