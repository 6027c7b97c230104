#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "masterdata/Views.h"
#include "models/inventory/ItemInventoryInfo.h"

class UIItemDataIcon;
class UIStringBadgeController;

// One thing in a list of what the player owns, as a row (UIInventoryItemCell) or as a tile
// (UIAdvancedInventoryItemCell). Whoever lists it asks what it is like, adds what it knows itself, and has it shown:
//
//     auto parameter = UIInventoryCellBase::ParameterOf(item);
//     parameter.IsSelected = item == chosen_;
//     cell.Initialize(item, parameter);
class UIInventoryCellBase : public NorwendBehaviour {
public:
    using ItemInfo = Shared<Norwend::Models::ItemInventoryInfo>;

    struct CellParameter {
        NorwendData::INorwendItemData Data;
        std::optional<std::uint32_t> Level, Count;
        bool IsNorwendItem = false;                // its body, a cover, a facility or a part
        bool IsEquip = false, IsEquipKVB = false;  // in use now
        bool IsLock = false, isNew = false, IsNotSynthesizable = false;
        bool Disabled = false, IsSelected = false;
        bool isSellable = false;  // now: not while the player picks something
        bool isUseButton = false, isUseMergeItemButton = false;
        bool equipLimit = false;        // there is no place for another one
        std::uint32_t OwnerSerial = 0;  // the character that wears it
    };
    // With what is disabled while the player picks something for a synthesis.
    static CellParameter ParameterOf(const ItemInfo& item);
    static std::string NameOf(const NorwendData::INorwendItemData& data);  // tells the two kinds of anima apart

    ItemInfo Item;
    std::uint64_t ItemCode = 0;
    Callback<const ItemInfo&> OnUseAction;  // in place of the usual window
    Event<const ItemInfo&, std::uint64_t> OnClickAction;

    virtual void Initialize(const ItemInfo& item, const CellParameter& parameter);
    void Initialize(const ItemInfo& item) { Initialize(item, ParameterOf(item)); }

    // Its picture with everything that lies on it: level, lock, wearer.
    static void ShowIcon(UIItemDataIcon& icon, const CellParameter& parameter);

protected:
    void ExecClickEvent() { OnClickAction.Raise(Item, ItemCode); }
    void ShowNew(bool isNew);
    void OnShown() override { ShowNew(isNew_); }  // before that the mark isn't there

private:
    Bound<UIStringBadgeController> newNotificationController{"newNotificationController", Absent};
    bool isNew_ = false;
};
