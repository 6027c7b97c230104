#include "UILotteryChest.h"

#include <cmath>

#include "core/SceneObjectExtensions.h"
#include "engine/Animation.h"
#include "engine/Assets.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Viewport.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILotteryChest);

void UILotteryChest::OnShown() {
    const auto stage = std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Parts_Lottery/Prefab/LotteryStage.prefab"));
    const auto manager = UIModelViewManager::GetInstance();
    if (!stage || !manager)
        return;
    place_ = manager->ModelViewRoot().AddUIModelView();
    stage_ = stage->Make(*place_->ModelRoot);
    SceneObjectExtensions::SetLayerRecursively(*stage_, place_->GetObject().layer);
    Camera& camera = *place_->GetCamera();
    camera.GetObject().SetParent(*stage_->FindChild("Eye"));
    camera.GetObject().SetLocalPosition({});
    camera.GetObject().SetLocalAngles({});
    view->sourceCamera.Set(&camera.GetObject());
}

void UILotteryChest::OnHidden() {
    if (const auto manager = UIModelViewManager::GetInstance(); manager && place_)
        manager->ModelViewRoot().RemoveUIModelView(*place_);
}

// The chest is as large as what rises out of it, on any screen.
void UILotteryChest::OnFrame() {
    UIUtility::SetActive(tapHint, step_ == "Come" && !IsPlaying());
    constexpr float kHeight = 0.36f / 1080;  // of a pixel, a metre away
    if (place_)
        place_->GetCamera()->fieldOfView =
            2 * std::atan(kHeight * static_cast<float>(view->Height())) * Maths::kRadiansToDegrees;
}

void UILotteryChest::Open(Look look) {
    constexpr const char* kSteps[] = {"Plain", "Rare", "Precious"};
    Play(kSteps[static_cast<std::size_t>(look)]);
}

// The same clip moves what stands in the world and what lies before it.
void UILotteryChest::Play(const std::string& step) {
    step_ = step;
    for (SceneObject* object : {&GetObject(), stage_.Get()})
        if (auto* animation = object ? object->Find<Animation>() : nullptr) {
            animation->Stop();
            animation->Play(step);
        }
    if (stage_)
        for (const char* name : {"Plain", "Rare", "Precious"})
            stage_->FindChild(name)->SetActive(false);
}

void UILotteryChest::OnOpened() {
    if (auto* burst = stage_ ? stage_->FindChild(step_) : nullptr)
        burst->SetActive(true);
}

void UILotteryChest::Finish() {
    for (SceneObject* object : {&GetObject(), stage_.Get()})
        if (auto* animation = object ? object->Find<Animation>() : nullptr)
            if (const auto state = animation->GetState(step_); state && state->enabled)
                state->time = state->Length();
    OnOpened();
}

bool UILotteryChest::IsPlaying() const {
    return GetObject().Get<Animation>().IsPlaying();
}
