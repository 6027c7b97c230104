/*
 * Keeps a record of the collection entries a player has seen or opened, and the reviews that all
 * players share. Possessions, scenes, talks, defeated enemies and raids all end in Mark, which
 * sets bits in player.known; handlers of events compare it with an earlier copy so as to send only
 * real changes. Reviews are reached through All, which loads them at first use, and Store writes
 * the whole map back after a change.
 */
#include <algorithm>
#include <utility>

#include "engine/Log.h"
#include "localworld/Blocks.h"
#include "localworld/FirstSteps.h"
#include "localworld/Packing.h"
#include "localworld/Residents.h"
#include "localworld/StoryFiles.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/CardData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LibraryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/RaidData.h"
#include "protocol/card_struct.h"
#include "protocol/dictionary_review_struct.h"
#include "protocol/enum_dictionary_category.h"
#include "protocol/enum_raid_history_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/raid_history_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The collection, and what players say of its entries.
class Library : public Topic {
public:
    explicit Library(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_dictionaries, &Library::OnEntries);
        On(&DispatcherServer::C2A_request_preparation_lottery_packs, &Library::OnLotteries);
        On(&DispatcherServer::C2A_request_dictionary_review, &Library::OnReviews);
        On(&DispatcherServer::C2A_request_write_dictionary_review, &Library::OnWrite);
        On(&DispatcherServer::C2A_request_dictionary_review_score, &Library::OnScore);
        On(&DispatcherServer::C2A_request_dictionary_review_delete, &Library::OnDelete);
        On(&DispatcherServer::C2A_end_eventscene, &Library::OnSceneEnd);
        On(&DispatcherServer::tutorial_end, &Library::OnLessonEnd);
        players.OnDeed.Add(this, &Library::OnDeed);
        players.OnBelongings.Add(this, &Library::OnBelongings);
    }

