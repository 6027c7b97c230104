#pragma once
#include <optional>

// Where on earth the device is. It tells only while somebody has asked for it; machines like this one never know,
// unless a script or a test says so.
namespace Location {

struct Place {
    float latitude = 0, longitude = 0;
};
enum class Status { Stopped, Initializing, Running, Failed };

bool IsEnabledByUser();
Status GetStatus();
void Start();
void Stop();
Place Last();  // while it is running

void Pretend(std::optional<Place> place);  // none: the device doesn't tell

}  // namespace Location
