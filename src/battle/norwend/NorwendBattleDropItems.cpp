/*
 * Keeps the items on the ground in step with the server. New records and removals each wait in a
 * queue of their own, and OnUpdate works through them in a fixed order: create one item, ask for
 * those within reach, then start one removal. Being near an item only sends a request; it begins
 * to vanish when a removal naming it has come from the server. Its entry stays in FieldDropItems
 * until the object is gone, and a later DeleteCheck erases it.
 */
#include "NorwendBattleDropItems.h"

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/features/norwendbattle/battle/NorwendBattleFieldMenu.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::DispatcherClient;
using Norwend::Models::SenderClient;

NorwendBattleDropItems::NorwendBattleDropItems(NorwendBattleManager& battle) : battle_(battle) {
    On(&DispatcherClient::T2C_norwendbattle_removeobject, &NorwendBattleDropItems::OnRecvRemove);
}
void NorwendBattleDropItems::Clear() {
    itemCreateQueue_.clear();
    itemDeleteQueue_.clear();
    for (const auto& [id, item] : FieldDropItems)
        if (item)
            item->GetObject().Destroy();
    FieldDropItems.Clear();
}

void NorwendBattleDropItems::AddWaitingDropItem(const NpcRecord& npc) {
    // A record that comes while the field is full is dropped, not kept for later.
    if (static_cast<int>(FieldDropItems.size()) < GameSettingsHelper::NorwendBattleDropItemLimit())
        itemCreateQueue_.push_back(npc);
}
void NorwendBattleDropItems::OnRecvRemove(const std::vector<std::uint32_t>& objectIds) {
    for (const std::uint32_t id : objectIds) {
        // The item may still be waiting to be created; left in the queue, it would appear after
        // its removal.
        std::erase_if(itemCreateQueue_, [=](const NpcRecord& npc) { return npc.baseinformation.objectid == id; });
        if (FieldDropItems.Contains(id))
            itemDeleteQueue_.push_back(id);
    }
}

void NorwendBattleDropItems::OnUpdate() {
    CreateCheck();
    HitCheck();
    DeleteCheck();
}
void NorwendBattleDropItems::CreateCheck() {
    if (itemCreateQueue_.empty())
        return;
    // Taken out before the checks, so a record with id 0, an unknown code or an id already on the
    // field cannot block the queue.
    const NpcRecord npc = std::move(itemCreateQueue_.front());
    itemCreateQueue_.pop_front();
    const auto id = npc.baseinformation.objectid;
    const auto row = NorwendBattleDropItemTableHelper::GetNorwendBattleDropItemData(npc.code);
    if (!id || !row || FieldDropItems.Get(id))
        return;
    auto& object = battle_.CharacterRoot->GetObject().AddChild("FieldDropItem_" + std::to_string(id));
    auto& item = object.Add<NorwendBattleFieldDropItem>();
    item.Initialize(npc, *row);
    FieldDropItems[id] = item;
    battle_.onAddDropItem.Raise(item);
}
void NorwendBattleDropItems::HitCheck() {
    const auto self = battle_.SelfBattleData();
    if (!self || battle_.IsSelfDead())
        return;
    for (const auto& [id, item] : FieldDropItems) {
        if (!item || !item->CanGetDropItem(*self) ||
            Distance(self->GetObject().Position(), item->GetObject().Position()) >
                GameSettingsHelper::NorwendBattleDropItemGetLength())
            continue;
        // From here on CanGetDropItem refuses the item for a while, which keeps the request from
        // going out again each frame.
        item->StartAcquisitionWait();
        Send([&, id = id](SenderClient& sender) { sender.C2T_norwendbattle_touch_object(self->ObjectID, id); });
        if (const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>())
            menu->ShowSystemMessage(item->ItemExplanation());
    }
}
void NorwendBattleDropItems::DeleteCheck() {
    std::vector<std::uint32_t> gone;
    for (const auto& [id, item] : FieldDropItems)
        if (!item)
            gone.push_back(id);
    // Erased in a second pass, so that the map does not change while it is being walked.
    for (const std::uint32_t id : gone)
        FieldDropItems.Erase(id);
    if (itemDeleteQueue_.empty())
        return;
    if (const auto item = FieldDropItems.Get(itemDeleteQueue_.front()))
        item->StartDisappearanceEffect();
    itemDeleteQueue_.pop_front();
}
