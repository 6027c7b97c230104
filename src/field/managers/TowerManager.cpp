/*
 * Tracks the player's progress in towers and asks the server for battles, skips and resets. A
 * record that arrives becomes a TowerStructData in Current, joined with the master tables, and the
 * floor and character getters read from there. Requests made with Ask stay pending until their
 * handler calls Answered, whereas those made with Send don't take part in this. Handlers update
 * Current first and then raise an event with the result and a text for it. Release marks live in
 * the user's flags on the server, the list of checked towers in local preferences, and the chosen
 * floors in memory.
 */
#include "TowerManager.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "core/GameTime.h"
#include "core/JsonSerialization.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/Contains.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/TowerData.h"
#include "masterdata/TowerFloorData.h"
#include "masterdata/TowerSelectData.h"
#include "masterdata/lookups/Towers.h"
#include "models/chat/ChatLogModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "ui/features/tower/UITowerMenu.h"
#include "ui/features/tower/UITowerSelectWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::SenderClient;
using Models::UserFlagModel;
using Server = Models::DispatcherClient;

// A tower that has left the tables makes room for the one that follows it.
TowerStructData::TowerStructData(const tower_playerdata_struct& record)
    : Type(static_cast<TowerType>(record.event_type)),
      TowerCode(record.towercode),
      FloorCode(record.floor),
      HightestFloorCode(record.highest_floor),
      TotalScore(record.total_score),
      TotalClearTime(record.total_cleartime),
      IsAllCleared(record.clear_top_floor) {
    // Copied before the tables are consulted, so the characters are there even if no tower is
    // found below.
    for (const auto& character : record.characters)
        TowerCharacterList.emplace_back(character);
    // The code is replaced by that of the tower now running for the same event type, and progress
    // starts from nothing: a record at floor 12 of a vanished tower gives FloorCode 0, for which
    // GetCurrentFloorData returns null.
    if (!TowerTableHelper::GetTowerData(TowerCode)) {
        TowerCode = TowerTableHelper::FindTowerCodeByEventType(record.event_type, GameTime::UnixTimeNow());
        FloorCode = HightestFloorCode = 0;
        TotalClearTime = 0;
        IsAllCleared = false;
    }
    // Looked up again because the code may have changed just now. It can still be missing, and
    // then the floor list and the enemy rates stay empty.
    TowerData = TowerTableHelper::GetTowerData(TowerCode);
    if (!TowerData)
        return;
    AllFloorDataList = TowerTableHelper::GetAllFloorData(TowerCode);
    EnemyHpRateList = record.enemyhprate;
    // In a tower that can't be repeated, the position moves past the floor last recorded: 50
    // becomes 51. If 50 was the top, no row matches and FloorData returns null, so there is
    // nothing left to fight. The enemies' health belonged to a floor already won and is dropped.
    if (IsAllCleared && !TowerData->isRepeatable) {
        FloorCode = record.floor + 1;
        EnemyHpRateList.clear();
    }
}
Ptr<const NorwendData::TowerFloorData> TowerStructData::FloorData(std::uint32_t floor) const {
    // Zero stands for the floor the player has reached. A floor without a row gives null, which
    // callers must expect.
    const std::uint32_t wanted = floor ? floor : FloorCode;
    const auto found = std::find_if(AllFloorDataList.begin(), AllFloorDataList.end(),
                                    [wanted](const auto& row) { return row->floor == wanted; });
    return found == AllFloorDataList.end() ? nullptr : *found;
}
bool TowerStructData::HasBegun() const {
    // Rates are percentages, so 99.5 already counts as hurt. A try that cleared nothing and left
    // both sides at 100 doesn't count as begun.
    const auto isHurt = [](float percent) { return percent < 100; };
    return (!AllFloorDataList.empty() && IsCleared(AllFloorDataList.front()->floor)) ||
           std::ranges::any_of(EnemyHpRateList, isHurt) ||
           std::ranges::any_of(TowerCharacterList, isHurt, &FormationCharacterHpData::HpRate);
}

