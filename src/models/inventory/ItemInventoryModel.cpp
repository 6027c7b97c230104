/*
 * Keeps the player's inventory in step with the server and tells the listeners what changed. A
 * full answer empties and refills the sections it carries, while an update deletes the things that
 * are gone and then merges in the rest. Both go through Apply, which passes each section to the
 * Update method for its kind; that method changes the dictionaries first and raises its events
 * afterwards. Covers, the effects of costumes and the cumulative counts do not come with these
 * messages but follow from the account's flags.
 */
#include "ItemInventoryModel.h"

#include "core/constants/UserFlagKey.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/NorwendCoverData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/lookups/Items.h"
#include "models/UITextAnalysis.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/card/CardInventoryInfo.h"
#include "models/hud/BadgeManager.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/shop/ShopModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"

// How the inventory is filled and kept up to date.

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Section = enum_inventory_type;
using Zoz::ItemKind;

ItemInventoryModel::ItemInventoryModel() {
    using Server = DispatcherClient;
    On(&Server::A2C_update_inventory, &ItemInventoryModel::OnUpdateInventory);
    On(&Server::A2C_response_inventory, &ItemInventoryModel::OnResponseInventory);
    On(&Server::A2C_request_animalist, &ItemInventoryModel::OnResponseAnimaList);

    UserFlagModel::Get().OnUpdateFlags.Add(this, &ItemInventoryModel::OnUpdateNorwendCover);
    UserFlagModel::Get().OnUpdateCostumeFlags.Add(this, &ItemInventoryModel::OnUpdateCostumes);
    UserFlagModel::Get().OnReceiveCumulativeItems.Add(this, &ItemInventoryModel::UpdateCumulativeItemCounts);
}

// ---- Asking

void ItemInventoryModel::InitializeData() {
    // The first anima are not part of what a full answer replaces, so they are asked for
    // separately. The two answers may be handled in either order, as neither clears what the other
    // fills.
    RequestItemInventory(cInitializeDataFlag);
    SendRequestAnimaList();
}
void ItemInventoryModel::RequestItemInventory(std::uint32_t flag) {
    // The mark is set only if the request was really sent. It is taken back when the answer
    // arrives, so setting it after a failed send would leave it standing with no answer to come.
    if (Send([=](SenderClient& sender) { sender.C2A_request_inventory(flag); }))
        IsProcessingResponseInventory = true;
}
void ItemInventoryModel::SendRequestAnimaList() {
    Send([](SenderClient& sender) { sender.C2A_request_animalist({}); });
}

// Announces the present contents again without changing them. The lists of updated and added
// things are empty and no piece of equipment is named, so listeners have to rebuild from the
// dictionaries.
void ItemInventoryModel::Refresh() {
    OnUpdateNorwendpartsInfos.Raise(NorwendPartsInventoryDic);
    OnUpdateStackItemInventoryInfo.Raise(StackItemInventoryInfoDic, {}, {});
    OnUpdateOtherItemInventoryInfo.Raise(OtherItemInventoryInfoDic, {}, {});
    OnUpdateEquipmentInventoryInfo.Raise(EquipmentInventoryInfoDic, nullptr);
    OnUpdateAnimaDic.Raise(AnimaInventoryDic);
    OnUpdateAnima2Dic.Raise(Anima2InventoryDic);
    OnUpdateCardInfos.Raise(CardInventoryDic);
}

// ---- The two messages

static bool Tells(const inventory_struct& inventory, std::int32_t section) {
    // Each section has one bit, at the position of its number: with flag 8, section 3 is told,
    // since 8 >> 3 is 1, and section 2 is not, since 8 >> 2 is 2. The shift is done before the &.
    return inventory.flag >> section & 1;
}

