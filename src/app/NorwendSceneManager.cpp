/*
 * Runs a scene change as one routine and shares its loading screen with callers that only need the
 * screen. RequestScene records the type and starts Change, which then waits for two signals:
 * loaded_, set when the engine reports a scene, and isReady_, set by RequestLoadFinish.
 * FadeAndPlayLoading and FadeAndStopLoading work with a running change through isReady_ and
 * isChanging_, and do the fading themselves when there is none.
 */
#include "NorwendSceneManager.h"

#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Scene.h"
#include "engine/Until.h"
#include "sound/SoundManager.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/UIKVBLoading.h"
#include "ui/windows/UISceneLoading.h"

COMPONENT(Norwend::Zoz::NorwendSceneManager);

namespace Norwend::Zoz {

// ---- From scene to scene

void NorwendSceneManager::RequestScene(const std::string& scene, GameSceneType type, DisplayChange display) {
    const auto manager = GetInstance();
    if (!manager)
        return;
    manager->Record(type);
    manager->isChanging_ = true;
    // The older change ends at whatever wait it has reached, so that only one routine works with
    // loaded_ and isReady_.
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

void NorwendSceneManager::ChangeDisplay(DisplayChange display) {
    if (display == DisplayChange::Vertical)
        Device::SetOrientation(Device::Orientation::Portrait);
    else if (display == DisplayChange::Horizontal)
        Device::SetOrientation(Device::Orientation::LandscapeLeft);
    else if (display == DisplayChange::AutoRotation)
        Device::SetOrientation(Device::Orientation::AutoRotation);
}

Routine NorwendSceneManager::Change(std::string scene, DisplayChange display) {
    co_await FadeManager::FadeOutAndWait();
    PlayLoading();
    // Turned while the screen is dark, with the loading screen already open behind it.
    ChangeDisplay(display);
    co_await FadeManager::FadeInAndWait();

    GetScene().onLoaded.Add(this, &NorwendSceneManager::OnLoaded);
    // A change stopped just after the stopover had loaded leaves that name here, which would end
    // the next wait at once.
    loaded_.clear();
    GetScene().Load(kStopOver);
    co_await Until([&] { return loaded_ == kStopOver; });
    isReady_ = false;  // the scene before may have said so
    SoundManager::ClearCache();
    ResourcesManager::ReleaseAllResources(false);
    co_await NextFrame();
    GetScene().Load(scene);
    co_await Until([&] { return loaded_ == scene; });
    OnBeginLoad.Raise(scene);
    co_await Until([&] { return isReady_; });

    co_await FadeManager::FadeOutAndWait();
    // FadeAndPlayLoading can clear isReady_ during this fade, as the loading screen is still open.
    // The screen is then shown again until the next RequestLoadFinish.
    while (!isReady_) {  // somebody wants the loading screen for longer
        co_await FadeManager::FadeInAndWait();
        co_await Until([&] { return isReady_; });
        co_await FadeManager::FadeOutAndWait();
    }
    StopLoading();
    co_await FadeManager::FadeInAndWait();
    isChanging_ = false;
}

// ---- The loading screen

void NorwendSceneManager::PlayLoading(std::optional<GameSceneType> type) {
    // Change passes no type because RequestScene has recorded it; recording it twice would make
    // previous_ equal to now_.
    if (type)
        Record(*type);
    // Made at the first use and kept; StopLoading only closes it.
    if (!loading_)
        loading_ = MakeBuiltIn<UISceneLoading>(GetObject(), "UI/Parts_Common/Window/SceneLoading.prefab", false);
    if (!loading_->IsOpen())
        loading_->Open();
    OnPlayLoading.Raise();
    loading_->SetUp(previous_, now_);
}
void NorwendSceneManager::PlayLoadingKVB(Ptr<const NorwendData::NorwendBattleGameData> gameData) {
    Record(GameSceneType::KVB);
    if (!kvbLoading_)
        kvbLoading_ =
            MakeBuiltIn<UIKVBLoading>(GetObject(), "UI/Parts_NorwendBattle/Window/UIKVBLoading.prefab", false);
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
// Leaves out the KVB screen, so that one alone doesn't make FadeAndPlayLoading return early.
bool NorwendSceneManager::IsLoading() const {
    return loading_ && loading_->IsOpen();
}
bool NorwendSceneManager::HasLoadingScreen() const {
    return IsLoading() || (kvbLoading_ && kvbLoading_->IsOpen());
}
void NorwendSceneManager::SetKVBLoadingProgress(float rate, bool isImmediate) {
    if (kvbLoading_)
        kvbLoading_->SetProgress(rate, isImmediate);
}
void NorwendSceneManager::SetLoadingProgress(float rate, bool isImmediate) {
    if (loading_)
        loading_->SetProgress(rate, isImmediate);
}

// Whoever is stopped while the screen is dark leaves it bright.
struct Darkness {
    bool isOver = false;
    ~Darkness() {
        if (!isOver)
            FadeManager::FadeIn();
    }
};

Routine NorwendSceneManager::FadeAndPlayLoading(std::optional<GameSceneType> type, bool isProgressZeroStart) {
    if (type)
        Record(*type);
    if (IsLoading()) {
        isReady_ = false;  // until its caller is, too
        co_return;
    }
    // Lives in the coroutine's frame, so its destructor also runs if the routine is destroyed at
    // one of the waits below.
    Darkness darkness;
    co_await Fade(FadeManager::FadeOut);
    PlayLoading();
    if (isProgressZeroStart)
        SetLoadingProgress(0, true);
    co_await Fade(FadeManager::FadeIn);
    darkness.isOver = true;
}

// One that hangs is asked for once more, and doesn't keep the player from going on.
Routine NorwendSceneManager::Fade(bool (*begin)()) {
    begin();
    // If the fade still runs after kFadePatience, it is begun again and the routine ends without
    // waiting for the second try.
    if (!co_await Until([] { return !FadeManager::isFade(); }, kFadePatience))
        begin();
}

Routine NorwendSceneManager::FadeAndStopLoading() {
    SetLoadingProgress(1, true);
    // A running change does its own fading and closes the screen, so here it is only told to
    // finish. A newer request keeps isChanging_ true, and the wait then lasts until that one is
    // through. Without a change the fades are done here; the event follows in both cases.
    if (isChanging_) {
        RequestLoadFinish();
        co_await Until([&] { return !isChanging_; });
    } else {
        Darkness darkness;
        co_await FadeManager::FadeOutAndWait();
        StopLoading();
        co_await FadeManager::FadeInAndWait();
        darkness.isOver = true;
    }
    OnFinishFadeAndStopLoading.Raise();
}

}  // namespace Norwend::Zoz
