/*
 * Keeps the client's knowledge of raids in step with the server. Requests go out through the
 * sender, and handlers bound in the constructor copy the replies into public members that windows
 * read, some of them raising an event afterwards. InitializeManager starts the receiving and
 * subscribes to battle damage and new field objects, so the battle and field managers must exist
 * by then for their events to be heard. Functions that return an answer let the caller wait for a
 * particular reply, while the plain sends leave it to the handlers.
 */
#include "RaidManager.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "core/GameTime.h"
#include "field/scene/FieldManager.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MobData.h"
#include "masterdata/RaidData.h"
#include "masterdata/lookups/Towers.h"
#include "models/chat/ChatLogModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_raid_history_reward_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/raid_event_ranking_guild_struct.h"
#include "protocol/raid_event_ranking_user_struct.h"
#include "protocol/raid_event_reward_struct.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::Answer, Models::AskFor, Models::SendFor, Models::kNoResult, Models::SenderClient;
using Server = Models::DispatcherClient;

// Raid teams are kept under their own preferences key, apart from the tower teams that
// TowerManager stores through the same base class.
RaidManager::RaidManager() : SavedFormations(RAID_PLAYER_PREFS_KEY) {
    On(&Server::A2C_notify_raid_information, &RaidManager::OnRecRaidEvent);
    On(&Server::A2C_response_raid_history, &RaidManager::OnResponseRaidResultScore);
    On(&Server::A2C_response_raid_user_history, &RaidManager::OnResponseRaidUserHistory);
    On(&Server::A2C_response_join_raidbattle, &RaidManager::OnResponceJoinRaidBattle);
    On(&Server::A2C_response_raid_history_detail, &RaidManager::OnResponseRaidHistoryDetailResult);
    On(&Server::A2C_response_raid_reward, &RaidManager::OnRewardGiven);
}
void RaidManager::InitializeManager() {
    OnSetupReceiver();
    if (const auto battle = BattleManager::GetInstance())
        Follow(battle->OnDamage, &RaidManager::OnRecvDamageNotify);
    if (const auto field = FieldManager::GetInstance())
        Follow(field->OnAddObject, &RaidManager::OnAddObject);
}
void RaidManager::FinalizeManager() {
    // The routine stops before its effects are deleted, so it takes no further step on what has
    // gone. Giving up the instance comes last because the calls before it still work on this
    // object.
    raidBossAction_.Stop();
    DeleteEffectAll();
    OnRemoveReceiver();
    RemoveInstance();
}
void RaidManager::OnUpdate() {
    raidBossAction_.Step();
    creation_.Step();
}

void RaidManager::SendRequestRaidInformation(std::uint32_t dummy) {
    Send([&](SenderClient& sender) { sender.C2A_request_raid_information(dummy); });
}

// ---- Joining

std::uint32_t RaidManager::GetFormationCode(const Raid& raidData) {
    // Packs three numbers into one: level 30, attribute 2 and type 5 give 30 + 200 + 50000 =
    // 50230. Codes stay distinct as long as level and attribute are both below 100; level 130 with
    // attribute 1 would give the same 230 as level 30 with attribute 2.
    return raidData.level + raidData.attribute * 100 + raidData.monsterType * 10000;
}
Shared<Models::BattleFormation> RaidManager::GetFormationData(const Raid& raidData) {
    // A team saved for this kind of raid wins. With none saved, or an invalid one, the player's
    // regular formation is handed out instead, so a first visit still has a team to show.
    const auto saved = GetFormationData(GetFormationCode(raidData));
    if (!saved || !saved->IsValid())
        return Models::BattleFormationModel::GetBattleFormationModel().BattleFormationInfo;
    auto formation = Shared<Models::BattleFormation>::Make(PlayerPrefsFormationToBattleFormation(*saved));
    formation->UpdateActiveFormationId(1);
    return formation;
}
void RaidManager::SaveFormationData(const Raid& raidData, const Models::BattleFormationTeam& team) {
    // The code is both the key and part of the name, such as "raid_50230". GetFormationData
    // computes it again from the raid, so a team saved against one boss comes back for another of
    // equal level, attribute and type.
    const std::uint32_t code = GetFormationCode(raidData);
    SaveFormationData(PlayerPrefsFormationData(code, "raid_" + std::to_string(code), team));
}

void RaidManager::SendRequestJoinRaidBattle(std::uint32_t raidId) {
    // Without an active team nothing is sent, and the caller isn't told.
    if (const auto team = Models::BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam())
        Send([&](SenderClient& sender) {
            sender.C2A_request_join_raidbattle(raidId, team->GetBattleFormationStruct(false));
        });
}
void RaidManager::SendRequestJoinRaidBattle(std::uint32_t objectId, const Raid& raidData,
                                            const Models::BattleFormationTeam& formationTeam) {
    Send([&](SenderClient& sender) {
        // Saved inside the callback and ahead of the request, so the choice is remembered even if
        // the server then refuses the battle.
        SaveFormationData(raidData, formationTeam);
        sender.C2A_request_join_raidbattle(objectId, formationTeam.GetBattleFormationStruct(false));
    });
}

