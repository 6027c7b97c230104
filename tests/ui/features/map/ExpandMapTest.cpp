#include "core/WindowIndex.h"
#include "core/assets/ResourceStore.h"
#include "core/settings/Config.h"
#include "engine/Assets.h"
#include "engine/Button.h"
#include "engine/Grid.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/TextFormat.h"
#include "engine/WidgetBounds.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/EventLocations.h"
#include "field/blocks/MapFog.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/EventMapRegularScheduleData.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "models/guild/GrowthPrice.h"
#include "models/guild/GuildModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/areamove_candidate_struct.h"
#include "protocol/block_data_struct.h"
#include "protocol/enum_blockrect_type.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/mapfog_struct.h"
#include "protocol/norwend_facility_struct.h"
#include "protocol/player_elite_dungeon_struct.h"
#include "protocol/stack_item_struct.h"
#include "protocol/warppost_favorite_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/dungeon/UIJoinEliteDungeonWindow.h"
#include "ui/features/map/EventEndLabel.h"
#include "ui/features/map/EventMapPages.h"
#include "ui/features/map/UIAreaMap.h"
#include "ui/features/map/UIEventMap.h"
#include "ui/features/map/UIExpandMap.h"
#include "ui/features/map/UIFavoriteWarpPointListWindow.h"
#include "ui/features/map/UIFieldMap.h"
#include "ui/features/map/UIMapFogRewardWindow.h"
#include "ui/features/map/UIMapRegionBuff.h"
#include "ui/features/map/UIMapScrollView.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/features/map/UIRegularEventMap.h"
#include "ui/features/map/UIRegularEventScheduleWindow.h"
#include "ui/features/map/UIWarpPoint.h"
#include "ui/features/map/UIWarpSelectWindow.h"
#include "ui/features/map/UIWorldMap.h"
#include "ui/widgets/ScrollPageController.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using OpenMapType = UIExpandMap::OpenMapType;

// The player stands in the first block, with a facility of the highest level.
class ExpandMapTest : public FieldGame {
public:
    void OnRewardRequest() { ++asked; }
    int asked = 0;
    void OnMoved(const warppost_favorite_struct& post) {
        moved += std::to_string(post.warppost_code) + " to " + std::to_string(post.order_num) + ", ";
    }
    std::string moved;
    void OnWalk(std::uint32_t area, std::uint32_t block) {
        walked = std::to_string(area) + "/" + std::to_string(block);
    }
    std::string walked;

protected:
    ExpandMapTest() {
        records.self.norwendinfo.facilities.emplace_back().serial = 9;
        records.self.norwendinfo.mana = {100, 300, 1'700'000'000'000, 0, 1'800'000'000'000, 0};
        item_struct chart;
        chart.serial = 9;
        chart.itemcode = 22000000012;
        ItemInventoryModel::Get().OtherItemInventoryInfoDic[9] = Shared<OtherItemInventoryInfo>::Make(chart);
        Enter();
        BlockManager::GetInstance()->NowBlockMapID = 1;
        server.sender.A2C_response_areamove_candidate_list({{1011, 10}, {1021, 10}, {2011, 10}});
        Frames();
    }
    UIExpandMap& OpenMap(OpenMapType type) {
        UIExpandMap::OpenMap(type);
        Wait(1);
        return *WindowManager::GetWindow<UIExpandMap>();
    }
    template <class T>
    T* Shown() {
        auto& window = WindowManager::GetWindow(WindowIndex::ExpandMap)->GetObject();
        const auto found = window.FindAllBelow<T>();
        return found.empty() ? nullptr : found[0];
    }
    std::string Title() {
        return WindowManager::GetWindow(WindowIndex::ExpandMap)
            ->GetObject()
            .FindDescendant("areaTitleLabel")
            ->Get<Label>()
            .text;
    }
    void TapMap(Vector3 place) {
        const auto& map = *Shown<UIFieldMap>();
        const Vector3 icon = map.ConvertCenterPivotPos(map.Plane().WorldToMiniMap(place));
        Input::TouchBegins(0, ui.Get<InterfaceRoot>().ToScreen(Vector2(ui.ToLocal(map.GetObject().ToWorld(icon)))));
        Frames();
        Input::TouchEnds(0);
        Frames(2);
    }
    bool HasButton(const char* name) {
        const auto* button = WindowManager::GetWindow(WindowIndex::ExpandMap)->GetObject().FindDescendant(name);
        return button && button->IsActiveInHierarchy();
    }
};

