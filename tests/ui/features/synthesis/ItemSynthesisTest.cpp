/*
 * Walks the item and anima synthesis through picking, counting, making and closing, and watches
 * where the player ends up. Stock comes in through Have as a server update, and what the windows
 * ask of the server is caught by the two receiver hooks. Picking is a detour: touching an empty
 * place closes the synthesis and opens the inventory, and setting the window up again with a code
 * puts that item into the place touched. Touching a filled place empties it. The window object
 * outlives its closing, so tests hold on to references across the detour.
 */
#include <algorithm>
#include <set>

#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "localworld/SampleInventory.h"
#include "masterdata/IconData.h"
#include "masterdata/ItemCodes.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/accessory/AccessoryInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "protocol/synthesis_recipe_struct.h"
#include "protocol/synthesis_result_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/inventory/UISimpleGetItemCell.h"
#include "ui/features/synthesis/UIAnimaSynthesisWindow.h"
#include "ui/features/synthesis/UIItemSynthesisMaterialCell.h"
#include "ui/features/synthesis/UIItemSynthesisWindow.h"
#include "ui/widgets/UICountChooser.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::AccessoryInventoryInfo;
using Norwend::Models::InventoryTabType;
using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::TextOf;
using NorwendData::kGold;

// Five of the second group make one of the third, for 100 gold.
class ItemSynthesisTest : public ServerGame {
public:
    // Keeps the latest request alone, so the size of recipes counts the recipes within one request
    // and not the requests made.
    void OnRecycle(const std::vector<synthesis_recipe_struct>& asked) { recipes = asked; }
    void OnConvert(std::uint32_t, std::uint64_t, const std::vector<stack_item_struct>& materials) { used = materials; }

protected:
    static constexpr std::uint64_t kOre = 2'000'000'001, kTail = 2'000'000'004, kHeart = 2'000'000'007;

    ItemSynthesisTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_recycleitem.Add(this, &ItemSynthesisTest::OnRecycle);
        server.receiver.C2A_request_item_convert.Add(this, &ItemSynthesisTest::OnConvert);
        // Gold for ten products, so that materials are the limit: 19 ore make three and leave 4
        // over, and 7 tails make one.
        Have({{kGold, 1000}, {kOre, 19}, {kTail, 7}});
    }
    // The amounts are what he has afterwards, not additions: 4 ore after 19 leaves 4. The flag is
    // a bit for each kind of inventory, and here it marks the stack part as the one filled in.
    void Have(const std::vector<stack_item_struct>& items) {
        inventory_struct changes;
        changes.flag = 1 << enum_inventory_type::stack;
        changes.stackitem.stackitems = items;
        server.sender.A2C_update_inventory(changes, {});
    }
    // Serves for starting and for coming back from the inventory with a pick: a second call with
    // another code adds to what is already chosen. Code 0 opens the window with nothing in it. No
    // origin is given, so a test that cares where the player came from sets the window up itself.
    UIItemSynthesisWindow& Begin(std::uint64_t code) {
        WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
            [=](UIItemSynthesisWindow& window) { window.SetupUpward(code, {}); });
        Wait(0.7f);
        return *WindowManager::GetWindow<UIItemSynthesisWindow>();
    }
    std::vector<UIItemSynthesisMaterialCell*> Places(const WindowBase& window) {
        return window.GetObject().FindAllBelow<UIItemSynthesisMaterialCell>();
    }
    // One number for each place with 0 for an empty one, so that a comparison tells where a
    // material lies as well as how much of it.
    std::vector<int> Counts(const WindowBase& window) {
        std::vector<int> counts;
        for (const auto* place : Places(window))
            counts.push_back(place->UseCount());
        return counts;
    }

    std::vector<synthesis_recipe_struct> recipes;
    std::vector<stack_item_struct> used;
};

