/*
 * Checks the binary form of the master data, a protobuf wire format, in both directions, then the
 * JSON text form and the DatabaseAsset that serves the tables. Bytes are given as hex text; a tag
 * is the field number times 8 plus the wire type, so 08 is field 1 as a varint and 12 is field 2
 * with a length. ReadFile turns bytes into a LoadedFile with a root record, WriteFile turns a
 * record back into bytes, and broken input ends in a FileError. ReadTextTables builds the same
 * kind of LoadedFile from JSON.
 */
#include "MasterDataTest.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/AndroidBillingData.h"
#include "masterdata/AreaBossData.h"
#include "masterdata/AreaBossDifficultyData.h"
#include "masterdata/BuildupEffectData.h"
#include "masterdata/CampaignScheduleData.h"
#include "masterdata/ColosseumSelectableTeamData.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/DayLocalPushData.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/GuildMissionConditionRankIn.h"
#include "masterdata/GuildMissionPersonalRewardData.h"
#include "masterdata/GuildMissionSeasonRewardData.h"
#include "masterdata/IconData.h"
#include "masterdata/KNOCKBACK_DATA.h"
#include "masterdata/LocalSeasonData.h"
#include "masterdata/LotteryCategoryData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/PaymentData.h"
#include "masterdata/PostEffectData.h"
#include "masterdata/RaidLotteryPosition.h"
#include "masterdata/RegulationTeamIconData.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillActionSummonsData.h"
#include "masterdata/SkillData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TypeKeys.h"
#include "masterdata/WeatherData.h"
#include "masterdata/WireWriter.h"
#include "masterdata/WorldAreaData.h"
#include "protocol/enum_battle_condition_type.h"
#include "tests/net/Fuzz.h"
#include "world/states/ObjectStates.h"

using namespace NorwendData;

namespace {

// Expects pairs of digits with one character between them, as it moves on by three. A trailing
// blank does no harm.
std::string Hex(std::string_view text) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < text.size(); i += 3)
        bytes += static_cast<char>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16));
    return bytes;
}

// One record as a file of its own.
template <class T>
struct Read {
    // The cast in operator-> relies on the file having been read as the record type of the same T.
    // The LoadedFile is kept because the record is reached through it.
    explicit Read(std::string_view hex) : file(ReadFile(RecordTypeOf<T>::value, Hex(hex))) {}
    const T* operator->() const { return static_cast<const T*>(file->root); }
    std::unique_ptr<LoadedFile> file;
};

template <class T>
std::string Written(const T& record) {
    return WriteFile(RecordTypeOf<T>::value, &record);
}

// Gives the message of the FileError, or an empty text if the bytes were accepted, so comparing
// the result with "" asks whether they were refused.
template <class T>
std::string WhyNot(std::string_view hex) {
    try {
        Read<T> record(hex);
        return "";
    } catch (const FileError& error) {
        return error.what();
    }
}

}  // namespace

TEST(FileFormat, WritesWhatTheRulesSay) {
    // A negative number is widened to 64 bits and takes ten bytes. The third value is a zero, also
    // with its minus sign, and isn't written.
    EXPECT_EQ(Written(KNOCKBACK_DATA{-1, 0.5f, -0.0f}), Hex("08 ff ff ff ff ff ff ff ff ff 01 15 00 00 00 3f"));
    // ff c1 d7 2f is 99999999, the code a new icon starts with. It is written although nobody set
    // it, since only a zero is left out.
    EXPECT_EQ(Written(IconData{}), Hex("10 ff c1 d7 2f"));
    StackItem item;
    item.name = "";
    EXPECT_NE(Written(item).find(Hex("00")), std::string::npos);  // an empty text is written, an absent one isn't
    CampaignScheduleData schedule{1, DateTime::Of(2020, 1, 1, 12, 30), {}};
    // A date is a zigzag number and a unit, the largest that fits exactly. 12:30 needs minutes,
    // unit 2: 26298030 since 1970, doubled to 52596060. The unset date is the smallest there is,
    // written as -1 with unit 15.
    EXPECT_EQ(Written(schedule), Hex("08 01 12 07 08 dc 9a 8a 19 10 02 1a 04 08 01 10 0f"));
    schedule = {0, DateTime::Of(2020, 1, 1), DateTime{DateTime::kUnixEpoch}};
    // Midnight fits into days, unit 0, which isn't written: 18262 days are doubled to 36524, or ac
    // 9d 02. 1970 itself is zero days and leaves an empty record.
    EXPECT_EQ(Written(schedule), Hex("12 04 08 ac 9d 02 1a 00"));
}

