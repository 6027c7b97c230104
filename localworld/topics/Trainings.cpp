/*
 * Lets a character train in a wagon's facility for a chosen time and gives the experience when the
 * player collects it. OnStart writes character, start and length into the facility; OnShorten
 * moves the start back for items, and OnTake pays out once the end has passed and empties the
 * facility for the next one. Nothing runs in between, as the end is worked out from the record
 * whenever it is needed. Each change is also told as a feed, the timer the player sees outside the
 * facility.
 */
#include "localworld/Costs.h"
#include "localworld/Facilities.h"
#include "localworld/Levels.h"
#include "localworld/Topic.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendFacilityData.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "protocol/feed_struct.h"
#include "protocol/norwend_facility_diff_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Companions who learn aboard while their player is away. The record of the facility tells who does, since when, and
// for how many seconds.
class Trainings : public Topic {
public:
    explicit Trainings(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_use_training_facility, &Trainings::OnStart);
        On(&DispatcherServer::C2A_request_active_training_facility, &Trainings::OnAsk);
        On(&DispatcherServer::C2A_request_training_shortening, &Trainings::OnShorten);
        On(&DispatcherServer::C2A_request_take_training_facility, &Trainings::OnTake);
        players.OnFeeds.Add(this, &Trainings::AddFeeds);
        players.OnHurry.Add(this, &Trainings::TellAll);
    }

