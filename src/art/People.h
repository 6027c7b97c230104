#pragma once
#include <cstdint>

#include "art/Skeleton.h"
#include "art/Things.h"
#include "engine/ShapeBuilder.h"

// People, as the program makes them: the same codes always give the same body, and no two of the cast look alike.
namespace People {

enum Bone : std::uint8_t {
    kRoot,
    kHips,
    kChest,
    kNeck,
    kHead,
    kEye,
    kLeftArm,
    kLeftForeArm,
    kLeftHand,
    kRightArm,
    kRightForeArm,
    kRightHand,
    kLeftUpLeg,
    kLeftLeg,
    kLeftFoot,
    kLeftToe,
    kRightUpLeg,
    kRightLeg,
    kRightFoot,
    kRightToe,
    kCape
};

enum class Hair { None, Short, Tousled, Plait, Long, Bun, Tail, Curls, Braids, Wisps };
enum class Outfit { Tunic, Coat, Robe, Dress, Armour, Apron };
enum class Hat { None, Captain, Helmet, Hood, Veil, Feather, Scarf, Horns, Wreath, Mask };
enum Extra {
    kCapeOn = 1,
    kNeckScarf = 2,
    kShoulders = 4,
    kQuiver = 8,
    kCase = 16,
    kEars = 32,
    kTusks = 64,
    kBeard = 128,
    kWoman = 256
};
enum class Face { Friendly, Merry, Calm, Elfin };

struct Look {
    float legs = 1, torso = 1, width = 1, head = 1, size = 1;  // of the usual
    std::uint32_t skin, hairColor, eyes;
    Hair hair;
    Outfit outfit;
    std::uint32_t cloth, second, trim;
    Hat hat = Hat::None;
    int extras = 0;
    Face face = Face::Friendly;
};

const Look& LookOf(int type, int category);  // the digits of a model

// Other clothes; any other number is only another colour. The last two are worn by who has evolved.
enum Costume { kUsual, kForAFeast, kForSnow, kAtSea, kRenowned = 5, kLegendary };
Look Dressed(Look look, int costume);
// By the digits of a body: avatars change it whole, others have variations of theirs.
constexpr int CostumeOf(bool isAvatar, int body, int variation) {
    return isAvatar ? body / 4 : variation > 1 ? variation - 1 : 0;
}
Skeleton BonesOf(const Look& look);

enum Part { kClothes = 1, kFace = 2, kHair = 4, kHat = 8, kWhole = 15 };
Shared<Mesh> Make(const Look& look, int parts);
Look Chosen(Look look, int face, int hair, int eyes);  // with an avatar's parts, by their number
// The same parts, each by itself. Eyes and eyebrows of its face have materials of their own, after the skin's.
Shared<Mesh> MakeFace(const Look& look, int number);
std::uint32_t EyeColor(int number);
Shared<Mesh> MakeHair(const Look& look, int number);  // white, for its material to colour
Shared<Mesh> MakeHat(const Look& look, int number);
// In its hands: shields on the left arm, all else in the right hand. Without a look it is held in a socket.
Shared<Mesh> MakeHeld(const Things::Thing& thing, const Look* look);

}  // namespace People
