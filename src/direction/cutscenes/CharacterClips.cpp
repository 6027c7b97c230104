/*
 * Clips that act on a character's model: its animation, face, eyes, head, pose, springs and
 * weapons. OnAwake looks for the component on or near the target that Bind gave, the other methods
 * drive it, and a clip that found nothing stays idle. Faces, head, weights and hidden weapons are
 * given back in OnLeave, while a movement and a moved weapon stay as they are. OnAwake runs again
 * at each Bind, so what it finds has to replace what it found before.
 */
#include "characters/actions/HeadLook.h"
#include "characters/parts/CharacterFaceController.h"
#include "characters/parts/EyeController.h"
#include "characters/parts/NorwendPoseController.h"
#include "characters/parts/SpringManager.h"
#include "characters/parts/WeaponController.h"
#include "core/Utility.h"
#include "core/assets/ResourceStore.h"
#include "direction/cutscenes/ClipData.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Curve.h"
#include "world/effects/EffectTransformController.h"
#include "world/effects/EquipmentEffectController.h"

// What the people of a cutscene do.

using namespace Norwend::Zoz;

// A movement of the body, or of the eyes. The clock of the cutscene moves it, and its last pose stays.
class ClipData_Motion : public ClipData {
    enum class eTarget { Body, Facial };
    friend bool ParseSetting(eTarget& value, std::string_view text) { return EnumNames::Parse(value, text); }

    // Its key is Target, but a member of that name would hide ClipData::Target().
    Setting<eTarget> Motion{"Target"};
    Setting<std::string> ClipPath{"ClipPath"};
    Setting<int> BlendFrame{"BlendFrame"}, StartFrame{"StartFrame"};  // how long it takes over; where it begins
    Setting<float> Speed{"Speed", 1};
    Setting<Curve> SpeedCurve{"SpeedCurve"};    // times that, by frame
    Setting<Curve> EyeU{"EyeU"}, EyeV{"EyeV"};  // how far the eyes are shifted, by second of the movement
    Shared<AnimationClip> clip_;
    Ref<Animation> TargetAnimation;
    Ref<AnimationState> TargetState;
    Ref<EyeController> EyeCtrl;

    std::string PreloadPath() const override { return ClipPath; }

    void OnAwake() override {
        const auto store = ResourceStore::Instance();
        if (!ClipPath->empty() && store)  // each time: before its bundle is there, it is a stand-in
            clip_ = store->LoadResource<AnimationClip>(ClipPath);
        // A body looks for no EyeController, so the eye curves count only for Facial.
        if (Motion == eTarget::Body) {
            TargetAnimation = clip_ ? Target().Find<Animation>() : nullptr;
            return;
        }
        EyeCtrl = Target().FindBelow<EyeController>();
        // The eyes may hang beside the target instead of below it, so the search goes on from its
        // parent.
        if (!EyeCtrl && Target().GetParent())
            EyeCtrl = Target().GetParent()->FindBelow<EyeController>();
        if (clip_ && EyeCtrl)
            TargetAnimation = EyeCtrl->GetObject().GetParent()->Require<Animation>();
    }

    void OnEnter(float /*frame*/) override {
        if (!TargetAnimation)
            return;
        // The path is also the name in the Animation, so movements with the same ClipPath add it
        // once and share one state.
        if (!TargetAnimation->HasClip(ClipPath))
            TargetAnimation->AddClip(clip_, ClipPath);
        // Frames to seconds: a BlendFrame of 15 is 0.25.
        TargetAnimation->CrossFade(ClipPath, static_cast<float>(BlendFrame) / 60);
        TargetState = TargetAnimation->GetState(ClipPath);
    }

    void OnUpdate(float frame) override {
        const float seconds = SecondsAt(frame);
        if (TargetState) {
            // With a speed of 0 the state doesn't run on by itself. The frame alone decides its
            // time, so a pause or a step back shows the pose of that frame.
            TargetState->speed = 0;
            TargetState->time = seconds;
        }
        if (EyeCtrl && !EyeU->empty())
            EyeCtrl->SetOffset({ValueAt(EyeU, seconds, 0), ValueAt(EyeV, seconds, 0)});
    }

