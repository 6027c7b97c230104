#include "Location.h"

namespace Location {

static std::optional<Place> pretended;
static bool isStarted = false;

bool IsEnabledByUser() {
    return pretended.has_value();
}
Status GetStatus() {
    return !isStarted ? Status::Stopped : pretended ? Status::Running : Status::Failed;
}
void Start() {
    isStarted = true;
}
void Stop() {
    isStarted = false;
}
Place Last() {
    return pretended.value_or(Place());
}
void Pretend(std::optional<Place> place) {
    pretended = place;
}

}  // namespace Location
