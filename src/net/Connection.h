#pragma once
#include <string>

#include "SenderBase.h"
#include "engine/Callback.h"

namespace Norwend::Network {

class ConnectionIo;
class QueuedDispatcher;

// The TCP connection to the current game server, one object for each attempt. Look-up, connecting, reading and writing
// run on a thread of their own; received frames go to the queue, everything else is told on the main thread by
// RaiseEvents.
class Connection final : public FrameSink {
public:
    Connection(const std::string& host, int port, std::shared_ptr<QueuedDispatcher> frames);
    ~Connection();
    Connection(const Connection&) = delete;

    bool IsConnected() const;
    bool IsCanSend() const { return IsConnected(); }

    // Queues a frame for the next flush. A frame for a connection that isn't up is dropped.
    void Send(std::span<const std::uint8_t> frame) override;
    // Hands everything queued to the socket, in one write. Once a frame of the game.
    void SendQueueFunction();
    // Calls back what has happened since the last time, after the frames that came before it.
    void RaiseEvents();

    void Close();    // ends the connection, then raises OnDisconnected
    void Dispose();  // ends the connection; nothing is raised any more

    std::uint64_t SentBytes() const;
    std::uint64_t ReceivedBytes() const;  // in whole frames
    std::uint64_t ArrivedBytes() const;   // with those of a frame that is still on its way

    Callback<> OnConnectComplete;
    Callback<const std::string&> ConnectionErrorCallback;  // "Connect Error."
    Callback<const std::string&> OnReadError;              // the connection is lost, also when the server closed it
    Callback<const std::string&> SendErrorCallback;
    Callback<const std::string&> OnDisconnectedWithError;  // the connection's own thread has failed
    Callback<> OnDisconnected;

private:
    const std::shared_ptr<QueuedDispatcher> frames_;
    const std::shared_ptr<ConnectionIo> io_;
    std::vector<std::uint8_t> queue_;
};

}  // namespace Norwend::Network
