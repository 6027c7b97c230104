/*
 * Keeps the running boosts, keyed by their kind, in step with the lists the server sends, and
 * passes on requests to use items and their answers. InitializeBoostItemEffectStatus replaces the
 * whole map and reports it at once, while OnRecvNotifyUpdateBoost compares a new list with the map
 * and reports the differences. Both turn records into effects through EffectOf. The clock removes
 * nothing here: an effect stays in the map until a list omits it, so GetEffectValue and
 * GetItemCode may still answer for one whose time is over.
 */
#include "StackItemManager.h"

#include <algorithm>

#include "core/GameTime.h"
#include "masterdata/BlockData.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Maps.h"
#include "models/TheField.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_stackeditem_effect_type.h"

namespace Norwend::Zoz {

using Models::SenderClient;

float BoostItemEffectState::GetNormalizedRemainingTime(std::uint64_t now) const {
    // The parameter is the full length in seconds, while the remaining time is in milliseconds.
    // With 600 and 150000 ms left the result is 150 / 600 = 0.25. A length of 0 gives 0 instead of
    // a division by zero.
    const auto whole = static_cast<float>(stackItem->effectParam);
    return whole > 0 ? static_cast<float>(GetRemainingTime(now)) / 1000 / whole : 0;
}
bool BoostItemEffectState::InBlock() const {
    // A boost without a block group works everywhere.
    if (!stackBoostItem->blockGroupId)
        return true;
    const auto& user = Models::UserInfoModel::Get();
    const auto block =
        BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(user.MasterAreaCode(), user.MasterAreaBlock);
    // Where no block is found for the player's place, the boost counts as working.
    return !block || block->groupId == stackBoostItem->blockGroupId;
}

StackItemManager::StackItemManager() {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_notify_update_boost, &StackItemManager::OnRecvNotifyUpdateBoost);
    On(&Server::A2C_response_use_ticket, &StackItemManager::OnRecvUseTicket);
    On(&Server::A2C_response_order_quest, &StackItemManager::OnRecvUseQuestOrderItem);
}
void StackItemManager::FinalizeManager() {
    OnBoostItemEffectStart.Clear();
    OnBoostItemEffectEnd.Clear();
    ActionOnRecvUseTicket.Clear();
    OnRemoveReceiver();
}

// ---- Boosts

Ptr<const NorwendData::StackBoostItem> StackItemManager::GetBoostItem(Ptr<const NorwendData::StackItem> stackItem) {
    // The effect type is tested before the boost table is asked, so null and items of another type
    // both give null.
    constexpr auto kBoost = Network::mission_protocol::enum_stackeditem_effect_type::boost;
    return stackItem && static_cast<std::int32_t>(stackItem->effectType) == kBoost
               ? StackedItemBoostTableHelper::GetStackBoostItem(stackItem->id)
               : nullptr;
}
// Gives nothing for a record whose item is no boost. An effect that does come out has both rows
// set, which its accessors rely on, as they don't test for null.
static std::optional<BoostItemEffectState> EffectOf(const Network::mission_protocol::boost_struct& boost) {
    const auto item = StackedItemTableHelper::GetStackItem(boost.from_item_code);
    const auto row = StackItemManager::GetBoostItem(item);
    return row ? std::optional(BoostItemEffectState{item, row, boost.expired_at}) : std::nullopt;
}

void StackItemManager::InitializeBoostItemEffectStatus(const Records& boosts) {
    Models::TheField::KeepBoosts(boosts);
    boostItemEffects_.Clear();
    // The first record of a kind wins, and later ones of that kind are dropped.
    for (const auto& boost : boosts)
        if (const auto effect = EffectOf(boost); effect && !boostItemEffects_.Contains(effect->BoostType()))
            boostItemEffects_[effect->BoostType()] = *effect;
    OnInitializeBoostItemEffects.Raise(GetAvailableBoostItemEffectState());
}

