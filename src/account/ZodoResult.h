#pragma once
#include <memory>

#include "NamedCodes.h"

// How operations of the account service end: a code of their own, and the result of the lower layer that led to it.
namespace QuorveZodo {

template <class TEnum = void>
class ZodoResultBase;

// What all results have in common.
template <>
class ZodoResultBase<void> {
public:
    virtual ~ZodoResultBase() = default;
    std::int32_t CodeValue = 0;                   // 0: success
    std::shared_ptr<const ZodoResultBase> Cause;  // may be null

    virtual std::string Detail() const { return Cause ? Cause->Detail() : ""; }
    virtual std::string CodeName() const = 0;
    virtual bool IsSuccess() const { return CodeValue == 0; }
    virtual std::string ToText() const = 0;

protected:
    ZodoResultBase(std::int32_t code, std::shared_ptr<const ZodoResultBase> cause)
        : CodeValue(code), Cause(std::move(cause)) {}
    std::string ToText(const char* className) const;
};
using AnyResult = ZodoResultBase<>;
using ResultCause = std::shared_ptr<const AnyResult>;

template <class TEnum>
class ZodoResultBase : public AnyResult {
public:
    TEnum Code() const { return static_cast<TEnum>(CodeValue); }
    std::string CodeName() const override { return NameOf(Code()); }

protected:
    explicit ZodoResultBase(TEnum code, ResultCause cause = {})
        : AnyResult(static_cast<std::int32_t>(code), std::move(cause)) {}
};

// Keeps a lower result as the cause of a public one.
template <class Result>
ResultCause CauseOf(const Result& result) {
    return std::make_shared<Result>(result);
}

NAMED_CODES(ZodoResultCode, Success, Failure, UnauthorizedClient)
NAMED_CODES(ZodoUIResultCode, Success, Failure, UnauthorizedClient, UserCanceled)
NAMED_CODES(ZodoLoginResultCode, Success, Failure, UnauthorizedClient, DeviceRevoked)
NAMED_CODES(ZodoEmailBackupResultCode, Success, Failure, UnauthorizedClient, AlreadyCodeGenerated, InvalidEmailFormat,
            EmailAlreadyUsed)
NAMED_CODES(ZodoPasswordBackupResultCode, Success, Failure, UnauthorizedClient, InvalidUserPasswordFormat)
NAMED_CODES(ZodoRestoreAccountResultCode, Success, Failure, UnauthorizedClient, Invalid, Expired, AlreadyUsed, Revoked)
NAMED_CODES(ZodoPurchaseSettingAvailableResultCode, Success, Failure, UnauthorizedClient, ClientDisabled,
            ServerDisabled)
NAMED_CODES(ZodoPurchaseAgeAvailableResultCode, Success, Failure, UnauthorizedClient, Unregistered)
NAMED_CODES(ZodoPurchaseResultCode, Success, Failure, UnauthorizedClient, UserCanceled, ProcessConflicted, NotFound,
            PurchaseDisabled, PurchaseDeferred, BirthDateNotRegistered, PurchaseLimitExceeded, IssueOrderFailed,
            LaunchStorePurchaseFailed, MultipleBuyRequestRefused, LaunchStoreRestoreFailed, IncorrectReceipt,
            SendReceiptFailed, DeliverFailed, ConsumeFailed, PurchaseInProgress)

// The results differ in their codes alone.
#define ZODO_RESULT(Result)                                                                                    \
    class Result : public ZodoResultBase<Result##Code> {                                                       \
    public:                                                                                                    \
        explicit Result(Result##Code code, ResultCause cause = {}) : ZodoResultBase(code, std::move(cause)) {} \
        static Result Success() { return Result(Result##Code::Success); }                                      \
        std::string ToText() const override { return AnyResult::ToText(#Result); }                             \
    }

ZODO_RESULT(ZodoLoginResult);
ZODO_RESULT(ZodoEmailBackupResult);
ZODO_RESULT(ZodoPasswordBackupResult);
ZODO_RESULT(ZodoRestoreAccountResult);
ZODO_RESULT(ZodoPurchaseSettingAvailableResult);
ZODO_RESULT(ZodoPurchaseAgeAvailableResult);
ZODO_RESULT(ZodoPurchaseResult);

class ZodoResult : public ZodoResultBase<ZodoResultCode> {
public:
    explicit ZodoResult(ZodoResultCode code, ResultCause cause = {}) : ZodoResultBase(code, std::move(cause)) {}
    static ZodoResult Success() { return ZodoResult(ZodoResultCode::Success); }
    static ZodoResult Failure(ResultCause cause) { return ZodoResult(ZodoResultCode::Failure, std::move(cause)); }
    std::string ToText() const override { return AnyResult::ToText("ZodoResult"); }
};

class ZodoUIResult : public ZodoResultBase<ZodoUIResultCode> {
public:
    explicit ZodoUIResult(ZodoUIResultCode code, ResultCause cause = {}) : ZodoResultBase(code, std::move(cause)) {}
    explicit ZodoUIResult(const ResultCause& result)  // as that one ended
        : ZodoUIResult(result->IsSuccess() ? ZodoUIResultCode::Success : ZodoUIResultCode::Failure, result) {}
    static ZodoUIResult Success() { return ZodoUIResult(ZodoUIResultCode::Success); }
    static ZodoUIResult Failure(ResultCause cause) { return ZodoUIResult(ZodoUIResultCode::Failure, std::move(cause)); }
    static ZodoUIResult UserCanceled(ResultCause cause = {}) {
        return ZodoUIResult(ZodoUIResultCode::UserCanceled, std::move(cause));
    }
    std::string ToText() const override { return AnyResult::ToText("ZodoUIResult"); }
};

}  // namespace QuorveZodo
