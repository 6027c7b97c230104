#include <algorithm>

#include "engine/Contains.h"
#include "localworld/Clock.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/AchievementTable.h"
#include "masterdata/EAAchievementBaseData.h"
#include "masterdata/EAAchievementData.h"
#include "masterdata/EARewardData.h"
#include "masterdata/EAScheduleData.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/Rows.h"
#include "protocol/achievement_category_detail_struct.h"
#include "protocol/achievement_param_struct.h"
#include "protocol/achievement_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/eventachievement_achievement_struct.h"
#include "protocol/eventachievement_achievementbase_struct.h"
#include "protocol/eventachievement_eventinformation_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/stack_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What players have achieved, always and in events, and what they get for it.
class Achievements : public Topic {
public:
    explicit Achievements(Players& players) : Topic(players, "achievement") {
        using Server = DispatcherServer;
        On(&Server::C2A_request_unlock_achievement_list, &Achievements::OnList);
        On(&Server::C2A_request_achievement_param, &Achievements::OnParam);
        On(&Server::C2A_request_unreceipt_achievement_count_list, &Achievements::OnCount);
        On(&Server::C2A_request_achievement_reward, &Achievements::OnReward);
        On(&Server::C2A_request_eventachievement_information, &Achievements::OnEvents);
        On(&Server::C2A_request_eventachievement_reward, &Achievements::OnEventReward);
        On(&Server::C2A_achievement_check_play_irregular_drama, &Achievements::OnDrama);
        players.OnDeed.Add(this, &Achievements::OnDeed);
        LineForConnected("deed TYPE WHAT COUNT", "everybody has done something, by its quest_clear_type",
                         &Achievements::DoDeed);
        Line("full", "nobody has room for rewards, until it is said again", &Achievements::ToggleRoom);
    }

private:
    using Row = NorwendData::AchievementTable;
    using Flags = std::map<std::uint64_t, std::int64_t>;
    static std::uint64_t KeyOf(std::uint32_t deed, std::uint64_t what) { return what * 1000 + deed; }

    // The tables name what counts by a number below 1000, a deed as 1000 and its type, or a monster to fell.
    static std::uint64_t CountOf(Player& player, const Row& row) {
        enum { kPlaces = 301, kFish, kPeople, kHighestLevel };
        constexpr std::uint64_t kDeed = 1000, kBeatGuide = 4;
        const auto& people = player.belongings.inventory.character.characters;
        Flags& deeds = player.belongings.flags[OwnFlags::kDeeds];
        if (row.tab_category == kBeatGuide) {
            const auto monster = WorldTables().MobTable.Find(static_cast<std::uint32_t>(row.index_1));
            const auto kind = monster ? monster->baseCharacterCode : 0;
            return kind ? static_cast<std::uint64_t>(deeds[KeyOf(quest_clear_type::destory_enemy, kind)]) : 0;
        }
        switch (row.index_1) {
            case kPlaces:
                return static_cast<std::uint64_t>(
                    std::ranges::count_if(player.seen, [](const auto& block) { return block.second.squares != 0; }));
            case kFish:
                return player.fish.size();
            case kPeople:
                return people.size();
            case kHighestLevel:
                return people.empty()
                           ? 0
                           : std::max_element(people.begin(), people.end(), [](const auto& a, const auto& b) {
                                 return a.level.level < b.level.level;
                             })->level.level;
            default:
                return static_cast<std::uint64_t>(deeds[row.index_1 - kDeed]);
        }
    }
    static bool IsDone(Player& player, const Row& row) { return CountOf(player, row) >= row.index_1_value; }
    static achievement_struct StateOf(Player& player, const Row& row) {
        const auto claimed = static_cast<std::uint64_t>(player.belongings.flags[OwnFlags::kClaimed][row.code]);
        return {row.code, claimed ? claimed : Now(), claimed};
    }

    void OnList(Player& player) {
        std::vector<achievement_struct> done;
        for (const auto& row : Norwend::Zoz::AllRows(WorldTables().AchievementTable))
            if (IsDone(player, *row))
                done.push_back(StateOf(player, *row));
        player.sender.A2C_response_unlock_achievement_list(done);
    }
    void OnParam(Player& player, const std::vector<std::uint32_t>& codes) {
        std::vector<achievement_param_struct> counts;
        for (const std::uint32_t code : codes)
            if (const auto row = WorldTables().AchievementTable.Find(code))
                counts.push_back({code, static_cast<std::int64_t>(CountOf(player, *row))});
        player.sender.A2C_response_achievement_param(counts);
    }
    void OnCount(Player& player) {
        std::uint32_t waiting = 0;
        for (const auto& row : Norwend::Zoz::AllRows(WorldTables().AchievementTable))
            waiting += IsDone(player, *row) && !player.belongings.flags[OwnFlags::kClaimed][row->code];
        player.sender.A2C_response_unreceipt_achievement_count_list({{0, waiting}});
    }
    void OnReward(Player& player, std::uint32_t code) {
        const auto row = WorldTables().AchievementTable.Find(code);
        const auto refuse = [&](std::uint32_t why) { player.sender.A2C_response_achievement_reward(why, code, 0, {}); };
        if (!row || !IsDone(player, *row) || player.belongings.flags[OwnFlags::kClaimed][code])
            return refuse(enum_result_state::error_invalid);
        if (isFull_)
            return refuse(enum_result_state::error_inventory_limit_over);
        player.belongings.flags[OwnFlags::kClaimed][code] = static_cast<std::int64_t>(Now());
        player.sender.A2C_response_achievement_reward(0, code, Now(),
                                                      GiveRewards(player, QuestRewards(row->reward_code)));
    }

