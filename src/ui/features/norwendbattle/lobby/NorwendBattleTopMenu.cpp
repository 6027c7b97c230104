/*
 * Runs the main menu for these battles: it shows the player's level and stamina, offers the kinds
 * of battle that are open, and leads on to search, quick match and the other windows. Open asks
 * for the user data; SetupPlayerInfo takes the answer, fills in the player's part and starts a
 * routine that loads the menu cells one by one. Tapping a cell either opens the search view or
 * starts a tournament match. The type chosen there and the stamina from the answer are kept for
 * SelectGame, which passes them to the selection window. First-time players are led through the
 * tutorial and then the assistant option.
 */
#include "NorwendBattleTopMenu.h"

#include <utility>

#include "LobbyMusic.h"
#include "NorwendBattleBackGroundMenu.h"
#include "NorwendBattleGameSelectWindow.h"
#include "NorwendBattleRoomSearchWindow.h"
#include "UINorwendBattlePlayerBadge.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "core/NetworkManager.h"
#include "core/assets/ResourceStore.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/Until.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattlePlayerLevelData.h"
#include "masterdata/NorwendBattleTopMenuData.h"
#include "masterdata/NsrwendBattleNextProcessType.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_result_state.h"
#include "protocol/norwendbattle_equipment_preset_struct.h"
#include "protocol/norwendbattle_userdata_struct.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/norwendbattle/NorwendBattleOptionMenu.h"
#include "ui/features/norwendbattle/NorwendBattleTutorialManager.h"
#include "ui/features/norwendbattle/achievements/NorwendBattleBadgeSelectWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/OnlyByPlayer.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;
using Norwend::Models::UserFlagKey;
using NorwendData::NorwendBattleTopMenuData;
using Process = NorwendData::NsrwendBattleNextProcessType;

COMPONENT(NorwendBattleTopMenuGameTypeCell);
COMPONENT(NorwendBattleTopMenu);

// Shows one of three states: open, open with an emergency, or closed. A closed cell ignores
// exisitEmergency.
void NorwendBattleTopMenuGameTypeCell::Setup(const Callback<>& onClick, bool isOpend, bool exisitEmergency) {
    button->onClick.Set(onClick);
    const auto show = [](const ListMember& objects, bool on) { UIUtility::SetActiveObjects(objects, on); };
    show(openingObj, isOpend && !exisitEmergency);
    show(emergencyAnnounceObj, isOpend && exisitEmergency);
    show(closingObj, !isOpend);
    show(closingFilter, !isOpend);
}

// ---- Coming and going

void NorwendBattleTopMenu::Open() {
    WindowBase::Open();
    RequestTopInfo();
    // The menu begins with the choice of type, even if it was left in the search view.
    OnClickBackToGameTypeSelect();
    CheckTutorial();
    // While the tutorial isn't finished this does nothing; the question then follows from
    // CheckTutorial or AskAfterLesson.
    CheckSetAssistant(true);
    searchWindow->OnChangeSearchType = {this, &Me::OnChangeSearchType};
    // Called by hand once, because the search window reports only changes and the key field needs
    // its texts for the first tab as well.
    OnChangeSearchType();
    if (const auto battles = NorwendBattleManager::GetInstance())
        battles->isMenuProcessing = true;
}

// What is taken here, the background, the stopped weather music and the lobby music, is given back
// in OnHidden. Keep the two in step.
void NorwendBattleTopMenu::OnShown() {
    NorwendBattleBackGroundMenu::ShowBackgroundForWindow(*this);
    NorwendBattleModel::StopWeatherBGM = true;
    auto& model = NorwendBattleModel::Get();
    model.onRecvBadgeChanged = {this, &Me::OnRecvBadgeChanged};
    Follow(model.onRecvAchievementUpdated, &Me::OnRecvAchievementUpdated);
    LobbyMusic::Play(LobbyMusic::kVersus);
    OnClickCloseScheduleDetail();
}
void NorwendBattleTopMenu::OnHidden() {
    userData_.End();
    // The flag limits the forced close to the tutorial question, so a dialog opened by something
    // else stays. It is cleared first, so the closing can't be taken for one still to be done.
    if (std::exchange(isAskingForLesson_, false))
        CommonDialogManager::ForceClose();
    NorwendBattleBackGroundMenu::HideBackgroundForWindow(*this);
    NorwendBattleModel::StopWeatherBGM = false;
    LobbyMusic::Leave();
}