    // A curve of speeds is added up frame by frame.
    float SecondsAt(float frame) const {
        auto at = static_cast<float>(StartFrame);
        // Without a curve, StartFrame 30 and Speed 2 give (30 + 2 * 15) / 60 = 1 second at frame
        // 15.
        if (SpeedCurve->size() < 2)
            return (at + Speed * frame) / 60;
        // Summed from frame 0 each time, so it doesn't matter how the frame was reached. With
        // StartFrame 0, Speed 1 and a curve of 0.5 throughout, frame 60 gives 30 / 60 = 0.5
        // seconds. Steps are whole: frame 2.5 adds those of 0, 1 and 2.
        for (float k = 0; k < frame; ++k)
            at += Speed * ValueAt(SpeedCurve, k, 1);
        // For frames below 0, after a jump back over the clip: frame -2 takes off the steps of 0
        // and -1. At most one of the two loops runs.
        for (float k = 0; k > frame; --k)
            at -= Speed * ValueAt(SpeedCurve, k, 1);
        return at / 60;
    }
};

// ---- Faces

class FaceClip : public ClipData {
protected:
    void OnAwake() override { FaceCtrl = Target().FindBelow<CharacterFaceController>(true); }
    Ref<CharacterFaceController> FaceCtrl;
};

// Add and Remove go by the same TableCode. Bind leaves a running clip before OnAwake looks for a
// new face, so Remove still goes to the face that had the Add.
class ClipData_Facial : public FaceClip {
    Setting<int> TableCode{"TableCode"};
    void OnEnter(float /*frame*/) override {
        if (FaceCtrl)
            FaceCtrl->Add(TableCode);
    }
    void OnLeave(float /*frame*/) override {
        if (FaceCtrl)
            FaceCtrl->Remove(TableCode);
    }
};

class ClipData_EyeStop : public FaceClip {
    void OnEnter(float /*frame*/) override {
        if (FaceCtrl)
            FaceCtrl->StopEyeAnimation();
    }
    void OnLeave(float /*frame*/) override {
        if (FaceCtrl)
            FaceCtrl->StartEyeAnimation();
    }
};

class ClipData_Mouth : public FaceClip {
    Setting<float> OpenMouthSize{"OpenMouthSize", 50};
    void OnEnter(float /*frame*/) override {
        if (FaceCtrl)
            FaceCtrl->SetTalkMouth(true, OpenMouthSize);
    }
    void OnLeave(float /*frame*/) override {
        if (FaceCtrl)
            FaceCtrl->SetTalkMouth(false);
    }
};

// ---- Bodies

class ClipData_LookAt : public ClipData {
    Bound<SceneObject> Who{"Target", Absent};
    Ref<HeadLook> Controller;

    // With nobody to look at, no HeadLook is asked for and the clip does nothing.
    void OnAwake() override { Controller = Who ? HeadLook::Of(Target()) : nullptr; }
    void OnUpdate(float frame) override {
        constexpr float kRamp = 5;  // frames in which the head turns, and turns back
        if (!Controller || !Who)
            return;
        // Taken anew in each frame, so the head follows somebody who moves.
        Controller->targetPosition = Who->Position();
        // In a clip of 60 frames the effect is 0.4 at frame 2, 1 from 5 to 55, and 0.6 at frame
        // 57.
        Controller->effect = Maths::Clamp01((frame < kRamp ? frame : Length() - frame) / kRamp);
    }
    void OnLeave(float /*frame*/) override {
        if (Controller)
            Controller->effect = 0;
    }
};

// Something lets go of the body for a while.
template <class T, float T::*weight>
class LettingGoClip : public ClipData {
    Setting<int> BlendFrame{"BlendFrame"};  // how long it takes to let go, and to take hold again
    Ref<T> holder_;
    float WeightBase = 1;

    void OnAwake() override {
        holder_ = Target().template FindBelow<T>(true);
        // The weight to come back to. CutsceneActor::Rebind leaves all its clips before it binds
        // the first, so this doesn't read a weight that another clip of the actor still holds
        // down.
        if (holder_)
            WeightBase = (*holder_).*weight;
    }
    void OnUpdate(float frame) override {
        const auto blend = static_cast<float>(BlendFrame);
        // Counts from the begin while letting go, then what is left to the end. With a blend of
        // 10, 60 frames and a base of 0.8 the weight is 0.4 at frame 5, 0 at 10 and 0.4 again at
        // 55.
        const float passed = frame < blend ? frame : Length() - frame;
        // A blend of 0 can't be divided by; it lets go at once.
        if (holder_)
            (*holder_).*weight = blend < 1 ? 0 : Maths::Clamp01(1 - passed / blend) * WeightBase;
    }
    void OnLeave(float /*frame*/) override {
        if (holder_)
            (*holder_).*weight = WeightBase;
    }
};
// Of the ground, and of what swings.
class ClipData_IKDisable : public LettingGoClip<NorwendPoseController, &NorwendPoseController::Weight> {};
// The same ramp on another member: dynamicRatio goes down to 0 and back to what it was.
class ClipData_PhysicsDisable : public LettingGoClip<SpringManager, &SpringManager::dynamicRatio> {};

