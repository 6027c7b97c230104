#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class Slider;
class Toggle;

// The developers' small menu: how loud the game is and how fast, and the way to what it draws with.
class DebugMenu : public WindowBase {
private:
    void OnShown() override;
    void OnActivate_DisplayFps();
    void OnSeChange();
    void OnBgmChange();
    void Btn_Viewer();
    void Btn_Close() { Close(); }

    Bound<Slider> seVolumeSlider{"seVolumeSlider"}, bgmVolumeSlider{"bgmVolumeSlider"};
    Bound<Label> seVolumeLabel{"seVolumeLabel"}, bgmVolumeLabel{"bgmVolumeLabel"};
    Bound<Toggle> fpsToggle{"fpsToggle"};
    Handler onFps_{"OnActivate_DisplayFps", this, &DebugMenu::OnActivate_DisplayFps},
        onSe_{"OnSeChange", this, &DebugMenu::OnSeChange, Absent},
        onBgm_{"OnBgmChange", this, &DebugMenu::OnBgmChange, Absent},
        onViewer_{"Btn_Viewer", this, &DebugMenu::Btn_Viewer};
    BackHandler onClose_{"Btn_Close", this, &DebugMenu::Btn_Close};
};
