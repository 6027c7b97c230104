#include "ZodoWebAPIRequest.h"

#include <nlohmann/json.hpp>

#include "NoOwner.h"
#include "ZodoAuth.h"
#include "ZodoSystem.h"
#include "ZodoSystemObject.h"
#include "engine/Contains.h"
#include "engine/Device.h"
#include "engine/Until.h"

namespace QuorveZodo::Impl {

namespace {

// A server that takes a request and never answers must not hold up the next purchase for ever.
constexpr int kTimeoutSeconds = 30;
constexpr std::size_t kAnswerLimit = 1 << 20;

constexpr const char* kMask = "***";
constexpr std::string_view kSecrets[] = {
    "zodo_device_token", "zodo_session_token", "zodo_login_token",    "zodo_restore_token",
    "zodo_export_token", "user_password",      "generated_password",  "code",
    "receipt",           "signature",          "store_transaction_id"};

std::string ToText(const Json& json) {
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

Json WithoutSecrets(Json json) {
    if (json.is_structured()) {
        for (auto& [key, value] : json.items())
            if (Contains(kSecrets, key))
                value = kMask;
            else
                value = WithoutSecrets(value);
    }
    return json;
}

std::string PercentEncode(std::string_view text) {
    std::string encoded;
    for (const char c : text)
        if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
            std::string_view("-._~").find(c) != std::string_view::npos) {
            encoded += c;
        } else {
            encoded += '%';
            encoded += "0123456789ABCDEF"[static_cast<unsigned char>(c) >> 4];
            encoded += "0123456789ABCDEF"[c & 15];
        }
    return encoded;
}

}  // namespace

std::string ZodoWebAPIRequest::ToQueryString(const Json& param) {
    std::string query;
    for (const auto& [key, value] : param.items())
        query += (query.empty() ? "" : "&") + PercentEncode(key) + "=" +
                 PercentEncode(value.is_string() ? value.get<std::string>() : ToText(value));
    return query;
}

static bool IsInUse(const ZodoConfig& config) {
    const auto& inUse = ZodoWrapper::Instance().Config();
    return inUse && inUse->ZodoAccessToken == config.ZodoAccessToken;
}

void ZodoWebAPIRequest::Send(HttpMethod method, Json param, const CompleteCallback& onComplete,
                             const ErrorCallback& onError) const {
    constexpr const char* kSession = "zodo_session_token";
    const std::string session = ZodoDictionaryExtensions::GetStringOrDefault(param, kSession);
    const auto sendAs = [=, request = *this](const std::string& token, const ErrorCallback& onFailure) {
        Json next = param;
        if (!token.empty())
            next[kSession] = token;
        request.SendOnce(method, next, onComplete, onFailure);
    };
    const ErrorCallback orAgain(NoOwner(), [=, config = config](const ZodoAPIResult& error) {
        const auto onSession = [=](const ZodoLoginResult&, const std::string& token) {
            token.empty() ? onError(error) : sendAs(token, onError);
        };
        if (error.Code() == ZodoAPIErrorCode::INVALID_TOKEN && IsInUse(config))
            ZodoWrapper::Instance().Auth().RenewSession(session, {NoOwner(), onSession});
        else
            onError(error);
    });
    sendAs(session, session.empty() ? onError : orAgain);
}

void ZodoWebAPIRequest::SendOnce(HttpMethod method, Json param, const CompleteCallback& onComplete,
                                 const ErrorCallback& onError) const {
    param["os_name"] = config.OSName;
    param["os_version"] = Device::Now().system;
    param["device"] = Device::Now().model;
    if (config.EnableDeviceTracking)
        param["idfv"] = Idfv;
    const HttpOptions options{
        .headers = {"Authorization: Bearer " + config.ZodoAccessToken, "Content-Type: application/json"},
        .timeoutSeconds = kTimeoutSeconds,
        .sizeLimit = kAnswerLimit,
        .followRedirects = false};
    const HttpRequest request = method == HttpMethod::Get ? HttpRequest::Get(url + "?" + ToQueryString(param), options)
                                                          : HttpRequest::Post(url, ToText(param), options);
    const std::string shown = LogEnabled ? url + " request: " + ToText(WithoutSecrets(param)) : "";
    ZodoSystemObject::Instance()->Start(WaitForAnswer(request, shown, onComplete, onError));
}

Routine ZodoWebAPIRequest::WaitForAnswer(HttpRequest request, std::string sent, CompleteCallback onComplete,
                                         ErrorCallback onError) {
    co_await Until([&] { return request.IsDone(); });
    const std::string& body = request.Bytes();
    if (LogEnabled) {
        const JsonObject answer = ParseObject(body);
        Log("api " + std::to_string(request.Status()) + " : " + sent + "\nerror: " + request.Error() +
            "\nresponse: " + (answer ? ToText(WithoutSecrets(*answer)) : std::to_string(body.size()) + " bytes"));
    }
    if (request.Status() == 0 && body.empty())
        onError(ZodoAPIResult(ZodoAPIErrorCode::NETWORK, "network error: " + request.Error()));
    else
        HandleResponse(request.Status(), body, onComplete, onError);
}

void ZodoWebAPIRequest::HandleResponse(int status, const std::string& body, const CompleteCallback& onComplete,
                                       const ErrorCallback& onError) {
    const JsonObject answer = ParseObject(body);
    if (!answer) {
        onError(ZodoAPIResult(ZodoAPIErrorCode::INTERNAL_SERVER_ERROR, "Invalid JSON"));
        return;
    }
    if (status < 400) {
        onComplete(*answer);
        return;
    }
    using Read = ZodoDictionaryExtensions;
    const auto result = ZodoAPIResult::Build(
        Read::GetStringOrDefault(*answer, "error", "?"), Read::GetStringOrDefault(*answer, "error_description"),
        PurchaseRestriction(Read::GetDictionaryOrDefault(*answer, "restrictions")));
    Log("error: " + result.ToText());
    onError(result);
}

void ZodoWebAPIRequest::Log(const std::string& message) {
    if (LogEnabled)
        ZodoSystem::Log(message);
}

}  // namespace QuorveZodo::Impl