private:
    using Reviews = std::vector<dictionary_review_struct>;
    using Known = decltype(Player::known);
    // Values of the two bits that each entry has in a record; an entry with both set reads 3.
    enum Status : std::uint64_t { kSeen = 1, kOpen };

    // Works everything out anew from belongings, raids and the scenes already seen, and answers
    // even if nothing has changed, since the client has asked.
    void OnEntries(Player& player) {
        Note(player);
        for (const auto& [scene, seen] : player.belongings.flags[FirstSteps::kStory])
            if (seen)
                NoteSpeakers(player, scene);
        player.sender.A2C_response_dictionaries(player.known);
    }
    // His client asks only in the field: aboard he wouldn't find who has just joined him.
    void OnBelongings(Player& player) {
        // Mark doesn't tell whether it has set anything new, so a copy is compared afterwards.
        // This keeps the client from getting the whole record with every change of his things.
        const auto before = player.known;
        Note(player);
        if (!(before == player.known))
            player.sender.A2C_response_dictionaries(player.known);
    }
    static void Note(Player& player) {
        constexpr std::uint64_t kBrandt = 2, kFenna = 3;  // she welcomes everybody, and he gives the wagon away
        Mark(player.known, kFenna);
        if (FirstSteps::HasWagon(player.belongings.flags))
            Mark(player.known, kBrandt);
        for (const auto& row : WorldTables().LibraryTable)
            if (Owns(player, row))
                Mark(player.known, row);
        // Characters are marked under their own rarity, so one base character owned in two
        // rarities opens an entry in two records.
        for (const auto& one : player.belongings.inventory.character.characters)
            if (const auto character = WorldTables().CharacterTable.Find(one.code))
                Mark(player.known, character->baseCharacterCode, static_cast<std::uint32_t>(character->rarity));
    }
    // Whoever speaks there has been met, also by those who have never gone to him.
    static void NoteSpeakers(Player& player, std::uint64_t scene) {
        for (const std::uint32_t person : PeopleInScene(scene))
            Mark(player.known, person);
    }
    void OnSceneEnd(Player& player, std::uint64_t scene) {
        const auto before = player.known;
        const auto& scenes = player.belongings.flags[FirstSteps::kStory];
        // A scene that ends counts only if the story flags say it was seen. Looking it up with
        // find adds no flag for the others.
        if (const auto seen = scenes.find(scene); seen != scenes.end() && seen->second)
            NoteSpeakers(player, scene);
        if (!(before == player.known))
            player.sender.A2C_response_dictionaries(player.known);
    }
    void OnLessonEnd(Player& player) {
        After(0, [this, id = player.id] { OnBelongings(players.Find(id)); });  // once it is noted
    }
    // Those for whom a lottery is made stand there for everybody to see.
    void OnLotteries(Player& player) {
        // A list of its own, not player.known: these marks are sent but not remembered, and vanish
        // from the server once the answer is out.
        Known seen;
        for (const auto& [list, things] : WorldTables().LotteryItemTable)
            for (const auto& thing : things) {
                // Only things flagged as new or picked up are looked up, and those that aren't
                // characters find no row and are passed over.
                const auto hero =
                    thing.newFlag || thing.pickupFlag ? WorldTables().CharacterTable.Find(thing.itemCode) : nullptr;
                if (hero && !Knows(player, hero->baseCharacterCode))
                    Mark(seen, hero->baseCharacterCode, static_cast<std::uint32_t>(hero->rarity), kSeen);
            }
        player.sender.A2C_response_dictionaries(seen);
    }
    // Compares base codes, so owning the character in one variant is enough, whatever the rarity
    // shown in the lottery.
    static bool Knows(const Player& player, std::uint64_t baseCharacter) {
        const auto& characters = player.belongings.inventory.character.characters;
        return std::any_of(characters.begin(), characters.end(), [=](const auto& one) {
            return Norwend::Zoz::DataUtility::CodeToBaseCode(one.code) == baseCharacter;
        });
    }
    // His client asks only when he comes back.
    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t what) {
        // A won raid can open a boss through HasFelled, so everything is worked out again instead
        // of marking a single entry.
        if (deed == quest_clear_type::raid_result_victory)
            return OnEntries(player);
        const auto before = player.known;
        // For a talk the number names a unit on the map, which must be found first to learn who it
        // is; if it isn't there, nothing is marked. For a defeated enemy the number is the entry
        // itself.
        const auto person =
            deed == quest_clear_type::talk ? Blocks::FindUnit(player, static_cast<std::uint32_t>(what)) : std::nullopt;
        if (person)
            Mark(player.known, static_cast<std::uint64_t>(person->TypeID));
        else if (deed == quest_clear_type::destory_enemy && !IsHero(what))  // a rival's heroes don't join him
            Mark(player.known, what, LowestRarityOf(what));
        if (!(before == player.known))
            player.sender.A2C_response_dictionaries(player.known);
    }

    static bool IsHero(std::uint64_t entry) {
        const auto& rows = WorldTables().LibraryTable;
        return std::any_of(rows.begin(), rows.end(), [=](const auto& row) {
            return row.code == entry && row.category == enum_dictionary_category::hero;
        });
    }
    // What has once been opened stays so.
    static void Mark(Known& all, const NorwendData::LibraryData& row, std::uint32_t rarity = 0, Status status = kOpen) {
        constexpr std::uint32_t kEntries = 32;  // of a record, two bits each
        // A record covers 32 serials of one rarity. Serial 37 lies in record 1 at place 5, so its
        // bits begin at 10 and kOpen adds 2 << 10, which is 2048. A record that doesn't exist yet
        // is added with the value 0.
        const std::uint32_t index = row.serial / kEntries;
        auto record = std::find_if(all.begin(), all.end(),
                                   [&](const auto& known) { return known.rarity == rarity && known.index == index; });
        if (record == all.end())
            record = all.insert(record, {rarity, index, 0});
        // The remainder is taken and doubled before the shift. Status is 64 bits wide, which the
        // last place needs with its shift of 62.
        record->value |= status << row.serial % kEntries * 2;
    }
    // Looks the entry up by its code; one that the library doesn't list changes nothing.
    static void Mark(Known& all, std::uint64_t entry, std::uint32_t rarity = 0, Status status = kOpen) {
        for (const auto& row : WorldTables().LibraryTable)
            if (row.code == entry)
                Mark(all, row, rarity, status);
    }
    // Here 0 means that none has been found yet: rarities 3, 2 and 4 give 2. Without a matching
    // character it stays 0, the rarity under which Mark files entries by default.
    static std::uint32_t LowestRarityOf(std::uint64_t baseCharacter) {
        std::int64_t rarity = 0;
        for (const auto& [code, row] : WorldTables().CharacterTable)
            if (row->baseCharacterCode == baseCharacter && (!rarity || row->rarity < rarity))
                rarity = row->rarity;
        return static_cast<std::uint32_t>(rarity);
    }
    // Cards and bosses need their own search, as their entries carry other codes than the things
    // themselves. Everything else is counted directly, and also looked for among what the
    // characters wear.
    static bool Owns(const Player& player, const NorwendData::LibraryData& row) {
        switch (row.category) {
            case enum_dictionary_category::card:
                return HasCard(player, row.code);
            case enum_dictionary_category::boss:
                return HasFelled(player, row.code);
            default:
                return player.belongings.CountOf(row.code) || IsCarried(player, row.code);
        }
    }
    static bool IsCarried(const Player& player, std::uint64_t equipment) {
        const auto& characters = player.belongings.inventory.character.characters;
        return std::any_of(characters.begin(), characters.end(), [=](const auto& one) {
            return std::any_of(one.equipment.begin(), one.equipment.end(),
                               [=](const auto& piece) { return piece.itemcode == equipment; });
        });
    }
    // The card's own code leads to its row, and only that row names the entry. Several cards may
    // share one.
    static bool HasCard(const Player& player, std::uint64_t entry) {
        const auto& cards = player.belongings.inventory.card.cards;
        return std::any_of(cards.begin(), cards.end(), [=](const auto& card) {
            const auto& table = WorldTables().PartialData2->CardTable;
            return std::any_of(table.begin(), table.end(),
                               [&](const auto& row) { return row.code == card.code && row.libraryCode == entry; });
        });
    }
    // A raid counts only with the status subjugate; one that has merely been met or is still going
    // on opens nothing.
    static bool HasFelled(const Player& player, std::uint64_t entry) {
        const auto& raids = player.hunts.raids;
        return std::any_of(raids.begin(), raids.end(), [=](const auto& raid) {
            const auto row = WorldTables().RaidTable.Find(raid.code);
            return row && row->fieldNpcCode == entry && raid.status == enum_raid_history_status::subjugate;
        });
    }

    // No account may have this number, because Store saves the reviews under it.
    static constexpr std::uint32_t kPlace = 0xfffffffb;  // where reviews are kept, beside the guilds
    // The one way to reviews_ for the handlers: if Store ran before Load, it would replace what
    // was kept with an empty map.
    std::map<std::uint64_t, Reviews>& All() {
        if (!std::exchange(isLoaded_, true))
            Load();
        return reviews_;
    }
    void Load() {
        const std::string kept = players.accounts.LoadGame(kPlace);
        try {
            // If nothing has been kept, the map stays empty and ids begin at 1.
            if (Unpacker unpack(kept); !kept.empty())
                unpack(reviews_, lastId_);
        } catch (const Norwend::Network::DecodeException& error) {
            Log::Warning(std::string("Reviews begin anew, since another version kept them: ") + error.what());
            reviews_.clear();
        }
    }
    void Store() {
        Packer pack;
        // The order must match that of unpack in Load.
        pack(reviews_, lastId_);
        players.accounts.SaveGame(kPlace, pack.Bytes());
    }

    // Others were here before the player, but none of them knows whom he has made himself.
    Reviews& Of(std::uint64_t code) {
        constexpr std::uint64_t kTraveller = 600000001;
        // Also adds the entry when somebody only reads it, so the two first reviews appear then.
        // They come once: after deletions the key remains, even with an empty list, and isNew is
        // false.
        const auto [reviews, isNew] = All().try_emplace(code);
        if (isNew && code != kTraveller) {
            // Each score is set at once, since the reference from Add holds only until the next
            // insertion. The second review ends up on top.
            Add(reviews->second, kIlse.id, kIlse.name, "Never lost a match with this one beside me.").score = 12;
            const Resident& elowen = kResidents[0];
            Add(reviews->second, elowen.id, elowen.name, "Good company on long roads. Bring bread for two.").score = 3;
        }
        return reviews->second;
    }
    dictionary_review_struct& Add(Reviews& reviews, std::uint32_t account, const std::string& name,
                                  const std::string& text) {
        // Newest first. One counter serves all entries, so an id is unique throughout, and OnScore
        // and OnDelete can do without the entry's code.
        return *reviews.insert(reviews.begin(), {++lastId_, account, 1, name, text, 0, NowInSeconds(), {}});
    }

    void OnReviews(Player& player, std::uint64_t code, std::uint32_t count) {
        // Hands out the newest ones, and no more than there are: a count of 20 with 2 reviews
        // gives 2.
        const Reviews& all = Of(code);
        player.sender.A2C_response_dictionary_review(
            code,
            Reviews(all.begin(), all.begin() + static_cast<std::ptrdiff_t>(std::min<std::size_t>(count, all.size()))));
    }
    void OnWrite(Player& player, std::uint64_t code, const std::string& text) {
        Add(Of(code), player.id, player.ShownName(), text);
        Store();
        player.sender.A2C_response_write_dictionary_review(0);
    }
    void OnScore(Player& player, std::uint32_t id, std::int32_t score) {
        // Stays an error unless some review has this id. The client sends no entry, so all of them
        // are searched.
        std::uint32_t result = enum_result_state::error_invalid;
        for (auto& [code, reviews] : All())
            for (auto& review : reviews)
                if (review.id == id) {
                    // The number sent is added to the score, and a negative one lowers it.
                    review.score += score;
                    result = 0;
                }
        Store();
        player.sender.A2C_response_dictionary_review_score(result);
    }
    void OnDelete(Player& player, std::uint32_t id) {
        // Id and account must both match, so players can remove only what they wrote themselves.
        for (auto& [code, reviews] : All())
            std::erase_if(reviews,
                          [&](const auto& review) { return review.id == id && review.accountid == player.id; });
        Store();
    }

    std::map<std::uint64_t, Reviews> reviews_;  // by entry
    std::uint32_t lastId_ = 0;
    bool isLoaded_ = false;
};
TOPIC(Library);

}  // namespace LocalWorld