// A section without its bit is left as it is, so silence does not mean empty. With isWhole the
// dictionaries are cleared first, which is how things missing from a full answer disappear. The
// limits are stored before the Update call, because that call raises events whose listeners may
// read them.
void ItemInventoryModel::Apply(const InventoryRecord& inventory, std::int32_t section, bool isWhole) {
    if (!Tells(inventory, section))
        return;
    switch (section) {
        case Section::character:
            if (isWhole)
                CharacterInventoryInfoDic.Clear();
            CharacterLimit = inventory.character.character_limit;
            UpdateCharacterInfos(inventory.character.characters);
            break;
        case Section::stack:
            // This one section brings equipment and the second anima along with the stacked items,
            // so all three dictionaries are emptied together.
            if (isWhole) {  // the first anima stay: they have a list of their own
                EquipmentInventoryInfoDic.Clear();
                StackItemInventoryInfoDic.Clear();
                Anima2InventoryDic.Clear();
            }
            StackItemLimit = inventory.stackitem.material_limit;
            UpdateStackItemInfos(inventory.stackitem.stackitems);
            break;
        case Section::norwendparts:
            if (isWhole)
                NorwendPartsInventoryDic.Clear();
            NorwendPartsLimit = inventory.norwendparts.limit;
            UpdateNorwendParts(inventory.norwendparts.parts);
            break;
        case Section::accessory:
            if (isWhole)
                AccessoryInventoryDic.Clear();
            UpdateAccessory(inventory.accessory);
            break;
        case Section::another:
            // Bodies arrive among the other items and are sorted out in UpdateOtherItemInfos, so
            // both dictionaries must be cleared here.
            if (isWhole) {
                NorwendBodyInventoryDic.Clear();
                OtherItemInventoryInfoDic.Clear();
            }
            OtherItemLimit = inventory.another.limit;
            UpdateOtherItemInfos(inventory.another.items);
            break;
        case Section::card:
            if (isWhole)
                CardInventoryDic.Clear();
            CardLimit = inventory.card.limit;
            UpdateCard(inventory.card.cards);
            break;
    }
}

void ItemInventoryModel::OnResponseInventory(const InventoryRecord& inventory) {
    for (const std::int32_t section : {Section::norwendparts, Section::character, Section::stack, Section::accessory,
                                       Section::another, Section::card})
        Apply(inventory, section, true);
    // The flags must be equal, not merely overlap: the answer to a request for some of the
    // sections does not set off the badges.
    if (inventory.flag == cInitializeDataFlag)
        Zoz::BadgeManager::OnResponseInventoryFromInitializeData();
    // Taken back last, so listeners to the events raised above still see the answer as being
    // processed.
    IsProcessingResponseInventory = false;
}

// Picks one thing to stand for the whole change: another item before a part, a part before a
// character. It is the first record of its section, which may also be a change to something
// already held. Empty if none of the three sections has a record.
static std::optional<ItemInventoryInfo> FirstNewThing(const inventory_struct& changes) {
    const auto& items = changes.another.items;
    if (Tells(changes, Section::another) && !items.empty())
        return ItemInventoryInfo(items[0].serial, items[0].itemcode);
    const auto& parts = changes.norwendparts.parts;
    if (Tells(changes, Section::norwendparts) && !parts.empty())
        return ItemInventoryInfo(parts[0].serial, parts[0].code);
    const auto& characters = changes.character.characters;
    if (Tells(changes, Section::character) && !characters.empty())
        return ItemInventoryInfo(characters[0].serial, characters[0].code);
    return {};
}

std::optional<ItemInventoryInfo> ItemInventoryModel::ApplyChanges(const InventoryRecord& changes) {
    for (const std::int32_t section : {Section::character, Section::stack, Section::norwendparts, Section::accessory,
                                       Section::another, Section::card})
        Apply(changes, section, false);
    const auto first = FirstNewThing(changes);
    // The pointer leads to a local value and is good only during the call, so a listener that
    // needs it later must copy it. It is null when the change has no such thing.
    OnInventoryUpdated.Raise(first ? &*first : nullptr);
    return first;
}
// Deletion comes first, so something named in both lists is still held at the end. The other way
// round, the new entry would be thrown out again.
void ItemInventoryModel::OnUpdateInventory(const InventoryRecord& changeitems, const SerialRecords& deleteitems) {
    DeleteInventory(deleteitems);
    ApplyChanges(changeitems);
}

