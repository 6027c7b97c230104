/*
 * Drives the accessory windows against a local server and a sample inventory. Tests put
 * accessories into ItemInventoryModel, open a window, press its buttons by name and then check
 * what the server was asked or what the window shows. The fixture's handlers note a request in one
 * shared list, and those for favourites and marks also answer, so that the client's models change
 * as in play. Waits let windows open and close between the steps.
 */
#include <map>

#include "devtools/GalleryWorld.h"
#include "engine/InputField.h"
#include "engine/PopupList.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/accessory_item_struct.h"
#include "protocol/characterinformation_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/accessory/UIAccessoryCommonInfo.h"
#include "ui/features/accessory/UIAccessoryCompositionWindow.h"
#include "ui/features/accessory/UIAccessoryDetailWindow.h"
#include "ui/features/accessory/UIAccessoryFilterWindow.h"
#include "ui/features/accessory/UIAccessoryMark.h"
#include "ui/features/accessory/UIAccessoryPicker.h"
#include "ui/features/accessory/UIAccessorySelectListWindow.h"
#include "ui/features/accessory/UIAccessorySynthesisWindow.h"
#include "ui/widgets/UIItemDataIcon.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::accessory_item_struct;
using Serials = std::vector<std::uint32_t>;

class AccessoryWindowsTest : public ServerGame {
public:
    void OnFavorite(std::uint32_t character, std::uint32_t place, std::uint32_t mode) {
        // The request is noted before the answer goes out. The 0 in front of the repeated
        // arguments is the result.
        asked = {character, place, mode};
        server.sender.A2C_response_favorite_equipment_accessory(0, character, place, mode);
    }
    void OnMark(std::uint32_t accessory, std::uint32_t mark) {
        asked = {accessory, mark};
        server.sender.A2C_response_mark_inventory_accessory(0, accessory, mark);
    }
    // Notes the request without an answer, so the accessories stay in the inventory.
    void OnRecycle(const Serials& accessories) { asked = accessories; }

protected:
    AccessoryWindowsTest() : ServerGame(kSampleWorld) {
        GalleryWorld::GiveSomeOfAll();
        server.receiver.C2A_request_favorite_equipment_accessory.Add(this, &AccessoryWindowsTest::OnFavorite);
        server.receiver.C2A_request_mark_inventory_accessory.Add(this, &AccessoryWindowsTest::OnMark);
        server.receiver.C2A_request_accessory_recycle.Add(this, &AccessoryWindowsTest::OnRecycle);
    }
    // The code is a small number added to the base of the item codes: 5 becomes 16,000,000,005.
    // Worn accessories get the serial 0, which therefore can't tell them apart.
    static accessory_item_struct Record(std::uint32_t serial, std::uint64_t code) {
        return {.inventoryslotid = serial, .itemcode = 16'000'000'000 + code, .effects = {{11, 20}}};
    }
    static Shared<AccessoryInventoryInfo> Give(std::uint32_t serial, std::uint64_t code) {
        // Puts the accessory into the inventory and returns the same shared object, so tests can
        // compare by identity. An entry under the same serial is replaced.
        return ItemInventoryModel::Get().AccessoryInventoryDic[serial] =
                   Shared<AccessoryInventoryInfo>::Make(Record(serial, code));
    }
    // Empties the list while reading it: a later call shows just what has been asked since, and an
    // empty result means that nothing was sent.
    Serials Asked() { return std::exchange(asked, {}); }
    Serials asked;
};

// Two rings that are alike: each is asked for by its own place.
TEST_F(AccessoryWindowsTest, AWornOneIsKnownByItsPlace) {
    auto& all = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    const std::uint32_t wearer = (*all.begin()).first;
    Norwend::Network::mission_protocol::characterinformation_struct record{.serial = wearer, .code = 60'000'000'103};
    // The first place is empty and the other two hold equal rings, so neither serial nor code
    // could say which one is meant.
    record.accessories = {{}, Record(0, 1), Record(0, 1)};
    const auto put = [&] { all[wearer] = Shared<CharacterInventoryInfo>::Make(record); };
    put();
    // Taken from the first record and held over the second put(), which replaces the character's
    // whole entry.
    const auto ring = all[wearer]->Accessories()[2];
    UIAccessoryDetailWindow::Create(ring);
    Wait(0.3f);
    EXPECT_TRUE(IsTextSeen(ui, FormatText(TextOf("DIC_ACCESSORIES_WORN_BY"), all[wearer]->Name)));
    put();  // he has changed meanwhile
    Press("UIAccessoryDetailPanel.OnClickFavorite");
    // Index 2 in the list is place 3 in the request, because places count from 1.
    EXPECT_EQ(Asked(), (Serials{wearer, 3, 1}));
    Frames(2);
    // The answer must reach the ring that the window was opened with, even though the character's
    // entry is a new one by now.
    EXPECT_TRUE(ring->favorite);
}

TEST_F(AccessoryWindowsTest, AMarkIsSentWhenItChanges) {
    UIAccessoryDetailWindow::Create(Give(7, 1));
    // The first round changes the mark, and the server's answer makes it the accessory's own. The
    // second taps the same mark again, which mustn't send anything.
    for (const bool isNew : {true, false}) {
        Wait(0.3f);
        Press("UIAccessoryDetailPanel.OnClickMark");
        Wait(0.5f);
        const auto& window = WindowManager::GetWindow(WindowIndex::AccessoryMarkWindow)->GetObject();
        const auto marks = window.FindAllBelow<UIAccessoryMark>();
        ASSERT_EQ(marks.size(), 7u);
        Tap(marks[3]->GetObject());
        Wait(0.5f);
        EXPECT_EQ(Asked(), isNew ? (Serials{7, UIAccessoryMark::Three}) : Serials());
    }
}

// Over the window that uses it up a ring is only looked at, and what has gone isn't shown any more.
TEST_F(AccessoryWindowsTest, DetailsOverOthersFollowTheInventory) {
    UIAccessoryDetailWindow::Create(Give(7, 2));
    Wait(0.5f);
    const auto window = WindowManager::GetWindow(WindowIndex::AccessoryDetailWindow);
    for (const char* name : {"enhanceButton", "composeButton", "synthesisButton", "sellButton", "favoriteButton"})
        EXPECT_FALSE(window->GetObject().FindDescendant(name)->IsActive()) << name;
    auto& inventory = ItemInventoryModel::Get();
    // Raised by hand, because changing the dictionary directly tells nobody. The first time the
    // ring is still there, which shows that an update alone doesn't close the window.
    inventory.OnInventoryUpdated.Raise(nullptr);
    EXPECT_TRUE(window->IsOpen());
    inventory.AccessoryInventoryDic.Erase(7);
    inventory.OnInventoryUpdated.Raise(nullptr);
    Wait(0.5f);
    EXPECT_FALSE(window->IsOpen());
}

TEST_F(AccessoryWindowsTest, AsManyBecomeOneAsItTakes) {
    constexpr std::uint64_t kGold = 10'000'000'000;
    ItemInventoryModel::Get().StackItemInventoryInfoDic[kGold] = Shared<StackItemInventoryInfo>::Make(kGold, 9999u);
    auto& window = OpenWindow<UIAccessorySynthesisWindow>();
    for (std::uint32_t place = 0; place < 3; ++place) {
        // Says which cell the next Setup fills, so it has to be set before each call.
        AccessorySynthesisModel::Get().CellIndex = place;
        window.Setup(Give(7 + place, 4));
    }
    Wait(0.5f);
    EXPECT_EQ(window.GetObject().FindAllBelow<UIAccessorySynthesisMaterialCell>().size(), 3u);
    Press("UIAccessorySynthesisWindow.OnClickConfirm");
    Press("CommonDialog.Ok");
    Wait(0.3f);
    // One request carries all three serials in the order of their cells, and it goes out once the
    // dialog has been confirmed.
    EXPECT_EQ(Asked(), (Serials{7, 8, 9}));
}

TEST_F(AccessoryWindowsTest, TheBestAreListedFirst) {
    // Given in an order that is neither rising nor falling in rarity, so leaving them as they came
    // would fail.
    const UIAccessoryPicker::Accessories candidates{Give(2, 1), Give(3, 5), Give(4, 3)};
    for (const bool isAgain : {false, true}) {  // the order stays
        auto& window = OpenWindow<UIAccessorySelectListWindow>();
        window.Setup(candidates, {});
        // The sort key is chosen in the first round alone. The second opens the window anew and
        // has to find the choice kept.
        if (!isAgain)
            window.GetObject().FindBelow<PopupList>()->SetValue(TextOf("DIC_SORTKEY_RARITY"));
        Wait(0.5f);
        const auto cells = window.GetObject().FindAllBelow<UIAccessorySelectCell>();
        ASSERT_EQ(cells.size(), 3u);
        EXPECT_GT(cells[0]->Item()->Rarity(), cells[1]->Item()->Rarity());
        EXPECT_GT(cells[1]->Item()->Rarity(), cells[2]->Item()->Rarity());
        window.Close();
        Wait(0.5f);
    }
}

TEST_F(AccessoryWindowsTest, ABoundIsAlwaysANumber) {
    UIAccessoryFilterWindow::Create({});
    Wait(0.5f);
    const auto window = WindowManager::GetWindow(WindowIndex::AccessoryFilterWindow);
    auto& most = *window->GetObject().FindAllBelow<InputField>()[1];
    const std::string all = most.Value();
    most.SetSelected(true);
    // An empty field is allowed while it is being edited. Leaving it puts the former number back.
    most.DeleteBack();
    EXPECT_EQ(most.Value(), "");
    most.SetSelected(false);
    EXPECT_EQ(most.Value(), all);
}

TEST_F(AccessoryWindowsTest, OnlyAConfirmedFilterIsTold) {
    int told = 0;
    for (const char* button : {"OnCloseButtonClicked", "OnOKButtonClicked"}) {
        // Checked at the start of the second round too, after the first window was closed without
        // OK.
        EXPECT_EQ(told, 0);
        UIAccessoryFilterWindow::Create({this, [&] { ++told; }});
        Wait(0.5f);
        Press(std::string("UIAccessoryFilterWindow.") + button);
        Wait(0.5f);
    }
    EXPECT_EQ(told, 1);  // also when nothing has changed
}

// The filter is that of all lists: what is chosen already stays, and is what counts.
TEST_F(AccessoryWindowsTest, AChosenOneStaysInTheList) {
    // 2 and 3 have the same code, so the filter alone treats them alike. Just the choice can make
    // a difference between them.
    const UIAccessoryPicker::Accessories candidates{Give(2, 1), Give(3, 1), Give(4, 5)};
    Shared<AccessoryInventoryInfo> chosen;
    OpenWindow<UIAccessorySelectListWindow>().Setup(
        candidates, {this, [&](const Shared<AccessoryInventoryInfo>& accessory) { chosen = accessory; }});
    Wait(0.5f);
    const auto listed = [&] {
        // Built anew at each call, since the cells may change when the list is filtered.
        std::map<std::uint32_t, UIAccessorySelectCell*> cells;
        for (auto* cell : ui.FindAllBelow<UIAccessorySelectCell>())
            cells[cell->Item()->Serial] = cell;
        return cells;
    };
    ASSERT_EQ(listed().size(), 3u);
    listed()[2]->OnClickAction(candidates[0]);
    // Bit n - 1 stands for n stars. The filter is set in the model behind the window's back, so
    // the sort button is pressed to have the list made again.
    InventoryFilterModel::Get().Accessory.RarityFilter = 1 << 2;  // three stars
    Press("UIAccessoryPicker.OnChangeSortOrder");
    Wait(0.2f);
    EXPECT_EQ(listed().size(), 2u);
    EXPECT_TRUE(listed().contains(2));
    Press("UIAccessorySelectListWindow.OnClickEquipButton");
    EXPECT_EQ(chosen, candidates[0]);
}

// A list shows it in the cell of another one.
TEST_F(AccessoryWindowsTest, OneThatTheTablesDontKnowLooksLikeNoOther) {
    UIAccessoryCompositionResultWindow::Create(Give(2, 1));
    Wait(0.5f);
    auto& info = *ui.FindBelow<UIAccessoryCommonInfo>();
    // Makes sure that the icon shows something first. Otherwise the 0 below wouldn't prove that an
    // unknown code clears it.
    EXPECT_NE(info.icon->ItemData().Code, 0u);
    info.Setup(Give(3, 999));
    EXPECT_EQ(info.icon->ItemData().Code, 0u);
}

// What somebody else wears is told anew with him: the choice goes on with what he wears now.
TEST_F(AccessoryWindowsTest, AChoiceFollowsItsWearer) {
    // Two calls give separate objects with the same content, as when a wearer's record arrives a
    // second time.
    const auto worn = [] {
        return Shared<AccessoryInventoryInfo>::Make(
            Record(0, 1), AccessoryInventoryInfo::Ability::OverLimitPredicator(),
            AccessoryInventoryInfo::Ability::AvailableEffectValueCalculator(), 3u);
    };
    const auto before = worn(), after = worn();
    Shared<AccessoryInventoryInfo> chosen;
    auto& window = OpenWindow<UIAccessorySelectListWindow>();
    window.Setup({before, Give(4, 5)},
                 {this, [&](const Shared<AccessoryInventoryInfo>& accessory) { chosen = accessory; }});
    Wait(0.5f);
    for (auto* cell : ui.FindAllBelow<UIAccessorySelectCell>())
        if (cell->Item() == before)
            cell->OnClickAction(before);
    // The old object is no longer among the candidates. The choice has to move to its successor,
    // or the button would hand out an accessory that the list doesn't hold any more.
    window.Update({after, Give(4, 5)});
    Press("UIAccessorySelectListWindow.OnClickEquipButton");
    EXPECT_EQ(chosen, after);
}
