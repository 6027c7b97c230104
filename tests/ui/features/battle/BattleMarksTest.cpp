#include <algorithm>
#include <array>

#include "battle/party/BattlePointer.h"
#include "battle/party/CircularSectorMeshRenderer.h"
#include "direction/cameras/AttachBattleCameraActor.h"
#include "direction/cameras/BattleCameraFocus.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/enum_battle_condition_type.h"
#include "tests/GameTest.h"
#include "tests/core/ServerClock.h"
#include "tests/masterdata/MasterDataTest.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "ui/widgets/ConditionIcons.h"
#include "ui/windows/FreeRoom.h"
#include "world/states/ConditionController.h"

namespace {

// Moves the eye when everybody else has had his frame.
class Cut : public Component {
public:
    Ref<SceneObject> eye;

private:
    void OnLateFrame() override { eye->SetPosition({2, 0, 0}); }
};

class BattleMarks : public GameTest {
protected:
    BattleMarks() {
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        BattleManager::GetInstance()->SelfPlayerInfo.playerid = 1;
        scene.Root().AddChild("Eye").Add<Camera>();
        UIBattleMarks::Create(ui);
    }
    BattleObjectData& Add(Vector3 place, std::uint32_t team) {
        auto& one = scene.Root().AddChild("Somebody").Add<BattleObjectData>();
        one.NorwendObjectData::Initialize();
        one.ObjectID = ++last;
        one.PlayerID = team ? 0 : 1;
        one.TeamId = team;
        one.Name = "Crab";
        one.Level = 3;
        one.MaxHp = 100;
        one.SetNowHp(100);
        one.GetObject().SetPosition(place);
        return one;
    }
    bool HasPart(const char* name) {  // the one gauge that there is
        return ui.FindBelow<UIBattleCharacterHP>()->GetObject().FindDescendant(name)->IsActiveInHierarchy();
    }
    template <class T>
    int Shown() {
        return static_cast<int>(ui.FindAllBelow<T>().size());
    }
    std::uint32_t last = 0;
};

}  // namespace

TEST_F(BattleMarks, ABarComesWithTheFirstHitAndGoesWithTheFighter) {
    auto& enemy = Add({0, 0, 10}, 1);
    UIBattleMarks::GetInstance()->Follow(enemy);
    Frames(2);
    EXPECT_TRUE(HasPart("m_name"));
    EXPECT_FALSE(HasPart("GaugeRoot"));
    EXPECT_TRUE(HasPart("objTargetBtn"));
    enemy.SetNowHp(30);
    Frames(2);
    EXPECT_TRUE(HasPart("GaugeRoot"));
    EXPECT_TRUE(HasPart("m_warningBar"));
    EXPECT_FALSE(HasPart("m_name"));  // it has made room
    enemy.SetNowHp(0);
    Frames(2);
    EXPECT_FALSE(HasPart("GaugeRoot"));
    EXPECT_FALSE(HasPart("objTargetBtn"));  // the ground behind him can be touched
    enemy.GetObject().Destroy();
    Frames(3);
    EXPECT_EQ(Shown<UIBattleCharacterHP>(), 0);
    UIBattleMarks::GetInstance()->Follow(Add({0, 0, 10}, 1));
    EXPECT_EQ(ui.FindAllBelow<UIBattleCharacterHP>(true).size(), 6u);  // the five originals and the one that was free
}

TEST_F(BattleMarks, AfterACutAllMarksAreAtOnceWhereTheirFightersAreSeen) {
    auto& enemy = Add({0, 0, 10}, 1);
    UIBattleMarks::GetInstance()->Follow(enemy);
    BattleManager::MakeDamage(50, BattleManager::WeakType::Normal, {}, enemy, nullptr);
    Wait(0.5f);
    const auto places = [&] {
        return std::array{ui.FindBelow<UIBattleCharacterHP>()->GetObject().LocalPosition().x,
                          ui.FindBelow<UIBattleDamageNumber>()->GetObject().LocalPosition().x};
    };
    const auto before = places();
    scene.Root().AddChild("Cut").Add<Cut>().eye = scene.Root().FindBelow<Camera>()->GetObject();
    Frames();
    const auto after = places();
    Frames();
    for (std::size_t i = 0; i < after.size(); ++i) {
        EXPECT_LT(after[i], before[i] - 100);
        EXPECT_NEAR(after[i], places()[i], 1);
    }
}

