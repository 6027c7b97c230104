/*
 * Checks ray casts, sweeps, overlap queries, triggers and a walking character against shapes whose
 * distances can be worked out by hand. Objects are put below the root of the story fixture, and
 * the static calls of Physics then look at the colliders as they stand, without a frame in
 * between. Triggers are different: they are told during a scene frame and gathered as text, so a
 * frame has to run before Told is read. The walking tests add a floor and a walker, who is driven
 * straight through Move.
 */
#include "engine/CharacterController.h"
#include "engine/Physics.h"
#include "engine/Stillness.h"
#include "tests/models/story/StoryTest.h"

namespace {

class PhysicsTest : public StoryTest {
protected:
    template <class T>
    T& Put(const char* name, Vector3 position, int layer = 0) {
        SceneObject& object = root.AddChild(name);
        object.layer = layer;
        object.SetPosition(position);
        return object.Add<T>();
    }
    // A floor of two triangles at height 0, 200 on a side.
    MeshCollider& PutFloor(int layer = 0) {
        // Both triangles share the diagonal from (-100, -100) to (100, 100): triangle 0 is the
        // half where z is greater than x, triangle 1 the half where x is greater.
        auto& floor = Put<MeshCollider>("Floor", {}, layer);
        floor.mesh =
            Shared<Mesh>::Make(std::vector<Vector3>{{-100, 0, -100}, {-100, 0, 100}, {100, 0, 100}, {100, 0, -100}},
                               std::vector<int>{0, 1, 2, 0, 2, 3});
        return floor;
    }
    // Joins the names in the order of the hits, so one comparison checks both their order and
    // their number.
    static std::string Names(const std::vector<RaycastHit>& hits) {
        std::string names;
        for (const RaycastHit& hit : hits)
            names += hit.GetObject().name;
        return names;
    }
};

constexpr Ray kAlongZ{{0, 0, -10}, {0, 0, 1}};

}  // namespace

TEST_F(PhysicsTest, RaysMeetEveryShapeWhereItStandsNow) {
    auto& box = Put<BoxCollider>("Box", {0, 0, 5});
    auto& ball = Put<SphereCollider>("Ball", {0, 0, 10});
    auto& capsule = Put<CapsuleCollider>("Capsule", {0, 0, 15});
    capsule.direction = CapsuleCollider::Axis::Z;
    capsule.height = 4;
    const auto hits = Physics::RaycastAll(kAlongZ);
    ASSERT_EQ(Names(hits), "BoxBallCapsule");
    // The ray starts at z = -10: the box begins at 5 - 0.5, so 14.5 away, the ball at 10 - 0.5,
    // and the capsule, 4 long along z, at 15 - 2.
    EXPECT_NEAR(hits[0].distance, 14.5f, 1e-3f);
    EXPECT_NEAR(hits[1].distance, 19.5f, 1e-3f);
    EXPECT_NEAR(hits[2].distance, 23, 1e-3f);
    EXPECT_EQ(hits[0].normal, (Vector3{0, 0, -1}));

    // The next cast must see these changes at once: the box has left the ray, and the ball now
    // begins at 10 - 2, which is 18 away.
    box.GetObject().SetPosition({5, 0, 5});
    ball.radius = 2;
    EXPECT_NEAR(Physics::Raycast(kAlongZ)->distance, 18, 1e-3f);
    ball.GetObject().SetActive(false);
    EXPECT_EQ(Physics::Raycast(kAlongZ)->GetObject().name, "Capsule");
    EXPECT_FALSE(Physics::Raycast(kAlongZ, 22));
}

