/*
 * Checks two decorations of the equipment board, a line that draws itself along a curve and a
 * label that follows the camera's zoom, by making their prefabs and letting time or frames pass.
 */
#include "engine/Time.h"
#include "tests/GameTest.h"
#include "ui/features/equipment/EquipmentBoardDecorations.h"

class EquipmentBoardDecorationsTest : public GameTest {
protected:
    SceneObject& Make(const std::string& look) {
        return std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Parts_EquipmentBoard/Prefab/" + look))->Make(ui);
    }
};

TEST_F(EquipmentBoardDecorationsTest, ACurveGrowsFromItsStart) {
    const auto points = EquipmentBoardSpline::CreateCurvePoint({}, {0, 4, 0}, {4, 4, 0}, {4, 0, 0}, 4);
    ASSERT_EQ(points.size(), 4u);  // at 0, 1/4, 1/2 and 3/4
    EXPECT_EQ(points[0], Vector3());
    // Halfway along a cubic Bézier curve the four points weigh 1/8, 3/8, 3/8 and 1/8, so x is (3*4
    // + 4)/8 = 2 and y is (3*4 + 3*4)/8 = 3.
    EXPECT_EQ(points[2], Vector3(2, 3, 0));
    auto& object = Make("Spline.prefab");
    auto& spline = object.Get<EquipmentBoardSpline>();
    const auto& drawn = object.Get<LineRenderer>().positions;
    spline.SetLineAnimationCount(1);
    spline.LineAnimation();
    Wait(0.5f);
    // Half a second draws about half of the 20 points, and a frame may fall on either side of
    // that.
    EXPECT_NEAR(static_cast<double>(drawn.size()), 10, 1);
    EXPECT_FALSE(spline.IsDrawLine());
    Wait(0.6f);
    EXPECT_EQ(drawn.size(), 20u);
    EXPECT_TRUE(spline.IsDrawLine());
}

TEST_F(EquipmentBoardDecorationsTest, ATextGrowsAsTheCameraZoomsIn) {
    auto& object = Make("EffectLabel.prefab");
    auto& label = object.Get<UIEffectLabel>();
    auto& camera = scene.Root().AddChild("Eye").Add<Camera>();
    label.Object3D = object;
    label.ViewCamera = camera;
    const std::pair<float, float> sizes[] = {{120, 0.2f}, {90, 0.2f}, {45, 0.7f}};
    for (const auto& [view, size] : sizes) {
        camera.fieldOfView = view;
        Frames(2);
        EXPECT_NEAR(object.LocalScale().x, size, 1e-4f) << view;
    }
}
