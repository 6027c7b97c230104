/*
 * Checks how feet are set on uneven ground by bending the legs. The fixture builds a bare skeleton
 * of hips and two legs over flat ground with a low step under the left foot, adds the foot
 * placement and lets it settle. Each test then changes the ground, the pose or the setting and
 * measures the height of the feet.
 */
#include "app/GraphicsConfig.h"
#include "characters/parts/FootPlacement.h"
#include "core/LayerUtility.h"
#include "engine/Collider.h"
#include "tests/GameTest.h"

// Somebody whose left foot stands on a step.
class FootPlacementTest : public GameTest {
protected:
    FootPlacementTest() {
        hips.SetLocalPosition({0, 1, 0});
        for (const float side : {-1.0f, 1.0f}) {
            const std::string name = side < 0 ? "Left" : "Right";
            auto& thigh = hips.AddChild(name + "UpLeg");
            thigh.SetLocalPosition({0.1f * side, 0, 0});
            auto& shin = thigh.AddChild(name + "Leg");
            // The knee is a little in front of hip and foot. Two pieces of 0.45 below hips at 1
            // leave an unmoved foot at 0.1.
            shin.SetLocalPosition({0, -0.45f, 0.02f});
            shin.AddChild(name + "Foot").SetLocalPosition({0, -0.45f, -0.02f});
        }
        Put({0, -0.5f, 0}, {10, 1, 10});
        // The top is at 0.15 and ends at x = 0, so only the left foot, at -0.1, is above it.
        Put({-0.5f, 0, 0}, {1, 0.3f, 1});
        FootPlacement::AddTo(body);
        Wait(0.5f);
    }
    void Put(Vector3 middle, Vector3 size) {
        auto& ground = scene.Root().AddChild("Ground");
        ground.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
        ground.SetPosition(middle);
        ground.Add<BoxCollider>().size = size;
    }
    float HeightOf(const char* name) const { return body.FindDescendant(name)->Position().y; }

    // These three must stay in this order, as each is made from the one before.
    SceneObject& body = scene.Root().AddChild("Body");
    SceneObject& model = body.AddChild("Model");
    SceneObject& hips = model.AddChild("Hips");
};

TEST_F(FootPlacementTest, AKneeBendsOnAStep) {
    // The usual 0.1 and the 0.15 of the step.
    EXPECT_NEAR(HeightOf("LeftFoot"), 0.25f, 0.01f);
    EXPECT_NEAR(HeightOf("RightFoot"), 0.1f, 0.01f);
    EXPECT_GT(body.FindDescendant("LeftLeg")->Position().z, 0.1f);  // to the front
    // The lift must not add up from frame to frame.
    Wait(1);
    EXPECT_NEAR(HeightOf("LeftFoot"), 0.25f, 0.01f);
}

// A body stands before its feet do.
TEST_F(FootPlacementTest, FeetThatComeToRestLaterStandOnTheirOwnGround) {
    // The left foot moves to x = 0.1, past the end of the step, while the body itself stays where
    // it was.
    model.SetLocalPosition({0.2f, 0, 0});
    Wait(0.5f);
    EXPECT_NEAR(HeightOf("LeftFoot"), 0.1f, 0.01f);
    EXPECT_NEAR(HeightOf("RightFoot"), 0.1f, 0.01f);
}

TEST_F(FootPlacementTest, WhoseGroundIsHigherStandsUprightOnIt) {
    // Its top at 0.2 covers the step too, so feet and hips all rise by 0.2 and no knee has to
    // bend.
    Put({0, 0, 0}, {10, 0.4f, 10});
    body.SetPosition({0, 0, 0.01f});
    Wait(0.5f);
    EXPECT_NEAR(HeightOf("LeftFoot"), 0.3f, 0.01f);
    EXPECT_NEAR(hips.Position().y, 1.2f, 0.01f);
}

TEST_F(FootPlacementTest, NoFootIsPutOnWhatIsHigherThanAStep) {
    // The top is at 0.35 and reaches from 1 to 2 in x. With the body at 2 the left foot, at 1.9,
    // is over it but must stay on the ground.
    Put({1.5f, 0, 0}, {1, 0.7f, 1});
    body.SetPosition({2, 0, 0});
    Wait(0.5f);
    EXPECT_NEAR(HeightOf("LeftFoot"), 0.1f, 0.01f);
}

TEST_F(FootPlacementTest, ThePlayerMayChooseThatItDoesnt) {
    auto& graphics = scene.Root().AddChild("GraphicsConfig").Add<Norwend::Zoz::GraphicsConfig>();
    Norwend::Zoz::GraphicsConfig::Initialize();
    graphics.FootIK = false;
    // Two frames are enough: switched off, the foot drops from 0.25 without gliding.
    Frames(2);
    EXPECT_NEAR(HeightOf("LeftFoot"), 0.1f, 0.01f);
}
