#pragma once
#include "PurchaseRecords.h"

namespace QuorveZodo::Impl {

NAMED_CODES(ZodoAPIErrorCode, SUCCESS, INVALID_TOKEN, UNAUTHORIZED_CLIENT, NOT_FOUND, RETRY_LIMIT_EXCEEDED,
            PURCHASE_LIMIT_EXCEEDED, PURCHASE_ALREADY_DELIVERED, PURCHASE_BIRTH_DATE_NOT_REGISTERED, PURCHASE_DISABLED,
            PURCHASE_DEFERRED, PURCHASE_INCORRECT, PURCHASE_EMPTY_IN_APP_RECEIPT, PURCHASE_ALREADY_JUDGED,
            PURCHASE_GAME_SERVER_ERROR, PURCHASE_DELIVER_FAILED, AUTH_ACTION_TOKEN_EXPIRED,
            AUTH_ACTION_TOKEN_ALREADY_USED, AUTH_ACTION_TOKEN_REVOKED, AUTH_EMAIL_ALREADY_USED,
            AUTH_INVALID_EMAIL_FORMAT, AUTH_INVALID_USER_PASSWORD_FORMAT, AUTH_ALREADY_CODE_GENERATED,
            AUTH_AUTHENTICATION_FAILED, AUTH_DEVICE_REVOKED, NETWORK, INTERNAL_SERVER_ERROR, UNKNOWN)

// How a request to the account service has ended.
class ZodoAPIResult : public ZodoResultBase<ZodoAPIErrorCode> {
public:
    explicit ZodoAPIResult(ZodoAPIErrorCode code, std::string detail = {}, PurchaseRestriction restrictions = {})
        : ZodoAPIResult(NameOf(code), code, std::move(detail), std::move(restrictions)) {}
    ZodoAPIResult(std::string name, ZodoAPIErrorCode code, std::string detail, PurchaseRestriction restrictions)
        : ZodoResultBase(code),
          Name(std::move(name)),
          Restrictions(std::move(restrictions)),
          detail(std::move(detail)) {}

    std::string Name;                  // as the service has sent it
    PurchaseRestriction Restrictions;  // only where a limit of the account is the reason

    static ZodoAPIResult Success() { return ZodoAPIResult(ZodoAPIErrorCode::SUCCESS); }
    // "auth/device_revoked" and AUTH_DEVICE_REVOKED are the same; a name that nobody knows gives UNKNOWN.
    static ZodoAPIResult Build(const std::string& errorName, std::string detail, PurchaseRestriction restrictions = {});

    ZodoResult ToZodoResult() const;
    std::string Detail() const override { return detail; }
    std::string ToText() const override { return AnyResult::ToText("ZodoAPIResult"); }

private:
    std::string detail;
};

}  // namespace QuorveZodo::Impl
