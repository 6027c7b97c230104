#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/norwendbattle_npc_struct.h"
#include "world/effects/HeldEffect.h"

class NorwendBattleBattleData;
namespace NorwendData {
struct NorwendBattleDropItemData;
}

// A thing on the battlefield: it is thrown up, falls, and waits for somebody to take it.
class NorwendBattleFieldDropItem : public NorwendBehaviour {
public:
    using NpcRecord = Norwend::Network::mission_protocol::norwendbattle_npc_struct;
    void Initialize(const NpcRecord& npc, const NorwendData::NorwendBattleDropItemData& data);

    std::uint32_t ObjectId = 0;
    Ptr<const NorwendData::NorwendBattleDropItemData> itemData;
    std::string ItemExplanation() const;
    bool CanGetDropItem(const NorwendBattleBattleData& taker) const;
    void StartAcquisitionWait();  // until the server has answered, or forgotten
    void StartDisappearanceEffect();
    bool IsAcquired = false;  // it is leaving
    Event<NorwendBattleFieldDropItem&> onRemove;

private:
    void OnFrame() override;
    void Fall();

    HeldEffect effect_;
    float speed_ = 0;  // upwards
    bool isHitGround_ = false;
    float availableWait_ = 0, acquisitionWait_ = 0, disappearance_ = 0;  // seconds left
};
