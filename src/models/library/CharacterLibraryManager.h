#pragma once
#include "core/Instances.h"
#include "models/card/CardInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "models/library/CharacterLibraryModel.h"
#include "models/library/CharacterLibraryProtocol.h"

namespace Norwend::Zoz {

// The player's collection. The server keeps it; what comes into the inventory opens its entry at once, so that windows
// need not wait for the server.
class CharacterLibraryManager : public Game::Manager::ManagerBase<CharacterLibraryManager> {
public:
    using Model = Models::CharacterLibraryModel;
    using Character = NorwendData::CharacterData;
    using Reviews = Models::CharacterLibraryProtocol::Reviews;

    Model LibraryModel;
    Event<const Model::Entries&> OnChangeCharacterLibraryStatus;  // what is open, or of a higher rarity, now
    Event<std::uint64_t, const Reviews&> OnReviewLoaded;          // of whom
    Event<std::uint32_t> OnReviewSubmissionFailed, OnRatingSubmissionFailed;  // with any result, also success

    void InitializeManager();
    void FinalizeManager();
    void InitializeCharacterLibrary() { UpdateCharacterLibrary(); }
    void UpdateCharacterLibrary() { protocol_.SendRequestCharacterLibrary(); }
    void EnableObservingItemInventory();
    void DisableObservingItemInventory();

    void LoadReview(std::uint64_t code, std::uint32_t count) { protocol_.SendRequestReview(code, count); }
    void SubmitReview(std::uint64_t code, const std::string& review) { protocol_.SendSubmitReview(code, review); }
    void SubmitRating(std::uint32_t code, std::int32_t rate) { protocol_.SendSubmitRating(code, rate); }
    void RetractRating(std::uint32_t code) { protocol_.SendRetractRating(code); }

    bool IsOpen(const Character& character) const;
    bool IsOpenedRarity(const Character& character) const;
    static bool IsOpen(std::uint64_t code);                 // of anything in the collection; false between the fields
    static Model::Entries HeroesOf(std::uint32_t species);  // in their usual style alone; none between the fields

private:
    using Inventory = Models::ItemInventoryModel;
    template <class T>
    using List = Inventory::List<T>;
    using Characters = List<Models::CharacterInventoryInfo>;
    using StackItems = List<Models::StackItemInventoryInfo>;
    using OtherItems = List<Models::OtherItemInventoryInfo>;

    void OnReviews(std::uint64_t code, const Reviews& reviews) { OnReviewLoaded.Raise(code, reviews); }
    void OnReviewSubmitted(std::uint32_t result) { OnReviewSubmissionFailed.Raise(result); }
    void OnRatingSubmitted(std::uint32_t result) { OnRatingSubmissionFailed.Raise(result); }
    void OnUpdated(const Model::Entries& entries);

    void OnCharacters(const Inventory::Characters& all, const Characters& updated, const Characters& added);
    void OnStackItems(const Inventory::StackItems& all, const StackItems& updated, const StackItems& added);
    void OnOtherItems(const Inventory::OtherItems& all, const OtherItems& updated, const OtherItems& added);
    void OnEquipment(const Inventory::Equipments& all, const Shared<Models::EquipmentInventoryInfo>& updated);
    void OnCards(const List<Models::CardInventoryInfo>& added);
    void NotifyLibraryStatusUpdate(const std::vector<std::uint64_t>& codes);

    Models::CharacterLibraryProtocol protocol_;
    Following observing_;
};

}  // namespace Norwend::Zoz
