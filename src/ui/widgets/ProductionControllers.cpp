#include "ProductionControllers.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"

COMPONENT(UIProductionAnimController);
COMPONENT(UIProductionController);
COMPONENT(UICommonProductionController);
COMPONENT(UILoopProductionController);

// ---- One layer

bool UIProductionAnimController::Play(int index) {
    const std::string name = FormatText(baseClipNamePath, index);
    if (!anim || !anim->HasClip(name))
        return false;
    anim->Stop();
    anim->Play(name);
    playing_ = name;
    isPlay_ = true;
    return true;
}

void UIProductionAnimController::Stop() {
    const auto state = playing_.empty() ? nullptr : anim->GetState(playing_);
    if (state) {
        state->time = state->Length();
        anim->Sample();
    }
    playing_.clear();
}

void UIProductionAnimController::OnHidden() {
    isPlay_ = false;
}

// A clip counts as ended in the frame that would bring it past its end, so that no frame shows it standing still.
void UIProductionAnimController::OnFrame() {
    const auto state = isPlay_ && Time::Delta() > 0 ? anim->GetState(playing_) : nullptr;
    if (!state || state->time + Time::Delta() * state->speed <= state->Length())
        return;
    isPlay_ = false;
    CallOnce(OnAnimFinish);
}

// ---- Stages

void UIProductionController::PlayProductionCommon() {
    isPlay_ = isTouch_ = false;
    StopRoutines();
    Hide(false);
}
Routine UIProductionController::WaitAnimation() {
    co_await Until([&] { return !IsPlayingAnimation() || isTouch_; });
}

Routine UIProductionController::WaitAnimationOnly() {
    co_await Until([&] { return !IsPlayingAnimation(); });
}
Routine UIProductionController::WaitTouch() {
    co_await Until([&] { return isTouch_; });
}
SceneObject* UIProductionController::GetProductionParent() {
    const auto main = GameMainObject::GetInstance();
    return main ? &main->GetObject() : nullptr;
}

void UICommonProductionController::PlayProduction() {
    if (playIndexs->empty())
        return;
    PlayProductionCommon();
    Start(Production());
}
Routine UICommonProductionController::Production() {
    isPlay_ = true;
    const std::vector<int> stages = playIndexs;
    for (const int stage : stages) {
        PlayAnim(stage);
        co_await WaitAnimation();
    }
    if (finishLoopIndex)
        PlayAnim(finishLoopIndex);
    isPlay_ = false;
    CallOnce(OnFinish);
}
bool UICommonProductionController::IsPlayingAnimation() const {
    for (const auto* layer : {&objAnimation, &cameraAnimation, &effectAnimation})
        if (*layer && (*layer)->IsPlay())
            return true;
    return false;
}
void UICommonProductionController::PlayAnim(int index) {
    for (auto* layer : {&objAnimation, &cameraAnimation, &effectAnimation})
        if (*layer)
            (*layer)->Play(index);
}

void UILoopProductionController::PlayProduction() {
    if (playIndexs->empty())
        return;
    PlayProductionCommon();
    Start(Production());
}
void UILoopProductionController::OnShown() {
    if (autoPlay && !isPlay_)
        PlayProduction();
}
Routine UILoopProductionController::Production() {
    isPlay_ = true;
    const std::vector<int> stages = playIndexs;
    while (isPlay_) {
        // Stages without a clip end at once: each round takes a frame at least.
        co_await NextFrame();
        for (const int stage : stages) {
            PlayAnim(stage);
            co_await WaitAnimation();
        }
    }
}
bool UILoopProductionController::IsPlayingAnimation() const {
    return std::any_of(animationList.refs.begin(), animationList.refs.end(), [](const AnyRef& layer) {
        return IsAlive(layer.life) && static_cast<UIProductionAnimController*>(layer.pointer)->IsPlay();
    });
}
void UILoopProductionController::PlayAnim(int index) {
    for (auto& layer : animationList)
        layer.Play(index);
}
