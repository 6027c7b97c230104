/*
 * Gathers requests for help from friends and guild members, sends them to the player's client as
 * feeds, and shortens the work of those he helps. RequestsFor builds the list afresh on each call
 * from residents_ and from the belongings of connected players, leaving out what helped_ holds. A
 * new job goes through OnJob, where befriended residents help first and TellAll then announces
 * what is open. OnHelp answers in one go whatever RequestsFor returns. Help that a player receives
 * is noted in company.helpers and waits there until OnHistory hands it over.
 */
#include <algorithm>
#include <set>
#include <utility>

#include "localworld/Facilities.h"
#include "localworld/Residents.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendDatabase.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_friend_status.h"
#include "protocol/enum_support_type.h"
#include "protocol/feed_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Whoever enlarges something aboard or trains somebody is helped by his friends and his guild. Those whom nobody plays
// do it by themselves, and ask for help, too.
class Helpers : public Topic {
public:
    explicit Helpers(Players& players) : Topic(players, "help") {
        On(&DispatcherServer::C2A_request_evolution, &Helpers::OnJob);
        On(&DispatcherServer::C2A_request_use_training_facility, &Helpers::OnTraining);
        players.OnFeeds.Add(this, &Helpers::AddFeeds);
        On(&DispatcherServer::C2A_support, &Helpers::OnHelp);
        On(&DispatcherServer::C2A_request_support_history, &Helpers::OnHistory);
        Line("ask", "friends and guilds of everybody ask for help", &Helpers::AskAll);
        LineForConnected("get", "friends have helped everybody", &Helpers::HelpAll);
    }

private:
    static constexpr std::uint32_t kSeconds = 600;  // that each one saves
    // All fields are compared, which gives the set in helped_ its order. The start time is part of
    // the identity: the same serial with another start is a new request.
    struct Request {
        std::uint32_t account = 0, serial = 0;
        std::uint64_t code = 0, startedAt = 0;
        std::string trainee{};  // who learns; empty: a facility is enlarged
        auto operator<=>(const Request&) const = default;
    };

    bool IsInGuild(const Player& player, std::uint32_t account) {
        Guild* guild = players.guilds.Of(player.id);
        return guild && guild->Find(account);
    }

    // ---- Who needs the player

    std::vector<Request> RequestsFor(const Player& player) {
        std::vector<Request> requests;
        // Answered requests are dropped here, before the list is cut to its limit, so they take no
        // place from open ones.
        const auto add = [&](const Request& request) {
            const bool isKnown = player.company.IsFriend(request.account) || IsInGuild(player, request.account);
            if (isKnown && !helped_.contains({player.id, request}))
                requests.push_back(request);
        };
        for (const Request& request : residents_)
            add(request);
        for (Player* other : players.Connected()) {
            if (other == &player)
                continue;
            // An expiry that lies ahead means the work is still going on. Finished items, and
            // those whose expiry is 0, ask for nothing.
            for (const auto& item : other->belongings.inventory.another.items)
                if (item.evolution_expird_at > Now())
                    add({other->id, item.serial, item.itemcode, item.evolution_startd_at});
            // A facility asks only while its jointserial leads to one of the owner's characters,
            // the one who is learning there.
            for (const auto& facility : other->belongings.wagon.facilities)
                if (const auto* trainee = other->belongings.FindCharacter(facility.jointserial))
                    add({other->id, facility.serial, trainee->code, facility.time, NameOf(*trainee)});
        }
        constexpr std::size_t kMost = 15;  // that their ids can tell apart
        // Residents were added first and so are kept first: of 12 requests from residents and 6
        // from players the last 3 are cut, and they move up once earlier ones are answered.
        requests.resize(std::min(requests.size(), kMost));
        return requests;
    }
    // The table's name stands in for an empty one, because an empty trainee would make the request
    // look like the enlarging of a facility.
    static std::string NameOf(const characterinformation_struct& character) {
        const auto row = WorldTables().CharacterTable.Find(character.code);
        return character.name.empty() && row ? row->name.Str() : character.name;
    }
    // The position in the list goes into each feed's id. Feeds that change the status of earlier
    // ones must therefore be built from the full list in the same order.
    static std::vector<feed_struct> FeedsOf(const std::vector<Request>& requests, std::uint32_t status) {
        using Type = enum_feed_type;
        std::vector<feed_struct> feeds;
        for (const Request& request : requests)
            feeds.push_back({{Norwend::Zoz::DataUtility::GenerateFeedId(enum_feed_category::support,
                                                                        request.trainee.empty()
                                                                            ? Type::support_strength_norwend_facility
                                                                            : Type::support_educate_character,
                                                                        static_cast<std::uint32_t>(feeds.size())),
                              status},
                             request.serial,
                             request.code,
                             request.startedAt,
                             0,
                             request.account,
                             request.trainee});
        return feeds;
    }
    void AddFeeds(Player& player, std::vector<feed_struct>& feeds) {
        std::ranges::copy(FeedsOf(RequestsFor(player), enum_feed_status::running), std::back_inserter(feeds));
    }
    // Sends the whole current list, not just the newest request. Players who have nobody to help
    // get no message.
    void TellAll() {
        for (Player* player : players.Connected())
            if (const auto requests = RequestsFor(*player); !requests.empty())
                player->sender.A2C_update_feed({}, FeedsOf(requests, enum_feed_status::running));
    }

