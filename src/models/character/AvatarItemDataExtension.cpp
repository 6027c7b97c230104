/*
 * Tells from the player's stored flags whether an avatar item is unlocked.
 */
#include "AvatarItemDataExtension.h"

#include "masterdata/AvatarItemData.h"
#include "models/login/UserFlagModel.h"

namespace Norwend::Zoz {

bool AvatarItemDataExtension::IsUnlocked(const NorwendData::AvatarItemData& item) {
    const auto flags = Models::UserFlagModel::GetCategory("FLAG_CATEGORY_AVATAR_ITEM");
    // Without the flag category the item counts as locked.
    return flags && flags->GetFlag(item.flagIndex, static_cast<std::uint32_t>(item.flagBitCount));
}

}  // namespace Norwend::Zoz
