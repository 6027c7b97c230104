#include "Location.h"

#include <chrono>
#include <cmath>

#include "Http.h"
#include "ParseText.h"

namespace Location {

namespace {

using Clock = std::chrono::steady_clock;

std::string source;
std::optional<Place> pretended, known;
bool isStarted = false, hasFailed = false;
HttpRequest request;
Clock::time_point nextRequest;

std::optional<Place> Read(std::string_view text) {
    const auto latitude = TakeNumber<float>(text);
    text.remove_prefix(text.starts_with(' '));
    const auto longitude = TakeNumber<float>(text);
    const bool isPlace = latitude && longitude && std::abs(*latitude) <= 90 && std::abs(*longitude) <= 180;
    return isPlace ? std::optional(Place{*latitude, *longitude}) : std::nullopt;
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
