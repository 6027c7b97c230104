/*
 * Connecting, creating a room and joining one all start with BeginMatch, store the match in
 * IDAndFlag, send a request and wait. A failed send, a refusal or a lost connection leads to
 * GiveUp, which takes all of that back. On the way out Finish fades the screen, keeps the replay
 * and leaves the battle; ReopenColosseumMenu later reads IDAndFlag to open the right menu or to
 * try again. A replay skips the requests: it fills IDAndFlag itself and starts the controller.
 */
#include "app/AccessPoint.h"
#include "app/NetworkQualityComponent.h"
#include "app/NorwendSceneManager.h"
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayController.h"
#include "core/GameTime.h"
#include "core/replay/Replay.h"
#include "core/settings/Config.h"
#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/colosseum/ColosseumKind.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "models/colosseum/SelectDuelTeam.h"
#include "models/formation/BattleFormation.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/AccountModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_colosseum_battletype.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/guild/UIGuildWindow.h"
#include "ui/windows/CommonDialogManager.h"

// How the player comes into a match, and out of it.

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::SenderClient;
using Kind = enum_colosseum_type;
using MenuType = UIColosseumMenu::MenuType;

// ---- Into a match

bool ColosseumManager::DoRecord(std::uint32_t type) const {
    // A battle that is itself a replay isn't recorded a second time.
    return !RootReplayController->IsShown() && ColosseumKind::Of(type).Has(ColosseumKind::Recorded);
}
void ColosseumManager::BeginMatch(std::uint32_t type, bool isWatcher) {
    UIChatWindow::CloseChatWindowCompletly(true);  // else it would lie over the cards
    // Has to come before DoRecord is asked below, which refuses as long as a replay is shown.
    RootReplayController->FinalizeReplay();
    // The fields of the new match are filled in after this, here and in the callers.
    IDAndFlag->Refresh();
    IsForceShareAfterDuel = false;  // whoever only watched a tournament left that behind
    IDAndFlag->ColosseumType = type;
    IDAndFlag->BattleType = isWatcher ? enum_colosseum_battletype::watching : enum_colosseum_battletype::battle;
    // Recording starts before the request goes out, so the battle's first messages can't be
    // missed. A watcher records nothing.
    if (DoRecord(type) && !isWatcher)
        NetworkManager::GetInstance()->GetReplay().StartRecord(Network::Replay::RecordType::Colosseum,
                                                               GameTime::Now().ConvertToServerTime());
}
void ColosseumManager::AwaitBattle() {
    connecting_.Begin();
    // GiveUp is handed over as what to do when patience runs out, so silence ends like a refusal.
    patience_.Begin({this, &ColosseumManager::GiveUp});
}
// The one way back from every failed attempt. It also runs when AwaitBattle never did, as after a
// failed send in OnRequestConnectionColosseum.
void ColosseumManager::GiveUp() {
    connecting_.End();
    patience_.End();
    IDAndFlag->Refresh();
    IsForceShareAfterDuel = false;
    RestartReqest();
    Models::ColosseumMenuModel::Get().ActivateChosenTeam();
    // Drops the recording that BeginMatch may have started; no battle came of it.
    NetworkManager::GetInstance()->GetReplay().ClearRecord();
}

// Who goes with characters that the season lends has put them together on this device alone.
static std::vector<std::uint64_t> DeckFor(std::uint32_t seasonId) {
    std::vector<std::uint64_t> codes;
    // For such a season the codes come from the saved selection, and the active team isn't looked
    // at.
    if (NewDuelSeasonTableHelper::IsRentalDuel(seasonId)) {
        const auto lent = Models::SelectDuelTeamInfo::Load(
                              seasonId, OrEmpty(NewDuelSeasonTableHelper::GetSeasonData(seasonId)).regulationId)
                              .SelectDuelTeam;
        codes.assign(lent.begin(), lent.end());
    } else if (const auto team = Models::ColosseumMenuModel::ActiveDeck()) {
        // An empty slot is sent as 0, so that each code keeps its place: A, nothing, B becomes A,
        // 0, B. Without an active team the list stays empty.
        for (const auto& slot : team->FormationSlots)
            codes.push_back(slot.InventoryInfo ? slot.InventoryInfo->ItemCode : 0);
    }
    return codes;
}

