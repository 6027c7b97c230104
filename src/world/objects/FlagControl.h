#pragma once
#include "engine/Event.h"

// Bits that several causes hold, each its own: one that ends doesn't end the others.
class FlagControl {
public:
    Event<int> OnStart, OnEnd;  // with the bits that were asked for, whatever else is set

    int value() const { return flags_; }
    bool IsActive() const { return flags_ != 0; }
    bool IsActive(int mask) const { return (flags_ & mask) != 0; }
    void On(int flags) { Set(flags, flags); }
    void Off(int flags) { Set(flags, 0); }
    void Set(int mask, int flags);
    void Reset();  // and nobody listens any more

private:
    int flags_ = 0;
};
