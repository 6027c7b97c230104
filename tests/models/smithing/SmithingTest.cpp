/*
 * Checks the smithy: an order from its start to its collection, the bonus and places of its level,
 * and the choice of materials. The fixture plays the server, with a handler that answers each
 * request the model sends, and Frames() runs before a test looks at the outcome. It also sets up
 * the player's facility and inventory, from which the model works out level and materials. Model
 * and inventory are shared instances, so a test must refresh the model's stored values after it
 * changes what they rest on.
 */
#include "field/scene/FieldManager.h"
#include "masterdata/DataUtility.h"
#include "models/hud/FeedModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Rowan needs 10 of wood and 1 of iron. Materials are 2000000000 and what follows here.
constexpr std::uint64_t kBase = 600'000'001, kMaterial = 2'000'000'000;
enum : std::uint64_t { kOak = 1, kPine = 2, kNail = 3 };
constexpr const char* kTables = R"({
    "StringTable": {"DIC_EQUIP_SMITHING_NO_CRAFTABLE_PRODUCT": "Nothing"},
    "GameSettings": {"NORWEND_SMITHING_CODE": ["22000000001"], "DEFAULT_LIMIT_WEAPON_WAREHOUSE": ["100"]},
    "NorwendFacilityTable": {"22000000001": {"code": 22000000001, "level": 2, "effectType": 14}},
    "NorwendProductLevelTable": {"1": {"productAmount": 1},
                                 "2": {"materialBonusRate": 0.15, "productAmount": 3},
                                 "5": {"materialBonusRate": 0.5, "productAmount": 5}},
    "CharacterTable": {"60000000103": {"code": 60000000103, "baseCharacterCode": 600000001, "name": "Rowan",
                                       "canProduceEquipment": true}},
    "EquipProductMaterialTable": {"600000001": {"equipGroup": 4, "materialType1": 10, "materialCount1": 10,
                                                "materialType3": 11, "materialCount3": 1}},
    "EquipProductTable": {"4": [{"equipPoint": 0, "rarity": {"1": 0}}, {"equipPoint": 40, "rarity": {"1": 0, "2": 70}},
                                {"equipPoint": 90, "rarity": {"3": 100}}]},
    "StackedItemTable": {
        "2000000001": {"id": 2000000001, "materialType": 10, "rarity": 2, "productPoint": 5, "category": "Material"},
        "2000000002": {"id": 2000000002, "materialType": 10, "rarity": 1, "productPoint": 3, "category": "Material"},
        "2000000003": {"id": 2000000003, "materialType": 11, "rarity": 1, "productPoint": 1, "category": "Material"}}})";

