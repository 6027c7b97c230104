#include "ZodoBridges.h"

#include "ZodoSystem.h"

namespace QuorveZodo::Impl {

ZodoBridgeResult ZodoBridgeResult::Build(const std::string& name, std::string detail) {
    const std::string codeName = ToCodeName(name);
    const auto code = FailureNamed<ZodoBridgeErrorCode>(codeName);
    if (code == ZodoBridgeErrorCode::UNKNOWN)
        ZodoSystem::Log("ZodoBridge native error: " + codeName + " detail: " + detail);
    return {code, std::move(detail)};
}

ZodoResult ZodoBridgeResult::ToZodoResult() const {
    return IsSuccess() ? ZodoResult::Success() : ZodoResult::Failure(CauseOf(*this));
}

std::string ZodoBridgeResult::ToText() const {
    return IsSuccess() ? "[ZodoBridgeResult success]" : "[ZodoBridgeResult " + CodeName() + " " + detail + "]";
}

}  // namespace QuorveZodo::Impl
