#include "WarModel.h"
#include "core/Constants.h"
#include "masterdata/StringTableHelper.h"
#include "models/TheField.h"
#include "protocol/war_deck_detail_struct.h"
#include "protocol/war_group_member_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/effects/EffectRootController.h"

// Who is on either side, and how a round ends.

namespace Norwend::Models {

using namespace Network::mission_protocol;

void WarModel::OnRecvResponseWarGroupMember(const std::vector<war_group_member_struct>& members) {
    Answered();
    if (members.empty())
        return;
    const auto group = members.front().group_id;
    const bool isEnemy = group == EnemyGroupID, isAlly = group == AllyGroupID;
    const std::string name = isEnemy ? EnemyGroupName : isAlly ? AllyGroupName : std::string();
    const Species species = isEnemy ? EnemyGroupSpecies : isAlly ? AllyGroupSpecies : Species::None;
    ShowMembers(name, species, members);
}

void WarModel::OnRecvResponseWarDefenseDeckInformation(const war_deck_detail_struct& deck) {
    Answered();
    if (deck.formation.empty()) {
        CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_WAR_MEMBER_LIST_GET_DEFENSE_DECK_MISSING"));
        return;
    }
    WarModelEnemyPlayerInfo info;
    info.UpdateDeckInfo(deck);
    info.UpdateAliveCharacterCount();
    ShowDefenseDeck(info);
}

// ---- Effects over the whole screen

static void PlayEffect(EffectRootController& root, int effect) {
    root.CreateOneShotUIEffect(effect, false, 0, 0, 1, {});
}
void WarModel::OnNotifyRecvWarRoundEnd(std::uint32_t) {
    if (const auto root = EffectRootController::FindEffectRoot())
        PlayEffect(*root, EffectID::WarRoundEnd);
}
void WarModel::OnClickWarEndMatching() {
    if (const auto root = EffectRootController::FindEffectRoot()) {
        TheField::StandStill();
        PlayEffect(*root, EffectID::WarEndMatching);
    }
}

}  // namespace Norwend::Models
