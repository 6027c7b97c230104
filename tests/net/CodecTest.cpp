/*
 * Checks the MessagePack encoder and decoder, first against bytes written out in hex, then with
 * generated records of every table. Written and ReadAs handle single values; whole records go
 * through WriteRecord and ReadRecord, which are led by a RecordTable. Input that can't be read has
 * to end in a DecodeException, also when it is damaged, deeply nested or claims more than it
 * holds.
 */
#include <gtest/gtest.h>

#include "Hex.h"
#include "RandomRecord.h"
#include "net/MsgPackDecoder.h"
#include "net/MsgPackEncoder.h"
#include "protocol/RecordTables.h"
#include "protocol/battleformation_struct.h"
#include "protocol/bought_lottery_pack_item.h"
#include "protocol/enigma_battle_notify_struct.h"

using namespace Norwend::Network;
using namespace Norwend::Network::mission_protocol;

namespace {

// Copies the bytes, because the encoder they come from may be a local that ends before they are
// compared.
Bytes Taken(const MsgPackEncoder& encoder) {
    return {encoder.Bytes().begin(), encoder.Bytes().end()};
}

// The type of the argument selects the form, so callers spell it out: 200 is written as cc c8 when
// unsigned but as d1 00 c8 when signed.
template <class T>
Bytes Written(T value) {
    MsgPackEncoder encoder;
    encoder.Write(value);
    return Taken(encoder);
}

// Also expects that the value used up all bytes. When Read throws, that check isn't reached.
template <class T>
T ReadAs(std::string_view hex) {
    const Bytes bytes = Hex(hex);
    MsgPackDecoder decoder(bytes);
    T value{};
    decoder.Read(value);
    EXPECT_EQ(decoder.Left(), 0u);
    return value;
}

}  // namespace

TEST(Codec, WritesTheShortestFormOfItsSign) {
    EXPECT_EQ(Written(std::uint32_t{200}), Hex("cc c8"));
    EXPECT_EQ(Written(std::uint32_t{443}), Hex("cd 01 bb"));
    EXPECT_EQ(Written(std::uint64_t{4294967295}), Hex("ce ff ff ff ff"));
    EXPECT_EQ(Written(std::uint64_t{4294967296}), Hex("cf 00 00 00 01 00 00 00 00"));
    EXPECT_EQ(Written(std::int32_t{127}), Hex("7f"));
    // Signed numbers stay in signed forms. One signed byte ends at 127, so 128 already takes two,
    // and 40000 takes four because two end at 32767.
    EXPECT_EQ(Written(std::int32_t{128}), Hex("d1 00 80"));
    EXPECT_EQ(Written(std::int32_t{200}), Hex("d1 00 c8"));
    EXPECT_EQ(Written(std::int32_t{40000}), Hex("d2 00 00 9c 40"));
    EXPECT_EQ(Written(std::int32_t{-32}), Hex("e0"));
    EXPECT_EQ(Written(std::int32_t{-33}), Hex("d0 df"));
    EXPECT_EQ(Written(std::int64_t{-5000000000}), Hex("d3 ff ff ff fe d5 fa 0e 00"));
    EXPECT_EQ(Written(1.0f), Hex("ca 3f 80 00 00"));
    EXPECT_EQ(Written(std::string_view(std::string(31, 'x')))[0], 0xbf);
    // From 32 bytes on, the length takes two bytes. The form with a one-byte length, d9, isn't
    // written, and the decoder refuses it as well.
    const Bytes text32 = Written(std::string_view(std::string(32, 'x')));
    EXPECT_EQ(Bytes(text32.begin(), text32.begin() + 3), Hex("da 00 20"));
    MsgPackEncoder encoder;
    encoder.WriteArrayHeader(15);
    encoder.WriteArrayHeader(16);
    EXPECT_EQ(Taken(encoder), Hex("9f dc 00 10"));
}

TEST(Codec, ReadsAnyNumberForAnyNumber) {
    EXPECT_EQ(ReadAs<std::uint32_t>("d1 01 bb"), 443u);
    EXPECT_EQ(ReadAs<std::int64_t>("ce b2 d0 5e 00"), 3000000000);
    // Halves go to the even neighbour, so 2.5 becomes 2 while 3.5 becomes 4.
    EXPECT_EQ(ReadAs<std::int32_t>("cb 40 04 00 00 00 00 00 00"), 2);  // 2.5, to the even neighbour
    EXPECT_EQ(ReadAs<std::int32_t>("cb 40 0c 00 00 00 00 00 00"), 4);  // 3.5
    EXPECT_EQ(ReadAs<std::uint32_t>("c0"), 0u);
    EXPECT_EQ(ReadAs<std::uint32_t>("c3"), 1u);
    EXPECT_EQ(ReadAs<float>("ff"), -1.0f);
    EXPECT_TRUE(ReadAs<bool>("07"));
    // A byte that isn't valid UTF-8 is replaced, and the text around it is kept.
    EXPECT_EQ(ReadAs<std::string>("a3 61 ff 62"), "a\uFFFDb");
}

