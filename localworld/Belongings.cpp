/*
 * Keeps a player's things in the lists of the inventory message and works out how two states of it
 * differ. An item code decides where a thing lives: VisitListOf finds the list whose records have
 * serials, and codes it refuses are amounts in `stackitem`. Counting, giving and taking all branch
 * on that answer, so they agree on the place. InventoryChanges takes an earlier and a later
 * inventory, and reports section by section what is new, changed or gone.
 */
#include "Belongings.h"

#include <algorithm>
#include <limits>
#include <set>
#include <unordered_map>

#include "Facilities.h"
#include "Mana.h"
#include "SampleInventory.h"
#include "WorldTables.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendFacilityData.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_norwendfacility_effect_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::ItemKind;

// ---- The records of all kinds, which name their serial and code differently

namespace {

// Chosen at compile time by the field the record has. Zero means that this type has no serial, and
// Compare then tells its records apart by code.
template <class Record>
std::uint32_t SerialOf(const Record& record) {
    if constexpr (requires { record.inventoryslotid; })
        return record.inventoryslotid;
    else if constexpr (requires { record.serial; })
        return record.serial;
    else
        return 0;
}
template <class Record>
std::uint64_t CodeOf(const Record& record) {
    if constexpr (requires { record.itemcode; })
        return record.itemcode;
    else
        return record.code;
}

// Calls `visit` with the list that has things of this code, if each of them has a serial.
template <class Inventory, class F>
bool VisitListOf(Inventory& inventory, std::uint64_t itemCode, F visit) {
    // Each list has its own record type, so `visit` must be a generic lambda. On false it hasn't
    // been called, and the caller goes on to the stacks.
    switch (ItemKind::Of(itemCode).store) {
        case ItemKind::Character:
            visit(inventory.character.characters);
            return true;
        case ItemKind::NorwendParts:
            visit(inventory.norwendparts.parts);
            return true;
        // These kinds share one list, so a record there needs its code to tell a body from a
        // facility.
        case ItemKind::NorwendBody:
        case ItemKind::NorwendFacility:
        case ItemKind::Other:
            visit(inventory.another.items);
            return true;
        case ItemKind::Accessory:
            visit(inventory.accessory.accessories);
            return true;
        case ItemKind::Card:
            visit(inventory.card.cards);
            return true;
        default:
            return false;
    }
}

// The pointer leads into the vector: a later Give or Take on the same list can leave it dangling.
template <class Record>
Record* FindSerial(std::vector<Record>& records, std::uint32_t serial) {
    const auto found =
        std::find_if(records.begin(), records.end(), [=](const Record& record) { return SerialOf(record) == serial; });
    return found == records.end() ? nullptr : &*found;
}

// One Make for each record type lets Give fill any list with the same lambda. The serial is set
// after the sample has overwritten the whole record.
void Make(characterinformation_struct& record, std::uint64_t code, std::uint32_t serial) {
    constexpr std::uint32_t kBeginner = 1;  // of the fifth level, whoever joins when
    record = SampleCharacter(code, kBeginner);
    record.serial = serial;
}
void Make(norwend_parts_struct& record, std::uint64_t code, std::uint32_t serial) {
    record.serial = serial;
    record.code = code;
}
void Make(item_struct& record, std::uint64_t code, std::uint32_t serial) {
    record.serial = serial;
    record.itemcode = code;
    // Three of a kind are three records of one each, which is why CountOf counts records here and
    // doesn't add up this field.
    record.count = 1;
}
void Make(card_struct& record, std::uint64_t code, std::uint32_t serial) {
    record.serial = serial;
    record.code = code;
    record.level.level = 1;
}
void Make(accessory_item_struct& record, std::uint64_t code, std::uint32_t serial) {
    record = SampleAccessory(code, serial);
}

}  // namespace

// ---- Owning

