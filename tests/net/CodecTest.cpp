#include <gtest/gtest.h>

#include "RandomRecord.h"
#include "net/MessageReader.h"
#include "net/MessageWriter.h"
#include "net/NetworkDataList.h"
#include "protocol/Enums.h"
#include "protocol/RecordTables.h"
#include "protocol/SenderClient.h"
#include "protocol/battleformation_struct.h"
#include "protocol/bought_lottery_pack_item.h"
#include "protocol/enigma_battle_notify_struct.h"

using namespace Norwend::Network;
using namespace Norwend::Network::mission_protocol;

namespace {

using Bytes = std::vector<std::uint8_t>;

Bytes Hex(std::string_view text) {
    Bytes bytes;
    for (std::size_t i = 0; i + 1 < text.size(); i += 3)
        bytes.push_back(static_cast<std::uint8_t>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
    return bytes;
}

Bytes Taken(const MessageWriter& writer) {
    return {writer.Bytes().begin(), writer.Bytes().end()};
}

template <class T>
Bytes Written(T value) {
    MessageWriter writer;
    writer.Write(value);
    return Taken(writer);
}

template <class T>
T ReadAs(std::string_view hex) {
    const Bytes bytes = Hex(hex);
    MessageReader reader(bytes);
    T value{};
    reader.Read(value);
    EXPECT_EQ(reader.Left(), 0u);
    return value;
}

struct Captured : FrameSink {
    std::vector<Bytes> frames;
    void Send(std::span<const std::uint8_t> frame) override { frames.emplace_back(frame.begin(), frame.end()); }
};

}  // namespace

TEST(Codec, WritesTheShortestFormOfItsSign) {
    EXPECT_EQ(Written(std::uint32_t{200}), Hex("cc c8"));
    EXPECT_EQ(Written(std::uint32_t{443}), Hex("cd 01 bb"));
    EXPECT_EQ(Written(std::uint64_t{4294967295}), Hex("ce ff ff ff ff"));
    EXPECT_EQ(Written(std::uint64_t{4294967296}), Hex("cf 00 00 00 01 00 00 00 00"));
    EXPECT_EQ(Written(std::int32_t{127}), Hex("7f"));
    EXPECT_EQ(Written(std::int32_t{128}), Hex("d1 00 80"));
    EXPECT_EQ(Written(std::int32_t{200}), Hex("d1 00 c8"));
    EXPECT_EQ(Written(std::int32_t{40000}), Hex("d2 00 00 9c 40"));
    EXPECT_EQ(Written(std::int32_t{-32}), Hex("e0"));
    EXPECT_EQ(Written(std::int32_t{-33}), Hex("d0 df"));
    EXPECT_EQ(Written(std::int64_t{-5000000000}), Hex("d3 ff ff ff fe d5 fa 0e 00"));
    EXPECT_EQ(Written(1.0f), Hex("ca 3f 80 00 00"));
    EXPECT_EQ(Written(std::string_view(std::string(31, 'x')))[0], 0xbf);
    const Bytes text32 = Written(std::string_view(std::string(32, 'x')));
    EXPECT_EQ(Bytes(text32.begin(), text32.begin() + 3), Hex("da 00 20"));
    MessageWriter writer;
    writer.WriteArrayHeader(15);
    writer.WriteArrayHeader(16);
    EXPECT_EQ(Taken(writer), Hex("9f dc 00 10"));
}

TEST(Codec, ReadsAnyNumberForAnyNumber) {
    EXPECT_EQ(ReadAs<std::uint32_t>("d1 01 bb"), 443u);
    EXPECT_EQ(ReadAs<std::int64_t>("ce b2 d0 5e 00"), 3000000000);
    EXPECT_EQ(ReadAs<std::int32_t>("cb 40 04 00 00 00 00 00 00"), 2);  // 2.5, to the even neighbour
    EXPECT_EQ(ReadAs<std::int32_t>("cb 40 0c 00 00 00 00 00 00"), 4);  // 3.5
    EXPECT_EQ(ReadAs<std::uint32_t>("c0"), 0u);
    EXPECT_EQ(ReadAs<std::uint32_t>("c3"), 1u);
    EXPECT_EQ(ReadAs<float>("ff"), -1.0f);
    EXPECT_TRUE(ReadAs<bool>("07"));
    EXPECT_EQ(ReadAs<std::string>("a3 61 ff 62"), "a\uFFFDb");
}

TEST(Codec, RefusesWhatDoesNotFit) {
    EXPECT_THROW(ReadAs<std::uint32_t>("ff"), DecodeException);
    EXPECT_THROW(ReadAs<std::int32_t>("ce b2 d0 5e 00"), DecodeException);
    EXPECT_THROW(ReadAs<std::int32_t>("ca 7f c0 00 00"), DecodeException);  // not a number
    EXPECT_THROW(ReadAs<std::uint32_t>("a1 31"), DecodeException);
    EXPECT_THROW(ReadAs<std::string>("05"), DecodeException);
    EXPECT_THROW(ReadAs<std::string>("c0"), DecodeException);
    EXPECT_THROW(ReadAs<std::string>("d9 01 61"), DecodeException);
    EXPECT_THROW(ReadAs<std::string>("a5 61"), DecodeException);
    EXPECT_THROW(ReadAs<std::string>("db ff ff ff ff 61"), DecodeException);
}

TEST(Codec, RecordsMayGrowButNotShrink) {
    const auto read = [](std::string_view hex) {
        const Bytes bytes = Hex(hex);
        MessageReader reader(bytes);
        chatmessage_icon_struct icon;
        reader.ReadRecord(tables::chatmessage_icon_struct, &icon);
        return icon;
    };
    EXPECT_EQ(read("94 01 02 03 04").decoration, 4u);
    EXPECT_EQ(read("96 01 02 03 04 93 a1 61 c0 81 01 02 cb 00 00 00 00 00 00 00 00").frame, 3u);
    EXPECT_THROW(read("93 01 02 03"), DecodeException);
    EXPECT_THROW(read("95 01 02 03 04 c1"), DecodeException);
    EXPECT_THROW(read("c0"), DecodeException);
}

TEST(Codec, DeepNestingAndHugeCountsEndEarly) {
    Bytes nested;  // each record's first array holds one record
    bought_lottery_pack_item item;
    MessageWriter writer;
    writer.WriteRecord(tables::bought_lottery_pack_item, &item);
    EXPECT_GT(writer.Size(), 1u);
    for (const auto* header : {"dd 7f ff ff ff", "dc ff ff 01"}) {
        const Bytes bytes = Hex(header);
        MessageReader reader(bytes);
        EXPECT_THROW(reader.ReadArrayHeader(), DecodeException);
    }
    const Bytes deep(1 << 20, 0x91);  // arrays of one, without end
    MessageReader reader(deep);
    EXPECT_THROW(reader.Skip(), DecodeException);
}

TEST(Codec, EveryRecordComesBack) {
    EXPECT_EQ(tables::all.size(), 431u);
    for (const RecordTable* table : tables::all)
        for (unsigned seed = 0; seed < 3; ++seed) {
            AnyRecord sent(*table), received(*table);
            RecordFiller(seed).Fill(*table, sent.Get());
            MessageWriter first, second;
            first.WriteRecord(*table, sent.Get());
            MessageReader reader(first.Bytes());
            reader.ReadRecord(*table, received.Get());
            EXPECT_EQ(reader.Left(), 0u) << table->name;
            second.WriteRecord(*table, received.Get());
            EXPECT_EQ(Taken(first), Taken(second)) << table->name;
        }
}

// Damaged bodies end in an answer or in a DecodeException, whatever is broken in them.
TEST(Codec, DamagedRecordsDoNoHarm) {
    std::mt19937 random(7);
    int refused = 0;
    for (const RecordTable* table : tables::all)
        for (int i = 0; i < 40; ++i) {
            AnyRecord record(*table);
            RecordFiller(static_cast<unsigned>(i)).Fill(*table, record.Get());
            MessageWriter writer;
            writer.WriteRecord(*table, record.Get());
            Bytes bytes = Taken(writer);
            for (int hits = 1 + i % 3; hits; --hits)
                bytes[random() % bytes.size()] = static_cast<std::uint8_t>(random());
            bytes.resize(bytes.size() - random() % 2 * (random() % bytes.size()));
            try {
                MessageReader reader(bytes);
                reader.ReadRecord(*table, record.Get());
            } catch (const DecodeException&) {
                ++refused;
            }
        }
    EXPECT_GT(refused, 1000);
}

TEST(Sender, FramesBeginWithLengthAndCommand) {
    Captured captured;
    SenderClient sender(captured);
    sender.C2A_request_flag(5);
    sender.SendC2A_request_flag(5);
    sender.C2A_request_flag(5, [](std::uint64_t) {});
    ASSERT_EQ(captured.frames.size(), 3u);
    const Bytes& frame = captured.frames[0];
    EXPECT_EQ(frame.size(), 20u);
    EXPECT_EQ(Bytes(frame.begin(), frame.begin() + 10), Hex("0c 00 00 00 00 00 00 00 91 cf"));
    EXPECT_EQ(Bytes(frame.end() - 2, frame.end()), Hex("91 05"));
    EXPECT_EQ(frame, captured.frames[1]);
    EXPECT_EQ(frame, captured.frames[2]);
}

TEST(Sender, BatchFormSendsValuesBoxedInAdvance) {
    Captured captured;
    SenderClient sender(captured);
    sender.SendC2A_request_flag({Hex("01"), Hex("02"), Hex("03")}, 2);
    EXPECT_EQ(Bytes(captured.frames.at(0).end() - 4, captured.frames[0].end()), Hex("91 92 01 02"));
    EXPECT_THROW(sender.SendC2A_request_flag({Hex("01")}, 2), std::invalid_argument);
    EXPECT_THROW(sender.SendC2A_request_flag({Hex("01"), {}}, 2), std::invalid_argument);

    NetworkDataList<chatmessage_icon_struct> list;
    list.Add(1, {1, 0, 0, 0});
    list.Add(2, {2, 0, 0, 0});
    list.Add(1, {3, 0, 0, 0});
    list.Remove(1);
    EXPECT_EQ(list.Count(), 1u);
    EXPECT_EQ(list.GetArray()[0], Hex("94 02 00 00 00"));
}

TEST(Protocol, ResultsCompareWithPlainNumbers) {
    const std::uint32_t result = 0;
    EXPECT_TRUE(enum_result_state::success == result);
}
