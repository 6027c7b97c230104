/*
 * Shows a recorded duel with its two sides and the buttons for playing, fetching, sharing and
 * liking it. Either Show fills the sides and passes the possible file names to Begin, which hides
 * the file buttons and starts a search. OnFrame polls until GuildReplayFiles has an answer, and
 * ShowButtons then picks the file and its buttons. The click handlers work on the file name and
 * history id that are left in the members by then.
 */
#include "UIGuildHistoryReplay.h"

#include <algorithm>

#include "GuildReplayFiles.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayShareUtility.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ColosseumNpcTeamData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "masterdata/lookups/Guilds.h"
#include "models/colosseum/ColosseumReplayModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/features/colosseum/UIColosseumReplayMenuCell.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGuildHistoryDuelist);
COMPONENT(UIGuildHistoryReplay);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Kind = Norwend::Network::mission_protocol::enum_colosseum_type;
using Duelist = UIGuildHistoryDuelist;

// ---- A side

void UIGuildHistoryDuelist::ShowResult(std::uint32_t result) {
    // An unknown result leaves the label empty, so the draw colour it gets below isn't seen.
    resultLabel->text = result == Win    ? TextOf("DIC_COLOSSEUM_WIN")
                        : result == Lose ? TextOf("DIC_COLOSSEUM_LOSE")
                        : result == Draw ? TextOf("DIC_COLOSSEUM_DRAW")
                                         : "";
    resultLabel->color = result == Win ? winColor : result == Lose ? loseColor : drawColor;
}
void UIGuildHistoryDuelist::Show(const GuildHistoryInfo::ReplayTeamData& team, std::uint32_t result) {
    // Both overloads set the flag and the leader icon, because the same side may have shown the
    // other kind of duel before.
    UIUtility::SetActive(guildFlagIcon, false);
    UIUtility::SetActive(leaderIcon, team.LeaderCharacterData != nullptr);
    MarkedPortrait::Mark(*leaderIcon, team.AccountId);
    if (team.LeaderCharacterData)
        leaderIcon->Setup(*team.LeaderCharacterData);
    nameLabel->text = team.Name;
    // Both sides belong to the player's guild here, so the label carries the member's rank instead
    // of a guild name.
    guildLabel->text = GuildModel::GetRankName(team.AuthLevel);
    ShowResult(result);
}
void UIGuildHistoryDuelist::Show(const GuildHistoryInfo::ShareReplayTeamData& team, std::uint32_t result) {
    UIUtility::SetActive(leaderIcon, false);
    nameLabel->text = team.name;
    GuildModel::SetupGuildFlagAndName(guildFlagIcon, guildLabel, GuildFlagTableHelper::Get(team.guildFlag),
                                      team.guildName);
    ShowResult(result);
}

// ---- What is shown

static std::uint32_t Opposite(std::uint32_t result) {
    // Draw and Unknown are the same for both sides and pass through unchanged.
    return result == Duelist::Win ? Duelist::Lose : result == Duelist::Lose ? Duelist::Win : result;
}

// The player sees himself on the left.
void UIGuildHistoryReplay::Show(const GuildHistoryInfo::ReplayData& replay) {
    const std::uint32_t self = UserInfoModel::Get().AccountId;
    GuildHistoryInfo::ReplayTeamData own = replay.Team1Data.value_or(GuildHistoryInfo::ReplayTeamData()),
                                     other = replay.Team2Data.value_or(GuildHistoryInfo::ReplayTeamData());
    // If the player is in neither team, nothing is swapped and team 1 stays on the left.
    if (other.AccountId == self)
        std::swap(own, other);
    isMine_ = own.AccountId == self;
    canBeLiked_ = false;
    type_ = Kind::guild;
    left->Show(own, own.Result);
    // The right side is derived from the left one's result after the swap, so the two can't
    // contradict each other.
    right->Show(other, Opposite(own.Result));
    // A recording is named after the start and the account that made it. For his own duel the
    // player needs only his own file; for a duel of others either side's will do.
    std::vector<std::string> names{ColosseumManager::GetReplayFileName(replay.StartDate, own.AccountId)};
    if (!isMine_)
        names.push_back(ColosseumManager::GetReplayFileName(replay.StartDate, other.AccountId));
    Begin(std::move(names), replay.HistoryId);
}
void UIGuildHistoryReplay::Show(const GuildHistoryInfo::ShareReplayData& replay) {
    const auto one = replay.team1.value_or(GuildHistoryInfo::ShareReplayTeamData()),
               other = replay.team2.value_or(GuildHistoryInfo::ShareReplayTeamData());
    // Shared duels are judged by score: 3 against 1 gives Win on the left and, through Opposite,
    // Lose on the right.
    const std::uint32_t result = one.score > other.score   ? Duelist::Win
                                 : one.score < other.score ? Duelist::Lose
                                                           : Duelist::Draw;
    const auto season = NewDuelSeasonTableHelper::GetNowSeasonId(Norwend::GameTime::DateTimeNowUtc(), Kind::duel);
    isMine_ = false;
    // With no season running, or with a duel from another one, neither like button appears.
    canBeLiked_ = season && season == replay.seasonId;
    type_ = Kind::duel;
    left->Show(one, result);
    right->Show(other, Opposite(result));
    Begin({ColosseumManager::GetReplayFileName(replay.startTime, one.accountId),
           ColosseumManager::GetReplayFileName(replay.startTime, other.accountId)},
          replay.historyId);
}

