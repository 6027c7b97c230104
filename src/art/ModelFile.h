#pragma once
#include <string_view>
#include <vector>

#include "art/Skeleton.h"
#include "engine/Mesh.h"

// What the name of a character's file tells: the codes of its body, of a part of it, or of a movement.
//
//     CP_101_0002               the bones that an ally's parts are hung on, by type and category
//     CP_101_0002_01_000_01     such a part: its category, its number, its variation
//     CP_201_0001_02            somebody whole, in a variation
//     CP_705_0001_03_01         a part of a giant
//     CP_300_01_002_01          the Norwend: category, id and variation
//     CA_201_0001_00050         a movement, its last three digits being the motion
class ModelFile {
public:
    enum class Kind { Person, Giant, Beast, Blob, Crab, Bird, Fish, Wagon, Tool };

    explicit ModelFile(std::string_view path);
    Kind GetKind() const;
    int Number() const { return codes_.empty() ? 0 : codes_.back(); }

    Skeleton Bones() const;  // that its kind has
    bool HasBones() const;   // of its own; else it is hung on somebody's
    int PartNumber() const { return Code(3); }
    bool IsHair() const { return codes_.size() == 5 && codes_[2] == 11; }
    bool IsAvatarFace() const { return codes_.size() == 5 && codes_[0] < 100 && codes_[2] == 10; }
    bool IsHeroBase() const { return codes_.size() == 2 && codes_[0] / 100 == 1; }
    // Wheels and beast. Those of category 20 fight each other, one for each role.
    bool IsNorwendBase() const { return (Code(1) == 1 && Code(2) == 1) || Code(1) == 20; }
    bool IsNorwendHouse() const { return GetKind() == Kind::Wagon && Code(1) == 1 && Code(2) != 1; }
    bool IsAvatarBase() const { return codes_.size() == 2 && codes_[0] < 100; }
    Shared<Mesh> MakeMesh() const;  // null where there is only a place for parts

private:
    int Code(std::size_t place) const { return place < codes_.size() ? codes_[place] : 0; }
    bool IsFacility() const { return codes_.size() == 4 && codes_[0] < 100; }  // stands on the floors of the Norwend
    Shared<Mesh> MakePart() const;

    std::vector<int> codes_;
    bool isBlank_;  // stands there until the real body has come
};
