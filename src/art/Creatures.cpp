/*
 * Builds the skeletons and meshes of monsters out of simple shapes. A category picks a row of one
 * table, whose build decides which bones are laid out and which shapes are hung on them. Bones
 * come first: shapes are put at the bones' places and tagged with bone indices, so the enum, the
 * order in which bones are pushed and the drawing code have to agree. Types from 700 up go another
 * way: they take their skeleton from People and are made of rocks, in separate parts. The shape
 * builder keeps its current bone and other settings from call to call, so the order of statements
 * in the drawing code matters.
 */
#include "Creatures.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "art/People.h"
#include "engine/ShapeBuilder.h"

namespace Creatures {

namespace {

constexpr std::uint32_t kInk = 0xFF2A2430, kWhite = 0xFFFFFFFF, kHorn = 0xFFF0E8D0;

// Bit flags, joined with |. What one does depends on the build: kFlame burns on top of a blob, on
// the tail of a beast, and is a light on a stalk for a fish; kPaws also decides on ears, tail and
// thickness of legs.
enum Feature { kHorns = 1, kTusks = 2, kWool = 4, kFlame = 8, kLeaf = 16, kMane = 32, kPaws = 64 };

struct Kind {
    Build build;
    // Blobs, crabs and birds use `size` alone; beasts and fish take all three. A fish reads `legs`
    // and `neck` in its own way, see FishBones.
    float size, legs, neck;  // in parts of the usual
    std::uint32_t color, belly, dark;
    int features = 0;
};

// By category; those after the last one are the same again in other colours.
constexpr Kind kKinds[] = {
    {Build::Blob, 1, 1, 1, 0xFF6E9E4A, 0xFF9CC068, 0xFF4A7238, kLeaf},                       // a mossling
    {Build::Beast, 0.92f, 0.95f, 1, 0xFFE07838, 0xFFF8E8D0, 0xFF5A3428, kFlame | kPaws},     // an ember fox
    {Build::Crab, 1, 1, 1, 0xFF3A9AA8, 0xFFE8E0C8, 0xFF24606E},                              // a tide crab
    {Build::Bird, 1, 1, 1, 0xFF7A94C8, 0xFFF4F0E8, 0xFF3E5288},                              // a gale hawk
    {Build::Beast, 1.15f, 1.1f, 1.05f, 0xFF7E8490, 0xFFC8CCD4, 0xFF4A4E5C, kMane | kPaws},   // a wolf
    {Build::Beast, 1.2f, 0.75f, 0.85f, 0xFF8A6448, 0xFFB08A68, 0xFF4E3828, kTusks | kMane},  // a boar
    {Build::Blob, 0.9f, 1, 1, 0xFFD8583A, 0xFFF0A050, 0xFF8A3028, kHorns | kFlame},          // a cinder
    {Build::Beast, 0.95f, 0.7f, 0.9f, 0xFFF0ECE0, 0xFFF0ECE0, 0xFF4A4248, kWool},            // a sheep
    {Build::Beast, 1.3f, 1.3f, 1.3f, 0xFF9A7450, 0xFFE8D8BC, 0xFF5E4430, kHorns},            // a stag
    {Build::Bird, 0.8f, 1, 1, 0xFFB08A5A, 0xFFF0E4CC, 0xFF6E4E34},                           // an owl
    {Build::Fish, 0.8f, 0.8f, 0.8f, 0xFF7FA9B8, 0xFFF2EEDC, 0xFF3F6F86},                     // a brook dart
    {Build::Fish, 1, 1.35f, 0.9f, 0xFF8C9A4E, 0xFFE9D9A2, 0xFF55642F, kLeaf},                // a moss carp
    {Build::Fish, 1, 0.6f, 1.9f, 0xFF3C4A6E, 0xFF8FD8E8, 0xFF222A48, kFlame},                // a lantern eel
};

const Kind& KindOf(int category) {
    // The cast keeps any category inside the table: 1 gives row 0, 13 gives row 12, 14 starts
    // again at row 0, and 0 wraps round to a huge number that lands on row 8 instead of reading
    // before the start.
    return kKinds[static_cast<unsigned>(category - 1) % std::size(kKinds)];
}

// The category has no part in this, so giants of every category stand on the same skeleton and
// differ in colour alone.
constexpr People::Look kGiant{0.82f, 1.3f, 2, 1.2f, 2.3f, 0, 0, 0, {}, {}, 0, 0, 0};

// Front legs are arms, so that whatever the game does to arms does something here.
enum BeastBone : std::uint8_t {
    // The values are positions in the bone lists built below, and are written into the mesh as
    // well. Moving a bone in a list means changing its number here.
    kRoot,
    kHips,
    kChest,
    kNeck,
    kHead,
    kEye,
    kLeftArm,  // each limb: the upper part, the lower one, and hand or foot
    // An arm takes three places and a leg four, as it has a toe too: 6 + 3 = 9, 9 + 3 = 12, 12 + 4
    // = 16, 16 + 4 = 20.
    kRightArm = 9,
    kLeftUpLeg = 12,
    kRightUpLeg = 16,
    kTail = 20,
    kTailEnd,
    // Shares its number with kLeftArm, which does no harm as long as fish code keeps to the fish
    // names and no limbs are added to a fish.
    kFishTail = 6,  // it has no limbs
    kFishTailEnd
};

// Bones of limbs: `hip` from its parent, then down to the ground.
void AddLimbs(std::vector<Skeleton::Bone>& bones, Vector3 arm, Vector3 hip, Vector3 upper, Vector3 lower) {
    // The caller must have pushed exactly the six bones from root to eye, so that the left arm
    // lands on 6. Left goes before right, on negative x, as the enum has it.
    for (const float side : {-1.0f, 1.0f}) {
        const bool isLeft = side < 0;
        // Taken before the push, so it is the index of the upper bone, and the two below can name
        // their parents relative to it.
        const int first = static_cast<int>(bones.size());
        bones.push_back({isLeft ? "LeftArm" : "RightArm", kChest, {arm.x * side, arm.y, arm.z}});
        bones.push_back({isLeft ? "LeftForeArm" : "RightForeArm", first, {upper.x * side, upper.y, upper.z}});
        bones.push_back({isLeft ? "LeftHand" : "RightHand", first + 1, {lower.x * side, lower.y, lower.z}});
    }
    for (const float side : {-1.0f, 1.0f}) {
        const bool isLeft = side < 0;
        const int first = static_cast<int>(bones.size());
        bones.push_back({isLeft ? "LeftUpLeg" : "RightUpLeg", kHips, {hip.x * side, hip.y, hip.z}});
        // A leg takes y and z of `upper` and `lower` but not x: it hangs straight below the hip,
        // while the same offsets may spread an arm sideways, as they do for wings.
        bones.push_back({isLeft ? "LeftLeg" : "RightLeg", first, {0, upper.y, upper.z}});
        bones.push_back({isLeft ? "LeftFoot" : "RightFoot", first + 1, {0, lower.y, lower.z}});
        bones.push_back({isLeft ? "LeftToeBase" : "RightToeBase", first + 2, {0, -0.03f, 0.05f}});
    }
}

// Only beasts get longer legs and necks from the table. The trunk keeps its length, and the hips
// rise by both halves of the leg.
Skeleton BeastBones(const Kind& kind) {
    const float leg = 0.22f * kind.legs;
    std::vector<Skeleton::Bone> bones{{"Root", -1, {}},
                                      {"Hips", kRoot, {0, 0.1f + 2 * leg, -0.3f}},
                                      {"ES_chest", kHips, {0, 0.02f, 0.52f}},
                                      {"Neck", kChest, {0, 0.08f, 0.1f}},
                                      {"Head", kNeck, {0, 0.16f * kind.neck, 0.12f}},
                                      {"Eye_A1", kHead, {0, 0.05f, 0.14f}}};
    // Feet end 0.05 above the ground however long the legs are: the hips are at 0.1 + 2 * leg, the
    // hip joint 0.05 lower, and two halves of the leg go off again. The front pair agrees, since
    // the chest is 0.02 higher than the hips and its joint 0.07 lower. Change one of these offsets
    // and the feet float or sink.
    AddLimbs(bones, {0.11f, -0.07f, 0.02f}, {0.11f, -0.05f, 0}, {0, -leg, 0}, {0, -leg, 0.01f});
    bones.push_back({"Tail", kHips, {0, 0.06f, -0.16f}});
    bones.push_back({"TailEnd", kTail, {0, 0.06f, -0.2f}});
    return {std::move(bones)};
}

// The list ends with the eye: a blob has no limbs and no tail, so its drawing code must not ask
// for their places.
Skeleton BlobBones() {
    return {{{"Root", -1, {}},
             {"Hips", kRoot, {0, 0.12f, 0}},
             {"ES_chest", kHips, {0, 0.3f, 0}},
             {"Neck", kChest, {0, 0.1f, 0}},
             {"Head", kNeck, {0, 0.14f, 0}},
             {"Eye_A1", kHead, {0, 0, 0.4f}}}};
}

Skeleton CrabBones() {
    std::vector<Skeleton::Bone> bones{{"Root", -1, {}},
                                      {"Hips", kRoot, {0, 0.34f, 0}},
                                      {"ES_chest", kHips, {0, 0.08f, 0.05f}},
                                      {"Neck", kChest, {0, 0.1f, 0.2f}},
                                      {"Head", kNeck, {0, 0.1f, 0.05f}},
                                      {"Eye_A1", kHead, {0, 0.05f, 0.05f}}};
    // The arms reach forward, to z 0.55 at the hand, and carry the claws. There is no tail, so the
    // list ends at index 19.
    AddLimbs(bones, {0.36f, -0.02f, 0.22f}, {0.3f, -0.04f, 0}, {0.14f, 0.02f, 0.18f}, {0, 0, 0.1f});
    return {std::move(bones)};
}

// It flies as high as a man's head.
Skeleton BirdBones() {
    std::vector<Skeleton::Bone> bones{{"Root", -1, {}},
                                      {"Hips", kRoot, {0, 1.15f, -0.12f}},
                                      {"ES_chest", kHips, {0, 0.05f, 0.2f}},
                                      {"Neck", kChest, {0, 0.08f, 0.12f}},
                                      {"Head", kNeck, {0, 0.1f, 0.06f}},
                                      {"Eye_A1", kHead, {0, 0.04f, 0.08f}}};
    // Arms are wings here, spread flat to the sides: 0.12 + 0.4 + 0.35 puts each tip 0.87 from the
    // middle.
    AddLimbs(bones, {0.12f, 0.06f, 0}, {0.07f, -0.1f, 0}, {0.4f, 0.02f, 0}, {0.35f, 0, -0.05f});
    bones.push_back({"Tail", kHips, {0, 0.02f, -0.14f}});
    bones.push_back({"TailEnd", kTail, {0, 0, -0.2f}});
    return {std::move(bones)};
}

// It swims as high as a man's knee. `legs` is how high its body is, `neck` how long.
Skeleton FishBones(const Kind& kind) {
    // Stretches the spine along z and nothing else: from head to tail end it is 0.7 * length, so
    // 1.33 for the eel's 1.9. The height of the body doesn't touch the bones; it comes in with the
    // mesh.
    const float length = kind.neck;
    return {{{"Root", -1, {}},
             {"Hips", kRoot, {0, 0.35f, 0}},
             {"ES_chest", kHips, {0, 0, 0.16f * length}},
             {"Neck", kChest, {0, 0, 0.08f * length}},
             {"Head", kNeck, {0, 0, 0.06f * length}},
             {"Eye_A1", kHead, {0, 0.03f, 0.06f}},
             {"Tail", kHips, {0, 0, -0.2f * length}},
             {"TailEnd", kFishTail, {0, 0, -0.2f * length}}}};
}

// Hangs the shapes of one kind on its bones. Make takes the places of the bones, calls the method
// for the build, and that one fills the shape builder, from which the mesh is made at the end.
class Modeller {
public:
    Modeller(const Kind& kind, int shift) : kind_(kind) {
        b.unevenness = 0.05f;
        const auto tint = [shift](std::uint32_t color) {
            constexpr std::uint32_t kTints[] = {0xFF6080E0, 0xFFE06080, 0xFFE0C040, 0xFF8050C0};
            // Shift 0 leaves the colour alone; from 1 up the four tints take turns, so 5 looks
            // like 1 again. The cast keeps the index in range for a negative shift too.
            return shift ? ShapeBuilder::Mix(color, kTints[static_cast<unsigned>(shift - 1) % 4], 0.45f) : color;
        };
        main_ = tint(kind.color);
        // Left untinted, so that a recoloured creature keeps the belly of its kind.
        belly_ = kind.belly;
        dark_ = tint(kind.dark);
    }

