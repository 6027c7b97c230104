#pragma once
#include <string>
#include <vector>

#include "engine/Ref.h"

namespace QuorveZodo::Sample {

// Every operation of the account service's client, for trying them by hand: each writes its answer to the log, with a
// mask in place of secrets.
class ZodoSample : public Tracked {
public:
    static constexpr const char* ItemId1 = "zodo0001g";
    static constexpr const char* ItemId2 = "zodo0002g";
    static std::vector<std::string> ItemIds() { return {ItemId1, ItemId2}; }

    // ---- Accounts
    void AcceptZodoToken();
    void GetZodoSessionToken();
    void GetZodoDeviceToken();
    void LoginToZodoServer();
    void ClearZodoSessionToken();
    void ClearZodoDeviceToken();
    void RestoreZodoAccountWithToken();
    void CreateZodoExportToken();
    void OpenExportURL();
    void IntegratedBackupZodoAccountWithEmail();
    void ShowEmailBackup();
    void RegenerateEmailBackup();
    void DeleteEmailBackup();
    void CreateEmailBackup();
    void RestoreZodoAccountWithEmail();
    void RegisterPasswordBackup();
    void RestoreZodoAccountWithPasswordBackup();

    // ---- Purchases
    void PurchaseInitialize();
    void PurchaseCheckSetting();
    void PurchaseCheckAge();
    void PurchaseInputAge();
    void PurchaseItem(const std::string& itemId, const std::string& world);
    void RestoreItem();
    void ForceConsumeItem();
    void FetchItems();

    void ZodoSDKVersion();
};

}  // namespace QuorveZodo::Sample
