/*
 * Holds the compiled sample world against itself: its bytes must survive reading and writing, in
 * binary and as text, and the codes in one table must lead to rows in another. Tests that look
 * rows up first build a MasterData, because Tables() and the lookup helpers need a loaded world,
 * and that object must live as long as the rows are used. The TableCompiler tests at the end
 * compile folders on their own and never load the result, so the sample world can serve as the
 * comparison.
 */
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <set>
#include <utility>

#include "MasterDataTest.h"
#include "core/constants/UserFlagKey.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleWaveTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EquipProductData.h"
#include "masterdata/ItemData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/QuestData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/SkillData.h"
#include "masterdata/StackItem.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/WireWriter.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Cooking.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Shops.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/enum_dictionary_category.h"

using namespace Norwend::Zoz;

TEST(SampleTables, ComeBackByteForByte) {
    using namespace NorwendData;
    const auto& files = MasterData::SampleFiles();
    // The bytes are parsed into a root object and written again. Equality down to the byte means
    // that the reader drops no field and that the writer keeps the compiler's order.
    for (const auto& [type, bytes] :
         {std::pair(&NorwendDatabaseType, &files.norwendData), {&NorwendDatabase2Type, &files.norwendData2}})
        EXPECT_TRUE(WriteFile(*type, ReadFile(*type, *bytes)->root) == *bytes) << type->name;
    const MasterData data(kSampleWorld);
    EXPECT_EQ(StringTableHelper::Get("DIC_CAMPAIGN_TIME_LIMIT_OVER"), "Ended");
}

// Windows, models and routines hold rows while somebody logs in anew.
TEST(SampleTables, KeepTheirRowsAtANewLogin) {
    const MasterData data(kSampleWorld);
    const auto& tables = DatabaseAsset::GetInstance();
    // The first row will do, whatever its code is. Both names are used after the tables have been
    // replaced, which is the point of the test.
    const auto& [code, row] = *tables.Database->QuestTable.begin();
    // A second load of the same files while the first is in use, as at a new login: looking up the
    // code must give the row that is already held.
    const MasterData again(kSampleWorld);
    EXPECT_EQ(tables.Database->QuestTable.Find(code), row);
    // Now the world has no quests at all. The lookup fails, yet the old row must stay readable, so
    // replacing tables may not free rows that were handed out.
    const MasterData others("{}");
    EXPECT_FALSE(tables.Database->QuestTable.Find(code));
    EXPECT_EQ(row->code, static_cast<std::uint32_t>(code));
}

TEST(SampleTables, ComeBackFromText) {
    using namespace NorwendData;
    const auto& files = MasterData::SampleFiles();
    for (const auto& [type, bytes] :
         {std::pair(&NorwendDatabaseType, &files.norwendData), {&NorwendDatabase2Type, &files.norwendData2}}) {
        // What ReadFile returns lives until the end of this statement, which is long enough, since
        // the text is a string of its own.
        const std::string text = WriteText(*type, ReadFile(*type, *bytes)->root);
        // The way is bytes, objects, text, objects, bytes. Anything that the text form left out or
        // reordered would show as a difference here.
        EXPECT_TRUE(WriteFile(*type, ReadTextTables(*type, text)->root) == *bytes) << type->name;
    }
}

TEST(SampleTables, TellWhereFlagsAreKept) {
    using Norwend::Models::UserFlagKey;
    const MasterData data(kSampleWorld);
    // A key added to UserFlagKey needs its row in the sample GameSettings too, unless it ends in
    // "_".
    for (const std::string_view key : UserFlagKey::names)  // some only begin others
        EXPECT_TRUE(key.ends_with('_') || Tables().GameSettings.Contains(key)) << key;
}

