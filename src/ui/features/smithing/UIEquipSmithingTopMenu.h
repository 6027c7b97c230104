#pragma once
#include "core/WindowIndex.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/equipment_product_queue_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/stack_item_struct.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UICampaignBand;
class UIItemDataIcon;

namespace NorwendData {
struct CharacterData;
}
namespace Norwend::Models {
struct SmithingProductQueueInfo;
}

// One place of the smithy, free or with a character's order.
class UIEquipSmithingCharacterSelectCell : public NorwendBehaviour {
public:
    using Character = Ptr<const NorwendData::CharacterData>;
    using Items = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    using SerialItems = std::vector<Norwend::Network::mission_protocol::serial_item_struct>;

    Character charaData;                                                             // null: it is free
    Norwend::Network::mission_protocol::equipment_product_queue_struct productData;  // its order
    Callback<UIEquipSmithingCharacterSelectCell&> onClickCallBack;
    Callback<> onCellUpdate;

    // Null empties it.
    void SetUpCell(Character character, const Items& stackItems, const SerialItems& serialItems,
                   std::uint32_t materialPoint);
    void Clear() { SetUpCell(nullptr, {}, {}, 0); }
    void SetupAsLockedCell(bool isLocked);
    bool IsLocked() const { return isLocked_; }
    std::uint32_t GetCostTime() const;  // seconds

private:
    void OnClickCell() { onClickCallBack(*this); }
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<SceneObject> emptyObject{"emptyObject"}, lockedRoot{"lockedRoot"};
    Bound<Label> materialPointLabel{"materialPointLabel"};
    Handler onClickCell_{"OnClickCell", this, &UIEquipSmithingCharacterSelectCell::OnClickCell, Absent};
    bool isLocked_ = false;
};

// The smithy: its places, each with a character's order, and how long all of them take. They are sent together.
class UIEquipSmithingTopMenu : public WindowBase {
public:
    using Cell = UIEquipSmithingCharacterSelectCell;
    using Queue = std::vector<Norwend::Network::mission_protocol::equipment_product_queue_struct>;

    void SetUp(bool clearModelInfo);
    Ref<Cell> GetEmptyCharacterCell() const;  // a locked one when all others are taken
    void SetupDuplicateEquip(const std::vector<Norwend::Models::SmithingProductQueueInfo>& products);
    static Queue GetCurrentSmithingCellProducts();  // nothing while it is closed
    void UpdateCostTime();
    void Close() override;

private:
    Queue Products() const;
    void ClearAll();
    void OnClickCell(Cell& cell);
    void OpenSelectWindow(Cell& cell);
    void OnClickStartSmithing();
    Routine StartSmithing();
    void OnClickClose();

    Bound<SceneObject> cellTable{"cellTable"};
    Template<Cell> cellTemplate{"cellTemplate"};
    Bound<Label> totalTimeLabel{"totalTimeLabel"};
    Bound<UICampaignBand> campaignBand{"campaignBand"};
    using Me = UIEquipSmithingTopMenu;
    Handler onClickStart_{"OnClickStartSmithing", this, &Me::OnClickStartSmithing, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CharacterLibraryWindow, FieldMenuPart::ForceCloseFieldMenuBar}};

    std::vector<Ref<Cell>> cellList;
    std::uint32_t campaignCode_ = 0;
};
