#include "Movements.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "art/ModelFile.h"
#include "art/Skeleton.h"

namespace {

// ---- A body at one moment

// Angles of bones by name; a name that a body lacks changes nothing. Pitch swings legs and arms forward below 0 and
// bends knees above; roll lifts the right arm above 0 and the left one below.
class Stance {
public:
    explicit Stance(const Skeleton& bones) : angles(bones.bones.size()), bones_(bones) {}

    Vector3& operator[](std::string_view bone) {
        const int found = bones_.Find(bone);
        return found < 0 ? nowhere_ : angles[static_cast<std::size_t>(found)];
    }
    // Both sides: `bone` is without its "Left" or "Right".
    void Both(const char* bone, Vector3 turn) {
        (*this)[std::string("Left") + bone] += Vector3{turn.x, -turn.y, -turn.z};
        (*this)[std::string("Right") + bone] += turn;
    }

    // Puts a foot somewhere, seen from where it stands at rest, while the body is `place` above its usual height.
    void PutFoot(const std::string& thigh, const std::string& shin, const std::string& foot, float forward, float up) {
        const int first = bones_.Find(thigh), second = bones_.Find(shin), third = bones_.Find(foot);
        if (first < 0 || second < 0 || third < 0)
            return;
        const auto length = [&](int bone) { return bones_.bones[static_cast<std::size_t>(bone)].place.Length(); };
        const float a = length(second), b = length(third);
        const float down = (a + b) * 0.995f + place.y - up;
        const float far = Maths::Clamp(std::hypot(forward, down), std::abs(a - b) + 0.001f, (a + b) * 0.999f);
        const auto corner = [](float x, float y, float opposite) {
            return std::acos(Maths::Clamp((x * x + y * y - opposite * opposite) / (2 * x * y), -1, 1)) *
                   Maths::kRadiansToDegrees;
        };
        const float ahead = std::atan2(forward, down) * Maths::kRadiansToDegrees + corner(a, far, b);
        const float bend = 180 - corner(a, b, far);
        (*this)[thigh].x = -ahead;
        (*this)[shin].x = bend;
        (*this)[foot].x = ahead - bend;  // flat on the ground
    }
    void Feet(float left, float right, float leftUp = 0, float rightUp = 0) {
        PutFoot("LeftUpLeg", "LeftLeg", "LeftFoot", left, leftUp);
        PutFoot("RightUpLeg", "RightLeg", "RightFoot", right, rightUp);
    }

