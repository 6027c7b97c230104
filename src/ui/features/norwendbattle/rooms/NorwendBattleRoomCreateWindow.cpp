#include "NorwendBattleRoomCreateWindow.h"

#include <cmath>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "protocol/norwendbattle_room_create_struct.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/norwendbattle/lobby/NorwendBattleGameRewardWindow.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattleDifficultyIcon.h"
#include "ui/widgets/ShowCost.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;

COMPONENT(NorwendBattleRoomCreateWindow);

void NorwendBattleRoomCreateWindow::OpenFor(const Game& game) {
    WindowManager::CreateAndOpen<NorwendBattleRoomCreateWindow>(
        [&game](NorwendBattleRoomCreateWindow& window) { window.SetupRoomCreateUI(game); });
}

void NorwendBattleRoomCreateWindow::SetupRoomCreateUI(const Game& game) {
    selectedData = &game;
    gameNameLabel->text = game.GameName();
    gameDescriptionLabel->text = game.description.Str();
    ShowCost(*staminaCostLabel, game.energyCost);
    playerCountLabel->text = NorwendBattleModel::GetGamePlayerCounntStr(game);
    difficultyIcon->Setup(game);
    mapNameLabel->text = NorwendBattleModel::GetMapName(game);
    const bool isPvP = game.gameType == NorwendBattleModel::GameType::PvP;
    UIUtility::SetSprite(gameTypeSprite, isPvP ? "kvb_pvp_img" : "kvb_pve_img", true);

    roomCommentInput->characterLimit = roomCommentMaxCharacters;
    roomCommentInput->defaultText =
        FormatText(TextOf("DIC_CMN_UNITINPUT_DEFAULT_CONTENT"), roomCommentMaxCharacters.Get());
    roomCommentInput->SetValue("");
    roomKeyWordLabel->text = NorwendBattleModel::reserveRoomKey;
    UIUtility::SetActive(keyCopiedRootObj, false);

    minPlayerCount = game.minPlayer;
    maxPlayerCount = game.maxPlayer;
    roomParamPlayerCountSlider->SetValue(1, false);
    roomParamPlayerCountLabel->text = std::to_string(maxPlayerCount);

    SetAsPulic(true);
    SetAsPermitJoin(false);
    const bool mayWatch = game.canWatching != 0;
    SetAsPulicVisit(mayWatch);
    WhyGrey::EnableButton(roomParamPublicVisitCheckMarkButton, mayWatch, "DIC_WHY_NOT_WATCHED");
    UIUtility::SetLabelColor(roomParamPublicVisitMainLabel, mayWatch ? mainTextColor.Get() : Color::Gray());
    UIUtility::SetLabelColor(roomParamPublicVisitSubLabel, mayWatch ? subTextColor.Get() : Color::Gray());
}

void NorwendBattleRoomCreateWindow::SetAsPulic(bool isPublic) {
    paramCheckPublic = isPublic;
    UIUtility::SetActive(roomParamPublicCheckMarkSprite, isPublic);
}
void NorwendBattleRoomCreateWindow::SetAsPermitJoin(bool asksFirst) {
    paramCheckPermitJoin = asksFirst;
    UIUtility::SetActive(roomParamPermitJoinMarkSprite, asksFirst);
}
void NorwendBattleRoomCreateWindow::SetAsPulicVisit(bool mayWatch) {
    paramCheckPublicVisit = mayWatch;
    UIUtility::SetActive(roomParamPublicVisitCheckMarkSprite, mayWatch);
}

// ---- For how many it is

// Halves go to the even neighbour.
int NorwendBattleRoomCreateWindow::CurrentSliderStep() const {
    return static_cast<int>(
        std::nearbyint(roomParamPlayerCountSlider->Value() * static_cast<float>(maxPlayerCount - minPlayerCount)));
}
std::uint32_t NorwendBattleRoomCreateWindow::CurrentSliderValue() const {
    return minPlayerCount + static_cast<std::uint32_t>(CurrentSliderStep());
}
void NorwendBattleRoomCreateWindow::OnPlayerCountSliderValueChange() {
    const bool isFixed = maxPlayerCount <= minPlayerCount;
    roomParamPlayerCountSlider->SetValue(
        isFixed ? 1 : static_cast<float>(CurrentSliderStep()) / static_cast<float>(maxPlayerCount - minPlayerCount),
        false);
    roomParamPlayerCountLabel->text = std::to_string(isFixed ? maxPlayerCount : CurrentSliderValue());
}

// ---- Opening it

void NorwendBattleRoomCreateWindow::OnClickCreateRoomConfirm() {
    if (NorwendBattleModel::IsTournament(selectedData->gameMode))
        CommonDialogManager::Open_OkCancel(TextOf("DIC_KVB_ROOM_TOUNAMENT_WARNING"), {this, &Me::CreateRoom});
    else
        CreateRoom();
}
// Blanks could hide a forbidden word: then they go, too.
static std::string CleanRoomName(std::string_view typed) {
    std::string dense(typed);
    for (const std::string_view blank : {"\n", " ", "\u3000"})
        for (std::size_t at; (at = dense.find(blank)) != dense.npos;)
            dense.erase(at, blank.size());
    const std::string clean = NgwordTableHelper::ReplaceNGWord(dense, "****");
    return clean == dense ? std::string(TrimText(typed)) : clean;
}
void NorwendBattleRoomCreateWindow::CreateRoom() {
    Norwend::Network::mission_protocol::norwendbattle_room_create_struct room;
    room.maxmember = maxPlayerCount <= minPlayerCount ? maxPlayerCount : CurrentSliderValue();
    room.gamecode = selectedData->code;
    room.roomname = CleanRoomName(roomCommentInput->Value());
    room.optionvalue = {paramCheckPublic, 0, paramCheckPublicVisit, paramCheckPermitJoin};
    NorwendBattleModel::Get().RequestCreateRoom(room);
}

// ---- What helps

void NorwendBattleRoomCreateWindow::OnClickCopyKeyToClipBoard() {
    Device::CopyText(roomKeyWordLabel->text);
    UIUtility::SetActive(keyCopiedRootObj, true);
}
void NorwendBattleRoomCreateWindow::OnClickShowReward() {
    if (selectedData)
        NorwendBattleGameRewardWindow::OpenFor(*selectedData);
}
void NorwendBattleRoomCreateWindow::OnClickChatWindow() {
    const auto chat = WindowManager::GetWindow(WindowIndex::ChatWindow);
    if (chat && chat->IsOpen())
        UIChatWindow::CloseChatWindowCompletly(false);
    else
        UIChatWindow::OpenChatWindow();
}
