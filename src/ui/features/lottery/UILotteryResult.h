#pragma once
#include "engine/Event.h"
#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
enum class LOTTERY_CATEGORY : std::int32_t;
}

// Shows what a lottery has drawn.
class UILotteryResult : public PlainWindow {
public:
    using Items = std::vector<Norwend::Network::mission_protocol::bought_lottery_pack_item>;

    Event<> OnFinish;  // all of it has been shown
    // The second ones had no place in the inventory.
    void Play(std::uint64_t lotteryCode, NorwendData::LOTTERY_CATEGORY category, const Items& items,
              const Items& overflowItems, const std::string& title);
    virtual void StepNextProduction();
    void ReturnToTopMenu();
};
