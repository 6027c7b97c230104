/*
 * Declares the window for the result of an arena season: SetupData fills it, and its two handlers
 * lead out of it.
 */
#pragma once
#include "ui/windows/WindowBase.h"

namespace Norwend::Models {
// Only referred to here, so the header does without the model's.
struct ArenaSeasonResultInfo;
}
class Label;
class SeasonRewardScene;

// How the player did in the last season of the arena.
class UIArenaSeasonResultWindow : public WindowBase {
public:
    void SetupData(const Norwend::Models::ArenaSeasonResultInfo& result);

private:
    void OnClickClose();
    void OnClickPresentBox();

    Bound<SeasonRewardScene> scene{"scene"};
    Bound<Label> rankLabel{"rankLabel"}, scoreLabel{"scoreLabel"};
    Handler onClickPresentBox_{"OnClickPresentBox", this, &UIArenaSeasonResultWindow::OnClickPresentBox};
    BackHandler onClickClose_{"OnClickClose", this, &UIArenaSeasonResultWindow::OnClickClose};
};