void ItemInventoryModel::DeleteInventory(const SerialRecords& deleteitems) {
    // What follows from a deletion is settled once after the loop and not for each item. These
    // remember which kinds really lost something.
    bool areCardsGone = false, areCharactersGone = false, arePartsGone = false;
    for (const auto& [code, serial] : deleteitems) {
        // The key is the serial or the code, depending on how the dictionary is keyed. The event
        // is raised after the entry is gone, and not at all if it was not held, so a deletion that
        // is repeated stays silent.
        const auto remove = [serial = serial, code = code](auto& map, auto key, auto& event) {
            const bool isHeld = map.Erase(key);
            if (isHeld)
                event.Raise(serial, code);
            return isHeld;
        };
        const ItemKind kind = ItemKind::Of(code);
        switch (kind.store) {
            case ItemKind::Other:
            case ItemKind::NorwendFacility:
                remove(OtherItemInventoryInfoDic, serial, OnDeleteOtherItemInventoryInfo);
                break;
            case ItemKind::Equipment:
                remove(EquipmentInventoryInfoDic, code, OnDeleteEquipmentInventoryInfo);
                break;
            case ItemKind::Anima2:
                // Others may still share this object, so its count is set to zero before it leaves
                // the dictionary. A second anima can also have a stacked entry, which the next
                // case removes.
                if (const auto anima = Anima2InventoryDic.Get(code)) {
                    anima->Count = 0;
                    Anima2InventoryDic.Erase(code);
                }
                [[fallthrough]];
            case ItemKind::Stack:
                // Some kinds keep their entry when used up, so that they can still be shown with a
                // count of zero. That is why readers must look at the count and not just at the
                // entry.
                if (!kind.staysAtZero)
                    remove(StackItemInventoryInfoDic, code, OnDeleteStackItemInventoryInfo);
                break;
            case ItemKind::Accessory:
                // Listeners get the accessory itself and not its serial, so it is fetched before
                // it is erased. The local pointer keeps it alive through the event. Cards are
                // treated in the same way.
                if (const auto accessory = AccessoryInventoryDic.Get(serial)) {
                    AccessoryInventoryDic.Erase(serial);
                    OnDeleteAccessoryInventoryInfo.Raise({accessory});
                }
                break;
            case ItemKind::NorwendBody:
                remove(NorwendBodyInventoryDic, serial, OnDeleteOtherItemInventoryInfo);
                break;
            case ItemKind::NorwendParts:
                arePartsGone |= remove(NorwendPartsInventoryDic, serial, OnDeleteNorwendpartsInfo);
                break;
            case ItemKind::Character:
                areCharactersGone |= remove(CharacterInventoryInfoDic, serial, OnDeleteCharacterInventoryInfo);
                break;
            case ItemKind::Card:
                if (const auto card = CardInventoryDic.Get(serial)) {
                    CardInventoryDic.Erase(serial);
                    OnDeleteCard.Raise(serial, card);
                    areCardsGone = true;
                }
                break;
            // Money, the first anima, covers and flags have no entry to delete here, so such
            // records are ignored.
            default:
                break;
        }
    }
    if (areCharactersGone)
        SettleStyles();
    if (arePartsGone)
        UpdateNorwendPartsCount();
    if (areCardsGone)
        OnCompleteRecvCardDelete.Raise(CardInventoryDic);
}

// ---- Kinds of things

void ItemInventoryModel::UpdateCharacterInfos(const std::vector<characterinformation_struct>& characters) {
    List<CharacterInventoryInfo> updated, added;
    for (const auto& record : characters) {
        // The lines below index the dictionary by this serial, so they count on the merge having
        // left an entry there.
        Merge(CharacterInventoryInfoDic, record.serial, record, updated, added);
        // A record without a name leaves the name of the entry alone.
        if (!record.name.empty())  // it may hold commands
            CharacterInventoryInfoDic[record.serial]->Name = UITextAnalysis::Analysis(record.name);
    }
    for (const auto& character : added)
        if (character->Data)
            ShopModel::Get().SchedulePopupIfNeeded(character->Data->baseCharacterCode);
    // Comes after all merges, and before the event, so that listeners find the characters settled.
    SettleStyles();
    OnUpdateCharacterInventoryInfo.Raise(CharacterInventoryInfoDic, updated, added);
}

