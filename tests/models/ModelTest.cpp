/*
 * Checks what the model base class gives every model: subscribing to server messages, waiting for
 * an answer, and being reset or deleted when the game returns to the title. Two small models stand
 * in for real ones, one that asks and listens and one that survives the reset. The place of new
 * entries in OrderedMap is checked here as well.
 */
#include "masterdata/TextOf.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;

namespace {

// AskReady may ask again while an answer is pending, whereas Claim is refused until then. Both are
// settled by the same message, through Answered() in OnReady.
class Diary : public Model<Diary> {
public:
    Diary() { On(&DispatcherClient::response_ready, &Diary::OnReady); }
    bool AskReady() {
        return Ask([](SenderClient& sender) { sender.C2A_request_flag(3); });
    }
    bool Claim() {
        return AskOnce([](SenderClient& sender) { sender.C2A_request_flag(3); });
    }
    using IModel::IsAwaitingAnswer;
    std::vector<std::uint32_t> results;

private:
    void OnReady(std::uint32_t result) {
        // Ends the wait. Without it Claim would stay refused after the answer had come.
        Answered();
        results.push_back(result);
    }
};

class Calendar : public Model<Calendar> {
public:
    // With false, ResetModelAll calls Reset on the same object instead of deleting it, so
    // references to it stay valid.
    bool IsResetOnDelete() const override { return false; }
    void Reset() override { ++resets; }
    int resets = 0;
};

}  // namespace

class ModelBaseTest : public GameTest {
protected:
    TestServer server;
};

TEST_F(ModelBaseTest, HearsEachMessageOnceUntilItIsDetached) {
    Diary& diary = Diary::Get();
    diary.OnSetupReceiver();
    // A second setup must not subscribe twice, or the one message below would be recorded twice.
    diary.OnSetupReceiver();
    server.sender.response_ready(0);
    EXPECT_EQ(diary.results, (std::vector<std::uint32_t>{0}));
    diary.OnRemoveReceiver();
    server.sender.response_ready(5);
    EXPECT_EQ(diary.results.size(), 1u);
}

TEST_F(ModelBaseTest, WaitsForAnAnswerOnlyAsLongAsOneMayCome) {
    Diary& diary = Diary::Get();
    diary.OnSetupReceiver();
    EXPECT_TRUE(diary.AskReady());
    EXPECT_TRUE(diary.IsAwaitingAnswer());
    server.sender.response_ready(0);
    EXPECT_FALSE(diary.IsAwaitingAnswer());
    EXPECT_TRUE(diary.AskReady());
    const auto network = Norwend::Zoz::NetworkManager::GetInstance();
    network->DisconnectServer();
    network->OnDisconnectedActionServer.Raise("Read");
    EXPECT_FALSE(diary.IsAwaitingAnswer());
    EXPECT_FALSE(diary.AskReady());  // nobody to ask
    EXPECT_FALSE(diary.IsAwaitingAnswer());
}

TEST_F(ModelBaseTest, TheTitleKeepsSomeModelsAndForgetsTheOthers) {
    // The 7 serves as a mark: if it is gone afterwards, Get() has made a new Diary.
    Diary::Get().results = {7};
    Calendar& calendar = Calendar::Get();
    Database::ResetModelAll();
    EXPECT_EQ(&Calendar::Get(), &calendar);
    EXPECT_EQ(calendar.resets, 1);
    EXPECT_FALSE(Diary::Exists());
    EXPECT_TRUE(Diary::Get().results.empty());
}

TEST(OrderedMap, ANewEntryTakesTheLastPlaceThatBecameFree) {
    OrderedMap<int, char> map;
    for (int i = 0; i < 5; ++i)
        map[i] = static_cast<char>('a' + i);
    // Places 1 and 3 become free, 3 last. So 9 takes place 3, 8 takes place 1, and 7 finds none
    // free and goes to the end: a y c x e z.
    map.Erase(1);
    map.Erase(3);
    map[9] = 'x';
    map[8] = 'y';
    map[7] = 'z';
    std::string order;
    for (const auto& [key, value] : map)
        order += value;
    EXPECT_EQ(order, "aycxez");
    EXPECT_FALSE(map.Contains(1));
    EXPECT_EQ(*map.Find(7), 'z');
}

TEST_F(ModelBaseTest, ASecondTapClaimsNothing) {
    auto& diary = Diary::Get();
    diary.OnSetupReceiver();
    EXPECT_TRUE(diary.Claim());
    EXPECT_FALSE(diary.Claim());
    // Any result settles the claim, not only 0.
    server.sender.response_ready(400);
    EXPECT_TRUE(diary.Claim());
}

class SilentServerTest : public RunningGame {
protected:
    SilentServerTest() : RunningGame("{}") {}
};

TEST_F(SilentServerTest, AnAnswerThatNeverComesIsAwaitedForHalfAMinute) {
    auto& diary = Diary::Get();
    diary.OnSetupReceiver();
    diary.AskReady();
    Wait(20);
    // The limit counts from the latest request. After 40 seconds this one is only 20 old, so the
    // game still waits; 11 more make it 31 and end the wait.
    diary.AskReady();
    Wait(20);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    Wait(11);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_ERROR_COMMUNICATION"));
    EXPECT_TRUE(diary.Claim());
    server.sender.response_ready(0);
    // An answer also calls off the time limit, so no message may appear after another 31 seconds.
    Wait(31);
    EXPECT_EQ(Told(), "");
}