    std::vector<Vector3> angles;
    Vector3 place, size = Vector3::One();  // of the whole body

private:
    const Skeleton& bones_;
    Vector3 nowhere_;
};

// What somebody does: one list for all builds, each of which does it in its own way.
enum class Act {
    Idle,
    Look,
    Stretch,
    Guard,
    Walk,
    Run,
    RunStart,
    RunEnd,
    Jump,
    Fly,
    Arrive,
    Leave,
    Strike,
    Cast,
    HitFront,
    HitBack,
    Thrown,  // back, by what came from the front
    Flying,
    Landing,
    Lying,
    GettingUp,
    Kneeling,
    Knees,
    Rising,
    Dying,
    Stunned,
    Cheer,
    Rage,
    Grief,
    Greet,
    Show,
    FishThrow,
    FishWait,
    FishPull
};

struct Motion {
    int first, last;
    Act act;
    float seconds;
    WrapMode wrap = WrapMode::Default;
    float side = -1;  // where somebody falls to: on the back, or on the face
};

constexpr WrapMode kLoop = WrapMode::Loop, kStay = WrapMode::ClampForever, kOnce = WrapMode::Default;
constexpr Motion kMotions[] = {{0, 0, Act::Idle, 3, kLoop},
                               {1, 1, Act::Look, 4, kLoop},
                               {2, 2, Act::Stretch, 2.6f},
                               {10, 10, Act::Walk, 1, kLoop},
                               {11, 11, Act::Cheer, 1.2f, kLoop},
                               {20, 40, Act::Walk, 1, kLoop},
                               {50, 50, Act::Run, 0.64f, kLoop},
                               {51, 56, Act::RunStart, 0.3f},
                               {57, 58, Act::RunEnd, 0.4f},
                               {90, 90, Act::Jump, 0.7f},
                               {91, 91, Act::Fly, 0.8f, kLoop},
                               {120, 120, Act::Arrive, 0.9f},
                               {125, 125, Act::Leave, 0.9f},
                               {126, 126, Act::Dying, 1.2f, kStay},
                               {130, 130, Act::FishWait, 3, kLoop},
                               {131, 131, Act::FishThrow, 1.2f},
                               {132, 132, Act::FishWait, 3, kLoop},
                               {133, 137, Act::FishPull, 0.9f},
                               {140, 141, Act::Cast, 1},
                               {200, 213, Act::Strike, 0.8f},
                               {214, 214, Act::Greet, 1.6f},
                               {250, 250, Act::Jump, 1},
                               {300, 300, Act::Cheer, 1.2f},
                               {301, 301, Act::Rage, 1.4f},
                               {302, 302, Act::Grief, 2.4f},
                               {303, 309, Act::Greet, 1.6f},
                               {310, 310, Act::Show, 3, kLoop},
                               {311, 399, Act::Greet, 1.6f},
                               {500, 501, Act::Guard, 1.6f, kLoop},
                               {550, 550, Act::Run, 0.6f, kLoop},
                               {560, 560, Act::HitFront, 0.4f},
                               {561, 561, Act::HitBack, 0.4f},
                               {570, 570, Act::Thrown, 0.35f, kStay},
                               {571, 571, Act::Flying, 0.5f, kLoop},
                               {572, 572, Act::Landing, 0.5f, kStay},
                               {573, 573, Act::Lying, 2, kLoop},
                               {574, 574, Act::GettingUp, 1},
                               {575, 575, Act::Thrown, 0.35f, kStay, 1},
                               {576, 576, Act::Flying, 0.5f, kLoop, 1},
                               {577, 577, Act::Landing, 0.5f, kStay, 1},
                               {578, 578, Act::Lying, 2, kLoop, 1},
                               {579, 579, Act::GettingUp, 1, kOnce, 1},
                               {580, 580, Act::Kneeling, 0.4f, kStay},
                               {581, 581, Act::Knees, 1.6f, kLoop},
                               {582, 582, Act::Rising, 0.5f},
                               {583, 583, Act::Kneeling, 0.4f, kStay, 1},
                               {584, 584, Act::Knees, 1.6f, kLoop, 1},
                               {585, 585, Act::Rising, 0.5f, kOnce, 1},
                               {590, 590, Act::Dying, 1.1f, kStay},
                               {591, 591, Act::Lying, 3, kLoop},
                               {592, 592, Act::GettingUp, 1.2f},
                               {610, 610, Act::HitFront, 0.4f},
                               {611, 611, Act::Stunned, 1.6f, kLoop},
                               {612, 612, Act::Rising, 0.4f},
                               {620, 625, Act::Arrive, 0.9f},
                               {630, 630, Act::Guard, 1.6f, kLoop},
                               {640, 640, Act::Run, 0.6f, kLoop},
                               {700, 799, Act::Strike, 0.8f},  // many have attacks of their own
                               {800, 800, Act::Jump, 0.8f},
                               {801, 801, Act::Cheer, 1.2f, kLoop},
                               {810, 810, Act::Jump, 0.5f},
                               {811, 811, Act::Fly, 0.6f, kLoop},
                               {812, 812, Act::Arrive, 0.6f},
                               {820, 820, Act::Arrive, 0.8f},
                               {821, 821, Act::Cheer, 1.2f, kLoop},
                               {900, 910, Act::Guard, 1.6f, kLoop},
                               {911, 919, Act::Strike, 1}};

// ---- Courses of time

float Wave(float t, float shift = 0) {
    return std::sin((t + shift) * 2 * Maths::kPi);
}
// Smoothly through values that lie evenly in time.
template <class T>
T Through(float t, std::initializer_list<T> values) {
    const float at = Maths::Clamp01(t) * static_cast<float>(values.size() - 1);
    const std::size_t step = std::min(static_cast<std::size_t>(at), values.size() - 2);
    const float part = at - static_cast<float>(step), smooth = part * part * (3 - 2 * part);
    const T from = values.begin()[step], to = values.begin()[step + 1];
    return from + (to - from) * smooth;
}

// Where a walking foot is: on the ground it moves back as fast as the body moves ahead.
Vector2 Step(float t, float stride, float lift, float onGround) {
    t -= std::floor(t);
    if (t < onGround)
        return {stride * (1 - 2 * t / onGround), 0};
    const float part = (t - onGround) / (1 - onGround);
    return {Through(part, {-stride, stride}), lift * std::sin(part * Maths::kPi)};
}

// ---- People, and giants

class PersonMover {
public:
    PersonMover(Stance& stance, const Motion& motion, int number, float t)
        : s(stance), motion_(motion), number_(number), t(t) {}

