/*
 * Puts a network manager into the game whose frames go straight to the test's handlers, and hands
 * the test's frames straight to the game's receiver.
 */
#include "TestServer.h"

#include "app/NetworkEvents.h"
#include "engine/Scene.h"
#include "net/ByteOrder.h"
#include "net/WorkBuffer.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

using namespace Norwend;

class TestServer::Network : public Zoz::NetworkManager, private Norwend::Network::FrameSink {
public:
    explicit Network(TestServer& server) : server_(server) {
        sender_ = std::make_unique<Norwend::Network::mission_protocol::SenderClient>(static_cast<FrameSink&>(*this));
    }

    bool IsConnect() const override { return true; }

private:
    void Send(Frame frame) override { server_.Receive(frame); }
    TestServer& server_;
};

// The message's number is the eight big-endian bytes that end where the arguments begin.
static void Call(Network::DispatcherBase& dispatcher, std::span<const std::uint8_t> frame) {
    const auto arguments = frame.subspan(Network::kArgumentsOffset);
    dispatcher.Call(Network::LoadBigEndian<std::uint64_t>(arguments.data() - sizeof(std::uint64_t)), arguments);
}

TestServer::TestServer() {
    Zoz::NetworkManager::SetInstance(std::make_shared<Network>(*this));
    Zoz::NetworkManager::GetInstance()->InitializeManager();
    Zoz::NetworkEvents::GetInstance().Listen(*Zoz::NetworkManager::GetInstance());
    // Without a scene at this moment nothing is delivered by itself, and the test has to call
    // Deliver.
    if (currentScene)
        currentScene->onInput.Add(this, &TestServer::Deliver);
}

TestServer::~TestServer() {
    Zoz::NetworkManager::SetInstance(nullptr);
}

void TestServer::Receive(Frame frame) {
    isAsked_ = true;
    Call(receiver, frame);
    isAsked_ = false;
}

void TestServer::Send(Frame frame) {
    if (isAsked_)
        answers_.emplace_back(frame.begin(), frame.end());
    else
        Call(Zoz::NetworkManager::GetInstance()->GetReceiver(), frame);
}

void TestServer::Deliver() {
    // The list is emptied before the loop: a delivered answer may make the game ask again, and
    // what is answered then goes into the new list and waits for the next delivery.
    for (const auto& answer : std::exchange(answers_, {}))
        Send(answer);
}
