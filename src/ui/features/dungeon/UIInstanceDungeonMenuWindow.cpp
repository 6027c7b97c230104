/*
 * Runs the menu of a boss dungeon: the team saved for it, the check of that team against the
 * rules, and the ways into a room. The saved team lives in the model, and Deck reads it anew for
 * each use. ShowDeck redraws it and lets ShowRules switch the buttons for quick play and for a new
 * room. If there is no valid team, Show requests the player's formations, and the reply becomes
 * the team. The character window and the shop replace this menu and get a callback that opens it
 * again.
 */
#include "UIInstanceDungeonMenuWindow.h"

#include "UIInstanceDungeonEnemyListWindow.h"
#include "UIInstanceDungeonRoomListWindow.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/RegulationUtility.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UITeamCells.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIInstanceDungeonMenuWindow);

using namespace Norwend::Zoz;
using Norwend::Models::BattleFormationModel;

void UIInstanceDungeonMenuWindow::OnShown() {
    DungeonMenu::OnShown();
    Follow(Model::Get().OnSaveBattleFormationData, &Me::OnTeamSaved);
    Follow(BattleFormationModel::GetBattleFormationModel().OnReceiveInfo, &Me::OnReceiveBattleFormationInfo);
}
void UIInstanceDungeonMenuWindow::Show() {
    if (Data().bossIconData)
        bossIcon->SetupOnlyIcon(*Data().bossIconData);
    deckNameLabel->text = TextOf("DIC_INSTANCE_DUNGEON_MENU_DECK_NAME");
    bossNameLabel->text = Data().bossName.Str();
    regulationLabel->SetActive(Data().regulationCode != 0);
    ShowDeck();
    // What is there has been drawn already. The request is answered later, through
    // OnReceiveBattleFormationInfo, which draws the team again.
    if (const auto deck = Deck(); !deck || !deck->IsValid())
        BattleFormationModel::GetBattleFormationModel().RequestInfo();
}

// ---- The team

// Who has none for this dungeon yet takes the one that he walks with.
void UIInstanceDungeonMenuWindow::OnReceiveBattleFormationInfo(const Shared<Formation>& formation) {
    // Checked again here, because the signal can also come when a valid team is already saved, and
    // that one must not be overwritten.
    if (const auto deck = Deck(); formation && dungeonData && (!deck || !deck->IsValid()))
        SetupDeck(*formation);
}
void UIInstanceDungeonMenuWindow::SetupDeck(const Formation& formation) {
    const auto team = formation.GetActiveFormation();
    if (!team || !dungeonData)
        return;
    // Saved under the same dungeonId that Deck looks up, so ShowDeck finds it right away.
    Model::Get().SaveFormationData(Team(dungeonData->dungeonId, "", *team));
    ShowDeck();
}

void UIInstanceDungeonMenuWindow::ShowDeck() {
    ShowRules();
    if (const auto deck = Deck())
        formation->Show(*deck, Data().regulationCode);
    else
        formation->Clear();
}
// Only a team that keeps all rules gets in.
void UIInstanceDungeonMenuWindow::ShowRules() {
    const auto deck = Deck();
    // Without a team the check gets a null, and its result still decides about the buttons.
    const auto broken = RegulationUtility::GetUnsafeRegulationList(deck ? &*deck : nullptr, Data().regulationCode);
    std::string messages;
    // The line break goes in front of each message but the first, so two of them give two lines
    // with no empty one at the end.
    for (const auto category : broken)
        messages += (messages.empty() ? "" : "\n") + RegulationUtility::GetCategoryMsg(category);
    // Without a team the list of broken rules isn't shown, though it still counts for the buttons
    // below.
    unsafeLabel->text = deck ? messages : "";
    // A regulationCode of 0 means that there are no rules to keep, so the mark stays off even
    // though nothing is broken.
    safeSpriteObject->SetActive(broken.empty() && Data().regulationCode != 0);
    UIUtility::EnableButton(quickMuchButton, broken.empty());
    UIUtility::EnableButton(createRoomButton, broken.empty());
}

