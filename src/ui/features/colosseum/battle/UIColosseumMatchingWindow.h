#pragma once
#include "masterdata/Tips.h"
#include "ui/features/colosseum/battle/UIColosseumWaitWindow.h"

// The way into a match: somebody is looked for, then everything is loaded. There is a tip to read meanwhile.
class UIColosseumMatchingWindow : public UIColosseumWaitWindow {
public:
    void Initialize() override;
    void SetActiveCnacelButton(bool isActive);  // while somebody is looked for

private:
    float MatchingLimit() const override;
    void Leave() override;
    void OnClickCancel();
    void OnClickBackGround();
    void UpdateTipsLabel();

    Bound<Label> tipsLabel{"tipsLabel"}, titleLabel{"titleLabel"};
    BoundList<SceneObject> matchingObjects{"matchingObjects", 1};  // with which the player may leave
    BackHandler onClickCancel_{"OnClickCancel", this, &UIColosseumMatchingWindow::OnClickCancel};
    Handler onClickBackGround_{"OnClickBackGround", this, &UIColosseumMatchingWindow::OnClickBackGround};
    std::vector<NorwendData::Tips> displayTipsList_;
    bool canCancel_ = false;
};
