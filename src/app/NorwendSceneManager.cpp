#include "NorwendSceneManager.h"

#include "core/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Scene.h"
#include "ui/framework/DefaultTemplates.h"
#include "ui/framework/FadeManager.h"
#include "ui/framework/UIKVBLoading.h"
#include "ui/framework/UISceneLoading.h"

COMPONENT(Norwend::Zoz::NorwendSceneManager);

namespace Norwend::Zoz {

// ---- From scene to scene

void NorwendSceneManager::RequestScene(const std::string& scene, GameSceneType type, DisplayChange display) {
    const auto manager = GetInstance();
    if (!manager)
        return;
    manager->Record(type);
    manager->isReady_ = false;
    manager->isChanging_ = true;
    manager->change_.Stop();
    manager->change_ = manager->Start(manager->Change(scene, display));
}

void NorwendSceneManager::RequestLoadFinish() {
    if (isValid())
        GetInstance()->isReady_ = true;
}

std::optional<NorwendSceneManager::GameSceneType> NorwendSceneManager::GetNowSceneType() {
    return isValid() ? std::optional(GetInstance()->now_) : std::nullopt;
}

void NorwendSceneManager::Record(GameSceneType type) {
    previous_ = std::exchange(now_, type);
}

static void TurnDisplay(NorwendSceneManager::DisplayChange display) {
    using Change = NorwendSceneManager::DisplayChange;
    if (display == Change::Vertical)
        Device::SetOrientation(Device::Orientation::Portrait);
    else if (display == Change::Horizontal)
        Device::SetOrientation(Device::Orientation::LandscapeLeft);
    else if (display == Change::AutoRotation)
        Device::SetOrientation(Device::Orientation::AutoRotation);
}

Routine NorwendSceneManager::Change(std::string scene, DisplayChange display) {
    co_await FadeManager::FadeOutAndWait();
    PlayLoading();
    TurnDisplay(display);
    co_await FadeManager::FadeInAndWait();

    GetScene().onLoaded.Remove(this, &NorwendSceneManager::OnLoaded);
    GetScene().onLoaded.Add(this, &NorwendSceneManager::OnLoaded);
    loaded_.clear();
    GetScene().Load(kStopOver);
    while (loaded_ != kStopOver)
        co_await NextFrame();
    ResourcesManager::ReleaseAllResources(false);
    co_await NextFrame();
    GetScene().Load(scene);
    while (loaded_ != scene)
        co_await NextFrame();
    OnBeginLoad.Raise(scene);
    while (!isReady_)
        co_await NextFrame();

    co_await FadeManager::FadeOutAndWait();
    StopLoading();
    co_await FadeManager::FadeInAndWait();
    isChanging_ = false;
}

// ---- The loading screen

void NorwendSceneManager::PlayLoading(std::optional<GameSceneType> type) {
    if (type)
        Record(*type);
    if (!loading_)
        loading_ = MakeBuiltIn<UISceneLoading>(GetObject(), "UI/Parts_Common/Window/SceneLoading.prefab", false);
    if (!loading_->IsOpen()) {
        loading_->Open();
        loading_->SetUp(previous_, now_);
    }
    OnPlayLoading.Raise();
}
void NorwendSceneManager::PlayLoadingKVB(Ptr<const NorwendData::NorwendBattleGameData> gameData) {
    Record(GameSceneType::KVB);
    if (!kvbLoading_)
        kvbLoading_ = Build<UIKVBLoading>(GetObject(), "NorwendBattleLoading", false);
    if (!kvbLoading_->IsOpen())
        kvbLoading_->Open();
    OnPlayLoading.Raise();
    kvbLoading_->SetUp(previous_, now_, gameData);
}
void NorwendSceneManager::StopLoading() {
    if (loading_)
        loading_->Close();
    if (kvbLoading_)
        kvbLoading_->Close();
}
bool NorwendSceneManager::IsLoading() const {
    return (loading_ && loading_->IsOpen()) || (kvbLoading_ && kvbLoading_->IsOpen());
}
void NorwendSceneManager::SetKVBLoadingProgress(float rate, bool isImmediate) {
    if (kvbLoading_)
        kvbLoading_->SetProgress(rate, isImmediate);
}
void NorwendSceneManager::SetLoadingProgress(float rate, bool isImmediate) {
    if (loading_)
        loading_->SetProgress(rate, isImmediate);
}

Routine NorwendSceneManager::FadeAndPlayLoading(std::optional<GameSceneType> type, bool isProgressZeroStart) {
    if (type)
        Record(*type);
    if (IsLoading())
        co_return;
    // A fade that hangs must not keep the player from going on.
    double until = Time::Now() + kFadePatience;
    FadeManager::FadeOut();
    while (FadeManager::isFade() && Time::Now() < until)
        co_await NextFrame();
    PlayLoading();
    if (isProgressZeroStart)
        SetLoadingProgress(0, true);
    until = Time::Now() + kFadePatience;
    FadeManager::FadeIn();
    while (FadeManager::isFade() && Time::Now() < until)
        co_await NextFrame();
}

Routine NorwendSceneManager::FadeAndStopLoading() {
    SetLoadingProgress(1, true);
    if (isChanging_) {
        RequestLoadFinish();
        while (isChanging_)
            co_await NextFrame();
    } else {
        co_await FadeManager::FadeOutAndWait();
        StopLoading();
        co_await FadeManager::FadeInAndWait();
    }
    OnFinishFadeAndStopLoading.Raise();
}

}  // namespace Norwend::Zoz
