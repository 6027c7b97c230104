/*
 * Reads from the story's text files whom a scene creates and at which minute of the day a scene or
 * cutscene plays. Commands are found by plain search, cut out by Behind and turned into numbers. A
 * file that doesn't exist reads as empty text, which ends in no people or no minute.
 */
#include "StoryFiles.h"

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
    text.remove_prefix(found + name.size());
    // Without the end character the rest of the text is taken. The result points into the caller's
    // text, which must outlive it.
    return text.substr(0, text.find(end));
}
static std::uint32_t ToNumber(std::string_view text) {
    return StringParseHelper::Read_uint(text);
}

static std::string ScriptOf(std::uint64_t scene) {
    return Read(ResourcesPath::GetEventSceneFilePath(scene) + ".txt");
}

std::vector<std::uint32_t> PeopleInScene(std::uint64_t code) {
    constexpr std::string_view kCommand = "<CreateNpc=";
    constexpr std::size_t kPerson = 3;  // behind its times, and the number that he has in the scene
    const std::string script = ScriptOf(code);
    std::vector<std::uint32_t> people;
    // "<CreateNpc=0,0,5,1203>" adds 1203; a command with fewer than four fields is passed over,
    // and somebody created twice is listed twice.
    for (auto at = script.find(kCommand); at != std::string::npos; at = script.find(kCommand, at + 1)) {
        const auto fields = SplitText(Behind(std::string_view(script).substr(at), kCommand, '>'), ',');
        if (fields.size() > kPerson)
            people.push_back(ToNumber(fields[kPerson]));
    }
    return people;
}

std::optional<std::uint32_t> MinuteOfStory(std::uint64_t code) {
    constexpr std::uint64_t kCutscenes = 2'000'000'000, kRaces = 100;
    if (code < kCutscenes) {
        const std::string script = ScriptOf(code);
        // The first such command counts: "0,0,1,18,30" gives 60 * 18 + 30 = 1110.
        const auto fields = SplitText(Behind(script, "<ChangeGameTime=", '>'), ',');
        constexpr std::size_t kHour = 3;  // behind its times, and whether the clock stands still
        return fields.size() > kHour + 1 ? std::optional(60 * ToNumber(fields[kHour]) + ToNumber(fields[kHour + 1]))
                                         : std::nullopt;
    }
    // 2000012345 leaves 12345, which is split into 123 and 45: Cutscene/0000123/45.prefab.
    const std::string layout =
        Read(fmt::format("Cutscene/{:07}/{:02}.prefab", (code - kCutscenes) / kRaces, code % kRaces));
    const auto player = Behind(layout, ": CutscenePlayer", '\n');
    return Behind(player, "IsTimeControl=", ' ') == "yes"
               ? std::optional(60 * ToNumber(Behind(player, "TimeHour=", ' ')) +
                               ToNumber(Behind(player, "TimeMinute=", ' ')))
               : std::nullopt;
}

}  // namespace LocalWorld
