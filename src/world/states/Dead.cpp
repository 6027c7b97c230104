/*
 * Plays out a fighter's death. Dead lets it fall, then either leaves the body lying with its
 * collider off or shows an effect, hides it and reports to the controller through
 * OnFinishOfDeadState. DeadBlowOff hides it at once and reports later, and DeadLoop only keeps the
 * lying action. Dead and DeadBlowOff hold the ImmobilizedByDeath flag from Run until OnEnd, and
 * wait forever after their last step, so they have to be ended from outside.
 */
#include "engine/CharacterController.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "world/effects/EffectRootController.h"
#include "world/states/ObjectStateBase.h"

using Norwend::Zoz::FieldScene;

namespace Norwend::ObjectState {

static bool IsInColosseum() {
    return FieldScene::isValid() &&
           FieldScene::GetInstance()->InternalState() == FieldScene::InternalStateType::ColosseumScene;
}

// Players and their like lie where they have fallen until somebody helps them up. Monsters, things and what was
// summoned vanish, and are gone a little later.
class Dead : public ObjectStateBase {
    bool IsEraseObject() const { return Owner().IsMob() || Owner().IsGimmick() || Owner().IsSummon; }

    Routine Run(ObjectStateExtend extend) override {
        const auto* given = std::get_if<DeadExtend>(&extend);
        const DeadExtend death = given ? *given : DeadExtend();
        Owner().ImmobilizedFlag.On(NorwendObjectData::ImmobilizedByDeath);
        Ctrl().MoveVector = {};
        // Somebody who is dead from the outset skips the fall and lies there at once; those who
        // are to be erased fall in any case.
        if (IsEraseObject() || !death.isInitializeDead)
            co_await PlayToEnd(ACTION_ID::B_DEATH_ST);
        PlayAction(ACTION_ID::B_DEATH_LP);
        // In the colosseum, battle data that is not Norwend vanishes too, although IsEraseObject
        // is false for it.
        if (!IsEraseObject() && !(IsInColosseum() && Owner().IsBattleData() && !Owner().IsNorwend())) {
            SetCollider(false);
            co_await Forever();
        }
        Explode(static_cast<int>(death.effectID));
        co_await NextFrame();
        Ctrl().HideStateCharacter(true);
        isVanished_ = true;
        constexpr float kMobDeleteWaitTime = 1;
        // Counts frame times until they exceed the limit: at 0.25 a frame it waits five frames, as
        // a sum of exactly 1 still passes.
        for (float time = 0; time <= kMobDeleteWaitTime; time += Time::Delta())
            co_await NextFrame();
        Ctrl().OnFinishOfDeadState();
        co_await Forever();
    }

    void Explode(int effect) const {
        if (!effect || !Owner().EffectRoot)
            return;
        // Half the height above the object's position: 1 up for a Height of 2.
        const Vector3 place = Owner().GetObject().Position() + Vector3(0, Owner().Height / 2, 0);
        Owner().EffectRoot->CreateEffectToController({.id = effect, .position = place}, {});
    }

    void SetCollider(bool enabled) const {
        if (Owner().CharacterCtrl)
            Owner().CharacterCtrl->SetEnabled(enabled);
    }

    void OnEnd(std::optional<OBJECT_STATE>) override {
        // Unhides only what Run got as far as hiding, and clears the flag so that a later end does
        // not repeat it.
        if (std::exchange(isVanished_, false)) {
            Ctrl().HideStateCharacter(false);
            Owner().SetVisible(true);
        }
        if (!IsEraseObject())
            SetCollider(true);
        Owner().ImmobilizedFlag.Off(NorwendObjectData::ImmobilizedByDeath);
    }

    bool isVanished_ = false;
};
OBJECT_STATE_CLASS(Dead)

// Thrown out of the world: nobody sees it again.
class DeadBlowOff : public ObjectStateBase {
    Routine Run(ObjectStateExtend) override {
        Owner().ImmobilizedFlag.On(NorwendObjectData::ImmobilizedByDeath);
        Owner().SetVisible(false);
        // The end may be reported only after the server has confirmed the death; until then the
        // object is merely invisible.
        co_await Until([this] { return Ctrl().isRecvServerDead; });
        Ctrl().OnFinishOfDeadState();
        co_await Forever();
    }
    void OnEnd(std::optional<OBJECT_STATE>) override {
        Owner().SetVisible(true);
        Owner().ImmobilizedFlag.Off(NorwendObjectData::ImmobilizedByDeath);
    }
};
OBJECT_STATE_CLASS(DeadBlowOff)

// Lies there while a result is shown.
class DeadLoop : public ObjectStateBase {
    Routine Run(ObjectStateExtend) override { return Keep(ACTION_ID::B_DEATH_LP); }
};
OBJECT_STATE_CLASS(DeadLoop)

}  // namespace Norwend::ObjectState