TEST_F(ExpandMapTest, EachMapLeadsToOthers) {
    OpenMap(OpenMapType::Field);
    EXPECT_EQ(Title(), "Greenvale");
    EXPECT_TRUE(HasButton("worldMapButton") && HasButton("areaMapButton") && HasButton("eliteDungeonMapButton"));
    Press("UIExpandMap.OnClickWorldMapButton");
    Wait(1);
    EXPECT_EQ(Title(), "World map");
    EXPECT_FALSE(HasButton("worldMapButton") || HasButton("areaMapButton"));
    Shown<UIWorldMapRegion>()->OnClickPoint.Raise(*Shown<UIWorldMapRegion>());
    Wait(1);
    ASSERT_TRUE(Shown<UIAreaMap>());
    EXPECT_EQ(Shown<UIAreaMap>()->GetObject().FindAllBelow<UIWarpPoint>().size(), 2u);  // one is still closed
    Press("UIExpandMap.OnClickBackToFieldButton");
    Wait(1);
    EXPECT_FALSE(Shown<UIAreaMap>());
    EXPECT_TRUE(Shown<UIFieldMap>());

    EnigmaModel::Get().isNowEnigmaMode = true;  // which nobody leaves that way
    OpenMap(OpenMapType::Field);
    EXPECT_FALSE(HasButton("worldMapButton") || HasButton("favoritePostButton") || HasButton("autoPilot"));
}

TEST_F(ExpandMapTest, TheBackKeyLeadsFromMapToMap) {
    const auto goBack = [&] {
        PressBack();
        return IsOpen(WindowIndex::ExpandMap) ? Title() : "closed";
    };
    OpenMap(OpenMapType::Field);
    Press("UIExpandMap.OnClickWorldMapButton");
    Wait(1);
    Shown<UIWorldMapRegion>()->OnClickPoint.Raise(*Shown<UIWorldMapRegion>());
    Wait(1);
    ASSERT_TRUE(Shown<UIAreaMap>());
    EXPECT_EQ(goBack(), "World map");
    EXPECT_EQ(goBack(), "Greenvale");
    EXPECT_EQ(goBack(), "closed");

    OpenMap(OpenMapType::World);  // where he has come from nowhere
    EXPECT_EQ(goBack(), "closed");

    OpenMap(OpenMapType::Field);
    Press("UIExpandMap.OnClickAreaMapButton");
    Wait(1);
    Press("UIRegularEventMap.OnClickRegularEventMap");
    Wait(1);
    Press("UIExpandMap.OnClickWorldMapButton");
    Wait(1);
    EXPECT_EQ(goBack(), "River Market");
    EXPECT_EQ(goBack(), "Greenvale");
    EXPECT_TRUE(Shown<UIAreaMap>());
    Press("UIRegularEventMap.OnClickRegularEventMap");
    Wait(1);
    Press("UIExpandMap.OnClickWorldMapButton");
    Wait(1);
    SetTime(static_cast<std::uint64_t>(DateTime::Of(2100, 1, 2).ToUnixMilliseconds()));
    EXPECT_EQ(goBack(), "Greenvale") << "the market is over";
}

TEST_F(ExpandMapTest, HowMuchThePlayerWantsToSeeHoldsAtTheNextOpening) {
    auto& wantsWhole = Config::GetGameConfig().IsFieldMapDefaultScale;
    const auto seen = [&] {
        OpenMap(OpenMapType::Field);
        const auto& map = *Shown<UIFieldMap>();
        const Vector3 corner = map.GetObject().ToWorld({map.Plane().pixels.width / 2, 0, 0});
        const Vector3 other = map.GetObject().ToWorld({-map.Plane().pixels.width / 2, 0, 0});
        const Vector3 middle = map.GetObject().FindAbove<UIMapScrollView>()->GetObject().Position();
        WindowManager::Close(WindowIndex::ExpandMap);
        Wait(0.5f);
        return std::pair(map.Scale() == UITextureMapBase::MinScale,
                         std::abs((corner + other).x / 2 - middle.x) < 0.001f);
    };
    wantsWhole.SetValue(false);
    EXPECT_FALSE(seen().first);
    wantsWhole.SetValue(true);
    EXPECT_EQ(seen(), std::pair(true, true));
    wantsWhole.SetValue(false);
    EXPECT_FALSE(seen().first);
}

TEST_F(ExpandMapTest, WhoLooksForHimselfSeesHisSurroundings) {
    OpenMap(OpenMapType::Field);
    const auto& map = *Shown<UIFieldMap>();
    const Vector3 usual = map.Scale();
    Press("UIExpandMap.OnClickWideArea");
    ASSERT_LT(map.Scale().x, usual.x);
    Press("UIExpandMap.OnClickBackToFieldButton");
    EXPECT_EQ(map.Scale(), usual);
    const Vector2 seen = Shown<UIMapScrollView>()->Middle(), self(map.PivotPosition());
    EXPECT_LT(Distance(seen, self), 1);
}

