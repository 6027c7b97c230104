/*
 * Takes in the server's messages about the war and keeps the state of the round: phase, times,
 * both groups, scores and the players in the war area. The top information serves the menu;
 * entering the war area empties the lists of players and effects and fills them again through
 * functions that later updates use too. Where a handler stores values and raises an event for
 * them, it stores them first. isNowWarMode_ decides whether the top information may reset the used
 * characters and the attack count. The rest sends requests and looks up texts, colours and
 * rewards.
 */
#include "WarModel.h"

#include <algorithm>
#include <set>

#include "core/constants/UserFlagKey.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/WarTableData.h"
#include "models/TheField.h"
#include "models/chat/ChatLogModel.h"
#include "models/login/UserFlagModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/area_data_struct.h"
#include "protocol/enum_war_phase.h"
#include "protocol/enum_war_situation.h"
#include "protocol/war_area_initialize_struct.h"
#include "protocol/war_battle_defense_deck_struct.h"
#include "protocol/war_mini_map_information_struct.h"
#include "protocol/war_species_information_struct.h"
#include "protocol/war_time_information_struct.h"
#include "sound/SoundManager.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::StringTableHelper;

// Only messages from the server are bound here. OnInitializeWarArea, OnAreaInitialize,
// OnFinishInitializeArea and OnSendBlockObjectTouch are not among them and have to be called
// directly.
WarModel::WarModel() {
    On(&DispatcherClient::A2C_war_update_round_situation, &WarModel::OnRecvUpdateRoundSituation);
    On(&DispatcherClient::A2C_war_update_self_information, &WarModel::OnRecvUpdateSelfInfo);
    On(&DispatcherClient::A2C_war_update_field_effect, &WarModel::RcvWarUpdateFieldEffect);
    On(&DispatcherClient::A2C_war_update_field_enemy_count, &WarModel::RcvWarUpdateFieldEnemyCount);
    On(&DispatcherClient::A2C_war_update_field_enemy_information, &WarModel::RecvWarUpdateFieldEnemyInformation);
    On(&DispatcherClient::A2C_war_update_field_ally_information, &WarModel::OnRecvWarUpdateFieldAllyInformation);
    On(&DispatcherClient::A2C_request_war_team_confirm, &WarModel::OnRecvOpenWarTeamConfirm);
    On(&DispatcherClient::A2C_war_battle_initialize, &WarModel::OnRecvWarBattleInitialize);
    On(&DispatcherClient::A2C_response_war_top_information, &WarModel::OnRecvResponseWarTopInformation);
    On(&DispatcherClient::A2C_response_war_group_member, &WarModel::OnRecvResponseWarGroupMember);
    On(&DispatcherClient::A2C_notify_war_round_end, &WarModel::OnNotifyRecvWarRoundEnd);
    On(&DispatcherClient::A2C_response_war_update_defense_deck, &WarModel::OnRecvResponseWarUpdateDefenseDeck);
    On(&DispatcherClient::A2C_response_war_defense_deck_information,
       &WarModel::OnRecvResponseWarDefenseDeckInformation);
    On(&DispatcherClient::A2C_response_war_round_interval_result, &WarModel::OnRecvResponseWarRoundIntervalResult);
    On(&DispatcherClient::A2C_response_war_round_result, &WarModel::OnRecvResponseWarRoundResult);
    On(&DispatcherClient::A2C_response_war_season_result, &WarModel::OnRecvResponseWarSeasonResult);
    On(&DispatcherClient::A2C_response_war_mini_map, &WarModel::OnRecvResponseGetCurrentFieldSituation);
}

// ---- Questions

bool WarModel::IsNonHolding() const {
    // The phase is the one that the last top information gave; it isn't worked out from the clock
    // and the stored times. The same holds for the three questions below.
    return enum_war_phase::non_holding == WarPhase;
}
bool WarModel::IsEntryPreiod() const {
    return enum_war_phase::entry == WarPhase;
}
bool WarModel::IsPrearationPreion() const {
    return enum_war_phase::prepare == WarPhase;
}
bool WarModel::IsUnderAttack() const {
    return enum_war_phase::battle == WarPhase;
}
const NorwendData::IconData& WarModel::SelfIconData() {
    return ChatLogModel::Get().SelfIconData;
}

