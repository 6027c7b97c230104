#pragma once
#include "app/GameMainObject.h"
#include "models/Listeners.h"
#include "tests/TestServer.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"

// A game with windows, tables and a server, in November 2023. All models listen, as they do in the field:
//
//     class MailTest : public ServerGame {
//     protected:
//         MailTest() : ServerGame(R"({"StringTable": {"DIC_MAIL_SENT": "Sent"}})") {
//             server.receiver.C2A_request_mail_send.Add(this, &MailTest::OnSend);
//         }
class ServerGame : public WindowGame {
public:
    void Hear() { ++heard; }

protected:
    explicit ServerGame(std::string_view tables = "{}", std::string_view tables2 = "{}", bool isRunning = false)
        : mainObject(scene, isRunning), data(tables, tables2) {
        Norwend::Models::Listeners::AttachField();
    }
    explicit ServerGame(SampleWorld tables) : mainObject(scene, false), data(tables) {
        Norwend::Models::Listeners::AttachField();
    }

    void SetTime(std::uint64_t milliseconds) {  // the server's, and roughly the device's
        const auto server = Norwend::Zoz::NetworkManager::GetInstance()->ServerTime();
        clock.Advance((static_cast<double>(milliseconds) - static_cast<double>(server->Now())) / 1000);
        server->OnRecvPongDown(0, milliseconds);
    }
    // How often an event has been raised since the last question.
    int Heard() { return std::exchange(heard, 0); }
    // Whether the window has opened; it closes again.
    bool HasShown(WindowIndex index) {
        Wait(0.3f);
        const bool isShown = IsOpen(index);
        WindowManager::Close(index);
        Wait(0.3f);
        return isShown;
    }

    TestFolder folder;
    struct MainObject {
        MainObject(Scene& scene, bool isRunning) {
            if (!isRunning)
                return;
            scene.Root().AddChild("GameMainObject").Add<Norwend::Zoz::GameMainObject>();
            scene.Frame(0);
        }
    } mainObject;
    MasterData data;
    TestServer server;
    ServerClock clock{1'700'000'000'000};
    int heard = 0;
};

// The same with the main object, on which models start their routines.
class RunningGame : public ServerGame {
protected:
    explicit RunningGame(std::string_view tables, std::string_view tables2 = "{}")
        : ServerGame(tables, tables2, true) {}
};
