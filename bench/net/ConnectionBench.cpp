/*
 * Times how long a thousand frames need from a server's thread to the handler behind a queue, and
 * how long a bare socket needs to read the same bytes. Each benchmark builds a Server, connects to
 * its port, accepts, and then in each iteration sends the whole batch and reads until all of it
 * has come.
 */
#include <benchmark/benchmark.h>

#include <asio.hpp>
#include <thread>

#include "net/ByteOrder.h"
#include "net/Connection.h"
#include "net/QueuedDispatcher.h"

// Frames from a server to the main thread, over loopback, beside the same bytes read from a bare socket.

using namespace Norwend::Network;
using asio::ip::tcp;

namespace {

constexpr std::size_t kFrames = 1000;  // at once, as when a field is entered

// Sends the same frames again and again, on a thread of its own.
class Server {
public:
    explicit Server(std::size_t bodySize) {
        std::string frame(kHeaderSize + bodySize, '\x01');
        // The length in front counts the body alone: for an Arg of 32 it is 32, without the
        // header.
        StoreBigEndian(frame.data(), static_cast<std::uint32_t>(bodySize));
        for (std::size_t i = 0; i < kFrames; ++i)
            frames_ += frame;
    }
    // Members are destroyed in reverse order, frames_ before thread_, so a write that still runs
    // has to end here first.
    ~Server() { thread_.join(); }

    int Port() const { return acceptor_.local_endpoint().port(); }
    std::size_t Size() const { return frames_.size(); }
    void Accept() { socket_ = acceptor_.accept(); }
    void Send() {
        // Written on the other thread because a large batch can fill the socket's buffers: the
        // write then waits for a reader, which is the calling thread.
        asio::post(thread_, [this] { asio::write(socket_, asio::buffer(frames_)); });
    }

private:
    asio::io_context context_;
    // Port 0 lets the system choose a free one, which Port() then tells.
    tcp::acceptor acceptor_{context_, {asio::ip::address_v4::loopback(), 0}};
    tcp::socket socket_{context_};
    asio::thread_pool thread_{1};
    std::string frames_;
};

void CountFrames(benchmark::State& state, const Server& server) {
    state.SetItemsProcessed(static_cast<std::int64_t>(state.iterations() * kFrames));
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * server.Size()));
}

void ReceiveFrames(benchmark::State& state) {
    Server server(static_cast<std::size_t>(state.range(0)));
    std::size_t received = 0;
    const auto queue = std::make_shared<QueuedDispatcher>([&](const WorkBuffer&) { ++received; }, nullptr);
    Connection connection("127.0.0.1", server.Port(), queue);
    server.Accept();
    for (auto _ : state) {
        server.Send();
        for (received = 0; received < kFrames; std::this_thread::yield())
            queue->PollAll();
    }
    CountFrames(state, server);
}

void ReceivePlainBytes(benchmark::State& state) {
    Server server(static_cast<std::size_t>(state.range(0)));
    asio::io_context context;
    tcp::socket client(context);
    client.connect({asio::ip::address_v4::loopback(), static_cast<asio::ip::port_type>(server.Port())});
    server.Accept();
    std::vector<char> received(64 * 1024);
    for (auto _ : state) {
        server.Send();
        // One read brings at most 64 KiB, so the 8 MB of the largest Arg take more than 120 of
        // them.
        for (std::size_t size = 0; size < server.Size();)
            size += client.read_some(asio::buffer(received));
    }
    CountFrames(state, server);
}

}  // namespace

// Real time, because part of the work is done on other threads.
BENCHMARK(ReceiveFrames)->Arg(32)->Arg(500)->Arg(8000)->UseRealTime();
BENCHMARK(ReceivePlainBytes)->Arg(32)->Arg(500)->Arg(8000)->UseRealTime();
