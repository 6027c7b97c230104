#pragma once
#include <optional>

#include "engine/Maths.h"
#include "models/ServerListener.h"
#include "protocol/Forward.h"

namespace Norwend::Models {
class AutoMoveModel;
}

namespace Norwend::Zoz {

class FieldManager;
class FieldObjectData;

// Watches over the player's character while it walks by itself: sees when it arrives, is stuck or has lost its target,
// and sends it on after each change of the place.
class AutoMoveWatch : public Models::ServerListener {
public:
    explicit AutoMoveWatch(FieldManager& field);
    void InitializeManager();  // with what the server has tuned
    void OnUpdate();
    void CheckAndRebootAutoMove();  // the player has arrived in a place
    static void SendAutoMove(std::uint32_t areaCode, std::uint32_t blockId,
                             std::uint32_t rectId);  // the server knows the way
    bool IsSendAutoMove() const { return delay_ > 0; }

private:
    using Way = Models::AutoMoveModel;
    void OnAutoMoveUpdate(Way& way);
    void OnRecvChangeAutopilotModeNotify(std::uint32_t objectId, std::uint32_t mode);
    void OnRecvFailedAutoMove();

    void FindAutoMoveNpc(Way& way);
    Ref<FieldObjectData> FindAutoMoveNpcFromCharacterList(const Way& way, bool isForFight) const;
    void HoldAutopilot(const Way& way);
    void FollowAutopilot(Way& way);
    using Winners = std::vector<Network::mission_protocol::instancedungeon_event_account_struct>;
    void OnDungeonCleared();
    void UpdateStopOverPoint(Way& way);
    void UpdateAutoMoveForTarget(Way& way);
    void AutoMovePositionUpdateCheck(Way& way);
    void AutoMoveTargetExistenceCheck(Way& way);
    void StartHabitatAutoMove(Way& way);
    Vector3 Here() const;

    FieldManager& field_;
    float reachingDistance_ = 2, stopOverReachingDistance_ = 0.2f, checkDistance_ = 2, checkInterval_ = 2.5f;
    float delay_ = 0, untilCheck_ = 2.5f;
    std::optional<Vector3> checkedPosition_;
};

}  // namespace Norwend::Zoz