TEST_F(BattleMarks, GaugesOfACrowdStandAboveEachOther) {
    for (int i = 0; i < 5; ++i) {
        auto& enemy = Add({0.1f * static_cast<float>(i), 0, 10}, 1);
        UIBattleMarks::GetInstance()->Follow(enemy);
        enemy.SetNowHp(50);
    }
    Wait(1);
    std::vector<float> heights;
    for (const auto* gauge : ui.FindAllBelow<UIBattleCharacterHP>())
        heights.push_back(gauge->GetObject().LocalPosition().y);
    std::sort(heights.begin(), heights.end());
    ASSERT_EQ(heights.size(), 5u);
    for (std::size_t i = 1; i < heights.size(); ++i)
        EXPECT_NEAR(heights[i] - heights[i - 1], 28, 1);
}

TEST_F(BattleMarks, InACrowdOnlyTheOneWhoIsMeantShowsHisConditions) {
    const MasterData tables(kSampleWorld);
    const ServerClock clock(1'000'000);
    using namespace Norwend::Network::mission_protocol;
    battle_condition_notify_struct stunned;
    stunned.update_conditions.push_back({.type = enum_battle_condition_type::stan, .stack = 1});
    for (int i = 0; i < 11; ++i) {
        auto& enemy = Add({0.4f * static_cast<float>(i - 5), 0, 12}, 1);
        enemy.ConditionCtrl = enemy.GetObject().Add<ConditionController>();
        enemy.ConditionCtrl->OnRecvUpdateCondition(stunned);
        UIBattleMarks::GetInstance()->Follow(enemy);
    }
    Wait(0.2f);
    EXPECT_EQ(Shown<UIConditionIcon>(), 11);
    Display::SetSize({540, 1170});
    Wait(0.2f);
    EXPECT_EQ(Shown<UIConditionIcon>(), 0);
    BattleManager::GetInstance()->Pointer->SetHoverCharacter(ui.FindBelow<UIBattleCharacterHP>()->Target());
    Wait(0.2f);
    EXPECT_EQ(Shown<UIConditionIcon>(), 1);
}

TEST_F(BattleMarks, NamesAreWholeAtTheEdgeOfTheScreen) {
    Display::SetSize({540, 1170});
    const float half = InterfaceRoot::Above(ui)->Size().x / 2;
    auto& enemy = Add({0, 0, 10}, 1);
    enemy.Name = "Crab of the Old Harbour";
    UIBattleMarks::GetInstance()->Follow(enemy);
    for (const float x : {-2.5f, 2.5f}) {
        enemy.GetObject().SetPosition({x, 0, 10});
        Wait(1);
        const auto& name = *ui.FindBelow<UIBattleCharacterHP>()->GetObject().FindDescendant("m_name");
        const float side = name.Get<Label>().PrintedSize().x / 2, place = name.Position().x;
        EXPECT_GT(std::abs(place), half / 2);
        EXPECT_LE(std::abs(place) + side, half);
    }
}

TEST_F(BattleMarks, AHundredHitsMakeNoMoreThan32Numbers) {
    auto& enemy = Add({0, 0, 10}, 1);
    for (int i = 0; i < 100; ++i)
        BattleManager::MakeDamage(i, BattleManager::WeakType::Normal, {}, enemy, nullptr);
    EXPECT_EQ(Shown<UIBattleDamageNumber>(), 32);
    Wait(3.2f);
    EXPECT_EQ(Shown<UIBattleDamageNumber>(), 0);
}

TEST_F(BattleMarks, HitsAtOnceCanBeToldApart) {
    auto& enemy = Add({0, 0, 10}, 1);
    for (int i = 0; i < 3; ++i)
        BattleManager::MakeDamage(144, BattleManager::WeakType::Normal, {}, enemy, nullptr);
    const auto numbers = ui.FindAllBelow<UIBattleDamageNumber>();
    ASSERT_EQ(numbers.size(), 3u);
    for (std::size_t i = 0; i < 3; ++i) {
        const Vector3 way = numbers[i]->GetObject().LocalPosition() - numbers[(i + 1) % 3]->GetObject().LocalPosition();
        EXPECT_TRUE(std::abs(way.x) >= 90 || std::abs(way.y) >= 44) << way.x << " " << way.y;
    }
}

