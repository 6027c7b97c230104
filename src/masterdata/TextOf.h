#pragma once
#include "masterdata/StringTableHelper.h"

namespace Norwend::Zoz {

// The text with this key, or the key where it is missing.
inline std::string TextOf(std::string_view key) {
    return StringTableHelper::Get(key, true);
}

}  // namespace Norwend::Zoz
