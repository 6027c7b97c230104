#pragma once
#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {
class ActiveBlockEventLocation;
}

// On the mark of something that can be gathered: tells the server when the player comes there. Who has an eye for it
// reaches further.
class UIFieldMaterialInfo : public NorwendBehaviour {
public:
    void SetRectInfo(Norwend::Zoz::ActiveBlockEventLocation& location) { location_ = location; }

private:
    void OnFrame() override;
    Ref<Norwend::Zoz::ActiveBlockEventLocation> location_;
    bool IsTouching = false;  // he was there a frame ago
};
