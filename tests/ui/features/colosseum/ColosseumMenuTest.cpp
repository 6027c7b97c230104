/*
 * Drives the colosseum menus, the deck editor, the hub and the rankings against a pretend server.
 * A test opens a window, taps or presses something, lets time pass with Wait, sends the server's
 * answers by hand and then reads labels, open windows or what the client has sent. The handlers
 * registered in the first fixture write those requests into its fields, so a test sees the last
 * save, the profile asked for and how often something was requested. Decks reach the client only
 * as server messages, and the changes that players make to them come back through OnSave. The
 * second fixture brings its own opening hours and moves the clock instead.
 */
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "localworld/SampleInventory.h"
#include "masterdata/ColosseumPopMessageData.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/formation/BattleFormation.h"
#include "protocol/colosseum_team_struct.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_menumode.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_menu_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/new_colosseum_ranking_user_data_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/colosseum/UIColosseumDeckPages.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/colosseum/UIColosseumPopupMenuWindow.h"
#include "ui/features/colosseum/UIColosseumRankingList.h"
#include "ui/features/colosseum/UIColosseumTeamFormation.h"
#include "ui/features/colosseum/UIColosseumTeamFormationCell.h"
#include "ui/features/colosseum/UIColosseumTeamFormationCharacterList.h"
#include "ui/features/formation/UICharacterCellTeamFormation.h"
#include "ui/features/formation/UITeamFormationTab.h"
#include "ui/features/guild/UIGuildColosseumMenuWindow.h"
#include "ui/features/guild/UIGuildDuelDeck.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using MenuType = UIColosseumMenu::MenuType;

// Somebody with the characters of the sample world, and two decks.
class ColosseumMenuTest : public ServerGame {
protected:
    // The handlers are registered before the decks go out, so a request that the client sends in
    // reply is already recorded or answered.
    ColosseumMenuTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        server.sender.A2C_response_inventory(LocalWorld::SampleInventory());
        server.receiver.C2A_request_change_colosseum_team.Add(this, &ColosseumMenuTest::OnSave);
        server.receiver.C2A_request_colosseum_team_information.Add(this, &ColosseumMenuTest::OnAskDecks);
        server.receiver.C2A_request_new_colosseum_get_reward.Add(this, &ColosseumMenuTest::OnReward);
        server.receiver.C2A_request_field_player_information.Add(this, &ColosseumMenuTest::OnProfile);
        server.receiver.C2A_request_inventory.Add(this, &ColosseumMenuTest::OnAskThings);
        for (std::uint32_t id = 1; id <= 2; ++id) {
            colosseum_team_struct deck{id, "Deck", {}};
            // A deck has ten slots and only the first three are filled: slot 1 holds serial 1,
            // slot 2 serial 2, slot 3 serial 3. Serial 0 stands for an empty slot. Both decks hold
            // the same characters.
            for (std::uint32_t slot = 1; slot <= 10; ++slot)
                deck.slots.push_back({id, slot, slot <= 3 ? slot : 0});
            decks.push_back(deck);
        }
        ColosseumMenuModel::Get();  // hears of them
        // The second argument names the active deck by its id, not by its position in the list.
        server.sender.A2C_update_colosseum_team(10, 1, decks);
    }
    // Each save replaces the one before, so tests see only the latest. A test that wants to show
    // that nothing was sent has to clear saved first.
    void OnSave(std::uint32_t active, const std::vector<colosseum_team_struct>& teams) {
        savedActive = active;
        saved = teams;
    }
    void OnProfile(std::uint32_t account) { profile = account; }
    void OnAskDecks() { ++asked; }
    void OnReward() { ++rewards; }
    // Answers a request for the inventory with a single stack of 7. The flag is a bit mask with
    // just the stack bit set. ClassesGoByTheRating finds this 7 again in honorPointLabel.
    void OnAskThings() {
        constexpr std::uint64_t kDuelPoint = 14'000'000'004;
        inventory_struct things;
        things.flag = 1u << enum_inventory_type::stack;
        things.stackitem.stackitems = {{kDuelPoint, 7}};
        server.sender.A2C_response_inventory(things);
    }
    // Sets window and editor, which are empty until then. TapPlace, TapCharacter, Outsider and
    // Members all go through them, so a test has to call this first.
    void OpenEditor() {
        WindowManager::ShowCharacterWindow([](CharacterWindow& opened) {
            opened.IsColosseum = true;
            opened.ToggleToTeamFormation(false, 0);
        });
        Wait(0.8f);
        window = WindowManager::GetWindow<CharacterWindow>();
        editor = window->GetObject().FindBelow<UIColosseumTeamFormation>();
    }
    // Places count from 0, so index 4 is the deck's fifth slot.
    void TapPlace(std::size_t index) {
        Tap(editor->GetObject().FindAllBelow<UIColosseumTeamFormationCell>().at(index)->GetObject());
    }
    // Taps the first cell that matches and stops there. If no cell matches, the test is marked as
    // failed but runs on.
    void TapCharacter(std::uint32_t serial) {  // 0: the cell that takes somebody out
        for (auto* cell : window->GetObject().FindAllBelow<UICharacterCellTeamFormation>())
            if ((cell->characterInfo ? cell->characterInfo->Serial : 0) == serial)
                return Tap(cell->GetObject());
        ADD_FAILURE() << "nobody with " << serial;
    }
    // PlaceOf is negative for a character who isn't in the deck on view. When everybody is placed
    // this returns 0, which TapCharacter would take for the cell that takes somebody out.
    std::uint32_t Outsider() {  // the first one who could come
        for (auto* cell : window->GetObject().FindAllBelow<UICharacterCellTeamFormation>())
            if (cell->characterInfo && editor->PlaceOf(*cell->characterInfo) < 0)
                return cell->characterInfo->Serial;
        return 0;
    }
    // Reads the deck as the editor holds it, not as it was last saved. It is cut to the first five
    // places to keep the expected lists short.
    std::vector<std::uint32_t> Members() {
        std::vector<std::uint32_t> serials;
        for (const auto& slot : editor->SelectedTeam()->FormationSlots)
            serials.push_back(slot.Serial);
        serials.resize(5);
        return serials;
    }

    Ref<CharacterWindow> window;
    Ref<UIColosseumTeamFormation> editor;
    // decks is what the server tells the client, saved is what the client last sent back. Tests
    // may change decks and send them again.
    std::vector<colosseum_team_struct> decks, saved;
    // Both start at 0, which none of the decks or accounts in these tests has as its id, so 0
    // means that nothing has come yet.
    std::uint32_t savedActive = 0, profile = 0;
    int asked = 0;  // for the decks
    int rewards = 0;
};

