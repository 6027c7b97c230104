#pragma once
#include <optional>

#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class UIBookShelfDiaryWindow;
class UIBookShelfHistoryWindow;
class UIBookShelfMovieWindow;
class UINotificationBadgeController;

// The bookshelf aboard: the diaries of the world, its history and its films, the tie-in and today's anniversary.
class UIBookShelfMainWindow : public WindowBase {
public:
    static void OpenMain();  // at its first page
    void Open() override;    // where it was left
    void OnClickHistory();
    void OnClickHollowbards() { OpenInstead(WindowIndex::HollowbardsMainWindow); }

private:
    void OnShown() override;
    void OnRemoved() override;
    void ShowPage(WindowBase* page);      // null: the first one, from which all others are reached
    void OpenInstead(WindowIndex index);  // until that one closes
    void UpdateNewBadges();
    void OnClickDiary();
    void OnClickMovie();
    void OnClickAnniversary() { OpenInstead(WindowIndex::AnniversaryInfoWindow); }
    void OnClickClose();

    Bound<SceneObject> titlePartObj{"titlePartObj"};
    Bound<UIBookShelfDiaryWindow> diaryWindow{"diaryWindow"};
    Bound<UIBookShelfHistoryWindow> historyWindow{"historyWindow"};
    Bound<UIBookShelfMovieWindow> movieWindow{"movieWindow"};
    Bound<UINotificationBadgeController> historyButtonNewWidget{"historyButtonNewWidget"},
        hollowButtonNewWidget{"hollowButtonNewWidget"};
    using Me = UIBookShelfMainWindow;
    Handler onClickDiary_{"OnClickDiary", this, &Me::OnClickDiary},
        onClickHistory_{"OnClickHistory", this, &Me::OnClickHistory},
        onClickMovie_{"OnClickMovie", this, &Me::OnClickMovie},
        onClickHollowbards_{"OnClickHollowbards", this, &Me::OnClickHollowbards},
        onClickAnniversary_{"OnClickAnniversary", this, &Me::OnClickAnniversary};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, FieldMenuPart::ForceCloseFieldMenuBar}};
    Ref<WindowBase> page_;
};
