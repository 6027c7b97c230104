/*
 * Checks the chat from the reading of tags in a message to the log, the unread marks, whispers,
 * recruitments, the player's icon and the lines the game adds itself. Messages go in through Say
 * or AddChatLog, or come of what the fake server sends. Tests then read the lists of the model, or
 * the texts collected in spoken through OnSpeech. Much hangs on time: the test clock stands still
 * unless a test or Say moves it, and the limits in the tables decide what is dropped.
 */
#include "battle/party/BattleManager.h"
#include "battle/party/PlayerBattleData.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/WallClock.h"
#include "masterdata/DramaData.h"
#include "masterdata/DramaTarget.h"
#include "masterdata/IconData.h"
#include "models/chat/ChatLogModel.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/area_data_struct.h"
#include "protocol/battle_condition_damage_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/chatmessage_icon_struct.h"
#include "protocol/enum_chattype.h"
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_menu_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/gametime_struct.h"
#include "tests/ServerGame.h"
#include "tests/net/Fuzz.h"
#include "tests/world/InWorld.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Tab = ChatLogModel::CategoryType;
using Type = SpecialChatMessageType;

namespace {

// Several tests rest on these numbers: three normal messages are kept, a recruitment lasts 60
// seconds, and the second event tab opens with flag 5. Person 10 has a character without
// isGetCharacter and person 20 one with it, which the test of the icons needs.
constexpr const char* kTables = R"({
    "GameSettings": {"CHAT_LOG_LIMIT_WORLD": ["9"], "CHAT_LOG_LIMIT_NORMAL": ["3"], "CHAT_LOG_LIMIT_GUILD": ["9"],
                     "CHAT_LOG_LIMIT_PARTY": ["9"], "CHAT_COOL_TIME_PARTY_RECRUIT": ["60"],
                     "CHAT_WISPER_MEMBER_LIMIT": ["5"], "CHAT_WISPER_LOG_LIMIT": ["5"],
                     "CHAT_CATEGORY_COUNT": ["14"], "CHAT_CATEGORY_ACTIVE": ["2|6|8"], "CHAT_CATEGORY_SHOW_BADGE": ["6|8"],
                     "CHAT_CATEGORY_FILTER_DEFAULT_2": ["7"], "CHAT_CATEGORY_FILTER_DEFAULT_6": ["7"],
                     "CHAT_CATEGORY_FILTER_DEFAULT_8": ["6"],
                     "CHAT_CATEGORY_FILTER_DEFAULT_12": ["0"],
                     "FLAG_CATEGORY_TUTORIAL": ["1"], "FLAG_EVENT_CHAT_FLAG_2": ["5", "0"]},
    "StringTable": {"DIC_CHAT_BATTLE_ENDINFO_TIME": "{0:d2}:{1:d2}",
                    "DIC_CHAT_BATTLE_ENDINFO_DAMAGE_CHARA": "{0}, {1} a second",
                    "DIC_CHAT_BATTLE_ENDINFO_DAMAGE_CONDITION": "+{0}", "DIC_DRAMA_HISTORY_EMPTY_NAME": "???",
                    "DIC_GUILD_MEMBER_RECRUITED_MSG": "{0} wants you"},
    "FieldNpcTable": {"7": {"code": 7, "name": "Smith"}},
    "PersonTable": {"10": {"code": 10, "series": 3, "icon": {"type": 1, "code": 500}},
                    "20": {"code": 20, "series": 3, "icon": {"type": 1, "code": 600}}},
    "CharacterTable": {"60000000010": {"code": 60000000010, "personCode": 10},
                       "60000000020": {"code": 60000000020, "personCode": 20, "isGetCharacter": true,
                                       "personData": {"code": 20, "series": 3, "icon": {"type": 1, "code": 600}}}}})";

