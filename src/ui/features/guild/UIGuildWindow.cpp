#include "UIGuildWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIGuildWindow::ShowPart(int part, bool on) {
    if (static_cast<GuildWindowPart>(part) == GuildWindowPart::HideGuildCurrency)
        HideGuildCurrency(!on);
    else
        TemporirityDisplay(on);
}

void UIGuildWindow::HideGuildCurrency(bool /*hide*/) {
    NOT_BUILT("UIGuildWindow::HideGuildCurrency");
}

COMPONENT(UIGuildWindow);
