#pragma once
#include "tests/TestServer.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"

// A game with windows and a server, for models that tell the player something.
class SocialGame : public WindowGame {
public:
    void Hear() { ++heard; }

protected:
    // How often an event has been raised since the last question.
    int Heard() { return std::exchange(heard, 0); }

    TestFolder folder;
    TestServer server;
    ServerClock clock{1'700'000'000'000};
    int heard = 0;
};
