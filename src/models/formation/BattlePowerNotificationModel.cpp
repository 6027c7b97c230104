/*
 * Measures battle powers, remembers them in one map per kind, and opens a window when a remembered
 * value differs from the new one. UpdateEntity does the work: it reads the old value, measures
 * again, reads the new value and compares. The Notify methods choose the kind and the key for it.
 * The delayed ones first subscribe to another model's event, unsubscribe when it comes and only
 * then measure, so that the new data is already there.
 */
#include "BattlePowerNotificationModel.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::BattlePowerUtility;

// ---- What the window shows

bool BattlePowerNotificationInfo::IsNeedNotification() const {
    // A missing value on either side means no message, which keeps first measurements silent. Kind
    // None is silent whatever the values.
    return kind != NotificationKind::None && before && after && *before != *after;
}
std::string BattlePowerNotificationInfo::DiffBattlePowerString() const {
    // Subtracting in 64 bits keeps a loss from wrapping round: 1200 to 1000 gives -200, shown as
    // "-" and the amount 200. A gain gets no sign.
    const std::int64_t change = std::int64_t{after.value_or(0)} - before.value_or(0);
    return (IsPositive() ? "" : "-") + AmountText(std::abs(change));
}
std::string BattlePowerNotificationInfo::NotificationKindString() const {
    // Indexed by the enum's value, so the order must match NotificationKind, and a new kind needs
    // its name here.
    static constexpr const char* names[] = {"NONE", "CHARACTER", "TEAM", "NORWEND"};
    return Zoz::TextOf(std::string("DIC_BATTLEPOWER_NOTIFICATION_KIND_") + names[static_cast<int>(kind)]);
}
std::string BattlePowerNotificationInfo::CurrentBattlePowerString(float rate) const {
    const auto from = static_cast<float>(before.value_or(0));
    // From 1000 to 1500 at a rate of 0.5 this shows 1250. The change is taken signed, so the
    // number can also count down, and the clamp keeps it between the two ends.
    const auto change = static_cast<float>(std::int64_t{after.value_or(0)} - before.value_or(0));
    return AmountText(static_cast<std::int64_t>(from + std::clamp(rate, 0.0f, 1.0f) * change));
}

// ---- Measuring

void BattlePowerNotificationModel::UpdateCharacterEntity() {
    // Clearing first drops characters that are no longer owned, so GetSavedValue has nothing for
    // them.
    characterEntity.clear();
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        characterEntity[serial] = BattlePowerUtility::GetCharacterBattlePower(character.get());
}
void BattlePowerNotificationModel::UpdateTeamEntity(Ptr<const BattleFormation> formation,
                                                    bool useSavedNorwendBattlePower) {
    if (!formation)
        formation = BattleFormationModel::GetBattleFormationModel().BattleFormationInfo.get();
    // Without any formation the earlier team values stay.
    if (!formation)
        return;
    // The saved value may be missing when the Norwend has never been measured; then it is reckoned
    // anew below. It is found once and shared, so all teams are measured with the same one.
    const Power saved =
        useSavedNorwendBattlePower ? GetSavedValue(NotificationKind::Norwend, kNorwendKey) : std::nullopt;
    const std::uint32_t norwend = saved ? *saved : BattlePowerUtility::GetNorwendBattlePower();
    teamEntity.clear();
    for (const auto& team : formation->FormationTeams)
        teamEntity[team.FormationId] = BattlePowerUtility::GetPartyBattlePower(&team, norwend);
}
void BattlePowerNotificationModel::UpdateNorwendEntity() {
    norwendEntity = {{kNorwendKey, BattlePowerUtility::GetNorwendBattlePower()}};
}

BattlePowerNotificationModel::Power BattlePowerNotificationModel::GetSavedValue(NotificationKind kind,
                                                                                std::uint32_t key) const {
    // None has no map. Without this it would fall through to the Norwend's below.
    if (kind == NotificationKind::None)
        return std::nullopt;
    const Powers& powers = kind == NotificationKind::Character ? characterEntity
                           : kind == NotificationKind::Team    ? teamEntity
                                                               : norwendEntity;
    const auto found = powers.find(key);
    return found == powers.end() ? Power() : found->second;
}

