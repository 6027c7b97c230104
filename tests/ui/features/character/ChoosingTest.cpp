/*
 * Tests the windows in which the player picks characters or items: the filter, choosing several
 * beasts or favourites, choosing one character, recovering stamina and selling for gold. The
 * fixture sends the sample inventory and takes the place of the server, noting in its members what
 * each request asked for. Apart from the list of favourites it answers nothing by itself, so a
 * test can look at a window between request and answer, and then send success or refusal. Much of
 * what is tested is this rule: a choice counts once it is confirmed, and a refusal doesn't lose
 * it.
 */
#include "engine/Button.h"
#include "engine/Contains.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "localworld/SampleInventory.h"
#include "localworld/SampleTeams.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "protocol/enum_request_sell_state.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/character/CharacterSortFilterWindow.h"
#include "ui/features/character/UICharacterMultiSelectWindow.h"
#include "ui/features/character/UICollectiveStaminaRecoveryWindow.h"
#include "ui/features/character/UIInventorySelectCharacterWindow.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"
#include "ui/features/character/UIStaminaRecoveryWindow.h"
#include "ui/features/inventory/UIContinuousUseWindow.h"
#include "ui/features/shop/UISellGoldItemWindow.h"
#include "ui/widgets/FilterLayoutView.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::InventoryFilterModel;
using Norwend::Models::ItemInventoryModel;

// Windows in which the player chooses among the characters and things of the sample world.
class ChoosingTest : public ServerGame {
public:
    // Three kinds of request share the one list: discharge, favourites and recovery. A test that
    // expects the same request twice has to clear it in between, or the old one would pass for the
    // new.
    void OnDischarge(const std::vector<std::uint32_t>& serials) { asked = serials; }
    void OnFavorites(const std::vector<std::uint32_t>& codes) { asked = codes; }
    // The one request answered here. Two characters are favourites from the start, so windows in
    // that mode open with two chosen.
    void OnGetFavorites() { server.sender.A2C_response_get_herotap_favorite({600000002, 600000006}); }
    // Not registered by the constructor; the test that needs it adds it.
    void OnUse(std::uint64_t code, std::uint32_t count, std::uint32_t serial) { used = {code, count, serial}; }
    void OnRecovery(std::uint64_t code, const std::vector<std::uint32_t>& serials) {
        usedCode = code;
        asked = serials;
    }
    // Adds up by item code over all the requests of a test and looks at stacked items alone.
    void OnSell(std::uint32_t, const std::vector<serial_item_struct>&, const std::vector<stack_item_struct>& items) {
        for (const auto& item : items)
            sold[item.itemcode] += item.count;
    }

protected:
    ChoosingTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_discharge.Add(this, &ChoosingTest::OnDischarge);
        server.receiver.C2A_request_herotap_regist_favorite.Add(this, &ChoosingTest::OnFavorites);
        server.receiver.C2A_request_get_herotap_favorite.Add(this, &ChoosingTest::OnGetFavorites);
        server.receiver.C2A_request_useitem_recovery_stamina.Add(this, &ChoosingTest::OnRecovery);
        server.receiver.C2A_request_sellitem.Add(this, &ChoosingTest::OnSell);
        server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
    }
    // The first hero's, of 100. One comes back each minute from now on.
    void TellStamina(std::uint32_t stamina, std::uint32_t recoveries = 0) {
        // The whole sample inventory is sent again with one hero changed, so whatever a test has
        // changed in the other entries goes back to the sample as well.
        auto inventory = LocalWorld::SampleInventory();
        inventory.character.characters.front().stamina = {.stamina = stamina,
                                                          .maxstamina = 100,
                                                          .based_at = Norwend::GameTime::Now().ConvertToServerTime(),
                                                          .recovery_stamina = 1,
                                                          .recovery_interval = 60'000,
                                                          .stamina_recoverycount = recoveries};
        server.sender.A2C_update_inventory(inventory, {});
    }
    // The stamina is told before the window opens, because the setup takes the character from the
    // model. It finds the same hero that TellStamina changes, by the serial of the first one in
    // the sample.
    void OpenRecovery(std::uint32_t stamina) {
        TellStamina(stamina);
        WindowManager::CreateAndOpen<UIStaminaRecoveryWindow>([](UIStaminaRecoveryWindow& window) {
            const auto serial = LocalWorld::SampleInventory().character.characters.front().serial;
            window.Setup(ItemInventoryModel::Get().GetCharacterFromSerial(serial));
        });
        Wait(0.7f);
    }
    // Takes a plain function pointer, so the lambda given to it can't capture anything. Tests that
    // have to pass something in or out use a static variable, or reach for the shared models.
    template <class W>
    W& OpenAs(void (*setUp)(W&)) {
        WindowManager::CreateAndOpen<W>(setUp);
        Wait(0.7f);
        return *WindowManager::GetWindow<W>();
    }
    // Only cells in view are there, some frames after a list has moved.
    template <class T>
    T* CellOf(const char* name) {
        // Tries for up to 100 frames and then throws with the name, so a missing character ends
        // the test with a readable reason instead of a null pointer. Cells without a character are
        // passed over.
        for (int frames = 0; frames < 100; ++frames) {
            for (auto* cell : ui.FindAllBelow<T>())
                if (cell->characterInfo && cell->characterInfo->Name == name)
                    return cell;
            Frames();
        }
        throw std::runtime_error(std::string(name) + " isn't listed");
    }
    // The row of chosen ones also has cells for places that are still free. Their characterInfo is
    // null, so just the filled ones are counted.
    std::size_t ChosenCount() {
        const auto cells = ui.FindAllBelow<UICharacterCellSmallForMultiSelect>();
        return static_cast<std::size_t>(
            std::count_if(cells.begin(), cells.end(), [](const auto* cell) { return cell->characterInfo != nullptr; }));
    }
    // An Ok may bring up another dialog, so this goes on until none is left. It stops after four,
    // so that a dialog which keeps coming back can't hold up the test for ever.
    void AnswerDialogs() {
        for (int i = 0; i < 4 && CommonDialogManager::IsCommonDialogOpened(); ++i) {
            Press("CommonDialog.Ok");
            Wait(0.5f);
        }
    }

    std::vector<std::uint32_t> asked;
    std::array<std::uint64_t, 3> used{};
    std::uint64_t usedCode = 0;
    std::map<std::uint64_t, std::uint32_t> sold;
    // Refers to the shared filter itself, so what a window saves is seen here at once, and what a
    // test sets is there when the window opens.
    InventoryFilterModel::CharacterFilter& filter = InventoryFilterModel::Get().Character;
};

