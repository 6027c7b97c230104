#pragma once
#include "ui/windows/PlainWindow.h"

class UIChatWindow : public PlainWindow {
public:
    // The chat, or a whisper to one account.
    static void OpenChatWindow(bool isWisper = false, std::uint32_t accountId = 0, const std::string& accountName = {});
    // Says it in the player's name, in the chat of this type (enum_chattype).
    void OnSubmitChat(const std::string& message, std::uint32_t type);
};
