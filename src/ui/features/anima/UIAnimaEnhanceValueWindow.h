#pragma once
#include "engine/Callback.h"
#include "ui/windows/WindowBase.h"

class Button;
class UIAnimaEnhanceValues;
class UIInventoryWindowBase;

namespace Norwend::Models {
class CharacterInventoryInfo;
}

// What the anima have made of a character altogether. From here the player goes on to his board, or to the facility
// that opens it.
class UIAnimaEnhanceValueWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    // `onOpenOtherPage` takes away the window below; with `isIgnoreOpenButton` no way leads on.
    void Setup(const Shared<Character>& characterInfo, const Callback<>& onOpenOtherPage, bool isIgnoreOpenButton);

private:
    void ShowValues();
    void OnPreSetup(UIInventoryWindowBase& inventoryWindow);
    void ChangeInventoryMode();
    void OnClickZodoButton();
    void OnClickHelpButton();
    void OnClickClose() { Close(); }

    Bound<UIAnimaEnhanceValues> values{"values"};
    Bound<Button> installedZodoButton{"installedZodoButton"}, notInstalledZodoButton{"notInstalledZodoButton"};
    Bound<SceneObject> limitRoot{"limitRoot"}, installedRoot{"installedRoot"}, notInstalledRoot{"notInstalledRoot"},
        ignoreOpenButtonView{"ignoreOpenButtonView"}, emptyLabel{"emptyLabel"};
    using Me = UIAnimaEnhanceValueWindow;
    Handler onClickHelp_{"OnClickHelpButton", this, &Me::OnClickHelpButton},
        onClickZodo_{"OnClickZodoButton", this, &Me::OnClickZodoButton, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    Shared<Character> character_;
    Callback<> onOpenOtherPage_;
};
