/*
 * Tests the large character window: its lists and their order, search by name, tabs, favourites,
 * other players' characters and the way to the collection and back. The fixture fills the sample
 * world's inventory and opens the window on the stats tab, so a test begins with it on show. Tests
 * press its buttons or call its lists directly, let some time pass and then read the cells.
 * Sorting, filters, settings and the form of the list live outside the window, so several tests
 * close and reopen it to see what is kept, and put the form back at their end.
 */
#include "core/settings/Config.h"
#include "devtools/GalleryWorld.h"
#include "engine/InputField.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumFormation.h"
#include "models/formation/BattleFormation.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/CharacterSorting.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_result_state.h"
#include "tests/ServerGame.h"
#include "ui/features/character/CharacterSortButton.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/CharacterWindowView.h"
#include "ui/features/character/UINameFilterWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIModelViewManager.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::CharacterLibraryManager;

class CharacterWindowTest : public ServerGame {
protected:
    using Serials = std::vector<std::uint32_t>;

    // The order matters: the inventory is filled and the library manager set and initialized
    // before the window is opened, and opening comes last. GetInstance can be used here because
    // SetInstance has just been called.
    CharacterWindowTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        GalleryWorld::GiveSomeOfAll();
        CharacterLibraryManager::SetInstance(Shared<CharacterLibraryManager>::Make());
        CharacterLibraryManager::GetInstance()->InitializeManager();
        server.receiver.C2A_request_change_character_favorite.Add(this, &CharacterWindowTest::OnFavorite);
        OpenOn(&CharacterWindow::ToggleToStatsTab);
    }
    // Opens the window on a tab, given as a pointer to one of its methods, and waits until it has
    // come up. The member is fetched anew each time, so that a test which closes and reopens goes
    // on with the window on show.
    void OpenOn(void (CharacterWindow::*tab)()) {
        WindowManager::ShowCharacterWindow([tab](CharacterWindow& opened) { (opened.*tab)(); });
        Wait(0.6f);
        window = WindowManager::GetWindow<CharacterWindow>();
    }
    std::vector<UICharacterCellBase*> Cells() { return window->GetObject().FindAllBelow<UICharacterCellBase>(); }
    // Reads the cells that exist now. In a scrolled list these are the ones around the view and
    // not the whole inventory, so two results can differ just because the list has moved.
    Serials Listed() {
        Serials serials;
        for (const auto* cell : Cells())
            serials.push_back(cell->characterInfo->Serial);
        return serials;
    }
    std::string ShownName() { return NamedLabel("characterNameLabel"); }
    std::string NamedLabel(const std::string& name) {
        return window->GetObject().FindDescendant(name)->Get<Label>().text;
    }
    // Goes through the window for names, as the player does in the narrow list. The large list and
    // the team tab have a field of their own, for which tests call Enter directly.
    void Search(const std::string& name) {
        Press("CharacterWindowLists.OnClickSearchNameButton");
        Wait(0.6f);
        Enter(name, *WindowManager::GetWindow<UINameFilterWindow>()->nameInputField);
    }
    void Enter(const std::string& name, InputField& field) {
        // Setting the text alone doesn't search. Submit does, and the wait gives the list time to
        // be made anew.
        field.SetValue(name);
        field.Submit();
        Wait(0.6f);
    }
    // Just takes note of the request. The tests send the answer themselves and so decide whether
    // it is refused.
    void OnFavorite(std::uint32_t serial, std::uint32_t mode) { favorites.push_back({serial, mode}); }

    Ref<CharacterWindow> window;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> favorites;
};

// So few are seen at a glance, and need no order or filter. But who has come to the large list has to find back.
TEST_F(CharacterWindowTest, AFewLeaveTheLargeList) {
    auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    std::vector<std::uint32_t> others;
    // The serials are collected first, because erasing from the dictionary while walking through
    // it could break the loop. Two characters are left.
    for (const auto& [serial, character] : owned)
        others.push_back(serial);
    for (std::size_t i = 2; i < others.size(); ++i)
        owned.Erase(others[i]);
    window->lists->ToggleToCharacterListView();
    Wait(0.5f);
    EXPECT_TRUE(window->lists->IsListView());
    // The button must still lead back to the narrow list with just two characters left.
    Press("CharacterWindowLists.SwitchDisplayMode");
    EXPECT_FALSE(window->lists->IsListView());
}