void ColosseumManager::OnRequestConnectionColosseum(const Match& match) {
    BeginMatch(match.type, false);
    auto& current = *IDAndFlag;
    current.TargetAccountID = match.accountId;
    current.NpcTeamId = match.npcId;
    current.colosseumRankGroupID = match.rankGroupId;
    current.TowerLevel = match.towerLevel;
    current.CharacterLevel = match.levelLimit;
    current.SelectMapID = match.selectMapId;
    current.RegulationId = match.isLimitParam;
    // Kept for another try: ReopenColosseumMenu builds its request from these two and the rank
    // group.
    current.RetrySeasonId = match.seasonId;
    current.RetryIsLimitParam = match.isLimitParam;
    // Battles of a guild or against an NPC belong to no season, so their season id isn't looked up
    // and they never count as an event.
    const bool hasSeason = match.type != Kind::guild && match.type != Kind::npcbattle &&
                           NewDuelSeasonTableHelper::GetSeasonData(match.seasonId);
    current.isEventBattle = hasSeason && Models::ColosseumModel::IsEventBattle(match.type);
    const auto send = [&](SenderClient& sender) {
        sender.C2A_request_colosseum_connect_setteamdata_byseasonid(match.type, match.seasonId, match.accountId,
                                                                    match.message, DeckFor(match.seasonId));
    };
    // Without a network nothing is sent at all. In both cases the waiting hasn't begun yet.
    if (!NetworkQualityComponent::CheckNetworkReachability() || !SendToBattle(send))
        return GiveUp();
    AwaitBattle();
}

// ---- Rooms, whose password leads in

void ColosseumManager::BeginRoom(const Room& room) {
    // The limits alone decide the type, and with it whether DoRecord lets the match be recorded.
    BeginMatch(room.hasLimits ? Kind::ordermatch_limitation : Kind::ordermatch, room.isWatcher);
    constexpr std::uint32_t kRanksOfRooms = 7;
    auto& current = *IDAndFlag;
    current.colosseumRankGroupID = room.hasLimits ? kRanksOfRooms : 0;
    current.TowerLevel = room.towerLevel;
    current.CharacterLevel = room.characterLevel;
    current.SelectMapID = room.selectMapId;
    current.ClOption = room.clOption;
    current.RegulationId = room.isLimitParam;
    current.Password = room.password;
    // Must follow BeginMatch, which sets it to false. Finish reads it to have the replay shared
    // even if the player didn't ask.
    IsForceShareAfterDuel = GameSettingsHelper::IsDuelTornamentOpen(TableTimeNow());
    // Here the waiting begins before the request is sent; the callers take it back through GiveUp
    // if sending fails.
    AwaitBattle();
}
void ColosseumManager::OnRequestCreateDuelRoom(const Room& room) {
    BeginRoom(room);
    const bool isSent = SendToBattle([&](SenderClient& sender) {
        // Only a room with limits is told the characters, and whether its creator just watches;
        // the other kind needs no more than the password.
        room.hasLimits ? sender.C2A_request_create_limitationroom(room.password, room.isWatcher, room.characters)
                       : sender.C2A_request_create_duelroom(room.password);
    });
    if (!isSent)
        GiveUp();
}
void ColosseumManager::OnRequestJoinDuelRoom(const Room& room) {
    BeginRoom(room);
    // Set after BeginRoom, and thus after its Refresh. Only joining stores it, not creating.
    IDAndFlag->PreviousPassword = room.password;
    const bool isSent = SendToBattle([&](SenderClient& sender) {
        room.hasLimits ? sender.C2A_request_join_limitationroom(room.password, room.characters)
                       : sender.C2A_request_join_duelroom(room.password);
    });
    if (!isSent)
        GiveUp();
}

// ---- Answers. Who gets in is led to the battle's server instead.

