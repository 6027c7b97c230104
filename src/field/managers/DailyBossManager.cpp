/*
 * Takes the fights against daily, weekly, legendary and challenge bosses from the choice of a boss
 * to the display of the rewards. Requests leave through Send or Ask; the answers come back to the
 * Rcv handlers, which store their data before they raise an event, so that listeners read fresh
 * fields. BattleStart sends the boss, difficulty and party mode that are current, so these have to
 * be set first. A party's choice stays in fields of its own until
 * ReflectLegendaryBossPartySelectedData copies it over. Events of BattleManager drive the timer
 * and bring in the damage.
 */
#include "DailyBossManager.h"

#include "battle/party/BattleManager.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BossDifficulty.h"
#include "masterdata/BossType.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Bosses.h"
#include "models/chat/ChatLogModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_battle_content_type.h"
#include "protocol/enum_bosschallenge_multiplay_mode.h"
#include "protocol/enum_result_state.h"
#include "ui/features/dungeon/UIInstanceDungeonResultWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::SenderClient;
using Server = Models::DispatcherClient;
using Party = enum_bosschallenge_multiplay_mode;

// Pairs each server message with its handler. The handlers are members of this class, so a new
// message needs a line here and a method with the matching parameters.
DailyBossManager::DailyBossManager() : SavedFormations(DAILY_BOSS_PLAYER_PREFS_KEY) {
    On(&Server::A2C_response_dailyboss_playerdata, &DailyBossManager::RcvDailyBossPlayerData);
    On(&Server::A2C_response_dailyboss_battlestart, &DailyBossManager::RcvDailyBossBattleStart);
    On(&Server::A2C_response_dailyboss_user_ranking, &DailyBossManager::RcvDailyBossUserRanking);
    On(&Server::A2C_response_dailyboss_guild_ranking, &DailyBossManager::RcvDailyBossGuildRanking);
    On(&Server::A2C_response_dailyboss_add_trylimit, &DailyBossManager::RcvDailyBossAddTryLimit);
    On(&Server::A2C_battle_player_return, &DailyBossManager::RcvBattlePlayerReturn);
    On(&Server::A2C_response_legendaryboss_playerdata, &DailyBossManager::RcvLegendaryBossPlayerData);
    // For legendary bosses the user ranking serves the friends' list, while the list of all
    // players comes from the team ranking in the next line.
    On(&Server::A2C_response_legendaryboss_user_ranking, &DailyBossManager::RcvLegendaryBossFriendRanking);
    On(&Server::A2C_response_legendaryboss_team_ranking_range, &DailyBossManager::RcvLegendaryBossAllUserRanking);
    On(&Server::A2C_response_legendaryboss_guild_ranking, &DailyBossManager::RcvLegendaryBossGuildRanking);
    On(&Server::A2C_response_legendaryboss_battlestart, &DailyBossManager::RcvLegendaryBossBattleStart);
    On(&Server::A2C_bosschallenge_dropitem_result, &DailyBossManager::RcvBossChallengeDropItemResult);
    On(&Server::A2C_response_legendaryboss_teamdata, &DailyBossManager::RcvLegendarybossTeamData);
    On(&Server::A2C_update_legendaryboss_teamdata, &DailyBossManager::RcvUpdateLegendarybossTeamData);
}

// The timer is reset so that no end time of an earlier battle remains: TimerStart keeps the later
// of two end times, and an old one could win over the new.
void DailyBossManager::InitializeManager() {
    OnSetupReceiver();
    FollowBattle();
    ResetBattleTimer();
}
void DailyBossManager::FinalizeManager() {
    OnRemoveReceiver();
    battle_.End();
}

// BattleManager has to exist before InitializeManager runs; without it none of these events is
// followed, and the timer gets no news from the battle.
void DailyBossManager::FollowBattle() {
    const auto battle = BattleManager::GetInstance();
    if (!battle)
        return;
    battle_.Add(battle->OnDailyBossTimerSet, this, &DailyBossManager::DailyTimerSet);
    battle_.Add(battle->OnDailyBossTimerStart, this, &DailyBossManager::TimerStart);
    battle_.Add(battle->OnDailyBossTimerPause, this, &DailyBossManager::TimerPause);
    battle_.Add(battle->OnDailyBossBattleEnd, this, &DailyBossManager::TimerStop);
    battle_.Add(battle->OnDamage, this, &DailyBossManager::OnRecvDamageNotify);
    battle_.Add(battle->OnConditionDamage, this, &DailyBossManager::OnRecvConditionDamageNotify);
    battle_.Add(battle->OnFinishInitializeBattleAction, this, &DailyBossManager::RcvFinishInitializeBattleAction);
    // Daily and legendary battles differ only in how the limit is set. Start and pause go to the
    // same methods of BossBattleTimer, which never move the end back: after an end of 5000, a
    // start with 4000 leaves 5000.
    battle_.Add(battle->OnLegendaryBossTimerSet, this, &DailyBossManager::LegendaryTimerSet);
    battle_.Add(battle->OnLegendaryBossTimerStart, this, &DailyBossManager::TimerStart);
    battle_.Add(battle->OnLegendaryBossTimerPause, this, &DailyBossManager::TimerPause);
}

