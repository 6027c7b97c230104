/*
 * Answers whether the avatar item of a table row is unlocked.
 */
#pragma once
#include "masterdata/Forward.h"

namespace Norwend::Zoz {

struct AvatarItemDataExtension {
    static bool IsUnlocked(const NorwendData::AvatarItemData& item);
};

}  // namespace Norwend::Zoz
