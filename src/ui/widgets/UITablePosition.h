#pragma once
#include "engine/Component.h"

class ScrollView;
class Table;

// Scrolls a table to one of its cells.
class UITablePosition : public Component {
public:
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Table> table{"table"};
    void ResetScrollViewPosition() { ScrollPosition(0); }
    void ScrollPosition(float position);  // how far below the start
    void ScrollPositionToCell(int index);
};
