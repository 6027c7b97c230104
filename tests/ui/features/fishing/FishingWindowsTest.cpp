/*
 * Plays the windows around fishing in a running field: stopping the rod, the card of a catch,
 * equipment, characters, records and rankings. The fixture puts a rod and two kinds of bait into
 * the inventory, enters the field and switches fishing mode on. Tests then send the server's
 * messages by hand, press buttons and mostly check the result by the texts that a window's labels
 * contain. What the client sends back on a fight is kept in `thumb` and `cancelled`, while
 * `field->IsInFishingMode` tells whether the windows have let go of fishing.
 */
#include "core/WindowIndex.h"
#include "core/settings/Config.h"
#include "engine/Camera.h"
#include "field/scene/FieldFishing.h"
#include "localworld/SampleInventory.h"
#include "masterdata/lookups/Fishing.h"
#include "models/fishing/FishingRecordModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/fishing/UIFishingCharacterWindow.h"
#include "ui/features/fishing/UIFishingEquipmentWindow.h"
#include "ui/features/fishing/UIFishingResultWindow.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIModelViewManager.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

namespace {

class FishingWindowsTest : public FieldGame {
protected:
    FishingWindowsTest() {
        auto& things = Norwend::Models::ItemInventoryModel::Get().StackItemInventoryInfoDic;
        // Three of each, placed in the model directly, before the field is entered.
        for (const std::uint64_t code : {kRod, kCrumbs, kWorm})
            things[code] = Shared<Norwend::Models::StackItemInventoryInfo>::Make(code, 3);
        server.receiver.C2A_response_fishing_rodaction_start.Add(this, &FishingWindowsTest::OnThumb);
        server.receiver.C2A_request_fishing_cancel.Add(this, &FishingWindowsTest::OnCancel);
        Enter();
        // No window has been opened yet that could have switched this on.
        field->IsInFishingMode = true;
    }
    // `thumb` is optional, so that no answer can be told from an answer of 0.
    void OnThumb(std::uint32_t place) { thumb = place; }
    void OnCancel() { ++cancelled; }
    // Sends an update with one stack in it, and the flag has just the bit for stacks. The count is
    // the new total, not an addition: with 3 worms in the inventory, Have(kWorm, 8) makes 8 and
    // not 11.
    void Have(std::uint64_t code, std::uint32_t count) {
        inventory_struct changes;
        changes.flag = 1u << enum_inventory_type::stack;
        changes.stackitem.stackitems = {{code, count}};
        server.sender.A2C_update_inventory(changes, {});
    }

    // What a player reads in a window.
    bool Says(WindowIndex index, std::string_view text) {
        // A label only has to contain the text, and capitals matter. Short texts therefore match a
        // lot: "-" is found in any label with a dash.
        const auto window = WindowManager::GetWindow(index);
        for (const auto* label : window->GetObject().FindAllBelow<Label>())
            if (label->text.Get().find(text) != std::string::npos)
                return true;
        return false;
    }
    // Opens the card of a catch and waits until it has finished moving. With the usual 60 points
    // of experience no new level comes up, while 120 brings level 2.
    void ShowCatch(const fishing_fish_struct& caught, const fishing_fish_struct& old, std::uint64_t expAfter = 60,
                   const UIFishingResultWindow::Rewards& rewards = {}) {
        // Captures by value, so the set-up has its own copies whenever the window manager runs it.
        const auto setUp = [=](UIFishingResultWindow& window) {
            window.Setup(0, caught, old, rewards, {11}, 0, expAfter);
        };
        WindowManager::CreateAndOpen<UIFishingResultWindow>(setUp);
        Wait(10);
    }

    static constexpr std::uint64_t kRod = 18000011001, kCrumbs = 17000001001, kWorm = 17000001002;
    std::optional<std::uint32_t> thumb;
    int cancelled = 0;
};

}  // namespace

