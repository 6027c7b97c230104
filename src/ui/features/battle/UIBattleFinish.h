#pragma once
#include "battle/party/BattleResults.h"
#include "core/WindowIndex.h"
#include "engine/OrNull.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class UIArenaFinishBattleWindow;
class UIBattleFinishPanel;
class UIBattleLoseWindow;
class UIBattleWinWindow;
class UIFinishAreaBossWindow;
class UIFinishBossChallengeWindow;
class UIFinishDailyBossWindow;
class UIFinishRaidBossWindow;
class UIFinishTowerWindow;
class UIFinishWarBattleWindow;

// How a battle has ended. Each kind of end has a part of its own; the battle waits while that moves. The player may let
// the pages go on by themselves, later also quickly.
class UIBattleFinish : public WindowBase {
public:
    using Items = DataResultWin::Items;
    enum class FinishState {
        Win,
        Lose,
        Escape,
        EnigmaEscape,
        RaidBoss,
        DailyBoss,
        Tower,
        War,
        Arena,
        BossChallenge,
        AreaBoss
    };

    void SetUpWin(const DataResultWin& result);
    void SetUpLose(const DataResultLose& result);
    void SetUpRaidBoss(std::uint32_t result);  // enum_raid_battle_result_type
    void SetUpBossChallenge(bool isWin, bool isTimeUp);
    void SetUpDailyBoss(std::uint64_t damagePoint, std::uint64_t highestdamagePoint, bool isWin, bool isTimeUp,
                        bool isLegendary);
    void SetUpTower(std::uint32_t towerCode, std::uint32_t floor,
                    const Norwend::Network::mission_protocol::towerbattle_result_struct& result, bool isWin);
    void SetUpWar(const DataWarBattleResult& result, bool isWin);
    void SetupArena(const DataArenaBattleResult& result, bool isWin);
    void SetUpAreaBoss(bool isWin, const Items& gotItems, const Items& overItems);
    void SetUpEscape();  // asks whether the player really wants to flee
    void Close() override;

    bool IsMove() const;
    bool IsWin() const { return state_ == FinishState::Win || state_ == FinishState::RaidBoss; }
    std::uint32_t Response() const;  // to a defeat: enum_battle_lose_response

private:
    void SetUp(FinishState finishState, OrNull<UIBattleFinishPanel> panel = nullptr);
    void UpdateAutoButtonSprite();
    void OnAutoButtonClick();
    void Escape();
    void Stay();

    Bound<UIBattleWinWindow> battleWinWindow{"battleWinWindow"};
    Bound<UIBattleLoseWindow> battleLoseWindow{"battleLoseWindow"};
    Bound<UIArenaFinishBattleWindow> arenaFinishBattleWindow{"arenaFinishBattleWindow"};
    Bound<UIFinishAreaBossWindow> finishAreaBossWindow{"finishAreaBossWindow"};
    Bound<UIFinishBossChallengeWindow> finishBossChallengeWindow{"finishBossChallengeWindow"};
    Bound<UIFinishDailyBossWindow> finishDailyBossWindow{"finishDailyBossWindow"};
    Bound<UIFinishRaidBossWindow> finishRaidBossWindow{"finishRaidBossWindow"};
    Bound<UIFinishTowerWindow> finishTowerWindow{"finishTowerWindow"};
    Bound<UIFinishWarBattleWindow> finishWarBattleWindow{"finishWarBattleWindow"};
    Bound<SceneObject> autoButton{"autoButton"}, autoButtonEnabledSprite{"autoButtonEnabledSprite"},
        autoButtonDisabledSprite{"autoButtonDisabledSprite"}, autoButtonSpeedSprite{"autoButtonSpeedSprite"};
    Bound<SceneObject> autopilotWaits{"autopilotWaits"};
    Ref<UIBattleFinishPanel> panel_;  // of an end that has one of its own
    FinishState state_ = FinishState::Win;
    Handler onAutoButtonClick_{"OnAutoButtonClick", this, &UIBattleFinish::OnAutoButtonClick};
    WhileShown screen_{this, {WindowIndex::ChatWindow}};
};
