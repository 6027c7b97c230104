#pragma once
#include <optional>

#include "protocol/colosseum_deck_struct.h"
#include "protocol/colosseum_playerinformation_struct.h"
#include "protocol/colosseum_result_struct.h"
#include "protocol/colosseum_use_team_struct.h"
#include "protocol/enum_colosseum_result_reason.h"
#include "protocol/enum_colosseum_type.h"

namespace Norwend::Zoz {

// What belongs to one match alone.
struct ColosseumMatch {
    using Result = Network::mission_protocol::colosseum_result_struct;

    // ---- As the player wants it
    std::uint32_t TargetAccountID = 0;  // his opponent; 0: anybody
    std::uint32_t NpcTeamId = 0;        // the same, where nobody plays it
    std::uint32_t colosseumRankGroupID = 0;
    std::uint32_t BattleType = 0;    // enum_colosseum_battletype: he fights or watches
    std::uint32_t ClOption = 0;      // bit 0: who watches doesn't see the cards
    std::uint32_t RegulationId = 0;  // 1: everybody is equally strong
    std::uint32_t CharacterLevel = 0, TowerLevel = 0, SelectMapID = 0;
    std::string Password;  // of the room
    bool isEventBattle = false;

    // ---- As the server tells
    std::uint32_t ColosseumInstanceID = 0, BattleCode = 0;
    std::uint32_t TeamID = 0;                       // the player's: 1 or 2; 0: he watches
    std::uint64_t ColosseumStartDate = 0;           // milliseconds of the server
    std::uint32_t beforeCount = ~0u;                // seconds until the battle begins; the most before they are known
    std::uint32_t PlayerScore = 0, EnemyScore = 0;  // towers that each side has broken
    std::optional<Result> MatchResult;              // how it has ended; the first one stands
};

// The match that the player is in, or has been in last: who meets whom, on which terms, and how it has ended. Of what
// isn't of one match alone, the next one finds what the last one left.
class ColosseumIDAndFlag : public ColosseumMatch {
public:
    using Player = Network::mission_protocol::colosseum_playerinformation_struct;
    using Team = std::vector<Network::mission_protocol::colosseum_use_team_struct>;
    using Deck = std::vector<Network::mission_protocol::colosseum_deck_struct>;
    using Kind = Network::mission_protocol::enum_colosseum_type;

    void Refresh() { static_cast<ColosseumMatch&>(*this) = {}; }  // before the next match

    std::uint32_t ColosseumType = Kind::unknown;
    std::uint32_t SeasonID = 0;
    std::string PreviousPassword;
    Player PlayerInfo, EnemyInfo;  // who only watches sees team 1 as the player's side
    Team PlayerTeamInfo, EnemyTeamInfo;
    Deck PlayerDeck, EnemyDeck;                // the hands at the start
    std::uint64_t KeepColosseumStartDate = 0;  // of a match whose replay is shared in the field; 0: none

    // To play the same again.
    bool RetryFlag = false;
    std::uint32_t RetrySeasonId = 0;
    bool RetryIsLimitParam = false;
    std::int32_t RetryStamina = 0, RetryMaxStamina = 0;

    bool IsAlreadyStart() const { return !beforeCount; }
    std::uint32_t GetEnemyTeamID() const { return 3 - TeamID; }
    std::uint32_t ColosseumRankGroupID() const { return colosseumRankGroupID ? colosseumRankGroupID : ColosseumType; }
    bool IsRoom() const { return ColosseumType == Kind::ordermatch || ColosseumType == Kind::ordermatch_limitation; }

    // ---- Equal towers are settled by what is left of them
    bool ShouldShowTieBreakMenu() const {
        return MatchResult && MatchResult->reason == Network::mission_protocol::enum_colosseum_result_reason::total_hp;
    }
    std::uint32_t SelfTowerHpRatio() const { return Percent(&Result::total_hp, &Result::max_hp); }
    std::uint32_t OpponentTowerHpRatio() const { return Percent(&Result::opponent_total_hp, &Result::opponent_max_hp); }

private:
    std::uint32_t Percent(std::uint32_t Result::*left, std::uint32_t Result::*most) const {
        const Result result = MatchResult.value_or(Result());
        return result.*most ? static_cast<std::uint32_t>(std::uint64_t{result.*left} * 100 / result.*most) : 0;
    }
};

}  // namespace Norwend::Zoz
