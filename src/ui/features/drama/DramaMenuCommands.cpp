/*
 * Opens windows, questions and whole features for a drama. OpenMenuWindow takes a word and its
 * values, tries its own cases and then the table of ways. Commands that wait for the player pause
 * the drama, and their callbacks set the scene to go on with before they end the pause. A window
 * keeps the number of the drama that opened it, so that closing it late doesn't disturb another
 * one. Other commands hand over to a model, manager or scene and let the drama run on.
 */
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "core/constants/UserFlagKey.h"
#include "core/constants/WindowTag.h"
#include "core/settings/Config.h"
#include "engine/Contains.h"
#include "field/managers/TowerManager.h"
#include "field/scene/AvatarScene.h"
#include "field/scene/FieldDramas.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldStories.h"
#include "field/scene/FieldWarps.h"
#include "masterdata/BossType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/story/StoryModel.h"
#include "protocol/norwendbattle_room_create_struct.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/boss/UIAreaBossMenu.h"
#include "ui/features/boss/UIDailyBossMenu.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/character/UICharacterJoinDetailWindow.h"
#include "ui/features/character/UICharacterMultiSelectWindow.h"
#include "ui/features/character/UICharacterTradeWindow.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/cooking/UICookingConfirmWindow.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/drama/UIDramaPart.h"
#include "ui/features/drama/UIDramaTalkBalloon.h"
#include "ui/features/dungeon/DungeonMenu.h"
#include "ui/features/event/UIEventInfoWindow.h"
#include "ui/features/guild/UIGuildWindow.h"
#include "ui/features/inventory/UIAdvancedInventoryWindow.h"
#include "ui/features/inventory/UIUseMultiTicketSelectionWindow.h"
#include "ui/features/inventory/UIUseTicketSelectionWindow.h"
#include "ui/features/lottery/UIBoxLotteryWindow.h"
#include "ui/features/map/UIExpandMap.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/norwend/interior/FacilityStage.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/norwendbattle/NorwendBattleOptionMenu.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/widgets/UIModelView.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/OnlyByPlayer.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

int DramaCommands::BeginWaiting() {
    // The pause begins before the window exists; otherwise Run could pass its wait while the
    // window is still being created.
    drama_.IsPause = true;
    return number_;
}
void DramaCommands::WaitForWindow(WindowBase& window, int waiting, const Callback<>& onClosed) {
    window.ActionOnClosed = {this, [=, this](WindowBase&) {
                                 // By now the pause may belong to another drama, so a window from
                                 // an earlier one must not end it.
                                 if (waiting != number_)
                                     return;
                                 // This comes before the pause ends, because Run reads chain_ as
                                 // soon as it may go on.
                                 onClosed();
                                 drama_.IsPause = false;
                             }};
}

// ---- Ways into features

