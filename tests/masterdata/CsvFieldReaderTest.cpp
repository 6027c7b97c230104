/*
 * Checks how rows of a CSV table are read and changed by column name. A reader first learns its
 * columns, from FindAndParseFields or ReadField, and then gets one row at a time through SetLine,
 * which the reading methods convert. The translation settings and the list of untranslated texts
 * are static in FieldReaderBase and so shared by all readers.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/AppFolders.h"
#include "masterdata/CsvFieldReader.h"

using namespace Norwend::Zoz;

TEST(CsvFieldReader, ColumnsAreFoundByName) {
    std::size_t line = 0;
    // The line starting with a single # is passed over, and the one starting with ## is the
    // header; its index, 1, comes back in line.
    auto found = CsvFieldReader::FindAndParseFields({"# notes", "##,id,name,,name", "1,2"}, line);
    ASSERT_TRUE(found);
    EXPECT_EQ(line, 1u);
    CsvFieldReader& reader = *found;
    EXPECT_EQ(reader.GetOrderedFields().size(), 5u);
    EXPECT_EQ(reader.GetNumFields(), 3u);
    // The ## column counts as 0, and of the two columns called name the first one wins.
    EXPECT_EQ(reader.GetFieldIndex("name"), 2);
    EXPECT_FALSE(reader.ContainsKey("price"));
    // The last cell holds a backslash and an n. Read_Text turns them into a line break, while Get
    // hands them out unchanged.
    reader.SetLine({"", "12", "a\\nb"});
    EXPECT_EQ(reader.Read_uint("id"), 12u);
    EXPECT_EQ(reader.Read_Text("name"), "a\nb");
    EXPECT_EQ(reader.Read_uint("price", 7), 7u);
    EXPECT_EQ(reader.Get(Pattern("^(id|name)$")), (std::vector<std::string>{"12", "a\\nb"}));
    EXPECT_EQ(reader.SafeRead<std::uint64_t>("id"), 12u);
    EXPECT_EQ(reader.SafeRead<float>("price"), 0);
    reader.SetLineData("id", 7);
    EXPECT_EQ(reader.Get("id"), "7");
    reader.SetLineData("id", true);
    reader.SetLineData(2, DateTime::FromUnix(100));
    // There is no price column, so this value goes nowhere and the row keeps its three cells.
    // Truth is stored as 1, a date as its Unix seconds.
    reader.SetLineData("price", std::string("9"));
    EXPECT_EQ(reader.GetLine(), (std::vector<std::string>{"", "1", "100"}));
    EXPECT_TRUE(reader.Read_bool("id"));
    // A row of data in front of the header ends the search without a result.
    EXPECT_FALSE(CsvFieldReader::FindAndParseFields({"1,2", "##,id"}, line));
}

TEST(CsvFieldReader, ReadsDatesAndTruth) {
    CsvFieldReader reader;
    reader.ReadField({"at", "on", "none"});
    reader.SetLine({"2020-01-31 12:30:05", "True", ""});
    DateTime date;
    EXPECT_TRUE(reader.TryRead_yyyyMMddHHmmConverted("at", date));
    EXPECT_EQ(date, DateTime::Of(2020, 1, 31, 12, 30, 5));
    // An empty cell makes the Try form answer false, while the plain form below throws for it.
    EXPECT_FALSE(reader.TryRead_yyyyMMddHHmmConverted("none", date));
    EXPECT_TRUE(reader.Read_bool("on"));
    EXPECT_THROW(reader.Read_bool("at"), std::invalid_argument);
    EXPECT_THROW(reader.Read_yyyyMMddHHmm("none"), std::invalid_argument);
}

TEST(CsvFieldReader, TranslatesAndListsWhatIsMissing) {
    const auto before = std::filesystem::current_path();
    // The text files are opened by relative names, so the test moves into a folder of its own; the
    // process id keeps parallel runs apart.
    const auto folder = std::filesystem::temp_directory_path() / ("norwend-texts-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    std::filesystem::current_path(folder);
    Files::Write("IgnoreNoExistStrings_en.txt", "剣\n");
    FieldReaderBase::NoExistStringsInitialize("en", true);
    CsvFieldReader reader;
    reader.SetFilePath("tables/items.csv");
    // A key is the column name, a comma and the source text.
    reader.SetTranslateDictionary({{"name,盾", "shield"}});
    reader.ReadField({"name"});
    // Notes between carets are cut off up to the last caret, but a cell without Japanese text
    // stays whole. 盾 is translated and 剣 is in the ignore file, so neither is listed; the dump
    // names the two others with their notes.
    const std::pair<const char*, const char*> cases[] = {
        {"^memo^弓", "弓"}, {"^a^b^弓", "弓"}, {"^memo^bow", "^memo^bow"}, {"盾", "shield"}, {"剣", "剣"}};
    for (const auto& [source, text] : cases) {
        reader.SetLine({source});
        EXPECT_EQ(reader.Get("name"), text);
    }
    FieldReaderBase::NoExistStringsDump("en");
    EXPECT_EQ(Files::Read("NoExistStringsDump_en.txt"), "tables/items.csv,^memo^弓\ntables/items.csv,^a^b^弓\n");
    // Starting again also removes the old dump, and false switches the shared listing off for
    // later tests.
    FieldReaderBase::NoExistStringsInitialize("en", false);
    EXPECT_FALSE(std::filesystem::exists("NoExistStringsDump_en.txt"));
    EXPECT_EQ(reader.fileName(), "items.csv");
    // The working directory belongs to the whole process, so it is put back before the folder
    // goes.
    std::filesystem::current_path(before);
    std::filesystem::remove_all(folder);
}