void NorwendBattleTopMenu::OnClickClose() {
    // Going back has two steps: from the search view to the choice of type, and from there out of
    // the menu.
    if (searchWindow->IsShown())
        return OnClickBackToGameTypeSelect();
    if (const auto battles = NorwendBattleManager::GetInstance())
        battles->isMenuProcessing = false;
    Close();
}

// ---- Who the player is, and what is open

void NorwendBattleTopMenu::RequestTopInfo() {
    // Stop the routine before deleting the cells: one still loading would go on adding old cells
    // to the emptied list.
    createGameTypeList_.Stop();
    UIUtility::DeleteObjects(gameModeObjectList);
    // The button stays off until OnRecvAchievementUpdated reports that the details have come.
    UIUtility::EnableButton(achievementButton, false);
    achievementNotifyController->SetVisible(false);
    userData_.End();
    // Without a connection the menu stays without cells and keeps the player data it showed
    // before.
    if (!NetworkManager::ExistSender())
        return;
    // Listening starts before the request is sent, so the answer can't be missed. The End above
    // keeps a repeated call from listening twice.
    userData_.Add(NetworkManager::GetInstance()->GetReceiver().A2C_response_norwendbattle_userdata, this,
                  &Me::SetupPlayerInfo);
    NorwendBattleModel::RequestUserData();
    NorwendBattleModel::Get().RequestAchievementDetail();
}

void NorwendBattleTopMenu::SetupPlayerInfo(std::uint32_t result, const UserData& userdata, const Presets&,
                                           const GameCodes& opengames) {
    // One answer is enough. Later ones of the same kind would otherwise build the cells again
    // beside those already there.
    userData_.End();
    auto& model = NorwendBattleModel::Get();
    model.UpdateUserData(userdata);
    playerBadge->Setup(userdata.equipment_badgecode, {this, &Me::OnClickOpenBadgeWindow});
    ShowLevel(userdata);
    // This result means an unfinished battle, but the user data that came with it is still used
    // and the menu is still built below.
    if (result == Norwend::Network::mission_protocol::enum_result_state::error_norwendbattle_playing) {
        // Returning and giving up are tied to the model, not to this window; asking again is tied
        // to the window and is done only while it is open.
        const Callback<> comeBack(&model, [&model] { model.RequestReturnToBattle(true); });
        const Callback<> giveUp(&model, [&model] { model.RequestReturnToBattle(false); });
        const Callback<> again(this, [this] {
            if (IsOpen())
                RequestTopInfo();
        });
        CommonDialogManager::OpenOkCancel(TextOf("DIC_KVB_DIALOG_ASK_RETURN_BATTLE"),
                                          OnlyByPlayer(comeBack, giveUp, again));
    }
    // With nothing open no cells are made, not even the ones marked isForceDisplay, and the model
    // keeps its former list.
    if (opengames.empty())
        return;
    model.OpeningGameList = opengames;
    // The handle is kept so that RequestTopInfo can stop the routine.
    createGameTypeList_ = Start(CreateGameTypeList(CellsFor(opengames)));
}

void NorwendBattleTopMenu::ShowLevel(const UserData& userdata) {
    const auto& level = OrEmpty(NorwendBattleTableHelper::GetLevelData(userdata.experience));
    const auto next = NorwendBattleTableHelper::GetNextLevelData(userdata.experience);
    // Both are counted from the start of the current level. If it begins at 100, the next at 250
    // and the player has 130, gained is 30, range 150 and the bar stands at 0.2. At the highest
    // level there is no next row: the range is 0, and the bar is set to full without dividing.
    const std::uint64_t gained = userdata.experience - level.expNeed, range = next ? next->expNeed - level.expNeed : 0;
    expBar->SetValue(next ? static_cast<float>(gained) / static_cast<float>(range) : 1);
    nextFullLvExpLabel->text = next ? AmountText(range) : TextOf("DIC_CMN_EMPTY_NUM");
    nextLvUntilExpLabel->text = AmountText(gained);
    playerLvLabel->text = std::to_string(level.code);

    // Kept for SelectGame, which passes it on for the stamina check.
    currentStamina = userdata.battleenergy;
    maxStaminaLabel->text = std::to_string(level.maxStamina);
    currentStaminaLabel->text = std::to_string(currentStamina);
    // Stamina may exceed the maximum: 120 of 100 fills the bar to 1, while the label still says
    // 120. A maximum of 0 gives a full bar and avoids the division.
    UIUtility::SetProgressBarValue(
        staminaBar, level.maxStamina
                        ? std::min(1.0f, static_cast<float>(currentStamina) / static_cast<float>(level.maxStamina))
                        : 1);
}

