/*
 * Ties a table's column count to the panel that shows it and one sample cell.
 */
#pragma once
#include "engine/Component.h"

class Panel;
class Table;
class Widget;

class UITableColumnCountResizer : public Component {
public:
    Bound<Panel> panel{"panel"};
    Bound<Table> table{"table"};
    Bound<Widget> tableElement{"tableElement"};

private:
    void OnFirstFrame() override;
};
