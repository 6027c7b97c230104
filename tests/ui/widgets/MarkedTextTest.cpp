#include <algorithm>

#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Painter.h"
#include "tests/GameTest.h"

namespace {

struct Grounds : Painter {
    float widest = 0;
    void FillRect(const Rect& place, const Color&) override { widest = std::max(widest, place.width); }
    void DrawText(Vector2, std::string_view, const TextFont&, const TextStyle&, const Color&) override {}
    void DrawSprite(std::string_view, std::string_view, const Rect&, const std::vector<Vector2>&,
                    const Color&) override {}
    void DrawTexture(const Texture&, const Rect&, const Rect&, const Color&) override {}
    void DrawWorld(const Camera&, const Rect&, float) override {}
};

}  // namespace

struct MarkedTextTest : GameTest {};

TEST_F(MarkedTextTest, AMarkedTextHasAGroundUntilTheNextKey) {
    auto& field = MakeBuiltIn<InputField>(ui, "UI/Kit/InputField.prefab");
    field.SetSelected(true);
    field.Type("Wren of the hills");
    Frames(2);
    const auto hasGround = [&] {
        Grounds seen;
        field.label->Paint(seen);
        return seen.widest >= field.label->PrintedSize().x;
    };
    EXPECT_FALSE(hasGround());
    field.Type(Input::kSelectAll);
    EXPECT_TRUE(hasGround());
    field.Type("A long new name");
    EXPECT_FALSE(hasGround());
    field.Type(Input::kSelectAll);
    field.SetSelected(false);
    EXPECT_FALSE(hasGround());
}
