#pragma once
#include "masterdata/Records.h"

namespace Norwend::Zoz {

struct AvatarItemDataExtension {
    static bool IsUnlocked(const NorwendData::AvatarItemData& item);
};

}  // namespace Norwend::Zoz
