/*
 * Settings are changed through the shared GameConfig and read back both from it and from the raw
 * preference store, which pins down keys, text formats and defaults. The display id set on
 * NorwendPlayerPrefs decides whose values are seen, so the account tests switch it back and forth
 * around the same setting objects. One test kills a writing child process to check that a save is
 * whole or absent. The rest covers the wheel factor, the recorded report and the chat settings,
 * whose limits and names come from master data built in the test.
 */
#include <sys/wait.h>

#include <csignal>
#include <fstream>
#include <thread>

#include "core/LogReport.h"
#include "core/input/MyInput.h"
#include "core/settings/ChatSettings.h"
#include "core/settings/Config.h"
#include "core/settings/ConfigRecords.h"
#include "engine/Codecs.h"
#include "engine/PointerRouter.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/chat/ChatLogModelInfo.h"
#include "protocol/enum_chattype.h"
#include "tests/WaitFor.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Zoz;

namespace {

// config refers to the object Config hands out and is no copy. folder is declared first, so it is
// there before config is fetched.
class ConfigTest : public testing::Test {
protected:
    TestFolder folder;
    GameConfig& config = Config::GetGameConfig();
};

}  // namespace

TEST_F(ConfigTest, ASettingIsWrittenWhenItChanges) {
    struct Listener : Tracked {
        std::string heard;
        void OnChange(bool value) { heard += value ? "on " : "off "; }
    } listener;
    config.GraphicsPhysics.OnChange.Add(&listener, &Listener::OnChange);
    EXPECT_TRUE(config.GraphicsPhysics.value());
    // Reading a default doesn't store it.
    EXPECT_FALSE(MyPlayerPrefs::HasKey("Config.GraphicsPhysics"));
    config.GraphicsPhysics.SetValue(false);
    // The second call changes nothing, so the listener hears "off" once.
    config.GraphicsPhysics.SetValue(false);
    // The fallback 7 tells a stored 0 from a missing key.
    EXPECT_EQ(MyPlayerPrefs::GetInt("Config.GraphicsPhysics", 7), 0);
    EXPECT_EQ(listener.heard, "off ");
    config.GraphicsPhysics.Delete();
    EXPECT_TRUE(config.GraphicsPhysics.value());

    config.NorwendFacilityCameraPosition.SetValue({1, 2, 3});
    // A vector is stored as separate numbers, each under the key with a suffix for its axis.
    EXPECT_EQ(MyPlayerPrefs::GetFloat("Config.NorwendFacilityCameraPosition_z"), 3);
    // The stored key needn't match the field's name. Changing the key would lose what players have
    // stored.
    EXPECT_EQ(config.FieldTeamNames[11].Key(), "Config.FieldDeckNames.v01.11");
}

TEST_F(ConfigTest, EachAccountHasItsOwn) {
    NorwendPlayerPrefs::SetDisplayId("A");
    config.CheckedCharacters.AddValue(12u);
    config.CheckedCharacters.AddValue(5u);
    // A set is stored in ascending order whatever the order of adding: 12 and then 5 give "5|12".
    // The account's id is the end of the key.
    EXPECT_EQ(MyPlayerPrefs::GetString("Config.CheckedCharacters_GameMainObject+WorldConnectionInfo_A"), "5|12");
    NorwendPlayerPrefs::SetDisplayId("B");
    EXPECT_TRUE(config.CheckedCharacters.value().empty());
    config.CheckedCharacters.AddValue(7u);
    NorwendPlayerPrefs::SetDisplayId("A");
    EXPECT_EQ(config.CheckedCharacters.value(), (std::set<std::uint64_t>{5, 12}));
    // An empty set removes the key instead of storing an empty text.
    config.CheckedCharacters.SetValue({});
    EXPECT_FALSE(NorwendPlayerPrefs::HasKey("Config.CheckedCharacters"));
}

