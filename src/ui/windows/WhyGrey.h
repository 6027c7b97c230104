#pragma once
#include <string>

#include "engine/Component.h"
#include "engine/OrNull.h"

class Button;

// On a button that is grey for now: whoever presses it reads why.
class WhyGrey : public Component {
public:
    // `reason` is the key of a text, or the text itself; null where a press says nothing. What is greyed here is given
    // back by the same function.
    static void EnableButton(OrNull<Button> button, bool isEnabled, const char* reason);

private:
    void OnClick() override;
    std::string reason_;  // empty while the button can be used
};