    Shared<Mesh> Make(const Skeleton& bones) {
        at_ = bones.Places();
        // The bones arrive scaled to the kind's size, but the shapes below are written for size 1
        // and the builder's scale enlarges them. Dividing here keeps both in the same units;
        // without it, size would count twice for whatever is placed by a bone.
        for (Vector3& place : at_)
            place = place / kind_.size;
        b.scale = kind_.size;
        switch (kind_.build) {
            case Build::Blob:
                Blob();
                break;
            case Build::Beast:
                Beast();
                break;
            case Build::Crab:
                Crab();
                break;
            case Build::Fish:
                Fish();
                break;
            // Birds. A giant would end up here too, so those have to be turned away before a
            // Modeller is made.
            default:
                Bird();
        }
        // The builder gets the places at full size, not the ones in at_ that were divided.
        return b.Make(bones.Places());
    }

private:
    Vector3 At(int bone) const { return at_[static_cast<std::size_t>(bone)]; }
    // Stays in force for the shapes that follow until the next call, apart from those that name a
    // bone themselves.
    void On(int bone) { b.bone = static_cast<std::uint8_t>(bone); }

    // `apart` is the distance of each eye from the middle, so half of that between the two. The
    // eyes look along +z, which suits a face seen from the front; fish have their own at the
    // sides.
    void Eyes(Vector3 middle, float apart, float size, std::uint32_t iris = kInk) {
        for (const float side : {-1.0f, 1.0f}) {
            const Vector3 eye = middle + Vector3{apart * side, 0, 0};
            b.stretch = {0, 0.12f};
            b.Ball(eye, Vector3{0.85f, 1, 0.5f} * size, kWhite);
            // The iris sits a little inwards and low, and sticks out of the white: its front is at
            // 0.42 + 0.22 = 0.64 of the size, that of the white at 0.5.
            b.Ball(eye + Vector3{-0.08f * side, -0.05f, 0.42f} * size, Vector3{0.5f, 0.68f, 0.22f} * size, iris, 0);
            // Back to the default, or the shapes drawn next would take over the setting made for
            // the white.
            b.stretch = {};
        }
    }
    // `way` isn't brought to length 1, so it counts for the height as well: {0.1, 1, 0} with size
    // 0.45 rises by 0.45. The inner tongue reaches 0.7 of that and stands a little aside, so that
    // it isn't hidden in the outer one.
    void Flame(Vector3 foot, Vector3 way, float size) {
        constexpr std::uint32_t kOuter = 0x60F08030, kInner = 0x30FFD860;
        b.Tube(foot, foot + way * size, 0.3f * size, 0.02f, 6, kOuter);
        b.Tube(foot + Vector3{0.06f, 0, 0.06f} * size, foot + way * (0.7f * size) + Vector3{0.12f, 0, 0.1f} * size,
               0.22f * size, 0.02f, 5, kInner);
    }