template <class T, class F>
static Shared<T> FindInfo(const std::vector<Shared<T>>& infos, F matches) {
    const auto found = std::find_if(infos.begin(), infos.end(), matches);
    return found == infos.end() ? nullptr : *found;
}
WarModel::Enemy WarModel::GetEnemyGroupPlayerByDefenseID(std::uint32_t defensePlayerId) const {
    return FindInfo(EnemyGroupPlayerList,
                    [=](const Enemy& enemy) { return enemy->DefensePlayerId == defensePlayerId; });
}
// For objects touched in the field. The server's records about enemies are matched by
// DefensePlayerId instead.
WarModel::Enemy WarModel::GetEnemyGroupPlayerByObjectID(std::uint32_t objectID) const {
    return FindInfo(EnemyGroupPlayerList, [=](const Enemy& enemy) { return enemy->ObjectID == objectID; });
}
WarModel::FieldEffect WarModel::GetFieldEffectInfo(std::uint32_t defensePlayerId) const {
    return FindInfo(FieldEffects,
                    [=](const FieldEffect& effect) { return effect->DefensePlayerId == defensePlayerId; });
}

// ---- Requests

void WarModel::RequestWarMenuOpen() {
    using Key = UserFlagKey;
    const auto index = UserFlagCategory::KeyToIndex(Key::IndexSinarioContentsOpenWar);
    const auto bit = UserFlagCategory::KeyToBitCount(Key::IndexSinarioContentsOpenWar);
    // Until the flag is set the player gets only a notice, and the server isn't asked.
    if (!UserFlagModel::GetCategory(Key::CategorySnario)->GetFlag(index, bit)) {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_WAR_UNOPENED"));
        return;
    }
    TheField::StandStill();
    RequestWarData(true);
}
void WarModel::RequestWarData(bool isOpenMenu) {
    // Kept until the answer comes, which then either opens the menu or only raises the update
    // event. Another call overwrites it, so the last request before the answer decides.
    isRequestOpenMenu_ = isOpenMenu;
    Ask([](SenderClient& sender) { sender.C2A_request_war_top_information(0); });
}

void WarModel::RequestWarRoundStart() {
    // Outside a party there is nothing to confirm. In one, the player has to agree to leave it,
    // and cancelling sends nothing.
    if (!FieldPartyModel::Get().isJoiningParty()) {
        SendWarStart();
        return;
    }
    const auto leaveAndStart = [this] {
        // The party is left first, so that the request to start goes out after the one to leave.
        FieldPartyModel::Get().SendRequestLeaveParty();
        SendWarStart();
    };
    CommonDialogManager::Open_OkCancel(StringTableHelper::Get("DIC_WAR_LEAVE_PARTY"), {this, leaveAndStart}, {}, true);
}
void WarModel::SendWarStart() {
    Ask([](SenderClient& sender) { sender.C2A_request_war_start(0); });
}

void WarModel::RequestGroupMemberInfo(std::uint32_t group) {
    Ask([=](SenderClient& sender) { sender.C2A_request_war_group_member(group); });
}
void WarModel::RequestMemberDefenseTeamDeck(std::uint32_t defensePlayerId) {
    Ask([=](SenderClient& sender) { sender.C2A_request_war_defense_deck_information(defensePlayerId); });
}
void WarModel::ReuqestBattleJoin() {
    // OnSendBlockObjectTouch sets the enemy. It is null if what was touched last is no known
    // enemy, and then nothing is sent.
    if (BattleEnemyPlayer)
        Send([&](SenderClient& sender) { sender.C2A_request_war_enemy_detail(BattleEnemyPlayer->ObjectID); });
}
void WarModel::RequestExitWarArea() {
    Send([](SenderClient& sender) { sender.C2A_request_war_exit_area(0); });
}
void WarModel::SendRequestGetCurrentFieldSituation() {
    // Uses Send rather than Ask, and accordingly OnRecvResponseGetCurrentFieldSituation doesn't
    // call Answered.
    Send([](SenderClient& sender) { sender.C2A_request_war_mini_map(0); });
}

