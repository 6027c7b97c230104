#pragma once
#include "ui/framework/WindowBase.h"

class UIChatWindow : public WindowBase {
public:
    // The chat, or a whisper to one account.
    static void OpenChatWindow(bool isWisper = false, std::uint32_t accountId = 0, const std::string& accountName = {});
};