TEST_F(ColosseumMenuTest, TwoTapsChangeADeck) {
    using Serials = std::vector<std::uint32_t>;
    OpenEditor();
    EXPECT_EQ(Members(), (Serials{1, 2, 3, 0, 0}));
    // Two places in a row swap what they hold: serial 1 goes from place 0 to place 4, and the
    // emptiness of place 4 comes back to place 0.
    TapPlace(0);
    TapPlace(4);  // where nobody is
    EXPECT_EQ(Members(), (Serials{0, 2, 3, 0, 1}));
    const std::uint32_t comes = Outsider();
    // Place first, then character: the newcomer fills the empty place 0.
    TapPlace(0);
    TapCharacter(comes);
    // Has to be asked again after the first newcomer is placed, or it would return the same
    // serial.
    const std::uint32_t another = Outsider();
    // The other order, character first and then place, works as well: serial 2 gives way at place
    // 1.
    TapCharacter(another);
    TapPlace(1);
    EXPECT_EQ(Members(), (Serials{comes, another, 3, 0, 1}));
    // The cell without a character, followed by place 2, takes serial 3 out and leaves a 0 there.
    TapCharacter(0);
    TapPlace(2);
    EXPECT_EQ(Members(), (Serials{comes, another, 0, 0, 1}));
    Press("UIColosseumTeamFormation.OnClickAutoSetTeam");
    EXPECT_TRUE(editor->SelectedTeam()->IsFull());
    Press("CharacterWindow.OnClickClose");
    Wait(0.5f);
    ASSERT_EQ(saved.size(), 2u);
    // The last of the ten slots is looked at because the sample deck left it empty. It shows that
    // the automatic choice fills the whole deck and not just the five places that Members returns.
    EXPECT_NE(saved[0].slots[9].serial, 0u);
    EXPECT_EQ(savedActive, 1u);
}

// Who empties a deck may look for others in peace.
TEST_F(ColosseumMenuTest, AnotherFilterSavesNothing) {
    OpenEditor();
    Press("UIColosseumTeamFormation.OnClickClearTeam");
    // Drops whatever emptying the deck may have sent, so that anything found in saved later can
    // only come from the new filter.
    saved.clear();
    InventoryFilterModel::Get().Character.RarityFilter = 1 << 2;
    // Builds the list anew under the changed filter. This must neither send a save, nor bring up a
    // message, nor put anybody into the emptied deck.
    window->lists->ResetCells();
    Wait(0.3f);
    EXPECT_TRUE(saved.empty());
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(editor->SelectedTeam()->IsAllEmpty());
}

