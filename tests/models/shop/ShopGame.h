#pragma once
#include "app/GameMainObject.h"
#include "tests/TestServer.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"

// A game with windows, a server and routines that outlive the windows.
class ShopGame : public WindowGame {
protected:
    explicit ShopGame(std::string_view tables, std::string_view tables2 = "{}") : data(tables, tables2) {}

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
        explicit MainObject(Scene& scene) {
            scene.Root().AddChild("GameMainObject").Add<GameMainObject>();
            scene.Frame(0);
        }
    } mainObject{scene};
    MasterData data;
    TestServer server;
    ServerClock clock{1'700'000'000'000};
};
