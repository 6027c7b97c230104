#pragma once
#include <span>

#include "engine/Mesh.h"

// Bodies for characters that nobody has drawn yet: plain shapes on the bones that the game looks for. The same number
// gives the same looks each time, so that people tell characters apart.
namespace StandInBodies {

struct Bone {
    const char *name, *parent;
    Vector3 place;  // from its parent, in metres
};
using Bones = std::span<const Bone>;  // the root comes before them
extern const Bones kPerson, kBeast, kWagon, kTool;

enum PersonPart { kClothes = 1, kFace = 2, kHair = 4, kWholePerson = 7 };
inline const std::vector<std::string> kFaceShapes{"eye", "mouth"};  // shut, and open

Shared<Mesh> Person(std::size_t looks, int parts);  // hair alone is white, for its material to colour
Shared<Mesh> Monster(std::size_t looks);            // on the bones of a beast
enum class Held { RightHand, LeftArm, Socket };
Shared<Mesh> HeldThing(std::size_t looks, Held where);
Shared<Mesh> Undercarriage();  // of a wagon
Shared<Mesh> WagonHouse(std::size_t looks);
Shared<Mesh> WagonEyes();
Shared<Mesh> Tool(std::size_t looks);

}  // namespace StandInBodies
