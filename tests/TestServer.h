#pragma once
#include "core/NetworkManager.h"
#include "localworld/protocol/DispatcherServer.h"
#include "localworld/protocol/SenderServer.h"

// The other side of the game's connection, within the test:
//
//     TestServer server;
//     server.sender.A2C_update_inventory(...);                      // what the game is told
//     server.receiver.C2A_request_flag.Add(this, &Test::OnFlag);    // what the game asks
//
// Messages arrive inside the call. What the server answers while it is being asked comes with the next frame, or with
// Deliver: the game has to end its request first. A ServerClock is made after it.
class TestServer : public Tracked, private Norwend::Network::FrameSink {
public:
    TestServer();
    ~TestServer();

    Norwend::Network::mission_protocol::DispatcherServer receiver;
    Norwend::Network::mission_protocol::SenderServer sender{*this};

    void Deliver();

private:
    using Frame = std::span<const std::uint8_t>;
    class Network;
    void Send(Frame frame) override;
    void Receive(Frame frame);

    std::vector<std::vector<std::uint8_t>> answers_;
    bool isAsked_ = false;
};