TEST(FileFormat, ReadsTheOddForms) {
    EXPECT_EQ(Read<KNOCKBACK_DATA>("08 ff ff ff ff ff ff ff ff ff 01")->knockbackValue, -1);
    EXPECT_EQ(Read<KNOCKBACK_DATA>("0d 05 00 00 00")->knockbackValue, 5);           // fixed 32
    EXPECT_EQ(Read<KNOCKBACK_DATA>("11 00 00 00 00 00 00 e0 3f")->moveTime, 0.5f);  // a double
    EXPECT_EQ(Read<IconData>("")->code, 99999999u);
    // 9b 06 and 9c 06 open and close a group of field 99, which is skipped with its content.
    EXPECT_EQ(Read<IconData>("10 05 9b 06 08 01 9c 06")->code, 5u);                            // an unknown group
    // Field 32 comes first as one block of two floats and then as a single float; both forms add
    // to the same list.
    const Read<SkillActionData> packed("82 02 08 00 00 80 3f 00 00 00 40 85 02 00 00 40 40");  // and one more behind
    ASSERT_EQ(packed->damageParams.size(), 3u);
    EXPECT_EQ(packed->damageParams[2], 3.0f);
    // The second icon sets its frame and leaves the type from the first one standing.
    const Read<SkillData> twice("22 02 08 07 22 02 18 09");  // the same record, filled further
    EXPECT_EQ(twice->icon->type, 7u);
    EXPECT_EQ(twice->icon->frame, 9u);
}