TEST_F(CharacterWindowTest, ATapShowsSomebodyElse) {
    const auto cells = Cells();
    ASSERT_GT(cells.size(), 2u);
    // Before any tap the first cell is the chosen one.
    EXPECT_EQ(window->lists->ActiveCharacter(), cells[0]->characterInfo);
    const std::string first = ShownName();
    Tap(cells[1]->GetObject());
    EXPECT_EQ(window->lists->ActiveCharacter(), cells[1]->characterInfo);
    EXPECT_NE(ShownName(), first);
    EXPECT_TRUE(cells[1]->toggle->IsOn());
    EXPECT_FALSE(cells[0]->toggle->IsOn());
    // The avatar isn't there at once, so it gets a second to load.
    Wait(1);
    EXPECT_TRUE(window->view->IsAvatarLoaded());
}

TEST_F(CharacterWindowTest, ItShowsSomebodyAlsoWhenItOpensWhileItCloses) {
    ASSERT_TRUE(window->view->ModelRoot());
    // No wait between closing and opening, so the window is asked for while it is still on its way
    // out. The root of its model has to be there afterwards all the same.
    window->Close();
    OpenOn(&CharacterWindow::ToggleToStatsTab);
    EXPECT_TRUE(window->view->ModelRoot());
}

TEST_F(CharacterWindowTest, TheFormOfTheListIsRemembered) {
    const std::size_t beside = Cells().size();
    Press("CharacterWindowLists.listViewToggle");
    Wait(0.2f);
    // The large list shows more at a time than the narrow one beside the character, and has cells
    // of another type.
    EXPECT_GT(Cells().size(), beside);
    EXPECT_TRUE(dynamic_cast<UICharacterCellLarge*>(Cells()[0]));
    const auto chosen = window->lists->ActiveCharacter();
    Press("CharacterWindow.OnClickClose");
    Wait(0.6f);
    // Opened on another tab than before: the form of the list and the chosen character are kept,
    // while the tab is the one asked for.
    OpenOn(&CharacterWindow::ToggleToSkillInfoTab);
    EXPECT_TRUE(window->lists->IsListView());
    EXPECT_EQ(window->lists->ActiveCharacter(), chosen);
    EXPECT_EQ(window->CurrentTab(), CharacterWindow::Tab::Skill);
    Press("CharacterWindowLists.singleViewToggle");
    EXPECT_FALSE(window->lists->IsListView());
}

// Before the player has chosen any order.
TEST_F(CharacterWindowTest, TheStrongestOnesAreRecommended) {
    // The expected order is taken from the sorting itself, so the test holds whatever the sample
    // world contains.
    const auto& all = CharacterSorting::SortedCharacterInventoryInfoDic(InventorySortKey::DefaultDesc, true);
    EXPECT_EQ(window->lists->GetSortKey(), InventorySortKey::DefaultDesc);
    EXPECT_EQ(Listed().front(), all.front()->Serial);
}

TEST_F(CharacterWindowTest, AnotherOrderBeginsWithAnotherOne) {
    auto& sorting = *window->GetObject().FindBelow<CharacterSortButton>();
    sorting.SetSortKey(CharacterSortButton::InventorySortKey::NameDesc);
    // The key is set on the button from outside, so the list has to be told to lay out its cells
    // again.
    window->lists->ResetCells();
    Wait(0.2f);
    const auto falling = Listed();
    Call("CharacterWindowLists.OnChangeSortOrder");
    Wait(0.2f);
    EXPECT_NE(Listed(), falling);
    // Turning the order round also moves the choice to whoever comes first now, instead of keeping
    // the one before.
    EXPECT_EQ(window->lists->ActiveSerial(), Listed().front());
}

