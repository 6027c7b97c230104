#include <algorithm>
#include <set>

#include "battle/party/BattleCourse.h"
#include "battle/party/BattleManager.h"
#include "battle/party/BattlePlayers.h"
#include "battle/party/BattleResults.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "core/GameTime.h"
#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/ChatSettings.h"
#include "core/settings/Config.h"
#include "engine/Contains.h"
#include "field/managers/AreaBossManager.h"
#include "field/managers/DailyBossManager.h"
#include "masterdata/CharacterData.h"
#include "masterdata/Rows.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/StackItemManager.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/battle_monster_struct.h"
#include "protocol/raid_battle_award_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/battle/UIActionPallet.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "ui/features/battle/UIBattlePassiveSkillEffect.h"
#include "ui/windows/FreeRoom.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

namespace {

using namespace Norwend;
using namespace Norwend::Zoz;

// A battle against a boss, with one hero and one monster.
class BattleDisplay : public ServerGame {
protected:
    BattleDisplay() : ServerGame(kSampleWorld) {
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        DailyBossManager::SetInstance(Shared<DailyBossManager>::Make());
        AreaBossManager::SetInstance(Shared<AreaBossManager>::Make());
        StackItemManager::SetInstance(Shared<StackItemManager>::Make());
        battle = BattleManager::GetInstance();
        battle->Results->OnSetupReceiver();
        battle->TableData = Tables().BattleTable.Find(1005);
        battle->SelfPlayerInfo.playerid = 1;
        battle->SelfPlayerInfo.formationcode = 100101;
        battle->SelfTeamPassiveCode = {0, 1201, 1202};
        PlayerBattleData::Record hero;
        hero.baseinformation = {.battleobjectid = 1, .ownerid = 1, .hp = 100, .maxhp = 100};
        hero.characterinfo.code = 60000000203;
        hero.param_sync = true;
        hero.passiveskills = {1001, 1011, 1021, 1104, 1114};
        auto& one = scene.Root().AddChild("Hero").Add<PlayerBattleData>();
        one.Initialize(ObjectType::Player, hero);
        battle->AddCharacterList(one);
        Network::mission_protocol::battle_monster_struct monster;
        monster.baseinformation = {.battleobjectid = 2, .hp = 100, .maxhp = 100};
        auto& enemy = scene.Root().AddChild("Monster").Add<MobBattleData>();
        enemy.Initialize(ObjectType::Mob, *Tables().MobTable.Find(1003), monster);
        enemy.Attribute = 1;
        battle->AddCharacterList(enemy);
        Models::UserFlagModel::GetCategory(Models::UserFlagKey::CategoryMenuItem)->UpdateBit(6, 0, true);
    }
    UIBattleMain& Open() {
        auto& window = static_cast<UIBattleMain&>(OpenWindow(WindowIndex::BattleMain));
        window.BattleInitialize({});
        return window;
    }
    static UIBattleMain::Player PlayerOf(std::uint32_t id, const char* name, bool fights = true) {
        UIBattleMain::Player player;
        player.playerid = player.objectid = id;
        player.playername = name;
        player.inbattle = fights;
        player.explorerrank.rank = id;
        return player;
    }
    // All that can be read now, from the top of the screen to its bottom.
    std::string Read(const char* below) {
        std::vector<const Label*> labels;
        for (const auto* top : ByName::AllShown(ui, below))
            for (const auto* label : top->GetObject().FindAllBelow<Label>())
                if (label->IsVisible() && !label->text->empty())
                    labels.push_back(label);
        std::stable_sort(labels.begin(), labels.end(), [](const auto* a, const auto* b) {
            return a->GetObject().Position().y > b->GetObject().Position().y + 1;
        });
        std::string text;
        for (const auto* label : labels)
            text += (text.empty() ? "" : "|") + label->text.Get();
        return text;
    }
    std::vector<std::string> PlayersBanners() {
        std::vector<std::string> texts;
        for (const auto* panel : ui.FindAllBelow<UIBattlePassiveSkillEffectPanel>())
            if (panel->IsShown() && panel->GetObject().name.starts_with("playerInfoPanels")) {
                texts.emplace_back();
                for (const auto* label : panel->GetObject().FindAllBelow<Label>())
                    texts.back() += label->text.Get() + "|";
            }
        return texts;
    }
    static std::uint64_t In(int seconds) {
        return GameTime::BattleNow().ConvertToServerTime() + static_cast<std::uint64_t>(seconds) * 1000 + 500;
    }
    Ref<BattleManager> battle;

public:
};

}  // namespace