TEST_F(ItemSynthesisTest, AnotherMaterialFillsThePlaceThatItWasPickedFor) {
    auto& window = Begin(kOre);
    EXPECT_EQ(Counts(window), (std::vector<int>{15, 0, 0, 0, 0}));  // for three
    ExpectReadableAnywhere(window.GetObject());                     // what it makes, too, is seen whole
    // A fourth product takes 20, but there are only 19 ore. All of them go in, and the one that is
    // missing has to come from another material.
    Press("UICountChooser.OnMore");
    EXPECT_EQ(Counts(window), (std::vector<int>{19, 0, 0, 0, 0}));
    // The third place is touched although the second is free too, so the pick must remember its
    // place and not take the first gap.
    Places(window)[2]->OnTouchIcon(*Places(window)[2]);
    Wait(1);
    EXPECT_FALSE(window.IsOpen());
    EXPECT_TRUE(IsOpen(WindowIndex::InventoryWindow));
    // The tail gives just the one that was missing: 19 + 1 = 20, enough for four.
    Begin(kTail);
    EXPECT_EQ(Counts(window), (std::vector<int>{19, 0, 1, 0, 0}));
    // Three products take 15. The tail goes out altogether and the ore falls from 19 to 15, so
    // that no odd pieces stay behind.
    Press("UICountChooser.OnLess");  // taken back from both alike
    EXPECT_EQ(Counts(window), (std::vector<int>{15, 0, 0, 0, 0}));
    for (auto* place : Places(window))
        if (!place->IsEmpty())
            place->OnTouchIcon(*place);
    // In round brackets the 5 is a size and gives five zeros; in braces it would be a single 5.
    EXPECT_EQ(Counts(window), (std::vector<int>(5)));
}

// All places together hold no more than it takes.
TEST_F(ItemSynthesisTest, StepsThatLeadNowhereAreGrey) {
    const auto& window = Begin(kOre);
    const auto canPress = [](const Component& part, const char* name) {
        return part.GetObject().FindDescendant(name)->Get<HitBox>().IsEnabled();
    };
    auto &ore = *Places(window)[0], &tail = *Places(window)[1];
    // Four more ore are at hand, but the 15 in the bowl are all that three products take.
    EXPECT_FALSE(canPress(ore, "moreButton"));
    // The place is empty, but nothing more fits, so the touch has to say why and not lead to the
    // inventory.
    tail.OnTouchIcon(tail);
    EXPECT_EQ(Told(), TextOf("DIC_WHY_ENOUGH_MATERIALS"));
    // Takes one ore out. With 14 of 15 there is room for exactly one, which the tail then fills:
    // 14 + 1 = 15, and the ore is stuck again.
    Press("UIItemSynthesisMaterialCell.OnUseNumDownButton");
    EXPECT_TRUE(canPress(ore, "moreButton"));
    tail.Setup(*Norwend::Zoz::ItemTableHelper::GetStackItem(kTail));
    EXPECT_EQ(Counts(window), (std::vector<int>{14, 1, 0, 0, 0}));
    EXPECT_FALSE(canPress(ore, "moreButton"));
    // Both places are emptied by these touches, so there is no material left from which another
    // product could be counted.
    tail.OnTouchIcon(tail);
    ore.OnTouchIcon(ore);
    EXPECT_FALSE(canPress(*window.GetObject().FindAllBelow<UICountChooser>()[0], "moreButton"));  // of nothing
}

TEST_F(ItemSynthesisTest, WhoeverHasChosenTooFewIsNotToldToBegin) {
    // One short of the five for a single product. All 4 still go in, but the button has to explain
    // what is missing and not ask whether to begin.
    Have({{kOre, 4}});
    const auto& window = Begin(kOre);
    EXPECT_EQ(Counts(window), (std::vector<int>{4, 0, 0, 0, 0}));
    Tap(*window.GetObject().FindDescendant("confirmButton"));
    EXPECT_EQ(Told(), TextOf("DIC_WHY_CHOOSE_MORE"));
}

