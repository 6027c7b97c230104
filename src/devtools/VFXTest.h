#pragma once
#include <list>

#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

// A parade of effects: one after the other, each somewhere else. After five seconds it goes on to its next part, and
// after six it is gone.
class VFXTest : public NorwendBehaviour {
public:
    std::vector<int> VFX;
    float IntervalTime = 1;
    Event<int> onBegin;

private:
    void OnFrame() override;
    void OnHidden() override { shown_.clear(); }

    struct VFXTestInstance {
        HeldEffect effect{};
        float CurrentTime = 0;
        int Phase = 0;
    };
    std::list<VFXTestInstance> shown_;
    float CurrentTime = 0;
    std::size_t Index = 0;
};
