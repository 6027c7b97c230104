/*
 * Writes four facilities into the player's field data and the matching items into the inventory,
 * joined by serial, then checks what the install model grants from the two once Refresh has run.
 */
#include "field/scene/FieldManager.h"
#include "masterdata/NorwendFacilityData.h"
#include "models/accessory/AccessoryHelper.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/world/InWorld.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using Models::NorwendFacilityInstallModel;

TEST(Facilities, GrantWhatIsInstalledAndOwned) {
    const MasterData data(R"({"NorwendFacilityTable": {
        "22000000001": {"code": 22000000001, "level": 1, "effectType": 5, "effectValue": 1000},
        "22000000002": {"code": 22000000002, "level": 3, "effectType": 5, "effectValue": 500},
        "22000000003": {"code": 22000000003, "level": 3, "effectType": 27},
        "22000000004": {"code": 22000000004, "level": 1, "effectType": 7, "effectValue": 7, "effectTime": 1000}}})");
    EXPECT_FALSE(AccessoryHelper::IsInstalledFacility());
    Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
    Scene scene;
    Zoz::SelfPlayerFieldData& self = InWorld<Zoz::SelfPlayerFieldData>();
    Zoz::FieldManager::GetInstance()->Self = self;
    self.NorwendInfo.facilities.resize(5);
    for (std::uint32_t serial = 1; serial <= 4; ++serial) {
        self.NorwendInfo.facilities[serial].serial = serial;  // and one that nobody owns
        Models::ItemInventoryModel::Get().OtherItemInventoryInfoDic[serial] =
            std::make_shared<Models::OtherItemInventoryInfo>(
                Network::mission_protocol::item_struct{serial, 22'000'000'000u + serial, 1, 0, 0, 0});
    }
    auto& model = NorwendFacilityInstallModel::Get();
    EXPECT_FALSE(AccessoryHelper::IsInstalledFacility());  // not until it hears of the change
    model.Refresh();
    // Both facilities of effectType 5 count, so 1000 + 500 = 1500. The one of level 3 comes first
    // in the list although its serial is the later one.
    EXPECT_EQ(model.Granted().GoldWarehousExpansion, 1500u);
    EXPECT_EQ(model.Granted().GoldWarehouses[0]->level, 3);
    // An effectValue of 7 for an effectTime of 1000 seconds makes 7 * 3600 / 1000 = 25.2 an hour,
    // and the fraction is dropped.
    EXPECT_EQ(model.GoldCollectionPerHour(), 25u);
    EXPECT_EQ(model.GetInstalledFacilitySerial(5), (std::vector<std::uint32_t>{1, 2}));
    // The highest level installed is 3, so a demand for 3 is met and one for 4 isn't.
    EXPECT_TRUE(AccessoryHelper::IsSatisfiedFacilityLevel(3));
    EXPECT_FALSE(AccessoryHelper::IsSatisfiedFacilityLevel(4));
    Instances::ForgetAll();
}
