#include "engine/Label.h"
#include "engine/Painter.h"
#include "engine/Panel.h"
#include "engine/ScreenOrder.h"
#include "engine/Sprite.h"
#include "tests/models/story/StoryTest.h"

namespace {

class ScreenOrderTest : public StoryTest {
protected:
    Widget& AddWidget(SceneObject& parent, const char* name, int depth) {
        auto& object = parent.AddChild(name);
        object.Add<HitBox>();
        auto& widget = object.Add<Widget>();
        widget.depth = depth;
        return widget;
    }
    std::string Order() {
        std::string names;
        for (const SeenWidget& seen : SeenWidgets(root))
            names += seen.widget->GetObject().name;
        return names;
    }
    std::string Touched(Vector3 place) {
        const HitBox* box = HitBoxAt(root, place);
        return box ? box->GetObject().name : "";
    }
};

struct Notes : Painter {  // writes down what is drawn
    void FillRect(const Rect&, const Color&) override {}
    void DrawText(Vector2 at, std::string_view text, const TextFont& font, const TextStyle&, const Color&) override {
        Tell(std::string(text) + "@" + std::to_string(static_cast<int>(at.x)) + "," +
             std::to_string(static_cast<int>(at.y)) + "/" + std::to_string(font.size));
    }
    void DrawSprite(std::string_view, std::string_view name, const Rect&, const std::vector<Vector2>& outline,
                    const Color&) override {
        float area = 0;  // of the fan of triangles
        for (std::size_t i = 2; i < outline.size(); ++i) {
            const Vector2 a = outline[i - 1] - outline[0], b = outline[i] - outline[0];
            area += std::abs(a.x * b.y - a.y * b.x) / 2;
        }
        Tell(std::string(name) + std::to_string(static_cast<int>(area * 1000 + 0.5f)));
    }
    void DrawTexture(const Texture&, const Rect&, const Rect&, const Color&) override {}
    void DrawWorld(const Camera&, const Rect&, float) override {}
};

}  // namespace

TEST_F(ScreenOrderTest, LayerThenPanelThenWidget) {
    auto& low = root.AddChild("low");
    low.Add<Panel>().depth = 1;
    auto& high = root.AddChild("high");
    high.Add<Panel>().depth = 2;
    AddWidget(high, "a", 0);
    AddWidget(low, "b", 9);
    AddWidget(low, "c", 3);
    AddWidget(low, "d", 3);
    AddWidget(low, "e", -1).GetObject().layer = 5;
    AddWidget(low, "hidden", 99).SetAlpha(0);
    EXPECT_EQ(Order(), "cdbae");
    EXPECT_EQ(Touched({}), "e");
    root.FindDescendant("e")->Get<HitBox>().SetEnabled(false);
    EXPECT_EQ(Touched({}), "a");
    auto& panel = high.Get<Panel>();
    panel.clips = true;
    panel.SetClipRegion({}, {10, 10});
    EXPECT_EQ(Touched({20, 0}), "b");
    EXPECT_EQ(Touched({200, 0}), "");
    low.SetActive(false);
    EXPECT_EQ(Order(), "a");
}

TEST_F(ScreenOrderTest, WhatIsPressedFlatIsNeitherSeenNorTouched) {
    AddWidget(root, "a", 0).SetSize(1000, 100);
    auto& page = root.AddChild("page");
    AddWidget(page, "b", 1);
    EXPECT_EQ(Touched({}), "b");
    for (const Vector3 flat : {Vector3(0, 1, 1), Vector3(1, 0, 1)}) {
        page.SetLocalScale(flat);
        EXPECT_EQ(Touched({}), "a");
        EXPECT_EQ(Touched({400, 0}), "a");
        EXPECT_EQ(Order(), "a");
    }
}

TEST_F(ScreenOrderTest, SpritesAndLabelsDrawThemselves) {
    Notes notes;
    auto& sprite = root.AddChild("sprite").Add<Sprite>();
    sprite.spriteName = "ring";
    sprite.Paint(notes);
    sprite.type = Sprite::Type::Filled;
    sprite.fillAmount = 0.25f;
    for (const auto fill :
         {Sprite::Fill::Horizontal, Sprite::Fill::Radial90, Sprite::Fill::Radial180, Sprite::Fill::Radial360}) {
        sprite.fillDirection = fill;
        sprite.Paint(notes);
    }
    EXPECT_EQ(Told(), "ring1000 ring250 ring207 ring125 ring250");

    auto& label = root.AddChild("label").Add<Label>();
    label.SetSize(100, 60);
    label.fontSize = 20;
    label.text = "ab [FF0000]cd[-] efghijkl";
    label.visibleCharacters = 5;
    label.Paint(notes);
    EXPECT_EQ(Told(), "ab @-22,20/20 cd@2,20/20");
}
