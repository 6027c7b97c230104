#pragma once
#include "masterdata/NorwendBattlePartSlotPos.h"
#include "masterdata/NorwendBattlePartsCategory.h"
#include "models/Answer.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/norwendbattle/NorwendBattleAchievementInfos.h"
#include "models/norwendbattle/NorwendBattlePresetInfo.h"
#include "models/norwendbattle/NorwendBattleRoomInfos.h"
#include "protocol/norwendbattle_achievement_game_detail.h"

namespace Norwend::Models {

// The battle between Norwends, as far as it goes on outside of the battle: whether the player may take part, the rooms
// and battles to join, the player's Norwends for it, badges and achievements.
// What opens windows stands in ui/features/norwendbattle/NorwendBattleModelWindows.cpp.
class NorwendBattleModel : public Model<NorwendBattleModel> {
public:
    using GameType = NorwendData::NorwendBattleGameType;
    using GameMode = NorwendData::NorwendBattleGameMode;
    using GameDifficulty = NorwendData::NorwendBattleGameDifficulty;
    using GameData = NorwendData::NorwendBattleGameData;
    using Slot = NorwendBattleNorwendPartsSlot;
    using Preset = Shared<NorwendBattlePresetInfo>;

    NorwendBattleModel();

    // ---- The mode

    bool IsNorwendBattleAvailable();  // once open, always open
    void OpenNorwendBattleTopMenu(const Callback<>& windowOpenCallback = {});
    std::uint32_t CurrentStamina = 0;            // the player's energy for battles
    std::vector<std::uint32_t> OpeningGameList;  // codes of the games that are open now: the top menu keeps it
    static inline bool StopWeatherBGM = false;   // the top menu plays its own
    void UpdateUserData(const Network::mission_protocol::norwendbattle_userdata_struct& userdata);

    static std::string GetDifficultySpriteName(GameDifficulty difficulty);
    static std::string GetDifficultyText(GameDifficulty difficulty);
    static std::string GetGamePlayerCounntStr(const GameData& game);
    static std::string GetMapName(const GameData& game);
    static bool IsTournament(GameMode mode);
    static std::string ConvertGameTypeString(GameType type);
    static std::string ConvertGameModeString(GameMode mode);

    // ---- Rooms and battles to join

    using SearchInfos = std::vector<NorwendBattleRoomSearchInfo>;
    using OnSearched = Callback<const SearchInfos&>;
    static constexpr std::uint32_t request_count = 10;
    static constexpr std::size_t room_join_key_length = 6, battle_visit_key_length = 8;
    static constexpr double roomRefreshTimeSec = 5;

    std::vector<GameDifficulty> RoomSearchDifficultyFilter;         // those that the search window shows
    static void UpdateRoomSearchFilter(GameDifficulty difficulty);  // the other way round
    static bool IsRoomSearchFilterValid(GameDifficulty difficulty);

    // From the last results when they are new enough. The player can have them renewed every few seconds.
    void RequestRoomListByType(GameType type, bool manualRefresh, const OnSearched& onReceive);
    void RequestBattleList(GameType type, bool manualRefresh, const OnSearched& onReceive);
    void SendRequestRoomList(std::uint32_t type, std::uint32_t mode, const OnSearched& onReceive, bool isSearchRoom);
    GameTime GetRoomRefreshTimeLeft() const { return RefreshRoomListTimeLeft; }  // none: at any time
    void SetupNextRoomRefreshTime();
    void ClearNextRoomRefreshTime() { RefreshRoomListTimeLeft = nullptr; }

    static inline std::string reserveRoomKey;  // of the next room that the player opens
    void RequestRoomKey(const Callback<>& onRecvKey, std::uint32_t gameCode);
    void RequestCreateRoom(Network::mission_protocol::norwendbattle_room_create_struct& room);  // empties the comment
    void RequestCreateRoom(std::uint32_t gameCode);
    void CreateTutorialRoom();
    void RquestStartQuickMatch(std::uint32_t gameCode);

    static bool IsGameJoinableWithStamina(std::uint32_t gameCode);
    void RequestJoinRoom(const std::string& roomKey, std::uint32_t gameCode);
    void RequestVisitBattle(const std::string& battleKey);
    void RequestJoinBattle(const std::string& battleKey, std::uint32_t gameCode);
    void RequestReturnToBattle(bool yes);
    void OnArrive();  // in the field: why he was sent back, if he couldn't read it

    // ---- In a room, of which the server tells whatever has changed

