/*
 * Checks the small command language inside game texts, such as "</item_name$5>". TextAnalysis
 * splits a text into pieces, hands the commands to a handler and puts its replies in their place;
 * UITextAnalysis is tested as the layer that fills in names, strings, quest goals and times from
 * master data. The tests go from splitting and argument parsing to whole texts, then to single
 * commands, the weather countdown and the cutting of long texts.
 */
#include "core/GameTime.h"
#include "masterdata/TextAnalysis.h"
#include "models/UITextAnalysis.h"
#include "tests/core/ServerClock.h"
#include "tests/masterdata/MasterDataTest.h"

TEST(TextAnalysis, HandsCommandsOver) {
    struct Case {
        const char *text, *result, *handed;
    };
    // Brackets vanish whether or not they match, and only a piece that starts with "/" is a
    // command. That holds outside brackets too, as "/rest" shows, and an unclosed command runs to
    // the end of the text. A nested command isn't handed over by itself: it arrives inside the
    // outer one with "?" for its "$", so that it doesn't split the outer arguments.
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
        // Records each piece it is given and answers "!", so the result shows where a command
        // stood and the record shows what it was.
        const auto handler = [&](std::string_view piece, const TextAnalysis::OptionalArgs*) {
            handed += std::string(piece) + " ";
            return "!";
        };
        EXPECT_EQ(TextAnalysis::Analysis(c.text, nullptr, handler), c.result) << c.text;
        EXPECT_EQ(handed, c.handed) << c.text;
    }
}

TEST(TextAnalysis, ReadsArguments) {
    EXPECT_EQ(TextAnalysis::ParseArgs_ulong("/item$12$x", 0), 12u);
    // No "$" means no arguments at all, while a "$" with nothing after it means one that is empty.
    // An empty one makes ParseArgs_int return the default, here 7.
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
    // Both point to quest 7, whose goal is 3 of item 5. The second member decides whether the
    // target's name comes in colour.
    const TextAnalysis::OptionalArgs quest{7, false}, drama{7, true};
    struct Case {
        const char *text, *result;
        const TextAnalysis::OptionalArgs* args = nullptr;
    };
    // In a string {0} is its own key and {1} the first argument, so HI gives "Hi HI" and X with 5
    // gives "x5"; a number without an argument stays as it is. Commands within arguments and
    // within the found string are expanded too. LOOP names itself and stops after eight rounds,
    // which keeps such a text from running forever. A missing row or quest gives an empty text,
    // but an unknown command comes back without its brackets.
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

TEST(UITextAnalysis, NamesWhatIsAskedFor) {
    const MasterData data(R"({
        "FieldNpcTable": {"1": {"name": "npc"}}, "MobTable": {"2": {"name": "mob"}},
        "CharacterTable": {"3": {"name": "character"}}, "TowerTable": [{"code": 4, "name": "tower"}],
        "PassiveSkillTable": {"5": [{"code": 5, "name": "skill"}]}, "WorldAreaTable": {"6": {"name": "area"}},
        "StringTable": {"DIC_SPECIES_TYPE_2": "Elf ", "DIC_CMN_AVATAR": "avatar",
                        "DIC_PRESENT_BOX_GUILD_CHALLENGE_REWARD_FORMAT": "{0}: {1}"},
        "PartialData": {"EnigmaOrderTable": [{"code": 7, "title": "order in </area_name$6>"}],
                        "FishAchievementTable": {"8": {"name": "fish"}},
                        "WorldChallengeTable": {"9": {"name": "challenge"}}},
        "PartialDataKVB": {"KVBAchievementTable": [{"code": 10, "name": "achievement"}]}})",
                          R"({"subscriptionTable": {"11": {"shopItem": {"name": "subscription"}}},
                              "GuildChallengeScheduleTable": {"12": {"eventTitle": "guild"}}})");
    // A name may be put together: "Elf " and "avatar" for species 2, or "{0}: {1}" for the guild
    // reward, which stays empty without its second argument. An order's title is itself expanded,
    // so area 6 turns up in it. A missing row or an argument that is no number gives an empty
    // name.
    const std::pair<const char*, const char*> cases[] = {
        {"/npc_name$1", "npc"},
        {"/mob_name$2", "mob"},
        {"/character_name$3", "character"},
        {"/tower_name$4", "tower"},
        {"/passive_skill_name$5", "skill"},
        {"/enigma_order$7", "order in area"},
        {"/fish_achievement$8", "fish"},
        {"/worldchallenge_name$9", "challenge"},
        {"/achievement_name$10", "achievement"},
        {"/subscription$11", "subscription"},
        {"/guildchallenge_reward$12$first step", "guild: first step"},
        {"/avatar_name$2", "Elf avatar"},
        {"/avatar_name$3", ""},
        {"/avatar", "/avatar"},
        {"/tower_name$x", ""},
        {"/guildchallenge_reward$12", ""},
        {"/instance_dungeon_name", "--"},
    };
    for (const auto& [command, name] : cases)
        EXPECT_EQ(UITextAnalysis::Analysis("<" + std::string(command) + ">"), name) << command;
}

TEST(UITextAnalysis, CountsDownToTheWeather) {
    const MasterData data(R"({"StringTable": {"IN": "{0} h {1} min", "NOW": "now", "NEVER": "never"},
        "PartialData": {"SpecialWeatherTable": {
            "1": {"dramaGroupId": 4, "startTime": "2020-01-03 02:30", "endTime": "2020-01-03 04:00"},
            "2": {"dramaGroupId": 4, "startTime": "2020-02-01", "endTime": "2020-02-02"}}}})");
    // The arguments are the group, the strings for before, during and after the weather, and the
    // format of the time left.
    const char* const text = "</special_weather_last_time$4$IN$NOW$NEVER$h:M>";
    const auto at = [&](DateTime japan) {
        // The table's times are Japanese, so the moment is converted before the clock is set to
        // it; the clock holds for this one analysis.
        const ServerClock clock(
            static_cast<std::uint64_t>(Norwend::UnixTime::ConvertJapanTime(japan).ToUnixMilliseconds()));
        return UITextAnalysis::Analysis(text);
    };
    // From midnight on January 2 to 02:30 on January 3 it is 26 hours and 30 minutes. The full day
    // is dropped, which leaves 2 hours, and the minutes show one more than the 30.
    EXPECT_EQ(at(DateTime::Of(2020, 1, 2)), "2 h 31 min");
    EXPECT_EQ(at(DateTime::Of(2020, 1, 3, 3)), "now");
    // Both rows of the group are over by March, so there is nothing left to count down to.
    EXPECT_EQ(at(DateTime::Of(2020, 3, 1)), "never");
}

TEST(UITextAnalysis, CutsLongTexts) {
    // The ellipsis counts towards the limit: three letters and "…" make four. A text of exactly
    // four stays whole, and 0 means no limit.
    EXPECT_EQ(UITextAnalysis::LengthLimit("abcdef", 4), "abc…");
    EXPECT_EQ(UITextAnalysis::LengthLimit("abcd", 4), "abcd");
    EXPECT_EQ(UITextAnalysis::LengthLimit("abcdef", 0), "abcdef");
}