    void Move(float height) {
        h = height;
        s.Both("Arm", {4, 0, 5});
        s.Both("ForeArm", {-14, 0, 0});
        s.Feet(0, 0);
        switch (motion_.act) {
            case Act::Idle:
                return Breathe(1);
            case Act::Look:
                Breathe(1);
                s["Head"].y = Through(t, {0.0f, 38.0f, 38.0f, -32.0f, -32.0f, 0.0f});
                s["ES_chest"].y = s["Head"].y * 0.3f;
                return;
            case Act::Stretch:
                s.Both("Arm", {Through(t, {0.0f, -150.0f, -172.0f, -165.0f, 0.0f}), 0,
                               Through(t, {0.0f, 10.0f, 22.0f, 10.0f, 0.0f})});
                s["ES_chest"].x = Through(t, {0.0f, -8.0f, -14.0f, -6.0f, 0.0f});
                return HoldUpwards();
            case Act::Guard:
                return Guard();
            case Act::Walk:
                return Stride(0.3f, 0.09f, 0.62f, 3, 26, 16);
            case Act::Run:
                return Stride(0.42f, 0.2f, 0.38f, 13, 52, 82);
            case Act::RunStart:
                s.place.y = -0.05f * Wave(t / 2) * h;
                s["ES_chest"].x = Through(t, {0.0f, 20.0f, 13.0f});
                s.Feet(Through(t, {0.0f, 0.2f, 0.42f}) * h, Through(t, {0.0f, -0.2f, -0.36f}) * h,
                       0.08f * Wave(t / 2) * h);
                s["LeftArm"].x = Through(t, {4.0f, 52.0f});
                s["RightArm"].x = Through(t, {4.0f, -52.0f});
                s.Both("ForeArm", {Through(t, {0.0f, -66.0f}), 0, 0});
                return;
            case Act::RunEnd:
                s.place.y = Through(t, {-0.03f, -0.08f, 0.0f}) * h;
                s["ES_chest"].x = Through(t, {12.0f, -10.0f, 0.0f});
                s.Feet(Through(t, {0.3f, 0.16f, 0.0f}) * h, Through(t, {-0.2f, 0.0f, 0.0f}) * h);
                return;
            case Act::Jump:
                s.place.y = Through(t, {0.0f, -0.16f, 0.5f, 0.5f, -0.1f, 0.0f}) * h;
                s.Feet(0.05f * h, -0.05f * h, std::max(s.place.y, 0.0f), std::max(s.place.y * 0.85f, 0.0f));
                s.Both("Arm", {Through(t, {0.0f, 40.0f, -150.0f, -160.0f, -40.0f, 0.0f}), 0, 0});
                return HoldForwards();
            case Act::Fly:
                s.place.y = (0.25f + 0.03f * Wave(t)) * h;
                s.Feet(0.2f * h, -0.15f * h, 0.3f * h, 0.22f * h);
                return s.Both("Arm", {-20, 0, 62 + 8 * Wave(t)});
            case Act::Arrive:
                s.place.y = Through(t, {1.6f, 0.5f, -0.26f, -0.2f, 0.0f}) * h;
                s.Feet(0.06f * h, -0.1f * h, std::max(s.place.y, 0.0f), std::max(s.place.y, 0.0f));
                s["ES_chest"].x = Through(t, {-6.0f, 0.0f, 26.0f, 18.0f, 0.0f});
                return s.Both("Arm", {Through(t, {-60.0f, -30.0f, 35.0f, 20.0f, 0.0f}), 0,
                                      Through(t, {50.0f, 40.0f, 20.0f, 10.0f, 0.0f})});
            case Act::Leave:
                s.place.y = Through(t, {0.0f, -0.16f, 0.4f, 8.0f, 40.0f}) * h;  // out of sight
                s.Feet(0, 0, std::max(s.place.y, 0.0f), std::max(s.place.y, 0.0f));
                return s.Both("Arm", {Through(t, {0.0f, 40.0f, -160.0f, -170.0f}), 0, 0});
            case Act::Strike:
                return Strike();
            case Act::Cast:
                s.Both("Arm", {Through(t, {0.0f, -60.0f, -120.0f, -80.0f, 0.0f}), 0,
                               Through(t, {0.0f, 10.0f, 40.0f, 10.0f, 0.0f})});
                s["ES_chest"].x = Through(t, {0.0f, 8.0f, -10.0f, 10.0f, 0.0f});
                return;
            case Act::HitFront:
            case Act::HitBack:
                return Hit(motion_.act == Act::HitFront ? -1.0f : 1.0f);
            default:
                return Fall();
        }
    }

private:
    void Breathe(float speed) {
        const float breath = Wave(t * speed);
        s["ES_chest"].x = 1.4f * breath;
        s["Head"].x = -1.8f * breath;
        s["Head"].y = 5 * Wave(t, 0.1f);
        s["Hips"].z = 0.9f * Wave(t);
        s.Both("Arm", {1.5f * breath, 0, 1.5f * breath});
        s["Cape"].x = 2 + 2 * breath;
    }
    // Over his head, too, a staff isn't upside down, and a sword points to the sky.
    void HoldUpwards() { Hold(65); }
    // Nor does a sword point backwards where only the elbow bends.
    void HoldForwards() { Hold(120); }
    void Hold(float raised) { s["RightHand"].x = std::max(-s["RightArm"].x - s["RightForeArm"].x - raised, 0.0f); }
    void Guard() {
        const float bounce = Wave(t);
        s.place.y = (-0.07f + 0.012f * bounce) * h;
        s.Feet(0.16f * h, -0.18f * h);
        s["Hips"].y = 18;
        s["ES_chest"] = {9 + 1.5f * bounce, -6, 0};
        s["Head"] = {-7, -12, 0};
        s["RightArm"] = {-34 + 3 * bounce, 0, 16};
        s["RightForeArm"].x = -62;
        s["LeftArm"] = {-26 - 3 * bounce, 0, -14};
        s["LeftForeArm"].x = -70;
    }
    void Stride(float stride, float lift, float onGround, float lean, float swing, float elbows) {
        const Vector2 left = Step(t, stride * h, lift * h, onGround),
                      right = Step(t + 0.5f, stride * h, lift * h, onGround);
        const float beat = Wave(2 * t, 0.1f), turn = std::cos(t * 2 * Maths::kPi);
        s.place.y = (-0.045f - 0.09f * stride + (onGround < 0.5f ? 0.045f : 0.016f) * beat) * h;
        s.Feet(left.x, right.x, left.y, right.y);
        s["Hips"] = {0, 7 * turn, 1.5f * Wave(t)};
        s["ES_chest"] = {lean, -14 * turn, 0};
        s["Head"] = {-lean * 0.7f, 7 * turn, 0};
        s["LeftArm"].x = swing * turn + 4;
        s["RightArm"].x = -swing * turn + 4;
        s["LeftForeArm"].x = -elbows - 0.3f * swing * (1 - turn);
        s["RightForeArm"].x = -elbows - 0.3f * swing * (1 + turn);
        s["Cape"].x = lean * 3 + 9 + 5 * beat;
        HoldForwards();
    }
    void Strike() {
        const float step = Through(t, {0.0f, -0.05f, 0.34f, 0.3f, 0.0f}) * h;
        s.place.y = Through(t, {0.0f, -0.03f, -0.13f, -0.1f, 0.0f}) * h;
        s.Feet(-0.1f * h * Wave(t / 2), step, 0, 0.07f * h * std::max(Wave(t * 2, -0.2f), 0.0f));
        switch (number_ % 4) {
            case 0:  // down from above
                s["ES_chest"] = {Through(t, {0.0f, -16.0f, 28.0f, 20.0f, 0.0f}),
                                 Through(t, {0.0f, 22.0f, -20.0f, -14.0f, 0.0f}), 0};
                s["RightArm"] = {Through(t, {0.0f, -175.0f, -48.0f, -30.0f, 0.0f}), 0, 6};
                s["RightForeArm"].x = Through(t, {-14.0f, -55.0f, -6.0f, -10.0f, -14.0f});
                break;
            case 1:  // across
                s["ES_chest"] = {8, Through(t, {0.0f, 48.0f, -46.0f, -36.0f, 0.0f}), 0};
                s["RightArm"] = {Through(t, {0.0f, -70.0f, -84.0f, -50.0f, 0.0f}), 0,
                                 Through(t, {5.0f, 62.0f, -18.0f, -10.0f, 5.0f})};
                s["RightForeArm"].x = Through(t, {-14.0f, -30.0f, -4.0f, -12.0f, -14.0f});
                break;
            case 2:  // a thrust
                s["ES_chest"] = {Through(t, {0.0f, -4.0f, 16.0f, 10.0f, 0.0f}),
                                 Through(t, {0.0f, 34.0f, -26.0f, -18.0f, 0.0f}), 0};
                s["RightArm"] = {Through(t, {0.0f, 26.0f, -86.0f, -70.0f, 0.0f}), 0, 6};
                s["RightForeArm"].x = Through(t, {-14.0f, -105.0f, -4.0f, -16.0f, -14.0f});
                break;
            default:  // with both hands
                s["ES_chest"].x = Through(t, {0.0f, -22.0f, 30.0f, 20.0f, 0.0f});
                s.Both("Arm", {Through(t, {0.0f, -170.0f, -50.0f, -35.0f, 0.0f}), 0, -8});
        }
        s["LeftArm"].x += Through(t, {0.0f, -35.0f, 38.0f, 24.0f, 0.0f});
        s["Head"] = {-s["ES_chest"].x * 0.6f, -s["ES_chest"].y * 0.7f, 0};
        s["Cape"].x = Through(t, {4.0f, 30.0f, 12.0f, 6.0f, 4.0f});
    }
    void Hit(float side) {
        const float force = Through(t, {0.0f, 1.0f, 0.5f, 0.0f});
        s.place.y = -0.06f * force * h;
        s.Feet(0.05f * force * h, side * 0.2f * force * h);
        s["ES_chest"] = {side * 26 * force, 14 * force, 0};
        s["Head"].x = side * 22 * force;
        s.Both("Arm", {-side * 30 * force, 0, 24 * force});
    }

