#pragma once
#include "Ref.h"

class PhysicsWorld;

namespace Physics {

// While one lives, nobody moves what can be hit: all questions of the current scene share one look at where that
// stands.
class Stillness {
public:
    Stillness();
    ~Stillness();
    Stillness(const Stillness&) = delete;

private:
    Ref<PhysicsWorld> world_;
};

}  // namespace Physics
