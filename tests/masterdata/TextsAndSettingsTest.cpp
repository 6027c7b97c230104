/*
 * Checks the texts, settings, word filters and item codes that the program takes from the tables,
 * and what it falls back on when a table has nothing. Texts come from the loaded world, from
 * delivered defaults or from those built in, and the tests fix which of them wins. Some settings
 * are read anew at each call while others stay cached until ClearCache, so tests of settings clear
 * the cache around a change of tables. Two longer tests search the sources, layouts and sample
 * world for text keys and demand a text for each.
 */
#include <set>

#include "MasterDataTest.h"
#include "engine/InputField.h"
#include "engine/Log.h"
#include "engine/Pattern.h"
#include "engine/Scene.h"
#include "masterdata/ATTRIBUTE.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryConditionData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/QuestData.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/Views.h"
#include "protocol/ResultNames.h"
#include "protocol/enum_norwendbattle_personalscore_type.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/windows/CommonDialogTemplate.h"

using namespace Norwend::Zoz;

TEST(StringTable, TheWorldsTableReplacesTheBuiltIn) {
    EXPECT_EQ(StringTableHelper::Get("DIC_ACCESSORIES_ABILITY_SECRET_NAME"), "???");
    // With no world loaded a missing key gives an empty string, even with the second argument set.
    // With one loaded, the same call gives the "StringKey Not found" message below.
    EXPECT_EQ(StringTableHelper::Get("DIC_NOT_THERE", true), "");
    const StringDataCache cached("DIC_ACCESSORIES_ABILITY_SECRET_NAME");
    EXPECT_EQ(cached.Text(), "???");
    const MasterData data(R"({"StringTable": {"DIC_HELLO": "Hello"}})");
    EXPECT_EQ(StringTableHelper::Get("DIC_HELLO"), "Hello");
    // Once a world has a StringTable, the built-in text for this key no longer steps in.
    EXPECT_EQ(StringTableHelper::Get("DIC_ACCESSORIES_ABILITY_SECRET_NAME"), "");
    EXPECT_EQ(StringTableHelper::Get("DIC_X", true), "StringKey Not found : DIC_X");
    // The cache keeps the text it read before the world was loaded.
    EXPECT_EQ(cached.Text(), "???");
}

TEST(StringTable, WhatOnlyThisProgramSaysNeedsNoTable) {
    // Taken before a world is loaded, so that this is the built-in text to compare with.
    const std::string text = StringTableHelper::Get("DIC_FISHING_NO_WATER", true);
    EXPECT_FALSE(text.empty());
    const MasterData data(
        R"({"StringTable": {"DIC_FISHING_PLACES": "Places", "DIC_SHOP_PRODUCT_DELIVERED": "Here!"}})");
    // The loaded table lacks this key, yet the built-in text still serves, unlike the one in the
    // test above.
    EXPECT_EQ(StringTableHelper::Get("DIC_FISHING_NO_WATER", true), text);
    EXPECT_EQ(StringTableHelper::Get("DIC_SHOP_PRODUCT_DELIVERED"), "Here!") << "a world may have words of its own";
}

TEST(StringTable, DeliveredTextsStandInFrontOfTheBuiltIn) {
    // The second byte announces 127 more bytes and none follow, so reading must throw. The lookup
    // after it shows that nothing was taken over.
    EXPECT_THROW(StringTableHelper::LoadDefaultStringTable("\x0a\x7f"), NorwendData::FileError);
    EXPECT_EQ(StringTableHelper::Get("DIC_ONLY_DELIVERED"), "");
    // The lengths must fit if the text changes: 0x12 is 18 for the key, 0x02 is for "Hi", and 0x18
    // is 24 for the whole entry, 2 + 18 + 2 + 2. The literal is split after \x12 because a hex
    // escape would swallow the "D" that follows.
    StringTableHelper::LoadDefaultStringTable(
        "\x0a\x18\x0a\x12"
        "DIC_ONLY_DELIVERED"
        "\x12\x02"
        "Hi");
    EXPECT_EQ(StringTableHelper::Get("DIC_ONLY_DELIVERED"), "Hi");
    // A key that the delivered texts lack still finds its built-in one.
    EXPECT_EQ(StringTableHelper::Get("DIC_ACCESSORIES_ABILITY_SECRET_NAME"), "???");
}

