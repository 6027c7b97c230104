#pragma once
#include <string>

#include "core/constants/MOTION_ID.h"

// The names of motions, which are also those of their clips.
struct MOTION_ID_Strings {
    static bool TryGetString(MOTION_ID id, std::string& result) {
        const std::string name = TextOf(id);
        if (name.empty())
            return false;
        result = name;
        return true;
    }
    static std::string ToString(MOTION_ID id) {  // its number when it has no name
        std::string name;
        return TryGetString(id, name) ? name : std::to_string(static_cast<int>(id));
    }
};
