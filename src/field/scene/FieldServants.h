#pragma once
#include "field/scene/CreationQueue.h"
#include "models/OrderedMap.h"
#include "models/ServerListener.h"

namespace Norwend::Zoz {

class FieldManager;
class ServantFieldData;

// The characters that go along with players, one each.
class FieldServants : public Models::ServerListener {
public:
    using Record = Network::mission_protocol::characterinformation_struct;
    OrderedMap<std::uint32_t, Ref<ServantFieldData>> ServantList;  // by their masters' object ids

    explicit FieldServants(FieldManager& field);
    void OnUpdate() { changed_.Step(); }
    Routine CreateServant(std::uint32_t masterId, Record info);    // unless the player doesn't want to see it
    void ShowServant(std::uint32_t masterId, const Record& info);  // in place of the one that is there, or on its way
    void DestroyServant(std::uint32_t masterId);
    void UpdateServantSlotShowState();  // the player may have put its weapons away

private:
    void OnUpdateServant(std::uint32_t objectId, const Record& info);
    void Remove(std::uint32_t masterId);

    FieldManager& field_;
    CreationQueue changed_;
};

}  // namespace Norwend::Zoz