// ---- The filter

TEST_F(ChoosingTest, AFilterCountsOnceItIsSavedAndSomebodyIsLeft) {
    const auto open = [this] {
        return &OpenAs<CharacterSortFilterWindow>([](CharacterSortFilterWindow& window) { window.SetUp(); });
    };
    // Set before the window opens, as if saved earlier. Together with the beasts chosen below it
    // leaves nobody.
    filter.PassiveSkillFilter = {101};
    auto* window = open();
    Tap(*ui.FindDescendant("spriteRaceButtons9"));  // beasts
    // The tap changes just what the window holds. The saved filter stays at 0 until Ok.
    EXPECT_EQ(filter.RaceFilter, 0);
    Press("CharacterSortFilterWindow.OnClickOk");  // none of them has such a skill
    EXPECT_FALSE(Told().empty());
    // As nobody would be left, Ok tells the player, keeps the window open and saves nothing.
    EXPECT_TRUE(window->IsOpen() && !filter.IsChange && filter.RaceFilter == 0);

    Press("CharacterSortFilterWindow.OnClickReset");
    Press("CharacterSortFilterWindow.OnCloseCheck");
    // No closes this window without saving, so the skill 101 from the beginning is still there
    // although Reset was pressed.
    Press("CommonDialog.No");
    Wait(0.5f);
    EXPECT_TRUE(!window->IsOpen() && filter.PassiveSkillFilter == std::vector<std::uint32_t>{101});

    open();
    Press("CharacterSortFilterWindow.OnClickReset");
    Tap(*ui.FindDescendant("spriteRaceButtons9"));
    Press("CharacterSortFilterWindow.OnClickOk");
    Wait(0.5f);
    // Button 9 stands for bit 8, so the saved value is 1 << 8 = 256. The skills are empty this
    // time because the reset was confirmed.
    EXPECT_TRUE(!window->IsOpen() && filter.IsChange && filter.RaceFilter == 1 << 8 &&
                filter.PassiveSkillFilter.empty());
}

