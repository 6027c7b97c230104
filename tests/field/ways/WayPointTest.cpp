#include <gtest/gtest.h>

#include "characters/actions/ContinuousAction.h"
#include "core/ControlText.h"
#include "engine/Assets.h"
#include "engine/Scene.h"
#include "field/blocks/MapAttributeDataReader.h"
#include "field/ways/WayGraph.h"
#include "field/ways/WayPointSystem.h"
#include "tests/core/TestFolder.h"

using namespace Norwend::Zoz;

namespace {

class WayPointTest : public testing::Test {
protected:
    void Load(std::vector<std::string> lines) {
        MapAttributeDataReader reader;
        reader.Read(lines);
        ways.Read(reader);
    }
    // The x of each place.
    std::vector<float> Route(float from, float to, bool isLineEffect = false) {
        std::vector<float> route;
        for (const Vector3 place : ways.FindRoute({from, 0, 0}, {to, 0, 0}, nullptr, 0, isLineEffect))
            route.push_back(place.x);
        return route;
    }

    TestFolder folder;
    Scene scene;
    WayPointSystem ways;
};

using Places = std::vector<float>;

}  // namespace

TEST(MapAttributes, AreEntriesBetweenBrackets) {
    MapAttributeDataReader reader;
    reader.Read({"// <No=1>", "<A=1=2> text <B= x", " <C=3>", "<Empty=>", ""});
    EXPECT_EQ(reader.GetValue("A"), "1=2");
    EXPECT_EQ(reader.GetValue("Empty"), "");
    EXPECT_EQ(reader.DataList.size(), 2u);
}

TEST_F(WayPointTest, LeadsFromPointToPoint) {
    EXPECT_EQ(Route(0, 100), Places());
    Load({"<Way.PointCount=5>", "<Way.Point0=1,10,0,0,2>", "<Way.Point1=2,50,0,0,1,3,LineEffectEnd>",
          "<Way.Point2=3,90,0,0,2>", "<Way.Point3=bad>", "<Way.Point4=9,500,0,0>"});
    EXPECT_EQ(ways.DataDic().size(), 4u);
    EXPECT_EQ(Route(0, 20), Places{20});
    EXPECT_EQ(Route(0, 100), (Places{0, 10, 50, 90, 100, 100}));
    EXPECT_EQ(Route(0, 100, true), (Places{0, 10, 50, 50}));
    EXPECT_EQ(Route(0, 500), Places());   // not joined
    EXPECT_EQ(Route(0, 1000), Places());  // nothing near
}

TEST_F(WayPointTest, LinksHaveADirection) {
    Load({"<Way.PointCount=2>", "<Way.Point0=1,10,0,0,2>", "<Way.Point1=2,50,0,0>"});
    EXPECT_EQ(Route(60, 0), (Places{60, 50, 10, 0, 0}));
    EXPECT_EQ(Route(0, 60), Places());
}

TEST_F(WayPointTest, WhatTheEditorDrawsLeadsThatWay) {
    WayGraph graph;
    for (const float x : {10.125f, 50.0f, 90.0f})
        graph.Add({x, 0, 0});
    graph.Turn(0, 1);
    graph.Turn(2, 1);
    graph.Turn(1, 2);  // upwards alone
    graph.points[2].isLineEffectEnd = true;
    ways.SetPoints(graph.Write());
    const std::string text = ways.Write();
    EXPECT_EQ(text,
              "<Way.PointCount=3>\n<Way.Point0=0,10.13,0,0,1>\n<Way.Point1=1,50,0,0,0>\n"
              "<Way.Point2=2,90,0,0,1,LineEffectEnd>\n");
    Load(ControlText::LoadBlockCameraData(std::make_shared<TextAsset>(text).get()));
    EXPECT_EQ(Route(0, 100), (Places{0, 10.13f, 50, 90, 100, 100}));
    EXPECT_EQ(Route(100, 0), Places());
    graph.Read(ways.DataDic());
    EXPECT_EQ(graph.Split({1, 2}), 3);
    EXPECT_EQ(graph.lines,
              (std::map<WayGraph::Ends, WayGraph::Way>{
                  {{0, 1}, WayGraph::Way::Both}, {{1, 3}, WayGraph::Way::Up}, {{2, 3}, WayGraph::Way::Down}}));
}

// Two near ones behind a wall, one near everybody, and one that is far away.
TEST_F(WayPointTest, NearPointsAreJoinedWhereNothingIsInBetween) {
    WayGraph graph;
    for (const Vector3 place : {Vector3{0, 0, 0}, {4, 0, 0}, {2, 0, 5}, {29, 0, 0}, {60, 0, 0}})
        graph.Add(place);
    const auto isFree = [](Vector3 from, Vector3 to) { return from.z != 0 || to.z != 0 || from.x > 10 || to.x > 10; };
    graph.JoinAround({}, isFree);
    using enum WayGraph::Way;
    EXPECT_EQ(graph.lines, (std::map<WayGraph::Ends, WayGraph::Way>{{{0, 2}, Both}, {{1, 2}, Both}, {{1, 3}, Both}}));
    graph.RemoveLinesAround({59, 0, 0});
    EXPECT_EQ(graph.lines.size(), 2u);
    graph.RemoveLinesAround({59, 0, 0}, WayGraph::kWholeMap);
    EXPECT_TRUE(graph.lines.empty());
}

TEST_F(WayPointTest, CornersAreRounded) {
    const std::vector<Vector3> corner = {{0, 0, 0}, {10, 0, 0}, {10, 0, 10}};
    const auto curve = WayPointSystem::CurveRoot(corner, 6);
    EXPECT_EQ(curve.size(), 8u);
    EXPECT_EQ(curve.front(), Vector3(7, 0, 0));
    EXPECT_EQ(curve[6], Vector3(10, 0, 3));
    EXPECT_EQ(curve.back(), corner.back());
    EXPECT_EQ(WayPointSystem::CurveRoot({{0, 0, 0}, {5, 0, 0}}, 6).size(), 1u);
}

TEST(ContinuousAction, IsAListOfSteps) {
    const auto actions =
        ContinuousDataLoader::Read({"p,1,0,0,0,0,0,0", "i,7", "p,1001,0,0.5,0,0,1,2", "#,p", "", "i,8"});
    ASSERT_EQ(actions.size(), 2u);
    ASSERT_EQ(actions[0].list_ContinuousParam.size(), 1u);
    EXPECT_EQ(actions[0].list_ContinuousParam[0].waitTime, 2);
    EXPECT_THROW(ContinuousDataLoader::Read({"i,x"}), std::runtime_error);
}
