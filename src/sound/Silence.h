#pragma once
#include "sound/SoundManager.h"

// Nothing of the game is heard while any of these lives: those of a film, or of a dark screen that saves power.
class Silence {
public:
    Silence() { Change(1); }
    Silence(const Silence&) = delete;
    ~Silence() { Change(-1); }

private:
    static void Change(int by) { Norwend::Zoz::SoundManager::SetMuteAtTemporary((count_ += by) > 0); }
    static inline int count_ = 0;
};
