#include "CrashFiles.h"

#include <execinfo.h>
#include <fcntl.h>
#include <pthread.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <cstring>
#include <ctime>
#include <thread>

#include "SignalPlace.h"

// All that a handler reads is of a fixed size and always there: a line that is being changed may be torn, no more.

namespace {

constexpr int kCrashes[] = {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL};
constexpr int kHang = SIGUSR2;
constexpr int kMostFrames = 64;

constexpr std::size_t kNotes = 64, kNoteSize = 256, kFactsSize = 2048;
char notes[kNotes][kNoteSize];
std::atomic<std::size_t> noteCount{0};
char facts[2][kFactsSize];
std::atomic<int> currentFacts{0};

char crashFile[1024], hangFile[1024];

template <std::size_t size>
void Copy(std::string_view text, char (&place)[size]) {
    const std::size_t length = std::min(text.size(), size - 1);
    std::memcpy(place, text.data(), length);
    place[length] = 0;
}

// ---- In the handler

class Writer {
public:
    explicit Writer(const char* file) : file_(open(file, O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600)) {}
    ~Writer() {
        Flush();
        if (file_ >= 0)
            close(file_);
    }
    void Add(const char* text, std::size_t length) {
        for (std::size_t i = 0; i < length; ++i) {
            if (used_ == sizeof buffer_)
                Flush();
            buffer_[used_++] = text[i];
        }
    }
    void Add(const char* text) { Add(text, strnlen(text, kFactsSize)); }
    void AddNumber(std::uint64_t number, unsigned base = 10) {
        char digits[20];
        std::size_t first = sizeof digits;
        do
            digits[--first] = "0123456789abcdef"[number % base];
        while (number /= base);
        Add(digits + first, sizeof digits - first);
    }
    void AddFile(const char* name) {
        const int file = open(name, O_RDONLY | O_CLOEXEC);
        char bytes[512];
        for (ssize_t count; file >= 0 && (count = read(file, bytes, sizeof bytes)) > 0;)
            Add(bytes, static_cast<std::size_t>(count));
        if (file >= 0)
            close(file);
    }

    void Flush() {
        for (std::size_t done = 0; file_ >= 0 && done < used_;) {
            const ssize_t count = write(file_, buffer_ + done, used_ - done);
            if (count <= 0)
                break;
            done += static_cast<std::size_t>(count);
        }
        used_ = 0;
    }

private:
    const int file_;
    char buffer_[512];
    std::size_t used_ = 0;
};

// The stack comes late: to walk it is what may fail.
void WriteFile(const char* file, int signal, const void* context) {
    Writer writer(file);
    writer.Add("signal ");
    writer.AddNumber(static_cast<unsigned>(signal));
    writer.Add("\ntime ");
    writer.AddNumber(static_cast<std::uint64_t>(time(nullptr)));
    writer.Add("\n");
    writer.Add(facts[currentFacts]);
    const std::size_t count = noteCount;
    for (std::size_t i = count > kNotes ? count - kNotes : 0; i < count; ++i) {
        writer.Add("note ");
        writer.Add(notes[i % kNotes]);
        writer.Add("\n");
    }
    writer.Flush();
    void* frames[kMostFrames];
    for (const void* frame : SignalPlaces(context, frames)) {
        writer.Add("frame ");
        writer.AddNumber(reinterpret_cast<std::uintptr_t>(frame), 16);
        writer.Add("\n");
    }
    writer.Add("maps\n");
    writer.AddFile("/proc/self/maps");
}

std::atomic_flag isCrashing = ATOMIC_FLAG_INIT;

// The program ends as it would have without it.
void OnCrash(int signal, siginfo_t*, void* context) {
    if (isCrashing.test_and_set())
        for (;;)  // in another thread: the first one ends them all
            pause();
    constexpr int kPatience = 5;
    std::signal(SIGALRM, SIG_DFL);
    alarm(kPatience);
    WriteFile(crashFile, signal, context);
    std::signal(signal, SIG_DFL);
    raise(signal);
}

// ---- The main loop

constexpr int kMostSeconds = 5;
std::atomic<bool> watchesLoop{false}, hasHung{false};
std::atomic<unsigned> beats{0};
pthread_t mainThread;

void OnHang(int signal, siginfo_t*, void* context) {
    const int error = errno;
    WriteFile(hangFile, signal, context);
    hasHung = true;
    errno = error;
}

// Counts its own seconds: where the whole program was stopped, nobody hung.
void WatchLoop() {
    unsigned last = beats;
    for (int silent = 0;;) {
        std::this_thread::sleep_for(std::chrono::seconds(1));
        silent = watchesLoop && last == beats ? silent + 1 : 0;
        last = beats;
        if (silent == kMostSeconds)
            pthread_kill(mainThread, kHang);
    }
}

using Handler = void (*)(int, siginfo_t*, void*);

Handler HandlerOf(int signal) {  // null: nobody's
    struct sigaction now {};
    sigaction(signal, nullptr, &now);
    return now.sa_sigaction;
}
void Answer(int signal, Handler handler) {
    struct sigaction action {};
    action.sa_sigaction = handler;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK | SA_RESTART;
    sigaction(signal, &action, nullptr);
}

}  // namespace

void CrashFiles::Watch(const std::filesystem::path& folder, Wishes wishes) {
    StopWatching();
    if (HandlerOf(SIGSEGV))
        return;
    std::error_code none;  // without a folder, as on a full disk, no crash is kept
    std::filesystem::create_directories(folder, none);
    const std::string run = std::to_string(time(nullptr)) + "-" + std::to_string(getpid());
    Copy((folder / (run + "-crash")).string(), crashFile);
    Copy((folder / (run + "-hang")).string(), hangFile);
    void* frame;
    backtrace(&frame, 1);  // loads what it needs: later it may not

    // A stack that has overflown is no place for a handler.
    static char stack[64 << 10];
    stack_t other{};
    other.ss_sp = stack;
    other.ss_size = sizeof stack;
    sigaltstack(&other, nullptr);
    if (wishes.crashes)
        for (const int signal : kCrashes)
            if (!HandlerOf(signal))
                Answer(signal, &OnCrash);
    if (wishes.hangs && (!HandlerOf(kHang) || HandlerOf(kHang) == &OnHang)) {
        Answer(kHang, &OnHang);
        mainThread = pthread_self();
        watchesLoop = true;
        static const bool once = (std::thread(&WatchLoop).detach(), true);
        (void)once;
    }
}
void CrashFiles::StopWatching() {
    watchesLoop = false;
    for (const int signal : kCrashes)
        if (HandlerOf(signal) == &OnCrash)
            std::signal(signal, SIG_DFL);
}
bool CrashFiles::Beat() {
    ++beats;
    return hasHung.exchange(false);
}

void CrashFiles::SetFacts(std::string_view text) {
    const int next = 1 - currentFacts;
    Copy(text, facts[next]);
    currentFacts = next;
}
void CrashFiles::Note(std::string_view line) {
    char(&place)[kNoteSize] = notes[noteCount++ % kNotes];
    Copy(line, place);
    std::replace(place, place + std::strlen(place), '\n', ' ');
}
std::vector<std::string> CrashFiles::Notes() {
    std::vector<std::string> all;
    const std::size_t count = noteCount;
    for (std::size_t i = count > kNotes ? count - kNotes : 0; i < count; ++i)
        all.emplace_back(notes[i % kNotes], strnlen(notes[i % kNotes], kNoteSize));
    return all;
}
