#include "UIBattleCharacterIndicator.h"

#include "battle/party/BattleManager.h"
#include "battle/party/GimmickBattleData.h"
#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/OverWorld.h"
#include "masterdata/BattleItemData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Battles.h"
#include "models/story/StoryMode.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/ConditionIcons.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIBattleCharacterIndicator);

UIBattleCharacterIndicator::CharacterType UIBattleCharacterIndicator::TypeOf(const BattleObjectData& target) {
    if (target.ObjectType == ObjectType::Item)
        return CharacterType::Item;
    if (target.IsPlayer())
        return CharacterType::Player;
    if (target.IsNorwend())
        return CharacterType::Norwend;
    switch (target.Attribute) {
        case 0:
            return CharacterType::Mob;
        case 1:
            return CharacterType::Boss;
        case 3:
            return CharacterType::Leader;
        default:
            return CharacterType::NPC;
    }
}

void UIBattleCharacterIndicator::SetTarget(BattleObjectData& target) {
    m_target = target;
    targetId_ = target.ObjectID;
    const auto type = static_cast<std::size_t>(TypeOf(target));
    for (std::size_t i = 0; i < signs.size(); ++i)
        if (auto* sign = signs.Get(i))
            sign->SetActive(i == type);
    if (const auto person = target.PersonData(); playerCharacterIcon && person && target.IsPlayer())
        playerCharacterIcon->Set(person->battleIcon);
    const auto* thing = dynamic_cast<const GimmickBattleData*>(&target);
    const auto item = thing ? Norwend::Zoz::BattleItemTableHelper::GetBattleItemData(thing->ItemCode) : nullptr;
    if (itemIcon && item && item->iconData)
        itemIcon->Set(*item->iconData);
    offscreenIndicator->SetActive(false);
    GetObject().SetActive(true);
}

// A head or a hand is enough.
static bool IsSeen(const BattleObjectData& one) {
    const auto* camera = Camera::Main();
    const Vector3 side = camera ? camera->GetObject().Right() * one.BodyRadius : Vector3();
    for (const float height : {0.0f, one.UIHeight / 2, one.UIHeight})
        for (const Vector3& beside : {Vector3(), side, -side})
            if (WorldPlace(one.GetObject().Position() + Vector3(0, height, 0) + beside).IsSeen())
                return true;
    return false;
}
void UIBattleCharacterIndicator::OnShown() {
    Follow(OverWorld::OnPlace(), &UIBattleCharacterIndicator::FollowTarget);
}
// The fallen may stand up again, and a defeat may be paid for.
void UIBattleCharacterIndicator::FollowTarget() {
    if (!m_target || m_target->IsInPool() || m_target->ObjectID != targetId_)
        return GetObject().SetActive(false);
    const auto battle = BattleManager::GetInstance();
    const WorldPlace place(m_target->GetObject().Position());
    InsideCamera = IsSeen(*m_target) || StoryMode::IsDramaMode;
    const auto* camera = CameraUtil::GetCameraControl();
    const bool isFlying = camera && camera->UseSkill;  // with a skill: the others are where they were
    const bool isWanted = !InsideCamera && !isFlying && !m_target->IsDead() && !(battle && battle->IsBattleResult);
    offscreenIndicator->SetActive(isWanted);
    if (!isWanted)
        return;
    GetObject().SetLocalPosition(place.AtBorder(GetObject(), inset));
    arrow->SetLocalAngles({0, 0, place.Angle()});
}
