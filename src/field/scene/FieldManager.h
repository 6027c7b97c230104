#pragma once
#include "core/Instances.h"
#include "engine/Event.h"
#include "engine/Maths.h"
#include "models/OrderedMap.h"

namespace Norwend::Zoz {

class FieldObjectData;
class SelfPlayerFieldData;

// Everything that lives in the field.
class FieldManager : public Game::Manager::ManagerBase<FieldManager> {
public:
    // The player's own character stands still; what the finger has swiped so far may be forgotten with it.
    static void ForceSelfMoveStop(bool clearSwipeInfo);
    void OnClearGameCaches();
    static void AbortAutopilot();  // if it runs
    // The object walks along the points, `speed` times as fast as it usually does.
    void SendObjectMoveRequest(FieldObjectData& object, const std::vector<Vector3>& points, float speed);

    static void VisitBattle(std::uint32_t mode);                       // enum_response_battle_visit
    static Ref<FieldObjectData> GetFieldData(std::uint32_t objectId);  // null when it isn't in view

    Event<> OnFinishInAreaChange;                                   // the player has arrived in another area
    Ref<SelfPlayerFieldData> Self;                                  // none until the area is there
    OrderedMap<std::uint32_t, Ref<FieldObjectData>> CharacterList;  // who is in view, by object id
    bool IsInFishingMode = false;
};

}  // namespace Norwend::Zoz
