#include <gtest/gtest.h>

#include <cstring>
#include <filesystem>
#include <map>
#include <random>

#include "Fuzz.h"
#include "core/replay/ObjectReader.h"
#include "core/replay/ObjectWriter.h"
#include "core/replay/Replay.h"
#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "engine/Log.h"
#include "engine/WallClock.h"
#include "localworld/protocol/SenderServer.h"
#include "net/WorkBuffer.h"
#include "protocol/DispatcherClient.h"
#include "protocol/colosseum_characterinformation_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network;
using namespace Norwend::Network::mission_protocol;

namespace {

// A replay that another program has written with the platform's own serializer: two characters against nobody, the
// start and three frames.
constexpr const char* kForeignReplay =
    "H4sIAAAAAAACA+VW3W4TRxRer3e9XtthNtAECAQM4o7ICmqFEEpSEYciixJFpfSmQtawOyYjj3fd/XHwHb2r1JfqG/Sub1Cpb9HON56x"
    "bAcQdZ2rrrRnd845c/7PmbFKlmX9LR988Tj4WXs5znI2aL3qxPnDr4DxBt0RFQWzgp//UAirbv3rra5mXOnWhi3BwXGSnrE42mn+wNKM"
    "J/H+butBa7e1u9NsFyIvUrYfsyJPqdhpnhRvBA+fs/H3SZ/F+3EhhAth97SM1jHLz5K03/qOhUkanQg6Zmkn7iVHNKdgJEOFwvJJmtKx"
    "8/hzdt6fINunNKVhPtn+42sYj9cvw10A5SBQzqNlxSqBDgDC5uJvaVl1ubmSsZRT4YRJxGrs3VCuWBwyIviA54cpo/12UsR5hY7khtRn"
    "PxV8OGBxXqdhyLIskezZOo35gD6NT6nc2ZFpzhpDmmV8xF72uRCSNZf/Gf4bEetRmTW1QEQ8x3E8zyJBQILOso7cfwqzoLktpOJJ6F8s"
    "Le2Jdm28IPFkeYkLAZoRKj3Hx5PvL2e9V0df3l3/qzwpf3z8CgCoNb+KXx+gJkGom6SEQkAdVD8mAnn2GwBrAJcACEAwI4ZUNHtgus+2"
    "5h/PmyvhZyvKlqrodYDLUFKdU3K82pArXVcAvoDLvlZDjD5S074GpP6xcJi117i4cGwAbELJmlGC13m+wppWiq5Cx6ULD/k1gOsIMDkX"
    "8sCE3EURrCqMaIoqlysMtmoyZHEmktwVbMTEJi3edaeTrGu4Gmxi+rfgkQ3pWRhKBEZG2saa6qct3a8lFCyMZprs3zAtd1OzuCi2C4go"
    "CU9Z2B8mXNoP2y/rgdtVg1WhEGxbHavyIIW1KHmYg5JCyksb2vx577aNd5uL3t0y3t023qF8VlmTyBrh8UimRaKRMR5NszhzPG2Y02dM"
    "33DB8zHoWYP1eizM1bUiUwNLpo/U7Znqns7EJsAdUK7psEzjdH0hTmRrOhRuaFHTOwu5aTBmSpLtKfetc9y3z3E3TRuAB/OI3NEYac9v"
    "X1vW+4P/yb3I+s/3oosJlFcyFuKQdbY+bOH0blaeu6Cp49sF7hP7FHmvnQwGNI46Rwf9bveQhn0ev/2GMxFd3TssZGGni/jtvRey13km"
    "5cRRtkjF+LKD2TO8Zp3++fuv0pGSo7vAOKbuFyVDdWeoyiUcybahVmaoZXMhKWsq8TTWLtllgn1gt+2y41Y8ddyqI1ctq36tXv8HlJgS"
    "lKQMAAA=";

ObjectReader::Source From(std::string_view bytes) {
    return [bytes](void* to, std::size_t size) mutable {
        if (size > bytes.size())
            throw StoredObjectError("the end");
        std::memcpy(to, bytes.data(), size);
        bytes.remove_prefix(size);
    };
}

// Puts objects into each other as no program does: any class anywhere, and ids that come again.
class TangledObjects {
public:
    explicit TangledObjects(unsigned seed) : random_(seed) {}

    std::string Next(int depth = 0) {
        using Character = RecordPlayerInfoData::RecordCharacterData;
        static constexpr const StoredClass* kClasses[] = {&RecordPlayerInfoData::kStored, &Character::kStored,
                                                          &Character::EquipItemClass::kStored,
                                                          &Character::AccessoryItemClass::kStored};
        const StoredClass& type = *kClasses[random_() % std::size(kClasses)];
        const char id = static_cast<char>(1 + random_() % 9);
        std::string bytes{'\2', id, 0, 0, 0};
        if (const auto [described, isFirst] = described_.try_emplace(&type, id); !isFirst && random_() % 2) {
            bytes = {'\1', id, 0, 0, 0, described->second, 0, 0, 0};
        } else {
            described->second = id;
            bytes += Text(type.name) + std::string{static_cast<char>(type.fields.size()), 0, 0, 0};
            for (const StoredField& field : type.fields)
                bytes += Text(field.name);
        }
        for (const StoredField& field : type.fields)
            if (!field.array)
                bytes.append(SizeOf(field.primitive), '\0');
            else
                bytes += depth < 6 && random_() % 3 == 0 ? Next(depth + 1) : "\x0a";
        return bytes;
    }

private:
    static std::string Text(const std::string& text) { return static_cast<char>(text.size()) + text; }

