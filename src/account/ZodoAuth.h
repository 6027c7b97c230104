#pragma once
#include "ZodoResult.h"
#include "ZodoWrapper.h"
#include "engine/Callback.h"

namespace QuorveZodo {

// Signing in, and moving an account between devices. The player has two tokens: one that this device keeps, and one for
// the session, which lives in memory alone. Each callback comes once, on the main thread; a failure comes with empty
// texts.
class ZodoAuth {
public:
    using LoginToZodoServerCallback = Callback<const ZodoLoginResult&, const std::string&>;            // session token
    using RestoreZodoAccountCallback = Callback<const ZodoRestoreAccountResult&, const std::string&>;  // device token
    using CreateZodoExportTokenCallback = Callback<const ZodoResult&, const std::string&>;
    using ShowEmailBackupCallback = Callback<const ZodoResult&, bool, const std::string&>;  // is there one, its address
    using CreateEmailBackupCallback = Callback<const ZodoEmailBackupResult&, const std::string&>;  // passcode
    using RegenerateEmailBackupCallback = Callback<const ZodoResult&, const std::string&>;
    using DeleteEmailBackupCallback = Callback<const ZodoResult&>;
    // The player's own password and the generated one: both are needed to restore.
    using RegisterPasswordBackupCallback =
        Callback<const ZodoPasswordBackupResult&, const std::string&, const std::string&>;

    static std::string GetZodoSessionToken();  // empty: not signed in
    static std::string GetZodoDeviceToken();   // empty: none yet
    static void LoginToZodoServer(const LoginToZodoServerCallback& callback);
    static void ClearZodoSessionToken();
    static void ClearZodoDeviceToken();

    // After a restore the player signs in anew, as the restored account.
    static void RestoreZodoAccountWithToken(const std::string& zodoRestoreToken,
                                            const RestoreZodoAccountCallback& callback);
    static void RestoreZodoAccountWithEmailBackup(const std::string& email, const std::string& passcode,
                                                  const RestoreZodoAccountCallback& callback);
    static void RestoreWithPasswordBackup(const std::string& userPassword, const std::string& generatedPassword,
                                          const RestoreZodoAccountCallback& callback);

    // These need a session, or throw ZodoSessionTokenNotFoundException.
    static void CreateZodoExportToken(const CreateZodoExportTokenCallback& callback);
    static void ShowEmailBackup(const ShowEmailBackupCallback& callback);
    static void CreateEmailBackup(const std::string& email, const CreateEmailBackupCallback& callback);
    static void RegenerateEmailBackup(const RegenerateEmailBackupCallback& callback);
    static void DeleteEmailBackup(const DeleteEmailBackupCallback& callback);
    static void RegisterPasswordBackup(const std::string& userPassword, const RegisterPasswordBackupCallback& callback);
};

namespace Impl {

class ZodoAPIResult;

// Does what ZodoAuth offers, with one configuration. Requests that are under way keep it alive.
class ZodoAuthWrapper : public Tracked, public std::enable_shared_from_this<ZodoAuthWrapper> {
public:
    explicit ZodoAuthWrapper(const ZodoContext& context);
    void Initialize();

    const std::string& ZodoSessionToken() const { return zodoSessionToken_; }
    const std::string& RequireSessionToken() const;  // throws without one
    std::string GetZodoDeviceToken() const;
    void LoginToZodoServer(const ZodoAuth::LoginToZodoServerCallback& callback);
    void ClearZodoSessionToken() { zodoSessionToken_.clear(); }
    // Gives the session that has followed on one that the service has forgotten.
    void RenewSession(const std::string& forgotten, const ZodoAuth::LoginToZodoServerCallback& callback);
    void ClearZodoDeviceToken();
    void RestoreZodoAccountWithToken(const std::string& zodoRestoreToken,
                                     const ZodoAuth::RestoreZodoAccountCallback& callback);
    void RestoreWithEmailBackup(const std::string& email, const std::string& passcode,
                                const ZodoAuth::RestoreZodoAccountCallback& callback);
    void RestoreWithPasswordBackup(const std::string& userPassword, const std::string& generatedPassword,
                                   const ZodoAuth::RestoreZodoAccountCallback& callback);
    void CreateZodoExportToken(const ZodoAuth::CreateZodoExportTokenCallback& callback);
    void ShowEmailBackup(const ZodoAuth::ShowEmailBackupCallback& callback);
    void CreateEmailBackup(const std::string& email, const ZodoAuth::CreateEmailBackupCallback& callback);
    void RegenerateEmailBackup(const ZodoAuth::RegenerateEmailBackupCallback& callback);
    void DeleteEmailBackup(const ZodoAuth::DeleteEmailBackupCallback& callback);
    void RegisterPasswordBackup(const std::string& userPassword,
                                const ZodoAuth::RegisterPasswordBackupCallback& callback);

private:
    using TokenCallback = Callback<const ZodoAPIResult&, const std::string&>;
    template <class Step>
    void TrySignIn(Step step);
    void SignIn();
    void TakeNewDevice(const ZodoAPIResult& answer, const std::string& token);
    void TakeOneTouchSession(const ZodoAPIResult& answer, const std::string& token);
    void TakeSession(const ZodoAPIResult& answer, const std::string& token);
    void EndSignIn(const ZodoLoginResult& result, const std::string& token = "");
    TokenCallback TakeRestoredAccount(const ZodoAuth::RestoreZodoAccountCallback& callback);

    const ZodoConfig config_;
    const std::shared_ptr<ZodoAuthAPI> api_;
    const std::shared_ptr<ZodoAuthBridge> bridge_;
    const std::shared_ptr<ZodoEnvironmentBridge> envBridge_;
    std::string zodoSessionToken_;                    // never stored on the device
    ZodoAuth::LoginToZodoServerCallback onSignedIn_;  // of all who wait for the sign-in that is under way
    bool isSigningIn_ = false;
    std::string deviceToken_;  // that the sign-in uses
};

}  // namespace Impl
}  // namespace QuorveZodo
