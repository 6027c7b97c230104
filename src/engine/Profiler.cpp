#include "Profiler.h"

#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <ctime>
#include <map>
#include <utility>
#include <vector>

#include "CrashRecord.h"
#include "SignalPlace.h"
#include "TextFormat.h"

namespace {

constexpr std::size_t kMost = 1 << 16;
std::uint64_t samples[kMost];
std::atomic<std::size_t> count{0};
timer_t timer;
bool isRunning = false;

void OnSample(int, siginfo_t*, void* context) {
    if (const std::size_t next = count; next < kMost) {
        samples[next] = SignalPlace(context);
        count = next + 1;
    }
}

}  // namespace

void Profiler::Begin() {
    constexpr long kMillisecond = 1'000'000;
    if (isRunning)
        return;
    count = 0;
    struct sigaction action {};
    action.sa_sigaction = &OnSample;
    action.sa_flags = SA_SIGINFO | SA_RESTART;
    sigaction(SIGPROF, &action, nullptr);
    sigevent event{};
    event.sigev_notify = SIGEV_THREAD_ID;
    event.sigev_signo = SIGPROF;
    event._sigev_un._tid = gettid();
    if (timer_create(CLOCK_THREAD_CPUTIME_ID, &event, &timer) != 0)
        return;
    const itimerspec time{{0, kMillisecond}, {0, kMillisecond}};
    timer_settime(timer, 0, &time, nullptr);
    isRunning = true;
}
bool Profiler::IsRunning() {
    return isRunning;
}
std::string Profiler::End() {
    if (!std::exchange(isRunning, false))
        return "";
    timer_delete(timer);
    std::map<std::uint64_t, int> places;
    for (std::size_t i = 0; i < count; ++i)
        ++places[samples[i]];
    std::vector<std::uint64_t> addresses;
    for (const auto& [address, times] : places)
        addresses.push_back(address);
    const auto names = CrashRecord::FunctionsAt(addresses);
    std::map<std::string, int> functions;
    for (std::size_t i = 0; i < names.size(); ++i)
        functions[names[i]] += places[addresses[i]];
    std::vector<std::pair<int, std::string>> sorted;
    for (const auto& [name, times] : functions)
        sorted.emplace_back(times, name);
    std::sort(sorted.rbegin(), sorted.rend());
    std::string text;
    for (const auto& [times, name] : sorted)
        text += FormatText("{0:0.0}% {1}\n", 100.0 * times / static_cast<double>(count), name);
    return text;
}