// What a record is written as after reading; null: it is refused.
TEST(FileFormat, EachValueIsReadAndWrittenInItsForm) {
    // Shows what reading does to a record: its fields may arrive in another order or form and are
    // written in the fixed one. The group 23 08 07 24, for instance, comes back as field 4 with a
    // length, 22 07, and the icon inside gains its starting code.
    struct Example {
        const RecordType& type;
        const char* read;
        const char* written;
    };
    // Rows are compared with this by address, not by text, so a row that should come back
    // unchanged has to use this very constant.
    static constexpr const char* kSame = "same";
    // Several rows differ just at a limit. ff 01 is 255 and fits a byte, while 80 02 is 256 and is
    // refused. The date 08 9a ab 01 needs a length of 4; with 3 its number is cut off. A list sent
    // as a block may come back as single values, 5a 02 03 04 becoming 58 03 58 04. A table entry
    // without a key, d2 01 00, gets the key 0, which is then written out.
    const Example examples[] = {
        // What a new record holds
        {BuildupEffectDataType, "", "5a 00 62 00 aa 01 00 b2 01 00 fa 01 00 82 02 00"},
        {WorldAreaDataType, "08 01", "08 01 12 00 1a 00"},
        {RegulationTeamIconDataType, "", "1a 00"},
        {AdventurerGuideDataType, "42 00", "42 05 10 ff c1 d7 2f"},
        // Numbers
        {DayLocalPushDataType, "a8 01 ff ff ff ff ff ff ff ff ff 01", kSame},
        {PaymentDataType, "19 00 00 00 00 00 00 f8 3f", kSame},
        {PaymentDataType, "19 00 00 00 00 00 00 00 80", ""},
        {RaidLotteryPositionType, "58 ff ff ff ff 0f", kSame},
        {RaidLotteryPositionType, "58 ff ff ff ff 1f", nullptr},
        {RaidLotteryPositionType, "58 ff ff ff ff ff ff ff ff ff 01", nullptr},
        {PostEffectData_PostEffectColorSettingsType, "10 ff 01", kSame},
        {PostEffectData_PostEffectColorSettingsType, "10 80 02", nullptr},
        {PostEffectData_PostEffectColorSettingsType, "0d 01 00 00 00", "08 01"},
        {PostEffectData_PostEffectColorSettingsType, "08 02", nullptr},
        // Enumerations
        {EventBannerTableDataType, "08 12", kSame},
        {EventBannerTableDataType, "08 00", ""},
        {EventBannerTableDataType, "08 13", nullptr},
        {AdventurerGuideDataType, "58 14", kSame},
        {AdventurerGuideDataType, "58 0f", nullptr},
        // Dates
        {LocalSeasonDataType, "", "12 04 08 01 10 0f 1a 04 08 01 10 0f"},
        {LocalSeasonDataType, "20 00", "12 04 08 01 10 0f 1a 04 08 01 10 0f 20 00"},
        {LocalSeasonDataType, "12 03 08 9a ab 01 1a 00", nullptr},
        {LocalSeasonDataType, "12 04 08 9a ab 01 1a 00", kSame},
        {LocalSeasonDataType, "12 06 08 be 86 3a 10 01 1a 04 08 02 10 0f", kSame},
        {LocalSeasonDataType, "11 00 00 00 00 00 00 00 00 1b 08 01 10 01 1c", "12 00 1a 04 08 01 10 01"},
        {LocalSeasonDataType, "12 04 08 02 10 07", nullptr},
        {LocalSeasonDataType, "12 02 10 0f", nullptr},
        {LocalSeasonDataType, "12 09 09 02 00 00 00 00 00 00 00", nullptr},
        // Lists
        {RegulationTeamTableDataType, "a2 01 02 00 07 08 05 a0 01 09", "08 05 a0 01 00 a0 01 07 a0 01 09"},
        {RegulationTeamTableDataType, "ca 02 0d 08 03 18 ff ff ff ff ff ff ff ff ff 01", kSame},
        {ColosseumSelectableTeamDataType, "5a 02 03 04 10 01 58 05 62 00", "10 01 58 03 58 04 58 05"},
        {ColosseumSelectableTeamDataType, "58 05 5a 02 03 04 5a 00 58 06", "58 05 58 03 58 04 58 06"},
        {LotteryCategoryDataType, "32 04 08 01 10 05 32 02 08 02", kSame},
        // Records of several kinds, which travel inside a common one
        {GuildMissionSeasonRewardDataType, "a2 06 00 08 05 12 07 a2 06 04 08 01 10 03", kSame},
        {GuildMissionPersonalRewardDataType, "c2 0c 00 08 02 12 06 c2 0c 03 08 f4 03", kSame},
        {GuildMissionSeasonRewardDataType, "08 05 a2 06 00", nullptr},
        {GuildMissionSeasonRewardDataType, "", nullptr},
        {GuildMissionConditionRankInType, "a2 06 02 08 01 a2 06 02 10 03", "a2 06 04 08 01 10 03"},
        {GuildMissionConditionRankInType, "a2 06 00 08 01", "a2 06 00"},
        {GuildMissionConditionRankInType, "08 01 a2 06 00", nullptr},
        {AreaBossDataType, "a2 06 03 a0 06 05 10 02", kSame},
        {AreaBossDataType, "10 02 a2 06 03 a0 06 05", "a2 06 03 a0 06 05 10 02"},
        {AreaBossDifficultyDataType, "a2 06 06 a0 06 03 a8 06 04 10 01", kSame},
        {AndroidBillingDataType, "aa 06 00 a2 06 00", nullptr},
        // Groups in place of lengths
        {SkillDataType, "23 08 07 24", "22 07 08 07 10 ff c1 d7 2f"},
        {SkillDataType, "23 08 07 2c", nullptr},
        {SkillDataType, "23 08 07", nullptr},
        {NorwendDatabaseType, "7b 08 03 13 14 7c", "7a 06 08 03 12 02 60 01"},
        // Tables
        {NorwendDatabaseType, "ca 3e 00 d2 3e 00 da 3e 00 e2 3e 00", kSame},
        {NorwendDatabaseType, "ca 02 06 0a 01 41 12 01 42", kSame},
        {NorwendDatabaseType, "ca 02 06 12 01 42 0a 01 41", "ca 02 06 0a 01 41 12 01 42"},
        {NorwendDatabaseType, "d2 01 02 08 00", kSame},
        {NorwendDatabaseType, "d2 01 00", "d2 01 02 08 00"},
        {NorwendDatabaseType, "2a 0b 08 ff ff ff ff ff ff ff ff ff 01", kSame},
        {NorwendDatabaseType, "70 01 70 ff ff ff ff ff ff ff ff ff 01", kSame},
        {NorwendDatabaseType, "ea 01 03 0a 01 61", kSame},
        {NorwendDatabaseType, "ea 01 0b 12 01 31 12 00 0a 01 61 12 01 32", "ea 01 0b 0a 01 61 12 01 31 12 00 12 01 32"},
        {NorwendDatabaseType, "b2 16 07 08 01 12 03 a2 06 00", kSame},
        {NorwendDatabaseType, "b2 16 06 08 01 12 02 08 05", nullptr},
        {NorwendDatabaseType, "c2 0c 0a 08 07 12 02 08 05 12 02 08 05", nullptr},
        {NorwendDatabaseType, "c2 0c 06 08 07 12 02 08 05 c2 0c 06 08 08 12 02 08 05", kSame},
    };
    for (const auto& [type, read, written] : examples) {
        // Names the type and the bytes in a failure, as all rows share the same few checks.
        SCOPED_TRACE(std::string(type.name) + " " + read);
        try {
            const auto file = ReadFile(type, Hex(read));
            // Reached when reading succeeded, so a null here is a failure. It has to stop the
            // test, because Hex below can't take a null.
            ASSERT_TRUE(written) << "should be refused";
            EXPECT_EQ(WriteFile(type, file->root), Hex(written == kSame ? read : written));
        } catch (const FileError& error) {
            // A refusal is right just for the rows without a written form; for others the message
            // tells what was wrong.
            EXPECT_FALSE(written) << error.what();
        }
    }
}

