#pragma once
#include "core/Instances.h"

namespace Norwend::Zoz {

class SelfPlayerFieldData;

// Everything that lives in the field.
class FieldManager : public Game::Manager::ManagerBase<FieldManager> {
public:
    Ref<SelfPlayerFieldData> Self;  // none until the area is there
};

}  // namespace Norwend::Zoz
