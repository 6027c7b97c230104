/*
 * Drives the account service's client one operation at a time and reports the outcome through
 * ZodoSystem::Log. The usual path is to ask the player in a ZodoUI dialog where input is needed,
 * hand that input to ZodoAuth or ZodoPurchase, and log in the callback, which may come after the
 * method has returned. The class keeps nothing between calls, so tokens are asked of the client
 * again whenever they are needed. LogResult writes how an operation ended, and LogSecret masks
 * tokens, passcodes and passwords.
 */
#include "ZodoSample.h"

#include "ZodoActivityIndicator.h"
#include "account/ZodoAuth.h"
#include "account/ZodoDeepZodo.h"
#include "account/ZodoPurchase.h"
#include "account/ZodoSystem.h"
#include "account/ui/ZodoUI.h"
#include "engine/Device.h"

namespace QuorveZodo::Sample {

using UI::ZodoUI;

namespace {

// Goes through ZodoSystem's log, which is where the sample's GUI adds its listener.
void Log(const std::string& line) {
    ZodoSystem::Log(line);
}
// Secrets are only shown to be there.
void LogSecret(const std::string& line, const std::string& secret) {
    // An empty secret leaves the label bare, "ZodoDeviceToken = ", and any other gives
    // "ZodoDeviceToken = ***". The mask is three stars whatever the length, so the log does not
    // give the length away either.
    Log(line + (secret.empty() ? "" : "***"));
}
void LogResult(const char* operation, const AnyResult& result) {
    Log(std::string(operation) + " result: " + result.ToText());
}
const char* TextOf(bool flag) {
    return flag ? "True" : "False";
}

// Three operations bring an account back, and tell it in the same way.
ZodoAuth::RestoreZodoAccountCallback OnRestored(ZodoSample& sample, const char* operation) {
    // operation is kept as a bare pointer until the answer comes, so pass a string literal or
    // other text that lives as long.
    return {&sample, [operation](const ZodoRestoreAccountResult& result, const std::string& deviceToken) {
                LogResult(operation, result);
                // After a failure no token is logged: a session token found then would say nothing
                // about this restore. After a success the device token comes with the answer,
                // while the session token has to be fetched from ZodoAuth.
                if (!result.IsSuccess())
                    return;
                LogSecret("ZodoDeviceToken = ", deviceToken);
                LogSecret("ZodoSessionToken = ", ZodoAuth::GetZodoSessionToken());
            }};
}

}  // namespace

// ---- Accounts

void ZodoSample::AcceptZodoToken() {
    ZodoDeepZodo::AcceptZodoToken(
        {this, [this](ZodoDeepZodo::TokenKind, const std::string& token) {
             LogSecret("Restore from URL. ZodoRestoreToken = ", token);
             // Anybody can send a link, and the account of this device would be gone.
             ZodoUI::ConfirmRestore(
                 {this, [this, token] {
                      // token was copied into the lambda around this call, because the reference
                      // it came by need not outlive the first callback while the player takes time
                      // to answer.
                      ZodoAuth::RestoreZodoAccountWithToken(
                          token, {this, [](const ZodoRestoreAccountResult& result, const std::string& deviceToken) {
                                      if (result.IsSuccess())
                                          LogSecret("SUCCESSED. ZodoSessionToken = ", deviceToken);
                                      else
                                          Log("FAILED. Error = " + result.ToText());
                                  }});
                  }});
         }});
}

void ZodoSample::GetZodoSessionToken() {
    Log("GetZodoSessionToken");
    LogSecret("ZodoSessionToken = ", ZodoAuth::GetZodoSessionToken());
}
void ZodoSample::GetZodoDeviceToken() {
    Log("GetZodoDeviceToken");
    LogSecret("ZodoDeviceToken = ", ZodoAuth::GetZodoDeviceToken());
}
void ZodoSample::LoginToZodoServer() {
    ZodoAuth::LoginToZodoServer({this, [](const ZodoLoginResult& result, const std::string& token) {
                                     LogResult("LoginToZodoServer", result);
                                     // LogResult has written ToText() by now; the failure line
                                     // below adds Detail().
                                     if (result.IsSuccess())
                                         LogSecret("SUCCEEDED. ZodoSessionToken = ", token);
                                     else
                                         Log("FAILED. Error = " + result.Detail());
                                 }});
}
void ZodoSample::ClearZodoSessionToken() {
    ZodoAuth::ClearZodoSessionToken();
    Log("Logout from VESK server.");
}
void ZodoSample::ClearZodoDeviceToken() {
    ZodoAuth::ClearZodoDeviceToken();
    Log("Deleted ZodoDeviceToken from client.");
}
// Two waits in a row, first for the dialog and then for the service. The typed token goes on
// unchanged, and OnRestored logs the end under the name given here.
void ZodoSample::RestoreZodoAccountWithToken() {
    ZodoUI::InputZodoRestoreToken({this, [this](bool, const std::string& token) {
                                       ZodoAuth::RestoreZodoAccountWithToken(
                                           token, OnRestored(*this, "RestoreZodoAccountWithToken"));
                                   }});
}
void ZodoSample::CreateZodoExportToken() {
    ZodoAuth::CreateZodoExportToken({this, [](const ZodoResult& result, const std::string& token) {
                                         LogResult("CreateZodoExportToken", result);
                                         if (result.IsSuccess())
                                             LogSecret("ZodoExportToken = ", token);
                                     }});
}
// Makes a new export token for each opening, since this class keeps none from
// CreateZodoExportToken.
void ZodoSample::OpenExportURL() {
    ZodoAuth::CreateZodoExportToken({this, [](const ZodoResult& result, const std::string& token) {
                                         LogResult("CreateZodoExportToken", result);
                                         // The order matters: the page is opened only with the
                                         // token of a successful answer. The SUCCESS line needs
                                         // both halves, so when the page does not open, the log
                                         // shows a good result and no SUCCESS line after it.
                                         if (result.IsSuccess() && ZodoSystem::OpenExportPage(token))
                                             LogSecret("SUCCESS. token = ", token);
                                     }});
}

// One entry that leads on to the fitting e-mail operation. The service's state decides: without a
// backup it goes to CreateEmailBackup, and with one it brings a dialog whose command picks
// RegenerateEmailBackup or DeleteEmailBackup.
void ZodoSample::IntegratedBackupZodoAccountWithEmail() {
    ZodoAuth::ShowEmailBackup({this, [this](const ZodoResult& result, bool isRegistered, const std::string& email) {
                                   LogResult("ShowEmailBackup", result);
                                   // Without this return a failed query could be taken for "not
                                   // registered", and the player would be asked to create a backup
                                   // that may exist already.
                                   if (!result.IsSuccess())
                                       return;
                                   Log(std::string("isRegistered: ") + TextOf(isRegistered));
                                   Log("email: " + email);
                                   if (!isRegistered) {
                                       CreateEmailBackup();
                                       return;
                                   }
                                   ZodoUI::ShowEmailBackup(email, {this, [this](const std::string& command) {
                                                                       // Commands are plain strings and must match in every
                                                                       // letter; any other, such as "Delete" with a
                                                                       // capital, does nothing.
                                                                       if (command == "regenerate")
                                                                           RegenerateEmailBackup();
                                                                       else if (command == "delete")
                                                                           DeleteEmailBackup();
                                                                   }});
                               }});
}
void ZodoSample::ShowEmailBackup() {
    ZodoAuth::ShowEmailBackup({this, [](const ZodoResult& result, bool isRegistered, const std::string& email) {
                                   LogResult("ShowEmailBackup", result);
                                   Log(std::string("isRegistered: ") + TextOf(isRegistered));
                                   Log("email: " + email);
                               }});
}
// RestoreZodoAccountWithEmail takes an address and a passcode, and the passcode that comes back
// here is the new one for it.
void ZodoSample::RegenerateEmailBackup() {
    ZodoAuth::RegenerateEmailBackup({this, [](const ZodoResult& result, const std::string& passcode) {
                                         LogResult("RegenerateEmailBackup", result);
                                         if (result.IsSuccess())
                                             LogSecret("passcode = ", passcode);
                                     }});
}
void ZodoSample::DeleteEmailBackup() {
    ZodoAuth::DeleteEmailBackup({this, [](const ZodoResult& result) { LogResult("DeleteEmailBackup", result); }});
}
// Also reached from IntegratedBackupZodoAccountWithEmail when no backup is registered. The first
// callback logs what the dialog gave and the second what the service made of it, so the log tells
// which of the two steps was reached last.
void ZodoSample::CreateEmailBackup() {
    ZodoUI::CreateEmailBackup({this, [this](bool, const std::string& email) {
                                   Log("CreateEmailBackup result: " + email);
                                   ZodoAuth::CreateEmailBackup(email, {this, [](const ZodoEmailBackupResult& result,
                                                                                const std::string& passcode) {
                                                                           LogResult("CreateEmailBackup", result);
                                                                           if (result.IsSuccess())
                                                                               LogSecret("passcode = ", passcode);
                                                                       }});
                               }});
}
void ZodoSample::RestoreZodoAccountWithEmail() {
    ZodoUI::RestoreWithEmailBackup({this, [this](bool, const std::string& email, const std::string& passcode) {
                                        ZodoAuth::RestoreZodoAccountWithEmailBackup(
                                            email, passcode, OnRestored(*this, "RestoreZodoAccountWithEmail"));
                                    }});
}
void ZodoSample::RegisterPasswordBackup() {
    ZodoUI::RegisterPasswordBackup({this, [this](bool, const std::string& password) {
                                        LogSecret("RegisterPasswordBackup result: ", password);
                                        // A backup has two passwords: the one that the player
                                        // types and one that comes back generated.
                                        // RestoreZodoAccountWithPasswordBackup hands both to the
                                        // service, own before generated. Both are strings, so the
                                        // compiler would not notice them swapped.
                                        ZodoAuth::RegisterPasswordBackup(
                                            password, {this, [](const ZodoPasswordBackupResult& result,
                                                                const std::string& own, const std::string& generated) {
                                                           LogResult("RegisterPasswordBackup", result);
                                                           if (!result.IsSuccess())
                                                               return;
                                                           LogSecret("User password = ", own);
                                                           LogSecret("Generated password = ", generated);
                                                       }});
                                    }});
}
void ZodoSample::RestoreZodoAccountWithPasswordBackup() {
    ZodoUI::RestoreWithPasswordBackup({this, [this](bool, const std::string& own, const std::string& generated) {
                                           ZodoAuth::RestoreWithPasswordBackup(
                                               own, generated, OnRestored(*this, "RestoreWithPasswordBackup"));
                                       }});
}

// ---- Purchases

void ZodoSample::PurchaseInitialize() {
    ZodoPurchase::PurchaseInitialize({this, [](const ZodoResult& result) {
                                          LogResult("PurchaseInitialize", result);
                                          if (result.IsSuccess())
                                              Log("purchase initialized success.");
                                      }});
}
void ZodoSample::PurchaseCheckSetting() {
    ZodoPurchase::CheckSettingAvailable({this, [](const ZodoPurchaseSettingAvailableResult& result) {
                                             using Code = ZodoPurchaseSettingAvailableResultCode;
                                             LogResult("CheckSettingAvailable", result);
                                             // ServerDisabled has a text of its own; the other
                                             // codes share FAILED and can be told apart by the
                                             // line that LogResult has just written.
                                             Log(result.Code() == Code::Success ? "Purchase Setting Ok!"
                                                 : result.Code() == Code::ServerDisabled
                                                     ? "Purchase is disable by VESK server."
                                                     : "FAILED.");
                                         }});
}
// Walks a small tree of questions that ends in the log: an unregistered age asks for year and
// month, a failure stops, a grown-up may purchase, and for a child the parental control dialog
// decides. The outcome is logged and not kept, so each call asks the service again.
void ZodoSample::PurchaseCheckAge() {
    ZodoPurchase::CheckAgeAvailable(
        {this, [this](const ZodoPurchaseAgeAvailableResult& result, bool isChild) {
             LogResult("CheckAgeAvailable", result);
             // Has to come before the test of IsSuccess: there, an unregistered age that counts as
             // a failure would end as FAILED, and the player would not get to the input.
             // PurchaseInputAge does not lead back here, so call this again to see the new state.
             if (result.Code() == ZodoPurchaseAgeAvailableResultCode::Unregistered) {
                 Log("Purchase age is not registered. Prompting age input.");
                 PurchaseInputAge();
             } else if (!result.IsSuccess()) {
                 Log("FAILED.");
             } else if (!isChild) {
                 // Reached with a success and isChild false. isChild means something only after a
                 // success, which is why the failure branch stands before this one.
                 Log("Purchase Age Ok! Can purchase = true");
             } else {
                 Log("Purchase Age is child. Prompting parental control check.");
                 ZodoUI::CheckParentalControl(
                     {this, [](bool isPermitted) { Log(std::string("Can purchase = ") + TextOf(isPermitted)); }});
             }
         }});
}
// Year and month go straight to the service, which answers whether they make a child; the rule for
// that is not kept here.
void ZodoSample::PurchaseInputAge() {
    ZodoUI::InputAge({this, [this](bool, int year, int month) {
                          ZodoPurchase::InputAge(year, month,
                                                 {this, [](const ZodoResult& result, bool isChild) {
                                                      LogResult("InputAge", result);
                                                      if (result.IsSuccess())
                                                          Log(std::string("REGISTERED. isChild = ") + TextOf(isChild));
                                                  }});
                      }});
}
void ZodoSample::PurchaseItem(const std::string& itemId, const std::string& world) {
    // For zodo0001g and an empty world this reads {"cp":1,"productId":"zodo0001g","worldName":""}.
    // The world goes out twice, inside this text and as an argument of its own, so both have to be
    // made from the same value.
    const std::string gameInfo = "{\"cp\":1,\"productId\":\"" + itemId + "\",\"worldName\":\"" + world + "\"}";
    ZodoPurchase::BuyProduct(
        itemId, gameInfo, world,
        {this, [](const ZodoPurchaseResult& result, const ZodoPurchase::Bought& bought) {
             LogResult("BuyProduct", result);
             // Written after failures as well, so balance and restrictions may be missing; each is
             // tested before ToText and shows as (null) instead.
             Log("result: " + result.ToText() + ", gameInfo: " + bought.gameInfo + ", worldName: " + bought.worldName +
                 ", purchasedPoints: " + std::to_string(bought.purchasedPoints) +
                 ", balance: " + (bought.balance ? bought.balance.ToText() : "(null)") +
                 ", isAlreadyDelivered: " + TextOf(bought.isAlreadyDelivered) +
                 " restrictions: " + (bought.restrictions ? bought.restrictions.ToText() : "(null)"));
         }});
}
void ZodoSample::RestoreItem() try {
    // The disc has to go on each way out: in the callback when an answer comes, and in the handler
    // at the end when RestoreProducts throws. Stop does nothing when no disc is shown, so reaching
    // both would do no harm.
    ZodoActivityIndicator::Start();
    ZodoPurchase::RestoreProducts({this, [](const ZodoPurchaseResult& result, const ZodoPurchase::Restored& restored) {
                                       LogResult("RestoreProducts", result);
                                       // Stands before the test of success, or a failed restore
                                       // would leave the disc turning.
                                       ZodoActivityIndicator::Stop();
                                       if (!result.IsSuccess())
                                           return;
                                       // The three lists go out as one log entry, and a heading is
                                       // written even when its list is empty. With zodo0001g as
                                       // the one success, "- zodo0001g" stands under the first
                                       // heading and nothing under the second. Being one entry, it
                                       // is also cut as one by the view's AddLog when it is too
                                       // long.
                                       std::string text = "restoreSucceededPurchases:\n";
                                       for (const auto& id : restored.restoreSucceededPurchases)
                                           text += "- " + id + "\n";
                                       text += "restoreFailedPurchase:\n";
                                       for (const auto& id : restored.restoreFailedPurchase)
                                           text += "- " + id + "\n";
                                       text += "restoreDetails:\n";
                                       for (const auto& [id, detail] : restored.restoreDetails)
                                           text += "- " + id + " : " + detail.ToText() + "\n";
                                       Log(text);
                                   }});
} catch (...) {  // before it was set up
    ZodoActivityIndicator::Stop();
    // Passed on, because the caller still has to learn that the restore did not start.
    throw;
}
void ZodoSample::ForceConsumeItem() {
    ZodoPurchase::ForceConsume({this, [](const ZodoPurchaseResult& result, const std::vector<std::string>& consumed) {
                                    LogResult("ForceConsume", result);
                                    std::string ids;
                                    // The comma goes before each id but the first: zodo0001g and
                                    // zodo0002g give "zodo0001g,zodo0002g", and an empty list
                                    // gives an empty text.
                                    for (const auto& id : consumed)
                                        ids += (ids.empty() ? "" : ",") + id;
                                    Log("result = " + result.ToText() + ", productId = " + ids);
                                }});
}
void ZodoSample::FetchItems() {
    ZodoPurchase::FetchProducts(ItemIds(),
                                {this, [](const ZodoResult& result, const std::vector<ProductInfo>& products) {
                                     // With no products in the answer this line stands alone in
                                     // the log.
                                     LogResult("FetchProducts", result);
                                     for (const ProductInfo& product : products)
                                         Log("ProductId = " + product.ProductId + ", Price = " + product.Price() +
                                             ", LocalizedPrice = " + product.LocalizedPrice +
                                             ", Title = " + product.Title + ", Description = " + product.Description);
                                 }});
}

// Answers at once, with no callback. The GUI calls it right after the setup, which puts the
// version near the head of the log.
void ZodoSample::ZodoSDKVersion() {
    Log(std::string("VESK SDK Version = ") + ZodoSystem::ZodoSDKVersion());
}

}  // namespace QuorveZodo::Sample
