#pragma once
#include <map>

#include "protocol/colosseum_history_struct.h"
#include "protocol/guild_history_data_struct.h"
#include "protocol/guild_information_struct.h"
#include "protocol/guild_item_request_history_struct.h"

namespace LocalWorld {

class Players;

// A guild. What follows from its members, such as their number, is worked out when somebody is told of it.
struct Guild {
    using Member = Norwend::Network::mission_protocol::guild_member_information_struct;
    using Request = Norwend::Network::mission_protocol::guild_request_information_struct;
    using Entry = Norwend::Network::mission_protocol::guild_history_data_struct;

    Norwend::Network::mission_protocol::guild_data_information_struct head;
    Norwend::Network::mission_protocol::guild_setting_information_struct setting;
    std::vector<Member> members;
    std::vector<Request> requests;  // who has applied, and whom it has invited
    std::vector<Entry> history;     // the oldest first
    std::uint32_t written = 0;      // entries so far

    std::uint32_t Id() const { return head.guild_id; }
    Member* Find(std::uint32_t account);
    bool IsFull() const { return members.size() >= head.member_max; }
    Entry& Write(std::uint32_t type, std::uint32_t account, std::vector<std::string> keywords);

    template <class Pack>
    void Keep(Pack& pack) {
        pack(head, setting, members, requests, history, written);
    }
};

// All guilds of the world, kept beside its players. Some are led by people whom nobody plays.
class Guilds {
public:
    using Duel = Norwend::Network::mission_protocol::colosseum_history_struct;
    using Gift = Norwend::Network::mission_protocol::guild_item_request_history_struct;

    explicit Guilds(Players& players);
    ~Guilds();

    std::map<std::uint32_t, Guild>& All();
    Guild* Find(std::uint32_t id);     // null for none
    Guild* Of(std::uint32_t account);  // the same
    Guild& Found(const std::string& name);
    void Enter(Guild& guild, std::uint32_t account, std::uint32_t rank);
    void Leave(Guild& guild, std::uint32_t account);
    // For a member's deeds. The guild may reach a new level, and both what missions give for so many points.
    void Earn(Guild& guild, std::uint32_t account, std::uint32_t points);
    // What counts for missions: earned since the season began. People whom nobody plays earn the same in each.
    std::uint32_t PointsOf(const Guild& guild);
    std::uint32_t PointsOf(const Guild::Member& member);
    std::uint32_t LastPointsOf(const Guild& guild);  // at the end of the season before

    std::map<std::uint32_t, std::vector<Gift>> gifts;  // by account: what he hasn't looked at yet
    std::vector<std::uint32_t> expelled;               // who hasn't been told of it

    // ---- As clients are told
    Norwend::Network::mission_protocol::guild_data_information_struct HeadOf(const Guild& guild);
    std::vector<Guild::Member> MembersOf(Guild& guild);
    std::vector<Guild::Request> RequestsOf(std::uint32_t account);  // where he has applied or is invited
    Norwend::Network::mission_protocol::guild_information_struct Tell(std::uint32_t account);  // empty without a guild
    void TellHistory(const Guild& guild, std::uint32_t but = 0);                               // to its members
    // What is written of recorded duels: that a guild has fought, and that somebody shares.
    std::string TextOf(const Duel& duel);
    static std::string TextOf(const Duel& duel, const std::string& comment);

    static std::int64_t DaysSince(std::uint64_t stamp);  // in Unix ms; a day begins at an hour of its own

    void Store();

private:
    void Load();
    void AddSamples();
    void SendReached(Guild& guild, std::uint32_t account);
    void NoteToday();

    struct Season {
        std::uint64_t day = 0;                                   // on which the following was right
        std::map<std::uint32_t, std::uint32_t> guilds, members;  // earned before it, by guild and account
        std::map<std::uint32_t, std::uint32_t> last;             // points of guilds in the one before
        template <class Pack>
        void Keep(Pack& pack) {
            pack(day, guilds, members, last);
        }
    };
    Players& players_;
    Season season_;
    bool isLoaded_ = false;
    std::map<std::uint32_t, Guild> guilds_;
    std::map<std::uint32_t, std::pair<std::uint64_t, std::uint32_t>> stamps_;  // of those who have left one
    std::uint32_t founded_ = 0;
    std::string kept_;
};

}  // namespace LocalWorld