    // Places are written out rather than taken from the bones, so a change in BlobBones has to be
    // followed here by hand.
    void Blob() {
        On(kHips);
        // Each ring names its bone, so the skin bends as one piece. The rings at 0.14, 0.4 and
        // 0.66 lie near the hips at 0.12, the chest at 0.42 and the head at 0.66.
        b.Hull({{{0, 0.02f, 0}, 0.4f, 0.38f, dark_, kHips},
                {{0, 0.14f, 0}, 0.54f, 0.5f, main_, kHips},
                {{0, 0.4f, 0}, 0.52f, 0.48f, main_, kChest},
                {{0, 0.66f, 0}, 0.38f, 0.35f, main_, kHead},
                {{0, 0.8f, 0}, 0.14f, 0.13f, main_, kHead}},
               12);
        On(kHips);
        b.Ball({0, 0.12f, 0.3f}, {0.36f, 0.13f, 0.225f}, belly_);
        On(kHead);
        Eyes({0, 0.52f, 0.4f}, 0.17f, 0.11f);
        b.stretch = {1, 3};
        // The outer two of three boxes are 0.022 higher, which turns up the corners of the mouth,
        // and 0.012 further back, to follow the round face.
        for (const float side : {-1.0f, 0.0f, 1.0f})  // it smiles
            b.Box({0.07f * side, 0.34f + 0.022f * std::abs(side), 0.488f - 0.012f * std::abs(side)},
                  {0.075f, 0.022f, 0.03f}, kInk);
        b.stretch = {};
        for (const float side : {-1.0f, 1.0f}) {
            b.Ball({0.29f * side, 0.4f, 0.38f}, {0.05f, 0.03f, 0.02f}, 0xFFE88A7A, 0);
            if (kind_.features & kHorns)
                b.Tube({0.2f * side, 0.68f, 0}, {0.34f * side, 0.95f, -0.04f}, 0.08f, 0.01f, 6, kHorn);
        }
        if (kind_.features & kLeaf) {
            b.Tube({0, 0.78f, 0}, {0.02f, 0.98f, 0}, 0.025f, 0.02f, 5, dark_);
            b.Ball({0.13f, 1.02f, 0.02f}, {0.14f, 0.035f, 0.08f}, belly_);
            b.Ball({-0.08f, 1, -0.02f}, {0.1f, 0.03f, 0.06f}, main_);
            // The angles run from 65 to 295 degrees in steps of 46, with 0 at the front, which
            // leaves the face free.
            for (int i = 0; i < 6; ++i)  // moss in tufts, above and behind
                b.Ball(Quaternion::Euler(0, static_cast<float>(i) * 46 + 65, 0) * Vector3{0, 0, 0.34f} +
                           Vector3{0, 0.68f - 0.05f * static_cast<float>(i % 2), 0},
                       {0.12f, 0.08f, 0.12f}, i % 2 ? dark_ : belly_, 0);
        }
        if (kind_.features & kFlame)
            Flame({0, 0.72f, 0}, {0.1f, 1, 0}, 0.45f);
    }