TEST_F(ColosseumMenuTest, AnotherDeckLeavesTheListWhereItIs) {
    OpenEditor();
    auto* list =
        window->GetObject().FindBelow<UIColosseumTeamFormationCharacterList>()->GetObject().FindBelow<ScrollView>();
    // Scrolls to the very end, where a jump back to the top would show most clearly.
    list->SetDragAmount(0, 1, true);
    Tap(editor->GetObject().FindAllBelow<UITeamFormationTab>().at(1)->GetObject());
    // Plays the server's reply by sending back what OnSave recorded last. The list has to keep its
    // position through this update as well as through the change of tabs.
    server.sender.A2C_update_colosseum_team(10, savedActive, saved);
    Wait(0.3f);
    // Leaves a little room below 1 instead of asking for the exact end.
    EXPECT_GT(list->DragAmount().y, 0.9f);
}

// Whom the player has sold meanwhile.
TEST_F(ColosseumMenuTest, WhoHasGoneLeavesAnEmptyPlace) {
    UIColosseumMenu::OpenMenu(MenuType::Duel);
    Wait(0.5f);
    // The reference is kept while the decks are updated, so both checks look at the same cell:
    // first with a character, then without.
    const auto& place = *ui.FindAllBelow<UIColosseumTeamFormationCell>().at(0);
    EXPECT_TRUE(place.character->IsActive());
    // A serial that the player's inventory doesn't hold.
    decks[0].slots[0].serial = 99999;
    server.sender.A2C_update_colosseum_team(10, 1, decks);
    EXPECT_FALSE(place.character->IsActive());
    // Makes the client send its decks. The serial that is gone must leave as 0 and not as 99999,
    // while its neighbour in the next slot keeps serial 2.
    ColosseumMenuModel::Get().ActivateForOneFight(2);
    ASSERT_EQ(saved.size(), 2u);
    EXPECT_EQ(saved[0].slots[0].serial, 0u);
    EXPECT_EQ(saved[0].slots[1].serial, 2u);
}

TEST_F(ColosseumMenuTest, WhoCanComeHasTheMarkThatIsChosen) {
    using Mark = InventoryFilterModel::eIconDisp;
    OpenEditor();
    // Both marks are tried in turn, and each time the other icon has to be hidden, so an icon that
    // is simply left on fails in one of the rounds.
    for (const Mark mark : {Mark::Attribute, Mark::Role}) {
        InventoryFilterModel::Get().Character.IconDisp = mark;
        window->lists->ResetCells();
        Wait(0.3f);
        // Looked up again in each round, because the list has just been reset.
        const auto& cell = *window->GetObject().FindAllBelow<UICharacterCellTeamFormation>().at(1);
        EXPECT_EQ(cell.elementIcon->GetObject().IsActive(), mark == Mark::Attribute);
        EXPECT_EQ(cell.roleIcon->GetObject().IsActive(), mark == Mark::Role);
    }
}

TEST_F(ColosseumMenuTest, TheEditorCanBeRead) {
    OpenEditor();
    ExpectReadableAnywhere(window->GetObject(), "editor");
    // The log is checked as well, so an error that leaves no trace in the window still fails the
    // test.
    EXPECT_FALSE(log.Contains("[error]"));
}

TEST_F(ColosseumMenuTest, EveryMenuCanBeRead) {
    server.sender.A2C_response_colosseum_stamina({{1, 3, enum_colosseum_type::duel, 0}});
    for (const MenuType type : {MenuType::Colosseum, MenuType::Duel, MenuType::DuelEvent, MenuType::DuelChampion,
                                MenuType::DuelEvent2, MenuType::Guild}) {
        UIColosseumMenu::OpenMenu(type);
        Wait(0.5f);
        // Gives the ranking one row, so that its cells are checked too and not just an empty list.
        server.sender.A2C_response_new_colosseum_get_season_ranking(1, {{7, 1, 1, "Liv", 900, "Keepers"}},
                                                                    {1, 0, 0, "", 12, ""}, {}, {}, {});
        // The number of the menu type goes into the name, which tells from a failure which of the
        // six menus it was.
        ExpectReadableAnywhere(WindowManager::GetWindow(WindowIndex::ColosseumMenu)->GetObject(),
                               "menu " + std::to_string(static_cast<int>(type)));
    }
    EXPECT_FALSE(log.Contains("[error]"));
}

