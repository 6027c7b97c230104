#pragma once

// Keeps a flag set for as long as it lives: in a routine until that ends, also when somebody stops it.
class FlagHold {
public:
    explicit FlagHold(bool& flag) : flag_(flag) { flag = true; }
    FlagHold(const FlagHold&) = delete;
    ~FlagHold() { flag_ = false; }

private:
    bool& flag_;
};
