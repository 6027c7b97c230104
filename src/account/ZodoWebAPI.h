#pragma once
#include "ZodoAPIResult.h"
#include "ZodoConfig.h"
#include "engine/Callback.h"

namespace QuorveZodo::Impl {

// The account service's part for accounts. Tokens and passwords are texts that only the service looks into. A failure
// comes with empty texts.
class ZodoAuthAPI {
public:
    using TokenCallback = Callback<const ZodoAPIResult&, const std::string&>;
    using CreateZodoDeviceTokenCallback = TokenCallback;
    using CreateZodoSessionCallback = TokenCallback;
    using ConsumeZodoLoginTokenCallback = TokenCallback;
    using CreateZodoExportTokenCallback = TokenCallback;
    using ConsumeZodoRestoreTokenCallback = TokenCallback;
    using ShowEmailBackupCallback = TokenCallback;
    using CreateEmailBackupCallback = TokenCallback;
    using RegenerateEmailBackupCallback = TokenCallback;
    using RestoreWithEmailBackupCallback = TokenCallback;
    using DeleteEmailBackupCallback = Callback<const ZodoAPIResult&>;
    using RegisterPasswordBackupCallback = Callback<const ZodoAPIResult&, const std::string&, const std::string&>;
    using RestoreWithPasswordBackupCallback = TokenCallback;

    virtual ~ZodoAuthAPI() = default;
    virtual void CreateZodoDeviceToken(const CreateZodoDeviceTokenCallback& callback) = 0;
    virtual void CreateZodoSession(const std::string& zodoDeviceToken, const CreateZodoSessionCallback& callback) = 0;
    virtual void ConsumeZodoLoginToken(const std::string& zodoLoginToken,
                                       const ConsumeZodoLoginTokenCallback& callback) = 0;
    virtual void CreateZodoExportToken(const std::string& zodoSessionToken,
                                       const CreateZodoExportTokenCallback& callback) = 0;
    virtual void ConsumeZodoRestoreToken(const std::string& zodoRestoreToken,
                                         const ConsumeZodoRestoreTokenCallback& callback) = 0;
    virtual void ShowEmailBackup(const std::string& zodoSessionToken, const ShowEmailBackupCallback& callback) = 0;
    virtual void CreateEmailBackup(const std::string& zodoSessionToken, const std::string& email,
                                   const CreateEmailBackupCallback& callback) = 0;
    virtual void RegenerateEmailBackup(const std::string& zodoSessionToken,
                                       const RegenerateEmailBackupCallback& callback) = 0;
    // The two restores may come without a session: an empty token.
    virtual void RestoreWithEmailBackup(const std::string& zodoSessionToken, const std::string& email,
                                        const std::string& code, const RestoreWithEmailBackupCallback& callback) = 0;
    virtual void DeleteEmailBackup(const std::string& zodoSessionToken, const DeleteEmailBackupCallback& callback) = 0;
    virtual void RegisterPasswordBackup(const std::string& zodoSessionToken, const std::string& userPassword,
                                        const RegisterPasswordBackupCallback& callback) = 0;
    virtual void RestoreWithPasswordBackup(const std::string& zodoSessionToken, const std::string& userPassword,
                                           const std::string& generatedPassword,
                                           const RestoreWithPasswordBackupCallback& callback) = 0;
};

// The account service's part for purchases.
class ZodoPurchaseAPI {
public:
    using FlagCallback = Callback<const ZodoAPIResult&, bool>;
    using CheckSettingAvailableCallback = FlagCallback;
    using CheckAgeAvailableCallback = FlagCallback;
    using InputAgeCallback = FlagCallback;
    using RequestBirthDateCallback = Callback<const ZodoAPIResult&, int, int>;  // -1, -1 with a failure
    using IssuePurchaseCallback = Callback<const ZodoAPIResult&, const std::string&>;
    using PurchaseOrderCallback = Callback<const ZodoAPIResult&, const std::optional<DeliverResult>&>;