TEST(StringTable, HasATextForEveryErrorOfTheServers) {
    for (const auto& [result, name] : Norwend::Network::mission_protocol::kResultNames)
        if (name.starts_with("error")) {
            const std::string text = StringTableHelper::Get(CommonDialogTemplate::TextKey(result), true);
            EXPECT_FALSE(text.starts_with("StringKey")) << text;
        }
}

// Keys in the code that end in "_", or go on with "{", are completed with a number or name; those of layouts are whole.
TEST(StringTable, HasATextForEveryKeyInTheProgram) {
    std::set<std::string_view> keys;
    for (std::size_t i = 0; i < kDefaultTextCount; ++i)
        keys.insert(kDefaultTexts[i].first);
    const auto look = [&keys](const std::filesystem::path& folder, const char* mark, const Pattern& key) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string text = file.is_regular_file() ? Files::Read(file.path()) : "";
            // Moves on by one character after each hit, whether or not the pattern matched there.
            for (std::size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + 1)) {
                const auto match = key.Match(text, at);
                if (!match)
                    continue;
                const std::string_view name = (*match)[1];
                if (name.starts_with("DIC_TOS_LICENSE_") && name.ends_with("_TEXT"))
                    continue;  // these name files on the content server
                // In sorted order the first key not below a start such as "DIC_A_" is one that
                // begins with it, if there is any. One search thus serves both whole keys and
                // starts.
                const auto found = keys.lower_bound(name);
                const bool isStart = name.ends_with('_') || (*match)[2] == "{";
                EXPECT_TRUE(found != keys.end() && (isStart ? found->starts_with(name) : *found == name))
                    << file.path() << ": schema/default-texts.txt has no text for " << name;
            }
        }
    };
    // The second group catches the character after the name: a quote closes a whole key, while "{"
    // means that a number or name is filled in.
    look(AppFolders::Content().parent_path() / "src", "\"DIC_", Pattern("\"(DIC_[A-Za-z0-9_]+)([\"{])"));
    // Layouts have no such ending. The empty second group is there because the search reads group
    // 2 of every match.
    look(AppFolders::Content() / "UI", "$DIC_", Pattern("\\$(DIC_[A-Za-z0-9_]+)()"));
}

// The numbers that the sample world puts behind such a start.
TEST(StringTable, HasATextForEveryNumberInAKey) {
    using namespace Norwend::Network::mission_protocol;
    const MasterData data(kSampleWorld);
    std::set<std::string> missing;
    // Collects missing keys instead of failing at the first one, so that the comparison at the end
    // shows all of them, each once. The cast lets enums and numbers alike be appended as digits.
    const auto ask = [&missing](const char* start, auto number) {
        const std::string key = start + std::to_string(static_cast<std::uint64_t>(number));
        // The second argument is left out on purpose: with it a missing key would give a message,
        // which isn't empty, and would pass for a text.
        if (StringTableHelper::Get(key).empty())
            missing.insert(key);
    };
    const auto& tables = Tables();
    for (const auto& [code, facility] : tables.NorwendFacilityTable)
        if (facility->effectType == enum_norwendfacility_effect_type::world_map)
            ask("DIC_NORWEND_FACILITY_WARP_LV_", facility->level);
    for (const auto& [code, character] : tables.CharacterTable) {
        ask("DIC_SPECIES_TYPE_", character->species);
        ask("DIC_CHARACTER_FILTER_RARITY_NO_", character->rarity);
    }
    for (const auto& [code, quest] : tables.QuestTable) {
        ask("DIC_QUEST_CATEGORY_", quest->category);
        ask("DIC_NORWEND_FACILITY_SELECT_TALK_CELL_ORDER_INFO_", quest->category);
    }
    for (const auto& [level, row] : tables.NorwendLevelTable)
        ask("DIC_GUILD_ITEM_ORDER_UPDATE_UNLOCK_LEVEL_", row->guildRequestUnlockLevel);
    for (const auto& [code, items] : tables.LotteryItemTable)
        for (const auto& item : items)
            ask("DIC_LOTTERY_CONFIRM_LIST_TOKEN_", DataUtility::ToCodeToken(item.itemCode));
    for (const auto& [code, conditions] : tables.CharacterStoryConditionTable)
        for (const auto& condition : conditions) {
            ask("DIC_STORY_CONDITION_TYPE_TITLE_", condition.conditionType);
            ask("DIC_STORY_CONDITION_TYPE_DESCRIPTION_", condition.conditionType);
        }
    for (const auto& [code, dungeon] : tables.PartialData->InstanceDungeonTable)
        ask("DIC_INSTANCE_DUNGEON_DIFFICULTY_", dungeon->difficulty);
    // Teams count from 1 and the highest one is included; the scores below start at 0 and stop
    // before end.
    for (std::uint32_t team = 1; team <= GameSettingsHelper::BattleFormationSettingTeamMax(); ++team)
        ask("DIC_CHARACTER_TEAM_UNLOCK_CONDITION_STR_", team);
    for (int score = 0; score < enum_norwendbattle_personalscore_type::end; ++score)
        ask("DIC_KVB_PLYAER_SCORE_TYPE_LABEL_", score);
    EXPECT_EQ(missing, std::set<std::string>());
}