    using RoomOptions = std::vector<std::uint32_t>;  // by enum_norwendbattle_room_option
    static bool LeaveRoom();
    static void RequestKickPlayer(std::uint32_t accountId);
    static void RequestJoinPermit(std::uint32_t accountId, bool isApprove);
    static bool SendJoinTeam(std::uint32_t team);  // blue 1, red 2
    static void RequestRoomReady(bool ready);
    static bool RequestStartMatchingOrStartGame();
    static bool SendRequestMsg(const std::string& text);
    static AnswerOf<std::uint32_t, const RoomOptions&> RequestSetOption(const RoomOptions& options);
    static AnswerOf<std::uint32_t, std::uint64_t> RequestWorldCall();  // and when the next call may be
    static Answer RequestWorldCallCancel();
    static Answer InviteGuild();

    // How the player is about to come to the battle's server, and what is said when that refuses.
    enum class NorwendBattleConnectionRequestType { BattleReturn, RoomJoin, BattleVisit, BattleJoin };
    static inline auto CurrentConnectionRequestType = NorwendBattleConnectionRequestType::BattleReturn;
    static std::string GetBattleJoinErrorText(std::uint32_t result, NorwendBattleConnectionRequestType type);

    // ---- What the player owns for it, as it was when the last presets came

    using PartInfo = Shared<const NorwendBattlePartExtendInventoryInfo>;
    using BodyInfo = Shared<const NorwendBattleBodyExtendInventoryInfo>;
    using CoverInfo = Shared<const NorwendBattleCoverExtendInventoryInfo>;
    OrderedMap<std::uint32_t, PartInfo> InventoryPartExtendInventoryInfoDict;
    OrderedMap<std::uint32_t, BodyInfo> InventoryBodyExtendInventoryInfoDict;
    OrderedMap<std::uint64_t, CoverInfo> InventoryCoverExtendInventoryInfoDict;
    OrderedMap<std::uint64_t, NorwendBattleBaseExtendInfo> InventoryBaseExtendDataDict;  // by baseModelId
    void UpdateInventoryInfo();

    std::vector<PartInfo> GetPartExtendInfoList(NorwendData::NorwendBattleRole role, Slot slot) const;  // that fit
    // Null for what isn't owned.
    PartInfo GetExtendInventoryPartInfoBySerial(std::uint32_t serial) const {
        return InventoryPartExtendInventoryInfoDict.Get(serial);
    }
    BodyInfo GetExtendInventoryBodyInfoBySerial(std::uint32_t serial) const {
        return InventoryBodyExtendInventoryInfoDict.Get(serial);
    }
    CoverInfo GetExtendInventoryCoverInfoBySerial(std::uint64_t serial) const {
        return InventoryCoverExtendInventoryInfoDict.Get(serial);
    }
    BodyInfo GetExtendInventoryBodyInfoByCode(std::uint64_t code) const;
    CoverInfo GetExtendInventoryCoverInfoByCode(std::uint64_t code) const;
    Ptr<const NorwendBattleBaseExtendInfo> GetExtendInventoryBaseInfoByCode(std::uint64_t code) const {
        return InventoryBaseExtendDataDict.Find(code);
    }

    static NorwendBattlePartSlotPos GetSlotPosBySlotId(Slot slot);
    static bool IsFreeSlot(Slot slot) { return GetSlotPosBySlotId(slot) == NorwendBattlePartSlotPos::FREE; }
    static bool IsFreeSlotCategory(NorwendData::NorwendBattlePartsCategory category) {
        return category == NorwendData::NorwendBattlePartsCategory::Accessory;
    }
    static constexpr const char* free_bone_name = "free";

    // ---- The player's Norwends for it

    std::vector<Preset> NorwendPresets;  // by their number; none until the server has told them
    std::optional<std::uint32_t> currentPresetNo;
    Preset CurrentNorwendPreset() const;  // null for none
    bool IsInited = false;                // the presets have been asked for
    void RequestSelfPreset();
    static void RequestOpenNorwendBattleEquipLoadWindow();
    void SetNorwendbattlePreset(const std::vector<NorwendBattlePresetInfo::Record>& presets);
    void RequestSavePreset(const NorwendBattlePresetInfo& preset);
    void RequestChangePresetSlot(std::uint32_t slot);

    Callback<> onRecvPreset;           // once
    Callback<bool> onRecvPresetSaved;  // whether it was saved
    Callback<> onRecvUsePresetSlotChanged;

    // ---- Badges and achievements

    using Badge = Shared<NorwendBattleBadgeInfo>;
    std::vector<Badge> BadgeList;  // all there are; none until the server has told which are owned
    Badge CurrentBadge;            // null for none
    void RequestUpdateBadge(std::uint64_t badgeCode);
    Callback<std::uint64_t> onRecvBadgeChanged;
    Callback<> onRecvBadgeListUpdated;

