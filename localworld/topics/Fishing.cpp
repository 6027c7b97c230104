#include <algorithm>
#include <utility>

#include "localworld/Blocks.h"
#include "localworld/Deeds.h"
#include "localworld/DeveloperCommand.h"
#include "localworld/Rankings.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/FishAchievementData.h"
#include "masterdata/FishAchievementRewardData.h"
#include "masterdata/FishAreaData.h"
#include "masterdata/FishAreaGroupData.h"
#include "masterdata/FishData.h"
#include "masterdata/FishGaugeData.h"
#include "masterdata/FishGroupData.h"
#include "masterdata/FishRewardData.h"
#include "masterdata/FishSeasonData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "protocol/blockobject_change_state_struct.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/eventlocation_eventarg_struct.h"
#include "protocol/fish_ranking_struct.h"
#include "protocol/fishing_fish_area_record_struct.h"
#include "protocol/fishing_fish_record_struct.h"
#include "protocol/flag_struct.h"
#include "protocol/quest_clear_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::AllRows, Norwend::Zoz::FirstRow;

// Who has a line in the water fights with a fish in three phases, and catches it if he stops the thumb in time and
// within the gauge's bounds each time. Each water has fish of its own: crumbs bring the most common one, worms the
// others.
class Fishing : public Topic {
public:
    explicit Fishing(Players& players) : Topic(players, "fishing") {
        On(&DispatcherServer::C2A_request_fishing_mode, &Fishing::OnMode);
        On(&DispatcherServer::C2A_request_fishing_start, &Fishing::OnThrow);
        On(&DispatcherServer::C2A_response_fishing_rodaction_start, &Fishing::OnThumb);
        On(&DispatcherServer::C2A_request_fishing_cancel, &Fishing::OnCancel);
        On(&DispatcherServer::C2A_request_fishing_resultend, &Fishing::OnResultEnd);
        On(&DispatcherServer::C2A_request_fishing_record, &Fishing::OnRecords);
        On(&DispatcherServer::C2A_request_fishing_record_ranking, &Fishing::OnFishRanking);
        On(&DispatcherServer::C2A_request_fishing_season_ranking, &Fishing::OnSeasonRanking);
        On(&DispatcherServer::C2A_end_area_initialize, &Fishing::OnArrival);
        On(&DispatcherServer::C2A_end_block_change, &Fishing::OnArrival);
        On(&DispatcherServer::C2A_block_update_position, &Fishing::OnWalk);
        On(&DispatcherServer::debugcommand, &Fishing::OnCommand);
        players.OnPrize.Add(this, &Fishing::OnPrize);
        Line("easy", "from now on any place of the thumb will do", &Fishing::MakeEasy);
    }

private:
    static constexpr std::uint32_t kPhases = 3, kSpot = 1;
    static constexpr std::int64_t kExperience = 60;  // for each fish
    struct Angler {
        std::uint64_t character = 0, rod = 0, costume = 0;  // as others see him; no rod: he has gone
        std::uint32_t state = enum_blockobjectstate_type::normal;
        std::uint64_t bait = 0;
        std::uint32_t phase = 0;  // in which the thumb runs; 0: none does
        std::uint32_t step = 0;   // of all that has happened to him
    };
    std::vector<Player*> Neighbours(const Player& player) const {
        auto others = players.Around(player);
        std::erase(others, &player);
        return others;
    }
    // Unless something else has happened to him meanwhile.
    void Then(const Player& player, double seconds, void (Fishing::*next)(Player&)) {
        After(seconds, [=, this, id = player.id, step = ++anglers_[player.id].step] {
            if (anglers_[id].step == step)
                (this->*next)(players.Find(id));
        });
    }

    // ---- Coming and going

    void OnMode(Player& player, std::uint64_t character, std::uint64_t rod, std::uint64_t costume) {
        Angler& angler = anglers_[player.id];
        angler.character = character;
        angler.rod = rod;
        angler.costume = costume;
        for (Player* other : Neighbours(player))
            ShowAngler(player, *other);
    }
    void ShowAngler(const Player& player, Player& to) {
        const Angler& angler = anglers_[player.id];
        to.sender.A2C_change_fishing_mode(player.ObjectId(), angler.character, angler.rod, angler.costume);
    }
    void OnWalk(Player& player) { anglers_[player.id].rod = 0; }
    // His line has stayed where he was. Those who fish here are shown to him once his client has made them.
    void OnArrival(Player& player) {
        constexpr double kMaking = 2;
        Angler& angler = anglers_[player.id];
        ++angler.step;
        angler.rod = angler.phase = 0;
        angler.state = enum_blockobjectstate_type::normal;
        if (scared_[{player.area, player.block}])
            ShowRings(player);
        After(kMaking, [this, &player] {
            for (const Player* other : Neighbours(player))
                if (const Angler& one = anglers_[other->id]; one.rod) {
                    ShowAngler(*other, player);
                    player.sender.A2C_blockobject_change_state({{other->ObjectId(), one.state, 0}});
                }
        });
    }

