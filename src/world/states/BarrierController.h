#pragma once
#include <map>

#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "protocol/Forward.h"
#include "world/effects/HeldEffect.h"

class BattleObjectData;
class NorwendObjectData;

// The barriers that protect a fighter, one for each element; and the tile of armour of who has more health than he can
// have.
class BarrierController : public NorwendBehaviour {
public:
    struct BarrierInfo {
        std::uint32_t Attribute = 0;  // enum_attribute
        std::uint32_t ResistValue = 0, ResistMaxValue = 0;
        std::int32_t ColorCode = 0;  // 0: it colours nobody
        std::uint32_t battleDisableEffectId = 0;
        HeldEffect effect{};
    };
    Event<const BarrierInfo&> OnUpdateBarrier, OnDeleteBarrier;

    void OnRecvUpdateBarrier(const Norwend::Network::mission_protocol::battle_barrier_notify_struct& notify);
    void InvokeBarrier(const Norwend::Network::mission_protocol::battle_barrier_struct& barrier);
    void RemoveBarrierByAttribute(std::uint32_t attribute);
    void ClearBarrier();
    void OnRecycleState() { ClearBarrier(); }
    const std::map<std::uint32_t, BarrierInfo>& GetBarrierList() const { return barriers_; }  // by element

private:
    void OnWake() override;
    void OnFrame() override;
    Ref<NorwendObjectData> objectData_;
    Ref<BattleObjectData> battleData_;
    std::map<std::uint32_t, BarrierInfo> barriers_;
    HeldEffect armorTile_;
    bool haveArmorTile_ = false;
};
