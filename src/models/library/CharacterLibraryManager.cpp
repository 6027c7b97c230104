/*
 * Opens entries of the collection from what arrives in the inventory, and answers what is open.
 * Between EnableObservingItemInventory and DisableObservingItemInventory, stack items, other
 * items, equipment and cards are reduced to codes for NotifyLibraryStatusUpdate, while characters
 * go through Raise, because their entries carry a rarity too. Both change the entries of
 * LibraryModel in place, so later questions see the new state at once. Changed entries leave
 * through OnUpdated, which also forwards the model's own updates. InitializeManager has to come
 * before a library request, or the answer wouldn't reach the model.
 */
#include "CharacterLibraryManager.h"

#include "masterdata/CardData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/lookups/Cards.h"
#include "masterdata/lookups/Characters.h"

namespace Norwend::Zoz {

using Models::CharacterLibraryData;
using Status = CharacterLibraryManager::Model::LibraryDataStatus;
using Entries = CharacterLibraryManager::Model::Entries;

void CharacterLibraryManager::InitializeManager() {
    // The loaded library goes straight to the model; the review and rating answers pass through
    // this manager's own events.
    protocol_.OnCharacterLibraryLoaded.Add(&LibraryModel, &Model::Refresh);
    protocol_.OnReviewLoaded.Add(this, &CharacterLibraryManager::OnReviews);
    protocol_.OnSubmitReviewFailed.Add(this, &CharacterLibraryManager::OnReviewSubmitted);
    protocol_.OnSubmitRatingFailed.Add(this, &CharacterLibraryManager::OnRatingSubmitted);
    LibraryModel.Initialize();
}
void CharacterLibraryManager::FinalizeManager() {
    // The inventory's events hold this object's address, so they are let go before the instance is
    // given up.
    DisableObservingItemInventory();
    RemoveInstance();
}

void CharacterLibraryManager::OnUpdated(const Entries& entries) {
    // Listeners are never called with an empty list.
    if (!entries.empty())
        OnChangeCharacterLibraryStatus.Raise(entries);
}

// ---- Questions

bool CharacterLibraryManager::IsOpen(const Character& character) const {
    return LibraryModel.GetStatus(character) == Status::Open;
}
bool CharacterLibraryManager::IsOpenedRarity(const Character& character) const {
    const auto entry = LibraryModel.FindLibraryDataByBaseCode(character.baseCharacterCode);
    // A known entry covers its own rarity and those below: one at 4 is true for a character of 3
    // and false for one of 5. An entry that is missing, Unknown or Undefined is false whatever its
    // rarity.
    return entry && entry->Status != Status::Unknown && entry->Status != Status::Undefined &&
           entry->Rarity >= static_cast<std::uint32_t>(character.rarity);
}
bool CharacterLibraryManager::IsOpen(std::uint64_t code) {
    const auto manager = GetInstance();
    // Without an instance the answer is false, so this can be asked at a time when no manager
    // exists.
    const auto entry = manager ? manager->LibraryModel.GetCharacterLibrary(code) : nullptr;
    return entry && entry->Status == Status::Open;
}
Entries CharacterLibraryManager::HeroesOf(std::uint32_t species) {
    const auto manager = GetInstance();
    if (!manager)
        return {};
    auto heroes = manager->LibraryModel.GetCharacterLibraryDatasBySpecies(static_cast<Model::Species>(species));
    std::erase_if(heroes, [](const auto& hero) {
        const auto row = CharacterTableHelper::GetBaseCharacterData(hero->LibraryData->code);
        // A hero stays if it names no original or names itself as the original. One that points to
        // another base code is a variant and goes, as does one without a base row.
        return !row || (row->originalBaseCode && row->originalBaseCode != row->baseCharacterCode);
    });
    return heroes;
}

// ---- The inventory

void CharacterLibraryManager::EnableObservingItemInventory() {
    auto& inventory = Inventory::Get();
    observing_.Add(inventory.OnUpdateCharacterInventoryInfo, this, &CharacterLibraryManager::OnCharacters);
    observing_.Add(inventory.OnUpdateStackItemInventoryInfo, this, &CharacterLibraryManager::OnStackItems);
    observing_.Add(inventory.OnUpdateEquipmentInventoryInfo, this, &CharacterLibraryManager::OnEquipment);
    observing_.Add(inventory.OnUpdateOtherItemInventoryInfo, this, &CharacterLibraryManager::OnOtherItems);
    observing_.Add(inventory.OnUpdateCardInventoryInfo, this, &CharacterLibraryManager::OnCards);
    // The model's updates are followed here too, so OnChangeCharacterLibraryStatus stays silent
    // about them while observing is off.
    observing_.Add(LibraryModel.OnUpdated, this, &CharacterLibraryManager::OnUpdated);
}
void CharacterLibraryManager::DisableObservingItemInventory() {
    observing_.End();
}

void CharacterLibraryManager::NotifyLibraryStatusUpdate(const std::vector<std::uint64_t>& codes) {
    Entries opened;
    // Only Unknown entries open; Undefined ones and those already open are left alone. A code that
    // comes twice is therefore reported once, as the second time finds its entry open.
    for (const std::uint64_t code : codes)
        if (const auto entry = LibraryModel.GetCharacterLibrary(code); entry && entry->Status == Status::Unknown) {
            entry->Status = Status::Open;
            opened.push_back(entry);
        }
    OnUpdated(opened);
}

template <class T>
static std::vector<std::uint64_t> CodesOf(const std::vector<Shared<T>>& updated, const std::vector<Shared<T>>& added) {
    std::vector<std::uint64_t> codes;
    for (const auto* list : {&updated, &added})
        for (const auto& item : *list)
            codes.push_back(item->ItemCode);
    return codes;
}
void CharacterLibraryManager::OnStackItems(const Inventory::StackItems&, const StackItems& updated,
                                           const StackItems& added) {
    NotifyLibraryStatusUpdate(CodesOf(updated, added));
}
void CharacterLibraryManager::OnOtherItems(const Inventory::OtherItems&, const OtherItems& updated,
                                           const OtherItems& added) {
    NotifyLibraryStatusUpdate(CodesOf(updated, added));
}
void CharacterLibraryManager::OnEquipment(const Inventory::Equipments&,
                                          const Shared<Models::EquipmentInventoryInfo>& updated) {
    if (updated)
        NotifyLibraryStatusUpdate({updated->ItemCode});
}
void CharacterLibraryManager::OnCards(const List<Models::CardInventoryInfo>& added) {
    std::vector<std::uint64_t> codes;
    // The collection knows a card by its libraryCode, not by its item code, so the row is needed;
    // cards without one are skipped.
    for (const auto& card : added)
        if (const auto row = CardTableHelper::GetCardData(card->ItemCode))
            codes.push_back(row->libraryCode);
    NotifyLibraryStatusUpdate(codes);
}

// False when the entry has known this rarity.
static bool Raise(CharacterLibraryData& entry, std::uint32_t rarity) {
    // Both values must have reached the rarity for the entry to count as known. With Rarity 5,
    // OpenedRarity 2 and a new 3, the entry changes: Rarity stays 5, as it is never lowered, and
    // OpenedRarity becomes 3.
    if (entry.Rarity >= rarity && entry.OpenedRarity >= rarity)
        return false;
    entry.Rarity = std::max(entry.Rarity, rarity);
    entry.OpenedRarity = rarity;
    entry.HasAnyOpenedRarity = true;
    entry.Status = Status::Open;
    return true;
}

// A character brings its first equipment with it.
void CharacterLibraryManager::OnCharacters(const Inventory::Characters&, const Characters& updated,
                                           const Characters& added) {
    Entries changed;
    std::vector<std::uint64_t> equipment;
    for (const auto* list : {&updated, &added})
        for (const auto& character : *list) {
            const auto row = character->Data;
            // The entry is found by base code, so characters that share one raise the same entry.
            // If a rarity of 3 comes before a 4, both raise it and it stands twice in the changed
            // list.
            const auto entry = row ? LibraryModel.GetCharacterLibrary(row->baseCharacterCode) : nullptr;
            if (!entry || !Raise(*entry, static_cast<std::uint32_t>(row->rarity)))
                continue;
            changed.push_back(entry);
            if (const auto base = CharacterTableHelper::GetBaseCharacterData(row->baseCharacterCode))
                equipment.insert(equipment.end(), {base->defaultSlot1EquipItem, base->defaultSlot2EquipItem});
        }
    if (changed.empty() || OnChangeCharacterLibraryStatus.IsEmpty())
        return;
    // The equipment is reported in an event of its own, before the characters, and only if some of
    // it was still Unknown.
    NotifyLibraryStatusUpdate(equipment);
    OnUpdated(changed);
}

}  // namespace Norwend::Zoz
