/*
 * Checks when a coroutine that has asked the server for something goes on. It may be resumed by
 * the answer with its serial, by a refusal, by the time limit or by a lost connection, and it
 * isn't resumed at all once its object is inactive. The component sends the request, waits and
 * adds the outcome to a string, which the tests read and empty after two frames. The fixture notes
 * the serials that reach the server, which tells a swallowed request from a sent one.
 */
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "masterdata/TextOf.h"
#include "models/Answer.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "tests/TestServer.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using State = Norwend::Network::mission_protocol::enum_result_state;

// Whoever wears what he is told, and says how it went.
class Wearer : public Component {
public:
    Routine Wear(std::uint32_t serial, std::uint64_t costume) {
        const auto answer = AskFor(
            &DispatcherClient::A2C_response_costume_equip,
            [=](SenderClient& sender) { sender.C2A_request_costume_equip(serial, costume); }, serial);
        co_await answer;
        // The message holds result, serial and costume, so (0, 2, 8) gives "wears 8 ". The costume
        // is read only once Worked has agreed, because after a time-out or a lost connection no
        // message has come to read it from.
        said += answer.Worked({}, "DIC_EVOLUTION_FAILED_ERROR_MESSAGE")
                    ? "wears " + std::to_string(std::get<2>(*answer)) + " "
                    : "doesn't ";
    }
    std::string said;
};
COMPONENT(Wearer);

class AnswerTest : public WindowGame {
public:
    void OnAsked(std::uint32_t serial) { asked += std::to_string(serial) + " "; }

protected:
    AnswerTest() { server.receiver.C2A_request_costume_equip.Add(this, &AnswerTest::OnAsked); }
    void Wear(std::uint32_t serial) { wearer.Start(wearer.Wear(serial, 7)); }
    std::string Said() {
        Frames(2);
        return std::exchange(wearer.said, "");
    }
    TestServer server;
    Wearer& wearer = ui.AddChild("Wearer").Add<Wearer>();
    std::string asked;
};

TEST_F(AnswerTest, BelongsToWhoeverHasAsked) {
    Wear(1);
    Wear(2);
    Wear(2);  // a second tap
    EXPECT_EQ(asked, "1 2 ");
    EXPECT_EQ(Said(), "");
    server.sender.A2C_response_costume_equip(0, 2, 8);
    EXPECT_EQ(Said(), "wears 8 ");
    // Serial 1 is still unanswered, so the sign of waiting has to stay although serial 2 is done.
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    // The refusal bears serial 0, not 1, and must still end the wait for serial 1.
    server.sender.A2C_response_costume_equip(State::error_less_item, 0, 0);  // a refusal tells no more
    EXPECT_EQ(Said(), "doesn't ");
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_EVOLUTION_FAILED_ERROR_MESSAGE"));
    // Serial 2 was answered, so it may be asked for again.
    Wear(2);
    EXPECT_EQ(asked, "1 2 2 ");
}

TEST_F(AnswerTest, IsAwaitedNoLongerThanItMayCome) {
    const struct {
        std::function<void()> end;
        const char *said, *told;
    } cases[] = {{[this] { wearer.GetObject().SetActive(false); }, "", ""},
                 {[this] { Wait(31); }, "doesn't ", "DIC_ERROR_COMMUNICATION"},
                 {[] { Norwend::Zoz::NetworkManager::GetInstance()->DisconnectServer(); }, "doesn't ", ""}};
    for (const auto& [end, said, told] : cases) {
        // The first case switches the object off, and the later ones need it active to start the
        // coroutine.
        wearer.GetObject().SetActive(true);
        Wear(1);
        EXPECT_TRUE(CommunicationWaiting::IsWaiting());
        end();
        EXPECT_EQ(Said(), said);
        EXPECT_FALSE(CommunicationWaiting::IsWaiting());
        EXPECT_EQ(Told(), *told ? Norwend::Zoz::TextOf(told) : "");
    }
    Wear(1);  // nobody is there
    EXPECT_EQ(asked, "1 1 1 ");
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

TEST_F(AnswerTest, IsNotAskedForWithoutANetwork) {
    const Device::Fixed phone({.reachability = Device::Reachability::NotReachable});
    Wear(1);
    EXPECT_EQ(Said(), "doesn't ");
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_ERROR_COMMUNICATION"));
    EXPECT_EQ(asked, "");
}