TEST_F(BattleDisplay, SkillsThatAreLearntInTheMiddleStandBesideEachOther) {
    using Models::UserFlagKey, Models::UserFlagModel;
    const auto tellOfSkills = [](bool isHidden) {
        UserFlagModel::Set(UserFlagKey::CategoryMenuItem, UserFlagKey::IndexMenuItemBattleSKilles, isHidden);
        const auto category = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
        UserFlagModel::Get().OnUpdateFlags.Raise(*category);
    };
    auto& hero = *scene.Root().FindBelow<PlayerBattleData>();
    hero.PlayerInformation.aiselectmode = 1;  // he takes orders
    hero.SetUseSkill(10, 101, 0);
    hero.SetUseSkill(11, 201, 0);
    tellOfSkills(true);
    Open();
    Wait(0.5f);
    EXPECT_TRUE(ByName::AllShown(ui, "UIActionSkillButton").empty());
    battle->OnBattleStartEffectFinished();
    tellOfSkills(false);
    Wait(0.5f);
    const auto skills = ByName::AllShown(ui, "UIActionSkillButton");
    ASSERT_EQ(skills.size(), 2u);
    const Rect first = PlaceOf(skills[0]->GetObject()), second = PlaceOf(skills[1]->GetObject());
    EXPECT_GE(std::abs(first.x - second.x), first.width);

    scene.Root().AddChild("Effects").Add<EffectRootController>();
    hero.Stamina = 100;
    hero.GetSkill(10)->NormalSkill->CoolTime = 5;
    Frames(2);
    hero.GetSkill(10)->OnResetSkill();
    Wait(0.5f);
    EXPECT_TRUE(std::ranges::any_of(scene.FindAll<EffectController>(), [](const auto* effect) {
        return effect->EffectId == EffectID::SkillCoolTimeFinish;
    }));
}

TEST_F(BattleDisplay, SkillsLieAsTheScreenIsHeld) {
    auto& hero = *scene.Root().FindBelow<PlayerBattleData>();
    hero.PlayerInformation.aiselectmode = 1;  // he takes orders
    hero.SetUseSkill(10, 101, 0);
    hero.SetUseSkill(11, 201, 0);
    Open();
    const Vector2 screen = Display::Size(), upright{540, 1170};
    for (const Vector2 held : {screen, upright, screen}) {
        Display::SetSize(held);
        Frames(3);
        const auto skills = ByName::AllShown(ui, "UIActionSkillButton");
        ASSERT_EQ(skills.size(), 2u);
        const Rect first = PlaceOf(skills[0]->GetObject()), second = PlaceOf(skills[1]->GetObject());
        EXPECT_EQ(std::abs(first.x - second.x) < 1, held == upright);
    }
}

TEST_F(BattleDisplay, TheChatLeavesThemFreeWhereverItStands) {
    scene.Root().FindBelow<PlayerBattleData>()->PlayerInformation.aiselectmode = 1;  // he takes orders
    auto setting = Config::GetGameConfig().ChatSetting.Value();
    setting.ChatWindowPosition = {0, -5000};
    setting.ChatWindowWidth = setting.ChatWindowHeight = 800;
    Config::GetGameConfig().ChatSetting.SetValue(setting);
    const auto& chat = OpenWindow(WindowIndex::ChatWindow);
    const auto isInTheWay = [&] {
        Wait(0.5f);
        const Rect skills = PlaceOf(ui.FindBelow<UIActionSkillPallet>()->GetObject());
        return FreeRoom::Overlap(skills, PlaceOf(*chat.GetObject().FindDescendant("Frame")));
    };
    Open();
    EXPECT_FALSE(isInTheWay());
    Display::SetSize({540, 1170});
    EXPECT_FALSE(isInTheWay());
}