// Also a table in ever so many pieces is read in no time.
TEST(FileFormat, TablesMayComeInPieces) {
    std::string bytes;
    for (int i = 0; i < 50000; ++i) {
        // The key is spread over three bytes of seven bits, also where fewer would do, so that the
        // entry length 04 fits every i. 49999, for example, becomes cf 86 03.
        const std::string key = {static_cast<char>(i | 0x80), static_cast<char>(i >> 7 | 0x80),
                                 static_cast<char>(i >> 14)};
        // An element of field 14 follows each ItemTable entry, so no two entries of the table
        // stand next to each other.
        bytes += Hex("d2 01 04 08") + key + Hex("70") + key;
    }
    const auto file = ReadFile(NorwendDatabaseType, bytes);
    const auto* root = static_cast<const NorwendDatabase*>(file->root);
    EXPECT_EQ(root->ItemTable.size(), 50000u);
    EXPECT_TRUE(root->ItemTable.Contains(49999));
    EXPECT_EQ(root->MiniMapTable.back(), 49999);
    // A key that comes twice is also noticed when another field stands between its two entries.
    EXPECT_NE(WhyNot<NorwendDatabase>("d2 01 02 08 01 70 01 d2 01 02 08 01"), "");
}

TEST(FileFormat, RefusesWithThePlace) {
    // Bytes count from 0, and the place is where the reader stood when it noticed: after the tag
    // for a wrong wire type, after the value for one that doesn't fit.
    EXPECT_EQ(WhyNot<KNOCKBACK_DATA>("0a 00"), "knockbackValue at byte 1: a number expected");
    EXPECT_EQ(WhyNot<SkillActionData>("28 80 02"), "trackingTarget at byte 3: a number is too large for its field");
    EXPECT_EQ(WhyNot<SkillActionSummonsData>("38 02"), "summonLimitType at byte 2: SummonLimitType has no value 2");
    // The key itself is what can't be read, so the path shows 0 in its place.
    EXPECT_EQ(WhyNot<NorwendDatabase>("ca 01 02 0a 05"), "ItemLevelTable[0] at byte 4: a number expected");
    // In the path, 3 is the key of the table and 1 the second record in its list, counted from 0.
    EXPECT_EQ(WhyNot<NorwendDatabase>("7a 08 08 03 12 00 12 02 0a 00"),
              "WeatherTable[3][1].code at byte 9: a number expected");
    // The last byte promises another one, but the file ends there.
    EXPECT_NE(WhyNot<NorwendDatabase>("92 03 04 12 02 08 ff"), "");
    EXPECT_NE(WhyNot<IconData>("0b 0b 0b 0b"), "");
    // Ten thousand groups are opened inside each other and never closed. Reading has to end in a
    // FileError here too, rather than use up the stack.
    EXPECT_NE(WhyNot<IconData>(std::string(30000, ' ')
                                   .replace(0, 30000,
                                            [] {
                                                std::string deep;
                                                for (int i = 0; i < 10000; ++i)
                                                    deep += "7b ";
                                                return deep;
                                            }())),
              "");
}

