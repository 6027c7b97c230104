/*
 * Keeps what the end of a battle needs between frames: the bound parts of the scene, the times,
 * and the one handle of the running sequence. CountDownStart starts it and Stop cuts it short from
 * outside. The private routines are awaited by Play and share the numbers noted by ShowNumbers.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;
class Tween;
class UIEffectPlace;
class UIItemDataIcon;

// How a card battle has ended: what decided it, what it brought, and the way out, which is taken by itself after a
// while.
class UIColosseumBattleEndMessage : public NorwendBehaviour {
public:
    void CountDownStart();
    void Stop() { playing_.Stop(); }  // the player has chosen what comes next

private:
    // Sets just a flag; ShowTieBreak sees it when its loop next comes round and closes the menu
    // itself.
    void OnClickCloseTieBreakButton() { shouldCloseTieBreakMenu_ = true; }
    // Has to run before Play, as it notes honorPoint_ and score_.
    void ShowNumbers();
    std::int64_t NewScore() const;
    bool CanRetry() const;
    Routine Play();
    Routine ShowTieBreak();
    void ShowRatios(float self, float opponent);
    void ShowOutcome();
    // Counting starts at first, the honour without the campaign, and ends at the full addhonor.
    Routine CountCampaign(std::int64_t first);
    Routine CountTotals();
    Routine ShowRewards();
    Routine ShowRankUp();
    Routine Leave();

    Bound<Label> battleEndMessageLabel{"battleEndMessageLabel"}, countDownLabel{"countDownLabel"};
    Bound<SceneObject> resultWindowObject{"resultWindowObject"}, retryButtonObject{"retryButtonObject"},
        shareButtonObject{"shareButtonObject"}, scoreContainer{"scoreContainer"},
        eventMessageObject{"eventMessageObject"};  // an event counts for itself
    Bound<Label> resultLabel{"resultLabel"}, retryButtonCountLabel{"retryButtonCountLabel"},
        adviceLabel{"adviceLabel"};  // after a defeat
    Bound<Label> honorPointNameLabel{"honorPointNameLabel"}, honorPointResultLabel{"honorPointResultLabel"},
        totalHonorPointResultLabel{"totalHonorPointResultLabel"}, scoreNameLabel{"scoreNameLabel"},
        colosseumScoreResultLabel{"colosseumScoreResultLabel"},
        totalColosseumScoreResultLabel{"totalColosseumScoreResultLabel"};
    // Hidden until CountCampaign shows it, so seen only with a factor above 1.
    Bound<Label> honorPointMagnificationLabel{"honorPointMagnificationLabel"};
    Bound<Tween> windowTween{"windowTween"};
    Bound<UIEffectPlace> resultEffectPos{"resultEffectPos"};
    BoundList<UIItemDataIcon> resultBonsuIcons{"resultBonsuIcons", 4};
    Bound<Label> resultBonsuLastLabel{"resultBonsuLastLabel"};
    Bound<SceneObject> rankUpObject{"rankUpObject"};
    Bound<Label> rankUpLabel{"rankUpLabel"};

    Bound<SceneObject> tieBreakMenuRoot{"tieBreakMenuRoot"};
    Bound<Sprite> selfRemainingHpRatioSprite{"selfRemainingHpRatioSprite"},
        opponentRemainingHpRatioSprite{"opponentRemainingHpRatioSprite"};
    Bound<Label> selfNameLabel{"selfNameLabel", Absent}, opponentNameLabel{"opponentNameLabel", Absent};
    Bound<Label> selfRemainingHpRatioLabel{"selfRemainingHpRatioLabel"},
        opponentRemainingHpRatioLabel{"opponentRemainingHpRatioLabel"};

    // Seconds.
    Setting<int> countDownSecond{"countDownSecond", 20}, tieBreakCountDownSecond{"tieBreakCountDownSecond", 6},
        tieBreakRatioUpdateSecond{"tieBreakRatioUpdateSecond", 2}, endMessageSecond{"endMessageSecond", 2};
    // The fading of the music at the start, and the pause between the outcome and the counting.
    Setting<float> bgmFadeSecounds{"bgmFadeSecounds", 1}, effectEndWaitSecounds{"effectEndWaitSecounds", 1};
    Handler onClickCloseTieBreakButton_{"OnClickCloseTieBreakButton", this,
                                        &UIColosseumBattleEndMessage::OnClickCloseTieBreakButton};
    bool shouldCloseTieBreakMenu_ = false;
    // The counting leaves both alone; NewScore adds to score_, so a change midway would shift the
    // goal.
    std::int64_t honorPoint_ = 0, score_ = 0;  // before the battle
    // One handle for the whole chain; CountDownStart also asks it whether the sequence is already
    // running.
    RoutineHandle playing_;
};
