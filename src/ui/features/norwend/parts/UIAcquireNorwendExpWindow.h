#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ProgressBar;
class UIEffectPlace;
class UIItemDataIcon;

// Tells what experience the Norwend has gained since the player last saw it, and what a new level brings. It closes by
// itself once he has seen all of it.
class UIAcquireNorwendExpWindow : public WindowBase {
public:
    void Open() override;
    bool Setup();  // false: there is nothing to tell

private:
    using Level = NorwendData::NorwendLevelTableData;
    Routine Present(Ptr<const NorwendData::NorwendTableData> body, std::uint32_t oldExp, std::uint32_t afterExp);
    Routine ShowLevelUp(Ptr<const NorwendData::NorwendTableData> body, Ptr<const Level> before, Ptr<const Level> after,
                        std::uint32_t addExp);
    static Routine ShowUnlocked(Ptr<const Level> before, Ptr<const Level> after);
    void Finish(std::uint32_t shownExp);
    void OnClickClose();

    Bound<SceneObject> firstResultWindow{"firstResultWindow"};
    Setting<bool> isShowAddExpWindow{"isShowAddExpWindow"};  // without it only a new level is told
    Bound<ProgressBar> resultExpGauge{"resultExpGauge"};
    Bound<UIItemDataIcon> resultNorwendIcon{"resultNorwendIcon"};
    Bound<Label> resultNameLabel{"resultNameLabel"}, resultAddExpLabel{"resultAddExpLabel"},
        resultLevelLabel{"resultLevelLabel"}, resultAfterLevelLabel{"resultAfterLevelLabel"};
    Bound<Button> resultCloseButton{"resultCloseButton"};
    Bound<UIEffectPlace> resultLevelupEffectPosition{"resultLevelupEffectPosition"};
    Bound<SceneObject> resultLevelupAfterLevelObject{"resultLevelupAfterLevelObject"};
    Setting<float> expGaugeSpeed{"expGaugeSpeed", 1}, expGaugeStartWaitTime{"expGaugeStartWaitTime", 0.1f},
        levelupEffectWaitTime{"levelupEffectWaitTime", 3};
    BackHandler onClickClose_{"OnClickClose", this, &UIAcquireNorwendExpWindow::OnClickClose};
};