void ItemInventoryModel::UpdateStackItemInfos(const StackRecords& stackitems) {
    List<StackItemInventoryInfo> updated, added;
    // Anima may come many to a message, so their event is held back and raised once at the end.
    // Equipment, by contrast, raises one for each record.
    bool areAnimaTold = false;
    for (const auto& item : stackitems)
        switch (ItemKind::Of(item.itemcode).store) {
            case ItemKind::Equipment:
                UpdateEquipmentInfos(item);
                break;
            case ItemKind::Anima:
                UpdateAnima(item, AnimaInventoryDic);
                areAnimaTold = true;
                break;
            case ItemKind::Anima2:
                // A second anima is entered among the stacked items only if their table has a row
                // for it, but always among the second anima. DeleteInventory has to clear both
                // places for this reason.
                if (Zoz::StackedItemTableHelper::GetStackItem(item.itemcode))
                    Merge(StackItemInventoryInfoDic, item.itemcode, item, updated, added);
                UpdateAnima(item, Anima2InventoryDic);
                break;
            case ItemKind::Stack:
            case ItemKind::Money:
                Merge(StackItemInventoryInfoDic, item.itemcode, item, updated, added);
                break;
            default:
                break;
        }
    OnUpdateStackItemInventoryInfo.Raise(StackItemInventoryInfoDic, updated, added);
    if (areAnimaTold)
        OnUpdateAnimaDic.Raise(AnimaInventoryDic);
}

// A count of zero removes the entry, and listeners then get null for the equipment. An entry
// already held is changed in place, so whoever shares it sees the new count.
void ItemInventoryModel::UpdateEquipmentInfos(const stack_item_struct& item) {
    Shared<EquipmentInventoryInfo> equipment;
    if (!item.count) {
        EquipmentInventoryInfoDic.Erase(item.itemcode);
    } else if (equipment = FindEquipment(item.itemcode); equipment) {
        equipment->Set(item.itemcode, item.count);
    } else {
        equipment = std::make_shared<EquipmentInventoryInfo>(item.itemcode, item.count);
        EquipmentInventoryInfoDic[item.itemcode] = equipment;
    }
    OnUpdateEquipmentInventoryInfo.Raise(EquipmentInventoryInfoDic, equipment);
}

void ItemInventoryModel::UpdateOtherItemInfos(const std::vector<item_struct>& items) {
    List<OtherItemInventoryInfo> updated, added;
    for (const auto& item : items)
        if (ItemKind::Of(item.itemcode).store != ItemKind::NorwendBody)
            Merge(OtherItemInventoryInfoDic, item.serial, item, updated, added);
        else if (!NorwendBodyInventoryDic.Contains(item.serial))  // a body never changes
            NorwendBodyInventoryDic[item.serial] = std::make_shared<NorwendBodyInventoryInfo>(item);
    // Must follow the loop, since it needs the items that were just entered, and it precedes the
    // event so that listeners see the facilities up to date.
    NorwendFacilityInstallModel::Get().Refresh();  // it knew their serials alone
    OnUpdateOtherItemInventoryInfo.Raise(OtherItemInventoryInfoDic, updated, added);
}

void ItemInventoryModel::UpdateNorwendParts(const std::vector<norwend_parts_struct>& parts) {
    List<NorwendPartsInventoryInfo> updated, added;
    for (const auto& part : parts)
        Merge(NorwendPartsInventoryDic, part.serial, part, updated, added);
    UpdateNorwendPartsCount();
    OnUpdateNorwendpartsInfos.Raise(NorwendPartsInventoryDic);
}
// Gives each part the number of held parts of its model: models 5, 5 and 7 get counts of 2, 2 and
// 1. This takes two passes, as a total is known only after the first. Any change to the parts
// alters the counts of others, so it must be run after each batch.
void ItemInventoryModel::UpdateNorwendPartsCount() {
    std::unordered_map<std::uint32_t, std::int32_t> counts;
    for (const auto& [serial, part] : NorwendPartsInventoryDic)
        ++counts[Zoz::OrEmpty(part->Data).partModel];
    for (const auto& [serial, part] : NorwendPartsInventoryDic)
        part->Count = counts[Zoz::OrEmpty(part->Data).partModel];
}