    void Beast() {
        const Vector3 hips = At(kHips), chest = At(kChest), head = At(kHead);
        const bool isWoolly = kind_.features & kWool;
        On(kHips);
        b.Ball(hips + Vector3{0, 0.01f, 0.02f}, {0.17f, 0.18f, 0.21f}, main_);
        // The far end belongs to the chest and the near one to the hips, so the trunk bends
        // between them instead of tearing. Neck and tail are joined in the same way.
        b.Tube(hips, chest, 0.165f, 0.18f, 8, main_, kChest);
        On(kChest);
        b.Ball(chest + Vector3{0, 0.01f, 0}, {0.18f, 0.205f, 0.2f}, main_);
        b.Ball(chest + Vector3{0, -0.03f, 0.07f}, {0.14f, 0.165f, 0.155f}, belly_);
        // Three rows of four tufts: i / 4 is a whole number and puts a row at the hips, halfway
        // and at the chest, while i % 4 turns by -90, -30, 30 and 90 degrees, so the wool covers
        // back and sides but not the belly. All of it moves with the chest.
        if (isWoolly)
            for (int i = 0; i < 12; ++i)
                b.Ball(hips + (chest - hips) * (static_cast<float>(i / 4) * 0.5f) +
                           Quaternion::Euler(0, 0, static_cast<float>(i % 4) * 60 - 90) * Vector3{0, 0.17f, 0},
                       Vector3::One() * 0.13f, main_, 0, 0.3f);
        b.Tube(chest + Vector3{0, 0.05f, 0.04f}, head, 0.125f, 0.095f, 7, main_, kHead);
        On(kHead);
        b.Ball(head + Vector3{0, 0.03f, 0.03f}, {0.135f, 0.125f, 0.14f}, isWoolly ? dark_ : main_);
        // With tusks the snout stays broad to its end, 0.07 instead of 0.035.
        b.Tube(head + Vector3{0, 0, 0.1f}, head + Vector3{0, -0.02f, 0.27f}, 0.085f,
               kind_.features & kTusks ? 0.07f : 0.035f, 6, isWoolly ? dark_ : belly_);
        b.Ball(head + Vector3{0, 0, 0.275f}, {0.032f, 0.026f, 0.025f}, kInk, 0);
        Eyes(head + Vector3{0, 0.055f, 0.135f}, 0.068f, 0.036f);
        for (const float side : {-1.0f, 1.0f})
            HeadSide(head, side);
        if (kind_.features & kMane)
            for (int i = 0; i < 5; ++i) {
                const float part = static_cast<float>(i) / 4;
                const Vector3 place = Lerp(head + Vector3{0, 0.1f, -0.04f}, hips + Vector3{0, 0.14f, 0.1f}, part);
                // Of the five tufts those at 0 and 0.25 turn with the head; from 0.5 on they stay
                // with the chest, as far as the hips.
                b.bone = part < 0.4f ? std::uint8_t{kHead} : std::uint8_t{kChest};
                b.Tube(place, place + Vector3{0, 0.1f, -0.09f}, 0.07f, 0.005f, 4, dark_);
            }
        for (const int limb : {int{kLeftArm}, int{kRightArm}, int{kLeftUpLeg}, int{kRightUpLeg}})
            BeastLeg(limb);
        On(kTail);
        const Vector3 tail = At(kTail), end = At(kTailEnd);
        // The flame is asked for first, because the fox has paws as well and would otherwise get
        // the wolf's tail. Kinds with neither get a stub.
        if (kind_.features & kFlame) {
            b.Tube(tail, end, 0.045f, 0.1f, 7, main_, kTailEnd);
            On(kTailEnd);
            b.Tube(end, end + Vector3{0, 0.14f, -0.14f}, 0.1f, 0.085f, 7, main_);
            Flame(end + Vector3{0, 0.11f, -0.12f}, {0, 0.85f, -0.5f}, 0.34f);
        } else if (kind_.features & kPaws) {
            b.Tube(tail, end, 0.05f, 0.075f, 6, main_, kTailEnd);
            b.Tube(end, end + Vector3{0, -0.04f, -0.16f}, 0.075f, 0.01f, 6, dark_);
        } else {
            b.Ball(tail, {0.05f, 0.06f, 0.07f}, belly_, 0);
        }
    }
    void HeadSide(Vector3 head, float side) {
        const bool hasPaws = kind_.features & kPaws;
        // Horns start from the same point as the ear, so moving the ear moves them too.
        const Vector3 ear = head + Vector3{0.085f * side, 0.11f, -0.01f};
        if (hasPaws) {
            b.Tube(ear, ear + Vector3{0.035f * side, 0.15f, -0.01f}, 0.055f, 0.004f, 4, dark_);
            b.Tube(ear + Vector3{0, 0, 0.02f}, ear + Vector3{0.028f * side, 0.11f, 0.015f}, 0.035f, 0.004f, 4, belly_);
        } else {
            b.Ball(ear + Vector3{0.06f * side, -0.03f, 0}, {0.075f, 0.03f, 0.045f}, dark_, 0);
        }
        if (kind_.features & kHorns) {
            // Each horn goes up to a fork and splits there into two prongs, one upright and one
            // pointing outwards.
            const Vector3 fork = ear + Vector3{0.11f * side, 0.22f, -0.06f};
            b.Tube(ear, fork, 0.024f, 0.018f, 5, kHorn);
            b.Tube(fork, fork + Vector3{0.02f * side, 0.18f, 0.05f}, 0.018f, 0.003f, 4, kHorn);
            b.Tube(fork, fork + Vector3{0.13f * side, 0.09f, 0}, 0.016f, 0.003f, 4, kHorn);
        }
        if (kind_.features & kTusks)
            b.Tube(head + Vector3{0.07f * side, -0.05f, 0.22f}, head + Vector3{0.1f * side, 0.05f, 0.29f}, 0.02f,
                   0.003f, 5, kHorn);
    }
    void BeastLeg(int limb) {
        // Serves front and hind legs alike, since the lower part and the foot follow the upper
        // bone at + 1 and + 2 in both.
        const Vector3 hip = At(limb), knee = At(limb + 1), foot = At(limb + 2);
        const float thick = kind_.features & kPaws ? 1 : 1.15f;
        // Rings go from the ground up. The lowest two take x and z from the foot but a fixed
        // height, so the sole stays on the ground; the last one goes 0.08 above the joint, into
        // the body, to hide the seam.
        b.Hull({{{foot.x, 0.01f, foot.z}, 0.05f * thick, 0.065f * thick, dark_, limb + 2},
                {{foot.x, 0.07f, foot.z}, 0.042f * thick, 0.045f * thick, dark_, limb + 1},
                {knee, 0.046f * thick, 0.05f * thick, main_, limb + 1},
                {hip, 0.075f * thick, 0.1f * thick, main_, limb},
                {hip + Vector3{0, 0.08f, 0}, 0.05f * thick, 0.07f * thick, main_, limb}},
               6);
    }

