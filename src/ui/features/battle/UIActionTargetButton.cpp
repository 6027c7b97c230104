#include "UIActionTargetButton.h"

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"

COMPONENT(UIActionTargetButton);

void UIActionTargetButton::OnFrame() {
    using State = BattleOrders::TargetState;
    const auto battle = BattleManager::GetInstance();
    if (!owner_ || !battle)
        return;
    const State state = battle->Orders->StateOf(*owner_);
    baseSprite->color = state == State::Select      ? Color{0, 1, 0, 1}
                        : state == State::Targeting ? Color{1, 0.25f, 0.2f, 1}
                        : state == State::Death     ? Color::Gray()
                                                    : Color{1, 1, 1, 0.35f};
    deadFilter->GetObject().SetActive(state == State::Death);
}
