/*
 * A confirmation window for evolving parts and facilities is played through against a server that
 * answers from within the request. The fixture fills the inventory by a server message, opens the
 * window, presses its way through the dialogs and notes which serial or code was asked for. What
 * counts is whether a request went out, what the player was told and whether the window is still
 * open. A part goes through the plain request, while a facility that lacks materials goes through
 * the one paid with stones.
 */
#include "engine/Label.h"
#include "field/scene/FieldManager.h"
#include "masterdata/ItemCodes.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/equipment_product_queue_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"

using namespace Norwend::Network::mission_protocol;
using NorwendData::kCrystal;

// A cannon takes another one, three ores and 200 crystals.
class NorwendEvolutionTest : public ServerGame {
public:
    // The serial is noted before the answer goes out, and the answer carries whatever the test has
    // put into result. With 0 the window closes, with an error it stays.
    void OnEvolution(std::uint64_t code, std::uint32_t serial) {
        EXPECT_EQ(code, kCannon);
        asked = serial;
        server.sender.A2C_response_evolution(result, code, serial, 0, 0, 0);
    }
    // Answers with 0 whatever result holds, and notes the code in a field of its own, so a test
    // can tell this request from the plain one.
    void OnEvolutionByStones(std::uint64_t code, std::uint32_t serial) {
        paid = code;
        server.sender.A2C_response_evolution(0, code, serial, 0, 0, 0);
    }

protected:
    static constexpr std::uint64_t kCannon = 21'000'000'001, kOre = 2'000'000'001;

    NorwendEvolutionTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_evolution.Add(this, &NorwendEvolutionTest::OnEvolution);
        server.receiver.C2A_request_evolution_usestone.Add(this, &NorwendEvolutionTest::OnEvolutionByStones);
    }
    // The flag has one bit for each section that is filled in. Serial 1 is the cannon to evolve
    // and serial 2 the one to be used up, so the favourite mark goes to parts[1], which is serial
    // 2.
    void Have(std::uint32_t crystals, bool isOtherFavorite) {
        inventory_struct owned;
        owned.flag = 1 << enum_inventory_type::stack | 1 << enum_inventory_type::norwendparts;
        owned.stackitem.stackitems = {{kOre, 3}, {kCrystal, crystals}};
        owned.norwendparts.parts = {{1, kCannon, 0, 0, 0, 0}, {2, kCannon, 0, 0, 0, 0}};
        owned.norwendparts.parts[1].favorite = isOtherFavorite;
        server.sender.A2C_update_inventory(owned, {});
    }
    // Resets the serial first, so that a 0 afterwards means that no request went out during this
    // call. The waits let the windows open and close.
    void Ask() {
        asked = 0;
        WindowManager::CreateAndOpen<UINorwendPartsEvolutionConfirmation>(
            [](UINorwendPartsEvolutionConfirmation& window) { window.Set(1, kCannon, false); });
        Wait(0.7f);
        Press("UINorwendPartsEvolutionConfirmation.OnClickEvolution");
        Press("CommonDialog.Ok");
        Wait(0.7f);
    }
    std::uint32_t asked = 0, result = 0;  // the serial, and what the server says to it
    std::uint64_t paid = 0;               // the code
};

TEST_F(NorwendEvolutionTest, APartTakesAllThatItCosts) {
    // Exactly the price: three ores, a second cannon and 200 crystals.
    Have(200, false);
    Ask();
    EXPECT_EQ(asked, 1u);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendPartsEvolutionConfirmation));
}
TEST_F(NorwendEvolutionTest, WhoIsRefusedReadsWhyAndMayTryAgain) {
    using Result = enum_result_state;
    const std::pair<std::int32_t, const char*> cases[] = {
        {Result::error_less_cost, "DIC_NORWEND_PARTS_UPGRADE_ERROR_LESS_COST"},
        {Result::error_injustice_param, "DIC_NORWEND_PARTS_UPGRADE_ERROR_SYSTEM"}};
    Have(200, false);
    // The second round starts with the window still open from the first refusal. As Ask has reset
    // the serial, a 1 shows that a new request went out.
    for (const auto& [refusal, text] : cases) {
        result = static_cast<std::uint32_t>(refusal);
        Ask();
        EXPECT_EQ(asked, 1u);
        EXPECT_EQ(Told(), Norwend::Zoz::TextOf(text));
        EXPECT_TRUE(IsOpen(WindowIndex::NorwendPartsEvolutionConfirmation));
    }
}
TEST_F(NorwendEvolutionTest, NeitherAFavoriteNorMissingCrystalsAreTaken) {
    Have(200, true);
    Ask();
    EXPECT_EQ(asked, 0u);
    // One crystal short of 200, and the other cannon is free again, so that the crystals alone can
    // be the reason.
    Have(199, false);
    Ask();
    EXPECT_EQ(asked, 0u);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendPartsEvolutionConfirmation));
}

TEST_F(NorwendEvolutionTest, NoSmithyGrowsWhileItWorks) {
    // Told once ahead of the loop, so the work goes on while the facility with serial 1 is first
    // the one and then the other workbench.
    server.sender.A2C_response_active_equipment_product({{}}, 1, 2);
    for (const std::uint64_t code : {22'000'000'003, 22'000'000'023}) {  // a workbench, and a better one
        inventory_struct owned;
        owned.flag = 1 << enum_inventory_type::another;
        owned.another.items.resize(1);
        owned.another.items[0].serial = 1;
        owned.another.items[0].itemcode = code;
        server.sender.A2C_update_inventory(owned, {});
        // The last argument of Set is true for a facility and false for a part, as in Ask.
        WindowManager::CreateAndOpen<UINorwendPartsEvolutionConfirmation>(
            [code](UINorwendPartsEvolutionConfirmation& window) { window.Set(1, code, true); });
        Wait(0.7f);
        Press("UINorwendPartsEvolutionConfirmation.OnClickEvolution");
        EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_NORWEND_FACILITY_EVOLUTION_DISABLE_USING"));
    }
}

TEST_F(NorwendEvolutionTest, StonesStandInForWhatAFacilityLacks) {
    constexpr std::uint64_t kStore = 22'000'000'001, kStone = 13'000'000'000;
    inventory_struct owned;
    owned.flag = 1 << enum_inventory_type::stack;
    // There is nothing but stones, so the materials are lacking and the way leads to the window
    // for stones.
    owned.stackitem.stackitems = {{kStone, 1000}};
    server.sender.A2C_update_inventory(owned, {});
    WindowManager::CreateAndOpen<UINorwendPartsEvolutionConfirmation>(
        [](UINorwendPartsEvolutionConfirmation& window) { window.Set(1, kStore, true); });
    Wait(0.7f);
    Press("UINorwendPartsEvolutionConfirmation.OnClickEvolution");
    Wait(0.7f);
    EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::EvolveUseStoneWindow)
                     ->GetObject()
                     .FindAllBelow<UIShortageItem>()
                     .empty());
    Press("UIEvolveUseStoneWindow.OnClickConfirm");
    Press("CommonDialog.Ok");
    Wait(0.7f);
    // The handler for stones alone sets this, so the code also proves which of the two requests
    // was sent.
    EXPECT_EQ(paid, kStore);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendPartsEvolutionConfirmation));
}
