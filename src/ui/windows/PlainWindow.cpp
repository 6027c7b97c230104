#include "PlainWindow.h"

#include "engine/ComponentType.h"
#include "engine/DefaultLook.h"
#include "engine/Label.h"

void PlainWindow::OnWake() {
    title->text = DefaultLook::CaptionOf(GetObject().name);
}

COMPONENT(PlainWindow);
