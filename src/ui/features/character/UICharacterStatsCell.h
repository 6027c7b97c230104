/*
 * A slider with two buttons for choosing a whole number within limits. SetUp gives the limits and
 * the first choice, Point reads the present one, and the callback reports changes.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class HoldPressButton;
class Label;
class Slider;

// Chooses a level, a rarity and the like.
class UICharacterStatsCell : public NorwendBehaviour {
public:
    enum class LabelType { DEFAULT, RARITY_FORMAT };
    Bound<Slider> slider{"slider"};
    Bound<Label> valueLabel{"valueLabel"};
    Bound<HoldPressButton> increasePressButton{"increasePressButton"}, decreasePressButton{"decreasePressButton"};
    // SetUp empties this, so a listener must be set after it, and again after each further SetUp.
    Callback<int> onUpdateSliderPoint;  // the chosen number

    void SetUp(int minPoint, int maxPoint, int point, LabelType type);
    int Point() const;

private:
    void OnWake() override;
    void OnSliderValueChange();
    Handler onSliderValueChange_{"OnSliderValueChange", this, &UICharacterStatsCell::OnSliderValueChange, Absent};
    void Increase() { Choose(Point() + 1); }
    void Decrease() { Choose(Point() - 1); }
    void Choose(int point);
    void UpdateLabelText();

    // Both ends can be chosen; SetUp keeps the maximum from falling below the minimum.
    int minPoint_ = 0, maxPoint_ = 0;
    LabelType labelType_ = LabelType::DEFAULT;
};