    // On the way to the ground, on it, and up again. `down`: 0 upright, 1 on the back or the face.
    void Lean(float down, float up) {
        const float side = motion_.side;
        s["Root"].x = side * 90 * down;
        s.place.y = (0.13f * down + up) * h;
    }
    void Sprawl(float part) {
        for (const char* name : {"LeftUpLeg", "RightUpLeg", "LeftLeg", "RightLeg", "LeftFoot", "RightFoot"})
            s[name] = {};
        s["LeftUpLeg"] = {motion_.side * 8 * part, 0, -9 * part};
        s["RightUpLeg"] = {-6 * part, 0, 13 * part};
        s["RightLeg"].x = 24 * part;
        s["LeftArm"] = {-12 * part, 0, -62 * part};
        s["RightArm"] = {-8 * part, 0, 48 * part};
        s["Head"] = {0, 24 * part, 0};
        s["Cape"].x = 0;
    }
    void Kneel(float part) {
        s.place.y = -0.34f * part * h;
        s.Feet(0.22f * part * h, -0.3f * part * h);
        s["RightFoot"].x += 55 * part;
        s["ES_chest"].x = 26 * part;
        s["Head"].x = 14 * part;
        s["LeftArm"].x = -42 * part;
        s["RightArm"].x = -20 * part;
    }
    void Fall() {
        switch (motion_.act) {
            case Act::Thrown:
                Sprawl(t);
                Lean(Through(t, {0.0f, 0.65f}), Through(t, {0.0f, 0.35f}));
                return s.Both("Arm", {-60 * t, 0, 0});
            case Act::Flying:
                Sprawl(1);
                Lean(0.75f, 0.35f + 0.02f * Wave(t));
                return s.Both("Arm", {-50 + 8 * Wave(t), 0, 0});
            case Act::Landing:
                Sprawl(1);
                return Lean(Through(t, {0.75f, 1.0f, 0.94f, 1.0f}), Through(t, {0.35f, 0.0f, 0.08f, 0.0f}));
            case Act::Lying:
                Sprawl(1);
                s["ES_chest"].x = 1.2f * Wave(t);
                return Lean(1, 0);
            case Act::GettingUp:
                if (t < 0.45f) {
                    Sprawl(1 - t);
                    s["ES_chest"].x = -motion_.side * 60 * t;
                    return Lean(Through(t / 0.45f, {1.0f, 0.35f}), -0.1f * t);
                }
                Kneel(Through((t - 0.45f) / 0.55f, {0.85f, 0.0f}));
                s["Root"].x = motion_.side * Through((t - 0.45f) / 0.3f, {31.5f, 0.0f});
                return;
            case Act::Dying: {
                const float down = Through(t, {0.0f, 0.03f, 0.28f, 1.0f, 0.96f, 1.0f});
                Sprawl(std::min(down * 1.3f, 1.0f));
                Lean(down, 0);
                s["ES_chest"].x = 22 * Wave(t / 2) * (1 - down);
                return;
            }
            case Act::Kneeling:
                return Kneel(Through(t, {0.0f, 1.0f}));
            case Act::Knees:
                Kneel(1);
                s["ES_chest"].x += 3 * Wave(t);
                return;
            case Act::Rising:
                return Kneel(Through(t, {1.0f, 0.0f}));
            case Act::Stunned:
                s.place.y = -0.05f * h;
                s.Feet(0.06f * h, -0.06f * h);
                s["ES_chest"] = {12 + 5 * Wave(t), 0, 7 * Wave(t, 0.25f)};
                s["Head"] = {14 + 9 * Wave(t, 0.1f), 0, 14 * Wave(t, 0.35f)};
                return s.Both("Arm", {-10, 0, 0});
            default:
                Feel();
        }
    }
    void Feel() {
        switch (motion_.act) {
            case Act::Cheer: {
                const float hop = std::abs(Wave(t));
                s.place.y = (0.14f * hop - 0.03f) * h;
                s.Feet(0, 0, 0.13f * hop * h, 0.13f * hop * h);
                s["RightArm"] = {-158 - 12 * hop, 0, 16};
                s["RightHand"].z = -15;                   // or a sword would pass the next one's face
                s["LeftArm"] = {-14 - 14 * hop, 0, -16};  // low: a shield would hide whoever cheers beside him
                s["LeftForeArm"].x = -78;
                s["Head"].x = -10;
                return HoldUpwards();
            }
            case Act::Rage:
                s.Feet(0.05f * h, -0.05f * h, 0, 0.14f * h * std::max(Wave(t * 2), 0.0f));
                s["ES_chest"].x = 12 + 4 * Wave(t * 3);
                s.Both("ForeArm", {-70, 0, 0});
                return s.Both("Arm", {-12, 0, 22 + 5 * Wave(t * 3)});
            case Act::Grief:
                s["ES_chest"].x = Through(t, {0.0f, 20.0f, 22.0f, 0.0f});
                s["Head"].x = Through(t, {0.0f, 30.0f, 34.0f, 0.0f});
                s["RightArm"].x = Through(t, {4.0f, -62.0f, -62.0f, 4.0f});
                s["RightForeArm"].x = Through(t, {-14.0f, -112.0f, -112.0f, -14.0f});
                return HoldForwards();
            case Act::Greet:
                Breathe(1);
                s["LeftArm"] = {Through(t, {4.0f, -20.0f, -20.0f, 4.0f}), 0,  // far out: he may bear a shield
                                Through(t, {-5.0f, -92.0f, -92.0f, -5.0f})};
                s["LeftForeArm"] = {0, 0, Through(t, {0.0f, -55.0f, -25.0f, -55.0f, 0.0f})};
                return;
            case Act::Show:  // what he holds
                Breathe(1);
                s["RightArm"] = {-14, 0, 6};
                s["RightForeArm"].x = -58;
                s["RightHand"] = {-46, 0, 27};  // a blade points up, and away from his face
                return;
            case Act::FishThrow:
                s["ES_chest"] = {Through(t, {0.0f, -14.0f, 16.0f, 6.0f}), Through(t, {0.0f, 26.0f, -14.0f, 0.0f}), 0};
                s["RightArm"].x = Through(t, {-40.0f, -175.0f, -60.0f, -46.0f});
                return;
            case Act::FishWait:
                Breathe(1);
                s["RightArm"].x = -46 + 2 * Wave(t);
                s["LeftArm"].x = -34;
                return s.Both("ForeArm", {-36, 0, 0});
            default:  // a fish that pulls
                s.place.y = -0.08f * h;
                s.Feet(0.2f * h, -0.14f * h);
                s["ES_chest"].x = Through(t, {6.0f, -20.0f, -12.0f, 4.0f});
                s.Both("Arm", {Through(t, {-46.0f, -96.0f, -80.0f, -46.0f}), 0, -6});
                s.Both("ForeArm", {-40, 0, 0});
        }
    }

