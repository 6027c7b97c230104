/*
 * Runs the two inventory windows, a list and a grid of tiles, against a played server and checks
 * what the player sees and what is sent. The fixture's constructor fills the inventory by an
 * update from the server; a test then opens a page with Show, presses handlers by name, lets time
 * pass with Wait, and reads the window or the counters that OnSell keeps. A reference from Show
 * belongs to the window that was open at that moment, so a switch of the view calls for a new one.
 * Configuration, item model, filters and the static Wishes are shared state outside the fixture,
 * and settings have to be made before the window opens that reads them.
 */
#include <set>

#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/Panel.h"
#include "engine/PopupList.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "engine/WidgetBounds.h"
#include "field/scene/FieldManager.h"
#include "localworld/SampleInventory.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TextOf.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/OtherItemInventoryInfo.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_request_sell_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/inventory/UIAdvancedInventoryItemCell.h"
#include "ui/features/inventory/UIAdvancedInventoryWindow.h"
#include "ui/features/inventory/UIAutoSellSettingWindow.h"
#include "ui/features/inventory/UIInventoryFilterWindow.h"
#include "ui/features/inventory/UIInventoryItemInfo.h"
#include "ui/features/inventory/UIInventorySortButton.h"
#include "ui/features/inventory/UIInventoryWindow.h"
#include "ui/features/inventory/UISellManyWindow.h"
#include "ui/features/synthesis/UIItemSynthesisWindow.h"
#include "ui/widgets/Badges.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::BadgeManager;
using Norwend::Zoz::FieldManager;
using Norwend::Zoz::TextOf;
using Category = InventoryTab::Category;
using Type = InventoryTabType;

// The things of the sample world, in both windows of the inventory.
class InventoryWindowTest : public ServerGame {
public:
    // Plays the server's part in a sale: notes what was asked for and, unless told to be busy,
    // answers at once with the same things. Counts add up by item code, so requests for 3 and then
    // 2 of one code leave 5 in sold.
    void OnSell(std::uint32_t, const std::vector<serial_item_struct>& things,
                const std::vector<stack_item_struct>& items) {
        // The condition is a bool and adds 1 at most, however many entries a request holds. An
        // empty request isn't counted, though it is still answered.
        requests += !things.empty() || !items.empty();
        for (const auto& item : items)
            sold[item.itemcode] += item.count;
        // While isBusy is set the request stays open, and the test sends the answer itself to see
        // what the client does in between.
        if (!isBusy)
            server.sender.A2C_response_sellitem(result, 0, things, items, {});
    }

protected:
    // The anima are stacks too, so they join the other stacks and reach the client in a single
    // update.
    InventoryWindowTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_sellitem.Add(this, &InventoryWindowTest::OnSell);
        auto owned = LocalWorld::SampleInventory();
        for (const auto& anima : LocalWorld::SampleAnima())
            owned.stackitem.stackitems.push_back(anima);
        server.sender.A2C_update_inventory(owned, {});
    }
    void HaveGold(std::uint32_t gold) {
        inventory_struct changes;
        changes.flag = 1 << enum_inventory_type::stack;
        changes.stackitem.stackitems = {{10'000'000'000, gold}};
        server.sender.A2C_update_inventory(changes, {});
    }
    // ShowInventory decides which of the two windows comes, and the manager is asked for it
    // afterwards. The pointer is used unchecked, so an inventory window has to be open once the
    // wait is over.
    UIInventoryWindowBase& Show(Type type, Category category = Category::Others) {
        UIInventoryWindowBase::ShowInventory(category, type);
        Wait(0.7f);
        return *WindowManager::GetOpenedInventoryWindow();
    }
    // The button has another name in each window, so the open one is found out first. If the list
    // isn't open, the tiles are taken for granted.
    void SwitchView() {
        const bool isList = IsOpen(WindowIndex::InventoryWindow);
        Press(isList ? "UIInventoryWindow.SwitchDisplayMode" : "UIAdvancedInventoryWindow.SwitchDisplayMode");
        Wait(1);
    }
    // Runs the click of the cell's own Button. By C++ name lookup this Tap hides the ones of the
    // base classes, which is why a test below has to write GameTest::Tap.
    void Tap(UIInventoryCellBase& cell) {
        cell.GetObject().Find<Button>()->OnClick();
        Wait(0.2f);
    }

    // Stacks sold so far, as item code to total count over all requests. Things with a serial
    // raise requests but leave no entry here.
    std::map<std::uint64_t, std::uint32_t> sold;
    int requests = 0;
    // Sent as the result of each answer that OnSell gives; 0 unless a test sets another.
    std::uint32_t result = 0;
    bool isBusy = false;
};

// Opens the synthesis over a scrolled list and closes it again. The list has to stand where it
// stood, to within one unit.
TEST_F(InventoryWindowTest, APageOverTheListLeadsBackToTheSamePlace) {
    auto& window = Show(Type::Materials);
    auto& list = *window.GetObject().FindBelow<ScrollView>();
    const auto place = [&] { return list.GetObject().LocalPosition().y; };
    const float top = place();
    list.MoveRelative({0, 300, 0});
    Wait(0.5f);
    const float before = place();
    // Without this a list that had sprung back to its top would pass the last check, since both
    // places would be the same.
    ASSERT_GT(before, top + 100);
    constexpr std::uint64_t kOre = 2'000'000'001;
    WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
        [](UIItemSynthesisWindow& bowl) { bowl.SetupUpward(kOre, WindowIndex::InventoryWindow); });
    Wait(0.7f);
    Press("UIItemSynthesisWindow.OnClickCloseButton");
    Wait(1);
    EXPECT_NEAR(place(), before, 1);
}