class ChatTest : public ServerGame {
public:
    void OnSpeech(const ChatLogModel::Info& info) { spoken.push_back(info->Message); }
    // Counts only in a test that adds it to OnChange itself; the constructor connects OnSpeech
    // alone.
    void OnChange() { ++changes; }

protected:
    ChatTest() : ServerGame(kTables) {
        // Account 1 is the player from here on, so whatever Say sends for account 1 counts as his
        // own words.
        UserInfoModel::Get().AccountId = 1;
        chat.OnSpeech.Add(this, &ChatTest::OnSpeech);
    }
    // Each a second after the one before.
    void Say(std::uint32_t type, std::uint32_t account, const std::string& message, std::uint32_t target = 0) {
        // The step keeps two equal messages apart, as the log drops a repeated text of the same
        // sender and time.
        clock.Advance(1);
        chat.AddChatLog(type, {}, account, 0, "P" + std::to_string(account), message, 0, account != 1, target, "Pal");
    }
    // Puts a space after each message, the last one too, so expected texts end with a space and an
    // empty list gives an empty text.
    std::string Shown(const ChatLogModel::Lines& lines) {
        std::string text;
        for (const auto& line : lines)
            text += line->Message + ' ';
        return text;
    }
    // The default of 99 is above the limits in the tables, so all that is kept is shown unless a
    // test asks for fewer.
    std::string Logged(const ChatLogModel::ChatTypes& types, std::size_t count = 99, std::uint32_t partner = 0) {
        return Shown(chat.GetChatLogList(types, count, partner));
    }
    void EnterArea() { server.sender.A2C_area_initialize({}, {}, {}, {}, {}); }

    ChatLogModel& chat = ChatLogModel::Get();
    int changes = 0;
    std::vector<std::string> spoken;
};

ChatLogModelInfo Line(const std::string& message) {
    return {enum_chattype::normal, {}, 5, 0, "Ash", message, true};
}

}  // namespace

// ---- Tags

TEST_F(ChatTest, MessagesAreWhatTheirFirstTagSays) {
    // A link wins over a recruitment, even one that stands before it, as the third case shows.
    // Purpose and mood are the last two numbers: 5 and 3 of 12,5,3, but 1 and 2 of 7,900,1,2,
    // where 900 is the guild. A tag that is closed before it opens, is broken by a new line or
    // lacks its end leaves a normal message with no text.
    const struct {
        std::string message;
        Type type;
        std::string text;
        std::uint32_t purpose, mood;
    } cases[] = {
        {"hello", Type::Normal, "", 0, 0},
        {"at [url=3,4]the post[/url]!", Type::Location, "the post", 0, 0},
        {"[pt_recruit]1,2,3[/recruit][url=3]x[/url]", Type::Location, "x", 0, 0},
        {"[pt_recruit]12,5,3[/recruit]", Type::Recruit, "12,5,3", 5, 3},
        {"[guild_pt_recruit]7,900,1,2[/recruit]", Type::Recruit, "7,900,1,2", 1, 2},
        {"[guild_recruit]9,Come[/guild_recruit]", Type::GuildRecruit, "9,Come", 0, 0},
        {"[/recruit][pt_recruit]1,2,3", Type::Normal, "", 0, 0},
        {"[pt_recruit]1,2\n[/recruit]", Type::Normal, "", 0, 0},
        {"[url=[/url]", Type::Normal, "", 0, 0},
    };
    for (const auto& c : cases) {
        const auto info = Line(c.message);
        EXPECT_EQ(info.SpcMsgType, c.type) << c.message;
        EXPECT_EQ(info.SpecialChatMatch.Text, c.text) << c.message;
        EXPECT_EQ(info.partyPurposeType, c.purpose) << c.message;
        EXPECT_EQ(info.partyMoodType, c.mood) << c.message;
    }
}

