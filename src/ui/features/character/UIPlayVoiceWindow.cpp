#include "UIPlayVoiceWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIPlayVoiceWindow);

void UIPlayVoiceWindow::Setup(std::uint32_t) {
    NOT_BUILT("UIPlayVoiceWindow::Setup");
}
