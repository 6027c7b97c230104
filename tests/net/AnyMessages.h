#pragma once
#include <gtest/gtest.h>

#include <algorithm>

#include "core/NetworkManager.h"
#include "engine/Log.h"
#include "protocol/DispatcherClient.h"
#include "tests/net/RandomRecord.h"

// Each message has its own dice, so that a new one leaves order and arguments of all others as they are.
inline std::uint64_t DiceOf(std::uint64_t message, std::uint64_t round) {
    return message * (0x9e3779b97f4a7c15 + 2 * round);
}
// With anything in it.
inline void Raise(const Norwend::Network::DispatcherBase::Handler& message, std::uint64_t round) {
    Norwend::Network::AnyRecord arguments(message.arguments);
    RecordFiller(static_cast<std::uint32_t>(DiceOf(message.commandId, round) >> 32))
        .Fill(message.arguments, arguments.Get());
    message.raise(Norwend::Zoz::NetworkManager::GetInstance()->GetReceiver(), arguments.Get());
}

// Messages in any order, with anything in them. `wait` lets the game go on for a while. Lines of the log may only begin
// as `expected` says; that a drama doesn't exist is always told.
template <class F>
void SendAnything(F wait, std::vector<std::string> expected = {}) {
    expected.push_back("drama ");
    using namespace Norwend::Network;
    std::vector<const DispatcherBase::Handler*> messages;
    for (const auto& [commandId, handler] : Norwend::Zoz::NetworkManager::GetInstance()->GetReceiver().HandlerMap())
        messages.push_back(handler);
    for (std::uint64_t round = 0; round < 10; ++round) {
        std::ranges::sort(messages, {}, [round](const auto* message) { return DiceOf(message->commandId, round); });
        for (const auto* message : messages) {
            const Log::Capture log;
            Raise(*message, round);
            for (const std::string& line : log.Lines())
                EXPECT_TRUE(std::ranges::any_of(expected, [&](const auto& start) { return line.starts_with(start); }))
                    << std::hex << message->commandId << ": " << line;
        }
        wait();
    }
}
