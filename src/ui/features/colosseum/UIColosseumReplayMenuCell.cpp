/*
 * Fills one row of the replay list and decides which of its buttons are there. SetData keeps a
 * copy of the entry and the kind of list, draws both sides and calls ResetButtons, which can be
 * called again on its own when a share or like has changed something. Playing, downloading,
 * sharing and liking all work from that copy. PlayReplay is static, so a download that finishes
 * later can start the battle without the row.
 */
#include "UIColosseumReplayMenuCell.h"

#include <filesystem>

#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumReplayShareUtility.h"
#include "core/replay/Replay.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/ColosseumNpcTeamData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "protocol/enum_colosseum_result_state.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/features/colosseum/UIColosseumTeamFormationList.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIColosseumReplaySide);
COMPONENT(UIColosseumReplayMenuCell);

using namespace Norwend;
using namespace Norwend::Zoz;
using Models::ColosseumReplayModel;
using Result = Network::mission_protocol::enum_colosseum_result_state;

// ---- A side

void UIColosseumReplaySide::SetUp(const ColosseumReplayEntry::Side& side, std::uint32_t result,
                                  const Callback<int>& onClickSlot) {
    // A result that is neither win nor lose counts as a draw, in the text as well as in the
    // colour.
    PlayerNameLabel->text = side.playerName;
    GuildNameLabel->text = side.guildName;
    ResultLabel->text = TextOf(result == Result::win    ? "DIC_COLOSSEUM_WIN"
                               : result == Result::lose ? "DIC_COLOSSEUM_LOSE"
                                                        : "DIC_COLOSSEUM_DRAW");
    BgSprite->color = result == Result::win ? winColor : result == Result::lose ? loseColor : drawColor;
    TeamFormationList->SetUp(side.team, {.onClickSlot = onClickSlot});
}

// ---- A battle

static bool IsHere(const std::string& fileName) {
    // An empty name counts as not here, without asking the disk.
    return !fileName.empty() && std::filesystem::exists(Network::Replay::GetPath(fileName));
}
// The recorded result is that of the left side, so the right side gets it mirrored: a win on the
// left is a defeat on the right. Anything else, such as a draw, is the same for both.
static std::uint32_t OppositeOf(std::uint32_t result) {
    return result == Result::win ? Result::lose : result == Result::lose ? Result::win : result;
}

void UIColosseumReplayMenuCell::SetData(const ColosseumReplayEntry& entry, ReplayMenuType type) {
    entry_ = entry;
    type_ = type;
    // The callback keeps a reference to the side, so it has to be given a side of entry_, which
    // lives as long as the row, and not one of the parameter. The kind is checked at the click:
    // only decks in the player's own list lead to a character.
    const auto clickOn = [this](const ColosseumReplayEntry::Side& side) {
        return Callback<int>{this, [this, &side](int place) {
                                 if (type_ == ReplayMenuType::MineHistory)
                                     onClickCharacter(side, place);
                             }};
    };
    leftTeamFormation->SetUp(entry_.left, entry_.result, clickOn(entry_.left));
    rightTeamFormation->SetUp(entry_.right, OppositeOf(entry_.result), clickOn(entry_.right));
    // starttime is in milliseconds and the date function takes seconds: 1700000000000 becomes
    // 1700000000.
    const auto seconds = static_cast<std::uint32_t>(entry_.battle.starttime / 1000);
    // The text table supplies only the inner part of the format. A text of yyyy/MM/dd would give
    // {0:yyyy/MM/dd}.
    dateLabel->text = FormatText("{0:" + TextOf("DIC_COLOSSEUM_REPLAY_DATE") + "}", GameTime::UnixToLocalDate(seconds));
    coolCountLabel->text = AmountText(entry_.battle.favorite);
    ResetButtons();
}

