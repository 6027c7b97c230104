#pragma once
#include <functional>

#include "masterdata/StackItem.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"

// The things of the inventory's pages: those that pass the player's filters, in the order that he has chosen or that a
// synthesis needs.
class InventoryLists {
public:
    using Inventory = Norwend::Models::ItemInventoryModel;
    using SortKey = Norwend::Models::InventorySortKey;
    using Category = NorwendData::StackItem::Category;
    template <class T>
    using List = Inventory::List<T>;
    using StackItems = List<Norwend::Models::StackItemInventoryInfo>;
    using Equipment = List<Norwend::Models::EquipmentInventoryInfo>;
    using Animas = List<Norwend::Models::AnimaInventoryInfo>;
    using Parts = List<Norwend::Models::NorwendPartsInventoryInfo>;
    using Accessories = List<Norwend::Models::AccessoryInventoryInfo>;

    // What another feature wants of the lists while it lets the player choose something there.
    struct Wishes {
        std::optional<std::uint64_t> TemporarilyPickupStackItemCode;  // comes first, or last
        std::function<StackItems(StackItems)> TemporarilyFilterAction;
        std::function<StackItems(StackItems, bool isDesc)> TemporarilyDefaultSortAction;
        std::function<bool(const Norwend::Models::StackItemInventoryInfo&)> TemporarilyDisableItemAction;
        std::function<Parts(Parts, bool isDesc)> TemporarilyDefaultSortNorwendPartsAction;
        std::function<bool(const Norwend::Models::NorwendPartsInventoryInfo&)> TemporarilyDisableNorwendPartsAction;
        std::string ReplacedFacility;    // by its name: those in storage are listed that could take its place
        std::uint32_t ReplacedRoom = 0;  // the longest side that fits there, in blocks
        std::string NeededFor;           // why the player was led to his facilities

        bool Disables(const Norwend::Models::ItemInventoryInfo& item) const;  // it can't be chosen
        bool HasOrder() const;                                                // until the player chooses another one
    };

    const Wishes& wishes;
    SortKey sortKey = SortKey::Default;
    bool isDesc = false;
    bool isDismantling = false;  // only equipment that can be taken apart

    StackItems GetStackedItemInventory(Category category) const;
    Equipment GetEquipmentInventory() const;
    Animas GetAnimaInventory() const;  // of both kinds
    Parts GetNorwendPartsInventory() const;
    Accessories GetAccessoryInventory(bool isAddEquipped) const;  // with those that somebody wears
    static Accessories Sort(Accessories source, SortKey sortKey);

    // True: it is listed.
    using Filters = Norwend::Models::InventoryFilterModel;
    static bool FilteringMaterial(const NorwendData::StackItem& data);
    static bool FilteringEquipmentItem(const NorwendData::ItemData& data, const Filters::EquipmentFilter& filter);
    static bool FilteringAnima(const NorwendData::CharacterData& data);
    static bool FilteringNorwendParts(const NorwendData::NorwendPartsData& data);
};
