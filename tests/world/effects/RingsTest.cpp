/*
 * Checks that RingRenderer draws the rings below it as one mesh on an object named Rings, which
 * gets a new mesh when a ring moves and is hidden and destroyed along with the renderer's object.
 */
#include "tests/GameTest.h"
#include "world/effects/RingRenderer.h"

TEST_F(GameTest, RingsAreOneMeshThatFollowsThem) {
    auto& top = scene.Root().AddChild("Top");
    top.Add<RingRenderer>();
    for (const float x : {0.0f, 10.0f})
        top.AddChild("Ring").Add<RingObject>().GetObject().SetPosition({x, 0, 0});
    Frames(2);
    const auto* picture = scene.FindObject("Rings")->Find<MeshRenderer>();
    const Mesh* mesh = picture->ShownMesh();
    float from = 0, to = 0;
    for (const Vector3 vertex : mesh->vertices) {
        from = std::min(from, vertex.x);
        to = std::max(to, vertex.x);
        EXPECT_LE(vertex.z, 1.001f);
    }
    // The sine of 0.75 is about 0.68, so rings at 0 and 10 span -0.68 to 10.68.
    EXPECT_NEAR(from, -std::sin(0.75f), 0.001f);
    EXPECT_NEAR(to, 10 + std::sin(0.75f), 0.001f);
    Frames(2);
    EXPECT_EQ(picture->ShownMesh(), mesh);
    top.Children()[0]->SetPosition({0, 5, 0});
    Frames(2);
    EXPECT_NE(picture->ShownMesh(), mesh);
    top.SetActive(false);
    EXPECT_FALSE(picture->GetObject().IsActive());
    top.Destroy();
    Frames(2);
    EXPECT_FALSE(scene.FindObject("Rings"));
}
