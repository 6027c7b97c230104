#pragma once
#include "ui/widgets/UIRemainingTime.h"

// How long an offer of a trade stands, or until when the player has to wait for the next one.
class TradeCountdown : public CountdownLabel {
public:
    Bound<Label> timeLabel{"timeLabel"};
    Setting<bool> hidesDays{"hidesDays"};  // else they count as hours
    void Set(std::uint64_t endSeconds);    // by the server's clock

private:
    void ShowRest(const Rest& rest) override;
    void ShowEnd() override { ShowRest(Rest(0)); }
};
