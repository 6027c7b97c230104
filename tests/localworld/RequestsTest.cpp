/*
 * Sends the requests that are answered by name to the area server as raw frames, four rounds with
 * different arguments, and checks that each one brings exactly one answer. The fixture enters the
 * game as usual, then talks through a second connection whose frames are merely counted by message
 * number. Which answer to expect isn't listed: the request's own refuse function runs against a
 * sink that notes the message it would send.
 */
#include <set>

#include "GameServersTest.h"
#include "localworld/Requests.h"
#include "net/ByteOrder.h"
#include "net/Connection.h"
#include "net/QueuedDispatcher.h"
#include "protocol/CommandIds.h"
#include "tests/net/RandomRecord.h"

using namespace Norwend::Network;
using namespace Norwend::Network::mission_protocol;

namespace {

// A player who sends any bytes by another connection, and counts what he hears.
class RequestsTest : public GameServersTest {
protected:
    RequestsTest() {
        EnterGame();
        EXPECT_TRUE(Until([this] { return connection.IsConnected(); }));
        SenderClient(connection).request_ready(userToken, accessToken, 2);
    }
    void Frame() override {
        GameServersTest::Frame();
        connection.SendQueueFunction();
        frames->PollAll();
    }
    // The ping marks the end: its pong shows that the server has got past the request sent before
    // it. The counts must be emptied before the ping goes out, or an old pong would end the wait
    // at once.
    bool Ask(std::uint64_t message, const RecordTable& arguments, const void* values) {
        MsgPackEncoder encoder;
        encoder.WriteArrayHeader(1);
        encoder.Write(message);
        encoder.WriteRecord(arguments, values);
        std::vector<std::uint8_t> frame(kHeaderSize);
        // The length is that of the body alone: for 20 bytes of MsgPack it says 20, and the header
        // comes on top.
        StoreLittleEndian(frame.data(), static_cast<std::uint32_t>(encoder.Bytes().size()));
        frame.insert(frame.end(), encoder.Bytes().begin(), encoder.Bytes().end());
        connection.Send(frame);
        heard.clear();
        SenderClient(connection).C2A_ping(0);
        return Until([this] { return heard.contains(CommandIds::A2C_pong); }, std::chrono::seconds(20));
    }

    std::map<std::uint64_t, int> heard;  // how often, by message
    // Declared between the map that its callback fills and the connection that is built with it,
    // so each exists before it is used and outlives its user.
    const std::shared_ptr<QueuedDispatcher> frames =
        std::make_shared<QueuedDispatcher>([this](const WorkBuffer& frame) { ++heard[frame.CommandID()]; }, nullptr);
    Connection connection{"127.0.0.1", world.areaServer.Port(), frames};
};

// The message that somebody sends.
class Sent : public FrameSink {
public:
    std::uint64_t message = 0;

private:
    void Send(std::span<const std::uint8_t> frame) override {
        message = WorkBuffer(frame.subspan(kHeaderSize)).CommandID();
    }
};

}  // namespace

// But what belongs to a room or a battle is heard only there, and some lead elsewhere or are answered in another way.
static bool IsAnsweredByName(const std::string& request) {
    static const std::set<std::string> kOthers{
        "C2A_request_battle_escape",   "C2A_request_battle_monitor",          "C2A_request_buy_shopitem",
        "C2A_request_create_duelroom", "C2A_request_monster_favorability_up", "C2A_request_norwendbattle_returnbattle"};
    return request.starts_with("C2A_") && !kOthers.contains(request);
}
TEST_F(RequestsTest, EachHasOneAnswerWhateverItSays) {
    const DispatcherServer messages;
    std::map<std::string, const DispatcherBase::Handler*> requests;
    for (const auto& [message, handler] : messages.HandlerMap())
        if (const auto* request = LocalWorld::FindRequest(message); request && IsAnsweredByName(request->name))
            requests[request->name] = handler;
    // An empty or shrunken table would otherwise let the loops pass without asking much.
    ASSERT_GT(requests.size(), 300u);
    for (unsigned seed = 0; seed < 4; ++seed)
        for (const auto& [name, handler] : requests) {
            AnyRecord arguments(handler->arguments);
            // Round 0 keeps the arguments as AnyRecord makes them; rounds 1 to 3 fill them from a
            // seed that differs by round and command.
            if (seed)
                RecordFiller(seed + static_cast<unsigned>(handler->commandId))
                    .Fill(handler->arguments, arguments.Get());
            Sent answer;
            SenderServer sender(answer);
            LocalWorld::FindRequest(handler->commandId)->refuse(sender, 0);
            ASSERT_TRUE(Ask(handler->commandId, handler->arguments, arguments.Get())) << name;
            EXPECT_EQ(heard[answer.message], 1) << name << " with seed " << seed;
        }
}