// A second account logs in on the same device, in the same run: whatever kind of setting the first one has left, in the
// memory or in the store, is neither seen nor changed.
TEST_F(ConfigTest, NoAccountMeetsAnothersSettings) {
    // Plays one login: all settings must show their defaults, then each gets a value that tells
    // whose it is. They are of different kinds (numbers, a text, a set and a record), since each
    // kind could keep or store its value in its own way.
    const auto use = [&](const char* account, int number) {
        NorwendPlayerPrefs::SetDisplayId(account);
        config.InitObjectSettings();
        config.ChangeNewSaveData();
        EXPECT_EQ(config.InventoryType.value(), 4) << account;
        EXPECT_EQ(config.NextRemindTowerTime.value(), 0) << account;
        EXPECT_EQ(config.StampFavoritJson.value(), "") << account;
        EXPECT_TRUE(config.CheckedCards.value().empty()) << account;
        EXPECT_TRUE(config.DirectChatHistory.Value().Users.empty()) << account;
        config.InventoryType.SetValue(number);
        config.NextRemindTowerTime.SetValue(number);
        config.StampFavoritJson.SetValue(account);
        config.CheckedCards.AddValue(static_cast<std::uint32_t>(number));
        DirectChatSavedInfo chat;
        chat.Users.emplace_back().Name = account;
        config.DirectChatHistory.SetValue(chat);
        NorwendPlayerPrefs::SetDisplayId("");  // the title
    };
    use("A", 11);
    use("B", 12);
    // Here only the id is switched, without InitObjectSettings or ChangeNewSaveData: that alone
    // has to bring each account's values back, even those held in memory.
    for (const auto& [account, number] : {std::pair("A", 11), std::pair("B", 12)}) {
        NorwendPlayerPrefs::SetDisplayId(account);
        EXPECT_EQ(config.InventoryType.value(), number);
        EXPECT_EQ(config.NextRemindTowerTime.value(), number);
        EXPECT_EQ(config.StampFavoritJson.value(), account);
        EXPECT_EQ(config.CheckedCards.value(), std::set<std::uint32_t>{static_cast<std::uint32_t>(number)});
        EXPECT_EQ(config.DirectChatHistory.Value().Users.at(0).Name, account);
    }
}