namespace {

// What a drama says behind the word for a feature, or with its end.
struct Wish {
    // 0 where the text gives none. A way that can't do without the code says so with needsCode.
    std::uint32_t difficulty = 0, code = 0;
    std::vector<std::string> rest;  // all of it, with the code
};
struct Way {
    std::string_view key;  // with "_" at its end, a difficulty follows
    void (*open)(const Wish& wish);
    // Without a readable code, such a way is passed over as if the word hadn't matched.
    bool needsCode = false;
};

// To the pages that have made room for the talk. Whoever had none open is in the field again.
std::function<void()> WayBackFromLesson() {
    using Menu = UIColosseumMenu;
    // The pages and the menu's type are read before the lesson opens, as the lesson sets the same
    // menu to its tutorial type.
    const auto pages = FieldDramas::Interrupted();
    const auto menu = WindowManager::GetWindow<Menu>();
    // Without an open menu, the way back leads to the ordinary duels.
    const auto duels = menu ? menu->MenuTypeData : Menu::MenuType::Duel;
    // The menu is already showing a lesson. Its own way back is handed on, since a new one would
    // lead back into the tutorial and not to where the player came from.
    if (duels == Menu::MenuType::Tutorial && Contains(pages, WindowIndex::ColosseumMenu))
        return menu->BeforeLesson;
    // Pages and type are captured by value because the function is called long after this one has
    // returned. The two menus have openers of their own; the other pages are opened by their
    // index.
    return [pages, duels] {
        for (const auto page : pages)
            if (page == WindowIndex::GameMenu)
                WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
            else if (page == WindowIndex::ColosseumMenu)
                Menu::OpenMenu(duels);
            else
                WindowManager::CreateAndOpen(page);
    };
}
void OpenColosseumTutorial(const Wish&) {
    using Menu = UIColosseumMenu;
    WindowManager::Close({WindowIndex::UserInformationCharacter, WindowIndex::UserInformation,
                          WindowIndex::GuildColosseumMenuWindow, WindowIndex::GuildColosseumSettingWindow,
                          WindowIndex::ColosseumRankingReward, WindowIndex::ColosseumEventRankingWindow,
                          WindowIndex::ColosseumMapInfoWindow, WindowIndex::HelpWindow, WindowIndex::WebViewWindow});
    // The capture is evaluated before CreateAndOpen is called, so WayBackFromLesson still sees the
    // menu as it was. That call has to stay ahead of InitOpen, which is given the tutorial type.
    WindowManager::CreateAndOpen<Menu>([back = WayBackFromLesson()](Menu& lesson) {
        lesson.BeforeLesson = back;
        lesson.InitOpen(Menu::MenuType::Tutorial);
    });
}
void OpenDuels(const Wish&) {
    UIColosseumMenu::OpenMenu(UIColosseumMenu::MenuType::Duel);
}
void OpenDuelTutorial(const Wish&) {
    UITutorialControl::RequestColosseumTutorial(UITutorialControl::Duel);
}
void OpenFavorites(const Wish&) {
    UICharacterMultiSelectWindow::ShowFavorites();
}
void OpenDismantling(const Wish&) {
    UIAdvancedInventoryWindow::OpenDismantling();
}
void OpenExSynthesis(const Wish&) {
    WindowManager::CreateAndOpen(WindowIndex::ExEquipmentSynthesisWindow);
}
void OpenExPieceSynthesis(const Wish&) {
    WindowManager::CreateAndOpen(WindowIndex::ExPieceSynthesisWindow);
}
// The type is a template argument so that each kind of boss gives a plain function that fits
// Way::open.
template <NorwendData::BossType type>
void OpenBoss(const Wish& wish) {
    UIDailyBossMenu::OpenFor(type, static_cast<NorwendData::BossDifficulty>(wish.difficulty), wish.code);
}
// Where the word has no difficulty at its end, it follows the code. The last number tells how many may take it up.
void OpenBossChallenge(const Wish& wish) {
    const auto number = [&](std::size_t place) {
        // A value that is missing or can't be read counts as 0.
        return place < wish.rest.size() ? ParseNumber<std::uint32_t>(wish.rest[place]).value_or(0) : 0;
    };
    // In "bosschallenge_hard$12$4" the word gives difficulty 3, 12 is the code and the last number
    // stands at place 1. In "bosschallenge$12$3$4" the difficulty is at place 1, which moves the
    // last number to place 2.
    const std::uint32_t difficulty = wish.difficulty ? wish.difficulty : number(1);
    UIDailyBossMenu::OpenFor(NorwendData::BossType::BossChallenge, static_cast<NorwendData::BossDifficulty>(difficulty),
                             wish.code, number(wish.difficulty ? 1 : 2));
}
void OpenAreaBoss(const Wish& wish) {
    UIAreaBossMenu::OpenFor(wish.code);
}
void OpenEvent(const Wish& wish) {
    UIEventInfoWindow::OpenFor(wish.code);
}
void OpenBoxLottery(const Wish& wish) {
    UIBoxLotteryWindow::OpenFor(wish.code);
}
void OpenKitchen(const Wish&) {
    UICookingConfirmWindow::OpenKitchen();
}
void OpenGuildSearch(const Wish&) {  // over the menu, to which the player comes back
    // The guild window is made in the callback that is given to the menu's main window, not right
    // here.
    const auto search = [](WindowBase&) {
        WindowManager::CreateAndOpen<UIGuildWindow>([](UIGuildWindow& window) { window.ToggleToSearch(); });
    };
    WindowManager::ShowGameMenu([search](UIGameMenu& menu) { menu.OpenMainWindow({&menu, search}); });
}

// Searched from the top, and the first way that fits is taken. Keys without "_" at the end have to
// match as a whole, so "duel" doesn't catch "duel_tutorial", and "bosschallenge" can stand beside
// "bosschallenge_".
constexpr Way kWays[] = {{"dailyboss_", &OpenBoss<NorwendData::BossType::Daily>},
                         {"weeklyboss_", &OpenBoss<NorwendData::BossType::Weekly>},
                         {"legendaryboss_", &OpenBoss<NorwendData::BossType::Legendary>, true},
                         {"bosschallenge_", &OpenBossChallenge, true},
                         {"bosschallenge", &OpenBossChallenge, true},
                         {"areaboss", &OpenAreaBoss, true},
                         {"event_info", &OpenEvent, true},
                         {"box_lottery", &OpenBoxLottery, true},
                         {"cooking", &OpenKitchen},
                         {"exequipment_synthesis", &OpenExSynthesis},
                         {"exequipment_piece_synthesis", &OpenExPieceSynthesis},
                         {"dismantle_equipment", &OpenDismantling},
                         {"colosseum_tutorial", &OpenColosseumTutorial},
                         {"duel", &OpenDuels},
                         {"duel_tutorial", &OpenDuelTutorial},
                         {"hero_tap_favorite", &OpenFavorites},
                         {"guild_search", &OpenGuildSearch}};

// The place in the list becomes the number that is cast to BossDifficulty: "easy" is 1, "hard" 3
// and "dynast" 6. Changing the order would change the difficulty that a text opens.
constexpr std::string_view kDifficulties[] = {"easy", "normal", "hard", "veryhard", "hell", "dynast"};  // from 1 on

// The difficulty that the word ends with, 0 where none belongs there; nothing for another word.
std::optional<std::uint32_t> Match(const Way& way, std::string_view key) {
    // A match without a difficulty is an optional that holds 0, which isn't the same as an empty
    // one. Callers have to test the optional and not its number.
    if (!way.key.ends_with('_'))
        return key == way.key ? std::optional(0u) : std::nullopt;
    if (!key.starts_with(way.key))
        return {};
    // For "dailyboss_hard" the rest is "hard", at place 2, which gives 3. An ending that isn't in
    // the list, or none at all, is no match.
    const auto* found = std::find(std::begin(kDifficulties), std::end(kDifficulties), key.substr(way.key.size()));
    return found == std::end(kDifficulties)
               ? std::nullopt
               : std::optional(static_cast<std::uint32_t>(found - std::begin(kDifficulties) + 1));
}

}  // namespace

