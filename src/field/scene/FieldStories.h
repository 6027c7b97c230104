#pragma once
#include <deque>

#include "engine/Callback.h"
#include "engine/Event.h"
#include "models/ServerListener.h"

namespace Norwend::Zoz {

class FieldScene;

// The stories that interrupt the field: acted scenes and cutscenes, because the server wants it, a window shows them
// again or something else plays them. One is told at a time, where the player is: it waits until he has arrived there,
// and leaves the place as it was. And what else the server lets the player see and hear at once.
class FieldStories : public Models::ServerListener {
public:
    // The first digit of a scene's code, in front of nine others. The server asks for a cutscene by the chapter and two
    // digits more; one for all peoples that a talk names is its chapter alone.
    enum class EventSceneToken { Unused, Event, Cutscene, Chapter };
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
        bool noStopRoutine = false;                          // part of an arrival: that waits for the story
        bool isMemory = false;                               // the player sees it again
    };

    explicit FieldStories(FieldScene& scene);
    void PlayEventScene(std::uint64_t eventCode, const Callback<>& onResult, const Options& options);
    static Routine PlayCutscene(int chapter, int race, Options options);  // and what is offered after it
    bool IsPlayingEventScene() const { return isTold_; }                  // it doesn't wait any more
    void Stop();  // whatever is being played is over: another place comes
    // A story has left without its clean-up: map and screen come back, unless the player is led to another place.
    void BringBackMap(std::uint32_t mapCode, bool isForced);
    void BringBackScreen(double patience = 0);  // seconds for who may clear it himself
    bool IsMapComingBack() const { return isMapComingBack_; }
    Event<> OnEndEventScene;

    void OnRecvTutorialStart(std::uint32_t tutorialCode);
    static void SendTutorialEnd(std::uint32_t tutorialCode);

private:
    struct Telling;
    Routine ComeBack(double patience);
    Routine Run(std::uint64_t eventCode, Callback<> onResult, Options options);
    Routine UntilArrived();
    bool IsArriving() const;
    Routine UntilSeen(bool (FieldStories::*isBusy)() const);  // what is under way has ended, and the screen is clear
    Routine WaitForWindows();
    Routine TellNews();
    Routine UntilFree();
    bool CantTeach() const;
    Routine Teach(std::uint32_t tutorialCode);

    void OnRecvPlayEventscene(std::uint64_t eventCode);
    void OnRecvPlaySe(std::uint32_t id);
    void OnRecvPlayBgm(std::uint32_t id);

    FieldScene& scene_;
    struct OwedMap {
        std::uint32_t code;
        bool isForced;
    };
    std::optional<OwedMap> owedMap_;
    std::deque<std::uint64_t> news_;  // what the server wants told and nobody has begun to
    RoutineHandle running_, ofArrival_, comeBack_, waiting_, lesson_;
    bool isTold_ = false, isMapComingBack_ = false;
};

}  // namespace Norwend::Zoz
