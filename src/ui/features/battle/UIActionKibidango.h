#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Tween;
class UIActionKibidango;
class UIIcon;

// An item that is thrown at a beast, so that it may join the player.
class UIActionKibidangoButton : public NorwendBehaviour {
public:
    Setting<std::uint64_t> itemCode{"itemCode"};
    // `mayCatch`: the Norwend is large enough for the beast.
    void Setup(UIActionKibidango& group, bool mayCatch);

private:
    void OnClickMe();
    Bound<UIIcon> icon{"icon"};
    Bound<Label> countLabel{"countLabel"};
    Setting<Color> canColor{"canColor"}, cantColor{"cantColor", {1, 0, 0, 1}};
    Ref<UIActionKibidango> group_;
    std::uint64_t code_ = 0;  // of this block's own kind, where there is one
    bool mayCatch_ = false;
    Handler onClickMe_{"OnClickMe", this, &UIActionKibidangoButton::OnClickMe};
};

// All of them, in battles whose beasts can be tamed.
class UIActionKibidango : public NorwendBehaviour {
public:
    void Setup();
    void ShowError(const char* textKey);
    void Throw(std::uint64_t itemCode);

private:
    void OnClickKibidan();
    void ShowButtons(bool isOpen);
    Bound<Label> errorLabel{"errorLabel"};
    Bound<Tween> errorTween{"errorTween"}, buttonsTween{"buttonsTween"};
    BoundList<UIActionKibidangoButton> buttons{"buttons", 2};
    bool isOpen_ = false;
    Handler onClickKibidan_{"OnClickKibidan", this, &UIActionKibidango::OnClickKibidan};
};
