#pragma once
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class Label;
class ProgressBar;
class Sprite;
class Tween;

namespace Norwend::Network::mission_protocol {
struct colosseum_deck_struct;
}

// The elixir of one side of a card battle. What was spent in a turn stays grey until its end; how far the next point
// has come is seen as well. Points that somebody owes are paid back one by one.
class UIColosseumElixirGaugeOnline : public NorwendBehaviour {
public:
    void InitializeUI(std::uint32_t teamId);
    void FinalizeUI();
    void Refresh();
    void GrayGaugeMoveSetting();  // a turn ends: the grey part follows
    void ShowBoost();             // elixir comes faster from now on

private:
    using Card = Norwend::Network::mission_protocol::colosseum_deck_struct;
    void OnFrame() override;
    void OnRemoved() override { FinalizeUI(); }
    void OnElixirUpdate();
    void OnCreateCharacterSuccess(std::uint32_t result, std::uint32_t handNum, const Card& next, float remaining);
    void OnRecvImmediateAddElixir(std::uint32_t teamId, std::uint32_t amount);
    void OnRecvDebtElixir(std::uint32_t teamId, std::uint32_t amount);
    void OnRecvElixirDebtLiquidation(std::uint32_t teamId);

    std::uint32_t Elixir() const;
    float ElixirRange() const;
    Routine Gain(std::size_t from, std::size_t to);
    void ShowImmediate();
    void ShowDebt(bool isIndebted);
    void PlayDebt(const Callback<EffectController&>& onArrived = {});

    Bound<ProgressBar> elixirGauge{"elixirGauge"}, elixirGrayGauge{"elixirGrayGauge"};
    Bound<Label> elixirLabel{"elixirLabel"};
    Bound<SceneObject> elixirGageMaxEffectPos{"elixirGageMaxEffectPos", Absent},  // while it is full
        elixirGageSpurtAnim{"elixirGageSpurtAnim", Absent};
    BoundList<SceneObject> gaugeEffectPos{"gaugeEffectPos", 10};  // of each point
    Bound<Tween> upDownTween{"upDownTween", Absent};
    Bound<Sprite> elixirTimeFillRateSprite{"elixirTimeFillRateSprite"}, elixirGaugeSprite{"elixirGaugeSprite"};
    Bound<Label> immediateAddElixirLabel{"immediateAddElixirLabel"};
    Bound<Tween> immediateAddElixirTween{"immediateAddElixirTween", Absent};
    Bound<SceneObject> debtElixirRoot{"debtElixirRoot"}, debtElixirEffectPos{"debtElixirEffectPos", Absent};
    Bound<Label> debtElixirStackLabel{"debtElixirStackLabel"};
    Bound<Tween> debtElixirTweener{"debtElixirTweener", Absent};
    Setting<Color> usualColor{"usualColor"}, debtColor{"debtColor"};

    std::uint32_t teamID_ = 0, old_ = 0;  // that was shown last
    std::uint32_t immediateAddElixirApplyNum_ = 0, debtElixirApplyNum_ = 0;
    float elixirTime_ = 0, elapsed_ = 0;  // seconds that a point takes, and that the next one has taken
    float grayTime_ = 0, grayVelocity_ = 0;
    bool isGrayMoving_ = false;
    RoutineHandle gain_;
    HeldEffect debtElixirEffectCtrl_;
};