static void Tell(const std::string& text) {
    CommonDialogManager::Open_Ok(text);
}
static std::string WhyNoDeck(std::uint32_t seasonId) {
    const auto team = Models::ColosseumMenuModel::ActiveDeck();
    const std::uint64_t limit = OrEmpty(NewDuelSeasonTableHelper::GetSeasonData(seasonId)).limitedDeckCost;
    // Without a team or a limit the cost can't be the reason, so the general text is used.
    if (!team || !limit)
        return TextOf("DIC_MEMORIES_BATTLE_RESULT_INVALID");
    const std::uint64_t cost = ColosseumRegulationUtility::CalculateTeamDeckCost(*team);
    // Both numbers go into the text, the cost first: 45 and 40 for a team that is 5 over.
    return FormatText(TextOf("DIC_COLOSSEUM_ERROR_DECK_COST_OVER"), cost, limit);
}
void ColosseumManager::RcvConnect(std::uint32_t result) {
    // Zero means accepted: the wait goes on until the battle's server takes over.
    if (!result)
        return;
    // The attempt is taken back before the player is told, so the dialog doesn't open over a wait
    // still running.
    GiveUp();
    Tell(result == enum_result_state::error_colosseum_setposition_invalid ? WhyNoDeck(IDAndFlag->RetrySeasonId)
         : result == enum_result_state::error_colosseum_not_season        ? TextOf("DIC_COLOSSEUMMENU_HELD_PERIOD")
                                                                   : TextOf("DIC_MEMORIES_BATTLE_RESULT_INVALID"));
}
void ColosseumManager::RcvCreateDuelRoom(std::uint32_t result) {
    if (!result)
        return;
    GiveUp();
    // Only a password already in use has a text of its own; all other refusals share one.
    Tell(TextOf(result == enum_result_state::error_duelroom_password_already
                    ? "DIC_COLOSSEUM_DUEL_ROOM_SAME_PASSWORD_CREATED"
                    : "DIC_COLOSSEUM_DUEL_ROOM_FAILED_CREATE_ROOM"));
}
void ColosseumManager::RcvJoinDuelRoom(std::uint32_t result) {
    if (!result)
        return;
    GiveUp();
    Tell(TextOf(result == enum_result_state::error_duelroom_password_nomatch
                    ? "DIC_COLOSSEUM_DUEL_ROOM_NO_ROOM_SAME_PASSWORD"
                    : "DIC_COLOSSEUM_DUEL_ROOM_FAILED_CONNECT_ROOM"));
}
void ColosseumManager::OnDisconnected(const std::string& reason) {
    // The disconnection that belongs to a change of server is part of the way in. Giving up on it
    // would break off the match just being entered.
    if (reason != NetworkManager::DisconnectResultAtChange)
        GiveUp();
}

// ---- Out of it

void ColosseumManager::OnRequestFinishingColosseum(bool doShareReplay) {
    // One Finish at a time: a second request while it runs is dropped, so the replay isn't saved
    // twice. Without a scene nothing happens.
    if (const auto scene = FieldScene::GetInstance(); scene && !finishing_.IsRunning())
        finishing_ = scene->Start(Finish(doShareReplay));
}

void ColosseumManager::OnRequestLeaving(bool doShareReplay) {
    // A spectator goes straight back: no replay is saved for him, and NeedsToReturnMenu isn't set.
    Role() == Viewer::Spectator ? OnRequestReturn() : OnRequestFinishingColosseum(doShareReplay);
}

Routine ColosseumManager::Finish(bool doShareReplay) {
    // Read before the first wait and before OnRequestFinish is raised, as the replay may no longer
    // count as shown after either.
    const bool wasReplay = RootReplayController->IsShown();
    auto& match = *IDAndFlag;
    NeedsToReturnMenu = true;
    Time::SetScale(1);  // a replay may stand still
    co_await NorwendSceneManager::GetInstance()->FadeAndPlayLoading(std::nullopt, true);
    // Stays 0 unless there is something to share; the branch below puts in the start of the
    // battle, by which its replay is named.
    match.KeepColosseumStartDate = 0;
    if (ColosseumKind::Of(match.ColosseumType).Has(ColosseumKind::Recorded) &&
        match.BattleType == enum_colosseum_battletype::battle) {
        if (!wasReplay)
            SaveReplay();
        // A tournament forces the sharing only of a battle just fought. A replay that was merely
        // watched is shared only on request.
        if (doShareReplay || (IsForceShareAfterDuel && !wasReplay))
            match.KeepColosseumStartDate = match.ColosseumStartDate;
    }
    // Cleared once it has been used, so that it can't force the sharing of the next battle.
    IsForceShareAfterDuel = false;
    // Listeners hear of the end while IDAndFlag still describes this match, before the way back
    // begins.
    OnRequestFinish.Raise();
    if (!wasReplay)
        OnRequestReturn();
    else
        Models::AccountModel::RequestInitializeData();  // he has never left the field's server
}