    Stance& s;
    const Motion& motion_;
    const int number_;
    const float t;
    float h = 1;  // how much larger than a man
};

// ---- Whoever has four legs, wings, or none

// All that others than people do comes down to these.
struct Gist {
    float forward = 0;  // leans and lunges
    float up = 0;
    float down = 0;  // lies on its side
    float shake = 0;
};
Gist GistOf(const Motion& motion, float t) {
    const float fall = motion.side;
    switch (motion.act) {
        case Act::Strike:
        case Act::Cast:
        case Act::Rage:
            return {.forward = Through(t, {0.0f, -0.6f, 1.0f, 0.6f, 0.0f}), .up = 0.3f * std::max(Wave(t / 2), 0.0f)};
        case Act::HitFront:
            return {.forward = Through(t, {0.0f, -0.8f, 0.0f}), .shake = Through(t, {0.0f, 1.0f, 0.0f})};
        case Act::HitBack:
            return {.forward = Through(t, {0.0f, 0.8f, 0.0f}), .shake = Through(t, {0.0f, 1.0f, 0.0f})};
        case Act::Thrown:
            return {.forward = fall * t * 0.6f, .up = Through(t, {0.0f, 0.8f}), .down = 0.5f * t};
        case Act::Flying:
            return {.forward = fall * 0.6f, .up = 0.8f, .down = 0.5f};
        case Act::Landing:
            return {.up = Through(t, {0.8f, 0.0f, 0.12f, 0.0f}), .down = Through(t, {0.5f, 1.0f})};
        case Act::Lying:
            return {.down = 1, .shake = 0.03f * Wave(t)};
        case Act::GettingUp:
        case Act::Rising:
            return {.up = 0.2f * Wave(t / 2), .down = Through(t, {motion.act == Act::Rising ? 0.3f : 1.0f, 0.0f})};
        case Act::Dying:
            return {.up = Through(t, {0.0f, 0.25f, 0.0f, 0.0f}), .down = Through(t, {0.0f, 0.4f, 1.0f, 1.0f})};
        case Act::Kneeling:
            return {.down = 0.3f * t};
        case Act::Knees:
            return {.down = 0.3f};
        case Act::Stunned:
            return {.shake = Wave(t)};
        case Act::Jump:
        case Act::Cheer:
            return {.up = std::abs(Wave(t))};
        case Act::Arrive:
            return {.up = Through(t, {3.0f, 0.8f, 0.0f, 0.2f, 0.0f})};
        case Act::Leave:
            return {.up = Through(t, {0.0f, 0.2f, 20.0f, 100.0f})};
        case Act::Fly:
            return {.up = 0.7f};
        default:
            return {};
    }
}

void MoveBeast(Stance& s, const Motion& motion, float t) {
    const Gist gist = GistOf(motion, t);
    const bool isRun = motion.act == Act::Run || motion.act == Act::RunStart, isWalk = motion.act == Act::Walk;
    const float stride = isRun ? 0.24f : isWalk ? 0.13f : 0;
    const auto leg = [&](const char* upper, const char* lower, const char* foot, float shift) {
        const Vector2 step = stride > 0 ? Step(t + shift, stride, isRun ? 0.13f : 0.07f, isRun ? 0.4f : 0.62f)
                                        : Vector2{gist.forward * 0.08f, 0};
        s.PutFoot(upper, lower, foot, step.x, step.y + std::max(s.place.y * 0.8f, 0.0f));
    };
    s.place.y = 0.3f * gist.up - 0.02f - (isRun ? 0.03f - 0.05f * Wave(t) : 0) + 0.1f * gist.down;
    leg("LeftArm", "LeftForeArm", "LeftHand", 0);
    leg("RightArm", "RightForeArm", "RightHand", isRun ? 0.12f : 0.5f);  // a gallop, or a trot
    leg("LeftUpLeg", "LeftLeg", "LeftFoot", isRun ? 0.55f : 0.5f);
    leg("RightUpLeg", "RightLeg", "RightFoot", isRun ? 0.67f : 0);
    s["Root"] = {(isRun ? 6 * Wave(t, 0.2f) : 0) + 12 * gist.forward - 8 * gist.up, 0, 84 * gist.down};
    s["Neck"].x = 26 * gist.forward + 3 * Wave(t);
    s["Head"] = {12 * gist.forward - 3 * Wave(t), 8 * Wave(t, 0.2f) * (stride > 0 ? 0.3f : 1), 24 * gist.shake};
    s["Tail"] = {-14 - 16 * gist.forward, 16 * Wave(t * (stride > 0 ? 1 : 2)), 0};
    s["TailEnd"].y = 18 * Wave(t * (stride > 0 ? 1 : 2), -0.15f);
}

void MoveBlob(Stance& s, const Motion& motion, float t) {
    const Gist gist = GistOf(motion, t);
    const bool isMove = motion.act == Act::Walk || motion.act == Act::Run || motion.act == Act::RunStart;
    const float hop = isMove ? std::max(Wave(t, -0.1f), 0.0f) : 0,
                squash = isMove ? std::max(-Wave(t, -0.1f), 0.0f) : 0;
    const float high = 1 + 0.16f * hop - 0.22f * squash + 0.035f * Wave(t) + 0.2f * std::min(gist.up, 1.0f) -
                       0.55f * gist.down - 0.16f * std::abs(gist.forward);
    s.size = {1 / std::sqrt(high), high, 1 / std::sqrt(high)};
    s.place = {0, 0.3f * hop + 0.35f * gist.up, 0.35f * gist.forward};
    s["Root"] = {24 * gist.forward + 8 * hop, 0, 10 * gist.shake};
    s["ES_chest"].x = 5 * Wave(t, 0.2f);
    s["Head"].z = 5 * Wave(t, 0.1f) + 14 * gist.shake;
}

void MoveCrab(Stance& s, const Motion& motion, float t) {
    const Gist gist = GistOf(motion, t);
    const bool isMove = motion.act == Act::Walk || motion.act == Act::Run || motion.act == Act::RunStart;
    const float rolled = Through(gist.down, {0.0f, 0.6f, 0.6f});  // over its legs onto its shell
    s.place = {isMove ? 0.03f * Wave(t * 2) : 0,
               0.03f * std::abs(Wave(t * 2)) * (isMove ? 1 : 0.3f) + 0.35f * gist.up + rolled, 0.25f * gist.forward};
    s["Root"] = {10 * gist.forward, 0, 180 * gist.down + (isMove ? 3 * Wave(t * 2) : 0)};
    const float step = isMove ? 14 * Wave(t * 2) : gist.down > 0.5f ? 12 * Wave(t * 3) : 0;
    s["LeftUpLeg"] = {0, step, -step * 0.6f};
    s["LeftLeg"] = {0, -2 * step, step};
    s["RightUpLeg"] = {0, -step, -step * 0.6f};
    s["RightLeg"] = {0, 2 * step, step};
    s["LeftArm"] = {-8 - 40 * std::max(-gist.forward, 0.0f), -14 * gist.forward, 6 * Wave(t)};
    s["RightArm"] = {-8 - 40 * std::max(-gist.forward, 0.0f), 24 * gist.forward, -6 * Wave(t, 0.3f)};
    s["LeftHand"].y = 14 * std::max(Wave(t * 2), 0.0f);
    s["RightHand"].y = 18 * std::max(Wave(t * 2, 0.5f), 0.0f);
    s["Head"].z = 6 * Wave(t) + 20 * gist.shake;
}

void MoveBird(Stance& s, const Motion& motion, float t) {
    const Gist gist = GistOf(motion, t);
    const bool isRun = motion.act == Act::Run || motion.act == Act::RunStart;
    const float beats = isRun ? 1 : motion.seconds > 1.5f ? 4 : 2, beat = Wave(t * beats) * (1 - gist.down);
    s.place = {0, -0.06f * beat + 0.2f * gist.up - 1.0f * gist.down - 0.4f * std::max(gist.forward, 0.0f),
               0.5f * gist.forward};
    s["Root"] = {0, 0, 20 * gist.shake};
    s["Hips"].x = (isRun ? 16 : -14) + 34 * gist.forward;
    s["Head"].x = (isRun ? -12 : 12) - 20 * gist.forward;
    s["LeftArm"] = {8 * beat, 0, -32 * beat - 12 + 40 * gist.down};
    s["RightArm"] = {8 * beat, 0, 32 * beat + 12 - 40 * gist.down};
    const float tip = Wave(t * beats, -0.16f) * (1 - gist.down);
    s["LeftForeArm"].z = -34 * tip;
    s["RightForeArm"].z = 34 * tip;
    s["Tail"].x = 10 + 8 * Wave(t * beats, 0.3f);
}

// It swims wherever it is, the faster the more it wants.
void MoveFish(Stance& s, const Motion& motion, float t) {
    const Gist gist = GistOf(motion, t);
    const bool isFast = motion.act == Act::Run || motion.act == Act::RunStart || motion.act == Act::Cheer;
    const float beats = isFast ? 3 : motion.seconds > 1.5f ? 2 : 1;
    s.place = {0, 0.02f * Wave(t) + 0.2f * gist.up - 0.2f * gist.down, 0.3f * gist.forward};
    s["Root"] = {-10 * gist.up, 5 * Wave(t * beats, 0.5f), 85 * gist.down + 20 * gist.shake};
    s["Head"].y = 9 * Wave(t * beats, 0.6f);
    s["Tail"].y = 20 * Wave(t * beats);
    s["TailEnd"].y = 28 * Wave(t * beats, -0.15f);
}

void MoveWagon(Stance& s, const Motion& motion, float t) {
    const Gist gist = GistOf(motion, t);
    const bool isRun = motion.act == Act::Run || motion.act == Act::RunStart, isMove = isRun || motion.act == Act::Walk;
    int number = 0;
    for (const char* leg : {"L_F", "R_B", "R_F", "L_B"}) {
        const Vector2 step =
            isMove ? Step(t + (number++ < 2 ? 0 : 0.5f), isRun ? 0.42f : 0.26f, isRun ? 0.26f : 0.14f, 0.55f)
                   : Vector2();
        s.PutFoot(std::string(leg) + "_UpLeg", std::string(leg) + "_Leg", std::string(leg) + "_Foot", step.x, step.y);
    }
    const bool isShot = motion.act == Act::Strike;  // which it feels, but doesn't leap for
    s.place = {0, (isShot ? 0 : 1.6f * gist.up) - 0.02f - 0.1f * gist.down, isShot ? -0.3f * gist.forward : 0};
    s["Root"] = {-5 * gist.up + 3 * gist.forward, 0, 24 * gist.down + 2 * gist.shake};
    s["ES_chest"] = {isMove ? 1.6f * Wave(t * 2) : 0.5f * Wave(t), 0, 0};
    s["Hips"].z = isMove ? 1.2f * Wave(t) : 0;
    s["Neck"].x = (isMove ? 4 * Wave(t * 2, 0.2f) : 2 * Wave(t)) + 18 * gist.forward + 26 * gist.down;
    s["Head"].y = isMove ? 0 : 9 * Wave(t, 0.1f);
    s["Tail"].z = 14 * Wave(t * 2);
    s["F_Wheels"].x = isMove ? t * 360 : 0;
    s["B_Wheels"].x = isMove ? t * 360 : 0;
}

void MoveTool(Stance& s, const Motion& motion, float t) {
    if (motion.act == Act::Strike)
        s["Barrel"].x = Through(t, {0.0f, -16.0f, 3.0f, 0.0f});
}

// ---- The clip

Stance StanceAt(float t, const Motion& motion, int number, ModelFile::Kind kind, const Skeleton& bones) {
    Stance stance(bones);
    switch (kind) {
        case ModelFile::Kind::Person:
        case ModelFile::Kind::Giant:
            PersonMover(stance, motion, number, t).Move(kind == ModelFile::Kind::Giant ? 2 : 1);
            break;
        case ModelFile::Kind::Beast:
            MoveBeast(stance, motion, t);
            break;
        case ModelFile::Kind::Blob:
            MoveBlob(stance, motion, t);
            break;
        case ModelFile::Kind::Crab:
            MoveCrab(stance, motion, t);
            break;
        case ModelFile::Kind::Bird:
            MoveBird(stance, motion, t);
            break;
        case ModelFile::Kind::Fish:
            MoveFish(stance, motion, t);
            break;
        case ModelFile::Kind::Wagon:
            MoveWagon(stance, motion, t);
            break;
        case ModelFile::Kind::Tool:
            MoveTool(stance, motion, t);
    }
    return stance;
}

std::vector<AnimationClip::Key> KeysOf(const std::vector<Vector3>& values, float seconds) {
    std::vector<AnimationClip::Key> keys;
    const bool isStill = std::all_of(values.begin(), values.end(), [&](Vector3 value) { return value == values[0]; });
    for (std::size_t i = 0; i < (isStill ? 1 : values.size()); ++i)
        keys.push_back({seconds * static_cast<float>(i) / static_cast<float>(values.size() - 1), values[i]});
    return keys;
}

}  // namespace