// Builds one cell per menu row, not per game: first the rows that are shown in any case, then
// those that open games point to. A forced row that no open game points to isn't marked open here.
std::vector<NorwendBattleTopMenu::TopMenuCellInfo> NorwendBattleTopMenu::CellsFor(const GameCodes& opengames) const {
    std::vector<TopMenuCellInfo> cells;
    for (const auto& row : AllRows(NorwendBattleTopMenuTableHelper::NorwendBattleTopMenuTable()))
        if (row->isForceDisplay)
            cells.push_back({row});
    bool isUrgent = false;  // from the first urgent game on
    for (const std::uint32_t code : opengames) {
        const auto game = NorwendBattleTableHelper::GetNorwendBattleGameData(code);
        // Codes without a game and games with a joinPermission set don't open a cell.
        if (!game || game->joinPermission)
            continue;
        // Once true it stays true, and it is set before the checks below, so a tutorial game or
        // one without a menu row can raise it too.
        isUrgent |= game->schedule == emergencyAnnounceSchedule;
        const auto row = NorwendBattleTopMenuTableHelper::GetTopMenuData(game->topMenuCode);
        if (!row || game->gameMode == NorwendBattleModel::GameMode::Tutorial)
            continue;
        // Several games can lead to the same row; they share the cell found by its code.
        auto cell = std::find_if(cells.begin(), cells.end(),
                                 [&](const TopMenuCellInfo& one) { return one.topMenuData->code == row->code; });
        // Inserting can move the vector's contents, so the iterator is taken anew from insert,
        // which points to the added cell.
        if (cell == cells.end())
            cell = cells.insert(cell, {row});
        cell->isOpend = true;
        // The last PvE game of a cell decides. With games that are normal, urgent, normal the cell
        // gets false, true, true; a cell whose games all come before the urgent one stays false.
        // The order of opengames therefore matters.
        if (game->gameType == GameType::PvE)
            cell->exisitEmergency = isUrgent;
    }
    // The difference is read as a signed number: priority 2 against 5 gives -3 and comes first,
    // even where the subtraction wraps round. Equal priorities keep the order in which the cells
    // were added.
    std::stable_sort(cells.begin(), cells.end(), [](const TopMenuCellInfo& a, const TopMenuCellInfo& b) {
        return static_cast<std::int32_t>(a.topMenuData->priority - b.topMenuData->priority) < 0;
    });
    return cells;
}

// One whose look is missing doesn't hold up the others.
Routine NorwendBattleTopMenu::CreateGameTypeList(std::vector<TopMenuCellInfo> cells) {
    // Each look is awaited before the next is requested, so the cells are made in sorted order
    // however long a load takes. The list is taken by value because the routine outlives the call
    // that started it.
    for (const TopMenuCellInfo& info : cells) {
        Shared<Prefab> look;
        // Needed beside look, since a failed load answers with null. Waiting for look alone would
        // then never end.
        bool isAnswered = false;
        // The callback writes to the two variables above by reference, so it is tied to this
        // object, which lives no longer than they do.
        const Waiter waiter;
        ResourceStore::Instance()->LoadResourceAsync<Prefab>(
            "UI/Parts_NorwendBattle/Prefab/" + info.topMenuData->templateName.Str() + ".prefab",
            {&waiter, [&](const Shared<Prefab>& loaded) {
                 look = loaded;
                 isAnswered = true;
             }});
        co_await Until([&] { return isAnswered; });
        if (!look)
            continue;
        SceneObject& cell = look->Make(gameModeTable->GetObject());
        cell.Require<NorwendBattleTopMenuGameTypeCell>().Setup(ActionOf(*info.topMenuData), info.isOpend,
                                                               info.exisitEmergency);
        // Remembered so that RequestTopInfo can delete the cell before the menu is built again.
        gameModeObjectList.emplace_back(cell);
    }
    // The player may have left this view while the cells were loading. The layout waits until the
    // grid is active again.
    co_await Until([this] { return gameModeTable->GetObject().IsActiveInHierarchy(); });
    gameModeTable->Reposition();
    scrollViewGameMode->ResetPosition();
}
Callback<> NorwendBattleTopMenu::ActionOf(const NorwendBattleTopMenuData& row) {
    // A type not named here gets an empty callback, so its cell is shown without an action.
    switch (row.nextProcessType) {
        case Process::PvP:
            return {this, &Me::OnClickPvP};
        case Process::PvE:
            return {this, &Me::OnClickPvE};
        case Process::TournamentWarmingUp:
            return {this, &Me::OnClickTournamentWarmingUp};
        case Process::TournamentQualifier:
            return {this, &Me::OnClickTournamentQualifier};
        default:
            return {};
    }
}