// Whatever a row names is there.
TEST(SampleTables, AreConsistent) {
    const MasterData data(kSampleWorld);
    // Code 0 stands for "nothing" and passes. Any other code must be an item or a lottery, since
    // both can be given, sold or won.
    const auto item = [](std::uint64_t code) {
        return !code || ItemTableHelper::ExistItemData(code) || LotteryTableHelper::GetLotteryData(code);
    };
    // Unlike the check for items, this one doesn't let 0 pass by itself, so a caller with an
    // optional skill has to test for 0 first, as is done for evolutionCode below.
    const auto skill = [](std::uint64_t code) { return static_cast<bool>(SkillTableHelper::GetSkillData(code)); };
    for (const auto& character : AllRows(Tables().CharacterTable)) {
        EXPECT_TRUE(character->personData && character->personData->icon) << character->code;
        EXPECT_TRUE(skill(character->skill->defaultSkillCode)) << character->code;
        for (const std::uint64_t code : character->skill->activeSkillCodeList)
            EXPECT_TRUE(skill(code) && code != character->skill->defaultSkillCode) << character->code;
        EXPECT_FALSE(character->skill->activeSkillCodeList.empty()) << character->code;
        EXPECT_TRUE(item(character->defaultSlot1EquipItem) && item(character->defaultSlot2EquipItem))
            << character->code;
        // The experience table must reach up to the character's highest level; a shorter one would
        // leave the last levels without a row.
        EXPECT_TRUE(CharacterExpTableHelper::GetCharacterLevelParamByLevel(
            character->expCode, static_cast<std::uint32_t>(character->maxLevel)))
            << character->code;
        // A character without limit breaks has no step 0, which is fine. Where there is one, its
        // maxLevel must equal the character's own, as both state the limit before the first break.
        const auto step = LimitBreakTableHelper::GetLimitBreakData(character->limitBreakTableCode, 0);
        EXPECT_TRUE(!step || static_cast<int>(step->maxLevel) == character->maxLevel) << character->code;
        EXPECT_TRUE(!character->evolution || item(character->evolution->characterCode)) << character->code;
    }
    for (const auto& entry : Tables().LibraryTable) {
        using Category = Norwend::Network::mission_protocol::enum_dictionary_category;
        // Entries of these three categories need no row in IntroductionTable; all others do, and
        // heroes need cooking preferences besides.
        const bool isThing = entry.category == Category::equip || entry.category == Category::material ||
                             entry.category == Category::card;
        EXPECT_TRUE(isThing || Tables().IntroductionTable.Find(entry.code)) << "nothing is told of " << entry.code;
        EXPECT_TRUE(entry.category != Category::hero || CookingTableHelper::GetCookingPreferencesData(entry.code))
            << "nobody cooks for " << entry.code;
    }
    for (const auto& row : AllRows(Tables().SkillTable))
        EXPECT_TRUE(!row->evolutionCode || skill(row->evolutionCode)) << row->code;
    for (const auto& offer : AllRows(Tables().ShopTabLineUpItemTable)) {
        EXPECT_TRUE(item(offer->itemCode) && item(offer->priceCode)) << offer->shopItemCode;
        EXPECT_TRUE(ShopTabLineUpTableHelper::GetShopTabLineUpData(offer->tabCode)) << offer->shopItemCode;
        if (const auto thing = Tables().StackedItemTable.Find(offer->itemCode))  // has the same stars everywhere
            EXPECT_EQ(offer->rarity, thing->rarity) << offer->name.Str();
    }
    for (const auto& reward : AllRows(Tables().QuestRewardTable))
        EXPECT_TRUE(item(reward->itemCode)) << reward->code;
    for (const auto& prize : AllRows(Tables().LotteryItemTable))
        EXPECT_TRUE(item(prize->itemCode)) << prize->itemCode;
    for (const auto& point : WarpPointTableHelper::GetAll())
        EXPECT_TRUE(BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(point->worldAreaCode, point->areaBlockId) &&
                    WorldAreaTableHelper::Get(point->worldAreaCode))
            << point->id;
    for (const auto& battle : AllRows(Tables().BattleTable))
        for (const std::uint64_t group : battle->waveGroups) {
            // An empty group is caught here, because the loop over its enemies would pass without
            // checking anything.
            EXPECT_FALSE(BattleWaveTableHelper::GetBattleWaveDataEnemyList(group).empty()) << battle->code;
            for (const auto& enemy : BattleWaveTableHelper::GetBattleWaveDataEnemyList(group))
                EXPECT_TRUE(MobTableHelper::GetMobData(enemy->code)) << battle->code;
        }
}

