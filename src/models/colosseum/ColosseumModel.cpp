/*
 * Keeps the player's ranks, recorded battles, likes and running seasons in step with what the
 * server sends. Area, block and player messages end in OnPlayer, which replaces ranks and history
 * wholesale with those of the player's data. Shares already marked here wait in shareFlagCache and
 * are laid over a new history until a block change empties it. Likes also go to the game config,
 * next to the newest season seen. TellOfLeftMatch needs the history in place, since it looks there
 * for the start date that NoteMatch has stored.
 */
#include "ColosseumModel.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_colosseum_result_state.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/field_self_playerinformation_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Kind = enum_colosseum_type;

ColosseumModel::ColosseumModel() {
    On(&DispatcherClient::A2C_area_initialize, &ColosseumModel::OnArea);
    On(&DispatcherClient::A2C_block_change, &ColosseumModel::OnBlock);
    On(&DispatcherClient::A2C_area_updata_player, &ColosseumModel::OnPlayer);
    On(&DispatcherClient::A2C_response_debug_search_colosseum_histories, &ColosseumModel::OnDebugHistories);
}

void ColosseumModel::OnPlayer(const Player& self) {
    ResetRanking(self);
    ResetReplaylist(self);
}
void ColosseumModel::OnArea(const field_menu_struct&, const area_data_struct&, const Player& self) {
    OnPlayer(self);
}
void ColosseumModel::OnBlock(const block_data_struct&, const Player& self) {
    // This goes before OnPlayer: ResetReplaylist would otherwise lay the old shares over the
    // history that has just come.
    shareFlagCache.clear();
    OnPlayer(self);
}
void ColosseumModel::OnDebugHistories(std::uint32_t /*result*/, const std::vector<Battle>& battles) {
    DebugSearchReplayList = battles;
    OnRecvDebugSearchHistories.Raise();
}

// ---- Seasons

void ColosseumModel::SetRankInfo(const Season& season) {
    static constexpr std::uint32_t kinds[] = {Kind::colosseum,  Kind::duel,          Kind::colosseum_event,
                                              Kind::duel_event, Kind::duel_champion, Kind::duel_event2};
    // A season without a row, or of a kind outside the list such as guild or ordermatch, is
    // dropped silently. GetRankInfo then gives null for it and the scores read 0.
    const auto row = Zoz::NewDuelSeasonTableHelper::GetSeasonData(season.season_id);
    if (row && Contains(kinds, row->colosseumType))
        seasons_[row->colosseumType] = season;
}
Ptr<const ColosseumModel::Season> ColosseumModel::GetRankInfo(std::uint32_t kind) const {
    const auto season = seasons_.find(kind);
    // The pointer leads into seasons_. Adding another kind leaves it valid, as a std::map doesn't
    // move its entries, but RefreshSeason ends it.
    return season == seasons_.end() ? nullptr : &season->second;
}
std::uint32_t ColosseumModel::GetAllHighScore(std::uint32_t kind) const {
    // Scores of all time exist just for two groups, so the event kinds borrow theirs: duel_event
    // reads the duel score, while colosseum_event falls to the default and reads the colosseum
    // score.
    switch (kind) {
        case 0:
            return 0;
        case Kind::duel:
        case Kind::guild:
        case Kind::duel_event:
        case Kind::ordermatch:
        case Kind::duel_champion:
        case Kind::duel_event2:
            return rankInfo.duel.score;
        default:
            return rankInfo.colosseum.score;
    }
}

// ---- Recorded battles