TEST_F(ColosseumMenuTest, EachOpeningShowsTheGroundOnce) {
    // The second round is the one that matters: if each opening added another ground without
    // removing the former, there would be two children by then.
    for (int openings = 0; openings < 2; ++openings) {
        UIColosseumMenu::OpenMenu(MenuType::Duel);
        Wait(0.8f);
        const auto& menu = WindowManager::GetWindow<UIColosseumMenu>()->GetObject();
        EXPECT_EQ(menu.FindDescendant("mapBtnMapNameLabel")->Get<Label>().text, "The Long Pier");
        EXPECT_EQ(menu.FindDescendant("mapBtnPrefabRootObj")->Children().size(), 1u);
    }
}

TEST_F(ColosseumMenuTest, WhoCantPayForAnotherFightStaysInTheMenu) {
    UIColosseumMenu::OpenMenu(MenuType::Colosseum);
    Wait(0.5f);
    ColosseumMenuModel::Get().RequestRecoveryColosseumStamina(enum_colosseum_type::colosseum);
    // No handler answers this request, so the test plays the server's refusals itself.
    server.sender.A2C_response_colosseum_recovery_stamina(enum_result_state::error_less_item);
    EXPECT_EQ(Told(), "You don't have enough stones.");
    // A lack of stones has a text of its own. For another refusal it is enough that something is
    // said, and after both the menu has to be still open.
    server.sender.A2C_response_colosseum_recovery_stamina(enum_result_state::error_invalid);
    EXPECT_NE(Told(), "");
    EXPECT_TRUE(IsOpen(WindowIndex::ColosseumMenu));
}

TEST_F(ColosseumMenuTest, NobodyIsTiredBeforeItIsKnown) {
    UIColosseumMenu::OpenMenu(MenuType::DuelEvent);  // whose deck is there at once
    Wait(0.5f);
    Press("UIColosseumMenu.OnClickVersusPersonStart");
    Wait(0.5f);
    // The press comes before any word about stamina. The client has to wait for it, and must not
    // take the unknown amount for none.
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    EXPECT_FALSE(IsOpen(WindowIndex::ColosseumStaminaShortageWindow));
    // Only now does the server say that nothing is left for this kind of duel. The waiting ends
    // and the window about the shortage opens without a second press.
    server.sender.A2C_response_colosseum_stamina({{1, 0, enum_colosseum_type::duel_event, 0}});
    server.sender.A2C_update_colosseum_team(10, 1, decks);
    Wait(0.5f);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_TRUE(IsOpen(WindowIndex::ColosseumStaminaShortageWindow));
}

// The hub asks for the seasons that give one, and so does the menu that it leads to.
TEST_F(ColosseumMenuTest, ARewardIsAskedForOnce) {
    UIColosseumMenu::OpenMenu(MenuType::Duel);
    Wait(0.5f);
    // The same answer comes twice, as it does when both the hub and the menu have asked. The
    // second one must not claim the reward again.
    for (int answer = 0; answer < 2; ++answer)
        server.sender.A2C_response_new_colosseum_reward_season_info({{.season_id = 2}});
    EXPECT_EQ(rewards, 1);
}

// In events the rating counts, and the rewards of a season go by the best one.
TEST_F(ColosseumMenuTest, ClassesGoByTheRating) {
    // Looks for the label only below the given window, so a label of the same name in another
    // window can't be taken for it.
    const auto text = [&](WindowIndex window, const char* name) {
        return WindowManager::GetWindow(window)->GetObject().FindDescendant(name)->Get<Label>().text.Get();
    };
    UIColosseumMenu::OpenMenu(MenuType::DuelEvent);
    Wait(0.5f);
    // Score and rating are far apart on purpose of the check: a score of 10 would not explain
    // Legend, the rating of 2100 does.
    server.sender.A2C_response_new_colosseum_open_season_info({{.season_id = 6, .score = 10, .matchingrate = 2100}});
    EXPECT_EQ(text(WindowIndex::ColosseumMenu, "classNameLabel"), "Legend");
    EXPECT_EQ(text(WindowIndex::ColosseumMenu, "pointNameLabel"), "Score");
    EXPECT_EQ(text(WindowIndex::ColosseumMenu, "honorPointLabel"), "7");
    UIColosseumMenu::OpenMenu(MenuType::Duel);
    Wait(0.5f);
    // The current rating is left at its default here, so Champion in the reward window can't come
    // from it.
    server.sender.A2C_response_new_colosseum_open_season_info(
        {{.season_id = 2, .score = 10, .highest_score = 20, .highest_matchingrate = 1600}});
    Press("UIColosseumMenu.OnClickRanking");
    Wait(0.5f);
    EXPECT_EQ(text(WindowIndex::ColosseumRankingReward, "rankNameLabel"), "Champion");
}