TEST_F(ChoosingTest, AChosenConditionStandsForItsGroup) {
    OpenAs<CharacterSortFilterWindow>(
        [](CharacterSortFilterWindow& window) { window.SetUp(InventoryFilterModel::Get().Character, {}, {}); });
    Press("CharacterSortFilterWindow.OnClickAbnormalCoditionAttackFilterButton");
    Wait(0.5f);
    for (auto* cell : ui.FindAllBelow<CheckboxFilterCell>())
        if (cell->ItemName() == "Frozen")
            Tap(cell->toggle->GetObject());
    Press("CommonFilterWindow.OnClickOK");
    Wait(0.5f);
    // Ok in the inner window only hands the choice back to the filter window. It is saved by the
    // Ok of that one.
    EXPECT_TRUE(filter.AbnormalConditionAttackFilter.empty());
    Press("CharacterSortFilterWindow.OnClickOk");
    // One box was tapped, but both numbers of its group are saved.
    EXPECT_EQ(filter.AbnormalConditionAttackFilter, (std::vector<std::uint32_t>{2, 3}));
}

// ---- Several at once

TEST_F(ChoosingTest, BeastsGoOnlyWhenTheServerSaysSo) {
    OpenAs<UICharacterMultiSelectWindow>(
        [](UICharacterMultiSelectWindow& window) { window.OpenAsBeastDischargeMode(); });
    using Cell = UICharacterCellLargeMulti;
    const auto cells = ui.FindAllBelow<Cell>();
    ASSERT_GE(cells.size(), 3u);
    for (int i = 0; i < 3; ++i)
        Tap(cells[static_cast<std::size_t>(i)]->GetObject());
    EXPECT_EQ(ChosenCount(), 3u);
    // Each chosen beast must bear the warning exactly when the model would warn about deleting it.
    // The count makes sure that at least one is warned about, or the comparison could hold without
    // showing anything.
    int warnings = 0;
    for (const auto* cell : ui.FindAllBelow<UICharacterCellSmallForMultiSelect>())
        if (cell->characterInfo) {
            const bool isWarned = cell->itemDataIcon->GetSetting()->warningObjectRoot->IsActive();
            EXPECT_EQ(isWarned, ItemInventoryModel::IsWarnDeleting(*cell->characterInfo));
            warnings += isWarned;
        }
    EXPECT_GT(warnings, 0);
    // A second tap takes a beast out again, so two of the three remain. Their serials are noted in
    // the order of the cells, which the request has to keep.
    Tap(cells[0]->GetObject());  // not this one
    EXPECT_TRUE(!cells[0]->selectedFrame->IsActive() && cells[1]->selectedFrame->IsActive());
    const std::vector<std::uint32_t> chosen{cells[1]->characterInfo->Serial, cells[2]->characterInfo->Serial};
    Press("UICharacterMultiSelectDischarge._OnClickOK");
    Wait(0.5f);
    AnswerDialogs();
    EXPECT_EQ(asked, chosen);
    server.sender.A2C_response_discharge(enum_result_state::error_invalid, {});
    Wait(0.5f);
    AnswerDialogs();
    // After a refusal the two are still chosen, so the player can try again without picking them
    // anew.
    EXPECT_EQ(ChosenCount(), 2u);

    // Cleared so that the comparison below proves a second request and doesn't read the first one
    // again.
    asked.clear();
    Press("UICharacterMultiSelectDischarge._OnClickOK");
    Wait(0.5f);
    AnswerDialogs();
    EXPECT_EQ(asked, chosen);
    server.sender.A2C_response_discharge(enum_result_state::success, chosen);
    Wait(0.5f);
    AnswerDialogs();
    // Success empties the choice and takes the beasts out of the list.
    EXPECT_EQ(ChosenCount(), 0u);
    for (const auto* cell : ui.FindAllBelow<Cell>())
        EXPECT_FALSE(Contains(chosen, cell->characterInfo->Serial));
}

TEST_F(ChoosingTest, NobodyIsOfferedBeforeTheFavouritesAreKnown) {
    using Window = UICharacterMultiSelectWindow;
    using Cell = UICharacterCellLargeMulti;
    OpenAs<Window>([](Window& window) { window.OpenAsBeastDischargeMode(); });
    // One beast is chosen and the window closed, to see that nothing of it turns up when the
    // window is opened for favourites.
    Tap(ui.FindAllBelow<Cell>().at(0)->GetObject());
    EXPECT_EQ(ChosenCount(), 1u);
    WindowManager::Close(WindowIndex::CharacterMultiSelectWindow);
    Wait(0.5f);
    // Without this handler the request for the favourites stays unanswered, and until there is an
    // answer neither the list nor the choice may show anybody.
    server.receiver.C2A_request_get_herotap_favorite.Remove(this, &ChoosingTest::OnGetFavorites);
    OpenAs<Window>([](Window& window) { window.OpenAsHeroTapFavoriteMode(); });
    EXPECT_TRUE(ui.FindAllBelow<Cell>().empty());
    EXPECT_EQ(ChosenCount(), 0u);
}

