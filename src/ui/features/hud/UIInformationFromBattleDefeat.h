#pragma once
#include "engine/Callback.h"
#include "ui/windows/WindowBase.h"

class Label;
class ReferenceTextureDescription;
class ScrollPageController;
class Toggle;
class UIDramaDescription;

// A way to grow stronger, with a picture that leads there.
class UIInformationFromBattleDefeatCell : public NorwendBehaviour {
public:
    void SetUp(int index);  // from 0
    Callback<> OnClickImageAction;

private:
    void OnClickImage();
    Bound<ReferenceTextureDescription> picture{"picture"};
    Bound<SceneObject> wayThere{"wayThere", Absent};  // what says that a tap leads on
    Bound<Label> leftName{"leftName"}, rightName{"rightName"}, massage{"massage"};
    Setting<int> originId{"originId", 45};  // the first page's picture
    Handler onClickImage_{"OnClickImage", this, &UIInformationFromBattleDefeatCell::OnClickImage, Absent};
    int cellIndex = 0;
};

// After a lost battle: what the player can do to win the next one. A few battles have a description of their own.
class UIInformationFromBattleDefeat : public WindowBase {
public:
    void SetUp();
    void Open() override;
    void Close() override;

private:
    void OnHidden() override;
    void ShowHints();
    void ShowDescription(int id);
    void OnDescription(Shared<Prefab> prefab);
    void OnSwitchNeedDisplayValue();
    void OnClickClose() { Close(); }

    Bound<SceneObject> normalWindow{"normalWindow"}, specificWindow{"specificWindow"};
    Bound<ScrollPageController> pages{"pages"};
    Bound<SceneObject> uiTable{"uiTable"};
    Template<UIInformationFromBattleDefeatCell> baseInformationrCell{"baseInformationrCell"};
    Setting<int> pageCount{"pageCount", 8};
    Setting<std::vector<int>> specificBattleCode{"specificBattleCode"};  // battles with a description
    Setting<int> specificOriginId{"specificOriginId", 42};               // that of the first one; the others follow
    Bound<Toggle> dontShowAgain{"dontShowAgain"};
    Handler onSwitch_{"OnSwitchNeedDisplayValue", this, &UIInformationFromBattleDefeat::OnSwitchNeedDisplayValue,
                      Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIInformationFromBattleDefeat::OnClickClose};
    std::vector<Ref<UIInformationFromBattleDefeatCell>> cellList;
    Ref<UIDramaDescription> dramaDescription;
};
