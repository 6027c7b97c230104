#include "People.h"

#include <array>
#include <cmath>
#include <iterator>
#include <map>

namespace People {

namespace {

constexpr std::uint32_t kLeather = 0xFF5A4030, kInk = 0xFF2A2430, kWhite = 0xFFFFFFFF, kGold = 0xFFD8B048;

std::uint32_t Darker(std::uint32_t color, float part = 0.3f) {
    return ShapeBuilder::Mix(color, 0xFF201C28, part);
}
std::uint32_t Lighter(std::uint32_t color, float part = 0.3f) {
    return ShapeBuilder::Mix(color, kWhite, part);
}

// ---- The cast

struct Member {
    int type, category;
    Look look;
};

const Member kCast[] = {
    // The traveller, as a man and as a woman: face, hair and hats are parts of their own.
    {1,
     0,
     {1, 1, 1, 1, 1, 0xFFF0C8A0, 0xFF5A3A24, 0xFF3E6FA8, Hair::Short, Outfit::Tunic, 0xFF3E7EA0, 0xFFD8CCB0, 0xFF8A5A34,
      Hat::None, kCapeOn}},
    {2,
     0,
     {0.98f, 0.96f, 0.9f, 1, 1, 0xFFF0C8A0, 0xFF5A3A24, 0xFF3E6FA8, Hair::Long, Outfit::Tunic, 0xFFB0566A, 0xFFE4D8C4,
      0xFF7A4A3A, Hat::None, kNeckScarf | kWoman}},
    // Heroes: a man with a blade, a healer, an ork behind his door, an elf in her hood, a dwarf from the river, a
    // trickster out of thin air.
    {101,
     2,
     {1.03f, 1, 1, 1, 1, 0xFFF0C09A, 0xFFA4512E, 0xFF4A7A3A, Hair::Tousled, Outfit::Coat, 0xFF9E4A34, 0xFFE8D8B8,
      0xFF4A3426, Hat::None, kNeckScarf, Face::Merry}},
    {101,
     3,
     {1, 0.97f, 0.9f, 1, 1, 0xFFF6D2B4, 0xFFE8C878, 0xFF5A8AC8, Hair::Long, Outfit::Robe, 0xFFF0EAD8, 0xFFD8B050,
      0xFFC89A3A, Hat::Veil, kWoman}},
    {101,
     4,
     {0.86f, 1.12f, 1.5f, 1.06f, 1.06f, 0xFF86A062, 0xFF3A2E28, 0xFFC88A2A, Hair::None, Outfit::Armour, 0xFF7A4A2E,
      0xFF7E848E, kGold, Hat::Horns, kShoulders | kTusks | kBeard}},
    {101,
     5,
     {1.08f, 1.02f, 0.88f, 0.98f, 1, 0xFFB8845E, 0xFF2E2A36, 0xFF8A5AB8, Hair::Short, Outfit::Coat, 0xFF4E6A58,
      0xFF2E3A38, 0xFFA8B878, Hat::Hood, kQuiver | kCapeOn | kWoman | kEars, Face::Calm}},
    {101,
     6,
     {0.76f, 0.92f, 1.18f, 1.1f, 1, 0xFFE8B088, 0xFF3E8AA8, 0xFF2E6A9A, Hair::Braids, Outfit::Robe, 0xFF3A6EA8,
      0xFFA8D8E0, 0xFFE87868, Hat::Wreath, kWoman, Face::Merry}},
    {101,
     7,
     {1.13f, 1, 0.82f, 0.98f, 1, 0xFFC4B4DC, 0xFF5A4478, 0xFFF0C040, Hair::Wisps, Outfit::Coat, 0xFF5A3E78, 0xFFE0B040,
      0xFF2A2438, Hat::Feather, kCase, Face::Elfin}},
    // Out of the lottery: who reads the stars, who lights the lamps, who blows glass.
    {101,
     8,
     {1.06f, 1, 0.86f, 1, 1, 0xFFF6D2B4, 0xFFB8C4EC, 0xFF6A7AE0, Hair::Long, Outfit::Robe, 0xFF2C3A80, 0xFFC8D2F4,
      kGold, Hat::Wreath, kCapeOn | kWoman, Face::Calm}},
    {101,
     9,
     {0.8f, 1, 1.3f, 1.1f, 1, 0xFFE0A880, 0xFFC8C4BC, 0xFF5A6478, Hair::Short, Outfit::Coat, 0xFF8A5A22, 0xFFF0C860,
      0xFF3A3028, Hat::Captain, kBeard | kNeckScarf}},
    {101,
     10,
     {0.84f, 0.94f, 1.06f, 1.08f, 1, 0xFFF2C4A0, 0xFFE8682A, 0xFF2E9A8A, Hair::Curls, Outfit::Apron, 0xFF2E8A88,
      0xFFF4E8D0, 0xFFD04A3A, Hat::Scarf, kWoman, Face::Merry}},
    // Another one out of thin air, who calls himself a legend.
    {101,
     11,
     {0.96f, 1, 1, 1.06f, 1, 0xFFA8D8C8, 0xFFF4ECD8, 0xFFE86848, Hair::Curls, Outfit::Tunic, 0xFFD87830, 0xFF2E5A6A,
      kGold, Hat::None, kNeckScarf | kCapeOn, Face::Elfin}},
    // The people of the field: harbour master, smith, innkeeper, guard.
    {401,
     1,
     {0.97f, 1, 1.2f, 1, 1, 0xFFE0A880, 0xFFC4C0BC, 0xFF4A6A8A, Hair::Bun, Outfit::Coat, 0xFF2E4468, 0xFFE8E4D8, kGold,
      Hat::Captain, kWoman, Face::Calm}},
    {401,
     2,
     {1, 1.08f, 1.38f, 0.98f, 1.02f, 0xFFC88E62, 0xFF5A3A24, 0xFF4A3426, Hair::None, Outfit::Apron, 0xFF6E4A30,
      0xFF4A5058, 0xFF8A8C94, Hat::None, kBeard}},
    {401,
     3,
     {0.93f, 0.97f, 1.25f, 1.03f, 1, 0xFFF2C4A0, 0xFF7E4A2C, 0xFF4A8A5A, Hair::Braids, Outfit::Dress, 0xFFD8962E,
      0xFFF8F4EC, 0xFF8A3A2E, Hat::Scarf, kWoman, Face::Merry}},
    {401,
     4,
     {1.03f, 1.02f, 1.1f, 1, 1, 0xFFD8A27A, 0xFF4A3A2C, 0xFF3E6FA8, Hair::Short, Outfit::Armour, 0xFFB03A3A, 0xFF98A0AC,
      kGold, Hat::Helmet, kShoulders}},
    // A travelling salesman, with all that he has.
    {401,
     5,
     {0.94f, 1.02f, 1.34f, 1.04f, 1, 0xFFE8B490, 0xFF8A5A2E, 0xFF4A3426, Hair::Tousled, Outfit::Coat, 0xFF3E7A5A,
      0xFFE0C060, 0xFF7A3A2E, Hat::Feather, kCase | kNeckScarf | kBeard, Face::Merry}},
    // A hunter of great beasts.
    {401,
     6,
     {1.04f, 1, 0.92f, 1, 1, 0xFFD8A27A, 0xFF8A4A26, 0xFF4E8A56, Hair::Plait, Outfit::Tunic, 0xFF4E6A3A, 0xFFD8C8A0,
      0xFF5A3E28, Hat::Feather, kQuiver | kCapeOn | kWoman}},
    // She makes lanterns of paper.
    {401,
     7,
     {0.94f, 0.98f, 1.08f, 1.05f, 1, 0xFFE8B490, 0xFF3A2A34, 0xFF6A4A3A, Hair::Bun, Outfit::Dress, 0xFFC85A80,
      0xFFF8E4D0, 0xFFE8A040, Hat::None, kWoman, Face::Merry}},
    // The people of the river market: who sells fish, who rows, who comes down from the mountains with all she has.
    {401,
     8,
     {0.95f, 1, 1.32f, 1.04f, 1, 0xFFF0B898, 0xFFB8583A, 0xFF3E7EA0, Hair::Bun, Outfit::Apron, 0xFF2E6A8A, 0xFFF4ECDC,
      0xFFD8584A, Hat::Scarf, kWoman, Face::Merry}},
    {401,
     9,
     {1.02f, 1, 1.08f, 0.98f, 1, 0xFFC08A60, 0xFFD8D4CC, 0xFF4A6A8A, Hair::Short, Outfit::Coat, 0xFFD8A030, 0xFF3A4A5A,
      0xFF5A4030, Hat::Hood, kBeard | kNeckScarf, Face::Calm}},
    {401,
     10,
     {0.97f, 1, 1, 1.02f, 1, 0xFFE0A880, 0xFF3A2E28, 0xFF6E8A4A, Hair::Braids, Outfit::Tunic, 0xFF8A443C, 0xFFE8D8B8,
      0xFF6E9A4A, Hat::Feather, kCase | kCapeOn | kWoman, Face::Merry}},
    // Who steers the last ferry, and has been out there for a while.
    {401,
     11,
     {1, 0.99f, 0.94f, 1, 1, 0xFFE8DCE4, 0xFFE4ECF4, 0xFF4A8AB8, Hair::Long, Outfit::Coat, 0xFF7A9CC0, 0xFFF0F4F8,
      0xFF4A6A8A, Hat::Captain, kNeckScarf | kWoman, Face::Calm}},
    // The innkeeper's grandmother, of whom she tells.
    {401,
     15,
     {0.84f, 0.9f, 1.2f, 1.06f, 0.95f, 0xFFF0D0B8, 0xFFE8E6E0, 0xFF4A8A5A, Hair::Bun, Outfit::Dress, 0xFF6A5A70,
      0xFFE8E0D0, 0xFF8A3A2E, Hat::None, kNeckScarf | kWoman, Face::Calm}},
    // Three sisters at their stalls: fruit, bread, and what is eaten by the light of lanterns.
    {401,
     12,
     {0.92f, 1.01f, 1.28f, 1.05f, 1, 0xFFD8A27A, 0xFF6A3A22, 0xFF4A7A3A, Hair::Plait, Outfit::Apron, 0xFF4E8A56,
      0xFFF8ECD0, 0xFFE0523A, Hat::Scarf, kNeckScarf | kWoman, Face::Merry}},
    {401,
     13,
     {0.96f, 1.01f, 1.36f, 1.03f, 1, 0xFFE8B490, 0xFFE0B060, 0xFF4A6A8A, Hair::Bun, Outfit::Apron, 0xFFA8683A,
      0xFFF8F4EC, 0xFF8A5A34, Hat::None, kWoman, Face::Merry}},
    {401,
     14,
     {0.9f, 0.99f, 1.06f, 1.05f, 1, 0xFFC88E62, 0xFF2E2A30, 0xFF6A4A3A, Hair::Curls, Outfit::Dress, 0xFF7A4E9A,
      0xFFF0C860, 0xFFE8A040, Hat::Wreath, kWoman, Face::Calm}},
    // Three who sing below lamps, by their voices: high, middle and low.
    {401,
     16,
     {0.82f, 0.94f, 0.96f, 1.08f, 1, 0xFFF2C4A0, 0xFFF0C870, 0xFF3A2A34, Hair::Curls, Outfit::Dress, 0xFF6A3A7A,
      0xFFF4D8E8, 0xFFD060A0, Hat::Mask, kNeckScarf | kWoman}},
    {401,
     17,
     {1.1f, 1, 0.86f, 1, 1, 0xFFB8845E, 0xFF3A2E38, 0xFF3A2A34, Hair::Tousled, Outfit::Coat, 0xFF3E4A7E, 0xFFF0E4D0,
      0xFFD060A0, Hat::Mask, kCapeOn}},
    {401,
     18,
     {0.92f, 1.06f, 1.42f, 1.02f, 1, 0xFFE0A880, 0xFF9A4A2A, 0xFF3A2A34, Hair::Short, Outfit::Tunic, 0xFF2E6A64,
      0xFFE8D8B8, 0xFFD060A0, Hat::Mask, kCapeOn | kNeckScarf}},
    // Who stands by the ways: in the foxes' hollow, on the isle and in its grove, on both banks of the market, on the
    // ridge and by its springs.
    {401,
     19,
     {0.96f, 1, 1.12f, 1.04f, 1, 0xFFF0C09A, 0xFF9A5A34, 0xFF6E8A4A, Hair::Curls, Outfit::Coat, 0xFF5E7A3E, 0xFFE8D8B8,
      0xFFC8642E, Hat::None, kNeckScarf | kWoman, Face::Merry}},
    {401,
     20,
     {1.14f, 1, 0.84f, 1, 1, 0xFFC08A60, 0xFF2E2A30, 0xFF6A4A3A, Hair::Tousled, Outfit::Tunic, 0xFFE0A030, 0xFF5A3E78,
      0xFF4A3426, Hat::None, kNeckScarf, Face::Merry}},
    {401,
     21,
     {0.94f, 0.98f, 1, 1.03f, 1, 0xFFF6D2B4, 0xFFD8CCB8, 0xFF5A8A7A, Hair::Long, Outfit::Apron, 0xFF7AA468, 0xFFF8E4E8,
      0xFFE88AA8, Hat::Wreath, kWoman, Face::Calm}},
    {401,
     22,
     {0.86f, 1.02f, 1.4f, 1.06f, 1, 0xFFE8B490, 0xFFD8A050, 0xFF3E6FA8, Hair::Tousled, Outfit::Coat, 0xFFC0483A,
      0xFFF4E8D0, kGold, Hat::Feather, 0, Face::Merry}},
    {401,
     23,
     {0.9f, 1, 1.42f, 1.02f, 1, 0xFFD8A27A, 0xFFE0DCD4, 0xFF4A6A8A, Hair::Bun, Outfit::Apron, 0xFF6A5A8A, 0xFFF0E8D8,
      0xFF8A8C94, Hat::None, kNeckScarf | kWoman, Face::Calm}},
    {401,
     24,
     {1.08f, 1, 1, 0.98f, 1, 0xFFE0A880, 0xFFB8683A, 0xFF4E8A56, Hair::Short, Outfit::Tunic, 0xFF3E5A4A, 0xFFC8B890,
      0xFF5A4030, Hat::Hood, kBeard | kCapeOn | kQuiver, Face::Calm}},
    {401,
     25,
     {0.92f, 0.98f, 1.22f, 1.04f, 1, 0xFF8E6044, 0xFF2E2428, 0xFF6A4A3A, Hair::Bun, Outfit::Robe, 0xFF6ABAC0,
      0xFFF8F4EC, 0xFFF0C860, Hat::None, kWoman, Face::Merry}},
    // Brothers, at doors that take them for one.
    {401,
     26,
     {1, 1.02f, 1.16f, 1, 1, 0xFFE8B490, 0xFF4A3426, 0xFF4A7A3A, Hair::Short, Outfit::Armour, 0xFF3E6FA8, 0xFF8A929E,
      kGold, Hat::Helmet, kShoulders | kBeard}},
    {401,
     27,
     {1.14f, 1, 0.94f, 0.98f, 1, 0xFFE8B490, 0xFFB8683A, 0xFF4A7A3A, Hair::Short, Outfit::Armour, 0xFF4E8A56,
      0xFF8A929E, kGold, Hat::Helmet, kShoulders | kBeard, Face::Merry}},
    {401,
     28,
     {0.84f, 1.04f, 1.42f, 1.04f, 1, 0xFFE8B490, 0xFFD8D4CC, 0xFF4A7A3A, Hair::Short, Outfit::Armour, 0xFFC08A3A,
      0xFF8A929E, kGold, Hat::Helmet, kShoulders | kBeard, Face::Calm}},
};

template <class T, std::size_t count>
T Pick(const T (&list)[count], int looks, int kind) {
    return list[static_cast<std::size_t>(looks >> kind * 3) % count];
}

// Whoever isn't of the cast is put together from its code.
Look Invented(int type, int category) {
    constexpr std::uint32_t kSkins[] = {0xFFF0C8A0, 0xFFE0B088, 0xFFC08A60, 0xFF8E6044, 0xFFF6D2B4};
    constexpr std::uint32_t kHairs[] = {0xFF5A3A24, 0xFFD8B060, 0xFF3A3440, 0xFF9A4A2A, 0xFFB8B8C4, 0xFF7A5A3A};
    constexpr std::uint32_t kCloths[] = {0xFF3E6FA8, 0xFFA8443C, 0xFF4E8A56, 0xFF8A5AA0,
                                         0xFFC08A3A, 0xFF5A6478, 0xFF3A8A8C};
    constexpr Hair kStyles[] = {Hair::Short, Hair::Plait, Hair::Tousled, Hair::Long,
                                Hair::Bun,   Hair::Curls, Hair::Tail};
    constexpr Outfit kOutfits[] = {Outfit::Tunic, Outfit::Coat, Outfit::Dress, Outfit::Robe, Outfit::Apron};
    constexpr Hat kHats[] = {Hat::None, Hat::Scarf, Hat::None, Hat::Feather,
                             Hat::None, Hat::Hood,  Hat::None, Hat::Wreath};
    constexpr int kExtras[] = {0, kNeckScarf, kCapeOn, kCase, kBeard};
    const int looks = (category * 7919 + type * 104729) & 0x3FFFFFFF;
    Look look{.skin = Pick(kSkins, looks, 0),
              .hairColor = Pick(kHairs, looks, 1),
              .eyes = Pick(kCloths, looks, 4),
              .hair = Pick(kStyles, looks, 2),
              .outfit = Pick(kOutfits, looks, 3),
              .cloth = Pick(kCloths, looks, 5),
              .second = Lighter(Pick(kCloths, looks, 2), 0.7f),
              .trim = kLeather,
              .hat = Pick(kHats, looks, 4),
              .extras = Pick(kExtras, looks, 6)};
    look.legs = 0.9f + 0.06f * static_cast<float>(looks % 4);
    look.width = 0.86f + 0.11f * static_cast<float>(looks / 5 % 5);
    if (look.outfit == Outfit::Dress || look.outfit == Outfit::Robe || look.hair == Hair::Plait)
        look.extras = (look.extras & ~kBeard) | kWoman;
    look.face = static_cast<Face>(looks / 3 % 3);
    return look;
}

// ---- From foot to head

class Tailor {
public:
    explicit Tailor(const Look& look) : look(look), bones_(BonesOf(look)) {
        b.scale = look.size;
        b.unevenness = 0.03f;
        for (const Vector3 place : bones_.Places())
            at.push_back(place / look.size);
        top = at[kHead] + Vector3{0, 0.155f, 0} * look.head;
    }
    Shared<Mesh> Make() { return b.Make(bones_.Places()); }

