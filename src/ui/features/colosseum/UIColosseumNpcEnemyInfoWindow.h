#pragma once
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIColosseumTeamFormationCell;

namespace NorwendData {
struct ColosseumNpcData;
}

// The deck of an opponent whom nobody plays.
class UIColosseumNpcEnemyInfoWindow : public WindowBase {
public:
    void SetUp(const NorwendData::ColosseumNpcData& npc);

private:
    void OnClickClose() { Close(); }
    BoundList<UIColosseumTeamFormationCell> enemyCellList{"enemyCellList", 10};
    Bound<Label> bpLabel{"bpLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIColosseumNpcEnemyInfoWindow::OnClickClose};
};
