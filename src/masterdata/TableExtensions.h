/*
 * Derives values that table rows don't hold as members: a token made from an item's code, and two
 * hair colours put together from their separate channels.
 */
#pragma once
#include "engine/Maths.h"
#include "masterdata/DataUtility.h"
#include "masterdata/Views.h"

// What rows are asked for beside their members.

namespace Norwend::Zoz {

struct INorwendItemDataExtention {
    static std::int32_t GetToken(const NorwendData::INorwendItemData& item) {
        return DataUtility::ToCodeToken(item.Code);
    }
};

struct TableExtensions {
    static Color GetHair1Color(const NorwendData::AvatarItemColorCodeData& row) {
        return ToColor(row.hair1Red, row.hair1Green, row.hair1Blue, row.hair1Alpha);
    }
    static Color GetHair2Color(const NorwendData::AvatarItemColorCodeData& row) {
        return ToColor(row.hair2Red, row.hair2Green, row.hair2Blue, row.hair2Alpha);
    }

private:
    // Brings each channel from 0 to 255 down to 0 to 1: 51 becomes 0.2, 255 exactly 1.
    static Color ToColor(std::uint8_t red, std::uint8_t green, std::uint8_t blue, std::uint8_t alpha) {
        return {red / 255.0f, green / 255.0f, blue / 255.0f, alpha / 255.0f};
    }
};

}  // namespace Norwend::Zoz
