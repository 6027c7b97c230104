/*
 * Declares a list that shows a character's skills, and the cell for one row of it. A static step
 * turns the character into plain SkillContainer records and needs no list for that; a cell is set
 * up from one such record and keeps it. OnSetUpComplete passes the cells on to whoever listens.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "models/character/CharacterInventoryInfo.h"

class Label;
class ScrollView;
class Table;
class UIIcon;

class UISkillInfoCell;

// The skills of a character: ancient, normal, active and passive ones.
class UISkillInfo : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    struct SkillContainer {
        std::uint64_t code = 0;  // as lent by the equipment; the last digit is the level
        enum class Kind { Normal, Active, Passive, Ancient } kind = Kind::Passive;
        int animaEnhancedTimes = 0;
        // Compares by the order of Kind, so that order matters: Normal and Active come before
        // Passive and give true, while Ancient stands last and gives false, as Passive does. A new
        // kind of active skill has to be put before Passive.
        bool IsActive() const { return kind < Kind::Passive; }  // a row of the active skills
    };

    Template<UISkillInfoCell> skillInfoCell{"skillInfoCell"};
    Bound<Table> skillInfoTable{"skillInfoTable"};
    Bound<ScrollView> skillInfoScroll{"skillInfoScroll"};
    Event<const std::vector<Ref<UISkillInfoCell>>&> OnSetUpComplete;  // the cells are there

    void SetUp(const Character& characterInfo, bool canUpgrade, bool isLibrary, bool isOperability);
    static std::vector<SkillContainer> GetSkillContainerList(const Character& characterInfo);

private:
    std::vector<Ref<UISkillInfoCell>> skillInfoCells_;
};

class UISkillInfoCell : public NorwendBehaviour {
public:
    Bound<UIIcon> skillIcon{"skillIcon"};
    Bound<Label> skillLevelLabel{"skillLevelLabel"}, skillNameLabel{"skillNameLabel"},
        skillCategoryLabel{"skillCategoryLabel"};
    Bound<SceneObject> skillUpgradeButton{"skillUpgradeButton", Absent};
    Setting<Color> autoSkillColor{"autoSkillColor", {0, 1, 1, 1}}, activeSkillColor{"activeSkillColor", {1, 0, 0, 1}},
        passiveSkillColor{"passiveSkillColor", {0, 0, 1, 1}};

    bool SetUp(const UISkillInfo::SkillContainer& container);  // false for a skill that no table knows
    void SetIsSkillUpgradeButtonEnabled(bool enabled);

private:
    using Container = UISkillInfo::SkillContainer;
    void ShowCategory();
    void OnClickDetailButton();
    void TapStrengthenButton();
    Handler onClickDetailButton_{"OnClickDetailButton", this, &UISkillInfoCell::OnClickDetailButton, Absent};
    Handler tapStrengthenButton_{"TapStrengthenButton", this, &UISkillInfoCell::TapStrengthenButton, Absent};
    // A copy of its own, since both button handlers are called without arguments and have only
    // what the cell keeps.
    Container container_;
};
