#pragma once

// The lobby of the battles between Norwends has music of its own; the field's comes back when the player leaves it.
struct LobbyMusic {
    static constexpr int kVersus = 419, kTogether = 422;
    static void Play(int id);
    static void Leave();
};
