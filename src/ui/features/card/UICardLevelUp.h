#pragma once
#include "core/NorwendBehaviour.h"
#include "models/card/CardInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"

class Button;
class CostGoldView;
class Label;
class ProgressBar;
class UICardListCell;
class UILevelUpMaterialInfoCell;
class UILevelUpMaterials;

// Gives a card experience: the player chooses how much of each item, and sees how far the card would come.
class UICardLevelUp : public NorwendBehaviour {
public:
    using Card = Shared<Norwend::Models::CardInventoryInfo>;
    Func<UICardListCell*> levelUpEffectTarget;  // over which a new level is celebrated; null: nowhere

    void SetUp(const Card& card);  // null: there is none. What was chosen for the same card stays
    std::uint64_t RequiredGold() const;
    UILevelUpMaterialInfoCell* GetMaterialCell(int index) const;  // null where there are fewer

private:
    using Model = Norwend::Models::ItemInventoryModel;
    using Items = Model::List<Norwend::Models::StackItemInventoryInfo>;
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnUpdateStackItems() { ShowMaterials(true); }
    void ShowMaterials(bool keepsChoice);
    void UpdateChoosedMaterialCount();
    void UpdateCardExp(std::uint32_t addedExp);
    void UpdateGoldLabel();
    void OnClickConfirm();
    Routine LevelUp();
    Routine Celebrate(Norwend::Models::CardInventoryInfo card);

    Bound<SceneObject> levelUpArea{"levelUpArea"}, notHaveCard{"notHaveCard"};  // one of them is seen
    Bound<UICardListCell> cardCell{"cardCell"};
    Bound<Label> beforeLevelLabel{"beforeLevelLabel"}, afterLevelLabel{"afterLevelLabel"},
        maxLevelLabel{"maxLevelLabel"};
    Bound<ProgressBar> expGauge{"expGauge"};
    Bound<SceneObject> expBackGauge{"expBackGauge"};  // full, behind the gauge of a further level
    Bound<UILevelUpMaterials> materials{"materials"};
    Bound<CostGoldView> goldLabel{"goldLabel"};
    Bound<Button> confirmButton{"confirmButton"}, disabledButton{"disabledButton"};
    Bound<Label> confirmButtonLabel{"confirmButtonLabel"};
    Bound<SceneObject> screenFilter{"screenFilter"};
    Setting<float> waitSecondInListView{"waitSecondInListView", 1.2f},
        waitSecondInListViewLevelMax{"waitSecondInListViewLevelMax", 1.8f};
    Handler onClickConfirm_{"OnClickConfirm", this, &UICardLevelUp::OnClickConfirm, Absent};

    Card card_;
    std::uint32_t exp_ = 0;  // that is shown
};