TEST_F(PhysicsTest, RaysMeetNothingBesideThem) {
    auto& box = Put<BoxCollider>("Box", {});
    box.size = {2, 4, 6.6f};
    box.GetObject().SetRotation(Quaternion::Euler(0, 17, 0));
    int hits = 0;
    for (int i = 0; i < 61 * 61; ++i) {
        // The remainder runs x from -0.6 to 0.6, the quotient runs y from 0 down to -0.6; i = 91
        // gives x = 0 and y = -0.01.
        const Vector3 direction(static_cast<float>(i % 61 - 30) / 50, static_cast<float>(i / 61) / -100, 1);
        const auto hit = Physics::Raycast({{0, 2.2f, 2.5f}, direction});  // just above its end
        hits += hit.has_value();
        ASSERT_FALSE(hit && Distance(box.ClosestPoint(hit->point), hit->point) > 0.01f) << i;
        // The box reaches up to 2, so 1.9 lies inside it, and a ray that starts inside a shape
        // doesn't meet it.
        ASSERT_FALSE(Physics::Raycast({{0, 1.9f, 2.5f}, direction})) << i << ", out of it";
    }
    // Without this the loop would also pass if no ray hit anything.
    EXPECT_GT(hits, 1000);
}

TEST_F(PhysicsTest, RaysGrazeEveryShapeExactly) {
    auto& box = Put<BoxCollider>("Box", {});
    box.size = {2, 4, 6};
    auto& ball = Put<SphereCollider>("Ball", {});
    ball.radius = 1;
    auto& capsule = Put<CapsuleCollider>("Capsule", {});
    capsule.radius = 1;
    capsule.height = 4;
    constexpr Vector3 kAhead(0, 0, 1), kDown(0, -1, 0), kAslant(1, 0, 1);
    constexpr float kPasses = -1;
    struct Case {
        const Collider& shape;
        Vector3 from, way;
        float distance;
    };
    // Many cases come in pairs, just inside and just outside an edge. The aslant ray from x =
    // -6.01 is at 0.99 when it reaches the face at z = -3 and hits; the one from -5.99 is at 1.01
    // and passes. At 0.6 beside the middle of the ball the surface lies sqrt(1 - 0.36) = 0.8
    // before the centre, hence 9.2. The round ends of the capsule have their centres at y = 1 and
    // -1, so a height of 1.7 is 0.7 above the upper one.
    const Case cases[] = {
        {box, {0.99f, 1.99f, -10}, kAhead, 7},
        {box, {1.01f, 0, -10}, kAhead, kPasses},
        {box, {-6.01f, 0, -10}, kAslant, 7 * std::sqrt(2.0f)},
        {box, {-5.99f, 0, -10}, kAslant, kPasses},
        {box, {0, 0, 2.9f}, kAhead, kPasses},
        {ball, {0.6f, 0, -10}, kAhead, 9.2f},
        {ball, {0.7f, 0.7f, -10}, kAhead, 10 - std::sqrt(0.02f)},
        {ball, {0.71f, 0.71f, -10}, kAhead, kPasses},
        {ball, {0, 0, 0.9f}, kAhead, kPasses},
        {capsule, {0.6f, 0.9f, -10}, kAhead, 9.2f},
        {capsule, {1.01f, 0, -10}, kAhead, kPasses},
        {capsule, {0.7f, 1.7f, -10}, kAhead, 10 - std::sqrt(0.02f)},
        {capsule, {0.71f, 1.71f, -10}, kAhead, kPasses},
        {capsule, {0.6f, 10, 0}, kDown, 8.2f},
        {capsule, {0, 1.9f, 0}, kDown, kPasses},
    };
    for (const Quaternion turn : {Quaternion(), Quaternion::Euler(20, 17, 50)})
        for (const auto& [shape, from, way, distance] : cases) {
            // All three shapes stand at the origin, so only the one being tested may be active.
            for (Collider* one : std::initializer_list<Collider*>{&box, &ball, &capsule})
                one->GetObject().SetActive(one == &shape);
            shape.GetObject().SetRotation(turn);
            // Ray and shape are turned alike about the origin, which leaves the distance as it
            // was. The direction is normalized because kAslant has a length of sqrt(2).
            const auto hit = Physics::Raycast({turn * from, turn * way.Normalized()});
            EXPECT_NEAR(hit ? hit->distance : kPasses, distance, 0.01f)
                << shape.GetObject().name << " from " << from.x << " " << from.y << " " << from.z;
        }
}

