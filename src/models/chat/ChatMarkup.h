#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Norwend::Models {

// The tags by which a chat message is more than words: it looks for members of a party or guild, shares a place or
// belongs to an event. Any player can send any text, so it is read in one pass, and what can't be read has a value.
struct ChatMarkup {
    static constexpr std::string_view FieldPartyRecruitKeyword = "[pt_recruit]";
    static constexpr std::string_view FieldPartyRecruitForGuildKeyword = "[guild_pt_recruit]";
    static constexpr std::string_view FieldPartyRecruitTail = "[/recruit]";
    static constexpr std::string_view GuildMemberRecruitKeyword = "[guild_recruit]";
    static constexpr std::string_view GuildMemberRecruitTail = "[/guild_recruit]";
    static constexpr std::string_view LocationKeyword = "[url=";  // then the place and "]"
    static constexpr std::string_view LocationTail = "[/url]";
    static constexpr std::string_view EventBaseRegexKeyFront = "[:event]$";  // then the number of the tab
    static constexpr std::string_view EventBaseRegexKeyMessage = "$[:s]";

    // What a tag encloses on one line, up to the last of its ends. Nothing when it has none.
    struct Match {
        std::string Whole, Text;
        friend bool operator==(const Match&, const Match&) = default;
    };
    static std::optional<Match> FindTag(std::string_view message, std::string_view keyword, std::string_view tail);
    static std::optional<Match> FindLocation(std::string_view message);

    // ---- A party looks for members: anybody, or those of one guild
    struct FieldPartyRecruitSetting {
        std::uint32_t ptId = 0, hostGuildId = 0, ptPurpose = 0, ptMood = 0;
        friend bool operator==(const FieldPartyRecruitSetting&, const FieldPartyRecruitSetting&) = default;
    };
    static std::string GetFieldPartyRecruitInputKey(std::uint32_t partyCode, std::uint32_t purpose, std::uint32_t mood);
    static std::string GetFieldPartyRecruitForGuildInputKey(std::uint32_t partyCode, std::uint32_t guildid,
                                                            std::uint32_t purpose, std::uint32_t mood);
    static bool IsFieldPartyRecruitMessage(std::string_view msg) { return msg.starts_with(FieldPartyRecruitKeyword); }
    static bool IsFieldPartyRecruitForGuildMessage(std::string_view msg) {
        return msg.starts_with(FieldPartyRecruitForGuildKeyword);
    }
    static FieldPartyRecruitSetting GetFieldPartyRecruitSettingFromMessage(std::string_view msg);
    static FieldPartyRecruitSetting GetFieldPartyRecruitForGuildSettingFromMessage(std::string_view msg);

    // ---- A guild looks for members
    static std::string GetGuildMemberRecruitInputKey(std::uint32_t guildId, const std::string& guildName);
    static std::uint32_t GetGuildIdFromMessage(std::string_view msg);
    static std::string GuildRecruitText(const Match& match);  // without the guild's id

    // ---- A place
    struct Location {
        std::uint32_t area = 0, warpPoint = 0;  // 0 for what can't be read
        friend bool operator==(const Location&, const Location&) = default;
    };
    static std::string GetLocationInputKey(const Location& location, const std::string& name);
    static Location GetLocationFromMessage(std::string_view msg);

    // ---- A stamp is a picture instead of words: its number among them
    static std::string GetStampInputKey(int stamp);
    static std::optional<int> GetStampFromMessage(std::string_view msg);

    // The event tab that a message belongs to, whose tag is taken out of it. Nothing for other messages; 0 when the tag
    // has no number.
    static std::optional<std::int32_t> TakeEvent(std::string& message);
    static std::string GetEventInputKey(int tab);
};

}  // namespace Norwend::Models