    void Clothes() {
        Torso();
        for (const int side : {-1, 1}) {
            Arm(side);
            Leg(side);
        }
        Skirts();
        Extras();
    }
    void Head() {
        const Features& face = Own();
        b.bone = kNeck;
        b.Tube(at[kNeck] - Vector3{0, 0.06f, 0}, at[kHead] + Vector3{0, 0.05f, 0}, isWoman ? 0.045f : 0.056f,
               isWoman ? 0.043f : 0.054f, 6, look.skin);
        b.bone = kHead;
        const std::uint32_t skin = (look.skin & 0xFFFFFF) | 0xF6000000;  // also seen in the shade of a hat
        OnHead({}, {isWoman ? 0.146f : 0.154f, 0.168f, 0.155f}, skin);
        for (const float side : {-1.0f, 1.0f}) {
            if (face.isMerry)
                for (const Vector2 spot : {Vector2{0.052f, -0.062f}, {0.07f, -0.07f}, {0.084f, -0.058f}})
                    Painted({spot.x * side, spot.y}, 0.0055f, 0.0055f, Darker(look.skin, 0.35f), 4);
            else if (isWoman)
                Painted({0.086f * side, -0.06f}, 0.02f, 0.012f, ShapeBuilder::Mix(skin, 0xFFF08878, 0.35f), 8);
        }
        for (const float side : {-1.0f, 1.0f}) {
            // The dark rim is seen above the eye alone, as lashes are, and all that is left of a shut one.
            OfEye({0.06f * side, -0.005f}, 0, 0.034f * face.wide, 0.043f * face.high, kInk);
            OfEye({0.06f * side, -0.012f}, 0.0015f, 0.031f * face.wide, 0.039f * face.high, kWhite);
            OfEye({0.057f * side, -0.012f}, 0.0045f, 0.014f, 0.022f * face.high, kInk, 6);
            OfEye({0.057f * side + 0.009f, 0.004f}, 0.006f, 0.008f, 0.009f, kWhite, 4);
            b.stretch = {0, 0.12f, 0.023f - kShut};
            if (isWoman)
                Rod({0.084f * side, 0.014f * face.high, 0.128f}, {0.106f * side, 0.032f, 0.109f}, 0.007f, 0.001f, kInk);
            b.stretch = {};
            if (look.extras & kEars)
                Rod({0.14f * side, -0.01f, 0}, {0.25f * side, 0.08f, -0.05f}, 0.03f, 0.003f, look.skin);
            else
                OnHead({0.15f * side, -0.012f, -0.005f}, {0.02f, 0.036f, 0.026f}, look.skin, 0);
            if (look.extras & kTusks)
                Rod({0.04f * side, -0.1f, 0.13f}, {0.047f * side, -0.045f, 0.155f}, 0.014f, 0.002f, 0xFFF0E8D0);
        }
        if (look.extras & kBeard)
            OnHead({0, -0.145f, 0.05f}, {0.12f, 0.1f, 0.1f}, look.hairColor, 1, 0.16f);
        Mouth(face);
        const float nose = isWoman ? 0.8f : face.nose;
        Plate({0, -0.04f, 0.145f}, {0.026f * nose, 0.03f * nose, 0.024f + 0.024f * nose}, Darker(look.skin, 0.08f),
              0.6f);
        if (look.extras & kBeard)
            for (const float side : {-1.0f, 1.0f})
                Rod(OnFace({0.004f * side, -0.066f}), OnFace({0.056f * side, -0.078f}), 0.012f, 0.005f, look.hairColor);
    }
    void Eyes(std::uint32_t color) {
        b.bone = kHead;
        for (const float side : {-1.0f, 1.0f})
            OfEye({0.058f * side, -0.012f}, 0.003f, 0.0255f * Own().wide, 0.0345f * Own().high, color);
    }
    // High, and lower outside than in the middle: nobody is angry. Who is sad lifts their inner ends.
    void Eyebrows(std::uint32_t color) {
        b.stretch = {kSad, 1, -0.026f * look.head, 0.42f};
        const Features& face = Own();
        const float thick = isWoman ? 0.0065f : 0.0095f, high = 0.039f + 0.012f * face.high;
        for (const float side : {-1.0f, 1.0f}) {
            const Vector3 middle = OnFace({0.066f * side, high + 0.007f}, 0.004f);
            Rod(OnFace({0.036f * side, high - 0.004f * face.slant}), middle, thick * 0.8f, thick, color);
            Rod(middle, OnFace({0.1f * side, high - 0.01f + 0.014f * face.slant}, 0.003f), thick, thick * 0.4f, color);
        }
        b.stretch = {};
    }
    void HairOf(Hair style, std::uint32_t color);
    void HatOf(Hat hat);