// A finger is on its way to them.
TEST_F(BattleDisplay, WhatIsToldMovesNoButtons) {
    for (const Vector2 screen : {Vector2{1280, 720}, {540, 1170}}) {
        Display::SetSize(screen);
        auto& window = Open();
        Wait(0.5f);
        const auto& highest = *window.GetObject().FindDescendant("Escape");
        const auto& lowest = *window.GetObject().FindDescendant("OnClickChat");
        const Vector3 high = highest.Position(), low = lowest.Position();
        window.ShowStartEffects();
        window.ShowInformation("Keep the crabs away from the lighthouse until dawn");
        window.ReceiveAnotherPlayerJoin(PlayerOf(2, "Somebody with a long name"), 60000000203);
        for (const float seconds : {0.5f, 8.0f}) {
            Wait(seconds);
            EXPECT_LT(Distance(highest.Position(), high), 2) << screen.x;
            EXPECT_LT(Distance(lowest.Position(), low), 2) << screen.x;
        }
    }
}

// Everything at once, and again in the next battle.
TEST_F(BattleDisplay, NothingLiesOverAnotherThing) {
    for (const Vector2 screen : {Vector2{1280, 720}, {2340, 1080}, {960, 720}, {1080, 2340}}) {
        Display::SetSize(screen);
        auto& window = Open();
        EXPECT_EQ(Read("UIBattleFriendListMenu"), "");
        battle->IsDailyBossBattle = battle->IsDailyBossShowScore = true;
        battle->SetBattleLimitTime(In(170));
        server.sender.A2C_tower_timer_start(In(-60));
        battle->Course->CreateBossHpBar();
        window.ShowStartEffects();
        window.ShowWave(2, 3);
        window.ShowInformation("Keep the crabs away from the lighthouse until dawn");
        window.ShowBoostItem(0, 20);
        for (std::uint32_t id = 2; id < 6; ++id)
            window.ReceiveAnotherPlayerJoin(PlayerOf(id, "Elowen of the Western Isles"), 60000000303);
        Press("UIActionKibidango.OnClickKibidan");
        Wait(1.2f);
        EXPECT_NE(Read("UIBattlePassiveSkillEffect"), "");
        EXPECT_NE(Read("UIBattleTeamPassiveSkillEffect"), "");
        ExpectReadable(window.GetObject());
        WindowManager::Close(WindowIndex::BattleMain);
        Wait(0.5f);
    }
}

TEST_F(BattleDisplay, AStoryHidesItAndShowsItAsItWas) {
    server.sender.A2C_tower_timer_start(In(-60));  // before there is a display
    auto& window = Open();
    window.BattleInitialize({PlayerOf(2, "Ada")});
    window.SetIsVisitor(true);
    window.ShowWave(2, 3);
    window.ShowInformation("Keep the crabs away");
    window.ShowBoostItem(0, 20);
    battle->Course->CreateBossHpBar();
    Wait(5);
    const std::string before = Read("UIBattleMain");
    for (const char* part : {"Ada", "2/3", "crabs", "20", "00:59"})
        EXPECT_NE(before.find(part), before.npos) << part << " in " << before;
    EXPECT_TRUE(IsSeen("UIBattleBossHeaderCharacterHP"));
    ScreenHold story;
    story.Want({WindowIndex::BattleMain});
    Wait(0.5f);
    EXPECT_EQ(Read("UIBattleMain"), "");
    story.End();
    Wait(0.5f);
    EXPECT_EQ(Read("UIBattleMain"), before);
    EXPECT_TRUE(IsSeen("UIBattleBossHeaderCharacterHP"));
    WindowManager::Close(WindowIndex::BattleMain);
    Wait(0.5f);
    WindowManager::Open(WindowIndex::BattleMain);
    Wait(5);
    EXPECT_EQ(Read("UIBattleMain"), before);
}

TEST_F(BattleDisplay, OthersComeAndGoOneAfterTheOther) {
    auto& window = Open();
    window.BattleInitialize(
        {PlayerOf(2, "Ada"), PlayerOf(3, "Bo"), PlayerOf(9, "Watcher", false), PlayerOf(4, "Cleo")});
    window.ReceiveAnotherPlayerJoin(PlayerOf(3, "Bo"), 0);
    Wait(2);
    EXPECT_EQ(Read("UIBattleFriendListMenu"), "2|Ada|3|Bo|4|Cleo");
    window.ReceiveAnotherPlayerLeave(PlayerOf(2, "Ada"));
    window.ReceiveAnotherPlayerLeave(PlayerOf(8, "Nobody"));
    window.ReceiveAnotherPlayerJoin(PlayerOf(5, "Dag"), 0);
    Wait(2);
    EXPECT_EQ(Read("UIBattleFriendListMenu"), "3|Bo|4|Cleo|5|Dag");
}

