#pragma once
#include <map>

#include "LotteryResultBase.h"
#include "LotteryResultItem.h"
#include "engine/Event.h"
#include "models/lottery/LotteryInfo.h"

class UILotteryAnimaGauge;
class UILotteryFollowUp;

namespace NorwendData {
enum class LOTTERY_CATEGORY : std::int32_t;
}

// What a lottery has drawn: thing by thing, then those who have joined, then all of it in a table.
class UILotteryResult : public LotteryResultBase {
public:
    using Items = std::vector<Norwend::Network::mission_protocol::bought_lottery_pack_item>;
    using Info = Norwend::Zoz::LotteryInfo;

    Event<> OnFinish;              // all of it has been shown
    Event<> OnReturnToLotteryTop;  // the player goes back to the lottery
    bool isTutorial = false;       // until it closes

    // The second ones had no place in the inventory. Nothing happens while something is being shown.
    void Play(std::uint64_t lotteryCode, NorwendData::LOTTERY_CATEGORY category, const Items& items,
              const Items& overflowItems, const std::string& title);
    void StepNextProduction() override;
    void ReturnToTopMenu() { EndPresentation(true); }

private:
    using Category = NorwendData::LOTTERY_CATEGORY;
    void OnShown() override;
    void OnHidden() override;
    void Opened() override;
    std::size_t BackgroundRank() const;
    void CleanUp();

    // ---- The show
    Routine Present();
    Routine SpinWheel();
    Routine RevealAll();
    Routine RevealOne(LotteryResultItem item);
    void ShowAnima(const LotteryResultItem& item);
    Routine IntroduceNewcomers();
    void ShowTable();

    // ---- What comes after it
    bool IsLast() const;  // it can't be repeated
    void ShowReturnButtonEtc();
    void ShowBonus(const LotteryResultItems& items, const char* titleKey, void (UILotteryResult::*next)());
    void OnTapOpenBounusButton();
    void OnTapOpenExtraBounusButton();
    void OnTapReturnButton();
    void OnTapOnceMoreButton();
    void OnTapOpenNextStepButton();
    void OnBackButtonEvent() {}  // before there is a way back
    void DrawAgain(const Info& info);
    void EndPresentation(bool isReturnTop);

    Bound<Label> titleLabel{"titleLabel"};
    BoundList<SceneObject> backGroundObjArray{"backGroundObjArray", 4};       // what the best of it promises
    Setting<int> backGroundProbabilityNone{"backGroundProbabilityNone", 15},  // per cent that it promises nothing,
        backGroundProbablilityLess{"backGroundProbablilityLess", 15};         // and that it is one less
    Bound<UILotteryAnimaGauge> animaGauge{"animaGauge"};
    Bound<SceneObject> convertLabel{"convertLabel"}, extraBonusRoot{"extraBonusRoot"};
    Bound<SceneObject> resultTableRoot{"resultTableRoot"}, resultItemTable{"resultItemTable"};
    Template<UILotteryResultItemCell> resultItemCell{"resultItemCell"};
    Bound<SceneObject> openBonusButton{"openBonusButton"};
    Bound<UILotteryFollowUp> followUp{"followUp"};
    Setting<float> waitEffectStartTime{"waitEffectStartTime", 0.75f};  // seconds, until the first tap counts
    Handler onTapOpenBonusButton_{"OnTapOpenBounusButton", this, &UILotteryResult::OnTapOpenBounusButton, Absent},
        onTapReturnButton_{"OnTapReturnButton", this, &UILotteryResult::OnTapReturnButton, Absent},
        onTapOnceMoreButton_{"OnTapOnceMoreButton", this, &UILotteryResult::OnTapOnceMoreButton, Absent},
        onTapOpenNextStepButton_{"OnTapOpenNextStepButton", this, &UILotteryResult::OnTapOpenNextStepButton, Absent};
    BackHandler onBackButtonEvent_{"OnBackButtonEvent", this, &UILotteryResult::OnBackButtonEvent, Absent};

    std::uint64_t lotteryCode_ = 0;
    Category category_{};
    LotteryResultItems mainItems_, bonusItems_, extraBonusItems_;
    std::map<std::uint64_t, std::uint32_t> hiddenCounts_;  // of what hasn't been revealed yet, by code
    std::vector<Ref<UILotteryResultItemCell>> itemCells_;
    bool isPlaying_ = false;
    bool hasOverflow_ = false;  // something went to the present box, and he doesn't know yet
};