Shared<Asset> MakeMovement(std::string_view path) {
    const ModelFile file(path);
    const int number = file.Number() % 1000;
    const auto* motion = std::find_if(std::begin(kMotions), std::end(kMotions),
                                      [&](const Motion& m) { return number >= m.first && number <= m.last; });
    if (motion == std::end(kMotions))
        motion = kMotions;
    const Skeleton bones = file.Bones();
    const int steps = std::max(8, static_cast<int>(motion->seconds * 16));
    std::vector<Stance> stances;
    for (int i = 0; i <= steps; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(steps);
        stances.push_back(StanceAt(t, *motion, number, file.GetKind(), bones));
    }

    // Every joint has its place in every movement, or it would keep that of the one before.
    const auto clip = Shared<AnimationClip>::Make();
    clip->length = motion->seconds;
    clip->wrap = motion->wrap;
    const auto add = [&](AnimationClip::Target target, int bone, const std::function<Vector3(const Stance&)>& value) {
        std::vector<Vector3> values;
        for (const Stance& stance : stances)
            values.push_back(value(stance));
        clip->curves.push_back({target, bones.PathOf(bone), KeysOf(values, motion->seconds)});
    };
    add(AnimationClip::Target::Position, 0, [](const Stance& stance) { return stance.place; });
    if (file.GetKind() == ModelFile::Kind::Blob)
        add(AnimationClip::Target::Scale, 0, [](const Stance& stance) { return stance.size; });
    for (std::size_t bone = 0; bone < bones.bones.size(); ++bone) {
        const std::string_view name = bones.bones[bone].name;
        if (!name.starts_with("X_") && !name.starts_with("Eye") && !name.ends_with("ToeBase"))
            add(AnimationClip::Target::Angles, static_cast<int>(bone),
                [bone](const Stance& stance) { return stance.angles[bone]; });
    }
    return clip;
}
