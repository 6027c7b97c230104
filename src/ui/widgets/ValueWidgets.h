/*
 * Declares the small components that show a state or number set by their owner: scaling buttons,
 * check boxes, button pairs, costs, counting numbers and stars. Bound members are the widgets they
 * act on, while private fields hold what those widgets can't tell, such as the resting size or the
 * running count. Owners call the setters; press, hover and frame events drive the rest.
 */
#pragma once
#include "UIIcon.h"
#include "engine/Event.h"

class Button;
class Label;
class Sprite;
class Toggle;

// What windows put on their buttons, toggles and labels.

// Grows and shrinks under the pointer.
class UIButtonCustomizedScale : public Component {
public:
    // Optional; without it the component's own object is scaled.
    Bound<SceneObject> tweenTarget{"tweenTarget", Absent};
    // Factors of the resting scale, not sizes: one means unchanged.
    Setting<Vector3> hover{"hover", Vector3::One()}, pressed{"pressed", {0.8f, 0.8f, 0.8f}};
    Setting<float> duration{"duration", 0.1f};

    void OnPress(bool isPressed) override;
    void OnHover(bool isOver) override;
    void OnSelect(bool isSelected) override;

private:
    void OnFirstFrame() override;
    void OnHidden() override;
    SceneObject& Target() const;
    void ScaleTo(Vector3 factor);
    // The resting scale, valid once started_ is true.
    Vector3 scale_ = Vector3::One();
    // over_ tells a release which size to return to.
    bool started_ = false, over_ = false;
};

// Keeps no flag of its own: checked means that checkSprite's object is active.
class UICheckBox : public Component {
public:
    Bound<Sprite> checkSprite{"checkSprite"};
    // Carries the new state, after the sprite has changed.
    Event<bool> OnToggle;
    void Check(bool check);  // without telling anybody
    void Toggle();
    void RemoveAllEvent() { OnToggle.Clear(); }

private:
    // A click takes the path that raises OnToggle, unlike a call of Check.
    void OnClickBodyButton() { Toggle(); }
    Handler onClickBodyButton_{"OnClickBodyButton", this, &UICheckBox::OnClickBodyButton};
};

class UIFavoriteButton : public NorwendBehaviour {
public:
    Bound<Sprite> LockButton{"LockButton"}, UnLockButton{"UnLockButton"};
    void ApplyLockSprite(bool favorite);
};

class UIFilterButton : public Component {
public:
    Bound<Button> defaultButton{"defaultButton"}, usingButton{"usingButton"};
    void UpdateButtonView(bool isFiltering);
    void SetActiveAll(bool active);
    void SetButtonState(bool enable);
};

// What something costs beside what the player has.
class UICostView : public NorwendBehaviour {
public:
    Bound<Label> possessionLabel{"possessionLabel"}, costLabel{"costLabel"};
    Bound<UIIcon> possessionIcon{"possessionIcon"}, costIcon{"costIcon"};
    Bound<SceneObject> possessionIconPaymentRoot{"possessionIconPaymentRoot", Absent},
        costIconPaymentRoot{"costIconPaymentRoot", Absent};  // marks of what must be paid for
    Setting<Color> lackLabelColor{"lackLabelColor", {1, 0, 0, 1}};
    Setting<Color> defaultLabelColor{"defaultLabelColor", {0.5333f, 0.345f, 0.1647f, 1}};

    void SetPossessionIcon(Ptr<const NorwendData::IconData> icon, bool isPaymentOnly);
    void SetCostIcon(Ptr<const NorwendData::IconData> icon, bool isPaymentOnly);
    void SetPossessionNum(int number);
    void SetCostNum(int number);

private:
    void UpdateCostColor();
    // Both start at 0, so until the possession is set a cost above 0 counts as lacking.
    int possessionNum_ = 0, costNum_ = 0;
};

// A number that counts up or down to its new value.
class UICountAnimationNumber : public NorwendBehaviour {
public:
    enum class NumberDisplayType { Number, Time };
    Bound<Label> NumberLabel{"NumberLabel", Absent};
    Setting<float> CountSpeed{"CountSpeed", 1};  // seconds of a run
    Setting<bool> IsPlayAnimation{"IsPlayAnimation", true};
    // Time splits a number of seconds into minutes and seconds; minutes aren't turned into hours.
    Setting<NumberDisplayType> DisplayType{"DisplayType"};

    void SetNumber(float start, float end);
    void SetNumber(float number);

private:
    void OnWake() override;
    void OnFrame() override;
    void UpdateLabel();
    // A rate of 0 means that nothing runs; its sign gives the direction.
    float displayValue_ = 0, targetValue_ = 0, addValuePerSecond_ = 0;
};

class UIRarityStarsTable : public Component {
public:
    BoundList<Sprite> raritySprites{"raritySprites", 6};
    std::size_t RarityCount() const { return raritySprites.size(); }
    void SetRarity(int rarity);
    void SetDepth(int startDepth);
};

// The same with any children.
class UIRarityStarsGrid : public Component {
public:
    int Rarity() const { return rarity_; }
    void SetRarity(int rarity);

private:
    // What was asked for, which can exceed the stars there are.
    int rarity_ = 0;
};

struct UIButtonExtentions {
    static void EnabledButton(Button& button, bool isEnabled);  // by its look alone
    static void IsEnableWithOption(Button& button, bool enable, bool instantUpdateColor);
};
// Sets a toggle, with its group changing colour at once if asked.
struct UIToggleExtensions {
    static void SetValueWithOptions(Toggle& toggle, bool isOn, bool instantUpdateColor, bool notify);
};
