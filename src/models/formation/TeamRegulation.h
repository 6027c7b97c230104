#pragma once
#include "models/formation/BattleFormation.h"

namespace Norwend::Zoz {

// What a battle demands of a whole team: wishes, each of which wants a member of its own, and bans, which nobody may
// break. Which of them are met is known once a team has been judged.
class TeamRegulation {
public:
    using Rules = Rows<NorwendData::RegulationTeamTableData>;
    using Category = NorwendData::RegulationCategoryType;
    static constexpr std::size_t kMostDemands = 6;

    struct Demand {
        Category category;
        std::uint64_t value;
        bool isBan = false, isMet = false;
    };
    struct Team {
        Team() = default;
        explicit Team(const Models::BattleFormationTeam& team);
        std::vector<Ptr<const NorwendData::CharacterData>> members{};  // one for each place; null where nobody is
        std::size_t filled = 0;
    };

    TeamRegulation() = default;
    explicit TeamRegulation(Rules rules);

    const Rules& GetRules() const { return rules_; }
    const std::vector<Demand>& Demands() const { return demands_; }
    Ptr<const NorwendData::RegulationTeamTableData> FirstOf(Category category) const;  // null without such a rule
    std::optional<std::uint32_t> Capacity() const;                                     // how many may come at most
    std::vector<Category> Judge(const Team& team);  // what it breaks, without repeats
    // Brings those who have to come, when they fill the team, and takes out who is too many.
    void Prepare(Models::BattleFormationTeam& team) const;

private:
    using Member = Ptr<const NorwendData::CharacterData>;  // null for an empty place that may meet any wish
    std::vector<std::uint64_t> OwnedSpecified() const;
    void CollectDemands();
    void CollectMembers(const Team& team);
    bool HasMemberAbove(std::int32_t rarity) const;
    bool HasSameBeast() const;
    bool IsMeant(const Demand& demand, const Member& member) const;
    bool IsMet(std::size_t demand);
    bool FindMember(std::size_t demand, std::vector<bool>& asked);

    Rules rules_;
    std::vector<Demand> demands_;
    std::vector<std::uint64_t> baseCodes_, codes_;  // all that the wishes name
    std::vector<Member> members_;                   // of the team that is judged
    std::vector<std::size_t> memberOf_;             // of each demand
};

}  // namespace Norwend::Zoz