// What only makes the wagon nicer, and the books, wait to be installed.
static bool IsInstalled(std::uint64_t itemCode) {
    using Effect = enum_norwendfacility_effect_type;
    const auto facility = WorldTables().NorwendFacilityTable.Find(itemCode);
    return facility && facility->effectType != Effect::blank && facility->effectType != Effect::bookshelf;
}

Belongings::Belongings() : inventory(SampleInventory()) {
    // Anima go among the stacks, where CountOf, Give and Take handle them like any other amount.
    for (const auto& anima : SampleAnima())
        inventory.stackitem.stackitems.push_back(anima);
    // The first body in the list becomes the wagon's, as a main_body_serial of zero means none
    // yet. The loop walks the inventory's own list, so Install mustn't add or remove items in it.
    for (const auto& item : inventory.another.items)
        if (ItemKind::Of(item.itemcode).store == ItemKind::NorwendBody && !wagon.main_body_serial) {
            wagon.main_body_serial = item.serial;
            wagon.main_body_code = item.itemcode;
        } else if (IsInstalled(item.itemcode)) {
            Facilities::Install(*this, item.serial);
        }
    wagon.mana.maxmana = 300;
    SetMana(wagon.mana, 180);
    flags = SampleFlags();
}

// The set drops duplicates and sorts; AddNew needs `known` in this order for its binary search. A
// stack counts even when its amount is zero.
std::vector<std::uint64_t> Belongings::Codes() const {
    std::set<std::uint64_t> codes;
    const auto add = [&](const auto& records) {
        for (const auto& record : records)
            codes.insert(CodeOf(record));
    };
    add(inventory.character.characters);
    add(inventory.stackitem.stackitems);
    add(inventory.norwendparts.parts);
    add(inventory.accessory.accessories);
    add(inventory.another.items);
    add(inventory.card.cards);
    return {codes.begin(), codes.end()};
}
void Belongings::AddNew(const Belongings& sample, const std::vector<std::uint64_t>& known) {
    constexpr std::uint64_t kHammer = 22'200'180'001, kHammerBefore = 22'000'000'008;
    // Only the code changes and the serial stays, so whatever names the item by serial still finds
    // it. This comes before the loop below, whose CountOf looks for the new code.
    for (auto& item : inventory.another.items)
        if (item.itemcode == kHammerBefore)
            item.itemcode = kHammer;
    // A known code that he no longer has was used up or given away, and mustn't come back. An
    // unknown one is given in the sample's amount, unless he already has some.
    for (const std::uint64_t code : sample.Codes())
        if (!std::binary_search(known.begin(), known.end(), code) && !CountOf(code)) {
            Give(code, sample.CountOf(code));
            // Give appends, so back() is the piece just made. This relies on installable codes
            // living in the `another` list.
            if (IsInstalled(code))
                Facilities::Install(*this, inventory.another.items.back().serial);
        }
    // Once they had no places.
    const auto homeless = std::stable_partition(wagon.facilities.begin(), wagon.facilities.end(),
                                                [](const auto& facility) { return facility.grid.floor; });
    // Copied before the erase destroys them, as their serials are needed to install them again.
    // The stable partition keeps the order of both groups.
    const std::vector<norwend_facility_struct> left(homeless, wagon.facilities.end());
    wagon.facilities.erase(homeless, wagon.facilities.end());
    for (const auto& facility : left)
        Facilities::Install(*this, facility.serial);
}

// Prices are in free stones, and those that were bought are as good.
static std::uint64_t InPlaceOf(std::uint64_t itemCode) {
    // Any other code comes back unchanged. With 30 free and 50 bought stones, CountOf gives 80 for
    // the free code but 50 for the bought one.
    constexpr std::uint64_t kFreeStone = 13'000'000'000, kBoughtStone = 13'000'000'001;
    return itemCode == kFreeStone ? kBoughtStone : itemCode;
}