void UIGuildHistoryReplay::Begin(std::vector<std::string> fileNames, std::uint32_t historyId) {
    fileNames_ = std::move(fileNames);
    // The list must not be empty; both callers pass at least one name. The first one stands until
    // the search finds a better.
    fileName_ = fileNames_.front();
    historyId_ = historyId;
    for (const auto* button : {&shareButton, &alreadySharedButton, &downloadButton, &playButton})
        UIUtility::SetActive(*button, false);
    // ShowLike reads historyId_ and canBeLiked_, so both have to be set by now.
    ShowLike();
    // Clearing isSearched_ is what starts the polling in OnFrame; it begins as true so that
    // nothing is searched before the first Show.
    isSearched_ = isSharing_ = false;
}
void UIGuildHistoryReplay::OnShown() {
    Follow(ColosseumReplayModel::Get().OnLiked, &Me::ShowLike);
}
void UIGuildHistoryReplay::OnFrame() {
    // A finished share makes the earlier answer out of date, so the name is forgotten and the
    // search opened again before Find is asked below.
    if (isSharing_ && ColosseumReplayShareUtility::IsEndedShare()) {
        isSharing_ = isSearched_ = false;
        GuildReplayFiles::Forget(fileName_);
    }
    if (isSearched_)
        return;
    // No value means that the answer is still to come, so the next frame asks again; an empty name
    // is an answer too, that the server has none.
    if (const auto found = GuildReplayFiles::Find(fileNames_)) {
        isSearched_ = true;
        ShowButtons(*found);
    }
}
// What lies on this device can be played even when the server has lost it.
void UIGuildHistoryReplay::ShowButtons(const std::string& found) {
    // A local file goes before the one on the server, and with neither the name stays as it was.
    // For the player's own duel, a file that is only here gives share and play, one only on the
    // server gives already shared and download. A guild duel found nowhere still offers the
    // download, a shared one doesn't.
    const auto here = std::find_if(fileNames_.begin(), fileNames_.end(), &GuildReplayFiles::IsHere);
    if (here != fileNames_.end())
        fileName_ = *here;
    else if (!found.empty())
        fileName_ = found;
    const bool isHere = here != fileNames_.end();
    const bool isOnServer = !found.empty();
    UIUtility::SetActive(shareButton, isMine_ && isHere && !isOnServer);
    UIUtility::SetActive(alreadySharedButton, isMine_ && isOnServer);
    UIUtility::SetActive(playButton, isHere);
    UIUtility::SetActive(downloadButton, !isHere && (isOnServer || type_ == Kind::guild));
}
void UIGuildHistoryReplay::ShowLike() {
    // Likes are remembered in the game's config by history id, so a duel once liked shows
    // cooledObj when the row is filled again.
    const bool isLiked = Config::GetGameConfig().ColosseumReplayCools.value().contains(historyId_);
    UIUtility::SetActive(coolButton, canBeLiked_ && !isLiked);
    UIUtility::SetActive(cooledObj, canBeLiked_ && isLiked);
}

// ---- What can be done. A file that can't be read goes, so that it can be fetched anew.

void UIGuildHistoryReplay::OnClickReplayStart() {
    UIColosseumReplayMenuCell::PlayReplay(fileName_, type_, 0);
    // Playing may have removed an unreadable file, so the buttons are worked out again; a search
    // without an answer counts here as not on the server.
    ShowButtons(GuildReplayFiles::Find(fileNames_).value_or(""));
}
void UIGuildHistoryReplay::OnClickDownload() {
    // The name and type are copied, since the row may show another duel by the time the download
    // ends.
    const auto play = [name = fileName_, type = type_] { UIColosseumReplayMenuCell::PlayReplay(name, type, 0); };
    ColosseumReplayShareUtility::DownloadStart(fileName_, {&ColosseumReplayModel::Get(), play});
}
void UIGuildHistoryReplay::OnClickShare() {
    ColosseumReplayShareUtility::ShareStart(historyId_, fileName_);
    // From here OnFrame watches for the end of the share and then renews the buttons.
    isSharing_ = true;
}
void UIGuildHistoryReplay::OnClickAlreadyShared() {
    CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUMMENU_ALREADY_SHARED_MESSAGE"));
}
void UIGuildHistoryReplay::OnClickCool() {
    // The buttons don't change here but in ShowLike, once the model reports the like through
    // OnLiked.
    ColosseumReplayModel::Get().Like(historyId_);
}