// ---- The round

void WarModel::SetWar(std::uint32_t code) {
    WarCode = code;
    // Null if the code has no row, so readers of WarData have to test it or go through OrEmpty.
    WarData = GetWarTableData(code);
}
void WarModel::SetAllyGroup(const Group& group) {
    AllyGroupID = group.group_id;
    AllyGroupName = GetTeamNameWithWorld(group);
    // Stored in the client's numbering. The records from the server keep their own, which matters
    // when the two are compared.
    AllyGroupSpecies = ConvSvSpeciesToClSpecies(group.species);
    UpdateAllyCharactersCount(group);
}
void WarModel::SetEnemyGroup(const Group& group) {
    EnemyGroupID = group.group_id;
    EnemyGroupName = GetTeamNameWithWorld(group);
    EnemyGroupSpecies = ConvSvSpeciesToClSpecies(group.species);
    UpdateEnemyCharactersCount(group);
}
void WarModel::UpdateAllyCharactersCount(const Group& group) {
    AllyCharacterCount = group.live_character_count;
    AllyCharacterTotalCount = group.total_character_count;
    OnUpdateFieldAllyCharacterCount.Raise(AllyCharacterCount, AllyCharacterTotalCount);
}
void WarModel::UpdateEnemyCharactersCount(const Group& group) {
    EnemyCharacterCount = group.live_character_count;
    EnemyCharacterTotalCount = group.total_character_count;
    OnUpdateFieldEnemyCharacterCount.Raise(EnemyCharacterCount, EnemyCharacterTotalCount);
}
void WarModel::SetRecord(const PlayerRecord& record) {
    SelfWinCount = record.win_count;
    SelfLoseCount = record.lose_count;
    SelfRanking = record.ranking;
}

void WarModel::OnRecvResponseWarTopInformation(std::uint32_t warCode, std::uint32_t round, std::uint32_t isEntry,
                                               std::uint32_t isChangeDeck, const SpeciesRecords& species,
                                               const war_time_information_struct& times, const Groups& selfGroup,
                                               const Groups& enemyGroup, std::uint32_t phase, const Decks& decks,
                                               std::uint64_t selfScore, const PlayerRecord& record) {
    Answered();
    SetWar(warCode);
    WarPhase = phase;
    // Needed just below, where it decides whether the decks are registered.
    IsEntried = isEntry != 0;

    // ResetDecks comes last because it opens a dialog and sends: it may run only if editing is
    // allowed and the server asks for a change. If it returns false nothing was reset, and the
    // decks are registered in the usual way.
    const bool isReset = IsCanDefenseTeamEdit() && isChangeDeck && ResetDecks(decks);
    if (!isReset)
        RegisterDecks(IsEntried ? decks : Decks());

    Round = round;
    RoundBattleStartTime.Set(times.round_start_time);
    RoundBattleEndTime.Set(times.round_end_time);
    EntryPreiodEndTime.Set(times.entry_end_time);
    SeasonStartTime.Set(times.season_start_time);
    SeasonEndTime.Set(times.season_end_time);

    SelfScore = selfScore;
    SetRecord(record);
    // Cleared first, because either group may be absent from the message and the values of an
    // earlier answer would otherwise remain.
    SpeciesRanking = 0;
    SpeciesRankingScore = 0;
    AllyGroupSpecies = EnemyGroupSpecies = Species::None;
    // The group comes as a list so that it can be missing. Only its first entry is read.
    if (!selfGroup.empty()) {
        SetAllyGroup(selfGroup.front());
        // Both sides are in the server's numbering here, so the converted AllyGroupSpecies must
        // not be used for the comparison.
        const auto own = std::find_if(species.begin(), species.end(),
                                      [&](const auto& one) { return one.species == selfGroup.front().species; });
        if (own != species.end()) {
            SpeciesRanking = own->ranking;
            SpeciesRankingScore = own->score;
        }
    }
    if (!enemyGroup.empty())
        SetEnemyGroup(enemyGroup.front());
    if (!isNowWarMode_) {  // there the self information tells them
        ParticipatedCharacaterList.clear();
        AttackCount = 0;
        // Without a row of the war table the previous limit stays.
        if (WarData)
            AttackCountMax = WarData->attackCount;
    }
    // Reading the wish also clears it, so a later answer that the menu didn't ask for only raises
    // the event.
    if (std::exchange(isRequestOpenMenu_, false))
        OpenMenu();
    else
        OnUpdateTopInformation.Raise();
}