// The outer loop names the window that is expected, not one that is asked for: the list comes
// first, and SwitchView at the end of the round brings the tiles for the second.
TEST_F(InventoryWindowTest, EachPageIsListedInBothWindows) {
    for (const WindowIndex index : {WindowIndex::InventoryWindow, WindowIndex::AdvancedInventoryWindow}) {
        for (const InventoryTab& tab : InventoryTab::All()) {
            auto& window = Show(tab.type, tab.category);
            EXPECT_EQ(window.ThisWindowIndex, index);
            EXPECT_EQ(window.CurrentTabType(), tab.type);
            // Comparing two bools checks both ways: the NorwendCover page must be empty in the
            // sample world, and the other pages must not be.
            EXPECT_EQ(window.Cells().empty(), tab.type == Type::NorwendCover) << static_cast<int>(tab.type);
            for (const auto* cell : window.Cells())
                EXPECT_NE(cell->ItemCode, 0u);
        }
        SwitchView();
    }
}

// A filter set by somebody else has to outlive the change from list to tiles, but not the closing
// of the inventory.
TEST_F(InventoryWindowTest, WhatOthersWantLastsUntilItReallyCloses) {
    auto& list = Show(Type::Materials);
    const auto count = list.Cells().size();
    // Wishes is static, so both windows read the same filter. resize(1) keeps the first entry; on
    // an empty list it would add a blank one instead, so the page needs things in it.
    UIInventoryWindowBase::Wishes.TemporarilyFilterAction = [](auto items) {
        items.resize(1);
        return items;
    };
    // The page is already built, and is made anew here so that the filter takes effect.
    list.UpdateCurrentTabDisplay(true);
    EXPECT_GT(count, 1u);
    EXPECT_EQ(list.Cells().size(), 1u);
    SwitchView();
    auto& tiles = *WindowManager::GetOpenedInventoryWindow();
    // Two different windows are needed here, or the single cell below would say nothing about the
    // filter being carried over.
    EXPECT_NE(&tiles, &list);
    EXPECT_EQ(tiles.Cells().size(), 1u);
    tiles.Close();
    Wait(0.7f);
    EXPECT_GT(Show(Type::Materials).Cells().size(), 1u);
    UIInventoryWindowBase::Wishes.TemporarilyFilterAction = [](auto) { return InventoryLists::StackItems(); };
    // Delete takes the window away without the Close that was used above. The page must still come
    // up with more than one thing afterwards.
    WindowManager::Delete(WindowIndex::AdvancedInventoryWindow);  // a warp
    Wait(0.1f);
    EXPECT_GT(Show(Type::Materials).Cells().size(), 1u);
}