TEST(FileFormat, TablesComeBackByteForByte) {
    const auto file = ReadTextTables(NorwendDatabaseType, R"({
        "SkillTable": {"5": {"code": 5, "skillActions": [{"skillActionCode": 1, "skillActionData": {"code": 9}}]}},
        "AndroidBillingTable": {"p": {"product_id": "p", "price": 1.5, "region": 3}},
        "WeatherTable": {"-1": [{"hour": 3}, {"hour": 4, "fogMode": "Exponential"}]},
        "GameSettings": {"KEY": ["1", ""], "EMPTY": []},
        "EquipmentEffectTable": {"1": {"2": {"3": [{}]}}}
    })");
    const auto* root = static_cast<const NorwendDatabase*>(file->root);
    EXPECT_EQ(root->SkillTable.Find(5)->skillActions[0].skillActionData->code, 9u);
    EXPECT_EQ(root->AndroidBillingTable.Find("p")->region, 3);
    EXPECT_EQ(root->AndroidBillingTable.Find("p")->price, 1.5f);
    EXPECT_EQ(root->WeatherTable.Find(-1)[1].fogMode, FogMode::Exponential);
    // The text names this table beside the others, but its records are held in PartialData. Three
    // keys lead to its list.
    EXPECT_EQ(root->PartialData->EquipmentEffectTable.Find(1).Find(2).Find(3).size(), 1u);
    // The file made from JSON carries its bytes as well as its records, and writing the records
    // must give the same bytes again.
    EXPECT_EQ(WriteFile(NorwendDatabaseType, root), file->bytes);
}

TEST(FileFormat, SharedRecordsStayOne) {
    // The first action holds a new shared record, 10 01 for its number and 52 02 08 07 for its
    // content; the second just refers to number 1 with 08 01. After reading, both point to one
    // record, and writing gives the short reference again.
    const Read<SkillData> skill("52 08 2a 06 10 01 52 02 08 07 52 04 2a 02 08 01");
    ASSERT_EQ(skill->skillActions.size(), 2u);
    EXPECT_EQ(skill->skillActions[0].skillActionData->code, 7u);
    EXPECT_EQ(skill->skillActions[0].skillActionData, skill->skillActions[1].skillActionData);
    EXPECT_EQ(WriteFile(SkillDataType, skill.file->root), skill.file->bytes);
    // Number 1 is referred to before any record has it.
    EXPECT_NE(WhyNot<SkillData>("52 04 2a 02 08 01"), "");
    // The first shared record must have the number 1, so starting with 2 is refused.
    EXPECT_NE(WhyNot<SkillData>("52 08 2a 06 10 02 52 02 08 07"), "");
}

