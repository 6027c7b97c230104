#pragma once
// Only for connections: the socket and its thread. Shared by both sides, which differ in how a header tells its length.
#include <asio.hpp>
#include <atomic>
#include <deque>
#include <mutex>

#include "FrameCutter.h"
#include "QueuedDispatcher.h"

namespace Norwend::Network {

struct ConnectionEvent {
    enum Kind { kConnected, kConnectError, kReadError, kSendError, kFatalError } kind;
    std::string text;
};

class ConnectionIo : public std::enable_shared_from_this<ConnectionIo> {
public:
    ConnectionIo(std::shared_ptr<QueuedDispatcher> frames, FrameCutter::LoadLength loadLength);

    void Connect(const std::string& host, int port);
    void Accept(asio::ip::tcp::socket socket);  // an accepted one, of any context
    void Write(std::vector<std::uint8_t> bytes);
    void Close();
    std::vector<ConnectionEvent> TakeEvents();

    bool IsConnected() const { return established_ && !closed_; }
    bool IsClosed() const { return closed_; }

    std::atomic<std::uint64_t> sentBytes{0}, receivedBytes{0}, arrivedBytes{0};

private:
    void Run();  // starts the thread; it keeps this object alive until it ends
    void Tell(ConnectionEvent::Kind kind, std::string text = {});
    void LimitAddress();
    void Established();
    void Read();
    void ReadFailed(std::string why);
    void WriteNext();
    void WriteFailed(std::string why);

    asio::io_context context_;
    asio::executor_work_guard<asio::io_context::executor_type> work_;
    asio::ip::tcp::resolver resolver_;
    asio::ip::tcp::socket socket_;
    asio::steady_timer patience_;  // with an address that others come after
    const std::shared_ptr<QueuedDispatcher> frames_;
    FrameCutter cutter_;
    std::array<std::uint8_t, 64 * 1024> received_;
    std::deque<std::vector<std::uint8_t>> writes_;
    std::size_t waitingBytes_ = 0;  // in them
    bool writeFailed_ = false, isLost_ = false;
    std::atomic<bool> established_{false}, closed_{false};
    std::mutex lock_;
    std::vector<ConnectionEvent> events_;
};

}  // namespace Norwend::Network
