#pragma once
#include "masterdata/InstanceDungeonData.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/dungeon/InstanceDungeonInfo.h"
#include "models/formation/FormationCharacterHpData.h"
#include "models/formation/PlayerPrefsFormation.h"
#include "protocol/instancedungeon_detail_struct.h"

namespace Norwend::Models {

// Dungeons with a boss that a few players enter together: their rooms, and the one that the player is in. A light
// dungeon is a simpler kind.
// What opens windows stands in ui/features/dungeon/DungeonModelWindows.cpp.
class InstanceDungeonModel : public Model<InstanceDungeonModel>, public Zoz::SavedFormations {
public:
    using Data = NorwendData::InstanceDungeonData;
    using Account = Network::mission_protocol::instancedungeon_account_data_struct;
    using Accounts = std::vector<Account>;
    using Detail = Network::mission_protocol::instancedungeon_detail_struct;
    using Information = Network::mission_protocol::instancedungeon_information_struct;
    using Rooms = std::vector<Network::mission_protocol::instancedungeon_list_struct>;
    using Team = Network::mission_protocol::battleformation_struct;
    using HpData = std::vector<Zoz::FormationCharacterHpData>;
    using SavedFormation = Zoz::PlayerPrefsFormationData;
    enum eDungeonType : std::uint32_t { Normal, Light };
    static constexpr const char* INSTANCE_DUNGEON_PLAYER_PREFS_KEY = "instancedungeon.formation";

    InstanceDungeonModel();
    void Reset() override;
    void OnRemoveReceiver() override;

    // ---- Where the player is
    Ptr<const Data> CurrentInstanceDungeonData;  // null outside
    bool IsNowInstanceDungeon() const { return IsNow(Normal); }
    bool IsNowInstanceLightDungeon() const { return IsNow(Light); }
    bool IsNowInstanceDungeonMonster() const { return IsNow(Normal) && CurrentInstanceDungeonData->bossCode; }
    bool IsBossBeaten() const { return IsNowInstanceDungeonMonster() && CurrentRoomId && CurrentBossHpRate <= 0; }
    std::uint32_t CurrentRoomId = 0;  // 0: not known yet
    std::string CurrentRoomPass;
    float CurrentBossHpRate = 0;
    std::uint64_t CurrentLimitTime = 0;  // 0: none
    std::uint64_t CurrentRespawnTime = 0;
    Detail CurrentDungeonDetail;
    bool IsSpectateMode = false;                           // all characters of the player are down
    HpData FormationCharacterHpData;                       // of the player's characters
    OrderedMap<std::uint32_t, Account> AccountDataList;    // who is in it, by account
    OrderedMap<std::uint64_t, std::uint32_t> GetItemList;  // what the player got there: counts by code
    std::vector<InstanceDungeonInfo> DungeonList;

    Event<const Rooms&> OnUpdateInstanceDungeonList;
    Event<std::uint64_t> OnUpdateInstanceDungeonLastTime, OnUpdateInstanceDungeonRespawnTime;
    Event<const HpData&> OnUpdateInstanceDungeonCharacterHpData;
    Event<const Team&> OnUpdateInstanceDungeonFormation;
    Event<const Accounts&> OnUpdateInstanceDungeonAccountData;
    Event<const Detail&> OnUpdateInstanceDungeonDetail;
    Event<const Information&> OnUpdateInstanceDungeonInformation;
    Event<const Account&> OnPlayerRespawn, OnPlayerDead, OnPlayerJoin;
    Event<std::uint32_t, const std::string&> OnChangedKeyword;  // the result, and the keyword

    // The field tells when an area is there, and when the player sees it.
    void OnInitializeAreaImmediatelyFollowing(std::uint32_t areaCode);
    void OpenGetItemListIfAreaMoveAndNotEmpty();

    // ---- Formations, one for each dungeon, kept on the device
    std::optional<BattleFormation> GetCurrentBattleFormation();  // of the dungeon that the player is in
    void SetCurrentLeaderInfo(std::uint32_t serial);
    Shared<CharacterInventoryInfo> GetInstanceDungeonLeaderInfo();  // null outside

    // ---- Requests
    void RequestJoinInstanceDungeon(std::uint32_t code, std::uint32_t id, const std::string& password,
                                    bool isAutoJoinParty, const Team& formation);
    void RequestJoinInstanceLightDungeon(std::uint32_t code, std::uint32_t id, const std::string& password);
    void RequestCreateInstanceDungeon(std::uint32_t code, const std::string& name, const std::string& password,
                                      bool isAutoJoinParty, const Team& formation);
    void RequestCreateInstanceLightDungeon(std::uint32_t code, const std::string& name, const std::string& password);
    void RequestInstanceDungeonList(std::uint32_t code, std::uint32_t count, bool isLightDungeon);
    void RequestInstanceSearchRoom(const std::string& keyword, std::uint32_t code);
    void EndSearch() { isSearching_ = false; }  // nobody wants its answer any more
    void RequestInstanceDungeonAccountData();
    void RequestInstanceDungeonFormationChange(const BattleFormation& battleFormation);
    void RequestInstanceDungeonDetail(std::uint32_t dungeonId);
    void RequestInstanceDungeonInformation();
    void RequestInstanceDungeonGetItemHistory();
    void RequestInstanceDungeonExit();
    void RequestChangeKeyword(const std::string& nextKeyword);

private:
    void OnCreated(std::uint32_t result);
    void OnLightCreated(std::uint32_t result);
    void OnJoined(std::uint32_t result);
    void OnLightJoined(std::uint32_t result);
    void OnEntered(std::uint32_t result);
    void OnRooms(std::uint32_t code, std::uint32_t count, std::uint32_t passwordMode, const Rooms& rooms);
    void OnRoomsFound(std::uint32_t code, const std::string& keyword, const Rooms& rooms);
    void OnAccounts(const Accounts& accounts);
    void OnFormationChanged(std::uint32_t result, const Team& team);
    void OnDetail(const Detail& detail);
    void OnInformation(const Information& information);
    void OnLeft();
    void OnEvent(std::uint32_t type);
    void OnItemHistory(const std::vector<Network::mission_protocol::stack_item_struct>& items);
    void OnLastTime(std::uint64_t time);
    void OnKeywordChanged(std::uint32_t result, const std::string& keyword);

    bool IsNow(eDungeonType type) const {
        return CurrentInstanceDungeonData && CurrentInstanceDungeonData->dungeonType == type;
    }
    void ForgetRoom();
    void UpdateSelf(const Account& self);
    void UpdateAccount(const Account& account, bool isFirstMessage);

    std::uint32_t askedDungeon_ = 0;  // whose rooms the player wants to see
    bool isSearching_ = false;        // for some of them
    Shared<CharacterInventoryInfo> currentLeaderInfo_;
};

}  // namespace Norwend::Models