    // ---- The fight

    void OnThrow(Player& player, std::uint64_t rod, std::uint64_t bait, const vector3_struct& target) {
        Angler& angler = anglers_[player.id];
        if (!player.belongings.Take(bait)) {
            player.sender.A2C_response_fishing_start(enum_result_state::error_fishing_not_enough_cost, rod, bait,
                                                     target, 0);
            return;
        }
        angler.bait = bait;
        angler.phase = 0;
        player.sender.A2C_response_fishing_start(0, rod, bait, target, kSpot);
        for (Player* other : Neighbours(player))
            other->sender.A2C_player_fishing_start(1'000'000 + player.id, rod, bait, target);
        ShowState(player, enum_blockobjectstate_type::fishing);
        Then(player, 1.5, &Fishing::BeginPhase);
    }
    void BeginPhase(Player& player) {
        constexpr std::uint32_t kSeconds = 10, kPreparation = 2;
        const std::uint32_t phase = ++anglers_[player.id].phase;
        const auto now = static_cast<std::uint32_t>(Now());  // its last digits
        player.sender.A2C_request_fishing_rodaction_start(kSpot, phase, now, now + kSeconds * 1000, phase,
                                                          100 - static_cast<float>(phase - 1) * 33, 1);
        Then(player, kPreparation + kSeconds + 1, &Fishing::RunOutOfTime);
    }
    // Others see a fish above him while his line is in the water.
    void ShowState(const Player& player, std::uint32_t state) {
        anglers_[player.id].state = state;
        for (Player* other : Neighbours(player))
            other->sender.A2C_blockobject_change_state({{player.ObjectId(), state, 0}});
    }
    void RunOutOfTime(Player& player) { End(player, enum_result_state::error_fishing_timeout); }
    void LoseFish(Player& player) { End(player, enum_result_state::error_fishing_fail); }
    void End(Player& player, std::uint32_t result) {
        anglers_[player.id].phase = 0;
        ShowState(player, enum_blockobjectstate_type::normal);
        player.sender.A2C_fishing_result(result, {}, {}, {}, {}, 0, 0);
    }
    void OnThumb(Player& player, std::uint32_t place) {
        constexpr double kPause = 1.6;
        const Angler& angler = anglers_[player.id];
        const auto gauge = WorldTables().PartialData->FishGaugeTable.Find(angler.phase);
        if (!gauge)
            return;
        const bool isHit = isEasy_ || (gauge->dangerLower <= place && place <= gauge->dangerUper);
        Then(player, kPause,
             !isHit                    ? &Fishing::LoseFish
             : angler.phase == kPhases ? &Fishing::Land
                                       : &Fishing::BeginPhase);
    }
    void OnCancel(Player& player) {
        Angler& angler = anglers_[player.id];
        ++angler.step;
        angler.phase = 0;
        ShowState(player, enum_blockobjectstate_type::normal);
        player.sender.A2C_response_fishing_cancel(0);
    }
    void OnResultEnd(Player& player) { Deeds::Count(players, player); }

    // ---- The catch

