/*
 * Clips that steer the cutscene's cameras and the screen camera while they run. They find their
 * camera in OnAwake, when they are bound, or ask Player() for the screen camera each time, and
 * without one they do nothing. What they switch on is taken back in OnLeave, but the look clips
 * need no OnLeave, and a camera once switched to stays. Some write the same fields, so of two that
 * run at once the one updated later counts.
 */
#include "CameraClips.h"

#include "direction/cameras/CameraUtil.h"
#include "direction/cutscenes/CutsceneActor.h"
#include "direction/cutscenes/CutsceneCamera.h"
#include "direction/cutscenes/CutscenePlayer.h"
#include "direction/cutscenes/CutsceneRenderCamera.h"
#include "direction/cutscenes/CutsceneScreenCamera.h"
#include "engine/ComponentType.h"
#include "engine/Curve.h"

// What cameras do, and the picture as a whole.

using Mode = CutsceneCamera::eCameraMode;

// ---- Where a camera looks. It forgets that after each frame.

class LookClip : public ClipData {
protected:
    // Runs at each Bind, so a replaced model brings its own camera.
    void OnAwake() override { RefCamera = Target().FindBelow<CutsceneCamera>(true); }
    Ref<CutsceneCamera> RefCamera;
};

class ClipData_LookLocalTarget : public LookClip {
    void OnUpdate(float /*frame*/) override {
        if (RefCamera)
            RefCamera->CameraMode = Mode::LocalTarget;
    }
};

class ClipData_LookWorldTarget : public LookClip {
    Bound<SceneObject> TargetObject{"TargetObject", Absent};

    void OnUpdate(float /*frame*/) override {
        // Without a TargetObject the mode isn't touched either, so this clip doesn't choose
        // WorldTarget with nothing to look at.
        if (!RefCamera || !TargetObject)
            return;
        RefCamera->CameraMode = Mode::WorldTarget;
        RefCamera->WorldTarget = TargetObject;
    }
};

class ClipData_LookMoveDirection : public LookClip {
    void OnUpdate(float /*frame*/) override {
        if (RefCamera)
            RefCamera->CameraMode = Mode::MoveDirection;
    }
};

// Tilts it to one side.
class ClipData_ApplyYUp : public LookClip {
    Setting<bool> EnableTargetZ{"EnableTargetZ"}, EnableCurve{"EnableCurve"};
    Setting<Curve> Roll{"Roll"};  // degrees by frame

    void OnUpdate(float frame) override {
        if (!RefCamera)
            return;
        RefCamera->IsApplyYUp = true;
        // The curve goes before the target's z: with both settings on, only the curve's flag is
        // set. The four fields are written together, so nothing is left of another clip's tilt.
        RefCamera->IsApplyYUp_TargetZ = EnableTargetZ && !EnableCurve;
        RefCamera->IsApplyYUp_Curve = EnableCurve;
        RefCamera->ApplyYUp_CurveValue = EnableCurve ? ValueAt(Roll, frame, 0) : 0;
    }
};

// ---- Which camera

void ClipData_SwitchCamera::OnAwake() {
    // Root 1 goes to RefCamera[0], root 10 to RefCamera[9]. A root that isn't found leaves its
    // entry as it was.
    for (const auto* actor : Player().GetObject().FindAllBelow<CutsceneActor>(true))
        for (std::size_t i = 0; i < kCameras; ++i)
            if (actor->ActorType == CutsceneData::eActorType::CameraRoot &&
                actor->GetObject().name == std::to_string(i + 1) + "_CameraRoot")
                RefCamera[i] = actor->GetObject();
}

void ClipData_SwitchCamera::OnEnter(float /*frame*/) {
    if (!HasCameras())
        return;
    if (auto* screen = Player().ScreenCamera()) {
        // A clip of one frame has a FadeLength of 0, which is a hard cut. Scrubbing cuts as well.
        const bool isFading = FadeLength() > 0 && !Player().IsScrubbing();
        // Before the switch below, since the picture that fades is the old camera's.
        if (isFading)
            screen->SetupCrossFade();
        screen->CrossFadeRate = isFading ? 1 : 0;
    }
    // Targets count from 1 and the list from 0: target 3 is RefCamera[2].
    CameraUtil::SwitchCutsceneCamera(RefCamera, static_cast<std::size_t>(CameraTarget - 1));
}

// Follow calls this right after OnEnter too. A clip from 0 to 11 has a FadeLength of 10: the rate
// is 0.5 at frame 5 and 0 at frame 10, and the clamp holds it there at 11.
void ClipData_SwitchCamera::OnUpdate(float frame) {
    auto* screen = Player().ScreenCamera();
    if (screen && HasCameras() && FadeLength() > 0 && !Player().IsScrubbing())
        screen->CrossFadeRate = Maths::Clamp01(1 - frame / FadeLength());
}

