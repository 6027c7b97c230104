#include "ZodoWebAPI.h"

#include <nlohmann/json.hpp>

#include "NoOwner.h"
#include "ZodoWebAPIRequest.h"
#include "engine/ParseText.h"

namespace QuorveZodo::Impl {

using Method = ZodoWebAPIRequest::HttpMethod;
using Complete = ZodoWebAPIRequest::CompleteCallback;
using Error = ZodoWebAPIRequest::ErrorCallback;
using Read = ZodoDictionaryExtensions;

namespace {

const Json kNothing = Json::object();

Json OrNull(const std::string& token) {
    return token.empty() ? Json() : Json(token);
}

// Most requests bring one text.
void SendForText(const ZodoConfig& config, Method method, const char* path, const Json& param, const char* answerKey,
                 const ZodoAuthAPI::TokenCallback& callback) {
    ZodoWebAPIRequest(config, path)
        .Send(method, param,
              Complete(NoOwner(),
                       [=](const Json& answer) {
                           callback(ZodoAPIResult::Success(), Read::GetStringOrDefault(answer, answerKey));
                       }),
              Error(NoOwner(), [=](const ZodoAPIResult& error) { callback(error, ""); }));
}

void SendForFlag(const ZodoConfig& config, Method method, const char* path, const Json& param, const char* answerKey,
                 const ZodoPurchaseAPI::FlagCallback& callback) {
    ZodoWebAPIRequest(config, path)
        .Send(method, param,
              Complete(NoOwner(),
                       [=](const Json& answer) {
                           callback(ZodoAPIResult::Success(), Read::GetBoolOrDefault(answer, answerKey));
                       }),
              Error(NoOwner(), [=](const ZodoAPIResult& error) { callback(error, false); }));
}

// "1999-12" or "1999-12-31".
bool ReadBirthDate(const std::string& text, int& year, int& month) {
    const auto parts = SplitText(text, '-');
    const auto first = ParseNumber<int>(parts[0]), second = ParseNumber<int>(parts.size() > 1 ? parts[1] : "");
    year = first.value_or(0);
    month = second.value_or(0);
    return first && month >= 1 && month <= 12;
}

}  // namespace

// ---- Accounts

void ZodoAuthWebAPI::CreateZodoDeviceToken(const CreateZodoDeviceTokenCallback& callback) {
    SendForText(config, Method::Post, "/auth/devices", kNothing, "zodo_device_token", callback);
}
void ZodoAuthWebAPI::CreateZodoSession(const std::string& zodoDeviceToken, const CreateZodoSessionCallback& callback) {
    SendForText(config, Method::Post, "/auth/sessions", {{"zodo_device_token", zodoDeviceToken}}, "zodo_session_token",
                callback);
}
void ZodoAuthWebAPI::ConsumeZodoLoginToken(const std::string& zodoLoginToken,
                                           const ConsumeZodoLoginTokenCallback& callback) {
    SendForText(config, Method::Post, "/auth/login_tokens/consume", {{"zodo_login_token", zodoLoginToken}},
                "zodo_session_token", callback);
}
void ZodoAuthWebAPI::CreateZodoExportToken(const std::string& zodoSessionToken,
                                           const CreateZodoExportTokenCallback& callback) {
    SendForText(config, Method::Post, "/auth/export_tokens", {{"zodo_session_token", zodoSessionToken}},
                "zodo_export_token", callback);
}
void ZodoAuthWebAPI::ConsumeZodoRestoreToken(const std::string& zodoRestoreToken,
                                             const ConsumeZodoRestoreTokenCallback& callback) {
    SendForText(config, Method::Post, "/auth/restore_tokens/consume", {{"zodo_restore_token", zodoRestoreToken}},
                "zodo_device_token", callback);
}
void ZodoAuthWebAPI::ShowEmailBackup(const std::string& zodoSessionToken, const ShowEmailBackupCallback& callback) {
    SendForText(config, Method::Get, "/auth/registration", {{"zodo_session_token", zodoSessionToken}}, "email",
                callback);
}
void ZodoAuthWebAPI::CreateEmailBackup(const std::string& zodoSessionToken, const std::string& email,
                                       const CreateEmailBackupCallback& callback) {
    SendForText(config, Method::Post, "/auth/registration",
                {{"zodo_session_token", zodoSessionToken}, {"email", email}}, "code", callback);
}
void ZodoAuthWebAPI::RegenerateEmailBackup(const std::string& zodoSessionToken,
                                           const RegenerateEmailBackupCallback& callback) {
    SendForText(config, Method::Post, "/auth/registration/regenerate", {{"zodo_session_token", zodoSessionToken}},
                "code", callback);
}
void ZodoAuthWebAPI::RestoreWithEmailBackup(const std::string& zodoSessionToken, const std::string& email,
                                            const std::string& code, const RestoreWithEmailBackupCallback& callback) {
    SendForText(config, Method::Post, "/auth/registration/restore",
                {{"zodo_session_token", OrNull(zodoSessionToken)}, {"email", email}, {"code", code}},
                "zodo_device_token", callback);
}
void ZodoAuthWebAPI::DeleteEmailBackup(const std::string& zodoSessionToken, const DeleteEmailBackupCallback& callback) {
    SendForText(config, Method::Post, "/auth/registration/delete", {{"zodo_session_token", zodoSessionToken}}, "",
                {NoOwner(), [=](const ZodoAPIResult& result, const std::string&) { callback(result); }});
}
void ZodoAuthWebAPI::RegisterPasswordBackup(const std::string& zodoSessionToken, const std::string& userPassword,
                                            const RegisterPasswordBackupCallback& callback) {
    ZodoWebAPIRequest(config, "/auth/restore_passwords/register")
        .Send(Method::Post, {{"zodo_session_token", zodoSessionToken}, {"user_password", userPassword}},
              Complete(NoOwner(),
                       [=](const Json& answer) {
                           callback(ZodoAPIResult::Success(), Read::GetStringOrDefault(answer, "user_password"),
                                    Read::GetStringOrDefault(answer, "generated_password"));
                       }),
              Error(NoOwner(), [=](const ZodoAPIResult& error) { callback(error, "", ""); }));
}
void ZodoAuthWebAPI::RestoreWithPasswordBackup(const std::string& zodoSessionToken, const std::string& userPassword,
                                               const std::string& generatedPassword,
                                               const RestoreWithPasswordBackupCallback& callback) {
    SendForText(config, Method::Post, "/auth/restore_passwords/restore",
                {{"zodo_session_token", OrNull(zodoSessionToken)},
                 {"user_password", userPassword},
                 {"generated_password", generatedPassword}},
                "zodo_device_token", callback);
}

// ---- Purchases

void ZodoPurchaseWebAPI::CheckSettingAvailable(const CheckSettingAvailableCallback& callback) {
    SendForFlag(config, Method::Get, "/purchase/status", kNothing, "enabled", callback);
}
void ZodoPurchaseWebAPI::CheckAgeAvailable(const std::string& zodoSessionToken,
                                           const CheckAgeAvailableCallback& callback) {
    SendForFlag(config, Method::Get, "/purchase/ages/child", {{"zodo_session_token", zodoSessionToken}}, "child",
                callback);
}
void ZodoPurchaseWebAPI::InputAge(const std::string& zodoSessionToken, int year, int month,
                                  const InputAgeCallback& callback) {
    SendForFlag(config, Method::Post, "/purchase/ages",
                {{"zodo_session_token", zodoSessionToken}, {"year", year}, {"month", month}}, "child", callback);
}

void ZodoPurchaseWebAPI::RequestBirthDate(const std::string& zodoSessionToken,
                                          const RequestBirthDateCallback& callback) {
    ZodoWebAPIRequest(config, "/purchase/ages/birth_date")
        .Send(Method::Get, {{"zodo_session_token", zodoSessionToken}},
              Complete(NoOwner(),
                       [=](const Json& answer) {
                           int year = -1, month = -1;
                           if (ReadBirthDate(Read::GetStringOrDefault(answer, "birth_date"), year, month))
                               callback(ZodoAPIResult::Success(), year, month);
                           else
                               callback(ZodoAPIResult(ZodoAPIErrorCode::INTERNAL_SERVER_ERROR, "no birth date"), -1,
                                        -1);
                       }),
              Error(NoOwner(), [=](const ZodoAPIResult& error) { callback(error, -1, -1); }));
}

void ZodoPurchaseWebAPI::IssuePurchaseOrder(const std::string& zodoSessionToken, const std::string& gameInfo,
                                            const std::string& productId, const std::string& worldName,
                                            const std::string& storeType, const IssuePurchaseCallback& callback) {
    SendForText(config, Method::Post, "/purchase/orders/identifier",
                {{"zodo_session_token", zodoSessionToken},
                 {"game_info", gameInfo},
                 {"product_id", productId},
                 {"world_name", worldName},
                 {"store_type", storeType}},
                "zodo_order_id", callback);
}

void ZodoPurchaseWebAPI::PurchaseOrder(const std::string& zodoSessionToken, const Delivery& delivery,
                                       const PurchaseOrderCallback& callback) {
    Json param{{"zodo_session_token", zodoSessionToken},
               {"zodo_order_id", OrNull(delivery.ZodoOrderId.value_or(""))},
               {"store_type", OrNull(delivery.StoreType.value_or(""))},
               {"receipt", OrNull(delivery.Receipt.value_or(""))}};
    const auto add = [&](const char* key, const OptionalText& text) {
        if (text)
            param[key] = *text;
    };
    add("store_transaction_id", delivery.StoreTransactionId);
    add("signature", delivery.Signature);
    add("zodo_order_id_stored_type", delivery.ZodoOrderIdStoredType);
    ZodoWebAPIRequest(config, "/purchase/orders")
        .Send(Method::Post, param,
              Complete(NoOwner(),
                       [=](const Json& answer) {
                           const std::string name = Read::GetStringOrDefault(answer, "result");
                           std::optional<DeliverResult> result;
                           try {
                               result = DeliverResult::Build(
                                   name, Read::GetStringOrDefault(answer, "game_info"),
                                   Read::GetStringOrDefault(answer, "world_name"),
                                   PurchasedPoint(Read::GetDictionaryOrDefault(answer, "purchased")),
                                   Balance(Read::GetDictionaryOrDefault(answer, "balance")));
                           } catch (const std::invalid_argument&) {
                               callback(ZodoAPIResult::Build(name, "Unknown successful response"), std::nullopt);
                               return;
                           }
                           callback(ZodoAPIResult::Success(), result);
                       }),
              Error(NoOwner(), [=](const ZodoAPIResult& error) { callback(error, std::nullopt); }));
}

}  // namespace QuorveZodo::Impl