// Those of an earlier season can't be liked any more.
bool UIColosseumReplayMenuCell::IsOfThisSeason() const {
    // The current season is always looked up for the duel type, whatever the type of this battle.
    // A season of 0 means that none is running, and then nothing matches, not even a battle whose
    // season_id is 0.
    const auto season = NewDuelSeasonTableHelper::GetNowSeasonId(GameTime::DateTimeNowUtc(),
                                                                 Network::mission_protocol::enum_colosseum_type::duel);
    return season && season == entry_.battle.season_id;
}
// Works everything out afresh from the entry, the file on disk and the likes kept in the config. A
// world battle that isn't on the device gets share and download; once the file is here, play takes
// the place of download. The player's own battles always get play, even without a file, and
// PlayReplay then tells that it is missing. The like button and its liked mark exclude each other,
// and both stay away for other seasons.
void UIColosseumReplayMenuCell::ResetButtons() {
    const bool isMine = type_ == ReplayMenuType::MineHistory, isWorlds = type_ == ReplayMenuType::WorldHistory;
    const bool canFetch = isWorlds || type_ == ReplayMenuType::Debug, isHere = IsHere(entry_.fileName);
    const bool isLiked = Config::GetGameConfig().ColosseumReplayCools.value().contains(entry_.battle.id);
    shareButton->SetActive(isWorlds || (isMine && !entry_.IsShared()));
    alreadySharedButton->SetActive(isMine && entry_.IsShared());
    downloadButton->SetActive(canFetch && !isHere);
    playButton->SetActive(isMine || (canFetch && isHere));
    coolButton->SetActive(isWorlds && IsOfThisSeason() && !isLiked);
    cooledObj->SetActive(isWorlds && IsOfThisSeason() && isLiked);
    coolCountLabel->GetObject().SetActive(isWorlds);
}

void UIColosseumReplayMenuCell::PlayReplay(const std::string& fileName, std::uint32_t colosseumType,
                                           std::uint64_t date) {
    using Error = ColosseumManager::ErrorType;
    // The file is checked again here, since it may have gone since the buttons were set.
    const auto manager = ColosseumManager::GetInstance();
    if (!manager || !IsHere(fileName))
        return CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUMREPLAY_REPLAYDATA_NOTFOUND_ERROR"));
    const Error error = manager->OnRequestReplayColosseum(fileName, colosseumType, date);
    // With an error code the removal doesn't throw, so the player still gets the message below if
    // the file can't be deleted.
    std::error_code ignored;
    if (error == Error::DecodeError)  // another try may fetch it whole
        std::filesystem::remove(Network::Replay::GetPath(fileName), ignored);
    if (error == Error::Success)
        WindowManager::Close({WindowIndex::ColosseumBattleReplay, WindowIndex::PreproDebug});
    else
        CommonDialogManager::Open_Ok(TextOf(error == Error::DecodeError ? "DIC_COLOSSEUMREPLAY_FILE_BROKEN_ERROR"
                                                                        : "DIC_COLOSSEUMREPLAY_VERSION_ERROR"));
}
void UIColosseumReplayMenuCell::OnClickReplayStart() {
    PlayReplay(entry_.fileName, entry_.battle.type, entry_.battle.starttime);
}
// The list may have gone until it is here: it plays all the same.
void UIColosseumReplayMenuCell::OnClickDownload() {
    // Takes copies of the three values and not the row itself, and the model is passed along with
    // the callback in place of the row.
    const auto play = [name = entry_.fileName, type = entry_.battle.type, date = entry_.battle.starttime] {
        PlayReplay(name, type, date);
    };
    ColosseumReplayShareUtility::DownloadStart(entry_.fileName, {&ColosseumReplayModel::Get(), play});
}

// A world battle goes to the guild, through the dialog of the list; one's own is uploaded with its
// file. In the other kinds of list nothing happens.
void UIColosseumReplayMenuCell::OnClickShare() {
    if (type_ == ReplayMenuType::WorldHistory)
        onClickShareWithGuild(entry_.battle.id);
    else if (type_ == ReplayMenuType::MineHistory)
        ColosseumReplayShareUtility::ShareStart(entry_.battle.id, entry_.fileName);
}
void UIColosseumReplayMenuCell::OnClickAlreadyShared() {
    CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUMMENU_ALREADY_SHARED_MESSAGE"));
}
void UIColosseumReplayMenuCell::OnClickCool() {
    ColosseumReplayModel::Get().Like(entry_.battle.id);
}