TEST_F(ExpandMapTest, WhatARegionGivesStandsBesideItsOwnMap) {
    OpenMap(OpenMapType::Area);
    EXPECT_TRUE(Shown<UIMapRegionBuffIcon>());
    Press("UIExpandMap.OnClickWorldMapButton");
    Wait(1);
    Shown<UIWorldMap>()->OnClickPoint.Raise(2);
    Wait(1);
    EXPECT_EQ(Title(), "Ember Coast");
    EXPECT_FALSE(Shown<UIMapRegionBuffIcon>());
}

TEST_F(ExpandMapTest, WhoWantsToFishIsLedToTheWater) {
    server.receiver.C2A_request_automove.Add(this, &ExpandMapTest::OnWalk);
    const auto ask = [this] {
        OpenWindow(WindowIndex::OthersPopupMenuWindow);
        Press("UIOthersPopupMenuWindow.OnClickFish");
        Wait(0.5f);
        Press("UIOthersPopupMenuWindow.OnClickFishPlaces");
        Wait(1);
    };
    const auto water = Shared<ActiveBlockEventLocation>::Make();
    water->location.locationtype = enum_event_type::fishing_spot;
    auto& places = BlockManager::GetInstance()->ActiveEventLocationList;
    places.push_back(water);
    ask();
    EXPECT_EQ(Title(), "Greenvale");
    WindowManager::Close(WindowIndex::ExpandMap);
    Wait(0.5f);

    places.pop_back();
    UserInfoModel::Get().SetMasterAreaCode(201);
    UserInfoModel::Get().MasterAreaBlock = 1;
    ask();  // it lies behind the gate, and he hasn't been there yet
    EXPECT_EQ(walked, "201/2");
    EXPECT_FALSE(IsOpen(WindowIndex::NorwendWarpWindow));
    server.sender.A2C_response_areamove_candidate_list({{1011, 10}, {1021, 10}, {2011, 10}, {2012, 10}});
    ask();
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendWarpWindow));
    EXPECT_EQ(ui.FindDescendant("destinationLabel")->Get<Label>().text, "Warm Hollow");  // the nearest
}

// There the world's map leads nowhere, and the menu stays.
TEST_F(ExpandMapTest, InAnEnigmaNobodyIsLedToAnotherPlacesKitchen) {
    EnigmaModel::Get().isNowEnigmaMode = true;
    OpenWindow(WindowIndex::OthersPopupMenuWindow);
    Press("UIOthersPopupMenuWindow.OnClickFish");
    Wait(0.5f);
    Press("UIOthersPopupMenuWindow.OnClickKitchenPlace");
    Wait(1);
    EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::ExpandMap));
    EXPECT_TRUE(IsSeen("popFishSetObject"));
}

// Whoever leaves More by another way than its button isn't asked the same when he comes back.
TEST_F(ExpandMapTest, MoreForgetsItsQuestion) {
    OpenWindow(WindowIndex::OthersPopupMenuWindow);
    Press("UIOthersPopupMenuWindow.OnClickFish");
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("popFishSetObject"));
    WindowManager::Close(WindowIndex::OthersPopupMenuWindow);
    Wait(0.5f);
    OpenWindow(WindowIndex::OthersPopupMenuWindow);
    EXPECT_FALSE(IsSeen("popFishSetObject"));
    Press("UIOthersPopupMenuWindow.OnClickFish");
    Wait(0.5f);
    Press("UIOthersPopupMenuWindow.OnClickKitchenPlace");
    Wait(1);
    EXPECT_TRUE(IsOpen(WindowIndex::NorwendWarpWindow));  // nobody cooks here
    EXPECT_EQ(ui.FindDescendant("destinationLabel")->Get<Label>().text, "Village in the Meadow");
}

// Also on an upright phone, wherever the player is.
TEST_F(ExpandMapTest, AllPlacesAreSeenAtOnce) {
    Display::SetSize({540, 1170});
    UserInfoModel::Get().SetMasterAreaCode(102);  // at the edge of its region
    server.sender.A2C_response_areamove_candidate_list({{1011, 10}, {1012, 10}, {1021, 10}, {1022, 10}, {2011, 10}});
    const auto expectAllInView = [&](const std::vector<UIWarpPoint*>& points) {
        const auto& view = *Shown<UIMapScrollView>();
        EXPECT_GT(points.size(), 1u);
        for (const auto* point : points) {
            const Bounds bounds = WidgetBounds(view.GetObject(), point->GetObject());
            const float half = view.GetPanel().ViewSize().x / 2;
            EXPECT_GT(bounds.Min().x, view.Middle().x - half) << point->Code();
            EXPECT_LT(bounds.Max().x, view.Middle().x + half) << point->Code();
        }
    };
    for (const auto type : {OpenMapType::World, OpenMapType::Area}) {
        auto& map = OpenMap(type).GetObject();
        expectAllInView(map.FindAllBelow<UIWarpPoint>());
        Shown<UIMapScrollView>()->CenterOn({300, 0});
        Press("UIExpandMap.OnClickWideArea");
        expectAllInView(map.FindAllBelow<UIWarpPoint>());
    }
}

