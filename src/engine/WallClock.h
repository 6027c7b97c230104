#pragma once
#include "DateTime.h"

// The device's own clock and time zone. Whoever stores a date says in its name which of the two it is.
namespace WallClock {

DateTime UtcNow();
DateTime LocalNow();
DateTime ToLocal(DateTime utc);
DateTime ToUtc(DateTime local);
double SecondsSinceStart();  // of the program; whoever sets the device's clock doesn't move it

// While one lives the clock stands still, and a test moves it by hand.
class Fixed {
public:
    explicit Fixed(DateTime utc);
    ~Fixed();
    Fixed(const Fixed&) = delete;
    void Set(DateTime utc);
    void Advance(double seconds) { Set(UtcNow().AddSeconds(seconds)); }
};

}  // namespace WallClock
