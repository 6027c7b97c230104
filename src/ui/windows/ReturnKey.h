#pragma once

// Return, or Enter beside the digits, where it presses a button. What the player writes has the key first.
class ReturnKey {
public:
    bool WentDown();  // asked once a frame

private:
    bool wasFree_ = false;  // in the frame before
};
