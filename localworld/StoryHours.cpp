/*
 * Finds the minute of the day at which a story plays, in a scene's script or a cutscene's layout,
 * whichever the code points to. An absent file reads as empty text and so gives no minute.
 */
#include "StoryHours.h"

#include <fmt/format.h>

#include <string>

#include "core/assets/ResourcesPath.h"
#include "engine/AppFolders.h"
#include "masterdata/StringParseHelper.h"

namespace LocalWorld {

using namespace Norwend::Zoz;

static std::string Read(const std::filesystem::path& file) {
    const auto path = AppFolders::Content() / file;
    return std::filesystem::exists(path) ? Files::Read(path) : "";
}
// The words behind it; empty: it isn't there.
static std::string_view Behind(std::string_view text, std::string_view name, char end) {
    const auto found = text.find(name);
    if (found == std::string_view::npos)
        return {};
    // Moves only the view, so the result still points into the caller's text; a temporary string
    // must not be passed and its result kept.
    text.remove_prefix(found + name.size());
    return text.substr(0, text.find(end));
}
static std::uint32_t ToNumber(std::string_view text) {
    return StringParseHelper::Read_uint(text);
}

std::optional<std::uint32_t> MinuteOfStory(std::uint64_t code) {
    constexpr std::uint64_t kCutscenes = 2'000'000'000, kRaces = 100;
    if (code < kCutscenes) {
        const std::string script = Read(ResourcesPath::GetEventSceneFilePath(code) + ".txt");
        // Hour and minute are the fourth and fifth field, so fewer than five give none:
        // "0,0,0,7,5" is 60 * 7 + 5 = 425.
        const auto fields = SplitText(Behind(script, "<ChangeGameTime=", '>'), ',');
        constexpr std::size_t kHour = 3;  // behind its times, and whether the clock stands still
        return fields.size() > kHour + 1 ? std::optional(60 * ToNumber(fields[kHour]) + ToNumber(fields[kHour + 1]))
                                         : std::nullopt;
    }
    const std::string layout =
        Read(fmt::format("Cutscene/{:07}/{:02}.prefab", (code - kCutscenes) / kRaces, code % kRaces));
    // Cut down to the player's own line, so that equal names elsewhere in the layout aren't read.
    const auto player = Behind(layout, ": CutscenePlayer", '\n');
    return Behind(player, "IsTimeControl=", ' ') == "yes"
               ? std::optional(60 * ToNumber(Behind(player, "TimeHour=", ' ')) +
                               ToNumber(Behind(player, "TimeMinute=", ' ')))
               : std::nullopt;
}

}  // namespace LocalWorld