TEST_F(FishingWindowsTest, TheThumbIsWhereThePlayerStopsIt) {
    OpenWindow(WindowIndex::FishingActionWindow);
    // This is 256 milliseconds before a 32-bit clock starts again at 0, so kBegin + 9500 is 9244,
    // less than the beginning. The unsigned difference is still 9500, the 9.5 seconds that the
    // window has to show.
    constexpr std::uint32_t kBegin = 0xFFFFFF00;  // the clock's last digits begin anew meanwhile
    server.sender.A2C_request_fishing_rodaction_start(1, 1, kBegin, kBegin + 9500, 1, 66, 1);
    Wait(1);
    Press("UIFishingActionWindow.OnClickStop");  // too early: nothing runs yet
    Wait(1.5f);
    // After 2.5 seconds the early press has sent nothing, and the full time is still on display:
    // neither thumb nor clock has started.
    EXPECT_FALSE(thumb);
    EXPECT_TRUE(Says(WindowIndex::FishingActionWindow, "9.5s left"));
    Wait(1.5f);  // there and on its way back
    Press("UIFishingActionWindow.OnClickStop");
    ASSERT_TRUE(thumb);
    // The tolerance of 15 allows for frames that don't fall exactly on the moment of the press.
    EXPECT_NEAR(*thumb, 70, 15);
    Wait(12);
    // Twelve seconds are more than the whole 9.5, so a clock that went on after the press would by
    // now show a minus.
    EXPECT_FALSE(Says(WindowIndex::FishingActionWindow, "-"));  // the time stands still, too
}

TEST_F(FishingWindowsTest, AFightThatNobodyKnowsIsGivenUp) {
    OpenWindow(WindowIndex::FishingActionWindow);
    // There is no fight with the number 999. The window has to tell the server once and close,
    // instead of waiting for a fight that can't begin.
    server.sender.A2C_request_fishing_rodaction_start(1, 1, 0, 5000, 999, 100, 1);
    EXPECT_EQ(cancelled, 1);
    EXPECT_FALSE(IsOpen(WindowIndex::FishingActionWindow));
}

TEST_F(FishingWindowsTest, TheCardTellsARecordFromAFirstCatch) {
    // The new fish measures 20 cm each time. Without an older one it is a first catch, against 12
    // it is a record, and against an equal 20 it is neither: a record has to be longer.
    const struct {
        fishing_fish_struct old;
        const char* text;
        bool isNew;
    } cases[] = {{{}, "Nice Catch!", true}, {{1, 12}, "New Record!", false}, {{1, 20}, "Nice Catch!", false}};
    for (const auto& one : cases) {
        ShowCatch({1, 20, 0.5f}, one.old);
        EXPECT_TRUE(Says(WindowIndex::FishingResultWindow, "Brook Dart"));
        EXPECT_TRUE(Says(WindowIndex::FishingResultWindow, one.text));
        // "New Record!" doesn't match this, because the search distinguishes capitals.
        EXPECT_EQ(Says(WindowIndex::FishingResultWindow, "NEW"), one.isNew);
        EXPECT_TRUE(Says(WindowIndex::FishingResultWindow, "20.0 cm"));
        Press("UIFishingResultWindow.OnClickClose");  // without rewards it closes at once
        Wait(0.3f);
        EXPECT_FALSE(IsOpen(WindowIndex::FishingResultWindow));
    }
}

// Also when the screen is turned meanwhile.
TEST_F(FishingWindowsTest, TheFishIsSeenBesideItsCardOrAboveIt) {
    // The place of the fish is read from the camera of its model view, so there has to be a
    // manager for such views before the card opens.
    ui.Add<UIModelViewManager>();
    ShowCatch({1, 20, 0.5f}, {});
    const auto& window = WindowManager::GetWindow(WindowIndex::FishingResultWindow)->GetObject();
    for (const Vector2 screen : {Vector2{1280, 720}, {540, 1170}}) {
        // The card stays open while the size changes, so it has to arrange itself anew within
        // these frames.
        Display::SetSize(screen);
        Frames(3);
        // The camera's rectangle is given in parts of the screen, from 0 to 1, and the card's in
        // units of the screen. Hence the products with the screen's size below.
        const Rect fish = window.FindBelow<UIAvatarComponent>()->View->GetCamera()->part;
        const Rect card = PlaceOf(*window.FindDescendant("mainContainer"));
        if (screen.x > screen.y) {
            // On a wide screen the middle of the fish lies left of the card.
            EXPECT_LE((fish.x + fish.width / 2) * screen.x, card.x);
        } else {
            EXPECT_EQ(fish.width, 1);
            // On a tall one the picture takes the full width, and the middle of the fish lies
            // above the card's upper edge, with y counting upwards.
            EXPECT_GE((fish.y + fish.height / 2) * screen.y, card.y + card.height);
            EXPECT_NEAR(card.x + card.width / 2, screen.x / 2, 2);
        }
    }
}

