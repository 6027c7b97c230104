#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "protocol/stack_item_struct.h"

class Label;
class ScrollView;
class Table;
class UILevelUpMaterialInfoCell;

// The items that give somebody experience, and how many of each the player wants to use. Its owner says which there are
// and how much experience there is room for.
class UILevelUpMaterials : public NorwendBehaviour {
public:
    using Items = std::vector<Shared<Norwend::Models::StackItemInventoryInfo>>;
    using UseList = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    Callback<> onChoose;  // once for each change

    void Show(const Items& items, bool isAtMaximum, bool keepsChoice);  // the choice, as far as there are still as many
    void ShowFromStart();                                               // for somebody else
    void SetRoom(std::uint64_t missingExp);                             // beside what is chosen
    void ResetCellsCount();                                             // nothing is chosen any more
    int ChosenCount() const;
    std::uint64_t ChosenExp() const;
    UseList Chosen() const;
    UILevelUpMaterialInfoCell* GetCell(int index) const;

private:
    void OnChange();
    Routine ResetScroll();

    Bound<ScrollView> materialsListScroll{"materialsListScroll"};
    Bound<Table> materialInfoCellListTable{"materialInfoCellListTable"};
    Template<UILevelUpMaterialInfoCell> materialInfoCell{"materialInfoCell"};
    Bound<Label> guideTextLabel{"guideTextLabel"}, noticeLabel{"noticeLabel"};  // there is something to choose, or not

    std::vector<Ref<UILevelUpMaterialInfoCell>> materialInfoCellList_;  // the last ones may be hidden
    bool isSettingUp_ = false;
};
