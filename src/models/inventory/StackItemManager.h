#pragma once
#include "core/Instances.h"
#include "engine/Event.h"
#include "masterdata/Records.h"

namespace Norwend::Zoz {

// A boost that the player has started with an item.
struct BoostItemEffectState {
    Ptr<const NorwendData::StackItem> stackItem;
    Ptr<const NorwendData::StackBoostItem> stackBoostItem;
    std::uint64_t ExpiredAt = 0;  // milliseconds of the server's time; 0: never

    auto BoostType() const { return stackBoostItem->boostType; }
};

// What items do when they are used, and the boosts that run.
class StackItemManager : public Game::Manager::ManagerBase<StackItemManager> {
public:
    Event<const std::vector<BoostItemEffectState>&> OnInitializeBoostItemEffects;  // all that run
    Event<const BoostItemEffectState&> OnBoostItemEffectStart;                     // or has another end now
    Event<const BoostItemEffectState&> OnBoostItemEffectEnd;
};

}  // namespace Norwend::Zoz