TEST_F(ChatTest, SettingsOfRecruitmentsHaveADefaultForWhatCannotBeRead) {
    using Setting = ChatMarkup::FieldPartyRecruitSetting;
    // The four values are those of the guild's form, 7,900,1,2. The plain form has no guild, so
    // its second value is 0.
    const auto read = ChatMarkup::GetFieldPartyRecruitSettingFromMessage;
    const std::string message = ChatMarkup::GetFieldPartyRecruitInputKey(12, 5, 3);
    EXPECT_EQ(message, "[pt_recruit]12,5,3[/recruit]");
    EXPECT_EQ(read(message), (Setting{12, 0, 5, 3}));
    // What is missing and what can't be read differ: an absent purpose or mood becomes 65535,
    // while the x in the next line becomes 0. Without a complete tag the whole setting is the
    // default one.
    EXPECT_EQ(read("[pt_recruit]12[/recruit]"), (Setting{12, 0, 65535, 65535}));
    EXPECT_EQ(read("[pt_recruit]x,5,3[/recruit]"), (Setting{0, 0, 5, 3}));
    EXPECT_EQ(read("[pt_recruit]12,5,3"), Setting());
    EXPECT_EQ(read("[/recruit][pt_recruit]12,5,3"), Setting());
    const std::string forGuild = ChatMarkup::GetFieldPartyRecruitForGuildInputKey(7, 900, 1, 2);
    EXPECT_EQ(ChatMarkup::GetFieldPartyRecruitForGuildSettingFromMessage(forGuild), (Setting{7, 900, 1, 2}));
    const std::string guild = ChatMarkup::GetGuildMemberRecruitInputKey(9, "Lions");
    // The name goes through DIC_GUILD_MEMBER_RECRUITED_MSG first, so the tag holds the finished
    // sentence and not just Lions.
    EXPECT_EQ(guild, "[guild_recruit]9,Lions wants you[/guild_recruit]");
    EXPECT_EQ(ChatMarkup::GetGuildIdFromMessage(guild), 9u);
    EXPECT_EQ(ChatMarkup::GetGuildIdFromMessage("1,[guild_recruit]9"), 0u);
}

TEST_F(ChatTest, TheTagOfAnEventIsTakenOutOfTheMessage) {
    // The number between the dollar signs names the tab, and leading zeros don't matter. Without a
    // readable number or without its end it is still an event's message, but for tab 0. In the
    // fifth case only the opening goes and the 1 stays as text.
    const struct {
        std::string message, shown;
        bool isEvent;
        int tab;
    } cases[] = {{"[:event]$12$[:s]hi", "hi", true, 12}, {"oh [:event]$012$[:s]hi", "oh hi", true, 12},
                 {"[:event]$x$[:s]hi", "hi", true, 0},   {"hi[:event]$", "hi", true, 0},
                 {"[:event]$1", "1", true, 0},           {"hi", "hi", false, 0}};
    for (const auto& c : cases) {
        const auto info = Line(c.message);
        EXPECT_EQ(info.Message, c.shown);
        EXPECT_EQ(info.IsEventChat, c.isEvent) << c.message;
        EXPECT_EQ(info.EventChatIndex, c.tab) << c.message;
    }
}

TEST_F(ChatTest, LongMessagesOfTagsAreReadInOnePass) {
    // About 111,000 openings, none of them ever closed. A reader that looked through the rest of
    // the message again for each opening would need time with the square of the length, and this
    // test would seem to hang.
    std::string tags;
    while (tags.size() < 2'000'000)
        tags += "[url=[pt_recruit]]";
    EXPECT_EQ(Line(tags).SpcMsgType, Type::Normal);
}

TEST_F(ChatTest, Fuzz) {
    // One valid message of each kind to start from. The results are not looked at; what matters is
    // that both ways of reading get to their end whatever the message holds.
    Fuzz({"[url=3,4]the post[/url]", "[pt_recruit]12,5,3[/recruit]", "[guild_pt_recruit]7,900,1,2[/recruit]",
          "[guild_recruit]9,Come[/guild_recruit]", "[:event]$12$[:s]hi"},
         [](const std::string& message) {
             Line(message);
             ChatMarkup::GetGuildIdFromMessage(message);
         });
}

