#pragma once
#include "SkillContainer.h"
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Button;
class Label;
class SkillCategoryIcon;
class UIItemDataIcon;
class UISkillIconCell;

namespace NorwendData {
struct ItemData;
struct PassiveSkillData;
struct SkillData;
}  // namespace NorwendData

// A skill in a list, with the ways to its details and to its next level. Of its two rows, that of its kind is set.
class UISkillInfoCell : public NorwendBehaviour {
public:
    using Skill = Ptr<const NorwendData::SkillData>;
    using PassiveSkill = Ptr<const NorwendData::PassiveSkillData>;
    struct Options {
        bool locked = false, canUpgrade = false, isOperability = false;
    };

    Bound<UISkillIconCell> skillIconCell{"skillIconCell"};
    Bound<Label> skillNameLabel{"skillNameLabel"};
    Bound<SkillCategoryIcon> skillCategoryIcon{"skillCategoryIcon"};
    Bound<Button> skillUpgradeButton{"skillUpgradeButton", Absent};
    Setting<Color> skillUpgradeButtonEnabledColor{"skillUpgradeButtonEnabledColor", Color::White()},
        skillUpgradeButtonDisabledColor{"skillUpgradeButtonDisabledColor", Color::Gray()};

    Callback<Skill, const SkillContainer&> onSkillIconSelected, onSkillDetail;  // wants its next level; its details
    Callback<PassiveSkill, const SkillContainer&> onPassiveSkillIconSelected, onPassiveSkillDetail;

    void SetUp(const SkillContainer& skillContainer, const Options& options);
    void DrawCell(const SkillContainer& container);  // a skill that no table knows isn't shown
    void ForceUnlock();
    void SetIsSkillUpgradeButtonEnabled(bool enabled);
    const SkillContainer& CurrentSkillContainer() const { return currentSkillContainer_; }

private:
    void OnClickDetailButton();
    void TapStrengthenButton();
    Handler onClickDetailButton_{"OnClickDetailButton", this, &UISkillInfoCell::OnClickDetailButton, Absent};
    Handler tapStrengthenButton_{"TapStrengthenButton", this, &UISkillInfoCell::TapStrengthenButton, Absent};

    SkillContainer currentSkillContainer_;
    Options options_;
    Skill skillData_;
    PassiveSkill passiveSkillData_, enhancedPassiveSkillData_;
};

// With the item that lends the skill.
class UISkillInfoEquipmentCell : public UISkillInfoCell {
public:
    Bound<Label> equipmentLabel{"equipmentLabel"};
    Bound<UIItemDataIcon> equipmentIcon{"equipmentIcon"};

    void SetUp(const SkillContainer& skillContainer, const NorwendData::ItemData& item, const Options& options);
};
