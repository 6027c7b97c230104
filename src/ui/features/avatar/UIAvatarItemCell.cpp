/*
 * Fills one cell of an avatar's lists, as a colour swatch for a hair colour that the colour table
 * knows and as an icon for everything else.
 */
#include "UIAvatarItemCell.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/AVATAR_PART.h"
#include "masterdata/AvatarItemColorCodeData.h"
#include "masterdata/AvatarItemData.h"
#include "masterdata/Rows.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIAvatarItemCell);

using Norwend::Zoz::UIUtility;

// The colour that the tables give to hair of that code; none for other things.
static std::optional<Color> HairColorOf(const NorwendData::AvatarItemData& item) {
    constexpr std::uint32_t kPeople = 1;  // among the kinds of models
    // The table holds channels from 0 to 255 and a Color wants 0 to 1: 51 becomes 0.2, 255 becomes
    // 1. A hair colour without a row falls through to none and gets an icon.
    if (item.part == NorwendData::AVATAR_PART::HAIRCOLOR)
        for (const auto& row : Norwend::Zoz::Tables().AvatarItemColorCodeTable.Find(kPeople))
            if (row.code == item.colorCode)
                return Color{static_cast<float>(row.hair1Red) / 255, static_cast<float>(row.hair1Green) / 255,
                             static_cast<float>(row.hair1Blue) / 255, 1};
    return std::nullopt;
}

void UIAvatarItemCell::SetUp(Ptr<const Item> item, int group, bool isOn, bool isLocked) {
    // The item is dereferenced right after this, so it must not be null.
    ItemData = item;
    const auto color = HairColorOf(*item);
    UIUtility::SetActive(colorSample, color.has_value());
    UIUtility::SetActive(itemIcon, !color);
    if (color && colorSample)
        colorSample->color = *color;
    else
        itemIcon->Set(item->icon);
    SetIsLocked(isLocked);
    toggle->group = group;
    toggle->Set(isOn, false);
}
void UIAvatarItemCell::SetIsLocked(bool isLocked) {
    UIUtility::SetActive(lockedIcon, isLocked);
}