TEST(GameSettings, LiveOnesFollowTheDataAndCachedOnesWait) {
    // Another test may have left cached values behind, and the defaults are wanted first.
    GameSettingsHelper::ClearCache();
    EXPECT_EQ(GameSettingsHelper::GetSpfxCacheSize(3), 150);
    EXPECT_TRUE(GameSettingsHelper::UseMobPoolManager());
    {
        const MasterData data(
            R"({"GameSettings": {"USE_MOB_POOL_MANAGER": ["0"], "EFFECT_CACHE_MAX_SIZE_3": [" 7 "]}})");
        // This size is read at each call, so the new value counts at once, and the blanks around
        // the 7 don't matter.
        EXPECT_EQ(GameSettingsHelper::GetSpfxCacheSize(3), 7);
        // Still the cached value, although the loaded table says 0; only ClearCache lets it
        // through.
        EXPECT_TRUE(GameSettingsHelper::UseMobPoolManager());
        GameSettingsHelper::ClearCache();
        EXPECT_FALSE(GameSettingsHelper::UseMobPoolManager());
    }
    // Runs after the tables are gone, so that the cached "0" doesn't reach the next test.
    GameSettingsHelper::ClearCache();
}

TEST(GameSettings, BadOnesCountAsTheirDefault) {
    const MasterData data(
        R"({"GameSettings": {"EFFECT_CACHE_MAX_SIZE_4": ["many"], "EFFECT_CACHE_TIME_1": [], "LIST": ["1|2||"],
                              "GOOD": ["1|2|3"]}})");
    // Must be there before the calls below, whose complaint it records.
    const Log::Capture log;
    EXPECT_EQ(GameSettingsHelper::GetSpfxCacheSize(4), 150);
    EXPECT_EQ(GameSettingsHelper::EffectCacheTime(1), 40u);
    EXPECT_TRUE(log.Contains("EFFECT_CACHE_MAX_SIZE_4 can't be read: 'many'"));
    // One bad part spoils the whole list: "1|2||" gives nothing at all, not 1 and 2.
    EXPECT_TRUE(GameSettings::GetList("LIST", 0, "").empty());
    EXPECT_EQ(GameSettings::GetList("GOOD", 0, ""), (std::vector<std::int32_t>{1, 2, 3}));
    EXPECT_TRUE(GameSettings::GetList("NONE", 0, "").empty());
}

