#include "Profiler.h"

#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <ctime>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "CrashRecord.h"
#include "SignalPlace.h"
#include "TextFormat.h"

namespace {

using Clock = std::chrono::steady_clock;
using Milliseconds = std::chrono::duration<double, std::milli>;

struct Sample {
    Clock::time_point time;
    std::span<void*> places;  // the innermost first
    void* room[128];
};
constexpr std::size_t kMost = 1 << 16;
std::unique_ptr<Sample[]> samples;
std::atomic<std::size_t> count{0};
std::vector<Clock::time_point> frames;  // where they begin
timer_t timer;

void OnSample(int, siginfo_t*, void* context) {
    const int error = errno;
    if (const std::size_t next = count; next < kMost) {
        Sample& sample = samples[next];
        sample.time = Clock::now();
        sample.places = SignalPlaces(context, sample.room);
        count = next + 1;
    }
    errno = error;
}

// Somebody's time, and whom he has called meanwhile.
struct Call {
    Milliseconds time{};
    std::map<std::string, Call> calls{};

    void Describe(std::string& text, Milliseconds least, const std::string& margin = "") const {
        std::vector<std::pair<Milliseconds, std::string>> sorted;
        for (const auto& [name, call] : calls)
            if (call.time >= least)
                sorted.emplace_back(call.time, name);
        std::sort(sorted.rbegin(), sorted.rend());
        for (const auto& [taken, name] : sorted) {
            text += FormatText("{0}{1:0.0} ms {2}\n", margin, taken.count(), name);
            calls.at(name).Describe(text, least, margin + " ");
        }
    }
};

// Where it was called: it returns behind that.
std::uint64_t AddressOf(const void* place) {
    return reinterpret_cast<std::uintptr_t>(place) - 1;
}

}  // namespace

void Profiler::Begin() {
    constexpr long kMillisecond = 1'000'000;
    if (samples)
        return;
    void* here;
    backtrace(&here, 1);  // the handler may not load what this needs
    samples.reset(new Sample[kMost]);
    count = 0;
    frames = {Clock::now()};
    struct sigaction action {};
    action.sa_sigaction = &OnSample;
    action.sa_flags = SA_SIGINFO | SA_RESTART;
    sigaction(SIGPROF, &action, nullptr);
    sigevent event{};
    event.sigev_notify = SIGEV_THREAD_ID;
    event.sigev_signo = SIGPROF;
    event._sigev_un._tid = gettid();
    if (timer_create(CLOCK_MONOTONIC, &event, &timer) != 0)
        return samples.reset();
    const itimerspec time{{0, kMillisecond}, {0, kMillisecond}};
    timer_settime(timer, 0, &time, nullptr);
}
void Profiler::NextFrame() {
    frames.push_back(Clock::now());
}
std::string Profiler::End() {
    if (!samples)
        return "";
    timer_delete(timer);
    NextFrame();
    std::map<std::uint64_t, std::string> names;
    for (std::size_t i = 0; i < count; ++i)
        for (const void* place : samples[i].places)
            names[AddressOf(place)];
    CrashRecord::NameFunctions(names);

    std::size_t longest = 1;
    for (std::size_t i = 1; i < frames.size(); ++i)
        if (frames[i] - frames[i - 1] > frames[longest] - frames[longest - 1])
            longest = i;
    Call inLongest, inAll;
    for (std::size_t i = 0; i < count; ++i) {
        const Sample& sample = samples[i];
        // Since the last one: a thread that waits for a disk hears no signal meanwhile.
        const Milliseconds time = sample.time - (i ? samples[i - 1].time : frames.front());
        const bool isInLongest = frames[longest - 1] < sample.time && sample.time <= frames[longest];
        for (Call* call : {&inAll, isInLongest ? &inLongest : nullptr}) {
            if (call)
                call->time += time;
            for (std::size_t depth = sample.places.size(); call && depth-- > 0;) {
                call = &call->calls[names[AddressOf(sample.places[depth])]];
                call->time += time;
            }
        }
    }
    samples.reset();
    const Milliseconds most = frames[longest] - frames[longest - 1];
    std::string text = FormatText("The longest of {0} frames took {1:0} ms\n", frames.size() - 1, most.count());
    inLongest.Describe(text, most / 100);
    text += "\nAll of them\n";
    inAll.Describe(text, inAll.time / 100);
    return text;
}