TowerManager::TowerManager() : SavedFormations(TOWER_PLAYER_PREFS_KEY) {
    // AskTowers brings in this same message, so the handler has to tell a reply for the window
    // from one for another caller.
    On(&Server::A2C_response_tower_open_in_session, &TowerManager::OpenTowerSelectWindow);
    On(&Server::A2C_response_tower_battlestart, &TowerManager::RcvTowerBattleStart);
    On(&Server::A2C_response_tower_playerdata, &TowerManager::RcvTowerPlayerData);
    On(&Server::A2C_response_tower_user_ranking, &TowerManager::RcvTowerUserRanking);
    On(&Server::A2C_response_tower_guild_ranking, &TowerManager::RcvTowerGuildRanking);
    On(&Server::A2C_response_tower_skip_floor, &TowerManager::RcvTowerSkipFloor);
    On(&Server::A2C_response_tower_reset, &TowerManager::RcvTowerReset);
}
void TowerManager::InitializeManager() {
    OnSetupReceiver();
    if (const auto battle = BattleManager::GetInstance())
        Follow(battle->OnFinishInitializeBattleAction, &TowerManager::RcvFinishInitializeBattleAction);
}
void TowerManager::FinalizeManager() {
    OnRemoveReceiver();
}

// ---- Which towers there are

void TowerManager::OpenTowerMenu(std::uint32_t towerEventCode) {
    WindowManager::CreateAndOpen<UITowerMenu>([=](UITowerMenu& menu) { menu.SetUp(towerEventCode); });
}
Models::AnswerOf<const TowerManager::Schedules&> TowerManager::AskTowers() {
    return Models::SendFor(&Server::A2C_response_tower_open_in_session,
                           [](SenderClient& sender) { sender.C2A_request_tower_open_in_session(0); });
}
void TowerManager::RequestOpenTowerSelectWindow(std::uint32_t selectCode) {
    // When Ask turns the request down, the code and the flag keep their values, so a request still
    // on its way isn't given another group.
    if (!Ask([](SenderClient& sender) { sender.C2A_request_tower_open_in_session(0); }))
        return;
    CurrentTowerSelectCode = selectCode;
    isOpeningSelectWindow_ = true;
}
void TowerManager::OpenTowerSelectWindow(const Schedules& schedules) {
    // The exchange uses up the flag, so one request opens one window. Without the flag the
    // function leaves before Answered, which keeps another request that is still pending from
    // being ended by a foreign reply.
    if (!std::exchange(isOpeningSelectWindow_, false) || !IsAwaitingAnswer())  // somebody else's, after a lost one
        return;
    Answered();
    WindowManager::CreateAndOpen<UITowerSelectWindow>(
        [schedules](UITowerSelectWindow& window) { window.Setup(schedules); });
}
void TowerManager::ExtractionSelectedData(Schedules& schedules) const {
    // Filters the caller's list in place: with a group of 101 and 102, schedules for 101 and 103
    // shrink to 101. With select code 0 or an unknown group the list stays complete.
    if (const auto group = TowerTableHelper::GetTowerSelectData(CurrentTowerSelectCode);
        group && CurrentTowerSelectCode)
        std::erase_if(schedules, [&](const auto& schedule) {
            const auto& codes = group->towerCodeArray;
            return !Contains(codes, schedule.tower_code);
        });
}

// Where the server keeps what has been released, and whether the player has seen it.
namespace {
// One bit in the client's category of user flags. Set changes the bit; sending the category is a
// separate step, done by SendReleaseEffectEnd.
struct Mark {
    std::uint32_t index = 0, bit = 0;
    bool IsSet() const { return UserFlagModel::GetCategory(kCategory)->GetFlag(index, bit); }
    void Set(bool value) const { UserFlagModel::UpdateBit(kCategory, index, bit, value); }
    static constexpr const char* kCategory = "FLAG_CATEGORY_CLIENTSETTING";
};
struct Gate {
    Mark released, effect;
    // Four zeros mean that the tower has no lock at all. A single value other than zero makes it a
    // real gate, even if an index is 0.
    bool IsOpen() const { return !released.index && !released.bit && !effect.index && !effect.bit; }
};
}  // namespace
// The group keeps its flags in lists parallel to the tower codes, so the tower's place in the code
// list picks its entry in each of the four. An unknown group or a tower outside of it gives no
// gate, which callers treat as not released.
static std::optional<Gate> GateOf(std::uint32_t towerSelectCode, std::uint32_t towerCode) {
    const auto group = TowerTableHelper::GetTowerSelectData(towerSelectCode);
    if (!group)
        return {};
    const auto& codes = group->towerCodeArray;
    const auto found = std::find(codes.begin(), codes.end(), towerCode);
    if (found == codes.end())
        return {};
    const auto place = static_cast<std::size_t>(found - codes.begin());
    // A flag list may be shorter than the code list, and missing entries read as 0. A tower at
    // place 2 with flag lists of two entries thus gets four zeros and is open.
    const auto at = [place](const auto& list) { return place < list.size() ? list[place] : 0; };
    return Gate{{at(group->releaseFlagIndex), at(group->releaseFlagBitcount)},
                {at(group->releaseEffectFlagIndex), at(group->releaseEffectFlagBitcount)}};
}
bool TowerManager::IsReleased(std::uint32_t towerSelectCode, std::uint32_t towerCode) {
    const auto gate = GateOf(towerSelectCode, towerCode);
    return gate && (gate->IsOpen() || gate->released.IsSet());
}
bool TowerManager::CanPlayReleaseEffect(std::uint32_t towerSelectCode, std::uint32_t towerCode) {
    const auto gate = GateOf(towerSelectCode, towerCode);
    // A set effect bit means that the effect is still to be shown; it doesn't say that it has
    // been.
    return gate && gate->effect.IsSet();
}
void TowerManager::SendReleaseEffectEnd(std::uint32_t towerSelectCode, std::uint32_t towerCode) {
    const auto gate = GateOf(towerSelectCode, towerCode);
    if (!gate)
        return;
    // Both bits change before the one request for their category, so they travel together.
    // Afterwards CanPlayReleaseEffect is false and IsReleased true.
    gate->effect.Set(false);
    gate->released.Set(true);
    UserFlagModel::Get().Request(Mark::kCategory);
}

