#pragma once
#include "ui/windows/WindowBase.h"

class Label;

// A window that waits for an opponent. It says what is being done, and how long it may still last; the server is asked
// for that time again and again. When nobody comes, it gives up.
class UIColosseumWaitWindow : public WindowBase {
public:
    virtual void Initialize();
    void StartMatchingTimer();  // not in a replay, which looks for nobody
    void StopMatchingTimer();
    void SetMatchingTime(std::uint32_t seconds);
    void PlayLoopAnim(const std::string& message);  // with one to three dots, until the next one
    Routine PlayOneShot(std::string message);       // lasts a moment

protected:
    void OnFrame() override;

private:
    virtual float MatchingLimit() const = 0;  // in seconds
    virtual void Leave() = 0;                 // the server is told
    void Count();

    Bound<Label> matchingMessageLabel{"matchingMessageLabel"}, matchingTimeLabel{"matchingTimeLabel"};
    Bound<SceneObject> matchingTimeUnit{"matchingTimeUnit", Absent};  // there as long as the number beside it
    Setting<float> updateMatchingTime{"updateMatchingTime", 2};  // seconds between two questions
    Setting<float> oneShotDisplaySeconds{"oneShotDisplaySeconds", 0.5f};
    std::string message_;  // that has dots; empty: none
    double messageStart_ = 0;
    float matchingTime_ = 0, requestCountTime_ = 0;
    bool isPlayingMatchingTimer_ = false;
};
