/*
 * Draws a title in two layers, the emblem at Depth() and the picture one above it, and blanks both
 * when there is no title.
 */
#include "UIHonorIcon.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/TitleTableData.h"

COMPONENT(UIHonorIcon);

void UIHonorIcon::Setup(const NorwendData::INorwendItemData& item, UIIconSettings::Size size) {
    Setup(item.As<NorwendData::TitleTableData>(), size);
}

void UIHonorIcon::Setup(Ptr<const NorwendData::TitleTableData> title, UIIconSettings::Size size) {
    if (!title)
        return ResetIcon();
    trophySprite->SetEnabled(title->trophyCode != 0);
    trophySprite->depth = Depth();
    // Two digits at least: trophy code 7 gives "honor_emblemicon07". Code 0 gets a name too, but
    // its sprite is off.
    trophySprite->spriteName = FormatText("honor_emblemicon{0:00}", title->trophyCode);
    if (!title->iconData)
        return icon->Clear();
    icon->size = size;
    icon->iconDepth = Depth() + 1;
    icon->Set(title->iconData);
}

void UIHonorIcon::ResetIcon() {
    trophySprite->SetEnabled(false);
    icon->Clear();
}
