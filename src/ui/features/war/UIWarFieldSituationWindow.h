/*
 * Declares the window that sets the two sides of a war next to each other, each with a summary and
 * a map. One update fills both sides through the same static helper, and the stored copies serve
 * the two list buttons.
 */
#pragma once
#include "UIWarFieldSituationMap.h"
#include "ui/windows/WindowBase.h"

class Button;
class UIWarSide;

// How both groups of the war stand on their fields. It asks when it opens.
class UIWarFieldSituationWindow : public WindowBase {
private:
    using Situation = UIWarFieldSituationMap::Situation;
    void OnShown() override;
    // Both parameters have the same type, so swapping them would compile and show each group on
    // the other's side.
    void OnUpdateCurrentFieldSituation(const Situation& enemy, const Situation& ally);
    static void Show(UIWarSide& group, UIWarFieldSituationMap& map, const Situation& situation);
    static void OpenList(const Situation& situation, bool isAlly);
    void OnClickAllyMemeberDetail() { OpenList(allyInfo_, true); }
    void OnClickEnemyMemberDetail() { OpenList(enemyInfo_, false); }
    void OnClickClose() { Close(); }

    Bound<UIWarSide> ally{"ally"}, enemy{"enemy"};
    Bound<UIWarFieldSituationMap> allyMap{"allyMap"}, enemyMap{"enemyMap"};
    Bound<Button> enemyDefendersButton{"enemyDefendersButton"};
    using Me = UIWarFieldSituationWindow;
    Handler onClickAlly_{"OnClickAllyMemeberDetail", this, &Me::OnClickAllyMemeberDetail},
        onClickEnemy_{"OnClickEnemyMemberDetail", this, &Me::OnClickEnemyMemberDetail};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    // Both are empty until the first update; a list opened before then gets no objects.
    Situation allyInfo_, enemyInfo_;
};
