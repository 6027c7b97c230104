#include "Location.h"

#include <charconv>
#include <chrono>
#include <cmath>

#include "Http.h"

namespace Location {

namespace {

using Clock = std::chrono::steady_clock;

std::string source;
std::optional<Place> pretended, known;
bool isStarted = false, hasFailed = false;
HttpRequest request;
Clock::time_point nextRequest;

std::optional<Place> Read(const std::string& text) {
    Place place;
    const char* end = text.data() + text.size();
    const auto [space, mistake] = std::from_chars(text.data(), end, place.latitude);
    if (mistake != std::errc() || space == end || *space != ' ' ||
        std::from_chars(space + 1, end, place.longitude).ec != std::errc())
        return std::nullopt;
    return std::abs(place.latitude) <= 90 && std::abs(place.longitude) <= 180 ? std::optional(place) : std::nullopt;
}
bool IsAddress() {
    return source.starts_with("http");
}

// Asks anew every few seconds: the player may be on his way.
void Ask() {
    constexpr std::chrono::seconds kPause(5);
    if (request.IsDone()) {
        if (const auto place = request.HasFailed() ? std::nullopt : Read(request.Bytes()))
            known = place;  // else he is still where he was
        hasFailed = !known;
        request = {};
    }
    if (!request && Clock::now() >= nextRequest) {
        request = HttpRequest::Get(source, {.timeoutSeconds = 30, .sizeLimit = 100});
        nextRequest = Clock::now() + kPause;
    }
}

}  // namespace

void Provision(const std::string& text) {
    Stop();
    source = text;
    known = IsAddress() ? std::nullopt : Read(text);
}

bool IsEnabledByUser() {
    return pretended || !source.empty();
}
Status GetStatus() {
    if (!isStarted)
        return Status::Stopped;
    if (pretended)
        return Status::Running;
    if (IsAddress())
        Ask();
    return known ? Status::Running : hasFailed || !IsAddress() ? Status::Failed : Status::Initializing;
}
void Start() {
    isStarted = true;
    hasFailed = false;
    nextRequest = {};
}
void Stop() {
    isStarted = false;
    request = {};
    if (IsAddress())
        known.reset();
}
Place Last() {
    return pretended ? *pretended : known.value_or(Place());
}
void Pretend(std::optional<Place> place) {
    pretended = place;
}

}  // namespace Location