void DramaCommands::OpenMenuWindow(const Arguments& arguments) {
    if (arguments.empty())
        return;
    const std::string& key = arguments[0];
    const Arguments rest(arguments.begin() + 1, arguments.end());
    // Empty if the first value is missing or isn't a number. A case below that needs it is then
    // passed over, and since the table doesn't hold those words either, nothing opens.
    const auto code = rest.empty() ? std::nullopt : ParseNumber<std::uint32_t>(rest[0]);
    if (key == "web_view")
        return OpenPage(rest);
    if (key == "ticket")
        return OpenTickets(rest);
    if (key == "multi_ticket")
        return OpenMultiTickets(rest);
    if (key == "shop" && code) {
        // A category counts if exactly two values are given; otherwise it is 0.
        const auto category = rest.size() == 2 ? ParseNumber<std::uint32_t>(rest[1]) : std::nullopt;
        return UIShopWindow::OpenShopWindow(*code, category.value_or(0));
    }
    if ((key == "instance_dungeon" || key == "instance_light_dungeon") && code)
        return DungeonMenu::OpenMenu(*code);
    if (key == "chara_trade" && code)
        return UICharacterTradeWindow::Show(*code);
    if (key == "team_flag" && rest.size() == 1 && code) {
        // The teams are fetched here and captured, so the window shows those that were there when
        // the command ran.
        const auto teams = BattleFormationModel::GetBattleFormationModel().BattleFormationInfo;
        const auto show = [teams, regulation = *code](CharacterWindow& window) {
            window.teams->ShowRegulationTeamFormation(teams, regulation, UITeamFormation::EntoryStatus::TeamFlag, 0, 0,
                                                      TextOf("DIC_FORMATION_TEAM_FLAG"));
        };
        // Without teams no window opens, but the word has been dealt with and doesn't go on to the
        // other cases.
        if (teams)
            WindowManager::ShowCharacterWindow(show);
        return;
    }
    if (key == "colosseum_npc" && code) {
        // The colosseum manager may not exist, and the window is shown either way.
        if (const auto match = ColosseumManager::GetInstance())
            match->IDAndFlag->Refresh();
        WindowManager::ShowCharacterWindow([id = *code](CharacterWindow& window) {
            window.teams->SetupNpcColosseumFormation(id);
            window.ToggleToTeamFormation(false, 0);
        });
        return FieldManager::ForceSelfMoveStop(false);
    }
    if (key == "tower" && code)
        return TowerManager::OpenTowerMenu(*code);
    // "tower_select" passes 0 even if a code follows, while "event_tower_select" passes its code,
    // or 0 without one. Both end here, whether or not there is a manager.
    if (const auto towers = TowerManager::GetInstance(); key == "tower_select" || key == "event_tower_select") {
        if (towers)
            towers->RequestOpenTowerSelectWindow(key == "tower_select" ? 0 : code.value_or(0));
        return;
    }
    // The test is for the optional, as a difficulty of 0 is a match too. With needsCode set, a
    // missing code sends the search on to the next way.
    for (const Way& way : kWays)
        if (const auto difficulty = Match(way, key); difficulty && (code || !way.needsCode))
            return way.open({*difficulty, code.value_or(0), rest});
}

