#pragma once
#include "Signal.h"
#include "Widget.h"

// Look, HitBox and enabled flag are three separate switches: a button that only looks disabled can still be clicked.
class Button : public Component {
public:
    enum class State { Normal, Hover, Pressed, Disabled };

    Signal onClick{"onClick"};
    Bound<SceneObject> tweenTarget{"tweenTarget",
                                   Absent};          // whose colour and sprite change; else the button's own object
    static constexpr Color kDarker{-1, -1, -1, -1};  // the normal one, a little darker
    Setting<Color> hover{"hover", kDarker}, pressed{"pressed", kDarker}, disabledColor{"disabledColor", Color::Gray()};
    Setting<std::string> hoverSprite{"hoverSprite"}, pressedSprite{"pressedSprite"},
        disabledSprite{"disabledSprite"};                  // empty: the normal one
    Setting<float> duration{"duration", 0.2f};             // of a change of colour, in seconds
    Setting<bool> CanChangeState{"canChangeState", true};  // for the pointer: code may always change it

    static inline Ref<Button> current;  // the one whose click is being delivered

    State GetState() const { return state_; }
    void SetState(State state, bool immediate);
    void UpdateColor(bool immediate);
    Color DefaultColor() const;  // of the normal state; at first the target's own
    void SetDefaultColor(const Color& color);
    std::string NormalSprite() const;
    void SetNormalSprite(const std::string& name);

    // Its HitBox and its look together.
    bool IsClickable() const;
    void SetClickable(bool on, bool immediate = false);

    void OnClick() override;
    void OnPress(bool down) override;
    void OnHover(bool over) override;

private:
    void OnWake() override;
    void OnHidden() override;
    Widget* Target() const;
    void Apply(bool immediate);
    Color Darker(const Color& wanted, float strength) const;

    Setting<State> state_{"state"};
    Setting<Color> defaultColor_{"defaultColor", {-1, -1, -1, -1}};  // not yet taken from the target
    Setting<std::string> normalSprite_{"normalSprite"};
    bool over_ = false;
};