// The duel of champions wants 1000 points.
TEST_F(ColosseumMenuTest, WhoMayntEnterSeesTheRefusalAlone) {
    UIColosseumMenu::OpenMenu(MenuType::DuelChampion);
    Wait(0.5f);
    // A score of 10 is below the 1000 points, so there is a message but no description window
    // behind it.
    server.sender.A2C_response_new_colosseum_open_season_info({{.season_id = 9, .score = 10}});
    Wait(0.5f);
    EXPECT_NE(Told(), "");
    EXPECT_FALSE(IsOpen(WindowIndex::CommonDescriptionWindow));
    UIColosseumMenu::OpenMenu(MenuType::DuelChampion);
    Wait(0.5f);
    // The same steps with 1200 points turn out the other way round: no message, and the
    // description window opens.
    server.sender.A2C_response_new_colosseum_open_season_info({{.season_id = 9, .score = 1200}});
    Wait(0.5f);
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(IsOpen(WindowIndex::CommonDescriptionWindow));
}

TEST_F(ColosseumMenuTest, TheHubTellsWhatScoreIsMissing) {
    // Joins both states of the entry in one string: the balloon's text, and "open" if that label
    // is shown. An open entry must therefore have an empty balloon to give exactly "open". The hub
    // is closed at the end, so that the next call opens it anew and sees the changed score.
    const auto message = [&] {
        OpenWindow(WindowIndex::ColosseumPopupMenuWindow);
        auto& hub = *WindowManager::GetWindow<UIColosseumPopupMenuWindow>();
        auto& entry = hub.EntryOf(UIColosseumPopupEntry::DisplayType::DuelChampion);
        std::string text = entry.GetObject().FindDescendant("balloonMessage")->Get<Label>().text;
        if (entry.GetObject().FindDescendant("openLabel")->IsActive())
            text += "open";
        hub.Close();
        Wait(0.5f);
        return text;
    };
    EXPECT_EQ(message(), "From a Duel score of 1,000 on");
    // Written straight into the model, without a message from the server. The next opening of the
    // hub has to read it from there.
    ColosseumModel::Get().rankInfo.duel.score = 1200;
    EXPECT_EQ(message(), "open");
}

TEST_F(ColosseumMenuTest, TheHubLeadsToAMenu) {
    OpenWindow(WindowIndex::ColosseumPopupMenuWindow);
    ExpectReadableAnywhere(WindowManager::GetWindow(WindowIndex::ColosseumPopupMenuWindow)->GetObject(), "hub");
    Press("UIColosseumPopupEntry.OnClickEntry");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ColosseumMenu));
    // The hub gives way to the menu instead of staying open behind it.
    EXPECT_FALSE(IsOpen(WindowIndex::ColosseumPopupMenuWindow));
}

TEST_F(ColosseumMenuTest, WhoeverIsRefusedIsBackInTheHub) {
    // Being back takes three things: something was said, the hub is open and the menu is not.
    const auto isBack = [&] {
        EXPECT_NE(Told(), "");
        return IsOpen(WindowIndex::ColosseumPopupMenuWindow) && !IsOpen(WindowIndex::ColosseumMenu);
    };
    OpenWindow(WindowIndex::ColosseumPopupMenuWindow);
    Press("UIColosseumPopupMenuWindow.OnClickNorwendBattle");  // not open yet
    Wait(0.5f);
    EXPECT_TRUE(isBack());
    Press("UIColosseumPopupEntry.entries2");
    Wait(0.5f);
    // This refusal comes later than the one before. The menu opens first, because the score is
    // known only when the season's answer arrives, and then it has to make way for the hub.
    ASSERT_TRUE(IsOpen(WindowIndex::ColosseumMenu));
    server.sender.A2C_response_new_colosseum_open_season_info({{.season_id = 9, .score = 10}});
    Wait(0.5f);
    EXPECT_TRUE(isBack());
}

