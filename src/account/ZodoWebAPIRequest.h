#pragma once
#include "ZodoAPIResult.h"
#include "ZodoConfig.h"
#include "engine/Callback.h"
#include "engine/Http.h"
#include "engine/Routine.h"

namespace QuorveZodo::Impl {

// One request to the account service. Exactly one of the two callbacks comes, later and on the main thread.
class ZodoWebAPIRequest {
public:
    enum class HttpMethod { Get, Post };
    using CompleteCallback = Callback<const Json&>;  // any object with a status below 400
    using ErrorCallback = Callback<const ZodoAPIResult&>;

    ZodoWebAPIRequest(const ZodoConfig& config, const char* endpoint)
        : config(config), url(config.ZodoBaseUrl + endpoint) {}
    // The parameters go as a query or as a JSON object, with what describes the device behind them. When the service
    // has forgotten the session among them, the player is signed in anew, and the request goes out once more.
    void Send(HttpMethod method, Json param, const CompleteCallback& onComplete, const ErrorCallback& onError) const;

    static std::string ToQueryString(const Json& param);
    static void HandleResponse(int status, const std::string& body, const CompleteCallback& onComplete,
                               const ErrorCallback& onError);

    static inline bool LogEnabled = false;
    static inline std::string Idfv;  // the device's identifier, where the configuration wants it

private:
    void SendOnce(HttpMethod method, Json param, const CompleteCallback& onComplete,
                  const ErrorCallback& onError) const;
    static Routine WaitForAnswer(HttpRequest request, std::string sent, CompleteCallback onComplete,
                                 ErrorCallback onError);
    static void Log(const std::string& message);

    const ZodoConfig config;
    const std::string url;
};

}  // namespace QuorveZodo::Impl
