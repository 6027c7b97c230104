#pragma once
#include "core/Instances.h"
#include "core/settings/Deployment.h"
#include "engine/Device.h"

namespace Norwend::Zoz {

// Where the player may review the game. The tutorial asks for it once, and makes this when it does.
class ReviewManager : public Game::Manager::ManagerBase<ReviewManager> {
public:
    void InitializeManager() {}
    bool CanReviewInApp() const { return false; }  // the game has no page of its own for it
    void RequestReview() const { Device::OpenUrl(Deployment::Current().storePage); }
};

}  // namespace Norwend::Zoz
