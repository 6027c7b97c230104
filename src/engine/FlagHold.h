#pragma once
#include <utility>

#include "Ref.h"

// Keeps a flag of its owner set for as long as it lives: in a routine until that ends, also when somebody stops it or
// the owner goes first. A flag that is set already belongs to somebody else, and stays.
class FlagHold {
public:
    explicit FlagHold(bool& flag) : flag_(flag), wasSet_(std::exchange(flag, true)) {}
    FlagHold(const Tracked* owner, bool& flag) : FlagHold(flag) { owner_ = owner->GetLife(); }
    FlagHold(const FlagHold&) = delete;
    ~FlagHold() {
        if (!wasSet_ && (owner_ == Life{} || IsAlive(owner_)))
            flag_ = false;
    }

private:
    bool& flag_;
    const bool wasSet_;
    Life owner_;
};
