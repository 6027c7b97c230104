/*
 * Declares a window that sets a piece of equipment beside two skill panels of the same class, one
 * for its own skill and one for the counterpart. The window keeps the item code and the current
 * slot and fills the panels anew at each switch; the panels keep nothing but their parameter
 * cells.
 */
#pragma once
#include <optional>

#include "masterdata/lookups/Items.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class SkillCategoryIcon;
class UIItemDataIcon;
class UISkillIconCell;
class UISkillParameterCell;

// What a piece of equipment is worth.
class UILotteryEquipmentInfo : public NorwendBehaviour {
public:
    // Shows the values from the item's tables, not those of a copy the player owns.
    void SetUp(std::uint64_t itemCode);

private:
    Bound<UIItemDataIcon> equipmentIcon{"equipmentIcon"};
    Bound<Label> equipmentNameLabel{"equipmentNameLabel"}, hpLabel{"hpLabel"}, attackLabel{"attackLabel"},
        defenseLabel{"defenseLabel"}, magicAttackLabel{"magicAttackLabel"}, magicDefenseLabel{"magicDefenseLabel"};
    Bound<Label> nowLevelLabel{"nowLevelLabel"}, maxLevelLabel{"maxLevelLabel"};  // of its awakening
};

// One skill of a piece of equipment, or that of its owner which it stands in for.
class UILotterySkillInfo : public NorwendBehaviour {
public:
    using SkillSlotType = Norwend::Zoz::SkillSlotType;
    // With isEquipSkill the skill comes from the equipment, otherwise from the character it
    // belongs to. SkillSlotType::None empties the panel.
    void SetUp(const NorwendData::ItemData& equipment, bool isEquipSkill, SkillSlotType slot);

private:
    // A null skill is allowed in both overloads and leaves the texts blank. The rarity goes into
    // the parameter values.
    void Show(Ptr<const NorwendData::SkillData> skill, int rarity);
    void Show(Ptr<const NorwendData::PassiveSkillData> skill);
    void ShowTexts(const std::string& name, const std::string& description);

    Bound<Label> skillNameLabel{"skillNameLabel"}, skillDescriptionLabel{"skillDescriptionLabel"};
    Bound<Label> skillLevelLabel{"skillLevelLabel"}, skillMaxLevelLabel{"skillMaxLevelLabel"};
    Bound<SceneObject> skillLevelRoot{"skillLevelRoot"};
    Bound<UISkillIconCell> skillIconCell{"skillIconCell"};
    Bound<SkillCategoryIcon> skillCategoryIcon{"skillCategoryIcon"};
    Bound<SceneObject> skillParameterGrid{"skillParameterGrid"};
    Template<UISkillParameterCell> skillParameterCell{"skillParameterCell"};
    Bound<ScrollView> scrollView{"scrollView"};
    // The copies made for the skill now shown, deleted at the start of the next SetUp.
    std::vector<Ref<UISkillParameterCell>> parameterCells_;
};

// Explains the skills of a piece of equipment, one at a time, beside what stands there without it.
class UIEquipmentSkillDetailWindow : public WindowBase {
public:
    // Starts at the first skill, whichever one was shown before.
    void SetUp(std::uint64_t itemCode);
    void Close() override;

private:
    void ShowSkill(int slot);
    void OnClickSwitchSkillButton();
    void OnClickClose() { Close(); }

    Bound<UILotteryEquipmentInfo> equipInfo{"equipInfo"};
    // The second panel is hidden when there is nothing to compare with.
    Bound<UILotterySkillInfo> equipSkillInfo{"equipSkillInfo"}, normalSkillInfo{"normalSkillInfo"};
    Bound<SceneObject> switchSkillButton{"switchSkillButton"};
    Handler onClickSwitchSkillButton_{"OnClickSwitchSkillButton", this,
                                      &UIEquipmentSkillDetailWindow::OnClickSwitchSkillButton, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipmentSkillDetailWindow::OnClickClose};
    std::uint64_t itemCode_ = 0;
    // An index from 0 up to the number of skills, not a SkillSlotType; ShowSkill looks up the type
    // for it.
    int slotId_ = 0;
};