// ---- The log

TEST_F(ChatTest, KeepsTheLatestOfEachTypeAndShowsThemInOrder) {
    // The limit holds for each type by itself. The fourth normal message pushes out b, while the
    // older a stays because guild messages have a limit of their own. A count of 2 then takes the
    // newest two, still with the older one first.
    Say(enum_chattype::guild, 5, "a");
    for (const char* message : {"b", "c", "d", "e"})
        Say(enum_chattype::normal, 6, message);
    Say(enum_chattype::guild, 5, "f");
    EXPECT_EQ(Logged({enum_chattype::normal, enum_chattype::guild}), "a c d e f ");
    EXPECT_EQ(Logged({enum_chattype::normal, enum_chattype::guild}, 2), "e f ");
    chat.ResetLog();
    EXPECT_EQ(Logged({enum_chattype::normal, enum_chattype::guild}), "");
}

TEST_F(ChatTest, WhatComesTwiceOrFromTheBlockedIsNotHeard) {
    // Naming the key is enough to put account 8 on the blacklist; its entry stays empty.
    FriendModel::Get().FriendInfoBlacklistDict[8];
    // The three share one time and sender, so only the text tells them apart: the second is
    // dropped as a repeat and the third is kept. With equal times the later arrival is listed
    // first, hence "more once " below.
    for (const char* text : {"once", "once", "more"})
        chat.AddChatLog(enum_chattype::normal, {}, 5, 0, "Ash", text, 1'600'000'000'000, true);
    Say(enum_chattype::normal, 8, "blocked");
    Say(enum_chattype::news, 5, "news");
    Say(enum_chattype::error, 5, "error");  // heard, but not kept
    EXPECT_EQ(spoken, (std::vector<std::string>{"once", "more", "error"}));
    EXPECT_EQ(Logged({enum_chattype::normal, enum_chattype::news, enum_chattype::error}), "more once ");
}

TEST_F(ChatTest, WhatSomebodyHasSaidGoesOnceHeIsBlocked) {
    // Connected before anything is said, so the single change counted below also shows that the
    // four messages don't raise it themselves.
    chat.OnChange.Add(this, &ChatTest::OnChange);
    for (const std::uint32_t account : {8, 5}) {
        Say(enum_chattype::normal, account, "[pt_recruit]1,2,3[/recruit]");
        Say(enum_chattype::wisper, account, "psst");
    }
    // The block has to reach all three places where account 8 has left something: the log, the
    // list of recruitments and the partners of whispers. Account 5 has said the same, and its
    // share must remain.
    server.sender.A2C_add_blacklist_result(0, {.account_id = 8});
    EXPECT_EQ(changes, 1);  // an open chat shows it
    EXPECT_EQ(chat.GetChatLogList({enum_chattype::normal}, 99, 0).size(), 1u);
    EXPECT_EQ(chat.SpcChatLogModelInfoDic[Type::Recruit].size(), 1u);
    EXPECT_EQ(chat.GetWisperUserCount(), 1u);
}

TEST_F(ChatTest, RecruitmentsToAllAreThoseOfTheParties) {
    // Sent as shut, yet found under party: the recruitment tag decides where it is kept. The two
    // tabs then divide the list, one without recruitments and the other with nothing else.
    Say(enum_chattype::shut, 5, "[pt_recruit]1,2,3[/recruit]");
    Say(enum_chattype::party, 5, "hi");
    const auto lines = chat.GetChatLogList({enum_chattype::party}, 99, 0);
    EXPECT_EQ(Shown(ChatLogModel::GetSortedPartyLogList(lines, Tab::PARTY)), "hi ");
    EXPECT_EQ(Shown(ChatLogModel::GetSortedPartyLogList(lines, Tab::PARTY_RECRUITMENT)),
              "[pt_recruit]1,2,3[/recruit] ");
}

