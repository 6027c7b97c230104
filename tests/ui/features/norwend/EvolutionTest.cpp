#include "engine/Label.h"
#include "field/scene/FieldManager.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/Enums.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"
#include "ui/features/skill/UIRequirementItemCell.h"

using namespace Norwend::Network::mission_protocol;

// A cannon takes another one, three ores and 200 crystals.
class NorwendEvolutionTest : public ServerGame {
public:
    void OnEvolution(std::uint64_t code, std::uint32_t serial, std::uint32_t) {
        EXPECT_EQ(code, kCannon);
        asked = serial;
    }

protected:
    static constexpr std::uint64_t kCannon = 21'000'000'001, kOre = 2'000'000'001, kCrystal = 11'000'000'000;

    NorwendEvolutionTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_evolution.Add(this, &NorwendEvolutionTest::OnEvolution);
    }
    void Have(std::uint32_t crystals, bool isOtherFavorite) {
        inventory_struct owned;
        owned.flag = 1 << enum_inventory_type::stack | 1 << enum_inventory_type::norwendparts;
        owned.stackitem.stackitems = {{kOre, 3}, {kCrystal, crystals}};
        owned.norwendparts.parts = {{1, kCannon, 0, 0, 0, 0}, {2, kCannon, 0, 0, 0, 0}};
        owned.norwendparts.parts[1].favorite = isOtherFavorite;
        server.sender.A2C_update_inventory(owned, {});
    }
    void Ask() {
        asked = 0;
        WindowManager::CreateAndOpen<UINorwendPartsEvolutionConfirmation>(
            WindowIndex::NorwendPartsEvolutionConfirmation, {},
            [](UINorwendPartsEvolutionConfirmation& window) { window.Set(1, kCannon, false); });
        Wait(0.7f);
        Press("UINorwendPartsEvolutionConfirmation.OnClickEvolution");
        Press("CommonDialog.Ok");
        Wait(0.7f);
    }
    std::uint32_t asked = 0;  // the serial
};

TEST_F(NorwendEvolutionTest, APartTakesAllThatItCosts) {
    Have(200, false);
    Ask();
    EXPECT_EQ(asked, 1u);
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendPartsEvolutionConfirmation));
}
TEST_F(NorwendEvolutionTest, NeitherAFavoriteNorMissingCrystalsAreTaken) {
    Have(200, true);
    Ask();
    EXPECT_EQ(asked, 0u);
    Have(199, false);
    Ask();
    EXPECT_EQ(asked, 0u);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendPartsEvolutionConfirmation));
}