void DramaCommands::OpenPage(const Arguments& arguments) {
    if (arguments.empty())
        return;
    // BeginWaiting runs as the capture is made, so the drama is paused before the page is asked
    // for. No onClosed is given: closing the page just lets the drama go on.
    const auto wait = [this, waiting = BeginWaiting()](UIWebViewWindow& window) { WaitForWindow(window, waiting); };
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebView::UrlType::None, arguments[0], true), {this, wait});
}

void DramaCommands::OpenTickets(const Arguments& arguments) {
    // Five values are needed: the area, a text for the window, the hour, and the scenes for a true
    // and a false result. The hour is read only where the area could be, so testing it covers
    // both.
    const auto area = arguments.size() == 5 ? ParseNumber<std::uint32_t>(arguments[0]) : std::nullopt;
    const auto hour = area ? ParseNumber<std::int32_t>(arguments[2]) : std::nullopt;
    if (!hour)
        return;
    // Result is asked when the window closes. With "7$x$3$100$200" the drama goes on with scene
    // 100 if it is true and with 200 if not.
    OpenAndWait<UIUseTicketSelectionWindow>(
        [=](UIUseTicketSelectionWindow& window) { window.SetUp(*area, *hour, arguments[1]); },
        [=, this](const UIUseTicketSelectionWindow& window) { ChainTo(arguments[window.Result() ? 3 : 4]); });
}

void DramaCommands::OpenMultiTickets(const Arguments& arguments) {
    // Two values are needed: the area, and the scene to go on with if the player cancels.
    const auto area = arguments.size() == 2 ? ParseNumber<std::uint32_t>(arguments[0]) : std::nullopt;
    if (!area)
        return;
    drama_.isSkipping_ = false;
    // Cancelling only sets the chain; the pause ends when the window closes. The number is
    // compared because the drama may have been replaced while the window was open.
    const Callback<> cancel(this, [=, this, waiting = number_] {
        if (waiting == number_)
            ChainTo(arguments[1]);
    });
    // Choosing tickets asks for the move to the area and sets no chain, so scene and move don't
    // compete.
    const auto setUp = [=, this](UIUseMultiTicketSelectionWindow& window) {
        window.SetUp(*area, {this, [area](const auto& items) { FieldWarps::RequestAreaMoveWithCost(*area, {items}); }},
                     cancel);
    };
    // Nothing is left to do on closing, as the chain has been set by then if the player cancelled.
    OpenAndWait<UIUseMultiTicketSelectionWindow>(setUp, [](const WindowBase&) {});
}

// ---- Questions

