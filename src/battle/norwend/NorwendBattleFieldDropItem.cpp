/*
 * Moves one dropped item through its life. Initialize places it and gives it an upward speed,
 * OnFrame lets it fall until it meets the map and runs down its waits, and CanGetDropItem tells
 * whether a taker may ask for it now. StartDisappearanceEffect ends its effect, and OnFrame
 * destroys the object once the time for that has passed. Initialize has to come first, as without
 * itemData nobody can take the item.
 */
#include "NorwendBattleFieldDropItem.h"

#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Physics.h"
#include "engine/Time.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendBattleDropItemCategory.h"
#include "masterdata/NorwendBattleDropItemData.h"
#include "ui/features/norwendbattle/battle/NorwendBattleFieldMenu.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/Places.h"

COMPONENT(NorwendBattleFieldDropItem);

using namespace Norwend::Zoz;
using enum NorwendData::NorwendBattleDropItemCategory;
// Serves twice: as the pause before the item may be requested again, and as the time left to the
// effect to fade out.
static constexpr float WAIT_TIME = 5;

void NorwendBattleFieldDropItem::Initialize(const NpcRecord& npc, const NorwendData::NorwendBattleDropItemData& data) {
    const Vector3 place = NetworkManager::s4cVector3(npc.baseinformation.position);
    ObjectId = npc.baseinformation.objectid;
    itemData = &data;
    // A position that is not a number is replaced by the origin, as it would spoil each later step
    // of the fall.
    GetObject().SetPosition(Places::IsNumber(place) ? place : Vector3());
    speed_ = GameSettingsHelper::NorwendBattleDropItemThrowUpPower();
    availableWait_ = GameSettingsHelper::NorwendBattleDropItemAvailableWaitTime();
    effect_.Play({.id = static_cast<int>(data.appearanceEffectID), .loop = true, .position = GetObject().Position()});
}

std::string NorwendBattleFieldDropItem::ItemExplanation() const {
    return itemData ? itemData->explanation.Str() : "";
}
bool NorwendBattleFieldDropItem::CanGetDropItem(const NorwendBattleBattleData& taker) const {
    if (!itemData || IsAcquired || availableWait_ > 0 || acquisitionWait_ > 0)
        return false;
    // Healing is refused at full health, and reloading while no bullet is spent or the menu is not
    // open. Other categories have no condition of their own.
    if (itemData->itemCategory == HealSingle)
        return taker.NowHp() < taker.MaxHp;
    const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>();
    return itemData->itemCategory != ReloadSingle || (menu && menu->IsConsumedBullet());
}
void NorwendBattleFieldDropItem::StartAcquisitionWait() {
    acquisitionWait_ = WAIT_TIME;
}
void NorwendBattleFieldDropItem::StartDisappearanceEffect() {
    // A second call changes nothing, so onRemove is raised once at most.
    if (std::exchange(IsAcquired, true))
        return;
    // Has to be read before the effect is ended. Without an effect there is nothing to wait for,
    // and the next frame destroys the object.
    disappearance_ = effect_.Get() ? WAIT_TIME : 0;
    effect_.End();
    onRemove.Raise(*this);
}

void NorwendBattleFieldDropItem::OnFrame() {
    availableWait_ -= Time::Delta();
    acquisitionWait_ -= Time::Delta();
    if (!isHitGround_)
        Fall();
    if (IsAcquired && (disappearance_ -= Time::Delta()) <= 0)
        GetObject().Destroy();
}
void NorwendBattleFieldDropItem::Fall() {
    constexpr float rayCheckHeight = 20;
    Vector3 place = GetObject().Position() + Vector3(0, speed_ * Time::Delta(), 0);
    speed_ -= GameSettingsHelper::NorwendBattleDropItemGravity() * Time::Delta();
    // Looks for ground only when no longer rising. The ray starts 20 above the new place and ends
    // at it, so it finds ground passed in this step: with ground at 0 and the item at -0.3, it
    // starts at 19.7, hits 0, and the item is put back there.
    const auto ground = speed_ <= 0 ? Physics::Raycast({place + Vector3(0, rayCheckHeight, 0), {0, -1, 0}},
                                                       rayCheckHeight, LayerUtility::MapCollision)
                                    : std::nullopt;
    if (ground) {
        place = ground->point;
        isHitGround_ = true;
    }
    GetObject().SetPosition(place);
    // The effect was started at a position, not on this object, so it has to be moved along.
    if (auto* effect = effect_.Get())
        effect->GetObject().SetPosition(place);
}