// Whoever can be had comes with equipment of his own, and the smithy makes both kinds of it in each rarity it promises.
TEST(SampleTables, EveryHeroHasEquipment) {
    const MasterData data(kSampleWorld);
    std::set<std::uint64_t> heroes;
    for (const auto& hero : AllRows(Tables().CharacterTable)) {
        // Characters that can't be had, and monsters, need no equipment.
        if (!hero->isGetCharacter || CharacterTableHelper::IsMonster(hero))
            continue;
        const std::uint64_t own[] = {hero->defaultSlot1EquipItem, hero->defaultSlot2EquipItem};
        // Slot 0 goes with defaultSlot1EquipItem and slot 1 with defaultSlot2EquipItem. The item
        // must fit both the hero and that slot.
        for (const std::uint8_t slot : {0, 1})
            EXPECT_TRUE(ItemTableHelper::IsEquippableItem(ItemTableHelper::GetEquipment(own[slot]),
                                                          hero->baseCharacterCode, slot))
                << hero->code;
        // Several characters can share a base, so the set makes the smithy's part below run once
        // for each base.
        heroes.insert(hero->baseCharacterCode);
    }
    // Without a single hero the loop below would succeed unnoticed.
    EXPECT_FALSE(heroes.empty());
    for (const std::uint64_t hero : heroes) {
        std::set<std::pair<std::uint32_t, std::uint32_t>> made;  // by slot and rarity
        for (const auto& item : ItemTableHelper::GetCharacterProducibleItems(hero))
            made.emplace(item->equipSlot, item->rarity);
        const auto products = EquipProductTableHelper::GetEquipProductData(hero);
        EXPECT_FALSE(products.empty()) << hero;
        // If a product lists rarity 3, both {0, 3} and {1, 3} must have been collected. The chance
        // isn't looked at, so even a rarity with a chance of 0 needs its two items.
        for (const auto& product : products)
            for (const auto& [rarity, chance] : product.rarity)
                EXPECT_TRUE(made.contains({0, rarity}) && made.contains({1, rarity})) << hero << ", rarity " << rarity;
    }
}

// Whatever is told of a battle by its code holds on each ground.
TEST(SampleTables, ABattleOnAnotherGroundIsTheSame) {
    const MasterData data(kSampleWorld);
    // Here the key of a row isn't its code: the row under 100209 carries the same code as the one
    // under 1002, and only the map differs.
    const auto there = Tables().BattleTable.Find(100209), usual = Tables().BattleTable.Find(1002);
    // An ASSERT, since the lines below dereference both rows.
    ASSERT_TRUE(there && usual);
    EXPECT_EQ(there->code, usual->code);
    EXPECT_EQ(there->eventName.Str(), usual->eventName.Str());
    EXPECT_NE(there->mapCode, usual->mapCode);
}