// Whatever the picture shows around it.
TEST_F(ExpandMapTest, TheWholeGroundFillsTheView) {
    OpenMap(OpenMapType::Field);
    const auto& map = *Shown<UIFieldMap>();
    for (const Vector2 size : {Vector2{540, 1170}, Vector2{1280, 720}}) {
        Display::SetSize(size);
        Wait(0.2f);
        Press("UIExpandMap.OnClickWideArea");
        const Vector2 view = Shown<UIMapScrollView>()->GetPanel().ViewSize();
        const float ground = map.Plane().pixels.width * map.Scale().x, room = std::min(view.x, view.y);
        EXPECT_LE(ground, room * 1.02f);
        EXPECT_GT(ground, room * 0.8f);
    }
}

// On an upright phone, too.
TEST_F(ExpandMapTest, TheFirstLookReachesFromTheRiverToTheLastHouse) {
    constexpr float kMetres = 32;
    Display::SetSize({540, 1170});
    OpenMap(OpenMapType::Field);
    const auto& map = *Shown<UIFieldMap>();
    const float metre = map.Scale().x * map.Plane().pixels.width / map.Plane().ground.width;
    EXPECT_GT(Shown<UIMapScrollView>()->GetPanel().ViewSize().x / 2 / metre, kMetres);
    EXPECT_GT(map.Scale().x, UITextureMapBase::MinScale.x * 1.5f) << "signs would lie on each other";
}

// Whatever it was doing when it closed, it is whole the next time.
TEST_F(ExpandMapTest, ClosedInAFadeItOpensAgain) {
    OpenMap(OpenMapType::Field);
    Press("UIExpandMap.OnClickWorldMapButton");
    Frames(3);
    WindowManager::Close(WindowIndex::ExpandMap);
    Wait(0.5f);
    OpenMap(OpenMapType::Field);
    EXPECT_TRUE(Shown<UIFieldMap>());
    EXPECT_FALSE(IsSeen("UIWorldMap"));
    Press("UIExpandMap.OnClickWorldMapButton");
    Wait(1);
    EXPECT_TRUE(IsSeen("UIWorldMap"));
}

TEST_F(ExpandMapTest, ATapSendsThePlayerThere) {
    OpenMap(OpenMapType::Field);
    TapMap({8, 0, 5});
    ASSERT_TRUE(AutoMoveModel::Get().IsAutoMoving());
    EXPECT_LT(Distance(*AutoMoveModel::Get().TargetPoint, {8, 0, 5}), 1.5f);
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::ExpandMap));  // as the player likes it
}

TEST_F(ExpandMapTest, WhoSetsOutFromAboardSeesTheWay) {
    for (const bool closesAtOnce : {true, false}) {
        WindowManager::ShowGameMenu();
        OpenMap(OpenMapType::EliteDungeon);
        Press("UIExpandMap.OnClickBackToFieldButton");
        Wait(1);
        if (!closesAtOnce)
            Press("UIExpandMap.OnCloseMapOnClickToggleChanged");
        TapMap({8, 0, 5});
        Wait(1);
        EXPECT_EQ(IsOpen(WindowIndex::ExpandMap), !closesAtOnce);
        EXPECT_EQ(IsOpen(WindowIndex::GameMenu), !closesAtOnce);
        WindowManager::Close(WindowIndex::ExpandMap);
        Wait(1);
        EXPECT_FALSE(IsOpen(WindowIndex::GameMenu));
        AutoMoveModel::Get().Clear(true);
    }
}

static eventlocation_struct PlaceAt(decltype(eventlocation_struct::position) position,
                                    decltype(eventlocation_struct::scale) scale, std::int32_t type) {
    eventlocation_struct place;
    place.type = enum_blockrect_type::rect;
    place.scale = scale;
    place.active = true;
    place.locationtype = type;
    place.position = position;
    return place;
}

