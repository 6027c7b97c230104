/*
 * Checks that spoils of the chosen kinds are sold by themselves and that the choice is saved. Drop
 * reserves items with the model, ExecuteReservedAutoSellItem sends them as requests, and OnSell
 * plays the server by recording each one and answering success. The message to the player follows
 * in a later frame.
 */
#include "models/inventory/AutoSellModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/serial_item_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Grass and Root differ in sellable, Scale and Plan in their section, so each pair has one item to
// sell and one to keep. The gold limit of 40 is low enough for a single sale to pass it.
constexpr const char* kTables = R"({"GameSettings": {"DEFAULT_LIMIT_GOLD": ["40"]},
    "StringTable": {"DIC_CMN_AUTO_SELL_SUCCESS_MESSAGE": "{2} {0} for {1}"}, "StackedItemTable": {
    "1": {"id": 1, "name": "Grass", "materialCategory": 1, "rarity": 2, "sellable": true, "salePrice": 5},
    "2": {"id": 2, "name": "Scale", "materialCategory": 3, "rarity": 3, "sectionCode": 34, "sellable": true},
    "3": {"id": 3, "name": "Plan", "materialCategory": 3, "rarity": 3, "sectionCode": 35, "sellable": true},
    "4": {"id": 4, "name": "Root", "materialCategory": 1, "rarity": 2}}})";

class AutoSellTest : public ServerGame {
public:
    void OnSell(std::uint32_t state, const std::vector<serial_item_struct>&,
                const std::vector<stack_item_struct>& items) {
        EXPECT_EQ(state, 1u);
        // Each request carries one kind of item, so two kinds make two entries in sold.
        ASSERT_EQ(items.size(), 1u);
        sold.push_back(items[0]);
        server.sender.A2C_response_sellitem(0, state, {}, items, {});
    }

protected:
    AutoSellTest() : ServerGame(kTables) { server.receiver.C2A_request_sellitem.Add(this, &AutoSellTest::OnSell); }
    void Drop(std::uint64_t code, std::uint32_t count) {
        model.ReserveAutoSellItem(*Norwend::Zoz::Tables().StackedItemTable.Find(code), count);
    }

    AutoSellModel& model = AutoSellModel::Get();
    std::vector<stack_item_struct> sold;
};

}  // namespace

TEST_F(AutoSellTest, SellsTheChosenSpoilsOnce) {
    model.InvertAutoSellFlag({AutoSellCategory::FieldMaterial, 2});
    model.InvertAutoSellFlag({AutoSellCategory::Raid, 3});
    for (const std::uint64_t code : {1, 2, 3, 4})
        Drop(code, 7);
    model.ExecuteReservedAutoSellItem();
    // The first call has used up what was reserved, so this one must send nothing.
    model.ExecuteReservedAutoSellItem();
    EXPECT_EQ(sold, (std::vector<stack_item_struct>{{1, 7}, {2, 7}}));
    EXPECT_FALSE(WindowManager::IsActiveWindow(
        WindowIndex::WarningMessageWindow));  // the player reads of it when it has happened
    // The window opens once frames have run, not within the call that brings the answer.
    Frames();
    EXPECT_TRUE(WindowManager::IsActiveWindow(WindowIndex::WarningMessageWindow));
    // 9 Grass at 5 make 45, above the limit of 40, so no request goes out. The 7 before made 35
    // and fitted.
    Drop(1, 9);  // more gold than there is room for
    model.ExecuteReservedAutoSellItem();
    EXPECT_EQ(sold.size(), 2u);
}

TEST_F(AutoSellTest, ThePlayerReadsHowManyWereSold) {
    model.InvertAutoSellFlag({AutoSellCategory::FieldMaterial, 2});
    Drop(1, 3);
    model.ExecuteReservedAutoSellItem();
    Wait(0.1f);
    // The format puts the count first, then the name and the price: 3 at 5 each make 15.
    EXPECT_EQ(ReadLabel(WindowIndex::WarningMessageWindow, "Message"), "3 Grass for 15");
}

TEST_F(AutoSellTest, KeepsWhatIsSaved) {
    EXPECT_TRUE(model.Settings.IsShowAutoSellInfo);
    model.InvertAutoSellFlag({AutoSellCategory::Blueprint, 4});
    model.Settings.IsShowAutoSellInfo = false;
    // A copy is needed, since the settings themselves are changed again below.
    const auto chosen = model.Settings.Duplicate();
    model.Save();
    // Inverting a second time switches the flag off, so the settings differ until Load brings back
    // the saved ones.
    model.InvertAutoSellFlag({AutoSellCategory::Blueprint, 4});
    EXPECT_FALSE(model.Settings.Equals(chosen));
    model.Load();
    EXPECT_TRUE(model.Settings.Equals(chosen));
    EXPECT_TRUE(model.GetAutoSellFlag({AutoSellCategory::Blueprint, 4}));
}

TEST_F(AutoSellTest, ForgetsWhatTheWindowNoLongerOffers) {
    const AutoSellInfo gear{AutoSellCategory::FieldMaterial, 3}, scales{AutoSellCategory::Raid, 3};
    // Written past InvertAutoSellFlag to bring in a pair that is not offered. Loading drops it and
    // keeps the other.
    model.Settings.SellMaterialFlags = {gear, scales};
    model.Save();
    model.Load();
    EXPECT_EQ(model.Settings.SellMaterialFlags, std::vector{scales});
}
