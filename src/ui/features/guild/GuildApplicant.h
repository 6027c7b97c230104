#pragma once
#include "engine/Component.h"
#include "models/guild/GuildInfo.h"

// Asks guilds to take the player, or answers their invitations, and tells him what came of it. Whoever has buttons for
// that has one. Once a guild has taken him its window shows other parts, so that goes on with the answer.
class GuildApplicant : public Tracked {
public:
    explicit GuildApplicant(const Component& part) : part_(part) {}

    // Asks the player first; where the guild decides, for some words with it.
    void Apply(const Norwend::Models::GuildInfo& guild, const Norwend::Models::GuildSettingInfo& setting);
    void Withdraw(std::uint32_t guildId);
    void Agree(std::uint32_t guildId, bool accepts);

    // What a guild's button says to somebody without one, whether he can press it, and why not where that isn't plain.
    struct Offer {
        const char* key;
        bool isOpen;
        const char* why = nullptr;
    };
    static Offer OfferOf(const Norwend::Models::GuildInfo& guild, std::uint32_t permit);

private:
    void Start(Routine question);
    Routine SendApplication(std::uint32_t guildId, std::string comment, bool isFree);
    Routine SendWithdrawal(std::uint32_t guildId);
    Routine SendAgreement(std::uint32_t guildId, bool accepts);

    const Component& part_;
};
