/*
 * Lets the player pick one battle from a list and starts it in the way the window was opened for.
 * SetupData stores the list, the mode and the stamina, then selects the first game through
 * OnClickCell, the method that sets the selection and redraws the rows and details from it.
 * Starting goes from OnClickStart, possibly through the stamina question, to RquestStart, which
 * hands the game to NorwendBattleModel.
 */
#include "NorwendBattleGameSelectWindow.h"

#include "NorwendBattleGameRewardWindow.h"
#include "UINorwendBattleDifficultyIcon.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/TextOf.h"
#include "ui/features/norwendbattle/rooms/NorwendBattleRoomCreateWindow.h"
#include "ui/widgets/ShowCost.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;

COMPONENT(UINorwendBattleGameCell);
COMPONENT(NorwendBattleGameSelectWindow);

void UINorwendBattleGameCell::Setup(const Game& game, bool isSelected, const Callback<Game>& onClick) {
    data = game;
    onClickCell = onClick;
    difficultyIcon->Setup(*game);
    gameNameLabel->text = game->GameName();
    UIUtility::SetActive(selectedRootObj, isSelected);
}

void NorwendBattleGameSelectWindow::SetupData(const std::vector<Game>& games, bool isQuickMatch, GameType gameType,
                                              std::uint32_t currentStamina) {
    dataList = games;
    isQuickMatch_ = isQuickMatch;
    currentStaminaValue = currentStamina;
    UIUtility::SetSprite(gameTypeSprite, gameType == GameType::PvP ? "kvb_pvp_img" : "kvb_pve_img", true);
    titleLabel->text =
        TextOf(isQuickMatch ? "DIC_INSTANCE_DUNGEON_MENU_QUICK_MATCH" : "DIC_KVB_MENU_ITEM_ROOM_CREATE_") +
        TextOf("DIC_KVB_MENU_ITEM_SELECT_GAME");
    startLabel->text = TextOf(isQuickMatch ? "DIC_COLOSSEUMMENU_BUTTON_START" : "DIC_KVB_MENU_ITEM_ROOM_CREATE_MORE");
    // The handler of the "no" button is reused to begin with the question hidden.
    OnClickNoStaminaLackDialog();
    // The toggle means "don't ask again", so it is the opposite of the setting: setting true shows
    // it off. OnValueChangeStaminaLackDialogShowToggle turns it round again when it saves.
    UIUtility::SetToggleValue(staminaLackDialogShowToggle,
                              !Config::GetGameConfig().NorwendBattleShowStaminaLackDialog.value());
    // An empty list selects null. OnClickCell then leaves the detail labels untouched, and the
    // start and reward buttons do nothing.
    OnClickCell(games.empty() ? nullptr : games.front());
    ShowList(true);
}
void NorwendBattleGameSelectWindow::ShowList(bool fromStart) {
    rows_.Show(
        *tableView, cellTemplate, dataList,
        [this](UINorwendBattleGameCell& cell, const Game& game) {
            cell.Setup(game, game == selectingGameData, {this, &Me::OnClickCell});
        },
        fromStart);
}

void NorwendBattleGameSelectWindow::OnClickCell(Game game) {
    // Set this before ShowList, because the rows find the highlighted one by comparing their game
    // with it.
    selectingGameData = game;
    ShowList(false);
    if (!game)
        return;
    gameNameLabel->text = game->GameName();
    gamePlayerCountLabel->text = NorwendBattleModel::GetGamePlayerCounntStr(*game);
    gameMapLabel->text = NorwendBattleModel::GetMapName(*game);
    gameDesriptionLabel->text = game->description.Str();
    ShowCost(*requiredStaminaLabel, game->energyCost);
}

void NorwendBattleGameSelectWindow::OnClickStart() {
    // With stamina 3 and a cost of 5 the question appears if the setting allows it; with 5 and 5
    // the battle starts directly. A null selection goes on to RquestStart, which returns.
    if (selectingGameData && currentStaminaValue < selectingGameData->energyCost &&
        Config::GetGameConfig().NorwendBattleShowStaminaLackDialog.value())
        UIUtility::SetActive(staminaLackDialogObj, true);
    else
        RquestStart();
}
void NorwendBattleGameSelectWindow::RquestStart() {
    if (!selectingGameData)
        return;
    auto& model = NorwendBattleModel::Get();
    // Quick match wins over the game's mode. A tournament room is created at once, while another
    // game first needs a room key and opens the create window when that arrives. The callback
    // holds its own copy of the game, so a later selection doesn't change it.
    if (isQuickMatch_)
        model.RquestStartQuickMatch(selectingGameData->code);
    else if (NorwendBattleModel::IsTournament(selectingGameData->gameMode))
        model.RequestCreateRoom(selectingGameData->code);
    else
        model.RequestRoomKey({this, [game = selectingGameData] { NorwendBattleRoomCreateWindow::OpenFor(*game); }}, 0);
}

void NorwendBattleGameSelectWindow::OnClickYesStaminaLackDialog() {
    OnClickNoStaminaLackDialog();
    RquestStart();
}
void NorwendBattleGameSelectWindow::OnClickNoStaminaLackDialog() {
    UIUtility::SetActive(staminaLackDialogObj, false);
}
void NorwendBattleGameSelectWindow::OnValueChangeStaminaLackDialogShowToggle() {
    Config::GetGameConfig().NorwendBattleShowStaminaLackDialog.SetValue(!staminaLackDialogShowToggle->IsOn());
}
void NorwendBattleGameSelectWindow::OnClickShowReward() {
    if (selectingGameData)
        NorwendBattleGameRewardWindow::OpenFor(*selectingGameData);
}
