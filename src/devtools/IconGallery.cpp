#include "IconGallery.h"

#include "GalleryWorld.h"
#include "art/Icons.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "masterdata/IconData.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(IconGallery);

void IconGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    GetObject().Require<Panel>();
    auto& ground = GetObject().AddChild("Ground").Add<Sprite>();
    ground.color = Color{0.95f, 0.92f, 0.83f, 1};
    ground.SetSize(1920, 1080);
    ground.depth = -10;
}

void IconGallery::OnFirstFrame() {
    constexpr int kSize = 88;
    auto& rows = GetObject().AddChild("Icons");
    auto& box = rows.Add<Box>();
    box.columns = 19;
    box.gap = 8;
    for (const auto& known : Icons::All()) {
        auto& cell = rows.AddChild("Cell");
        cell.Add<Widget>().SetSize(kSize, kSize + 18);
        auto& icon = cell.AddChild("Icon").Add<UIIcon>();
        icon.iconWidth = icon.iconHeight = kSize;
        icon.GetObject().SetLocalPosition({0, 9, 0});
        icon.Set(NorwendData::IconData{.type = known.type, .code = known.code});
        auto& name = cell.AddChild("Name").Add<Label>();
        name.text = known.name.empty() ? std::to_string(known.type) + "_" + std::to_string(known.code) : known.name;
        name.fontSize = 15;
        name.color = Color{0.25f, 0.2f, 0.15f, 1};
        name.SetSize(kSize + 6, 18);
        name.GetObject().SetLocalPosition({0, -static_cast<float>(kSize) / 2, 0});
    }
}
