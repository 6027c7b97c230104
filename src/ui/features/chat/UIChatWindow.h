#pragma once
#include <optional>

#include "ui/windows/PlainWindow.h"

// What players say to each other, a tab for each kind of company, and the line in which the player answers.
class UIChatWindow : public PlainWindow {
public:
    // The chat, or a whisper to one account.
    static void OpenChatWindow(bool isWisper = false, std::uint32_t accountId = 0, const std::string& accountName = {});
    static void RestoreChatWindow();  // only for whoever had it open
    // The window is gone, and nothing brings it back. Without `force` only one that is open.
    static void CloseChatWindowCompletly(bool force);
    // Says it in the player's name, in the chat of this type (enum_chattype); without one in that which he has chosen.
    void OnSubmitChat(const std::string& message, std::optional<std::uint32_t> type = {});
};
