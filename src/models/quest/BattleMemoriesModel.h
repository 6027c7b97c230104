#pragma once
#include <map>

#include "masterdata/Rows.h"
#include "models/Chest.h"
#include "models/Model.h"
#include "protocol/battle_memories_struct.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

// Battles of the past, which can be fought again. Each difficulty has a chest, for enough wins within a week.
class BattleMemoriesModel : public Model<BattleMemoriesModel> {
public:
    using Record = Network::mission_protocol::battle_memories_struct;
    using Difficulty = NorwendData::BattleMemoriesDifficultyTableData;
    using Memory = NorwendData::BattleMemoriesTableData;
    using Items = std::vector<Network::mission_protocol::stack_item_struct>;

    BattleMemoriesModel();

    Event<> OnInfos;                            // the server has told of this week
    Event<const Items&, const Items&> OnBonus;  // a chest's content, and what of it is in the present box
    Event<> OnBonusRefused;

    void RequestInfos();
    void RequestBonus(std::uint32_t difficulty);

    const Record* InfoOf(std::uint32_t difficulty) const;  // null before the server has told
    Chest ChestOf(const Difficulty& difficulty) const;
    static Zoz::Rows<Memory> MemoriesOf(std::uint32_t difficulty);  // those of these days, in their order
    static bool IsOpen(const Memory& memory);                       // its condition is met
    static DateTime WeekEnd();                                      // in the device's time zone; never over

private:
    void OnInformation(const std::vector<Record>& infos);
    void OnBounty(std::uint32_t result, std::uint32_t difficulty, const Items& items, const Items& presents);

    std::map<std::uint32_t, Record> infos_;  // by difficulty
};

}  // namespace Norwend::Models
