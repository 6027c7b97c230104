/*
 * Checks how commands such as </name$argument> are found in a text and replaced. TextAnalysis cuts
 * the text up and hands each command to a handler, its arguments still attached; UITextAnalysis
 * supplies answers from the game's tables, the quest passed along and the server's clock. The
 * tests go from cutting and reading arguments to full expansion, the weather countdown and
 * shortening.
 */
#include "ServerClock.h"
#include "core/TextAnalysis.h"
#include "core/UITextAnalysis.h"
#include "tests/masterdata/MasterDataTest.h"

TEST(TextAnalysis, HandsCommandsOver) {
    struct Case {
        const char *text, *result, *handed;
    };
    // Stray brackets vanish, and "<p$q>" stays plain text for want of a slash. A command inside
    // another is handed over as part of it, its $ turned into ? so that the outer arguments aren't
    // split there. A missing end bracket is forgiven, and "/rest" counts as a command because its
    // piece starts with a slash.
    const Case cases[] = {
        {"", "", ""},
        {"a$b", "a$b", ""},
        {"a>b<c", "abc", ""},
        {"<p$q>", "p$q", ""},
        {"x</item_name$5>y", "x!y", "/item_name$5 "},
        {"</str$KEY$</item_name$5>>", "!", "/str$KEY$/item_name?5 "},
        {"abc</user_name", "abc!", "/user_name "},
        {"</q_area_name>/rest", "!!", "/q_area_name /rest "},
    };
    for (const Case& c : cases) {
        std::string handed;
        const auto handler = [&](std::string_view piece, const TextAnalysis::OptionalArgs*) {
            handed += std::string(piece) + " ";
            return "!";
        };
        EXPECT_EQ(TextAnalysis::Analysis(c.text, nullptr, handler), c.result) << c.text;
        EXPECT_EQ(handed, c.handed) << c.text;
    }
}

TEST(TextAnalysis, ReadsArguments) {
    // The number is read from the first argument alone; "$x" after it does no harm.
    EXPECT_EQ(TextAnalysis::ParseArgs_ulong("/item$12$x", 0), 12u);
    // No $ means no argument, while a $ with nothing behind it is an empty one, for which the
    // parsers return their default.
    EXPECT_EQ(TextAnalysis::GetArgs("/item"), std::nullopt);
    EXPECT_EQ(TextAnalysis::GetArgs("/item$"), "");
    EXPECT_EQ(TextAnalysis::ParseArgs_int("/item$", 7), 7);
    EXPECT_EQ(TextAnalysis::ParseArgs_uint("/npc_name$-3", 0), 0u);
    EXPECT_EQ(TextAnalysis::ParseArgs_uint_nullable("/x$4", std::nullopt), 4u);
    EXPECT_EQ(TextAnalysis::StringToAnalysisItemName_AddSpace("Sword"), " [c][00AB00]Sword[-][/c] ");
}

TEST(UITextAnalysis, ExpandsWhatTheWorldKnows) {
    const MasterData data(R"({
        "WorldAreaTable": {"12": {"name": "Old Port"}},
        "QuestTable": {"7": {"areaCode": 12, "clearType": 2, "clearParam1": 5, "clearParam2": 3}},
        "StackedItemTable": {"5": {"id": 5, "name": "Ore"}},
        "CharacterTable": {"3": {"name": "Mia", "baseCharacterCode": 3}},
        "StringTable": {"DIC_CMN_ANIMA_SUFFIX": "'s anima", "HI": "Hi {0}", "X": "x{1}", "MISSING": "x{2}", "LOOP": "a</str$LOOP>",
                        "NESTED": "[{1}] </area_name$12>"}})");
    // Both point at quest 7; the flag decides whether the target's name comes plain or in colour.
    const TextAnalysis::OptionalArgs quest{7, false}, drama{7, true};
    struct Case {
        const char *text, *result;
        const TextAnalysis::OptionalArgs* args = nullptr;
    };
    // In the strings {0} is the key itself and {1} the first argument after it; a placeholder
    // without an argument stays as it is. Results are expanded again, but a string that names
    // itself stops after eight rounds. For quest 7 the target is item 5, Ore, and the number is
    // clearParam2, 3. An unknown command loses its brackets only, and one that lacks its data
    // becomes empty.
    const Case cases[] = {
        {"Go to </area_name$12>.", "Go to Old Port."},
        {"Go to </area_name$13>.", "Go to ."},
        {"</foo$5>", "/foo$5"},
        {"</item_name$62000000003>", " [c][00AB00]Mia's anima[-][/c] "},
        {"</q_target_num> of </q_target_name>", "3 of Ore", &quest},
        {"</q_target_name>", " [c][00AB00]Ore[-][/c] ", &drama},
        {"</q_target_num>", ""},
        {"</str$HI>", "Hi HI"},
        {"</str$X$5>", "x5"},
        {"</str$MISSING$5>", "x{2}"},
        {"</str$NOTHING>", ""},
        {"</str$X$</area_name$12>>", "xOld Port"},
        {"</str$NESTED$1>", "[1] Old Port"},
        {"</str$LOOP>", "aaaaaaaa"},
        {"</special_weather_last_time$1$2$3$4>", ""},
        {"</worldchallenge_name$1$2>", ""},
    };
    for (const Case& c : cases)
        EXPECT_EQ(UITextAnalysis::Analysis(c.text, c.args), c.result) << c.text;
}

TEST(UITextAnalysis, CountsDownToTheWeather) {
    const MasterData data(R"({"StringTable": {"IN": "{0} h {1} min", "NOW": "now", "NEVER": "never"},
        "PartialData": {"SpecialWeatherTable": {
            "1": {"dramaGroupId": 4, "startTime": "2020-01-03 02:30", "endTime": "2020-01-03 04:00"},
            "2": {"dramaGroupId": 4, "startTime": "2020-02-01", "endTime": "2020-02-02"}}}})");
    const char* const text = "</special_weather_last_time$4$IN$NOW$NEVER$h:M>";
    const auto at = [&](DateTime local) {
        // The table's times are local, so the local moment is turned into UTC for the server's
        // clock.
        const ServerClock clock(static_cast<std::uint64_t>(WallClock::ToUtc(local).ToUnixMilliseconds()));
        return UITextAnalysis::Analysis(text);
    };
    // From midnight to 02:30 the next day are 26 hours and 30 minutes. The hours leave out the
    // full day, and the minutes show one more than 30.
    EXPECT_EQ(at(DateTime::Of(2020, 1, 2)), "2 h 31 min");
    EXPECT_EQ(at(DateTime::Of(2020, 1, 3, 3)), "now");
    EXPECT_EQ(at(DateTime::Of(2020, 3, 1)), "never");
}

TEST(UITextAnalysis, CutsLongTexts) {
    // The ellipsis counts towards the limit: three letters and the sign make four. A limit of 0
    // means none.
    EXPECT_EQ(UITextAnalysis::LengthLimit("abcdef", 4), "abc…");
    EXPECT_EQ(UITextAnalysis::LengthLimit("abcd", 4), "abcd");
    EXPECT_EQ(UITextAnalysis::LengthLimit("abcdef", 0), "abcdef");
}