using CodeList = JsonSerializationList<std::uint32_t>;
std::vector<std::uint32_t> TowerManager::GetCheckedTowerList() {
    return CodeList::FromJson(NorwendPlayerPrefs::GetString(TOWER_CHECKED_TOWER_PREFS_KEY)).ToList();
}
void TowerManager::AddCheckedTowerList(std::uint32_t towerCode) {
    auto checked = GetCheckedTowerList();
    // Keeps each code once in the list, and avoids writing the preferences again when nothing has
    // changed.
    if (Contains(checked, towerCode))
        return;
    checked.push_back(towerCode);
    NorwendPlayerPrefs::SetString(TOWER_CHECKED_TOWER_PREFS_KEY, CodeList(std::move(checked)).ToJson());
}

// ---- The tower that is looked at

std::uint32_t TowerManager::SelectedFloor() const {
    if (!Current)
        return 0;
    const auto chosen = selectedFloor_.find(Current->TowerCode);
    // A choice counts in repeatable towers alone. With floor 3 chosen and floor 8 reached, a
    // repeatable tower gives 3 and another one 8.
    return chosen != selectedFloor_.end() && OrEmpty(Current->TowerData).isRepeatable ? chosen->second
                                                                                      : Current->FloorCode;
}
void TowerManager::SetSelectedFloor(std::uint32_t floor) {
    if (!Current)
        return;
    // Choosing the floor already reached is stored as no choice, so the selection moves along with
    // progress: whoever picks 8 at floor 8 and clears it is then offered 9. A stored 8 would hold
    // him back.
    if (floor == Current->FloorCode)
        selectedFloor_.erase(Current->TowerCode);
    else
        selectedFloor_[Current->TowerCode] = floor;
}
Ptr<const NorwendData::TowerFloorData> TowerManager::GetCurrentFloorData() const {
    // FloorCode 0 has to be caught here, as FloorData takes zero for the reached floor and would
    // search for floor 0.
    return Current && Current->FloorCode ? Current->FloorData(SelectedFloor()) : nullptr;
}
// The pointer leads into Current's own list, so it is good until the next record replaces or
// clears Current. Fetch it again after each update instead of keeping it.
Ptr<const FormationCharacterHpData> TowerManager::GetTowerCharacterData(std::uint32_t serial) const {
    if (Current)
        for (const auto& character : Current->TowerCharacterList)
            if (character.Serial == serial)
                return &character;
    return nullptr;
}

