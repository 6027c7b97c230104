#pragma once
#include "ui/features/character/UICharacterCells.h"

// A character in the list beside a team: besides him it shows what a tap would do, and what the battle says of him. The
// first cell of such a list is nobody: it takes somebody out.
class UICharacterCellTeamFormation : public UICharacterCellLarge {
public:
    enum class CellType { Character, Remove };
    enum class Status { Normal, Replace, Swap, Move, Delete, Cancel, Disabled };

    Bound<SceneObject> replaceLabel{"replaceLabel", Absent}, swapLabel{"swapLabel", Absent},
        moveLabel{"moveLabel", Absent}, removeLabel{"removeLabel", Absent}, cancelLabel{"cancelLabel", Absent};
    Bound<SceneObject> specialRemoveObject{"specialRemoveObject", Absent};  // covers the cell where nobody is
    Bound<Label> specialRemoveLabel{"specialRemoveLabel", Absent};
    Bound<Label> colosseumCostNumberLabel{"colosseumCostNumberLabel", Absent},
        deckCostNumberLabel{"deckCostNumberLabel", Absent}, eventStaminaLabel{"eventStaminaLabel", Absent};
    Bound<SceneObject> noHpObject{"noHpObject", Absent}, joinTowerMaskObject{"joinTowerMaskObject", Absent},
        abstentionEffectObject{"abstentionEffectObject", Absent}, costUpContainer{"costUpContainer", Absent},
        statusDownObject{"statusDownObject", Absent}, staminaMarks{"staminaMarks", Absent},
        restoring{"Restore", Absent};

    struct Options {
        NorwendData::ParameterLimit parameterLimit{};  // of the battle
        std::uint32_t additionalCost = 0;              // in the colosseum
        bool isDeckCostBattle = false;
    };
    void Setup(const Shared<Character>& character, bool isInTeam, ScrollView* scroll, const Options& options);
    void SetupRemoveButton(ScrollView* scroll);
    void SetStatus(Status status);
    CellType MyCellType() const { return type_; }

    void ChangeCostUpState(std::uint32_t additionalCost);
    void ShowNoHpMask(bool active);
    void ShowJoinTowerMask(bool active);
    void ShowEventStamina(const std::string& text);  // how often he may still go; empty: as he likes
    void ActiveAbstentionEffectObject(bool active, const std::string& label);  // he can't come, and why

private:
    CellType type_ = CellType::Character;
};
