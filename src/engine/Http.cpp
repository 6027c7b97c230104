#include "Http.h"

#include <curl/curl.h>

#include <atomic>
#include <cstdlib>
#include <map>
#include <mutex>
#include <thread>

#include "AppFolders.h"
#include "Codecs.h"

struct HttpRequest::State {
    std::string url, body;
    HttpOptions options;
    std::vector<HttpFormPart> form;
    bool isPost = false;

    std::atomic<bool> done{false}, aborted{false};
    std::atomic<float> progress{0};
    std::string bytes, error, answering;  // the worker's until done
    int status = 0;
};

namespace {

using State = HttpRequest::State;

std::size_t TakeBytes(char* data, std::size_t, std::size_t size, void* user) {
    auto& state = *static_cast<State*>(user);
    if (state.bytes.size() + size > state.options.sizeLimit) {
        state.error = "the answer is too large";
        return 0;
    }
    state.bytes.append(data, size);
    return size;
}

int TakeProgress(void* user, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
    auto& state = *static_cast<State*>(user);
    constexpr curl_off_t kGuess = 1 << 20;  // grows with what has arrived and never ends
    if (now > 0)
        state.progress = static_cast<float>(now) / static_cast<float>(total > 0 ? total : now + kGuess);
    return state.aborted;
}

// A file with the certificates of the system and those of a further authority behind them; empty: the system's alone.
// In a file, because the library reads each one once.
std::mutex authorityLock;
std::string authorities;

// One thread for all requests.
class Worker {
public:
    static Worker& Get() {
        static auto* worker = new Worker;  // never deleted: whoever goes later may still ask
        return *worker;
    }

    void Add(std::shared_ptr<State> state) {
        {
            const std::lock_guard lock(lock_);
            waiting_.push_back(std::move(state));
        }
        curl_multi_wakeup(multi_);
    }

private:
    struct Running {
        std::shared_ptr<State> state;
        curl_slist* headers = nullptr;
        curl_mime* form = nullptr;
    };

    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
        thread_ = std::thread([this] { Run(); });
        // Before the libraries clean up, which did this after the line above.
        std::atexit([] { Get().Stop(); });
    }

    void Stop() {
        isOver_ = true;
        curl_multi_wakeup(multi_);
        thread_.join();
    }

    void Run() {
        while (!isOver_) {
            std::vector<std::shared_ptr<State>> fresh;
            {
                const std::lock_guard lock(lock_);
                fresh.swap(waiting_);
            }
            for (auto& state : fresh)
                Begin(std::move(state));
            int running = 0;
            curl_multi_perform(multi_, &running);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(multi_, &left))
                if (message->msg == CURLMSG_DONE)
                    End(message->easy_handle, message->data.result);
            curl_multi_poll(multi_, nullptr, 0, running ? 50 : 60'000, nullptr);
        }
    }

    void Begin(std::shared_ptr<State> state) {
        CURL* easy = curl_easy_init();
        Running running{state};
        for (const auto& header : state->options.headers)
            running.headers = curl_slist_append(running.headers, header.c_str());
        curl_easy_setopt(easy, CURLOPT_URL, state->url.c_str());
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, state->options.allowsFiles ? "http,https,file" : "http,https");
        const bool isPlain = state->url.starts_with("http:");  // nobody is led from a safe connection to one without
        curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, isPlain ? "http,https" : "https");
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, state->options.followRedirects ? 1L : 0L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, 30L);
        curl_easy_setopt(easy, CURLOPT_TIMEOUT, static_cast<long>(state->options.timeoutSeconds));
        curl_easy_setopt(easy, CURLOPT_HTTPHEADER, running.headers);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &TakeBytes);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, state.get());
        curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
        curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, &TakeProgress);
        curl_easy_setopt(easy, CURLOPT_XFERINFODATA, state.get());
        {
            const std::lock_guard lock(authorityLock);
            if (!authorities.empty()) {
                curl_easy_setopt(easy, CURLOPT_CAINFO, authorities.c_str());
                curl_easy_setopt(easy, CURLOPT_CAPATH, nullptr);  // beside a folder, no file is remembered
            }
        }
        if (!state->form.empty()) {
            running.form = curl_mime_init(easy);
            for (const auto& part : state->form) {
                curl_mimepart* piece = curl_mime_addpart(running.form);
                curl_mime_name(piece, part.name.c_str());
                curl_mime_data(piece, part.value.data(), part.value.size());
                if (!part.fileName.empty())
                    curl_mime_filename(piece, part.fileName.c_str());
                if (!part.type.empty())
                    curl_mime_type(piece, part.type.c_str());
            }
            curl_easy_setopt(easy, CURLOPT_MIMEPOST, running.form);
        } else if (state->isPost) {
            curl_easy_setopt(easy, CURLOPT_POST, 1L);
            curl_easy_setopt(easy, CURLOPT_POSTFIELDS, state->body.data());
            curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(state->body.size()));
        }
        running_[easy] = std::move(running);
        curl_multi_add_handle(multi_, easy);
    }

    void End(CURL* easy, CURLcode result) {
        const Running running = std::move(running_[easy]);
        running_.erase(easy);
        State& state = *running.state;
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        state.status = static_cast<int>(status);
        const char* answering = nullptr;
        curl_easy_getinfo(easy, CURLINFO_EFFECTIVE_URL, &answering);
        state.answering = answering ? answering : state.url;
        if (result != CURLE_OK && state.error.empty())
            state.error = curl_easy_strerror(result);
        else if (state.error.empty() && status >= 400)
            state.error = "the server answered with " + std::to_string(status);
        curl_multi_remove_handle(multi_, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(running.headers);
        curl_mime_free(running.form);
        state.progress = 1;
        state.done = true;
        state.done.notify_all();
    }

    CURLM* multi_ = nullptr;
    std::thread thread_;
    std::atomic<bool> isOver_{false};
    std::mutex lock_;
    std::vector<std::shared_ptr<State>> waiting_;
    std::map<CURL*, Running> running_;
};