// Again and again the program is killed while it writes, at whatever moment that may be.
TEST_F(ConfigTest, SettingsSurviveACrash) {
    const auto file = AppFolders::Data() / "settings.json";
    // The long text makes a save take longer, so that a kill is more likely to fall into it.
    const std::string filling(20'000, 'x');
    // Both numbers are the same within one save. A file mixed from two saves would show different
    // numbers, and a cut one would lack a number or part of the filling.
    const auto write = [&](int number) {
        Preferences store(file);
        store.SetInt("first", number);
        store.SetString("filling", filling);
        store.SetInt("last", number);
        store.Save();
    };
    write(0);
    int last = 0;
    for (int crash = 0; crash < 20; ++crash) {
        const pid_t program = fork();
        ASSERT_GE(program, 0);
        // The child never leaves this loop, so it can't return into the test framework and run
        // further tests. It counts on from last, which it has inherited through fork.
        if (program == 0)
            for (int number = last;;)
                write(++number);
        // Only the first round waits for a new number. In later rounds the kill may come before
        // the first save is done, and so finding the old number again is accepted there.
        if (crash == 0)  // it does write, however slow the disk is
            EXPECT_TRUE(WaitFor([&] { return Preferences(file).GetInt("first", 0) > last; }));
        // The pause grows from 20 to 153 milliseconds, so the kills hit different moments of a
        // save.
        std::this_thread::sleep_for(std::chrono::milliseconds(20 + 7 * crash));
        kill(program, SIGKILL);
        // Once this returns the child is gone, and nothing writes to the file while it is read.
        waitpid(program, nullptr, 0);
        const Preferences store(file);
        const int found = store.GetInt("first", -1);
        // A finished save must not be lost again: the number may stay or grow, but never fall.
        ASSERT_GE(found, last);
        ASSERT_EQ(store.GetInt("last", -1), found);
        ASSERT_EQ(store.GetString("filling"), filling);
        last = found;
    }
}

TEST_F(ConfigTest, WhatCantBeReadIsTheDefault) {
    // One unreadable part spoils the whole set: the result is empty and not 5 and 7.
    MyPlayerPrefs::SetString("Config.CheckedSubscriptions", "5|x|7");
    // A number stands where the record has a list.
    MyPlayerPrefs::SetString("Config.CharaJoinEffectPlayHistory.v0", R"({"JoinedAndPlayedCharaCodeList":7})");
    EXPECT_TRUE(config.CheckedSubscriptions.value().empty());
    EXPECT_TRUE(config.CharaJoinEffectPlayHistory.Value().JoinedAndPlayedCharaCodeList.empty());
    // Reading must not overwrite or delete the text it couldn't understand.
    EXPECT_EQ(MyPlayerPrefs::GetString("Config.CheckedSubscriptions"), "5|x|7");
}

TEST_F(ConfigTest, TheFirstAccountTakesOverWhatTheDeviceHad) {
    // Written under the plain key, before an account is chosen.
    MyPlayerPrefs::SetString("Config.CheckedCards", "3|4");
    NorwendPlayerPrefs::SetDisplayId("A");
    config.ChangeNewSaveData();
    EXPECT_EQ(config.CheckedCards.value(), (std::set<std::uint32_t>{3, 4}));
    EXPECT_TRUE(config.IsUseBattleNewDirectionSkill.value());
    NorwendPlayerPrefs::SetDisplayId("B");
    // The old values are handed over once. B comes second and starts with the defaults, not with a
    // copy of them.
    config.ChangeNewSaveData();
    EXPECT_TRUE(config.CheckedCards.value().empty());
}

TEST_F(ConfigTest, RecordsAreStoredAsJson) {
    CharacterLibraryReview reviews;
    reviews.reviewDataList = {{4, true}};
    config.LibraryReviewData.SetValue(reviews);
    EXPECT_EQ(MyPlayerPrefs::GetString("Config.CharacterLibraryReviewData"),
              R"({"reviewDataList":[{"reviewId":4,"isReview":true}]})");
    EXPECT_EQ(config.LibraryReviewData.Value().reviewDataList[0].reviewId, 4u);
    // A new account must not inherit the records of the one before.
    config.OnNewAccountRegistered();
    EXPECT_TRUE(config.LibraryReviewData.Value().reviewDataList.empty());

    // Unlike the sets above, an array keeps its order and its duplicates.
    Config::SetArray("x", {7, 7, 2});
    EXPECT_EQ(Config::GetULongArray("x"), (std::vector<std::uint64_t>{7, 7, 2}));
}

TEST_F(ConfigTest, TheWheelHasAFactor) {
    // Below 0 the factor stays at 1. It doesn't grow evenly: from 0 to 25 it gains 1.5, from 25 to
    // 50 another 1.5, from 50 to 75 already 4. The case 50 stands last because the factors are
    // static and outlive the test; it leaves them at 4 and 1.
    const std::pair<int, float> cases[] = {{-10, 1}, {0, 1}, {25, 2.5f}, {75, 8}, {200, 12}, {50, 4}};
    for (const auto& [speed, factor] : cases) {
        config.PcMouseWheelSpeed.SetValue(speed);
        EXPECT_EQ(MyInput::MouseScrollWheelScaleFactor, factor) << speed;
        EXPECT_EQ(PointerRouter::wheelSpeed, factor / 4) << speed;
    }
}

TEST_F(ConfigTest, AReportIsWrittenWhileItIsRecorded) {
    const auto file = AppFolders::Data() / "report.log";
    // An entry needs both a usable key and recording switched on. The first message lacks both and
    // the second lacks the key, so not even the file appears.
    LogReport::Provision("", "");
    LogReport::Info("too early");
    config.SetShouldRecordReport(true);
    LogReport::Info("no key");
    EXPECT_FALSE(std::filesystem::exists(file));
    LogReport::Provision(Codecs::Base64Encode(std::string(32, 'k')), Codecs::Base64Encode(std::string(16, 'i')));
    LogReport::Info("C2L_request_login");
    std::string line;
    // An encoded entry fills one line of the file, although the decoded text ends with a line
    // break of its own.
    std::getline(std::ifstream(file), line);
    const std::string entry = LogReport::Decode(line);
    EXPECT_TRUE(entry.starts_with("[Time:") && entry.ends_with("]C2L_request_login\n")) << entry;
    // Switching recording off and on again starts afresh and drops the old file.
    config.SetShouldRecordReport(false);
    config.SetShouldRecordReport(true);
    EXPECT_FALSE(std::filesystem::exists(file));
    // Five bytes are no usable key. The message itself is left out, and the line that stands in
    // for it can be read without Decode.
    LogReport::Provision(Codecs::Base64Encode("short"), "");
    LogReport::Info("lost");
    std::getline(std::ifstream(file), line);
    EXPECT_TRUE(line.starts_with("[Time:") && !line.ends_with("lost")) << line;  // tells that something is missing
    // The key is static, so it is taken away again for the tests that follow.
    LogReport::Provision("", "");
}

// ---- Chat

TEST_F(ConfigTest, TabsAreAsTheWorldHasThem) {
    // Categories are numbered from 1 here but from 0 in the list: what ends in _2 belongs to
    // Categories[1], which is also the one GetCategory finds for GUILD.
    const MasterData data(R"({"GameSettings": {"CHAT_CATEGORY_COUNT": ["3"], "CHAT_CATEGORY_ACTIVE_FIXED": ["1"],
        "CHAT_CATEGORY_ACTIVE": ["1|2"], "CHAT_CATEGORY_NAME_2": ["Guild"], "CHAT_CATEGORY_FILTER_DEFAULT_2": ["7|1"],
        "CHAT_SHORTCUT_MAX_COUNT": ["2"], "CHAT_SHORTCUT_INITIAL_COUNT": ["1"],
        "CHAT_INITIAL_SHORTCUT_MESSAGE_1": ["Hello"]}})");
    ChatSetting setting = config.ChatSetting.Value();
    ASSERT_EQ(setting.Categories.size(), 3u);
    EXPECT_TRUE(setting.Categories[0].ActiveFixed && setting.Categories[1].Active &&
                !setting.Categories[1].ActiveFixed);
    EXPECT_FALSE(setting.Categories[2].Active);
    // GetCategory points into this local setting. The stored one changes only with SetValue.
    setting.GetCategory(ChatSettingCategoryType::GUILD)->ChatTypes = {7};
    setting.ChatWindowPosition = {1.5f, 2};
    config.ChatSetting.SetValue(setting);
    setting = config.ChatSetting.Value();
    // The world's defaults and the player's choice are kept apart: choosing only 7 leaves the
    // initial 7 and 1 as they were.
    EXPECT_EQ(setting.Categories[1].InitChatTypes, (std::vector<std::int32_t>{7, 1}));
    EXPECT_EQ(setting.Categories[1].ChatTypes, std::vector<std::int32_t>{7});
    EXPECT_EQ(setting.ChatWindowPosition, (Vector2{1.5f, 2}));
    config.InitObjectSettings();
    const auto words = config.ChatShortcutWordSetting.Value().ShortcutWords;
    // The maximum of 2 decides how many words there are, the initial count of 1 how many of them
    // are active.
    ASSERT_EQ(words.size(), 2u);
    EXPECT_EQ(words[0].Message, "Hello");
    EXPECT_FALSE(words[1].Active);
}

