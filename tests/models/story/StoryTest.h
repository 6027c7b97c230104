#pragma once
#include <gtest/gtest.h>

#include "engine/ComponentType.h"
#include "engine/Log.h"
#include "engine/Scene.h"

// Tests of what runs in which order: components tell their steps, the test compares the story.
inline std::string story;

inline void Tell(const std::string& step) {
    story += (story.empty() ? "" : " ") + step;
}

inline std::string Told() {
    return std::exchange(story, {});
}

class StoryTest : public testing::Test {
protected:
    void SetUp() override { story.clear(); }
    Scene scene;
    SceneObject& root = scene.Root();
    Log::Capture log;
};
