#pragma once
#include <gtest/gtest.h>

#include <algorithm>

#include "core/NetworkManager.h"
#include "engine/Log.h"
#include "protocol/DispatcherClient.h"
#include "tests/net/RandomRecord.h"

// Messages in any order, with anything in them. `wait` lets the game go on for a while. Lines of the log may only begin
// as `expected` says; that a drama doesn't exist is always told.
template <class F>
void SendAnything(F wait, std::vector<std::string> expected = {}) {
    expected.push_back("drama ");
    using namespace Norwend::Network;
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
                EXPECT_TRUE(std::ranges::any_of(expected, [&](const auto& start) { return line.starts_with(start); }))
                    << std::hex << message->commandId << ": " << line;
        }
        wait();
    }
}