// However a list changes, it shows whom the player has chosen, and who is new.
TEST_F(CharacterWindowTest, AListThatIsMadeAnewStaysWithTheChosenOne) {
    Press("CharacterWindowLists.listViewToggle");
    Wait(0.3f);
    const auto areNew = [this] {
        return std::ranges::count_if(Cells(), [](const auto* cell) { return cell->newBadgeController->IsShown(); });
    };
    // With nobody noted as looked at, the characters count as new, so more than one badge has to
    // be seen below.
    Norwend::Zoz::Config::GetGameConfig().CheckedCharacters.SetValue({});
    const auto& all = CharacterSorting::SortedCharacterInventoryInfoDic(window->lists->GetSortKey(), true);
    // The last one in the order lies farthest from the top. It has an active cell only if the list
    // moves to it, and this is asked both with and without repositioning.
    window->lists->SetActiveCharacter(all.back());
    for (const bool reposition : {true, false}) {
        window->lists->SetupCharacterLists(reposition);
        Wait(0.3f);
        EXPECT_TRUE(window->lists->ActiveCell());
        EXPECT_GT(areNew(), 1);
    }
    // The form of the list outlasts the window, so it is put back.
    Press("CharacterWindowLists.singleViewToggle");
}

TEST_F(CharacterWindowTest, WhoIsntThereIsForgotten) {
    Search("Mirelle");
    EXPECT_EQ(Listed().size(), 1u);
    EXPECT_EQ(ShownName(), "Mirelle");
    // A name that nobody has must not leave an empty list: the player is told, the filter is
    // dropped and the others are back.
    Search("Nobody");
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_CHARACTER_FILTER_NO_SUCH_NAME"));
    EXPECT_GT(Listed().size(), 2u);
    EXPECT_FALSE(InventoryFilterModel::Get().Character.IsFiltering());
    // The team tab has a name field of its own, which must follow the same rule.
    WindowManager::ShowCharacterWindow([](CharacterWindow& opened) { opened.ToggleToTeamFormation(false, 0); });
    Wait(0.6f);
    Enter("Nobody", *window->GetObject().FindBelow<InputField>());
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_CHARACTER_FILTER_NO_SUCH_NAME"));
    EXPECT_FALSE(InventoryFilterModel::Get().Character.IsFiltering());
}

// Other windows choose among the same characters, and have no field for names.
TEST_F(CharacterWindowTest, ASearchEndsWithTheWindow) {
    Search("Mirelle");
    EXPECT_TRUE(InventoryFilterModel::Get().Character.IsFiltering());
    window->Close();
    // Asked right after Close without a wait, so the filter has to end with the call and not with
    // the closing animation.
    EXPECT_FALSE(InventoryFilterModel::Get().Character.IsFiltering());
}

TEST_F(CharacterWindowTest, AListHasAFieldForNames) {
    Press("CharacterWindowLists.listViewToggle");
    Wait(0.3f);
    // In this form the list has its own field, so the name is entered without opening another
    // window.
    Enter("Mirelle", *window->GetObject().FindBelow<InputField>());
    EXPECT_EQ(Listed().size(), 1u);
    Press("CharacterWindowLists.singleViewToggle");
}

TEST_F(CharacterWindowTest, OthersStayAmongThemselves) {
    // A clone, so that giving it another serial leaves the player's own character as it was.
    const auto stranger = ItemInventoryModel::Get().CharacterInventoryInfoDic.begin()->second->Clone();
    stranger->Serial = 77;
    ColosseumFormationTeam team;
    team.FormationSlots.emplace_back(1, stranger);
    window->lists->SetupColosseumCharacterLists(77, team);
    Wait(0.3f);
    EXPECT_EQ(Listed(), Serials{77});
    EXPECT_FALSE(IsSeen("outfitButton"));
    // A search that finds nobody must come back to the team on show and not to the player's own
    // characters.
    Search("Nobody");
    Told();
    EXPECT_EQ(Listed(), Serials{77});
    // Closing the window after looking at somebody else's team must not bring up the game menu.
    Press("CharacterWindow.OnClickClose");
    Wait(0.6f);
    EXPECT_FALSE(IsOpen(WindowIndex::GameMenu));
    Norwend::Zoz::Config::GetGameConfig().CheckedCharacters.SetValue({});
    EXPECT_GT(Norwend::Zoz::BadgeManager::NewCharactersCount(), 0);  // which is of the player's own
    // Opened in the usual way, the window must have let go of the other team and list the player's
    // own again.
    OpenOn(&CharacterWindow::ToggleToStatsTab);
    EXPECT_GT(Listed().size(), 1u);
}

