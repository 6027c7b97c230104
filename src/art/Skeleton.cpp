#include "Skeleton.h"

int Skeleton::Find(std::string_view name) const {
    for (std::size_t i = 0; i < bones.size(); ++i)
        if (bones[i].name == name)
            return static_cast<int>(i);
    return -1;
}

std::string Skeleton::PathOf(int bone) const {
    const auto& [name, parent, place] = bones.at(static_cast<std::size_t>(bone));
    return parent < 0 ? name : PathOf(parent) + "/" + name;
}

std::vector<Vector3> Skeleton::Places() const {
    std::vector<Vector3> places;
    for (const auto& [name, parent, place] : bones)
        places.push_back(parent < 0 ? place : places[static_cast<std::size_t>(parent)] + place);
    return places;
}

Skeleton Skeleton::Scaled(float size) const {
    Skeleton scaled = *this;
    for (Bone& bone : scaled.bones)
        bone.place *= size;
    return scaled;
}
