#pragma once
#include <array>

#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class Sprite;
class UIEffectPlace;
class UIItemDataIcon;

namespace NorwendData {
struct WorldChallengeData;
struct WorldChallengeRewardData;
}  // namespace NorwendData

// A reward of a challenge, and the score that it takes.
class UIWorldChallengeCell : public NorwendBehaviour {
public:
    using Data = Ptr<const NorwendData::WorldChallengeRewardData>;
    Callback<> onDetails;  // the player looks at the reward
    void Setup(Data data, bool isReached, const Color& gaugeColor);
    void PlayEffect();
    void EndEffect();  // its look for good
    bool isAnimEnd = false;

private:
    void OnClickMine();
    Bound<Label> labelCount{"labelCount"}, labelName{"labelName"}, labelNameBuff{"labelNameBuff"},
        labelScore{"labelScore"};
    Bound<UIItemDataIcon> iconItem{"iconItem"};
    Bound<SceneObject> objGauge{"objGauge"}, objGaugeBack{"objGaugeBack"}, objStamp{"objStamp"};
    Bound<Sprite> gaugeSprite{"gaugeSprite"};
    Bound<UIEffectPlace> stampEffect{"stampEffect"}, gaugeEffect{"gaugeEffect"};
    Handler onClickMine_{"OnClickMine", this, &UIWorldChallengeCell::OnClickMine, Absent};
    Data data_;
};

// What lies behind each of the three views.
class WorldChallengeBg : public NorwendBehaviour {
public:
    BoundList<SceneObject> views{"views", 3};
};

// What all players do together: the score of the player, of his world and of all worlds, and the rewards that are
// reached. What has been reached since he last looked is stamped before his eyes.
class UIWorldChallengeWindow : public WindowBase {
public:
    enum eViewType { mine, world, allworld, kViews };
    static void Show(std::uint32_t challengeCode);
    void Setup(std::uint32_t challengeCode);

private:
    void OnFrame() override;
    void OnHidden() override;
    Routine LoadScores(std::uint32_t challengeCode);
    void OnRecvWorldChallengeInfo(std::uint32_t code, std::uint64_t userScore, std::uint64_t worldScore,
                                  std::uint64_t totalScore);
    std::uint32_t RewardCode(int view) const;
    void ChangeViewType(int type);
    void MakeCells(std::uint64_t savedScore);
    void DeleteCells();
    Routine Produce(bool countsUp);
    void ShowScore(std::uint64_t score);
    void Finish();

    int CorrectionCount(int count) const;
    void MoveScroll(int count);
    void OnClickScrollResetButton();
    void OnClickSkipButton();
    template <int view>
    void OnClickView() {
        if (isEnd_ && viewType != view)
            ChangeViewType(view);
    }
    void OnClose() { Close(); }

    Bound<SceneObject> rootTemplateObj{"rootTemplateObj"}, scrollRootObj{"scrollRootObj"};
    Template<UIWorldChallengeCell> scrollTemplateObj{"scrollTemplateObj"};
    Bound<Label> labelName{"labelName"}, labelScore{"labelScore"}, labelEndAt{"labelEndAt"};
    BoundList<Button> viewButtons{"viewButtons", kViews};
    Bound<ScrollView> scrollView{"scrollView"};
    Setting<float> countUpTime{"countUpTime", 2}, stampTime{"stampTime", 2}, scrollCellSizeX{"scrollCellSizeX", 256},
        scrollPosX{"scrollPosX", -472};
    Setting<int> scrollViewMoveOffset{"scrollViewMoveOffset", 3};  // cells before the one that matters
    Setting<std::vector<Color>> viewColors{"viewColors"};
    Bound<SceneObject> leftScrollResetButton{"leftScrollResetButton"}, rightScrollResetButton{"rightScrollResetButton"},
        skipButton{"skipButton"};
    Bound<UIEffectPlace> clearEffect{"clearEffect"};
    using Me = UIWorldChallengeWindow;
    Handler onClickViews_[kViews]{{"OnClickMineButton", this, &Me::OnClickView<mine>, Absent},
                                  {"OnClickWorldButton", this, &Me::OnClickView<world>, Absent},
                                  {"OnClickAllWorldButton", this, &Me::OnClickView<allworld>, Absent}};
    Handler onClickReset_{"OnClickScrollResetButton", this, &Me::OnClickScrollResetButton, Absent},
        onClickSkip_{"OnClickSkipButton", this, &Me::OnClickSkipButton, Absent};
    BackHandler onClose_{"OnClose", this, &Me::OnClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements}};

    std::uint32_t dataCode = 0;
    Ptr<const NorwendData::WorldChallengeData> baseData;
    std::array<std::uint64_t, kViews> scores_{};
    std::uint64_t viewScore = 0;
    int viewType = mine, rewardCountNow = 0, rewardCountSave = 0;  // rewards that are reached, and stamped
    std::vector<Ref<UIWorldChallengeCell>> itemDatas;
    Ref<SceneObject> objTemplate;
    bool isInitialize = false, isEnd_ = false;
    RoutineHandle production_;
};
