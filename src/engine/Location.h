#pragma once
#include <optional>
#include <string>

// Where on earth the device is. It tells only while somebody has asked for it.
namespace Location {

struct Place {
    float latitude = 0, longitude = 0;
};
enum class Status { Stopped, Initializing, Running, Failed };

// A machine like this one has to be told: "LATITUDE LONGITUDE", or the address of a service that answers so. Empty: it
// never knows.
void Provision(const std::string& source);

bool IsEnabledByUser();
Status GetStatus();
void Start();
void Stop();
Place Last();  // while it is running

void Pretend(std::optional<Place> place);  // for tests and scripts, in place of the true one

}  // namespace Location