// Each round starts from one preferred view, opens both windows for a special purpose, and expects
// the preferred one again. Only SwitchView may change it.
TEST_F(InventoryWindowTest, OnlyThePlayerChangesTheViewThatHePrefers) {
    const auto close = [this] {
        WindowManager::GetOpenedInventoryWindow()->Close();
        Wait(0.7f);
    };
    for (const WindowIndex index : {WindowIndex::InventoryWindow, WindowIndex::AdvancedInventoryWindow}) {
        EXPECT_EQ(Show(Type::Equipment).ThisWindowIndex, index);
        close();
        // In the first round the list is preferred, so this goes against the preference. In the
        // second round the list opened further down does.
        UIAdvancedInventoryWindow::OpenDismantling();  // always tiles
        Wait(0.7f);
        UIDrama::Stop();  // what it is for
        close();
        WindowManager::CreateAndOpen<UIInventoryWindowBase>(
            WindowIndex::InventoryWindow, {}, [](UIInventoryWindowBase& list) {  // always a list: a quest leads there
                list.Setup(UIInventoryWindowBase::InventoryWindowCategory::Others, false, true);
                list.ToggleTab(Type::Materials, true);
            });
        Wait(0.7f);
        // The sale is entered from the list and left again. close() then asks the manager for
        // whichever inventory window is open by that time.
        Press("UIInventoryWindow.OnClickSellManyWindow");
        Wait(1.5f);
        WindowManager::GetWindow<UISellManyWindow>()->Close();
        Wait(1.5f);
        close();
        EXPECT_EQ(Show(Type::Equipment).ThisWindowIndex, index);
        // The one change that counts as the player's own. It makes the tiles the preferred view
        // for the second round.
        SwitchView();
        close();
    }
}

// Sorts one page and checks that the order stays with that page alone, through closing, reopening
// and a change of view.
TEST_F(InventoryWindowTest, EachPageKeepsItsOrder) {
    // Looking up the button shows its page first, so each call also turns to that page.
    const auto order = [&](Type type) -> UIInventorySortButton& {
        return *Show(type).GetObject().FindBelow<UIInventorySortButton>();
    };
    auto& materials = order(Type::Materials);
    // Picking the count and then turning the order once gives the CountDesc that is expected
    // below.
    materials.sortTypePopupList->SetValue(TextOf("DIC_SORTKEY_COUNT"));
    Press("UIInventoryWindow.OnChangeSortOrder");
    const auto first = Show(Type::Materials).Cells()[0]->ItemCode;
    EXPECT_EQ(order(Type::Equipment).SortKey(), InventorySortKey::Default);
    WindowManager::GetOpenedInventoryWindow()->Close();
    Wait(0.7f);
    EXPECT_EQ(order(Type::Materials).SortKey(), InventorySortKey::CountDesc);
    EXPECT_EQ(Show(Type::Materials).Cells()[0]->ItemCode, first);
    SwitchView();
    EXPECT_EQ(order(Type::Materials).SortKey(), InventorySortKey::CountDesc);
    // While a stack is picked out for somebody else the kept order is passed over: the page that
    // gave CountDesc one step earlier now gives Default.
    UIInventoryWindowBase::Wishes.TemporarilyPickupStackItemCode = first;  // somebody else's order
    EXPECT_EQ(order(Type::Rune).SortKey(), InventorySortKey::Default);
    EXPECT_EQ(order(Type::Materials).SortKey(), InventorySortKey::Default);
}

// The player's equipment filter must not hide anything when gear is taken apart, and must still be
// set afterwards.
TEST_F(InventoryWindowTest, AFilterLeavesNothingOutThatCanBeTakenApart) {
    auto& filter = InventoryFilterModel::Get().Equipment;
    // Opens and closes the window on every call, so that the filter is met by a newly opened page
    // each time.
    const auto cells = [&] {
        UIAdvancedInventoryWindow::OpenDismantling();
        Wait(0.7f);
        UIDrama::Stop();
        const auto count = WindowManager::GetOpenedInventoryWindow()->Cells().size();
        WindowManager::GetOpenedInventoryWindow()->Close();
        Wait(0.7f);
        return count;
    };
    const auto all = cells();
    // Two empty pages would be equal as well, so there has to be something to count.
    EXPECT_GT(all, 0u);
    filter.RarityFilter = 1;
    EXPECT_EQ(cells(), all);
    EXPECT_EQ(filter.RarityFilter, 1);
}

