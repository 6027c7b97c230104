#pragma once
#include "CommonDialogManager.h"
#include "engine/Time.h"

// How long the player waits for something. While a dialog asks, it is the player who is awaited, and nothing runs out.
class Patience {
public:
    explicit Patience(double seconds) : left_(seconds) {}
    bool IsOver() {  // asked once a frame
        if (!CommonDialogManager::IsCommonDialogOpened())
            left_ -= Time::Delta();
        return left_ <= 0;
    }

private:
    double left_;
};
