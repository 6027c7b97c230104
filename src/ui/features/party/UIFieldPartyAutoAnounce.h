#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "protocol/Forward.h"

// Tells who travels alone that there are parties that look for members. It asks the server from time to time.
class UIFieldPartyAutoAnounce : public NorwendBehaviour {
private:
    using Parties = std::vector<Norwend::Network::mission_protocol::field_party_struct>;
    void OnShown() override;
    void OnHidden() override;
    void TryRun();
    void OnIntervalChanged();
    void StopAnounceProcess();
    Routine Announce(float seconds);
    void OnReceiveFieldPartyList(const Parties& parties);  // whoever has asked for it
    void OnClickOpenPartyListForce();

    Bound<SceneObject> anouceNotifyRootObj{"anouceNotifyRootObj"};
    Handler onOpen_{"OnClickOpenPartyListForce", this, &UIFieldPartyAutoAnounce::OnClickOpenPartyListForce};
    RoutineHandle autoAnounceRoutine;
    std::optional<double> askAt_;
};
