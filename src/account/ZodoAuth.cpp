#include "ZodoAuth.h"

#include "ZodoBridges.h"
#include "ZodoException.h"
#include "ZodoSystem.h"
#include "ZodoWebAPI.h"
#include "ZodoWebAPIRequest.h"

namespace QuorveZodo {

// ---- The facade

static Impl::ZodoAuthWrapper& Service() {
    return Impl::ZodoWrapper::Instance().Auth();
}

std::string ZodoAuth::GetZodoSessionToken() {
    return Service().ZodoSessionToken();
}
std::string ZodoAuth::GetZodoDeviceToken() {
    return Service().GetZodoDeviceToken();
}
void ZodoAuth::LoginToZodoServer(const LoginToZodoServerCallback& callback) {
    RequireCallback(callback);
    Service().LoginToZodoServer(callback);
}
void ZodoAuth::ClearZodoSessionToken() {
    Service().ClearZodoSessionToken();
}
void ZodoAuth::ClearZodoDeviceToken() {
    Service().ClearZodoDeviceToken();
}
void ZodoAuth::RestoreZodoAccountWithToken(const std::string& zodoRestoreToken,
                                           const RestoreZodoAccountCallback& callback) {
    RequireCallback(callback);
    Service().RestoreZodoAccountWithToken(zodoRestoreToken, callback);
}
void ZodoAuth::RestoreZodoAccountWithEmailBackup(const std::string& email, const std::string& passcode,
                                                 const RestoreZodoAccountCallback& callback) {
    RequireCallback(callback);
    Service().RestoreWithEmailBackup(email, passcode, callback);
}
void ZodoAuth::RestoreWithPasswordBackup(const std::string& userPassword, const std::string& generatedPassword,
                                         const RestoreZodoAccountCallback& callback) {
    RequireCallback(callback);
    Service().RestoreWithPasswordBackup(userPassword, generatedPassword, callback);
}
void ZodoAuth::CreateZodoExportToken(const CreateZodoExportTokenCallback& callback) {
    RequireCallback(callback);
    Service().CreateZodoExportToken(callback);
}
void ZodoAuth::ShowEmailBackup(const ShowEmailBackupCallback& callback) {
    RequireCallback(callback);
    Service().ShowEmailBackup(callback);
}
void ZodoAuth::CreateEmailBackup(const std::string& email, const CreateEmailBackupCallback& callback) {
    RequireCallback(callback);
    Service().CreateEmailBackup(email, callback);
}
void ZodoAuth::RegenerateEmailBackup(const RegenerateEmailBackupCallback& callback) {
    RequireCallback(callback);
    Service().RegenerateEmailBackup(callback);
}
void ZodoAuth::DeleteEmailBackup(const DeleteEmailBackupCallback& callback) {
    RequireCallback(callback);
    Service().DeleteEmailBackup(callback);
}
void ZodoAuth::RegisterPasswordBackup(const std::string& userPassword, const RegisterPasswordBackupCallback& callback) {
    RequireCallback(callback);
    Service().RegisterPasswordBackup(userPassword, callback);
}

// ---- The service

namespace Impl {

using ApiCode = ZodoAPIErrorCode;

// The public code of an answer: the first row that fits, else a failure. The answer itself becomes the cause.
template <class Result, class Code>
static Result Translate(const ZodoAPIResult& result, std::initializer_list<std::pair<ApiCode, Code>> codes) {
    if (result.IsSuccess())
        return Result::Success();
    Code code = result.Code() == ApiCode::UNAUTHORIZED_CLIENT ? Code::UnauthorizedClient : Code::Failure;
    for (const auto& [apiCode, publicCode] : codes)
        if (result.Code() == apiCode)
            code = publicCode;
    return Result(code, CauseOf(result));
}

// An answer that lacks what was asked for is a failure, whatever it calls itself.
template <class Result>
static Result Complete(const Result& result, const std::string& text) {
    return result.IsSuccess() && text.empty() ? Result(decltype(result.Code())::Failure) : result;
}

ZodoAuthWrapper::ZodoAuthWrapper(const ZodoContext& context)
    : config_(context.Config), api_(context.AuthAPI), bridge_(context.AuthBridge), envBridge_(context.EnvBridge) {}

void ZodoAuthWrapper::Initialize() {
    bridge_->Initialize(config_);
    if (config_.EnableDeviceTracking)
        ZodoWebAPIRequest::Idfv = bridge_->GetIdfv();
}

const std::string& ZodoAuthWrapper::RequireSessionToken() const {
    if (zodoSessionToken_.empty())
        throw ZodoSessionTokenNotFoundException();
    return zodoSessionToken_;
}
std::string ZodoAuthWrapper::GetZodoDeviceToken() const {
    return bridge_->GetZodoDeviceToken();
}
void ZodoAuthWrapper::ClearZodoDeviceToken() {
    bridge_->SetZodoDeviceToken("");
}

// ---- Signing in

// Whoever asks meanwhile joins the sign-in that is under way: a new device gets one account, not one for each.
void ZodoAuthWrapper::LoginToZodoServer(const ZodoAuth::LoginToZodoServerCallback& callback) {
    onSignedIn_ += callback;
    if (!std::exchange(isSigningIn_, true))
        SignIn();
}

void ZodoAuthWrapper::RenewSession(const std::string& forgotten, const ZodoAuth::LoginToZodoServerCallback& callback) {
    if (zodoSessionToken_ == forgotten)
        zodoSessionToken_.clear();
    if (zodoSessionToken_.empty())
        LoginToZodoServer(callback);
    else  // somebody else has heard of it first
        callback(ZodoLoginResult::Success(), zodoSessionToken_);
}

// The phone's own side may fail at any step: then the sign-in fails, and whoever waits for it hears so.
template <class Step>
void ZodoAuthWrapper::TrySignIn(Step step) {
    try {
        step();
    } catch (const std::exception& failure) {
        ZodoSystem::Log(std::string("LoginToZodoServer: ") + failure.what());
        EndSignIn(ZodoLoginResult(ZodoLoginResultCode::Failure));
    }
}

void ZodoAuthWrapper::SignIn() {
    const auto then = [this](void (ZodoAuthWrapper::*next)(const ZodoAPIResult&, const std::string&)) {
        return ZodoAuthAPI::TokenCallback(
            this, [this, next, self = shared_from_this()](const ZodoAPIResult& answer, const std::string& token) {
                TrySignIn([&] { (this->*next)(answer, token); });
            });
    };
    TrySignIn([&] {
        const std::string loginToken = envBridge_->ZodoLoginToken();
        deviceToken_ = bridge_->GetZodoDeviceToken();
        if (!loginToken.empty())
            api_->ConsumeZodoLoginToken(loginToken, then(&ZodoAuthWrapper::TakeSession));
        else if (!deviceToken_.empty())
            api_->CreateZodoSession(deviceToken_, then(&ZodoAuthWrapper::TakeOneTouchSession));
        else
            api_->CreateZodoDeviceToken(then(&ZodoAuthWrapper::TakeNewDevice));
    });
}

void ZodoAuthWrapper::TakeNewDevice(const ZodoAPIResult& answer, const std::string& token) {
    // An account that was restored meanwhile stays.
    if (bridge_->GetZodoDeviceToken().empty()) {
        if (!answer.IsSuccess() || token.empty()) {
            TakeSession(answer, "");
            return;
        }
        bridge_->SetZodoDeviceToken(token);
    }
    SignIn();
}

void ZodoAuthWrapper::TakeOneTouchSession(const ZodoAPIResult& answer, const std::string& token) {
    const std::string current = bridge_->GetZodoDeviceToken();
    if (current.empty() || current == deviceToken_)
        TakeSession(answer, token);
    else  // the session of an account that a restore has replaced
        SignIn();
}

void ZodoAuthWrapper::TakeSession(const ZodoAPIResult& answer, const std::string& token) {
    const auto result = Complete(Translate<ZodoLoginResult, ZodoLoginResultCode>(
                                     answer, {{ApiCode::AUTH_DEVICE_REVOKED, ZodoLoginResultCode::DeviceRevoked}}),
                                 token);
    if (result.IsSuccess())
        zodoSessionToken_ = token;
    EndSignIn(result, token);
}

void ZodoAuthWrapper::EndSignIn(const ZodoLoginResult& result, const std::string& token) {
    isSigningIn_ = false;
    CallOnce(onSignedIn_, result, token);
}

// ---- Restoring an account on this device

ZodoAuthWrapper::TokenCallback ZodoAuthWrapper::TakeRestoredAccount(
    const ZodoAuth::RestoreZodoAccountCallback& callback) {
    return {this, [this, self = shared_from_this(), callback](const ZodoAPIResult& answer, const std::string& token) {
                using Code = ZodoRestoreAccountResultCode;
                auto result = Complete(Translate<ZodoRestoreAccountResult, Code>(
                                           answer, {{ApiCode::AUTH_ACTION_TOKEN_EXPIRED, Code::Expired},
                                                    {ApiCode::AUTH_ACTION_TOKEN_ALREADY_USED, Code::AlreadyUsed},
                                                    {ApiCode::AUTH_ACTION_TOKEN_REVOKED, Code::Revoked},
                                                    {ApiCode::AUTH_AUTHENTICATION_FAILED, Code::Invalid}}),
                                       token);
                if (result.IsSuccess())
                    try {
                        bridge_->SetZodoDeviceToken(token);
                        zodoSessionToken_.clear();
                    } catch (const std::exception& failure) {
                        ZodoSystem::Log(std::string("RestoreZodoAccount: ") + failure.what());
                        result = ZodoRestoreAccountResult(Code::Failure);
                    }
                callback(result, token);
            }};
}

void ZodoAuthWrapper::RestoreZodoAccountWithToken(const std::string& zodoRestoreToken,
                                                  const ZodoAuth::RestoreZodoAccountCallback& callback) {
    if (zodoRestoreToken.empty())
        throw ZodoException("ZodoRestoreToken is required.");
    api_->ConsumeZodoRestoreToken(zodoRestoreToken, TakeRestoredAccount(callback));
}
void ZodoAuthWrapper::RestoreWithEmailBackup(const std::string& email, const std::string& passcode,
                                             const ZodoAuth::RestoreZodoAccountCallback& callback) {
    api_->RestoreWithEmailBackup(zodoSessionToken_, email, passcode, TakeRestoredAccount(callback));
}
void ZodoAuthWrapper::RestoreWithPasswordBackup(const std::string& userPassword, const std::string& generatedPassword,
                                                const ZodoAuth::RestoreZodoAccountCallback& callback) {
    api_->RestoreWithPasswordBackup(zodoSessionToken_, userPassword, generatedPassword, TakeRestoredAccount(callback));
}

// ---- Export and backups

// Answers with the service's text, under the plain result.
static ZodoAuthAPI::TokenCallback PassOn(ZodoAuthWrapper& owner,
                                         const Callback<const ZodoResult&, const std::string&>& callback) {
    return {&owner, [self = owner.shared_from_this(), callback](const ZodoAPIResult& answer, const std::string& text) {
                callback(Complete(answer.ToZodoResult(), text), text);
            }};
}

void ZodoAuthWrapper::CreateZodoExportToken(const ZodoAuth::CreateZodoExportTokenCallback& callback) {
    api_->CreateZodoExportToken(RequireSessionToken(), PassOn(*this, callback));
}
void ZodoAuthWrapper::RegenerateEmailBackup(const ZodoAuth::RegenerateEmailBackupCallback& callback) {
    api_->RegenerateEmailBackup(RequireSessionToken(), PassOn(*this, callback));
}
void ZodoAuthWrapper::ShowEmailBackup(const ZodoAuth::ShowEmailBackupCallback& callback) {
    api_->ShowEmailBackup(RequireSessionToken(), {this, [self = shared_from_this(), callback](
                                                            const ZodoAPIResult& answer, const std::string& email) {
                                                      callback(answer.ToZodoResult(), !email.empty(), email);
                                                  }});
}
void ZodoAuthWrapper::DeleteEmailBackup(const ZodoAuth::DeleteEmailBackupCallback& callback) {
    api_->DeleteEmailBackup(RequireSessionToken(),
                            {this, [self = shared_from_this(), callback](const ZodoAPIResult& answer) {
                                 callback(answer.ToZodoResult());
                             }});
}
void ZodoAuthWrapper::CreateEmailBackup(const std::string& email, const ZodoAuth::CreateEmailBackupCallback& callback) {
    api_->CreateEmailBackup(
        RequireSessionToken(), email,
        {this, [self = shared_from_this(), callback](const ZodoAPIResult& answer, const std::string& passcode) {
             using Code = ZodoEmailBackupResultCode;
             callback(Complete(Translate<ZodoEmailBackupResult, Code>(
                                   answer, {{ApiCode::AUTH_ALREADY_CODE_GENERATED, Code::AlreadyCodeGenerated},
                                            {ApiCode::AUTH_INVALID_EMAIL_FORMAT, Code::InvalidEmailFormat},
                                            {ApiCode::AUTH_EMAIL_ALREADY_USED, Code::EmailAlreadyUsed}}),
                               passcode),
                      passcode);
         }});
}
void ZodoAuthWrapper::RegisterPasswordBackup(const std::string& userPassword,
                                             const ZodoAuth::RegisterPasswordBackupCallback& callback) {
    api_->RegisterPasswordBackup(
        RequireSessionToken(), userPassword,
        {this, [self = shared_from_this(), callback](const ZodoAPIResult& answer, const std::string& own,
                                                     const std::string& generated) {
             using Code = ZodoPasswordBackupResultCode;
             callback(
                 Complete(Translate<ZodoPasswordBackupResult, Code>(
                              answer, {{ApiCode::AUTH_INVALID_USER_PASSWORD_FORMAT, Code::InvalidUserPasswordFormat}}),
                          generated),
                 own, generated);
         }});
}

}  // namespace Impl
}  // namespace QuorveZodo