// ---- Weapons

class ClipData_WeaponHide : public ClipData {
    enum class eTarget { All, Right, Left };
    friend bool ParseSetting(eTarget& value, std::string_view text) { return EnumNames::Parse(value, text); }
    Setting<eTarget> HideTarget{"HideTarget"};
    std::vector<Ref<WeaponController>> Controllers;

    void OnAwake() override {
        // All gets Main here as well, but the loop below doesn't compare it then.
        const auto hand = HideTarget == eTarget::Left ? Norwend::SlotSwitchType::Sub : Norwend::SlotSwitchType::Main;
        // Without this, the weapons of the last model would stay in the list after another Bind.
        Controllers.clear();
        for (auto* weapon : Target().FindAllBelow<WeaponController>(true))
            if (HideTarget == eTarget::All || weapon->SwitchType == hand)
                Controllers.emplace_back(weapon);
    }
    void OnEnter(float /*frame*/) override { Show(false); }
    void OnLeave(float /*frame*/) override { Show(true); }
    void Show(bool isShown) {
        for (const auto& weapon : Controllers) {
            // It may have been destroyed since OnAwake.
            if (!weapon)
                continue;
            weapon->GetObject().SetActive(isShown);
            // These effects belong to a controller above the weapon, so they are hidden through
            // it, apart from the weapon's own object.
            if (const auto* effects = weapon->GetObject().FindAbove<EquipmentEffectController>())
                for (const auto& effect : effects->WeaponAttachedEffectControllers())
                    if (effect)
                        effect->SetTemporaryHide(!isShown);
        }
    }
};

// Moves a weapon to another socket, where it stays.
class ClipData_WeaponAttach : public ClipData {
    Setting<int> Index{"Index"};                  // of the weapon
    Setting<int> TargetIndex{"TargetIndex", -1};  // of the one that has the socket; -1: the body
    Setting<std::string> TargetBone{"TargetBone"};
    Setting<Vector3> Rotation{"Rotation"}, Position{"Position"};
    Ref<SceneObject> weapon_, socket_;
    // Track::CreateClip therefore makes it one frame long.
    bool IsFixed() const override { return true; }

    void OnAwake() override {
        const auto weapons = Target().FindAllBelow<WeaponController>();
        // An index outside the list gives null. For Index that means nothing to move, for
        // TargetIndex that the socket is looked for on the body.
        const auto at = [&](int index) -> SceneObject* {
            const bool exists = index >= 0 && index < static_cast<int>(weapons.size());
            return exists ? &weapons[static_cast<std::size_t>(index)]->GetObject() : nullptr;
        };
        weapon_ = at(Index);
        const auto* holder = at(TargetIndex);
        socket_ = (holder ? *holder : Target()).FindDescendant(TargetBone.Get());
    }
    void OnEnter(float /*frame*/) override {
        // A weapon can't hang from a socket that is part of itself: the tree would close into a
        // ring.
        if (!weapon_ || !socket_ || socket_->IsBelow(*weapon_))
            return;
        weapon_->SetParent(*socket_);
        // The weapon sits right in the socket and keeps only its scale. Rotation and Position go
        // to its first child, so a weapon without children ignores them.
        weapon_->SetLocalPose({{}, {}, weapon_->LocalScale()});
        if (const auto& parts = weapon_->Children(); !parts.empty())
            parts[0]->SetLocalPose({Position, Quaternion::Euler(Rotation.Get()), parts[0]->LocalScale()});
    }
};

COMPONENT(ClipData_Motion);
COMPONENT(ClipData_Facial);
COMPONENT(ClipData_EyeStop);
COMPONENT(ClipData_Mouth);
COMPONENT(ClipData_LookAt);
COMPONENT(ClipData_IKDisable);
COMPONENT(ClipData_PhysicsDisable);
COMPONENT(ClipData_WeaponHide);
COMPONENT(ClipData_WeaponAttach);
