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
    for (std::uint64_t round = 0; round < 10; ++round) {
        // Each has its own dice, so that a new message leaves order and arguments of all others as they are.
        const auto dice = [round](const DispatcherBase::Handler* message) {
            return message->commandId * (0x9e3779b97f4a7c15 + 2 * round);
        };
        std::ranges::sort(messages, {}, dice);
        for (const auto* message : messages) {
            AnyRecord arguments(message->arguments);
            RecordFiller(static_cast<std::uint32_t>(dice(message) >> 32)).Fill(message->arguments, arguments.Get());
            const Log::Capture log;
            message->raise(receiver, arguments.Get());
            for (const std::string& line : log.Lines())
                EXPECT_TRUE(std::ranges::any_of(expected, [&](const auto& start) { return line.starts_with(start); }))
                    << std::hex << message->commandId << ": " << line;
        }
        wait();
    }
}
