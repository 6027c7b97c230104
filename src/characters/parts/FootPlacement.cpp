/*
 * Corrects the legs of a standing model after its motion, so that the ankles follow the ground.
 * OnLateFrame lets the height of each leg creep towards the ground below its foot, moves the hips
 * by the lower of the two heights and has Bend bring each ankle to its place. The poses from
 * before are kept in moved_ and put back by the next OnFrame, or the corrections would add up on
 * bones that the motion leaves alone.
 */
#include "FootPlacement.h"

#include <algorithm>

#include "app/GraphicsConfig.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "world/objects/Places.h"

COMPONENT(FootPlacement);

// All bones are looked for before anything is added, so a model without two whole legs gets no
// component. A second call changes nothing.
void FootPlacement::AddTo(SceneObject& model) {
    auto* hips = model.FindDescendant("Hips");
    if (!hips || model.Find<FootPlacement>())
        return;
    std::array<Leg, 2> legs;
    for (std::size_t i = 0; i < legs.size(); ++i) {
        const std::string side = i == 0 ? "Left" : "Right";
        legs[i] = {hips->FindDescendant(side + "UpLeg"), hips->FindDescendant(side + "Leg"),
                   hips->FindDescendant(side + "Foot")};
        if (!legs[i].thigh || !legs[i].shin || !legs[i].foot)
            return;
    }
    auto& placement = model.Add<FootPlacement>();
    placement.hips_ = hips;
    placement.legs_ = legs;
}

// Motions don't move every bone in every frame.
void FootPlacement::OnFrame() {
    for (const Pose& pose : std::exchange(moved_, {}))
        if (pose.bone) {
            pose.bone->SetLocalPosition(pose.position);
            pose.bone->SetLocalRotation(pose.rotation);
        }
}

// Also renews place_, which FollowGround takes as the body's height; it has to run before that.
bool FootPlacement::StandsStill() {
    constexpr float kSame = 0.001f;
    const Vector3 place = GetObject().Position();
    return Distance(std::exchange(place_, place), place) <= kSame;
}

// How far the ground below a foot is above the body's; 0 where nobody could put it.
static float HeightBelow(Vector3 ankle, float body) {
    constexpr float kHighest = 0.3f, kSteepest = 0.7f;  // a step, and the cosine of a slope
    const auto ground = Places::Below({ankle.x, body, ankle.z}, kHighest, 2 * kHighest);
    // A normal of 0.7 upwards is a slope of about 45 degrees; steeper ground counts as level with
    // the body.
    return ground && ground->normal.y > kSteepest ? ground->point.y - body : 0;
}

// A body comes to rest before its feet do: the ground is looked at again wherever they have gone since.
void FootPlacement::FollowGround(Leg& leg) {
    constexpr float kElsewhere = 0.03f, kSpeed = 1;
    const Vector3 ankle = leg.foot->Position();
    if (!leg.seenAt || Distance(leg.seenAt->Flat(), ankle.Flat()) > kElsewhere) {
        leg.seenAt = ankle;
        leg.ground = HeightBelow(ankle, place_.y);
    }
    // At 1 per second a foot needs 0.2 seconds for a height of 0.2, so it doesn't jump.
    const float step = kSpeed * Time::Delta();
    leg.height += Maths::Clamp(leg.ground - leg.height, -step, step);
}

void FootPlacement::OnLateFrame() {
    constexpr float kFlat = 0.01f;
    const auto graphics = Norwend::Zoz::GraphicsConfig::Instance();
    if (!hips_ || (graphics && !graphics->FootIK) || !StandsStill()) {
        for (Leg& leg : legs_) {
            leg.seenAt.reset();
            leg.height = 0;
        }
        return;
    }
    for (Leg& leg : legs_)
        FollowGround(leg);
    const float left = legs_[0].height, right = legs_[1].height;
    if (std::max(std::abs(left), std::abs(right)) < kFlat)
        return;
    // Must be noted before the hips move, as these are the poses to go back to.
    for (const auto& bone :
         {hips_, legs_[0].thigh, legs_[0].shin, legs_[0].foot, legs_[1].thigh, legs_[1].shin, legs_[1].foot})
        moved_.push_back({bone, bone->LocalPosition(), bone->LocalRotation()});
    const Vector3 up = Vector3::Up();
    // Taken before the hips move too, since they carry the feet with them.
    const Vector3 ankles[] = {legs_[0].foot->Position() + up * left, legs_[1].foot->Position() + up * right};
    // With left 0 and right -0.2 the hips sink by 0.2: the right leg keeps its shape, and the left
    // one bends.
    hips_->SetPosition(hips_->Position() + up * std::min(left, right));  // one leg stays as it is
    for (std::size_t i = 0; i < legs_.size(); ++i)
        Bend(legs_[i], ankles[i]);
}

// Turns thigh and shin so that the ankle comes there; the knee stays on its side, and the sole as it was.
void FootPlacement::Bend(const Leg& leg, Vector3 ankle) {
    const Quaternion sole = leg.foot->Rotation();
    const Vector3 hip = leg.thigh->Position(), knee = leg.shin->Position();
    const float upper = Distance(hip, knee), lower = Distance(knee, leg.foot->Position());
    // Keeps a triangle possible: with two bones of 0.5 the distance stays between 0.001 and 0.999.
    const float far = Maths::Clamp(Distance(hip, ankle), std::abs(upper - lower) + 0.001f, (upper + lower) * 0.999f);
    const Vector3 way = (ankle - hip).Normalized();
    Vector3 ahead = knee - hip;
    // What is left points from the line between hip and ankle to the knee. A straight leg has no
    // such side, so it bends forward.
    ahead = ahead - way * Dot(ahead, way);
    if (ahead.Length() < 0.001f)
        ahead = GetObject().Forward();
    // The law of cosines: with bones of 0.5 and a distance of 0.8, along is 0.4 and the knee
    // stands out by 0.3.
    const float along = (far * far + upper * upper - lower * lower) / (2 * far);
    const Vector3 bent =
        hip + way * along + ahead.Normalized() * std::sqrt(std::max(0.0f, upper * upper - along * along));
    leg.thigh->SetRotation(Quaternion::FromTo(knee - hip, bent - hip) * leg.thigh->Rotation());
    // Read again, because turning the thigh has moved the shin and the foot.
    const Vector3 now = leg.shin->Position();
    leg.shin->SetRotation(Quaternion::FromTo(leg.foot->Position() - now, hip + way * far - now) * leg.shin->Rotation());
    leg.foot->SetRotation(sole);
}
