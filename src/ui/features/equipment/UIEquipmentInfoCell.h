#pragma once
#include "UIEquipCell.h"
#include "models/inventory/ItemInventoryModel.h"

class Button;
class ProgressBar;
class UIEnhanceLevelBanner;
class UINotificationBadgeController;

// A piece that a character wears, with all that was made of it, and the ways to something better.
class UIEquipmentInfoCell : public UIEquipCell {
public:
    static constexpr std::uint64_t EquipmentTrainingFacilityID = 22'200'180'001;
    Callback<> onTapBlockFilter, onTapStrengthenEquipment;

    void SetUp(const Equipment& equipInfo, const Character& characterInfo, std::uint8_t slot) override;
    void SetButtonActive(bool active);
    void BlockFilterOn();  // another one is being changed
    void ResetFilter();

private:
    void OnShown() override;
    void OnClickChangeEquipment() override;
    void OnClickEquipmentBoard();
    void OnClickTrainingButton();
    void OnClickBlockFilter() { onTapBlockFilter(); }
    void ShowBonuses();
    void UpdateNotificationBadge();
    void ShowTrainingButton();
    static bool IsTrainingAvailable();
    bool isOperated_ = true;  // else the player only looks at it

    Bound<SceneObject> selectFilter{"selectFilter"}, blockFilter{"blockFilter"};
    Bound<UINotificationBadgeController> notificationBadgeController{"notificationBadgeController", Absent};
    Bound<Button> changeEquipmentButton{"changeEquipmentButton"}, strengthenEquipmenButton{"strengthenEquipmenButton"};
    Bound<SceneObject> trainingButton{"trainingButton"};
    // Vitality, attack, defense, magic attack, magic defense.
    BoundList<Label> auxiliaryLabels{"auxiliaryLabels", 5}, slotEnhanceLabels{"slotEnhanceLabels", 5};
    Bound<SceneObject> awakeGaugeObj{"awakeGaugeObj", Absent};
    Bound<ProgressBar> awakeGaugeSlider{"awakeGaugeSlider", Absent};
    Bound<UIEnhanceLevelBanner> enhanceLevel{"enhanceLevel"};
    Handler onStrengthen_{"OnClickEquipmentBoard", this, &UIEquipmentInfoCell::OnClickEquipmentBoard, Absent},
        onTraining_{"OnClickTrainingButton", this, &UIEquipmentInfoCell::OnClickTrainingButton, Absent},
        onBlockFilter_{"OnClickBlockFilter", this, &UIEquipmentInfoCell::OnClickBlockFilter, Absent};
};
