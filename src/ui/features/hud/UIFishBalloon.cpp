#include "UIFishBalloon.h"

#include "core/assets/ResourceStore.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/WidgetBounds.h"
#include "models/TheField.h"
#include "ui/features/battle/HangingMarks.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIFishBalloon);

using namespace Norwend::Zoz;

Ref<UIFishBalloon> UIFishBalloon::Make(NorwendObjectData& target) {
    const auto root = Active3DUIRoot::GetInstance();
    const auto store = ResourceStore::Instance();
    const auto layout = root && store && target.GetObject().IsActiveInHierarchy()
                            ? store->LoadResource<Prefab>("UI/Parts_Common/Prefab/FishBalloon.prefab")
                            : nullptr;
    auto* balloon = layout ? layout->Make(root->GetObject()).Find<UIFishBalloon>() : nullptr;
    if (!balloon)
        return nullptr;
    balloon->m_target = target;
    balloon->UpdateCharacter();
    return balloon;
}

void UIFishBalloon::UpdateCharacter() {
    if (!m_target || m_target->IsInPool() || !m_target->GetObject().IsActiveInHierarchy()) {
        DeleteThisObject();
        return CallOnce(onDormancy);
    }
    const WorldPlace head(m_target->CollisionRootTransform().Position() + Vector3(0, m_target->UIHeight, 0));
    const Vector2 half = InterfaceRoot::Above(GetObject())->Size() / 2 - Vector2{m_clampOffsetY, m_clampOffsetY};
    const Vector2 above = (head.IsBehind() ? Vector2() : head.At(GetObject())) + Vector2{m_uiOffsetX, m_uiOffsetY};
    const Vector2 at{Maths::Clamp(above.x, -half.x, half.x), Maths::Clamp(above.y, -half.y, half.y)};
    const Bounds seen = WidgetBounds(GetObject(), *balloonRoot);
    const Vector3 from = seen.Min(), size = seen.Max() - from;
    GetObject().SetLocalPosition(
        IsEmpty(seen) ? at
                      : HangingMarks::Place(*this, HangingMarks::Rank::Words, at, {from.x, from.y, size.x, size.y}));
}

void UIFishBalloon::OnClick() {
    constexpr float kStep = 0.4f;  // whoever hasn't walked yet may stand a little off the ground
    const auto self = Norwend::Models::TheField::Self();
    if (self && Places::Below(self->GetObject().Position(), kStep, 2 * kStep))
        WindowManager::CreateAndOpen(WindowIndex::FishingWindow);
}
