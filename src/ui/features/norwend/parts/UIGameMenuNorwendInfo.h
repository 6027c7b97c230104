/*
 * Declares the component behind a panel with a name, level, experience, mana and explorer rank.
 * Separate update methods serve the general info, the mana and the rank, while a routine follows
 * the mana over time. The numbers on display are kept as state of their own, apart from the
 * player's data.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Routine.h"

class Label;
class ProgressBar;
class UIExplorerRankCell;
class UINotificationBadgeController;
class UIRarityStarsTable;

namespace Norwend::Zoz {
class SelfPlayerFieldData;
}

// The state of the player's Norwend in the game menu: its level and mana, and his rank. What changes while he looks
// moves there.
class UIGameMenuNorwendInfo : public NorwendBehaviour {
private:
    using Self = Norwend::Zoz::SelfPlayerFieldData;
    void OnShown() override;
    void OnHidden() override;
    void UpdateInfo();
    void UpdateMana();
    void UpdateExplorerRank();
    void OnSelfNorwend();
    Routine FollowMana();
    void ShowMana(std::uint32_t value);

    // These bindings carry Absent, so code that uses them must allow for a layout without the
    // object.
    Bound<Label> nameLabel{"nameLabel", Absent}, levelLabel{"levelLabel", Absent},
        expValueLabel{"expValueLabel", Absent}, explorerPointLabel{"explorerPointLabel", Absent},
        manaValueLabel{"manaValueLabel", Absent}, manaValueMaxLabel{"manaValueMaxLabel", Absent},
        manaRecoveryTime{"manaRecoveryTime", Absent};
    Bound<ProgressBar> expBar{"expBar", Absent}, manaBar{"manaBar", Absent},
        explorerRankPointBar{"explorerRankPointBar", Absent};
    Bound<UIExplorerRankCell> explorerRankCell{"explorerRankCell", Absent};
    Bound<UINotificationBadgeController> explorerRankupBadgeCtrl{"explorerRankupBadgeCtrl", Absent};
    Bound<UIRarityStarsTable> beastJoinRarity{"beastJoinRarity", Absent};
    Setting<float> expGaugeSpeed{"expGaugeSpeed", 1}, manaAnimTotalSec{"manaAnimTotalSec", 1};

    std::uint32_t workExp = 0, workManaNow = 0;  // on display
    // One handle for each gauge, so that either animation can be held without touching the other.
    RoutineHandle exp_, mana_;
};