void BattlePowerNotificationModel::UpdateEntity(NotificationKind kind, std::uint32_t target,
                                                Ptr<const BattleFormation> formation, bool useSavedNorwendBattlePower) {
    // The old value must be read before the updates below, since they overwrite the maps.
    BattlePowerNotificationInfo info{GetSavedValue(kind, target), {}, kind};
    // Only what the kind calls for is measured again. After a Team update the character map still
    // holds older values, so the next character message covers everything since that character was
    // last measured.
    if (kind == NotificationKind::None || kind == NotificationKind::Character)
        UpdateCharacterEntity();
    // Teams are measured for every kind, because both characters and the Norwend are part of their
    // power.
    UpdateTeamEntity(formation, useSavedNorwendBattlePower);
    // With the saved value in use the Norwend's entry is left alone, so a change in it can still
    // be told later.
    if (!useSavedNorwendBattlePower && (kind == NotificationKind::None || kind == NotificationKind::Norwend))
        UpdateNorwendEntity();
    info.after = GetSavedValue(kind, target);
    // The event is raised from the window's callback rather than here. The info is captured by
    // value, so it doesn't hang on this call's local variable.
    if (info.IsNeedNotification())
        WindowManager::CreateAndOpen(WindowIndex::BattlePowerNotification, {},
                                     {this, [this, info](WindowBase&) { OnBattlePowerNotify.Raise(info); }});
}

// ---- What may have changed one

void BattlePowerNotificationModel::NotifyTeam(const BattleFormation& formation, std::optional<int> teamIndex) {
    // Ids are one above indexes: index 2 is team 3.
    const std::uint32_t id = teamIndex ? static_cast<std::uint32_t>(*teamIndex) + 1 : formation.ActiveFormationId;
    UpdateEntity(NotificationKind::Team, id, &formation, false);
}
// Uses the Norwend's power as last measured, so a change in the Norwend since then isn't counted
// as the team's.
void BattlePowerNotificationModel::NotifyTeamForBattleResult() {
    if (const auto& formation = BattleFormationModel::GetBattleFormationModel().BattleFormationInfo)
        UpdateEntity(NotificationKind::Team, formation->ActiveFormationId, formation.get(), true);
}

// Each of these waits for one update.

void BattlePowerNotificationModel::NotifyCharacterDelayed(std::uint32_t serial) {
    // Both ways of waiting for a character share this one serial. A second call before the update
    // replaces the first, and only the later character is told about.
    lastNotificationTargetSerial = serial;
    ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo.Add(
        this, &BattlePowerNotificationModel::OnUpdateCharacterInventoryInfo);
}
void BattlePowerNotificationModel::OnUpdateCharacterInventoryInfo() {
    // Unsubscribing comes first, so one request leads to one message and later inventory updates
    // don't call this again.
    ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo.Remove(
        this, &BattlePowerNotificationModel::OnUpdateCharacterInventoryInfo);
    OnUpdateCharacterData();
}
void BattlePowerNotificationModel::NotifyCharacterWaitForCostumeFlagUpdate(std::uint32_t serial) {
    lastNotificationTargetSerial = serial;
    UserFlagModel::Get().OnUpdateCostumeFlags.Add(this, &BattlePowerNotificationModel::OnUpdateCostumeFlags);
}
void BattlePowerNotificationModel::OnUpdateCostumeFlags() {
    UserFlagModel::Get().OnUpdateCostumeFlags.Remove(this, &BattlePowerNotificationModel::OnUpdateCostumeFlags);
    OnUpdateCharacterData();
}
void BattlePowerNotificationModel::OnUpdateCharacterData() {
    // Taking the serial out empties it. If the inventory and the costume flags are both awaited,
    // whichever comes first tells it and the other finds nothing to do.
    if (const auto serial = std::exchange(lastNotificationTargetSerial, std::nullopt))
        NotifyCharacter(*serial);
}

void BattlePowerNotificationModel::NotifyNorwendDelayed() {
    NorwendFacilityInstallModel::Get().OnUpdateSelfNorwendInfo.Add(
        this, &BattlePowerNotificationModel::OnUpdateSelfNorwendInfo);
}
void BattlePowerNotificationModel::OnUpdateSelfNorwendInfo() {
    NorwendFacilityInstallModel::Get().OnUpdateSelfNorwendInfo.Remove(
        this, &BattlePowerNotificationModel::OnUpdateSelfNorwendInfo);
    NotifyNorwend();
}
void BattlePowerNotificationModel::UpdateEntityWaitForBattleFormationUpdate() {
    BattleFormationModel::GetBattleFormationModel().OnReceiveInfo.Add(
        this, &BattlePowerNotificationModel::OnUpdateBattleFormation);
}
void BattlePowerNotificationModel::OnUpdateBattleFormation(const Shared<BattleFormation>& formation) {
    BattleFormationModel::Get().OnReceiveInfo.Remove(this, &BattlePowerNotificationModel::OnUpdateBattleFormation);
    // Measures everything silently, with the teams just received. The pointer is used only during
    // this call, so the shared object needn't be kept.
    UpdateEntity(NotificationKind::None, 0, formation.get(), false);
}

}  // namespace Norwend::Models
