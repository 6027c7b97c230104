#include "UIBattleItemIcon.h"

#include "battle/party/BattleManager.h"
#include "engine/ComponentType.h"
#include "masterdata/Records.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/ConditionIcons.h"
#include "world/effects/EffectRootController.h"

COMPONENT(UIBattleItemIcon);

void UIBattleItemIcon::Show(BattleObjectData& target, const NorwendData::BattleItemData& item) {
    Target = target;
    addUiHeight = item.addUiHeight;
    GetObject().SetActive(true);
    if (item.iconData)
        conditionEffectIcon->Set(*item.iconData);
    const auto root = EffectRootController::FindEffectRoot();
    if (root && item.appearanceEffect)
        root->CreateOneShotUIEffect(static_cast<std::int32_t>(item.appearanceEffect), false, 0, 0, 1, {});
    OnFrame();
}

void UIBattleItemIcon::OnFrame() {
    constexpr float kAbove = 0.1f;
    const auto battle = BattleManager::GetInstance();
    if (!Target || Target->IsInPool() || Target->IsDead() || (battle && battle->IsBattleResult))
        return GetObject().SetActive(false);
    const WorldPlace place(Target->CollisionRootTransform().Position() + Vector3(0, kAbove + addUiHeight, 0));
    GetObject().SetLocalPosition(place.IsSeen() ? place.At(GetObject()) : Vector2{0, 5000});
}
