/*
 * Checks joining many small meshes into few pieces. JoinMeshes does it in one go, MeshJoiner step
 * by step, and JoinedMeshes remembers which renderers are to stay apart. The tests count the
 * triangles that are shown, so that a mesh lost or drawn twice is noticed.
 */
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
        // Two groups of five, 60 apart: too far for a single piece.
        object.SetLocalPosition({static_cast<float>(i) * 0.1f, 0, i < 5 ? 0.0f : 60.0f});
        object.Add<MeshRenderer>().mesh = box;
    }
    auto& shiny = top.AddChild("shiny").Add<MeshRenderer>();
    shiny.mesh = box;
    // A material of its own keeps this one from being joined with the rest.
    shiny.sharedMaterials = {Shared<Material>::Make()};
    JoinMeshes(top);
    std::size_t shown = 0, triangles = 0;
    float farthest = 0;
    // The joined originals are still found here but no longer shown, so only what is really drawn
    // is counted.
    for (const auto* renderer : top.FindAllBelow<MeshRenderer>())
        if (renderer->IsShown()) {
            ++shown;
            triangles += renderer->ShownMesh()->triangles.size();
            for (const Vector3 vertex : renderer->ShownMesh()->vertices)
                farthest = std::max(farthest, vertex.z);
        }
    EXPECT_TRUE(shiny.IsShown());
    // One piece for each group, and the shiny box.
    EXPECT_EQ(shown, 3u);
    EXPECT_EQ(triangles, 11 * box->triangles.size());
    // The far boxes stand at 60 and reach half their size further, so the piece holds the vertices
    // where the boxes stood.
    EXPECT_NEAR(farthest, 60.5f, 0.001f);
}

// A tree that lets somebody be seen while its surroundings are still being joined.
class TreeApartTest : public GameTest {
protected:
    TreeApartTest() {
        tree.mesh = box;
        top.AddChild("house").Add<MeshRenderer>().mesh = box;
        // Said before any joining, so that the first piece is made without the tree.
        joined.SetApart(tree, true);
    }
    // Looks the piece up each time. It has to exist already, so call this only after joining has
    // made it.
    std::size_t Triangles() { return top.FindChild("Piece")->Get<MeshRenderer>().ShownMesh()->triangles.size(); }

    const Shared<Mesh> box = ReadShapes("color a FFFFFF\nbox 0/0/0 1/1/1 a");
    // The order of these members matters: each is made from the ones above it, before the
    // constructor's body runs.
    SceneObject& top = scene.Root().AddChild("top");
    JoinedMeshes& joined = top.Add<JoinedMeshes>();
    MeshRenderer& tree = top.AddChild("tree").Add<MeshRenderer>();
};

TEST_F(TreeApartTest, StaysOutOfThem) {
    JoinMeshes(top);
    EXPECT_TRUE(tree.IsEnabled());
    EXPECT_EQ(Triangles(), box->triangles.size());
    // Giving the tree back puts it into the finished piece and switches off its own renderer, or
    // it would be drawn twice.
    joined.SetApart(tree, false);
    EXPECT_FALSE(tree.IsEnabled());
    EXPECT_EQ(Triangles(), 2 * box->triangles.size());
}

TEST_F(TreeApartTest, TakesNobodyAwayWhenItIsGivenBackMeanwhile) {
    MeshJoiner joiner(top);
    // Stops as soon as the piece exists, while the joiner may still have work to do. The assertion
    // ends the loop if the joiner finishes without making one.
    while (!top.FindChild("Piece"))
        ASSERT_TRUE(joiner.Step());
    joined.SetApart(tree, false);
    while (joiner.Step()) {
    }
    // House and tree: the steps that were left must not replace the piece by one without the tree.
    EXPECT_EQ(Triangles(), 2 * box->triangles.size());
}
