#include "engine/MeshPieces.h"
#include "engine/Rendering.h"
#include "engine/ShapeBuilder.h"
#include "engine/ShapeText.h"
#include "tests/GameTest.h"

using MeshPiecesTest = GameTest;

TEST_F(MeshPiecesTest, ManySmallMeshesBecomeFewWhereTheyStood) {
    ShapeBuilder builder;
    builder.Box({}, Vector3::One(), 0xFFFF0000);
    const auto box = builder.Make();
    auto& top = scene.Root().AddChild("top");
    for (int i = 0; i < 10; ++i) {
        auto& object = top.AddChild("box");
        object.SetLocalPosition({static_cast<float>(i) * 0.1f, 0, i < 5 ? 0.0f : 60.0f});
        object.Add<MeshRenderer>().mesh = box;
    }
    auto& shiny = top.AddChild("shiny").Add<MeshRenderer>();
    shiny.mesh = box;
    shiny.sharedMaterials = {Shared<Material>::Make()};
    JoinMeshes(top);
    std::size_t shown = 0, triangles = 0;
    float farthest = 0;
    for (const auto* renderer : top.FindAllBelow<MeshRenderer>())
        if (renderer->IsShown()) {
            ++shown;
            triangles += renderer->ShownMesh()->triangles.size();
            for (const Vector3 vertex : renderer->ShownMesh()->vertices)
                farthest = std::max(farthest, vertex.z);
        }
    EXPECT_TRUE(shiny.IsShown());
    EXPECT_EQ(shown, 3u);
    EXPECT_EQ(triangles, 11 * box->triangles.size());
    EXPECT_NEAR(farthest, 60.5f, 0.001f);
}

// A tree that lets somebody be seen while its surroundings are still being joined stays out of them.
TEST_F(MeshPiecesTest, WhatIsApartBeforeTheyAreJoinedStaysSo) {
    const auto box = ReadShapes("color a FFFFFF\nbox 0/0/0 1/1/1 a");
    auto& top = scene.Root().AddChild("top");
    auto& joined = top.Add<JoinedMeshes>();
    auto& tree = top.AddChild("tree").Add<MeshRenderer>();
    tree.mesh = box;
    top.AddChild("house").Add<MeshRenderer>().mesh = box;
    joined.SetApart(tree, true);
    JoinMeshes(top);
    const auto triangles = [&] { return top.FindChild("Piece")->Get<MeshRenderer>().ShownMesh()->triangles.size(); };
    EXPECT_TRUE(tree.IsEnabled());
    EXPECT_EQ(triangles(), box->triangles.size());
    joined.SetApart(tree, false);
    EXPECT_FALSE(tree.IsEnabled());
    EXPECT_EQ(triangles(), 2 * box->triangles.size());
}

// Another one is given back to the others while these are still being joined.
TEST_F(MeshPiecesTest, WhatIsGivenBackMeanwhileTakesNobodyAway) {
    const auto box = ReadShapes("color a FFFFFF\nbox 0/0/0 1/1/1 a");
    auto& top = scene.Root().AddChild("top");
    auto& joined = top.Add<JoinedMeshes>();
    auto& tree = top.AddChild("tree").Add<MeshRenderer>();
    tree.mesh = box;
    top.AddChild("house").Add<MeshRenderer>().mesh = box;
    joined.SetApart(tree, true);
    MeshJoiner joiner(top);
    while (!top.FindChild("Piece"))
        ASSERT_TRUE(joiner.Step());
    joined.SetApart(tree, false);
    while (joiner.Step()) {
    }
    EXPECT_EQ(top.FindChild("Piece")->Get<MeshRenderer>().ShownMesh()->triangles.size(), 2 * box->triangles.size());
}
