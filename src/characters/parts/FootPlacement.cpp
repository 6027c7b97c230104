#include "FootPlacement.h"

#include <algorithm>

#include "app/GraphicsConfig.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "world/objects/Places.h"

COMPONENT(FootPlacement);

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

// Looks at the ground once, when the body has come to rest.
bool FootPlacement::StandsStill() {
    constexpr float kSame = 0.001f, kHighest = 0.4f;
    const Vector3 place = GetObject().Position();
    if (Distance(std::exchange(place_, place), place) > kSame) {
        strength_ = 0;
        return false;
    }
    if (strength_ == 0)
        for (Leg& leg : legs_) {
            const Vector3 ankle = leg.foot->Position();
            const auto ground = Places::Below({ankle.x, place.y, ankle.z}, kHighest, 2 * kHighest);
            leg.height = ground ? ground->point.y - place.y : 0;
        }
    return true;
}

void FootPlacement::OnLateFrame() {
    constexpr float kSeconds = 0.2f, kFlat = 0.01f;
    const auto graphics = Norwend::Zoz::GraphicsConfig::Instance();
    if (!hips_ || (graphics && !graphics->FootIK) || !StandsStill())
        return;
    strength_ = std::min(1.0f, strength_ + Time::Delta() / kSeconds);
    const float left = legs_[0].height * strength_, right = legs_[1].height * strength_;
    if (std::max(std::abs(left), std::abs(right)) < kFlat)
        return;
    for (const auto& bone :
         {hips_, legs_[0].thigh, legs_[0].shin, legs_[0].foot, legs_[1].thigh, legs_[1].shin, legs_[1].foot})
        moved_.push_back({bone, bone->LocalPosition(), bone->LocalRotation()});
    const Vector3 up = Vector3::Up();
    const Vector3 ankles[] = {legs_[0].foot->Position() + up * left, legs_[1].foot->Position() + up * right};
    hips_->SetPosition(hips_->Position() + up * std::min({left, right, 0.0f}));
    for (std::size_t i = 0; i < legs_.size(); ++i)
        Bend(legs_[i], ankles[i]);
}

// Turns thigh and shin so that the ankle comes there; the knee stays on its side, and the sole as it was.
void FootPlacement::Bend(const Leg& leg, Vector3 ankle) {
    const Quaternion sole = leg.foot->Rotation();
    const Vector3 hip = leg.thigh->Position(), knee = leg.shin->Position();
    const float upper = Distance(hip, knee), lower = Distance(knee, leg.foot->Position());
    const float far = Maths::Clamp(Distance(hip, ankle), std::abs(upper - lower) + 0.001f, (upper + lower) * 0.999f);
    const Vector3 way = (ankle - hip).Normalized();
    Vector3 ahead = knee - hip;
    ahead = ahead - way * Dot(ahead, way);
    if (ahead.Length() < 0.001f)
        ahead = GetObject().Forward();
    const float along = (far * far + upper * upper - lower * lower) / (2 * far);
    const Vector3 bent =
        hip + way * along + ahead.Normalized() * std::sqrt(std::max(0.0f, upper * upper - along * along));
    leg.thigh->SetRotation(Quaternion::FromTo(knee - hip, bent - hip) * leg.thigh->Rotation());
    const Vector3 now = leg.shin->Position();
    leg.shin->SetRotation(Quaternion::FromTo(leg.foot->Position() - now, hip + way * far - now) * leg.shin->Rotation());
    leg.foot->SetRotation(sole);
}