// The first place is empty, and the player looks at his things in the other way meanwhile.
TEST_F(ItemSynthesisTest, WhatIsLeftAfterPickingIsOneInventoryWithItsButtons) {
    UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Others, InventoryTabType::Materials);
    Wait(0.7f);
    WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
        [](UIItemSynthesisWindow& window) { window.SetupUpward(kOre, WindowIndex::InventoryWindow); });
    Wait(0.7f);
    auto& window = *WindowManager::GetWindow<UIItemSynthesisWindow>();
    // A second material keeps the bowl from being empty once the first place has been cleared.
    Places(window)[1]->Setup(*Norwend::Zoz::ItemTableHelper::GetStackItem(kTail));
    // The first touch takes the ore out; the second finds the place empty and goes to the
    // inventory.
    Places(window)[0]->OnTouchIcon(*Places(window)[0]);
    Places(window)[0]->OnTouchIcon(*Places(window)[0]);
    Wait(1);
    EXPECT_TRUE(
        WindowManager::GetOpenedInventoryWindow()->GetTabToggle(InventoryTabType::Materials)->GetObject().IsActive());
    Press("UIInventoryWindow.SwitchDisplayMode");
    Wait(1);
    // After the switch another window is the open inventory. It is held here because the checks at
    // the end have to look at this one again.
    const auto& tiles = *WindowManager::GetOpenedInventoryWindow();
    // While something is being picked, selling is hidden; it has to return once the synthesis is
    // over.
    EXPECT_FALSE(tiles.GetObject().FindDescendant("sellManyButton")->IsActive());
    // Back to the synthesis without having picked anything.
    Norwend::Models::SynthesisModel::Get().OpenSynthesisWindow();
    Wait(0.7f);
    Press("UIItemSynthesisWindow.OnClickCloseButton");
    Wait(0.7f);
    // The synthesis began from this window, but the player has changed to the tiles since.
    // Reopening it would leave two inventories on the screen.
    EXPECT_FALSE(IsOpen(WindowIndex::InventoryWindow));
    EXPECT_TRUE(tiles.IsOpen());
    EXPECT_TRUE(tiles.GetObject().FindDescendant("sellManyButton")->IsActive());
}

// However he picks, and wherever he has left the one before.
TEST_F(ItemSynthesisTest, EachSynthesisLeadsBackWhereItBegan) {
    // Unlike Begin it names where the player comes from, which is what this test is about.
    const auto begin = [this](WindowIndex from) -> UIItemSynthesisWindow& {
        WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
            [=](UIItemSynthesisWindow& window) { window.SetupUpward(kOre, from); });
        Wait(0.7f);
        return *WindowManager::GetWindow<UIItemSynthesisWindow>();
    };
    auto& window = begin(WindowIndex::MaterialLibraryDetailWindow);
    Press("UIItemSynthesisMaterialCell.OnUseNumDownButton");  // room for another one
    Places(window)[2]->OnTouchIcon(*Places(window)[2]);
    Wait(1);
    // This comes back from picking and names no origin. The one given at the start has to survive,
    // or closing would lead nowhere.
    Begin(kTail);
    EXPECT_EQ(window.previousWindow, WindowIndex::MaterialLibraryDetailWindow);
    // Emptied places are skipped, since touching one of them would open the inventory instead.
    for (auto* place : Places(window))
        if (!place->IsEmpty())
            place->OnTouchIcon(*place);
    Places(window)[0]->OnTouchIcon(*Places(window)[0]);
    Wait(1);
    // He gives up picking. The start that follows is a new one and must take the inventory as its
    // origin, not the library left over from before.
    Press("UIInventoryWindow.OnClickClose");
    Wait(1);
    begin(WindowIndex::InventoryWindow);
    EXPECT_EQ(window.previousWindow, WindowIndex::InventoryWindow);
}

// He has taken the only material out again, and begins anew.
TEST_F(ItemSynthesisTest, TheFirstMaterialIsPickedWhereThePlayerWas) {
    UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Others, InventoryTabType::Rune);
    Wait(0.7f);
    auto& window = Begin(kOre);
    // Out with the ore first, then on to the inventory.
    for (int times = 0; times < 2; ++times)
        Places(window)[0]->OnTouchIcon(*Places(window)[0]);
    Wait(1);
    const auto& inventory = *WindowManager::GetOpenedInventoryWindow();
    // With nothing in the bowl there is no material to match, so the inventory stays at the runes
    // where he left it and does not jump to the materials.
    EXPECT_EQ(inventory.CurrentTabType(), InventoryTabType::Rune);
    EXPECT_TRUE(inventory.GetTabToggle(InventoryTabType::Others)->GetObject().IsActive());
    EXPECT_FALSE(inventory.GetTabToggle(InventoryTabType::Anima)->GetObject().IsActive());
}

