/*
 * Lets two clients of one world write to each other and compares everything that each of them has
 * heard. An Ear appends lines, answers and errors to one text in the order in which they arrive,
 * and most checks compare the whole text, so a line too many is noticed as well as a missing one.
 * `firstClient` belongs to the player at index 0 of players.Connected(), `network` to the one at
 * index 1.
 */
#include "GameServersTest.h"
#include "localworld/Residents.h"
#include "models/Listeners.h"
#include "protocol/chatmessagedata_struct.h"
#include "protocol/enum_chattype.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::NetworkManager;

namespace {

// Two players of one world, and what each of them hears.
class ChatTopicTest : public GameServersTest {
protected:
    struct Ear : Tracked {
        explicit Ear(NetworkManager& network) {
            auto& server = network.GetReceiver();
            server.A2C_recv_chat_messsage.Add(this, &Ear::OnLines);
            server.A2C_send_chat_message.Add(this, &Ear::OnAnswer);
            server.A2C_send_chat_wisper_error.Add(this, &Ear::OnError);
        }
        // A line of type 6 that says "Hello" becomes "6Hello ". The blank keeps it apart from what
        // comes next.
        void OnLines(const std::vector<chatmessagedata_struct>& lines) {
            for (const auto& line : lines)
                heard += std::to_string(line.chattype) + line.message + " ";
        }
        void OnAnswer(std::uint32_t result) { heard += result ? "refused " : "ok "; }
        void OnError() { heard += "nobody "; }
        std::string heard;
    };
    // AddClient turns `network` into the new client, so the first one has to be kept before it.
    // The second player enters only afterwards, through the new client.
    ChatTopicTest() : data(kSampleWorld) {
        first = Enter();
        firstClient = network;
        AddClient();
        second = Enter();
    }
    // The Ear begins to listen when its player is already in the field, so what he was sent on the
    // way isn't in its text.
    std::unique_ptr<Ear> Enter() {
        EnterField();
        return std::make_unique<Ear>(*network);
    }
    const MasterData data;
    Ref<NetworkManager> firstClient;
    std::unique_ptr<Ear> first, second;
};

}  // namespace

TEST_F(ChatTopicTest, LinesReachThoseWhomTheyAreMeantFor) {
    auto& one = *firstClient->GetSender();
    auto& other = *network->GetSender();
    // The speaker hears "ok " and not his own line; the other one hears the line with its type in
    // front.
    one.C2A_send_chat_message(enum_chattype::normal, "Hello", "");
    EXPECT_TRUE(Until([&] { return first->heard == "ok " && second->heard == "6Hello "; })) << second->heard;
    other.C2A_send_chat_message(enum_chattype::normal, "You?", "");
    EXPECT_TRUE(Until([&] { return first->heard == "ok 6You? "; })) << first->heard;
    other.C2A_send_chat_message(enum_chattype::party, "Where are you?", "");  // he has no party
    EXPECT_TRUE(Until([&] { return second->heard == "6Hello ok refused "; })) << second->heard;
    other.C2A_send_chat_message_by_id(enum_chattype::wisper, "Psst", players.Connected()[0]->id);
    EXPECT_TRUE(Until([&] { return first->heard == "ok 6You? 9Psst "; })) << first->heard;
    // Nobody has this id. The text expected below also shows that the whisper before it brought
    // its sender no "ok ": "nobody " follows directly on "refused ".
    other.C2A_send_chat_message_by_id(enum_chattype::wisper, "Psst", 4711);
    EXPECT_TRUE(Until([&] { return second->heard == "6Hello ok refused nobody "; })) << second->heard;
}

TEST_F(ChatTopicTest, WhoComesBackFindsTheLastLines) {
    firstClient->GetSender()->C2A_send_chat_message(enum_chattype::shut, "Hello", "");
    firstClient->GetSender()->C2A_send_chat_message_by_id(enum_chattype::wisper, "Psst", players.Connected()[1]->id);
    EXPECT_TRUE(Until([&] { return second->heard == "0Hello 9Psst "; })) << second->heard;
    // Coming into the area again repeats the line meant for all, but not the whisper, although
    // both had reached him.
    network->GetSender()->C2A_end_area_initialize(0);
    EXPECT_TRUE(Until([&] { return second->heard == "0Hello 9Psst 0Hello "; })) << second->heard;
    firstClient->GetSender()->C2A_end_area_initialize(0);  // his own ones, too
    EXPECT_TRUE(Until([&] { return first->heard == "ok 0Hello "; })) << first->heard;
}

TEST_F(ChatTopicTest, WhoIsAloneInHisGuildIsAnsweredByThoseWhomNobodyPlays) {
    // The guild is that of a resident, so the first player is the only one in it with a client.
    auto& guild = *players.guilds.Of(LocalWorld::kResidents[0].id);
    players.guilds.Enter(guild, players.Connected()[0]->id, 1);
    firstClient->GetSender()->C2A_send_chat_message(enum_chattype::guild, "Bye!", "");
    // Only a part is looked for, as he hears other things too, such as the answer to his own line.
    EXPECT_TRUE(Until([&] { return first->heard.find("7Sleep well") != std::string::npos; })) << first->heard;
    EXPECT_EQ(second->heard, "");
}

TEST_F(ChatTopicTest, ATravellerSaysWhoSheIsOnceAVisit) {
    constexpr std::uint32_t kTraveller = 1'000'599;
    const std::string greeting = "6Hello, Wanderer! I'm just passing through. ";
    const auto touch = [&] { network->GetSender()->C2A_block_objecttouch(0, kTraveller, true); };
    touch();
    EXPECT_TRUE(Until([&] { return second->heard == greeting; })) << second->heard;
    touch();
    // That nothing comes can't be waited for, so a second greeting is given some time in which it
    // could still arrive.
    EXPECT_FALSE(HappensSoon([&] { return second->heard != greeting; })) << second->heard;
    // Begins a new visit without a new connection: the login is raised by hand for the second
    // player, and she greets him once more.
    players.OnLogin.Raise(*players.Connected()[1]);
    touch();
    EXPECT_TRUE(Until([&] { return second->heard == greeting + greeting; })) << second->heard;
}