TEST_F(FishingWindowsTest, RewardsAndANewLevelComeBeforeTheEnd) {
    for (const bool hasRewards : {true, false}) {
        ShowCatch({1, 20, 0.5f}, {}, 120,
                  hasRewards ? UIFishingResultWindow::Rewards{{10000000000, 50}, {10000000000, 20}}
                             : UIFishingResultWindow::Rewards());
        // This press doesn't close the card yet. It first brings the rewards, if there are any,
        // and then the new level. The card goes when the last of them has been closed.
        Press("UIFishingResultWindow.OnClickClose");
        if (hasRewards)
            Press("UISimpleGetItemWindow.OnClickClose");
        Wait(0.5f);
        EXPECT_TRUE(IsOpen(WindowIndex::FishingResultWindow));
        EXPECT_TRUE(Says(WindowIndex::FishingLevelUpWindow, "Lv. 2"));
        Press("UIFishingLevelUpWindow.OnClickClose");
        Wait(0.3f);
        EXPECT_FALSE(IsOpen(WindowIndex::FishingResultWindow));
    }
}

TEST_F(FishingWindowsTest, BaitIsEquippedByATouch) {
    OpenWindow(WindowIndex::FishingWindow);
    EXPECT_TRUE(field->IsInFishingMode);
    Press("UIFishingWindow.OnClickFishingBait");
    Wait(0.5f);
    const auto& window = WindowManager::GetWindow(WindowIndex::FishingEquipmentWindow)->GetObject();
    const auto cells = [&] { return window.FindAllBelow<UIFishingEquipmentCell>(); };
    ASSERT_EQ(cells().size(), 3u);  // the rod, and what may be chosen
    // The last cell is the worm, as the saved code shows.
    Tap(cells().back()->GetObject());
    EXPECT_EQ(Config::GetGameConfig().FishEquipmentBait.value(), static_cast<std::int64_t>(kWorm));
    Wait(0.2f);
    ASSERT_EQ(cells().size(), 3u);  // the worm hangs on the line, and the crumbs are left
    // The equipment lies over the fishing window, so it goes first. Closing the fishing window is
    // what ends fishing mode.
    Press("UIFishingEquipmentWindow.OnClickCancel");
    Press("UIFishingWindow.OnClickClose");
    Wait(0.3f);
    EXPECT_FALSE(field->IsInFishingMode);
}

TEST_F(FishingWindowsTest, WhatIsBoughtCountsForAllWhoWaitForIt) {
    constexpr std::uint64_t kLicence = 8000000980;
    constexpr std::uint32_t kJory = 4;
    auto& window = OpenWindow<UIFishingCharacterWindow>();
    Press("UIFishingCharacterWindow.OnClickTabFairyChara");
    // Every cell is given the same character, so it doesn't matter which one the press below
    // finds.
    for (auto* cell : window.GetObject().FindAllBelow<UIFishingCharacterCell>())
        cell->Setup(window, FishingTableHelper::GetFishCharacterData(kJory));
    Press("UIFishingCharacterCell.OnClickPurchaseButton");
    Press("CommonDialog.Ok");
    Wait(0.5f);
    // The licence arrives while the shop is still open. The cell has to show it after the return,
    // without being set up again.
    Have(kLicence, 1);
    WindowManager::Close(WindowIndex::ShopWindow);
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("objRootEnable"));
    EXPECT_FALSE(IsSeen("objRootDisable"));
}

// On whatever way he has come to the shop.
TEST_F(FishingWindowsTest, BaitThatIsBoughtMeanwhileIsCounted) {
    Config::GetGameConfig().FishEquipmentBait.SetValue(static_cast<std::int64_t>(kWorm));
    const auto& window = OpenWindow(WindowIndex::FishingWindow).GetObject();
    OpenWindow(WindowIndex::ShopWindow);
    Have(kWorm, 8);
    WindowManager::Close(WindowIndex::ShopWindow);
    Wait(0.5f);
    const std::string count = window.FindDescendant("labelBaitCount")->Get<Label>().text;
    EXPECT_NE(count.find('8'), std::string::npos) << count;
}