std::uint32_t Belongings::CountOf(std::uint64_t itemCode) const {
    const auto hasCode = [=](const auto& record) { return CodeOf(record) == itemCode; };
    std::uint32_t count = 0;
    const auto add = [&](const auto& records) {
        count = static_cast<std::uint32_t>(std::count_if(records.begin(), records.end(), hasCode));
    };
    if (VisitListOf(inventory, itemCode, add))
        return count;
    // One `||` per stack, so a stack that fits both codes is still added once.
    for (const auto& item : inventory.stackitem.stackitems)
        if (hasCode(item) || item.itemcode == InPlaceOf(itemCode))
            count += item.count;
    return count;
}

// New serials follow the highest in the list. With 1 to 9 there, the next is 10 even if 4 was
// removed; but once 9 is removed, 9 is given again. An empty list starts at 1, which keeps zero
// free to mean none. Serials are unique only within their list.
void Belongings::Give(std::uint64_t itemCode, std::uint32_t count) {
    const auto add = [&](auto& records) {
        std::uint32_t serial = 0;  // none comes twice, but the last one's
        for (const auto& record : records)
            serial = std::max(serial, SerialOf(record));
        for (std::uint32_t i = 0; i < count; ++i)
            Make(records.emplace_back(), itemCode, ++serial);
    };
    if (VisitListOf(inventory, itemCode, add))
        return;
    auto& items = inventory.stackitem.stackitems;
    const auto item = std::find_if(items.begin(), items.end(), [=](const auto& i) { return i.itemcode == itemCode; });
    // The amount stops at the top instead of wrapping round: a stack of 4,294,967,290 given 10
    // more ends at 4,294,967,295.
    if (item == items.end())
        items.push_back({itemCode, count});
    else
        item->count += std::min(count, std::numeric_limits<std::uint32_t>::max() - item->count);
}

bool Belongings::Take(std::uint64_t itemCode, std::uint32_t count) {
    // Checked before anything changes, since the steps below count `count` down as they remove and
    // can't be undone.
    if (CountOf(itemCode) < count)
        return false;
    const auto remove = [&](auto& records) {
        // Going from the back takes the newest first, and an erase then doesn't shift the records
        // still to be looked at.
        for (auto i = records.size(); i-- > 0 && count;)
            if (CodeOf(records[i]) == itemCode) {
                records.erase(records.begin() + static_cast<std::ptrdiff_t>(i));
                --count;
            }
    };
    // The code itself is drained first, then its substitute. Taking 40 free stones from 30 free
    // and 50 bought empties the free stack and leaves 40 bought. For other codes the first pass
    // already brings `count` to zero, and the second takes nothing.
    if (!VisitListOf(inventory, itemCode, remove))
        for (const std::uint64_t code : {itemCode, InPlaceOf(itemCode)})
            for (auto& item : inventory.stackitem.stackitems)
                if (item.itemcode == code) {
                    const std::uint32_t taken = std::min(count, item.count);
                    // An emptied stack stays in the list at zero; InventoryChanges decides whether
                    // the client hears of it as gone.
                    item.count -= taken;
                    count -= taken;
                }
    return true;
}

// Amounts of the same code are added up first: two entries of 3 would each pass with 5 owned, but
// together they need 6. The 64-bit sum keeps large amounts from wrapping.
bool Belongings::HasAll(const std::vector<stack_item_struct>& items) const {
    std::map<std::uint64_t, std::uint64_t> total;
    for (const auto& item : items)
        total[item.itemcode] += item.count;
    return std::all_of(total.begin(), total.end(),
                       [this](const auto& item) { return CountOf(item.first) >= item.second; });
}
bool Belongings::TakeAll(const std::vector<stack_item_struct>& items) {
    // The whole list is checked before the first Take, as nothing here puts back what has been
    // taken.
    if (!HasAll(items))
        return false;
    for (const auto& item : items)
        Take(item.itemcode, item.count);
    return true;
}

