/*
 * Answers a client's requests about gift places, the member portal and the world challenge from
 * the master tables. Places and portal work alike: a code goes into the player's own list in the
 * moment it is granted, and that list shuts it out of later requests. The challenge only counts: a
 * won fight or the "challenge" line adds to one flag per challenge, and scores and prizes are
 * worked out from that flag plus fixed starting values.
 */
#include "engine/Contains.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/EARewardData.h"
#include "masterdata/GpsGiveTableData.h"
#include "masterdata/GpsHintTableData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/TNMRewardData.h"
#include "masterdata/WorldChallengeData.h"
#include "masterdata/WorldChallengeRewardData.h"
#include "protocol/enum_result_state.h"
#include "protocol/stack_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using State = enum_result_state;

// Asking also records the code, so call it only where the reward is sure to follow. Code is
// deduced from the list alone; type_identity keeps the second argument out of it, so a code of
// another integer type converts instead of failing to compile.
template <class Code>
static bool IsFirst(std::vector<Code>& codes, std::type_identity_t<Code> code) {  // and never again
    const bool isFirst = !Contains(codes, code);
    if (isFirst)
        codes.push_back(code);
    return isFirst;
}

// What leads out of the game and back: gifts at real places, the member portal, and what all worlds do together.
// Each gives its rewards once.
class OutsideTopic : public Topic {
public:
    explicit OutsideTopic(Players& players) : Topic(players, "outside") {
        On(&DispatcherServer::C2A_request_gps_give_list, &OutsideTopic::OnPlaces);
        On(&DispatcherServer::C2A_request_gps_get_bonus, &OutsideTopic::OnPlace);
        On(&DispatcherServer::C2A_request_TNM_information, &OutsideTopic::OnPortal);
        On(&DispatcherServer::C2A_request_TNM_get_reward, &OutsideTopic::OnPortalReward);
        On(&DispatcherServer::C2A_request_worldchallengeinfo, &OutsideTopic::OnChallenge);
        players.OnWin.Add(this, &OutsideTopic::OnWin);
        LineForConnected("challenge SCORE", "so much more for the world challenge", &OutsideTopic::AddScore);
    }

private:
    // ---- Places
    void OnPlaces(Player& player) { player.sender.A2C_response_gps_give_list(player.outside.places); }
    void OnPlace(Player& player, float latitude, float longitude) {
        // The edges of a box count as inside and boxes may overlap, so one position can fill both
        // lists: new codes land in given, those had earlier in before.
        std::vector<std::uint32_t> given, before;
        for (const auto& gift : WorldTables().PartialData->GpsGiveTable)
            if (gift.rbLatitude <= latitude && latitude <= gift.ltLatitude && gift.ltLongitude <= longitude &&
                longitude <= gift.rbLongitude)
                (IsFirst(player.outside.places, gift.code) ? given : before).push_back(gift.code);
        // The rewards hang on the hints, tied to a gift by gpsGiveCode. Going by given alone keeps
        // a second visit from paying again; if several hints name one gift, each pays.
        for (const auto& hint : WorldTables().PartialData->GpsHintTable)
            if (Contains(given, hint.gpsGiveCode))
                GiveRewards(player, {{hint.rewardCode, 1}});
        // One new gift is enough for success, even if others at this place were had before. The
        // client gets both lists in any case.
        const auto result = !given.empty()    ? State::success
                            : !before.empty() ? State::error_gps_gave_bonus
                                              : State::error_gps_not_found;
        player.sender.A2C_response_gps_get_bonus(result, given, before);
    }

