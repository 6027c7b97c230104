/*
 * Makes animation clips in code, from a few angles and heights, for bodies whose bones are named
 * as in kJoints. StandInMovement reads the motion's number from the end of a path and gets its
 * name; MakeNamed chooses a movement by parts of that name; Make, called directly or through
 * Stride, turns the numbers into curves with the help of Keys. Each call builds a new clip, which
 * is why the last step may change its keys in place. A name that matches nothing still gets a
 * clip, a quiet breath.
 */
#include "StandInMovements.h"

#include <algorithm>
#include <charconv>

#include "core/Constants.h"

namespace {

// Pitches in degrees, evenly over the length of a movement: legs and arms swing forward below 0, knees bend above.
struct Turn {
    // Only labels to be matched with kJoints. A new joint needs a row there too, or Make would
    // pass over its pitches.
    enum Joint {
        kRoot,
        kHips,
        kChest,
        kHead,
        kLeftArm,
        kRightArm,
        kLeftLeg,
        kLeftKnee,
        kRightLeg,
        kRightKnee,
        kWheels
    } joint;
    std::vector<float> pitches;
};

// Each path names all the parents from the root down, so it has to change with the bone tables of
// the bodies. The four wheels share one label, and a single Turn moves them all.
constexpr std::pair<Turn::Joint, const char*> kJoints[] = {{Turn::kRoot, "Root"},
                                                           {Turn::kHips, "Root/Hips"},
                                                           {Turn::kChest, "Root/Hips/ES_chest"},
                                                           {Turn::kHead, "Root/Hips/ES_chest/Neck/Head"},
                                                           {Turn::kLeftArm, "Root/Hips/ES_chest/LeftArm"},
                                                           {Turn::kRightArm, "Root/Hips/ES_chest/RightArm"},
                                                           {Turn::kLeftLeg, "Root/Hips/LeftUpLeg"},
                                                           {Turn::kLeftKnee, "Root/Hips/LeftUpLeg/LeftLeg"},
                                                           {Turn::kRightLeg, "Root/Hips/RightUpLeg"},
                                                           {Turn::kRightKnee, "Root/Hips/RightUpLeg/RightLeg"},
                                                           {Turn::kWheels, "Root/Hips/L_F_Foot"},
                                                           {Turn::kWheels, "Root/Hips/R_F_Foot"},
                                                           {Turn::kWheels, "Root/Hips/L_B_Foot"},
                                                           {Turn::kWheels, "Root/Hips/R_B_Foot"}};

template <class F>
std::vector<AnimationClip::Key> Keys(float length, const std::vector<float>& values, F place) {
    std::vector<AnimationClip::Key> keys;
    for (const float value : values)
        keys.push_back(
            {length * static_cast<float>(keys.size()) / static_cast<float>(std::max<std::size_t>(values.size() - 1, 1)),
             place(value)});
    return keys;
}

// Every joint has its place in every movement, or it would keep that of the one before. `heights`: of the whole body.
Shared<AnimationClip> Make(float length, WrapMode wrap, const std::vector<Turn>& turns,
                           const std::vector<float>& heights = {0}) {
    const auto clip = Shared<AnimationClip>::Make();
    clip->length = length;
    clip->wrap = wrap;
    // The root has two curves, this one for its place and one for its angles from the loop below.
    clip->curves.push_back({AnimationClip::Target::Position, "Root", Keys(length, heights, [](float height) {
                                return Vector3{0, height, 0};
                            })});
    for (const auto& [joint, path] : kJoints) {
        // The first Turn for a joint counts; a second one for the same joint would be ignored. A
        // joint without any gets one key at 0.
        const auto turn = std::find_if(turns.begin(), turns.end(), [&](const Turn& t) { return t.joint == joint; });
        clip->curves.push_back({AnimationClip::Target::Angles, path,
                                Keys(length, turn == turns.end() ? std::vector{0.0f} : turn->pitches, [](float pitch) {
                                    return Vector3{pitch, 0, 0};
                                })});
    }
    return clip;
}

// One full stride of two steps. The right side repeats the left half a cycle later, and each arm
// swings against the leg on its side. First and last values agree, or are a whole turn apart for
// the wheels, so the loop closes without a jump.
Shared<AnimationClip> Stride(float length, float leg, float knee, float arm, float lean) {
    // How far the body sinks when the legs are spread, for legs 0.8 long: 25 degrees give about
    // -0.075, 42 degrees about -0.21. It keeps the feet near the ground, and the height is 0 again
    // when the legs pass each other.
    const float low = -0.8f * (1 - std::cos(leg * Maths::kDegreesToRadians));
    return Make(length, WrapMode::Loop,
                {{Turn::kChest, {lean}},
                 {Turn::kLeftArm, {arm, 0, -arm, 0, arm}},
                 {Turn::kRightArm, {-arm, 0, arm, 0, -arm}},
                 {Turn::kLeftLeg, {-leg, 0, leg, 0, -leg}},
                 {Turn::kLeftKnee, {0, 5, knee / 3, knee, 0}},
                 {Turn::kRightLeg, {leg, 0, -leg, 0, leg}},
                 {Turn::kRightKnee, {knee / 3, knee, 0, 5, knee / 3}},
                 {Turn::kWheels, {0, 90, 180, 270, 360}}},
                {low, 0, low, 0, low});
}

constexpr float kLying = 0.18f;  // the height of a back on the ground

// By a part of the name of the motion: ..._ST leads into one that repeats, ..._LP, and ..._ED out of it.
Shared<AnimationClip> MakeNamed(std::string_view name) {
    // True if at least one of the parts occurs anywhere in the name, so short parts also match
    // inside longer words.
    const auto is = [name](auto... parts) { return ((name.find(parts) != name.npos) || ...); };
    // A name with _TO_ is a passage from one state to another and must not repeat, even if it also
    // contains IDLE or WAIT.
    const WrapMode wrap = is("_LP", "IDLE", "WAIT") && !is("_TO_") ? WrapMode::Loop : WrapMode::Default;
    if (is("WALK"))
        return Stride(1, 25, 45, 20, 0);
    if (is("RUN"))
        return Stride(0.6f, 42, 85, 45, 12);
    // The order of the tests matters from here on: the beginnings and ends of a fall have to be
    // caught before the plain BLOW, KNOCK, DOWN and DEATH below, which would match them as well.
    // The fall ends at -90 degrees and kLying, just where the lying movement goes on.
    if (is("BLOW_ST", "KNOCK_ST", "DEATH_ST", "F_DEATH"))
        return Make(0.7f, WrapMode::ClampForever,
                    {{Turn::kRoot, {0, -25, -65, -90}},
                     {Turn::kLeftArm, {0, -60, -90, -20}},
                     {Turn::kRightArm, {0, -70, -90, -20}}},
                    {0, 0.05f, 0.15f, kLying});
    // Starts in the position in which the fall ends and comes back to standing, with the chest
    // bent forward on the way.
    if (is("DOWN_ED", "KNOCK_ED"))
        return Make(0.8f, wrap, {{Turn::kRoot, {-90, -50, 0}}, {Turn::kChest, {0, 40, 0}}}, {kLying, 0.1f, 0});
    // What doesn't repeat is held at its last key, so that somebody on the ground stays there.
    if (is("BLOW", "KNOCK", "DOWN", "DEATH"))
        return Make(
            2, wrap == WrapMode::Loop ? wrap : WrapMode::ClampForever,
            {{Turn::kRoot, {-90}}, {Turn::kChest, {0, 4, 0}}, {Turn::kLeftArm, {-20}}, {Turn::kRightArm, {-20}}},
            {kLying});
    // With four keys the right arm is raised highest at a third of the time and comes down by two
    // thirds; all joints end at 0, ready for the next movement.
    if (is("ATK", "FIRE", "THROW"))
        return Make(0.8f, wrap,
                    {{Turn::kHips, {0, -6, 8, 0}},
                     {Turn::kChest, {0, -15, 25, 0}},
                     {Turn::kRightArm, {0, -165, -35, 0}},
                     {Turn::kLeftLeg, {0, -20, -25, 0}}});
    if (is("DMG"))
        return Make(0.4f, wrap,
                    {{Turn::kChest, {0, -25, 0}}, {Turn::kHead, {0, -20, 0}}, {Turn::kLeftArm, {0, -35, 0}}});
    if (is("VICTORY", "HAPPY", "JOIN"))
        return Make(1, wrap, {{Turn::kLeftArm, {-150, -170, -150}}, {Turn::kRightArm, {-150, -170, -150}}},
                    {0, 0.12f, 0});
    return Make(2, wrap,  // a breath
                {{Turn::kChest, {0, 4, 0}},
                 {Turn::kHead, {0, -3, 0}},
                 {Turn::kLeftArm, {0, -4, 0}},
                 {Turn::kRightArm, {0, -4, 0}}});
}

}  // namespace

// The path must have a dot with at least three characters before it, the motion's number; with
// fewer, or without a dot, substr throws std::out_of_range.
Shared<Asset> StandInMovement(std::string_view path) {
    int number = 0;
    const std::string_view digits = path.substr(path.rfind('.') - 3, 3);
    // If there are no digits, `number` keeps its 0.
    std::from_chars(digits.begin(), digits.end(), number);
    const std::string_view name = TextOf(static_cast<MOTION_ID>(number));
    // Numbers from 700 to 799 without a name count as attacks; other nameless ones go on empty and
    // end as the breath.
    const auto clip = MakeNamed(name.empty() && number / 100 == 7 ? "ATK" : name);  // many have attacks of their own
    // A fall's angles of (-90, 0, 0) become (0, 0, -90). The root's place is swapped too, but its
    // x and z are both 0. Movements that don't tilt the root stay as they are.
    if (path.starts_with("Chara/2") || path.starts_with("Chara/7"))
        for (auto& curve : clip->curves)
            for (auto& key : curve.keys)
                if (curve.path == "Root")
                    std::swap(key.value.x, key.value.z);  // who has four legs falls on its side
    return clip;
}
