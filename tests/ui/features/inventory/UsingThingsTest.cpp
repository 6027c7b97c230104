/*
 * Uses up things from the sample inventory and checks what is asked of the server and what the
 * player is told. The fixture's handlers only write requests down; each test sends the answer
 * itself and so decides when it comes and whether it is a refusal. Most tests look up an item by
 * its effect with Find, open it with Show, press through the dialogs and then compare used with
 * what was expected.
 */
#include "engine/Label.h"
#include "localworld/SampleInventory.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/StackItemManager.h"
#include "protocol/boost_struct.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/inventory/UIConsumableItemDetail.h"
#include "ui/features/inventory/UIMaterialListWindow.h"
#include "ui/features/inventory/UIUniversalAnimaChangeWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::StackItemManager;
using Effect = enum_stackeditem_effect_type;

class UsingThingsTest : public ServerGame {
public:
    // Writes the request down without answering, so that a test can look at the time before the
    // answer.
    void OnUse(std::uint64_t code, std::uint32_t count, std::uint32_t serial) {
        used.push_back({code, count});
        usedFor = serial;
    }
    // Tickets have a request of their own but are noted in the same list. They carry no serial,
    // and usedFor stays as it was.
    void OnTicket(std::uint64_t code, std::uint32_t count) { used.push_back({code, count}); }

protected:
    UsingThingsTest() : ServerGame(kSampleWorld) {
        // The manager is in place before the inventory arrives, so the update finds it ready.
        StackItemManager::SetInstance(Shared<StackItemManager>::Make());
        StackItemManager::GetInstance()->InitializeManager();
        server.receiver.C2A_request_use_stackeditem.Add(this, &UsingThingsTest::OnUse);
        server.receiver.C2A_request_use_ticket.Add(this, &UsingThingsTest::OnTicket);
        server.sender.A2C_update_inventory(LocalWorld::SampleInventory(), {});
    }
    // Gives the first stack in the dictionary with this effect, or null if the sample has none, so
    // callers check it before use. Stacks without master data are passed over.
    static Shared<StackItemInventoryInfo> Find(std::int32_t effect) {
        for (const auto& [code, item] : ItemInventoryModel::Get().StackItemInventoryInfoDic)
            if (item->Data && static_cast<std::int32_t>(item->Data->effectType) == effect)
                return item;
        return nullptr;
    }
    UIConsumableItemDetail& Show(const Shared<StackItemInventoryInfo>& item) {
        auto& window = OpenWindow<UIConsumableItemDetail>();
        window.SetItem(item);
        return window;
    }

    std::vector<stack_item_struct> used;
    std::uint32_t usedFor = 0;
};

// Goes through No, Yes and an impatient second press. The message may come only with the server's
// word that the boost is running.
TEST_F(UsingThingsTest, ABoostIsToldOnceItWorks) {
    const auto item = Find(Effect::boost);
    ASSERT_TRUE(item);
    auto& window = Show(item);
    Press("UIConsumableItemDetail.OnClickOk");
    Press("CommonDialog.No");
    Wait(0.3f);
    EXPECT_TRUE(used.empty() && window.IsOpen());
    Press("UIConsumableItemDetail.OnClickOk");
    Press("CommonDialog.Yes");
    Wait(0.3f);
    // Neither a second request nor a message may come of this press: used still holds a single
    // entry of count 1.
    Press("UIConsumableItemDetail.OnClickOk");  // a second time, before the answer
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(used, (std::vector<stack_item_struct>{{item->ItemCode, 1}}));
    boost_struct boost;
    // Names the item that the boost came from, which is how the notice can be matched with the
    // thing that was used.
    boost.from_item_code = item->ItemCode;
    boost.expired_at = 1'700'000'600'000;
    server.sender.A2C_notify_update_boost({boost});
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_INVENTORY_BOOST_ITEM_USED_MESSAGE"));
}

// The three effects are refused through three different answers, yet each has to end in the same
// text with the window still open.
TEST_F(UsingThingsTest, ARefusalIsToldAndNothingElse) {
    constexpr std::uint32_t kRefused = enum_result_state::error_less_item;
    const std::string text = Norwend::Zoz::TextOf("DIC_ERROR_LESS_ITEM");
    for (const std::int32_t effect : {Effect::boost, Effect::quest_order, Effect::lotterypack_ticket}) {
        const auto item = Find(effect);
        ASSERT_TRUE(item) << effect;
        auto& window = Show(item);
        if (effect == Effect::boost)
            server.sender.A2C_response_use_stackeditem(kRefused, item->ItemCode, 1, 0);
        else if (effect == Effect::quest_order)
            server.sender.A2C_response_order_quest(kRefused, 1);
        else {
            // The ticket is asked for before it is refused, while the two other answers arrive
            // without a press.
            Press("UIConsumableItemDetail.OnClickOk");
            Press("CommonDialog.Ok");
            server.sender.A2C_response_use_ticket(kRefused, item->ItemCode, 1, {});
        }
        EXPECT_EQ(Told(), text) << effect;
        EXPECT_TRUE(window.IsOpen()) << effect;
    }
}

