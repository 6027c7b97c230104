/*
 * Runs one TCP socket on a thread of its own. Connect and Accept both lead to Established, which
 * starts a chain of reads that cuts the stream into frames and posts them. Writes are posted to
 * that thread, so their queue and counters need no lock. Events go back through a list under
 * lock_, and Close ends the chain from whichever thread calls it.
 */
#include "ConnectionIo.h"

#include <thread>

#include "engine/Log.h"

namespace Norwend::Network {

using asio::ip::tcp;

// A peer that reads nothing must not fill the memory with what waits for it.
static constexpr std::size_t kMostWaitingBytes = 64 << 20;
// Nor must an address that drops everything use up the time of those after it.
static constexpr std::chrono::seconds kLongestTry{5};

ConnectionIo::ConnectionIo(std::shared_ptr<QueuedDispatcher> frames, FrameCutter::LoadLength loadLength)
    : work_(asio::make_work_guard(context_)),
      resolver_(context_),
      socket_(context_),
      patience_(context_),
      frames_(std::move(frames)),
      cutter_(loadLength) {}

// The thread is its own master: a look-up that takes its time must not hold up whoever closes the connection.
void ConnectionIo::Run() {
    // The handlers capture a bare this; self keeps the object there until run() returns. The work
    // guard keeps run() going while nothing is pending, until Close releases it.
    std::thread([self = shared_from_this()] {
        try {
            self->context_.run();
        } catch (const std::exception& failure) {
            Log::Caught("connection");
            self->Tell(ConnectionEvent::kFatalError, failure.what());
        }
    }).detach();
}

// A connection is lost once: what else fails then, such as what was still to be written, is no news.
void ConnectionIo::Tell(ConnectionEvent::Kind kind, std::string text) {
    if (closed_ || isLost_)
        return;
    // Only kConnected leaves the way open for a later event; the first failure shuts it.
    isLost_ = kind != ConnectionEvent::kConnected;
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
            if (closed_)
                return;
            if (error)
                return Tell(ConnectionEvent::kConnectError, "Connect Error.");
            // Addresses of the newer protocol first, as the servers want it; the others serve when those don't answer.
            std::vector<tcp::endpoint> endpoints;
            for (const auto& entry : found)
                endpoints.push_back(entry.endpoint());
            // Stable, so each group keeps the resolver's order: v4 A, v6 B, v4 C becomes B, A, C.
            std::stable_partition(endpoints.begin(), endpoints.end(),
                                  [](const auto& e) { return e.address().is_v6(); });
            // Called before each attempt; true lets it go ahead. The last address gets no limit of
            // its own, as there is none left to move on to. A look-up without an error yields at
            // least one entry, so back() has something to return.
            const auto onTry = [this, last = endpoints.back()](const asio::error_code&, const tcp::endpoint& next) {
                // Ends the wait for the previous address and moves the expiry far ahead, so that a
                // handler already queued finds isOver false and leaves the new attempt alone.
                patience_.expires_at(asio::steady_timer::time_point::max());
                if (next != last)
                    LimitAddress();
                return true;
            };
            asio::async_connect(socket_, endpoints, onTry,
                                [this](const asio::error_code& failed, const tcp::endpoint&) {
                                    patience_.cancel();
                                    if (failed)
                                        Tell(ConnectionEvent::kConnectError, "Connect Error.");
                                    else
                                        Established();
                                });
        });
    // Started after the look-up is set up, so the thread has work from the beginning.
    Run();
}

void ConnectionIo::LimitAddress() {
    patience_.expires_after(kLongestTry);
    patience_.async_wait([this](const asio::error_code& cancelled) {
        asio::error_code ignored;
        const bool isOver = patience_.expiry() <= asio::steady_timer::clock_type::now();  // else the next one is tried
        // Cancelling fails just the current attempt and async_connect goes on to the next address;
        // closing the socket would end them all. established_ covers a timer that ran out just as
        // the connection came up.
        if (!cancelled && !established_ && isOver)
            socket_.cancel(ignored);
    });
}

