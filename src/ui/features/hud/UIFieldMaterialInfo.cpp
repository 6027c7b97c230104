#include "UIFieldMaterialInfo.h"

#include "engine/Collider.h"
#include "engine/ComponentType.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldSelf.h"
#include "field/scene/FieldTouch.h"
#include "masterdata/LeaderSkillData.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIFieldMaterialInfo);

void UIFieldMaterialInfo::OnFrame() {
    const auto field = FieldManager::GetInstance();
    if (!location_ || !location_->rectInfo.collider || !field || !field->Self || !field->Self->IsEnable)
        return;
    constexpr std::uint32_t kPicking = 203;
    Bounds bounds = location_->rectInfo.collider->GetBounds();
    const auto skill = FieldSelf::CanUseLeaderSkill() ? FieldSelf::ActiveLeaderSkill() : nullptr;
    if (skill && static_cast<std::uint32_t>(skill->effectType) == kPicking)
        bounds.extents += Vector3::One() * static_cast<float>(skill->effectValue);
    const bool isThere = bounds.Contains(field->Self->GetObject().Position());
    if (!std::exchange(IsTouching, isThere) && isThere)
        field->Touches->SendBlockRectTouch(*field->Self, *location_);
}
