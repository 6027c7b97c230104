/*
 * Binds the labels, icons and marks of a cost display and holds the two colours between which the
 * numbers choose.
 */
#pragma once
#include "UIIcon.h"
#include "core/NorwendBehaviour.h"

class Label;

// What something costs beside what the player has.
class UICostView : public NorwendBehaviour {
public:
    Bound<Label> possessionLabel{"possessionLabel"}, costLabel{"costLabel"};
    Bound<UIIcon> possessionIcon{"possessionIcon"}, costIcon{"costIcon"};
    // Optional, unlike the labels and icons, which the setters use without a check.
    Bound<SceneObject> possessionIconPaymentRoot{"possessionIconPaymentRoot", Absent},
        costIconPaymentRoot{"costIconPaymentRoot", Absent};  // marks of what must be paid for
    Setting<Color> lackLabelColor{"lackLabelColor", {1, 0, 0, 1}};
    Setting<Color> defaultLabelColor{"defaultLabelColor", {0.5333f, 0.345f, 0.1647f, 1}};

    void SetPossessionIcon(Ptr<const NorwendData::IconData> icon, bool isPaymentOnly);
    void SetCostIcon(Ptr<const NorwendData::IconData> icon, bool isPaymentOnly);
    void SetPossessionNum(std::int64_t number);
    void SetCostNum(std::int64_t number);

private:
    void UpdateCostColor();
    // Kept because each setter brings only one side of the comparison. Until a possession is set,
    // a cost above 0 counts as lacking.
    std::int64_t possessionNum_ = 0, costNum_ = 0;
};
