#pragma once
#include "Ref.h"

// Keeps a flag of its owner set for as long as it lives: in a routine until that ends, also when somebody stops it or
// the owner goes first.
class FlagHold {
public:
    explicit FlagHold(bool& flag) : flag_(flag) { flag = true; }
    FlagHold(const Tracked* owner, bool& flag) : FlagHold(flag) { owner_ = owner->GetLife(); }
    FlagHold(const FlagHold&) = delete;
    ~FlagHold() {
        if (owner_ == Life{} || IsAlive(owner_))
            flag_ = false;
    }

private:
    bool& flag_;
    Life owner_;
};
