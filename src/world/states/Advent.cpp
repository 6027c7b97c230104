/*
 * Runs the entrance of an object: wait for the model, play the entrance action, show the object
 * and go over to IDLE. Showing hangs on the motion event, with the end of Run and OnEnd as
 * fallbacks, so an entrance without an action or one cut short still leaves the object visible.
 * The derived states choose the action.
 */
#include "characters/actions/MotionController.h"
#include "characters/looks/PlayerModelLoader.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "engine/Until.h"
#include "masterdata/PersonTableData.h"
#include "world/states/ObjectStateBase.h"

namespace Norwend::ObjectState {

// Appears. The object was hidden before it came: it is shown as soon as its model moves, and not in another pose.
class Appearance : public ObjectStateBase {
    // 0 means that there is nothing to play; Run then shows the object at once.
    virtual std::uint32_t AdventAction() const = 0;

    Routine Run(ObjectStateExtend) override {
        isViewed_ = false;
        co_await Until([this] { return HasModel(); });
        // Must come before the action, or its first motion event would be missed.
        Listen();
        if (const std::uint32_t action = AdventAction())
            co_await PlayToEnd(action);
        DisplayObject();
        Ctrl().RequestState(OBJECT_STATE::IDLE);
    }

    // Listens again for the new model, and starts the action only if it isn't already running.
    void OnResetModel() override {
        Listen();
        if (const std::uint32_t action = AdventAction(); action && !IsPlayingAction(action))
            PlayAction(action);
    }
    void OnEnd(std::optional<OBJECT_STATE> next) override {
        motions_.End();
        DisplayObject();
        // Without a next state the object would be left with none.
        if (!next)
            Ctrl().RequestState(OBJECT_STATE::IDLE);
    }

    // A missing switch controller or loader doesn't hold the entrance up.
    bool HasModel() const {
        const auto models = Owner().RangeSwithModelCtrl;
        const auto* loader = Owner().GetObject().Find<PlayerModelLoader>();
        return (!models || models->ActiveRootObject()) && !(loader && loader->IsLoading());
    }
    void Listen() {
        if (const auto motion = Owner().MotionCtrl)
            motions_.Add(motion->OnPlayMotion, this, &Appearance::OnPlayMotion);
    }
    void OnPlayMotion() { DisplayObject(); }
    void DisplayObject() {
        // Several paths lead here; the flag lets the first one through.
        if (!std::exchange(isViewed_, true))
            Ctrl().HideStateCharacter(false);
    }

    Following motions_;
    bool isViewed_ = false;
};

class Advent : public Appearance {
    std::uint32_t AdventAction() const override {
        return Owner().IsBattleData() ? ACTION_ID::B_ADVENT : Owner().IsFieldData() ? ACTION_ID::F_ADVENT : 0;
    }
};
OBJECT_STATE_CLASS(Advent)

class PopAdvent : public Appearance {
    std::uint32_t AdventAction() const override {
        const auto person = Owner().PersonData();
        return person && person->summonAnim ? person->summonAnim : ACTION_ID::B_POP_ADVENT;
    }
};
OBJECT_STATE_CLASS(PopAdvent)

}  // namespace Norwend::ObjectState
