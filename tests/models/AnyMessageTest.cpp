/*
 * Puts models, windows, the field, a battle or the field managers into a working state and then
 * has SendAnything throw server messages at them. Each test hands over a callback that lets time
 * run, and where windows or maps are concerned also opens them again. What is checked afterwards
 * is that the player, the window or the next battle is still usable. The fixtures differ only in
 * how much of the game they build before the messages start.
 */
#include "core/WindowIndex.h"
#include "core/assets/ResourceStore.h"
#include "engine/Panel.h"
#include "engine/Time.h"
#include "field/scene/FieldManagers.h"
#include "tests/battle/party/BattleGame.h"
#include "tests/field/FieldGame.h"
#include "tests/net/AnyMessages.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "ui/features/map/UIExpandMap.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "ui/widgets/UIModelViewManager.h"

using Norwend::Zoz::FieldManagers;

namespace {

class AnyMessageTest : public ServerGame {
protected:
    AnyMessageTest() : ServerGame(kSampleWorld) {}
};
class AnyMessageInFieldTest : public FieldGame {
protected:
    const std::vector<std::string> kIsTold{"an object of the field", "an invitation", "a place that is none"};
};
class AnyMessageInBattleTest : public BattleGame {
protected:
    AnyMessageInBattleTest() {
        // The order counts: Active3DUIRoot has to be added before GetInstance() is asked for it,
        // since the marks are created under its object.
        scene.Root().Require<Norwend::Zoz::ResourceStore>();
        ui.AddChild("Marks").Add<Active3DUIRoot>().GetObject().Add<Panel>();
        UIBattleMarks::Create(Active3DUIRoot::GetInstance()->GetObject());
    }
    // Starts a battle of 3 and 2, whose five characters are counted at the end of the test. It is
    // called once before the messages and once after them, so it must also work on whatever state
    // they have left.
    void Fight() {
        Begin(3, 2);
        WindowManager::CreateAndOpen(WindowIndex::BattleMain);
        Step(0.5f);
    }
};
class AnyMessageToManagersTest : public ServerGame {
protected:
    // The managers are made and finalized through static calls, so the destructor has to take them
    // down or they would be left over for the next test.
    AnyMessageToManagersTest() : ServerGame(kSampleWorld) { FieldManagers::Make(false); }
    ~AnyMessageToManagersTest() override { FieldManagers::Finalize(); }
};

}  // namespace

