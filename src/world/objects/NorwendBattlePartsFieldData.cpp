/*
 * Pushes a part back from its resting place when it fires and lets it slide home.
 */
#include "NorwendBattlePartsFieldData.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(Norwend::Zoz::NorwendBattlePartsFieldData);

namespace Norwend::Zoz {

void NorwendBattlePartsFieldData::OnPartFired() {
    constexpr float recoil_add = 0.6f;
    // Shots add up but are capped: two in quick succession give 1.0, not 1.2.
    curRecoilStep_ = std::min(curRecoilStep_ + recoil_add, 1.0f);
}

void NorwendBattlePartsFieldData::OnFrame() {
    constexpr Vector3 kWholeRecoil(0, 0.3f, -1.5f);
    // The exact comparison works because the countdown is clamped to 0; that last frame still puts
    // the part at rest.
    if (curRecoilStep_ == 0)
        return;
    curRecoilStep_ = std::max(curRecoilStep_ - Time::Delta(), 0.0f);
    GetObject().SetLocalPosition(defaultLocalPosition_ + kWholeRecoil * curRecoilStep_);
}

}  // namespace Norwend::Zoz