    virtual ~ZodoPurchaseAPI() = default;
    virtual void CheckSettingAvailable(const CheckSettingAvailableCallback& callback) = 0;
    virtual void CheckAgeAvailable(const std::string& zodoSessionToken, const CheckAgeAvailableCallback& callback) = 0;
    virtual void InputAge(const std::string& zodoSessionToken, int year, int month,
                          const InputAgeCallback& callback) = 0;
    virtual void RequestBirthDate(const std::string& zodoSessionToken, const RequestBirthDateCallback& callback) = 0;
    virtual void IssuePurchaseOrder(const std::string& zodoSessionToken, const std::string& gameInfo,
                                    const std::string& productId, const std::string& worldName,
                                    const std::string& storeType, const IssuePurchaseCallback& callback) = 0;
    virtual void PurchaseOrder(const std::string& zodoSessionToken, const Delivery& delivery,
                               const PurchaseOrderCallback& callback) = 0;
};

// Both over HTTPS. They may go before their answers come.
class ZodoAuthWebAPI : public ZodoAuthAPI {
public:
    explicit ZodoAuthWebAPI(ZodoConfig config) : config(std::move(config)) {}
    void CreateZodoDeviceToken(const CreateZodoDeviceTokenCallback& callback) override;
    void CreateZodoSession(const std::string& zodoDeviceToken, const CreateZodoSessionCallback& callback) override;
    void ConsumeZodoLoginToken(const std::string& zodoLoginToken,
                               const ConsumeZodoLoginTokenCallback& callback) override;
    void CreateZodoExportToken(const std::string& zodoSessionToken,
                               const CreateZodoExportTokenCallback& callback) override;
    void ConsumeZodoRestoreToken(const std::string& zodoRestoreToken,
                                 const ConsumeZodoRestoreTokenCallback& callback) override;
    void ShowEmailBackup(const std::string& zodoSessionToken, const ShowEmailBackupCallback& callback) override;
    void CreateEmailBackup(const std::string& zodoSessionToken, const std::string& email,
                           const CreateEmailBackupCallback& callback) override;
    void RegenerateEmailBackup(const std::string& zodoSessionToken,
                               const RegenerateEmailBackupCallback& callback) override;
    void RestoreWithEmailBackup(const std::string& zodoSessionToken, const std::string& email, const std::string& code,
                                const RestoreWithEmailBackupCallback& callback) override;
    void DeleteEmailBackup(const std::string& zodoSessionToken, const DeleteEmailBackupCallback& callback) override;
    void RegisterPasswordBackup(const std::string& zodoSessionToken, const std::string& userPassword,
                                const RegisterPasswordBackupCallback& callback) override;
    void RestoreWithPasswordBackup(const std::string& zodoSessionToken, const std::string& userPassword,
                                   const std::string& generatedPassword,
                                   const RestoreWithPasswordBackupCallback& callback) override;

private:
    const ZodoConfig config;
};

class ZodoPurchaseWebAPI : public ZodoPurchaseAPI {
public:
    explicit ZodoPurchaseWebAPI(ZodoConfig config) : config(std::move(config)) {}
    void CheckSettingAvailable(const CheckSettingAvailableCallback& callback) override;
    void CheckAgeAvailable(const std::string& zodoSessionToken, const CheckAgeAvailableCallback& callback) override;
    void InputAge(const std::string& zodoSessionToken, int year, int month, const InputAgeCallback& callback) override;
    void RequestBirthDate(const std::string& zodoSessionToken, const RequestBirthDateCallback& callback) override;
    void IssuePurchaseOrder(const std::string& zodoSessionToken, const std::string& gameInfo,
                            const std::string& productId, const std::string& worldName, const std::string& storeType,
                            const IssuePurchaseCallback& callback) override;
    void PurchaseOrder(const std::string& zodoSessionToken, const Delivery& delivery,
                       const PurchaseOrderCallback& callback) override;

private:
    const ZodoConfig config;
};

}  // namespace QuorveZodo::Impl
