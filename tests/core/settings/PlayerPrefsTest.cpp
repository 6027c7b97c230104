/*
 * Values are stored and read back through the preferences and through named save files, with the
 * stress on what comes back for missing, unfitting or deleted ones.
 */
#include <gtest/gtest.h>

#include "core/settings/MyPlayerPrefs.h"
#include "tests/core/TestFolder.h"

TEST(MyPlayerPrefs, LongNumbersKeepAllDigits) {
    const TestFolder device;
    // A double can't hold 2^60 + 1 exactly, so a detour through one would lose the last digit.
    const std::int64_t large = (std::int64_t{1} << 60) + 1;
    MyPlayerPrefs::SetLong("long", large);
    EXPECT_EQ(MyPlayerPrefs::GetLong("long"), large);
    EXPECT_EQ(MyPlayerPrefs::GetLong("missing", 7), 7);
    MyPlayerPrefs::SetString("long", "abc");
    // The fallback is for missing keys only; a text that is no number gives 0.
    EXPECT_EQ(MyPlayerPrefs::GetLong("long", 7), 0);
    EXPECT_EQ(MyPlayerPrefs::GetString("missing"), "");
}

TEST(MySaveFile, EachFileHasItsValues) {
    const TestFolder device;
    MySaveFile::DeleteAll();
    MySaveFile::Set("volume", 0.5f, "sound/main");
    MySaveFile::Set("volume", 3);
    MySaveFile::SaveToFile("name", std::string("海"));
    EXPECT_EQ(MySaveFile::Get("volume", 1.0f, "sound/main"), 0.5f);
    EXPECT_EQ(MySaveFile::Get<int>("volume"), 3);
    EXPECT_EQ(MySaveFile::LoadFromFile<std::string>("name"), "海");
    EXPECT_FALSE(MySaveFile::HasKey("volume", "name"));
    MySaveFile::DeleteAll();
    EXPECT_FALSE(MySaveFile::HasFile("sound/main"));
    // DeleteAll removes the named files but leaves values set without a file name.
    EXPECT_EQ(MySaveFile::Get<int>("volume"), 3);
    MySaveFile::DeleteFile("");
    EXPECT_EQ(MySaveFile::Get("volume", 9), 9);
    // A name that leads out of the folder is refused.
    EXPECT_THROW(MySaveFile::Set("x", 1, "../x"), std::invalid_argument);
}
