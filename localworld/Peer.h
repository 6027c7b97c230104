#pragma once
#include <memory>

#include "localworld/protocol/DispatcherServer.h"
#include "localworld/protocol/SenderServer.h"

namespace Norwend::Network {
class ConnectionIo;
class QueuedDispatcher;
}  // namespace Norwend::Network

namespace LocalWorld {

// The server's end of a connection that a client has opened: what it receives is an event, what it answers an
// operation.
class Peer final : public Tracked, private Norwend::Network::FrameSink {
public:
    explicit Peer(std::shared_ptr<Norwend::Network::QueuedDispatcher> frames,
                  std::shared_ptr<Norwend::Network::ConnectionIo> io);
    ~Peer();

    Norwend::Network::mission_protocol::DispatcherServer receiver;
    Norwend::Network::mission_protocol::SenderServer sender{*this};

    void Poll();                                        // handles what has arrived
    std::function<bool(std::uint64_t message)> admits;  // asked before each; without it all are handled
    bool IsConnected() const;
    void Close();
    void SendRaw(std::string_view bytes);  // whatever a client should have to cope with

private:
    friend class Listener;
    void Send(std::span<const std::uint8_t> frame) override;

    const std::shared_ptr<Norwend::Network::QueuedDispatcher> frames_;
    const std::shared_ptr<Norwend::Network::ConnectionIo> io_;
};

// Accepts clients on a loopback port.
class Listener {
public:
    explicit Listener(int port = 0);  // 0 takes a free one
    ~Listener();
    int Port() const;
    std::unique_ptr<Peer> Accept();  // the next client that waits, or null

private:
    struct Io;
    const std::unique_ptr<Io> io_;
};

}  // namespace LocalWorld
