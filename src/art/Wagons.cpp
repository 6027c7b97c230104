#include "Wagons.h"

#include <algorithm>
#include <cmath>

#include "engine/ShapeBuilder.h"

namespace Wagons {

namespace {

enum Bone : std::uint8_t { kRoot, kHips, kChest, kNeck, kHead, kEye, kFrontWheels, kBackWheels, kTail, kFirstLeg };

constexpr std::uint32_t kLeather = 0xFF5A4030, kWood = 0xFF9A6E48, kDarkWood = 0xFF6A4A34, kIron = 0xFF4A4E58,
                        kGold = 0xFFD8B048, kFur = 0xFFB08A62, kDarkFur = 0xFF7E5C40, kCream = 0xFFEADCC0;

// Parts are mounted at the front, in the back and at the sides: above or below, left or right.
constexpr const char* kMounts[] = {"X_F_Weapon_U_F", "X_F_Weapon_U_L", "X_F_Weapon_U_R", "X_F_Weapon_D_L",
                                   "X_F_Weapon_D_R", "X_S_Weapon_U_L", "X_S_Weapon_U_R", "X_S_Weapon_D_L",
                                   "X_S_Weapon_D_R", "X_B_Weapon_U_L", "X_B_Weapon_U_R", "X_B_Weapon_D_L",
                                   "X_B_Weapon_D_R"};

Vector3 MountPlace(std::string_view name) {
    const float side = name.back() == 'L' ? -1 : name.back() == 'R' ? 1 : 0;
    const bool isUp = name[11] == 'U';
    switch (name[2]) {
        case 'F':
            return {0.75f * side, isUp ? (side != 0 ? 1.85f : 2.42f) : 0.35f, isUp ? 0.7f : 1.35f};
        case 'B':
            return {0.75f * side, isUp ? 1.85f : 0.35f, isUp ? -1.35f : -1.95f};
        default:
            return {1.32f * side, isUp ? 1.3f : 0.3f, -0.3f};
    }
}

class Carpenter {
public:
    ShapeBuilder b;
    const std::vector<Vector3> at = Bones().Places();
    Shared<Mesh> Make() { return b.Make(at); }

    void Wheel(int axle, float side, float radius) {
        b.bone = static_cast<std::uint8_t>(axle);
        const Vector3 hub{1.12f * side, at[static_cast<std::size_t>(axle)].y, at[static_cast<std::size_t>(axle)].z};
        const Vector3 out{side, 0, 0};
        constexpr int kSpokes = 8;
        for (int i = 0; i < kSpokes; ++i) {
            const auto rim = [&](int at) {
                const float angle = static_cast<float>(at) * 2 * Maths::kPi / kSpokes;
                return hub + Vector3{0, std::cos(angle), std::sin(angle)} * radius;
            };
            b.Tube(rim(i), rim(i + 1), 0.07f, 0.07f, 5, kLeather);
            if (i % 2 == 0)
                b.Tube(hub, rim(i), 0.05f, 0.035f, 4, kWood);
            else
                b.Tube(hub, rim(i), 0.035f, 0.025f, 4, kDarkWood);
        }
        b.Tube(hub - out * 0.08f, hub + out * 0.14f, 0.14f, 0.1f, 7, kIron);
    }