TEST_F(PhysicsTest, OnlyTheWantedLayersCount) {
    Put<BoxCollider>("a", {0, 0, 0}, 2);
    Put<BoxCollider>("b", {0, 0, 5}, 12);
    Put<BoxCollider>("c", {0, 0, 8}, 31);
    EXPECT_EQ(Names(Physics::RaycastAll(kAlongZ)), "bc") << "rays pass layer 2 by default";
    // Bit n of the mask admits layer n. Layer 31 sits in the sign bit and must work like the
    // others.
    EXPECT_EQ(Names(Physics::RaycastAll(kAlongZ, Physics::kEndless, 1 << 31)), "c");
    EXPECT_EQ(Names(Physics::RaycastAll(kAlongZ, Physics::kEndless, Physics::kAllLayers)), "abc");
}

TEST_F(PhysicsTest, MeshesAreHitFromBothSidesAndNameTheTriangle) {
    PutFloor();
    const auto above = Physics::Raycast({{50, 1000, -20}, {0, -1, 0}});
    ASSERT_TRUE(above);
    EXPECT_EQ(above->triangleIndex, 1);
    EXPECT_NEAR(above->distance, 1000, 1e-2f);
    EXPECT_EQ(above->normal, (Vector3{0, 1, 0}));
    EXPECT_EQ(Physics::Raycast({{-50, -1, 20}, {0, 1, 0}})->triangleIndex, 0);
    EXPECT_FALSE(Physics::Raycast({{150, 10, 0}, {0, -1, 0}}));
    // With a single vertex, index 1 points past the end, and the constructor refuses it.
    EXPECT_THROW(Mesh({{}}, {0, 0, 1}), std::invalid_argument);
}

TEST_F(PhysicsTest, SweepsMeetAlsoWhatTheyTouchAtTheirStart) {
    PutFloor();
    Put<BoxCollider>("Near", {0, 10, 0});
    const Ray down{{0, 10, 0}, {0, -1, 0}};
    // The sphere starts around the box. SphereCast passes over what it touches there and finds the
    // floor after 10 - 2 = 8, while SphereCastAll lists the box too, at distance 0.
    const auto first = Physics::SphereCast(down, 2);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->GetObject().name, "Floor");
    EXPECT_NEAR(first->distance, 8, 0.01f);
    EXPECT_NEAR(first->point.y, 0, 0.01f);
    const auto all = Physics::SphereCastAll(down, 2);
    EXPECT_EQ(Names(all), "NearFloor");
    EXPECT_EQ(all[0].distance, 0);
    // The sizes are halves: the underside starts at 10 - 3 and has 7 to go.
    EXPECT_NEAR(Physics::BoxCast({{5, 10, 0}, {0, -1, 0}}, {1, 3, 1})->distance, 7, 0.01f);
    EXPECT_EQ(Physics::OverlapSphere({3, 10, 0}, 2.4f).size(), 0u);
    EXPECT_EQ(Physics::OverlapSphere({3, 10, 0}, 2.6f).size(), 1u);
}

TEST_F(PhysicsTest, ClosestPointsAndBounds) {
    auto& box = Put<BoxCollider>("Box", {10, 0, 0});
    box.GetObject().SetAngles({0, 90, 0});
    box.GetObject().SetLocalScale({1, 1, 4});
    // After the turn by 90 degrees the side scaled to 4 lies along x, so the box covers x from 8
    // to 12. A point inside it is its own closest point.
    EXPECT_EQ(box.ClosestPoint({0, 0, 0}), (Vector3{8, 0, 0}));
    EXPECT_EQ(box.ClosestPoint({9, 0.2f, 0}), (Vector3{9, 0.2f, 0}));
    EXPECT_NEAR(box.GetBounds().extents.x, 2, 1e-5f);
    auto& capsule = Put<CapsuleCollider>("Capsule", {0, 1, 0});
    capsule.height = 2;
    EXPECT_EQ(capsule.ClosestPoint({0, 5, 0}), (Vector3{0, 2, 0}));
    EXPECT_EQ(capsule.ClosestPoint({3, 1.2f, 0}), (Vector3{0.5f, 1.2f, 0}));
}

// ---- Triggers