TEST(FileFormat, DoubledKeysFail) {
    EXPECT_NE(WhyNot<NorwendDatabase>("ea 01 03 0a 01 4b ea 01 03 0a 01 4b").find("the key K stands twice"),
              std::string::npos);
    // A text key has no value to fall back on, unlike the number keys above, where an empty entry
    // gets 0.
    EXPECT_NE(WhyNot<NorwendDatabase>("ea 01 00").find("an entry without a key"), std::string::npos);
}

// Whatever is broken in a file, reading ends with an answer or a FileError; and what can be read can be written.
TEST(FileFormat, Fuzz) {
    const std::string seed = ReadTextTables(NorwendDatabaseType, R"({
        "CharacterTable": {"1": {"name": "日本", "personData": {"icon": {"code": 3}}}, "2": {"skill": {"activeSkillCodeList": [5, 6]}}},
        "SkillTable": {"5": {"skillActions": [{"skillActionData": {"code": 9, "damageParams": [0.5, 2.0]}}]}},
        "AndroidBillingTable": {"p": {"product_id": "p", "price": 1.5}},
        "GuildMissionSeasonRewardTable": {"1": [{"rewardCode": 5, "condition": {"upper": 1}, "items": [{"code": 7}]}]},
        "GuildMissionSeasonTable": {"1": {"startTime": "2020-01-01"}},
        "NorwendFacilityBlockTable": {"1": {"2": {"3": {}}}},
        "GameSettings": {"KEY": ["1", ""]},
        "PlayVoiceTable": {"1": [{"_param1": 0}]}
    })")
                                 ->bytes;
    // d3 01 and d4 01 open and close an empty group of field 26, and a2 01 00 is field 20 with no
    // content, so changed inputs also start from these forms.
    const std::string group = Hex("d3 01 d4 01") + Hex("a2 01 00") + seed;  // an unknown one in front
    Fuzz({seed, group}, [](const std::string& input) {
        std::unique_ptr<LoadedFile> file;
        try {
            // A FileError is the one failure that counts as an answer; another exception leaves
            // the function and fails the test.
            file = ReadFile(NorwendDatabaseType, input);
        } catch (const FileError&) {
            return;
        }
        // A zero isn't written and comes back as what new records start with, which from then on stays.
        const auto again = [](const std::string& bytes) {
            // The LoadedFile lives until the end of this statement, long enough for WriteFile to
            // use its root.
            return WriteFile(NorwendDatabaseType, ReadFile(NorwendDatabaseType, bytes)->root);
        };
        // One more round settles the zeros before comparing: an icon code of 0 isn't written,
        // comes back as 99999999 and stays so.
        const std::string written = again(WriteFile(NorwendDatabaseType, file->root));
        ASSERT_EQ(again(written), written);
    });
}

TEST(TypeKeys, NameTheTypesOfBothFiles) {
    EXPECT_EQ(FindType(1, 495)->type->record, &NorwendDatabaseType);
    EXPECT_EQ(FindType(2, 0)->type->record, &NorwendDatabase2Type);
    // A derived type shares the key of its base, so looking up key 82 gives the name
    // BillingDataBase and not the one that was asked for.
    EXPECT_EQ(KeyOfType(1, "IosBillingData"), 82);
    EXPECT_STREQ(FindType(1, 82)->name, "BillingDataBase");
    EXPECT_EQ(FindType(1, KeyOfType(1, "entry<string,string>"))->type->kind, WireKind::kPair);
    // A key without a type gives null, and a name that the given file doesn't know gives -1.
    EXPECT_FALSE(FindType(1, 764));
    EXPECT_EQ(KeyOfType(1, "NorwendDatabase2"), -1);
    const auto icon = ReadFile(*FindType(1, 152)->type->record, Hex("08 03"));
    EXPECT_EQ(WriteFile(*FindType(1, 152)->type->record, icon->Root()), Hex("08 03 10 ff c1 d7 2f"));
}

