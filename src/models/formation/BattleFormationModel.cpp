/*
 * Keeps a local picture of the player's teams, formations and card decks as the server tells it.
 * Requests go out through Send, and the answers come to the handlers that the constructor ties to
 * the dispatcher. Those handlers replace BattleFormationInfo, OwnBattleFormationList and CardDict
 * and raise events for whoever waits, while the questions further down read what is held. Team ids
 * count from 1 and indexes from 0, so conversions between the two recur throughout. Which teams
 * may be used is worked out here from the table of Norwend levels.
 */
#include "BattleFormationModel.h"

#include <algorithm>
#include <cmath>

#include "core/settings/Config.h"
#include "engine/ParseText.h"
#include "engine/TextFormat.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/ResultTexts.h"
#include "models/TheField.h"
#include "models/formation/BattleFormationCardInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using Zoz::GameSettingsHelper;

BattleFormationModel::BattleFormationModel() {
    On(&DispatcherClient::A2C_update_battleformation, &BattleFormationModel::OnReseiveBattleFormationInfo);
    On(&DispatcherClient::A2C_response_battleformationlist, &BattleFormationModel::OnResponseBattleForamtionList);
    On(&DispatcherClient::A2C_response_get_battleformation, &BattleFormationModel::OnResponseGetBattleForamtion);
    On(&DispatcherClient::A2C_response_formation_card_information, &BattleFormationModel::OnResponseCardInformation);
    On(&DispatcherClient::A2C_response_update_card_formation, &BattleFormationModel::OnCardsAnswered);
    OnRefusal(&DispatcherClient::A2C_response_change_battleformation);
}
BattleFormationModel& BattleFormationModel::GetBattleFormationModel() {
    return Get();
}

// ---- Requests

void BattleFormationModel::RequestInfo() {
    Send([](SenderClient& sender) {
        sender.C2A_request_battleformation_information(0);
        sender.C2A_request_battleformationlist(0);
    });
    RequestDecks();
}
// Stands apart from RequestInfo so that OnCardsAnswered can ask for the decks alone.
void BattleFormationModel::RequestDecks() {
    Send([](SenderClient& sender) { sender.C2A_request_formation_card_information(0); });
}
void BattleFormationModel::RequestGetFormation(std::uint64_t formationCode, std::uint32_t campaignCode) {
    Send([=](SenderClient& sender) { sender.C2A_request_get_battleformation(formationCode, campaignCode); });
}
// Sends all teams along with the active id and leaves BattleFormationInfo as it is; the held teams
// change in OnReseiveBattleFormationInfo.
void BattleFormationModel::UpdateInfo(const BattleFormation& formation) {
    Records records;
    for (const auto& team : formation.FormationTeams)
        records.push_back(team.GetBattleFormationStruct(true));
    Send(
        [&](SenderClient& sender) { sender.C2A_request_change_battleformation(formation.ActiveFormationId, records); });
}
void BattleFormationModel::RequestUpdateCardFormation(const CardRecords& cards) {
    Send([&](SenderClient& sender) { sender.C2A_request_update_card_formation(cards); });
}

// ---- What the server tells

