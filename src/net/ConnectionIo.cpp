#include "ConnectionIo.h"

#include <thread>

#include "ByteOrder.h"
#include "engine/Log.h"

namespace Norwend::Network {

using asio::ip::tcp;

ConnectionIo::ConnectionIo(std::shared_ptr<QueuedDispatcher> frames, LoadLength loadLength)
    : work_(asio::make_work_guard(context_)),
      resolver_(context_),
      socket_(context_),
      frames_(std::move(frames)),
      loadLength_(loadLength) {}

// The thread is its own master: a look-up that takes its time must not hold up whoever closes the connection.
void ConnectionIo::Run() {
    std::thread([self = shared_from_this()] {
        try {
            self->context_.run();
        } catch (...) {
            Log::Caught("connection");
        }
    }).detach();
}

void ConnectionIo::Tell(ConnectionEvent::Kind kind, std::string text) {
    if (closed_)
        return;
    const std::lock_guard lock(lock_);
    events_.push_back({kind, std::move(text)});
}

std::vector<ConnectionEvent> ConnectionIo::TakeEvents() {
    const std::lock_guard lock(lock_);
    return std::exchange(events_, {});
}

void ConnectionIo::Connect(const std::string& host, int port) {
    resolver_.async_resolve(
        host, std::to_string(port), [this](const asio::error_code& error, tcp::resolver::results_type found) {
            if (error)
                return Tell(ConnectionEvent::kConnectError, "Connect Error.");
            // Addresses of the newer protocol first, as the servers want it; the others serve when those don't answer.
            std::vector<tcp::endpoint> endpoints;
            for (const auto& entry : found)
                endpoints.push_back(entry.endpoint());
            std::stable_partition(endpoints.begin(), endpoints.end(),
                                  [](const auto& e) { return e.address().is_v6(); });
            asio::async_connect(socket_, endpoints, [this](const asio::error_code& failed, const tcp::endpoint&) {
                if (failed)
                    Tell(ConnectionEvent::kConnectError, "Connect Error.");
                else
                    Established();
            });
        });
    Run();
}

void ConnectionIo::Accept(tcp::socket socket) {
    const auto protocol = socket.local_endpoint().protocol();
    socket_.assign(protocol, socket.release());
    asio::post(context_, [this] { Established(); });
    Run();
}

void ConnectionIo::Established() {
    asio::error_code ignored;
    socket_.set_option(tcp::no_delay(true), ignored);  // frames leave once a pass; none waits for the next
    connected = true;
    Tell(ConnectionEvent::kConnected);
    ReadHeader();
}

void ConnectionIo::ReadHeader() {
    asio::async_read(socket_, asio::buffer(header_), [this](const asio::error_code& error, std::size_t) {
        if (error)
            return ReadFailed(error);
        bodySize_ = loadLength_(header_.data());
        receivedBytes += kHeaderSize;
        if (bodySize_ > 0x7FFFFFFF) {  // negative: nothing follows
            bodySize_ = 0;
        }
        if (bodySize_ == 0)
            return ReadHeader();
        // A large body gets its memory as its bytes arrive: a header alone can't claim gigabytes.
        constexpr std::size_t kAtOnce = 64 * 1024;
        frame_ = BufferPool::Take(std::min(bodySize_, kAtOnce));
        StoreLittleEndian(frame_->bytes_.data(), static_cast<std::uint32_t>(bodySize_));
        ReadBody(0);
    });
}

void ConnectionIo::ReadBody(std::size_t already) {
    auto& bytes = frame_->bytes_;
    const std::size_t room = bytes.size() - kHeaderSize;
    asio::async_read(socket_, asio::buffer(bytes.data() + kHeaderSize + already, room - already),
                     [this, room](const asio::error_code& error, std::size_t) {
                         if (error)
                             return ReadFailed(error);
                         if (room < bodySize_) {
                             frame_->bytes_.resize(kHeaderSize + std::min(bodySize_, 2 * room));
                             return ReadBody(room);
                         }
                         receivedBytes += bodySize_;
                         if (!closed_)
                             frames_->Post(std::move(frame_));
                         ReadHeader();
                     });
}

void ConnectionIo::ReadFailed(const asio::error_code& error) {
    connected = false;
    Tell(ConnectionEvent::kReadError, error == asio::error::eof || error == asio::error::connection_reset
                                          ? "Disconnected (Remote host closed socket)."
                                          : error.message());
}

void ConnectionIo::Write(std::vector<std::uint8_t> bytes) {
    asio::post(context_, [this, bytes = std::move(bytes)]() mutable {
        writes_.push_back(std::move(bytes));
        if (writes_.size() == 1)
            WriteNext();
    });
}

void ConnectionIo::WriteNext() {
    asio::async_write(socket_, asio::buffer(writes_.front()), [this](const asio::error_code& error, std::size_t size) {
        sentBytes += size;
        if (error) {
            writes_.clear();
            return Tell(ConnectionEvent::kSendError, error.message());
        }
        writes_.pop_front();
        if (!writes_.empty())
            WriteNext();
    });
}

void ConnectionIo::Close() {
    if (closed_.exchange(true))
        return;
    connected = false;
    {
        const std::lock_guard lock(lock_);
        events_.clear();
    }
    asio::post(context_, [this] {
        asio::error_code ignored;
        resolver_.cancel();
        socket_.shutdown(tcp::socket::shutdown_both, ignored);
        socket_.close(ignored);
        work_.reset();
    });
}

}  // namespace Norwend::Network