void WarModel::OnRecvUpdateSelfInfo(const SelfInformation& self) {
    SelfScore = self.score;
    NumOfPlayersHasJoined = self.num_of_players_has_joined;
    // Replaced as a whole, not added to. IsCharacterUsed reads this list, so the new serials are
    // barred from the next attack at once, though an attack team that already exists isn't
    // rebuilt.
    ParticipatedCharacaterList = self.used_chara_serial;
    // The range constructor makes one WarFieldEffectInfo out of each passive code.
    SelfFieldEffectInfoList = std::vector<WarFieldEffectInfo>(self.passive_code.begin(), self.passive_code.end());
    AttackCount = self.battle_count.count;
    AttackCountMax = self.battle_count.limit;
}

// ---- The war area

static int GetSituationBgm(std::uint32_t situation) {  // 0: the area's own
    // A situation other than these three gives 0, and both callers test for that before they touch
    // the music.
    return enum_war_situation::leading == situation    ? 1740
           : enum_war_situation::balanced == situation ? 1741
           : enum_war_situation::behind == situation   ? 1742
                                                       : 0;
}

void WarModel::OnInitializeWarArea(const war_area_initialize_struct& war, area_data_struct& area) {
    Answered();  // to the request for a round
    // Only the step into war mode arms the first notification. Another initialisation while the
    // mode is still on doesn't arm it again.
    if (!std::exchange(isNowWarMode_, true))
        isCallFirstTimeNotificationInArea_ = true;
    // The functions below look for known entries and update them, so players and effects of the
    // previous area would stay in the lists if these weren't emptied first.
    AllyGroupPlayerList.clear();
    EnemyGroupPlayerList.clear();
    FieldEffects.clear();
    SetWar(war.war_code);
    SetAllyGroup(war.ally_group_info);
    SetEnemyGroup(war.enemy_group_info);
    OnRecvUpdateSelfInfo(war.war_self);
    SetRecord(war.self_record);
    RcvWarUpdateFieldEnemyCount(war.field_enemy_count);
    // For enemies and effects the inner functions are called, not the message handlers, so
    // OnUpdateFieldEnemyInformation and OnUpdateFieldEffect aren't raised here. The events for
    // single enemies are.
    OnWarUpdateFieldEnemyInformation(war.field_enemy_info);
    OnRecvWarUpdateFieldAllyInformation(war.field_ally_info);
    WarUpdateFieldEffect(war.field_effect);
    InitGlobalCondition();
    // The music is written into the blocks of the area data, whereas a change during the round is
    // played directly by OnRecvUpdateRoundSituation.
    if (const int music = GetSituationBgm(war.round_situation.situation))
        for (auto& block : area.blocks)
            block.background.musicid = static_cast<std::uint32_t>(music);
    Send([](SenderClient& sender) { sender.C2A_request_get_chat_icon(1); });
    ChatLogModel::Get().ClearSelfLocalChatLog();
}

