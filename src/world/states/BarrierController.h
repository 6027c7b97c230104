#pragma once
#include <map>

#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "protocol/Forward.h"

// The barriers that protect a fighter, one for each element.
class BarrierController : public NorwendBehaviour {
public:
    struct BarrierInfo {
        std::uint32_t Attribute = 0;  // enum_attribute
        std::uint32_t ResistValue = 0, ResistMaxValue = 0;
        std::int32_t ColorCode = 0;
    };
    Event<const BarrierInfo&> OnUpdateBarrier, OnDeleteBarrier;

    void OnRecvUpdateBarrier(const Norwend::Network::mission_protocol::battle_barrier_notify_struct& notify);
    void InvokeBarrier(const Norwend::Network::mission_protocol::battle_barrier_struct& barrier);
    void RemoveBarrierByAttribute(std::uint32_t attribute);
    void ClearBarrier();
    void OnRecycleState() { ClearBarrier(); }
    const std::map<std::uint32_t, BarrierInfo>& GetBarrierList() const { return barriers_; }  // by element

private:
    std::map<std::uint32_t, BarrierInfo> barriers_;
};