TEST_F(ExpandMapTest, TheSignOfAWaterLeadsToWhereOneFishes) {
    constexpr std::int32_t kRipples = 990002000;
    const eventlocation_struct bank = PlaceAt({4, 0, 5, 0}, {2, 6, 4}, enum_event_type::fishing_spot);
    eventlocation_struct sign = bank;
    sign.eventlocid = 1;
    sign.locationtype = enum_event_type::effect;
    sign.typeargs = {kRipples, 1};
    sign.position = {8, 0, 5, 0};
    block_data_struct block;
    block.eventlocations = {bank, sign};
    scene.Root().AddChild("Effects").Add<EffectRootController>();
    const auto blocks = BlockManager::GetInstance();
    blocks->Locations->InitEventLocation(block);
    blocks->ActiveEventLocationList.back()->effect.Play({.id = kRipples, .loop = true}, {});
    Wait(1);
    OpenMap(OpenMapType::Field);
    TapMap({8, 0, 5});
    ASSERT_TRUE(AutoMoveModel::Get().IsAutoMoving());
    EXPECT_LT(Distance(*AutoMoveModel::Get().TargetPoint, {4, 0, 5}), 1.5f);
}

TEST_F(ExpandMapTest, OnlyATapOnAGateLeadsIntoIt) {
    block_data_struct block;
    block.eventlocations = {PlaceAt({8, 0, 5, 0}, {2, 6, 60}, enum_event_type::blockmove)};
    BlockManager::GetInstance()->Locations->InitEventLocation(block);
    OpenMap(OpenMapType::Field);
    TapMap({16, 0, 5});
    ASSERT_FALSE(AutoMoveModel::Get().IsAutoMoving());
    Press("CommonDialog.Ok");  // he has read it
    Wait(1);
    TapMap({11, 0, 5});  // a thumb that just misses it
    EXPECT_TRUE(AutoMoveModel::Get().IsAutoMoving());
}

// Two fingers, of which one holds still.
TEST_F(ExpandMapTest, APinchDoesntDragTheMap) {
    OpenMap(OpenMapType::Field);
    const auto& view = *Shown<UIMapScrollView>();
    Input::TouchBegins(0, {900, 500});
    Input::TouchBegins(1, {1000, 500});
    Frames(2);
    const Vector2 middle = view.Middle();
    const float scale = Shown<UIFieldMap>()->Scale().x;
    for (int i = 1; i <= 10; ++i) {
        Input::TouchMoves(1, {1000 + 10 * static_cast<float>(i), 500});
        Frames();
    }
    const float growth = Shown<UIFieldMap>()->Scale().x / scale;
    EXPECT_GT(growth, 1.2f);
    EXPECT_NEAR(view.Middle().x, middle.x * growth, 2);
    Input::TouchEnds(1);
    Frames(2);
    const float before = view.Middle().x;
    Input::TouchMoves(0, {800, 500});
    Frames(2);
    EXPECT_GT(std::abs(view.Middle().x - before), 30);  // the other one still drags
    Input::TouchEnds(0);
    Frames(2);
}

// The player looks at another map before he chooses the place; the autopilot forgets where it was.
TEST_F(ExpandMapTest, TheAutopilotGoesWhereItIsSent) {
    AutopilotManager::SetInstance(Shared<AutopilotManager>::Make());
    const auto autopilot = AutopilotManager::GetInstance();
    UIExpandMap::OpenForAutoPatrol();
    Wait(1);
    Press("UIExpandMap.OnClickWorldMapButton");
    Wait(1);
    Press("UIExpandMap.OnClickBackToFieldButton");
    Wait(1);
    EXPECT_TRUE(HasButton("autopilotAbortButton"));
    Press("MapAutopilot.OnClickOptionMenu");
    Wait(1);
    Press("UIOptionMenuWindow.OnClose");
    Wait(1);
    EXPECT_TRUE(HasButton("autopilotAbortButton"));  // he still chooses the place
    WindowManager::Close(WindowIndex::ExpandMap);
    Wait(0.5f);
    OpenMap(OpenMapType::Field);
    EXPECT_FALSE(HasButton("autopilotAbortButton"));
    EXPECT_FALSE(autopilot->IsAutopilotActive());
}

TEST_F(ExpandMapTest, ASmallMapStaysInTheMiddle) {
    auto& object = LoadLayout(ui, "test", R"(Object
  : Panel clips=yes clipSize=400/400
  : UIMapScrollView movement=Unrestricted restrictWithinPanel=no
  Map = Widget width=1000 height=100)");
    auto& view = object.Get<UIMapScrollView>();
    const auto leftAt = [&](Vector2 middle) {
        view.CenterOn(middle);
        view.ExpandRestrictWithinBounds(*object.FindChild("Map"));
        return view.Middle();
    };
    EXPECT_EQ(leftAt({0, 0}), (Vector2{0, 0}));
    EXPECT_EQ(leftAt({400, 50}), (Vector2{400, 50}));
    EXPECT_EQ(leftAt({900, 0}), (Vector2{400, 0}));  // its end is a quarter of the view from the middle
    EXPECT_EQ(leftAt({0, -300}), (Vector2{0, -50}));
}