    void Beast() {
        const Vector3 head = at[kHead];
        b.unevenness = 0.06f;
        b.bone = kChest;
        b.Ball({0, 1.35f, 2.1f}, {0.72f, 0.68f, 1.0f}, kFur, 2, 0.08f);
        b.Ball({0, 1.62f, 2.5f}, {0.66f, 0.55f, 0.62f}, kDarkFur, 1, 0.2f);
        for (int i = 0; i < 5; ++i)  // a fringe of long hair
            for (const float side : {-1.0f, 1.0f}) {
                const float along = 0.33f * static_cast<float>(i - 2), z = 2.1f + along;
                const float x = 0.72f * std::sqrt(1 - along * along) - 0.12f;  // out of the side that bends
                b.Tube({x * side, 1.3f, z}, {(x + 0.06f) * side, 0.72f, z}, 0.17f, 0.02f, 4, i % 2 ? kFur : kDarkFur);
            }
        b.Box({0, 2.0f, 1.9f}, {1.1f, 0.14f, 0.9f}, 0xFFB0483C, 0.85f);  // a blanket, and its border
        b.Box({0, 1.95f, 1.9f}, {1.24f, 0.08f, 1.02f}, kGold, 0.95f);
        b.Tube({0, 1.6f, 2.7f}, head, 0.42f, 0.34f, 8, kDarkFur, kHead);
        b.bone = kHead;
        b.Ball(head + Vector3{0, 0.05f, 0.12f}, {0.42f, 0.42f, 0.46f}, kFur, 2, 0.05f);
        b.Ball(head + Vector3{0, -0.12f, 0.5f}, {0.3f, 0.24f, 0.25f}, kCream);
        b.Ball(head + Vector3{0, 0.38f, 0.05f}, {0.34f, 0.17f, 0.32f}, kDarkFur, 1, 0.3f);
        for (const float side : {-1.0f, 1.0f}) {
            b.Ball(head + Vector3{0.1f * side, -0.04f, 0.73f}, {0.04f, 0.03f, 0.03f}, kLeather, 0);
            b.Ball(head + Vector3{0.5f * side, 0.08f, 0}, {0.2f, 0.08f, 0.1f}, kDarkFur, 0);
            const Vector3 curve = head + Vector3{0.66f * side, 0.42f, 0.1f};
            b.Tube(head + Vector3{0.3f * side, 0.26f, 0}, curve, 0.1f, 0.075f, 6, kCream);
            b.Tube(curve, curve + Vector3{0.02f * side, 0.34f, 0.2f}, 0.075f, 0.01f, 6, kCream);
        }
        for (int leg = 0; leg < 4; ++leg) {
            const int thigh = kFirstLeg + leg * 3;
            const Vector3 hip = at[static_cast<std::size_t>(thigh)], knee = at[static_cast<std::size_t>(thigh + 1)];
            const Vector3 foot = at[static_cast<std::size_t>(thigh + 2)];
            b.Hull({{{foot.x, 0.02f, foot.z + 0.03f}, 0.2f, 0.23f, kLeather, thigh + 2},
                    {{foot.x, 0.16f, foot.z}, 0.16f, 0.17f, kDarkFur, thigh + 1},
                    {knee, 0.19f, 0.21f, kFur, thigh + 1},
                    {hip, 0.26f, 0.32f, kFur, thigh}},
                   7);
        }
        b.bone = kTail;
        b.Tube(at[kTail], at[kTail] + Vector3{0, -0.45f, -0.16f}, 0.06f, 0.035f, 5, kDarkFur);
        b.Ball(at[kTail] + Vector3{0, -0.5f, -0.17f}, {0.09f, 0.14f, 0.09f}, kDarkFur, 0);
    }