TEST_F(ChatTest, AGuildSeesItsOwnRecruitmentsAlone) {
    GuildModel::Get().GuildInfo = std::make_shared<GuildInfo>();
    GuildModel::Get().GuildInfo->GuildId = 900;
    Say(enum_chattype::guild, 5, "[guild_pt_recruit]7,900,1,2[/recruit]");
    Say(enum_chattype::guild, 5, "[guild_pt_recruit]7,901,1,2[/recruit]");
    // The second number is the guild, 900 or 901. Both messages are in the log, and only the list
    // for the tab leaves out the one of the other guild.
    const auto lines = chat.GetChatLogList({enum_chattype::guild}, 99, 0);
    EXPECT_EQ(ChatLogModel::GetGuildTabLogList(lines, Tab::GUILD).size(), 1u);
}

TEST_F(ChatTest, TabsOfEventsAreEmptyUntilTheEventIsOn) {
    Say(enum_chattype::shut, 5, "[:event]$12$[:s]hi");
    Say(enum_chattype::shut, 5, "[:event]$11$[:s]ho");
    const auto lines = chat.GetChatLogList({enum_chattype::shut}, 99, 0);
    EXPECT_EQ(Shown(ChatLogModel::GetEraseEventLogList(lines, Tab::EVENT02)), "");
    EXPECT_FALSE(chat.HasUnconfirmedLog(Tab::EVENT02));
    // Flag 5 is the one FLAG_EVENT_CHAT_FLAG_2 names. Lines are filtered when they are asked for,
    // so a message that came before the event was on turns up now, and counts as unread. The one
    // tagged 11 stays out, as it belongs to another tab.
    UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)->Flags[5] = 1;
    EXPECT_EQ(Shown(ChatLogModel::GetEraseEventLogList(lines, Tab::EVENT02)), "hi ");
    EXPECT_TRUE(chat.HasUnconfirmedLog(Tab::EVENT02));
}

TEST_F(ChatTest, OwnWordsWithoutTheServersAnswerEndWithTheArea) {
    Say(enum_chattype::guild, 1, "mine");
    Say(enum_chattype::guild, 5, "yours");
    Say(enum_chattype::party, 1, "ours");
    Say(enum_chattype::shut, 1, "[pt_recruit]1,2,3[/recruit]");  // to all, though it is kept among the party's
    // Entering an area drops the player's own guild message and his recruitment to all, while his
    // party message and the words of others stay.
    EnterArea();
    EXPECT_EQ(Logged({enum_chattype::guild, enum_chattype::party}), "yours ours ");
}

// ---- Read or not

TEST_F(ChatTest, ATabIsUnreadFromItsFirstMessageUntilItIsLookedAt) {
    EXPECT_FALSE(chat.HasUnconfirmedLog(std::nullopt));
    // Nobody has looked at the tab yet, and that alone must not hide its first message. Asking
    // with no tab means any of them.
    Say(enum_chattype::guild, 5, "hi");
    EXPECT_TRUE(chat.HasUnconfirmedLog(Tab::GUILD));
    EXPECT_TRUE(chat.HasUnconfirmedLog(std::nullopt));
    EXPECT_FALSE(chat.ShouldShowBadgeAnyOne());  // that tab has none, and what is seen over the field isn't a tab
    EXPECT_FALSE(chat.ShouldShowBadgeCategory(Tab::GUILD));
    Say(enum_chattype::normal, 5, "hi");
    EXPECT_TRUE(chat.ShouldShowBadgeAnyOne());
    clock.Advance(1);
    chat.ConfirmChatCategory(Tab::GUILD);
    chat.ConfirmChatCategory(Tab::NORMAL);
    EXPECT_FALSE(chat.HasUnconfirmedLog(std::nullopt));
    Say(enum_chattype::normal, 5, "again");
    EXPECT_TRUE(chat.ShouldShowBadgeCategory(Tab::NORMAL));
}

