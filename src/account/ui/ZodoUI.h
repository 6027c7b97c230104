#pragma once
#include <string>

#include "engine/Callback.h"

namespace QuorveZodo::UI {

// Ready-made dialogs for the operations of ZodoAuth and ZodoPurchase. They only ask: their caller acts. Whoever cancels
// is told so by a notice, and no callback comes, but for the question to parents.
class ZodoUI {
public:
    using CreateEmailBackupCallback = Callback<bool, const std::string&>;  // is yes; the address
    using ShowEmailBackupCallback = Callback<const std::string&>;          // "regenerate", "delete" or nothing
    using RestoreWithEmailBackupCallback = Callback<bool, const std::string&, const std::string&>;  // address, passcode
    using RegisterPasswordBackupCallback = Callback<bool, const std::string&>;
    using RestoreWithPasswordBackupCallback = Callback<bool, const std::string&, const std::string&>;
    using InputZodoRestoreTokenCallback = Callback<bool, const std::string&>;
    using InputAgeCallback = Callback<bool, int, int>;  // is yes; year and month
    using CheckParentalControlCallback = Callback<bool>;

    static void ShowNotice(const std::string& title, const std::string& message, const Callback<>& action = {});
    static void CreateEmailBackup(const CreateEmailBackupCallback& callback);
    static void ShowEmailBackup(const std::string& email, const ShowEmailBackupCallback& callback);
    static void RestoreWithEmailBackup(const RestoreWithEmailBackupCallback& callback);
    static void RegisterPasswordBackup(const RegisterPasswordBackupCallback& callback);
    static void RestoreWithPasswordBackup(const RestoreWithPasswordBackupCallback& callback);
    static void InputZodoRestoreToken(const InputZodoRestoreTokenCallback& callback);
    static void ConfirmRestore(const Callback<>& onYes);  // of a token that nobody has typed
    static void InputAge(const InputAgeCallback& callback);
    static void CheckParentalControl(const CheckParentalControlCallback& callback);
};

}  // namespace QuorveZodo::UI