TEST_F(BattleMarks, AHitCoversNeitherNamesNorBars) {
    for (const Vector2 screen : {Vector2{1280, 720}, Vector2{540, 1170}}) {
        Display::SetSize(screen);
        auto& boss = Add({0, 0, 10}, 1);
        boss.Attribute = 3;  // with name and bar
        UIBattleMarks::GetInstance()->Follow(boss);
        Wait(0.5f);
        for (int i = 0; i < 6; ++i)
            BattleManager::MakeDamage(274, BattleManager::WeakType::Normal, {}, boss, nullptr);
        Wait(0.5f);
        const auto placeOf = [&](const char* name, const SceneObject& top) {
            const auto& label = top.FindDescendant(name)->Get<Label>();
            const Vector3 at = label.GetObject().Position();
            const Vector2 size = label.PrintedSize();
            return Rect{at.x - size.x / 2, at.y - size.y / 2, size.x, size.y};
        };
        const auto& gauge = ui.FindBelow<UIBattleCharacterHP>()->GetObject();
        const Rect bar = FreeRoom::PlaceOf(gauge.FindDescendant("m_gaugeProgress")->Get<RectWidget>());
        const auto numbers = ui.FindAllBelow<UIBattleDamageNumber>();
        EXPECT_EQ(numbers.size(), 6u);
        for (const auto* number : numbers) {
            const Rect place = placeOf("m_targetLabel", number->GetObject());
            EXPECT_FALSE(FreeRoom::Overlap(place, placeOf("m_name", gauge)));
            EXPECT_FALSE(FreeRoom::Overlap(place, bar));
        }
        boss.GetObject().Destroy();
        Wait(3);
    }
}

TEST_F(BattleMarks, WhatAThingBringsIsWrittenBesideBars) {
    constexpr std::uint32_t kHerbs = 1;
    const MasterData tables(kSampleWorld);
    auto& fighter = Add({0, 0, 10}, 0);
    UIBattleMarks::GetInstance()->Follow(fighter);
    fighter.SetNowHp(50);
    Wait(0.2f);
    const auto& gauge = ui.FindBelow<UIBattleCharacterHP>()->GetObject();
    const auto placeOf = [](const SceneObject& object, Vector2 size) {
        const Vector3 at = object.Position();
        return Rect{at.x - size.x / 2, at.y - size.y / 2, size.x, size.y};
    };
    auto& thing = Add({0, 0, 10}, 0);
    UIBattleMarks::GetInstance()->ShowItem(thing, kHerbs);
    for (const float height : {0.0f, 0.5f, 1.0f, 1.5f, 2.0f}) {
        thing.GetObject().SetPosition({0, height, 10});
        Wait(1);
        const auto& name = ui.FindBelow<UIBattleItemIcon>()->GetObject().FindDescendant("nameLabel")->Get<Label>();
        const Rect bar = FreeRoom::PlaceOf(gauge.FindDescendant("m_gaugeProgress")->Get<RectWidget>());
        EXPECT_NE(name.text.Get(), "");
        EXPECT_FALSE(FreeRoom::Overlap(placeOf(name.GetObject(), name.PrintedSize()), bar)) << height;
    }
}

// Of the last three, a head, a hand, and no more than the middle are seen.
TEST_F(BattleMarks, WhoIsOutOfSightIsShownAtTheBorder) {
    struct {
        Vector3 place;
        bool isSeen, isRight;
        float radius = 0.6f;
    } const cases[] = {{{0, 0, 10}, true, false},    {{40, 0, 10}, false, true},    {{-40, 0, 10}, false, false},
                       {{4, 0, -10}, false, true},   {{0, -6.5f, 10}, true, false}, {{10.7f, 0, 10}, true, false},
                       {{0, 0, 10}, true, false, 30}};
    for (const auto& one : cases) {
        auto& enemy = Add(one.place, 1);
        enemy.BodyRadius = one.radius;
        UIBattleMarks::GetInstance()->Follow(enemy);
        Frames(2);
        const auto* mark = ui.FindBelow<UIBattleCharacterIndicator>();
        EXPECT_EQ(mark->InsideCamera, one.isSeen);
        if (!one.isSeen) {
            EXPECT_EQ(mark->GetObject().LocalPosition().x > 0, one.isRight) << one.place.x;
            EXPECT_NEAR(std::abs(mark->GetObject().LocalPosition().x), 900, 1);
        }
        enemy.GetObject().Destroy();
        Frames(3);
    }
}