TEST_F(ChoosingTest, FavouritesAreChosenBeforeTheyAreSeen) {
    filter.RaceFilter = 1 << 1;  // none of them
    OpenAs<UICharacterMultiSelectWindow>(
        [](UICharacterMultiSelectWindow& window) { window.OpenAsHeroTapFavoriteMode(); });
    // The two favourites are chosen as soon as the answer is there, whether or not the list has
    // cells for them.
    EXPECT_EQ(ChosenCount(), 2u);
    Press("UICharacterMultiSelectList.OnChangeSortOrder");
    Wait(0.3f);
    // A cell that comes up after the order has changed must show that its character was already
    // chosen.
    EXPECT_TRUE(CellOf<UICharacterCellLargeMulti>("Rowan")->selectedFrame->IsActive());
    Tap(CellOf<UICharacterCellLargeMulti>("Sable")->GetObject());
    Press("UICharacterMultiSelectHeroTapFavorite._OnClickOK");
    Wait(0.5f);
    AnswerDialogs();
    // Sorted first, because the order in the request isn't what is tested. Expected are the two
    // favourites from OnGetFavorites and the one tapped here.
    std::sort(asked.begin(), asked.end());
    EXPECT_EQ(asked, (std::vector<std::uint32_t>{600000002, 600000005, 600000006}));
}

TEST_F(ChoosingTest, NewFavouritesArentLostWithoutAQuestion) {
    const auto open = [this] {
        return &OpenAs<UICharacterMultiSelectWindow>(
            [](UICharacterMultiSelectWindow& window) { window.OpenAsHeroTapFavoriteMode(); });
    };
    const auto* window = open();
    Press("UICharacterMultiSelectHeroTapFavorite.OnClickCancel");
    Wait(0.5f);
    EXPECT_FALSE(window->IsOpen());  // nothing has changed

    window = open();
    Tap(CellOf<UICharacterCellLargeMulti>("Sable")->GetObject());
    Press("UICharacterMultiSelectHeroTapFavorite.OnClickCancel");
    // Here No means staying: the window remains open with the two old favourites and the new one.
    // In the filter window No closes.
    Press("CommonDialog.No");
    Wait(0.5f);
    EXPECT_TRUE(window->IsOpen());
    EXPECT_EQ(ChosenCount(), 3u);
    Press("UICharacterMultiSelectHeroTapFavorite._OnClickOK");
    Press("CommonDialog.Ok");
    // Once the server has accepted, the new choice is the one that changes are measured by, so
    // closing below needs no question.
    server.sender.A2C_response_herotap_regist_favorite(0);
    Wait(0.5f);
    AnswerDialogs();
    Call("UICharacterMultiSelectWindow.OnClickClose");  // by the back key
    Wait(0.5f);
    EXPECT_FALSE(window->IsOpen());
}

TEST_F(ChoosingTest, WhoCantBeChosenIsShownAtTheEnd) {
    // Static because the lambda for OpenAs can't capture, and emptied here because a static
    // outlives the test.
    static Shared<Norwend::Models::CharacterInventoryInfo> chosen;
    chosen = nullptr;
    using Window = UIInventorySelectCharacterWindow;
    OpenAs<Window>([](Window& window) {
        // Whoever passes this test can't be chosen, and is put at the end of the list.
        const Window::Test isSable(&window, [](const Window::Character& one) { return one.Name == "Sable"; });
        window.SetupStatusArea({&window, [](const auto& character) { chosen = character; }}, isSable, isSable);
    });
    auto& scroll = *CellOf<UICharacterCellLarge>("Ondine")->GetObject().FindAbove<ScrollView>();
    // Sable's cell exists only when the end of the list is in view, so the list is moved there,
    // and the frames after it let the cells be filled. Ondine needs the way back for the same
    // reason.
    scroll.SetDragAmount(0, 1, true);
    Frames(2);
    Tap(CellOf<UICharacterCellLarge>("Sable")->GetObject());
    Tap(*ui.FindDescendant("selectButton"));
    // The button still takes the tap, but it tells why instead of handing over the character.
    EXPECT_FALSE(chosen);
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_WHY_NOT_THIS_ONE"));
    scroll.SetDragAmount(0, 0, true);
    Frames(2);
    Tap(CellOf<UICharacterCellLarge>("Ondine")->GetObject());
    Press("UIInventorySelectCharacterWindow.OnClickSelectedCharacter");
    EXPECT_EQ(chosen->Name, "Ondine");
}

