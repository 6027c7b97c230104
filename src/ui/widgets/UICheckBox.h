/*
 * A box whose mark flips on a click; OnToggle then carries the new state, which a direct Check
 * doesn't raise.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Event.h"

class Sprite;
class Toggle;

class UICheckBox : public Component {
public:
    Bound<Sprite> checkSprite{"checkSprite"};
    Event<bool> OnToggle;
    void Check(bool check);  // without telling anybody
    void Toggle();
    void RemoveAllEvent() { OnToggle.Clear(); }

private:
    void OnClickBodyButton() { Toggle(); }
    Handler onClickBodyButton_{"OnClickBodyButton", this, &UICheckBox::OnClickBodyButton};
};