void ColosseumModel::ResetRanking(const Player& player) {
    rankInfo = player.colosseumrankinfo;
}
void ColosseumModel::ResetReplaylist(const Player& player) {
    colosseumHistoryList = player.colosseumhistoryinfo.history;
    // The new list replaces the marked one, so the flags are set again. ChangeShareFlag puts the
    // same pair into the map while this loop walks it; the key is there already, so nothing is
    // added.
    for (const auto& [historyId, accountId] : shareFlagCache)
        ChangeShareFlag(historyId, accountId);
    TakeLikes(player.colosseumhistoryinfo);
}
void ColosseumModel::TakeLikes(const Network::mission_protocol::colosseum_history_information_struct& information) {
    // The names are bound by the order of the struct's fields, not by their names, so that order
    // matters here.
    const auto& [favorites, battles] = information;
    colosseumReplayFavorite = favorites;
    auto& config = Zoz::Config::GetGameConfig();
    // The first battle stands for the season of the whole answer. With 7 stored and 8 at the
    // front, 8 is stored and the old likes go; with 7 at the front they stay. An empty list counts
    // as 0, which is no newer than a stored season of 0 or above.
    const auto season = battles.empty() ? 0 : static_cast<std::int32_t>(battles.front().season_id);
    std::set<std::uint32_t> liked = config.ColosseumReplayCools.value();
    if (config.ColosseumReplayCoolSeason.value() < season) {
        config.ColosseumReplayCoolSeason.SetValue(season);
        liked.clear();
    }
    // This comes after the clearing, so that the server's favorites outlast a change of season.
    liked.insert(favorites.begin(), favorites.end());
    config.ColosseumReplayCools.SetValue(liked);
}

void ColosseumModel::ChangeShareFlag(std::uint32_t historyId, std::uint32_t accountId) {
    const auto battle = std::find_if(colosseumHistoryList.begin(), colosseumHistoryList.end(),
                                     [=](const auto& entry) { return entry.id == historyId; });
    // A battle that isn't in the list isn't remembered in the cache either.
    if (battle == colosseumHistoryList.end())
        return;
    if (battle->team1result.account_id == accountId)
        battle->team1share = 1;
    if (battle->team2result.account_id == accountId)
        battle->team2share = 1;
    shareFlagCache.emplace(historyId, accountId);
}
void ColosseumModel::ChangeData(const Battle& battle) {
    // An id that isn't in the list changes nothing; the battle isn't added.
    for (auto& entry : colosseumHistoryList)
        if (entry.id == battle.id)
            entry = battle;
}

// ---- The match that he is in

static constexpr const char* kMatch = "ColosseumMatchWithoutResult";

void ColosseumModel::NoteMatch(std::uint64_t startDate) {
    Zoz::NorwendPlayerPrefs::SetLong(kMatch, static_cast<std::int64_t>(startDate));
}
void ColosseumModel::TellOfLeftMatch() {
    using Outcome = enum_colosseum_result_state;
    const auto date = static_cast<std::uint64_t>(Zoz::NorwendPlayerPrefs::GetLong(kMatch));
    const auto match = std::ranges::find(colosseumHistoryList, date, &Battle::starttime);
    // A date of 0 means that no match is noted. If the match isn't recorded yet, the note stays,
    // so a later call can still tell of it.
    if (!date || match == colosseumHistoryList.end())
        return;  // it may still go on
    // The note goes before the message is added, so one match is told of once.
    NoteMatch(0);
    // Whoever isn't the first team's account is taken for the second team.
    const bool isFirst = match->team1result.account_id == UserInfoModel::Get().AccountId;
    const auto& own = isFirst ? match->team1result : match->team2result;
    const auto& other = isFirst ? match->team2result : match->team1result;
    // A state other than win or lose reads as a tie.
    const char* text = own.state == Outcome::win    ? "DIC_COLOSSEUM_LEFT_WON"
                       : own.state == Outcome::lose ? "DIC_COLOSSEUM_LEFT_LOST"
                                                    : "DIC_COLOSSEUM_LEFT_TIED";
    FieldNotificationModel::Get().Add(FormatText(Zoz::TextOf(text), other.name));
}

// ---- What is open

bool ColosseumModel::IsDuelAvailable() {
    // Two things must hold: the condition for the start of duels, and a story flag that is still
    // 0. Once that flag is set, duels are closed whatever the condition says.
    return Zoz::ConditionalExpressionTableHelper::IsConditionalExpression(
               Zoz::ConditionalExpressionTableHelper::CODE_DUEL_START) &&
           UserFlagModel::GetCategory(UserFlagKey::CategorySnario)
                   ->GetValue(UserFlagKey::IndexSinarioNewStoryStarted) == 0;
}
bool ColosseumModel::IsEventBattle(std::uint32_t kind) {
    return kind == Kind::colosseum_event || kind == Kind::duel_event || kind == Kind::duel_event2;
}

}  // namespace Norwend::Models