void RaidManager::OnResponceJoinRaidBattle(std::uint32_t raidid, std::uint32_t result) {
    using Result = enum_result_state;
    // Listeners hear of success and refusal alike, before the player is shown a message and before
    // the join counter below changes.
    OnRecvJoinRaidBattle.Raise(raidid, result);
    Models::TellRefusal(result,
                        {{Result::error_injustice_param, "DIC_RAID_BATTLE_CONFIRM_NEEDSTONE_WINDOW_ERROR_NOTOBJ"},
                         {Result::error_shop_price_less, "DIC_RAID_BATTLE_CONFIRM_NEEDSTONE_WINDOW_ERROR"},
                         {Result::error_time_expired, "DIC_RAID_BATTLE_CONFIRM_NEEDSTONE_WINDOW_ERROR_NEXTDAY"}});
    const auto field = FieldManager::GetInstance();
    // Being refused for expired time means that the day has turned, so the first join counter
    // starts again from zero here. The list may be empty, hence the check before its first element
    // is touched.
    const bool isNewDay = result == Result::error_time_expired;
    if (isNewDay && field && field->Self && !field->Self->PlayerInfo.raid_join_num.empty())
        field->Self->PlayerInfo.raid_join_num[0] = 0;
}

// ---- The player's own damage. Only what makes up the boss counts, not what it has around it.

void RaidManager::OnRecvDamageNotify(const battle_damage_struct& damage) {
    const auto battle = BattleManager::GetInstance();
    // Zero and negative values must be dropped before the cast below, since a negative one turned
    // unsigned would add a huge number to the score.
    if (!battle || !battle->IsClRaidBattle() || damage.damage.value <= 0)
        return;
    const auto attacker = battle->GetBattleData(damage.fromobjectid),
               target = battle->GetBattleData(damage.targetobjectid);
    // The casts also catch objects the battle doesn't know: a null pointer casts to null, so
    // IsSelf and mobData are reached with real objects alone.
    if (!dynamic_cast<const PlayerBattleData*>(attacker.Get()) || !attacker->IsSelf() ||
        !dynamic_cast<const MobBattleData*>(target.Get()))
        return;
    const auto type = OrEmpty(target->mobData()).mobType;
    // Hits of 300 on a CORE and 200 on PARTS make 500, while 150 on a mob of another type adds
    // nothing. The sum runs on until ResetBattle sets it to zero.
    if (type == NorwendData::MOB_TYPE::CORE || type == NorwendData::MOB_TYPE::PARTS)
        battleTotalScore_ += static_cast<std::uint32_t>(damage.damage.value);
}

// ---- Earlier raids

Answer RaidManager::SendRequestRaidResultScore() {
    // Cleared before asking, so that an earlier load isn't taken for this one.
    // OnResponseRaidResultScore sets it again on success; after a refusal it stays false.
    IsSendRequestRaidResultScore = false;
    // Two requests go out, but the returned answer waits for the raid history. UserHistoryList is
    // filled by a handler of its own and may still be old when that answer comes.
    return SendFor(&Server::A2C_response_raid_history, [](SenderClient& sender) {
        sender.C2A_request_raid_history(0);
        sender.C2A_request_raid_user_history(0);
    });
}
void RaidManager::RequestRewards() {
    constexpr double kPause = 60;
    const GameTime now = GameTime::Now();
    // Asked at second 100, the next request may go out from second 160 on; calls in between are
    // dropped without a word. The reply takes the same way as that of SendRequestRaidResultScore,
    // so it refreshes ResultInfoList too.
    if (nextRewardsRequest_ > now)
        return;
    nextRewardsRequest_ = GameTime(now).AddSeconds(kPause);
    Send([](SenderClient& sender) { sender.C2A_request_raid_history(0); });
}
Answer RaidManager::SendRequestRaidHistoryDetail(std::uint32_t raidId) {
    IsSendRequestRaidDetailResult = false;
    // Remembered for the handler, which stores details of the raid asked for last. If 7 and then 9
    // are asked for, the reply for 7 still ends the first wait, but the members wait for 9.
    askedDetail_ = raidId;
    return AskFor(
        &Server::A2C_response_raid_history_detail,
        [=](SenderClient& sender) { sender.C2A_request_raid_history_detail(raidId); },
        [=](std::uint32_t result, const auto&, std::uint32_t id, const auto&...) { return result || id == raidId; });
}
Answer RaidManager::SendRequestRaidGetReward(std::uint32_t raidId) {
    return SendFor(
        &Server::A2C_response_raid_reward, [=](SenderClient& sender) { sender.C2A_request_raid_reward(raidId); },
        raidId);
}

