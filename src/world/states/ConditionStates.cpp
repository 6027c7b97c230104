/*
 * Keeps a fighter in the pose, material or colour that a condition gives it, until the state is
 * ended from outside; no Run here finishes by itself. The common Run copies the action ids from
 * the owner's ConditionCtrl, plays the start action, calls Begin and then keeps the loop action
 * going. OnEnd calls Release and then plays the end action. Materials, colours and pauses belong
 * to the owner and outlast the state, so what Begin changes there has to be undone in Release.
 * BePredation replaces both Run and OnEnd and plays none of the condition's actions.
 */
#include "characters/looks/CharaMaterialChanger.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "masterdata/GameSettingsHelper.h"
#include "world/TheBattle.h"
#include "world/objects/BattleObjectData.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateBase.h"

// What conditions make of somebody. The condition has the actions; it also ends the state.

namespace Norwend::ObjectState {

using Zoz::CharaMaterialChanger;

class ActionObject : public ObjectStateBase {
protected:
    virtual void Begin(const ObjectStateExtend&) {}
    virtual void Release() {}
    // Returning false lets a state end without the condition's end action, even if the condition
    // has one.
    virtual bool HasEndAction() const { return true; }

    Routine Run(ObjectStateExtend extend) override {
        const auto& condition = Owner().ConditionCtrl;
        hasAction_ = condition && condition->hasAction;
        if (hasAction_) {
            // Copied on entry, because the controller's fields follow the condition that is shown
            // and may have changed by the time OnEnd needs the end action.
            loopAction_ = condition->loopActionID;
            endAction_ = condition->endActionID;
            PlayAction(condition->startActionID);
        }
        Begin(extend);
        for (;;) {
            co_await NextFrame();
            // Catches the end of the start action as well as that of a loop action that runs out.
            // Without actions the loop only waits, which keeps the state alive.
            if (hasAction_ && Actions() && Actions()->IsActionDone())
                PlayAction(loopAction_);
        }
    }
    void OnEnd(std::optional<OBJECT_STATE>) override {
        // Release goes first so that an action paused by Begin is restarted before the end action
        // is asked for.
        Release();
        if (hasAction_ && HasEndAction())
            PlayAction(endAction_);
    }