// ---- Rewards for having seen all

TEST_F(ExpandMapTest, RewardsAreAskedForOnce) {
    constexpr std::uint64_t kAll = ~std::uint64_t{0};
    auto& fog = *BlockManager::GetInstance()->Fog;
    server.receiver.C2A_request_get_reward_mapfog.Add(this, &ExpandMapTest::OnRewardRequest);
    fog.SetupMapFog(1, 101, 1, kAll, false);
    const auto open = [&] {
        WindowManager::PerformedToCreateAndWindow<UIMapFogRewardWindow>(
            [](UIMapFogRewardWindow& window) { window.Play(); });
        Wait(0.5f);
    };
    open();
    Press("UIMapFogRewardWindow.OnClickConfirm");
    Tap(*ui.FindDescendant("OnClickConfirm"));
    Frames(2);
    EXPECT_EQ(asked, 1);
    server.sender.A2C_response_get_reward_mapfog(enum_result_state::error_invalid, 101, 1, {}, {});
    Wait(0.5f);
    EXPECT_NE(Told(), "");
    EXPECT_FALSE(IsOpen(WindowIndex::MapFogRewardWindow));
    open();
    Press("UIMapFogRewardWindow.OnClickConfirm");
    Frames(2);
    server.sender.A2C_response_get_reward_mapfog(0, 101, 1, {{13000000000, 5}}, {});
    Frames(2);
    EXPECT_EQ(Told(), "You received the exploration reward!");
    Press("UIMapFogRewardWindow.OnClickConfirm");
    Wait(0.5f);
    EXPECT_EQ(asked, 2);
    EXPECT_FALSE(IsOpen(WindowIndex::MapFogRewardWindow));
}

TEST_F(ExpandMapTest, APostKnowsTheRewardOfItsOwnBlock) {
    constexpr std::uint64_t kAll = ~std::uint64_t{0};
    server.sender.A2C_response_get_region_mapfog(1, {{1011, kAll, false}, {1021, kAll, false}});
    OpenMap(OpenMapType::Area);
    for (auto* point : Shown<UIAreaMap>()->GetObject().FindAllBelow<UIWarpPoint>())
        if (point->Code() == 1021)
            point->OnClickPoint.Raise(*point);
    Frames(2);
    Press("MapWarpPointInfo.OnClickWarpPointInfoGetFogReward");
    server.sender.A2C_response_get_reward_mapfog(0, 101, 1, {{13000000000, 5}}, {});  // of another one
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::SimpleGetItemWindow));
    server.sender.A2C_response_get_reward_mapfog(0, 102, 1, {{13000000000, 5}}, {});
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::SimpleGetItemWindow));
}

// ---- Events

TEST(EventPointTest, TimesAreShort) {
    const MasterData data(kSampleWorld);
    const std::pair<double, const char*> kCases[] = {{0, "Ended"},        {-5, "Ended"},      {30, "30s left"},
                                                     {90, "2m left"},     {120, "3m left"},   {7200, "3h left"},
                                                     {86400, "25h left"}, {200000, "2d left"}};
    for (const auto& [seconds, text] : kCases)
        EXPECT_EQ(EventEndLabel::TextOfRest(seconds), text);
}

TEST(RegularEventTest, ItClosesAtTheMidnightAfterItsLastDay) {
    NorwendData::EventMapRegularScheduleData schedule;
    schedule.startDay = NorwendData::Weekday::Friday;
    schedule.endDay = NorwendData::Weekday::Sunday;
    schedule.openableDayFlag = 1 << 5 | 1 << 6 | 1;
    const auto closes = [&](int day) {
        return UIRegularEventMap::GetCloseDateTime(DateTime::Of(2023, 11, day, 15), schedule);
    };
    EXPECT_EQ(closes(18), DateTime::Of(2023, 11, 20));  // on a Saturday
    EXPECT_EQ(closes(19), DateTime::Of(2023, 11, 20));
    EXPECT_EQ(closes(21), DateTime::Of(2023, 11, 21));  // on a Tuesday it isn't open
    const MasterData data(kSampleWorld);
    EXPECT_EQ(UIRegularEventScheduleWindow::GetDayOfWeekText(schedule.endDay), "Sunday");
}