void BattleFormationModel::OnReseiveBattleFormationInfo(std::uint32_t activeFormationId, const Records& formations) {
    // The active id counts from 1 and is used below as an index less one. With 0, or an id beyond
    // the list, the whole message is dropped and the earlier teams stay.
    if (activeFormationId < 1 || activeFormationId > formations.size())
        return;
    // Two separate objects are built from the same records, so a listener that edits its copy
    // leaves the held one alone. The event comes before the leader and the team level are renewed:
    // a listener that reads LeaderCharaInfo or PlayerTeamLevel still finds the earlier ones.
    BattleFormationInfo = std::make_shared<BattleFormation>(0u, activeFormationId, formations);
    OnReceiveInfo.Raise(std::make_shared<BattleFormation>(0u, activeFormationId, formations));
    const std::uint32_t leader = formations[activeFormationId - 1].leader_serial;
    // The inventory is asked only when the leader's serial differs; otherwise the object already
    // held is kept.
    if (!LeaderCharaInfo || LeaderCharaInfo->Serial != leader)
        LeaderCharaInfo = ItemInventoryModel::Get().GetCharacterFromSerial(leader);
    UpdatePlayerTeamLevel();
    UserInfoModel::Get().UpdateSelfDefaultFieldAvatar();
}
void BattleFormationModel::OnResponseBattleForamtionList(const std::vector<std::uint64_t>& codes) {
    OwnBattleFormationList = codes;
    OnUpdateBattleFormationList.Raise();
}
// A success passes on the code but doesn't add it to OwnBattleFormationList, which changes when
// the next list arrives.
void BattleFormationModel::OnResponseGetBattleForamtion(std::uint32_t result, std::uint64_t code) {
    if (!TellRefusal(result))
        OnGetFormationSucceeded.Raise(code);
}
void BattleFormationModel::OnResponseCardInformation(const CardRecords& cards) {
    // The first answer gives every team from 1 to the maximum an empty deck, so GetCardInfo finds
    // one even for teams that the server doesn't mention.
    if (CardDict.empty())
        for (std::uint32_t id = 1; id <= GameSettingsHelper::BattleFormationSettingTeamMax(); ++id)
            CardDict[id] = std::make_shared<BattleFormationCardInfo>(id);
    // Decks named in the answer are replaced by new objects and the others stay. Whoever still
    // holds an earlier deck keeps the old cards and has to ask GetCardInfo again.
    for (const auto& record : cards)
        CardDict[record.formation_id] = std::make_shared<BattleFormationCardInfo>(
            record.formation_id, record.main_card_serial, record.sub_card_serials);
}
// A refused deck is taken back by what the server has.
void BattleFormationModel::OnCardsAnswered(std::uint32_t result) {
    if (TellRefusal(result))
        RequestDecks();
}

// Averages the active team, each step of rarity above the first counting as 15 levels: level 40
// with rarity 3 gives 40 + 15 * 2 = 70. Empty slots add nothing, yet the sum is divided by the
// full number of slots, so gaps lower the result. Dividing as double lets the ceiling round
// fractions up.
void BattleFormationModel::UpdatePlayerTeamLevel() {
    const auto place = BattleFormationInfo ? static_cast<std::size_t>(BattleFormationInfo->ActiveFormationIndex()) : 0;
    if (!BattleFormationInfo || place >= BattleFormationInfo->FormationTeams.size())
        return;
    std::int64_t sum = 0;
    for (const auto& slot : BattleFormationInfo->FormationTeams[place].FormationSlots)
        if (const auto character = slot.InventoryInfo(); character && character->Data)
            sum += character->Level + std::int64_t{15} * (character->Data->rarity - 1);
    PlayerTeamLevel = static_cast<int>(std::ceil(static_cast<double>(sum) / NORMAL_BATTLE_FORMATION_MAX_SLOT));
}

// ---- Questions

Ptr<BattleFormationTeam> BattleFormationModel::GetActiveFormationTeam() const {
    return BattleFormationInfo ? BattleFormationInfo->GetActiveFormation() : nullptr;
}
std::uint32_t BattleFormationModel::GetActiveFormationLeaderCharacterSerial() const {
    const auto team = GetActiveFormationTeam();
    return team ? team->LeaderSerial : 0;
}
Shared<BattleFormationCardInfo> BattleFormationModel::GetCardInfo(std::uint32_t id) const {
    const auto* cards = CardDict.Find(id);
    return cards ? *cards : nullptr;
}
// Entries are used without a null check, so CardDict must hold real decks only.
bool BattleFormationModel::IsUsingCard(std::uint32_t serial) const {
    for (const auto& [id, cards] : CardDict)
        if (cards->IsUsing(serial))
            return true;
    return false;
}
bool BattleFormationModel::IsInTeam(std::uint32_t serial) {
    const auto& teams = Get().BattleFormationInfo;
    return teams && teams->IsCharacterInParty(serial);
}

