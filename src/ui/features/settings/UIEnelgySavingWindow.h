#pragma once
#include <optional>

#include "sound/Silence.h"
#include "ui/widgets/Badges.h"
#include "ui/windows/WindowBase.h"

class Camera;

// Blacks out and silences the game during long automatic play. Whatever closes it, the game is back.
class UIEnelgySavingWindow : public WindowBase {
public:
    Bound<UINotificationBadgeController> chatNotificationControler{"chatNotificationControler"};
    Bound<Label> labelBattleCount{"labelBattleCount"};

    void Setup();
    void IncrementBattleCount();  // at the start of each battle

private:
    bool HighPriority() const override { return true; }
    std::vector<FieldActionType> UsingKeyCodes() const override;  // all but those that lead to the chat
    void OnShown() override;
    void OnHidden() override;
    void Restore();
    void OnUpdateChatNotification();
    void OnClickChat();
    void OnClickClose() { Close(); }

    Ref<Camera> darkened_;
    int saveCullingMask = 0, battleCount = 0;
    std::optional<Silence> silence_;
    Handler onClickChat_{"OnClickChat", this, &UIEnelgySavingWindow::OnClickChat};
    BackHandler onClickClose_{"OnClickClose", this, &UIEnelgySavingWindow::OnClickClose};
};