std::shared_ptr<State> MakeState(const std::string& url, HttpOptions options) {
    auto state = std::make_shared<State>();
    state->url = url;
    state->options = std::move(options);
    return state;
}

const std::string nothing;

}  // namespace

HttpRequest HttpRequest::Get(const std::string& url, HttpOptions options) {
    auto state = MakeState(url, std::move(options));
    Worker::Get().Add(state);
    return HttpRequest(std::move(state));
}

HttpRequest HttpRequest::Post(const std::string& url, std::string body, HttpOptions options) {
    auto state = MakeState(url, std::move(options));
    state->isPost = true;
    state->body = std::move(body);
    Worker::Get().Add(state);
    return HttpRequest(std::move(state));
}

HttpRequest HttpRequest::PostForm(const std::string& url, const std::vector<HttpFormPart>& parts, HttpOptions options) {
    auto state = MakeState(url, std::move(options));
    state->form = parts;
    Worker::Get().Add(state);
    return HttpRequest(std::move(state));
}

void HttpRequest::Wait() const {
    if (state_)
        state_->done.wait(false);
}
bool HttpRequest::IsDone() const {
    return state_ && state_->done;
}
float HttpRequest::Progress() const {
    return state_ ? state_->progress.load() : 0;
}
bool HttpRequest::HasFailed() const {
    return IsDone() && !state_->error.empty();
}
const std::string& HttpRequest::Error() const {
    return IsDone() ? state_->error : nothing;
}
int HttpRequest::Status() const {
    return IsDone() ? state_->status : 0;
}
const std::string& HttpRequest::Bytes() const {
    return IsDone() ? state_->bytes : nothing;
}
std::string HttpRequest::TakeBytes() {
    return IsDone() ? std::exchange(state_->bytes, {}) : "";
}
const std::string& HttpRequest::Url() const {
    return !state_ ? nothing : state_->done ? state_->answering : state_->url;
}
void HttpRequest::Abort() {
    if (state_)
        state_->aborted = true;
}

static bool Holds(const std::filesystem::path& file, const std::string& bytes) {
    std::error_code none;
    return std::filesystem::exists(file, none) && Files::Read(file) == bytes;
}

void HttpRequest::TrustAuthority(const std::string& certificateFile) {
    const std::string certificate = Files::Read(certificateFile);
    std::string system;
    try {
        system = Files::Read("/etc/ssl/certs/ca-certificates.crt");
    } catch (const std::exception&) {  // a machine without any: then only this one is trusted
    }
    const std::string all = system + "\n" + certificate;
    const auto file = AppFolders::Cache() / ("authorities-" + Codecs::Hex(Codecs::Md5(all)) + ".pem");
    if (!Holds(file, all))  // whoever has played before does so with a full disk, too
        Files::Write(file, all);
    const std::lock_guard lock(authorityLock);
    authorities = file.string();
}
