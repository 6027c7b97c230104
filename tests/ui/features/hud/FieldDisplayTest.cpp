#include "field/managers/UINotificationManager.h"
#include "localworld/SampleInventory.h"
#include "localworld/SampleTeams.h"
#include "masterdata/Records.h"
#include "models/formation/BattleFormationModel.h"
#include "models/hud/FieldMessageModel.h"
#include "protocol/Enums.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/hud/FieldNotice.h"
#include "ui/features/hud/UIFieldCharacterInfo.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::UINotificationManager;

TEST(FieldMessageTest, ATextOfTheTableComesWithItsNumbers) {
    const MasterData data(R"({"StringTable": {"NEWS": "{0} ships, {1} came back, {0} left"}})");
    const std::pair<const char*, const char*> cases[] = {
        {"Good morning", "Good morning"},
        {"<strtable/NEWS$12$3>", "12 ships, 3 came back, 12 left"},
        {"<strtable/NEWS>", "{0} ships, {1} came back, {0} left"},
        {"<strtable/NEWS$12$3", "12 ships, {1} came back, 12 left"},  // cut off
        {"<strtable/NEWS$-1$x>", " ships,  came back,  left"},
    };
    for (const auto& [text, shown] : cases)
        EXPECT_EQ(FieldMessageModel::GetCollectMessage(text), shown) << text;
}

class FieldDisplayTest : public FieldGame {
public:
    void OnRect(std::uint32_t, std::uint32_t place) { reported.push_back(place); }
    void OnTouch(std::uint32_t, std::uint32_t object, bool) { reported.push_back(object); }

protected:
    FieldDisplayTest() {
        server.receiver.C2A_block_recttouch.Add(this, &FieldDisplayTest::OnRect);
        server.receiver.C2A_block_objecttouch.Add(this, &FieldDisplayTest::OnTouch);
        Enter();
    }
    std::vector<std::uint32_t> Reported() { return std::exchange(reported, {}); }
    using Places = std::vector<std::uint32_t>;
    std::vector<std::uint32_t> reported;
};

// What the Norwend meets while a menu is open waits, in its order.
TEST_F(FieldDisplayTest, DuvarHoldsBackWhatThePlayerCantSee) {
    WindowManager::PerformedToWindow<UINorwendAlertDuvar>(WindowIndex::NorwendAlertDuvar,
                                                          [](UINorwendAlertDuvar& duvar) { duvar.SetUp(nullptr); });
    Step(0.5f);
    EXPECT_FALSE(UINorwendAlertDuvar::StackMoveDuvar(1, 900));  // he sees it himself
    ScreenHold menu;
    menu.Want({ScreenState::ActivedMenu});
    Step(0.2f);
    EXPECT_TRUE(UINorwendAlertDuvar::StackMoveDuvar(1, 900));
    EXPECT_TRUE(UINorwendAlertDuvar::StackEventDuvar(1, 901));
    const auto duvar = WindowManager::GetWindow<UINorwendAlertDuvar>(WindowIndex::NorwendAlertDuvar);
    duvar->Remind("The tower is open", {});  // less important
    duvar->Clear();
    duvar->Close();
    Step(1);
    EXPECT_EQ(Reported(), Places{});
    EXPECT_TRUE(UINorwendAlertDuvar::IsEventStacked());
    menu.End();
    Step(0.5f);
    EXPECT_EQ(Reported(), (Places{900, 901}));
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendAlertDuvar));
}

TEST_F(FieldDisplayTest, MonstersHaveTheColourOfTheirStrength) {
    auto inventory = LocalWorld::SampleInventory();
    inventory.flag = 1 << enum_inventory_type::character;
    server.sender.A2C_update_inventory(inventory, {});
    BattleFormationModel::Get().BattleFormationInfo =
        Shared<BattleFormation>::Make(0, 1, LocalWorld::Teams().formations);
    field->Self->RecalculationTotalBattlePower();
    auto& plate = Open<UIFieldCharacterInfo>();
    const float power = static_cast<float>(field->Self->PartyBattlePower());
    const auto strength = [&](float times) {
        NorwendData::BattleTableData battle;
        battle.battlePower = static_cast<std::uint32_t>(power * times);
        return plate.GetEnemyStrength(battle);
    };
    using Strength = UIFieldCharacterInfo::EnemyStrength;
    ASSERT_GT(power, 0);
    EXPECT_EQ(strength(1), Strength::Weak);
    EXPECT_EQ(strength(2), Strength::Strong);
}

// The more important one first; what it interrupts comes again.
TEST_F(FieldDisplayTest, NoticesComeOneAfterTheOther) {
    UINotificationManager::SetInstance(Shared<UINotificationManager>::Make());
    const auto notices = UINotificationManager::GetInstance();
    auto& place = Open<UIFieldSightNotification>();
    auto& material = Open<UIFieldMaterialNotification>();
    auto& hidden = Open<UIFieldSightNotification>();
    hidden.GetObject().SetActive(false);
    const auto isShown = [](const FieldNotice& notice) {
        return notice.GetObject().FindDescendant("root")->IsActive();
    };
    for (FieldNotice* notice : std::initializer_list<FieldNotice*>{&place, &material})
        notice->Stop();
    hidden.StartFieldSightNotification("Nowhere");
    place.StartFieldSightNotification("Meadow of Winds");
    material.SetMaterialLabel("Iron Ore", 2, {}, "");
    const auto run = [&](float seconds) {
        for (float time = 0; time < seconds; time += kFrame) {
            notices->OnUpdate();
            Frames();
        }
    };
    run(0.5f);
    EXPECT_TRUE(isShown(material));
    EXPECT_FALSE(isShown(place));
    run(3.5f);
    EXPECT_FALSE(isShown(material));
    EXPECT_TRUE(isShown(place));
    run(4);
    EXPECT_FALSE(isShown(place));
}