void StackItemManager::OnRecvNotifyUpdateBoost(const Records& boosts) {
    Models::TheField::KeepBoosts(boosts);
    Effects listed;
    for (const auto& boost : boosts)
        if (const auto effect = EffectOf(boost))
            listed.push_back(*effect);
    // This walks a copy, so erasing from the map is harmless to the loop. Effects are matched by
    // item code, not by kind: when item B replaces item A of the same kind, A is erased and its
    // end is raised here, and then B starts in the loop below.
    for (const auto& effect : GetAvailableBoostItemEffectState())
        if (std::none_of(listed.begin(), listed.end(),
                         [&](const auto& other) { return other.ItemCode() == effect.ItemCode(); })) {
            boostItemEffects_.Erase(effect.BoostType());
            OnBoostItemEffectEnd.Raise(effect);
        }
    for (const auto& effect : listed) {
        auto* running = boostItemEffects_.Find(effect.BoostType());
        // The same end means nothing has changed, so a repeated list raises no start again.
        if (running && running->ExpiredAt == effect.ExpiredAt)
            continue;
        if (running)  // longer now, whatever has made it so
            running->ExpiredAt = effect.ExpiredAt;
        else
            boostItemEffects_[effect.BoostType()] = effect;
        // The entry is read back from the map, so listeners get the state that is stored.
        OnBoostItemEffectStart.Raise(boostItemEffects_.Get(effect.BoostType()));
    }
}

StackItemManager::Effects StackItemManager::GetAvailableBoostItemEffectState() const {
    return boostItemEffects_.Select([](const auto&) { return true; });
}
float StackItemManager::GetEffectValue(Boost kind) const {
    const auto* effect = boostItemEffects_.Find(kind);
    return effect ? effect->BoostValue() : 0;
}
std::uint64_t StackItemManager::GetItemCode(Boost kind) const {
    const auto* effect = boostItemEffects_.Find(kind);
    return effect ? effect->ItemCode() : 0;
}
bool StackItemManager::IsBoostItemEffectActive(Boost kind) const {
    const auto* effect = boostItemEffects_.Find(kind);
    // The bound is inclusive: an end at 5000 is still active at 5000 and no longer at 5001.
    return effect && effect->IsActive(GameTime::Now().ConvertToServerTime());
}
bool StackItemManager::IsShowEffect(Boost kind) {
    // Relies on the order of the enum: the kinds from QuorveBuffExp to QuorveBuffBeastGet, both
    // included, are hidden. A new kind placed between them would be hidden too.
    return kind < Boost::QuorveBuffExp || kind > Boost::QuorveBuffBeastGet;
}
void StackItemManager::RequestBoost() {
    Send([](SenderClient& sender) { sender.C2A_request_boost(0); });
}

// ---- Using items

void StackItemManager::UseStackItem(std::uint64_t code) {
    Send([&](SenderClient& sender) { sender.C2A_request_use_stackeditem(code, 1, 0); });
}
Models::Answer StackItemManager::RequestUseTicketItem(std::uint64_t code, std::uint32_t count) {
    return Models::AskFor(
        &Models::DispatcherClient::A2C_response_use_ticket,
        [=](SenderClient& sender) { sender.C2A_request_use_ticket(code, count); }, code);
}
void StackItemManager::OnRecvUseTicket(std::uint32_t result, std::uint64_t itemcode, std::uint32_t count,
                                       const Drawn& getitems) {
    // Raised before the result is looked at, so listeners also hear of a failure, and on success
    // they run before the drawn items are shown.
    ActionOnRecvUseTicket.Raise();
    if (!NetworkManager::IsError(result))
        ShowTicketResult(itemcode, count, getitems);
}
void StackItemManager::OnRecvUseQuestOrderItem(std::uint32_t result) {
    OnUseQuestOrderItem.Raise(result);
}

}  // namespace Norwend::Zoz
