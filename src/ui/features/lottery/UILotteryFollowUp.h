#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "models/lottery/LotteryInfo.h"

class Label;
class UIIcon;

// What the player can do once he has seen what he has drawn: go back, draw the same again, or the next step of a chain.
class UILotteryFollowUp : public NorwendBehaviour {
public:
    using Info = Norwend::Zoz::LotteryInfo;
    void Hide();
    // `drawn`: as it was before that draw; none: nobody knows where it came from. `isLast`: it can't be repeated.
    void Show(const std::optional<Info>& drawn, bool isLast);

    bool CanReturn() const;
    const std::optional<Info>& Next() const { return next_; }  // of the chain

private:
    Bound<SceneObject> returnButton{"returnButton"}, closeButton{"closeButton"}, onceMoreButton{"onceMoreButton"},
        openNextButton{"openNextButton"};
    Bound<Label> remainingCountLabel{"remainingCountLabel"}, stepUpCountLabel{"stepUpCountLabel"},
        nextCountLabel{"nextCountLabel"}, nextPriceLabel{"nextPriceLabel"};
    Bound<UIIcon> nextPriceIcon{"nextPriceIcon"};
    std::optional<Info> next_;
};
