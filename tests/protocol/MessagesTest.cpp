/*
 * Pins down the bytes that the generated operations send and what the client's dispatcher accepts.
 * The fixture is itself the sink of a client and a server sender, so frames from both gather in
 * one list in the order of sending. Expected frames are written out in hex: a length, four zero
 * bytes, the command id and the arguments as a MessagePack array. For reading, arguments go
 * straight into the dispatcher, and the handler notes two values from them.
 */
#include <gtest/gtest.h>

#include "localworld/protocol/SenderServerOperations.h"
#include "net/NetworkDataList.h"
#include "protocol/CommandIds.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClientOperations.h"
#include "protocol/battleformation_struct.h"
#include "protocol/enum_evolution_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/equipboardslot_struct.h"
#include "protocol/stack_item_struct.h"
#include "tests/net/Hex.h"

using namespace Norwend::Network;
using namespace Norwend::Network::mission_protocol;

namespace {

class MessagesTest : public testing::Test, protected FrameSink, public Tracked {
public:
    // Notes one value from the outer arguments and one from the nested struct, so a test sees that
    // both levels were decoded.
    void OnItemConverted(std::uint32_t result, std::uint32_t, const stack_item_struct& anima) {
        heard.push_back(result);
        heard.push_back(anima.count);
    }

protected:
    void Send(std::span<const std::uint8_t> frame) override { frames.emplace_back(frame.begin(), frame.end()); }

    SenderClientOperations client{*this};
    SenderServerOperations server{*this};
    DispatcherClient dispatcher;
    // Shared by client and server: an index into it counts the frames of both.
    std::vector<Bytes> frames;
    std::vector<std::uint32_t> heard;
};

}  // namespace

TEST_F(MessagesTest, TheClientSendsTheSameBytesInEachWay) {
    client.C2A_request_flag(5);
    client.SendC2A_request_flag(5);
    // No answer ever comes in this test, so a callback that runs would mean that sending alone had
    // called it.
    client.C2A_request_flag(5, [](std::uint64_t) { FAIL(); });
    client.SendC2A_request_flag(5, [](std::uint64_t) { FAIL(); });
    // The length 0c is 12: ten bytes for 91, cf and the eight of the id, then 91 05 for an array
    // with the one argument 5. The client writes it little-endian.
    EXPECT_EQ(frames, std::vector<Bytes>(4, Hex("0c 00 00 00 00 00 00 00 91 cf 06 3c 56 83 1b cd 1f eb 91 05")));
}

TEST_F(MessagesTest, TheServerSendsTheseBytes) {
    server.A2C_battle_screen_fade_in(0);
    server.A2C_response_evolution(0, 1, 2, enum_evolution_type::mutation, 3, 4);
    server.A2C_response_anima_converter_take(0, 12, {1001, 3});
    server.A2C_update_battleformation(7, {});
    server.A2C_response_equipment_board_remove(0, 12, 3, {4, 5}, {{100}, {}}, {{7, 2}});
    // Here the length is big-endian. In the third frame 1001 is 0x3e9, too large for a single
    // byte, so it is written as cd 03 e9, while the count 3 stays one byte. An empty list still
    // takes its place as 90.
    EXPECT_EQ(frames, (std::vector<Bytes>{
                          Hex("00 00 00 0c 00 00 00 00 91 cf 0d 69 be 11 ac bc c3 cf 91 00"),
                          Hex("00 00 00 11 00 00 00 00 91 cf 03 05 b9 bf 00 44 59 1b 96 00 01 02 01 03 04"),
                          Hex("00 00 00 12 00 00 00 00 91 cf 00 1b ce 17 e1 01 6d 42 93 00 0c 92 cd 03 e9 03"),
                          Hex("00 00 00 0d 00 00 00 00 91 cf 08 da 1a f8 de 53 4d 60 92 07 90"),
                          Hex("00 00 00 19 00 00 00 00 91 cf 07 57 2f 79 ae 3e 7f 26 96 00 0c 03 92 04 05 92 91 64 90 "
                              "91 92 07 02"),
                      }));
}

