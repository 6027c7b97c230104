#include "Until.h"

#include "Time.h"

Routine AwaitCondition(bool (*holds)(void* condition), void* condition, double seconds) {
    const double until = Time::UnscaledNow() + seconds;
    do
        co_await NextFrame();
    while (!holds(condition) && Time::UnscaledNow() < until);
}
