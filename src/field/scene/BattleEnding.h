#pragma once
#include <functional>

#include "battle/party/BattleResults.h"
#include "engine/Routine.h"

class UIBattleFinish;

namespace Norwend::Zoz {

class FieldScene;

// What is seen when a battle ends, and the way back to the area. The last operation of each view tells the server what
// the player has answered.
class BattleEnding : public Tracked {
public:
    explicit BattleEnding(FieldScene& scene) : scene_(scene) {}

    void ShowBattleWinEndProcessing(const DataResultWin& result);
    void ShowBattleLoseEndProcessing(const DataResultLose& result);
    void ShowRaidBossEndProcessing(std::uint32_t result);  // enum_raid_battle_result_type
    void ShowDailyBossEndProcessing(std::uint64_t highestdamagePoint, std::uint64_t damagePoint, bool isWin,
                                    bool isTimeUp, bool isLegendary);
    void ShowTowerEndProcessing(std::uint32_t towerCode, std::uint32_t floor,
                                const Network::mission_protocol::towerbattle_result_struct& result, bool isWin);
    void ShowWarBattleEndProcessing(const DataWarBattleResult& result, bool isWin);
    void ShowArenaBattleEndProcessing(const DataArenaBattleResult& result, bool isWin);
    void ShowAreaBossEndProcessing(const DataResultWin::Items& gotItems, const DataResultWin::Items& overItems,
                                   bool isWin);
    void StopBattleResultProcess();

    void RequestLeaveBattle();  // asks for the area that the player has come from
    void FinalizeBattle();      // nothing of it is left

private:
    struct Manner {
        bool endsSlowly = false;  // in slow motion, and the window closes by itself
        bool mayGoOn = false;     // the player may pay to fight on: all stays until he has decided
        bool keepsCharacters = false;
    };
    using SetUp = std::function<void(UIBattleFinish&)>;
    void Show(Manner manner, const SetUp& setUp, bool isVictorious);
    Routine Finish(Manner manner, SetUp setUp, bool isVictorious);
    Routine WaitPlayEffectSlow();
    Routine WaitBattleCameraAnimation();
    void RemoveBattleObjectsBeforeResult(bool isDeleteCharacter);
    void StandStill();

    FieldScene& scene_;
    RoutineHandle result_;
    Ref<UIBattleFinish> window_;
};

}  // namespace Norwend::Zoz