TEST(TextTables, MistakesNameTheirPlace) {
    // The place is made of table, key or list index, and member, joined by dots. Names of values
    // must match as well: stun isn't one of them, while stan is accepted in the next test.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"ItemTable": {"1": {"nam": "x"}}})", "ItemTable.1.nam: ItemData has no such member"},
        {R"({"ItemTable": {"x": {}}})", "ItemTable.x: 'x' is no number of this size"},
        {R"({"MapTable": [{"id": "z"}]})", "MapTable.0.id: 'z' is no number of this size"},
        {R"({"WeatherTable": {"1": [{"fogMode": "Thick"}]}})", "WeatherTable.1.0.fogMode: no such value: \"Thick\""},
        {R"({"ConditionTable": [{"effectType": "stun"}]})", "ConditionTable.0.effectType: no such value: \"stun\""},
    };
    for (const auto& [json, message] : cases)
        try {
            ReadTextTables(NorwendDatabaseType, json);
            // Getting here means that the text was accepted, which is a failure for these cases.
            ADD_FAILURE() << json;
        } catch (const FileError& error) {
            EXPECT_STREQ(error.what(), message);
        }
}

TEST(TextTables, NumbersMayStandByTheirNames) {
    using Type = Norwend::Network::mission_protocol::enum_battle_condition_type;
    // Names may stand for a table key, a number or a list of flags. The two flags are joined into
    // one number, 3, and stan becomes 1.
    const auto file = ReadTextTables(NorwendDatabaseType, R"({"ConditionEffectTable": {
        "sleep": {"actionEffectDetail": {"switchingObjectState": "SLEEP", "skillDisableFlag": ["DEFAULT", "ACTIVE"]}},
        "1": {"code": "stan"}}})");
    const auto& table = static_cast<const NorwendDatabase*>(file->root)->ConditionEffectTable;
    const auto& asleep = *table.Find(Type::sleep)->actionEffectDetail;
    EXPECT_EQ(asleep.switchingObjectState, static_cast<std::uint32_t>(Norwend::ObjectState::OBJECT_STATE::SLEEP));
    EXPECT_EQ(asleep.skillDisableFlag, 3u);
    EXPECT_EQ(table.Find(1)->code, 1u);
}

TEST(DatabaseAsset, TakesBothFilesOrNone) {
    const MasterData data(R"({"MapTable": [{"id": 3}]})");
    auto& database = Norwend::Zoz::DatabaseAsset::GetInstance();
    EXPECT_TRUE(database.Initialized());
    // 0F is a tag with wire type 7, which doesn't exist. The first file would be fine, but nothing
    // may change unless both can be read, so map 3 is still there afterwards.
    EXPECT_THROW(database.Deserialize("", "\x0F"), FileError);
    EXPECT_EQ(database.GetMapInfo(3).id, 3u);
    // An unknown id gives a record with its starting values, so callers get a scale of 1 and not a
    // null.
    EXPECT_EQ(database.GetMapInfo(4).minimapScale, 1.0f);
    // Two empty files are valid and replace everything, after which map 3 is unknown too.
    database.Deserialize("", "");
    EXPECT_EQ(database.GetMapInfo(3).id, 0u);
}

TEST(DatabaseAsset, LookUpsFollowTheFile) {
    const MasterData data(R"({
        "NorwendLevelTable": {"1": {"level": 1, "totalExp": 0}, "2": {"level": 2, "totalExp": 50}, "3": {"level": 3, "totalExp": 50}},
        "RaidTable": {"1": {"monsterType": 1201, "monsterCode": 8}, "2": {"monsterType": 1299, "monsterCode": 7},
                      "3": {"monsterType": 1200, "monsterCode": 8}, "4": {"monsterType": 1300, "monsterCode": 9}}
    })");
    const auto& database = Norwend::Zoz::DatabaseAsset::GetInstance();
    // Levels 2 and 3 both ask for 50, and the first of them is taken for 60 points.
    EXPECT_EQ(database.GetNorwendLevelData(60)->level, 2u);
    EXPECT_EQ(database.GetNorwendLevelData(49)->level, 1u);
    // The answer covers monster types 1200 to 1299, so 1300 is left out. Codes keep the order of
    // the table, and 8, which two rows have, is listed once.
    EXPECT_EQ(database.GetRaidHistoryMonsterCode(1200), (std::vector<std::uint32_t>{8, 7}));
}
