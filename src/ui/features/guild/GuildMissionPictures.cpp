/*
 * Loads the pictures of guild missions and puts them into texture widgets once they arrive. Items
 * and banners share one loader, which builds the path from the icon's type and code, but they
 * treat the widget differently during the wait.
 */
#include "GuildMissionPictures.h"

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/IconData.h"
#include "masterdata/StackItem.h"
#include "masterdata/lookups/Items.h"

using namespace Norwend::Zoz;

static void Load(const NorwendData::IconData& icon, const Callback<Shared<Texture>>& onLoad) {
    ResourceStore::Instance()->LoadResourceAsync<Texture>(ResourcesPath::GetIconTexPath(icon.type, icon.code), onLoad);
}

void GuildMissionPictures::SetItemIcon(std::uint64_t stackItemCode, TextureWidget& widget) {
    // Hidden until the new texture is there, so the widget doesn't show an earlier item's picture
    // meanwhile.
    widget.SetEnabled(false);
    const auto item = StackedItemTableHelper::GetStackItem(stackItemCode, true);
    Load(OrEmpty(item->icon), {&widget, [&widget](Shared<Texture> texture) {
                                   widget.texture = std::move(texture);
                                   widget.SetEnabled(true);
                               }});
}

void GuildMissionPictures::SetItemIcon(const NorwendData::GuildMissionData& mission, TextureWidget& widget) {
    SetItemIcon(mission.itemCode, widget);
}

void GuildMissionPictures::SetBanner(const NorwendData::GuildMissionData& mission, TextureWidget& widget) {
    // A mission without a banner leaves the widget untouched, including a picture set before.
    // During loading it isn't hidden either.
    if (mission.bannerIconData)
        Load(*mission.bannerIconData,
             {&widget, [&widget](Shared<Texture> texture) { widget.texture = std::move(texture); }});
}