    const Look& look;
    ShapeBuilder b;
    std::vector<Vector3> at;
    Vector3 top;  // the middle of the head

private:
    // ---- On the head, seen from its middle
    static constexpr float kShut = -0.012f;       // how high a shut eye is
    static constexpr int kTalking = 1, kSad = 2;  // blend shapes, beside that of the eyes
    struct Features {
        float wide, high;    // the eyes
        float slant;         // of the eyebrows: 1 rises to the outside
        float mouth, smile;  // half its width, and how high its corners are
        float nose;
        bool isMerry;  // with freckles, and he shows his teeth
    };
    const Features& Own() const {
        static constexpr Features kFaces[] = {{1, 1, 0, 0.036f, 0.013f, 1, false},
                                              {1.06f, 1.08f, 0.2f, 0.044f, 0.02f, 0.9f, true},
                                              {1.04f, 0.66f, -0.2f, 0.034f, 0.008f, 1.4f, false},
                                              {1.1f, 0.86f, 1.5f, 0.036f, 0.012f, 0.8f, false}};
        return kFaces[static_cast<std::size_t>(look.face)];
    }
    // Painted on the curve of the face, in bands from lip to lip; the lower one goes down to speak.
    void Mouth(const Features& face) {
        constexpr int kColumns = 8;
        constexpr std::uint32_t kDeep = 0xFF4A1820, kTongue = 0xFFA03C44, kTeeth = 0xFFF8F0E8;
        const std::uint32_t lips = isWoman ? 0xFFC0504C : ShapeBuilder::Mix(look.skin, 0xFF7A2A2A, 0.7f);
        const std::uint32_t bands[] = {lips, kTeeth, kDeep, kTongue, lips};
        using Column = std::array<Vector3, std::size(bands) + 1>;
        const auto column = [&](int number, float open, float corners) {
            const float x = static_cast<float>(number) * 2 / kColumns - 1, bulge = 1 - x * x * std::abs(x);
            const float lip = (isWoman ? 0.005f : 0.0035f) * (0.25f + 0.75f * bulge), gap = open * bulge;
            const float above = -0.098f + corners * x * x + 0.25f * gap, below = above - gap;
            const float teeth = std::min(gap * std::min(0.1f + 40 * gap, 0.65f), 0.009f);
            const float heights[] = {above + lip, above, above - teeth, below + 0.25f * gap, below, below - lip};
            Column points;
            for (std::size_t i = 0; i < points.size(); ++i)
                points[i] = top + OnFace({x * face.mouth * (1 - 4 * open), heights[i]}, 0.003f) * look.head;
            return points;
        };
        constexpr float kShutLips = 0.001f, kOpen = 0.036f;
        const auto smile = [&](float gap) { return face.smile * (1 - 20 * gap); };
        const float usual = face.isMerry ? 0.014f : kShutLips;
        std::vector<Column> shut, open, sad;
        for (int i = 0; i <= kColumns; ++i) {
            shut.push_back(column(i, usual, smile(usual)));
            open.push_back(column(i, kOpen, smile(kOpen)));
            sad.push_back(column(i, kShutLips, -0.016f));
        }
        for (std::size_t i = 0; i < kColumns; ++i)
            for (std::size_t k = 0; k < std::size(bands); ++k) {
                const auto upper = [&](const std::vector<Column>& to) {
                    return ShapeBuilder::Places{to[i][k], to[i + 1][k + 1], to[i + 1][k]};
                };
                const auto lower = [&](const std::vector<Column>& to) {
                    return ShapeBuilder::Places{to[i][k], to[i][k + 1], to[i + 1][k + 1]};
                };
                b.PulledTriangle(upper(shut), {kTalking, upper(open)}, {kSad, upper(sad)}, bands[k]);
                b.PulledTriangle(lower(shut), {kTalking, lower(open)}, {kSad, lower(sad)}, bands[k]);
            }
    }
    // As far in front as the face is there.
    Vector3 OnFace(Vector2 place, float above = 0) const {
        const Vector3 point = top + Vector3{place.x, place.y, 0} * look.head;
        return {place.x, place.y,
                (b.FrontAt(point.x * look.size, point.y * look.size) / look.size - top.z) / look.head + above};
    }
    void Painted(Vector2 middle, float wide, float high, std::uint32_t color, int sides) {
        std::vector<Vector3> points{top + OnFace(middle, 0.004f) * look.head};
        for (int i = 0; i <= sides; ++i) {
            const float angle = static_cast<float>(i) / static_cast<float>(sides) * 2 * Maths::kPi;
            const Vector2 point{middle.x + std::cos(angle) * wide, middle.y + std::sin(angle) * high};
            points.push_back(top + OnFace(point, 0.004f) * look.head);
        }
        for (std::size_t i = 2; i < points.size(); ++i)
            b.Triangle(points[0], points[i - 1], points[i], color);
    }
    // Flat, but turned to the side as the face is there.
    void OfEye(Vector2 place, float above, float wide, float high, std::uint32_t color, int sides = 8) {
        constexpr float kSlope = 0.56f;
        const Vector3 point{place.x, place.y, 0.136f + above - kSlope * (std::abs(place.x) - 0.06f)};
        b.stretch = {0, above > 0 ? 0 : 0.12f, place.y - kShut};
        b.Disc(top + point * look.head, wide * look.head, high * look.head, color, sides,
               place.x < 0 ? kSlope : -kSlope);
        b.stretch = {};
    }
    void OnHead(Vector3 place, Vector3 radii, std::uint32_t color, int detail = 1, float lumps = 0) {
        b.Ball(top + place * look.head, radii * look.head, color, detail, lumps);
    }
    void Plate(Vector3 place, Vector3 size, std::uint32_t color, float upper = 1) {
        b.Box(top + place * look.head, size * look.head, color, upper);
    }
    void Rod(Vector3 from, Vector3 to, float fromRadius, float toRadius, std::uint32_t color) {
        b.Tube(top + from * look.head, top + to * look.head, fromRadius * look.head, toRadius * look.head, 5, color);
    }
    // Knots from the head to a ribbon, and a tuft below it.
    void Plaited(const std::vector<Vector3>& way, float thick, std::uint32_t color) {
        constexpr int kKnots = 8;
        for (int i = 0; i < kKnots; ++i) {
            const float along = static_cast<float>(i) * 3 / kKnots;
            const auto from = static_cast<std::size_t>(along);
            const float radius = thick * (1 - 0.05f * static_cast<float>(i));
            OnHead(Lerp(way[from], way[from + 1], along - static_cast<float>(from)), {radius, radius * 0.95f, radius},
                   color, 0);
        }
        const Vector3 end = Lerp(way[2], way[3], 0.8f);
        OnHead(end, {thick * 0.6f, thick * 0.35f, thick * 0.6f}, look.trim, 0);
        Rod(end, way[3] + (way[3] - way[2]) * 0.3f, thick * 0.3f, thick * 0.6f, color);
    }
    struct Band {
        float height, wide, deep;
        std::uint32_t color;
    };
    void Around(const std::vector<Band>& bands, float back = 0) {
        std::vector<ShapeBuilder::Ring> rings;
        for (const Band& band : bands)
            rings.push_back({top + Vector3{0, band.height, back} * look.head, band.wide * look.head,
                             band.deep * look.head, band.color});
        b.Hull(rings, 10);
    }

