/*
 * Hangs a condition's icon, and its words where there is a label, over a battle object and moves
 * along with it. Show stores the target, fills in the contents and places them once; from OnShown
 * on, FollowTarget is tied to OverWorld's placing. GiveWay then shifts icon and label separately
 * to make room among the other hanging marks.
 */
#include "UIBattleItemIcon.h"

#include "battle/party/BattleManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/OverWorld.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/BattleItemData.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/IconData.h"
#include "masterdata/Rows.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/ConditionIcons.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Zoz;

COMPONENT(UIBattleItemIcon);

// Its picture is that of what it brings to whoever comes there.
static std::string TextFor(const NorwendData::IconData& icon) {
    const auto effect = FirstRow(Tables().ConditionEffectTable, [&](const auto& row) {
        return row.icon && row.icon->type == icon.type && row.icon->code == icon.code;
    });
    return effect ? FormatText("Stand here: {0}", effect->name) : "";
}

void UIBattleItemIcon::Show(BattleObjectData& target, const NorwendData::BattleItemData& item) {
    Target = target;
    addUiHeight = item.addUiHeight;
    GetObject().SetActive(true);
    if (item.iconData)
        conditionEffectIcon->Set(*item.iconData);
    UIUtility::SetLabelText(nameLabel, item.iconData ? TextFor(*item.iconData) : "");
    // The effect of an earlier target must end even if the new item brings none.
    appearance_.End();
    if (item.appearanceEffect)
        appearance_.PlayOn({.id = static_cast<std::int32_t>(item.appearanceEffect), .targetObjectData = target});
    FollowTarget();
}

void UIBattleItemIcon::OnWake() {
    // The label's laid-out place is kept before GiveWay moves it, so that shifts don't add up.
    if (nameLabel)
        nameHome_ = Vector2(nameLabel->GetObject().LocalPosition());
}
void UIBattleItemIcon::OnShown() {
    Follow(OverWorld::OnPlace(), &UIBattleItemIcon::FollowTarget);
}
void UIBattleItemIcon::FollowTarget() {
    constexpr float kAbove = 0.1f;
    // Once switched off here, it is Show that switches it on again.
    if (!Target || Target->IsInPool() || Target->IsDead()) {
        appearance_.End();
        return GetObject().SetActive(false);
    }
    const auto battle = BattleManager::GetInstance();
    const WorldPlace place(Target->CollisionRootTransform().Position() + Vector3(0, kAbove + addUiHeight, 0));
    const bool isSeen = place.IsSeen() && !(battle && battle->IsBattleResult);  // a defeat may be paid for
    // Out of sight it is moved away, not switched off, so it can return as soon as the target is
    // seen.
    GetObject().SetLocalPosition(isSeen ? place.At(GetObject()) : Vector2{0, 5000});
    if (!isSeen)
        return;
    const auto& sprite = *conditionEffectIcon->iconSprite;
    const Vector2 icon{static_cast<float>(sprite.Width()), static_cast<float>(sprite.Height())};
    GiveWay(*conditionEffectIcon, HangingMarks::Rank::Name, {}, icon);
    if (nameLabel)
        GiveWay(*nameLabel, HangingMarks::Rank::Words, nameHome_, nameLabel->PrintedSize());
}
// Home is relative to this object, while the place asked for includes its position. Standing at
// (100, 50), a home of (0, -30) asks for (100, 20); if (100, 35) is granted, the part is put at
// (0, -15).
void UIBattleItemIcon::GiveWay(Component& part, HangingMarks::Rank rank, Vector2 home, Vector2 size) const {
    const Vector2 at(GetObject().LocalPosition());
    const Rect room{-size.x / 2, -size.y / 2, size.x, size.y};
    part.GetObject().SetLocalPosition(HangingMarks::Place(part, rank, at + home, room) - at);
}