// A successful answer closes the window, with or without a press before it.
TEST_F(UsingThingsTest, ItsWindowGoesOnceAThingHasWorked) {
    for (const std::int32_t effect : {Effect::mana_recovery, Effect::change_staff}) {
        const auto item = Find(effect);
        ASSERT_TRUE(item) << effect;
        auto& window = Show(item);
        if (effect == Effect::change_staff)
            for (int i = 0; i < 2; ++i)
                Press("UIConsumableItemDetail.OnClickOk");
        server.sender.A2C_response_use_stackeditem(0, item->ItemCode, 1, 0);
        Wait(0.5f);
        EXPECT_FALSE(window.IsOpen()) << effect;
    }
    // Only the staff was pressed, and that twice, so one request in both rounds together shows
    // that the second press sent nothing.
    EXPECT_EQ(used.size(), 1u);
}

TEST_F(UsingThingsTest, SeveralTicketsAreOpenedAtOnce) {
    const auto item = Find(Effect::lotterypack_ticket);
    ASSERT_TRUE(item);
    Show(item);
    // The chooser starts at 1 and two presses make it 3. All of them go out in one request.
    Press("UICountChooser.OnMore");
    Press("UICountChooser.OnMore");
    Press("UIConsumableItemDetail.OnClickOk");
    Press("CommonDialog.Ok");
    Wait(0.3f);
    EXPECT_EQ(used, (std::vector<stack_item_struct>{{item->ItemCode, 3}}));
    server.sender.A2C_response_use_ticket(0, item->ItemCode, 3, {});
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::ConsumableItemInventory));
}

// Tries the change twice, refused at first and then granted, and checks that the window still
// works after the refusal.
TEST_F(UsingThingsTest, AnimaThatStandForAnybodysAreChanged) {
    const auto& owned = ItemInventoryModel::Get();
    const auto character = owned.GetCharacterFromBase(600000002);
    const auto universal = owned.GetUniversalAnimaInfo(character->Data);
    ASSERT_TRUE(universal);
    auto& window = OpenWindow<UIUniversalAnimaChangeWindow>();
    std::uint32_t told = 0;
    window.Setup(*character, {&window, [&](std::uint32_t count) { told = count; }});
    Press("UIUniversalAnimaChangeWindow.OnClickChange");
    Wait(0.3f);
    server.sender.A2C_response_use_stackeditem(enum_result_state::error_less_item, 0, 1, character->Serial);
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_ERROR_LESS_ITEM"));
    // Emptied so that the check below can only be met by the second request.
    used.clear();
    Press("UIUniversalAnimaChangeWindow.OnClickChange");  // once more
    Wait(0.3f);
    ASSERT_FALSE(used.empty());
    EXPECT_EQ(usedFor, character->Serial);
    server.sender.A2C_response_use_stackeditem(0, used[0].itemcode, 1, usedFor);
    const std::uint64_t code = ItemInventoryModel::GetAnimaCode(600000002);
    inventory_struct changes;
    changes.flag = 1 << enum_inventory_type::stack;
    // The new count is worked out before the update is sent: 5 would become 6. The callback is
    // then compared with the count after the update.
    changes.stackitem.stackitems = {{code, owned.GetAnimaCount(code) + 1}};
    server.sender.A2C_update_inventory(changes, {});
    EXPECT_NE(Told(), "");
    EXPECT_EQ(told, owned.GetAnimaCount(code));
}

// The question calls back once on OK. A plain notice has no materials and no callback, and must
// still close.
TEST_F(UsingThingsTest, AnAnswerToMaterialsMayBeNone) {
    auto& window = OpenWindow<UIMaterialListWindow>();
    int answers = 0;
    window.Setup_OkCancel("Soup", {{2'000'000'001, 3}, {404, 1}}, "All of it?", {&window, [&] { ++answers; }}, {});
    Wait(0.3f);
    Press("UIMaterialListWindow.OnClickOK");
    EXPECT_EQ(answers, 1);
    window.Setup_OK("Soup", {}, "Nothing");
    Press("UIMaterialListWindow.OnClickOK");
    Wait(0.5f);
    EXPECT_FALSE(window.IsOpen());
}