static void AddSystemLogTowerStart() {
    Models::ChatLogModel::GetChatLog().AddSystemLog(StringTableHelper::Get("DIC_CHAT_SYSTEM_TOWER_START"));
}
void TowerManager::RequestTowerPlayerData(std::uint32_t towerEventCode) {
    Ask([&](SenderClient& sender) { sender.C2A_request_tower_playerdata(towerEventCode); });
}
void TowerManager::RequestTowerBattleStart(std::uint32_t towerEventCode, const Formation& formation) {
    // Logged before the request leaves, so the line appears in the chat whatever the server
    // replies.
    AddSystemLogTowerStart();
    Ask([&](SenderClient& sender) { sender.C2A_request_tower_battlestart_customteam(towerEventCode, formation); });
}
void TowerManager::RequestTowerSelectedFloorBattleStart(std::uint32_t towerEventCode, std::uint32_t floor,
                                                        const Formation& formation) {
    AddSystemLogTowerStart();
    Ask([&](SenderClient& sender) { sender.C2A_request_tower_select_floor_start(towerEventCode, floor, formation); });
}
void TowerManager::RequestTowerFloorSkip(std::uint32_t towerEventCode, std::uint32_t skipFloorCount) {
    AddSystemLogTowerStart();
    // Sent without becoming the pending request, which fits RcvTowerSkipFloor: it doesn't call
    // Answered. The reset below works the same way.
    Send([&](SenderClient& sender) { sender.C2A_request_tower_skip_floor(towerEventCode, skipFloorCount); });
}
void TowerManager::RequestTowerReset(std::uint32_t towerEventCode) {
    Send([&](SenderClient& sender) { sender.C2A_request_tower_reset(towerEventCode); });
}

std::string TowerManager::GetErrorMessage(std::uint32_t result) {
    using Result = enum_result_state;
    static constexpr std::pair<std::int32_t, const char*> texts[] = {
        {Result::error_tower_mastercode, "DIC_TOWERMENU_ERROR_MASTERCODE"},
        {Result::error_tower_no_playerdata, "DIC_TOWERMENU_ERROR_CHARACTER"},
        {Result::error_tower_set_party_character, "DIC_TOWERMENU_ERROR_CHARACTER"},
        {Result::error_tower_use_character_limit, "DIC_TOWERMENU_ERROR_LIMIT"},
        {Result::error_tower_all_character_dead, "DIC_TOWERMENU_ERROR_ALL_DEAD"},
        {Result::error_tower_all_enemy_dead, "DIC_TOWERMENU_ERROR_ENEMY_DEAD"},
        {Result::error_tower_schedule, "DIC_TOWERMENU_ERROR_SCHEDULE"},
    };
    const auto* found = std::find_if(std::begin(texts), std::end(texts), [&](const auto& text) {
        return static_cast<std::uint32_t>(text.first) == result;
    });
    // Handlers call this for successes as well, and a code that isn't in the table gets the
    // unknown text. Listeners must therefore judge by the result and use the text just for
    // failures.
    return StringTableHelper::Get(found == std::end(texts) ? "DIC_TOWERMENU_ERROR_UNKNOWN" : found->second);
}

// The way in for player data, skips and resets alike. Current must be filled before the choice is
// checked, because building it may swap the tower code and decides which floors count as cleared.
// A choice of floor 5 is forgotten once a reset leaves that floor uncleared.
void TowerManager::LookAt(const Record& towerdata) {
    Current.emplace(towerdata);
    const auto chosen = selectedFloor_.find(Current->TowerCode);
    if (chosen != selectedFloor_.end() && !Current->IsCleared(chosen->second))  // before he began anew
        selectedFloor_.erase(chosen);
}
void TowerManager::RcvTowerPlayerData(std::uint32_t result, const Record& towerdata) {
    Answered();
    // Emptied before the result is looked at, so a failed request leaves no tower at all and
    // SelectedFloor gives 0. Skips and resets differ here, keeping the former tower when refused.
    Current.reset();
    if (!result)
        LookAt(towerdata);
    OnCompleteRcvTowerPlayerData.Raise(result, GetErrorMessage(result));
}
void TowerManager::RcvTowerBattleStart(std::uint32_t result) {
    // Ends the wait for success and refusal alike; the tower's record isn't touched, as this reply
    // carries none.
    Answered();
    OnTowerBattleStart.Raise(result, GetErrorMessage(result));
}
// What is refused leaves the tower as it was.
void TowerManager::RcvTowerSkipFloor(std::uint32_t result, std::uint32_t, std::uint32_t, const Record& towerdata) {
    if (!result)
        LookAt(towerdata);
    OnTowerSkipFloor.Raise(result, GetErrorMessage(result));
}
void TowerManager::RcvTowerReset(std::uint32_t result, std::uint32_t, const Record& towerdata) {
    if (!result)
        LookAt(towerdata);
    // Raised after LookAt, so listeners that read Current or SelectedFloor find the tower as it is
    // after the reset.
    OnTowerReset.Raise(result, GetErrorMessage(result));
}

}  // namespace Norwend::Zoz
