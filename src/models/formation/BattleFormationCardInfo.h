#pragma once
#include <array>

#include "models/card/CardInventoryInfo.h"
#include "protocol/formation_card_struct.h"

namespace Norwend::Models {

// The cards of one of the player's teams: a main card and up to four others. Positions count from 0, the main card's.
// It knows them by serial, since the inventory may have new objects for them at any time.
class BattleFormationCardInfo {
public:
    static constexpr int SubCardMax = 4;
    using Record = Network::mission_protocol::formation_card_struct;
    using Card = Shared<CardInventoryInfo>;
    using Places = std::array<Card, SubCardMax + 1>;
    using Bonuses = std::vector<CardAttributeBonus>;
    using Blessing = Ptr<const NorwendData::CardBlessingData>;
    using Blessings = std::vector<Blessing>;

    explicit BattleFormationCardInfo(std::uint32_t formationId, std::uint32_t mainSerial = 0,
                                     const std::vector<std::uint32_t>& subSerials = {});

    std::uint32_t FormationID = 0;
    std::uint32_t MainCardSerial = 0;
    Shared<std::vector<std::uint32_t>> SubCardSerials;  // always four, 0 where there is none; teams share them
    Places CardInfos() const;                           // as they are now; null for a card that isn't owned

    // False when the card is there already. With `forceComit` the server is told at once.
    bool Change(int position, const Card& card, bool forceComit);
    void Remove(int position, bool forceComit);
    void RemoveAll(bool forceComit);
    void Commit() const;
    Record ToStruct() const { return {FormationID, MainCardSerial, *SubCardSerials}; }
    bool IsAllEmpty() const;
    bool IsUsing(std::uint32_t serial) const;

    // ---- What they give, now or with another card at a position
    Bonuses GetAttributeBonusList() const { return BonusesOf(CardInfos()); }
    Bonuses GetAfterAttributeBonusList(int position, const Card& card) const;
    Blessings GetBlessingList() const { return BlessingsOf(CardInfos()); }
    Blessings GetBlessingList(const std::vector<std::uint64_t>& characterCodes) const;  // those that work for them
    Blessings GetAfterBlessingList(int position, const Card& card) const;

    struct TotalParameters {
        std::uint32_t Hp = 0, PAtk = 0, PDef = 0, MAtk = 0, MDef = 0;       // of the cards
        std::uint32_t BHp = 0, BPAtk = 0, BMAtk = 0, BPDef = 0, BMDef = 0;  // of their attributes
    };
    TotalParameters GetTotalAddParameter() const;
    struct HeroParameters {
        std::uint32_t Hp = 0, Attack = 0;
    };
    HeroParameters GetHeroAddParameter() const;  // what of it each hero has in a battle

private:
    void Put(int position, std::uint32_t serial);
    Places CardInfosWith(int position, const Card& card) const;
    static Bonuses BonusesOf(const Places& cards);
    static Blessings BlessingsOf(const Places& cards);
};

}  // namespace Norwend::Models
