#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Animation.h"
#include "engine/Callback.h"

// Staged animations, such as results that are revealed: each stage is a number, which names a clip on every layer, and
// waits for the one before, until the player's touch hurries it.

// One layer.
class UIProductionAnimController : public NorwendBehaviour {
public:
    Bound<Animation> anim{"anim"};
    Setting<std::string> baseClipNamePath{"baseClipNamePath", "{0}"};  // with the stage in place of {0}

    bool Play(int index);  // false without such a clip
    void Stop();           // shows its last frame
    bool IsPlay() const { return isPlay_; }
    Callback<> OnAnimFinish;  // once

private:
    void OnHidden() override;
    void OnFrame() override;
    bool isPlay_ = false;
    std::string playing_;
};

class UIProductionController : public NorwendBehaviour {
public:
    bool IsPlay() const { return isPlay_; }
    void Hide(bool hide) { GetObject().SetActive(!hide); }
    void OnTouch() { isTouch_ = true; }  // nothing more is waited for
    void DeleteProduction() { DeleteThisObject(); }
    static SceneObject* GetProductionParent();  // for those that outlive their scene

    virtual bool IsPlayingAnimation() const = 0;
    virtual void PlayAnim(int index) = 0;

protected:
    void PlayProductionCommon();
    Routine WaitAnimation();  // or for a touch
    Routine WaitAnimationOnly();
    Routine WaitTouch();

    bool isPlay_ = false, isTouch_ = false;

private:
    Handler onTouch_{"OnTouch", this, &UIProductionController::OnTouch, Absent};
};

// Plays its stages once.
class UICommonProductionController : public UIProductionController {
public:
    Bound<UIProductionAnimController> objAnimation{"objAnimation", Absent}, cameraAnimation{"cameraAnimation", Absent},
        effectAnimation{"effectAnimation", Absent};
    Setting<std::vector<int>> playIndexs{"playIndexs"};
    Setting<int> finishLoopIndex{"finishLoopIndex"};  // plays on after the end; 0: none
    Callback<> OnFinish;                              // once

    void PlayProduction();
    void NotifyProductionSkip() { OnTouch(); }
    bool IsPlayingAnimation() const override;
    void PlayAnim(int index) override;

private:
    Routine Production();
};

// Repeats its stages while it is shown.
class UILoopProductionController : public UIProductionController {
public:
    BoundList<UIProductionAnimController> animationList{"animationList", 1};
    Setting<std::vector<int>> playIndexs{"playIndexs"};
    Setting<bool> autoPlay{"autoPlay"};

    void PlayProduction();
    bool IsPlayingAnimation() const override;
    void PlayAnim(int index) override;

private:
    void OnShown() override;
    void OnHidden() override { isPlay_ = false; }
    Routine Production();
};
