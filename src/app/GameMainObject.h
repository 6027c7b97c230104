#pragma once
#include <string>

// The root object of the client: which servers it talks to, and the start of everything else.
class GameMainObject {
public:
    static std::string ActionSvHost();  // of the game server to connect to next
    static int ActionSvPort();
    static std::string AccountSvUrl();  // the chosen world's pages for accounts
    static bool IsOfflineMode();
    static void GoToTitle();
};
