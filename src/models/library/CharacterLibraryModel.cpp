/*
 * Builds the collection from the library table and folds the server's progress records into it.
 * The index by serial and the lists by category hold the same entry objects, so a change that
 * Refresh makes through a serial also shows in the category lists. SetUpLocalLibraryData has to
 * run before Refresh, because records for serials that aren't indexed are dropped. The row that an
 * entry shows is looked up late: when its category or code is asked for, or when Update accepts a
 * record for it.
 */
#include "CharacterLibraryModel.h"

#include <stdexcept>

#include "engine/Contains.h"
#include "masterdata/CardData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_dictionary_category.h"

namespace Norwend::Models {

using enum_dictionary_category = Network::mission_protocol::enum_dictionary_category;
using Entries = CharacterLibraryModel::Entries;
using Status = CharacterLibraryModel::LibraryDataStatus;

bool CharacterLibraryData::IsHero() const {
    return LibraryData->category == enum_dictionary_category::hero;
}
bool CharacterLibraryData::IsMonster() const {
    return LibraryData->category == enum_dictionary_category::monster;
}

// ---- From the tables

void CharacterLibraryModel::Initialize() {
    // Emptied first, or a second Initialize would append every character to its list again.
    charactersByBaseCode_.clear();
    for (const auto& character : Zoz::AllRows(Zoz::Tables().CharacterTable))
        charactersByBaseCode_[character->baseCharacterCode].push_back(character);
    SetUpLocalLibraryData(Zoz::Tables().LibraryTable);
}

void CharacterLibraryModel::SetUpLocalLibraryData(const NorwendData::List<NorwendData::LibraryData>& rows) {
    IndexedLibraryData.Clear();
    CategorizedLibraryData.clear();
    for (const auto& row : rows) {
        // The list is made before the check for duplicates, so a category whose rows are all
        // repeated serials still exists, though empty. Of two rows with one serial the first wins.
        Entries& category = CategorizedLibraryData[row.category];
        if (IndexedLibraryData.Contains(row.serial))
            continue;
        // The entry keeps the address of the row, not a copy, so the rows must outlive the
        // entries.
        const auto entry = Entry::Make(row);
        IndexedLibraryData[row.serial] = entry;
        category.push_back(entry);
    }
}

Ptr<const NorwendData::CharacterData> CharacterLibraryModel::GetBaseCharacter(std::uint64_t baseCode,
                                                                              std::uint32_t rarity) const {
    const auto found = charactersByBaseCode_.find(baseCode);
    if (found == charactersByBaseCode_.end())
        return nullptr;
    // A base code without the wanted rarity falls back to its first row: with rows of rarity 2 and
    // 3, in that order, asking for 0 gives the one of rarity 2. The front exists, because a list
    // only comes into being with its first character.
    for (const auto& character : found->second)
        if (static_cast<std::uint32_t>(character->rarity) == rarity)
            return character;
    return found->second.front();
}

NorwendData::ILibraryData CharacterLibraryModel::GetMasterData(const CharacterLibraryData& entry) const {
    // Turns a missing row into empty data, which is what the tests of entry.Data elsewhere look
    // for.
    const auto show = [](const auto& row) {
        return row ? NorwendData::ILibraryData(*row) : NorwendData::ILibraryData();
    };
    const auto& tables = Zoz::Tables();
    const std::uint64_t code = entry.LibraryData->code;
    switch (entry.LibraryData->category) {
        case enum_dictionary_category::hero:
        case enum_dictionary_category::monster:
        case enum_dictionary_category::boss:
            return show(GetBaseCharacter(code, entry.Rarity));
        case enum_dictionary_category::vip:
            return show(tables.FieldNpcTable.Find(code));
        case enum_dictionary_category::equip:
            return show(tables.ItemTable.Find(code));
        case enum_dictionary_category::material:
            return show(tables.StackedItemTable.Find(code));
        case enum_dictionary_category::card:
            return show(
                Zoz::FirstRowBy<&NorwendData::CardData::libraryCode>(Zoz::Tables().PartialData2->CardTable, code));
        default:
            throw std::invalid_argument("the collection has no such category");
    }
}

void CharacterLibraryModel::UpdateData(CharacterLibraryData& entry) const {
    entry.Data = GetMasterData(entry);
    // Update relies on this: an entry with nothing to show falls back to Unknown and so isn't
    // reported as opened.
    if (!entry.Data)
        entry.Status = Status::Unknown;
}

// ---- From the server

std::array<Status, 32> CharacterLibraryModel::ParseLibraryDataStatusValue(std::uint64_t value) {
    // Each value packs 32 statuses of two bits, the lowest bits first. 9 is binary 1001: the first
    // status is 1 (Close), the second 2 (Open), the other thirty Unknown.
    std::array<Status, 32> statuses;
    for (Status& status : statuses) {
        status = static_cast<Status>(value & 3);
        value >>= 2;
    }
    return statuses;
}

static bool HasTable(const CharacterLibraryData& entry) {
    const auto category = entry.LibraryData->category;
    // Relies on the numeric order of the enum. It keeps other categories away from Update, where
    // GetMasterData would throw and break off the whole refresh.
    return category >= enum_dictionary_category::hero && category <= enum_dictionary_category::card;
}

void CharacterLibraryModel::Refresh(const Records& records) {
    Entries opened;
    for (const auto& record : records) {
        // A record covers 32 serials in a row: index 2 stands for 64 to 95. The product is taken
        // in 64 bits, so that a large index is skipped below instead of wrapping round to a low
        // serial.
        std::uint64_t serial = std::uint64_t{record.index} * 32;
        for (const Status status : ParseLibraryDataStatusValue(record.value)) {
            const auto* entry =
                serial <= UINT32_MAX ? IndexedLibraryData.Find(static_cast<std::uint32_t>(serial)) : nullptr;
            ++serial;
            if (entry && status != Status::Unknown && HasTable(**entry))
                Update(**entry, record.rarity, status, opened);
        }
    }
    // Raised after all records are in, even when nothing has been opened.
    OnUpdated.Raise(opened);
}

// Neither rarity nor status ever go back.
void CharacterLibraryModel::Update(CharacterLibraryData& entry, std::uint32_t rarity, Status status,
                                   Entries& opened) const {
    // For heroes and monsters a record needs a rarity. With an entry Open at rarity 3, a record of
    // rarity 2 is ignored, and so is Close at 3. Close at 4 is taken: the entry then shows rarity
    // 4 as Close, while OpenedRarity stays 3.
    if ((rarity == 0 && (entry.IsHero() || entry.IsMonster())) || rarity < entry.Rarity)
        return;
    if (rarity > entry.Rarity) {
        // The old row belongs to the old rarity; emptying it makes the lookup below fetch the new
        // one.
        entry.Data = {};
        // The rarity kept is that of the row found, which can differ from the record's when
        // GetBaseCharacter falls back. Without a character under this code the record's number
        // stands.
        const auto character = GetBaseCharacter(entry.LibraryData->code, rarity);
        entry.Rarity = character ? static_cast<std::uint32_t>(character->rarity) : rarity;
    } else if (status <= entry.Status) {
        return;
    }
    entry.Status = status;
    if (!entry.Data)
        UpdateData(entry);
    // Asked only after UpdateData, which may have set the status back to Unknown.
    if (entry.Status != Status::Open)
        return;
    entry.HasAnyOpenedRarity = true;
    entry.OpenedRarity = entry.Rarity;
    const Entry& shared = *IndexedLibraryData.Find(entry.LibraryData->serial);
    // An entry that opens at several rarities in one refresh is reported once.
    if (!Contains(opened, shared))
        opened.push_back(shared);
}

// ---- Questions

Entries CharacterLibraryModel::GetCharacterLibrary(LibraryCategory category) {
    const auto found = CategorizedLibraryData.find(static_cast<std::uint32_t>(category));
    if (found == CategorizedLibraryData.end())
        return {};
    // Heroes and monsters are looked up on each call, by their present rarity; other entries keep
    // the row they already have.
    for (const Entry& entry : found->second)
        if (!entry->Data || entry->IsHero() || entry->IsMonster())
            UpdateData(*entry);
    return found->second;
}

CharacterLibraryModel::Entry CharacterLibraryModel::GetCharacterLibrary(std::uint64_t code) {
    for (const auto& [serial, entry] : IndexedLibraryData)
        if (entry->LibraryData->code == code) {
            // Unlike UpdateData, this leaves the status alone when there is no row.
            if (!entry->Data)
                entry->Data = GetMasterData(*entry);
            return entry;
        }
    return nullptr;
}

CharacterLibraryModel::Entry CharacterLibraryModel::FindLibraryDataByBaseCode(std::uint64_t baseCode) const {
    // Sees only entries whose row has been looked up already, so before that GetStatus answers
    // Unknown for the character.
    for (const auto& [serial, entry] : IndexedLibraryData)
        if (entry->Data && entry->Data.LibraryCode == baseCode)
            return entry;
    return nullptr;
}

Status CharacterLibraryModel::GetStatus(const NorwendData::CharacterData& character) const {
    const auto entry = FindLibraryDataByBaseCode(character.baseCharacterCode);
    if (!entry)
        return Status::Unknown;
    // Rarities below the shown one count as open. With an entry at rarity 4 and Close, a character
    // of rarity 3 gives Open, one of rarity 4 or 5 gives Close.
    return static_cast<std::uint32_t>(character.rarity) < entry->Rarity ? Status::Open : entry->Status;
}

Entries CharacterLibraryModel::GetCharacterLibraryDatasBySpecies(Species species) {
    Entries entries = GetCharacterLibrary(LibraryCategory::Hero);
    // Works on a copy of the list, so the category itself keeps its entries.
    std::erase_if(entries, [=](const Entry& entry) {
        return !entry->Data || entry->Data.LibrarySectionCode != static_cast<std::uint32_t>(species);
    });
    return entries;
}

Entries CharacterLibraryModel::GetCharacterEquipmentLibraryData(std::uint64_t characterCode) {
    const Entries equipment = GetCharacterLibrary(LibraryCategory::Equipment);
    Entries found;
    // The result follows the order of the equippable items, not that of the collection; items
    // without an entry are left out.
    for (const auto& item : Zoz::ItemTableHelper::GetCharacterEquippableItems(characterCode))
        for (const Entry& entry : equipment)
            if (entry->LibraryData->code == item->code)
                found.push_back(entry);
    return found;
}

// ---- Species

static bool IsHeroic(CharacterLibraryModel::Species species) {
    return species >= CharacterLibraryModel::Species::Human && species <= CharacterLibraryModel::Species::Wajin;
}
UIRaceIconRace CharacterLibraryModelSpeciesExtensions::ToUIRaceIconRace(Species species) {
    // The cast needs both enums to give the species from Human to Wajin the same numbers.
    return IsHeroic(species) ? static_cast<UIRaceIconRace>(species) : UIRaceIconRace::None;
}
int CharacterLibraryModelSpeciesExtensions::ToSpeciesOrder(Species species) {
    // LizzardMan (5) and Fenlin (6) change places in the order; the other heroic species keep
    // their own number.
    if (species == Species::LizzardMan)
        return 6;
    if (species == Species::Fenlin)
        return 5;
    return IsHeroic(species) ? static_cast<int>(species) : 0;
}

}  // namespace Norwend::Models