TEST_F(BattleDisplay, NoticesMoveUpWhereOneHasGone) {
    auto& window = Open();
    window.ReceiveAnotherPlayerVisit(PlayerOf(2, "Ada"));
    Wait(1);
    window.ReceiveAnotherPlayerVisit(PlayerOf(3, "Bo"));
    Wait(1);
    EXPECT_EQ(Read("UIBattleAnotherPlayerJoinNotify"), "Ada is watching the battle.|Bo is watching the battle.");
    const auto messages = ByName::AllShown(ui, "UIBattleAnotherPlayerJoinMessage");
    const float top = messages[0]->GetObject().LocalPosition().y;
    const auto& second = messages[1]->GetObject();
    EXPECT_LT(second.LocalPosition().y, top);
    Wait(2.7f);
    EXPECT_EQ(Read("UIBattleAnotherPlayerJoinNotify"), "Bo is watching the battle.");
    EXPECT_FLOAT_EQ(second.LocalPosition().y, top);
}

// The formation, then leaders, then what each can do; as many as there is room for.
TEST_F(BattleDisplay, WhoHasFelledAGiantIsToldOneAfterTheOther) {
    UIBattleMarks::Create(ui);
    Models::UserInfoModel::Get().AccountId = 1;
    server.sender.A2C_raid_battle_award_notify({{2, "Ada", 1}, {3, "Bo", 2}, {1, "Me", 0}});
    Wait(0.5f);
    const std::string first = Read("UIBattleRaidNotification");
    EXPECT_TRUE(first.find("Ada") != first.npos && first.find("Me") != first.npos) << first;
    EXPECT_EQ(first.find("Bo"), first.npos);
    Wait(3);
    EXPECT_NE(Read("UIBattleRaidNotification").find("Bo"), first.npos);
    Wait(3);
    EXPECT_EQ(Read("UIBattleRaidNotification"), "");
}

TEST_F(BattleDisplay, BannersComeOneAfterTheOther) {
    auto& window = Open();
    window.ShowStartEffects();
    Wait(0.5f);
    EXPECT_EQ(Read("UIBattleTeamPassiveSkillEffect"), "Human ATK|×|1.20| HP|×|1.10");
    std::vector<std::string> told;
    for (int i = 0; i < 100 && IsSeen("UIBattlePassiveSkillEffect"); ++i) {
        const std::string now = Read("UIBattlePassiveSkillEffect");
        for (const char* name : {"Pyramid Lv1", "Long Legs", "Calling: Attacker", "Riposte"})
            if (now.find(name) != now.npos && !Contains(told, name))
                told.emplace_back(name);
        Wait(0.3f);
    }
    EXPECT_EQ(told, (std::vector<std::string>{"Pyramid Lv1", "Long Legs", "Calling: Attacker", "Riposte"}));
    EXPECT_FALSE(IsSeen("UIBattlePassiveSkillEffect"));
    EXPECT_FALSE(IsSeen("UIBattleTeamPassiveSkillEffect"));
}

