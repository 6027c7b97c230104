/*
 * Declares the window that lists one side's defenders and the cell that draws one of them. The
 * caller passes the objects of a field in a single Setup call, and the window makes the cells from
 * its template, so a cell depends on the window for its data.
 */
#pragma once
#include "UIWarFieldSituationMap.h"
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIWarFieldEffect;

// A defender on one of the fields.
class UIWarFieldSituationListCell : public NorwendBehaviour {
public:
    // The effect comes apart from info because a defender's own effect_id may be 0 while another
    // entry of the same player carries it.
    void Setup(const UIWarFieldSituationMap::Thing& info, std::uint32_t effectId);

private:
    Bound<SceneObject> defeatedLabel{"defeatedLabel"};
    Bound<Sprite> minimapNumberIconSprite{"minimapNumberIconSprite"};
    Bound<Label> playerName{"playerName"}, remainingLabel{"remainingLabel"};
    Bound<UIWarFieldEffect> effect{"effect"};
};

// The defenders of one side, as its field shows them.
class UIWarFieldSituationListWindow : public WindowBase {
public:
    void Setup(const std::vector<UIWarFieldSituationMap::Thing>& infos, bool isAlly);

private:
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"};
    Bound<SceneObject> uiGrid{"uiGrid"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIWarFieldSituationListCell> cellTemplate{"cellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIWarFieldSituationListWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::WarFieldSituationWindow}};
    CellList<UIWarFieldSituationListCell> cells_;
};