TEST_F(ChoosingTest, TheIconsBearTheMarkThatTheFilterNames) {
    using enum InventoryFilterModel::eIconDisp;
    using namespace Norwend::Models;
    BattleFormationModel::Get().BattleFormationInfo =
        Shared<BattleFormation>::Make(0, 1, LocalWorld::Teams().formations);
    OpenAs<UIInventorySelectCharacterWindow>(
        [](UIInventorySelectCharacterWindow& window) { window.SetupStatusArea({}, {}, {}); });
    for (const auto mark : {Role, Cost, Party, Off, Attribute}) {
        Press("UIInventorySelectCharacterWindow.OnClickOpenFilterWindow");
        Wait(0.5f);
        // The number of the enum value is part of the button's name, so the two have to stay in
        // step.
        Tap(*ui.FindDescendant("objIconButtons" + std::to_string(static_cast<int>(mark))));
        Press("CharacterSortFilterWindow.OnClickOk");
        Wait(0.5f);
        // Looked up anew in each round, since the list may have been made again after the filter
        // was saved.
        const auto& cell = *CellOf<UICharacterCellLarge>("Ondine");
        // At most one mark is on at a time. For Off none of the four comparisons holds, so all the
        // marks must be gone.
        EXPECT_EQ(cell.elementIcon->GetObject().IsActive(), mark == Attribute);
        EXPECT_EQ(cell.roleIcon->GetObject().IsActive(), mark == Role);
        EXPECT_EQ(cell.costIcon->GetObject().IsActive(), mark == Cost);
        EXPECT_EQ(cell.itemDataIcon->ShowTeamIcon, mark == Party);
    }
}

// ---- Stamina

TEST_F(ChoosingTest, StaminaComesBackForItemsAsOftenAsThereAreRecoveries) {
    using Window = UIStaminaRecoveryWindow;
    OpenAs<Window>([](Window& window) {
        window.Setup(ItemInventoryModel::Get().CharacterInventoryInfoDic.First([](const auto&) { return true; }));
    });
    server.receiver.C2A_request_use_stackeditem.Add(this, &ChoosingTest::OnUse);
    const auto cells = ui.FindAllBelow<UIRecoveryItemSelectCell>();
    ASSERT_GE(cells.size(), 2u);
    EXPECT_EQ(cells[1]->UseCountLimit, 10u);
    Press("UIRecoveryItemSelectCell.OnClickUse");
    EXPECT_TRUE(used[0] == cells[1]->ItemCode() && used[1] == 1 && used[2] > 0);
    // The limit falls from 10 to 9 with the request, before any answer has come.
    EXPECT_EQ(cells[1]->UseCountLimit, 9u);
    const auto serial = static_cast<std::uint32_t>(used[2]);
    server.sender.A2C_response_use_stackeditem(0, used[0], 1, serial);

    Press("UIRecoveryItemSelectCell.OnClickContinuousUse");
    Wait(0.5f);
    auto& many = *WindowManager::GetWindow<UIContinuousUseWindow>();
    // 12 taps on a count that begins above 0 would go past the limit, so it has to stop at the 9
    // that are left.
    for (int i = 0; i < 12; ++i)
        Call("UICountChooser.OnMore");
    EXPECT_EQ(many.UseCount, 9);
    server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});  // what has come of the first one
    Press("UIContinuousUseWindow.OnClickUseButton");
    Wait(0.5f);
    // The inventory sent above has put the limit back to 10. Using 9 at once counts as one
    // recovery, so it is now 10 - 1 = 9 and not 10 - 9 = 1.
    EXPECT_TRUE(used[1] == 9 && cells[1]->UseCountLimit == 9);  // once, for however many
    server.sender.A2C_response_use_stackeditem(enum_result_state::error_less_item, used[0], 9, serial);
    EXPECT_FALSE(Told().empty());
    // The refusal gives back the one that was taken off with the request, so the limit is 10
    // again.
    EXPECT_EQ(ui.FindAllBelow<UIRecoveryItemSelectCell>().at(1)->UseCountLimit, 10u);  // nothing has been used
}