TEST_F(BattleMarks, WhoStandsUpAndFightsOnHasHisSignAgain) {
    UIBattleMarks::GetInstance()->Follow(Add({40, 0, 10}, 1));
    const auto isSeen = [&] {
        Frames(2);
        const auto* mark = ui.FindBelow<UIBattleCharacterIndicator>();
        return mark && mark->GetObject().FindDescendant("arrow")->IsActiveInHierarchy();
    };
    EXPECT_TRUE(isSeen());
    BattleManager::GetInstance()->IsBattleResult = true;
    EXPECT_FALSE(isSeen());
    BattleManager::GetInstance()->IsBattleResult = false;
    EXPECT_TRUE(isSeen());
}

TEST_F(BattleMarks, APartOfAGiantShowsWhatIsLeftOfItFromTheBeginning) {
    ui.FindAllBelow<UIBattleRaidPartsHP>(true)[0]->SetTarget(Add({0, 0, 10}, 1));
    EXPECT_TRUE(HasPart("GaugeRoot"));
}

TEST_F(BattleMarks, APartOfAGiantIsAimedAtFromNearAlone) {
    auto& part = Add({0, 0, 18}, 1);
    ui.FindAllBelow<UIBattleRaidPartsHP>(true)[0]->SetTarget(part);
    EXPECT_FALSE(HasPart("objTargetBtn"));
    part.GetObject().SetPosition({0, 0, 15});
    part.SetNowHp(50);
    Frames(2);
    EXPECT_FALSE(HasPart("objTargetBtn"));  // a hit changes nothing
    part.GetObject().SetPosition({0, 0, 10});
    Frames(2);
    EXPECT_TRUE(HasPart("objTargetBtn"));
}

TEST(BattleCamera, ComesNearerAfterAWhileAndBackAtOnce) {
    AttachBattleCameraActor actor;
    const auto pass = [&](float seconds) {
        for (float t = 0; t < seconds; t += 0.1f)
            actor.UpdateActor(0.1f);
    };
    pass(3);
    EXPECT_EQ(actor.ActorZoomOffset, 0);
    pass(4);
    EXPECT_NEAR(actor.ActorZoomOffset, 3, 0.01f);
    actor.StopActorZoom();
    pass(0.4f);
    EXPECT_EQ(actor.ActorZoomOffset, 0);
    EXPECT_FALSE(actor.IsActorZoom());
}

TEST(CircularSector, CoversWhatItReaches) {
    using Shape = CircularSectorMeshRenderer::Shape;
    const auto area = [](const Shape& shape) {
        const auto corners = CircularSectorMeshRenderer::Corners(shape);
        float sum = 0;
        for (std::size_t i = 0; i < corners.size(); i += 3)
            sum += Cross(corners[i + 1] - corners[i], corners[i + 2] - corners[i]).y / 2;  // above 0: seen from above
        return sum;
    };
    EXPECT_NEAR(area({Shape::Circular, 90, 0, 2, 0}), 3.14f, 0.02f);
    EXPECT_NEAR(area({Shape::Circular, 360, 1, 2, 0}), 9.42f, 0.06f);
    EXPECT_NEAR(area({Shape::Box, 0, 1, 5, 2}), 8, 0.01f);
}

TEST_F(BattleMarks, TheGroundAheadOfSomebodyTurnsWithHim) {
    auto& one = scene.Root().AddChild("Somebody");
    one.SetPosition({1, 0, 0});
    one.SetAngles({0, 90, 0});
    auto& area = scene.Root().AddChild("Area").Add<CircularSectorMeshRenderer>();
    area.target = one;
    area.targetOffset = {0, 0, 3};
    Frames();
    EXPECT_NEAR(Distance(area.GetObject().Position(), {4, 0, 0}), 0, 0.01f);
}

TEST_F(BattleMarks, WhoHasNoFaceShowsNone) {
    auto& thing = Add({0, 0, 10}, 0);
    UIBattleMarks::GetInstance()->Follow(thing);
    thing.SetNowHp(30);
    Frames(2);
    EXPECT_TRUE(HasPart("GaugeRoot"));
    EXPECT_FALSE(HasPart("faceIcon"));
}

COMPONENT(Cut);
