/*
 * A small window that copies the current state into its controls when shown, and passes each
 * change straight on to DebugManager or SoundManager. It keeps no settings of its own, so opening
 * it again shows what those managers hold.
 */
#include "DebugMenu.h"

#include "devtools/DebugManager.h"
#include "devtools/OtherScene.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "field/scene/FieldScene.h"
#include "models/PlayGamesService.h"
#include "sound/SoundManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(DebugMenu);

using namespace Norwend::Zoz;
using Option = DebugManager::OptionTypes;

static void ShowRate(Slider& slider, Label& label, float rate) {
    slider.SetValue(rate, false);
    label.text = FormatText("{0:0.000}", rate);
}

void DebugMenu::OnShown() {
    WindowBase::OnShown();
    // The toggle stands for DebugInfo, not for the FPS option; DebugManager runs the frame counter
    // for either.
    fpsToggle->Set(DebugManager::IsMenuActive(Option::DebugInfo), false);
    achievementsButton->SetActive(PlayGamesService::GetInstance().IsSupported());
    leaderboardsButton->SetActive(static_cast<bool>(FieldScene::GetInstance()));
    const auto sound = SoundManager::GetInstance();
    // Without a sound manager both sliders are hidden, and the rates below, which are read from
    // it, are skipped. What doesn't depend on sound is therefore set before the return.
    seVolumeSlider->GetObject().SetActive(static_cast<bool>(sound));
    bgmVolumeSlider->GetObject().SetActive(static_cast<bool>(sound));
    if (!sound)
        return;
    ShowRate(*seVolumeSlider, *seVolumeLabel, sound->SeVolumeRate());
    ShowRate(*bgmVolumeSlider, *bgmVolumeLabel, sound->BgmVolumeRate());
}
void DebugMenu::OnActivate_DisplayFps() {
    DebugManager::ShowUI(Option::DebugInfo, fpsToggle->IsOn());
}
void DebugMenu::OnSeChange() {
    SoundManager::GetInstance()->SetSeVolumeRate(seVolumeSlider->Value());
    ShowRate(*seVolumeSlider, *seVolumeLabel, seVolumeSlider->Value());
}
void DebugMenu::OnBgmChange() {
    SoundManager::GetInstance()->SetBgmVolumeRate(bgmVolumeSlider->Value());
    ShowRate(*bgmVolumeSlider, *bgmVolumeLabel, bgmVolumeSlider->Value());
}
void DebugMenu::Btn_Viewer() {
    // The screen turns only if the change of scene was accepted; the menu closes either way.
    if (OtherScene::GoTo("RenderGallery"))
        Device::SetOrientation(Device::Orientation::LandscapeLeft);
    Close();
}
void DebugMenu::Btn_ExitRoom() {  // wherever he is
    Close();
    OtherScene::GoTo("");
}
void DebugMenu::Btn_Leaderboards() {
    Close();
    WindowManager::CreateAndOpen(WindowIndex::BPRankingWindow);
}
void DebugMenu::Btn_Achievements() {
    // Unlike the other buttons that lead elsewhere, this one leaves the menu open.
    PlayGamesService::GetInstance().ShowAchievements();
}
