/*
 * Places boxes around a camera at the origin and checks which of them SeenShapes returns, in what
 * order and within which screen bounds.
 */
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/WorldShapes.h"
#include "tests/GameTest.h"

TEST_F(GameTest, TheWorldIsSeenFromItsFarEnd) {
    auto& eye = scene.Root().AddChild("eye").Add<Camera>();
    const auto add = [&](float distance, int layer) -> Collider& {
        auto& object = scene.Root().AddChild("stone");
        object.SetLocalPosition({0, 0, distance});
        object.layer = layer;
        return object.Add<BoxCollider>();
    };
    add(5, 0);
    add(50, 0);
    add(20, 7);
    add(-5, 0);  // behind the eye
    add(0, 0);   // all around it
    add(8, 0).isTrigger = true;
    eye.layers = 1;
    const auto shapes = SeenShapes(scene, eye, Display::Size());
    ASSERT_GE(shapes.size(), 12u);
    // The farthest shape comes first: the box at 50 reaches half a unit further, to 50.5. Layer 7
    // isn't in the mask 1.
    EXPECT_NEAR(shapes.front().distance, 50.5f, 0.01f);
    for (const auto& shape : shapes)
        for (const Vector2 point : shape.outline) {
            EXPECT_GE(point.x, -1);
            EXPECT_LE(point.x, 1921);
        }
}