TEST(GameSettings, NumberedKeysBecomeLists) {
    const MasterData data(R"({"GameSettings": {
        "RANDOM_RELEASE_CONDITION_EFFECT_TYPE_1": ["11"], "RANDOM_RELEASE_CONDITION_EFFECT_TYPE_2": ["12"], "RANDOM_RELEASE_CONDITION_EFFECT_TYPE_4": ["14"],
        "EQUIPMENT_SYNTHESIS_SPECIAL_CURRENCY_TYPE_COUNT": ["2"], "EQUIPMENT_SYNTHESIS_SPECIAL_CURRENCY_CODE_0": ["8000000001"],
        "FIELD_TAMABLE_MONSTER_WEAK_SPRITE_DICT_0": ["7", "wolf"], "FIELD_TAMABLE_MONSTER_WEAK_SPRITE_DICT_1": ["0", "any"], "FIELD_TAMABLE_MONSTER_WEAK_SPRITE_DICT_3": ["9", "bear"],
        "FIELD_MAP_ICON_SEASON_EVENT_QUEST_05": ["new", "taken"]}})");
    GameSettingsHelper::ClearCache();
    // Counting starts at 1 and ends at the first gap, so 14 under number 4 is left out because 3
    // is missing.
    EXPECT_EQ(GameSettingsHelper::RandomReleaseConditionEffectTypeList(), (std::vector<std::uint32_t>{11, 12}));
    // Here the COUNT setting decides the length. Number 1 has no code and becomes 0, which keeps
    // the places of the others.
    EXPECT_EQ(GameSettingsHelper::GetEquipmentSynthesisSpecialCurrencyArray(),
              (std::vector<std::uint64_t>{8'000'000'001, 0}));
    // Starts at 0 and again ends at the gap, so "bear" under 3 is left out. The first value is the
    // key and the second the name.
    EXPECT_EQ(GameSettingsHelper::FieldMonsterTamableSpriteWeakDict(),
              (std::map<std::uint32_t, std::string>{{0, "any"}, {7, "wolf"}}));
    const struct {
        std::uint32_t event, state;
        const char* icon;
    } cases[] = {{5, 0, "new"},   {5, 1, "taken"},   {5, 2, "bounty"},
                 {7, 0, "blank"}, {7, 1, "ordered"}, {0, 2, "ordered"}};
    // Event 5 finds its icons under the two-digit "05" for states 0 and 1 and falls back to
    // "bounty" in state 2. Event 7 has no setting and gets the general icons, and event 0 stays at
    // "ordered" even in state 2.
    for (const auto& [event, state, icon] : cases)
        EXPECT_EQ(GameSettingsHelper::GetSeasonEventQuestIconName(event, state, "blank", "ordered", "bounty"), icon)
            << event << " " << state;
}

TEST(GameSettings, DuelTournamentsIncludeTheirStartOnly) {
    GameSettingsHelper::ClearCache();
    EXPECT_FALSE(GameSettingsHelper::IsDuelTornamentOpen(DateTime::Of(2026, 1, 10)));  // none is planned
    // Drops what the call before may have cached, so that the new setting is read.
    GameSettingsHelper::ClearCache();
    const MasterData data(
        R"({"GameSettings": {"DUEL_TOURNAMENT_START_AND_END": ["2026/01/10 10:00", "2026/01/20 10:00"]}})");
    EXPECT_TRUE(GameSettingsHelper::IsDuelTornamentOpen(DateTime::Of(2026, 1, 10, 10)));
    EXPECT_FALSE(GameSettingsHelper::IsDuelTornamentOpen(DateTime::Of(2026, 1, 20, 10)));
}

TEST(StringParse, IsLenient) {
    // An empty text gives the default, but one that isn't a number gives 0.
    EXPECT_EQ(StringParseHelper::Read_uint("", 7), 7u);
    EXPECT_EQ(StringParseHelper::Read_uint("abc", 7), 0u);
    EXPECT_EQ(StringParseHelper::Read_int(" +12 "), 12);
    EXPECT_EQ(StringParseHelper::Read_float("1,000.5"), 1000.5f);
    EXPECT_EQ(StringParseHelper::Read_byte("256"), 0);
    // The two nullable readers differ for the same input: the short one gives no value, the int
    // one 0.
    EXPECT_EQ(StringParseHelper::Read_Nullableshort("abc"), std::nullopt);
    EXPECT_EQ(StringParseHelper::Read_Nullableint("abc"), 0);
    // The input holds a backslash and an "n", which become one line break.
    EXPECT_EQ(StringParseHelper::Read_Text("a\\nb"), "a\nb");
    EXPECT_EQ(StringParseHelper::Read_DateTimeExact("202601020304", "yyyyMMddHHmm"), DateTime::Of(2026, 1, 2, 3, 4));
    // Dates with an exact format are the strict exception: a wrong character throws.
    EXPECT_THROW(StringParseHelper::Read_DateTimeExact("2026x1020304", "yyyyMMddHHmm"), std::invalid_argument);
    EXPECT_EQ(StringParseHelper::Read_EnumFromString("fire", NorwendData::ATTRIBUTE::NORMAL),
              NorwendData::ATTRIBUTE::FIRE);
    const Log::Capture log;
    // 99 is no member of the enum, so the fallback is returned and a line is logged.
    EXPECT_EQ(StringParseHelper::Read_EnumFromInt("99", NorwendData::ATTRIBUTE::DARK), NorwendData::ATTRIBUTE::DARK);
    EXPECT_TRUE(log.Contains("ATTRIBUTEに99は定義されていませんでした。"));
}

TEST(ForbiddenWords, AreReplaced) {
    const MasterData data(
        R"({"NgwordTable": [{"Word": "ab", "ReplaceWord": "x"}, {"Word": "x", "ReplaceWord": "y"}, {"Word": "bad"}, {"Word": "("}],
                              "NameNgwordTable": [{"Word": "bad"}, {"Word": "Evil"}]})");
    // Words are replaced row by row, each on the result of the last: "abab" becomes "xx" and then
    // "yy". The order of the rows therefore matters.
    EXPECT_EQ(NgwordTableHelper::AnalysisNGWord("abab"), "yy");
    EXPECT_EQ(NgwordTableHelper::ReplaceNGWord("Bad BAD bad (", "***"), "*** *** *** (");
    // Case is ignored only once the text has the word exactly as listed. The line above contains
    // "bad", so all three spellings go, while "BAD" alone stays.
    EXPECT_EQ(NgwordTableHelper::ReplaceNGWord("BAD", "***"), "BAD");
    EXPECT_TRUE(NgwordTableHelper::IsNameContainNGWord("XxBadxX"));
    // Names are found in any case only if the listed word is in lower case; "Evil" is listed with
    // a capital and doesn't match even itself.
    EXPECT_FALSE(NgwordTableHelper::IsNameContainNGWord("Evil"));
    EXPECT_EQ(NgwordTableHelper::CleanName(" ア　ル\nバ😀\t"), "アルバ");
    EXPECT_EQ(NgwordTableHelper::AnalysisWebErrorWord("a;b&c%d"), "abcd");
}

TEST(ForbiddenWords, NameFieldsAreCleanedWhileThePlayerTypes) {
    Scene scene;
    auto& field = Build<InputField>(scene.Root(), "name");
    field.SetValue(" Al ba ");
    // Writes the cleaned name back into the field, without the blank in the middle too.
    NgwordTableHelper::OnUpdateNameField(field);
    EXPECT_EQ(field.Value(), "Alba");
}

TEST(ItemCodes, KeepTheirWidth) {
    // A token is the code divided by 1,000,000,000. Such codes don't fit into 32 bits, so nothing
    // on their way may be narrower than 64.
    EXPECT_EQ(DataUtility::TokenToCode(60), 60'000'000'000u);
    EXPECT_EQ(DataUtility::ToCodeToken(13'000'000'001), 13);
    // Anima codes are shorter: here the token is what is left after dividing by 10,000,000.
    EXPECT_EQ(DataUtility::AnimaCodeToToken(601'234'567), 60);
    NorwendData::StackItem item;
    item.id = 8'000'000'511;
    EXPECT_EQ(INorwendItemDataExtention::GetToken(item), 8);
    EXPECT_EQ(DataUtility::GenerateFeedId(3, 5, 0), 810'549'263u);
    EXPECT_EQ(DataUtility::SkillCodeToRank5SkillCode(123'401), 123'451u);
    const MasterData data(
        R"({"CharacterGenderTable": {"5": {"1": {"skill": {"defaultSkillCode": 11, "activeSkillCodeList": [21, 61]}},
                                                             "2": {"skill": {"defaultSkillCode": 31, "activeSkillCodeList": [41, 51, 61]}}}}})");
    // 34 isn't listed; it belongs to 31, which differs only in the last digit. As 31 is the
    // default skill under "2", the default under "1" is the answer.
    EXPECT_EQ(DataUtility::ConvertToMaleSkillCode(5, 34), 11u);
    EXPECT_EQ(DataUtility::ConvertToMaleSkillCode(5, 52), 21u);
    EXPECT_EQ(DataUtility::ConvertToMaleSkillCode(5, 62), 62u);  // a skill of both
    // There is no character 6, so the code comes back unchanged.
    EXPECT_EQ(DataUtility::ConvertToMaleSkillCode(6, 52), 52u);
}