    void OnHelp(Player& player) {
        // Taken before anything enters helped_, since RequestsFor would leave those out. The same
        // copy then gives the number of points and the completed feeds.
        const auto requests = RequestsFor(player);
        for (const Request& request : requests) {
            helped_.insert({player.id, request});
            // A resident's request is only marked as answered; there is no timer of his to
            // shorten.
            if (!FindResident(request.account))
                Help(players.Find(request.account), player.id, request.serial);
        }
        if (Guild* guild = players.guilds.Of(player.id)) {
            constexpr std::uint64_t kGuildPoint = 14'000'000'000;
            // Points grow with the number of requests answered: a setting of 10 and 3 requests
            // make 30, credited to the guild and given to the player as items too. Without a guild
            // he gets none.
            const auto points = static_cast<std::uint32_t>(WorldSetting("GUILD_HELP_CONTRIBUTE") * requests.size());
            players.guilds.Earn(*guild, player.id, points);
            player.belongings.Give(kGuildPoint, points);
        }
        player.sender.A2C_support(0);
        player.sender.A2C_update_feed(FeedsOf(requests, enum_feed_status::complete), {});
    }

    // ---- Who has helped him

    void Help(Player& player, std::uint32_t helper, std::uint32_t serial) {
        // The serial may belong to an item or to a facility. Items are tried first; if none has
        // it, or the one found has no expiry, HelpToLearn looks among the facilities.
        auto& items = player.belongings.inventory.another.items;
        const auto item =
            std::find_if(items.begin(), items.end(), [=](const auto& one) { return one.serial == serial; });
        if (item == items.end() || !item->evolution_expird_at)
            return HelpToLearn(player, helper, serial);
        // Takes off 600,000 ms, but never more than is there, so that the value stops at 0 instead
        // of wrapping around: 1,000,000 becomes 400,000, and 500,000 becomes 0.
        item->evolution_expird_at -= std::min<std::uint64_t>(item->evolution_expird_at, kSeconds * 1000);
        Note(player, helper, enum_support_type::strength_norwend_facility);
        players.OnHurry.Raise(player);
    }
    void HelpToLearn(Player& player, std::uint32_t helper, std::uint32_t serial) {
        auto* facility = Facilities::Find(player.belongings, serial);
        if (!facility || !facility->jointserial)
            return;
        // RequestsFor reports this time as the start of the training, so here the start is moved
        // ten minutes back, whereas an item has its end moved.
        facility->time -= kSeconds * 1000;
        Note(player, helper, enum_support_type::educate_character);
        players.OnHurry.Raise(player);
    }
    void Note(Player& player, std::uint32_t helper, std::uint32_t type) {
        // The guild goes first: a helper who is both friend and guild member is noted as 2.
        const std::uint32_t group = IsInGuild(player, helper) ? 2 : 1;
        player.company.helpers.push_back(
            {helper, players.LeaderOf(helper), players.NameOf(helper), group, type, kSeconds, Now()});
    }
    void OnHistory(Player& player) {
        // Hands the notes over and leaves an empty list behind, so each help is told once.
        player.sender.A2C_response_support_history(std::exchange(player.company.helpers, {}));
    }
    void OnTraining(Player& player, std::uint32_t serial) { OnJob(player, 0, serial); }
    // The second parameter isn't used, which is why OnTraining can pass 0 for it.
    void OnJob(Player& player, std::uint64_t, std::uint32_t serial) {
        // Runs later, so it keeps the id and looks the player up again instead of holding the
        // reference.
        After(1, [=, this, id = player.id] {
            Player& asker = players.Find(id);
            // Residents send no C2A_support, so those with a completed friendship help here. This
            // comes before TellAll, and the feeds then carry the times already shortened.
            for (const auto& [account, bond] : asker.company.bonds)
                if (FindResident(account) && bond.status == enum_friend_status::done)
                    Help(asker, account, serial);
            TellAll();
        });
    }

    // Serials are just positions in the list, so account and start time must tell the requests
    // apart. Asking again at a later time makes new ones, even for players who have answered the
    // earlier ones.
    void AskAll() {
        constexpr std::uint64_t kStore = 22'000'000'001;
        for (const auto* people : {kResidents, kGuildPeople})
            for (std::uint32_t i = 0; i < std::size(kResidents); ++i)
                residents_.push_back({people[i].id, i, kStore, Now()});
        TellAll();
    }
    // Only fills the history, as if every resident had helped; no work gets shorter.
    void HelpAll(Player& player) {
        for (const Resident& resident : kResidents)
            Note(player, resident.id, enum_support_type::strength_norwend_facility);
    }

    std::vector<Request> residents_;
    std::set<std::pair<std::uint32_t, Request>> helped_;  // by whom
};
TOPIC(Helpers);

}  // namespace LocalWorld