// Who may have the serials of the player's own.
TEST_F(CharacterWindowTest, NothingIsDoneToOthers) {
    const auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    // One round with a beast and one with a hero, since just a beast has the button for the
    // lottery. That it is seen for the player's own beast gives its absence for the stranger a
    // meaning.
    for (const bool isBeast : {true, false}) {
        const auto own = owned.First([=](const auto& character) { return character->IsMonster == isBeast; });
        window->lists->SetActiveCharacter(own);
        window->lists->ActivateActiveCharacterCell();
        Wait(0.3f);
        EXPECT_EQ(IsSeen("ivStatusLotteryButton"), isBeast);
        // The clone keeps the serial of the player's own character, so the window can't tell the
        // two apart by it and has to remember whose list it shows.
        const auto stranger = own->Clone();
        ColosseumFormationTeam team;
        team.FormationSlots.emplace_back(1, stranger);
        window->lists->SetupColosseumCharacterLists(stranger->Serial, team);
        window->ToggleToStatsTab();
        Wait(0.3f);
        EXPECT_FALSE(IsSeen("ivStatusLotteryButton"));
        EXPECT_FALSE(IsSeen("restoreStaminaButton"));
        EXPECT_FALSE(IsSeen("animaObjs"));  // they are the player's
        // An update of the player's inventory names the very serial that the stranger bears. The
        // cell must still hold the stranger afterwards, or the buttons would work on the wrong
        // character.
        ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo.Raise(owned, {own}, {});
        EXPECT_EQ(Cells().at(0)->characterInfo, stranger);
        window->ToggleToEquipmentInfoTab(false);
        Wait(0.3f);
        EXPECT_FALSE(IsSeen("switchDisplayEquipmentViewButton"));
    }
}

TEST_F(CharacterWindowTest, ARefusedFavouriteIsTold) {
    const auto beast = ItemInventoryModel::Get().GetMonsters().front();
    window->lists->SetActiveCharacter(beast);
    window->lists->ActivateActiveCharacterCell();
    // The refusal comes first. It must leave the beast as it was, so that the second press asks
    // for mode 1 again instead of taking the favourite back.
    for (const std::uint32_t result : {enum_result_state::error_invalid, enum_result_state::success}) {
        Press("CharacterWindowView.OnClickFavorite");
        ASSERT_EQ(favorites.size(), 1u);
        // exchange empties the notes as it reads them, so the next round again finds exactly one
        // request.
        EXPECT_EQ(std::exchange(favorites, {})[0], std::pair(beast->Serial, 1u));
        server.sender.A2C_response_change_character_favorite(result, beast->Serial, 1);
        const std::string added = Norwend::Zoz::TextOf("DIC_CHARACTER_MENU_FAVORITE_ON");
        // Holds in both directions: the text for an added favourite must appear on success and
        // must not appear on a refusal.
        EXPECT_EQ(Told() == added, result == enum_result_state::success);
    }
}

TEST_F(CharacterWindowTest, ItSwitchesToTheCollectionAndBack) {
    window->ToggleToLevelUpTab(false);
    Wait(0.3f);
    // Picks somebody by the character's base code, to see that the way back leads to the same one.
    window->lists->ChangeSelectCharacter(600000004);
    const auto chosen = window->lists->ActiveCharacter();
    window->lists->EnableLibrarySwitchButton(true);
    Press("CharacterWindowLists.SwitchLibraryMode");
    Wait(0.6f);
    // From a tab about one character the switch leads to that one's page in the collection, and
    // closing the page brings back the same character and tab.
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterLibraryDetailWindow));
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterWindow));
    Press("UICharacterLibraryDetailWindow.OnClickClose");
    Wait(0.6f);
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterLibraryDetailWindow));
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterWindow));
    EXPECT_EQ(window->lists->ActiveCharacter(), chosen);
    EXPECT_EQ(window->CurrentTab(), CharacterWindow::Tab::LevelUp);

    window->ToggleToTeamFormation(false, 0);
    Wait(0.3f);
    Press("CharacterWindowLists.SwitchLibraryMode");  // where nobody is looked at: to all of them
    Wait(0.6f);
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterLibraryWindow));
    Press("UICharacterLibraryWindow.OnClickClose");
    Wait(0.6f);
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterWindow));
    EXPECT_EQ(window->CurrentTab(), CharacterWindow::Tab::TeamFormation);
}

