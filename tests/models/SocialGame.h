#pragma once
#include "engine/Label.h"
#include "tests/TestServer.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/framework/WindowGame.h"
#include "ui/framework/CommonDialog.h"

// A game with windows and a server, for models that tell the player something.
class SocialGame : public WindowGame {
public:
    void Hear() { ++heard; }

protected:
    // What the dialog says, which then closes; empty while there is none.
    std::string Told() {
        Wait(0.3f);
        if (!CommonDialogManager::IsCommonDialogOpened())
            return "";
        const std::string text = CommonDialogManager::GetInstance()->dialog().m_mainTextLabel->text;
        CommonDialogManager::ForceClose();
        Wait(0.3f);
        return text;
    }
    // How often an event has been raised since the last question.
    int Heard() { return std::exchange(heard, 0); }

    TestFolder folder;
    TestServer server;
    ServerClock clock{1'700'000'000'000};
    int heard = 0;
};