// Six who have much in common.
TEST_F(BattleDisplay, BannersAreSoonOverAndTellNothingTwice) {
    std::uint32_t id = 10;
    for (const auto& row : AllRows(Tables().CharacterTable)) {
        if (row->rarity != 5 || !row->skill || row->skill->passiveSkillCodeList.empty() || id == 15)
            continue;
        PlayerBattleData::Record hero;
        hero.baseinformation = {.battleobjectid = id++, .ownerid = 1, .hp = 100, .maxhp = 100};
        hero.characterinfo.code = row->code;
        hero.passiveskills = {row->skill->passiveSkillCodeList.begin(), row->skill->passiveSkillCodeList.end()};
        auto& one = scene.Root().AddChild("Hero").Add<PlayerBattleData>();
        one.Initialize(ObjectType::Player, hero);
        battle->AddCharacterList(one);
    }
    ASSERT_EQ(id, 15u);
    for (const Vector2 screen : {Vector2{2340, 1080}, {960, 720}, {1080, 2340}}) {
        Display::SetSize(screen);
        auto& window = Open();
        Wait(0.2f);
        window.ShowStartEffects();
        std::set<std::string> told;
        std::vector<std::string> before;
        float seconds = 0;
        for (; seconds < 30 && IsSeen("UIBattlePassiveSkillEffect"); seconds += 0.1f) {
            const std::vector<std::string> now = PlayersBanners();
            for (const std::string& text : now)
                EXPECT_TRUE(Contains(before, text) || told.insert(text).second) << text;
            before = now;
            Wait(0.1f);
        }
        EXPECT_GE(told.size(), 5u);
        EXPECT_TRUE(std::ranges::any_of(told, [](const auto& text) { return text.starts_with("Calling: "); }))
            << screen.x;
        EXPECT_LT(seconds, 11) << screen.x;
        WindowManager::Close(WindowIndex::BattleMain);
        Wait(0.5f);
    }
}

TEST_F(BattleDisplay, ClocksShowWhatCounts) {
    Open();
    battle->SetBattleLimitTime(In(181));
    Wait(0.5f);
    EXPECT_EQ(Read("UIBattleLimitTime"), "");
    battle->SetBattleLimitTime(In(179));
    Wait(0.3f);
    EXPECT_EQ(Read("UIBattleLimitTime"), "02:59|left");
    battle->SetBattleLimitTime(In(-20));
    Wait(0.3f);
    EXPECT_EQ(Read("UIBattleLimitTime"), "00:00|left");
    UIBattleMain::GetInstance()->StopLimitTime();
    Wait(0.3f);
    EXPECT_EQ(Read("UIBattleLimitTime"), "");
    server.sender.A2C_tower_timer_start(In(-126));
    EXPECT_EQ(Read("UIBattleTowerElapsedTime"), "02:05|so far");
    EXPECT_EQ(Read("UIBattleDailyBossTimer"), "");
    battle->IsDailyBossBattle = true;
    DailyBossManager::GetInstance()->TimerSet(65'000);
    Wait(0.3f);
    EXPECT_EQ(Read("UIBattleDailyBossTimer"), "01:05|left");
    Norwend::Models::InstanceDungeonModel::Get().OnUpdateInstanceDungeonLastTime.Raise(In(600));
    battle->SetBattleLimitTime(In(100));
    Wait(0.3f);
    EXPECT_NE(Read("UIAreaRemainTime"), "");
    EXPECT_EQ(Read("UIBattleLimitTime"), "");
    WindowManager::Close(WindowIndex::BattleMain);
    Wait(0.5f);
    server.sender.A2C_tower_timer_start(In(-600));
    WindowManager::Open(WindowIndex::BattleMain);
    Wait(0.3f);
    EXPECT_EQ(Read("UIBattleTowerElapsedTime"), "09:59|so far");
}

TEST_F(BattleDisplay, WhoHasHoneyCanTame) {
    server.receiver.C2A_request_use_stackeditem.Add(this, &BattleDisplay::Hear);
    constexpr std::uint64_t kCake = 8000000006;
    Open();
    Press("UIActionKibidango.OnClickKibidan");
    Press("UIActionKibidangoButton.OnClickMe");
    EXPECT_NE(Read("UIActionKibidango").find("You don't have any of this item."), std::string::npos);
    EXPECT_EQ(Heard(), 0);
    Models::ItemInventoryModel::Get().StackItemInventoryInfoDic[kCake] =
        Shared<Models::StackItemInventoryInfo>::Make(kCake, 2u);
    WindowManager::Close(WindowIndex::BattleMain);
    Wait(0.5f);
    Open();
    Press("UIActionKibidango.OnClickKibidan");
    Press("UIActionKibidangoButton.OnClickMe");
    Wait(0.2f);
    EXPECT_EQ(Heard(), 1);
    EXPECT_FALSE(IsSeen("UIActionKibidango"));
    battle->TableData = Tables().BattleTable.Find(1001);
    Open();
    EXPECT_FALSE(IsSeen("UIActionKibidango"));
}
