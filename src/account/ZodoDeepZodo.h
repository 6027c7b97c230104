#pragma once
#include "ZodoBridges.h"
#include "ZodoWrapper.h"

namespace QuorveZodo {

// Links from the account site back into the game. One that ends in "restore/" and a token goes to the callback for
// tokens, any other to the callback for addresses. Setting a callback replaces the one before; a new set-up of the
// client forgets both.
class ZodoDeepZodo {
public:
    enum class TokenKind { RestoreToken };
    using AcceptUrlCallback = Callback<const std::string&>;
    using AcceptZodoTokenCallback = Callback<TokenKind, const std::string&>;

    static void AcceptUrl(const AcceptUrlCallback& callback);
    static void AcceptUrl();  // none any more
    static void AcceptZodoToken(const AcceptZodoTokenCallback& callback);
    static void AcceptZodoToken();
};

namespace Impl {

class ZodoDeepZodoWrapper : public Tracked {
public:
    explicit ZodoDeepZodoWrapper(const ZodoContext& context) : bridge_(context.DeepZodoBridge) {}
    ~ZodoDeepZodoWrapper();
    void AcceptUrl(const ZodoDeepZodo::AcceptUrlCallback& callback);
    void AcceptZodoToken(const ZodoDeepZodo::AcceptZodoTokenCallback& callback);

private:
    void RefreshCallback();  // the phone hands links over only while somebody wants them
    void OnAcceptDeepZodo(ZodoDeepZodoBridge::DeepZodoKind kind, const std::string& url);

    const std::shared_ptr<ZodoDeepZodoBridge> bridge_;
    bool callbackEnabled_ = false;
    ZodoDeepZodo::AcceptUrlCallback onAcceptUrl_;
    ZodoDeepZodo::AcceptZodoTokenCallback onAcceptZodoToken_;
};

}  // namespace Impl
}  // namespace QuorveZodo
