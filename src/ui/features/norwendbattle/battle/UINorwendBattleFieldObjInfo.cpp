/*
 * Fills a plate for one character and keeps it over him until he is gone. SetCharacter binds the
 * plate to its target and subscribes the buff icons to him; from then on FollowTarget, called each
 * frame, decides whether it is seen, refreshes health and name, scales it by distance and asks
 * HangingMarks for a place with the room it needs. Without battle data or a battle it empties
 * itself through SetAsEmpty, which drops the subscription and switches the object off for reuse.
 */
#include "UINorwendBattleFieldObjInfo.h"

#include <algorithm>

#include "UINorwendBattleBuffIcons.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/NorwendBattleTuning.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendBattleRole.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "protocol/enum_norwendbattle_attribute_type.h"
#include "protocol/enum_norwendbattle_object_status_type.h"
#include "ui/features/battle/HangingMarks.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattleFieldObjInfo);

using namespace Norwend::Network::mission_protocol;

static UIRollIcon::Roll RollOf(NorwendData::NorwendBattleRole role) {
    using Role = NorwendData::NorwendBattleRole;
    return role == Role::ShortRange    ? UIRollIcon::Roll::Tanker
           : role == Role::MediumRange ? UIRollIcon::Roll::MagicKnight
                                       : UIRollIcon::Roll::Shooter;
}

void UINorwendBattleFieldObjInfo::SetCharacter(NorwendBattleFieldCharacterBase& character) {
    const auto& data = *character.BattleData;
    target_ = character;
    nameLabel->text = character.CharacterName();
    UIUtility::SetActive(roleIcon, static_cast<bool>(data.RoleData));
    if (data.RoleData)
        roleIcon->SetRoll(RollOf(data.RoleData->roleType));
    OnInvicibleModelUpdate(character.CurrentStatus == enum_norwendbattle_object_status_type::invincible);
    ActiveHighLightTarget(false);
    leaderMark->SetActive(data.AttributeType == enum_norwendbattle_attribute_type::leader);
    bossMark->SetActive(data.IsBoss());
    hpBar->foreground->color = !data.IsEnemy() ? friendColor
                               : data.IsBoss() ? bossColor
                               : data.IsObj()  ? objectColor
                                               : enemyColor;
    // A plate is reused, so the subscription to the previous character has to go first, or his
    // changes would still reach these icons.
    conditions_.End();
    conditions_.Add(character.OnRequestUpdateUI, buffIcons.Get(), &UINorwendBattleBuffIcons::Show);
    buffIcons->Show(character.ConditionInfo);
    // FollowTarget never scales a boss, so without this his plate would keep the size left by its
    // last holder.
    objectRoot->SetLocalScale(Vector3::One());
    nameLabel->GetObject().SetLocalScale(Vector3::One());
    GetObject().SetActive(true);
    FollowTarget();
}
void UINorwendBattleFieldObjInfo::SetAsEmpty() {
    conditions_.End();
    buffIcons->Clear();
    target_ = nullptr;
    GetObject().SetActive(false);
}
void UINorwendBattleFieldObjInfo::ActiveHighLightTarget(bool active) {
    watchingTargetObjecct->SetActive(active);
}
void UINorwendBattleFieldObjInfo::OnInvicibleModelUpdate(bool active) {
    invicibleModeObj->SetActive(active);
}

static bool IsAllSeen() {
    return NorwendBattleManager::GetInstance()->IsVisitor || NorwendBattleTuning::showDebugFieldUIInfo;
}
// Friends and bosses are always seen, and whoever watches sees all; others only where nothing hides them.
bool UINorwendBattleFieldObjInfo::IsSeen(const NorwendBattleBattleData& data) const {
    // Death hides the plate from everybody, even from a visitor; hiding by the system does not
    // count for those who see all.
    if (data.IsDead() || (data.IsHideBySystem && !IsAllSeen()))
        return false;
    return IsAllSeen() || data.IsBoss() || !data.IsEnemy() ? !data.IsBehindCamera() : data.IsUIVisable();
}
Color UINorwendBattleFieldObjInfo::NameColor(const NorwendBattleBattleData& data) const {
    constexpr Color out_center_name_color{1, 1, 1, 0.85f}, behind_camera_color{1, 1, 1, 0};
    if (IsAllSeen())
        return Color::White();
    // An enemy's name stays in place with alpha 0, which Room reads as no name.
    return data.IsEnemy() ? behind_camera_color : data.IsInViewCenterArea() ? Color::White() : out_center_name_color;
}

Rect UINorwendBattleFieldObjInfo::Room() const {
    constexpr float kBeside = 95, kBelow = 40, kBar = 17, kName = 40;
    const float scale = objectRoot->LocalScale().x;
    const bool isNamed = nameLabel->color->a > 0;
    const float name = isNamed ? nameLabel->PrintedSize().x / 2 * nameLabel->GetObject().LocalScale().x : 0;
    const float beside = std::max(kBeside, name) * scale;
    const float below = (buffIcons->IsEmpty() ? kBar : kBelow) * scale, above = (isNamed ? kName : kBar) * scale;
    // With no name seen, no buffs and scale 0.5 this gives {-47.5, -8.5, 95, 17}.
    return {-beside, -below, 2 * beside, below + above};
}

void UINorwendBattleFieldObjInfo::FollowTarget() {
    constexpr float min_size = 0.5f, size_interval = 0.5f;
    constexpr float kReadable = 0.9f;  // of a name, however far away
    const auto data = target_ ? target_->BattleData : nullptr;
    const auto battle = NorwendBattleManager::GetInstance();
    if (!data || !battle)
        return SetAsEmpty();
    // Just the inner root is hidden: the plate itself must stay active, since the panel calls
    // FollowTarget on active plates alone and it could not reappear.
    objectRoot->SetActive(IsSeen(*data));
    if (!objectRoot->IsActive())
        return;
    hpBar->SetValue(static_cast<float>(data->NowHp()) / static_cast<float>(std::max(data->MaxHp, 1)));
    nameLabel->color = NameColor(*data);
    // Runs while the distance is shown and once more after it is switched off, so that the last
    // number leaves the name.
    if (std::exchange(tellsDistance_, NorwendBattleTuning::showDistance) || tellsDistance_)
        nameLabel->text = target_->CharacterName() +
                          (tellsDistance_ ? FormatText(" {0:0}m", data->DistanceToSelfCamera) : std::string());
    if (!data->IsBoss()) {
        // At a quarter of the search range nearness is 0.75 and the scale 0.875; from the full
        // range outwards it stays 0.5.
        const float nearness = 1 - data->DistanceToSelfCamera / std::max(battle->SelfTargetSearchRange, 1.0f);
        const float scale = min_size + Maths::Clamp01(nearness) * size_interval;
        objectRoot->SetLocalScale(Vector3::One() * scale);
        // Undoes the shrinking for the name: at scale 0.5 it gets 1.8, together 0.9, and from 0.9
        // upwards it is left alone.
        nameLabel->GetObject().SetLocalScale(Vector3::One() * std::max(kReadable / scale, 1.0f));
    }
    if (const auto* root = InterfaceRoot::Above(GetObject())) {
        const Vector2 at{data->UIViewPos.x * root->Size().x, data->UIViewPos.y * root->Size().y};
        GetObject().SetLocalPosition(HangingMarks::Place(*this, HangingMarks::Rank::Gauge, at, Room()));
    }
}