TEST_F(ExpandMapTest, EventsHavePagesInTheirOrder) {
    OpenMap(OpenMapType::EventMap);
    EXPECT_EQ(Title(), "Festival of Lanterns");
    EXPECT_EQ(Shown<UIEventMap>()->GetObject().FindAllBelow<UIEventMapWarpPoint>().size(), 2u);
    Press("UIExpandMap.OnClickWorldMapButton");
    Wait(1);
    Press("UIRegularEventMap.OnClickRegularEventMap");
    Wait(1);
    EXPECT_EQ(Title(), "River Market");
}

// Seven events, whose maps arrive at once, but for that of the third.
class ManyEventsTest : public ServerGame {
protected:
    ManyEventsTest() : ServerGame(Tables()) {
        static const bool once =
            (Assets::AddFactory("UI/Parts_Field/Prefab/UIEventMap/UIEventMap_9", ".prefab", &MapOf), true);
        (void)once;
        isThirdThere = false;
    }
    static std::string Tables() {
        std::string events;
        for (int i = 1; i <= 7; ++i) {
            const std::string code = std::to_string(900 + i),
                              times = R"("startTime": "2020-01-01", "endTime": "2030-01-01")";
            events += (i > 1 ? "," : "") + ("\"" + code + R"(": {"eventCode": )" + code + R"(, "eventName": "E)" +
                                            std::to_string(i) + R"(", "displayPriority": )" + std::to_string(10 - i) +
                                            ", " + times + R"(, "mapDataList": [{"code": 1, )" + times + "}]}");
        }
        return R"({"PartialData": {"EventMapTable": {)" + events + "}}}";
    }
    class EventMap : public Prefab {
        SceneObject& Make(SceneObject& parent, bool active) const override {
            return LoadLayout(parent, "test", "MapPicture\n  : UIEventMap", active);
        }
    };
    static Shared<Asset> MapOf(std::string_view path) {
        return path.ends_with("903.prefab") && !isThirdThere ? nullptr : std::make_shared<EventMap>();
    }
    void OpenLast() {
        ASSERT_TRUE(pages.OpenEventMap(901));
        Wait(1);
        EXPECT_EQ(pages.EventName(), "E1");
    }
    std::string Marks() {
        std::string seen;
        for (const auto* mark : controller.pageUIGrid->GetObject().Children())
            seen += mark->IsActive() ? '*' : '-';
        return seen;
    }
    static inline bool isThirdThere = false;
    EventMapPages& pages = *LoadLayout(ui, "test", R"(Column
  : EventMapPages eventMapGrid=pages/Content
  pages = Pages)")
                                .Find<EventMapPages>();
    ScrollPageController& controller = *pages.GetObject().FindAllBelow<ScrollPageController>()[0];
};
TEST_F(ManyEventsTest, OnlySomeMarksAreSeenAtATime) {
    OpenLast();
    EXPECT_EQ(Marks(), "-*****");
    controller.ScrollToIndex(0);
    Wait(1);
    EXPECT_EQ(pages.EventName(), "E7");
    EXPECT_EQ(Marks(), "*****-");
}
TEST_F(ManyEventsTest, AMapThatDidNotComeIsAskedForAgain) {
    OpenLast();
    isThirdThere = true;
    ResourceStore::Instance()->Clear();  // it remembers only what the program doesn't have
    OpenLast();
    EXPECT_EQ(Marks(), "--*****");
}

// ---- Travelling

TEST_F(ExpandMapTest, TheWarpWindowTellsWhyNot) {
    const auto tells = [&](std::uint32_t warpPoint) {
        UINorwendWarpWindow::OpenNorwendWarpWindow(warpPoint, UINorwendWarpWindow::eTitleType::Normal, true);
        Wait(0.5f);
        const auto& window = WindowManager::GetWindow(WindowIndex::NorwendWarpWindow)->GetObject();
        const bool isOffered = window.FindDescendant("warpDiloag")->IsActive();
        EXPECT_NE(isOffered, window.FindDescendant("messageDialog")->IsActive());
        return window.FindDescendant(isOffered ? "destinationLabel" : "messageLabel")->Get<Label>().text.Get();
    };
    EXPECT_EQ(tells(1021), "Old Harbour");
    EXPECT_EQ(tells(1012), "You haven't unlocked this signpost yet.");
    field->Self->NorwendInfo.facilities.clear();
    NorwendFacilityInstallModel::Get().Refresh();
    EXPECT_EQ(tells(1021), "Install a Chart Table in your wagon to travel.");
}

