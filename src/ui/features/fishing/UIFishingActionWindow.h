/*
 * Declares the window for the fight with a fish: two calls that carry the start of a phase and its
 * result, the player's clicks, and routines for the gauge, the time left and the fish's health.
 * The click to stop does no more than raise a flag that the rest of the window has to pick up. The
 * zones of the gauge and the handles of the running routines are kept as fields, so they outlast
 * any single call.
 */
#pragma once
#include <vector>

#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"
#include "ui/windows/WindowBase.h"

// Named without being defined, which is enough for the pointers, references and bindings below;
// code that looks inside one of them has to include its header.
class Button;
class Label;
class ProgressBar;
class Sprite;
class TweenPosition;
class UIEffectPlace;
class UIFishingWindow;

namespace NorwendData {
struct FishGaugeData;
}
namespace Norwend::Zoz {
class FieldFishing;
}

// The fight with a fish, in phases: a thumb runs over a gauge and back until the player stops it, and the server judges
// where.
class UIFishingActionWindow : public WindowBase {
public:
    void Reset();

private:
    using Fish = Norwend::Network::mission_protocol::fishing_fish_struct;
    using Rewards = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;

    void OnShown() override;
    void OnHidden() override;
    // Both times are unsigned, so taking a later one from an earlier one wraps round to a huge
    // number instead of going below zero.
    void OnRequestFishingRodActionStart(std::uint32_t hitSpawnId, std::uint32_t phase, std::uint32_t startTime,
                                        std::uint32_t endTime, std::uint32_t gaugeCode, float hpRate);
    void OnResponseFishingResult(std::uint32_t result);
    // Nothing stops within this call. The flag stays up until it is lowered, so a gauge started
    // with it still up would see a click from before.
    void OnClickStop() { requestStopGauge = true; }
    void OnClickCancel();
    void GiveUp();
    void OnTimeOut();
    void OnGaugeTouchedStoped(int value);

    void RequestTweenGauge(bool open);
    void RunGauge(float delay, float speed, float timeLeft);
    Routine Gauge(float delay, float speed, float timeLeft);
    Routine TimeLeft(float seconds);
    void RunDamage(float targetRate);
    Routine Damage(float targetRate);
    void ClearCorountine();
    void SetupZoneSprite(float left, float right, Sprite& zone);
    void SetupJustImpactPoint(float point);
    void CreateActionResultEffect(int rate);

    Setting<float> fishHpSliderAnimTime{"fishHpSliderAnimTime", 0.2f}, timeUpdateSeconds{"timeUpdateSeconds", 1},
        gaugeFreezeTime{"gaugeFreezeTime", 1};
    Bound<ProgressBar> fishHpSlider{"fishHpSlider"}, slider{"slider"};
    Bound<SceneObject> gaugeContainerObj{"gaugeContainerObj"}, popMsgContainer{"popMsgContainer"};
    Bound<TweenPosition> gaugeTween{"gaugeTween"};
    Bound<Animation> sliderUpdatedEffectAnimation{"sliderUpdatedEffectAnimation"};
    Bound<Sprite> level1Sprite{"level1Sprite"};  // the whole gauge; the others stand beside it, as wide as it is
    Bound<Sprite> level2Sprite{"level2Sprite"}, level3Sprite{"level3Sprite"};  // the danger zone, and the safe one
    Bound<Sprite> justImpactSprite{"justImpactSprite"}, thumbSprite{"thumbSprite"};
    Bound<UIEffectPlace> actionResultEffect{"actionResultEffect"};
    Bound<Button> cancelButton{"cancelButton"}, pullUpButton{"pullUpButton"};
    Bound<Label> popMsgLabel{"popMsgLabel"};
    Handler onClickStop_{"OnClickStop", this, &UIFishingActionWindow::OnClickStop};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIFishingActionWindow::OnClickCancel};

    Ptr<const NorwendData::FishGaugeData> currentGaugeData;
    Ref<Norwend::Zoz::FieldFishing> fishing_;
    Ref<UIFishingWindow> fishingWindow;
    // One handle for each of the three routines, damage, gauge and time left, so that one can end
    // while the others go on.
    RoutineHandle RunFishDamageRoutine, RunGaugeRoutine, RunGaugeTimeLeftRoutine;
    bool requestStopGauge = false;
};
