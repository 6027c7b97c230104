#include "ZodoBridges.h"

#include "ZodoSystem.h"

namespace QuorveZodo::Impl {

ZodoBridgeResult ZodoBridgeResult::Build(const std::string& name, std::string detail) {
    const std::string codeName = ToCodeName(name);
    auto code = CodeNamed<ZodoBridgeErrorCode>(codeName).value_or(ZodoBridgeErrorCode::UNKNOWN);
    if (code == ZodoBridgeErrorCode::SUCCESS)  // no failure becomes a success by its name
        code = ZodoBridgeErrorCode::UNKNOWN;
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
