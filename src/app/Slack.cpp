/*
 * Turns the message structs into HTTP requests and reports each outcome through one of two
 * callbacks. PostMessage, UploadFile and SendMessage build and post their request at the call
 * itself, then hand it to Await, whose routine polls it to its end. The first two take server and
 * token from the current deployment; SendMessage gets its whole address from the caller.
 */
#include "Slack.h"

#include <nlohmann/json.hpp>

#include "account/ZodoWebAPIRequest.h"
#include "core/settings/Deployment.h"
#include "core/settings/StoredJson.h"
#include "engine/AppFolders.h"
#include "engine/Http.h"
#include "engine/Until.h"

namespace Slack {

STORED_MEMBERS(PostMessageData, channel, text, parse, zodo_names, username, icon_url, icon_emoji)
[[maybe_unused]] static std::span<const StoredJson::Member> StoredMembersOf(const Field*) {
    static constexpr auto& text = StoredJson::TypeOf<std::string>::value;
    // Written out by hand because the key "short" is a C++ keyword and can't name a member; it is
    // mapped to isShort.
    static constexpr StoredJson::Member members[] = {{"title", offsetof(Field, title), text},
                                                     {"value", offsetof(Field, value), text},
                                                     {"short", offsetof(Field, isShort), text}};
    return members;
}
STORED_MEMBERS(Attachment, fallback, color, pretext, author_name, author_zodo, author_icon, title, title_zodo, text,
               fields, image_url, thumb_url, footer, footer_icon, ts, mrkdwn_in)
STORED_MEMBERS(Payload, channel, username, text, icon_emoji, icon_url, attachments)

static HttpOptions WithToken() {
    // Redirects aren't followed, so the token's header goes only to the address that was asked
    // for.
    return {.headers = {"Authorization: Bearer " + Deployment::Current().chatToken},
            .timeoutSeconds = 60,
            .followRedirects = false};
}

// Takes everything by value: the coroutine's frame then owns the request and both callbacks after
// the caller has returned.
static Routine Await(HttpRequest request, Callback<> onSuccess, Callback<const std::string&> onError) {
    co_await Until([&] { return request.IsDone(); });
    if (request.HasFailed())
        onError(request.Error());
    else
        onSuccess();
}

// An empty server address means no chat. PostMessage and UploadFile don't check this themselves.
bool SlackAPI::IsThere() {
    return !Deployment::Current().chatServer.empty();
}

Routine SlackAPI::PostMessage(PostMessageData data, Callback<> onSuccess, Callback<const std::string&> onError) {
    HttpOptions options = WithToken();
    options.headers.push_back("Content-Type: application/json");
    const std::string body = StoredJson::Write(StoredJson::TypeOf<PostMessageData>::value, &data);
    return Await(HttpRequest::Post(Deployment::Current().chatServer + "chat.postMessage", body, options), onSuccess,
                 onError);
}

Routine SlackAPI::UploadFile(UploadData data, Callback<> onSuccess, Callback<const std::string&> onError) {
    // The file name is sent twice, as the name of the file part and as a field of its own.
    const std::vector<HttpFormPart> form{{"channels", data.channels},
                                         {"file", data.content, data.filename, "application/octet-stream"},
                                         {"filename", data.filename}};
    return Await(HttpRequest::PostForm(Deployment::Current().chatServer + "files.upload", form, WithToken()), onSuccess,
                 onError);
}
Routine SlackAPI::UploadFile(std::filesystem::path filePath, UploadData data, Callback<> onSuccess,
                             Callback<const std::string&> onError) {
    // Only the content comes from the path; filename stays as the caller has set it. The file is
    // read at the call, before any routine runs.
    data.content = Files::Read(filePath);
    return UploadFile(data, onSuccess, onError);
}

Routine IncomingWebhooks::SendMessage(std::string url, Payload payload, Callback<> onSuccess,
                                      Callback<const std::string&> onError) {
    const std::string text = StoredJson::Write(StoredJson::TypeOf<Payload>::value, &payload);
    // The JSON travels as the value of one form field named payload, not as the body itself.
    const std::string form = QuorveZodo::Impl::ZodoWebAPIRequest::ToQueryString({{"payload", text}});
    return Await(HttpRequest::Post(url, form, {.timeoutSeconds = 60, .followRedirects = false}), onSuccess, onError);
}

}  // namespace Slack
