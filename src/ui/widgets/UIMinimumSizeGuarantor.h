#pragma once
#include "engine/Component.h"

class Table;
class Widget;

// Lets a pad widget grow until the whole has its smallest size.
class UIMinimumSizeGuarantor : public Component {
public:
    Bound<Widget> targetWidget{"targetWidget"}, padWidget{"padWidget"};
    Setting<Vector2> targetMinimumSize{"targetMinimumSize"};
    Bound<Table> table{"table", Absent};

private:
    void OnFrame() override;
};
