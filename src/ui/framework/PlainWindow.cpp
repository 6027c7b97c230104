#include "PlainWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"

void PlainWindow::OnWake() {
    title->text = GetObject().name;
}

COMPONENT(PlainWindow);