    using Achievements = std::vector<NorwendBattleAchievementInfo>;
    Achievements WeaponAchievementInfoList, CombatAchievementInfoList, EventAchievementInfoList;
    std::vector<Network::mission_protocol::norwendbattle_achievement_game_detail> GameDetailDatas;
    void RequestAchievementDetail();
    static void RequestUserData();  // which has the badges
    static AnswerOf<const std::vector<Network::mission_protocol::norwendbattle_achievement_recieve_struct>&>
    ClaimAchievement(std::uint64_t baseCode);
    Event<> onRecvAchievementUpdated;
    bool ExistAchievementReward() const {
        return ExistWeaponAchievementReward() || ExistCombatAchievementReward() || ExistEventAchievement();
    }
    bool ExistWeaponAchievementReward() const { return ExistReward(WeaponAchievementInfoList); }
    bool ExistCombatAchievementReward() const { return ExistReward(CombatAchievementInfoList); }
    bool ExistEventAchievement() const { return ExistReward(EventAchievementInfoList); }

    std::vector<NorwendBattleAchievedNotificationInfo> AchievedNotificationInfo;  // still to be shown
    void ClearAchievedNotificationInfo() { AchievedNotificationInfo.clear(); }

private:
    using PresetRecord = NorwendBattlePresetInfo::Record;
    using PresetRecords = std::vector<PresetRecord>;
    using RoomRecord = Network::mission_protocol::norwendbattle_room_struct;
    using UserRecord = Network::mission_protocol::norwendbattle_userdata_struct;
    using Progress = Network::mission_protocol::norwendbattle_achievement_seaquence_detail;
    using SearchCaches = std::map<GameType, NorwendBattleRoomSearchInfoListCache>;

    void OnUserData(std::uint32_t result, const UserRecord& userdata, const PresetRecords& presets);

    void OnRoomKey(std::uint32_t gameCode, const std::string& key);
    void OnRooms(const std::vector<Network::mission_protocol::norwendbattle_room_search_room>& rooms);
    void OnBattles(const std::vector<Network::mission_protocol::norwendbattle_battle_search_battle>& battles);
    void OnSearchAnswer(const SearchInfos& infos, SearchCaches& caches);
    void RequestList(GameType type, bool manualRefresh, const OnSearched& onReceive, SearchCaches& caches);
    void OnRoomRefused(std::uint32_t result);
    void OnQuickMatchRefused(std::uint32_t result);
    void OnJoinRefused(std::uint32_t result);
    void OnBattleJoinAnswer(std::uint32_t result);
    void OnReturnRefused();
    void OnPermissionNeeded();
    void OnRoomJoined(const RoomRecord& room);
    static void OpenRoom(const RoomRecord& room);
    static void OpenEquipLoadWindow();
    static void RefreshTopMenu();  // if it is open
    void TakeOwnPlace(const RoomRecord& room);
    void OnStartRefused(std::uint32_t result);
    void OnStarted();
    template <class F>
    void RequestConnection(NorwendBattleConnectionRequestType type, F send);

    void UpdateInventoryPartsData();
    void UpdateInventoryBodyData();
    void UpdateInventoryCoverData();
    void UpdateInventoryBaseData();
    void OnPresets(const PresetRecords& presets);
    void OnPresetSaved(std::uint32_t result, const PresetRecord& preset);
    void OnPresetSlotChanged(std::uint32_t result, std::uint32_t presetNo);

    void UpdateBadgeList(const UserRecord& userdata);
    void OnBadgeChanged(std::uint32_t result, std::uint64_t badgeCode);
    void OnAchievements(
        const std::vector<Network::mission_protocol::norwendbattle_achievement_game_detail>& gameDetails,
        const std::vector<Progress>& achievements);
    void UpdateAchievementInfoList(const std::vector<Progress>& achievements);
    Achievements* ListOf(const NorwendData::KVBAchievementData& achievement);
    static bool ExistReward(const Achievements& achievements);
    void OnAchieved(const std::vector<Network::mission_protocol::norwendbattle_achievement_recieve_struct>& rewards);
    void OnQuestResult(const std::vector<Network::mission_protocol::quest_order_struct>& quests);

    bool isNorwendBattleAvailable_ = false;
    SearchCaches RoomSerachCacheDict, BattleSerachCacheDict;
    GameTime RefreshRoomListTimeLeft = nullptr;
    OnSearched onReceivedRoomList;
    GameType searchedType_{};
    Callback<> onRecvRoomKey;
    bool isStartingStory_ = false;
    std::string unreadRefusal_;
};

}  // namespace Norwend::Models
