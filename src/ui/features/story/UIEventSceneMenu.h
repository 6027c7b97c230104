#pragma once
#include "ui/windows/WindowBase.h"

class Animation;
class AnimationState;
class EventSceneSystem;
class Label;
class UIEventRaceRanking;
class UIEventRaceResultRanking;
namespace EventScene {
class EventSkip;
class TalkCharacter;
}  // namespace EventScene

// What lies over a scene of the story: the line that is spoken, a way to skip, dark and light, and the state of a race.
// It is there as long as a scene has it.
class UIEventSceneMenu : public WindowBase {
public:
    void Set(EventSceneSystem& eventScene);
    void Remove(EventSceneSystem& eventScene);
    void Open() override;
    void Close() override;
    void TemporirityDisplay(bool show) override;
    bool IsSkipPressed() const;
    void Skip();  // what the scene lets the player pass over
    // Answers once the clip is over; at once when there is no such clip.
    void PlayFlash(const std::string& animationClipName, const Callback<>& onComplete);

private:
    void ResetFlashAnimation(bool forceRefresh);
    Routine WaitForFlash(Ref<AnimationState> clip, Callback<> onComplete);
    template <class Change>
    void ChangeHandlers(EventSceneSystem& scene, Change change);

    void OnStartTalkCommand(EventScene::TalkCharacter& command);
    void OnEndTalkCommand(EventScene::TalkCharacter& command);
    void OnStartSkipCommand(EventScene::EventSkip& command);
    void OnEndSkipCommand(EventScene::EventSkip& command);
    void OnStartDisplayProgressBar();
    void OnEndDisplayProgressBar();
    void OnStartDisplayRaceRanking();
    void OnEndDisplayRaceRanking();
    void OnStartDisplayRaceResult();
    void OnEndDisplayRaceResult();
    void OnStartDisplayRaceResultEffect(bool isWin);
    void OnEndDisplayRaceResultEffect();
    void OnStartChangePlayerRanking(int rank);
    void OnStartSetUpRaceRanking(int playerRank, const std::vector<std::uint64_t>& orderByRankingCodes);
    void OnStartSetUpRaceResultRanking(int playerRank, const std::vector<std::uint64_t>& orderByRankingCodes);
    void OnClickSkip();
    void ShowSkip(bool isShown);
    void ShowTalk();  // the last line that isn't over

    Bound<Label> talkTextLavel{"talkTextLavel"};
    Bound<SceneObject> skipObject{"skipObject"}, progressBarContent{"progressBarContent"},
        raceRankingContent{"raceRankingContent"}, raceResultContent{"raceResultContent"},
        raceWinEffectContent{"raceWinEffectContent"}, raceLoseEffectContent{"raceLoseEffectContent"};
    Bound<SceneObject> talkObject{"talkObject", Absent};  // the ground of the line
    Bound<Animation> flashAnimation{"flashAnimation"};
    Bound<UIEventRaceRanking> eventRaceRanking{"eventRaceRanking"};
    Bound<UIEventRaceResultRanking> ventRaceResultRanking{"ventRaceResultRanking"};
    Handler onClickSkip_{"OnClickSkip", this, &UIEventSceneMenu::OnClickSkip};

    std::vector<Ref<EventSceneSystem>> CurrentEventScenes;
    std::vector<Ref<EventScene::TalkCharacter>> CurrentTalkCommands;
    std::vector<Ref<EventScene::EventSkip>> CurrentSkipCommands;  // the last one is what the button skips
};
