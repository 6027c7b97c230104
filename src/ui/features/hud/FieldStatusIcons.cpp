#include "FieldStatusIcons.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "protocol/enum_blockobjectstate_type.h"

using State = Norwend::Network::mission_protocol::enum_blockobjectstate_type;

COMPONENT(UIFieldSosStatusIcon);
COMPONENT(UIFieldBattleStatusIcon);

bool IsCallForHelp(std::uint32_t state) {
    return state >= State::battle_sos_level1 && state <= State::battle_sos_level3;
}

void UIFieldSosStatusIcon::SetSOSLevel(int level) {
    sosLabel->text = "SOS" + std::to_string(level);
}
void UIFieldSosStatusIcon::SetDirection(Direction direction) {
    constexpr float kAngles[] = {270, 180, 90, 0};
    balloonPivot->SetLocalAngles({0, 0, kAngles[static_cast<int>(direction)]});
}

void UIFieldBattleStatusIcon::SetState(std::uint32_t state) {
    SetEnd();
    if (state == State::battle_ready || state == State::battle)
        return SetBattleActive();
    if (!IsCallForHelp(state))
        return;
    sosIcon->GetObject().SetActive(true);
    sosIcon->SetSOSLevel(static_cast<int>(state) - State::battle_sos_level1 + 1);
    sosIcon->SetDirection(UIFieldSosStatusIcon::Direction::Bottom);
}
void UIFieldBattleStatusIcon::SetBattleActive() {
    battleIcon->SetActive(true);
    sosIcon->GetObject().SetActive(false);
}
void UIFieldBattleStatusIcon::SetEnd() {
    battleIcon->SetActive(false);
    sosIcon->GetObject().SetActive(false);
}
