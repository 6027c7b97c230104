/*
 * Keeps a bit set and raises OnStart or OnEnd only when its value really changes.
 */
#include "FlagControl.h"

#include <utility>

void FlagControl::Set(int mask, int flags) {
    const int before = std::exchange(flags_, (flags_ & ~mask) | flags);
    if (flags_ == before)
        return;
    (flags ? OnStart : OnEnd).Raise(mask);
}

void FlagControl::Reset() {
    flags_ = 0;
    OnStart.Clear();
    OnEnd.Clear();
}