    void Windows(float x, float y, std::initializer_list<float> places) {
        for (const float side : {-1.0f, 1.0f})
            for (const float z : places) {
                b.Box({x * side, y, z}, {0.08f, 0.58f, 0.56f}, kDarkWood);
                b.Box({(x + 0.02f) * side, y, z}, {0.08f, 0.42f, 0.4f}, 0x70F0B860);
            }
    }
};

}  // namespace

Skeleton Bones() {
    std::vector<Skeleton::Bone> bones{{"Root", -1, {}},
                                      {"Hips", kRoot, {0, 1.2f, -1.2f}},
                                      {"ES_chest", kHips, {0, 0.3f, 3.1f}},
                                      {"Neck", kChest, {0, 0.25f, 0.85f}},
                                      {"Head", kNeck, {0, 0.3f, 0.45f}},
                                      {"Eye_A1", kHead, {0, 0.12f, 0.5f}},
                                      {"F_Wheels", kHips, {0, -0.6f, 1.05f}},
                                      {"B_Wheels", kHips, {0, -0.45f, -1.05f}},
                                      {"Tail", kChest, {0, 0.2f, -0.95f}}};
    for (const char* foot : {"L_F_Foot", "R_F_Foot", "L_B_Foot", "R_B_Foot"}) {
        const float side = foot[0] == 'L' ? -1 : 1;
        const int thigh = static_cast<int>(bones.size());
        static constexpr const char* kLegs[] = {"L_F_UpLeg", "L_F_Leg", "R_F_UpLeg", "R_F_Leg",
                                                "L_B_UpLeg", "L_B_Leg", "R_B_UpLeg", "R_B_Leg"};
        const int leg = (thigh - kFirstLeg) / 3 * 2;
        bones.push_back({kLegs[leg], kChest, {0.4f * side, -0.5f, foot[2] == 'F' ? 0.62f : -0.5f}});
        bones.push_back({kLegs[leg + 1], thigh, {0, -0.45f, 0}});
        bones.push_back({foot, thigh + 1, {0, -0.47f, 0}});
    }
    // What a part is mounted on is found by its whole name, or by how that begins.
    for (const char* side : {"X_F_Weapon", "X_B_Weapon", "X_S_Weapon"})
        bones.push_back({side, kHips, MountPlace(std::string(side) + (side[2] == 'F' ? "_U_F" : "_U_R"))});
    for (const char* mount : kMounts)
        bones.push_back({mount, kHips, MountPlace(mount)});
    return {std::move(bones)};
}

Shared<Mesh> MakeBase() {
    Carpenter c;
    c.b.bone = kHips;
    c.b.Box({0, 0.95f, -1.2f}, {1.7f, 0.22f, 3.3f}, kDarkWood);
    c.b.Box({0, 1.14f, -1.2f}, {2.1f, 0.2f, 3.6f}, kWood, 1.03f);
    c.b.Box({0, 1.3f, 0.5f}, {1.3f, 0.36f, 0.4f}, 0xFF8A4A3A);  // the driver's seat
    c.b.Box({0, 1.62f, 0.34f}, {1.3f, 0.5f, 0.1f}, 0xFF8A4A3A);
    for (const float side : {-1.0f, 1.0f}) {
        c.b.bone = kHips;
        c.b.Tube({0.75f * side, 0.95f, 0.4f}, {0.86f * side, 1.2f, 2.6f}, 0.06f, 0.05f, 5, kWood, kChest);
        c.Wheel(kFrontWheels, side, 0.52f);
        c.Wheel(kBackWheels, side, 0.68f);
    }
    c.Beast();
    return c.Make();
}

Shared<Mesh> MakeHouse(int id) {
    struct Style {
        std::uint32_t wall, roof, trim;
        int shape;  // 0: canvas over hoops, 1: a cottage, 2: a tower
    };
    constexpr Style kStyles[] = {{0xFFB08050, 0xFF4A7A8E, kGold, 1},
                                 {0xFF9C6B42, 0xFFEADFC4, 0xFFB0483C, 0},
                                 {0xFFA87448, 0xFF5E8A56, 0xFFE8DCC0, 0},
                                 {0xFF94887A, 0xFF8A4A5E, kGold, 2}};
    const Style& style = kStyles[static_cast<unsigned>(std::max(id, 2) - 2) % 4];
    Carpenter c;
    ShapeBuilder& b = c.b;
    b.bone = kHips;
    const float wall = style.shape == 0 ? 0.75f : 1.35f, top = 1.24f + wall;
    b.Box({0, 1.24f + wall / 2, -1.35f}, {1.95f, wall, 2.9f}, style.wall, 1.08f);
    for (const float x : {-1.0f, 1.0f})
        for (const float z : {-2.78f, 0.08f})
            b.Box({x, 1.24f + wall / 2, z}, {0.14f, wall + 0.04f, 0.14f}, kDarkWood);
    b.Box({0, top, -1.35f}, {2.2f, 0.12f, 3.15f}, kDarkWood);
    if (style.shape == 0) {
        c.Windows(1.0f, 1.62f, {-1.9f, -0.8f});
    } else {
        c.Windows(1.0f, 1.95f, {-2.1f, -1.35f, -0.6f});
        b.Box({0.55f, top + 0.85f, -2.2f}, {0.34f, 1.0f, 0.34f}, 0xFF8A8078);
        b.Box({0.55f, top + 1.38f, -2.2f}, {0.44f, 0.12f, 0.44f}, 0xFF6A625C);
    }
    if (style.shape == 2)
        b.Box({0, top + 1.1f, -0.9f}, {1.2f, 1.4f, 1.2f}, style.wall);
    b.Box({0, 1.75f, 0.13f}, {0.55f, 0.95f, 0.08f}, 0xFF7A4030);  // the door
    b.Ball({0.18f, 1.72f, 0.19f}, {0.04f, 0.04f, 0.03f}, kGold, 0);
    for (const float side : {-1.0f, 1.0f}) {  // lanterns beside it
        b.Tube({0.8f * side, top - 0.1f, 0.1f}, {0.8f * side, top - 0.1f, 0.42f}, 0.03f, 0.03f, 4, kIron);
        b.Box({0.8f * side, top - 0.32f, 0.4f}, {0.18f, 0.26f, 0.18f}, 0x20FFC070);
        b.Tube({0.8f * side, top - 0.2f, 0.4f}, {0.8f * side, top - 0.06f, 0.4f}, 0.15f, 0.02f, 4, kIron);
    }
    b.Tube({-0.7f, top, -2.7f}, {-0.7f, top + 1.9f, -2.7f}, 0.04f, 0.03f, 5, kLeather);
    b.Ball({0.8f, 1.5f, -2.98f}, {0.22f, 0.28f, 0.2f}, kWood, 1);  // a barrel on the way

    // A cover has materials of its own for the roof and for what adorns it.
    constexpr int kHoops = 5;
    const auto hoopAt = [](int number) { return -2.75f + 0.7f * static_cast<float>(number); };
    b.NextMaterial();
    if (style.shape == 0)
        for (int i = 0; i < kHoops; ++i)
            b.Tube({0, top, hoopAt(i)}, {0, top, hoopAt(i + 1)}, 1.06f, 1.06f, 12,
                   i % 2 ? style.roof : ShapeBuilder::Mix(style.roof, 0xFFFFFFFF, 0.25f));
    else
        b.Roof({0, top + 0.52f, -1.35f}, {2.6f, 0.95f, 3.5f}, style.roof);
    if (style.shape == 2)
        b.Tube({0, top + 1.8f, -0.9f}, {0, top + 2.7f, -0.9f}, 0.95f, 0.02f, 4, style.roof);
    b.NextMaterial();
    if (style.shape == 0)
        for (int i = 0; i < kHoops; ++i)
            b.Tube({0, top, hoopAt(i) - 0.04f}, {0, top, hoopAt(i) + 0.04f}, 1.1f, 1.1f, 12, style.trim);
    else
        b.Box({0, top + 0.98f, -1.35f}, {0.14f, 0.12f, 3.6f}, style.trim);
    b.Box({-0.7f, top + 1.62f, -3.05f}, {0.03f, 0.42f, 0.7f}, style.trim, 0.9f);  // the flag
    return c.Make();
}

Shared<Mesh> MakeEyes() {
    Carpenter c;
    c.b.bone = kHead;
    const Vector3 head = c.at[kHead];
    for (const float side : {-1.0f, 1.0f}) {
        c.b.stretch = {0, 0.1f};
        c.b.Ball(head + Vector3{0.22f * side, 0.12f, 0.5f}, {0.1f, 0.13f, 0.07f}, 0xFFFFFFFF);
        c.b.Ball(head + Vector3{0.21f * side, 0.11f, 0.55f}, {0.065f, 0.095f, 0.035f}, 0xFF3A2A24, 0);
        c.b.stretch = {};
    }
    c.b.stretch = {1, 5};
    c.b.Box(head + Vector3{0, -0.24f, 0.7f}, {0.26f, 0.025f, 0.06f}, kLeather);
    return c.Make();
}

Skeleton PartBones() {
    return {{{"Root", -1, {}}, {"Hips", 0, {0, 0.25f, 0}}, {"Barrel", 1, {0, 0.2f, 0}}}};
}

Shared<Mesh> MakePart(int id) {
    ShapeBuilder b;
    b.bone = 1;
    if (id % 3 == 0) {  // plates
        for (int i = 0; i < 3; ++i) {
            b.Box({0, 0.25f + 0.27f * static_cast<float>(i), 0.05f}, {0.95f, 0.25f, 0.1f}, i % 2 ? kDarkWood : kWood);
            for (const float x : {-0.38f, 0.38f})
                b.Ball({x, 0.25f + 0.27f * static_cast<float>(i), 0.11f}, {0.04f, 0.04f, 0.03f}, kIron, 0);
        }
        return b.Make(PartBones().Places());
    }
    b.Box({0, 0.12f, 0}, {0.55f, 0.24f, 0.6f}, kWood, 0.8f);
    b.Tube({-0.24f, 0.42f, 0}, {0.24f, 0.42f, 0}, 0.06f, 0.06f, 6, kGold);
    b.bone = 2;
    if (id % 3 == 1) {
        b.Tube({0, 0.45f, -0.4f}, {0, 0.48f, 0.75f}, 0.2f, 0.14f, 9, kIron);
        b.Tube({0, 0.48f, 0.7f}, {0, 0.48f, 0.85f}, 0.18f, 0.18f, 9, kGold);
        b.Ball({0, 0.45f, -0.46f}, {0.09f, 0.09f, 0.09f}, kGold);
    } else {
        b.Tube({0, 0.46f, -0.35f}, {0, 0.46f, 1}, 0.035f, 0.03f, 5, kWood);
        b.Tube({0, 0.46f, 0.95f}, {0, 0.46f, 1.25f}, 0.09f, 0.005f, 4, 0xFFD8DCE4);
        for (const float side : {-1.0f, 1.0f})
            b.Tube({0, 0.46f, 0.5f}, {0.55f * side, 0.46f, 0.2f}, 0.045f, 0.02f, 5, kIron);
        b.Box({0, 0.4f, 0.1f}, {0.12f, 0.08f, 0.7f}, kDarkWood);
    }
    return b.Make(PartBones().Places());
}

}  // namespace Wagons
