#pragma once
#include <gtest/gtest.h>

#include <chrono>

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/WallClock.h"
#include "localworld/World.h"
#include "tests/SameEachTime.h"
#include "tests/core/TestFolder.h"
#include "tests/localworld/OtherThreads.h"

// A client on a device of its own with a local world around it. Until lets both live until something has happened.
// Their clocks go with the frames alone, however long these take.
class LocalWorldTest : public testing::Test, public Tracked {
protected:
    LocalWorldTest() { Deployment::Use(world.ForClients()); }
    ~LocalWorldTest() override { Deployment::Use({}); }

    // Patience lasts as many frames as a player would see in that time, so that a busy machine only takes longer.
    template <class Condition>
    bool Until(Condition condition, std::chrono::seconds limit = std::chrono::minutes(3)) {
        const auto end = std::chrono::steady_clock::now() + limit;
        for (auto frames = limit.count() * 60; !condition(); --frames) {
            if (std::chrono::steady_clock::now() >= end && frames <= 0)
                return false;
            Frame();
        }
        return true;
    }
    // For what must not happen, or only may.
    template <class Condition>
    bool HappensSoon(Condition condition) {
        for (int frames = 60; !condition(); Frame())
            if (frames-- == 0)
                return false;
        return true;
    }
    // What other threads do for a frame, such as taking messages from one side to the other, is done before the next.
    virtual void Frame() {
        AwaitOtherThreads();
        world.Frame();
        AwaitOtherThreads();
        scene.Frame(frameSeconds);
        clock.Advance(frameSeconds);
    }

    WallClock::Fixed clock{DateOfTests()};
    float frameSeconds = 0.001f;
    TestFolder folder;
    Log::Capture log;
    Scene scene;
    LocalWorld::World world;
};
