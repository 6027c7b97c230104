#pragma once
#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

namespace LocalWorld {

struct WebRequest {
    std::string path;  // below the site, from its "/" on
    std::map<std::string, std::string> parameters;
    std::map<std::string, std::string> files{};  // sent by a form, by their names
    std::string authorization, body;
    bool isPost = false;
};

struct WebAnswer {
    std::string body;
    int status = 200;
    std::string type = "application/json";
};

constexpr int kAlways = 1 << 30;

// One service of the web server, and how it fails its clients. Faults concern all requests whose path ends with the
// given text, and may change at any time.
class Site {
public:
    using Handler = std::function<WebAnswer(const WebRequest& request)>;
    explicit Site(Handler handler) : handler_(std::move(handler)) {}

    void Slow(std::chrono::milliseconds delay);                        // before each answer
    void Refuse(const std::string& path = "", int times = kAlways);    // 503
    void BreakOff(const std::string& path = "", int times = kAlways);  // the work is done, half the answer arrives
    void Stall(const std::string& path = "", int times = kAlways);     // half the answer arrives, the rest never
    void Lie(const std::string& path, WebAnswer answer, int times = kAlways);  // in place of the true answer
    void Behave();                                                             // no faults any more

    // What clients have asked for.
    int Asked(const std::string& path) const;
    WebRequest Last(const std::string& path) const;

private:
    friend class WebServer;
    struct Fault {
        enum Kind { kRefuse, kBreakOff, kStall, kLie } kind;
        std::string path;
        int times;
        WebAnswer answer{};
    };
    struct Reply {
        WebAnswer answer;
        bool breaksOff = false, stalls = false;
    };
    Reply Serve(const WebRequest& request);
    void Add(Fault fault);
    void Stop();            // wakes those who wait
    void AwaitBehaviour();  // or the end

    const Handler handler_;
    mutable std::mutex lock_;
    std::condition_variable stopping_;
    bool stopped_ = false;
    int behaved_ = 0;  // times
    std::chrono::milliseconds delay_{0};
    std::vector<Fault> faults_;
    std::map<std::string, std::pair<int, WebRequest>> asked_;
};

}  // namespace LocalWorld
