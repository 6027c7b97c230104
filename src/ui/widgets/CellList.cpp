#include "CellList.h"

#include "engine/Box.h"

// A box sees by itself that something in it has come or gone.
void ArrangeCells(ObjectOrNull table) {
    auto* list = table && !table->Find<Box>() ? table->Find<Arrangement>() : nullptr;
    if (list)
        list->repositionNow = true;
}