void NorwendBattleTopMenu::OnRecvBadgeChanged(std::uint64_t code) {
    playerBadge->Setup(code, {this, &Me::OnClickOpenBadgeWindow});
}
void NorwendBattleTopMenu::OnRecvAchievementUpdated() {
    UIUtility::EnableButton(achievementButton, true);
    achievementNotifyController->SetVisible(NorwendBattleModel::Get().ExistAchievementReward());
}

// ---- A kind of battle

void NorwendBattleTopMenu::OpenSearch(GameType type, const char* name) {
    UIUtility::SetActive(gameTypeSelectRootObj, false);
    UIUtility::SetActive(searchWindow, true);
    UIUtility::SetActive(quickMatchButton, true);
    UIUtility::SetActive(currentGameTypeLabel, true);
    currentGameTypeLabel->text = TextOf(name);
    // SelectGame reads this later, to offer games of the type whose search is open.
    selectedType = type;
    // Not a manual refresh: if a list is already being loaded, its answer takes care of the new
    // type.
    searchWindow->RequestUpdateListByType(type, false);
}
void NorwendBattleTopMenu::OnClickBackToGameTypeSelect() {
    UIUtility::SetActive(gameTypeSelectRootObj, true);
    UIUtility::SetActive(searchWindow, false);
    UIUtility::SetActive(quickMatchButton, false);
    UIUtility::SetActive(currentGameTypeLabel, false);
    scrollViewGameMode->ResetPosition();
}

// Skips search and selection: the menu row itself names the game to start. If the row is missing,
// nothing happens.
void NorwendBattleTopMenu::OnClickTournamentWarmingUp() {
    if (const auto row = NorwendBattleTopMenuTableHelper::GetTopMenuData(Process::TournamentWarmingUp))
        NorwendBattleModel::Get().RquestStartQuickMatch(row->nextGameCode);
}
void NorwendBattleTopMenu::OnClickTournamentQualifier() {
    // Starts the same way as the warm-up, but only after a confirmation. The row is copied into
    // the callback, as the dialog is answered later.
    if (const auto row = NorwendBattleTopMenuTableHelper::GetTopMenuData(Process::TournamentQualifier))
        CommonDialogManager::Open_OkCancel(
            TextOf("DIC_KVB_ROOM_TOUNAMENT_WARNING"),
            {this, [row] { NorwendBattleModel::Get().RquestStartQuickMatch(row->nextGameCode); }});
}

void NorwendBattleTopMenu::SelectGame(bool isQuickMatch) {
    const auto& open = NorwendBattleModel::Get().OpeningGameList;
    auto games = NorwendBattleTableHelper::GetNorwendBattleGameDataListByType(selectedType);
    // Keeps the games of the chosen type that the server has reported open: with types 1, 2, 3 and
    // open codes 2, 3, 9, games 2 and 3 remain. If none remain, a notice takes the place of an
    // empty window.
    std::erase_if(games, [&](const auto& game) { return !Contains(open, game->code); });
    if (games.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_KVB_NO_OPEN_GAME_DIALOG"));
    // The list and the mode are copied into the callback, which can run after this method has
    // returned. The type and the stamina are read from this menu when it runs.
    WindowManager::CreateAndOpen<NorwendBattleGameSelectWindow>(
        {this, [=, this](NorwendBattleGameSelectWindow& window) {
             window.SetupData(games, isQuickMatch, selectedType, currentStamina);
         }});
}

void NorwendBattleTopMenu::OnClickSearchRoomById() {
    const std::string& key = keyInput->Value();
    if (key.empty())
        return;
    // The open tab decides what the key means. For a room the game code isn't known from a typed
    // key, so 0 is passed; a battle key leads to watching, not to joining.
    if (searchWindow->IsSearchRoom())
        NorwendBattleModel::Get().RequestJoinRoom(key, 0);
    else
        NorwendBattleModel::Get().RequestVisitBattle(key);
}
void NorwendBattleTopMenu::OnChangeSearchType() {
    const bool isRoom = searchWindow->IsSearchRoom();
    keyInputTitle->text = TextOf(isRoom ? "DIC_KVB_MENU_ITEM_INPUT_ROOM_KEY" : "DIC_KVB_MENU_ITEM_INPUT_BATTLE_KEY");
    keyInput->defaultText = TextOf(isRoom ? "DIC_KVB_MENU_ITEM_DEFAULT_INPUT_ROOM_KEY_LABEL"
                                          : "DIC_KVB_MENU_ITEM_DEFAULT_INPUT_BATTLE_KEY_LABEL");
    // A key typed for the other tab would be sent as the wrong kind, so the field is emptied.
    keyInput->SetValue("");
}

// ---- Other windows

void NorwendBattleTopMenu::OnClickTopLoadWindow() {
    NorwendBattleModel::RequestOpenNorwendBattleEquipLoadWindow();
}
void NorwendBattleTopMenu::OnClickOpenBadgeWindow(UINorwendBattlePlayerBadge& badge) {
    NorwendBattleBadgeSelectWindow::OpenForPlayer(badge.Code);
}
void NorwendBattleTopMenu::OnClickAchievement() {
    WindowManager::CreateAndOpen(WindowIndex::NorwendBattleAchievementWindow);
}
void NorwendBattleTopMenu::OnClickShop() {
    constexpr std::uint32_t kOfTheseBattles = 53;
    WindowManager::CreateAndOpen<UIShopWindow>(
        [](UIShopWindow& window) { window.SetUp(GameSettingsHelper::NorwendBattleShopCode(), kOfTheseBattles); });
}
void NorwendBattleTopMenu::OnClickHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::NorwendBattle));
}
void NorwendBattleTopMenu::OnClickTopOptionWindow() {
    NorwendBattleOptionMenu::OpenAt(NorwendBattleOptionMenu::OptionPanelTag::General);
}
void NorwendBattleTopMenu::OnClickStartTutorial() {
    NorwendBattleModel::Get().CreateTutorialRoom();
    Close();
}
void NorwendBattleTopMenu::OnClickOpenScheduleDetail() {
    UIUtility::SetActive(scheduleDetailRootObj, true);
}
void NorwendBattleTopMenu::OnClickCloseScheduleDetail() {
    UIUtility::SetActive(scheduleDetailRootObj, false);
}

