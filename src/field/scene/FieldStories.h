#pragma once
#include "engine/Callback.h"
#include "engine/Event.h"
#include "models/ServerListener.h"

namespace Norwend::Zoz {

class FieldScene;

// The stories that interrupt the field: acted scenes and cutscenes, because the server wants it, a window shows them
// again or something else plays them. And what else the server lets the player see and hear at once.
class FieldStories : public Models::ServerListener {
public:
    // The first digit of a scene's code, in front of nine others.
    enum class EventSceneToken { Unused, Event, Cutscene };
    static constexpr std::uint64_t kTokens = 1'000'000'000;
    static constexpr EventSceneToken ToEventSceneToken(std::uint64_t code) {
        return static_cast<EventSceneToken>(code / kTokens);
    }
    static constexpr std::uint64_t EventSceneTokenToCode(EventSceneToken token) {
        return static_cast<std::uint64_t>(token) * kTokens;
    }
    static constexpr std::int32_t CutEventSceneToken(std::uint64_t code) {
        return static_cast<std::int32_t>(code % kTokens);
    }

    struct Options {
        bool isFinishWithLoadScreen = true, canSkip = true;  // of a cutscene
        bool noStopRoutine = false;                          // the field goes on with what it is preparing
        bool isMemory = false;                               // the player sees it again
    };

    explicit FieldStories(FieldScene& scene);
    void PlayEventScene(std::uint64_t eventCode, const Callback<>& onResult, const Options& options);
    void PlayCutscene(int chapter, int race, const Callback<>& onResult, const Options& options);
    bool IsPlayingEventScene() const { return running_.IsRunning(); }
    void Stop();  // whatever is being played is over
    Event<> OnEndEventScene;

    void OnRecvTutorialStart(std::uint32_t tutorialCode);
    static void SendTutorialEnd(std::uint32_t tutorialCode);

private:
    void Prepare(const Options& options);
    Routine Run(std::uint64_t eventCode, Callback<> onResult, Options options);
    Routine RunCutscene(int chapter, int race, Callback<> onResult, Options options);
    static Routine WaitForWindows();
    static void EndMemory();

    void OnRecvPlayEventscene(std::uint64_t eventCode);
    void OnRecvPlaySe(std::uint32_t id);
    void OnRecvPlayBgm(std::uint32_t id);

    FieldScene& scene_;
    RoutineHandle running_;
};

}  // namespace Norwend::Zoz