TEST_F(CharacterWindowTest, AScrolledListHasNoMoreCells) {
    Press("CharacterWindowLists.listViewToggle");
    Wait(0.3f);
    // Counts the large cells themselves, not the characters they show, because the list is meant
    // to use its cells again while it moves.
    const auto count = [&] { return window->GetObject().FindAllBelow<UICharacterCellLarge>(true).size(); };
    auto& scroll = *Cells()[0]->GetObject().FindAbove<ScrollView>();
    const auto before = count();
    const Serials first = Listed();
    // 40 steps of 30 move the list by 1200 in all, with a frame after each so that cells can be
    // refilled on the way.
    for (int i = 0; i < 40; ++i) {
        scroll.MoveRelative({0, 30, 0});
        Frames(1);
    }
    EXPECT_NE(Listed(), first);
    // Others are in view by now, but at most one cell may have been added for them.
    EXPECT_LE(count(), before + 1);
    Press("CharacterWindowLists.singleViewToggle");  // which lasts
}

// What the server may send: unknown codes, and records with hardly anything in them.
TEST_F(CharacterWindowTest, StrangeCharactersAreListed) {
    // Just the code and the serial are set, and the other fields keep their defaults. The three
    // are put straight into the inventory with serials 500 to 502, and the middle one is chosen
    // below.
    characterinformation_struct strange;
    strange.code = 60'999'999'999;
    for (strange.serial = 500; strange.serial < 503; ++strange.serial)
        ItemInventoryModel::Get().CharacterInventoryInfoDic[strange.serial] =
            Shared<CharacterInventoryInfo>::Make(strange);
    // Both tabs are tried, as each reads other data of a character about whom the tables know
    // nothing.
    for (const auto tab : {&CharacterWindow::ToggleToStatsTab, &CharacterWindow::ToggleToSkillInfoTab}) {
        (*window.*tab)();
        window->lists->ReSetActiveCharacter(501);
        Wait(0.3f);
        EXPECT_EQ(window->lists->ActiveSerial(), 501u);
    }
    // Getting through isn't enough: no error may have been logged on the way either.
    EXPECT_FALSE(log.Contains("[error]"));
}

// Half of the stamina warns, a fifth alarms, and none at all stops.
TEST_F(CharacterWindowTest, StaminaIsSeen) {
    const auto character = ItemInventoryModel::Get().CharacterInventoryInfoDic.begin()->second;
    auto& cell = *Cells()[0];
    const struct {
        std::uint32_t stamina;
        const char* bar;
    } cases[] = {{100, "item_bar_stamina"}, {50, "item_bar_stamina"}, {20, "item_bar_alert"}};
    // The bar's value is stamina / 100, so 20 gives 0.2 and the alert sprite, while 50 still has
    // the plain one. The cell is set up by hand after each change.
    for (const auto& [stamina, bar] : cases) {
        character->Stamina = CharacterStamina({.stamina = stamina, .maxstamina = 100});
        cell.Setup(character);
        EXPECT_FLOAT_EQ(cell.staminaBar->Value(), static_cast<float>(stamina) / 100);
        EXPECT_EQ(cell.staminaBarSprite->spriteName, bar) << stamina;
    }
    EXPECT_FALSE(cell.moreThanFull->IsActive());
    // 130 of 100 would be 1.3, but the bar stops at 1 and another object shows that there is more
    // than full.
    character->Stamina = CharacterStamina({.stamina = 130, .maxstamina = 100});
    cell.Setup(character);
    EXPECT_EQ(cell.staminaBar->Value(), 1);
    EXPECT_TRUE(cell.moreThanFull->IsActive());
    // 30 points come back for each full 60'000 milliseconds after based_at. After 61 seconds one
    // interval has passed and the second has hardly begun, so 40 + 30 = 70 of 100, or 0.7.
    character->Stamina = CharacterStamina({.stamina = 40,
                                           .maxstamina = 100,
                                           .based_at = 1'700'000'000'000,
                                           .recovery_stamina = 30,
                                           .recovery_interval = 60'000});
    cell.Setup(character);
    clock.Advance(61);
    Wait(0.1f);
    // The cell is set up again because the new value is worked out from the time that has passed,
    // with no message from the server.
    cell.Setup(character);
    EXPECT_FLOAT_EQ(cell.staminaBar->Value(), 0.7f);
}
