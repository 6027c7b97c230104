#pragma once
#include <stdexcept>
#include <string>

namespace QuorveZodo {

// Wrong use of the account service's client. What the service or the store refuses is a result, never an exception.
struct ZodoException : std::runtime_error {
    explicit ZodoException(const std::string& message);
    explicit ZodoException(const std::exception& cause);
};
struct ZodoInternalException : ZodoException {  // a call into the phone has failed
    explicit ZodoInternalException(const std::exception& cause) : ZodoException(cause) {}
};
struct ZodoSessionTokenNotFoundException : ZodoException {
    ZodoSessionTokenNotFoundException()
        : ZodoException("Zido session token is required. Please call ZodoAuth.LoginToZodoServer() first.") {}
};
struct ZodoPurchaseNotInitializedException : ZodoException {
    ZodoPurchaseNotInitializedException()
        : ZodoException("VESK Purchase is not initialized. Please call ZodoPurchase.Initialize() first.") {}
};

template <class C>
void RequireCallback(const C& callback) {
    if (!callback)
        throw std::invalid_argument("Callback must not be null.");
}

}  // namespace QuorveZodo