TEST_F(ExpandMapTest, FavouritesChangePlaces) {
    server.receiver.C2A_warppost_favorite_change_order_num.Add(this, &ExpandMapTest::OnMoved);
    const auto& window = OpenWindow(WindowIndex::FavoriteWarpPointListWindow).GetObject();
    server.sender.A2C_response_warppost_favorite({{1011, 0}, {1021, 1}, {2011, 2}});
    Frames(2);
    Press("UIFavoriteWarpPointListWindow.OnClickEditButton");
    server.sender.A2C_response_warppost_favorite({{2011, 2}, {1011, 0}, {1021, 2}});  // with a gap and a double
    Frames(2);
    Press("UIFavoriteWarpPointItemCell.OnClickEditLower");  // of the first
    Frames(2);
    EXPECT_EQ(moved, "2011 to 0, 1011 to 1, ");
    EXPECT_EQ(window.FindAllBelow<UIFavoriteWarpPointItemCell>()[0]
                  ->GetObject()
                  .FindChild("warpPointNameLabel")
                  ->Get<Label>()
                  .text,
              std::string("Ember Ridge"));
}

// ---- Elite dungeons

TEST_F(ExpandMapTest, AnEliteDungeonIsPaidForEachTime) {
    OpenMap(OpenMapType::EliteDungeon);
    server.sender.A2C_response_elite_dungeon_list({{501}, {503}});
    Frames(2);
    std::map<std::uint32_t, std::string> told;
    for (auto* point :
         WindowManager::GetWindow(WindowIndex::ExpandMap)->GetObject().FindAllBelow<UIEliteDungeonWarpPoint>())
        if (auto& closed = *point->GetObject().FindChild("limitObject"); closed.IsActive()) {
            closed.Get<Button>().OnClick();
            told[point->Code()] = Told();
        }
    const std::map<std::uint32_t, std::string> expected = {
        {502, TextOf("DIC_ELITE_DUNGEON_CLOSED")},  // the server doesn't know it
        {503, FormatText(TextOf("DIC_ELITE_DUNGEON_LEVEL_TOO_LOW"), 5)}};
    EXPECT_EQ(told, expected);

    std::uint32_t chosen = 0;
    WindowManager::CreateAndOpen<
        UIJoinEliteDungeonWindow>(WindowIndex::JoinEliteDungeonWindow, {}, [&](UIJoinEliteDungeonWindow& window) {
        window.Setup(Tables().EliteDungeonTable.Find(502), false, {this, [&](std::uint32_t count) { chosen = count; }});
    });
    Wait(0.5f);
    const SceneObject& window = WindowManager::GetWindow(WindowIndex::JoinEliteDungeonWindow)->GetObject();
    const auto text = [&](const char* name) -> std::string { return window.FindDescendant(name)->Get<Label>().text; };
    EXPECT_EQ(text("requireManaLabel") + ", " + text("timeLabel"), "45, 30 min");
    Press("UICountChooser.OnMore");
    EXPECT_EQ(text("requireManaLabel") + ", " + text("timeLabel"), "90, 60 min");
    EXPECT_FALSE(window.FindDescendant("moreButton")->Get<Button>().IsClickable());  // there is no mana for more
    auto& field = *window.FindBelow<InputField>();
    field.SetSelected(true);
    field.DeleteBack();
    field.SetSelected(false);
    EXPECT_EQ(field.Value(), "2");
    Press("UIJoinEliteDungeonWindow.OnClickConfirm");
    EXPECT_EQ(chosen, 2u);
}

TEST(GuildManaPriceTest, GuildsTakeSomethingOff) {
    const MasterData data(R"({"GuildPrivilegeTable": [{"lowerLevelLimit": 1, "mana": 10}]})");
    EXPECT_EQ(GuildManaPrice(150), 150u);
    GuildModel::Get().GuildInfo = Shared<GuildInfo>::Make();
    GuildModel::Get().GuildInfo->GuildId = GuildModel::Get().GuildInfo->GuildLevel = 1;
    EXPECT_EQ(GuildManaPrice(150), 135u);
    Instances::ForgetAll();
}

// ---- The developers' list

TEST_F(ExpandMapTest, WarpPointsAreFoundByTheirNames) {
    auto& window = OpenWindow(WindowIndex::WarpSelect).GetObject();
    const auto count = [&] { return window.FindAllBelow<UIWarpSelectCell>().size(); };
    EXPECT_EQ(count(), 3u);  // two regions, and what lies in none
    auto& search = *window.FindAllBelow<InputField>()[0];
    search.SetValue("Harbour");
    Frames(2);
    EXPECT_EQ(count(), 3u);  // the way back, and two
    search.SetValue("nowhere");
    Frames(2);
    EXPECT_EQ(count(), 1u);
    Press("UIWarpSelectCell.OnClickCell");
    Frames(2);
    EXPECT_EQ(count(), 3u);
}
