#pragma once
#include "engine/Routine.h"
#include "field/scene/FieldStories.h"
#include "masterdata/Forward.h"

// Scenes of stories, for whoever waits until they are over.
struct StoryScenes {
    using Talk = NorwendData::NorwendFacilityTalkData;
    static Routine Play(std::uint64_t sceneCode, Norwend::Zoz::FieldStories::Options options);
    // 0: it is a drama, or nothing at all, such as a film for a people of which the player has no hero of his own.
    static std::uint64_t SceneOf(const Talk& talk);

    // ---- Once more, for who has seen them: the windows that he comes from make room, and are there again afterwards
    static bool CanReplay();  // else he is told why not
    static Routine Replay(std::uint64_t sceneCode);
    static Routine Replay(Ptr<const Talk> talk);
};