TEST_F(ColosseumMenuTest, TheDeckThatIsSeenFights) {
    OpenEditor();
    // The reverse of the swap in TwoTapsChangeADeck: with the empty place tapped first, serial 1
    // stays at place 0.
    TapPlace(4);  // where nobody is
    TapPlace(0);  // who stays
    EXPECT_EQ(Members()[0], 1u);
    TapPlace(4);
    Tap(editor->GetObject().FindAllBelow<UITeamFormationTab>().at(1)->GetObject());
    Press("CharacterWindow.OnClickClose");
    Wait(0.5f);
    // The tab that is in view when the editor closes decides which deck is active, here the second
    // one.
    EXPECT_EQ(savedActive, 2u);
    UIColosseumMenu::OpenMenu(MenuType::Duel);
    Wait(0.5f);
    const auto* pages = ui.FindBelow<ScrollPageController>();
    // Pages count from 0 while deck ids count from 1, so page 1 shows deck 2.
    EXPECT_EQ(pages->SelectedIndex(), 1);
    // Turning the page is enough to make the other deck active, and the server is told at once.
    Press("ScrollPageController.OnPrev");
    Wait(1);
    EXPECT_EQ(savedActive, 1u);
    server.sender.A2C_update_colosseum_team(10, 9, decks);  // of which there are two
    // No deck has the id 9. The client settles on its second deck and also tells the server, so
    // both sides agree again.
    EXPECT_EQ(savedActive, 2u);
    EXPECT_EQ(pages->SelectedIndex(), 1);
    auto afterFight = decks;  // against somebody whom nobody plays: it was broken off
    afterFight.push_back(decks[0]);
    afterFight.back().team_id = 6;
    // The active id 6 belongs to a copy of the first deck at the end of the list. The pages go
    // back to the first deck, and the copy gets no page of its own.
    server.sender.A2C_update_colosseum_team(10, 6, afterFight);
    EXPECT_EQ(pages->SelectedIndex(), 0);
    EXPECT_EQ(ui.FindAllBelow<UIColosseumDeckPage>().size(), 2u);
}

TEST_F(ColosseumMenuTest, AnEmptyPlaceLeadsWhereTheDeckIsChanged) {
    const auto leads = [&] {
        Wait(0.5f);
        // Place 4 is empty in both sample decks.
        Tap(ui.FindAllBelow<UIColosseumTeamFormationCell>().at(4)->GetObject());
        Wait(0.8f);
        return IsOpen(WindowIndex::CharacterWindow) && ui.FindBelow<UIColosseumTeamFormation>();
    };
    UIColosseumMenu::OpenMenu(MenuType::Duel);
    EXPECT_TRUE(leads());
    // Without this the character window of the first round would still be open, and the second
    // check would pass without the tap doing anything.
    WindowManager::CloseOpenWindows();
    Wait(0.5f);
    WindowManager::CreateAndOpen<UIGuildColosseumMenuWindow>(
        [](UIGuildColosseumMenuWindow& opened) { opened.initialize(2, 1, 0); });
    EXPECT_TRUE(leads());
}

TEST_F(ColosseumMenuTest, WhoeverLeavesTheLooksIsBackAtHisDuels) {
    for (const bool isPlayer : {true, false}) {
        UIColosseumMenu::OpenMenu(MenuType::DuelEvent);
        Wait(0.5f);
        Press("UIColosseumMenu.OnClickExteriorButton");
        Wait(1);
        ASSERT_TRUE(IsOpen(WindowIndex::GameMenu) && !IsOpen(WindowIndex::ColosseumMenu));
        // Both ways close the same window, but only the player's own button leads back to the
        // duels.
        if (isPlayer)
            Press("UIGameMenu.OnClickClose");
        else
            WindowManager::Close(WindowIndex::GameMenu);  // an event begins
        Wait(0.5f);
        EXPECT_EQ(IsOpen(WindowIndex::ColosseumMenu), isPlayer);
        EXPECT_FALSE(IsOpen(WindowIndex::GameMenu));
    }
    // The last round leaves the menu closed, yet its window can still be found and keeps the type
    // it was opened with.
    EXPECT_EQ(WindowManager::GetWindow<UIColosseumMenu>()->MenuTypeData, MenuType::DuelEvent);
}