class TriggerListener : public Component {
public:
    void OnTriggerBegin(Collider& other) override { Tell("+" + other.GetObject().name); }
    void OnTriggerStay(Collider& other) override { Tell("=" + other.GetObject().name); }
    void OnTriggerEnd(Collider& other) override { Tell("-" + other.GetObject().name); }
};
COMPONENT(TriggerListener);

TEST_F(PhysicsTest, TriggersTellWhoComesAndGoes) {
    auto& area = Put<BoxCollider>("Area", {});
    area.isTrigger = true;
    area.GetObject().Add<TriggerListener>();
    Put<BoxCollider>("Wall", {});  // no body on either side: nothing to tell
    auto& visitor = Put<SphereCollider>("Visitor", {5, 0, 0}).GetObject();
    visitor.Add<RigidBody>();
    scene.Frame(0.02f);
    EXPECT_EQ(Told(), "");
    visitor.SetPosition({0.9f, 0, 0});
    scene.Frame(0.02f);
    EXPECT_EQ(Told(), "+Visitor");
    scene.Frame(0.02f);
    EXPECT_EQ(Told(), "=Visitor");
    visitor.SetPosition({1.1f, 0, 0});
    scene.Frame(0.02f);
    EXPECT_EQ(Told(), "-Visitor");
    visitor.SetPosition({});
    scene.Frame(0.02f);
    visitor.DestroyNow();
    // Drops what was told up to here, so that the check below concerns only the frame after the
    // visitor is gone.
    Told();
    scene.Frame(0.02f);
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(log.Lines().empty());
}

// ---- Walking

namespace {

TEST_F(PhysicsTest, WhileNothingMovesOneLookIsEnough) {
    auto& ball = Put<SphereCollider>("Ball", {0, 0, 5});
    const Ray ahead{{}, {0, 0, 1}};
    {
        // While this lives, casts go by the places from before the move, so the ray still meets
        // the ball at (0, 0, 5). Whoever moves something and wants to hit it at its new place must
        // let go of this first.
        const Physics::Stillness still;
        ball.GetObject().SetPosition({0, 5, 5});
        EXPECT_TRUE(Physics::Raycast(ahead));
    }
    EXPECT_FALSE(Physics::Raycast(ahead));
}

class WalkTest : public PhysicsTest {
protected:
    void SetUp() override {
        PhysicsTest::SetUp();
        PutFloor();
        walker = &Put<CharacterController>("Walker", {0, 0.1f, 0});
        // Lifts the shape above the object, so that the position is at the feet and y is 0 on the
        // floor.
        walker->center = Vector3{0, 1, 0};
    }
    // A direction of length 1 gives steps of 0.1. The 0.1 downwards in each step presses the
    // walker onto the ground, or lets him fall where there is none.
    void Walk(Vector3 direction, int steps) {
        for (int i = 0; i < steps; ++i)
            walker->Move(direction * 0.1f + Vector3{0, -0.1f, 0});
    }
    Vector3 Position() const { return walker->GetObject().Position(); }
    CharacterController* walker = nullptr;
};

}  // namespace

TEST_F(WalkTest, StandsOnTheGroundAndFallsWithoutIt) {
    EXPECT_FALSE(walker->IsGrounded());
    Walk({1, 0, 0}, 50);
    EXPECT_TRUE(walker->IsGrounded());
    EXPECT_NEAR(Position().x, 5, 0.01f);
    EXPECT_NEAR(Position().y, 0, 0.03f);
    walker->Move({0, 2, 0});
    EXPECT_FALSE(walker->IsGrounded());
    walker->GetObject().SetPosition({500, 0, 0});
    Walk({}, 10);
    EXPECT_NEAR(Position().y, -1, 0.01f);
}

