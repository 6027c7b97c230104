#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maths.h"

// The bones of a body, by the names that the game looks for. The first one is "Root"; each stands behind its parent.
struct Skeleton {
    struct Bone {
        const char* name;
        int parent;
        Vector3 place;  // from its parent, in metres
    };
    std::vector<Bone> bones;

    int Find(std::string_view name) const;  // -1 without such a bone
    std::string PathOf(int bone) const;     // "Root/Hips/Tail"
    std::vector<Vector3> Places() const;    // from the ground under the body
    Skeleton Scaled(float size) const;
};