void RaidManager::OnResponseRaidResultScore(std::uint32_t result, const std::vector<raid_history_struct>& history) {
    // Stored for failures as well. These leave the former list in place, raise no event and don't
    // set the flag.
    ResultState = result;
    if (result)
        return;
    ResultInfoList = history;
    IsSendRequestRaidResultScore = true;
    // Raised last, so that listeners calling HasAnyReward already see the new list.
    OnUpdateRewards.Raise();
}
bool RaidManager::HasReward(const raid_history_struct& raid) {
    return raid.player_status == enum_raid_history_reward_status::get_bounty;
}
bool RaidManager::HasAnyReward() const {
    return std::ranges::any_of(ResultInfoList, HasReward);
}
void RaidManager::OnRewardGiven(std::uint32_t result, std::uint32_t raidId) {
    if (NetworkManager::IsError(result))
        return;
    // Marks the reward as claimed in the list at hand, which makes HasReward false for that raid
    // without asking for the history again.
    for (auto& raid : ResultInfoList)
        if (raid.id == raidId)
            raid.player_status = enum_raid_history_reward_status::completed;
    OnUpdateRewards.Raise();
}
void RaidManager::OnResponseRaidUserHistory(const std::vector<raid_user_history_struct>& histories) {
    // The list is replaced as a whole, so an empty reply empties it.
    UserHistoryList = histories;
}
void RaidManager::OnResponseRaidHistoryDetailResult(std::uint32_t result, const raid_history_detail_struct& score,
                                                    std::uint32_t raidId, std::uint64_t raidCode, std::uint32_t level,
                                                    std::uint32_t hp, std::uint32_t maxHp, const Parts& parts,
                                                    const PlayerRanking& playerRanking,
                                                    const GuildRanking& guildRanking) {
    // Failures pass this check whatever their id, because the one waiting must learn of them.
    if (!result && raidId != askedDetail_)
        return;  // somebody has looked at another one before
    ResultState = result;
    if (!result) {
        RaidHistoryDetailScore = score;
        RaidHistoryDetailCode = raidCode;
        RaidHistoryDetailLevel = level;
        RaidHistoryDetailNowHp = hp;
        RaidHistoryDetailMaxHp = maxHp;
        RaidHistoryDetailParts = parts;
        RaidHistoryDetailPlayerRank = playerRanking;
        RaidHistoryDetailGuildRank = guildRanking;
    }
    // Set after a failure too, unlike the flag of the history. ResultState has to be looked at
    // first, since the detail members then still hold the raid shown before.
    IsSendRequestRaidDetailResult = true;
}

void RaidManager::RequestFeed() {
    Send([](SenderClient& sender) { sender.C2A_request_raid_feed_information(0); });
}

// ---- Rankings

Models::AnswerOf<std::uint64_t, std::uint32_t, std::uint32_t, std::uint32_t, const RaidManager::PlayerRanking&>
RaidManager::AskRanking(std::uint64_t monsterCode, std::uint32_t places) {
    // Places count from 1, so 50 asks for positions 1 to 50. The monster code tells this reply
    // from those about other bosses.
    return AskFor<kNoResult>(
        &Server::A2C_response_raid_user_history_ranking_range,
        [=](SenderClient& sender) { sender.C2A_request_raid_user_history_ranking_range(monsterCode, 1, places, 0); },
        monsterCode);
}
Models::AnswerOf<std::uint32_t, const std::vector<raid_event_ranking_user_struct>&> RaidManager::AskWeeklyRecord(
    std::uint32_t code) {
    return AskFor<kNoResult>(
        &Server::A2C_response_raid_event_ranking_user,
        [=](SenderClient& sender) {
            // Picks by account id instead of by position, with the player as the sole entry, so
            // the own record is found however low it ranks.
            sender.C2A_request_raid_event_ranking_user_select(code, {Models::UserInfoModel::Get().AccountId});
        },
        code);
}
Models::AnswerOf<std::uint32_t, const std::vector<raid_event_ranking_guild_struct>&> RaidManager::AskWeeklyRanking(
    std::uint32_t code, std::uint32_t places) {
    return AskFor<kNoResult>(
        &Server::A2C_response_raid_event_ranking_guild,
        [=](SenderClient& sender) { sender.C2A_request_raid_event_ranking_guild_range(code, 1, places, 0); }, code);
}
Models::AnswerOf<const std::vector<raid_event_reward_struct>&> RaidManager::AskWeeklyRewards(const Codes& codes) {
    // Several codes go out in one request, and no single code is given to match the reply by,
    // unlike in the calls around it.
    return AskFor(&Server::A2C_response_raid_event_reward_check,
                  [&](SenderClient& sender) { sender.C2A_request_raid_event_reward_check(codes); });
}
Answer RaidManager::ClaimWeeklyReward(std::uint32_t code) {
    return AskFor(
        &Server::A2C_response_raid_event_reward,
        [=](SenderClient& sender) { sender.C2A_request_raid_event_reward(code); }, code);
}

}  // namespace Norwend::Zoz