// ---- The first time

void NorwendBattleTopMenu::CheckTutorial() {
    // Opens the lesson and at the same time starts waiting for its end, so that the assistant
    // question can follow.
    const auto openLesson = [this] {
        WindowManager::CreateAndOpen(WindowIndex::TutorialNorwendBattleTopMenu);
        Start(AskAfterLesson());
    };
    if (TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendBattleTopMenu))
        return;
    // With the battle part done but not the whole, the player has no need to be asked again and
    // goes straight to the lesson.
    if (TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendBattleTopMenuPartBattle))
        return openLesson();
    // Set before the dialog opens, so that OnHidden can take the question away with the menu.
    isAskingForLesson_ = true;
    const auto answer = [=, this](CommonDialog::Result result, CommonDialog::ButtonType::Value pressed,
                                  CommonDialog& dialog) {
        // Cleared before anything else is opened: a new window may hide this menu, and OnHidden
        // would then force a dialog closed that isn't this one.
        isAskingForLesson_ = false;
        dialog.Close();
        if (result != CommonDialog::Result::Success)
            return;  // something took the question away: it comes again
        if (pressed == CommonDialog::ButtonType::OK) {
            NorwendBattleTutorialManager::Agree();
            return openLesson();
        }
        // A refusal ends both parts, so that neither the question nor the lesson comes at the next
        // opening.
        TutorialManager::SendTutorialEnd(UserFlagKey::IndexTutorialNorwendBattleTopMenuPartBattle);
        TutorialManager::SendTutorialEnd(UserFlagKey::IndexTutorialNorwendBattleTopMenu);
        // Passes false to skip the tutorial check, so this doesn't depend on the end just sent
        // being known already.
        CheckSetAssistant(false);
    };
    CommonDialogManager::OpenOkCancel(TextOf("DIC_KVB_MENU_DAILOG_OPEN_TUTORIAL"), {this, answer});
}
// At once, and not after his first battle, when he thinks of something else.
Routine NorwendBattleTopMenu::AskAfterLesson() {
    co_await WindowManager::UntilClosed(WindowIndex::TutorialNorwendBattleTopMenu);
    // The menu may have been closed during the lesson; the option window isn't opened without it.
    if (IsOpen())
        CheckSetAssistant(true);
}
// Whoever has never chosen how much help he wants is asked once.
void NorwendBattleTopMenu::CheckSetAssistant(bool isCheckTutorial) {
    // Keeps the option window from appearing together with the tutorial question or the lesson
    // when called from Open.
    if (isCheckTutorial && !TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendBattleTopMenu))
        return;
    if (!Config::GetGameConfig().NorwendBattleAssistant.value())
        NorwendBattleOptionMenu::OpenAt(NorwendBattleOptionMenu::OptionPanelTag::Assistant);
}
