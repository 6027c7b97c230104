#include "Log.h"

#include <cxxabi.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <deque>
#include <memory>
#include <mutex>

#include "LogFollower.h"

namespace Log {

namespace {
std::mutex captureLock;  // any thread may write a line
Capture* capture = nullptr;
std::vector<Follower*> followers;
std::deque<Line> recent;
std::size_t count = 0;
std::atomic<void (*)(Level, std::string_view)> listener{nullptr};
}  // namespace

void Keep(std::string_view text) {
    const std::lock_guard lock(captureLock);
    for (Capture* c = capture; c; c = c->outer_)
        c->lines_.emplace_back(text);
}

void SetListener(void (*next)(Level, std::string_view)) {
    listener = next;
}

static void Remember(Level level, std::string_view text) {
    if (const auto listen = listener.load())
        listen(level, text);
    constexpr std::size_t kMost = 500;
    const std::lock_guard lock(captureLock);
    ++count;
    recent.push_back({level, std::string(text)});
    if (recent.size() > kMost)
        recent.pop_front();
}
std::vector<Line> News(std::size_t& known) {
    const std::lock_guard lock(captureLock);
    const std::size_t news = std::min(count - std::min(known, count), recent.size());
    known = count;
    return {recent.end() - static_cast<std::ptrdiff_t>(news), recent.end()};
}

void Info(std::string_view text) {
    Remember(Level::Info, text);
    spdlog::info("{}", text);
}

void Warning(std::string_view text) {
    Keep(text);
    Remember(Level::Warning, text);
    spdlog::warn("{}", text);
}

void Error(std::string_view text) {
    Keep(text);
    Remember(Level::Error, text);
    {
        const std::lock_guard lock(captureLock);
        for (Follower* follower : followers)
            follower->errors_.emplace_back(text);
    }
    spdlog::error("{}", text);
}

void Caught(std::string_view where) {
    std::string text(where);
    try {
        throw;
    } catch (const std::exception& error) {
        text += ": ";
        text += error.what();
    } catch (...) {
        text += ": unknown failure";
    }
    Error(text);
}

void Caught(std::string_view what, const std::type_info& owner) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(owner.name(), nullptr, nullptr, &status),
                                                      std::free);
    Caught(std::string(what) + " of " + (name ? name.get() : owner.name()));
}

Capture::Capture() {
    const std::lock_guard lock(captureLock);
    outer_ = capture;
    capture = this;
}

Capture::~Capture() {
    const std::lock_guard lock(captureLock);
    capture = outer_;
}

Follower::Follower() {
    const std::lock_guard lock(captureLock);
    followers.push_back(this);
}
Follower::~Follower() {
    const std::lock_guard lock(captureLock);
    std::erase(followers, this);
}
std::vector<std::string> Follower::Take() {
    const std::lock_guard lock(captureLock);
    return std::exchange(errors_, {});
}

std::vector<std::string> Capture::Lines() const {
    const std::lock_guard lock(captureLock);
    return lines_;
}

bool Capture::Contains(std::string_view text) const {
    for (const auto& line : Lines())
        if (line.find(text) != line.npos)
            return true;
    return false;
}

}  // namespace Log