TEST_F(ItemSynthesisTest, WhoChoosesNoFirstMaterialComesBackToTheBowl) {
    auto& window = Begin(0);
    Places(window)[0]->OnTouchIcon(*Places(window)[0]);
    Wait(1);
    const auto inventory = WindowManager::GetOpenedInventoryWindow();
    ASSERT_TRUE(inventory);
    // Asks for the whole hierarchy, because the button may be hidden by a part above it as well as
    // by itself.
    EXPECT_FALSE(inventory->GetObject().FindDescendant("sellItemButton")->IsActiveInHierarchy());
    Press("UIInventoryWindow.OnClickClose");
    Wait(1);
    // Closing the inventory without a choice leads back to the same window and does not end the
    // synthesis.
    EXPECT_TRUE(window.IsOpen());
    Press("UIItemSynthesisWindow.OnClickCloseButton");
    Wait(1);
    EXPECT_FALSE(window.IsOpen());
    // None was open before the synthesis began, so none may be left over.
    EXPECT_FALSE(WindowManager::GetOpenedInventoryWindow());
}

TEST_F(ItemSynthesisTest, WhoeverPicksTheFirstMaterialIsStillLedBackToTheWagon) {
    const auto open = [this](std::uint64_t code, WindowIndex from) {
        WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
            [=](UIItemSynthesisWindow& window) { window.SetupUpward(code, from); });
        Wait(1);
    };
    open(0, WindowIndex::NorwendFacilityEdit);
    const auto window = WindowManager::GetWindow<UIItemSynthesisWindow>();
    // First he gives up, then he picks. The pick names the inventory as its origin, yet closing at
    // the end must not open it: the origin given first holds through both rounds.
    for (const bool isChosen : {false, true}) {
        Places(*window)[0]->OnTouchIcon(*Places(*window)[0]);
        Wait(1);
        if (isChosen)
            open(kOre, WindowIndex::InventoryWindow);  // as its cell does
        else
            Press("UIInventoryWindow.OnClickClose");
        Wait(1);
    }
    Press("UIItemSynthesisWindow.OnClickCloseButton");
    Wait(1);
    EXPECT_FALSE(window->IsOpen() || WindowManager::GetOpenedInventoryWindow());
}

// Neither among the rows nor beside the tiles.
TEST_F(ItemSynthesisTest, AccessoriesAreNoFirstMaterial) {
    const accessory_item_struct ring{.inventoryslotid = 7, .itemcode = 16'000'000'002, .effects = {{11, 20}}};
    // Put in under 7, the same slot that the ring itself carries.
    ItemInventoryModel::Get().AccessoryInventoryDic[7] = Shared<AccessoryInventoryInfo>::Make(ring);
    // Goes by the object names throughout the window, so that buttons in the rows and those beside
    // the tiles are both counted.
    const auto offers = [](const UIInventoryWindowBase& inventory) {
        static const std::set<std::string> names{"enhanceButton", "mergeItemButton", "composeButton", "synthesisButton",
                                                 "sellButton"};
        return std::ranges::count_if(inventory.GetObject().FindAllBelow<Button>(),
                                     [](const auto* button) { return names.contains(button->GetObject().name); });
    };
    UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Others, InventoryTabType::Accessory);
    // Looked at first as an ordinary inventory and then while a first material is being chosen, so
    // that the same checks have to turn out differently.
    for (const bool isChoosing : {false, true}) {
        if (isChoosing) {
            auto& place = *Places(Begin(0))[0];
            place.OnTouchIcon(place);
        }
        // Each pass ends by switching to the other display. The two together lead from the rows to
        // the tiles and back, and the second round starts where the first did.
        for (const char* other :
             {"UIInventoryWindow.SwitchDisplayMode", "UIAdvancedInventoryWindow.SwitchDisplayMode"}) {
            SCOPED_TRACE(other);
            Wait(1);
            auto& inventory = *WindowManager::GetOpenedInventoryWindow();
            const auto& hint = *inventory.GetObject().FindDescendant("pickHint");
            // The hint belongs to materials while choosing. Going there first shows that it can
            // appear, before the accessories have to hide it.
            inventory.ToggleTab(InventoryTabType::Materials, true);
            EXPECT_EQ(hint.IsActive(), isChoosing);
            inventory.ToggleTab(InventoryTabType::Accessory, true);
            Wait(0.3f);
            EXPECT_FALSE(hint.IsActive());
            // Works both ways: no button while choosing, but at least one otherwise. An inventory
            // that never had such buttons would fail the first round.
            EXPECT_EQ(offers(inventory) == 0, isChoosing);
            Press(other);
        }
    }
}

