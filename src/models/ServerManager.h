#pragma once
#include "core/Instances.h"
#include "models/ServerListener.h"

namespace Norwend::Models {

// A manager of the field that talks to the server as models do: it asks, and hears what it has named in its
// constructor.
template <class T>
class ServerManager : public ServerListener {
public:
    static Ref<T> GetInstance() { return Slot::GetInstance(); }
    static void SetInstance(Shared<T> instance) { Slot::SetInstance(std::move(instance)); }

protected:
    static void RemoveInstance() { SetInstance(nullptr); }  // the last step of a manager's FinalizeManager

private:
    using Slot = Game::Manager::ManagerBase<T>;
};

}  // namespace Norwend::Models