TEST_F(InventoryWindowTest, ASaleIsSentOnce) {
    auto& list = Show(Type::Materials);
    const auto* cell = list.Cells()[0];
    const std::uint64_t code = cell->ItemCode;
    auto& window = OpenWindow<UIInventoryItemInfo>();
    // The window starts at 50 and one press on less makes it 49, the count that has to arrive in
    // sold.
    window.SetUp(cell->Item, 50);
    Wait(0.3f);
    Press("UICountChooser.OnLess");
    // No Wait stands between the two calls, so the second one comes before the window has gone.
    // Sent twice, the sale would leave 2 in requests and 98 in sold.
    Call("UIInventoryItemInfo.OnClickSell");
    Call("UIInventoryItemInfo.OnClickSell");
    Wait(0.5f);
    EXPECT_EQ(sold, (std::map<std::uint64_t, std::uint32_t>{{code, 49}}));
    EXPECT_EQ(requests, 1);
    EXPECT_FALSE(window.IsOpen());
}

// Follows a sale of several things: pick three, drop one, confirm, and see that the second request
// waits for the answer to the first.
TEST_F(InventoryWindowTest, SeveralAreSoldOneAfterTheOther) {
    // Has to be set before Show, which opens the view that is preferred. If the list came instead,
    // the cast to a reference would throw.
    Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(true);
    auto& tiles = dynamic_cast<UIAdvancedInventoryWindow&>(Show(Type::Materials));
    tiles.OpenSellManyWindow(false);
    Wait(0.7f);
    auto& sale = *WindowManager::GetWindow<UISellManyWindow>();
    const auto rows = [&] { return sale.GetObject().FindAllBelow<UISellManyCell>(); };
    std::vector<UIAdvancedInventoryItemCell*> cells;
    for (auto* cell : tiles.Cells())
        if (auto& tile = dynamic_cast<UIAdvancedInventoryItemCell&>(*cell); !tile.IsDisabled())
            cells.push_back(&tile);
    ASSERT_GE(cells.size(), 3u);
    for (int i = 0; i < 3; ++i)
        Tap(*cells[i]);
    // SelectNum is the tile's place in the order of picking. Once the first of three is dropped,
    // the third moves up from 3 to 2.
    EXPECT_EQ(cells[2]->SelectNum(), 3);
    Press("UIAdvancedInventoryWindow.SwitchDisplayMode");  // the list couldn't keep them
    Press("CommonDialog.Cancel");
    Wait(0.5f);
    ASSERT_EQ(rows().size(), 3u);
    EXPECT_EQ(rows().size(), 3u);
    Tap(*cells[0]);  // not that one
    EXPECT_EQ(cells[2]->SelectNum(), 2);
    EXPECT_EQ(rows().size(), 2u);
    Press("UISellManyWindow.OnClickSell");
    Wait(0.5f);
    // From here on the answers come from the test, which holds the sale after its first request.
    isBusy = true;
    Press("UISellManyConfirmWindow.OnClickConfirm");
    Wait(0.3f);
    // An answer about the automatic sale must not be taken for the one that is awaited. If it
    // were, the second request would go out and requests would be 2 already.
    server.sender.A2C_response_sellitem(0, enum_request_sell_state::autosell, {}, {}, {});  // nobody waits for that
    Wait(0.3f);
    EXPECT_EQ(requests, 1);
    // Cleared before the answer is sent, because that answer sets off the second request and
    // OnSell has to answer this one. Otherwise the sale would never come to its end.
    isBusy = false;
    server.sender.A2C_response_sellitem(0, enum_request_sell_state::sell, {}, {}, {});
    Wait(1);
    EXPECT_EQ(requests, 2);
    // Two requests with one stack each make two codes; the tile that was dropped isn't among them.
    EXPECT_EQ(sold.size(), 2u);
    EXPECT_FALSE(sold.contains(cells[0]->ItemCode));
    EXPECT_TRUE(rows().empty());
    EXPECT_FALSE(tiles.IsSellManyProcess);
    Tap(*cells[0]);
    Press("UISellManyWindow.OnClickSell");
    Wait(0.5f);
    // Closes the sale while its confirmation is still up. Picking has to end with it, and the
    // confirmation must not return when the sale is opened again.
    sale.Close();
    Wait(0.7f);
    EXPECT_FALSE(tiles.IsSelectManyMode());
    tiles.OpenSellManyWindow(false);
    Wait(0.7f);
    EXPECT_FALSE(IsSeen("UISellManyConfirmWindow"));
}

