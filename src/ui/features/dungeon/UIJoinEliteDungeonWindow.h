#pragma once
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ProgressBar;
class UICountChooser;
class UIManaRecoverySelectCell;

namespace NorwendData {
struct EliteDungeonData;
}

// Asks whether the player wants to enter an elite dungeon, or to stay there. He pays with mana, and chooses how often:
// each time gives him as much time again.
class UIJoinEliteDungeonWindow : public WindowBase {
public:
    void Setup(Ptr<const NorwendData::EliteDungeonData> dungeon, bool isContinue,
               const Callback<std::uint32_t>& onConfirm);

private:
    void OnFrame() override;
    std::uint32_t MaxJoinCount() const;
    void ShowMana();
    void UpdateLabelAndButton();
    void OnClickConfirm();
    void OnClickManaRecovery();
    void OnClickClose();

    Bound<Label> titleLabel{"titleLabel"}, confirmationLabel{"confirmationLabel"}, timeLabel{"timeLabel"},
        requireManaLabel{"requireManaLabel"}, manaValueLabel{"manaValueLabel"}, manaValueMaxLabel{"manaValueMaxLabel"},
        remainTimeLabel{"remainTimeLabel"}, stayLabel{"stayLabel", Absent};
    Bound<SceneObject> stay{"stay", Absent};  // how much longer he may, while he is there
    Bound<ProgressBar> manaBar{"manaBar"};
    Bound<UIManaRecoverySelectCell> manaRecovery{"manaRecovery", Absent};  // while there is too little
    Bound<UICountChooser> joinCount{"joinCount"};
    Bound<Button> decideButton{"decideButton"};
    Setting<Color> manaValueColor{"manaValueColor", Color::White()}, manaValueOverflowColor{"manaValueOverflowColor"};
    Handler onConfirm_{"OnClickConfirm", this, &UIJoinEliteDungeonWindow::OnClickConfirm, Absent},
        onRecovery_{"OnClickManaRecovery", this, &UIJoinEliteDungeonWindow::OnClickManaRecovery};
    BackHandler onClose_{"OnClickClose", this, &UIJoinEliteDungeonWindow::OnClickClose};

    Callback<std::uint32_t> onClickConfirm_;
    std::uint32_t requireMana_ = 0, shownMaximum_ = 0;
    std::uint64_t effectTime_ = 0;  // minutes each time
    bool isThere_ = false;
};