    void Crab() {
        On(kHips);
        b.Hull({{{0, 0.2f, 0}, 0.3f, 0.22f, belly_},
                {{0, 0.3f, 0}, 0.46f, 0.34f, main_},
                {{0, 0.42f, -0.02f}, 0.4f, 0.3f, main_},
                {{0, 0.54f, -0.04f}, 0.2f, 0.16f, main_}},
               10);
        // Five spikes in a fan over the back, 36 degrees apart from -72 to 72 around straight
        // behind. Each points away from {0, 0.3, 0}, so the middle one runs from z -0.3 to -0.42
        // while it rises by 0.064.
        for (int i = 0; i < 5; ++i) {
            const float way = static_cast<float>(i) * 36 - 72;
            const Vector3 foot = Quaternion::Euler(0, 180 + way, 0) * Vector3{0, 0, 0.28f} + Vector3{0, 0.46f, -0.02f};
            b.Tube(foot, foot + (foot - Vector3{0, 0.3f, 0}) * 0.4f, 0.06f, 0.005f, 5, kHorn);
        }
        On(kHead);
        for (const float side : {-1.0f, 1.0f})
            b.Tube({0.1f * side, 0.45f, 0.24f}, {0.12f * side, 0.62f, 0.3f}, 0.025f, 0.02f, 5, main_);
        Eyes({0, 0.66f, 0.31f}, 0.12f, 0.062f);
        On(kChest);
        b.stretch = {1, 4};
        b.Box({0, 0.32f, 0.335f}, {0.12f, 0.016f, 0.03f}, dark_);
        b.stretch = {};
        for (const float side : {-1.0f, 1.0f})
            CrabSide(side);
    }
    void CrabSide(float side) {
        const int arm = side < 0 ? kLeftArm : kRightArm, leg = side < 0 ? kLeftUpLeg : kRightUpLeg;
        const Vector3 shoulder = At(arm), elbow = At(arm + 1), hand = At(arm + 2);
        const float size = side < 0 ? 0.8f : 1.15f;  // one claw is larger
        On(arm);
        b.Tube(shoulder, elbow, 0.055f, 0.06f, 6, dark_, arm + 1);
        On(arm + 1);
        b.Ball(hand, Vector3{0.11f, 0.1f, 0.15f} * size, main_);
        b.Tube(hand + Vector3{0.05f, 0, 0.1f} * size, hand + Vector3{0.02f, 0.02f, 0.34f} * size, 0.065f * size, 0.008f,
               5, belly_);
        // This finger is on the hand, the other on the forearm, so turning the hand opens and
        // closes the claw.
        On(arm + 2);
        b.Tube(hand + Vector3{-0.05f, 0, 0.1f} * size, hand + Vector3{-0.04f, 0.02f, 0.3f} * size, 0.05f * size, 0.008f,
               5, belly_);
        for (int i = 0; i < 3; ++i) {  // the middle one steps while the others stand
            On(i == 1 ? leg + 1 : leg);
            // The legs leave the shell at z 0.16, -0.01 and -0.18; knees at 1.6 times and feet at
            // twice that spread them out. These places are fixed, and the leg bones just move
            // them.
            const float z = 0.16f - 0.17f * static_cast<float>(i);
            const Vector3 knee{0.6f * side, 0.4f, z * 1.6f};
            b.Tube({0.3f * side, 0.3f, z}, knee, 0.05f, 0.04f, 5, main_);
            b.Tube(knee, {0.74f * side, 0.01f, z * 2}, 0.042f, 0.006f, 5, dark_);
        }
    }