TEST_F(ChoosingTest, ABarOfStaminaRisesBeforeItIsGolden) {
    OpenRecovery(10);
    const auto isGolden = [this] { return ui.FindDescendant("moreThanFull")->IsActiveInHierarchy(); };
    // The stamina is told while the window is open, and its bar goes up from 10 over some time.
    // After five frames it is still below full, so the golden part may not be seen yet.
    TellStamina(130);
    Frames(5);
    EXPECT_FALSE(isGolden());
    Wait(3);
    EXPECT_TRUE(isGolden());
}

TEST_F(ChoosingTest, StonesAreForThoseWhoseStaminaIsntFull) {
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
    OpenRecovery(130);
    auto& stones = *ui.FindAllBelow<UIRecoveryItemSelectCell>().front();
    auto& button = stones.GetObject().FindDescendant("stoneUseBtn")->Require<Button>();
    Tap(button.GetObject());
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_WHY_STAMINA_FULL"));
    TellStamina(99);
    EXPECT_NE(button.GetState(), Button::State::Disabled);
    // 99 + 1 = 100, so the button has to turn itself off with no new message. The minute counts
    // from the TellStamina above, a little later than the time noted at the start, and the wait
    // covers the difference.
    SetTime(now + 60'000);  // the last one comes back by itself
    Wait(3);
    EXPECT_EQ(button.GetState(), Button::State::Disabled);
    // Both reasons hold here: the stamina is full and the recoveries are used up. The limit is the
    // one that must be told.
    TellStamina(130, Norwend::Models::CharacterStamina::RecoveryCountLimit());
    Wait(3);
    Tap(button.GetObject());
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_WHY_STAMINA_FULL_LIMIT"));  // food wouldn't help either
}

TEST_F(ChoosingTest, ATeamRecoversWithOneRequestForThoseWhoAreTired) {
    static Norwend::Models::BattleFormationTeam team;
    // The static team is emptied first, as it would keep its members if the test ran again in the
    // same process.
    team = {};
    team.CheckNullSlot();
    std::vector<std::uint32_t> tired;
    int place = 0;
    // The first four characters make up the team. Three of them are tired, so one with full
    // stamina is in it, whom the request has to leave out.
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        if (place < 4) {
            team.UpdateSerial(place++, serial);
            if (!character->Stamina.IsMax())
                tired.push_back(serial);
        }
    ASSERT_EQ(tired.size(), 3u);
    using Window = UICollectiveStaminaRecoveryWindow;
    OpenAs<Window>([](Window& window) { window.Setup(team); });
    Tap(ui.FindAllBelow<UICollectiveStaminaRecoveryCell>().at(1)->GetObject().FindBelow<Button>()->GetObject());
    Wait(0.5f);
    Press("UICollectiveStaminaRecoveryConfirmWindow.OnClickConfirm");
    Frames(2);
    // One request holds the serials of the three, in the order of the team.
    EXPECT_TRUE(asked == tired && usedCode == 8000000001);
    server.sender.A2C_response_useitem_recovery_stamina(enum_result_state::error_invalid, usedCode, {});
    EXPECT_FALSE(Told().empty());
}

// ---- Gold

TEST_F(ChoosingTest, WhatIsGoodForGoldAloneIsSoldTogether) {
    UISellGoldItemWindow::OpenSellGoldItemWindow(700);
    Wait(0.7f);
    EXPECT_EQ(ui.FindAllBelow<UILevelUpMaterialInfoCell>().size(), 2u);
    // Both presses land on the same item, as the sold map shows: 2 of one code and nothing of the
    // other.
    for (int i = 0; i < 2; ++i)
        Press("UILevelUpMaterialInfoCell.OnClickIncreaseSellCount");
    Press("UISellGoldItemWindow.OnClickSell");
    Wait(0.5f);
    EXPECT_EQ(sold, (std::map<std::uint64_t, std::uint32_t>{{8000000090, 2}}));
    server.sender.A2C_response_sellitem(enum_result_state::error_invalid, enum_request_sell_state::sell, {}, {}, {});
    EXPECT_FALSE(Told().empty());
    // A refusal is told and leaves the window open, so the player can sell again from there. It
    // closes after the success below.
    EXPECT_TRUE(IsOpen(WindowIndex::SellGoldItemWindow));
    Press("UILevelUpMaterialInfoCell.OnClickIncreaseSellCount");
    Press("UISellGoldItemWindow.OnClickSell");
    server.sender.A2C_response_sellitem(0, enum_request_sell_state::sell, {}, {}, {});
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::SellGoldItemWindow));
}
