#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

struct HttpOptions {
    std::vector<std::string> headers{};  // "Name: value"
    int timeoutSeconds = 0;              // for the whole request; 0: none
    std::size_t sizeLimit = 1u << 30;    // of the answer
    bool followRedirects = true;         // never for a request that carries secrets: they would go along
    bool allowsFiles = false;            // also file:// of this machine; never for an address from outside
};

struct HttpFormPart {
    std::string name, value;
    std::string fileName{};  // for a file
    std::string type{};      // of its content; empty: by the file's name
};

// A web request that runs beside the game and is asked for its state. Only http and https, certificates always
// verified.
class HttpRequest {
public:
    HttpRequest() = default;
    static HttpRequest Get(const std::string& url, HttpOptions options = {});
    static HttpRequest Post(const std::string& url, std::string body, HttpOptions options = {});
    static HttpRequest PostForm(const std::string& url, const std::vector<HttpFormPart>& parts,
                                HttpOptions options = {});

    explicit operator bool() const { return state_ != nullptr; }
    bool IsDone() const;
    float Progress() const;            // 0 to 1, growing while anything arrives; a guess where the size isn't known
    bool HasFailed() const;            // no answer at all, or one of 400 and above
    const std::string& Error() const;  // only when done
    int Status() const;                // 0 without an answer
    const std::string& Bytes() const;  // only when done
    std::string TakeBytes();           // the same, without a copy: once
    void Wait() const;                 // until it is done; never on the main thread
    const std::string& Url() const;    // when done: the one that has answered in the end
    void Abort();

    // A further authority to trust, in a file: the local world brings its own.
    static void TrustAuthority(const std::string& certificateFile);

    struct State;

private:
    explicit HttpRequest(std::shared_ptr<State> state) : state_(std::move(state)) {}
    std::shared_ptr<State> state_;
};
