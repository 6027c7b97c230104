#pragma once
#include "core/NorwendBehaviour.h"
#include "protocol/Forward.h"

class Label;
class UIRemainingTime;

// A task of the guild in an Enigma, and how far it is.
class UIEnigmaOrderBase : public NorwendBehaviour {
public:
    using Order = Norwend::Network::mission_protocol::enigma_order_struct;
    void Setup(const Order& order);

private:
    Bound<Label> orderTitleLabel{"orderTitleLabel"}, orderDescriptionLabel{"orderDescriptionLabel"},
        currentCountLabel{"currentCountLabel"}, maxCountLabel{"maxCountLabel"}, scoreLabel{"scoreLabel"};
    Bound<SceneObject> remainingTimeRoot{"remainingTimeRoot"};
    Bound<UIRemainingTime> remainingTime{"remainingTime"};
};
