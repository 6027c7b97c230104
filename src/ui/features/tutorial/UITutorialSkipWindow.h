#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;

// Offers to skip the first story, and tells what the player would miss.
class UITutorialSkipWindow : public WindowBase {
public:
    static void OpenWindow();
    void Setup();  // closes when there is nothing to skip

private:
    void OnClickSkip();
    void OnClickOpenSynopsis();
    void OnClickCloseSynopsis();
    void OnClickClose() { Close(); }

    Bound<Label> windowMsgLabel{"windowMsgLabel"}, synopsisMsgLabel{"synopsisMsgLabel"};
    Bound<SceneObject> synopsisRootWidget{"synopsisRootWidget"};
    Bound<ScrollView> synopsisScrollView{"synopsisScrollView"};
    using Me = UITutorialSkipWindow;
    Handler onClickSkip_{"OnClickSkip", this, &Me::OnClickSkip},
        onClickOpenSynopsis_{"OnClickOpenSynopsis", this, &Me::OnClickOpenSynopsis},
        onClickCloseSynopsis_{"OnClickCloseSynopsis", this, &Me::OnClickCloseSynopsis};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
};