    std::mt19937 random_;
    std::map<const StoredClass*, char> described_;  // by the latest object that did
};

class ReplayTest : public testing::Test, public FrameSink {
protected:
    ReplayTest() { AppFolders::UseFolder(folder); }
    ~ReplayTest() override { std::filesystem::remove_all(folder); }

    void Send(std::span<const std::uint8_t> frame) override { replay.Encode(WorkBuffer(frame.subspan(kHeaderSize))); }
    static colosseum_characterinformation_struct Character(std::uint32_t serial) {
        colosseum_characterinformation_struct character;
        character.serial = serial;
        character.name = "left out";
        character.level.limitbreakcount = 4;
        character.avatar = {1, 2};
        character.equipment.resize(1);
        character.equipment[0].limitbreakcount = 3;
        character.equipment[0].enhance_level = 7;
        character.equipment[0].openslot.normal = {8};
        character.equipment[0].aux_equipment = {{21}, {22}};
        character.accessories.resize(1);
        character.accessories[0].effects = {{5, 1.5f}, {9, 0.25f}};
        character.activeskill = {0x1'0000'0000};
        character.passiveskill = {6};
        return character;
    }
    void RecordBattle(const std::string& name) {
        replay.StartRecord(Replay::RecordType::Colosseum, 1'700'000'000'000);
        replay.SetPlayerData({Character(1), Character(2)});
        clock.Advance(2);
        server.B2C_response_colosseum_state(17);
        server.A2C_pong(1, 1);
        replay.FinishRecord(name);
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("replays-" + std::to_string(::getpid()));
    WallClock::Fixed clock{DateTime::FromUnix(1'700'000'000)};
    Replay replay;
    SenderServer server{*this};
    Log::Capture log;
};

}  // namespace

TEST_F(ReplayTest, BattlesAreKeptAndPlayed) {
    const MasterData data(R"({"GameSettings": {"COLOSSEUM_REPLAY_VERSION": ["20240001"]}})");
    server.B2C_response_colosseum_state(1);  // before the recording
    RecordBattle("one");

    Replay reader;
    EXPECT_FALSE(reader.CanPlayReplay());
    const auto records = reader.Decode("one");
    ASSERT_TRUE(records && records->size() == 2);
    EXPECT_TRUE(reader.CanPlayReplay());
    const RecordData &start = records->at(0), &state = records->at(1);
    EXPECT_TRUE(start.CommandID == 0 && !start.Buffer && start.Milliseconds == 1'700'000'000'000);
    EXPECT_EQ(state.Milliseconds, 1'700'000'002'000u);
    EXPECT_EQ(state.Buffer->size(), 512u);

    struct Battle : Tracked {
        std::uint32_t state = 0;
        void OnState(std::uint32_t value) { state = value; }
    } battle;
    DispatcherClient dispatcher;
    dispatcher.B2C_response_colosseum_state.Add(&battle, &Battle::OnState);
    dispatcher.Call(state.CommandID, state.Arguments());
    EXPECT_EQ(battle.state, 17u);
}

TEST_F(ReplayTest, SidesKeepWhatAListShows) {
    RecordBattle("one");
    Replay reader;
    ASSERT_TRUE(reader.LoadPlayerInfo("one"));
    const auto players = reader.GetPlayerData();
    ASSERT_TRUE(players && players->size() == 2);
    colosseum_characterinformation_struct expected = Character(2);
    expected.name = "";
    EXPECT_EQ(players->at(1), expected);
    EXPECT_TRUE(reader.GetEnemyData() && reader.GetEnemyData()->empty());  // nobody was set

    EXPECT_FALSE(reader.LoadPlayerInfo(""));
    EXPECT_TRUE(reader.GetPlayerData());
    EXPECT_FALSE(reader.LoadPlayerInfo("missing"));
    EXPECT_FALSE(reader.GetPlayerData());
}

TEST_F(ReplayTest, OnlyARunningRecordingIsWrittenAndNothingOverwritten) {
    replay.FinishRecord("idle");
    replay.StartRecord(Replay::RecordType::Colosseum, 1);
    replay.ClearRecord();
    replay.FinishRecord("cleared");
    replay.StartRecord(Replay::RecordType::Colosseum, 1);
    replay.FinishRecord("");
    EXPECT_FALSE(std::filesystem::exists(folder));

    replay.SaveRecord("one", "from a friend");
    replay.SaveRecord("one", "again");
    RecordBattle("one");
    EXPECT_EQ(Files::Read(Replay::GetPath("one")), "from a friend");
}

TEST_F(ReplayTest, FilesOfOthersAreReadAndWrittenAlike) {
    const std::string file = Codecs::Base64Decode(kForeignReplay), body = Codecs::Ungzip(file, 1 << 20);
    replay.SaveRecord("foreign", file);
    const auto records = replay.Decode("foreign");
    ASSERT_TRUE(records && records->size() == 4);
    const auto players = replay.GetPlayerData();
    ASSERT_TRUE(players && players->size() == 2);
    EXPECT_TRUE(players->at(0).accessories.empty());
    EXPECT_EQ(players->at(1).accessories.at(0).effects.at(1).effectvalue, 0.25f);

    ReplayHead head;
    ObjectReader objects(From(body));
    ReadReplayHead(objects, head);
    EXPECT_EQ(Codecs::Ungzip(WriteReplay(head, ReadReplayRecords(objects)), 1 << 20), body);
}

// Serializers may also put an object where it is used, and leave out the types of its fields.
TEST_F(ReplayTest, ObjectsMayStandWhereTheyAreUsed) {
    using namespace std::string_view_literals;
    const std::string bytes(
        "\0\1\0\0\0\xff\xff\xff\xff\1\0\0\0\0\0\0\0"
        "\x0c\2\0\0\0\1L"
        "\3\1\0\0\0\x1aNorwend.Network.RecordData\3\0\0\0"
        "\x1d<Milliseconds>k__BackingField\x1a<CommandID>k__BackingField\x17<Buffer>k__BackingField\2\0\0\0"
        "\7\0\0\0\0\0\0\0"
        "\5\0\0\0\0\0\0\0"
        "\x0f\3\0\0\0\2\0\0\0\2hi"
        "\x0b"sv);
    RecordData record;
    ObjectReader(From(bytes)).Read(RecordData::kStored, &record, 1000);
    EXPECT_EQ(record.Milliseconds, 7u);
    EXPECT_EQ(record.CommandID, 5u);
    EXPECT_EQ(record.Buffer, (std::vector<std::uint8_t>{'h', 'i'}));
}

// An accessory holds another one, which is read by the first one's description and holds a character, a larger class,
// under the first one's id.
TEST_F(ReplayTest, AClassIsDescribedOnce) {
    using namespace std::string_view_literals;
    using Character = RecordPlayerInfoData::RecordCharacterData;
    const Character::AccessoryItemClass accessory;
    Character character;
    std::string bytes, inside;
    ObjectWriter(bytes).Write(accessory.kStored, &accessory);
    ObjectWriter(inside).Write(character.kStored, &character);
    bytes.resize(bytes.size() - 3);  // two absent arrays and the end
    bytes += "\1\2\0\0\0\1\0\0\0"sv;
    bytes.append(16, '\0');                       // numbers, until the first array
    bytes += inside.substr(inside.find('\x0c'));  // without the header
    EXPECT_THROW(ObjectReader(From(bytes)).Read(character.kStored, &character, 10'000), StoredObjectError);
}

TEST_F(ReplayTest, DamagedFilesAreRefused) {
    const std::string file = Codecs::Base64Decode(kForeignReplay), body = Codecs::Ungzip(file, 1 << 20);
    const std::size_t recording = body.rfind(std::string("\0\1\0\0\0\xff\xff\xff\xff", 9));
    std::string wrongSum = file;
    wrongSum[file.size() - 5] ^= 1;
    const struct {
        const char* name;
        std::string bytes;
        bool hasSides;
    } cases[] = {
        {"empty", "", false},
        {"not-packed", body, false},
        {"half", file.substr(0, file.size() / 2), false},
        {"wrong-sum", wrongSum, false},
        {"only-sides", Codecs::Gzip(body.substr(0, recording)), true},
        {"one-side", Codecs::Gzip(body.substr(0, recording - 200)), false},
    };
    for (const auto& damaged : cases) {
        replay.SaveRecord(damaged.name, damaged.bytes);
        EXPECT_FALSE(replay.Decode(damaged.name)) << damaged.name;
        EXPECT_EQ(replay.LoadPlayerInfo(damaged.name), damaged.hasSides) << damaged.name;
    }
}

TEST_F(ReplayTest, Fuzz) {
    const std::string foreign = Codecs::Ungzip(Codecs::Base64Decode(kForeignReplay), 1 << 20);
    std::vector<std::string> seeds(500, foreign);
    for (unsigned i = 0; i < 500; ++i)  // in place of the first side
        seeds.push_back(foreign.substr(0, foreign.find('\x0c')) + TangledObjects(i).Next());
    Fuzz(seeds, [](const std::string& body) {
        ReplayHead head;
        ObjectReader objects(From(body));
        try {
            ReadReplayHead(objects, head);
            ReadReplayRecords(objects);
        } catch (const std::bad_alloc&) {
            throw;
        } catch (const std::exception&) {
        }
    });
}
