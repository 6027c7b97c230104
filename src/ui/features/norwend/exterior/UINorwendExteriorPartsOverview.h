/*
 * Declares the three levels of the view of mounted parts: a cell for one part or one free slot, a
 * list for one category, and the overview that owns four lists. Setup and UpdateSelection are
 * called on the overview and passed down to the cells. Setup comes first, since a selection can
 * mark just the cells that exist by then.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"

class ScrollView;
class Sprite;
class UIItemDataIcon;
class UINotificationBadgeController;

namespace Norwend::Zoz {
class NorwendFieldData;
class NorwendPartsFieldData;
}  // namespace Norwend::Zoz

// A part of the Norwend, or room for one.
class UINorwendExteriorPartsOverviewCell : public NorwendBehaviour {
public:
    using NorwendPartsFieldData = Norwend::Zoz::NorwendPartsFieldData;
    using NorwendPartsCategory = NorwendData::NorwendPartsCategory;

    Ref<NorwendPartsFieldData> FieldData;  // null: room
    // Kept for an empty cell too, where it decides which parts the inventory offers.
    NorwendPartsCategory Category{};

    void Setup(NorwendPartsFieldData& fieldData);
    void SetupEmpty(NorwendPartsCategory category);
    void SetSelected(bool selected);
    // Static, so that the overview can test parts for its badge without going through the cells.
    static bool CantAttack(const NorwendPartsFieldData& part);  // from where it stands

private:
    void OnClickCell();
    void ChooseFromInventory() const;

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Sprite> emptyTypeSprite{"emptyTypeSprite"};
    Bound<SceneObject> equippedRoot{"equippedRoot"}, selectedRoot{"selectedRoot"}, cantAttackRoot{"cantAttackRoot"};
    // Sprites for an empty cell, one for each category; the second value is the default of the
    // setting.
    Setting<std::string> mainSpriteName{"mainSpriteName", "cannon"}, subSpriteName{"subSpriteName", "harpoon"},
        armorSpriteName{"armorSpriteName", "shield"}, accessorySpriteName{"accessorySpriteName", "flag"};
    Handler onClickCell_{"OnClickCell", this, &UINorwendExteriorPartsOverviewCell::OnClickCell};
};

// All parts of one category, and what room is left for more.
class UINorwendExteriorPartsOverviewList : public NorwendBehaviour {
public:
    using NorwendPartsFieldData = Norwend::Zoz::NorwendPartsFieldData;
    using Placed = std::vector<Ref<NorwendPartsFieldData>>;
    // unlockedMaxParts is the least number of cells, not a limit: more parts than that are still
    // shown.
    void Setup(NorwendData::NorwendPartsCategory category, const Placed& parts, std::uint32_t unlockedMaxParts);
    void UpdateSelection(const NorwendPartsFieldData* selectedPartsData);

private:
    Bound<SceneObject> grid{"grid"};
    Template<UINorwendExteriorPartsOverviewCell> cell{"cell"};
    // Filled by Setup with one cell for each part or free slot; UpdateSelection walks through it.
    CellList<UINorwendExteriorPartsOverviewCell> cells;
};

// What is mounted on the Norwend, by category.
class UINorwendExteriorPartsOverview : public NorwendBehaviour {
public:
    void Setup(const Norwend::Zoz::NorwendFieldData& norwendFieldData);
    void UpdateSelection(const Norwend::Zoz::NorwendPartsFieldData* selectedPartData);

private:
    Bound<UINorwendExteriorPartsOverviewList> mainWeaponList{"mainWeaponList"}, subWeaponList{"subWeaponList"},
        armorList{"armorList"}, accessoryList{"accessoryList"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<UINotificationBadgeController> badgeController{"badgeController", Absent};
};
