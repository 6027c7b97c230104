#pragma once
#include <algorithm>

#include "localworld/Costs.h"
#include "localworld/Players.h"
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendDatabase.h"

namespace LocalWorld {

// Gives him what rewards or purchases stand for: packs are opened, outfits and titles become his. The answer has all
// that he got, to be told.
StackItems GiveRewards(Player& player, const StackItems& rewards);
// Into his present box, for so many hours; 0: for ever. He isn't told yet.
Norwend::Network::mission_protocol::mail_present_struct& PutPresent(Player& player, std::uint64_t code,
                                                                    std::uint32_t count, std::uint64_t hours,
                                                                    const std::string& text);
void SendPresents(Player& player, const StackItems& items, const std::string& text);  // the same, and he is told
// Lists of what each score brings, from the lowest on. Whatever he has reached comes into his present box, once in each
// week or season, or only once.
enum class ScoreList : std::uint64_t {
    BossOfTheWeek = 1,
    Legend,
    Season,
    GuildMission,
    GuildMissionOfAll,
    FirstOfThoseThatNeverBeginAnew,
    WorldChallenge = FirstOfThoseThatNeverBeginAnew,
    EventBoss,
    GuildChallenge,
};
struct ScoreStep {
    std::uint64_t score = 0;
    StackItems rewards{};
};
void SendReached(Player& player, ScoreList list, std::uint32_t code, std::uint64_t score,
                 const std::vector<ScoreStep>& steps, const std::string& text);
// In the list of what seasons have left for him: the contents_reward_type of a season of duels, 0 where it has none.
std::uint32_t RewardTypeOf(std::uint32_t duelSeason);
// In some seasons a few heroes earn more: how many of a team the rows name.
template <class Rows>
std::uint32_t BonusHeroes(const std::vector<Norwend::Network::mission_protocol::characterinformation_struct>& team,
                          const Rows& rows) {
    return static_cast<std::uint32_t>(std::ranges::count_if(team, [&](const auto& hero) {
        const auto row = WorldTables().CharacterTable.Find(hero.code);
        return row &&
               std::ranges::any_of(rows, [&](const auto& named) { return named.param == row->baseCharacterCode; });
    }));
}
// What quests and others give by a code of the quests' table.
StackItems QuestRewards(std::uint32_t code);
// Missions wait until the player takes their reward, as notices do. The other quests give it as soon as they are done.
bool EndsByItself(std::uint32_t quest);
inline constexpr std::uint64_t kEndedQuests = 9;  // the category of flags that has a bit for each
bool HasEnded(Player& player, std::uint32_t quest);

}  // namespace LocalWorld
