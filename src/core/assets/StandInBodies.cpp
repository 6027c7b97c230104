/*
 * Builds simple skinned meshes for people, beasts, wagons, held things and tools out of tubes,
 * balls and boxes. Each builder fills a ShapeBuilder of its own and sets b.bone before the shapes
 * that are to follow that bone. As a rule it then gives Make the bone positions that PlacesOf
 * works out from the tables below. Shapes are placed in the space of the whole body, with y up and
 * z forward, so a change to a table needs the same change in the shapes. Colours and variants come
 * from `looks` by shifts, divisions and remainders, with nothing kept between calls.
 */
#include "StandInBodies.h"

#include <algorithm>
#include <string>

#include "engine/ShapeBuilder.h"

namespace StandInBodies {

namespace {

// The order of the rows matters twice: a parent has to stand above its children for PlacesOf, and
// PersonBone repeats the positions as numbers. A row put in the middle would hang later shapes on
// the wrong bones. kBeastBones keeps the same order, so PersonBone serves both tables.
constexpr Bone kPersonBones[] = {{"Hips", "Root", {0, 0.9f, 0}},
                                 {"ES_chest", "Hips", {0, 0.3f, 0}},
                                 {"Neck", "ES_chest", {0, 0.2f, 0}},
                                 {"Head", "Neck", {0, 0.1f, 0}},
                                 {"Eye_A1", "Head", {0, 0.1f, 0.1f}},
                                 {"LeftArm", "ES_chest", {-0.2f, 0.12f, 0}},
                                 {"LeftHand", "LeftArm", {-0.12f, -0.45f, 0.05f}},
                                 {"RightArm", "ES_chest", {0.2f, 0.12f, 0}},
                                 {"RightHand", "RightArm", {0.12f, -0.45f, 0.05f}},
                                 {"LeftUpLeg", "Hips", {-0.1f, -0.05f, 0}},
                                 {"LeftLeg", "LeftUpLeg", {-0.02f, -0.4f, 0.01f}},
                                 {"LeftToeBase", "LeftLeg", {-0.01f, -0.4f, 0.1f}},
                                 {"RightUpLeg", "Hips", {0.1f, -0.05f, 0}},
                                 {"RightLeg", "RightUpLeg", {0.02f, -0.4f, 0.01f}},
                                 {"RightToeBase", "RightLeg", {0.01f, -0.4f, 0.1f}}};
// Its front legs are its arms, so that it moves as people do.
constexpr Bone kBeastBones[] = {
    {"Hips", "Root", {0, 0.75f, -0.45f}},           {"ES_chest", "Hips", {0, 0.05f, 0.85f}},
    {"Neck", "ES_chest", {0, 0.15f, 0.2f}},         {"Head", "Neck", {0, 0.15f, 0.15f}},
    {"Eye_A1", "Head", {0, 0.05f, 0.2f}},           {"LeftArm", "ES_chest", {-0.24f, -0.1f, 0}},
    {"LeftHand", "LeftArm", {0, -0.62f, 0.05f}},    {"RightArm", "ES_chest", {0.24f, -0.1f, 0}},
    {"RightHand", "RightArm", {0, -0.62f, 0.05f}},  {"LeftUpLeg", "Hips", {-0.22f, -0.05f, 0}},
    {"LeftLeg", "LeftUpLeg", {0, -0.35f, 0}},       {"LeftToeBase", "LeftLeg", {0, -0.3f, 0.05f}},
    {"RightUpLeg", "Hips", {0.22f, -0.05f, 0}},     {"RightLeg", "RightUpLeg", {0, -0.35f, 0}},
    {"RightToeBase", "RightLeg", {0, -0.3f, 0.05f}}};
constexpr Bone kWagonBones[] = {{"Hips", "Root", {0, 2, 0}},
                                {"ES_chest", "Hips", {0, 1, 0}},
                                {"Head", "ES_chest", {0, 1, 2}},
                                {"L_F_Foot", "Hips", {-1.3f, -1.25f, 1.7f}},
                                {"R_F_Foot", "Hips", {1.3f, -1.25f, 1.7f}},
                                {"L_B_Foot", "Hips", {-1.3f, -1.25f, -1.9f}},
                                {"R_B_Foot", "Hips", {1.3f, -1.25f, -1.9f}},
                                {"X_F_Weapon", "Hips", {0, 0.35f, 2.2f}},
                                {"X_B_Weapon", "Hips", {0, 0.35f, -2.9f}},
                                {"X_S_Weapon", "Hips", {1.4f, 0.35f, 0}}};
// Barrel has a bone of its own so that it can turn apart from the base; its pivot is at a height
// of 0.4 + 0.2 = 0.6.
constexpr Bone kToolBones[] = {{"Hips", "Root", {0, 0.4f, 0}}, {"Barrel", "Hips", {0, 0.2f, 0}}};

// Their numbers, as a mesh counts them.
enum PersonBone : std::uint8_t {
    // Number 0 is the root, which the tables leave out, so each number is one more than the bone's
    // index in the table: RightHand has index 8 and number 9.
    kHips = 1,
    kChest = 2,
    kHead = 4,
    kLeftArm = 6,
    kRightArm = 8,
    kRightHand = 9,
    kLeftUpLeg = 10,
    kRightUpLeg = 13
};

// Turns places relative to the parent into places in the body, with the root first. The result has
// one entry more than `bones`, and its indices are the bone numbers that the shapes use.
std::vector<Vector3> PlacesOf(Bones bones) {
    std::vector<Vector3> places{{}};
    for (const Bone& bone : bones) {
        // "Root" is in no table, so the search for it ends at bones.end() and the bone is measured
        // from the origin. A misspelt parent would end up there too.
        const auto parent = std::find_if(
            bones.begin(), bones.end(), [&](const Bone& other) { return std::string_view(other.name) == bone.parent; });
        // The + 1 skips the root's entry. For a person's Head: 0.9 for Hips, 1.2 for ES_chest, 1.4
        // for Neck, then 1.5. The parent's entry must already be in the list when it is read here.
        places.push_back(bone.place + (parent == bones.end()
                                           ? Vector3()
                                           : places[static_cast<std::size_t>(parent - bones.begin()) + 1]));
    }
    return places;
}

// One of a list: `kind` tells apart what is chosen for the same looks.
template <class T, std::size_t count>
const T& Pick(const T (&list)[count], std::size_t looks, std::size_t kind) {
    // Each kind starts five bits further up, so that skin and hair don't simply follow the cloth.
    // With looks 100, kind 0 gives 100 % 7 = 2 among the cloths, and kind 1 gives (100 >> 5) % 4 =
    // 3 among the skins. Numbers below 32 therefore all get the first skin.
    return list[(looks >> kind * 5) % count];
}

constexpr std::uint32_t kLeather = 0xFF5A4030, kWood = 0xFF8A6444, kIron = 0xFF4A4E58, kSteel = 0xFFD8DCE4,
                        kGold = 0xFFC8A850;
constexpr std::uint32_t kInk = 0xFF2A2430;
constexpr std::uint32_t kSkins[] = {0xFFF0C8A0, 0xFFE0B088, 0xFFC08A60, 0xFF8E6044};
constexpr std::uint32_t kCloths[] = {0xFF3E6FA8, 0xFFA8443C, 0xFF4E8A56, 0xFF8A5AA0,
                                     0xFFC08A3A, 0xFF5A6478, 0xFF3A8A8C};
constexpr std::uint32_t kHairs[] = {0xFF5A3A24, 0xFFD8B060, 0xFF3A3440, 0xFF9A4A2A, 0xFFB8B8C4};

void AddClothes(ShapeBuilder& b, std::size_t looks, std::uint32_t skin) {
    const std::uint32_t cloth = Pick(kCloths, looks, 0), dark = ShapeBuilder::Mix(cloth, 0xFF201C28, 0.45f);
    b.bone = kHips;
    // Odd looks get a wide hem, like a skirt, and even ones a narrow one.
    b.Tube({0, 0.62f, 0}, {0, 1, 0}, looks % 2 ? 0.3f : 0.24f, 0.17f, 8, cloth);
    b.Tube({0, 0.97f, 0}, {0, 1.03f, 0}, 0.18f, 0.18f, 8, kLeather);
    b.bone = kChest;
    b.Tube({0, 1, 0}, {0, 1.36f, 0}, 0.17f, 0.2f, 8, cloth);
    b.Ball({0, 1.36f, 0}, {0.23f, 0.1f, 0.15f}, dark);
    // Dividing by the seven cloths first makes the cape independent of the colour: looks 0 to 6
    // wear one in every colour, 7 to 20 don't, 21 to 27 do again.
    if (looks / 7 % 3 == 0)  // a cape
        b.Box({0, 0.95f, -0.22f}, {0.36f, 0.85f, 0.04f}, ShapeBuilder::Mix(cloth, 0xFFFFFFFF, 0.25f), 0.7f);
    // Limbs are written once for the right and mirrored by the sign of x; -1 is the left, as in
    // the bone table.
    for (const float side : {-1.0f, 1.0f}) {
        b.bone = side < 0 ? kLeftArm : kRightArm;
        b.Tube({0.2f * side, 1.34f, 0}, {0.27f * side, 1.08f, 0.02f}, 0.085f, 0.075f, 6, cloth);
        b.Tube({0.27f * side, 1.1f, 0.02f}, {0.31f * side, 0.9f, 0.05f}, 0.06f, 0.055f, 6, skin);
        // The hand sits exactly where the table puts the hand's bone, 0.9 + 0.3 + 0.12 - 0.45 =
        // 0.87 high, but it belongs to the arm's bone and moves with that.
        b.Ball({0.32f * side, 0.87f, 0.05f}, {0.07f, 0.08f, 0.07f}, skin, 0);
        // The lower leg follows the upper one in the table on both sides, 10 and 11, 13 and 14, so
        // adding one is enough.
        const std::uint8_t thigh = side < 0 ? kLeftUpLeg : kRightUpLeg, shin = static_cast<std::uint8_t>(thigh + 1);
        b.bone = thigh;
        b.Tube({0.1f * side, 0.86f, 0}, {0.12f * side, 0.44f, 0.01f}, 0.105f, 0.085f, 6, 0xFF6E5F50, shin);
        b.bone = shin;
        // Starts at 0.46, a little above the thigh's end at 0.44, so that no gap shows at the
        // knee.
        b.Tube({0.12f * side, 0.46f, 0.01f}, {0.13f * side, 0.02f, 0.02f}, 0.09f, 0.08f, 6, kLeather);
        b.Box({0.13f * side, 0.05f, 0.09f}, {0.14f, 0.1f, 0.26f}, kLeather, 0.8f);
    }
}

void AddFace(ShapeBuilder& b, std::uint32_t skin) {
    b.bone = kHead;
    b.Tube({0, 1.38f, 0}, {0, 1.5f, 0}, 0.07f, 0.07f, 6, skin);
    b.Ball({0, 1.68f, 0}, {0.2f, 0.22f, 0.2f}, skin);
    // The first number follows the order of kFaceShapes: 0 for the eyes, 1 for the mouth below.
    // Whoever reorders those names has to change it here as well.
    b.stretch = {0, 0.15f};
    for (const float x : {-0.075f, 0.075f})
        b.Box({x, 1.67f, 0.185f}, {0.045f, 0.075f, 0.03f}, kInk);
    b.stretch = {1, 5};
    b.Box({0, 1.565f, 0.172f}, {0.07f, 0.012f, 0.03f}, 0xFF8A4440);
    // The setting stays with the builder, so it is cleared here; otherwise the hair that Person
    // adds next would take on the mouth's.
    b.stretch = {};
}

void AddHair(ShapeBuilder& b, std::size_t looks, std::uint32_t color) {
    b.bone = kHead;
    b.Ball({0, 1.75f, -0.035f}, {0.225f, 0.2f, 0.22f}, color, 1, 0.14f);
    // Four styles against seven cloths: the two repeat together only after 28 numbers, so
    // neighbours with the same clothes still differ in their hair.
    switch (looks % 4) {
        case 0:  // short
            break;
        case 1:  // a plait
            b.Tube({0, 1.8f, -0.2f}, {0, 1.35f, -0.3f}, 0.1f, 0.03f, 6, color);
            break;
        case 2:  // to the shoulders
            b.Box({0, 1.58f, -0.14f}, {0.38f, 0.36f, 0.16f}, color, 1.1f);
            break;
        default:  // a bun
            b.Ball({0, 1.95f, -0.12f}, {0.1f, 0.1f, 0.1f}, color, 0);
    }
}

void AddEyes(ShapeBuilder& b, Vector3 middle, float apart, float size) {
    for (const float side : {-1.0f, 1.0f}) {
        const Vector3 eye = middle + Vector3{apart * side, 0, 0};
        b.Ball(eye, Vector3{0.8f, 1, 0.5f} * size, 0xFFFFFFFF);
        // The pupil is set forward by 0.4 of the size to stand out of the white: its front reaches
        // 0.4 + 0.25 = 0.65, the white's only 0.5.
        b.Ball(eye + Vector3{0, -0.1f, 0.4f} * size, Vector3{0.4f, 0.6f, 0.25f} * size, kInk, 0);
    }
}

void AddBlob(ShapeBuilder& b, std::uint32_t color) {
    // The whole blob hangs on the hips, so movements of legs, arms or head leave it still and only
    // those of the hips and the root show.
    b.bone = kHips;
    b.Ball({0, 0.5f, 0}, {0.62f, 0.55f, 0.62f}, color, 2, 0.03f);
    AddEyes(b, {0, 0.62f, 0.53f}, 0.2f, 0.14f);
    for (const float side : {-1.0f, 1.0f})
        b.Tube({0.26f * side, 0.95f, 0}, {0.36f * side, 1.25f, -0.05f}, 0.1f, 0.01f, 6, 0xFFF0E8D0);
}

void AddBeast(ShapeBuilder& b, std::uint32_t color, bool hasHorns) {
    const std::uint32_t dark = ShapeBuilder::Mix(color, kInk, 0.35f);
    b.bone = kHips;
    // The trunk runs from the hips to the chest and is given both bones, since the front and the
    // back of a beast turn apart.
    b.Tube({0, 0.78f, -0.6f}, {0, 0.85f, 0.5f}, 0.27f, 0.34f, 8, color, kChest);
    b.Tube({0, 0.9f, -0.6f}, {0, 1.25f, -0.95f}, 0.07f, 0.02f, 5, dark);
    b.bone = kChest;
    b.Ball({0, 0.88f, 0.45f}, {0.36f, 0.36f, 0.34f}, dark, 1, 0.1f);
    b.bone = kHead;
    b.Ball({0, 1.15f, 0.8f}, {0.22f, 0.22f, 0.26f}, color);
    b.Box({0, 1.08f, 1.05f}, {0.2f, 0.16f, 0.22f}, dark, 0.8f);
    AddEyes(b, {0, 1.22f, 0.98f}, 0.11f, 0.06f);
    for (const float side : {-1.0f, 1.0f}) {
        const Vector3 top{0.12f * side, 1.32f, 0.74f};
        b.bone = kHead;
        // The same cone serves as a pale horn that leans forward or as a dark ear that leans back.
        b.Tube(top, top + Vector3{0.08f * side, 0.24f, hasHorns ? 0.14f : -0.06f}, 0.07f, 0.01f, 5,
               hasHorns ? 0xFFF0E8D0 : dark);
        b.bone = side < 0 ? kLeftArm : kRightArm;
        b.Tube({0.24f * side, 0.8f, 0.4f}, {0.24f * side, 0.04f, 0.42f}, 0.13f, 0.08f, 6, color);
        const std::uint8_t thigh = side < 0 ? kLeftUpLeg : kRightUpLeg;
        b.bone = thigh;
        b.Tube({0.22f * side, 0.78f, -0.45f}, {0.22f * side, 0.34f, -0.45f}, 0.15f, 0.09f, 6, color, thigh + 1);
        b.bone = static_cast<std::uint8_t>(thigh + 1);
        b.Tube({0.22f * side, 0.36f, -0.45f}, {0.22f * side, 0.04f, -0.43f}, 0.09f, 0.08f, 6, dark);
    }
}

}  // namespace

// These are only views of the arrays above, which live as long as the program. The extern
// declaration in the header is what makes them visible elsewhere, as a const at this level would
// otherwise stay private to its file.
const Bones kPerson = kPersonBones, kBeast = kBeastBones, kWagon = kWagonBones, kTool = kToolBones;

Shared<Mesh> Person(std::size_t looks, int parts) {
    ShapeBuilder b;
    b.unevenness = 0.03f;
    // Somebody put together from separate meshes gets the first skin for each of them, whatever
    // the `looks` of each part.
    const std::uint32_t skin = parts == kWholePerson ? Pick(kSkins, looks, 1) : kSkins[0];  // or hands and face differ
    if (parts & kClothes)
        AddClothes(b, looks, skin);
    if (parts & kFace)
        AddFace(b, skin);
    if (parts & kHair)
        AddHair(b, looks, parts == kHair ? 0xFFFFFFFF : Pick(kHairs, looks, 2));
    // Even a single part gets all the bones of a person, so that clothes, face and hair made apart
    // fit the same skeleton.
    return b.Make(PlacesOf(kPerson));
}

Shared<Mesh> Monster(std::size_t looks) {
    constexpr std::uint32_t kFurs[] = {0xFF5AB0C0, 0xFFC86A8A, 0xFF8A7A5A, 0xFF7A8AB8, 0xFFB87A3A, 0xFF6A9A5A};
    ShapeBuilder b;
    b.unevenness = 0.04f;
    const std::uint32_t color = Pick(kFurs, looks, 0);
    // One number in three is a blob: looks 0 to 6 are blobs, 7 to 13 beasts with horns, 14 to 20
    // beasts with ears. Both kinds use the beast's bones.
    looks / 7 % 3 == 0 ? AddBlob(b, color) : AddBeast(b, color, looks / 7 % 3 == 1);
    return b.Make(PlacesOf(kBeast));
}

Shared<Mesh> HeldThing(std::size_t looks, Held where) {
    ShapeBuilder b;
    // The shield is placed straight in the space of the body, just outside the left hand at x =
    // -0.32, so it needs no shift.
    if (where == Held::LeftArm) {  // a shield
        b.bone = kLeftArm;
        b.Ball({-0.4f, 0.98f, 0.05f}, {0.05f, 0.3f, 0.26f}, Pick(kCloths, looks, 0));
        b.Ball({-0.44f, 0.98f, 0.05f}, {0.04f, 0.08f, 0.08f}, kGold, 0);
        return b.Make(PlacesOf(kPerson));
    }
    b.bone = kRightHand;
    // The things below are drawn around the grip at the origin. For a hand they are moved to where
    // its bone is; for a socket they stay at the origin and Make gets no bones.
    if (where == Held::RightHand)
        b.shift = PlacesOf(kPerson)[kRightHand];
    // Nearly one metre long, so the factors below read as metres from the grip, and negative ones
    // lie behind the hand. The blade, 0.8 long around 0.55, runs from 0.15 to 0.95.
    const Vector3 far{0, -0.06f, 1};
    switch (looks % 3) {
        case 0:  // a sword
            b.Tube(far * -0.1f, far * 0.15f, 0.02f, 0.02f, 4, kLeather);
            b.Box(far * 0.16f, {0.2f, 0.05f, 0.04f}, kGold);
            b.Box(far * 0.55f, {0.055f, 0.02f, 0.8f}, kSteel);
            break;
        case 1:  // a staff
            b.Tube(far * -0.5f, far * 0.9f, 0.025f, 0.03f, 6, kWood);
            // The mask takes off the colour's own top byte before 0x90 is put in: 0xFF3E6FA8
            // becomes 0x903E6FA8. Without it the 0xFF would win.
            b.Ball(far * 0.95f, Vector3::One() * 0.09f, 0x90000000 | (Pick(kCloths, looks, 1) & 0xFFFFFF));
            break;
        default:  // a hammer
            b.Tube(far * -0.15f, far * 0.65f, 0.025f, 0.025f, 6, kWood);
            b.Box(far * 0.65f, {0.14f, 0.34f, 0.16f}, kIron);
    }
    return b.Make(where == Held::RightHand ? PlacesOf(kPerson) : std::vector<Vector3>());
}

Shared<Mesh> Undercarriage() {
    ShapeBuilder b;
    b.bone = kHips;
    b.Box({0, 1.35f, 0}, {2.3f, 0.5f, 5.2f}, 0xFF6A4B35, 1.05f);
    b.Box({0, 1.8f, 2.2f}, {1.9f, 0.5f, 0.9f}, 0xFF7A5236);
    const std::vector<Vector3> places = PlacesOf(kWagon);
    for (const std::uint8_t wheel : {4, 5, 6, 7}) {
        b.bone = wheel;
        // `out` points away from the wagon on either side, so the same offsets put tyre, disc and
        // hub cap in the right order on the left and on the right.
        const Vector3 hub = places[wheel], out{hub.x < 0 ? -1.0f : 1.0f, 0, 0};
        b.Tube(hub - out * 0.1f, hub + out * 0.15f, 0.8f, 0.8f, 12, kLeather);
        b.Tube(hub + out * 0.1f, hub + out * 0.2f, 0.6f, 0.6f, 12, kWood);
        b.Tube(hub + out * 0.1f, hub + out * 0.3f, 0.16f, 0.14f, 6, kIron);
        // A bar across the disc, reaching just beyond its face at 0.2; a plain round wheel would
        // not show that it turns.
        b.Box(hub + out * 0.21f, {0.03f, 1.1f, 0.12f}, kLeather);
    }
    return b.Make(places);
}

Shared<Mesh> WagonHouse(std::size_t looks) {
    const std::uint32_t cloth = Pick(kCloths, looks, 0);
    ShapeBuilder b;
    b.bone = kHips;
    b.Box({0, 2.1f, -0.4f}, {2.5f, 1.2f, 3.9f}, 0xFF9C6B42, 1.05f);
    // The round roof is centred on the top edge of the walls at 2.7, so its lower half is hidden
    // between them and its top comes to 4.05, where the mast begins.
    b.Tube({0, 2.7f, -2.5f}, {0, 2.7f, 1.7f}, 1.35f, 1.35f, 10, 0xFFE4D8BC);
    for (const float z : {-2.45f, 1.5f})
        b.Tube({0, 2.7f, z}, {0, 2.7f, z + 0.15f}, 1.42f, 1.42f, 10, cloth);
    b.Tube({0, 4, -1.5f}, {0, 5.6f, -1.5f}, 0.05f, 0.04f, 6, kLeather);
    b.Box({0.5f, 5.2f, -1.5f}, {1, 0.6f, 0.03f}, cloth);
    return b.Make(PlacesOf(kWagon));
}

Shared<Mesh> WagonEyes() {
    ShapeBuilder b;
    // On the same bones as Undercarriage and WagonHouse, so the three meshes fit together on one
    // wagon.
    b.bone = kHips;
    for (const float x : {-0.7f, 0.7f}) {
        b.Box({x, 2.2f, 2.55f}, {0.3f, 0.36f, 0.3f}, kIron);
        b.Ball({x, 2.2f, 2.7f}, {0.12f, 0.14f, 0.06f}, 0x20FFC070);
    }
    return b.Make(PlacesOf(kWagon));
}

Shared<Mesh> Tool(std::size_t looks) {
    ShapeBuilder b;
    b.bone = 1;
    b.Box({0, 0.2f, 0}, {0.6f, 0.4f, 0.7f}, Pick(kCloths, looks, 0), 0.7f);
    b.bone = 2;
    b.Tube({0, 0.6f, -0.4f}, {0, 0.65f, 1.1f}, 0.22f, 0.17f, 8, kIron);
    b.Tube({0, 0.65f, 1.05f}, {0, 0.65f, 1.2f}, 0.21f, 0.21f, 8, kGold);
    return b.Make(PlacesOf(kTool));
}

}  // namespace StandInBodies
