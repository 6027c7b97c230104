#pragma once
#include "ui/windows/WindowBase.h"

class InputField;
class Toggle;
class UIDuelTerms;
class UIGuildDuelDeck;

// The player challenges his guild to a duel, on his terms. They are those of the last time at first.
class UIGuildColosseumSettingWindow : public WindowBase {
public:
    void Open() override;

private:
    std::uint32_t SeasonId() const;  // whose limits he wants; 0: none
    void KeepForNextTime() const;
    void OnValueChangedLimitaion();
    void OnClickOK();
    void OnClickCancel() { Close(); }

    Bound<UIGuildDuelDeck> deck{"deck"};
    Bound<UIDuelTerms> terms{"terms"};
    Bound<InputField> chatInput{"chatInput"};
    Bound<Toggle> limitationToggle{"limitationToggle"};
    using Me = UIGuildColosseumSettingWindow;
    Handler onClickOk_{"OnClickOK", this, &Me::OnClickOK},
        onLimitation_{"OnValueChangedLimitaion", this, &Me::OnValueChangedLimitaion};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};
};