private:
    using Facility = Facilities::Installed;
    using Result = enum_result_state;
    static constexpr std::uint32_t kHour = 3600;

    // The start is in milliseconds and the length in seconds: 7200 seconds end 7,200,000 after the
    // start. The ull makes the product 64 bits wide; in 32 bits it would overflow after some 49
    // days.
    static std::uint64_t EndOf(const Facility& facility) { return facility.time + facility.basevalue * 1000ull; }
    // Null comes back for an unknown serial and for a facility of another kind, so the handlers
    // can't write a training into one that does something else.
    static Facility* Find(Player& player, std::uint32_t serial) {
        const auto row = Facilities::RowOf(player.belongings, serial);
        const bool isOne = row && row->effectType == enum_norwendfacility_effect_type::auto_training;
        return isOne ? Facilities::Find(player.belongings, serial) : nullptr;
    }
    static bool IsTraining(const Player& player, std::uint32_t character) {
        // All facilities of the wagon are searched, so nobody can learn in two at once. An empty
        // one has 0 here, so ask only for a real serial.
        for (const Facility& facility : player.belongings.wagon.facilities)
            if (facility.jointserial == character)
                return true;
        return false;
    }

    void OnStart(Player& player, std::uint32_t serial, std::uint32_t who, std::uint32_t seconds) {
        Facility* facility = Find(player, serial);
        const auto row = Facilities::RowOf(player.belongings, serial);
        // The order matters: facility proves that row exists, and effectTime must not be 0 before
        // it divides. At least one hour is needed, and the cap counts whole hours. With an
        // effectStackLimit of 720 and an effectTime of 60 it is 12, so 46,799 seconds still pass
        // and 46,800 don't.
        const bool isPossible = facility && !facility->jointserial && row->effectTime && seconds >= kHour &&
                                seconds / kHour <= row->effectStackLimit / row->effectTime &&
                                player.belongings.FindCharacter(who) && !IsTraining(player, who);
        if (!isPossible)
            return player.sender.A2C_response_use_training_facility(Result::error_invalid, serial, who, seconds, 0, 0);
        // The client is told the facility both as it is and as it was, so a copy is taken before
        // the first change.
        const Facility before = *facility;
        facility->jointserial = who;
        facility->time = Now();
        facility->basevalue = seconds;
        player.sender.A2C_update_norwend_facility({{*facility, before}});
        player.sender.A2C_response_use_training_facility(0, serial, who, seconds, facility->time, EndOf(*facility));
        // New feeds go in the second list; changed and ended ones go in the first, as in TellAll
        // and OnTake.
        player.sender.A2C_update_feed({}, {FeedOf(player, *facility, enum_feed_status::running)});
    }
    void OnAsk(Player& player, std::uint32_t serial) {
        // An idle or unknown facility isn't an error: the answer has zeros for character and
        // times.
        if (const Facility* facility = Find(player, serial); facility && facility->jointserial)
            Tell(player, *facility);
        else
            player.sender.A2C_response_active_training_facility(serial, 0, 0, 0, 0);
    }
    static void Tell(Player& player, const Facility& facility) {
        player.sender.A2C_response_active_training_facility(facility.serial, facility.jointserial, facility.basevalue,
                                                            facility.time, EndOf(facility));
    }
    // Whoever is done sooner has begun sooner: he learns as much.
    void OnShorten(Player& player, std::uint32_t serial, const std::vector<stack_item_struct>& items) {
        std::uint64_t seconds = 0;
        for (const auto& item : items)
            seconds += SecondsSavedBy(item, enum_stackeditem_effect_type::reduction_time_educate_character);
        Facility* facility = Find(player, serial);
        // TakeAll comes last, so the items are spent only if somebody is training there and they
        // save time at all.
        const bool isDone = facility && facility->jointserial && seconds && player.belongings.TakeAll(items);
        if (!isDone)
            return player.sender.A2C_response_training_shortening(Result::error_less_item, serial, items, 0);
        // Only the start moves; the length, from which OnTake reckons the experience, stays. Items
        // worth 1800 seconds move it back by 1,800,000 milliseconds. The min stops at 0, where the
        // unsigned time would otherwise wrap.
        facility->time -= std::min(facility->time, seconds * 1000);
        player.sender.A2C_response_training_shortening(0, serial, items, EndOf(*facility));
        TellAll(player);
    }

    void OnTake(Player& player, std::uint32_t serial) {
        Facility* facility = Find(player, serial);
        auto* character = facility ? player.belongings.FindCharacter(facility->jointserial) : nullptr;
        const auto data = character ? WorldTables().CharacterTable.Find(character->code) : nullptr;
        // data is null if the facility, its character or the character's row is missing, so past
        // this line all three exist. Being too early gives the same error.
        if (!data || Now() < EndOf(*facility))
            return player.sender.A2C_response_take_training_facility(Result::error_invalid, serial, 0, 0);
        // The old value is kept so that the answer can report what was really gained, measured
        // after SetExperience.
        const std::uint64_t before = character->level.expericence;
        // Only whole hours count: 9000 seconds are 2 hours, which at an effectValue of 500 bring
        // 1000.
        SetExperience(*character, *data,
                      before + Facilities::RowOf(player.belongings, serial)->effectValue *
                                   std::uint64_t{facility->basevalue / kHour});
        // The feed and the answer still need the character's serial and the length, so both the
        // copy and the feed are made before the record is emptied.
        const Facility old = *facility;
        const auto feed = FeedOf(player, old, enum_feed_status::deleted);
        // A jointserial of 0 marks the facility as free. The start may stay, since it isn't read
        // while nobody is there.
        facility->jointserial = facility->basevalue = 0;
        player.TellChanges();
        player.sender.A2C_update_norwend_facility({{*facility, old}});
        player.sender.A2C_response_take_training_facility(
            0, serial, old.jointserial, static_cast<std::uint32_t>(character->level.expericence - before));
        player.sender.A2C_update_feed({feed}, {});
    }

    // ---- What the player sees beside the view

    static feed_struct FeedOf(Player& player, const Facility& facility, std::uint32_t status) {
        // If the character can't be found, the feed carries code 0 in its place.
        const auto* character = player.belongings.FindCharacter(facility.jointserial);
        // This id is the same for all trainings; the facility's serial beside it tells them apart.
        const std::uint32_t id =
            Norwend::Zoz::DataUtility::GenerateFeedId(enum_feed_category::timer, enum_feed_type::educate_character, 0);
        return {{id, status}, facility.serial, character ? character->code : 0, facility.time, EndOf(facility), 0, ""};
    }
    static std::vector<feed_struct> FeedsOf(Player& player) {
        std::vector<feed_struct> feeds;
        for (const Facility& facility : player.belongings.wagon.facilities)
            if (facility.jointserial)
                feeds.push_back(FeedOf(player, facility, enum_feed_status::running));
        return feeds;
    }
    void AddFeeds(Player& player, std::vector<feed_struct>& feeds) {
        // Appended, because the list may already hold feeds from others who listen to OnFeeds.
        std::ranges::copy(FeedsOf(player), std::back_inserter(feeds));
    }
    void TellAll(Player& player) {
        // Sends the times of all running trainings anew, whether OnShorten changed one or OnHurry
        // was raised. The feeds go in the first list, as they change ones the client has.
        for (const Facility& facility : player.belongings.wagon.facilities)
            if (facility.jointserial)
                Tell(player, facility);
        player.sender.A2C_update_feed(FeedsOf(player), {});
    }
};
TOPIC(Trainings);

}  // namespace LocalWorld
