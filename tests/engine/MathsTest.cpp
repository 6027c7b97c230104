/*
 * Checks the directions and the order of turns, the way from a rotation to its angles and back,
 * and that an object keeps its place in the world when it gets another parent.
 */
#include "tests/models/story/StoryTest.h"

// Which way things turn: the rest of the game relies on it.
TEST(Maths, TurnsLeftHanded) {
    EXPECT_EQ(Quaternion::Euler(0, 90, 0) * Vector3::Forward(), Vector3::Right());
    EXPECT_EQ(Quaternion::Euler(90, 0, 0) * Vector3::Forward(), -Vector3::Up());
    // Tells the order: the pitch comes first and points forward down, which the turn around up
    // then leaves alone. The other way round the result would be right.
    EXPECT_EQ(Quaternion::Euler(90, 90, 0) * Vector3::Forward(), -Vector3::Up());
    EXPECT_EQ(Quaternion::Euler(0, 0, 90) * Vector3::Right(), Vector3::Up());
    EXPECT_EQ(Quaternion::Look({1, 0, 0}) * Vector3::Forward(), Vector3::Right());
    EXPECT_NEAR(SignedAngle(Vector3::Forward(), Vector3::Right(), Vector3::Up()), 90, 1e-3);
}

TEST(Maths, AnglesComeBack) {
    // Angles come back between 0 and 360, so 350 must not turn into -10. Each pitch here stays
    // within 90 degrees of level, since beyond that other angles describe the same rotation.
    for (const Vector3 angles :
         {Vector3(10, 20, 30), Vector3(350, 270, 5), Vector3(80, 181, 300), Vector3(0, 0, 0), Vector3(8, 166, 0)}) {
        const Vector3 back = Quaternion::Euler(angles).Angles();
        EXPECT_NEAR(Distance(back, angles), 0, 0.01) << back.x << " " << back.y << " " << back.z;
        const Quaternion q = Quaternion::Euler(angles);
        EXPECT_EQ(Angle(Quaternion::Look(q * Vector3::Forward(), q * Vector3::Up()), q), 0);
    }
}

using PlaceTest = StoryTest;

TEST_F(PlaceTest, ReparentingKeepsTheWorldPose) {
    auto& wagon = root.AddChild("wagon");
    wagon.SetLocalPosition({10, 0, 0});
    wagon.SetLocalAngles({0, 90, 0});
    wagon.SetLocalScale({2, 2, 2});
    auto& rider = root.AddChild("rider");
    rider.SetLocalPosition({10, 0, 4});
    rider.SetParent(wagon);
    // The rider is 4 ahead of the wagon in the world. The wagon's own x points backwards there,
    // which gives -4, and its scale of 2 halves that to -2.
    EXPECT_EQ(rider.LocalPosition(), Vector3(-2, 0, 0));
    EXPECT_EQ(rider.Position(), Vector3(10, 0, 4));
    EXPECT_EQ(rider.Forward(), Vector3::Forward());
    // One step along the wagon's z is 2 long and points right: 10 + 2 = 12.
    EXPECT_EQ(wagon.ToWorld({0, 0, 1}), Vector3(12, 0, 0));
}
