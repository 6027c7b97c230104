#include <iostream>
#include <random>

#include "engine/Button.h"
#include "engine/Input.h"
#include "engine/KeyCode.h"
#include "tests/app/RoadGame.h"
#include "tests/net/Fuzz.h"

// A player who taps at random while the servers fail by turns.
class RandomPlayerTest : public RoadGame {
protected:
    RandomPlayerTest() {
        Deployment player = world.ForClients();
        player.developers.clear();  // whose menu leads away from all servers
        Deployment::Use(player);
    }

    static constexpr const char* kFaults[] = {"gate refuse",    "gate stall",         "gate lie /worlds.json {}",
                                              "maintenance on", "version 9 0 0",      "content refuse",
                                              "content stall",  "content lie / lies", "account refuse",
                                              "account stall",  "login refuse",       "login silent",
                                              "login break 1",  "login lie 100",      "login close",
                                              "area refuse",    "area silent",        "area break 1",
                                              "area lie 100",   "area close"};

    int Below(int limit) { return std::uniform_int_distribution(0, limit - 1)(random); }
    void Live(int frames) {
        while (frames-- > 0) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame();
        }
    }
    void Behave() {
        for (const char* whom : {"gate", "content", "account", "login", "area"})
            world.Tell(std::string(whom) + " behave");
        world.Tell("maintenance off");
        world.Tell("version 5 5 0");
    }

    // Of a button that a finger reaches, if there is one.
    Vector2 AnyButton() {
        auto buttons = scene.Root().FindAllBelow<Button>();
        std::shuffle(buttons.begin(), buttons.end(), random);
        std::string hindrance;
        for (const auto* button : buttons)
            if (const auto* box = button->GetObject().Find<HitBox>())
                if (const auto place = ButtonPress::FreePlace(*box, hindrance))
                    return *place;
        return AnyPlace();
    }
    Vector2 AnyPlace() { return {static_cast<float>(Below(1920)), static_cast<float>(Below(1080))}; }
    void Tap(Vector2 place) {
        Input::TouchBegins(0, place);
        Live(2);
        Input::TouchEnds(0);
        Live(1 + Below(10));
    }
    void DoAnything() {
        if (const int choice = Below(20); choice == 0) {
            Input::KeyGoesDown(KeyCode::Escape);
            Live(2);
            Input::KeyGoesUp(KeyCode::Escape);
        } else if (choice < 5) {
            Tap(AnyPlace());
        } else {
            Tap(AnyButton());
        }
    }

    std::mt19937 random;
};

// Every test run plays for a moment; FUZZ_SECONDS=300 GTEST_FILTER='*Fuzz*' ./test plays for minutes.
TEST_F(RandomPlayerTest, FuzzedServersAlwaysLeaveAWayOn) {
    const auto duration = FuzzDuration();
    const unsigned seed = duration ? std::random_device()() : 1;
    random.seed(seed);
    const auto end = std::chrono::steady_clock::now() + duration.value_or(std::chrono::seconds(0));
    frameSeconds = 0.1f;
    int arrivals = 0;
    do {
        std::string story = "seed " + std::to_string(seed) + ":";
        for (int turn = 0; turn < 3; ++turn) {
            const char* fault = kFaults[Below(std::size(kFaults))];
            story += std::string(" ") + fault + ",";
            world.Tell(fault);
            for (int taps = 0; taps < 15; ++taps)
                DoAnything();
            if (Below(2))
                Behave();
        }
        Behave();
        SCOPED_TRACE(story);
        int taps = 0;
        while (!IsInField() && ++taps < 2000)
            Tap(AnyButton());
        ASSERT_TRUE(IsInField()) << Shown();
        ++arrivals;
    } while (std::chrono::steady_clock::now() < end);
    if (duration)
        std::cout << "in the field " << arrivals << " times\n";
}