class SmithingTest : public ServerGame {
public:
    void OnStart(std::uint32_t campaign, const EquipSmithingModel::Queue& queue) {
        // The work lasts from 100 to 2000. The constructor sets the time to 1000, so it is still
        // under way.
        server.sender.A2C_response_push_equipment_product_queue(0, 100, 2000, campaign, queue);
    }
    void OnShorten(const std::vector<stack_item_struct>& items) {
        ++shortened;
        // The new end of 500 lies before the current time of 1000, so the work is complete at
        // once.
        server.sender.A2C_response_equipment_product_shortening(0, 100, 500, items);
    }
    void OnCancel() { server.sender.A2C_response_cancel_equipment_product(result); }
    // Collecting and cancelling share the field result: 0 accepts, another value refuses. 7 and 8
    // are the collected items that OnComplete should receive.
    void OnCollect() { server.sender.A2C_response_get_equipment_product(result, {7, 8}); }
    void OnComplete(const std::vector<std::uint64_t>& items) { collected = items; }

protected:
    SmithingTest() : ServerGame(kTables) {
        SetTime(1000);
        Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
        Zoz::FieldManager::GetInstance()->Self = self;
        self.NorwendInfo.facilities.resize(1);
        // Serial 1 links the placed facility to the inventory entry below, whose code leads to the
        // table row of level 2.
        self.NorwendInfo.facilities[0].serial = 1;
        owned.OtherItemInventoryInfoDic[1] =
            std::make_shared<OtherItemInventoryInfo>(item_struct{1, 22'000'000'001, 1, 0, 0, 0});
        server.receiver.C2A_request_push_equipment_product_queue.Add(this, &SmithingTest::OnStart);
        server.receiver.C2A_request_equipment_product_shortening.Add(this, &SmithingTest::OnShorten);
        server.receiver.C2A_request_cancel_equipment_product.Add(this, &SmithingTest::OnCancel);
        server.receiver.C2A_request_get_equipment_product.Add(this, &SmithingTest::OnCollect);
        smithy.OnNotifyEquipSmithingComplete.Add(static_cast<SmithingTest*>(this), &SmithingTest::OnComplete);
    }
    // Sets the count and doesn't add to it: 3 pine and then 8 make 8. The cache is updated
    // afterwards because the smithy reckons with its own copy of the stacks.
    void Own(std::uint64_t material, std::uint32_t count) {
        owned.StackItemInventoryInfoDic[kMaterial + material] =
            std::make_shared<StackItemInventoryInfo>(kMaterial + material, count);
        smithy.UpdateStackItemCache({});
    }

    Zoz::SelfPlayerFieldData& self = InWorld<Zoz::SelfPlayerFieldData>();
    ItemInventoryModel& owned = ItemInventoryModel::Get();
    EquipSmithingModel& smithy = EquipSmithingModel::Get();
    int shortened = 0;
    std::uint32_t result = 0;
    std::vector<std::uint64_t> collected;
};

}  // namespace

TEST_F(SmithingTest, WorksUntilItIsCollected) {
    // True means that the smithy is there and free; it turns false while an order is in progress.
    EXPECT_TRUE(smithy.ValidateFacilityFunction(false));
    const Answer order = smithy.SendRequestEquipmentProduct({{kBase, 0, {}, {}}}, 0);
    Frames();
    EXPECT_TRUE(order);
    ASSERT_TRUE(smithy.InProgress);
    EXPECT_FALSE(smithy.InProgress->IsComplete());
    EXPECT_TRUE(smithy.IsSmithingFacilityWorking(1));
    EXPECT_FALSE(smithy.ValidateFacilityFunction(false));

    smithy.SendEquipmentProductShortening(StackItemInventoryInfo(kMaterial, 1), 1);
    smithy.SendEquipmentProductShortening(StackItemInventoryInfo(kMaterial, 1), 1);  // the finger was quicker
    Frames();
    // The second call came before the answer to the first, so it must not send a request that
    // would use up material again.
    EXPECT_EQ(shortened, 1);
    EXPECT_TRUE(smithy.InProgress->IsComplete());
    // Shortening changes the time but must keep the ordered products.
    EXPECT_EQ(smithy.InProgress->products.size(), 1u);

    // This refuses both the cancelling and the collecting that follow.
    result = 56;
    smithy.SendEquipmentProductCancel();
    smithy.SendRequestGetEquipmentProduct(true);
    Frames();
    EXPECT_TRUE(smithy.InProgress);  // refused: it is as it was
    result = 0;
    owned.EquipmentInventoryInfoDic[7] = std::make_shared<EquipmentInventoryInfo>(7, 100);
    smithy.SendRequestGetEquipmentProduct(true);  // no room
    Frames();
    EXPECT_TRUE(smithy.InProgress);
    // With false the lack of room no longer holds the request back, though the inventory is the
    // same.
    smithy.SendRequestGetEquipmentProduct(false);
    Frames();
    EXPECT_FALSE(smithy.InProgress);
    EXPECT_EQ(collected, (std::vector<std::uint64_t>{7, 8}));
}

TEST_F(SmithingTest, AfterALoginTheFeedTellsOfItsWork) {
    // The id is put together from category, type and 0; by it the entry is known as the smithy's.
    const std::uint32_t id =
        Zoz::DataUtility::GenerateFeedId(enum_feed_category::timer, enum_feed_type::equip_product, 0);
    // The feed must be listening before the update arrives.
    FeedModel::Get().OnSetupReceiver();
    server.sender.A2C_update_feed({}, {{{id, enum_feed_status::running}, 0, kBase, 1, 2, 0, ""}});
    Frames();
    // Nothing was ordered in this test, so the running feed entry alone makes the smithy busy.
    EXPECT_FALSE(smithy.ValidateFacilityFunction(false));
}

TEST_F(SmithingTest, LevelsGiveABonusAndPlaces) {
    // The facility has level 2, which gives 3 places and a bonus of 0.15.
    EXPECT_EQ(smithy.CurrentProductAmount(), 3u);
    // Halves go to the even neighbour: 10 * 1.15 = 11.5 becomes 12, but 30 * 1.15 = 34.5 becomes
    // 34 and not 35.
    EXPECT_EQ(smithy.CalculateBonusMaterialPoint(10), 12u);  // 11.5
    EXPECT_EQ(smithy.CalculateBonusMaterialPoint(30), 34u);  // 34.5
    // The maximum comes from the row of level 5, whatever level the player has.
    EXPECT_EQ(smithy.MaxProductAmount(), 5u);
    self.NorwendInfo.facilities.clear();
    // The order matters: first the facilities are read again, then the two values that the smithy
    // derives from them.
    NorwendFacilityInstallModel::Get().Refresh();
    smithy.UpdateCurrentProductAmount();
    smithy.UpdateCurrentMaterialBonuseRate();
    // Without a facility the values of level 1 hold, which are one place and no bonus.
    EXPECT_EQ(smithy.CurrentProductAmount(), 1u);
    EXPECT_EQ(smithy.CurrentMaterialBonuseRate(), 0);
    // No work is in progress here; it is the missing smithy that makes this false.
    EXPECT_FALSE(smithy.ValidateFacilityFunction(false));
}

TEST_F(SmithingTest, MarksWhoCanMakeSomething) {
    using enum UINotificationBadgeBadgeType;
    const EquipSmithingModel::Position rowan(Zoz::Tables().CharacterTable.Find(60'000'000'103));
    ASSERT_TRUE(rowan.IsValid());
    // The table fills materialType1 and materialType3 only, and the gap between them doesn't count
    // as a material.
    EXPECT_EQ(rowan.MaterialInfos->size(), 2u);
    // Below 40 points the table has only a chance of 0, so 39 points make nothing.
    EXPECT_FALSE(rowan.IsCraftable(39));
    EXPECT_FALSE(EquipSmithingModel::Position(CharacterInventoryInfo()).IsValid());  // no table knows who it is
    Own(kNail, 1);
    Own(kOak, 6);
    Own(kPine, 3);
    EXPECT_EQ(smithy.CreateEquipSmithingBadgeType(rowan), None);  // one piece of wood is missing
    Own(kPine, 8);
    EXPECT_EQ(smithy.CreateEquipSmithingBadgeType(rowan), Normal);  // 6 * 5 + 4 * 3 + 1
    Own(kOak, 10);
    // Ten oak cover the wood without pine and give 10 * 5 + 1 = 51 points, which lifts the badge.
    EXPECT_EQ(smithy.CreateEquipSmithingBadgeType(rowan), Special);
}

TEST_F(SmithingTest, FillsItsPlacesWithOneCharacter) {
    const EquipSmithingModel::Position rowan(Zoz::Tables().CharacterTable.Find(60'000'000'103));
    Own(kNail, 9);
    Own(kOak, 10);
    Own(kPine, 50);
    // The list passed in is what has been chosen already. It takes one of the 3 places and one
    // nail.
    const auto proposals = smithy.CreateDuplicateProudctData(rowan, {{kBase, 0, {{kMaterial + kNail, 1}}, {}}});
    // Two places are free, but the oak is enough for one. Ten pine and a nail give 10 * 3 + 1 = 31
    // points, short of 40.
    ASSERT_EQ(proposals.size(), 1u);  // with pine alone the points are too few
    EXPECT_EQ(proposals[0].materialPoint, 51u);
    EXPECT_EQ(proposals[0].product.stackitems,
              (std::vector<stack_item_struct>{{kMaterial + kOak, 10}, {kMaterial + kNail, 1}}));
    // Of 9 nails, one went to the product already chosen and one to the proposal.
    EXPECT_EQ((*smithy.StackItemInfoCache().Find(kMaterial + kNail))->Count, 7u);
    EXPECT_EQ(smithy.DuplicateErrorReason, "");

    // Rarity 1 leaves only pine for the wood, so not even one product reaches 40 points.
    smithy.GetSelectedMaterialTypeRarityInfo(10).SetupRarity(1);
    EXPECT_EQ(smithy.UpdateDuplicateProductList(rowan, {}), 0u);
    EXPECT_EQ(smithy.DuplicateErrorReason, "Nothing");
    // The chosen product claims 99 nails where 9 are owned. That gives no proposals, and the
    // earlier reason is cleared as well.
    EXPECT_TRUE(smithy.CreateDuplicateProudctData(rowan, {{kBase, 0, {{kMaterial + kNail, 99}}, {}}}).empty());
    EXPECT_EQ(smithy.DuplicateErrorReason, "");
}
