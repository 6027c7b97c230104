#pragma once
#include <array>
#include <map>

#include "models/OrderedMap.h"
#include "protocol/battle_monitor_struct.h"
#include "ui/windows/WindowBase.h"

class BattleObjectData;
class Label;

// One who fights, beside what the server says of him.
class UIBattleMonitorCell : public NorwendBehaviour {
public:
    using Record = Norwend::Network::mission_protocol::battle_monitor_struct;
    void Show(const BattleObjectData& one, const Record& record) const;
    // What somebody takes less of, and what more, by their values for slashes, blows, stabs and magic.
    static std::string ResistancesText(const std::array<std::uint32_t, 4>& values);

private:
    Bound<Label> nameLabel{"nameLabel"}, positionLabel{"positionLabel"}, hpLabel{"hpLabel"}, resistLabel{"resistLabel"},
        attackLabel{"attackLabel"}, magicAttackLabel{"magicAttackLabel"}, defenceLabel{"defenceLabel"},
        magicDefenceLabel{"magicDefenceLabel"}, passiveLabel{"passiveLabel"}, stateLabel{"stateLabel"};
};

// Shows developers the values of everybody in a battle, as the server has them about once a second.
class UIBattleMonitorWindow : public WindowBase {
public:
    using Record = Norwend::Network::mission_protocol::battle_monitor_struct;
    const Record& GetBattleMonitorData(std::uint32_t battleObjectId) const;  // zeros for one of whom nothing is known

private:
    struct Group {
        Ref<Label> title;
        OrderedMap<std::uint32_t, Ref<UIBattleMonitorCell>> cells;
    };
    void OnShown() override;
    void OnFrame() override;
    void OnRecvBattleMonitor(const std::vector<Record>& objects);
    void OnClickClose() { Close(); }
    void UpdateCells(std::size_t team, const std::vector<BattleObjectData*>& members);

    Template<UIBattleMonitorCell> _cellTemplate{"_cellTemplate"};
    Template<Label> _separatorTemplate{"_separatorTemplate"};
    BoundList<SceneObject> groupRoots{"groupRoots", 4};  // players, enemies, gimmicks, others
    BackHandler onClickClose_{"OnClickClose", this, &UIBattleMonitorWindow::OnClickClose};

    std::array<Group, 4> groups_;
    std::map<std::uint32_t, Record> records_;
    float untilRequest_ = 0;
};