void WarModel::OnAreaInitialize() {
    // Gives the music back to the field, which OnRecvUpdateRoundSituation may have switched off.
    // Outside war mode nothing happens.
    if (std::exchange(isNowWarMode_, false))
        TheField::EnableMusic(true);
}
void WarModel::OnFinishInitializeArea() {
    // The notification waits until the area is finished. The mode is tested first, so the flag
    // isn't used up outside the war, and reading it clears it, so it is raised once for each time
    // it was armed.
    if (isNowWarMode_ && std::exchange(isCallFirstTimeNotificationInArea_, false))
        OnFirstTimeNotificationInArea.Raise();
}
void WarModel::OnRecvUpdateRoundSituation(const Situation& situation) {
    if (const int music = GetSituationBgm(situation.situation)) {
        // The field's own music is switched off before the other starts, and stays off until
        // OnAreaInitialize ends war mode.
        TheField::EnableMusic(false);
        Zoz::SoundManager::PlayBGM(music, 1);
    }
}

// Read once: they hold as long as the game runs.
void WarModel::InitGlobalCondition() {
    using Settings = Zoz::GameSettingsHelper;
    // The empty list itself is the sign that the settings haven't been read yet.
    if (AllyConditionList.empty())
        AllyConditionList = {
            {Settings::WarBattleConditionAllyHpRate(), Settings::WarBattleConditionAllyHpPassiveCode()}};
    if (EnemyConditionList.empty())
        EnemyConditionList = {
            {Settings::WarBattleConditionEnemyHpRate(), Settings::WarBattleConditionEnemyHpPassiveCode()}};
}

void WarModel::RcvWarUpdateFieldEnemyCount(const EnemyCounts& counts) {
    EnemyCount = counts.enemy_count;
    EnemyTotalCount = counts.enemy_count_total;
}

// Tells of those that the server has told, and of those whose place has changed with them.
void WarModel::OnWarUpdateFieldEnemyInformation(const EnemyRecords& enemies) {
    // Holds ids rather than entries, so an enemy who was both told by the server and moved in rank
    // is told of only once.
    std::set<std::uint32_t> changed;
    for (const auto& record : enemies) {
        auto enemy = GetEnemyGroupPlayerByDefenseID(record.defense_player_id);
        // A new enemy starts as a blank entry, and UpdateFieldInfo fills it just like a known one.
        if (!enemy)
            enemy = EnemyGroupPlayerList.emplace_back(std::make_shared<WarModelEnemyPlayerInfo>());
        enemy->UpdateFieldInfo(record);
        changed.insert(record.defense_player_id);
    }
    // A sorted copy of the pointers: the ranks are written into the shared entries, while
    // EnemyGroupPlayerList keeps its order.
    auto ranked = EnemyGroupPlayerList;
    // Stable, so among enemies of equal power the one who was listed first has the better place.
    std::stable_sort(ranked.begin(), ranked.end(),
                     [](const Enemy& a, const Enemy& b) { return a->AllDeckBP > b->AllDeckBP; });
    int place = 0;
    for (const Enemy& enemy : ranked) {
        ++place;
        // Stores the new place and compares the old one with it. If A, B and C have 500, 400 and
        // 300 and C rises to 450, C takes place 2 and B place 3. B is added here, C is in the set
        // through its record, and A isn't told of.
        if (std::exchange(enemy->BpRankingWithInGroup, place) != place)
            changed.insert(enemy->DefensePlayerId);
    }
    // A loop of its own, so that listeners hear nothing until all places are right.
    for (const Enemy& enemy : ranked)
        if (changed.contains(enemy->DefensePlayerId))
            OnUpdateFieldEnemyInformationOne.Raise(*enemy);
}
void WarModel::RecvWarUpdateFieldEnemyInformation(const EnemyRecords& enemies) {
    OnWarUpdateFieldEnemyInformation(enemies);
    // Comes after the events for single enemies and is raised once for the whole message, even if
    // it held no records.
    OnUpdateFieldEnemyInformation.Raise();
}

