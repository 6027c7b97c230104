#pragma once
#include <map>
#include <optional>

#include "models/Model.h"
#include "models/formation/BattleFormation.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

// One battle power, before and after something has changed it.
class BattlePowerNotificationInfo {
public:
    enum class NotificationKind { None, Character, Team, Norwend };
    using Power = std::optional<std::uint32_t>;  // none while it has never been measured

    Power before, after;
    NotificationKind kind = NotificationKind::None;

    bool IsNeedNotification() const;
    bool IsPositive() const { return before && after && *after > *before; }
    std::string DiffBattlePowerString() const;
    std::string NotificationKindString() const;
    std::string CurrentBattlePowerString(float rate) const;  // on its way, from 0 to 1
};

// Tells the player when something has changed the battle power of a character, a team or the Norwend. It keeps what it
// has measured last; the first measurement of anything is silent.
class BattlePowerNotificationModel : public Model<BattlePowerNotificationModel> {
public:
    using NotificationKind = BattlePowerNotificationInfo::NotificationKind;
    using Power = BattlePowerNotificationInfo::Power;

    Event<const BattlePowerNotificationInfo&> OnBattlePowerNotify;  // for the window that shows it

    void UpdateEntity() { UpdateEntity(NotificationKind::None, 0, nullptr, false); }  // everything, silently
    // Teams go by their id. A formation other than the player's own may be given. After a battle the Norwend counts as
    // it was measured before.
    void UpdateEntity(NotificationKind kind, std::uint32_t target, Ptr<const BattleFormation> formation,
                      bool useSavedNorwendBattlePower);
    Power GetSavedValue(NotificationKind kind, std::uint32_t key) const;

    void NotifyCharacter(std::uint32_t serial) { UpdateEntity(NotificationKind::Character, serial, nullptr, false); }
    void NotifyTeam(const BattleFormation& formation, std::optional<int> teamIndex);  // the active one if none is named
    void NotifyTeamForBattleResult();
    void NotifyNorwend() { UpdateEntity(NotificationKind::Norwend, kNorwendKey, nullptr, false); }

    // The same once the server has told what has changed.
    void NotifyCharacterDelayed(std::uint32_t serial);
    void NotifyCharacterWaitForCostumeFlagUpdate(std::uint32_t serial);
    void NotifyNorwendDelayed();
    void UpdateEntityWaitForBattleFormationUpdate();

private:
    using Powers = std::map<std::uint32_t, std::uint32_t>;
    static constexpr std::uint32_t kNorwendKey = 0;
    using Characters = ItemInventoryModel::Characters;
    using CharacterList = ItemInventoryModel::List<CharacterInventoryInfo>;

    void UpdateCharacterEntity();
    void UpdateTeamEntity(Ptr<const BattleFormation> formation, bool useSavedNorwendBattlePower);
    void UpdateNorwendEntity();
    void OnUpdateCharacterInventoryInfo();
    void OnUpdateCostumeFlags();
    void OnUpdateCharacterData();
    void OnUpdateSelfNorwendInfo();
    void OnUpdateBattleFormation(const Shared<BattleFormation>& formation);

    Powers characterEntity, teamEntity, norwendEntity;
    std::optional<std::uint32_t> lastNotificationTargetSerial;
};

}  // namespace Norwend::Models
