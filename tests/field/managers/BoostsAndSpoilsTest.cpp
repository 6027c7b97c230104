/*
 * Checks how StackItemManager keeps boost effects and answers the use of a ticket, and when
 * DungeonResultManager shows what was won. The fixture listens to the start and end events of the
 * effects and writes them into one string, so a check sees both what changed and in which order.
 * Server answers go straight through server.sender, and time moves by SetTime or Wait. The dungeon
 * test drives its own manager by hand: area, item, update, then outside again.
 */
#include "masterdata/StackBoostItem.h"
#include "masterdata/lookups/Items.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/inventory/StackItemManager.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Zoz;

namespace {

// Tea and Pie share boostType 3, so they compete for one place, while Bell has type 1. Ore has
// neither an effectType nor a boost row and is the item that is no boost. Area 1 has no
// dungeonType and is used as the outside.
constexpr const char* kTables = R"({
  "StackedItemTable": {
    "8000000001": {"id": 8000000001, "name": "Tea", "effectType": 20, "effectParam": 600},
    "8000000002": {"id": 8000000002, "name": "Pie", "effectType": 20},
    "8000000003": {"id": 8000000003, "name": "Ore"},
    "8000000004": {"id": 8000000004, "name": "Bell", "effectType": 20},
    "8000000202": {"id": 8000000202}},
  "StackedBoostItemTable": {
    "8000000001": {"stackItemCode": 8000000001, "boostType": 3, "effectValue": 0.5},
    "8000000002": {"stackItemCode": 8000000002, "boostType": 3, "effectValue": 0.9},
    "8000000004": {"stackItemCode": 8000000004, "boostType": 1}},
  "WorldAreaTable": {"1": {"code": 1}, "2": {"code": 2, "dungeonType": 2}, "3": {"code": 3, "dungeonType": 1},
                     "4": {"code": 4, "dungeonType": 4}}
})";
using Boost = StackItemManager::Boost;

class BoostsAndSpoilsTest : public ServerGame {
protected:
    BoostsAndSpoilsTest() : ServerGame(kTables) {
        items.InitializeManager();
        items.OnBoostItemEffectStart.Add(this, &BoostsAndSpoilsTest::OnStart);
        items.OnBoostItemEffectEnd.Add(this, &BoostsAndSpoilsTest::OnEnd);
    }
    void OnStart(const BoostItemEffectState& effect) { story += "+" + std::string(effect.Name()); }
    void OnEnd(const BoostItemEffectState& effect) { story += "-" + std::string(effect.Name()); }
    // Reading empties the story, so a check covers just what has happened since the one before.
    std::string Story() { return std::exchange(story, ""); }

    StackItemManager items;
    std::string story;
    const std::uint64_t now = 1'700'000'000'000;
};

}  // namespace

TEST_F(BoostsAndSpoilsTest, OneBoostOfAKindRunsUntilItLeavesTheList) {
    // Four entries leave two, Tea and Bell. Pie yields to Tea, which is of the same kind and
    // stands before it in the list, though Pie has the larger value and the later end.
    items.InitializeBoostItemEffectStatus({{.expired_at = now + 60'000, .from_item_code = 8000000001},
                                           {.expired_at = now + 90'000, .from_item_code = 8000000002},
                                           {.from_item_code = 8000000003},
                                           {.from_item_code = 8000000004}});
    EXPECT_EQ(items.GetAvailableBoostItemEffectState().size(), 2u);
    EXPECT_EQ(items.GetItemCode(Boost::Exp), 8000000001u);
    EXPECT_EQ(items.GetEffectValue(Boost::Exp), 0.5f);
    // Tea lasts 600 s by its effectParam and 60 s are left: 60000 / 600000 = 0.1.
    EXPECT_FLOAT_EQ(items.GetAvailableBoostItemEffectState()[0].GetNormalizedRemainingTime(now), 0.1f);
    EXPECT_TRUE(items.IsBoostItemEffectActive(Boost::Exp));
    EXPECT_FALSE(items.IsMonsterRepellentActive());  // it has no end
    // Tea ended a second ago. It stops being active by the clock alone, but no end event is raised
    // for that.
    SetTime(now + 61'000);
    EXPECT_FALSE(items.IsBoostItemEffectActive(Boost::Exp));
    EXPECT_EQ(Story(), "");

    // Ends are told before starts. Tea, whose first run was over, is told as started again,
    // without an end of its own.
    server.sender.A2C_notify_update_boost({{.expired_at = now + 99'000, .from_item_code = 8000000001}});
    EXPECT_EQ(Story(), "-Bell+Tea");
    server.sender.A2C_notify_update_boost({{.expired_at = now + 99'000, .from_item_code = 8000000001}});
    EXPECT_EQ(Story(), "");
    // An entry without expired_at is still told as started.
    server.sender.A2C_notify_update_boost({{.from_item_code = 8000000002}});
    EXPECT_EQ(Story(), "-Tea+Pie");
    EXPECT_FALSE(StackItemManager::IsShowEffect(Boost::QuorveBuffGold));
}

TEST_F(BoostsAndSpoilsTest, ATicketIsAnsweredWithWhatItGave) {
    items.ActionOnRecvUseTicket.Add(this, &BoostsAndSpoilsTest::Hear);
    const auto answer = StackItemManager::UseTicketItem(8000000003);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    // Result 9 ends the waiting and reaches the listener, but the window opens only with the
    // result 0 below. So two answers are heard and one is shown.
    server.sender.A2C_response_use_ticket(9, 8000000003, 1, {});
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_FALSE(HasShown(WindowIndex::LotteryItemWindow));
    server.sender.A2C_response_use_ticket(0, 8000000003, 1, {});
    EXPECT_TRUE(HasShown(WindowIndex::LotteryItemWindow));
    EXPECT_EQ(Heard(), 2);
}

TEST_F(BoostsAndSpoilsTest, TheSpoilsOfADungeonAreShownOutsideAfterTheStory) {
    DungeonResultManager spoils;
    // Area 1 is set last and without an update, so the OnUpdate that follows in the test is the
    // first one to see the player outside.
    const auto visit = [&](std::uint32_t area, std::uint64_t item) {
        spoils.SetAreaCode(area);
        spoils.SetItem(ItemTableHelper::GetItemData(item), 2);
        spoils.OnUpdate();
        spoils.SetAreaCode(1);
    };
    visit(3, 8000000202);
    spoils.OnUpdate();
    EXPECT_FALSE(HasShown(WindowIndex::DungeonResultWindow));  // an elite dungeon
    visit(2, 8000000003);
    spoils.OnUpdate();
    EXPECT_FALSE(HasShown(WindowIndex::DungeonResultWindow));  // which doesn't count there
    // Drama is opened after the player has left, so the spoils are due but have to wait. They
    // mustn't be lost meanwhile: the update after its closing shows them.
    visit(2, 8000000202);
    WindowManager::CreateAndOpen(WindowIndex::Drama);
    Wait(0.3f);
    spoils.OnUpdate();
    EXPECT_FALSE(HasShown(WindowIndex::DungeonResultWindow));
    WindowManager::Close(WindowIndex::Drama);
    Wait(0.5f);
    spoils.OnUpdate();
    EXPECT_TRUE(HasShown(WindowIndex::DungeonResultWindow));
    // The item that was ignored after area 2 is shown after area 4, whose dungeonType 4 has a
    // window of its own.
    visit(4, 8000000003);
    spoils.OnUpdate();
    EXPECT_TRUE(HasShown(WindowIndex::InstanceDungeonResultWindow));
}