    // ---- Events

    static const NorwendData::NorwendDatabasePartial3& Tables() { return *WorldTables().PartialData3; }
    static eventachievement_eventinformation_struct StateOfEvent(Player& player, std::uint32_t event) {
        eventachievement_eventinformation_struct state{event, {}, {}};
        for (const auto& base : Tables().EAAchievementBaseTable)
            if (base.eventCode == event)
                state.basecodes.push_back(
                    {base.baseCode,
                     static_cast<std::uint64_t>(player.belongings.flags[OwnFlags::kDeeds][base.unlockType])});
        for (const auto& row : Tables().EAAchivementTable) {
            const auto count = std::find_if(state.basecodes.begin(), state.basecodes.end(),
                                            [&](const auto& base) { return base.basecode == row.baseCode; });
            if (row.eventCode == event && count != state.basecodes.end() && count->count >= row.clearCount)
                state.codes.push_back(
                    {row.code, 1,
                     static_cast<std::uint64_t>(player.belongings.flags[OwnFlags::kClaimedOfEvents][row.code])});
        }
        return state;
    }
    static std::vector<eventachievement_eventinformation_struct> StatesOfEvents(Player& player) {
        std::vector<eventachievement_eventinformation_struct> states;
        for (const auto& schedule : Tables().EAScheduleTable)
            states.push_back(StateOfEvent(player, schedule.code));
        return states;
    }
    void OnEvents(Player& player) { player.sender.A2C_response_eventachievement_information(StatesOfEvents(player)); }
    void OnEventReward(Player& player, std::uint32_t event, const std::vector<std::uint64_t>& codes) {
        const auto state = StateOfEvent(player, event);
        const auto canClaim = [&](std::uint64_t code) {
            return std::any_of(state.codes.begin(), state.codes.end(),
                               [=](const auto& one) { return one.code == code && !one.recived_at; });
        };
        if (isFull_ || codes.empty() || !std::all_of(codes.begin(), codes.end(), canClaim))
            return player.sender.A2C_response_eventachievement_reward(
                isFull_ ? enum_result_state::error_inventory_limit_over : enum_result_state::error_invalid, event, {});
        StackItems rewards;
        for (const auto& row : Tables().EAAchivementTable)
            if (Contains(codes, row.code)) {
                player.belongings.flags[OwnFlags::kClaimedOfEvents][row.code] = static_cast<std::int64_t>(Now());
                for (const auto& reward : Tables().EARewardTable)
                    if (reward.code == row.rewardCode)
                        AddTo(rewards, reward.itemCode, reward.count);
            }
        GiveRewards(player, rewards);
        player.sender.A2C_response_eventachievement_reward(0, event, codes);
    }

    // ---- Deeds

    void OnDeed(Player& player, std::uint32_t deed, std::uint64_t what, std::uint32_t count) {
        const auto rows = Norwend::Zoz::AllRows(WorldTables().AchievementTable);
        std::vector<bool> before;
        for (const auto& row : rows)
            before.push_back(IsDone(player, *row));
        Flags& deeds = player.belongings.flags[OwnFlags::kDeeds];
        deeds[deed] += count;
        if (what)
            deeds[KeyOf(deed, what)] += count;
        std::vector<achievement_struct> done;
        for (std::size_t i = 0; i < rows.size(); ++i)
            if (!before[i] && IsDone(player, *rows[i]))
                done.push_back(StateOf(player, *rows[i]));
        if (!done.empty())
            player.sender.A2C_unlock_achievement(done);
        player.sender.A2C_request_eventachievement_update(StatesOfEvents(player));
    }
    // Somebody aboard has explained something.
    void OnDrama(Player& player, std::uint32_t drama) {
        players.OnDeed.Raise(player, quest_clear_type::play_irregular_drama, drama, 1);
    }
    void DoDeed(Player& player, std::uint32_t deed, std::uint64_t what, std::uint32_t count) {
        players.OnDeed.Raise(player, deed, what, std::max(count, 1u));
    }

    void ToggleRoom() { isFull_ = !isFull_; }
    bool isFull_ = false;
};
TOPIC(Achievements);

}  // namespace LocalWorld