// After a change of the channel the server tells once more what was said there before.
TEST_F(ChatTest, WhatIsToldLateIsOlderThanWhatNobodyHasRead) {
    // Taken before the clock moves on, so the late message is older than the last look at the tab
    // and than a, b and c.
    const auto then = static_cast<std::uint64_t>(WallClock::UtcNow().ToUnixMilliseconds());
    clock.Advance(1);
    chat.ConfirmChatCategory(Tab::NORMAL);
    for (const char* message : {"a", "b", "c"})
        Say(enum_chattype::normal, 5, message);
    // It arrives last but has the earliest time, and the limit of three goes by time. By arrival
    // it would push out a, and the tab could lose what is still unread.
    chat.AddChatLog(enum_chattype::normal, {}, 6, 0, "Ash", "late", then, true);
    EXPECT_TRUE(chat.HasUnconfirmedLog(Tab::NORMAL));
    EXPECT_EQ(Logged({enum_chattype::normal}), "a b c ");  // of which three are kept
}

TEST_F(ChatTest, WhatIsReadIsReadWhateverThisClockSays) {
    // Five seconds ahead of the test clock. If looking at a tab stored just the local time, these
    // messages would still seem newer than the look and stay unread.
    const auto soon = static_cast<std::uint64_t>(WallClock::UtcNow().ToUnixMilliseconds()) + 5000;  // by the server's
    chat.AddChatLog(enum_chattype::normal, {}, 5, 0, "Ash", "hi", soon, true);
    chat.AddChatLog(enum_chattype::wisper, {}, 5, 0, "Ash", "psst", soon, true);
    chat.ConfirmChatCategory(Tab::NORMAL);
    chat.ConfirmWisperUser(5);
    EXPECT_FALSE(chat.HasUnconfirmedLog(Tab::NORMAL));
    EXPECT_FALSE(chat.HasNewWisper(5));
}

TEST_F(ChatTest, WhispersAreKeptWithTheirPartner) {
    Say(enum_chattype::wisper, 5, "psst");
    EXPECT_TRUE(chat.HasNewWisper(5));
    clock.Advance(1);
    chat.ConfirmWisperUser(5);
    EXPECT_EQ(chat.GetNewWisperUserCount(), 0u);
    // The player's own answer is filed under its target, account 5, and so joins that
    // conversation. It must not mark the partner as new again.
    Say(enum_chattype::wisper, 1, "yes?", 5);
    EXPECT_FALSE(chat.HasNewWisper(5));
    EXPECT_EQ(Logged({enum_chattype::wisper}, 99, 5), "psst yes? ");
    EXPECT_EQ(chat.GetDirectChatInfo(5).size(), 2u);
    FriendModel::Get().FriendInfoBlacklistDict[5];
    // Here the blacklist is filled directly and no answer of the server comes in, so the cleaning
    // has to be called by hand.
    chat.RemoveBlackListAccountLog();
    EXPECT_EQ(chat.GetWisperUserCount(), 0u);
}

// ---- Parties that look for members in the area

TEST_F(ChatTest, OneRecruitmentOfAnAccountCountsForItsTime) {
    // Say adds a second to each call, so the two recruitments come at 1 and 31 seconds. At 62 the
    // first is 61 seconds old and over, though the second is only 31: repeating it neither adds an
    // entry nor makes it last longer. After that the account can recruit anew.
    const auto recruit = [&] { Say(enum_chattype::normal, 5, "[pt_recruit]1,2,3[/recruit]"); };
    recruit();
    clock.Advance(29);
    recruit();
    EXPECT_EQ(chat.SpcChatLogModelInfoDic[Type::Recruit].size(), 1u);
    EXPECT_EQ(chat.GetFieldPartyRecruitChatInfo().size(), 1u);
    clock.Advance(31);
    EXPECT_TRUE(chat.GetFieldPartyRecruitChatInfo().empty());
    recruit();
    EXPECT_EQ(chat.GetFieldPartyRecruitChatInfo().size(), 1u);
}