TEST(Codec, RefusesWhatDoesNotFit) {
    EXPECT_THROW(ReadAs<std::uint32_t>("ff"), DecodeException);
    // 3000000000 is above 2147483647, the largest std::int32_t, though the same bytes were fine
    // for 64 bits.
    EXPECT_THROW(ReadAs<std::int32_t>("ce b2 d0 5e 00"), DecodeException);
    EXPECT_THROW(ReadAs<std::int32_t>("ca 7f c0 00 00"), DecodeException);  // not a number
    EXPECT_THROW(ReadAs<std::uint32_t>("a1 31"), DecodeException);
    EXPECT_THROW(ReadAs<std::string>("05"), DecodeException);
    // Nil reads as 0 for a number but isn't accepted as an empty text.
    EXPECT_THROW(ReadAs<std::string>("c0"), DecodeException);
    EXPECT_THROW(ReadAs<std::string>("d9 01 61"), DecodeException);
    // Five bytes are announced and one is there. The next line does the same with the largest
    // possible length.
    EXPECT_THROW(ReadAs<std::string>("a5 61"), DecodeException);
    EXPECT_THROW(ReadAs<std::string>("db ff ff ff ff 61"), DecodeException);
}

TEST(Codec, RecordsMayGrowButNotShrink) {
    const auto read = [](std::string_view hex) {
        const Bytes bytes = Hex(hex);
        MsgPackDecoder decoder(bytes);
        chatmessage_icon_struct icon;
        decoder.ReadRecord(tables::chatmessage_icon_struct, &icon);
        return icon;
    };
    EXPECT_EQ(read("94 01 02 03 04").decoration, 4u);
    // Two additional fields follow the four known ones, a nested array and a double. They must be
    // skipped as a whole, whatever they contain.
    EXPECT_EQ(read("96 01 02 03 04 93 a1 61 c0 81 01 02 cb 00 00 00 00 00 00 00 00").frame, 3u);
    EXPECT_THROW(read("93 01 02 03"), DecodeException);
    // Even a field that is only skipped has to be valid, and c1 begins no value.
    EXPECT_THROW(read("95 01 02 03 04 c1"), DecodeException);
    EXPECT_THROW(read("c0"), DecodeException);
}

TEST(Codec, DeepNestingAndHugeCountsEndEarly) {
    // Wraps an item into the list of another depth - 1 times, so depth 1 is a single record. 64
    // levels can be read, 65 can't.
    const auto readNested = [](int depth) {
        bought_lottery_pack_item item;
        for (; depth > 1; --depth) {
            bought_lottery_pack_item outer;
            outer.convertitems.push_back(std::move(item));
            item = std::move(outer);
        }
        MsgPackEncoder encoder;
        encoder.WriteRecord(tables::bought_lottery_pack_item, &item);
        MsgPackDecoder(encoder.Bytes()).ReadRecord(tables::bought_lottery_pack_item, &item);
    };
    EXPECT_NO_THROW(readNested(64));
    EXPECT_THROW(readNested(65), DecodeException);
    // An element takes at least one byte, so a count above the number of bytes left is refused at
    // the header, before anyone reserves room for it.
    for (const auto* header : {"dd 7f ff ff ff", "dc ff ff 01"})
        EXPECT_THROW(MsgPackDecoder(Hex(header)).ReadArrayHeader(), DecodeException);
    // About a million arrays of one element. Following them by unlimited recursion could exhaust
    // the stack.
    const Bytes arrays(1 << 20, 0x91);  // each in the one before
    EXPECT_THROW(MsgPackDecoder(arrays).Skip(), DecodeException);
}

TEST(Codec, EveryRecordComesBack) {
    // Fixes the number of records, so adding or removing one means changing it here.
    EXPECT_EQ(tables::all.size(), 431u);
    for (const RecordTable* table : tables::all)
        for (unsigned seed = 0; seed < 3; ++seed) {
            AnyRecord sent(*table), received(*table);
            RecordFiller(seed).Fill(*table, sent.Get());
            MsgPackEncoder first, second;
            first.WriteRecord(*table, sent.Get());
            MsgPackDecoder decoder(first.Bytes());
            decoder.ReadRecord(*table, received.Get());
            EXPECT_EQ(decoder.Left(), 0u) << table->name;
            second.WriteRecord(*table, received.Get());
            // Records are known here only by their table, so their encoded bytes are compared
            // instead of their fields.
            EXPECT_EQ(Taken(first), Taken(second)) << table->name;
        }
}

// Damaged bodies end in an answer or in a DecodeException, whatever is broken in them.
TEST(Codec, DamagedRecordsDoNoHarm) {
    // The fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 random(7);
    int refused = 0;
    for (const RecordTable* table : tables::all)
        for (int i = 0; i < 40; ++i) {
            AnyRecord record(*table);
            RecordFiller(static_cast<unsigned>(i)).Fill(*table, record.Get());
            MsgPackEncoder encoder;
            encoder.WriteRecord(*table, record.Get());
            Bytes bytes = Taken(encoder);
            // One to three bytes are overwritten, by i % 3. A random value may equal the old one,
            // so some records stay whole.
            for (int hits = 1 + i % 3; hits; --hits)
                bytes[random() % bytes.size()] = static_cast<std::uint8_t>(random());
            // About half of the bodies are also cut short, by at most size - 1: of 10 bytes at
            // least one remains.
            bytes.resize(bytes.size() - random() % 2 * (random() % bytes.size()));
            try {
                MsgPackDecoder decoder(bytes);
                decoder.ReadRecord(*table, record.Get());
            } catch (const DecodeException&) {
                // Only DecodeException is caught; any other exception fails the test.
                ++refused;
            }
        }
    // Of 431 * 40 = 17240 bodies more than 1000 must be refused, which shows that the damage
    // really reaches the decoder.
    EXPECT_GT(refused, 1000);
}
