#include "UIBattleItemIcon.h"

#include "battle/party/BattleManager.h"
#include "engine/ComponentType.h"
#include "masterdata/BattleItemData.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/ConditionIcons.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIBattleItemIcon);

void UIBattleItemIcon::Show(BattleObjectData& target, const NorwendData::BattleItemData& item) {
    Target = target;
    addUiHeight = item.addUiHeight;
    GetObject().SetActive(true);
    if (item.iconData)
        conditionEffectIcon->Set(*item.iconData);
    appearance_.End();
    if (item.appearanceEffect)
        appearance_.PlayOn({.id = static_cast<std::int32_t>(item.appearanceEffect), .targetObjectData = target});
    OnFrame();
}

void UIBattleItemIcon::OnFrame() {
    constexpr float kAbove = 0.1f;
    if (!Target || Target->IsInPool() || Target->IsDead()) {
        appearance_.End();
        return GetObject().SetActive(false);
    }
    const auto battle = BattleManager::GetInstance();
    const WorldPlace place(Target->CollisionRootTransform().Position() + Vector3(0, kAbove + addUiHeight, 0));
    const bool isSeen = place.IsSeen() && !(battle && battle->IsBattleResult);  // a defeat may be paid for
    GetObject().SetLocalPosition(isSeen ? place.At(GetObject()) : Vector2{0, 5000});
}