TEST_F(FishingWindowsTest, WhoeverLeavesTheOutfitsFishesAgain) {
    ui.Add<UIModelViewManager>();
    // The outfits are shown on the player's characters, so there have to be some.
    server.sender.A2C_response_inventory(LocalWorld::SampleInventory());
    for (const bool isPlayer : {true, false}) {
        OpenWindow(WindowIndex::FishingWindow);
        OpenWindow(WindowIndex::FishingCharacterWindow);
        Press("UIFishingCharacterCell.OnClickChangeCostume");
        Wait(1);
        // Going to the outfits suspends fishing mode. How the player leaves them decides whether
        // it comes back.
        ASSERT_TRUE(IsOpen(WindowIndex::CharacterWindow) && !field->IsInFishingMode);
        if (isPlayer)
            Press("CharacterWindow.OnClickClose");
        else
            WindowManager::ShowFieldMenu();  // somebody talks to him, say
        // If he closes them himself, he is back among the fishing characters and fishes on. If the
        // field's menu was called instead, the way back is dropped, and neither the window nor the
        // mode may return.
        Wait(1);
        EXPECT_EQ(field->IsInFishingMode, isPlayer);
        EXPECT_EQ(IsOpen(WindowIndex::FishingCharacterWindow), isPlayer);
        EXPECT_FALSE(IsOpen(WindowIndex::GameMenu));
    }
}

TEST_F(FishingWindowsTest, NothingClosesWhileALineIsOut) {
    auto& window = OpenWindow(WindowIndex::FishingWindow);
    OpenWindow(WindowIndex::FishingActionWindow);
    // Refused without any message: the window stays open as long as the fight's window is.
    window.Close();
    EXPECT_TRUE(window.IsOpen());
    WindowManager::Close(WindowIndex::FishingActionWindow);
    Wait(0.3f);
    window.Close();
    EXPECT_FALSE(window.IsOpen());
}

TEST_F(FishingWindowsTest, AreasBeginWithTheOneWhereSomethingWasCaught) {
    constexpr auto kIndex = WindowIndex::FishingAreaRecordWindow;
    OpenWindow(kIndex);
    // The first part is the record of fish 4, the second a bit mask for each area. Area 2 has one
    // bit set, which makes 50%, and 9 has all 64 set.
    server.sender.A2C_response_fishing_record({{4, 1, {4, 30, 1, 102, 1, 2}}}, {{2, 1 << 3}, {9, ~0ull}});
    Wait(0.3f);
    EXPECT_TRUE(Says(kIndex, "Old Harbour"));
    EXPECT_TRUE(Says(kIndex, "50%"));
    EXPECT_FALSE(Says(kIndex, "Village and Market"));  // nobody knows of it yet
    EXPECT_TRUE(Says(kIndex, "Pier Bass"));
    Press("UIFishingAreaRecordFishCell.OnClickMe");
    Wait(0.5f);
    server.sender.A2C_response_fishing_record_ranking(1, {{1, "Somebody else's", {1, 99, 1}, {}}});
    EXPECT_FALSE(Says(WindowIndex::FishingLibraryInfoWindow, "Somebody else's"));  // an answer on another fish
    server.sender.A2C_response_fishing_record_ranking(4, {{1, "Maris", {4, 99, 1}, {}}});
    // The ranking is on a tab of its own, so this has to be pressed before the name is looked for.
    Press("UIFishingLibraryInfoWindow.tabs2");
    Wait(0.2f);
    EXPECT_TRUE(Says(WindowIndex::FishingLibraryInfoWindow, "Maris"));
}

TEST_F(FishingWindowsTest, TheSeasonIsTheOneThatBeganLast) {
    constexpr auto kIndex = WindowIndex::FishingRankingWindow;
    OpenWindow(kIndex);
    EXPECT_TRUE(Says(kIndex, "The Biggest One"));
    EXPECT_TRUE(Says(kIndex, "31 May - 30 Sep, 14:00"));  // from June on, in Japan
    // The window shows season 2, so an answer on season 1 has to be ignored.
    server.sender.A2C_response_fishing_season_ranking(1, {}, {{1, "Too late", {1, 99, 1}, {}}});
    // There is no fish 999, but the row of whoever caught it has to be listed all the same.
    server.sender.A2C_response_fishing_season_ranking(2, {7, "", {3, 50, 1}, {}}, {{1, "Odd", {999, 99, 1}, {}}});
    EXPECT_FALSE(Says(kIndex, "Too late"));
    EXPECT_TRUE(Says(kIndex, "Odd"));
    EXPECT_TRUE(Says(kIndex, "Lantern Eel"));
}
