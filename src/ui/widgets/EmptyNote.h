#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class ScrollView;

// Says in the middle of a list that nothing is in it, and what will fill it. The list's layout has the words. A window
// with a text of its own over the list says it there, as soon as it knows.
class EmptyNote : public NorwendBehaviour {
private:
    void OnLateFrame() override;
    void OnHidden() override;
    bool IsSaidElsewhere() const;
    void Show();

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Label> note{"note"};
    float emptyFor_ = 0;  // seconds
};