TEST_F(MessagesTest, BoxedValuesGoInOneFrameAnArgumentOrAllInOne) {
    const BoxedList zeros(3, Hex("00"));
    // Cuts off the header and the command id, so the expectations below show the arguments alone.
    const auto arguments = [&](std::size_t frame) {
        return Bytes(frames.at(frame).begin() + kArgumentsOffset, frames[frame].end());
    };
    // The count decides how much is taken: zeros holds three values, but with 2 just two of them
    // are sent. This operation sends a frame for each of its lists.
    server.SendA2C_response_title_equip(zeros, {Hex("01"), Hex("02")}, 2);
    EXPECT_EQ(arguments(0), Hex("91 92 00 00"));
    EXPECT_EQ(arguments(1), Hex("91 92 01 02"));
    EXPECT_THROW(server.SendA2C_response_title_equip(zeros, {Hex("01"), Hex("02")}, 3), std::invalid_argument);
    EXPECT_EQ(frames.size(), 3u);  // the first argument was already under way

    // The four lists share one frame here, so a list that is too short throws before anything is
    // sent, and the number of frames stays at 4.
    client.SendC2A_request_legendaryboss_team_ranking_range(zeros, zeros, zeros, zeros, 1);
    EXPECT_EQ(arguments(3), Hex("94 91 00 91 00 91 00 91 00"));
    EXPECT_THROW(client.SendC2A_request_legendaryboss_team_ranking_range(zeros, zeros, zeros, {}, 1),
                 std::invalid_argument);
    // The second value has no bytes at all, which is refused as well, though the list is long
    // enough for the count.
    EXPECT_THROW(client.SendC2A_request_flag({Hex("01"), {}}, 2), std::invalid_argument);
    EXPECT_EQ(frames.size(), 4u);

    NetworkDataList<stack_item_struct> list(0);
    list.Add(1, {1, 0});
    list.Add(2, {2, 0});
    // Key 1 is added twice and removed once, after which just the entry under 2 may be left.
    list.Add(1, {3, 0});
    list.Remove(1);
    EXPECT_EQ(list.Count(), 1u);
    // The list's array with its count must give the same frame as the plain operation with that
    // one item.
    server.SendA2C_request_animalist(list.GetArray(), list.Count());
    server.A2C_request_animalist({{2, 0}});
    EXPECT_EQ(frames[4], frames[5]);
}

TEST_F(MessagesTest, OnlyWhatCanBeReadWholeIsRaised) {
    dispatcher.A2C_response_anima_converter_take.Add(this, &MessagesTest::OnItemConverted);
    const auto isRaised = [&](std::string_view arguments, std::uint64_t id) {
        heard.clear();
        try {
            dispatcher.Call(id, Hex(arguments));
        } catch (const DecodeException&) {
            // Whether a bad message throws or is passed over is left open. What counts is that no
            // handler ran before the exception.
            EXPECT_TRUE(heard.empty());
        }
        return heard;
    };
    using Heard = std::vector<std::uint32_t>;
    const struct {
        const char* arguments;
        Heard heard;
    } cases[] = {
        {"93 01 02 92 03 04", {1, 4}},
        {"94 01 02 93 03 04 a1 61 c0", {1, 4}},  // more than is known
        {"93 c0 02 92 03 c3", {0, 1}},           // nil and true
        {"92 01 02", {}},
        {"93 01 02 91 03", {}},
        {"93 01 02 c0", {}},
        {"93 ff 02 92 03 04", {}},
        {"94 01 02 92 03 04 c1", {}},
        {"93 01 02 92 03", {}},
        {"01", {}},
        {"c0", {}},
        {"", {}},
    };
    for (const auto& [arguments, expected] : cases)
        EXPECT_EQ(isRaised(arguments, CommandIds::A2C_response_anima_converter_take), expected) << arguments;
    EXPECT_EQ(isRaised("91 01", CommandIds::C2A_request_flag), Heard{});  // goes the other way
}

TEST(Protocol, ResultsCompareWithPlainNumbers) {
    const std::uint32_t result = 0;
    // Compiling is part of the check: the enumerator compares without a cast with the type in
    // which handlers receive a result.
    EXPECT_TRUE(enum_result_state::success == result);
}