// A full disk doesn't keep the player here.
void ColosseumManager::SaveReplay() {
    try {
        NetworkManager::GetInstance()->GetReplay().FinishRecord(
            GetReplayFileName(IDAndFlag->ColosseumStartDate, IDAndFlag->PlayerInfo.account_id));
        // Reached only if FinishRecord didn't throw.
        Config::GetGameConfig().IsDuelStartOnece.SetValue(true);
    } catch (...) {
        Log::Caught("the replay can't be kept");
    }
}
std::string ColosseumManager::GetReplayFileName(std::uint64_t startTime, std::uint32_t accountId) {
    const auto& access = AccessPoint::Current();
    const std::string version = std::to_string(GameSettingsHelper::ColosseumReplayVersion());
    constexpr std::size_t kDigits = 8;
    // The version is filled up to 8 digits: version 12, point type 1, world 3, start 1700000000
    // and account 42 give 00000012_13_1700000000_42. The minimum matters for longer versions,
    // where the unsigned difference would wrap round to a huge count.
    return std::string(kDigits - std::min(kDigits, version.size()), '0') + version + "_" +
           std::to_string(static_cast<int>(access.PointType)) +
           std::to_string(access.world ? access.world->WorldId : 0) + "_" + std::to_string(startTime) + "_" +
           std::to_string(accountId);
}

void ColosseumManager::ReopenColosseumMenu() {
    auto& last = *IDAndFlag;
    const std::uint32_t type = last.ColosseumType;
    NeedsToReturnMenu = false;
    FieldManager::ForceSelfMoveStop(false);
    // Reading the flag clears it, so one wish to try again leads to one new match.
    if (std::exchange(last.RetryFlag, false)) {
        UIColosseumMenu::CheckClearWinDuelMission(static_cast<MenuType>(type));
        // The request takes a bit for each kind of inventory; only the stacked items are asked
        // for.
        Models::ItemInventoryModel::Get().RequestItemInventory(1u << enum_inventory_type::stack);
        // The values are copied into a Match before BeginMatch refreshes IDAndFlag. What isn't
        // named here, such as the opponent's account or the message, keeps its default.
        return OnRequestConnectionColosseum({.seasonId = last.RetrySeasonId,
                                             .type = type,
                                             .isLimitParam = last.RetryIsLimitParam,
                                             .rankGroupId = last.colosseumRankGroupID});
    }
    // The guild has a window of its own. A type that is neither this nor has a menu opens nothing,
    // and the player just stays in the field.
    if (type == Kind::guild)
        UIGuildWindow::OpenBehindMenu();
    else if (ColosseumKind::Of(type).Has(ColosseumKind::Menu))
        UIColosseumMenu::OpenMenu(static_cast<MenuType>(type));
}
void ColosseumManager::RequestOpenMenu(std::uint32_t type) {
    UIColosseumMenu::RequestOpenMenu(static_cast<MenuType>(type));
}

// ---- Replays

ColosseumManager::ErrorType ColosseumManager::OnRequestReplayColosseum(const std::string& fileName, std::uint32_t type,
                                                                       std::uint64_t date) {
    using Seasons = NewDuelSeasonTableHelper;
    if (!RootReplayController->SetRecordData(fileName))
        return ErrorType::DecodeError;
    // Takes no name, so it is asked only after SetRecordData has decoded the file. Both checks
    // come before Refresh: a replay that can't be played leaves the state of the match alone.
    if (!NetworkManager::GetInstance()->GetReplay().CanPlayReplay())
        return ErrorType::VersionError;
    auto& match = *IDAndFlag;
    match.Refresh();
    match.ColosseumType = type;
    // The season that ran on the day of the battle, not today's. A date of 0 means it isn't known,
    // and rank group and event flag stay as Refresh left them.
    const auto season = date ? Seasons::GetNowSeason(UnixTime::Convert(date), type) : nullptr;
    if (season) {
        match.colosseumRankGroupID = season->rankGroupid;
        match.isEventBattle = Models::ColosseumModel::IsEventBattle(season->colosseumType);
    }
    // Comes last, so that rank group and event flag are in place before the first message is
    // played.
    RootReplayController->StartReplay();
    return ErrorType::Success;
}

// ---- Points

std::string ColosseumManager::GetPointName(std::uint32_t type) {
    return TextOf(ColosseumKind::Of(type).PointName());
}
std::string ColosseumManager::GetScoreName(std::uint32_t type) {
    return TextOf(ColosseumKind::Of(type).ResultName());
}
std::uint64_t ColosseumManager::GetHonorPoint(std::uint32_t type) {
    // In a replay the points are those of the player it shows, not what the viewer owns.
    if (Role() == Viewer::Replay)
        return GetInstance()->IDAndFlag->PlayerInfo.honor;
    return Models::ItemInventoryModel::Get().GetPossessionPointByItemCode(ColosseumKind::Of(type).PointItem());
}

}  // namespace Norwend::Zoz
