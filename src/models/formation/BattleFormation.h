#pragma once
#include <functional>
#include <map>
#include <optional>

#include "models/character/CharacterInventoryInfo.h"
#include "protocol/battleformation_struct.h"
#include "protocol/vector3_direction_struct.h"

namespace Norwend::Models {

// A place of a team, empty or with a character.
class BattleFormationSlot {
public:
    BattleFormationSlot() = default;
    BattleFormationSlot(std::uint32_t formationId, std::uint32_t slot, std::uint32_t serial)
        : FormationId(formationId), Slot(slot), Serial(serial) {}

    std::uint32_t FormationId = 0;
    std::uint32_t Slot = 0;  // 1 to 6
    std::uint32_t Serial = 0;
    std::optional<std::uint32_t> Level;  // as told with the character
    Network::mission_protocol::vector3_direction_struct Position;
    bool ShouldPlayFormationEffect = false;  // somebody has just been put here

    bool IsEmpty() const { return !Serial; }
    Shared<CharacterInventoryInfo> InventoryInfo() const;  // null when the player doesn't own it
    Ptr<const NorwendData::CharacterData> CharacterData() const;
    // For characters of others, and to keep what was told of one.
    void SetupCharacterdata(Ptr<const NorwendData::CharacterData> data, std::optional<std::uint32_t> level);

    void UpdateSerial(std::uint32_t serial);

    Network::mission_protocol::battleformation_slot_struct GetBattleFormationSlotStruct() const {
        return {FormationId, Slot, Serial};
    }

private:
    friend class BattleFormationTeam;  // whose leader he may be
    std::uint32_t ToEmpty();           // gives who was there
    Ptr<const NorwendData::CharacterData> told_;
};

// Six places, one of whose characters leads, in a formation and with a set of cards. The places are counted from 0 in
// the calls and from 1 in the slots themselves; they may stand in any order.
class BattleFormationTeam {
public:
    static constexpr std::uint32_t kSlots = 6;
    using Record = Network::mission_protocol::battleformation_struct;
    using SubCards = Shared<std::vector<std::uint32_t>>;

    // What is known of somebody else's characters, by serial.
    struct OtherCharacter {
        Ptr<const NorwendData::CharacterData> Data;
        std::uint32_t Level = 0;
    };
    using OtherCharacters = std::map<std::uint32_t, OtherCharacter>;

    BattleFormationTeam() = default;
    explicit BattleFormationTeam(const Record& record, std::uint32_t maxMember = 0);
    BattleFormationTeam(const Record& record, const OtherCharacters& characters);
    BattleFormationTeam(std::uint32_t formationId,
                        const Network::mission_protocol::war_battle_defense_deck_struct& deck);
    // A copy for other battles, with another card set.
    BattleFormationTeam(const BattleFormationTeam& team, std::uint32_t maxMember, std::uint32_t deckIndex);

    std::uint32_t FormationId = 0;  // from 1
    std::uint64_t FormationCode = 0;
    std::uint32_t LeaderSerial = 0;  // 0: nobody leads
    std::vector<BattleFormationSlot> FormationSlots;
    std::uint32_t MaxMember = 0;  // 0: as many as there are places
    std::uint32_t DeckIndex = 0;
    std::uint32_t CardDeckID = 0, MainCardSerial = 0;

    bool UseLeader() const { return useLeader_; }
    void SetUseLeader(bool useLeader);
    void Update(const Record& record, bool shouldUpdateFormationId, bool useLeader);
    void UpdateFormationCode(std::uint64_t code) { FormationCode = code; }

    // ---- Who is in it
    Ptr<BattleFormationSlot> operator[](int index);  // null when there is none of that number
    Ptr<const BattleFormationSlot> operator[](int index) const;
    int LeaderSlotIndex() const;                       // where it stands in the list; -1 without a leader
    int GetIndexBySerial(std::uint32_t serial) const;  // the same for anybody
    std::uint32_t FilledSlotCount() const;
    std::uint32_t CharacterCount() const { return FilledSlotCount(); }
    bool IsAllEmpty() const { return !FilledSlotCount(); }
    bool IsFull() const { return FilledSlotCount() == FormationSlots.size(); }
    bool CanAddMember() const { return !MaxMember || FilledSlotCount() < MaxMember; }
    bool HasCharacter(int index) const { return !(*this)[index]->IsEmpty(); }
    bool HasRarity(std::int32_t rarity, std::uint32_t number) const;  // at least so many of that rarity or above
    bool IsCharacterInParty(std::uint32_t serial) const;
    bool ContainsBaseCharacterCode(std::uint64_t code) const;
    std::vector<std::uint32_t> GetCharacters() const;