// Whoever has begun there takes his only material out again, chooses no other one and gives up.
TEST_F(ItemSynthesisTest, TheInventoryComesBackWhole) {
    // A picture of the inventory taken as yes and no: which tabs are seen, whether many things can
    // be sold, and whether the ore has a cell. Two pictures compare as a whole.
    const auto parts = [] {
        const auto inventory = WindowManager::GetOpenedInventoryWindow();
        std::vector<bool> seen;
        for (const auto& tab : InventoryTab::All())
            seen.push_back(inventory->GetTabToggle(tab.type)->GetObject().IsActive());
        seen.push_back(inventory->GetObject().FindDescendant("sellManyButton")->IsActive());
        seen.push_back(inventory->GetItemCell(kOre));
        return seen;
    };
    UIInventoryWindowBase::ShowInventory(InventoryTab::Category::Others, InventoryTabType::Materials);
    Wait(0.7f);
    const auto before = parts();
    WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
        [](UIItemSynthesisWindow& window) { window.SetupUpward(kOre, WindowIndex::InventoryWindow); });
    Wait(0.7f);
    auto& place = *Places(*WindowManager::GetWindow<UIItemSynthesisWindow>())[0];
    for (int times = 0; times < 2; ++times)
        place.OnTouchIcon(place);
    Wait(1);
    // Without this the last comparison would prove little: picking has to change the inventory
    // before it can be put back.
    EXPECT_NE(parts(), before);
    // Two steps back: from picking to the synthesis, and from there to the inventory where it all
    // began.
    Press("UIInventoryWindow.OnClickClose");
    Wait(1);
    Press("UIItemSynthesisWindow.OnClickCloseButton");
    Wait(1);
    ASSERT_TRUE(IsOpen(WindowIndex::InventoryWindow));
    EXPECT_EQ(parts(), before);
}

TEST_F(ItemSynthesisTest, OnlyWhoLeavesTheInventoryComesBackToHisAnima) {
    // Closing the inventory himself means going back to the synthesis. When all windows are closed
    // for him, it must not come up again. Either way nothing has been picked, so the code stays 0.
    for (const bool isOwnWish : {true, false}) {
        auto& window = OpenWindow<UIAnimaSynthesisWindow>();
        auto& place = *Places(window)[0];
        place.OnTouchIcon(place);
        Wait(1);
        EXPECT_FALSE(window.IsOpen());
        if (isOwnWish)
            Press("UIInventoryWindow.OnClickClose");
        else
            WindowManager::CloseOpenWindows();
        Wait(1);
        EXPECT_EQ(window.IsOpen(), isOwnWish);
        EXPECT_EQ(window.DstItemCodeTemp(), 0u);
    }
}

TEST_F(ItemSynthesisTest, SecondAnimaAreConverted) {
    Have(LocalWorld::SampleAnima());
    const auto& animas = ItemInventoryModel::Get().Anima2InventoryDic;
    auto& window = OpenWindow<UIAnimaSynthesisWindow>();
    window.Setup(0, animas.begin()->first, UIAnimaSynthesisWindow::eSynthesisType::Convert);
    Places(window)[0]->OnTouchIcon(*Places(window)[0]);
    Wait(1);
    // A set, so that equal labels fall together: it matches only if there is at least one active
    // button and every one of them says convert.
    std::set<std::string> buttons;
    for (const auto* cell : WindowManager::GetOpenedInventoryWindow()->Cells())
        if (const auto* button = cell->GetObject().FindDescendant("mergeItemButton"); button->IsActive())
            buttons.insert(button->FindBelow<Label>(true)->text);
    EXPECT_EQ(buttons, std::set{TextOf("DIC_INVENTORY_CELL_BUTTON_CONVERT")});
}

