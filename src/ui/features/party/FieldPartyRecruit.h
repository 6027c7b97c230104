#pragma once
#include "engine/Callback.h"
#include "models/party/FieldPartyInfo.h"

// What the windows of parties share about purposes and moods, and how a party looks for members.
struct FieldPartyRecruit {
    struct Aims {
        std::uint32_t purpose = 0, mood = 0;
        bool operator==(const Aims&) const = default;
    };

    // Their texts with "/" between, or that there are none.
    static std::string PurposeText(std::uint32_t purpose);
    static std::string MoodText(std::uint32_t mood);
    // The player ticks them: `isSingle`, one purpose and one mood at most.
    static void Choose(const std::string& title, Aims aims, bool isSingle, const Callback<Aims>& onDecided);

    // Writes to the chats that the party has chosen.
    static void Post(const Norwend::Models::FieldPartyInfo& party);
};