    static auto StepsOf(std::uint32_t kind) {
        return AllRows(WorldTables().PartialData->FishAchievementTable,
                       &NorwendData::FishAchievementData::rewardTargetCode, kind);
    }
    // How long the longest ones of that kind are, more or less.
    static float LongOf(std::uint32_t kind) {
        const auto steps = StepsOf(kind);
        return steps.empty() ? 50 : steps.back()->rewardScore;
    }
    static fishing_fish_struct Measure(const Player& player, std::uint64_t code, float size) {
        return {code, size, size * size * size / 70'000, player.area, player.block, WaterOf(player)};
    }
    // Every few fish one is as long as they come.
    static float SizeOf(std::uint32_t kind, std::size_t caught) {
        static constexpr float kParts[] = {0.5f, 0.68f, 0.57f, 0.83f, 0.74f, 1.02f, 0.61f, 0.9f, 0.53f, 1.07f, 0.79f};
        return LongOf(kind) * kParts[caught % std::size(kParts)];
    }
    static std::uint32_t WaterOf(const Player& player) {
        const auto water = FirstRow(WorldTables().PartialData->FishAreaGroupTable,
                                    &NorwendData::FishAreaGroupData::area_code, player.area);
        return water ? water->code : 1;
    }
    static auto FishIn(std::uint32_t water) {
        return AllRows(WorldTables().PartialData->FishGroupTable, &NorwendData::FishGroupData::code, water);
    }
    static std::uint32_t ChooseFish(const Player& player, std::uint64_t bait, std::size_t caught) {
        constexpr std::uint64_t kCrumbs = 17000001001;
        const auto fish = FishIn(WaterOf(player));
        const std::size_t others = fish.size() - 1;
        return fish[bait == kCrumbs || !others ? 0 : 1 + caught % others]->fishBaseCode;
    }
    // "fish learn CODE": it stands in his notebook.
    void OnCommand(Player& player, const std::string& text) {
        const DeveloperCommand command(text);
        const auto fish =
            command.Is("fish learn", 1) ? WorldTables().PartialData->FishTable.Find(command.Number(0)) : nullptr;
        if (!fish)
            return;
        const auto kind = static_cast<std::uint32_t>(fish->baseCode);
        if (auto& record = player.fish[kind]; !record.fish_base_code) {
            record.fish_base_code = kind;
            record.maxsize = Measure(player, fish->code, SizeOf(kind, 0));
        }
    }
    // The ring that a fish has drawn in the water is gone with it, and another one comes later.
    void ScareOthers(std::uint32_t area, std::uint32_t block) {
        constexpr double kWait = 40;
        const auto change = [=, this](int by) {
            scared_[{area, block}] += by;
            for (Player* player : players.InBlock(area, block))
                ShowRings(*player);
        };
        change(1);
        After(kWait, [=] { change(-1); });
    }
    void ShowRings(Player& player) {
        const bool areThere = !scared_[{player.area, player.block}];
        std::vector<eventlocation_eventarg_struct> rings;
        for (const auto& place : Blocks::In(player.area, player.block))
            if (place.Type == Blocks::BlockEventType::LOCATION && place.EventType == enum_event_type::fishing_spawn)
                rings.push_back({static_cast<std::uint32_t>(place.UniqueID),
                                 areThere ? place.Arguments() : std::vector<std::int32_t>{0}});
        player.sender.A2C_block_eventlocation_change_eventarg(rings);
    }
    static void AddRewards(StackItems& rewards, std::uint32_t code) {
        if (const auto row = WorldTables().PartialData->FishAchievementRewardTable.Find(code))
            for (const auto& item : row->rewardItems)
                AddTo(rewards, item.itemCode, item.count);
    }
    static bool KnowsAll(const Player& player, std::uint32_t water) {
        return std::ranges::all_of(FishIn(water), [&](const auto& fish) {
            const auto record = player.fish.find(fish->fishBaseCode);
            return record != player.fish.end() && record->second.maxsize.fish_code;
        });
    }
    void Land(Player& player) {
        constexpr std::uint64_t kForThePan = 2000000303;
        Angler& angler = anglers_[player.id];
        angler.phase = 0;
        ShowState(player, enum_blockobjectstate_type::normal);
        ScareOthers(player.area, player.block);
        const auto caughtBefore = static_cast<std::size_t>(ExperienceOf(player) / kExperience);
        const std::uint32_t kind = ChooseFish(player, angler.bait, caughtBefore);
        const auto& fish = *FirstRow(WorldTables().PartialData->FishTable, &NorwendData::FishData::baseCode, kind);
        auto& record = player.fish[kind];
        const fishing_fish_struct old = record.maxsize;
        const auto caught = Measure(player, fish.code, SizeOf(kind, caughtBefore));
        GiveRewards(player, {{kGold, 50}, {kForThePan, 1}});  // as always: nobody has to be told each time
        StackItems rewards;
        std::vector<std::uint32_t> reached;
        for (const auto& step : StepsOf(kind)) {
            const auto tier = static_cast<std::uint32_t>(step->priority);
            if (caught.fish_size < step->rewardScore || tier <= record.recivie_reward)
                continue;
            record.recivie_reward = tier;
            reached.push_back(step->code);
            AddRewards(rewards, static_cast<std::uint32_t>(step->rewardCode));
        }
        record.fish_base_code = kind;
        if (caught.fish_size > old.fish_size)
            record.maxsize = caught;
        if (caught.fish_size > player.longest.fish_size)
            player.longest = caught;
        const std::uint32_t water = WaterOf(player);
        if (const auto area = WorldTables().PartialData->FishAreaTable.Find(water);
            area && !old.fish_code && KnowsAll(player, water))
            AddRewards(rewards, area->completeRewardCode);
        GiveRewards(player, rewards);
        const auto before = static_cast<std::uint64_t>(ExperienceOf(player));
        AddExperience(player);
        player.sender.A2C_fishing_result(0, caught, old, rewards, reached, before, before + kExperience);
        Deeds::Note(player, quest_clear_type::fishing_count);
    }
    // The client looks it up among the player's flags.
    static constexpr std::uint64_t kStory = 1;
    static std::int64_t& ExperienceOf(Player& player) {
        constexpr std::uint64_t kIndex = 13;
        return player.belongings.flags[kStory][kIndex];
    }
    static void AddExperience(Player& player) {
        ExperienceOf(player) += kExperience;
        std::vector<flag_struct> flags;
        for (const auto& [index, value] : player.belongings.flags[kStory])
            flags.push_back({index, value});
        player.sender.A2C_request_flag(kStory, flags);
    }

    // ---- What is known

    void OnRecords(Player& player) {
        std::vector<fishing_fish_record_struct> records;
        std::map<std::uint32_t, std::uint64_t> areas;
        for (const auto& [kind, record] : player.fish) {
            records.push_back(record);
            for (const auto& group :
                 AllRows(WorldTables().PartialData->FishGroupTable, &NorwendData::FishGroupData::fishBaseCode, kind))
                areas[group->code] |= std::uint64_t{1} << group->bitPosistion;
        }
        std::vector<fishing_fish_area_record_struct> histories;
        for (const auto& [area, history] : areas)
            histories.push_back({area, history});
        player.sender.A2C_response_fishing_record(records, histories);
    }
    // With the best catch of whoever asks, if he has any.
    std::vector<fish_ranking_struct> RankingOf(const Player& player, std::uint32_t kind,
                                               const fishing_fish_struct& own) {
        std::vector<fish_ranking_struct> ranking;
        float size = LongOf(kind) * 1.03f;
        for (const char* name : {"Maris", "Odd", "Signe", "Eskil", "Runa", "Torben"}) {
            ranking.push_back({0, name, {kind, size, 1, 101, 1, kSpot}, {}});
            if (ranking.size() % 2)
                ranking.back().guild = {1, "Lantern Keepers", 1};
            size -= LongOf(kind) * 0.07f;
        }
        if (own.fish_code)
            ranking.push_back({0, player.ShownName(), own, GuildShownOf(players, player.id)});
        std::ranges::stable_sort(ranking, std::greater(), [](const auto& place) { return place.fish.fish_size; });
        for (std::uint32_t rank = 0; auto& place : ranking)
            place.rank = ++rank;
        return ranking;
    }
    void OnFishRanking(Player& player, std::uint64_t kind) {
        const auto fish = static_cast<std::uint32_t>(kind);
        const auto own = player.fish.find(fish);
        player.sender.A2C_response_fishing_record_ranking(
            kind, RankingOf(player, fish, own == player.fish.end() ? fishing_fish_struct() : own->second.maxsize));
    }
    static constexpr std::uint32_t kLongest = 3;  // of the fish that the others catch in a season
    static fish_ranking_struct PlaceIn(const std::vector<fish_ranking_struct>& ranking,
                                       const fishing_fish_struct& own) {
        const auto self = std::ranges::find(ranking, own, &fish_ranking_struct::fish);
        return own.fish_code && self != ranking.end() ? *self : fish_ranking_struct();
    }
    void OnSeasonRanking(Player& player, std::uint32_t season) {
        const auto ranking = RankingOf(player, kLongest, player.longest);
        player.sender.A2C_response_fishing_season_ranking(season, PlaceIn(ranking, player.longest), ranking);
    }
    void OnPrize(Player& player, const Ended& ended, StackItems& prizes) {
        const auto& tables = *WorldTables().PartialData;
        if (ended.type != Ended::kFish || tables.FishSeasonTable.empty())
            return;
        const fishing_fish_struct own{.fish_code = kLongest, .fish_size = static_cast<float>(ended.points) / 1000};
        const std::uint32_t rank = PlaceIn(RankingOf(player, kLongest, own), own).rank;
        const auto& season = *AllRows(tables.FishSeasonTable).back();  // the one that goes on and on
        for (const auto& row :
             AllRows(tables.FishRewardTable, &NorwendData::FishRewardData::rewardCode, season.rewardCode))
            if (row->rankUpper <= rank && rank <= row->rankLower)
                for (const auto& item : row->rewardItems)
                    AddTo(prizes, item.itemCode, item.count);
    }
    void MakeEasy() { isEasy_ = true; }

    std::map<std::uint32_t, Angler> anglers_;                        // by player
    std::map<std::pair<std::uint32_t, std::uint32_t>, int> scared_;  // how many times now, by area and block
    bool isEasy_ = false;
};
TOPIC(Fishing);

}  // namespace LocalWorld
