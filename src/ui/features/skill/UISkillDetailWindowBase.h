#pragma once
#include <map>

#include "SkillContainer.h"
#include "SkillDescription.h"
#include "SkillParameters.h"
#include "masterdata/CharacterData.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class SkillCategoryIcon;
class UISkillIconCell;
class UISkillParameterCell;

namespace Norwend::Models {
class CharacterInventoryInfo;
class EquipmentInventoryInfo;
}  // namespace Norwend::Models

// What all windows about one skill share: its name, picture, kind, description and what it does, line by line.
class UISkillDetailWindowBase : public WindowBase {
public:
    using Skill = Ptr<const NorwendData::SkillData>;
    using PassiveSkill = Ptr<const NorwendData::PassiveSkillData>;
    using CharacterSkill = Ptr<const NorwendData::CharacterData::Skill>;
    using Character = Norwend::Models::CharacterInventoryInfo;

    Bound<Label> skillNameLabel{"skillNameLabel"}, skillDescriptionLabel{"skillDescriptionLabel", Absent};
    Bound<UISkillIconCell> skillIconCell{"skillIconCell"};
    Bound<ScrollView> scrollView{"scrollView", Absent};
    Bound<SkillCategoryIcon> skillCategoryIcon{"skillCategoryIcon", Absent};
    Bound<UISkillParameterCell> counterSkillConditionCell{"counterSkillConditionCell", Absent};  // of a counter attack

    // `characterSkill` is what somebody has who isn't the player's; without one, the skill is that of an equipment.
    void SetUpSkill(Skill selectedSkillData, const Character* owner, CharacterSkill characterSkill);
    void SetUpSummonCharacterSkill(Skill selectedSkillData, CharacterSkill characterSkill);
    void UpdateSkillInfoDisplay(const NorwendData::SkillData& skill);
    void UpdatePassiveSkillInfoDisplay(const NorwendData::PassiveSkillData& skill, bool isAncient);

    // Who has a skill: whom it calls depends on him.
    struct SkillOwner {
        int rarity = 1;
        std::uint32_t level = 1;
        std::vector<Shared<Norwend::Models::EquipmentInventoryInfo>> equipment{};
    };
    // What a skill does, line by line. A touch on those whom it calls tells more of them in a window of its own.
    static SkillParameterList ParametersOf(const NorwendData::SkillData& skill, const SkillOwner& owner,
                                           WindowBase& window, const Callback<>& onSummons = {});

    // The one that the player owns; null for another one.
    static Character* OwnedCharacter(std::uint32_t serial);

protected:
    SkillParameterList CreateSkillParameterList(const NorwendData::SkillData& skill, const Character* info,
                                                std::uint32_t level);
    SkillParameterList CreateSkillParameterList(const NorwendData::PassiveSkillData& skill);
    const std::string& DescriptionOf(const NorwendData::PassiveSkillData& skill);  // with its conditions marked
    void ResetViewPostion();

    std::uint32_t skillOwnerCharacterLevel_ = 1;  // those whom the skill calls are as strong

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UISkillDetailWindowBase::OnClickClose};
    void ShowCategory(const NorwendData::SkillData& skill, const Character* owner, CharacterSkill characterSkill);

    SkillDescription description_;
    std::map<std::string, std::string> markedDescriptions_;
};
