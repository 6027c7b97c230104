#include "ZodoDeepZodo.h"

#include "ZodoException.h"
#include "ZodoSystem.h"

namespace QuorveZodo {

static Impl::ZodoDeepZodoWrapper& Service() {
    return Impl::ZodoWrapper::Instance().DeepZodo();
}

void ZodoDeepZodo::AcceptUrl(const AcceptUrlCallback& callback) {
    RequireCallback(callback);
    Service().AcceptUrl(callback);
}
void ZodoDeepZodo::AcceptUrl() {
    Service().AcceptUrl({});
}
void ZodoDeepZodo::AcceptZodoToken(const AcceptZodoTokenCallback& callback) {
    RequireCallback(callback);
    Service().AcceptZodoToken(callback);
}
void ZodoDeepZodo::AcceptZodoToken() {
    Service().AcceptZodoToken({});
}

namespace Impl {

ZodoDeepZodoWrapper::~ZodoDeepZodoWrapper() {
    if (callbackEnabled_)
        bridge_->AcceptDeepZodo();
}

void ZodoDeepZodoWrapper::AcceptUrl(const ZodoDeepZodo::AcceptUrlCallback& callback) {
    onAcceptUrl_ = callback;
    RefreshCallback();
}
void ZodoDeepZodoWrapper::AcceptZodoToken(const ZodoDeepZodo::AcceptZodoTokenCallback& callback) {
    onAcceptZodoToken_ = callback;
    RefreshCallback();
}

void ZodoDeepZodoWrapper::RefreshCallback() {
    const bool wanted = onAcceptUrl_ || onAcceptZodoToken_;
    if (wanted == callbackEnabled_)
        return;
    if (wanted)
        bridge_->AcceptDeepZodo({this, &ZodoDeepZodoWrapper::OnAcceptDeepZodo});
    else
        bridge_->AcceptDeepZodo();
    callbackEnabled_ = wanted;
}

// The last two pieces of an address; empty ones don't count.
static std::pair<std::string, std::string> LastPieces(const std::string& url) {
    std::pair<std::string, std::string> last;
    for (std::size_t from = 0; from < url.size();) {
        const std::size_t end = std::min(url.find('/', from), url.size());
        if (end > from)
            last = {last.second, url.substr(from, end - from)};
        from = end + 1;
    }
    return last;
}

void ZodoDeepZodoWrapper::OnAcceptDeepZodo(ZodoDeepZodoBridge::DeepZodoKind, const std::string& url) {
    const auto [kind, token] = LastPieces(url);
    if (onAcceptZodoToken_ && kind == "restore")
        onAcceptZodoToken_(ZodoDeepZodo::TokenKind::RestoreToken, token);
    else if (onAcceptUrl_)
        onAcceptUrl_(url);
    else  // any piece of it may be a token
        ZodoSystem::Log("Unhandled URL: " + url.substr(0, url.find("://")) + "://***");
}

}  // namespace Impl
}  // namespace QuorveZodo