// Checks that a page of things that can't be sold refuses a tap and says so, and that the sale
// closes when the view changes.
TEST_F(InventoryWindowTest, WhatIsPickedToBeSoldIsNoAccessoryAndGoesWithTheTiles) {
    Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(true);
    auto& tiles = Show(Type::Materials);
    Press("UIAdvancedInventoryWindow.OnClickSellManyWindow");
    Wait(0.7f);
    Press("UIAdvancedInventoryWindow.tabs1");
    Wait(0.2f);
    Tap(*tiles.Cells()[0]);
    EXPECT_EQ(Told(), TextOf("DIC_WHY_NOT_THIS_ONE"));
    const auto& sale = *WindowManager::GetWindow<UISellManyWindow>();
    EXPECT_TRUE(sale.GetObject().FindAllBelow<UISellManyCell>().empty());
    // The first entry spells out std::pair so that the list has a type, which the other two take
    // on. On each page exactly one of the two hints must be seen.
    for (const auto& [page, canSell] : {std::pair("tabs5", false), {"tabs2", true}, {"tabs1", false}}) {
        Press("UIAdvancedInventoryWindow." + std::string(page));
        Wait(0.2f);
        EXPECT_EQ(IsSeen("pickHint"), canSell) << page;
        EXPECT_EQ(IsSeen("nothingToPickHint"), !canSell) << page;
    }
    // The page is now empty because of the filter and not because its things can't be sold, and
    // the hints have to keep these two apart.
    InventoryFilterModel::Get().Equipment.RarityFilter = 1 << 30;
    Press("UIAdvancedInventoryWindow.tabs0");
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("nothingInFilterHint") && !IsSeen("nothingToPickHint"));
    // No tile is picked, so the switch goes through without the question that had to be cancelled
    // in the test above.
    SwitchView();
    EXPECT_FALSE(sale.IsOpen());
    EXPECT_TRUE(IsOpen(WindowIndex::InventoryWindow));
}

TEST_F(InventoryWindowTest, AThingIsUsedWithoutTheGameMenu) {
    constexpr std::uint64_t kPotion = 8000000501;
    // The names stand in the order of the views: the list has the first button, and SwitchView
    // brings the tiles, whose detail panel has the second.
    for (const char* use : {"UIInventoryWindow.useItemButton", "UIMaterialDetailPanel.useItemButton"}) {
        Show(Type::Others).SelectItem(kPotion);
        Wait(0.3f);
        Press(use);
        EXPECT_TRUE(HasShown(WindowIndex::ConsumableItemInventory)) << use;
        EXPECT_FALSE(IsOpen(WindowIndex::GameMenu)) << use;
        SwitchView();
    }
}

// Opens the window a second time and lets a new inventory arrive, as after a synthesis. The same
// item has to be the active one.
TEST_F(InventoryWindowTest, TheChosenTileStaysWhenASynthesisIsLeft) {
    Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(true);
    auto& tiles = dynamic_cast<UIAdvancedInventoryWindow&>(Show(Type::Materials));
    Tap(*tiles.Cells()[3]);
    // Kept as a number, since the update may put another object in the place of the active item.
    const std::uint64_t code = tiles.ActiveItem()->ItemCode;
    tiles.Open();
    server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
    Wait(0.5f);
    EXPECT_EQ(tiles.ActiveItem()->ItemCode, code);
}

// Both rounds end with OK, but only the second one presses an icon before it. The listener may be
// called in that round alone.
TEST_F(InventoryWindowTest, OnlyAnotherFilterIsTold) {
    for (const bool isChanged : {false, true}) {
        UIInventoryFilterWindow::Open(InventoryTab::FilterType::Materials, {this, &ServerGame::Hear});
        Wait(0.7f);
        if (isChanged)
            Press("UIInventoryFilterIcon.OnClickIcon");
        Press("UIInventoryFilterWindow.OnClickOK");
        Wait(0.7f);
        EXPECT_EQ(Heard(), isChanged);
    }
}

TEST_F(InventoryWindowTest, GearIsTakenApartFromTheMenuOfOthers) {
    OpenWindow(WindowIndex::OthersPopupMenuWindow);
    Press("UIOthersPopupMenuWindow.OnClickDismantleExEquipment");
    Wait(0.7f);
    EXPECT_EQ(WindowManager::GetOpenedInventoryWindow()->CurrentTabType(), Type::Equipment);
    EXPECT_TRUE(IsSeen("dismantleButton"));
}

