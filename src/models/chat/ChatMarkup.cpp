/*
 * Writes and reads the tags inside chat messages. For each kind one method joins keyword, numbers
 * and tail in a fixed order, and its reader relies on that order, so the two must change together.
 * Find cuts out a tag with its text, while the methods that read numbers search the message on
 * their own. TakeEvent is the one reader that changes the message.
 */
#include "ChatMarkup.h"

#include <vector>

#include "engine/ParseText.h"
#include "engine/TextFormat.h"
#include "masterdata/StringTableHelper.h"
#include "models/party/FieldPartyInfo.h"

namespace Norwend::Models {

using Setting = ChatMarkup::FieldPartyRecruitSetting;

// ---- Tags

// A tag whose first half ends with `keywordEnd`, when there is one.
static std::optional<ChatMarkup::Match> Find(std::string_view message, std::string_view keyword,
                                             std::string_view keywordEnd, std::string_view tail) {
    constexpr auto kNone = std::string_view::npos;
    for (const std::string_view line : SplitText(message, '\n')) {
        // The first keyword but the last tail: two tags on one line give a single match that
        // reaches from the start of the one to the end of the other.
        const std::size_t start = line.find(keyword), end = line.rfind(tail);
        if (start == kNone || end == kNone)
            continue;
        const std::size_t keywordStop = line.find(keywordEnd, start + keyword.size());
        // The tail must lie behind the whole first half. This also drops "[url=1,2[/url]", where
        // the only "]" belongs to the tail itself.
        if (keywordStop == kNone || keywordStop + keywordEnd.size() > end)
            continue;
        const std::size_t text = keywordStop + keywordEnd.size();
        // For "[url=12,3]Gate[/url]" start is 0, the "]" is at 9, text is 10 and end is 14: Whole
        // is all 20 characters and Text is "Gate".
        return ChatMarkup::Match{std::string(line.substr(start, end + tail.size() - start)),
                                 std::string(line.substr(text, end - text))};
    }
    return std::nullopt;
}

std::optional<ChatMarkup::Match> ChatMarkup::FindTag(std::string_view message, std::string_view keyword,
                                                     std::string_view tail) {
    // An empty keywordEnd is found right behind the keyword, so Text includes the numbers:
    // "[guild_recruit]42,Join[/guild_recruit]" gives "42,Join".
    return Find(message, keyword, "", tail);
}
std::optional<ChatMarkup::Match> ChatMarkup::FindLocation(std::string_view message) {
    return Find(message, LocationKeyword, "]", LocationTail);
}

// ---- Members for parties

std::string ChatMarkup::GetFieldPartyRecruitInputKey(std::uint32_t partyCode, std::uint32_t purpose,
                                                     std::uint32_t mood) {
    return FormatText("{0}{1},{2},{3}{4}", FieldPartyRecruitKeyword, partyCode, purpose, mood, FieldPartyRecruitTail);
}
std::string ChatMarkup::GetFieldPartyRecruitForGuildInputKey(std::uint32_t partyCode, std::uint32_t guildid,
                                                             std::uint32_t purpose, std::uint32_t mood) {
    // The guild's id comes second: party 7, guild 9, purpose 2 and mood 1 give
    // "[guild_pt_recruit]7,9,2,1[/recruit]".
    return FormatText("{0}{1},{2},{3},{4}{5}", FieldPartyRecruitForGuildKeyword, partyCode, guildid, purpose, mood,
                      FieldPartyRecruitTail);
}

// Reads from the first keyword to the first tail behind it. If either is absent, the result is a
// Setting with zeros throughout, not one with the ALL values below.
static Setting ReadRecruit(std::string_view message, std::string_view keyword, bool isForGuild) {
    const std::size_t start = message.find(keyword);
    const std::size_t end =
        start == std::string_view::npos ? start : message.find(ChatMarkup::FieldPartyRecruitTail, start);
    if (end == std::string_view::npos)
        return {};
    const auto fields = SplitText(message.substr(start + keyword.size(), end - start - keyword.size()), ',');
    std::size_t next = 0;
    // Moves on to the next field even when this one can't be read, so the later ones keep their
    // places: "7,x,1" still gives mood 1, with ALL as the purpose.
    const auto read = [&](std::uint32_t otherwise) {
        const std::size_t field = next++;
        return field < fields.size() ? ParseNumber<std::uint32_t>(fields[field]).value_or(otherwise) : otherwise;
    };
    Setting setting;
    setting.ptId = read(0);
    if (isForGuild)
        setting.hostGuildId = read(0);
    setting.ptPurpose = read(FieldPartyPurposeType::ALL);
    setting.ptMood = read(FieldPartyMoodType::ALL);
    return setting;
}
Setting ChatMarkup::GetFieldPartyRecruitSettingFromMessage(std::string_view msg) {
    return ReadRecruit(msg, FieldPartyRecruitKeyword, false);
}
Setting ChatMarkup::GetFieldPartyRecruitForGuildSettingFromMessage(std::string_view msg) {
    return ReadRecruit(msg, FieldPartyRecruitForGuildKeyword, true);
}

// ---- Members for guilds

std::string ChatMarkup::GetGuildMemberRecruitInputKey(std::uint32_t guildId, const std::string& guildName) {
    const std::string text = FormatText(Zoz::StringTableHelper::Get("DIC_GUILD_MEMBER_RECRUITED_MSG"), guildName);
    return FormatText("{0}{1},{2}{3}", GuildMemberRecruitKeyword, guildId, text, GuildMemberRecruitTail);
}
// Needs only the keyword and a comma, not the tail. 0 stands for no tag, no comma or no readable
// number.
std::uint32_t ChatMarkup::GetGuildIdFromMessage(std::string_view msg) {
    const std::size_t start = msg.find(GuildMemberRecruitKeyword);
    if (start == std::string_view::npos)
        return 0;
    msg.remove_prefix(start + GuildMemberRecruitKeyword.size());
    const std::size_t end = msg.find(',');
    return end == std::string_view::npos ? 0 : ParseNumber<std::uint32_t>(msg.substr(0, end)).value_or(0);
}

// Cuts at the first comma only, so the text may have its own: "42,Come, all" gives "Come, all".
// Without a comma, npos + 1 wraps to 0 and the whole text is returned.
std::string ChatMarkup::GuildRecruitText(const Match& match) {
    return match.Text.substr(match.Text.find(',') + 1);
}

// ---- Places

std::string ChatMarkup::GetLocationInputKey(const Location& location, const std::string& name) {
    // The blank at the end lies outside the tag and so isn't part of a match.
    return FormatText("{0}{1},{2}]{3}{4} ", LocationKeyword, location.area, location.warpPoint, name, LocationTail);
}
ChatMarkup::Location ChatMarkup::GetLocationFromMessage(std::string_view msg) {
    const std::size_t start = msg.find(LocationKeyword);
    const std::size_t end = start == std::string_view::npos ? start : msg.find(']', start);
    if (end == std::string_view::npos)
        return {};
    // The keyword has no "]" in it, so end is never inside it and the second substr can't start
    // beyond the piece.
    const auto numbers = SplitText(msg.substr(start, end - start).substr(LocationKeyword.size()), ',');
    const auto read = [&](std::size_t field) {
        return field < numbers.size() ? ParseNumber<std::uint32_t>(numbers[field]).value_or(0) : 0;
    };
    return {read(0), read(1)};
}

// ---- Stamps

static constexpr std::string_view kStamp = "</send_stamp";

// Stamp 5 gives "</send_stamp$5$>", which splits at "$" into the keyword, "5" and ">".
std::string ChatMarkup::GetStampInputKey(int stamp) {
    return FormatText("{0}${1}$>", kStamp, stamp);
}
std::optional<int> ChatMarkup::GetStampFromMessage(std::string_view msg) {
    const auto pieces = SplitText(msg, '$');
    // The message must begin with the keyword; a stamp behind other words isn't recognised. The
    // size is tested because a message without "$" has only one piece.
    return msg.starts_with(kStamp) && pieces.size() > 1 ? ParseNumber<std::int32_t>(pieces[1]) : std::nullopt;
}

// ---- Events

std::string ChatMarkup::GetEventInputKey(int tab) {
    return FormatText("{0}{1}{2}", EventBaseRegexKeyFront, tab, EventBaseRegexKeyMessage);
}

// "[:event]$3$[:s]Hello" becomes "Hello" and returns 3. Only the first tag is taken out.
std::optional<std::int32_t> ChatMarkup::TakeEvent(std::string& message) {
    const std::size_t start = message.find(EventBaseRegexKeyFront);
    if (start == std::string::npos)
        return std::nullopt;
    const std::size_t number = start + EventBaseRegexKeyFront.size(), end = message.find('$', number);
    std::int32_t tab = 0;
    std::size_t rest = number;  // without its end, only the front is taken out
    if (end != std::string::npos) {
        tab = ParseNumber<std::int32_t>(std::string_view(message).substr(number, end - number)).value_or(0);
        // A number followed by "$" counts even when the rest of the end is missing, but then it
        // stays in the text: "[:event]$3$Hello" returns 3 and leaves "3$Hello".
        if (message.compare(end, EventBaseRegexKeyMessage.size(), EventBaseRegexKeyMessage) == 0)
            rest = end + EventBaseRegexKeyMessage.size();
    }
    message.erase(start, rest - start);
    return tab;
}

}  // namespace Norwend::Models
