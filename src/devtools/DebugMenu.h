#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class Slider;
class Toggle;

// The developers' small menu: how loud the game is and how fast, and the way to what it draws with
// and out of the game.
class DebugMenu : public WindowBase {
private:
    void OnShown() override;
    void OnActivate_DisplayFps();
    void OnSeChange();
    void OnBgmChange();
    void Btn_Viewer();
    void Btn_ExitRoom();
    void Btn_Leaderboards();
    void Btn_Achievements();
    void Btn_Close() { Close(); }

    Bound<Slider> seVolumeSlider{"seVolumeSlider"}, bgmVolumeSlider{"bgmVolumeSlider"};
    Bound<Label> seVolumeLabel{"seVolumeLabel"}, bgmVolumeLabel{"bgmVolumeLabel"};
    Bound<Toggle> fpsToggle{"fpsToggle"};
    Bound<SceneObject> achievementsButton{"Btn_Achievements"}, leaderboardsButton{"Btn_Leaderboards"};
    Handler onFps_{"OnActivate_DisplayFps", this, &DebugMenu::OnActivate_DisplayFps},
        onSe_{"OnSeChange", this, &DebugMenu::OnSeChange, Absent},
        onBgm_{"OnBgmChange", this, &DebugMenu::OnBgmChange, Absent},
        onViewer_{"Btn_Viewer", this, &DebugMenu::Btn_Viewer}, onExit_{"Btn_ExitRoom", this, &DebugMenu::Btn_ExitRoom},
        onLeaderboards_{"Btn_Leaderboards", this, &DebugMenu::Btn_Leaderboards},
        onAchievements_{"Btn_Achievements", this, &DebugMenu::Btn_Achievements};
    BackHandler onClose_{"Btn_Close", this, &DebugMenu::Btn_Close};
};
