#include <algorithm>

#include "engine/Log.h"
#include "protocol/DispatcherClient.h"
#include "tests/ServerGame.h"
#include "tests/net/RandomRecord.h"

using namespace Norwend::Network;

namespace {

class AnyMessageTest : public ServerGame {
protected:
    AnyMessageTest() : ServerGame(kSampleWorld) {}
};

}  // namespace

// Messages in any order, with anything in them, while the player is in the field.
TEST_F(AnyMessageTest, BreaksNoModel) {
    auto& receiver = Norwend::Zoz::NetworkManager::GetInstance()->GetReceiver();
    std::vector<const DispatcherBase::Handler*> messages;
    for (const auto& [commandId, handler] : receiver.HandlerMap())
        messages.push_back(handler);
    std::ranges::sort(messages, {}, &DispatcherBase::Handler::commandId);

    std::mt19937 random(7);
    for (int round = 0; round < 10; ++round) {
        std::shuffle(messages.begin(), messages.end(), random);
        for (const auto* message : messages) {
            AnyRecord arguments(message->arguments);
            RecordFiller(random()).Fill(message->arguments, arguments.Get());
            const Log::Capture log;
            message->raise(receiver, arguments.Get());
            for (const std::string& line : log.Lines())
                EXPECT_TRUE(line.starts_with("not built yet")) << std::hex << message->commandId << ": " << line;
        }
        Wait(0.5f);
    }
}
