#include <algorithm>
#include <random>
#include <set>

#include "localworld/Clock.h"
#include "localworld/DeveloperCommand.h"
#include "localworld/FirstSteps.h"
#include "localworld/Levels.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/AutoSearchAreaData.h"
#include "masterdata/AutoSearchLotteryData.h"
#include "masterdata/AutoSearchRewardData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/WorldAreaData.h"
#include "protocol/autosearch_result_struct.h"
#include "protocol/result_autosearch_character_exp.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Teams go on searching where their players have left them. Those hear of it once, when they are back.
class Searches : public Topic {
public:
    explicit Searches(Players& players) : Topic(players, "autosearch") {
        On(&DispatcherServer::C2A_request_autosearch_result, &Searches::OnResult);
        On(&DispatcherServer::C2A_request_update_battlepower, &Searches::OnPower);
        On(&DispatcherServer::debugcommand, &Searches::OnCommand);
        players.OnLogin.Add(this, &Searches::OnLogin);
        LineForConnected("away MINUTES", "everybody's team has searched for so long", &Searches::LetSearch);
    }

private:
    // The client's question before they leave tells how long they need, and how long they go on.
    static constexpr std::uint64_t kMinute = 60'000, kShortest = 10 * kMinute, kLongest = 8 * 60 * kMinute;

    // From one server to the next nobody is away: clients ask once, when they come from the title.
    void OnLogin(Player& player) { isHere_.erase(player.id); }
    // Teams search with their wagon: without one they wait.
    void OnResult(Player& player) {
        const bool isBack =
            player.lastHere && !isHere_.contains(player.id) && FirstSteps::HasWagon(player.belongings.flags);
        const std::uint64_t now = Now(), away = isBack ? now - std::min(now, player.lastHere) : 0;
        Tell(player, away < kShortest ? 0 : away);
        player.lastHere = now;
        isHere_.insert(player.id);
    }
    // He counts as back only once he has asked. The world may end at any moment: it knows him to the minute then.
    std::set<std::uint32_t> isHere_;
    void OnFrame() override {
        for (Player* player : players.Connected())
            if (isHere_.contains(player->id) && Now() > player->lastHere + kMinute)
                player->lastHere = Now();
    }

    void Tell(Player& player, std::uint64_t away) {
        autosearch_result_struct result;
        if (const std::uint64_t minutes = (away + kMinute - 1) / kMinute)
            result = Search(player, std::min(minutes, kLongest / kMinute));
        player.sender.A2C_response_autosearch_result(result);
    }
    // His client tells that only after it has asked what the team has found.
    void OnPower(Player& player, const battlepower_struct& power) {
        player.belongings.flags[OwnFlags::kTeamPower][0] = power.player;
    }
    // What his client shows of his team beforehand, in percent.
    static NorwendData::AutoSearchRewardData RatesOf(Player& player) {
        const std::int64_t power = player.belongings.flags[OwnFlags::kTeamPower][0];
        for (const auto& band : WorldTables().PartialData->AutoSearchRewardTable)
            if (band.lowerBP <= power && power <= band.upperBP)
                return band;
        return {};
    }
    autosearch_result_struct Search(Player& player, std::uint64_t minutes) {
        constexpr std::uint32_t kCoins = 20, kExperience = 3;  // of a minute: whoever fights learns more
        const auto rates = RatesOf(player);
        const auto timesFound = [&](std::uint32_t percent) {  // it may turn up each half hour
            std::uint32_t times = 0;
            for (std::uint64_t minute = 0; minute < minutes; minute += 30)
                times += random_() % 100 < percent;
            return times;
        };
        autosearch_result_struct result;
        result.checksecond = minutes * 60;
        result.gold = minutes * kCoins * rates.goldRatio / 100;
        result.experience = minutes * kExperience * rates.expRatio / 100;
        player.belongings.Give(kGold, static_cast<std::uint32_t>(result.gold));
        for (const auto& slot : player.belongings.teams.formations.front().slots)
            if (auto* one = player.belongings.FindCharacter(slot.serial)) {
                const std::uint64_t before = one->level.expericence;
                if (const auto data = WorldTables().CharacterTable.Find(one->code))
                    SetExperience(*one, *data, before + result.experience);
                result.characters.push_back({one->serial, before, one->level.expericence});
            }
        const auto& tables = *WorldTables().PartialData;
        const auto world = WorldTables().WorldAreaTable.Find(player.area);
        if (const auto area = tables.AutoSearchAreaTable.Find(world ? world->autosearchCode : 0)) {
            for (const auto& thing : tables.AutoSearchLotteryTable.Find(area->itemLotteryCode))
                if (const std::uint32_t count = thing.itemCount * timesFound(rates.itemLotteryRatio)) {
                    result.reward.push_back({thing.itemCode, count});
                    player.belongings.Give(thing.itemCode, count);
                }
            for (const auto& beast : tables.AutoSearchLotteryTable.Find(area->beastLotteryCode))
                for (auto left = timesFound(rates.beastLotteryRatio); left; --left) {
                    player.belongings.Give(beast.itemCode);
                    result.monster.push_back(player.belongings.inventory.character.characters.back());
                }
        }
        return result;
    }
    std::minstd_rand random_{static_cast<std::uint32_t>(Now())};  // others with each start
    // "autosearch since TIME", in Unix seconds: he hears at once what his team has found from then on.
    void OnCommand(Player& player, const std::string& text) {
        if (const DeveloperCommand command(text); command.Is("autosearch since", 1)) {
            const std::uint64_t now = Now();
            Tell(player, now - std::min(now, command.Number<std::uint64_t>(0) * 1000));
        }
    }
    void LetSearch(Player& player, std::uint64_t minutes) {
        Tell(player, minutes * kMinute);
        player.TellChanges();
    }
};
TOPIC(Searches);

}  // namespace LocalWorld
