#pragma once
#include <string>

// The overlay that keeps the player from acting while a server's answer is awaited.
class CommunicationWaiting {
public:
    static void OpenWnd(const std::string& text = {});  // counts: it stays until each opener has closed it
    static void CloseWnd();
    static void ForceClose();
    static unsigned Generation();  // grows with each ForceClose: what was opened before needs no closing
    static bool IsWaiting();
    static void SetProgress(float progress, const std::string& text);
};