    // ---- The portal
    static std::string TokenOf(const Player& player) { return "member-" + std::to_string(player.id); }
    std::vector<std::uint64_t> Waiting(const Player& player) const {
        std::vector<std::uint64_t> codes;
        for (const auto& [code, reward] : WorldTables2().TNMRewardTable)
            if (!Contains(player.outside.portal, code))
                codes.push_back(code);
        return codes;
    }
    void OnPortal(Player& player) {
        const std::string token = TokenOf(player);
        const bool isLinked = players.accounts.IsMember(token);
        // Without a link the client gets an empty id and no codes, but still the token, for
        // example "member-7" for player 7.
        player.sender.A2C_response_TNM_information(isLinked ? std::to_string(player.id) : "", token,
                                                   isLinked ? Waiting(player) : std::vector<std::uint64_t>());
    }
    void OnPortalReward(Player& player, const std::vector<std::uint64_t>& wanted) {
        const auto waiting = Waiting(player);
        std::vector<std::uint64_t> given;
        // The waiting list isn't renewed inside the loop, so a code that stands twice in the
        // request passes it both times; IsFirst stops the second.
        for (const std::uint64_t code : wanted)
            if (Contains(waiting, code) && IsFirst(player.outside.portal, code)) {
                given.push_back(code);
                // Find can't miss here, since the code is in waiting, which was filled from this
                // same table.
                const auto reward = WorldTables2().TNMRewardTable.Find(code);
                for (const auto& item : WorldTables().PartialData3->EARewardTable)
                    if (item.code == reward->rewardCode)
                        GiveRewards(player, {{item.itemCode, item.count}});
            }
        player.sender.A2C_response_TNM_get_reward(given.empty() ? State::error_invalid : State::success, given);
    }

    // ---- What all do together. Others have begun long ago, and whoever isn't new here has had a part in it.
    struct Scores {
        std::uint64_t mine, world, all;
    };
    Scores FirstScores() const { return {players.newcomersArePoor ? 0u : 1'240u, 240'000, 3'100'000}; }
    Scores ScoresOf(Player& player, std::uint32_t challenge) const {
        // The flag holds what was added since the start, and all three scores share it: after one
        // win, a player who began with 1240 has 1250, 240010 and 3100010.
        const auto more = static_cast<std::uint64_t>(player.belongings.flags[OwnFlags::kChallenges][challenge]);
        const Scores first = FirstScores();
        return {first.mine + more, first.world + more, first.all + more};
    }
    void OnChallenge(Player& player, std::uint32_t code) {
        const auto [mine, world, all] = ScoresOf(player, code);
        player.sender.A2C_response_worldchallengeinfo(code, mine, world, all);
    }
    void OnWin(Player& player) {
        constexpr std::uint64_t kLanterns = 10;  // the challenge's window tells it
        AddScore(player, kLanterns);
    }
    void AddScore(Player& player, std::uint64_t more) {
        const Scores first = FirstScores();
        // The same amount goes to each challenge in the table. The flag has to grow before
        // ScoresOf reads it, or the prizes would lag one win behind.
        for (const auto& [code, challenge] : WorldTables().PartialData->WorldChallengeTable) {
            player.belongings.flags[OwnFlags::kChallenges][code] += static_cast<std::int64_t>(more);
            const auto [mine, world, all] = ScoresOf(player, code);
            const std::string text = "For your part in " + challenge->name.Str();
            SendPrizes(player, challenge->myRewardCode, first.mine, mine, text);
            SendPrizes(player, challenge->worldRewardCode, first.world, world, text);
            SendPrizes(player, challenge->allWorldRewardCode, first.all, all, text);
        }
    }
    static void SendPrizes(Player& player, std::uint32_t code, std::uint64_t first, std::uint64_t score,
                           const std::string& text) {
        std::vector<ScoreStep> steps;
        // Steps at or below the starting score are left out, since the player didn't earn them
        // here: with a start of 1240, a row at 1240 is dropped and one at 1250 stays.
        for (const auto& row : WorldTables().PartialData->WorldChallengeRewardTable)
            if (row.code == code && row.score > first)
                steps.push_back({row.score, {{row.itemCode, row.itemCount}}});
        SendReached(player, ScoreList::WorldChallenge, code, score, steps, text);
    }
};
TOPIC(OutsideTopic);

}  // namespace LocalWorld
