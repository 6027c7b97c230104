/*
 * Short states that play fixed or given actions in order. They differ in how they end: Victory and
 * CrossRiver last until another state or a request ends them, while DramaEmotion is done after its
 * list.
 */
#include "world/states/ObjectStateBase.h"

namespace Norwend::ObjectState {

class Victory : public ObjectStateBase {
    Routine Run(ObjectStateExtend) override {
        // Keep never returns, so the lines below run only if the start action exists.
        if (!ExistAction(ACTION_ID::B_VICTORY_ST))
            co_await Keep(ACTION_ID::B_IDLE);
        co_await PlayToEnd(ACTION_ID::B_VICTORY_ST);
        co_await Keep(ACTION_ID::B_VICTORY_LP);
    }
};
OBJECT_STATE_CLASS(Victory)

// Wades through a river, as long as its mover says so.
class CrossRiver : public ObjectStateBase {
    Routine Run(ObjectStateExtend) override {
        co_await PlayToEnd(ACTION_ID::B_CROSS_RIVER_ST);
        PlayAction(ACTION_ID::B_CROSS_RIVER_LP);
        co_await Forever();
    }
    // Played however far the crossing has come, even during the start action.
    void OnEnd(std::optional<OBJECT_STATE>) override { PlayAction(ACTION_ID::B_CROSS_RIVER_ED); }
};
OBJECT_STATE_CLASS(CrossRiver)

// One action after the other.
class DramaEmotion : public ObjectStateBase {
    Routine Run(ObjectStateExtend extend) override {
        const auto* list = std::get_if<DramaEmotionExtend>(&extend);
        // Without a list the state is done at its first step. The pointer stays valid across the
        // waits, as extend is the routine's own copy.
        for (std::size_t i = 0; list && i < list->actionIdList.size(); ++i)
            co_await PlayToEnd(list->actionIdList[i]);
    }
};
OBJECT_STATE_CLASS(DramaEmotion)

}  // namespace Norwend::ObjectState