void DramaCommands::AskYesNo(const Arguments& arguments, bool leavesDungeon) {
    // The question, the scene for yes and the scene for no. With another number of arguments the
    // drama isn't even paused and goes on without asking.
    if (arguments.size() != 3)
        return;
    drama_.IsPause = true;
    // The scene is 1 for yes and 2 for no, as place 0 holds the question. The chain is set before
    // the pause ends, since Run reads it right after its wait.
    const auto answer = [this, arguments](std::size_t scene) {
        ChainTo(arguments[scene]);
        drama_.IsPause = false;
    };
    const Callback<> yes(this, [=] {
        // The exit is requested before the answer lets the drama go on.
        if (leavesDungeon)
            InstanceDungeonModel::Get().RequestInstanceDungeonExit();
        answer(1);
    });
    const Callback<> no(this, [=] { answer(2); });
    // Puts the same question again, but only while the scene that asked it is still running. Each
    // new question keeps the walk anew.
    const Callback<> again(this, [=, this, walk = drama_.walk_] {
        if (walk == drama_.walk_)
            AskYesNo(arguments, leavesDungeon);
    });
    CommonDialogManager::OpenYesNo(arguments[0], OnlyByPlayer(yes, no, again));
}
void DramaCommands::Confirm(const Arguments& arguments) {
    AskYesNo(arguments, false);
}
void DramaCommands::ConfirmDungeonExit(const Arguments& arguments) {
    AskYesNo(arguments, true);
}

// ---- The field's menu and map

void DramaCommands::HideMenu(const Arguments& arguments) {
    const auto hide = arguments.empty() ? std::nullopt : ParseNumber<std::int32_t>(arguments[0]);
    const auto field = FieldScene::GetInstance();
    // Without a readable number or outside the field, the menu stays as it is. Any number but 0
    // means to hide it.
    if (!hide || !field)
        return;
    if (field->IsBattleScene()) {
        *hide ? WindowManager::Close(WindowIndex::BattleMain) : WindowManager::Open(WindowIndex::BattleMain);
    } else if (field->IsAreaScene() && *hide) {
        // Hiding closes whatever carries the field's tag, and a dialog that may be open. Showing
        // brings back the field menu alone, not the other windows that were closed with it.
        WindowManager::Close(WindowTag::Field);
        CommonDialogManager::ForceClose();
    } else if (field->IsAreaScene()) {
        WindowManager::Open(WindowIndex::FieldMenu);
    }
}

void DramaCommands::ShowFacilityModel(const Arguments& arguments) {
    const auto editor = WindowManager::GetWindow<UINorwendFacilityEdit>();
    // Only the exact texts "0" and "1" have an effect. The tests go from left to right, so editor
    // and view are checked before they are used.
    if (!arguments.empty() && editor && editor->stage->View() && (arguments[0] == "0" || arguments[0] == "1"))
        editor->stage->View()->ModelRoot->SetActive(arguments[0] == "1");
}

void DramaCommands::OpenWorldMap(const Arguments&) {
    UIExpandMap::OpenWorldMap();
    FieldManager::ForceSelfMoveStop(true);
}

// ---- Somebody joins the player

void DramaCommands::PlayNpcJoin(const Arguments& arguments) {
    const auto code = arguments.empty() ? std::nullopt : ParseNumber<std::uint64_t>(arguments[0]);
    if (!code)
        return;
    // Clears the stage for the window. The callback below switches the UI area on again; if
    // another drama comes first, that callback doesn't run and BeginAnother does it.
    drama_.HideCharacters();
    drama_.talkBalloon->Close();
    drama_.objUIArea->SetActive(false);
    const auto setUp = [character = *code](UICharacterJoinDetailWindow& window) {
        // A character without a row is shown with gender 0.
        const auto row = CharacterTableHelper::GetCharacterData(character);
        window.SetUpCharacter(character, row ? static_cast<std::uint32_t>(row->gender) : 0, true, true, false, nullptr,
                              true, TalkKind::CharacterJoin);
    };
    // WaitForWindow runs this before it ends the pause, so the UI area is back before the drama
    // goes on. No scene is chained.
    OpenAndWait<UICharacterJoinDetailWindow>(setUp, [this](const WindowBase&) {
        WindowManager::Delete(WindowIndex::CharacterJoinDetailWindow);
        drama_.objUIArea->SetActive(true);
        drama_.UpdateAutoButtonStatus();
    });
}

