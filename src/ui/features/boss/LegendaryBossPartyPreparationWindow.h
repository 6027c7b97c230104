#pragma once
#include "BossInfo.h"
#include "core/WindowIndex.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class LegendaryBossPartyMemberInfoCell;
class UIItemDataIcon;
struct LegendaryBossDisplayFormationInfo;

namespace Norwend::Models {
class BattleFormation;
class BattleFormationTeam;
class FieldPartyInfo;
}  // namespace Norwend::Models

// A party gets ready for a legendary boss. Its leader has chosen the boss and begins the battle; the server tells all
// of them whenever somebody has changed something.
class LegendaryBossPartyPreparationWindow : public WindowBase {
public:
    // `mode`: how many may fight, an enum_bosschallenge_multiplay_mode; 0: as many as there are.
    static void OpenFor(std::uint32_t bossCode, NorwendData::BossDifficulty difficulty, std::uint32_t mode = 0);

private:
    using Formation = Norwend::Models::BattleFormation;
    using Team = Norwend::Models::BattleFormationTeam;
    using Party = Shared<Norwend::Models::FieldPartyInfo>;
    void Initialize(std::uint32_t bossCode, NorwendData::BossDifficulty difficulty, std::uint32_t mode);
    void OnShown() override;
    void OnFrame() override;

    void OnTeamData();
    const char* ReasonToClose() const;  // its text; null: the party may fight
    void ShowMembers();
    void ShowBoss();
    void OnPartyChanged();

    // ---- The player's team for this boss
    Team GetUseBattleFormationTeam();
    void SendUseFormation();
    void OnSaveFormation();
    void OnChangeFormation();

    void OnReady();
    void OnError();
    void OnClickClose();
    void OnClickChat();

    Bound<UIItemDataIcon> bossIcon{"bossIcon"};
    Bound<Label> bossLabel{"bossLabel"}, areaBossPartyModeLabel{"areaBossPartyModeLabel"};
    BoundList<LegendaryBossPartyMemberInfoCell> memberCells{"memberCells", 4};
    Handler onClickChat_{"OnClickChat", this, &LegendaryBossPartyPreparationWindow::OnClickChat};
    BackHandler onClickClose_{"OnClickClose", this, &LegendaryBossPartyPreparationWindow::OnClickClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::FieldMenu}};

    std::vector<LegendaryBossDisplayFormationInfo> members_;  // the leader first
    std::uint32_t bossCode_ = 0;
    std::optional<BossInfo> boss_;
    const char* reasonToClose_ = nullptr;
    CommunicationWaiting::Hold wait_;
};
