/*
 * Compares two rows of fishing experience data in a window that Setup fills and that then only
 * waits to be closed.
 */
#pragma once
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Label;
namespace NorwendData {
struct FishExpData;
}

// The player fishes better than before.
class UIFishingLevelUpWindow : public WindowBase {
public:
    using Level = Ptr<const NorwendData::FishExpData>;
    // Either row may be null: both are read through OrEmpty, and a null after also borrows the
    // level and rate of before.
    void Setup(const Level& before, const Level& after);  // none after: there is no higher one

private:
    void OnClickClose() { Close(); }
    Bound<Label> levelUpDescriptionLabel{"levelUpDescriptionLabel"}, beforeLevelLabel{"beforeLevelLabel"},
        afterLevellabel{"afterLevellabel"}, beforeRateLabel{"beforeRateLabel"}, afterRateLabel{"afterRateLabel"},
        levelUpNotifyLabel{"levelUpNotifyLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIFishingLevelUpWindow::OnClickClose};
};