TEST_F(AnyMessageTest, BreaksNoModel) {
    SendAnything([&] { Wait(0.5f); });
}
TEST_F(AnyMessageTest, BreaksNoWindowThatListens) {
    // Brings the whole set back on each call. A message may have closed some of the windows, and
    // those would otherwise miss what comes later; windows that are still open are left alone
    // rather than created twice.
    const auto open = [&] {
        for (const auto index : {WindowIndex::FieldPartyWindow,
                                 WindowIndex::ContentsRewardWindow,
                                 WindowIndex::UserInformation,
                                 WindowIndex::InstanceDungeonMenuWindow,
                                 WindowIndex::InstanceLightDungeonMenuWindow,
                                 WindowIndex::InstanceDungeonRoomListWindow,
                                 WindowIndex::InstanceDungeonJoinRoomWindow,
                                 WindowIndex::InstanceDungeonRoomDetailWindow,
                                 WindowIndex::CookingConfirmWindow,
                                 WindowIndex::AchievementWindow,
                                 WindowIndex::BeatGuideWindow,
                                 WindowIndex::EventAchievementWindow,
                                 WindowIndex::AnniversaryInfoWindow,
                                 WindowIndex::BPRankingWindow,
                                 WindowIndex::AnimaConverterRateSelectWindow,
                                 WindowIndex::AnimaConverterSetWindow,
                                 WindowIndex::AnimaEnhanceWindow,
                                 WindowIndex::FishingWindow,
                                 WindowIndex::FishingActionWindow,
                                 WindowIndex::FishingAreaRecordWindow,
                                 WindowIndex::FishingRankingWindow,
                                 WindowIndex::GuildWindow,
                                 WindowIndex::GuildMemberWindow,
                                 WindowIndex::GuildItemSupportWindow,
                                 WindowIndex::GuildItemSupportResultWindow,
                                 WindowIndex::GuildColosseumSettingWindow,
                                 WindowIndex::ShopWindow,
                                 WindowIndex::ListingShopWindow,
                                 WindowIndex::LotteryPointShopWindow,
                                 WindowIndex::ShopAnnounceWindow,
                                 WindowIndex::PurchaseItemListWindow,
                                 WindowIndex::PurchaseWindow,
                                 WindowIndex::RecycleMonsterWindow,
                                 WindowIndex::PresentBoxWindow,
                                 WindowIndex::MailMainWindow,
                                 WindowIndex::FriendWindow,
                                 WindowIndex::SupportWindow,
                                 WindowIndex::SupportResultWindow,
                                 WindowIndex::AdventurerGuideWindow,
                                 WindowIndex::BookShelfMainWindow})
            if (!IsOpen(index))
                WindowManager::CreateAndOpen(index);
        // Half a second lets the new windows run their first frames before anything else reaches
        // them.
        Wait(0.5f);
    };
    // The first call comes before the messages, so that even the first of them finds the windows
    // listening.
    open();
    SendAnything(open);
}
TEST_F(AnyMessageInFieldTest, LeavesThePlayerThere) {
    Enter();
    SendAnything([&] { Step(0.5f); }, kIsTold);
    // No message, not even one about the player's own character, may take it out of the field.
    EXPECT_TRUE(field->Self);
}
TEST_F(AnyMessageInFieldTest, BreaksNoMap) {
    Enter();
    SendAnything(
        [&] {
            // Each map gets half a second of its own, so that its frames run with what the
            // messages have left behind before the next type is opened.
            for (const auto type : {UIExpandMap::OpenMapType::Area, UIExpandMap::OpenMapType::EliteDungeon}) {
                UIExpandMap::OpenMap(type);
                Step(0.5f);
            }
        },
        kIsTold);
    // The field's own map isn't opened during the messages, so this shows that a fresh one still
    // opens after them.
    UIExpandMap::OpenMap(UIExpandMap::OpenMapType::Field);
    Step(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ExpandMap));
}
TEST_F(AnyMessageInFieldTest, BreaksNoEditorOfTheNorwend) {
    ui.Add<UIModelViewManager>();
    Enter();
    // As with the other windows, an editor that a message has closed is opened again, and one that
    // is open isn't created twice.
    const auto open = [&] {
        for (const auto index : {WindowIndex::NorwendExteriorEdit, WindowIndex::NorwendFacilityEdit})
            if (!IsOpen(index))
                WindowManager::CreateAndOpen(index);
        Step(0.5f);
    };
    open();
    SendAnything(open, kIsTold);
}
TEST_F(AnyMessageInFieldTest, LeavesTheDisplayOpen) {
    scene.Root().Require<Norwend::Zoz::ResourceStore>();
    ui.AddChild("Marks").Add<Active3DUIRoot>().GetObject().Add<Panel>();
    Enter();
    const auto open = [&] {
        // The menu is asked for on each call, whether or not it is open, so opening it repeatedly
        // has to be harmless too.
        WindowManager::CreateAndOpen(WindowIndex::FieldMenu);
        Step(0.5f);
    };
    open();
    // Another player and some monsters enter first, so that the display has something to show when
    // the other messages arrive.
    server.sender.A2C_area_pop_player({records.another});
    server.sender.A2C_block_pop_object(records.monsters);
    SendAnything(open, kIsTold);
    EXPECT_TRUE(IsOpen(WindowIndex::FieldMenu));
}
TEST_F(AnyMessageInBattleTest, LeavesTheNextOneWhole) {
    Fight();
    const auto goOn = [&] {
        // The capture lives for one call and so hears only what is logged during this half second,
        // not what is logged between two calls.
        const Log::Capture log;
        Step(0.5f);
        EXPECT_FALSE(log.Contains("an empty reference"));  // nobody has relied on what isn't there
    };
    SendAnything(goOn, {"the battle has an object"});
    Fight();
    // 3 and 2 make 5: characters left from the first battle would raise the number, and a broken
    // start would lower it.
    EXPECT_EQ(battle->CharacterList.size(), 5u);
    EXPECT_TRUE(IsOpen(WindowIndex::BattleMain));
    // A time scale other than 1 would mean that the first battle or a message has left the game
    // slowed, halted or hurried.
    EXPECT_EQ(Time::Scale(), 1);
}
TEST_F(AnyMessageToManagersTest, BreaksNone) {
    // Drives the managers by hand, Update before LateUpdate in each of thirty rounds, so that
    // whatever a message has changed is worked through by both.
    const auto wait = [&] {
        for (int frame = 0; frame < 30; ++frame) {
            Frames();
            FieldManagers::Update();
            FieldManagers::LateUpdate();
        }
    };
    SendAnything(wait);
}