TEST_F(ItemSynthesisTest, ItIsMadeOnceMoreAsLongAsThereIsEnough) {
    const auto& window = Begin(kOre);
    // The button first brings up a question, so it takes two presses before anything is asked of
    // the server.
    const auto make = [this] {
        Press("UIItemSynthesisWindow.OnClickConfirmButton");
        Press("CommonDialog.Ok");
        Wait(0.3f);
    };
    make();
    // Neither a refusal nor a failed product may end the synthesis: the window stays, and the next
    // make has to get through again.
    server.sender.A2C_response_recycleitem({{enum_result_state::error_injustice_param, {}, {}}});
    EXPECT_EQ(Told(), TextOf("DIC_ITEM_MERGE_RESULT_DIALOG_ERROR_INJUSTICE_PARAM"));
    EXPECT_TRUE(window.IsOpen());
    make();
    server.sender.A2C_response_recycleitem({{enum_result_state::error_product_fail, {}, {}}});
    EXPECT_EQ(Told(), TextOf("DIC_ITEM_MERGE_RESULT_DIALOG_FAILED_MESSAGE"));
    make();
    // Longer than the window waits for an answer. The player has to be told, and the request that
    // never ended must not block the next one.
    Wait(31);  // no answer comes
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_COMMUNICATION"));
    make();
    // Three products go out as three recipes of 5 ore each, not as one of 15.
    ASSERT_EQ(recipes.size(), 3u);
    EXPECT_EQ(recipes[2].material_items, (std::vector<stack_item_struct>{{kOre, 5}}));
    // Of the 19 ore, 15 are used up. The new stock arrives before the results do, so the dialog
    // has to open with 4 in mind.
    Have({{kOre, 4}});
    server.sender.A2C_response_recycleitem({{enum_result_state::success, {}, {{kHeart, 1}}},
                                            {enum_result_state::success_great, {}, {{kHeart, 2}}},
                                            {enum_result_state::error_product_fail, {}, {}}});
    Wait(0.7f);
    const auto* dialog = WindowManager::GetWindow(WindowIndex::ItemSynthesisResultDialog).Get();
    ASSERT_TRUE(dialog);
    // Three results but two cells: the failed one brought nothing that could be shown.
    EXPECT_EQ(dialog->GetObject().FindAllBelow<UISimpleGetItemCell>().size(), 2u);
    const auto& onceMore = dialog->GetObject().FindDescendant("onceMoreButton")->Get<Button>();
    // Once more would take 15 again, and 4 are there; the label names both numbers.
    EXPECT_FALSE(onceMore.IsClickable());
    EXPECT_EQ(dialog->GetObject().FindDescendant("missingLabel")->Get<Label>().text,
              FormatText(TextOf("DIC_ITEM_MERGE_ONCE_MORE_MATERIALS"), 15, 4));
    // The dialog is still open and has to follow the stock: with 15 ore the button wakes up.
    Have({{kOre, 15}});
    EXPECT_TRUE(onceMore.IsClickable());
    // Emptied so that a request sent by the next press could not hide behind the old one.
    recipes.clear();
    Press("UIItemSynthesisResultDialog.OnClickSuccessiveSynthesisButton");
    EXPECT_EQ(Counts(window), (std::vector<int>{15, 0, 0, 0, 0}));
    EXPECT_TRUE(recipes.empty());  // other materials are looked at first
    Press("UIItemSynthesisWindow.OnClickCloseButton");
    Wait(0.7f);
    EXPECT_FALSE(window.IsOpen());
}

TEST_F(ItemSynthesisTest, GoldThatIsMissingCanBeHad) {
    // The 19 ore are enough for three products, which cost 300, so 50 are missing. Confirming must
    // lead to where gold can be had, and no request may go out.
    Have({{kGold, 250}});
    Begin(kOre);
    Press("UIItemSynthesisWindow.OnClickConfirmButton");
    EXPECT_TRUE(HasShown(WindowIndex::SellGoldItemWindow));
    EXPECT_TRUE(recipes.empty());
}