    // ---- The body
    void Torso() {
        const bool isBare = look.outfit == Outfit::Apron && !isWoman;
        const std::uint32_t shirt = isBare ? look.skin : IsInSecond() ? look.second : look.cloth;
        const float waist = isWoman ? 0.106f : 0.126f, ribs = isWoman ? 0.14f : 0.16f;
        b.Hull({{at[kHips] + Vector3{0, -0.08f, 0}, 0.136f * wide, 0.105f * deep, Trousers(), kHips},
                {at[kHips] + Vector3{0, 0.05f, 0}, 0.13f * wide, 0.106f * deep, look.trim, kHips},
                {at[kHips] + Vector3{0, 0.1f, 0}, waist * wide, 0.1f * deep, shirt, kHips},
                {at[kChest] + Vector3{0, 0.03f, 0}, ribs * wide, (isWoman ? 0.132f : 0.118f) * deep, shirt, kChest},
                {at[kChest] + Vector3{0, 0.14f, 0}, (ribs + 0.008f) * wide, 0.1f * deep, shirt, kChest},
                {Lerp(at[kChest] + Vector3{0, 0.14f, 0}, at[kNeck] - Vector3{0, 0.015f, 0}, 0.6f),
                 (ribs - 0.025f) * wide, 0.085f * deep, shirt, kChest},
                {at[kNeck] + Vector3{0, -0.015f, 0}, 0.07f, 0.066f, shirt, kChest}},
               10, false);
    }
    void Arm(int side) {
        const int arm = side < 0 ? kLeftArm : kRightArm, fore = arm + 1, hand = arm + 2;
        const bool isBare = look.outfit == Outfit::Apron && !isWoman, isWide = look.outfit == Outfit::Robe;
        const std::uint32_t sleeve = isBare ? look.skin : IsInSecond() ? look.second : look.cloth;
        const float thick = std::sqrt(wide);
        const Vector3 wrist = at[Index(hand)], elbow = at[Index(fore)], shoulder = at[Index(arm)];
        const Vector3 inwards{-0.016f * static_cast<float>(side), 0, 0};  // it has grown to the chest
        const std::uint32_t cuff = isBare ? sleeve : look.outfit == Outfit::Tunic ? look.trim : look.second;
        const float open = isWide ? 0.1f : 0;  // one looks into a wide sleeve
        b.Hull({{wrist + (elbow - wrist) * open, 0, 0, Darker(cuff), fore},
                {wrist, (isWide ? 0.075f : 0.04f) * thick, (isWide ? 0.08f : 0.04f) * thick, cuff, fore},
                {wrist + (elbow - wrist) * 0.3f, (isWide ? 0.065f : 0.046f) * thick, (isWide ? 0.07f : 0.046f) * thick,
                 sleeve, fore},
                {elbow, 0.048f * thick, 0.05f * thick, sleeve, fore},
                {elbow + (shoulder - elbow) * 0.5f, 0.054f * thick, 0.056f * thick, sleeve, arm},
                {shoulder + inwards * 0.4f, 0.062f * thick, 0.065f * thick, sleeve, arm},
                {shoulder + inwards + Vector3{0, 0.036f, 0}, 0.05f * thick, 0.056f * thick, sleeve, arm},
                {shoulder + inwards + Vector3{0, 0.056f, 0}, 0, 0, sleeve, arm}},
               6, false);
        b.bone = static_cast<std::uint8_t>(hand);
        b.Ball(wrist + Vector3{0, -0.04f, 0.008f}, Vector3{0.036f, 0.05f, 0.042f} * thick, look.skin, 0);
        if (look.extras & kShoulders) {
            b.bone = static_cast<std::uint8_t>(arm);
            b.Ball(shoulder + Vector3{0.02f * static_cast<float>(side), 0.03f, 0}, Vector3{0.1f, 0.075f, 0.1f} * thick,
                   Lighter(look.second, 0.15f));
        }
    }
    void Leg(int side) {
        const int thigh = side < 0 ? kLeftUpLeg : kRightUpLeg, shin = thigh + 1;
        const Vector3 hip = at[Index(thigh)], knee = at[Index(shin)], ankle = at[Index(thigh + 2)];
        const float thick = std::sqrt(wide);
        const std::uint32_t boots = look.outfit == Outfit::Armour ? Darker(look.second, 0.2f) : kLeather;
        b.Hull({{ankle - Vector3{0, 0.02f, 0}, 0.046f * thick, 0.05f * thick, boots, shin},
                {ankle + (knee - ankle) * 0.7f, 0.066f * thick, 0.07f * thick, Trousers(), shin},
                {knee, 0.06f * thick, 0.062f * thick, Trousers(), shin},
                {knee + (hip - knee) * 0.5f, 0.074f * thick, 0.08f * thick, Trousers(), thigh},
                {hip, 0.062f * thick, 0.085f * thick, Trousers(), thigh}},
               6, false);
        b.bone = static_cast<std::uint8_t>(thigh + 2);
        b.Box({ankle.x, 0.045f, ankle.z + 0.045f}, {0.095f * thick, 0.09f, 0.24f}, boots, 0.82f);
    }
    void Skirt(float hem, float hemWide, float hemDeep, std::uint32_t color, std::uint32_t border) {
        const float waist = at[kHips].y + 0.06f, edge = hem + (waist - hem) * 0.12f;
        const bool hidesShins = hem < 0.2f;
        const auto ring = [&](float y, std::uint32_t shade) {
            const float part = (y - hem) / (waist - hem);
            const bool isLow = hidesShins && part < 0.2f, isHigh = part >= 0.6f;
            const int right = isHigh ? kHips : isLow ? kRightLeg : kRightUpLeg;
            const int left = isHigh ? kHips : isLow ? kLeftLeg : kLeftUpLeg;
            return ShapeBuilder::Ring{{0, y, 0},
                                      Maths::Lerp(hemWide, 0.135f, part) * wide,
                                      Maths::Lerp(hemDeep, 0.112f, part) * deep,
                                      shade,
                                      right,
                                      left};
        };
        b.Hull({ring(hem, border), ring(edge, color), ring(hem + (waist - hem) * 0.55f, color), ring(waist, color)},
               10);
    }
    // A cloth that lies on a skirt and moves with it, down to `low`.
    void SkirtFront(float low, float hem, float hemDeep, float halfWidth, std::uint32_t color) {
        const float waist = at[kHips].y + 0.06f;
        const auto ring = [&](float y, float narrow) {
            const float part = (y - hem) / (waist - hem);
            return ShapeBuilder::Ring{{0, y, Maths::Lerp(hemDeep, 0.112f, part) * deep},
                                      halfWidth * narrow * wide,
                                      0.016f,
                                      color,
                                      part < 0.6f ? kRightUpLeg : kHips,
                                      part < 0.6f ? kLeftUpLeg : kHips};
        };
        b.Hull({ring(low, 1), ring(hem + (waist - hem) * 0.55f, 0.9f), ring(waist, 0.65f)}, 8);
    }
    // It reaches into the body, which is narrower below the chest.
    void Front(Vector3 place, Vector3 size, std::uint32_t color, int bone, float upper = 1) {
        constexpr float kInside = 0.06f;
        b.bone = static_cast<std::uint8_t>(bone);
        b.Box(place - Vector3{0, 0, kInside / 2}, size + Vector3{0, 0, kInside}, color, upper);
    }
    void Skirts() {
        const float knee = at[kLeftLeg].y, front = (isWoman ? 0.134f : 0.118f) * deep;
        const Vector3 chest = at[kChest], hips = at[kHips];
        switch (look.outfit) {
            case Outfit::Tunic:
                if (isWoman)
                    Skirt(knee + 0.03f, 0.23f, 0.2f, look.cloth, look.second);
                else
                    Skirt(knee + 0.16f, 0.19f, 0.16f, look.cloth, look.second);
                break;
            case Outfit::Coat:
                Skirt(knee - 0.1f, 0.22f, 0.19f, look.cloth, look.trim);
                Front(chest + Vector3{0, 0.03f, front - 0.006f}, {0.085f * wide, 0.22f, 0.02f}, look.second, kChest,
                      1.3f);
                for (const float y : {0.09f, 0.02f, -0.05f})
                    for (const float x : {-0.07f, 0.07f})
                        b.Disc(chest + Vector3{x * wide, y, front + 0.005f}, 0.011f, 0.011f, look.trim, 4);
                break;
            case Outfit::Robe:
                Skirt(0.07f, 0.25f, 0.22f, look.cloth, look.second);
                Front(chest + Vector3{0, 0, front}, {0.05f, 0.26f, 0.016f}, look.second, kChest, 1.5f);
                break;
            case Outfit::Dress:
                Skirt(0.3f, 0.27f, 0.24f, look.cloth, Darker(look.cloth, 0.2f));
                SkirtFront(0.4f, 0.3f, 0.24f, 0.13f, look.second);
                Front(chest + Vector3{0, -0.03f, front}, {0.15f * wide, 0.26f, 0.016f}, look.second, kChest);
                break;
            case Outfit::Armour:
                Skirt(knee + 0.22f, 0.19f, 0.16f, look.second, Darker(look.second, 0.25f));
                Front(hips + Vector3{0, -0.14f, 0.14f * deep}, {0.15f, 0.4f, 0.03f}, look.cloth, kHips, 0.9f);
                Front(chest + Vector3{0, 0.03f, front}, {0.15f, 0.24f, 0.016f}, look.cloth, kChest);
                b.Ball(chest + Vector3{0, 0.06f, front + 0.01f}, {0.04f, 0.04f, 0.012f}, look.trim, 0);
                break;
            case Outfit::Apron:
                Skirt(knee + 0.04f, 0.18f, 0.15f, look.cloth, Darker(look.cloth, 0.2f));
                Front(chest + Vector3{0, -0.065f, front}, {0.2f * wide, 0.39f, 0.02f}, look.cloth, kChest, 0.75f);
        }
    }
    void Extras() {
        if (look.extras & kCapeOn) {
            const Vector3 collar = at[kCape];
            b.Hull({{{0, at[kLeftLeg].y + 0.02f, collar.z - 0.08f},
                     0.24f * wide,
                     0.025f,
                     Darker(look.second, 0.1f),
                     kCape},
                    {{0, collar.y - 0.2f, collar.z - 0.035f}, 0.2f * wide, 0.025f, Darker(look.second, 0.1f), kCape},
                    {collar + Vector3{0, 0.02f, 0.02f}, 0.13f * wide, 0.03f, look.trim, kCape}},
                   6);
        }
        const Vector3 neck = at[kNeck], chest = at[kChest];
        if (look.extras & kNeckScarf) {
            b.Hull({{neck + Vector3{0, -0.06f, 0.01f}, 0.105f, 0.1f, 0xFFE0A040, kChest},
                    {neck + Vector3{0, -0.01f, 0.01f}, 0.115f, 0.11f, 0xFFE0A040, kChest},
                    {neck + Vector3{0, 0.035f, 0}, 0.08f, 0.08f, 0xFFE0A040, kChest}},
                   8);
            Front(neck + Vector3{0.06f, -0.14f, 0.125f}, {0.06f, 0.2f, 0.02f}, 0xFFD09030, kChest, 0.8f);
        }
        b.bone = kChest;
        if (look.extras & kQuiver) {
            b.Tube(chest + Vector3{-0.1f, -0.12f, -0.2f}, chest + Vector3{0.13f, 0.2f, -0.2f}, 0.045f, 0.055f, 6,
                   kLeather);
            for (const float aside : {-0.02f, 0.02f})
                b.Tube(chest + Vector3{0.12f + aside, 0.19f, -0.2f}, chest + Vector3{0.17f + aside, 0.29f, -0.2f},
                       0.012f, 0.02f, 4, 0xFFE8E0D0);
        }
        if (look.extras & kCase)
            b.Tube(chest + Vector3{-0.2f, -0.05f, -0.16f}, chest + Vector3{0.2f, 0.13f, -0.16f}, 0.05f, 0.05f, 7,
                   0xFF8A6444);
    }

