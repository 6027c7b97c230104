#pragma once
// Only for connections: the socket and its thread. Shared by both sides, which differ in how a header tells its length.
#include <asio.hpp>
#include <atomic>
#include <deque>
#include <mutex>

#include "QueuedDispatcher.h"

namespace Norwend::Network {

struct ConnectionEvent {
    enum Kind { kConnected, kConnectError, kReadError, kSendError } kind;
    std::string text;
};

class ConnectionIo : public std::enable_shared_from_this<ConnectionIo> {
public:
    using LoadLength = std::uint32_t (*)(const std::uint8_t* header);
    ConnectionIo(std::shared_ptr<QueuedDispatcher> frames, LoadLength loadLength);

    void Connect(const std::string& host, int port);
    void Accept(asio::ip::tcp::socket socket);  // an accepted one, of any context
    void Write(std::vector<std::uint8_t> bytes);
    void Close();
    std::vector<ConnectionEvent> TakeEvents();

    std::atomic<bool> connected{false};
    std::atomic<std::uint64_t> sentBytes{0}, receivedBytes{0};

private:
    void Run();  // starts the thread; it keeps this object alive until it ends
    void Tell(ConnectionEvent::Kind kind, std::string text = {});
    void Established();
    void ReadHeader();
    void ReadBody(std::size_t already);
    void ReadFailed(const asio::error_code& error);
    void WriteNext();

    asio::io_context context_;
    asio::executor_work_guard<asio::io_context::executor_type> work_;
    asio::ip::tcp::resolver resolver_;
    asio::ip::tcp::socket socket_;
    const std::shared_ptr<QueuedDispatcher> frames_;
    const LoadLength loadLength_;
    std::array<std::uint8_t, kHeaderSize> header_{};
    std::size_t bodySize_ = 0;
    Frame frame_;
    std::deque<std::vector<std::uint8_t>> writes_;
    std::atomic<bool> closed_{false};
    std::mutex lock_;
    std::vector<ConnectionEvent> events_;
};

}  // namespace Norwend::Network
