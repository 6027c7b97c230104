#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class UIRemainingTime;

// How long it takes until the season begins, or ends. Nothing is shown where the server has told no times.
class UIEnigmaSeasonTime : public NorwendBehaviour {
public:
    void Show();

private:
    void Show(const char* text, std::uint64_t time);
    Bound<UIRemainingTime> remainingTime{"remainingTime"};
    Bound<Label> remainingTimeLabel{"remainingTimeLabel"};
};