TEST_F(ColosseumMenuTest, WhoeverGoesOnFromTheLooksIsNotLedBack) {
    UIColosseumMenu::OpenMenu(MenuType::DuelEvent);
    Wait(0.5f);
    Press("UIColosseumMenu.OnClickExteriorButton");
    Wait(1);
    // Once the player has moved on to another page, closing the game menu ends there and no longer
    // reopens the duels.
    Press("UINorwendExteriorEdit.OnClickOpenFacility");
    Wait(1);
    Press("UIGameMenu.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::ColosseumMenu) || IsOpen(WindowIndex::GameMenu));
}

TEST_F(ColosseumMenuTest, AfterTheLooksTheMenuLiesBelowTheDuelsAgain) {
    field_menu_struct mode;
    mode.mode = enum_menumode::type1;
    server.sender.A2C_update_menu(mode);
    // The game menu is opened first so that it lies beneath the duels. The visit to the looks uses
    // that same menu for a while, and afterwards it has to be back in its old place.
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
    Wait(0.5f);
    UIColosseumMenu::OpenMenu(MenuType::DuelEvent);
    Wait(0.5f);
    Press("UIColosseumMenu.OnClickExteriorButton");
    Wait(1);
    Press("UIGameMenu.OnClickClose");
    Wait(1);
    Press("UIColosseumMenu.OnClickCrossButton");
    Wait(0.5f);
    // Closing the duels uncovers the game menu, without the page for the looks that was open in
    // between.
    EXPECT_TRUE(IsOpen(WindowIndex::GameMenu) && !IsOpen(WindowIndex::NorwendExteriorEdit));
}

TEST_F(ColosseumMenuTest, WhereCostsAreLimitedADeckIsWholeInAnySeason) {
    OpenWindow(WindowIndex::GuildColosseumSettingWindow);
    auto& deck = *ui.FindBelow<UIGuildDuelDeck>();
    for (const bool isLimited : {false, true}) {
        // The same deck is set up twice and only the limit differs, so the limit alone decides
        // whether it counts as ready.
        deck.Setup(0, isLimited);
        EXPECT_EQ(deck.IsReady(), !isLimited);
    }
}

TEST_F(ColosseumMenuTest, ADeckOfBorrowedCharactersIsThereAtOnce) {
    // Reads the label anew at each call, since the menu is left and entered again between the two
    // checks.
    const auto cost = [&] { return ui.FindDescendant("costValueLabel")->Get<Label>().text.Get(); };
    UIColosseumMenu::OpenMenu(MenuType::DuelEvent);
    Wait(0.5f);
    // No decks were sent for this menu after it opened, so the cost must come from what the client
    // already has.
    EXPECT_NE(cost(), "0");
    Press("UIColosseumMenu.OnClickTeamEdit");
    Wait(0.8f);
    Press("UIColosseumTeamFormation.OnClickAutoSetTeam");
    Press("CharacterWindow.OnClickClose");
    Wait(1);
    EXPECT_TRUE(IsOpen(WindowIndex::ColosseumMenu));
    EXPECT_NE(cost(), "0");
}

TEST_F(ColosseumMenuTest, RankedPlayersShowTheirProfiles) {
    UIColosseumMenu::OpenMenu(MenuType::Duel);
    Wait(0.5f);
    server.sender.A2C_response_new_colosseum_get_season_ranking(2, {{7, 1, 1, "Liv", 900, "Keepers"}},
                                                                {1, 0, 0, "", 12, ""}, {}, {}, {});
    Wait(0.2f);
    Press("UIColosseumScoreCell.OnClickCell");
    Wait(0.5f);
    // The 7 is the first value of the ranking row above. It has to travel through the tapped cell
    // into the request for the profile.
    EXPECT_EQ(profile, 7u);
}

TEST_F(ColosseumMenuTest, TheRankingStaysWhereThePlayerHasLeftIt) {
    UIColosseumMenu::OpenMenu(MenuType::Duel);
    Wait(0.5f);
    std::vector<new_colosseum_ranking_user_data_struct> places;
    // Forty rows make the list long enough to scroll. Their accounts run from 101 to 140 and their
    // points fall from 899 to 860.
    for (std::uint32_t i = 1; i <= 40; ++i)
        places.push_back({i + 100, i, i, "Player " + std::to_string(i), 900 - i, ""});
    server.sender.A2C_response_new_colosseum_get_season_ranking(2, places, {1, 0, 0, "", 12, ""}, {}, {}, {});
    Wait(0.3f);
    // Goes up from one of the rows to find the list that holds them, because other scroll views
    // may be open as well.
    auto* list = ui.FindBelow<UIColosseumScoreCell>()->GetObject().FindAbove<ScrollView>();
    list->SetDragAmount(0, 0.5f, true);
    OpenWindow(WindowIndex::UserInformation);  // somebody's profile, in front of the menu
    EXPECT_FALSE(list->GetObject().IsActiveInHierarchy());
    WindowManager::Close(WindowIndex::UserInformation);
    Wait(0.5f);
    EXPECT_TRUE(list->GetObject().IsActiveInHierarchy());
    // The list was left at 0.5. Anything above 0.3 shows that it didn't return to the top, without
    // demanding the exact position.
    EXPECT_GT(list->DragAmount().y, 0.3f);
}

TEST_F(ColosseumMenuTest, ARankingIsOfOneSeason) {
    auto& model = ColosseumMenuModel::Get();
    model.RequestSeasonRanking(2);
    server.sender.A2C_response_new_colosseum_get_season_ranking(2, {{7, 1, 1, "Liv", 900, "Keepers"}},
                                                                {1, 0, 0, "", 12, ""}, {}, {}, {});
    EXPECT_EQ(model.AllRankingInventoryList.size(), 1u);
    // Asking for another season empties the list at once, before any answer, so the names of
    // season 2 never stand under season 6.
    model.RequestSeasonRanking(6);
    EXPECT_TRUE(model.AllRankingInventoryList.empty());
}

TEST_F(ColosseumMenuTest, WhatIsRefusedIsTakenBack) {
    auto& model = ColosseumMenuModel::Get();
    // A copy is changed, so the model learns of the new active deck only through UpdateTeamInfo.
    auto changed = *model.ColosseumFormationInfo;
    changed.UpdateActiveTeamId(2);
    model.UpdateTeamInfo(changed);
    server.sender.A2C_response_change_colosseum_team(0);
    EXPECT_EQ(asked, 0);
    // After a refusal the client's decks differ from the server's, so it asks for them again. The
    // 0 before it was a success and must not cause such a request.
    server.sender.A2C_response_change_colosseum_team(enum_result_state::error_invalid);
    EXPECT_EQ(asked, 1);
}

// On Wednesdays duels are open until two at night, and from Saturday until Monday all day.
class DuelHoursTest : public ServerGame {
protected:
    // A night that runs past midnight needs two rows, since a day ends at hour 24: Wednesday (3)
    // from 20 to 24 and Thursday (4) from 0 to 2. Saturday (6), Sunday (0) and Monday (1) are open
    // for all 24 hours. The season spans 2020 to 2099, so the test's clock falls within it.
    DuelHoursTest()
        : ServerGame(R"({"DuelOpenHourDefaultTable": [
            {"dayKind": 3, "duelOpenTimes": [{"startHour": 20, "endHour": 24}]},
            {"dayKind": 4, "duelOpenTimes": [{"startHour": 0, "endHour": 2}]},
            {"dayKind": 6, "duelOpenTimes": [{"startHour": 0, "endHour": 24}]},
            {"dayKind": 0, "duelOpenTimes": [{"startHour": 0, "endHour": 24}]},
            {"dayKind": 1, "duelOpenTimes": [{"startHour": 0, "endHour": 24}]}],
            "PartialData": {"NewDuelSeasonTable": {"2": {"seasonId": 2, "colosseumType": 2, "startYear": 2020,
            "startMonth": 1, "startDay": 1, "endYear": 2099, "endMonth": 12, "endDay": 31}}}})") {
        ui.Add<UIModelViewManager>();
    }
    // The hours are added to wherever the clock stands, so a second call in the same test goes on
    // from the first. The names of all visible labels are joined, and two labels shown at once
    // would therefore match neither expected name.
    std::string WhatIsSaidAfter(double hours) {
        clock.Advance(hours * 3600);
        UIColosseumMenu::OpenMenu(MenuType::Duel);
        Wait(0.5f);
        std::string names;
        for (const char* name : {"alwaysOpenLabel", "openLabel", "closeLabel"})
            names += ui.FindDescendant(name)->IsActive() ? name : "";
        return names;
    }
};

TEST_F(DuelHoursTest, WhatClosesAfterMidnightIsNotOpenDayAndNight) {
    EXPECT_EQ(WhatIsSaidAfter(15), "openLabel");  // Wednesday, a quarter past ten in Japan
    // Three days after Wednesday evening it is Saturday evening, within the days that are open
    // throughout. On Wednesday the two rows also join at midnight, but together they cover only
    // six hours.
    EXPECT_EQ(WhatIsSaidAfter(72), "alwaysOpenLabel");
}