    void PauseAction() const {
        if (Actions())
            Actions()->PauseAction();
    }
    void RestartAction() const {
        if (Actions())
            Actions()->RestartAction();
    }

private:
    bool hasAction_ = false;
    std::uint32_t loopAction_ = 0, endAction_ = 0;
};

class Stationary : public ActionObject {
protected:
    // Clears the movement once, on entry; nothing here clears it again while the state lasts.
    void Begin(const ObjectStateExtend&) override { Ctrl().MoveVector = {}; }
};
class Immobilized : public Stationary {};

class Faint : public Stationary {};
class Sleep : public Stationary {};
// Unlike its neighbours it leaves MoveVector as it was.
class Paralysis : public ActionObject {};
class Predation : public Immobilized {};

// Its pose freezes once the material has covered it.
template <CharaMaterialChanger::MaterialType kMaterial>
class Covered : public Immobilized {
    void Begin(const ObjectStateExtend& extend) override {
        Immobilized::Begin(extend);
        // Without a MaterialChanger there is no callback either, so the pose is not paused.
        if (Owner().MaterialChanger)
            Owner().MaterialChanger->ChangeMaterial(kMaterial, Callback<>(this, [this] {
                                                        // The change may be completed after the state has
                                                        // ended; pausing then would freeze whatever action
                                                        // plays next.
                                                        if (!IsDone())
                                                            PauseAction();
                                                    }));
    }
    void Release() override {
        if (Owner().MaterialChanger)
            Owner().MaterialChanger->Reset(kMaterial);
        // Called even if the material never finished covering the body and nothing was paused.
        RestartAction();
    }
};
class Stone : public Covered<CharaMaterialChanger::MaterialType::Stone> {};
class Restriction : public Covered<CharaMaterialChanger::MaterialType::Stone> {};
class Frozen : public Covered<CharaMaterialChanger::MaterialType::Frozen> {};
class Crystal : public Covered<CharaMaterialChanger::MaterialType::Crystal> {};

class Solid : public Immobilized {
protected:
    void Begin(const ObjectStateExtend& extend) override {
        Immobilized::Begin(extend);
        // Run has already asked for the start action, so it is that action which is held, with no
        // wait for a material.
        PauseAction();
    }
    void Release() override { RestartAction(); }
};

// Time stands still for it: it is seen as a negative.
class Stop : public Solid {
    void Begin(const ObjectStateExtend& extend) override {
        SetNegative(1);
        Solid::Begin(extend);
    }
    void Release() override {
        SetNegative(0);
        Solid::Release();
    }
    void SetNegative(float value) const {
        if (Owner().MaterialChanger)
            Owner().MaterialChanger->ApplyMaterialParamater("_Negative", value);
    }
};

class Invincible : public ActionObject {
    void Begin(const ObjectStateExtend&) override {
        if (Owner().ColorCtrl)
            Owner().ColorCtrl->Add(CharacterMaterialColorID::Invincible);
    }
    void Release() override {
        if (Owner().ColorCtrl)
            Owner().ColorCtrl->Delete(CharacterMaterialColorID::Invincible);
    }
    bool HasEndAction() const override { return false; }
};

// Swallowed: it shrinks on its way into somebody else, and comes out where it was.
class BePredation : public Immobilized {
    Routine Run(ObjectStateExtend extend) override {
        SceneObject& object = Owner().GetObject();
        // Taken before anything moves. The scale is replaced by the local one, since SetLocalScale
        // is what shrinks it and later restores it.
        before_ = object.WorldPose();
        before_.scale = object.LocalScale();
        Begin(extend);
        PauseAction();
        const auto* condition = std::get_if<ConditionExtend>(&extend);
        // With no ConditionExtend or no such object, eater is null, the loop below is skipped and
        // the object is hidden at once.
        const Ref<BattleObjectData> eater = condition ? TheBattle::Find(condition->targetObjectId) : nullptr;
        const float speed = Zoz::GameSettingsHelper::BattleBePredationAnimationSpeedRate();
        constexpr float kSwallowed = 0.1f;  // squared
        const auto isOutside = [&] {
            return eater && (eater->GetObject().Position() - object.Position()).SquaredLength() >= kSwallowed;
        };
        for (float part = 0; isOutside();) {
            co_await NextFrame();
            part = Maths::Clamp01(part + Time::Delta() * speed);
            // Aims at where the eater is now, so a moving eater is followed. With an eater
            // standing 3 away, part 0.8 leaves 0.6 (squared 0.36) and goes on; part 0.9 leaves 0.3
            // (squared 0.09) and ends the loop at a tenth of the scale.
            if (eater)
                object.SetPosition(Lerp(before_.position, eater->GetObject().Position(), part));
            object.SetLocalScale(before_.scale * (1 - part));
        }
        Owner().SetVisible(false);
        co_await Forever();
    }

    void OnEnd(std::optional<OBJECT_STATE>) override {
        // Once a result is shown the position is left alone; scale, visibility and action are
        // restored in either case.
        if (!TheBattle::IsResultShown())
            Owner().GetObject().SetPosition(before_.position);
        Owner().GetObject().SetLocalScale(before_.scale);
        Owner().SetVisible(true);
        RestartAction();
    }
    Pose before_;
};

OBJECT_STATE_CLASS(Stationary)
OBJECT_STATE_CLASS(Immobilized)
OBJECT_STATE_CLASS(Faint)
OBJECT_STATE_CLASS(Sleep)
OBJECT_STATE_CLASS(Paralysis)
OBJECT_STATE_CLASS(Predation)
OBJECT_STATE_CLASS(Stone)
OBJECT_STATE_CLASS(Restriction)
OBJECT_STATE_CLASS(Frozen)
OBJECT_STATE_CLASS(Crystal)
OBJECT_STATE_CLASS(Solid)
OBJECT_STATE_CLASS(Stop)
OBJECT_STATE_CLASS(Invincible)
OBJECT_STATE_CLASS(BePredation)

}  // namespace Norwend::ObjectState