    void Bird() {
        const Vector3 hips = At(kHips), chest = At(kChest), head = At(kHead);
        On(kHips);
        b.Tube(hips, chest, 0.1f, 0.15f, 8, main_, kChest);
        b.Ball(hips, {0.1f, 0.1f, 0.14f}, main_);
        On(kChest);
        b.Ball(chest, {0.155f, 0.165f, 0.18f}, main_);
        b.Ball(chest + Vector3{0, -0.04f, 0.04f}, {0.125f, 0.135f, 0.16f}, belly_);
        b.Tube(chest + Vector3{0, 0.05f, 0.08f}, head, 0.11f, 0.085f, 7, belly_, kHead);
        On(kHead);
        b.Ball(head + Vector3{0, 0.03f, 0.02f}, {0.115f, 0.11f, 0.12f}, belly_);
        b.Ball(head + Vector3{0, 0.06f, -0.015f}, {0.115f, 0.095f, 0.11f}, main_);
        b.Tube(head + Vector3{0, 0.015f, 0.11f}, head + Vector3{0, -0.04f, 0.22f}, 0.045f, 0.004f, 5, 0xFFF0B040);
        Eyes(head + Vector3{0, 0.045f, 0.105f}, 0.055f, 0.036f);
        for (int i = 0; i < 3; ++i)
            b.Tube(head + Vector3{0, 0.11f, -0.02f}, head + Vector3{0.06f * static_cast<float>(i - 1), 0.22f, -0.13f},
                   0.03f, 0.003f, 4, dark_);
        // Each wing is drawn in two parts, one on the upper and one on the lower arm bone, so it
        // can fold at the joint.
        for (const float side : {-1.0f, 1.0f}) {
            const int wing = side < 0 ? kLeftArm : kRightArm, leg = side < 0 ? kLeftUpLeg : kRightUpLeg;
            const Vector3 root = At(wing), joint = At(wing + 1), tip = At(wing + 2);
            Feathers(wing, root, joint, 0.3f, side);
            Feathers(wing + 1, joint, tip, 0.27f, side);
            // Shank and foot both hang on the upper leg bone, so turning the lower leg bones of a
            // bird shows nothing.
            On(leg);
            b.Tube(At(leg), At(leg) + Vector3{0, -0.14f, 0.02f}, 0.035f, 0.018f, 5, 0xFFF0B040);
            b.Box(At(leg) + Vector3{0, -0.15f, 0.05f}, {0.06f, 0.02f, 0.1f}, 0xFFF0B040);
        }
        On(kTail);
        for (int i = 0; i < 3; ++i)
            b.Tube(At(kTail), At(kTailEnd) + Vector3{0.09f * static_cast<float>(i - 1), 0, -0.12f}, 0.05f, 0.035f, 4,
                   i == 1 ? main_ : dark_);
    }
    // Part of a wing: an arm with three long feathers behind it.
    void Feathers(int bone, Vector3 from, Vector3 to, float length, float side) {
        On(bone);
        b.Tube(from, to, 0.05f, 0.035f, 5, main_);
        for (int i = 0; i < 3; ++i) {
            // The feathers sit at 0.2, 0.56 and 0.92 of the way, leaving room at both ends for
            // those of the next part.
            const Vector3 quill = from + (to - from) * (0.2f + 0.36f * static_cast<float>(i));
            const Vector3 end = quill + Vector3{0.1f * side, -0.02f, -length};
            const Vector3 aside = Vector3{0.075f, 0, 0};
            for (const float up : {-1.0f, 1.0f}) {  // thin, and seen from both sides
                const Vector3 a = quill - aside, c = quill + aside;
                // Two triangles make one blade, 0.15 wide at the arm and about 0.08 at its end.
                // For the other side the same corners go in reverse order.
                b.Triangle(up > 0 ? a : c, up > 0 ? c : a, end + aside * 0.5f, i % 2 ? dark_ : main_);
                b.Triangle(up > 0 ? a : end + aside * 0.5f, up > 0 ? end + aside * 0.5f : a, end - aside * 0.6f,
                           i % 2 ? dark_ : main_);
            }
        }
    }