// ---- The boss in play

void DailyBossManager::SetBossType(BossType type) {
    // IsBossChallenge is derived from the type and goes to the server in BattleStart. Writing
    // CurrentBossType directly would leave the two out of step.
    CurrentBossType = type;
    IsBossChallenge = type == BossType::BossChallenge;
}
// Also used for a daily boss when a player returns. It leaves the table rows alone, so
// LookUpDailyBoss has to follow where they are needed.
void DailyBossManager::UpdateLegendaryBossData(std::uint32_t code, BossDifficulty difficulty) {
    CurrentBossCode = code;
    CurrentDifficulty = difficulty;
}

// For other types nothing is sent, so no answer and no event follow.
void DailyBossManager::RequestDailyBossPlayerData(BossType type) {
    if (type == BossType::Daily || type == BossType::Weekly)
        Send([&](SenderClient& sender) { sender.C2A_request_dailyboss_playerdata(static_cast<std::uint32_t>(type)); });
}
void DailyBossManager::RequestLegendaryBossPlayerData(std::uint32_t bossCode) {
    Send([&](SenderClient& sender) { sender.C2A_request_legendaryboss_playerdata(bossCode); });
}

// Without a boss or a difficulty, the rows stay as they were.
void DailyBossManager::LookUpDailyBoss() {
    // Code 0 stands for no boss. The difficulty row needs both code and difficulty, so it can
    // still belong to an earlier choice when only the boss is known.
    if (!CurrentBossCode)
        return;
    CurrentDailyBossData = DailyBossTableHelper::GetDailyBossData(CurrentBossCode);
    if (CurrentDifficulty != BossDifficulty::None)
        CurrentDailyBossDifficultyData =
            DailyBossTableHelper::GetDailyBossDifficultyData(CurrentBossCode, CurrentDifficulty);
}

void DailyBossManager::RcvDailyBossPlayerData(std::uint32_t /*result*/, const dailyboss_playerdata_struct& data) {
    CurrentBossCode = data.dailybosscode;
    CurrentDamagePoint = data.damagepoint;
    CurrentTryCount = data.trycount;
    CurrentExtraTryLimit = data.extra_trylimit;
    // Only the boss's row is renewed here. The difficulty may not be chosen yet; its row follows
    // in LookUpDailyBoss when the battle starts.
    if (CurrentBossCode)
        CurrentDailyBossData = DailyBossTableHelper::GetDailyBossData(CurrentBossCode);
    OnCompleteRcvDailyBossPlayerData.Raise();
}
void DailyBossManager::RcvLegendaryBossPlayerData(std::uint32_t /*result*/,
                                                  const legendaryboss_playerdata_struct& data) {
    CurrentBossCode = data.legendarybosscode;
    CurrentDamagePoint = data.score;
    // The tries are taken only from the daily answer. They are cleared here so that those of a
    // daily boss don't remain beside a legendary one.
    CurrentTryCount = CurrentExtraTryLimit = 0;
    OnCompleteRcvLegendaryBossPlayerData.Raise();
}

// ---- Into the battle

std::string DailyBossManager::GetDeckName(const std::string& bossName) {
    return FormatText(StringTableHelper::Get("DIC_DAILYBOSSMENU_DECKNAME_FORMAT"), bossName);
}
void DailyBossManager::SaveFormationData(std::uint32_t bossCode, const std::string& bossName,
                                         const Models::BattleFormationTeam& team) {
    // Builds the record under the boss's deck name and passes it to the overload of
    // SavedFormations with one argument. That one is visible only through the using declaration in
    // the class, since this overload would otherwise hide it.
    SaveFormationData(PlayerPrefsFormationData(bossCode, GetDeckName(bossName), team));
}

