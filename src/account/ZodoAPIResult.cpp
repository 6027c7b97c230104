#include "ZodoAPIResult.h"

#include "ZodoSystem.h"

namespace QuorveZodo::Impl {

ZodoAPIResult ZodoAPIResult::Build(const std::string& errorName, std::string detail, PurchaseRestriction restrictions) {
    const std::string name = ToCodeName(errorName);
    const auto code = FailureNamed<ZodoAPIErrorCode>(name);
    if (code == ZodoAPIErrorCode::UNKNOWN)
        ZodoSystem::Log("Zido API unknown error: " + name + " detail: " + detail);
    return {errorName, code, std::move(detail), std::move(restrictions)};
}

ZodoResult ZodoAPIResult::ToZodoResult() const {
    if (IsSuccess())
        return ZodoResult::Success();
    return ZodoResult(
        Code() == ZodoAPIErrorCode::UNAUTHORIZED_CLIENT ? ZodoResultCode::UnauthorizedClient : ZodoResultCode::Failure,
        CauseOf(*this));
}

}  // namespace QuorveZodo::Impl
