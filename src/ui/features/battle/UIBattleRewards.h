/*
 * Declares the two reward pages and the cell for one thing. Both pages are filled from the same
 * DataResultWin and leave opening and closing to UIBattleResultStage.
 */
#pragma once
#include "battle/party/BattleResults.h"
#include "masterdata/Forward.h"
#include "ui/features/battle/UIBattleResultStage.h"

class Grid;
class Label;
class UIItemDataIcon;
namespace NorwendData {
struct INorwendItemData;
}

// Gold and experience, and the chests that were found. What there is no room for is red.
class UIExpTreasureGetStageWindow : public UIBattleResultStage {
public:
    // Fills the labels and signs and starts the opening itself, so no separate call of Begin is
    // needed.
    void Init(const DataResultWin& result);

private:
    void Show(const DataResultWin::Bonuses& bonuses, Label& total, Label& boost, const char* boostKey);
    Bound<Label> resultGoldLabel{"resultGoldLabel"}, resultExpLabel{"resultExpLabel"},
        expBoostItemLabel{"expBoostItemLabel"}, goldBoostItemLabel{"goldBoostItemLabel"};
    Bound<SceneObject> treasureEffect{"treasureEffect"}, partyBonusTreasureEffect{"partyBonusTreasureEffect"},
        partyBonusTreasureNotOpen{"partyBonusTreasureNotOpen"};
};

// A thing out of a chest.
class UITreasureOpenStageItemCell : public NorwendBehaviour {
public:
    // isOver and isPartyBonus may both be true; the text then speaks of the missing room.
    void Setup(const NorwendData::INorwendItemData& data, std::uint32_t amount, bool isOver, bool isPartyBonus);

private:
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> itemNameLabel{"itemNameLabel"};
    Bound<SceneObject> partyBonusObj{"partyBonusObj"};
};

// All that was in the chests.
class UITreasureOpenStageWindow : public UIBattleResultStage {
public:
    using Items = DataResultWin::Items;
    void Init(const DataResultWin& result);

private:
    void OnOpened() override;
    void Add(std::uint64_t code, std::uint32_t count, const Items& overItems, bool isPartyBonus);

    Template<UITreasureOpenStageItemCell> itemCell{"itemCell"};
    Bound<Grid> itemCellGrid{"itemCellGrid"};
    // Rarity is stored beside the cell because the item data is at hand only while the cell is
    // made.
    struct Shown {
        Ref<UITreasureOpenStageItemCell> cell;
        int rarity;
    };
    // Also serves as the count for the limit in Init.
    std::vector<Shown> cells_;
};