    void Fish() {
        const Vector3 hips = At(kHips), chest = At(kChest), head = At(kHead), tail = At(kFishTail),
                      end = At(kFishTailEnd);
        // Only the height follows the table: 0.13 * 1.35 is about 0.18 for the carp and 0.13 * 0.6
        // about 0.08 for the eel. The width is the same for all.
        const float high = 0.13f * kind_.legs, wide = 0.075f;
        // One egg of the body on its own bone, so that the fish can bend. Half its length is 0.15
        // * neck and the bones are at most 0.2 * neck apart, so neighbours overlap at any length.
        const auto slice = [&](Vector3 middle, float size, std::uint32_t color, int bone) {
            On(bone);
            b.Ball(middle, {wide * size, high * size, 0.15f * kind_.neck}, color);
        };
        slice(tail, 0.62f, main_, kFishTail);
        slice(hips, 1, main_, kHips);
        slice(chest, 0.98f, main_, kChest);
        // The belly is a smaller egg set lower: it reaches 0.3 + 0.8 = 1.1 heights down, just past
        // the body's 1, and is hidden inside it further up.
        slice(hips + Vector3{0, -0.3f * high, 0}, 0.8f, belly_, kHips);
        slice(chest + Vector3{0, -0.3f * high, 0}, 0.78f, belly_, kChest);
        On(kHead);
        b.Ball(head, {wide * 0.95f, high * 0.85f, 0.12f * kind_.neck}, main_);
        b.Ball(head + Vector3{0, -0.25f * high, 0.1f * kind_.neck}, {wide * 0.6f, high * 0.3f, 0.035f}, dark_);
        // The eyes are on the sides and lie flat against the head, the iris a little further out
        // than the white.
        for (const float side : {-1.0f, 1.0f}) {
            b.Ball(head + Vector3{wide * 0.85f * side, 0.2f * high, 0.02f}, {0.014f, 0.03f, 0.03f}, kWhite);
            b.Ball(head + Vector3{wide * 0.98f * side, 0.2f * high, 0.025f}, {0.01f, 0.018f, 0.018f}, kInk, 0);
        }
        On(kFishTail);
        b.Tube(tail, end, high * 0.5f, high * 0.16f, 6, main_, kFishTailEnd);
        On(kFishTailEnd);
        for (const float up : {-1.0f, 1.0f})
            Fin(end + Vector3{0, 0, 0.03f}, end + Vector3{0, 1.3f * high * up, -0.15f}, end + Vector3{0, 0, -0.07f});
        On(kHips);
        // The back fin spans chest, hips and tail but moves with the hips alone.
        Fin(chest + Vector3{0, 0.85f * high, 0}, hips + Vector3{0, 1.75f * high, -0.03f},
            tail + Vector3{0, 0.5f * high, 0});
        On(kChest);
        for (const float side : {-1.0f, 1.0f})
            Fin(chest + Vector3{wide * 0.8f * side, -0.2f * high, 0.05f},
                chest + Vector3{0.16f * side, -0.6f * high, -0.1f},
                chest + Vector3{wide * 0.8f * side, -0.45f * high, -0.04f});
        // Four tufts from the tail to the chest, in fixed colours that a tint doesn't change. The
        // bone is still the chest from the fins above.
        if (kind_.features & kLeaf)
            for (int i = 0; i < 4; ++i)
                b.Ball(Lerp(tail, chest, static_cast<float>(i) / 3) + Vector3{0, 0.95f * high, 0},
                       {0.05f, 0.045f, 0.07f}, i % 2 ? 0xFF6E9E4A : 0xFF9CC068, 0);
        if (kind_.features & kFlame) {  // it carries a light
            On(kHead);
            const Vector3 light = head + Vector3{0, 2.2f * high, 0.2f};
            b.Tube(head + Vector3{0, 0.7f * high, 0.02f}, light, 0.012f, 0.008f, 5, dark_);
            b.Ball(light, {0.04f, 0.04f, 0.04f}, 0x60FFE070);
        }
    }
    void Fin(Vector3 from, Vector3 tip, Vector3 to) {  // thin, and seen from both sides
        b.Triangle(from, tip, to, dark_);
        b.Triangle(from, to, tip, dark_);
    }

