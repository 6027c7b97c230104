/*
 * Clears what the last game left, opens the login window and holds the loading screen until that
 * window has something to show. StartScene comes before it: it wakes the main object, waits for
 * its setup and requests the title. TitleScene then works through OnWake, OnFirstFrame and
 * Initialize, and a lost action server while it is shown can lead back to the title.
 */
#include "TitleScene.h"

#include "app/GameMainObject.h"
#include "app/GraphicsConfig.h"
#include "app/NorwendSceneManager.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/assets/ResourcesManager.h"
#include "core/settings/Config.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/Assets.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "engine/Until.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/LocalSeasonData.h"
#include "masterdata/lookups/Seasons.h"
#include "models/login/AccountModel.h"
#include "sound/SoundManager.h"
#include "ui/features/login/LoginWindow.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/UIFade.h"
#include "ui/windows/WindowManager.h"

COMPONENT(Norwend::Zoz::TitleScene);
COMPONENT(Norwend::Zoz::TitleBackGround);
COMPONENT(Norwend::Zoz::StartScene);

namespace Norwend::Zoz {

// ---- The way back

void TitleScene::RequestSceneMove() {
    // The type stays Title as long as the player is there, so it means a move under way only
    // together with an unfinished change. From a finished title the scene is loaded anew.
    const bool isOnItsWay = NorwendSceneManager::GetNowSceneType() == NorwendSceneManager::GameSceneType::Title &&
                            !NorwendSceneManager::IsSceneChangeFinished();
    if (!isOnItsWay)
        NorwendSceneManager::RequestScene(kName, NorwendSceneManager::GameSceneType::Title);
    // Forgotten even if the move was already under way.
    Models::AccountModel::Get().DisplayId.clear();
    NorwendPlayerPrefs::SetDisplayId("");
}

// ---- The scene

void TitleScene::OnWake() {
    ResourceStore::Instance()->Clear();
    ResourcesManager::GetInstance().UnloadAlwaysOpenAssetbundle();
    CommunicationWaiting::ForceClose();
    SetInstance(this);
}

void TitleScene::OnFirstFrame() {
    SoundManager::ChangeMixerSnapshot("Default", 1);
    Models::Database::ResetModelAll();
    GameSettingsHelper::ClearCache();
    Start(Initialize());
}

Routine TitleScene::Initialize() {
    LoginWindow::Show();
    // Ends when the login window calls RequestOpenSceneLoading. Only then does RequestLoadFinish
    // let the scene change take the loading screen away, and isInitialized_ waits for that, so
    // IsLoginOpen stays false behind the screen.
    co_await Until([&] { return !isWaitingForWindow_; });
    SoundManager::PlayBGM(GetTitleBgmID(LocalTime::Now()), 1);
    NorwendSceneManager::RequestLoadFinish();
    co_await NextFrame();
    co_await Until(&NorwendSceneManager::IsSceneChangeFinished);
    isInitialized_ = true;
}

bool TitleScene::IsLoginOpen() {
    return isValid() && GetInstance()->IsInitialized() && WindowManager::IsActiveWindow(WindowIndex::Login);
}

int TitleScene::GetTitleBgmID(DateTime localNow) {
    constexpr int kFirstMusic = 80, kSecondMusic = 85;
    // A season with its own music goes before the setting, which then also stays unchanged.
    if (const auto season = LocalSeasonTableHelper::GetSeasonData(localNow); season && season->titleBgmId)
        return *season->titleBgmId;
    auto& variation = Config::GetGameConfig().TitleBGMVariation;
    // Title2Only holds for one title and then becomes RealTime.
    if (variation.value() == Title2Only) {
        variation.SetValue(RealTime);  // from the next title on
        return kSecondMusic;
    }
    // Day lasts from 5:00 to 18:59. Under RealTime 18:30 gives 80 and 19:00 gives 85; under
    // TitleOnly it is 80 at any hour.
    const bool isDay = localNow.Hour() >= 5 && localNow.Hour() <= 18;
    return variation.value() == RealTime && !isDay ? kSecondMusic : kFirstMusic;
}

void TitleScene::OnShown() {
    if (const auto network = NetworkManager::GetInstance())
        Follow(network->OnDisconnectedActionServer, &TitleScene::OnDisconnectedActionServer);
}
void TitleScene::OnRemoved() {
    RemoveInstance();
    GraphicsConfig::Initialize();  // from here on there is a world to draw
}
void TitleScene::OnDisconnectedActionServer(const std::string& reason) {
    auto& account = Models::AccountModel::Get();
    // These two cases leave the login as it is; any other loss cancels it before the way to the
    // title begins.
    if (reason == NetworkManager::DisconnectResultAtChange || account.IsAskingOnce())
        return;
    account.LoginCancel();
    GameMainObject::GoToTitle();
}

void TitleBackGround::OnWake() {
    // The cast gives null for anything but a prefab, and the background then stays empty.
    if (const auto layout = std::dynamic_pointer_cast<Prefab>(Assets::LoadFile(backgroundTemplate.Get())))
        layout->Make(GetObject());
}

// ---- The first scene

// Nothing has been seen yet, so the way to the title begins in the dark.
Routine StartScene::Shipping() {
    if (const auto fades = FadeManager::GetInstance())
        fades->Fade().Cover();
    GameMainObject::UpdateAccessPoint(AccessPointType::Production);
    co_await GoToTitle();
}

Routine StartScene::WakeGame() {
    const Ref<GameMainObject> main = currentScene->Find<GameMainObject>(true);
    if (!main)
        co_return;
    main->GetObject().SetActive(true);
    // The scene manager has to be there too, as RequestScene does nothing without one.
    co_await Until([&] { return main->IsGlobalSetupFinished() && NorwendSceneManager::isValid(); });
}
Routine StartScene::GoToTitle() {
    co_await WakeGame();
    // WakeGame also ends when it finds no main object, and then no title is requested.
    if (GameMainObject::isValid())
        TitleScene::RequestSceneMove();
}

}  // namespace Norwend::Zoz
