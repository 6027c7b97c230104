#pragma once
#include <deque>

#include "battle/norwend/NorwendBattleFieldDropItem.h"
#include "models/OrderedMap.h"
#include "models/ServerListener.h"

class NorwendBattleManager;

// What lies on the ground in the battle between Norwends. Whoever comes near asks the server for it.
class NorwendBattleDropItems : public Norwend::Models::ServerListener {
public:
    using NpcRecord = NorwendBattleFieldDropItem::NpcRecord;
    explicit NorwendBattleDropItems(NorwendBattleManager& battle);
    void AddWaitingDropItem(const NpcRecord& npc);
    void OnUpdate();  // each frame of a round
    void Clear();
    OrderedMap<std::uint32_t, Ref<NorwendBattleFieldDropItem>> FieldDropItems;

private:
    void OnRecvRemove(const std::vector<std::uint32_t>& objectIds);
    void CreateCheck();
    void HitCheck();
    void DeleteCheck();

    NorwendBattleManager& battle_;
    std::deque<NpcRecord> itemCreateQueue_;
    std::deque<std::uint32_t> itemDeleteQueue_;
};