void WarModel::OnRecvWarUpdateFieldAllyInformation(const AllyRecords& allies) {
    for (const auto& record : allies) {
        // Allies are matched by account, not by defence id or object. A known one is updated in
        // place, so pointers to him such as BattleAllyPlayer stay valid.
        const auto known =
            FindInfo(AllyGroupPlayerList, [&](const Ally& ally) { return ally->AccountId() == record.accountid; });
        if (known)
            known->UpdateFieldInfo(record);
        else
            AllyGroupPlayerList.push_back(std::make_shared<WarModelAllyPlayerInfo>(record));
    }
    OnUpdateFieldAllyAccountData.Raise();
}

void WarModel::WarUpdateFieldEffect(const EffectRecords& effects) {
    for (const auto& record : effects) {
        const auto known = GetFieldEffectInfo(record.defense_player_id);
        if (!known) {
            // An effect seen for the first time raises no event of its own, even if it is enabled.
            FieldEffects.push_back(std::make_shared<WarFieldEffectInfo>(record));
            continue;
        }
        // Has to be read before UpdateInfo, which writes into this same entry. Only a switch
        // between on and off is told; other changes are stored quietly.
        const bool wasEnabled = known->IsEnable;
        known->UpdateInfo(record);
        if (known->IsEnable != wasEnabled)
            OnUpdateFieldEffectOne.Raise(*known);
    }
}
void WarModel::RcvWarUpdateFieldEffect(const EffectRecords& effects) {
    WarUpdateFieldEffect(effects);
    OnUpdateFieldEffect.Raise();
}

void WarModel::OnSendBlockObjectTouch(const Zoz::SelfPlayerFieldData& from, const Zoz::FieldObjectData& to) {
    // Remembers the two who meet, for the questions about the battle that follow. Outside the war
    // the earlier pair stays.
    if (!isNowWarMode_)
        return;
    const auto self = from.BaseInfo().objectid;
    BattleAllyPlayer = FindInfo(AllyGroupPlayerList, [=](const Ally& ally) { return ally->ObjectID == self; });
    BattleEnemyPlayer = GetEnemyGroupPlayerByObjectID(to.BaseInfo().objectid);
}

void WarModel::OnRecvWarBattleInitialize(const battle_initialize_base_struct& battle,
                                         const battle_self_playerinformation_struct& self,
                                         const battle_join_info_struct& joinInfo) {
    // The battle sets the mode too, so it holds even if OnInitializeWarArea hasn't run before. The
    // first notification isn't armed this way.
    isNowWarMode_ = true;
    TheField::BeginBattle(battle, self, joinInfo);
}
void WarModel::OnRecvResponseGetCurrentFieldSituation(const MiniMap& attack, const MiniMap& defence) {
    // Both maps are only passed on and not stored, so whoever needs them later has to ask again.
    OnUpdateGetCurrentFieldSituation.Raise(attack, defence);
}

// ---- Texts and tables

static constexpr struct {
    // The species' number is the index of its row, so the rows must stay in the order of Species.
    const char *label, *name;
    Color color;
} kSpecies[] = {
    {"DIC_WAR_MENU_TAB_NONE", "none", {0, 0, 0, 1}},
    {"DIC_WAR_MENU_TAB_HUMAN", "human", {0.29f, 0.29f, 0.30f, 1}},
    {"DIC_WAR_MENU_TAB_ELF", "elf", {0.25f, 0.27f, 0.20f, 1}},
    {"DIC_WAR_MENU_TAB_DWARF", "dwarf", {0.42f, 0.29f, 0.06f, 1}},
    {"DIC_WAR_MENU_TAB_ORK", "ork", {0.18f, 0.28f, 0.22f, 1}},
    {"", "max", {0, 0, 0, 1}},
};
static std::size_t Place(WarModel::Species species) {  // a number that no species has looks like none
    const auto place = static_cast<std::size_t>(species);
    // With these six rows 5 stays 5, while 6 becomes 0.
    return place < std::size(kSpecies) ? place : 0;
}
std::string WarModel::SpeciesLabel(Species species) {
    return StringTableHelper::Get(kSpecies[Place(species)].label);
}
std::string WarModel::GetWarSpeciesBannerSpriteName(Species species) {
    const auto number = static_cast<std::uint32_t>(species);
    // Unlike Place, this keeps a number beyond the table: species 2 gives banner_elf, and 7 gives
    // banner_7.
    return "banner_" + (number < std::size(kSpecies) ? kSpecies[number].name : std::to_string(number));
}
Color WarModel::GetWarSpeciesBannerLabelEffectColor(Species species) {
    return kSpecies[Place(species)].color;
}

