#include "localworld/Peer.h"

#include <poll.h>

#include "net/ByteOrder.h"
#include "net/ConnectionIo.h"

namespace LocalWorld {

using namespace Norwend::Network;
using asio::ip::tcp;

// Clients send the length of a frame with the least significant byte first.
static std::uint32_t LoadClientLength(const std::uint8_t* header) {
    return LoadLittleEndian<std::uint32_t>(header);
}

Peer::Peer(std::shared_ptr<QueuedDispatcher> frames, std::shared_ptr<ConnectionIo> io)
    : frames_(std::move(frames)), io_(std::move(io)) {}

Peer::~Peer() {
    Close();
}

void Peer::Poll() {
    frames_->PollAll();
}

bool Peer::IsConnected() const {
    return io_->IsConnected();
}

void Peer::Close() {
    io_->Close();
}

void Peer::Send(std::span<const std::uint8_t> frame) {
    io_->Write({frame.begin(), frame.end()});
}

void Peer::SendRaw(std::string_view bytes) {
    const auto* first = reinterpret_cast<const std::uint8_t*>(bytes.data());
    io_->Write({first, first + bytes.size()});
}

struct Listener::Io {
    asio::io_context context;
    tcp::acceptor acceptor;

    explicit Io(int port)
        : acceptor(context, {asio::ip::make_address("127.0.0.1"), static_cast<asio::ip::port_type>(port)}) {
        acceptor.non_blocking(true);
    }
};

Listener::Listener(int port) : io_(std::make_unique<Io>(port)) {}

Listener::~Listener() = default;

int Listener::Port() const {
    return io_->acceptor.local_endpoint().port();
}

std::unique_ptr<Peer> Listener::Accept() {
    pollfd visitor{io_->acceptor.native_handle(), POLLIN, 0};
    if (::poll(&visitor, 1, 0) <= 0)  // as in nearly all frames: to accept nobody takes longer
        return nullptr;
    asio::error_code error;
    tcp::socket socket = io_->acceptor.accept(error);
    if (error)
        return nullptr;
    const auto target = std::make_shared<Peer*>();
    auto frames = std::make_shared<QueuedDispatcher>(
        [target](const WorkBuffer& frame) {
            Peer& peer = **target;
            if (!peer.admits || peer.admits(frame.CommandID()))
                peer.receiver.Call(frame);
        },
        nullptr);
    auto io = std::make_shared<ConnectionIo>(frames, &LoadClientLength);
    auto peer = std::make_unique<Peer>(std::move(frames), io);
    *target = peer.get();
    io->Accept(std::move(socket));
    return peer;
}

}  // namespace LocalWorld
