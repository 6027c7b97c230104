#pragma once
#include <deque>

#include "core/NorwendBehaviour.h"
#include "protocol/raid_battle_award_struct.h"

class Label;

// Tells one after the other who has landed the last hit on a giant, its core or a part of it.
class UIBattleRaidNotification : public NorwendBehaviour {
public:
    Setting<bool> isAnotherPlayer{"isAnotherPlayer"};  // else the player himself

private:
    using Award = Norwend::Network::mission_protocol::raid_battle_award_struct;
    void OnShown() override;
    void OnFrame() override;
    void OnRaidAnotherNotification(const std::vector<Award>& awards);

    Bound<SceneObject> notice{"notice"};
    BoundList<SceneObject> signs{"signs", 3};  // a giant, a part, its core
    Bound<Label> honorNameLabel{"honorNameLabel"}, playerNameLabel{"playerNameLabel"};
    Setting<float> seconds{"seconds", 3};
    std::deque<Award> raidInfoList;
    float left_ = 0;
};