// The party's formations are at the server by now.
void DailyBossManager::BattleStart() {
    const auto difficulty = static_cast<std::uint32_t>(CurrentDifficulty);
    const bool isLegendary = CurrentBossType == BossType::Legendary || CurrentBossType == BossType::BossChallenge;
    // Only daily and weekly bosses need a formation saved on this side, because it travels with
    // the request. Without one the method ends before the chat line and the request, so neither
    // OnBattleStarted nor OnError follows.
    const auto saved = isLegendary ? std::nullopt : GetFormationData(CurrentBossCode);
    if (!isLegendary && !saved)
        return;
    Models::ChatLogModel::GetChatLog().AddSystemLog(StringTableHelper::Get("DIC_CHAT_SYSTEM_DAIRYBOSS_START"));
    if (isLegendary) {
        // CurrentBossCode must hold the party's boss by now, which
        // ReflectLegendaryBossPartySelectedData sees to. The party mode is sent along as it
        // stands.
        Ask([&](SenderClient& sender) {
            sender.C2A_request_legendaryboss_battlestart(CurrentBossCode, difficulty, IsBossChallenge,
                                                         CurrentPartyBossType);
        });
        return;
    }
    // Renews both rows before the request, so that they fit the chosen boss and difficulty once
    // the battle begins.
    LookUpDailyBoss();
    Ask([&](SenderClient& sender) {
        sender.C2A_request_dailyboss_battlestart_customteam(static_cast<std::uint32_t>(CurrentBossType), difficulty,
                                                            PlayerPrefsFormationToStruct(*saved));
    });
}

static std::string RetrieveErrorMessage(std::uint32_t result) {
    using Result = enum_result_state;
    static constexpr std::pair<std::int32_t, const char*> texts[] = {
        {Result::error_dailyboss_mastercode, "DIC_DAILYBOSS_ERROR_MASTERCODE"},
        {Result::error_dailyboss_no_schedule, "DIC_DAILYBOSS_ERROR_SCHEDULE"},
        {Result::error_dailyboss_limit_trycount, "DIC_DAILYBOSS_ERROR_LIMIT_TRYCOUNT"},
        {Result::error_dailyboss_limit_add_limitcount, "DIC_DAILYBOSS_ERROR_CANT_EXTEND_LIMIT"},
        {Result::error_dailyboss_unkown, "DIC_DAILYBOSS_ERROR_UNKNOWN"},
    };
    // The table holds signed codes while the result is unsigned, hence the cast. A result that
    // isn't listed gets the same text as error_dailyboss_unkown.
    for (const auto& [code, key] : texts)
        if (static_cast<std::uint32_t>(code) == result)
            return StringTableHelper::Get(key);
    return StringTableHelper::Get("DIC_DAILYBOSS_ERROR_UNKNOWN");
}
// Answers the Ask in BattleStart; Answered is called whether the battle is granted or refused.
// Result 0 means granted, and each other value becomes an error text.
void DailyBossManager::RcvDailyBossBattleStart(std::uint32_t result) {
    Answered();
    if (result)
        OnError.Raise(RetrieveErrorMessage(result));
    else
        OnBattleStarted.Raise();
}
// Shares the daily handling, texts included: a refusal whose code is not in the daily table shows
// the unknown error.
void DailyBossManager::RcvLegendaryBossBattleStart(std::uint32_t result) {
    RcvDailyBossBattleStart(result);
}

void DailyBossManager::RequestAddTryLimit() {
    Ask([](SenderClient& sender) { sender.C2A_request_dailyboss_add_trylimit(0); });
}
// A granted try leads straight into the battle. Answered comes first because BattleStart asks the
// server again.
void DailyBossManager::RcvDailyBossAddTryLimit(std::uint32_t result, std::uint32_t addLimitCount) {
    Answered();
    if (result)
        return OnError.Raise(RetrieveErrorMessage(result));
    // The count from the server is the new total and is not added: with 1 extra try before and an
    // answer of 2, the limit is 2.
    CurrentExtraTryLimit = addLimitCount;
    BattleStart();
    OnCompleteRcvAddTryLimit.Raise();
}

// The player comes back into a battle that goes on.
void DailyBossManager::RcvBattlePlayerReturn(const battle_player_return_struct& player_return) {
    using Content = enum_battle_content_type;
    // Returns into other kinds of battle are none of this manager's business and must leave its
    // boss and timer untouched.
    const auto content = static_cast<std::int32_t>(player_return.content_type);
    if (content != Content::bosschallenge && content != Content::legendaryboss && content != Content::dailyboss)
        return;
    // The code has to be stored before the branches below, since the daily one finds both the
    // boss's type and its rows by CurrentBossCode.
    UpdateLegendaryBossData(player_return.score_target_code, static_cast<BossDifficulty>(player_return.difficulty));
    TimerStart(player_return.remaining_time);
    if (content == Content::bosschallenge) {
        SetBossType(BossType::BossChallenge);
    } else if (content == Content::legendaryboss) {
        SetBossType(BossType::Legendary);
        // The damage dealt before the return is handed to the score counter, here and in the daily
        // branch. The challenge branch activates none.
        ActivateLegendaryScoreCounter(player_return.damage_point);
    } else {
        // Daily and weekly bosses arrive under the same content type, so the boss's code has to
        // tell which of the two it is.
        SetBossType(DailyBossTableHelper::TypeOf(CurrentBossCode));
        LookUpDailyBoss();
        ActivateDailyScoreCounter(player_return.damage_point);
    }
}