TEST(ChatConfirmation, TabsShareTheirMarks) {
    using enum ChatSettingCategoryType;
    ChatConfirmationSetting marks;
    const DateTime day = DateTime::Of(2020, 5, 1);
    // WORLD and GUILD share one mark for type 6, so the second call moves its date on by a day
    // instead of adding an entry.
    marks.ConfirmLog(6, day, WORLD);
    marks.ConfirmLog(6, day.AddDays(1), GUILD);
    EXPECT_EQ(marks.ChatConfirmInfos.size(), 1u);
    EXPECT_EQ(marks.GetLastConfirmDateTime(6, WORLD), day.AddDays(1));
    // PARTY and PARTY_RECRUITMENT each keep their own mark for type 8, which makes 1 + 2 = 3
    // entries.
    marks.ConfirmLog(8, day, PARTY);
    marks.ConfirmLog(8, day, PARTY_RECRUITMENT);
    EXPECT_EQ(marks.ChatConfirmInfos.size(), 3u);
    EXPECT_EQ(marks.GetLastConfirmDateTime(7, WORLD), std::nullopt);
}

TEST(DirectChat, KeepsTheLatestPartnersAndLines) {
    // Settings read earlier may still be cached. Without clearing, the limits of 2 below might not
    // be seen; the call at the end keeps them from reaching other tests.
    GameSettingsHelper::ClearCache();
    const MasterData data(R"({"GameSettings": {"CHAT_WISPER_MEMBER_LIMIT": ["2"], "CHAT_WISPER_LOG_LIMIT": ["2"]},
                              "StringTable": {"DIC_CHAT_WISPER_ERROR_NAME": "System"}})");
    Norwend::Models::ChatLogModelInfo line;
    line.ChatType = Norwend::Network::mission_protocol::enum_chattype::wisper;
    line.Date = DateTime::Of(2020, 5, 1);
    DirectChatSavedInfo chat;
    const auto whisper = [&](std::uint32_t account, const char* name, const char* message) {
        line.AccountId = account;
        line.NickName = name;
        line.Message = message;
        chat.AddLog(line);
    };
    whisper(1, "Ann", "1");
    whisper(2, "Bob", "2");
    // The sender's name equals the error name in the StringTable, so this is a notice about the
    // talk with account 1. It joins that talk and moves it to the back as the latest, but doesn't
    // rename Ann, and its line has the id 0.
    whisper(1, "System", "gone");
    EXPECT_EQ(chat.Users.back().Name, "Ann");
    EXPECT_EQ(chat.Users.back().Log.back().Id, 0u);
    whisper(3, "Cid", "3");  // Bob has to go
    ASSERT_EQ(chat.Users.size(), 2u);
    EXPECT_FALSE(chat.GetUser(2));
    chat.ConfirmUser(1);
    // The line comes from account 9 but is filed under account 1, whose name it changes. The talk
    // stays confirmed, and its log, which already held two lines, stays at the limit of two.
    line.AccountId = 9;
    chat.AddDerivedLog(line, 1, "Anna");
    EXPECT_TRUE(chat.Users.back().Confirmed());
    EXPECT_EQ(chat.Users.back().Name, "Anna");
    EXPECT_EQ(chat.Users.back().Log.size(), 2u);
    DirectChatSavedInfo copy;
    ASSERT_TRUE(ReadRecord(WriteRecord(chat), copy));
    // The records are compared as written text, which covers all the fields that are stored.
    EXPECT_EQ(WriteRecord(copy), WriteRecord(chat));
    EXPECT_TRUE(chat.RemoveUser(1));
    GameSettingsHelper::ClearCache();
}