void UIInstanceDungeonMenuWindow::OnClickTeamEditButton() {
    const auto deck = Deck();
    if (!deck)
        return;
    Model::Get().BeginEditing(dungeonData->dungeonId, deck->Name);
    const auto formation = Shared<Formation>::Make(Model::PlayerPrefsFormationToBattleFormation(*deck));
    // This menu closes right below, so the callbacks hold the formation and the dungeon by value
    // and use nothing of the menu itself.
    WindowManager::ShowCharacterWindow([=, dungeon = dungeonData](CharacterWindow& window) {
        window.teams->ShowInstanceDungeonFormation(formation, dungeon->bossName.Str(), dungeon->regulationCode);
        // Opens a new menu by the dungeon's code when the character window closes.
        window.ActionOnClose = WayBack::To({&window, [dungeon] { OpenMenu(dungeon->code); }});
    });
    Close();
}

// ---- Into a room

void UIInstanceDungeonMenuWindow::Create(const std::string& name, const std::string& password) {
    if (const auto deck = Deck())
        Model::Get().RequestCreateInstanceDungeon(Data().code, name, password,
                                                  Config::GetGameConfig().InstanceDungeonAutoJoinParty.value(),
                                                  Model::PlayerPrefsFormationToStruct(*deck));
}
void UIInstanceDungeonMenuWindow::OnClickQuickButton() {
    if (dungeonData)
        AskForTicket({this, &Me::Join});
}
// Any room will do.
void UIInstanceDungeonMenuWindow::Join() {
    // The team is read here and not at the click, so one that was saved while the ticket window
    // was open is the one that goes in. Without a team nothing is sent.
    if (const auto deck = Deck())
        Model::Get().RequestJoinInstanceDungeon(Data().code, 0, "",
                                                Config::GetGameConfig().InstanceDungeonAutoJoinParty.value(),
                                                Model::PlayerPrefsFormationToStruct(*deck));
}

void UIInstanceDungeonMenuWindow::OnUpdateInstanceDungeonList(const Model::Rooms& rooms) {
    DungeonMenu::OnUpdateInstanceDungeonList(rooms);
    // The old countdown has to end first, or two of them would write to the same label and the
    // earlier one would unlock the button too soon.
    countdown_.Stop();
    countdown_ = Start(RefreshButtonCountdown(GameSettingsHelper::InstanceDungeonRoomListRefreshCountdown()));
}
// Keeps the refresh button locked for the given seconds and counts down on its label. With 3 the
// label shows 2, 1 and 0, a second each, and then the button comes on. With 0 or less the loop is
// skipped and the button stays on.
Routine UIInstanceDungeonMenuWindow::RefreshButtonCountdown(int seconds) {
    UIUtility::EnableButton(refreshButton, seconds <= 0);
    for (; seconds > 0; --seconds) {
        refreshButtonLabel->text = FormatText("{0} ({1})", TextOf("DIC_GUILD_UPDATE"), seconds - 1);
        co_await Seconds(1);
    }
    UIUtility::EnableButton(refreshButton, true);
    refreshButtonLabel->text = TextOf("DIC_GUILD_UPDATE");
}

// ---- Other windows

void UIInstanceDungeonMenuWindow::OnClickFilterButton() {
    using Window = UIInstanceDungeonRoomFilterWindow;
    WindowManager::CreateAndOpen<Window>({this, [this](Window& window) {
                                              // The filter window gets the handler of the refresh
                                              // button, so both lead to RefreshRooms.
                                              window.Setup({this, &Me::OnClickRefreshButton});
                                          }});
}
void UIInstanceDungeonMenuWindow::OnClickEnemyInfo() {
    using Window = UIInstanceDungeonEnemyListWindow;
    WindowManager::CreateAndOpen<Window>({this, [this](Window& window) { window.Setup(Data()); }});
}
void UIInstanceDungeonMenuWindow::OnClickPointShopButton() {
    constexpr std::uint32_t kDungeonPoints = 47;  // where it opens
    // The way back is tied to the window manager and holds a copy of the code, as this menu is
    // closed by the time it is needed.
    auto* manager = WindowManager::GetInstance().Get();
    UIShopWindow::OpenShopWindow(GameSettingsHelper::DungeonShopCode(), kDungeonPoints, {},
                                 {manager, [code = Data().code] { OpenMenu(code); }});
    Close();
}
