/*
 * Builds the lists behind the inventory's pages: each getter collects things from the inventory
 * model, drops those that fail a filter and sorts the rest. The result depends on the object's
 * sort key, direction and wishes and on the shared filter and synthesis models, which are read
 * anew on each call. An order is written as a few numbers per thing, which SortBy compares.
 * SortByChoice covers the orders that stacked items, equipment and parts have in common; anima and
 * accessories spell out their own. Some orders read sortKey and others isDesc, so the caller has
 * to keep the two in agreement.
 */
#include "InventoryLists.h"

#include <algorithm>
#include <array>
#include <unordered_map>

#include "engine/Contains.h"
#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemConvertData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendPartsData.h"
#include "models/accessory/AccessorySortModel.h"
#include "models/accessory/AccessorySynthesisModel.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/equipment/EquipmentFilterModel.h"
#include "models/inventory/OwnedAnima.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/synthesis/UIAnimaSynthesisWindow.h"
#include "ui/features/synthesis/UIExEquipmentSynthesisWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::OrEmpty;
using Key = InventorySortKey;

namespace {

// By several keys, the lowest first. What is alike stays in the order of the inventory.
using Keys = std::array<std::int64_t, 4>;

// The keys are worked out once per thing, so an order may use slow lookups without repeating them
// at each comparison. They compare from left to right, and those left out are zero: {0, 5} comes
// before {1, 2}, and {3} equals {3, 0, 0, 0}.
template <class T, class F>
void SortBy(std::vector<Shared<T>>& things, F keysOf) {
    std::vector<std::pair<Keys, Shared<T>>> keyed;
    keyed.reserve(things.size());
    for (auto& thing : things) {
        // The keys must be taken before the move on the next line, which gives the pointer away.
        const Keys keys = keysOf(*thing);
        keyed.emplace_back(keys, std::move(thing));
    }
    // Comparing whole pairs would order ties by their pointers; looking at the keys alone lets the
    // stable sort keep the inventory's order.
    std::stable_sort(keyed.begin(), keyed.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    for (std::size_t i = 0; i < things.size(); ++i)
        things[i] = std::move(keyed[i].second);
}
// The orders that things of all kinds know; false for any other one. `thenBy` is the order of those that are alike.
template <class T, class F>
bool SortByChoice(std::vector<Shared<T>>& things, Key sortKey, F thenBy) {
    // Descending order comes from a minus sign: counts 5 and 3 become -5 and -3, so 5 leads. The
    // second key keeps its sign: with rarity 4 twice and thenBy giving 12 and 7, the 7 comes first
    // in both directions.
    const auto by = [&](auto valueOf, Key descending) {
        SortBy(things, [&](const T& thing) {
            // Widened to a signed 64-bit number before the minus, because an unsigned 32-bit count
            // would wrap round instead of turning negative.
            const std::int64_t value = valueOf(thing);
            return Keys{sortKey == descending ? -value : value, thenBy(thing)};
        });
        return true;
    };
    switch (sortKey) {
        case Key::Rarity:
        case Key::RarityDesc:
            return by([](const T& thing) { return thing.Data->rarity; }, Key::RarityDesc);
        case Key::Count:
        case Key::CountDesc:
            return by([](const T& thing) { return thing.Count; }, Key::CountDesc);
        case Key::GetedAt:
        case Key::GetedAtDesc:
            // The order of getting is read from the serial, so it relies on later things having
            // higher serials.
            return by([](const T& thing) { return thing.Serial; }, Key::GetedAtDesc);
        // The list is still untouched here, so the caller can go on to its own default order.
        default:
            return false;
    }
}
// Lower keys come first, so a true flag gives 0 here and 1 in Last. The two mirror each other, and
// picking one of them by direction turns that part of an order round.
std::int64_t First(bool isFirst) {
    return isFirst ? 0 : 1;
}
std::int64_t Last(bool isLast) {
    return isLast ? 1 : 0;
}

// Matches by item code and not by serial, so separate things that share a code all count as
// chosen.
bool IsSynthesisItem(const ItemInventoryInfo& item) {
    return Contains(SynthesisModel::Get().ItemSynthesisItemCodes, item.ItemCode);
}
bool IsInSynthesisGroup(std::uint64_t groupId) {
    return groupId == SynthesisModel::Get().SynthesisGroupId;
}

}  // namespace

// A failed cast gives null, so each wish is asked only about its own kind, and an item of neither
// kind is never disabled. The wish itself is tested first because calling an empty std::function
// throws.
bool InventoryLists::Wishes::Disables(const ItemInventoryInfo& item) const {
    const auto* stack = dynamic_cast<const StackItemInventoryInfo*>(&item);
    const auto* part = dynamic_cast<const NorwendPartsInventoryInfo*>(&item);
    return (stack && TemporarilyDisableItemAction && TemporarilyDisableItemAction(*stack)) ||
           (part && TemporarilyDisableNorwendPartsAction && TemporarilyDisableNorwendPartsAction(*part));
}
// The optional counts as soon as it holds a code, whatever its value.
bool InventoryLists::Wishes::HasOrder() const {
    return TemporarilyPickupStackItemCode || TemporarilyDefaultSortAction || TemporarilyDefaultSortNorwendPartsAction;
}

// ---- Filters

bool InventoryLists::FilteringMaterial(const NorwendData::StackItem& data) {
    const auto& filter = Filters::Get().Material;
    if (Filters::IsFilteringRarity(filter.RarityFilter, static_cast<std::int32_t>(data.rarity)))
        return false;
    // A category that the filter doesn't know is let through, and an enabled one lets through all
    // its sections.
    const auto group = filter.FilterCategories.find(data.materialCategory);
    if (group == filter.FilterCategories.end() || group->second.IsEnable)
        return true;
    // Reached when the category as a whole is off. Its sections then decide one by one, so a
    // single enabled section still shows its materials, and an unknown section is listed too.
    const auto* section = group->second.Find(data.sectionCode);
    return !section || section->IsEnabled;
}
bool InventoryLists::FilteringEquipmentItem(const NorwendData::ItemData& data, const Filters::EquipmentFilter& filter) {
    // The helpers answer true for what is to be hidden, so an item is listed only if each of them
    // says false.
    return !Filters::IsFilteringRarity(filter.RarityFilter, data.rarity) &&
           !Filters::IsFilteringRace(filter.RaceFilter, data.species) &&
           !EquipmentFilterModel::IsFilteringWeaponType(filter.EquipTypeFilter, data.equipSlot);
}
bool InventoryLists::FilteringAnima(const NorwendData::CharacterData& data) {
    const auto& filter = Filters::Get().Anima;
    return !Filters::IsFilteringRarity(filter.RarityFilter, data.rarity) &&
           !Filters::IsFilteringRace(filter.RaceFilter, data.species) &&
           !Filters::IsFilteringRole(filter.RoleFilter, static_cast<std::uint32_t>(data.roll)) &&
           !Filters::IsFilteringAttribute(filter.AttributeFilter, static_cast<std::int32_t>(data.attribute));
}
bool InventoryLists::FilteringNorwendParts(const NorwendData::NorwendPartsData& data) {
    const auto& filter = Filters::Get().Parts;
    return !Filters::IsFilteringRarity(filter.RarityFilter, static_cast<std::int32_t>(data.rarity)) &&
           !Filters::IsFilteringPartsCategory(filter.PartsFilter, static_cast<std::int32_t>(data.category));
}

// ---- Stacked items

InventoryLists::StackItems InventoryLists::GetStackedItemInventory(Category category) const {
    StackItems items = Inventory::Get().StackItemInventoryInfoDic.Select([=](const auto& item) {
        return item->Data && item->Data->category == category && item->Count &&
               (category != Category::Material || FilteringMaterial(*item->Data));
    });
    // This filter sees what the player's own filters have left. It runs before the sorting, so the
    // choices below apply to whatever it returns.
    if (wishes.TemporarilyFilterAction)
        items = wishes.TemporarilyFilterAction(std::move(items));

    using Item = StackItemInventoryInfo;
    if (SortByChoice(items, sortKey, [](const Item& item) { return item.Data->index; }))
        return items;

    // The chosen key was none of the common ones, so the first case that applies decides: picking
    // a first material, a synthesis, a picked code, a wish's own sort, and finally the index.
    const auto& synthesis = SynthesisModel::Get();
    if (synthesis.IsFirstMaterialCellSelecting)
        SortBy(items, [&](const Item& item) {
            const bool isWanted = Contains(synthesis.EquipmentsRarityGroupId, item.Data->groupId);
            // With isDesc, a wanted item of index 30 gives {0, 0, 30}. It precedes a wanted one
            // already chosen, {0, 1, 10}, and an unwanted one, {1, 0, 5}. Without isDesc the
            // wanted ones go last, but the other two keys stay the same.
            return Keys{isDesc ? First(isWanted) : Last(isWanted), Last(IsSynthesisItem(item)), item.Data->index};
        });
    else if (synthesis.IsInventorySynthesisMode())
        SortBy(items, [&](const Item& item) {
            const std::int64_t index = item.Data->index;
            const bool isChosen = IsSynthesisItem(item);
            // The synthesis group leads in both directions. Without isDesc the chosen ones come
            // next and high indexes first: 20 and 10 give -20 and -10. With isDesc the chosen ones
            // end their group and low indexes come first.
            return Keys{First(IsInSynthesisGroup(item.Data->groupId)), isDesc ? Last(isChosen) : First(isChosen),
                        isDesc ? index : -index};
        });
    else if (const auto picked = wishes.TemporarilyPickupStackItemCode)
        SortBy(items, [&](const Item& item) {
            // A single key moves the picked code to one end; the rest keep their places.
            return Keys{isDesc ? First(item.ItemCode == *picked) : Last(item.ItemCode == *picked)};
        });
    else if (wishes.TemporarilyDefaultSortAction)
        items = wishes.TemporarilyDefaultSortAction(std::move(items), isDesc);
    else
        SortBy(items, [&](const Item& item) {
            const std::int64_t index = item.Data->index;
            // Here isDesc puts the highest index first, unlike in the synthesis orders above.
            return Keys{isDesc ? -index : index};
        });
    return items;
}

// ---- Equipment

InventoryLists::Equipment InventoryLists::GetEquipmentInventory() const {
    const auto& filter = Filters::Get().Equipment;
    // While dismantling, equipment without a dismantling code is left out as well.
    Equipment items = Inventory::Get().EquipmentInventoryInfoDic.Select([&](const auto& item) {
        return item->Data && item->Count && FilteringEquipmentItem(*item->Data, filter) &&
               (!isDismantling || item->Data->dismantlingCode);
    });
    using Item = EquipmentInventoryInfo;
    // The constant second key makes equal things tie, so they stay in the inventory's order.
    if (SortByChoice(items, sortKey, [](const Item&) { return 0; }))
        return items;
    // Outside a synthesis the list's own order is the default and needs no keys; DefaultDesc
    // simply turns it round.
    if (!SynthesisModel::Get().IsInventorySynthesisMode()) {
        if (sortKey == Key::DefaultDesc)
            std::reverse(items.begin(), items.end());
    } else if (UIExEquipmentSynthesisWindow::IsSelecting && (sortKey == Key::Default || sortKey == Key::DefaultDesc)) {
        // The group plays no part while that window is selecting: chosen codes come first in both
        // default directions and the rest stay as they are.
        SortBy(items, [](const Item& item) { return Keys{First(IsSynthesisItem(item))}; });
    } else {
        SortBy(items, [&](const Item& item) {
            const bool isChosen = IsSynthesisItem(item);
            // Members of the group lead whatever the direction, which moves only the chosen ones.
            // With DefaultDesc a chosen member gives {0, 0} and another member {0, 1}; with other
            // keys it is the reverse.
            return Keys{First(IsInSynthesisGroup(item.Data->groupId)),
                        sortKey == Key::DefaultDesc ? First(isChosen) : Last(isChosen)};
        });
    }
    return items;
}

// ---- Anima: first those that the open synthesis can take

InventoryLists::Animas InventoryLists::GetAnimaInventory() const {
    const auto& owned = Inventory::Get();
    Animas animas;
    // Both kinds pass the same filter into one list, and the sort below mixes them.
    for (const auto* dic : {&owned.AnimaInventoryDic, &owned.Anima2InventoryDic})
        for (const auto& [code, anima] : *dic)
            if (anima->Character && anima->Count && FilteringAnima(*anima->Character))
                animas.push_back(anima);

    const auto window = WindowManager::GetWindow<UIAnimaSynthesisWindow>();
    // Zero means that there is no destination, be it for want of a window or because the window
    // gives zero.
    const std::uint64_t destination = window ? window->DstItemCodeTemp() : 0;
    using UiType = std::optional<NorwendData::ItemConvertData::eUIType>;
    const UiType uiType = window ? UiType(window->UIType()) : std::nullopt;
    SortBy(animas, [&](const AnimaInventoryInfo& anima) {
        // The destination decides which of the two questions is asked, so at most one flag is
        // true. The other is then alike for the whole list and doesn't affect the order.
        const bool canSynthesise = destination && OwnedAnima::CanAnimaSynthesis(anima, uiType, destination);
        const bool canConvert = !destination && OwnedAnima::CanConvertAnimaToCharacter(anima);
        const auto code = static_cast<std::int64_t>(anima.Character->code);
        // What can be synthesised stays ahead of the player's key, while what can be converted
        // only breaks its ties. Without a destination, RarityDesc and rarity 5, a convertible
        // anima of code 101 gives {1, -5, 0, 101} and precedes {1, -5, 1, 100}.
        const auto keys = [&](std::int64_t key) { return Keys{First(canSynthesise), key, First(canConvert), code}; };
        switch (sortKey) {
            case Key::Rarity:
                return keys(anima.Rarity());
            case Key::RarityDesc:
                return keys(-anima.Rarity());
            case Key::Count:
                return keys(anima.Count);
            case Key::CountDesc:
                return keys(-std::int64_t{anima.Count});
            case Key::GetedAt:
                return keys(anima.Serial);
            case Key::GetedAtDesc:
                return keys(-std::int64_t{anima.Serial});
            case Key::DefaultDesc:
                // Only the code is turned round; usable anima still come first.
                return Keys{First(canSynthesise), First(canConvert), -code};
            default:
                return keys(0);
        }
    });
    return animas;
}

// ---- Parts of the Norwend

InventoryLists::Parts InventoryLists::GetNorwendPartsInventory() const {
    Parts parts = Inventory::Get().NorwendPartsInventoryDic.Select(
        [](const auto& part) { return part->Data && FilteringNorwendParts(*part->Data); });
    using Part = NorwendPartsInventoryInfo;
    // Ties follow orderInList upwards, even when the main key is descending.
    const auto sortBy = [&](auto keyOf) {
        SortBy(parts, [&](const Part& part) {
            return Keys{std::int64_t{keyOf(part)}, std::int64_t{part.Data->orderInList}};
        });
    };
    switch (sortKey) {
        case Key::Level:
            sortBy([](const Part& part) { return std::int64_t{part.Data->level}; });
            return parts;
        case Key::LevelDesc:
            sortBy([](const Part& part) { return -std::int64_t{part.Data->level}; });
            return parts;
        case Key::Count:
        case Key::CountDesc: {
            // A part's count is the number of listed parts with the same model, so the filters
            // affect it. With three parts of one model and one of another, the descending keys are
            // -3 and -1, and the three come first.
            std::unordered_map<std::uint32_t, std::int64_t> alike;  // by their model
            for (const auto& part : parts)
                ++alike[part->Data->partModel];
            sortBy(
                [&](const Part& part) { return isDesc ? -alike[part.Data->partModel] : alike[part.Data->partModel]; });
            return parts;
        }
        case Key::Equipment:
        case Key::EquipmentDesc:
            SortBy(parts, [&](const Part& part) {
                const bool isFirst = sortKey == Key::EquipmentDesc;
                // For EquipmentDesc, a part with IsEquip alone gives {0, 1, 40} and precedes {1,
                // 1, 5}, which has neither flag. The other direction swaps the flags, but
                // orderInList still runs upwards.
                return Keys{isFirst ? First(part.IsEquip) : Last(part.IsEquip),
                            isFirst ? First(part.IsEquipKVB) : Last(part.IsEquipKVB), part.Data->orderInList};
            });
            return parts;
        default:
            // Rarity and GetedAt end here; the default keys, and others that SortByChoice doesn't
            // know, go on below.
            if (SortByChoice(parts, sortKey, [](const Part& part) { return part.Data->orderInList; }))
                return parts;
    }
    const bool isUpwards = sortKey != Key::DefaultDesc;
    const bool isSynthesis = SynthesisModel::Get().IsInventorySynthesisMode();
    // A synthesis outranks the wish, and so does any order other than the two default ones.
    if (!isSynthesis && wishes.TemporarilyDefaultSortNorwendPartsAction &&
        (sortKey == Key::Default || sortKey == Key::DefaultDesc))
        return wishes.TemporarilyDefaultSortNorwendPartsAction(std::move(parts), isDesc);
    SortBy(parts, [&](const Part& part) {
        const std::int64_t order =
            isUpwards ? std::int64_t{part.Data->orderInList} : -std::int64_t{part.Data->orderInList};
        // In a synthesis the direction turns only orderInList: the group stays in front, with its
        // chosen parts at its end.
        return isSynthesis ? Keys{First(IsInSynthesisGroup(part.Data->groupId)), Last(IsSynthesisItem(part)), order}
                           : Keys{order};
    });
    return parts;
}

// ---- Accessories

InventoryLists::Accessories InventoryLists::GetAccessoryInventory(bool isAddEquipped) const {
    const auto& owned = Inventory::Get();
    // The list is a copy, so adding the worn accessories below leaves the inventory's dictionary
    // as it is. Empty slots of a character are null and are skipped.
    Accessories accessories = owned.AccessoryInventoryDic.Select([](const auto&) { return true; });
    if (isAddEquipped)
        for (const auto& [serial, character] : owned.CharacterInventoryInfoDic)
            for (const auto& worn : character->Accessories())
                if (worn)
                    accessories.push_back(worn);
    const auto& filter = Filters::Get().Accessory;
    accessories = Filters::FilterAccessoryAbility(filter, accessories);
    // DefaultDesc counts as sorting, so an active filter brings its own order only under None and
    // Default.
    const bool isSorting = sortKey != SortKey::None && sortKey != SortKey::Default;
    return filter.IsFiltering() && !isSorting ? AccessorySortModel::FilterSort(accessories)
                                              : Sort(std::move(accessories), sortKey);
}

// Takes the list by value and sorts that copy, so the caller's list keeps its order unless it is
// moved in.
InventoryLists::Accessories InventoryLists::Sort(Accessories source, SortKey sortKey) {
    using Accessory = AccessoryInventoryInfo;
    const auto& synthesis = AccessorySynthesisModel::Get();
    const auto isUnfit = [&](const Accessory& accessory) {  // of another group, or chosen already
        const auto isSame = [&](const auto& material) { return material.second->IsSameAccessory(accessory); };
        return OrEmpty(accessory.Data()).recycleSrcGroupID != synthesis.SrcGroupID() ||
               std::any_of(synthesis.Materials.begin(), synthesis.Materials.end(), isSame);
    };
    const bool isSynthesis = synthesis.IsSynthesisMode();
    // The return type is spelled out because it can't be deduced from the braced lists below.
    SortBy(source, [&](const Accessory& accessory) -> Keys {
        switch (sortKey) {
            case Key::Level:
                return {accessory.Level()};
            case Key::LevelDesc:
                return {-std::int64_t{accessory.Level()}};
            case Key::Rarity:
                return {accessory.Rarity()};
            case Key::RarityDesc:
                return {-accessory.Rarity()};
            case Key::GetedAt:
                return {static_cast<std::int64_t>(accessory.GetedAt)};
            case Key::GetedAtDesc:
                return {-static_cast<std::int64_t>(accessory.GetedAt)};
            case Key::DefaultDesc:
                // In a synthesis the favourites go last, at {1, x}. Before them come the unfit
                // ones at {0, 0} and then the fitting ones at {0, 1}.
                return isSynthesis ? Keys{Last(accessory.favorite), First(isUnfit(accessory))}
                                   : Keys{-std::int64_t{accessory.Serial}};
            default:
                // A fitting accessory that is no favourite gets 0 and comes first; the others
                // share 1 and keep their order among themselves.
                return isSynthesis ? Keys{Last(accessory.favorite || isUnfit(accessory))} : Keys{accessory.Serial};
        }
    });
    return source;
}
