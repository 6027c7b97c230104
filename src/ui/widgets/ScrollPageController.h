#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class CenterOnChild;
class Grid;
class Label;
class ScrollView;

// The mark of a page: it brings its page into the middle.
class ScrollPaggerToCenter : public Component {
public:
    Bound<CenterOnChild> ceneterSnap{"ceneterSnap", Absent};
    Bound<SceneObject> centerObj{"centerObj", Absent};
    void ScrollCenter();
    void OnClick() override { ScrollCenter(); }
};

// Turns a scroll view into pages with a mark for each.
class ScrollPageController : public Component {
public:
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CenterOnChild> centerSnap{"centerSnap"};
    Bound<SceneObject> nextButton{"nextButton"}, prevButton{"prevButton"};
    Bound<SceneObject> selectImage{"selectImage"};  // lies on the mark of the page that is shown
    Template<ScrollPaggerToCenter> pageImageTemplate{"pageImageTemplate"};
    Bound<SceneObject> pagerRoot{"pagerRoot"};
    Bound<Grid> pageUIGrid{"pageUIGrid"};  // of the marks
    Bound<Label> selectedEffectNumberLabel{"selectedEffectNumberLabel", Absent};
    Setting<bool> goesRound{"goesRound"};                 // the last page leads to the first
    Setting<float> autoScrollSecond{"autoScrollSecond"};  // 0: the player alone turns the pages
    Event<int, ScrollPaggerToCenter&> OnUpdateSelectEffect;

    void Initialize(const std::vector<SceneObject*>& scrollItems);
    void SetSelectIndex(int index);
    void ScrollToIndex(int index);
    void OnNext() { Turn(1); }
    void OnPrev() { Turn(-1); }
    void ResetTimer() { autoScrollTimer_ = 0; }
    bool EnableScroll() const { return scrollPagers_.size() > 1; }
    int SelectedIndex() const { return selectedIndex_; }

private:
    void OnFrame() override;
    void OnCenter(SceneObject* centeredObject);
    void Turn(int step);
    void UpdateView();

    std::vector<Ref<ScrollPaggerToCenter>> scrollPagers_;
    bool isInitialized_ = false;
    int selectedIndex_ = 0;
    float autoScrollTimer_ = 0;
    Handler onNext_{"OnNext", this, &ScrollPageController::OnNext, Absent};
    Handler onPrev_{"OnPrev", this, &ScrollPageController::OnPrev, Absent};
};