void ConnectionIo::Accept(tcp::socket socket) {
    // Has to be read before release(), which takes the handle out of the socket. The handle can
    // then be assigned to this object's own context.
    const auto protocol = socket.local_endpoint().protocol();
    socket_.assign(protocol, socket.release());
    asio::post(context_, [this] { Established(); });
    Run();
}

void ConnectionIo::Established() {
    if (closed_)
        return;
    asio::error_code ignored;
    socket_.set_option(tcp::no_delay(true), ignored);  // frames leave once a pass; none waits for the next
    established_ = true;
    // Told before the first read, so that kConnected precedes a read failure.
    Tell(ConnectionEvent::kConnected);
    Read();
}

void ConnectionIo::Read() {
    socket_.async_read_some(asio::buffer(received_), [this](const asio::error_code& error, std::size_t size) {
        if (error == asio::error::eof || error == asio::error::connection_reset)
            return ReadFailed("Disconnected (Remote host closed socket).");
        if (error)
            return ReadFailed(error.message());
        // Counts every byte at once, receivedBytes only whole frames: with 60 bytes of a 100-byte
        // frame here, the first grows by 60 and the second by 0.
        arrivedBytes += size;
        try {
            receivedBytes += cutter_.Take({received_.data(), size}, [this](Frame frame) {
                // Close sets closed_ and then takes this lock, so it waits for a Post under way
                // and later ones see the flag.
                const std::lock_guard lock(lock_);  // none comes once Close has returned
                if (!closed_)
                    frames_->Post(std::move(frame));
            });
        } catch (const std::exception& failure) {
            return ReadFailed(failure.what());
        }
        Read();
    });
}

void ConnectionIo::ReadFailed(std::string why) {
    // Makes IsConnected false at once, before the main thread has taken the event. No further read
    // is started.
    established_ = false;
    Tell(ConnectionEvent::kReadError, std::move(why));
}

void ConnectionIo::Write(std::vector<std::uint8_t> bytes) {
    asio::post(context_, [this, bytes = std::move(bytes)]() mutable {
        if (writeFailed_)
            return;
        waitingBytes_ += bytes.size();
        // The block being written counts too. Exactly 67108864 waiting bytes still pass; one more
        // fails.
        if (waitingBytes_ > kMostWaitingBytes)
            return WriteFailed("the other side takes nothing");
        writes_.push_back(std::move(bytes));
        // With more than one in the queue a write is already under way, and its handler starts the
        // next. Two at a time could mix their bytes.
        if (writes_.size() == 1)
            WriteNext();
    });
}

void ConnectionIo::WriteNext() {
    // The buffer isn't copied: the front block has to stay until the handler removes it. Adding to
    // the back of a deque doesn't move it.
    asio::async_write(socket_, asio::buffer(writes_.front()), [this](const asio::error_code& error, std::size_t size) {
        sentBytes += size;
        waitingBytes_ -= writes_.front().size();
        writes_.pop_front();
        if (error)
            WriteFailed(error.message());
        else if (!writes_.empty())
            WriteNext();
    });
}

void ConnectionIo::WriteFailed(std::string why) {
    if (!std::exchange(writeFailed_, true))
        Tell(ConnectionEvent::kSendError, std::move(why));
}

void ConnectionIo::Close() {
    if (closed_.exchange(true))
        return;
    {
        const std::lock_guard lock(lock_);
        events_.clear();
    }
    // Posted because the socket and resolver belong to the context's thread. The pending
    // operations end with an error, and without the guard run() can then return.
    asio::post(context_, [this] {
        asio::error_code ignored;
        resolver_.cancel();
        socket_.shutdown(tcp::socket::shutdown_both, ignored);
        socket_.close(ignored);
        work_.reset();
    });
}

}  // namespace Norwend::Network