void BattleFormationModel::UpdateBattleFormationUnLockedInfo(Ptr<const NorwendData::NorwendLevelTableData> levelData) {
    // Starting at the present size makes this fill the list once; later calls add nothing and keep
    // the flags already set. The text keys count from 1.
    for (std::size_t index = unLocked_.size(); index < GameSettingsHelper::BattleFormationSettingTeamMax(); ++index)
        unLocked_.push_back(
            {false, Zoz::TextOf("DIC_CHARACTER_TEAM_UNLOCK_CONDITION_STR_" + std::to_string(index + 1))});
    if (const auto self = TheField::Self(); !levelData && self)
        levelData = Zoz::NorwendLevelTableHelper::GetNorwendLevelData(self->NorwendLevel);
    // The first teams are open at any level. Or-ing the flag in keeps open a team that was opened
    // before.
    for (std::size_t index = 0; index < unLocked_.size(); ++index)
        unLocked_[index].unLocked |= index < GameSettingsHelper::BattleFormationSettingTeamMin();
    if (!levelData)
        return;
    // Goes through all rows up to the given level, so levels that were skipped still open their
    // teams. The value is an index from 0: 3 opens the fourth team. 0 counts as no team, so the
    // first can't be opened this way.
    for (const auto& [level, row] : Zoz::Tables().NorwendLevelTable)
        if (level <= levelData->level && row->unlockTeamFeckIndex && row->unlockTeamFeckIndex < unLocked_.size())
            unLocked_[row->unlockTeamFeckIndex].unLocked = true;
}
Ptr<const BattleFormationModel::BattleFormationUnLockedInfo> BattleFormationModel::GetTeamFormationUnLockedInfo(
    int index) {
    // The list is built only while it is empty. A later rise in level shows here only after
    // UpdateBattleFormationUnLockedInfo has been called again.
    if (unLocked_.empty())
        UpdateBattleFormationUnLockedInfo();
    // A negative index becomes a huge number in the cast, so the one comparison below turns it
    // away too.
    const auto place = static_cast<std::size_t>(index);
    return place < unLocked_.size() ? &unLocked_[place] : nullptr;
}
bool BattleFormationModel::IsTeamFormationUnclocked(int index) {
    const auto info = GetTeamFormationUnLockedInfo(index);
    return info && info->unLocked;
}

// Compares groups rather than codes, so owning another formation of the same group is enough. What
// comes back is the row of the code asked about, not the owned one.
Ptr<const BattleFormationModel::FormationData> BattleFormationModel::OwnSameTypeBattleFormation(
    std::uint64_t code) const {
    const auto& tables = Zoz::DatabaseAsset::GetInstance();
    const FormationData& data = tables.GetBattleFormationData(code);
    for (const std::uint64_t owned : OwnBattleFormationList)
        if (tables.GetBattleFormationData(owned).formationGroup == data.formationGroup)
            return &data;
    return nullptr;
}
// "Pyramid Lv3" gives "Pyramid " with its trailing space. Without "Lv" find returns npos, and
// substr then takes the whole name.
std::string BattleFormationModel::GetBattleFormationDataName(const FormationData& data) {
    return std::string(data.name.View().substr(0, data.name.View().find("Lv")));
}
// "Pyramid Lv3" gives "Lv3". The min is needed because substr throws when it starts beyond the
// end, as npos would; starting exactly at the end gives an empty string.
std::string BattleFormationModel::GetBattleFormationDataLevel(const FormationData& data) {
    return std::string(data.name.View().substr(std::min(data.name.View().find("Lv"), data.name.View().size())));
}

std::string BattleFormationModel::GetTeamName(int index) {
    auto& names = Zoz::Config::GetGameConfig().FieldTeamNames;
    const auto place = static_cast<std::size_t>(index);
    // An index outside the array counts as having no name. Trimming only decides whether the name
    // is blank; a name that isn't is returned with its spaces.
    const std::string own = place < std::size(names) ? names[place].value() : "";
    return TrimText(own).empty() ? FormatText(Zoz::TextOf("DIC_CHARACTER_MENU_TEAM_NAME_FORMAT"), index + 1) : own;
}

BattleFormationTeam::Record BattleFormationModel::ConvertBattleFormationTeamToStruct(
    Ptr<const BattleFormationTeam> team) {
    if (!team)
        return {};
    // The card record gets the team's own id here, whatever the conversion has put there.
    auto record = team->GetBattleFormationStruct(false);
    record.formation_card.formation_id = team->FormationId;
    return record;
}

}  // namespace Norwend::Models
