#include "UIFieldCharacterIndicator.h"

#include "engine/ComponentType.h"
#include "models/TheField.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "ui/features/battle/WorldPlace.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using State = Norwend::Network::mission_protocol::enum_blockobjectstate_type;

COMPONENT(UIFieldCharacterIndicator);

void UIFieldCharacterIndicator::SetTarget(FieldObjectData& target) {
    m_target = target;
    offscreenIndicator->SetActive(false);
    GetObject().SetActive(true);
}
void UIFieldCharacterIndicator::OnFrame() {
    if (!m_target || m_target->IsInPool()) {
        m_target = nullptr;
        return GetObject().SetActive(false);
    }
    const auto self = Norwend::Models::TheField::Self();
    if (!self)
        return;
    const Vector3 there = m_target->GetObject().Position();
    const WorldPlace place(there);
    const bool isNear = Distance(self->GetObject().Position(), there) <= battleVisibleDistance;
    const bool isShown = isNear && !place.IsSeen() && !place.IsBehind();
    offscreenIndicator->SetActive(isShown);
    if (!isShown)
        return;
    GetObject().SetLocalPosition(place.AtBorder(GetObject(), inset));
    arrow->SetLocalAngles({0, 0, place.Angle()});
    const std::uint32_t state = m_target->BlockObjectState();
    playerCollect->SetActive(state >= State::battle_sos_level1 && state <= State::battle_sos_level3);
}
