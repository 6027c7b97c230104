#pragma once
#include "GuildQuestion.h"
#include "engine/Callback.h"
#include "models/guild/GuildInfo.h"

// Asks guilds to take the player, or answers their invitations, and tells him what came of it. Whoever has buttons for
// that has one: it hears only what it has asked itself.
class GuildApplicant : public Tracked {
public:
    // Asks the player first; where the guild decides, for some words with it. `onSent` runs once they are on their way.
    void Apply(const Norwend::Models::GuildInfo& guild, const Norwend::Models::GuildSettingInfo& setting,
               const Callback<>& onSent);
    void Withdraw(std::uint32_t guildId);
    void Agree(std::uint32_t guildId, bool accepts);

    // What a guild's button says to somebody without one, and whether he can press it.
    struct Offer {
        const char* key;
        bool isOpen;
    };
    static Offer OfferOf(std::uint32_t guildId, std::uint32_t permit);

private:
    enum Flag : std::uint32_t { kJoin, kRefuse };
    void Send(std::uint32_t guildId, const std::string& comment, Flag flag);
    void SendAgreement(std::uint32_t guildId, Flag flag);
    void OnApplied(std::uint32_t result, std::uint32_t flag,
                   const std::vector<Norwend::Network::mission_protocol::guild_request_information_struct>& requests);
    void OnAgreed(std::uint32_t guildId, std::uint32_t result, std::uint32_t flag);

    std::uint32_t guildId_ = 0;
    Flag flag_ = kJoin;
    bool isFree_ = false;  // the guild takes everybody
    GuildQuestion question_;
};
