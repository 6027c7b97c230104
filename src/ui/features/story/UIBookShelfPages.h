#pragma once
#include "BookshelfChart.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class UIIcon;

// The pages of the bookshelf, which lie within its window.

// The diaries of all peoples, one beside the other.
class UIBookShelfDiaryWindow : public WindowBase {
public:
    void Open() override;

private:
    Bound<BookshelfChart> chart{"chart"};
    bool isMade_ = false;
};

// What has happened to each people, age by age. Whoever reads it for the first time gets something.
class UIBookShelfHistoryWindow : public WindowBase {
public:
    void Open() override;
    static BookshelfChart::Content MakeContent();

private:
    void OnShown() override;
    void OnUpdateHistoryRewardList() { chart->Refresh(); }
    Bound<BookshelfChart> chart{"chart"};
    bool isMade_ = false;
};

// A scene or film that can be seen again.
class UIBookShelfMovieClipCell : public NorwendBehaviour {
public:
    using Entry = Shared<Norwend::Models::AdvancedBookshelfData>;
    Callback<const Entry&> onChosen;
    void SetupData(const Entry& entry);

private:
    void Choose();
    Bound<Label> label{"label"};
    Bound<UIIcon> dispIcon{"dispIcon"};
    Bound<SceneObject> defaultDsipIcon{"defaultDsipIcon"}, filter{"filter"};
    Handler onClick_{"OnClick", this, &UIBookShelfMovieClipCell::Choose, Absent};
    Entry entry_;
};

class UIBookShelfMovieWindow : public WindowBase {
public:
    void Open() override;

private:
    void Play(const UIBookShelfMovieClipCell::Entry& entry);
    Bound<CarouselTableView> carouselTableView{"carouselTableView"};
    Template<UIBookShelfMovieClipCell> movieCellTemplate{"movieCellTemplate"};
    TableRows<UIBookShelfMovieClipCell::Entry, UIBookShelfMovieClipCell> rows_;
};
