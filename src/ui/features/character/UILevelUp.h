#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"
#include "world/effects/HeldEffect.h"

class Button;
class CostGoldView;
class Label;
class ProgressBar;
class UICampaignBand;
class UILevelUpMaterialInfoCell;
class UILevelUpMaterials;

// Items become a character's experience: the player chooses how many of each, and sees how far it would come.
class UILevelUp : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    Bound<Button> confirmButton{"confirmButton"};

    void SetUp(const Shared<Character>& characterInfo, bool isInParty);  // what was chosen for the same one stays
    void ResetCellsCount();                                              // nothing is chosen any more
    UILevelUpMaterialInfoCell* GetUILevelUpMaterialCell(int index) const;
    std::uint64_t RequiredGold() const { return requiredGold_; }

private:
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnInventoryUpdated();
    bool CanUse(const NorwendData::StackItem& item) const;
    void ShowMaterials(bool keepsChoice);
    void UpdateChoosedMaterialCount();
    void UpdateCharacterExp(std::uint64_t addedExp);
    void UpdateGoldLabel();
    void OnClickConfirm();
    Routine LevelUp();
    Routine Celebrate(Shared<Character> before, Shared<Character> after);
    void FilterScreen(bool on);

    Bound<Label> beforeLevelLabel{"beforeLevelLabel"}, afterLevelLabel{"afterLevelLabel"},
        afterMaxLevelLabel{"afterMaxLevelLabel"};
    Bound<ProgressBar> expGauge{"expGauge"};
    Bound<SceneObject> expBackGauge{"expBackGauge"};  // full, behind the gauge of a further level
    Bound<UILevelUpMaterials> materials{"materials"};
    Bound<CostGoldView> goldLabel{"goldLabel"};
    Bound<Button> disabledButton{"disabledButton"};  // at the highest level
    Bound<Label> confirmButtonLabel{"confirmButtonLabel"};
    Bound<UICampaignBand> campaignBand{"campaignBand", Absent};
    Setting<float> waitSecondInListView{"waitSecondInListView", 1.2f},
        waitSecondInListViewLevelMax{"waitSecondInListViewLevelMax", 1.8f},
        waitSecondInAvatarView{"waitSecondInAvatarView", 1.8f};
    Handler onClickConfirm_{"OnClickConfirm", this, &UILevelUp::OnClickConfirm, Absent};

    Shared<Character> characterInfo_;
    std::uint64_t exp_ = 0;          // that is shown
    std::uint64_t maxTotalExp_ = 0;  // at the highest level
    std::uint64_t requiredGold_ = 0;
    bool isInParty_ = false, isAsking_ = false, isFiltering_ = false;
    HeldEffect bodyEffect_;
};
