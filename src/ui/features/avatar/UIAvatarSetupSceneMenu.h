#pragma once
#include "ui/windows/WindowBase.h"

class Label;

// The title over the avatars, from whom the player chooses one. Whoever has one already may go back.
class UIAvatarSetupSceneMenu : public WindowBase {
public:
    static void OpenWindow(bool isAvatarCustom);
    bool IsAvatarCustom = false;  // one that the player has gets another look
    void Open() override;

private:
    void OnFrame() override;
    void OnClickBack();

    Bound<SceneObject> backButtonObject{"backButtonObject"};
    Bound<Label> titleLabel{"titleLabel"}, titleMessageLabel{"titleMessageLabel"};
    BackHandler onClickBack_{"OnClickBack", this, &UIAvatarSetupSceneMenu::OnClickBack};
};
