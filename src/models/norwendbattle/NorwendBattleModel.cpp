/*
 * Connects the battle model to the server's messages and answers general questions about the mode:
 * whether it is open, how its top menu is reached, and how games and difficulties are named on
 * screen. The constructor ties dispatcher events to the handlers that take them. User data passes
 * through UpdateUserData, which refreshes the badges, the preset number and the stamina, and then
 * its presets are handed on. The text helpers are static and depend on nothing but their arguments
 * and the master data.
 */
#include "NorwendBattleModel.h"

#include "core/constants/UserFlagKey.h"
#include "engine/TextFormat.h"
#include "masterdata/BlockData.h"
#include "masterdata/EnumNames.h"
#include "masterdata/GameSettings.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameDifficulty.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/NorwendBattleGameType.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Maps.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/norwendbattle_userdata_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;
using Zoz::TextOf;

// The room search starts with all four difficulties shown.
NorwendBattleModel::NorwendBattleModel()
    : RoomSearchDifficultyFilter{GameDifficulty::Easy, GameDifficulty::Normal, GameDifficulty::Hard,
                                 GameDifficulty::Extra} {
    On(&DispatcherClient::A2C_response_norwendbattle_preset, &NorwendBattleModel::OnPresets);
    On(&DispatcherClient::A2C_response_norwendbattle_preset_save, &NorwendBattleModel::OnPresetSaved);
    On(&DispatcherClient::response_norwendbattle_change_usepresetslot, &NorwendBattleModel::OnPresetSlotChanged);
    On(&DispatcherClient::A2C_response_norwendbattle_create_roomkey, &NorwendBattleModel::OnRoomKey);
    On(&DispatcherClient::A2C_response_norwendbattle_room_search, &NorwendBattleModel::OnRooms);
    On(&DispatcherClient::A2C_response_norwendbattle_battle_search, &NorwendBattleModel::OnBattles);
    On(&DispatcherClient::A2C_response_norwendbattle_room_create, &NorwendBattleModel::OnRoomRefused);
    // A refused room join and a refused battle visit share one handler, which gets only the result
    // code. What kind of request it was has to come from elsewhere, such as
    // CurrentConnectionRequestType.
    On(&DispatcherClient::A2C_response_norwendbattle_room_join, &NorwendBattleModel::OnJoinRefused);
    On(&DispatcherClient::A2C_response_norwendbattle_battle_visit, &NorwendBattleModel::OnJoinRefused);
    On(&DispatcherClient::A2C_response_norwendbattle_battle_join, &NorwendBattleModel::OnBattleJoinAnswer);
    On(&DispatcherClient::A2C_response_norwendbattle_quickjoin, &NorwendBattleModel::OnQuickMatchRefused);
    On(&DispatcherClient::A2C_response_norwendbattle_returnbattle, &NorwendBattleModel::OnReturnRefused);
    On(&DispatcherClient::response_norwendbattle_change_equipment_badge, &NorwendBattleModel::OnBadgeChanged);
    On(&DispatcherClient::A2C_response_norwendbattle_userdata, &NorwendBattleModel::OnUserData);
    On(&DispatcherClient::A2C_response_norwendbattle_achievement_detail, &NorwendBattleModel::OnAchievements);
    On(&DispatcherClient::T2C_join_permitwait, &NorwendBattleModel::OnPermissionNeeded);
    On(&DispatcherClient::T2C_norwendbattle_room_join, &NorwendBattleModel::OnRoomJoined);
    On(&DispatcherClient::T2C_norwendbattle_initialize, &NorwendBattleModel::OnStarted);
    On(&DispatcherClient::T2C_response_norwendbattle_room_start, &NorwendBattleModel::OnStartRefused);
    On(&DispatcherClient::T2C_request_norwendbattle_update_achievement, &NorwendBattleModel::OnAchieved);
    On(&DispatcherClient::T2C_norwendbattle_quest_result, &NorwendBattleModel::OnQuestResult);
}

// ---- The mode

static bool IsOpenInStory() {
    const std::string_view opened = UserFlagKey::IndexSinarioContentsOpenNorwendBattle;
    // With fewer than two parameters in the flag's name the mode counts as closed, and the story
    // flags aren't read at all.
    if (Zoz::GameSettings::ReadParams(opened).size() < 2)
        return false;
    const auto story = UserFlagModel::GetCategory(UserFlagKey::CategorySnario);
    // Both conditions must hold: the bit for the mode is set and the new story's value is still 0.
    // With the bit set and that value at 1, this is false.
    return story->GetValue(UserFlagKey::IndexSinarioNewStoryStarted) == 0 && story->GetBitValue(opened) != 0;
}
bool NorwendBattleModel::IsNorwendBattleAvailable() {
    // Once true, the member stays true and the story flags aren't read again, so a story that
    // starts later doesn't close the mode for this model.
    isNorwendBattleAvailable_ = isNorwendBattleAvailable_ || IsOpenInStory();
    return isNorwendBattleAvailable_;
}