// Another reader of the same wire format agrees, so that reader and writer can't share a mistake.
TEST(SampleTables, ProtocReadsThem) {
    // The shell returns something other than 0 when it can't find the program; the test is then
    // skipped instead of failing.
    if (std::system("protoc --version > /dev/null 2>&1") != 0)
        GTEST_SKIP() << "protoc isn't installed";
    const MasterData data(kSampleWorld);
    // The process number keeps test runs at the same time from writing to each other's file.
    const auto file = std::filesystem::temp_directory_path() / ("norwend-" + std::to_string(getpid()));
    Files::Write(file, MasterData::SampleFiles().norwendData);
    const std::string decoded = file.string() + ".txt";
    EXPECT_EQ(std::system(("protoc --decode_raw < " + file.string() + " > " + decoded).c_str()), 0);
    std::map<std::string, std::size_t> rows;  // by number of the table
    std::ifstream in(decoded);
    // In the raw output each row of a table opens with an unindented line such as "26 {", while
    // nested messages are indented. Cutting off the last two characters leaves "26", whose count
    // goes up by one.
    for (std::string line; std::getline(in, line);)
        if (line.ends_with(" {") && line[0] != ' ')
            ++rows[line.substr(0, line.size() - 2)];
    std::filesystem::remove(file);
    std::filesystem::remove(decoded);
    // A table missing from the output counts 0 rows here, so the comparison fails unless the
    // loaded table is empty too.
    EXPECT_EQ(rows["1"], Tables().CharacterTable.size());
    EXPECT_EQ(rows["26"], Tables().ItemTable.size());
    EXPECT_EQ(rows["27"], Tables().StackedItemTable.size());
}

TEST(TableCompiler, ASecondSetAddsRowsAndChangesThem) {
    const MasterData data(kSampleWorld);
    const auto content = AppFolders::Content();
    const auto both = NorwendData::CompileTables(content / "masterdata", content / "otherrows");
    const auto file = NorwendData::ReadFile(NorwendData::NorwendDatabaseType, both.norwendData);
    // Root() has no type of its own, so the cast must match the NorwendDatabaseType given to
    // ReadFile. The tables belong to file, which has to outlive them.
    const auto& tables = *static_cast<const NorwendData::NorwendDatabase*>(file->Root());
    const auto& market = *tables.WorldAreaTable.Find(112);
    EXPECT_EQ(market.name, "River Market");
    EXPECT_EQ(market.dungeonType, 4u);
    // Row 112 is in both sets. The second one turns its dungeonType from 0 into 4, while the
    // loaded world still has 0 because the new result was never loaded.
    EXPECT_EQ(Tables().WorldAreaTable.Find(112)->dungeonType, 0u);
    const auto rewards = [](const auto& all) { return all.PartialData->InstanceDungeonRewardTable.size(); };
    EXPECT_GT(rewards(tables), rewards(Tables()));
}

TEST(TableCompiler, NamesTheFileOfAMistake) {
    const auto folder = std::filesystem::temp_directory_path() / ("norwend-tables-" + std::to_string(getpid()));
    // Gives the message of a FileError, or an empty string if the folder compiles. Any other
    // exception passes through and fails the test.
    const auto why = [&] {
        try {
            NorwendData::CompileTables(folder);
            return std::string();
        } catch (const NorwendData::FileError& error) {
            return std::string(error.what());
        }
    };
    // This file stays valid and in place throughout: monster 1 refers to person 5, who is there.
    // Each step below overwrites b.json, so there is just one mistake at a time.
    Files::Write(folder / "a.json", R"({"PersonTable": {"5": {"height": 2.0}}, "MobTable": {"1": {"personCode": 5}}})");
    EXPECT_EQ(why(), "");
    Files::Write(folder / "b.json", R"({"MobTable": {"1": {}}})");
    EXPECT_EQ(why(), (folder / "b.json: MobTable.1 stands in another file too").string());
    Files::Write(folder / "b.json", R"({"MobTable": {"2": {"nam": ""}}})");
    EXPECT_EQ(why(), (folder / "b.json: MobTable.2.nam: MobData has no such member").string());
    // A reference without a target is reported by its tables alone; the other messages begin with
    // the path of the file.
    Files::Write(folder / "b.json", R"({"MobTable": {"2": {"personCode": 6}}})");
    EXPECT_EQ(why(), "MobTable: PersonTable has no row 6");
    // "as" names another row of the same table as a model, and MobTable has only the rows 1 and 2.
    Files::Write(folder / "b.json", R"({"MobTable": {"2": {"as": 3}}})");
    EXPECT_EQ(why(), (folder / "b.json: MobTable: there is no row 3 that another one could be as").string());
    std::filesystem::remove_all(folder);
}