    // ---- Changes by the player. False when one isn't allowed.
    bool UpdateSerial(int index, std::uint32_t serial);
    bool UpdateLeaderSerial(std::uint32_t serial, bool isCheckMonster);  // which tells the player that no beast leads
    static bool CanBeSetLeader(std::uint32_t serial);
    bool Change(int from, int to);
    bool Delete(int index, bool forceDelete);  // the leader only when forced, the last one never
    void RemoveTeam() { DeleteAll(true); }
    void RemoveTeamExceptLeader() { DeleteAll(false); }

    // ---- Who may not stay. When the leader goes, a hero who is still there leads.
    void RemoveIf(const std::function<bool(const BattleFormationSlot&)>& leaves);
    void RemoveUnowned();                                     // the player has them no longer
    void RemoveMemberOfOverCapacity(std::uint32_t capacity);  // the last ones, but not the leader; 0: all may stay

    // ---- Order
    void CheckNullSlot();              // adds the places that are missing
    bool CheckAndRepairInValidSlot();  // gives missing numbers to places whose own is wrong; false when all are right
    void SortByEmptySlot();            // the empty ones last

    // ---- Cards
    void UpdateCardDeck(std::uint32_t id, std::uint32_t mainSerial, SubCards subSerials);
    void UpdateCardDeck(std::uint32_t cardDeckId);  // one of the player's sets; the team follows its changes
    std::vector<std::uint32_t>& GetSubCardSerialList() const;
    // With the cards of the player's set, or as this team has them.
    Record GetBattleFormationStruct(bool updateCardSerial) const;

private:
    void DeleteAll(bool forceDelete);
    void PassLeadershipOn();  // if the leader has gone
    void SortSlots();

    bool useLeader_ = true;
    mutable SubCards subCards_;  // shared with copies, and with the set that it is taken from
};

// A player's teams, one of them active.
class BattleFormation {
public:
    using Records = std::vector<BattleFormationTeam::Record>;
    using Teams = std::vector<BattleFormationTeam>;

    BattleFormation() = default;
    BattleFormation(std::uint32_t maxMember, std::uint32_t activeFormationId, const Records& records);
    BattleFormation(std::uint32_t activeFormationId,
                    const std::vector<Network::mission_protocol::war_battle_defense_deck_struct>& decks);
    // Copies for other battles, whose teams have no cards yet.
    BattleFormation(std::uint32_t maxMember, std::uint32_t activeFormationId, const Teams& teams);
    BattleFormation CopyWithoutCards() const { return {MaxMember, ActiveFormationId, FormationTeams}; }

    std::uint32_t ActiveFormationId = 1;  // from 1
    std::uint32_t MaxMember = 0;          // of each team; 0: no limit
    Teams FormationTeams;

    int ActiveFormationIndex() const { return static_cast<int>(ActiveFormationId) - 1; }
    Ptr<BattleFormationTeam> operator[](int index);  // by id, counted from 0; null when there is none
    Ptr<const BattleFormationTeam> operator[](int index) const;
    Ptr<BattleFormationTeam> GetActiveFormation() { return (*this)[ActiveFormationIndex()]; }
    Ptr<const BattleFormationTeam> GetActiveFormation() const { return (*this)[ActiveFormationIndex()]; }
    void UpdateActiveFormationId(std::uint32_t id) { ActiveFormationId = id; }
    void UpdateActiveFormation(int index, const BattleFormationTeam::Record& record);
    bool UpdateSlotInfo(int teamIndex, int slotIndex, std::uint32_t serial);
    bool IsCharacterInParty(std::uint32_t serial) const;
    Shared<CharacterInventoryInfo> GetLeaderCharacter() const;  // of the active team; null without one
    void CheckNullSlots();
    void SortTeamsByFormationId();
};

}  // namespace Norwend::Models
