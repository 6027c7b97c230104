#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/War.h"
#include "localworld/WorldTables.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/WarOrderRewardTableData.h"
#include "masterdata/WarSpeciesRewardTableData.h"
#include "masterdata/WarWinRewardTableData.h"
#include "protocol/enum_war_phase.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Phase = enum_war_phase;

// The calendar of the war: its seasons and rounds go on by themselves, and at the end everybody gets what he has
// earned.
class WarSeasons : public Topic {
public:
    explicit WarSeasons(Players& players) : Topic(players, "war") {
        On(&DispatcherServer::debugcommand, &WarSeasons::OnCommand);
        Line("next", "the war comes to its next phase", &WarSeasons::GoOn);
    }

private:
    void OnFrame() override {
        if (war_.IsPhaseOver())
            GoOn();
    }
    void OnCommand(Player&, const std::string& command) {
        if (command == "war next")
            GoOn();
    }
    void GoOn() {
        const WarSeason& season = war_.Season();
        if (season.phase == Phase::non_holding || (season.phase == Phase::entry && season.soldiers.empty()))
            war_.BeginSeason();
        else if (season.phase == Phase::entry)
            war_.Begin(Phase::prepare);
        else if (season.phase == Phase::prepare)
            BeginRound();
        else
            EndRound();
    }
    void BeginRound() {
        WarSeason& season = war_.Season();
        ++season.round;
        season.roundBegan = Now();
        season.fallen.clear();
        season.lost = 0;
        war_.besieged = nullptr;
        for (auto& [account, soldier] : season.soldiers) {
            soldier.attacks = 0;
            soldier.roundScore = 0;
            soldier.used.clear();
        }
        war_.OnRoundBegun.Raise();
        war_.Begin(Phase::battle);
    }
    void EndRound() {
        WarSeason& season = war_.Season();
        const bool isLast = season.round == War::kRounds;
        season.outcomes[season.round] = war_.Standing();
        if (isLast)
            for (const auto& [account, soldier] : season.soldiers)
                Pay(players.Find(account), soldier.wins);
        war_.OnRoundEnded.Raise(isLast);
        war_.Begin(isLast ? Phase::non_holding : Phase::prepare);
    }
    void Pay(Player& player, std::uint32_t wins) {
        const auto pay = [&](std::uint64_t code) { GiveRewards(player, {{code, 1}}); };
        const auto& tables = *WorldTables().PartialData;
        const std::uint32_t place = war_.RankOf(player.id);
        for (const auto& reward : tables.WarOrderRewardTable.Find(War::kCode))
            if (reward.rankUpper <= place && place <= reward.rankLower)
                pay(reward.rewardItemCode);
        for (const auto& reward : tables.WarWinRewardTable.Find(War::kCode))
            if (reward.winCount == wins)
                pay(reward.rewardItemCode);
        for (const auto& reward : tables.WarSpeciesRewardTable.Find(War::kCode))
            for (const auto& species : war_.Species())
                if (species.species == War::kHumans && species.ranking == reward.speciesOrder)
                    pay(reward.rewardItemCode);
    }

    War& war_ = *players.war;
};
TOPIC(WarSeasons);

}  // namespace LocalWorld