characterinformation_struct* Belongings::FindCharacter(std::uint32_t serial) {
    return FindSerial(inventory.character.characters, serial);
}
card_struct* Belongings::FindCard(std::uint32_t serial) {
    return FindSerial(inventory.card.cards, serial);
}
accessory_item_struct* Belongings::FindAccessory(std::uint32_t serial) {
    return FindSerial(inventory.accessory.accessories, serial);
}
norwend_parts_struct* Belongings::FindPart(std::uint32_t serial) {
    return FindSerial(inventory.norwendparts.parts, serial);
}

item_struct* Belongings::FindOther(std::uint32_t serial) {
    return FindSerial(inventory.another.items, serial);
}

// The code selects the list, and both code and serial must match, so a serial paired with the
// wrong code removes nothing. Stacked codes give false. Only the inventory's record goes:
// main_body_serial and the facilities in `wagon` aren't touched.
bool Belongings::Remove(std::uint64_t itemCode, std::uint32_t serial) {
    std::size_t removed = 0;
    VisitListOf(inventory, itemCode, [&](auto& records) {
        removed = std::erase_if(
            records, [=](const auto& record) { return SerialOf(record) == serial && CodeOf(record) == itemCode; });
    });
    return removed;
}

// ---- Changes

// What is new or changed among the records stays in `now`; what isn't there any more is gone.
template <class Record>
static void Compare(const std::vector<Record>& before, std::vector<Record>& now,
                    std::vector<serial_item_struct>& gone) {
    // Keys must be unique within a list, or one record would hide another in the map.
    const auto key = [](const Record& record) { return SerialOf(record) ? SerialOf(record) : CodeOf(record); };
    std::unordered_map<std::uint64_t, const Record*> old;
    for (const Record& record : before)
        old[key(record)] = &record;
    // Each match is struck from `old`, so what remains there at the end is gone. With serials 1,
    // 2, 3 before, and now 1 unchanged, 2 changed and 4 new, `now` keeps 2 and 4, and 3 is gone.
    std::erase_if(now, [&](const Record& record) {
        const auto known = old.find(key(record));
        if (known == old.end())
            return false;
        // Compared before the erase, which makes `known` invalid.
        const bool isSame = *known->second == record;
        old.erase(known);
        return isSame;
    });
    for (const auto& [id, record] : old)
        gone.push_back({CodeOf(*record), SerialOf(*record)});
}

InventoryChanges::InventoryChanges(const inventory_struct& before, const inventory_struct& now) {
    // A told section tells its limits, too.
    const auto compare = [&](std::int32_t type, auto section, auto records) {
        // Whole sections are compared, limits included. If only a limit differs, the section is
        // flagged and its list of records ends up empty.
        if (before.*section == now.*section)
            return;
        // The section's enum value is its bit number: a value of 3 would set 8.
        changed.flag |= 1u << type;
        // Compare strips the list it is given, so it works on this copy and the caller's inventory
        // stays whole.
        changed.*section = now.*section;
        Compare(before.*section.*records, changed.*section.*records, gone);
    };
    using Section = enum_inventory_type;
    compare(Section::character, &inventory_struct::character, &character_inventory_struct::characters);
    compare(Section::stack, &inventory_struct::stackitem, &stack_item_inventory_struct::stackitems);
    compare(Section::norwendparts, &inventory_struct::norwendparts, &norwend_parts_inventory_struct::parts);
    compare(Section::accessory, &inventory_struct::accessory, &accessory_item_inventory_struct::accessories);
    compare(Section::another, &inventory_struct::another, &another_item_inventory_struct::items);
    compare(Section::card, &inventory_struct::card, &card_inventory_struct::cards);

    // A stack that fell from 5 to 0 is still a changed record here. It moves to `gone` unless its
    // kind stays at zero. One that was already at zero before was dropped by Compare and isn't
    // told again.
    std::erase_if(changed.stackitem.stackitems, [&](const stack_item_struct& item) {
        const bool isGone = !item.count && !ItemKind::Of(item.itemcode).staysAtZero;
        if (isGone)
            gone.push_back({item.itemcode, 0});
        return isGone;
    });
}

}  // namespace LocalWorld