// When the mode is closed the player gets a dialog instead, and windowOpenCallback is never
// called.
void NorwendBattleModel::OpenNorwendBattleTopMenu(const Callback<>& windowOpenCallback) {
    if (!IsNorwendBattleAvailable()) {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_KVB_UNAVAILABLE_DIALOG_MESSAGE"));
        return;
    }
    // The callback is captured by copy, because the parameter is a reference that may be gone by
    // the time the window is open.
    WindowManager::CreateAndOpen(WindowIndex::NorwendBattleTopMenu, {},
                                 {this, [windowOpenCallback](WindowBase&) { windowOpenCallback(); }});
}

void NorwendBattleModel::UpdateUserData(const UserRecord& userdata) {
    // This raises onRecvBadgeListUpdated before the next two lines run, so a listener of that
    // still sees the former preset number and stamina.
    UpdateBadgeList(userdata);
    currentPresetNo = userdata.use_presetno;
    CurrentStamina = userdata.battleenergy;
}
void NorwendBattleModel::OnUserData(std::uint32_t /*result*/, const UserRecord& userdata,
                                    const PresetRecords& presets) {
    // Goes first, so that currentPresetNo already has the new number when OnPresets takes the
    // presets.
    UpdateUserData(userdata);
    OnPresets(presets);
}

// ---- Texts

std::string NorwendBattleModel::GetDifficultySpriteName(GameDifficulty difficulty) {
    // A value above Extra gets the sprite kvb_difficulty_0; the others use their own enum number.
    const int shown = difficulty > GameDifficulty::Extra ? 0 : static_cast<int>(difficulty);
    return "kvb_difficulty_" + std::to_string(shown);
}
std::string NorwendBattleModel::GetDifficultyText(GameDifficulty difficulty) {
    // Anything that isn't Normal, Hard or Extra is told as easy, values out of range included.
    const char* key = difficulty == GameDifficulty::Normal  ? "DIC_KVB_MENU_ITEM_DIFFICULTY_NORMAL"
                      : difficulty == GameDifficulty::Hard  ? "DIC_KVB_MENU_ITEM_DIFFICULTY_HARD"
                      : difficulty == GameDifficulty::Extra ? "DIC_KVB_MENU_ITEM_DIFFICULTY_EXTREME"
                                                            : "DIC_KVB_MENU_ITEM_DIFFICULTY_EASY";
    return TextOf(key);
}

// Two teams that are always full are told as "4 against 4".
static bool IsTeamAgainstTeam(const NorwendBattleModel::GameData& game) {
    using Mode = NorwendBattleModel::GameMode;
    // Free-for-all, room conquest and tournament games are left out although they are PvP; they
    // get the range of players instead.
    return game.gameType == NorwendBattleModel::GameType::PvP && game.gameMode != Mode::FreeForAll &&
           game.gameMode != Mode::RoomConquestMatch && !NorwendBattleModel::IsTournament(game.gameMode);
}
// For a team game with a maxPlayer of 4 both numbers are 4, and minPlayer isn't used. Any other
// game with 2 to 8 players gets 2 and 8.
std::string NorwendBattleModel::GetGamePlayerCounntStr(const GameData& game) {
    if (IsTeamAgainstTeam(game))
        return FormatText(TextOf("DIC_KVB_MENU_ITEM_PLAYER_PVP_COUNT"), game.maxPlayer, game.maxPlayer);
    return FormatText(TextOf("DIC_KVB_MENU_ITEM_PLAYER_COUNT"), game.minPlayer, game.maxPlayer);
}
std::string NorwendBattleModel::GetMapName(const GameData& game) {
    // An area and block without a row give an empty name, as OrEmpty puts an empty row in place of
    // null.
    return OrEmpty(Zoz::BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(game.areaCode, game.blockCode))
        .blockName.Str();
}
// Qualifying and final rounds both count. IsTeamAgainstTeam relies on this too, so a mode added
// here also changes how its player count is told.
bool NorwendBattleModel::IsTournament(GameMode mode) {
    return mode == GameMode::TournamentQualifying || mode == GameMode::TournamentFinal;
}
std::string NorwendBattleModel::ConvertGameTypeString(GameType type) {
    return NorwendData::EnumName(type);
}
std::string NorwendBattleModel::ConvertGameModeString(GameMode mode) {
    return NorwendData::EnumName(mode);
}

}  // namespace Norwend::Models