std::string WarModel::GetTeamNameWithWorld(const Group& group) {
    // World id 0 means that there is no world to name, and the group's name stands alone.
    // Otherwise the id is part of the text key: 3 looks up DIC_WORLD_NAME_3.
    if (!group.world_id)
        return group.name;
    const auto world = StringTableHelper::Get("DIC_WORLD_NAME_" + std::to_string(group.world_id));
    return FormatText(StringTableHelper::Get("DIC_WAR_MENU_TEAM_WITH_WORLD"), world, group.name);
}
std::string WarModel::GetBattleRecordString(std::uint32_t winCount, std::uint32_t loseCount) {
    return FormatText(StringTableHelper::Get("DIC_WAR_MENU_BATTLE_RECORD_FORMAT"), winCount, loseCount);
}
std::string WarModel::GetBattleRecordString2(std::uint32_t winCount, std::uint32_t loseCount) {
    return FormatText(StringTableHelper::Get("DIC_WAR_MENU_BATTLE_RECORD_FORMAT_2"), winCount, loseCount);
}
std::string WarModel::GetRemaingingPeopleString(std::uint32_t currently, std::uint32_t max) {
    return FormatText(StringTableHelper::Get("DIC_WAR_MEMBER_LIST_REMAINING_PEOPLE_FORMAT"), currently, max);
}
std::string WarModel::GetRankingString(std::uint32_t ranking) {
    return FormatText(StringTableHelper::Get("DIC_CMN_RANKING_FORMAT"), ranking);
}
std::string WarModel::GetPeopleCountString(std::uint32_t count) {
    return FormatText(StringTableHelper::Get("DIC_CMN_PEOPLE_FORMAT"), count);
}
std::string WarModel::GetWarFieldMapEnemyNumberSpriteName(std::uint32_t number) {
    // Pads to two digits: 7 gives gvg_enemy07, and 12 gives gvg_enemy12.
    return FormatText("gvg_enemy{0:d2}", number);
}

bool WarModel::UpdateChatEnable() {
    // A different flag from the one that RequestWarMenuOpen tests, so the war can be open while
    // its chat isn't.
    return UserFlagModel::GetCategory(UserFlagKey::CategorySnario)
        ->GetFlag(UserFlagKey::IndexSinarioContentsOpenWarChat);
}

static const NorwendData::NorwendDatabasePartial& WarTables() {
    // While there are no tables an empty database stands in, so the lookups below find nothing
    // instead of following a null pointer.
    return Zoz::OrEmpty(Zoz::Tables().PartialData);
}
Ptr<const NorwendData::WarTableData> WarModel::GetWarTableData(std::uint32_t code) {
    return WarTables().WarTable.Find(code);
}
NorwendData::List<NorwendData::WarWinRewardTableData> WarModel::GetWarWinRewardTableData(std::uint32_t code) {
    // One war code can have several reward rows, so this gives a list, unlike GetWarTableData with
    // its single row. The two functions below do the same.
    return WarTables().WarWinRewardTable.Find(code);
}
NorwendData::List<NorwendData::WarOrderRewardTableData> WarModel::GetWarOrderRewardTableData(std::uint32_t code) {
    return WarTables().WarOrderRewardTable.Find(code);
}
NorwendData::List<NorwendData::WarSpeciesRewardTableData> WarModel::GetWarSpeciesRewardTableData(std::uint32_t code) {
    return WarTables().WarSpeciesRewardTable.Find(code);
}

}  // namespace Norwend::Models