void DramaCommands::PlayStoryNpcJoin(const Arguments& arguments) {
    const auto character = arguments.empty() ? std::nullopt : ParseNumber<std::uint64_t>(arguments[0]);
    // The story is optional. If it is missing or can't be read, it is looked up below by the
    // character who joins.
    auto story = arguments.size() >= 2 ? ParseNumber<std::uint32_t>(arguments[1]) : std::nullopt;
    if (!character)
        return;
    if (!story) {
        const auto row = CharacterStoryTableHelper::GetCharacterStoryByJoinCharacter(*character);
        // 0 stands for a character whom no story brings in, and it is passed to the test below
        // like any other code.
        story = row ? static_cast<std::uint32_t>(row->code) : 0;
    }
    // While the story's battle isn't complete, nobody is shown and the drama isn't paused.
    // PlayNpcJoin gets all the arguments but reads just the first.
    if (StoryModel::IsBattleComplete(*story))
        PlayNpcJoin(arguments);
}

// ---- Scenes of their own

void DramaCommands::GoToAvatarSetup(const Arguments&) {
    // Outside the field nothing opens, and the instance isn't touched.
    if (FieldScene::isValid())
        FieldScene::GetInstance()->Avatars->SettingAvatarCustomScene(AvatarSetupBlockManager::SelectMode::Initial);
}
void DramaCommands::GoToAvatarItemPurchase(const Arguments&) {
    // The same scene as for GoToAvatarSetup, but opened with the mode for a makeover.
    if (FieldScene::isValid())
        FieldScene::GetInstance()->Avatars->SettingAvatarCustomScene(AvatarSetupBlockManager::SelectMode::Makeover);
}
void DramaCommands::StartTutorial(const Arguments& arguments) {
    const auto code = arguments.empty() ? std::nullopt : ParseNumber<std::uint32_t>(arguments[0]);
    // Both the field and a readable code are needed; otherwise the drama goes on without a
    // tutorial.
    if (const auto field = FieldScene::GetInstance(); field && code)
        field->Stories->OnRecvTutorialStart(*code);
}

// ---- Battles between Norwends

void DramaCommands::OpenNorwendBattle(const Arguments&) {
    NorwendBattleModel::Get().OpenNorwendBattleTopMenu();
}
void DramaCommands::PracticeNorwendBattle(const Arguments&) {
    auto& battles = NorwendBattleModel::Get();
    // The practice room is for players who have finished this part of the tutorial; the others get
    // the top menu.
    if (TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendBattleTopMenuPartBattle))
        battles.CreateTutorialRoom();
    else
        battles.OpenNorwendBattleTopMenu();
}
void DramaCommands::EquipNorwendBattle(const Arguments&) {
    // The equipment window follows the top menu only for those who have finished the menu's
    // tutorial. For the others the callback is empty and the menu opens alone.
    const bool knowsMenu = TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendBattleTopMenu);
    NorwendBattleModel::Get().OpenNorwendBattleTopMenu(
        knowsMenu ? Callback<>(&NorwendBattleModel::RequestOpenNorwendBattleEquipLoadWindow) : nullptr);
}
void DramaCommands::OpenNorwendBattleAssistant(const Arguments&) {
    NorwendBattleOptionMenu::OpenAt(NorwendBattleOptionMenu::OptionPanelTag::Assistant);
}
void DramaCommands::StartNorwendBattle(const Arguments& arguments) {
    const auto code = arguments.empty() ? std::nullopt : ParseNumber<std::uint32_t>(arguments[0]);
    // A code that can't be read and one without a game both end up as null, so the single test
    // below covers them before game is dereferenced.
    const auto game = code ? NorwendBattleTableHelper::GetNorwendBattleGameData(*code) : nullptr;
    if (!game)
        return;
    Norwend::Network::mission_protocol::norwendbattle_room_create_struct room;
    // The size of the room comes from the game's row; the text gives only the code.
    room.maxmember = game->maxPlayer;
    room.gamecode = *code;
    room.optionvalue.assign(4, 0);
    NorwendBattleModel::Get().RequestCreateRoom(room);
}
