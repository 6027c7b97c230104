#include "MoveLineEffectController.h"

#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/Places.h"

COMPONENT(Norwend::Zoz::MoveLineEffectController);

namespace Norwend::Zoz {

void MoveLineEffectController::Set(UseType type, const Points& points, Vector3 pointEffectOffset,
                                   bool useLastPointEffect) {
    uses_[type] = {points, pointEffectOffset, useLastPointEffect};
    Draw();
}
void MoveLineEffectController::Clear(UseType type) {
    if (uses_.erase(type))
        Draw();
}
const MoveLineEffectController::Points* MoveLineEffectController::GetPoints(UseType type) const {
    const auto use = uses_.find(type);
    return use == uses_.end() ? nullptr : &use->second.points;
}

// ---- On the way

bool MoveLineEffectController::UseInfo::Advance(Vector3 position) {
    constexpr float kSamePoint = 0.1f;
    if (MoveIndex + 2 > points.size())
        return false;
    const Vector3 current = points[MoveIndex], next = points[MoveIndex + 1];
    const float left = (next - position).Flat().Length(), whole = (next - current).Flat().Length();
    const bool hasPassed = Distance(current, next) < kSamePoint || left < whole;
    MoveIndex += hasPassed;
    return hasPassed;
}

void MoveLineEffectController::OnLateFrame() {
    bool hasChanged = false;
    for (auto& [type, use] : uses_)
        hasChanged |= use.Advance(GetObject().Position());
    if (hasChanged)
        Draw();
    else if (auto* effect = line_.Get())
        UpdateLine(*effect);
}

// ---- What is seen

void MoveLineEffectController::Draw() {
    if (uses_.empty()) {
        line_.End();
        lastPoint_.End();
        return;
    }
    if (auto* effect = line_.Get())
        UpdateLine(*effect);
    else if (!line_)
        line_.Play({.id = EffectID::CharacterMoveTargetLine, .loop = true},
                   {this, &MoveLineEffectController::UpdateLine});

    const UseInfo& shown = uses_.rbegin()->second;
    if (!shown.UseLastPointEffect || shown.points.empty())
        return lastPoint_.End();
    const Vector3 last = shown.points.back();
    if (auto* marker = lastPoint_.Get())
        marker->GetObject().SetPosition(last);
    else
        lastPoint_.Play({.id = EffectID::CharacterMoveLastPoint, .loop = true, .position = last});
}

// Over a hill between two points, and not through it.
static void AddGround(std::vector<Vector3>& line, Vector3 from, const Vector3& to, const Vector3& offset) {
    constexpr float kStep = 2, kSteepest = 2;
    const int steps = std::min(static_cast<int>((to - from).Flat().Length() / kStep), 50);
    for (int left = steps; left > 0; --left) {
        from = Lerp(from, to, 1.0f / static_cast<float>(left + 1));
        if (const auto ground = Places::Below(from, kSteepest, 2 * kSteepest)) {
            from = ground->point;
            line.push_back(from + offset);
        }
    }
}

void MoveLineEffectController::UpdateLine(EffectController& effect) {
    auto* line = effect.GetObject().FindBelow<LineRenderer>();
    if (!line || uses_.empty())
        return;
    const UseInfo& shown = uses_.rbegin()->second;
    Vector3 from = GetObject().Position();
    line->positions = {from + lineEffectOffset};
    for (std::size_t i = shown.MoveIndex; i < shown.points.size(); from = shown.points[i++]) {
        AddGround(line->positions, from, shown.points[i], shown.PointEffectOffset);
        line->positions.push_back(shown.points[i] + shown.PointEffectOffset);
    }
}

}  // namespace Norwend::Zoz
