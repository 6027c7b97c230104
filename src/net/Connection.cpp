/*
 * Joins the game's main thread to the socket's thread. Send gathers frames in queue_ and
 * SendQueueFunction passes them on as one block, while RaiseEvents brings back what ConnectionIo
 * has noted and turns it into callbacks.
 */
#include "Connection.h"

#include "ByteOrder.h"
#include "ConnectionIo.h"
#include "QueuedDispatcher.h"

namespace Norwend::Network {

// Servers send the length of a frame with the most significant byte first.
static std::uint32_t LoadServerLength(const std::uint8_t* header) {
    return LoadBigEndian<std::uint32_t>(header);
}

Connection::Connection(const std::string& host, int port, std::shared_ptr<QueuedDispatcher> frames)
    : frames_(std::move(frames)), io_(std::make_shared<ConnectionIo>(frames_, &LoadServerLength)) {
    io_->Connect(host, port);
}

Connection::~Connection() {
    Dispose();
}

bool Connection::IsConnected() const {
    return io_->IsConnected();
}

void Connection::Send(std::span<const std::uint8_t> frame) {
    if (IsCanSend())
        queue_.insert(queue_.end(), frame.begin(), frame.end());
}

void Connection::SendQueueFunction() {
    // The exchange leaves queue_ empty for the next pass.
    if (IsCanSend() && !queue_.empty())
        io_->Write(std::exchange(queue_, {}));
}

void Connection::RaiseEvents() {
    const auto io = io_;  // a handler may destroy this connection
    // Events are taken before the frames are polled: a frame posted ahead of one of these events
    // is then already in the queue and gets handled first.
    const auto events = io->TakeEvents();
    if (!events.empty())
        frames_->PollAll();
    for (const ConnectionEvent& event : events) {
        // Asked before each callback and through the local io, since a frame or event handler may
        // have closed or destroyed this object; the remaining events are then dropped.
        if (io->IsClosed())
            return;
        switch (event.kind) {
            case ConnectionEvent::kConnected:
                OnConnectComplete();
                break;
            case ConnectionEvent::kConnectError:
                ConnectionErrorCallback(event.text);
                break;
            case ConnectionEvent::kReadError:
                OnReadError(event.text);
                break;
            case ConnectionEvent::kSendError:
                SendErrorCallback(event.text);
                break;
            case ConnectionEvent::kFatalError:
                OnDisconnectedWithError(event.text);
                break;
        }
    }
}

void Connection::Close() {
    // Comes first, so that OnDisconnected already finds IsConnected false.
    Dispose();
    OnDisconnected();
}

void Connection::Dispose() {
    io_->Close();
    queue_.clear();
}

std::uint64_t Connection::SentBytes() const {
    return io_->sentBytes;
}

std::uint64_t Connection::ReceivedBytes() const {
    return io_->receivedBytes;
}

std::uint64_t Connection::ArrivedBytes() const {
    return io_->arrivedBytes;
}

}  // namespace Norwend::Network
