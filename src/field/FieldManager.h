#pragma once
#include "core/Instances.h"

namespace Norwend::Zoz {

class SelfPlayerFieldData;

// Everything that lives in the field.
class FieldManager : public Game::Manager::ManagerBase<FieldManager> {
public:
    // The player's own character stands still; what the finger has swiped so far may be forgotten with it.
    static void ForceSelfMoveStop(bool clearSwipeInfo);

    Ref<SelfPlayerFieldData> Self;  // none until the area is there
};

}  // namespace Norwend::Zoz
