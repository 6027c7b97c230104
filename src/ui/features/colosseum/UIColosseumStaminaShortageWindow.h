#pragma once
#include "ui/windows/WindowBase.h"

class Label;

// Nobody is rested enough for a match. The player may wait, pay, or go with characters that the colosseum lends.
class UIColosseumStaminaShortageWindow : public WindowBase {
public:
    void Setup(std::uint32_t type, const Callback<>& start);  // enum_colosseum_type

private:
    void OnClickYes();
    void OnClickNo() { Close(); }
    void OnClickRecovery();
    Bound<Label> descriptionLabel{"descriptionLabel"};
    Bound<SceneObject> recoveryButtonObject{"recoveryButtonObject"};
    using Me = UIColosseumStaminaShortageWindow;
    Handler onClickYes_{"OnClickYes", this, &Me::OnClickYes},
        onClickRecovery_{"OnClickRecovery", this, &Me::OnClickRecovery};
    BackHandler onClickNo_{"OnClickNo", this, &Me::OnClickNo};
    std::uint32_t type_ = 0;
    Callback<> start_;
};
