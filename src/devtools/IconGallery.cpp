/*
 * Fills a container with a cell for each known icon, the picture above its name, once the sample
 * world has been required on waking.
 */
#include "IconGallery.h"

#include "GalleryWorld.h"
#include "art/Icons.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/IconData.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(IconGallery);

void IconGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
}

void IconGallery::OnFirstFrame() {
    constexpr int kSize = 88;
    for (const auto& known : Icons::All()) {
        auto& cell = icons->AddChild("Cell");
        // The 18 more in height, 106 in all, are the strip for the name.
        cell.Add<Widget>().SetSize(kSize, kSize + 18);
        auto& icon = cell.AddChild("Icon").Add<UIIcon>();
        icon.iconWidth = icon.iconHeight = kSize;
        // Half of that strip upwards: around their middles the picture spans -35 to 53 and the
        // name -53 to -35.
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