// The clip can be left before the rate is down to 0, when time jumps or the cutscene ends; the
// rest of the old picture goes here.
void ClipData_SwitchCamera::OnLeave(float /*frame*/) {
    if (auto* screen = Player().ScreenCamera(); screen && HasCameras() && !Player().IsScrubbing())
        screen->CrossFadeRate = 0;
}

// ---- How it draws

class ClipData_DoF : public ClipData {
    Bound<SceneObject> FocalTarget{"FocalTarget", Absent};
    Ref<CutsceneRenderCamera> RefCamera;

    void OnAwake() override { RefCamera = Target().FindBelow<CutsceneRenderCamera>(true); }
    // Without a FocalTarget this passes null, the same as after the clip.
    void OnUpdate(float /*frame*/) override { Focus(FocalTarget.Get()); }
    void OnLeave(float /*frame*/) override { Focus(nullptr); }
    void Focus(SceneObject* target) {
        if (RefCamera)
            RefCamera->DepthOfFieldFocalTarget = target;
    }
};

class ClipData_MotionBlur : public ClipData {
    Ref<CutsceneRenderCamera> RefCamera;

    void OnAwake() override { RefCamera = Target().FindBelow<CutsceneRenderCamera>(true); }
    // Set in each frame, so the blur comes back if another such clip ends while this one runs.
    void OnUpdate(float /*frame*/) override { SetBlur(true); }
    void OnLeave(float /*frame*/) override { SetBlur(false); }
    void SetBlur(bool on) {
        if (RefCamera)
            RefCamera->EnableMotionBlur = on;
    }
};

// ---- The screen

class ClipData_FadeIn : public ClipData {
protected:
    Setting<Color> FadeColor{"FadeColor", Color::Clear()};

    void SetFade(float rate) {
        if (auto* screen = Player().ScreenCamera())
            screen->SetFade(rate, FadeColor);
    }

private:
    // From 0 to 60 the rate is 0.75 at frame 15. A clip without length has a Progress of 1, so the
    // picture is free at once.
    void OnUpdate(float frame) override { SetFade(1 - Progress(frame)); }
    void OnLeave(float /*frame*/) override { SetFade(0); }
};

// The screen stays covered.
class ClipData_FadeOut : public ClipData_FadeIn {
    void OnUpdate(float frame) override { SetFade(Progress(frame)); }
    // The frame is below 0 only when time went back past the begin; then the cover goes. Past the
    // end, or when the cutscene stops within the clip, it stays.
    void OnLeave(float frame) override { SetFade(frame >= 0 ? 1 : 0); }
};

class ClipData_Grayscale : public ClipData {
    // The type needs its :: because the member of the same name hides it.
    Setting<::Color> Color{"Color"};
    Setting<CutsceneScreenCamera::ColorBlendMode> BlendMode{"BlendMode"};
    Setting<Curve> AlphaCurve{"AlphaCurve"};  // its strength, from 0 to 1 in the course of the clip

    void OnUpdate(float frame) override {
        auto* screen = Player().ScreenCamera();
        if (!screen)
            return;
        screen->EnableGrayscale = true;
        screen->GrayscaleColor = Color;
        // The line above takes the colour fresh from the setting; without that the alpha would
        // shrink from frame to frame. 0.8 in the setting and 0.5 on the curve make 0.4.
        screen->GrayscaleColor.a *= ValueAt(AlphaCurve, Progress(frame), 1);
        screen->GrayscaleColorBlendMode = BlendMode;
    }
    void OnLeave(float /*frame*/) override {
        if (auto* screen = Player().ScreenCamera())
            screen->EnableGrayscale = false;
    }
};

class ClipData_Noise : public ClipData {
    void OnUpdate(float /*frame*/) override { SetNoise(true); }
    void OnLeave(float /*frame*/) override { SetNoise(false); }
    void SetNoise(bool on) {
        if (auto* screen = Player().ScreenCamera())
            screen->EnableNoise = on;
    }
};

COMPONENT(ClipData_LookLocalTarget);
COMPONENT(ClipData_LookWorldTarget);
COMPONENT(ClipData_LookMoveDirection);
COMPONENT(ClipData_ApplyYUp);
COMPONENT(ClipData_SwitchCamera);
COMPONENT(ClipData_DoF);
COMPONENT(ClipData_MotionBlur);
COMPONENT(ClipData_FadeIn);
COMPONENT(ClipData_FadeOut);
COMPONENT(ClipData_Grayscale);
COMPONENT(ClipData_Noise);