// ---- The icon

TEST_F(ChatTest, IconsOfCharactersThatNobodyCanHaveAreReplaced) {
    server.sender.A2C_response_get_chat_icon({1, 600, 7, 8});
    EXPECT_EQ(chat.SelfIconData.code, 600u);
    // Icon 500 is that of person 10, whose character isn't marked isGetCharacter. Only the code is
    // replaced; the frame is still the one that was sent.
    server.sender.A2C_response_get_chat_icon({1, 500, 7, 8});
    EXPECT_EQ(chat.SelfIconData.code, 600u);
    EXPECT_EQ(chat.SelfIconData.frame, 7u);
    server.sender.A2C_response_get_chat_icon({1, 999, 7, 8});  // unknown: as it is
    EXPECT_EQ(chat.SelfIconData.code, 999u);
}

// ---- What the game says itself

TEST_F(ChatTest, StoriesNameTheirSpeakers) {
    NorwendData::DramaData line;
    line.text = "Hello";
    // Without a target the line isn't heard. Only the second call, with a speaker on the left,
    // adds to the chat, so two calls make one Hello.
    chat.AddDramaLog(line);  // nobody speaks
    line.target = NorwendData::DramaTarget::LeftChara;
    line.dramaCharacterCode = 7;
    chat.AddDramaLog(line);
    EXPECT_EQ(spoken, (std::vector<std::string>{"Hello"}));
}

TEST_F(ChatTest, ABattleIsSummedUpOnceForEachArea) {
    BattleManager::SetInstance(Shared<BattleManager>::Make());
    const auto battle = BattleManager::GetInstance();
    // The player id 4 ties the hero to the player, and the teams 1 and 2 make the beast his
    // opponent. Damage names both by their keys in CharacterList, 10 and 20.
    battle->SelfPlayerInfo.playerid = 4;
    battle->SelfTeamID = 1;
    auto& hero = InWorld<PlayerBattleData>();
    hero.PlayerID = 4;
    hero.TeamId = 1;
    hero.CharacterData = Zoz::DatabaseAsset::GetInstance().Database->CharacterTable.Find(60'000'000'020);
    auto& beast = InWorld<BattleObjectData>();
    beast.TeamId = 2;
    battle->CharacterList[10] = &hero;
    battle->CharacterList[20] = &beast;
    battle_damage_struct hit, wound;
    // The wound is the hit with its ends exchanged, so it is damage the hero takes and must not be
    // added to what he deals.
    hit.fromobjectid = wound.targetobjectid = 10;
    hit.targetobjectid = wound.fromobjectid = 20;
    hit.damage.value = wound.damage.value = 5000;
    battle_condition_damage_struct poison;
    poison.targetobjectid = 20;
    poison.damage = 30;

    // Plays one whole battle of 125 seconds and returns what the chat said about it. It clears
    // spoken first, so each call shows its own lines only.
    const auto fight = [&] {
        spoken.clear();
        chat.InitializeBattle();
        clock.Advance(125);
        server.sender.A2C_battle_damage({hit, wound, hit});
        server.sender.A2C_battle_condition_damage({poison});
        chat.FinalizeBattle();
        return spoken;
    };
    EXPECT_TRUE(fight().empty());  // before any area
    EnterArea();
    // 125 seconds are 02:05. Two hits of 5000 make 10000, divided by 125 that is 80 a second, and
    // the poison has a line of its own. The next fight in the same area adds nothing.
    EXPECT_EQ(fight(), (std::vector<std::string>{"02:05", "10000, 80 a second", "+30"}));
    EXPECT_TRUE(fight().empty());

    EnterArea();  // a battle that ends before it has begun
    // Entering the area allows a summary again, so the silence that follows comes from the missing
    // InitializeBattle alone.
    spoken.clear();
    chat.FinalizeBattle();
    EXPECT_TRUE(spoken.empty());
}
