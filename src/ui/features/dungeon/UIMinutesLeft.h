#pragma once
#include "ui/widgets/UIRemainingTime.h"

// Minutes and seconds until a point of the server's clock.
class UIMinutesLeft : public CountdownLabel {
public:
    Callback<> OnExpired;
    void Set(std::uint64_t limitTime) { Begin(limitTime, 0); }

private:
    void ShowRest(const Rest& rest) override;
    void ShowEnd() override;
    Bound<Label> timeLabel{"timeLabel"};
};