TEST_F(InventoryWindowTest, APartIsNewUntilItIsLookedAt) {
    // The badges need a manager of their own here. It is global, so the last line of the test
    // takes it away again.
    BadgeManager::SetInstance(Shared<BadgeManager>::Make());
    Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(true);
    auto& tiles = Show(Type::NorwendParts, Category::Norwend);
    const std::uint32_t part = tiles.Cells()[1]->Item->Serial;
    // Looks the part up by its serial on each call, because the cells may have changed since. A
    // badge without text doesn't count as a mark.
    const auto isNew = [&] {
        bool isMarked = false;
        for (const auto* cell : tiles.Cells())
            if (cell->Item->Serial == part)
                for (const auto* mark : cell->GetObject().FindAllBelow<UIStringBadge>())
                    isMarked |= !mark->label->text->empty();
        return isMarked;
    };
    EXPECT_TRUE(isNew());
    Tap(*tiles.Cells()[1]);
    EXPECT_FALSE(isNew());
    BadgeManager::SetInstance(nullptr);
}

TEST_F(InventoryWindowTest, TheRowOfAPartTellsAllAboutIt) {
    const auto tapRow = [this](const UIInventoryWindowBase& list) {
        GameTest::Tap(list.Cells()[0]->GetObject());
        Wait(0.7f);
        return IsOpen(WindowIndex::NorwendPartsExteriorInfo);
    };
    // The material comes first on purpose: nothing here closes the info window of the part, and it
    // would still be found open.
    EXPECT_FALSE(tapRow(Show(Type::Materials)));
    EXPECT_TRUE(tapRow(Show(Type::NorwendParts, Category::Norwend)));
}

// The button for the next thing in storage has to bring the list to its end, where the easel had
// no cell at first.
TEST_F(InventoryWindowTest, WhatCouldBeInstalledIsReachedWithoutScrolling) {
    const auto& list = Show(Type::NorwendFacility, Category::Norwend);
    constexpr std::uint64_t kEasel = 22'000'000'067;  // at the end of the list
    EXPECT_FALSE(list.GetItemCell(kEasel));
    const std::size_t count = ItemInventoryModel::Get().OtherItemInventoryInfoDic.size();
    // One press for each entry is the most that can be needed. The limit makes a button that
    // doesn't move on fail the test instead of running forever.
    for (std::size_t i = 0; i < count && !list.GetItemCell(kEasel); ++i) {
        Press("UIInventoryWindow.OnClickNextStored");
        Wait(0.1f);
    }
    EXPECT_TRUE(list.GetItemCell(kEasel));
}

// Three armchairs share one item code and differ by serial only, and 9001 already stands in the
// wagon. The button has to stop at each stored facility and skip that one.
TEST_F(InventoryWindowTest, OfEqualFacilitiesEachOneInStorageIsReached) {
    auto& self = InWorld<Norwend::Zoz::SelfPlayerFieldData>();
    FieldManager::SetInstance(std::make_shared<FieldManager>());
    FieldManager::GetInstance()->Self = self;
    inventory_struct facilities;
    // The flag holds one bit for each kind of inventory that the update carries.
    facilities.flag = 1u << enum_inventory_type::another;
    for (std::uint32_t serial = 9001; serial <= 9003; ++serial) {
        auto& armchair = facilities.another.items.emplace_back();
        armchair.serial = serial;
        armchair.itemcode = 22'000'000'063;
    }
    server.sender.A2C_update_inventory(facilities, {});
    self.NorwendInfo.facilities.emplace_back().serial = 9001;
    Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(true);
    const auto& tiles = dynamic_cast<UIAdvancedInventoryWindow&>(Show(Type::NorwendFacility, Category::Norwend));
    // The installed armchair is taken off the count. With 10 entries, 9 presses have to reach 9
    // different serials; one visited twice would leave the set too small.
    const std::size_t count = ItemInventoryModel::Get().OtherItemInventoryInfoDic.size() - 1;
    std::set<std::uint32_t> reached;
    for (std::size_t i = 0; i < count; ++i) {
        Press("UIAdvancedInventoryWindow.OnClickNextStored");
        reached.insert(tiles.ActiveItem()->Serial);
    }
    EXPECT_EQ(reached.size(), count);
    EXPECT_FALSE(reached.contains(9001));
}