// Covers are only ever added: a flag that is no longer set does not take one away, and those
// already held keep their object. The required cover is given without looking at its flag.
void ItemInventoryModel::OnUpdateNorwendCover(UserFlagCategory& category) {
    if (category.Category != UserFlagModel::KeyToCategory(UserFlagKey::CategoryNorwendCover))
        return;
    for (const auto& row : Zoz::AllRows(Zoz::OrEmpty(Zoz::Tables().PartialData).NorwendCoverTable))
        if (!NorwendCoverInventoryDic.Contains(row->code) &&
            (row->code == RequiredCoverCode ||
             category.GetFlag(row->index, static_cast<std::uint32_t>(row->bitPosition))))
            NorwendCoverInventoryDic[row->code] = std::make_shared<NorwendCoverInventoryInfo>(*row);
}

// Costumes strengthen their character, worn or not.
void ItemInventoryModel::OnUpdateCostumes() {
    // The event does not say whose costume changed, so the stored values of all characters are
    // dropped.
    for (const auto& [serial, character] : CharacterInventoryInfoDic)
        character->ClearParameterInfoCache();
}

void ItemInventoryModel::UpdateAccessory(const accessory_item_inventory_struct& accessories) {
    constexpr std::uint32_t noLimit = 10000;
    // A limit of 10000 or more is not taken over, and the former one stays: 9999 is stored, 10000
    // is not.
    if (accessories.accessory_limit < noLimit)
        AccessoryCountLimit = accessories.accessory_limit;
    List<AccessoryInventoryInfo> removed, updated;
    for (const auto& item : accessories.accessories) {
        // The slot is the key of the dictionary, and slot 0 stands for none. A record with a slot
        // and an item fills that slot, while one without an item empties it.
        if (!item.inventoryslotid)
            continue;
        if (item.itemcode)
            updated.push_back(std::make_shared<AccessoryInventoryInfo>(item));
        else if (const auto held = AccessoryInventoryDic.Get(item.inventoryslotid))  // its slot is empty now
            removed.push_back(held);
    }
    // Both lists are applied before either event is raised, so listeners see the final contents.
    // Removals go first, so a slot that is emptied and filled again in one message ends up filled.
    for (const auto& accessory : removed)
        AccessoryInventoryDic.Erase(accessory->Serial);
    // A new object takes the place of the old one, unlike anima and cards, which are changed in
    // place. A pointer kept from before goes on showing the old values.
    for (const auto& accessory : updated)
        AccessoryInventoryDic[accessory->Serial] = accessory;
    if (!removed.empty())
        OnDeleteAccessoryInventoryInfo.Raise(removed);
    if (!updated.empty())
        OnUpdateAccessoryInventoryInfo.Raise(updated);
}

void ItemInventoryModel::UpdateAnima(const stack_item_struct& anima, Animas& animas) {
    // The type is told by the address of the dictionary, so the caller must pass one of the two
    // members themselves. A copy would be taken for the second anima.
    const auto type =
        &animas == &AnimaInventoryDic ? AnimaInventoryInfo::eType::Anima : AnimaInventoryInfo::eType::Anima2;
    if (const auto held = animas.Get(anima.itemcode))
        held->Set(anima, type);
    else
        animas[anima.itemcode] = std::make_shared<AnimaInventoryInfo>(anima, type);
}
// Merges without clearing, so anima that the list leaves out keep their counts.
void ItemInventoryModel::OnResponseAnimaList(const StackRecords& animas) {
    for (const auto& anima : animas)
        UpdateAnima(anima, AnimaInventoryDic);
    OnUpdateAnimaDic.Raise(AnimaInventoryDic);
}

// A held card is filled anew in place, so pointers to it stay valid. The first event passes the
// whole dictionary and the second just the new cards, in a list that is empty when cards were
// merely changed.
void ItemInventoryModel::UpdateCard(const std::vector<card_struct>& cards) {
    List<CardInventoryInfo> added;
    for (const auto& card : cards)
        if (const auto held = CardInventoryDic.Get(card.serial))
            held->Initialize(card);
        else
            added.push_back(CardInventoryDic[card.serial] = std::make_shared<CardInventoryInfo>(card));
    OnUpdateCardInfos.Raise(CardInventoryDic);
    OnUpdateCardInventoryInfo.Raise(added);
}

}  // namespace Norwend::Models