// ---- The party

std::uint32_t DailyBossManager::MaxMemberCount() const {
    // The mode's number doubles as the number of members. Values above Party::multi give 0, as
    // does the mode 0 that ResetPartyBossType leaves.
    return CurrentPartyBossType <= static_cast<PartyType>(Party::multi) ? CurrentPartyBossType : 0;
}
// Makes the party's choice the boss in play. Until this is called, team data from the server
// changes only the selected fields, and BattleStart would still send the former boss.
void DailyBossManager::ReflectLegendaryBossPartySelectedData() {
    UpdateLegendaryBossData(CurrentPartySelectedBossCode, CurrentPartySelectedDifficulty);
}
void DailyBossManager::RequestLegendaryBossTeamData() {
    Send([](SenderClient& sender) { sender.C2A_request_legendaryboss_teamdata(0); });
}
// This request and the two after it change nothing locally. The party's fields follow when the
// server sends team data.
void DailyBossManager::RequestLegendaryBossChangeStatus(std::uint32_t nextStatus) {
    Send([&](SenderClient& sender) { sender.C2A_request_legendaryboss_change_status(nextStatus); });
}
void DailyBossManager::RequestLegendaryBossBeginReady(std::uint32_t bossCode, BossDifficulty difficulty,
                                                      PartyType partyBossType) {
    Send([&](SenderClient& sender) {
        sender.C2A_request_legendaryboss_begin_ready(bossCode, static_cast<std::uint32_t>(difficulty), partyBossType);
    });
}
void DailyBossManager::RequestLegendaryBossUseFormation(const Formation& formation) {
    Send([&](SenderClient& sender) { sender.C2A_request_legendaryboss_use_formation(formation); });
}

// Each message carries the whole party, so the list is replaced and members who left disappear
// with it. The boss in play is not touched, even if the leader chooses another one meanwhile.
void DailyBossManager::SetLegendaryBossTeamData(std::uint32_t code, std::uint32_t difficulty, const Members& members,
                                                PartyType mode) {
    CurrentPartySelectedBossCode = code;
    CurrentPartySelectedDifficulty = static_cast<BossDifficulty>(difficulty);
    CurrentPartyBossType = mode;
    LegendaryBossTeamInfoList = members;
}
void DailyBossManager::RcvLegendarybossTeamData(std::uint32_t code, std::uint32_t difficulty, const Members& members,
                                                PartyType mode) {
    SetLegendaryBossTeamData(code, difficulty, members, mode);
    OnCompleteRecvLegendaryBossTeamData.Raise();
}
// Stores the same data as the answer to a request but raises another event, so listeners can tell
// a change in the party from the answer they asked for.
void DailyBossManager::RcvUpdateLegendarybossTeamData(std::uint32_t code, std::uint32_t difficulty,
                                                      const Members& members, PartyType mode) {
    SetLegendaryBossTeamData(code, difficulty, members, mode);
    OnCompleteRecvUpdateLegendaryBossTeamData.Raise();
}

// ---- What a challenge has brought

OrderedMap<std::uint64_t, std::uint32_t> DailyBossManager::BossChallengeDropReward::GetItemCodeAndCountDictionary()
    const {
    OrderedMap<std::uint64_t, std::uint32_t> counts;
    // Rows with the same code are added up: two rows of one item with counts 2 and 3 become a
    // single entry of 5.
    for (const auto& item : items)
        counts[item.itemcode] += item.count;
    return counts;
}
void DailyBossManager::RcvBossChallengeDropItemResult(const std::vector<result_item_struct>& items) {
    // A new result replaces the previous one. It raises no event and waits here until
    // ShowBossChallengeDropRewards is called.
    DropReward.items = items;
}
void DailyBossManager::ShowBossChallengeDropRewards() {
    using Window = UIInstanceDungeonResultWindow;
    const auto scene = FieldScene::GetInstance();
    // Outside an area scene the rewards are kept, so a later call in the field can still show
    // them.
    if (!scene || !scene->IsAreaScene() || DropReward.items.empty())
        return;
    WindowManager::CreateAndOpen<Window>({this, [this](Window& window) {
                                              // The rewards are cleared only after the window has
                                              // received them. Clearing them before Setup, or
                                              // right after the call that opens the window, could
                                              // leave it with nothing to show.
                                              window.Setup(DropReward.GetItemCodeAndCountDictionary(),
                                                           StringTableHelper::Get("DIC_AREABOSSMENU_DROP_REWARD_TEXT"));
                                              DropReward.Clear();
                                          }});
}

}  // namespace Norwend::Zoz
