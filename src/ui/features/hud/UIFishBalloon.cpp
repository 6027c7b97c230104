#include "UIFishBalloon.h"

#include <algorithm>

#include "core/assets/ResourceStore.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "models/TheField.h"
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
    const Vector3 feet = m_target->CollisionRootTransform().Position();
    const bool isSeen = WorldPlace(feet).IsSeen();
    balloonRoot->SetActive(isSeen);
    if (!isSeen)
        return;
    const Vector2 place = WorldPlace(feet + Vector3(0, m_target->UIHeight, 0)).At(GetObject());
    const float highest = InterfaceRoot::Above(GetObject())->Size().y / 2 - m_clampOffsetY;
    GetObject().SetLocalPosition({place.x + m_uiOffsetX, std::min(place.y + m_uiOffsetY, highest), 0});
}

void UIFishBalloon::OnClick() {
    constexpr float kStep = 0.4f;  // whoever hasn't walked yet may stand a little off the ground
    const auto self = Norwend::Models::TheField::Self();
    if (self && Places::Below(self->GetObject().Position(), kStep, 2 * kStep))
        WindowManager::CreateAndOpen(WindowIndex::FishingWindow);
}