TEST_F(WalkTest, SlidesAlongWallsAndClimbsSteps) {
    auto& wall = Put<BoxCollider>("Wall", {3, 0, 0});
    wall.size = Vector3{1, 10, 100};
    Walk({1, 0, 1}, 60);
    // The wall begins at 3 - 0.5 and the walker keeps his radius of 0.5 from it, so x ends at 2,
    // while z keeps its full 60 * 0.1.
    EXPECT_NEAR(Position().x, 2, 0.05f);
    EXPECT_NEAR(Position().z, 6, 0.1f);
    EXPECT_NEAR(Position().y, 0, 0.03f);
    wall.size = Vector3{1, 0.5f, 100};  // a step of 0.25
    Walk({1, 0, 0}, 10);
    EXPECT_NEAR(Position().y, 0.25f, 0.03f);
    EXPECT_TRUE(walker->IsGrounded());
    // The 10 steps before led to about x = 3, on top of the step; 20 more lead to about 5, beyond
    // its end at 3.5.
    Walk({1, 0, 0}, 20);
    EXPECT_NEAR(Position().y, 0, 0.03f);
}

// Some of these ways end at it with next to no gap.
TEST_F(WalkTest, NothingRoundHoldsWhoeverSlidesAlongIt) {
    constexpr int kWays = 400;
    auto& trunk = Put<CapsuleCollider>("Trunk", {9.8f, 1.8f, 20.6f});
    trunk.radius = 0.43f;
    trunk.height = 3.7f;
    walker->radius = 0.4f;
    walker->height = 1.7f;
    walker->stepOffset = 0.4f;
    const Vector3 goal{7.5f, 0, 20};
    for (int i = 0; i < kWays; ++i) {
        // Starts 0.002 further on each time, so the 400 ways spread over 0.8 and meet the trunk at
        // many angles.
        walker->GetObject().SetPosition({11, 0.1f, 19.6f + 0.002f * static_cast<float>(i)});
        for (int steps = 0; steps < 60 && Distance(Position().Flat(), goal) > 0.2f; ++steps)
            Walk((goal - Position()).Flat().Normalized(), 1);
        EXPECT_LT(Distance(Position().Flat(), goal), 0.2f) << i << " held at " << Position().x << " " << Position().z;
    }
}

TEST_F(WalkTest, TheSlopeLimitTellsGroundFromWalls) {
    for (const float angle : {30.0f, 60.0f}) {
        auto& slope = Put<BoxCollider>("Slope", {10, 0, 0}).GetObject();
        slope.Get<BoxCollider>().size = Vector3{20, 0.1f, 10};
        slope.SetAngles({0, 0, angle});
        // The centre is 10 from the lower end, so this puts that end at x = 1 and y = 0 for either
        // angle.
        slope.SetPosition(
            {10 * std::cos(angle * Maths::kDegreesToRadians) + 1, 10 * std::sin(angle * Maths::kDegreesToRadians), 0});
        walker->GetObject().SetPosition({0, 0.1f, 0});
        Walk({1, 0, 0}, 60);
        if (angle < 45)
            EXPECT_GT(Position().y, 2) << angle;
        else
            EXPECT_LT(Position().y, 0.5f) << angle;
        slope.DestroyNow();
    }
}

TEST_F(WalkTest, GetsOutOfWhatAppearedAroundIt) {
    Walk({}, 3);
    auto& other = Put<CharacterController>("Other", {0.3f, 0, 0});
    other.center = Vector3{0, 1, 0};
    Walk({}, 3);
    // Two radii of 0.5 make 1, less a little tolerance. The height is checked too, since climbing
    // onto the other would also part them.
    EXPECT_GE(Distance(Position().Flat(), other.GetObject().Position().Flat()), 0.99f);
    EXPECT_NEAR(Position().y, 0, 0.05f);
}

TEST_F(WalkTest, StandsAsLowBelowAStepAsAnywhere) {
    // The step covers x from 2 to 4 and is 0.2 high, so the 80 moves of 0.1 lead over it and down
    // again. As the walker is pushed down only while he isn't grounded, a gap left under him would
    // stay and show in the height.
    auto& step = Put<BoxCollider>("Step", {3, 0, 0});
    step.size = Vector3{2, 0.4f, 100};
    Walk({}, 3);
    for (int i = 0; i < 80; ++i)  // gravity has only just begun when it is near the ground again
        walker->Move({0.1f, walker->IsGrounded() ? 0 : -0.03f, 0});
    EXPECT_NEAR(Position().x, 8, 0.1f);
    EXPECT_NEAR(Position().y, 0, 0.015f);
}