TEST_F(InventoryWindowTest, WhatIsPickedToBeSoldStandsBelowTheTiles) {
    Display::SetSize({540, 1170});
    Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(true);
    const auto& tiles = Show(Type::Equipment).GetObject();
    Press("UIAdvancedInventoryWindow.OnClickSellManyWindow");
    Wait(1);
    const auto& view = tiles.FindDescendant("itemsScroll")->FindBelow<ScrollView>()->GetPanel();
    const auto* hint = WindowManager::GetWindow(WindowIndex::SellManyWindow)->GetObject().FindDescendant("pickHint");
    // The lower edge of the visible tiles goes through world space into the space of ui, where the
    // bounds of the hint are measured too. Height grows upwards, so the tiles' edge must be the
    // greater one.
    const float bottom = ui.ToLocal(view.GetObject().ToWorld(Vector2{0, view.ClipRegion().y})).y;
    EXPECT_GT(bottom, WidgetBounds(ui, *hint).Max().y);
    // The display is shared with the tests that follow, so its usual size is put back.
    Display::SetSize({1920, 1080});
}

// Each has a serial, and so an entry of its own.
TEST_F(InventoryWindowTest, TheSameRoomTwiceIsTwo) {
    inventory_struct rooms;
    rooms.flag = 1u << enum_inventory_type::another;
    // Takes the code of something already owned and adds it under a new serial. If the player had
    // 1, the tile must read 2.
    const std::uint64_t code = ItemInventoryModel::Get().OtherItemInventoryInfoDic.begin()->second->ItemCode;
    const int before = ItemInventoryModel::Get().GetPossessionCount(code);
    rooms.another.items.resize(1);
    rooms.another.items[0].serial = 9999;
    rooms.another.items[0].itemcode = code;
    server.sender.A2C_update_inventory(rooms, {});
    Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(true);
    auto& tiles = Show(Type::NorwendFacility, Category::Norwend);
    Tap(*tiles.GetItemCell(code));
    std::string shown;
    for (const auto* label : tiles.GetObject().FindAllBelow<Label>())
        if (label->GetObject().name == "itemCount" && label->IsShown())
            shown = label->text;
    EXPECT_EQ(shown, std::to_string(before + 1));
}

// Skills and good equipment need Old Gear.
TEST_F(InventoryWindowTest, OldGearIsNeverSoldByItself) {
    // Turns on whatever the settings window offers, the widest choice a player can make.
    AutoSellModel::AutoSellSettings all;
    for (const auto* choice :
         OpenWindow(WindowIndex::AutoSellSettingWindow).GetObject().FindAllBelow<UIAutoSellSettingData>())
        all.SellMaterialFlags.push_back(choice->info());
    const auto isSold = [&](std::uint64_t code) {
        return all.SatisfyConditions(*Norwend::Zoz::Tables().StackedItemTable.Find(code));
    };
    // Shows that the choices sell something at all; without it the refusal below would prove
    // nothing.
    EXPECT_TRUE(isSold(2'000'000'001));  // Iron Ore
    EXPECT_FALSE(isSold(2'000'000'009));
}

TEST_F(InventoryWindowTest, AnUpdateOfManyThingsMakesTheListOnce) {
    auto& list = Show(Type::Equipment);
    int count = 0;
    // The filter serves as a counter: it hands the things back unchanged and runs once whenever
    // the list is made.
    UIInventoryWindowBase::Wishes.TemporarilyFilterAction = [&](auto items) {
        ++count;
        return items;
    };
    list.ToggleTab(Type::Materials, true);
    // Changing the page has made the list already, and only the update is to be counted.
    count = 0;
    server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
    Wait(0.2f);
    EXPECT_EQ(count, 1);
    // The filter holds a reference to the local count while Wishes lives on, so it has to go
    // before the test ends.
    UIInventoryWindowBase::Wishes = {};
}

// Three screens, two views and five pages make 30 checks. The window is closed after each view, so
// that the next one opens with the changed setting.
TEST_F(InventoryWindowTest, ItCanBeReadOnEachScreen) {
    for (const Vector2 screen : {Vector2{1920, 1080}, {1440, 1080}, {2340, 1080}}) {
        Display::SetSize(screen);
        for (const bool isTiled : {false, true}) {
            Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(isTiled);
            for (const Type type : {Type::Equipment, Type::Accessory, Type::Materials, Type::Anima, Type::Others}) {
                ExpectReadable(Show(type).GetObject(), std::to_string(static_cast<int>(type)));
            }
            WindowManager::GetOpenedInventoryWindow()->Close();
            Wait(0.7f);
        }
    }
    Display::SetSize({1920, 1080});
}
