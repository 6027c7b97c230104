#pragma once
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class UIIcon;
class UIStorySummary;

namespace Norwend::Models {
class CharacterLibraryData;
}

// All about a story that a hero shares with others. Once it was told aboard, the player can see it again here.
class UICrossStoryDetailWindow : public WindowBase {
public:
    using Hero = Norwend::Models::CharacterLibraryData;
    using Story = NorwendData::CharacterStoryData;
    static void Open(const Hero& hero, const Story& story);
    using WindowBase::Open;

private:
    void SetUp(const Hero& hero, const Story& story);
    void PlayLog();
    void OnClickClose() { Close(); }

    Bound<UIIcon> icon{"icon"};
    Bound<UIStorySummary> summary{"summary"};
    Bound<SceneObject> logButton{"logButton"}, untoldLabel{"untoldLabel"};
    Handler playLog_{"PlayLog", this, &UICrossStoryDetailWindow::PlayLog, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UICrossStoryDetailWindow::OnClickClose};
    Ptr<const Story> story_;
};