    // Refers to a row of the table, which outlives the Modeller; a temporary Kind must not be
    // passed in.
    const Kind& kind_;
    std::vector<Vector3> at_;
    std::uint32_t main_, belly_, dark_;
    // Collects the shapes, and remembers bone, stretch, unevenness and scale between calls.
    ShapeBuilder b;
};

}  // namespace

Build BuildOf(int type, int category) {
    // The type decides first; for a giant the category says nothing about the build.
    return type >= 700 ? Build::Giant : KindOf(category).build;
}

// Must be given the same type and category as the mesh, whose shapes refer to these bones by
// index. Giants aren't scaled here.
Skeleton BonesOf(int type, int category) {
    const Kind& kind = KindOf(category);
    switch (BuildOf(type, category)) {
        case Build::Giant:
            return People::BonesOf(kGiant);
        case Build::Blob:
            return BlobBones().Scaled(kind.size);
        case Build::Crab:
            return CrabBones().Scaled(kind.size);
        case Build::Bird:
            return BirdBones().Scaled(kind.size);
        case Build::Fish:
            return FishBones(kind).Scaled(kind.size);
        default:
            return BeastBones(kind).Scaled(kind.size);
    }
}

Shared<Mesh> Make(int type, int category, int variation) {
    // The same limit as in BuildOf. Should the two differ, a giant's skeleton would reach the
    // Modeller. This gives the body alone; the other parts are asked for by number.
    if (type >= 700)
        return MakeGiantPart(category, 0);
    // Each further round of the table adds one to the variation: category 14 with variation 1
    // gives 1, category 1 with variation 3 gives 2. Variations 0 and 1 both mean the plain
    // colours.
    const int shift = (category - 1) / static_cast<int>(std::size(kKinds)) + std::max(variation - 1, 0);
    return Modeller(KindOf(category), shift).Make(BonesOf(type, category));
}

// Part 0 is trunk and legs, 1 the head, 2 and 3 the left and right arm, and any other number the
// crystals. Each is laid out on the whole skeleton, so the parts fit together when they share a
// pose.
Shared<Mesh> MakeGiantPart(int category, int part) {
    constexpr std::uint32_t kStones[] = {0xFF8A8890, 0xFF9A8468, 0xFF6E8090},
                            kHearts[] = {0x50FFA030, 0x5060E0FF, 0x50D060FF};
    const std::uint32_t stone = kStones[static_cast<unsigned>(category) % 3],
                        heart = kHearts[static_cast<unsigned>(category) % 3];
    const std::uint32_t moss = 0xFF6E9A4E, dark = ShapeBuilder::Mix(stone, kInk, 0.3f);
    // Any type from 700 up would give the same bones.
    const std::vector<Vector3> at = BonesOf(705, category).Places();
    const auto place = [&](int bone) { return at[static_cast<std::size_t>(bone)]; };
    ShapeBuilder b;
    b.unevenness = 0.08f;
    // Also sets the builder's bone, which then holds for shapes drawn directly after it.
    const auto rock = [&](int bone, Vector3 middle, Vector3 radii, std::uint32_t color) {
        b.bone = static_cast<std::uint8_t>(bone);
        b.Ball(middle, radii, color, 1, 0.28f);
    };
    const Vector3 chest = place(People::kChest), hips = place(People::kHips), head = place(People::kHead);
    if (part == 0) {
        rock(People::kHips, hips, {0.62f, 0.5f, 0.5f}, dark);
        rock(People::kChest, chest + Vector3{0, 0.15f, 0}, {0.98f, 0.72f, 0.68f}, stone);
        rock(People::kChest, chest + Vector3{0, 0.62f, -0.1f}, {0.75f, 0.22f, 0.5f}, moss);
        // Goes with the chest because the rock before it set that bone. It reaches 0.58 + 0.16 =
        // 0.74 forward, past the chest rock's 0.68, so it shows.
        b.Ball(chest + Vector3{0, 0.1f, 0.58f}, {0.26f, 0.3f, 0.16f}, heart);
        for (const int thigh : {int{People::kLeftUpLeg}, int{People::kRightUpLeg}}) {
            // Relies on People's bones having knee and foot right after the thigh, as the arms
            // below do with elbow and hand.
            const Vector3 hip = place(thigh), knee = place(thigh + 1), foot = place(thigh + 2);
            rock(thigh, (hip + knee) / 2, {0.3f, 0.48f, 0.32f}, stone);
            rock(thigh + 1, (knee + foot) / 2, {0.33f, 0.42f, 0.35f}, dark);
            b.bone = static_cast<std::uint8_t>(thigh + 2);
            // Set by height above the ground rather than by the foot bone: the middle at 0.14 is
            // half of 0.28, so the sole rests at 0.
            b.Box({foot.x, 0.14f, foot.z + 0.12f}, {0.62f, 0.28f, 0.85f}, stone, 0.8f);
        }
    } else if (part == 1) {
        rock(People::kHead, head + Vector3{0, 0.3f, 0.1f}, {0.42f, 0.4f, 0.42f}, stone);
        rock(People::kHead, head + Vector3{0, 0.08f, 0.26f}, {0.36f, 0.2f, 0.3f}, dark);
        rock(People::kHead, head + Vector3{0, 0.62f, 0}, {0.34f, 0.14f, 0.34f}, moss);
        b.stretch = {0, 0.15f};
        for (const float side : {-1.0f, 1.0f})
            b.Ball(head + Vector3{0.17f * side, 0.32f, 0.46f}, {0.09f, 0.07f, 0.06f}, heart, 0);
        b.stretch = {};
    } else if (part == 2 || part == 3) {
        const int arm = part == 2 ? People::kLeftArm : People::kRightArm;
        const Vector3 shoulder = place(arm), elbow = place(arm + 1), hand = place(arm + 2);
        rock(arm, shoulder + Vector3{0, 0.05f, 0}, {0.42f, 0.4f, 0.42f}, stone);
        rock(arm, (shoulder + elbow) / 2, {0.25f, 0.4f, 0.26f}, dark);
        rock(arm + 1, (elbow + hand) / 2, {0.32f, 0.42f, 0.34f}, stone);
        rock(arm + 2, hand + Vector3{0, -0.16f, 0.05f}, {0.4f, 0.36f, 0.4f}, dark);
    } else {
        for (int i = 0; i < 5; ++i) {  // crystals on its back
            // Runs from -2 to 2. The middle crystal is the tallest, with tips at 1.5, then 1.28
            // and 1.06 towards the sides, and they fan out since the tips are 0.42 apart but the
            // roots 0.26.
            const float aside = static_cast<float>(i - 2);
            b.bone = People::kChest;
            b.Tube(chest + Vector3{0.26f * aside, 0.3f, -0.45f},
                   chest + Vector3{0.42f * aside, 1.5f - 0.22f * std::abs(aside), -0.95f}, 0.17f, 0.02f, 5, heart);
        }
    }
    return b.Make(at);
}

}  // namespace Creatures
