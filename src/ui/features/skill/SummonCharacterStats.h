#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/CharacterData.h"
#include "masterdata/Rows.h"

class Label;
class ScrollView;
class Table;
class UIAbilityBasicInfo;
class UIAbilityDiffInfo;
class UIElementIcon;
class UIHeightTypeIcon;
class UIItemDataIcon;
class UIResistIcon;
class UIRollIcon;
class UISkillInfoCell;

// Somebody, or something, whom a skill calls: how strong it is, also beside what the skill's next level calls.
class SummonCharacterStats : public NorwendBehaviour {
public:
    using SummonsData = NorwendData::SkillActionSummonsData;

    Bound<Label> nameLabel{"nameLabel"};
    Bound<Table> basicStatsTable{"basicStatsTable"};
    Bound<ScrollView> statsScroll{"statsScroll"};
    Bound<UIRollIcon> roleIcon{"roleIcon", Absent};
    Bound<UIElementIcon> elementIcon{"elementIcon"};
    Bound<UIHeightTypeIcon> heightTypeIcon{"heightTypeIcon"};
    BoundList<UIResistIcon> resistIcons{"resistIcons", 4};
    Template<UIAbilityBasicInfo> abilityBasicInfo{"abilityBasicInfo"};
    Template<UIAbilityDiffInfo> abilityDiffInfo{"abilityDiffInfo"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<UISkillInfoCell> normalSkill{"normalSkill"}, activeSkill{"activeSkill"};

    // `coeByEquipment` is what the equipment of the skill's owner adds to the strength that the skill gives.
    void SetCharacter(const SummonsData& summons, std::uint64_t code, std::uint32_t level, float coeByEquipment);
    void SetCharacter(const SummonsData& summons, std::uint64_t currentCode, const SummonsData& nextSummons,
                      std::uint64_t nextCode, std::uint32_t level, float coeByEquipment);
    static bool IsKnown(std::uint64_t code);

private:
    struct Summoned;
    using Ability = std::pair<std::string, std::string>;  // what it is called, and its value
    void OnWake() override;
    void OnDragStarted();
    void Show(const Summoned& summoned);
    void SetSkillCell(std::uint64_t skillCode, UISkillInfoCell& cell, bool isNormalSkill);
    void CreateCell(const Ability& ability);
    void CreateDiffCell(const Ability& ability, const Ability& next);
    void OpenSkillDetailWindow(Ptr<const NorwendData::SkillData> skill);

    std::vector<Ref<UIAbilityBasicInfo>> abilityBasicInfoCells_;
    std::uint32_t level_ = 1;
    Ptr<const NorwendData::CharacterData::Skill> characterSkill_;
};
