#pragma once
#include "AnySkill.h"
#include "SkillContainer.h"
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "masterdata/CharacterData.h"
#include "models/character/CharacterInventoryInfo.h"

class ScrollView;
class Table;
class UISkillInfoCell;
class UISkillInfoEquipmentCell;

// The skills of a character: ancient, normal, active and passive ones; in the collection also those that it could have.
class UISkillInfo : public NorwendBehaviour {
public:
    using SkillContainer = ::SkillContainer;
    using Character = Norwend::Models::CharacterInventoryInfo;
    using SkillSet = Character::SkillSet;
    using Skill = Ptr<const NorwendData::SkillData>;
    using PassiveSkill = Ptr<const NorwendData::PassiveSkillData>;

    Template<UISkillInfoCell> skillInfoCell{"skillInfoCell"};
    Template<UISkillInfoEquipmentCell> skillInfoEquipCell{"skillInfoEquipCell"};
    Bound<Table> skillInfoTable{"skillInfoTable"};
    Bound<ScrollView> skillInfoScroll{"skillInfoScroll"};
    Event<const std::vector<Ref<UISkillInfoCell>>&> OnSetUpComplete;  // the cells are there

    // `canUpgrade`: there is a facility for it; `isOperability`: the player may change this character.
    void SetUp(const Character& characterInfo, bool canUpgrade, bool isLibrary, bool isOperability);
    void ForceUnlockSkills();
    // The window that tells all about a skill of the character.
    static void OpenDetails(const AnySkill& skill, const SkillContainer& container,
                            const Shared<const Character>& character, bool isLibrary);

    static SkillSet SkillSetOf(const NorwendData::CharacterData::Skill& skill);
    static std::vector<SkillContainer> GetSkillContainerList(const Character& characterInfo, const SkillSet& skills);
    static std::vector<SkillContainer> GetSkillContainerList(const Character& characterInfo);  // what it can do
    static void SetOpenedHighRankSkillCode(const Character& characterInfo, SkillContainer& container);

private:
    void OnWake() override;
    void OnShown() override;
    void OnDragStarted();
    void CreateCell(const SkillContainer& container, bool locked);
    std::vector<SkillContainer> LockedSkills(const std::vector<SkillContainer>& owned) const;
    void OpenSkillDetailWindow(Skill skill, const SkillContainer& container);
    void OpenPassiveSkillDetailWindow(PassiveSkill skill, const SkillContainer& container);
    void OpenSkillUpgradeWindow(Skill skill, const SkillContainer& container);
    void OpenPassiveSkillUpgradeWindow(PassiveSkill skill, const SkillContainer& container);
    void OnRecvCharacterSkillLevelUp(std::uint32_t result, std::uint32_t serial, std::uint64_t before,
                                     std::uint64_t after);
    void OnRecvCharacterPassiveSkillLevelUp(std::uint32_t result, std::uint32_t serial, std::uint32_t before,
                                            std::uint32_t after);
    void OnLevelUp(std::uint32_t serial, bool isActiveSkill, std::uint64_t before, std::uint64_t after);

    std::vector<Ref<UISkillInfoCell>> skillInfoCells_;
    Shared<const Character> characterInfo_;  // as it was then, whatever becomes of it
    bool canUpgrade_ = false, isLibrary_ = false, isOperability_ = false;
};
