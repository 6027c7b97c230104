/*
 * Follows the player's stay in an elite dungeon: which one he is in, his victories there and
 * whether a boost still pays for it. Area changes set the dungeon and its victory count, while
 * events of the boost items keep isBoosted_ up to date. When payment is found missing or ends, the
 * player is asked whether to stay; a reserved question is tried again on arrival or when the field
 * menu opens.
 */
#include "EliteDungeonModel.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/StackBoostItem.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Maps.h"
#include "models/TheField.h"
#include "models/inventory/StackItemManager.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/extra_field_conditon_struct.h"
#include "protocol/player_elite_dungeon_struct.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Self = EliteDungeonModel;
using Boost = NorwendData::StackBoostItem::Boost;
using Prefs = Zoz::NorwendPlayerPrefs;
static constexpr const char* kVictories = "elite.victories";

EliteDungeonModel::EliteDungeonModel() {
    On(&DispatcherClient::A2C_response_elite_dungeon_list, &Self::OnList);
    // For joining and for a longer stay, only refusals are registered here; the list above has a
    // handler of its own.
    OnRefusal(&DispatcherClient::A2C_responset_join_elite_dungeon);
    OnRefusal(&DispatcherClient::A2C_response_update_extra_field_conditon);  // a longer stay there
}

void EliteDungeonModel::OnSetupReceiver() {
    IModel::OnSetupReceiver();
    if (const auto items = Zoz::StackItemManager::GetInstance()) {
        Follow(items->OnInitializeBoostItemEffects, &Self::OnInitializeBoostItemEffects);
        Follow(items->OnBoostItemEffectStart, &Self::OnBoostItemEffectStart);
        Follow(items->OnBoostItemEffectEnd, &Self::OnBoostItemEffectEnd);
    }
    if (const auto onArrived = TheField::OnArrived())
        Follow(*onArrived, &Self::PopReservedOpenDialogEndEffectBoostItem);
    if (const auto windows = WindowManager::GetInstance())
        Follow(windows->OnFieldMenuOpen, &Self::PopReservedOpenDialogEndEffectBoostItem);
}
// The stored victories are left alone, so coming back to the same dungeon can pick them up again.
void EliteDungeonModel::OnRemoveReceiver() {
    IModel::OnRemoveReceiver();
    CurrentEliteDungeonData = nullptr;
}

void EliteDungeonModel::OnInitializeAreaImmediatelyFollowing(std::uint32_t areaCode) {
    const auto dungeon =
        Zoz::FirstRow(Zoz::EliteDungeonTableHelper::EliteDungeonTable(), &Dungeon::locationCode, areaCode);
    // The stored count is deleted on leaving for an ordinary area or for another dungeon. With no
    // dungeon before, as after a restart, it is kept: 4 victories stored in a dungeon are still 4
    // when the player reappears there.
    const auto before = std::exchange(CurrentEliteDungeonData, dungeon);
    if (!dungeon || (before && before != dungeon))
        Prefs::DeleteKey(kVictories);
    Victories = Prefs::GetInt(kVictories);
}
void EliteDungeonModel::AddVictory() {
    if (IsNowEliteDungeon())
        Prefs::SetInt(kVictories, ++Victories);
}
// Listeners are told after each answer, even when the list is empty or unchanged.
void EliteDungeonModel::OnList(const std::vector<Network::mission_protocol::player_elite_dungeon_struct>& dungeons) {
    DungeonList.clear();
    for (const auto& dungeon : dungeons)
        DungeonList.push_back(dungeon.id);
    OnUpdateEliteDungeonList.Raise(DungeonList);
}

// ---- Requests

void EliteDungeonModel::RequestJoinEliteDungeon(std::uint32_t id, std::uint32_t count) {
    Send([=](SenderClient& sender) { sender.C2A_request_join_elite_dungeon(id, count); });
}
void EliteDungeonModel::RequestUpdateExtraFieldConditon(std::uint32_t count) {
    Send([=](SenderClient& sender) { sender.C2A_request_update_extra_field_conditon(count); });
}
void EliteDungeonModel::RequestEliteDungeonList() {
    Send([](SenderClient& sender) { sender.C2A_request_elite_dungeon_list(0); });
}

// ---- Paying

static bool IsPayment(const Zoz::BoostItemEffectState& effect) {
    return effect.BoostType() == Boost::EliteDungeonExp;
}
void EliteDungeonModel::OnInitializeBoostItemEffects(const std::vector<Effect>& effects) {
    // This list is the full picture and sets the flag either way, unlike the start and end events,
    // which tell of one effect.
    isBoosted_ = std::any_of(effects.begin(), effects.end(), IsPayment);
    if (!isBoosted_)
        TryOpenJoinEliteDungeonWindow();
}
void EliteDungeonModel::OnBoostItemEffectStart(const Effect& effect) {
    // Or-ed in, so that the start of some other boost doesn't wipe out a running payment.
    isBoosted_ |= IsPayment(effect);
}
void EliteDungeonModel::OnBoostItemEffectEnd(const Effect& effect) {
    if (!IsPayment(effect))
        return;
    isBoosted_ = false;
    TryOpenJoinEliteDungeonWindow();
}
// Goes by the player's master area, not by CurrentEliteDungeonData.
bool EliteDungeonModel::IsInnerEliteLostMana() const {
    return !isBoosted_ && Zoz::WorldAreaTableHelper::IsEliteArea(UserInfoModel::Get().MasterAreaCode());
}
std::uint64_t EliteDungeonModel::SecondsLeft() const {
    // Stays 0 without a payment or without the item manager. Part of a second is cut off: 1999 ms
    // give 1.
    std::uint64_t left = 0;
    if (const auto items = Zoz::StackItemManager::GetInstance())
        for (const auto& effect : items->GetAvailableBoostItemEffectState())
            if (IsPayment(effect))
                left = effect.GetRemainingTime(GameTime::Now().ConvertToServerTime()) / 1000;
    return left;
}

void EliteDungeonModel::PopReservedOpenDialogEndEffectBoostItem() {
    // The reservation is cleared before anything else, so it serves for one try and is also
    // dropped when he has paid.
    if (std::exchange(ReservingOpenDialog, false) && !isBoosted_)  // he may have paid meanwhile
        TryOpenJoinEliteDungeonWindow();
}

}  // namespace Norwend::Models
