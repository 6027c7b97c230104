#include "WebServer.h"

#include <condition_variable>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "engine/Log.h"
#include "localworld/Httplib.h"

namespace LocalWorld {

// Each request has a thread of its own: some are made to wait, and none is there for nothing.
class RequestThreads : public httplib::TaskQueue {
public:
    void enqueue(std::function<void()> answer) override {
        const std::lock_guard guard(lock_);
        // Counted before the thread starts, so that shutdown can't miss it.
        ++running_;
        std::thread([this, answer = std::move(answer)]() mutable {
            answer();
            // Frees what the task holds before it counts as ended, so that none of it outlives
            // shutdown.
            answer = nullptr;
            const std::lock_guard ended(lock_);
            --running_;
            // Notified under the lock: otherwise shutdown could see 0 and return, and the queue be
            // destroyed, while this thread still uses changed_.
            changed_.notify_all();
        }).detach();
    }
    // The threads are detached, so this count is the only way to wait for them; they use this
    // object up to their end.
    void shutdown() override {
        std::unique_lock guard(lock_);
        changed_.wait(guard, [this] { return running_ == 0; });
    }

private:
    std::mutex lock_;
    std::condition_variable changed_;
    int running_ = 0;
};

struct WebServer::Running {
    explicit Running(const Authority& authority) : server(authority.ServerCertificate(), authority.ServerKey()) {}

    httplib::SSLServer server;
    std::map<std::string, Site*> sites;
    std::thread thread;
    int port = 0;

    void Answer(const httplib::Request& request, httplib::Response& response) {
        // "/shop/items/3" gives the prefix "/shop" and leaves "/items/3" to the site; "/shop"
        // alone leaves an empty path. The keys of `sites` therefore start with a slash.
        const std::string prefix = request.path.substr(0, request.path.find('/', 1));
        const auto site = sites.find(prefix);
        if (site == sites.end()) {
            response.status = 404;
            return;
        }
        WebRequest asked;
        asked.path = request.path.substr(prefix.size());
        asked.parameters.insert(request.params.begin(), request.params.end());
        // Parts of a form without a file name become parameters; the others are kept by file name,
        // not by field.
        for (const auto& [field, part] : request.files)
            (part.filename.empty() ? asked.parameters[field] : asked.files[part.filename]) = part.content;
        asked.authorization = request.get_header_value("Authorization");
        asked.body = request.body;
        asked.isPost = request.method == "POST";
        auto [answer, breaksOff, stalls] = site->second->Serve(asked);
        response.status = answer.status;
        if (breaksOff)
            response.set_content_provider(answer.body.size() + 1, answer.type,
                                          [body = answer.body, stalls = stalls, site = site->second](
                                              std::size_t, std::size_t, httplib::DataSink& sink) {
                                              sink.write(body.data(), body.size() / 2);
                                              if (stalls)
                                                  site->AwaitBehaviour();
                                              // Tells httplib to give up the connection instead of
                                              // asking for the rest.
                                              return false;
                                          });
        else
            response.set_content(std::move(answer.body), answer.type);
    }
};

WebServer::WebServer(const Authority& authority, int port, int wishedPort, std::map<std::string, Site*> sites)
    : running_(std::make_unique<Running>(authority)) {
    // These names stand for the members of Running in the order of their declaration, so a change
    // there has to be made here too.
    auto& [server, served, thread, boundPort] = *running_;
    served = std::move(sites);
    const auto answer = [this](const httplib::Request& request, httplib::Response& response) {
        running_->Answer(request, response);
    };
    // httplib owns the queue and deletes it.
    server.new_task_queue = [] { return new RequestThreads; };
    server.set_keep_alive_max_count(1);  // so that stopping waits for nobody
    server.set_tcp_nodelay(true);
    constexpr int kPatience = 60;  // seconds: a busy machine may keep a client from sending
    server.set_read_timeout(kPatience);
    server.set_write_timeout(kPatience);
    server.set_keep_alive_timeout(kPatience);  // also for the first request, once the connection is safe
    server.Get(".*", answer);
    server.Post(".*", answer);
    server.set_exception_handler([](const httplib::Request&, httplib::Response& response, std::exception_ptr failure) {
        try {
            std::rethrow_exception(failure);
        } catch (const std::exception& error) {
            Log::Error(std::string("local world: ") + error.what());
        }
        response.status = 500;
    });
    // A port belongs to one world: shared, each would get some of the other's clients.
    server.set_socket_options([](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    // `port` is a demand and `wishedPort` just a preference: if the former is taken, the result is
    // -1 and the constructor throws; if the latter is taken or 0, any free port will do.
    boundPort = port ? port : wishedPort;
    if (!boundPort || !server.bind_to_port("127.0.0.1", boundPort))
        boundPort = port ? -1 : server.bind_to_any_port("127.0.0.1");
    if (boundPort <= 0)
        throw std::runtime_error("port " + std::to_string(port) + " is in use: does a local world run already?");
    thread = std::thread([this] { running_->server.listen_after_bind(); });
    // Once this loop ends, clients can connect, and the destructor's stop() meets a server that
    // runs.
    while (!server.is_running())
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// The sites come first, since answers may be waiting in them, and the listening thread doesn't end
// before RequestThreads has seen all answers finish. running_ has to live until the join, as they
// use it.
WebServer::~WebServer() {
    for (const auto& [prefix, site] : running_->sites)
        site->Stop();
    running_->server.stop();
    running_->thread.join();
}

std::string WebServer::Address() const {
    return "https://127.0.0.1:" + std::to_string(running_->port);
}

}  // namespace LocalWorld
