/*
 * Opens the way point editor on a map and toggles what it draws: houses, trees, barriers and the
 * lengths of ways. The checks look at the mesh renderers, the physics scene and the number of
 * texts on the map picture, and end with an empty log.
 */
#include "core/LayerUtility.h"
#include "core/assets/ResourcesManager.h"
#include "devtools/WayPointEditor.h"
#include "engine/Physics.h"
#include "engine/Rendering.h"
#include "tests/GameTest.h"

class WayPointEditorTest : public GameTest {
protected:
    // The object itself must exist, as the lookup is dereferenced; only a missing or disabled
    // renderer counts as not drawn.
    bool IsDrawn(std::string_view name) const {
        const auto* renderer = scene.FindObject(name)->Find<MeshRenderer>();
        return renderer && renderer->IsEnabled();
    }
    std::size_t Texts() { return scene.Root().FindBelow<MapPicture>()->texts.size(); }
};

TEST_F(WayPointEditorTest, HidesWhatStandsBeforeTheWays) {
    std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Gallery/WayPointEditor.prefab"))->Make(ui);
    Press("UIDebugListCell.OnClickCell");
    Frames(2);
    EXPECT_TRUE(IsDrawn("OP_Land") && IsDrawn("OP_Cottage") && IsDrawn("OP_Oak") && !IsDrawn("Barrier"));
    Press("WayPointEditor.houses");
    EXPECT_TRUE(IsDrawn("OP_Land") && !IsDrawn("OP_Cottage") && !IsDrawn("OP_Gate") && IsDrawn("OP_Oak"));
    const Vector3 above = scene.FindObject("OP_Cottage")->Position() + Vector3(0, 50, 0);
    // A ray from 50 units above still hits the hidden house: hiding may switch off the renderer
    // but not the collider.
    const auto hit = Physics::Raycast({above, {0, -1, 0}}, Physics::kEndless, Norwend::Zoz::LayerUtility::MapCollision);
    EXPECT_TRUE(hit && hit->GetObject().name == "OP_Cottage") << "lines lead through hidden houses";
    Press("WayPointEditor.trees");
    EXPECT_TRUE(IsDrawn("OP_Land") && !IsDrawn("OP_Oak"));
    // Barriers start out hidden, so their button works the other way round.
    Press("WayPointEditor.barriers");
    EXPECT_TRUE(IsDrawn("Barrier"));
    const auto texts = Texts();
    Press("WayPointEditor.lengths");
    Frames();
    EXPECT_LT(Texts(), texts);
    EXPECT_TRUE(log.Lines().empty()) << log.Lines()[0];
}