    // Steel, or the shirt below an apron.
    bool IsInSecond() const { return look.outfit == Outfit::Armour || look.outfit == Outfit::Apron; }
    static std::size_t Index(int bone) { return static_cast<std::size_t>(bone); }
    std::uint32_t Trousers() const {
        if (look.outfit == Outfit::Robe)
            return look.cloth;  // which they fill in a long stride
        if (look.outfit == Outfit::Dress || look.outfit == Outfit::Coat)
            return Darker(look.cloth, 0.2f);  // seen only where a long skirt parts
        return Darker(ShapeBuilder::Mix(look.trim, 0xFF7A6A58, 0.6f), 0.15f);
    }

    const Skeleton bones_;
    const float wide = look.width, deep = 0.5f + 0.5f * look.width;
    const bool isWoman = look.extras & kWoman;
};

void Tailor::HairOf(Hair style, std::uint32_t color) {
    b.bone = kHead;
    if (style == Hair::None)
        return;
    OnHead({0, 0.05f, -0.028f}, {0.168f, 0.148f, 0.162f}, color, 1, 0.1f);
    OnHead({0, -0.04f, -0.06f}, {0.152f, 0.12f, 0.12f}, color);  // down to the neck
    const bool isCovered = look.hat != Hat::None && look.hat != Hat::Hood && look.hat != Hat::Wreath;
    const std::vector<float> fringe = look.hat == Hat::Scarf ? std::vector<float>()  // it lies close to the face
                                                             : std::vector{-0.08f, 0.0f, 0.08f};
    for (const float x : fringe) {
        const Vector3 tip{x * 1.15f + 0.02f, 0.075f, 0.148f - 4 * x * x};
        if (isCovered)  // only the tips are seen
            Rod({x, 0.09f, 0.11f - 4 * x * x}, tip + Vector3{0, -0.031f, 0.008f}, 0.04f, 0.006f, color);
        else
            Rod({x * 0.9f, 0.13f, 0.06f - 3 * x * x}, tip, 0.05f, 0.008f, color);
    }
    switch (style) {
        case Hair::None:
        case Hair::Short:
            break;
        case Hair::Tousled:
            for (int i = 0; i < 8; ++i) {
                const Vector3 way = Quaternion::Euler(0, static_cast<float>(i) * 45 + 15, 0) * Vector3{0, 0, 0.09f};
                Rod(way + Vector3{0, 0.12f, -0.03f},
                    way * 2.0f + Vector3{0, 0.2f - 0.03f * static_cast<float>(i % 3), -0.05f}, 0.05f, 0.004f, color);
            }
            break;
        case Hair::Plait:
            Plaited({{0, -0.07f, -0.16f}, {0.01f, -0.17f, -0.2f}, {0.015f, -0.27f, -0.2f}, {0, -0.36f, -0.19f}}, 0.055f,
                    color);
            break;
        case Hair::Long:
            Around({{-0.32f, 0.12f, 0.05f, color},
                    {-0.1f, 0.165f, 0.09f, color},
                    {0.08f, 0.15f, 0.09f, color},
                    {0.15f, 0.1f, 0.045f, color}},
                   -0.09f);
            break;
        case Hair::Bun:
            OnHead({0, 0.17f, -0.1f}, {0.075f, 0.07f, 0.075f}, color, 1, 0.1f);
            break;
        case Hair::Tail:
            OnHead({0, 0.12f, -0.165f}, {0.042f, 0.042f, 0.042f}, look.trim, 0);
            OnHead({0, 0.085f, -0.215f}, {0.05f, 0.07f, 0.05f}, color);
            Rod({0, 0.07f, -0.22f}, {0.01f, -0.07f, -0.235f}, 0.045f, 0.05f, color);
            Rod({0.01f, -0.06f, -0.235f}, {0.02f, -0.24f, -0.21f}, 0.05f, 0.01f, color);
            break;
        case Hair::Curls:
            for (int i = 0; i < 9; ++i) {
                const float way = static_cast<float>(i) * 40 + 30;
                const Vector3 place = Quaternion::Euler(0, way, 0) * Vector3{0, 0, -0.13f};
                if (place.z < 0.06f)
                    OnHead(place + Vector3{0, 0.02f + 0.05f * static_cast<float>(i % 3), -0.02f},
                           Vector3::One() * 0.07f, color, 0);
            }
            break;
        case Hair::Braids:
            for (const float side : {-1.0f, 1.0f})
                Plaited({{0.13f * side, -0.07f, -0.05f},
                         {0.165f * side, -0.15f, -0.01f},
                         {0.165f * side, -0.23f, 0.05f},
                         {0.145f * side, -0.31f, 0.085f}},
                        0.042f, color);
            break;
        case Hair::Wisps:
            for (int i = 0; i < 6; ++i) {
                const Vector3 way = Quaternion::Euler(0, static_cast<float>(i) * 42 + 75, 0) * Vector3{0, 0, 0.08f};
                Rod(way * 1.6f + Vector3{0, 0.02f, -0.05f}, way * 2.3f + Vector3{0.03f, -0.22f, -0.1f}, 0.05f, 0.004f,
                    color);
            }
    }
}

void Tailor::HatOf(Hat hat) {
    b.bone = kHead;
    const std::uint32_t steel = look.outfit == Outfit::Armour ? look.second : 0xFF98A0AC;
    switch (hat) {
        case Hat::None:
            break;
        case Hat::Captain:
            Around({{0.07f, 0.17f, 0.17f, look.cloth},
                    {0.12f, 0.172f, 0.172f, 0xFFF0ECE4},
                    {0.19f, 0.21f, 0.2f, 0xFFF0ECE4},
                    {0.22f, 0.15f, 0.14f, 0xFFF0ECE4}});
            Plate({0, 0.075f, 0.19f}, {0.22f, 0.018f, 0.11f}, kInk);
            OnHead({0, 0.115f, 0.175f}, {0.03f, 0.03f, 0.015f}, kGold, 0);
            break;
        case Hat::Helmet:
        case Hat::Horns:
            Around({{0.04f, 0.178f, 0.182f, look.trim},
                    {0.075f, 0.18f, 0.184f, steel},
                    {0.16f, 0.15f, 0.155f, steel},
                    {0.225f, 0.06f, 0.06f, steel}});
            Plate({0, 0.02f, 0.178f}, {0.026f, 0.11f, 0.02f}, steel);
            if (hat == Hat::Helmet)
                Around({{0.16f, 0.014f, 0.13f, look.cloth},
                        {0.27f, 0.014f, 0.15f, look.cloth},
                        {0.3f, 0.01f, 0.08f, look.cloth}},
                       -0.02f);
            else
                for (const float side : {-1.0f, 1.0f}) {
                    Rod({0.16f * side, 0.1f, 0}, {0.27f * side, 0.13f, 0.02f}, 0.045f, 0.035f, 0xFFE8DCC0);
                    Rod({0.26f * side, 0.125f, 0.02f}, {0.31f * side, 0.27f, 0.05f}, 0.036f, 0.004f, 0xFFE8DCC0);
                }
            break;
        case Hat::Hood:
            OnHead({0, 0.035f, -0.065f}, {0.195f, 0.205f, 0.19f}, look.cloth, 1, 0.05f);
            Rod({0, 0.16f, -0.17f}, {0, 0.1f, -0.33f}, 0.09f, 0.01f, look.cloth);
            Around({{-0.19f, 0.15f, 0.14f, Darker(look.cloth, 0.15f)}, {-0.1f, 0.17f, 0.15f, look.cloth}}, -0.05f);
            break;
        case Hat::Veil:
            OnHead({0, 0.06f, -0.035f}, {0.178f, 0.15f, 0.172f}, Lighter(look.cloth, 0.6f), 1, 0.03f);
            Around({{-0.5f, 0.2f, 0.04f, look.second},
                    {-0.46f, 0.2f, 0.04f, Lighter(look.cloth, 0.6f)},
                    {0.1f, 0.16f, 0.07f, Lighter(look.cloth, 0.6f)},
                    {0.17f, 0.11f, 0.025f, Lighter(look.cloth, 0.6f)}},
                   -0.135f);
            Around({{0.07f, 0.176f, 0.172f, look.second}, {0.095f, 0.176f, 0.172f, look.second}}, -0.01f);
            break;
        case Hat::Feather:
            Around({{0.085f, 0.15f, 0.15f, look.cloth},
                    {0.105f, 0.31f, 0.29f, look.cloth},
                    {0.12f, 0.165f, 0.16f, look.second},
                    {0.15f, 0.16f, 0.155f, look.cloth},
                    {0.25f, 0.12f, 0.12f, look.cloth}});
            Rod({0.14f, 0.13f, 0.02f}, {0.24f, 0.33f, -0.08f}, 0.012f, 0.035f, 0xFFD04A3A);
            Rod({0.235f, 0.32f, -0.075f}, {0.2f, 0.44f, -0.2f}, 0.035f, 0.003f, 0xFFD04A3A);
            break;
        case Hat::Scarf:
            OnHead({0, 0.062f, -0.03f}, {0.18f, 0.15f, 0.175f}, look.second, 1, 0.03f);
            Around({{0.08f, 0.186f, 0.183f, look.trim}, {0.115f, 0.179f, 0.176f, look.trim}}, -0.03f);
            Rod({0, 0, -0.17f}, {0.04f, -0.13f, -0.2f}, 0.035f, 0.06f, look.second);
            break;
        case Hat::Wreath:
            for (int i = 0; i < 9; ++i) {
                const Vector3 way = Quaternion::Euler(0, static_cast<float>(i) * 40, 0) * Vector3{0, 0, 0.17f};
                OnHead(way + Vector3{0, 0.1f, -0.01f}, Vector3::One() * 0.032f,
                       i % 2 ? look.trim : Lighter(look.second), 0);
            }
            break;
        case Hat::Mask:
            OnHead({0, -0.005f, 0.09f}, {0.145f, 0.17f, 0.095f}, look.trim);
            for (const float side : {-1.0f, 1.0f}) {
                Painted({0.056f * side, 0.015f}, 0.034f, 0.02f, kInk, 8);
                Rod(OnFace({0.055f * side, -0.055f}), OnFace({0, -0.09f}), 0.004f, 0.011f, kInk);
            }
    }
}

// What lies under a hat isn't seen.
Hair HairUnder(const Look& look) {
    return look.hat == Hat::Hood ? Hair::Short : look.hair;
}

}  // namespace

const Look& LookOf(int type, int category) {
    static std::map<std::pair<int, int>, Look> invented;
    for (const Member& member : kCast)
        if (member.type == (type >= 100 ? type : type % 10 == 2 ? 2 : 1) && (member.category == category || type < 100))
            return member.look;
    const auto [entry, isNew] = invented.try_emplace({type, category});
    if (isNew)
        entry->second = Invented(type, category);
    return entry->second;
}

Look Dressed(Look look, int costume) {
    constexpr std::uint32_t kDyes[] = {0xFFC8A040, 0xFF8A5AA0, 0xFF404858};
    const auto wear = [&](Outfit outfit, std::uint32_t cloth, std::uint32_t second, std::uint32_t trim, int extras) {
        look.outfit = outfit;
        look.cloth = cloth;
        look.second = second;
        look.trim = trim;
        look.extras = (look.extras & ~(kCapeOn | kNeckScarf | kShoulders)) | extras;
    };
    switch (costume) {
        case kUsual:
            break;
        case kForAFeast:
            wear(look.extras & kWoman ? Outfit::Dress : Outfit::Robe, 0xFF3A6EA8, 0xFFF8E8C0, kGold, 0);
            break;
        case kForSnow:
            wear(Outfit::Coat, Darker(look.cloth, 0.15f), 0xFFF4F4F8, 0xFFF4F4F8, kCapeOn | kNeckScarf);
            break;
        case kAtSea:
            wear(Outfit::Coat, 0xFF2E3A58, 0xFFB03A3A, kGold, kShoulders);
            break;
        case kRenowned:
            wear(look.outfit, Lighter(look.cloth, 0.15f), 0xFF98A0AC, kGold, look.extras | kShoulders);
            break;
        case kLegendary:
            wear(look.outfit, Darker(look.cloth, 0.35f), kGold, kGold, kShoulders | kCapeOn);
            break;
        default:
            look.cloth = kDyes[static_cast<std::size_t>(costume) % std::size(kDyes)];
    }
    return look;
}

Skeleton BonesOf(const Look& look) {
    const float up = look.torso, w = look.width, arms = 0.5f + 0.5f * up, legs = look.legs;
    std::vector<Skeleton::Bone> bones{{"Root", -1, {}},
                                      {"Hips", kRoot, {0, 0.88f * legs, 0}},
                                      {"ES_chest", kHips, {0, 0.26f * up, 0}},
                                      {"Neck", kChest, {0, 0.22f * up, 0}},
                                      {"Head", kNeck, {0, 0.05f, 0.01f}},
                                      {"Eye_A1", kHead, {0, 0.15f * look.head, 0.14f * look.head}}};
    for (const float side : {-1.0f, 1.0f}) {
        const bool isLeft = side < 0;
        const int arm = isLeft ? kLeftArm : kRightArm;
        bones.push_back({isLeft ? "LeftArm" : "RightArm", kChest, {(0.05f + 0.13f * w) * side, 0.13f * up, 0}});
        bones.push_back({isLeft ? "LeftForeArm" : "RightForeArm", arm, {0.045f * side, -0.24f * arms, 0}});
        bones.push_back({isLeft ? "LeftHand" : "RightHand", arm + 1, {0.025f * side, -0.22f * arms, 0.02f}});
    }
    for (const float side : {-1.0f, 1.0f}) {
        const bool isLeft = side < 0;
        const int thigh = isLeft ? kLeftUpLeg : kRightUpLeg;
        // Ankles and toes are as high above the ground for everybody: steps are heard by them.
        bones.push_back({isLeft ? "LeftUpLeg" : "RightUpLeg", kHips, {(0.02f + 0.065f * w) * side, -0.03f, 0}});
        bones.push_back({isLeft ? "LeftLeg" : "RightLeg", thigh, {0.005f * side, -0.4f * legs, 0.01f}});
        bones.push_back({isLeft ? "LeftFoot" : "RightFoot", thigh + 1, {0.005f * side, 0.11f - 0.48f * legs, -0.01f}});
        bones.push_back({isLeft ? "LeftToeBase" : "RightToeBase", thigh + 2, {0, 0.02f / look.size - 0.08f, 0.12f}});
    }
    bones.push_back({"Cape", kChest, {0, 0.16f * up, -0.12f * (0.5f + 0.5f * w)}});
    return Skeleton{std::move(bones)}.Scaled(look.size);
}

Shared<Mesh> Make(const Look& look, int parts) {
    Tailor tailor(look);
    if (parts & kClothes)
        tailor.Clothes();
    if (parts & kFace) {
        tailor.Head();
        tailor.Eyes(Darker(look.eyes, 0.15f));
        tailor.Eyebrows(Darker(look.hairColor));
    }
    if (parts & kHair)
        tailor.HairOf(HairUnder(look), look.hairColor);
    if (parts & kHat)
        tailor.HatOf(look.hat);
    return tailor.Make();
}

std::uint32_t EyeColor(int number) {
    constexpr std::uint32_t kEyes[] = {0xFF3E6FA8, 0xFF4E8A56, 0xFF7A4A2A, 0xFF8A5AA0,
                                       0xFFC08A3A, 0xFF3A8A8C, 0xFFA83A4A};
    return kEyes[static_cast<unsigned>(number) % std::size(kEyes)];
}

Look Chosen(Look look, int face, int hair, int eyes) {
    look.face = static_cast<Face>(static_cast<unsigned>(face) % 4);
    look.extras &= kWoman;
    look.hair = static_cast<Hair>(1 + static_cast<unsigned>(hair) % 9);
    look.eyes = EyeColor(eyes);
    return look;
}

Shared<Mesh> MakeFace(const Look& look, int number) {
    const Look own = Chosen(look, number, 0, 0);
    Tailor tailor(own);
    tailor.Head();
    tailor.b.NextMaterial();
    tailor.Eyes(kWhite);
    tailor.b.NextMaterial();
    tailor.Eyebrows(0xFFB0B0B0);
    return tailor.Make();
}

Shared<Mesh> MakeHair(const Look& look, int number) {
    Tailor tailor(look);
    tailor.HairOf(Chosen(look, 0, number, 0).hair, kWhite);
    return tailor.Make();
}

Shared<Mesh> MakeHat(const Look& look, int number) {
    Tailor tailor(look);
    tailor.HatOf(static_cast<Hat>(1 + static_cast<unsigned>(number) % 8));
    return tailor.Make();
}

Shared<Mesh> MakeHeld(const Things::Thing& thing, const Look* look) {
    const Shared<Mesh> mesh = Things::Load(thing);
    if (!mesh)
        return nullptr;
    const bool isShield = thing.file == "shield" || thing.file == "door";
    const bool isLong = thing.file == "staff" || thing.file == "rod" || thing.file == "spear" || thing.file == "bow";
    const int bone = isShield ? kLeftForeArm : kRightHand;
    Mesh::Look shown = mesh->look;
    Vector3 hand;
    if (look) {
        shown.bonePlaces = BonesOf(*look).Places();
        shown.bones.assign(mesh->vertices.size(), static_cast<std::uint8_t>(bone));
        hand = shown.bonePlaces[static_cast<std::size_t>(bone)] +
               (isShield ? Vector3{-0.1f, -0.12f, 0.03f} : Vector3{0, -0.045f, 0.01f}) * look->size;
    }
    const Quaternion turn = Quaternion::Euler(isShield ? 0.0f : isLong ? 12.0f : 125.0f, isShield ? -80.0f : 0.0f, 0);
    std::vector<Vector3> vertices;
    for (const Vector3 vertex : mesh->vertices)
        vertices.push_back(hand + turn * vertex);
    return Shared<Mesh>::Make(std::move(vertices), mesh->triangles, std::move(shown));
}

}  // namespace People
