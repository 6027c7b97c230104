#include "UIChatWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIChatWindow::OpenChatWindow(bool /*isWisper*/, std::uint32_t /*accountId*/, const std::string& /*accountName*/) {
    NOT_BUILT("UIChatWindow::OpenChatWindow");
}

COMPONENT(UIChatWindow);
