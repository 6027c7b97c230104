#pragma once
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Animation;

// A show of what a war has come to. The clip of the window tells when each part of it begins; whoever skips it comes to
// the same end.
class WarResultWindow : public WindowBase {
protected:
    explicit WarResultWindow(const char* clip) : productionAnimeClipName{"productionAnimeClipName", clip} {}
    void PlayProduction();  // also while it shows the result before
    virtual void FinishProduction();

private:
    virtual void ShowEnd() = 0;  // of all parts, at once
    virtual void EndEffects() = 0;
    void OnHidden() override { EndEffects(); }
    void OnFrame() override;
    void OnClickSkip();
    void OnClickClose() { Close(); }

    Bound<SceneObject> closeButtonObject{"closeButtonObject"}, skipButton{"skipButton"};
    Bound<Animation> productionAnime{"productionAnime"};
    Setting<std::string> productionAnimeClipName;
    Setting<float> productionLimitTime{"productionLimitTime", 15};  // then it can be closed in any case
    using Me = WarResultWindow;
    Handler onFinish_{"FinishProduction", this, &Me::FinishProduction, Absent},
        onClickSkip_{"OnClickSkip", this, &Me::OnClickSkip};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::ExpandMap, WindowIndex::QuestList,
                        WindowIndex::ChatWindow, WindowIndex::StoneDetailWindow, WindowIndex::UserInformation,
                        WindowIndex::WarMenuWindow, WindowIndex::FieldMenu}};
    float productionPlayTime_ = 0;
};
