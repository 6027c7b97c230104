/*
 * Asks the player questions through the generic dialog and hands the answers to the caller's
 * callback, storing nothing itself. Each function returns as soon as its dialog is up; the answer
 * comes later, from the click on a button. Ask and AskOrTell filter that click so that the action
 * runs for Yes alone, while dialogs where other buttons count too call ShowModal directly.
 * Questions in two steps open the second dialog from the Yes action of the first, which has been
 * dismissed by then.
 */
#include "ZodoUI.h"

#include <algorithm>
#include <optional>

#include "ZodoGenericDialogUI.h"
#include "account/NoOwner.h"
#include "account/ZodoSystem.h"
#include "engine/ParseText.h"

namespace QuorveZodo::UI {

using Dialog = Impl::ZodoGenericDialogUI;
using ButtonCode = Dialog::ButtonCode;

namespace {

// Calls back for Yes alone, with what stands in the inputs.
template <class Action>
void Ask(const Dialog::Texts& texts, Action onYes) {
    // The click comes after Ask has returned, so the lambda holds copies and no references. Any
    // button but Yes ends here, with neither a callback nor a notice.
    Dialog::ShowModal({NoOwner(),
                       [=](ButtonCode code, const std::string& input1, const std::string& input2) {
                           if (code == ButtonCode::Yes)
                               onYes(input1, input2);
                       }},
                      texts);
}

// The same, with a notice for whoever cancels.
template <class Action>
void AskOrTell(const Dialog::Texts& texts, const char* canceled, Action onYes) {
    // Copied because texts may be a temporary of the caller, gone by the time a button is pressed.
    // canceled is kept as a bare pointer, so it has to last as long as the dialog does, as a
    // literal or a static constant would.
    const std::string title = texts.title;
    Dialog::ShowModal({NoOwner(),
                       [=](ButtonCode code, const std::string& input1, const std::string& input2) {
                           if (code == ButtonCode::Yes)
                               onYes(input1, input2);
                           else
                               ZodoUI::ShowNotice(title, canceled);
                       }},
                      texts);
}

}  // namespace

void ZodoUI::ShowNotice(const std::string& title, const std::string& message, const Callback<>& action) {
    // Yes is the one button with a caption and so the one shown; the action runs without looking
    // at the code.
    Dialog::ShowModal({NoOwner(), [action](ButtonCode, const std::string&, const std::string&) { action(); }},
                      {.title = title, .message = message, .yes = "了解"});
    ZodoSystem::Log("[VESK Notice UI]" + title + message);
}

void ZodoUI::CreateEmailBackup(const CreateEmailBackupCallback& callback) {
    ZodoSystem::Log("[VESK CreateEmailBackup UI]");
    // The text goes on as it was typed, even when it is empty, so the caller has to check that it
    // is an address.
    Ask({.title = "メールアドレス登録",
         .message = "引き継ぎ用のメールアドレスが登録されていません。メールアドレスを入力してください。",
         .input1 = "メールアドレス",
         .yes = "登録",
         .no = "キャンセル"},
        [callback](const std::string& email, const std::string&) { callback(true, email); });
}

void ZodoUI::ShowEmailBackup(const std::string& email, const ShowEmailBackupCallback& callback) {
    ZodoSystem::Log("[VESK ShowEmailBackup UI]");
    Dialog::ShowModal({NoOwner(),
                       [callback](ButtonCode code, const std::string&, const std::string&) {
                           // Every button calls back here, unlike with Ask: Yes gives
                           // "regenerate", Other gives "delete", and No gives an empty text, which
                           // the caller has to take as closed without a choice.
                           callback(code == ButtonCode::Yes ? "regenerate" : code == ButtonCode::Other ? "delete" : "");
                       }},
                      {.title = "メールアドレス確認",
                       .message = "引き継ぎ用のメールアドレスは登録済みです。",
                       .notice = email,
                       .yes = "再発行",
                       .no = "閉じる",
                       .other = "登録削除"});
}

void ZodoUI::RestoreWithEmailBackup(const RestoreWithEmailBackupCallback& callback) {
    Ask({.title = "メールアドレス登録",
         .message = "引き継ぎ用のメールアドレスとパスコードを入力してください。",
         .input1 = "メールアドレス",
         .input2 = "パスコード",
         .yes = "引き継ぎ",
         .no = "キャンセル"},
        [callback](const std::string& email, const std::string& passcode) { callback(true, email, passcode); });
}

void ZodoUI::RegisterPasswordBackup(const RegisterPasswordBackupCallback& callback) {
    ZodoSystem::Log("[VESK RegisterPasswordBackup UI]");
    // What the player sees as the ID goes to the callback as the password.
    // RestoreWithPasswordBackup asks for an ID too and passes it first, as own, with the password
    // field after it, as generated.
    Ask({.title = "ID 登録",
         .message = "引き継ぎ用の ID を入力してください。",
         .input1 = "ID",
         .yes = "登録",
         .no = "キャンセル"},
        [callback](const std::string& password, const std::string&) { callback(true, password); });
}

void ZodoUI::RestoreWithPasswordBackup(const RestoreWithPasswordBackupCallback& callback) {
    ZodoSystem::Log("[VESK RestoreWithPasswordBackup UI]");
    Ask({.title = "アカウント引き継ぎ",
         .message = "引き継ぎ用の ID とパスワードを入力してください。",
         .input1 = "ID",
         .input2 = "パスワード",
         .yes = "引き継ぎ",
         .no = "キャンセル"},
        [callback](const std::string& own, const std::string& generated) { callback(true, own, generated); });
}

void ZodoUI::InputZodoRestoreToken(const InputZodoRestoreTokenCallback& callback) {
    ZodoSystem::Log("[VESK InputZodoRestoreToken UI]");
    static constexpr const char* kTitle = "アカウント引き継ぎ";
    static constexpr const char* kCanceled = "引き継ぎをキャンセルしました。";
    AskOrTell({.title = kTitle,
               .message = "引き継ぎトークンを入力してください。",
               .input1 = "引き継ぎトークン",
               .notice = "引き継ぎトークンはアカウントサイトで入力できます。\n"
                         "引き継ぎトークンを発行してから1分以内に入力してください",
               .yes = "実行",
               .no = "キャンセル"},
              kCanceled, [callback](const std::string& token, const std::string&) {
                  std::string line = token;
                  // Line breaks become spaces for the notice alone, to keep it on one line:
                  // "ab\ncd" is shown as "ab cd", but the callback gets the token as it was typed.
                  std::replace(line.begin(), line.end(), '\n', ' ');
                  // The callback needs a Yes in both dialogs; cancelling either one brings the
                  // same notice.
                  AskOrTell({.title = kTitle,
                             .message = "引き継ぎを実行しますか？",
                             .notice = "引き継ぎトークン: " + line,
                             .yes = "実行する",
                             .no = "キャンセル"},
                            kCanceled,
                            [callback, token](const std::string&, const std::string&) { callback(true, token); });
              });
}

void ZodoUI::ConfirmRestore(const Callback<>& onYes) {
    AskOrTell(
        {.title = "アカウント引き継ぎ", .message = "引き継ぎを実行しますか？", .yes = "実行する", .no = "キャンセル"},
        "引き継ぎをキャンセルしました。", [onYes](const std::string&, const std::string&) { onYes(); });
}

void ZodoUI::InputAge(const InputAgeCallback& callback) {
    ZodoSystem::Log("[VESK InputAge UI]");
    static constexpr const char* kTitle = "年齢登録";
    static constexpr const char* kCanceled = "年齢登録をキャンセルしました。";
    AskOrTell({.title = kTitle,
               .message = "誕生年と誕生月を入力してください。",
               .input1 = "誕生年",
               .input2 = "誕生月",
               .notice = "誕生年は4桁の西暦で入力してください。",
               .yes = "登録",
               .no = "キャンセル"},
              kCanceled, [callback](const std::string& yearText, const std::string& monthText) {
                  const auto year = ParseNumber<int>(yearText), month = ParseNumber<int>(monthText);
                  // One field that doesn't parse is enough to end the registration: the notice
                  // appears, the callback doesn't come, and the input dialog isn't opened again.
                  if (!year || !month) {
                      ShowNotice(kTitle, "数字で入力してください。");
                      return;
                  }
                  // Shows the text as typed but passes on the parsed numbers: "1990" and "4"
                  // appear as 1990/4 and arrive as 1990 and 4. Both optionals were checked above
                  // and are copied into the lambda, so reading them later is valid.
                  AskOrTell({.title = kTitle,
                             .message = "誕生年と誕生月を登録しますか？",
                             .notice = yearText + "/" + monthText,
                             .yes = "登録する",
                             .no = "キャンセル"},
                            kCanceled, [=](const std::string&, const std::string&) { callback(true, *year, *month); });
              });
}

void ZodoUI::CheckParentalControl(const CheckParentalControlCallback& callback) {
    ZodoSystem::Log("[VESK CheckParentalControl UI]");
    Dialog::ShowModal(
        {NoOwner(),
         [callback](ButtonCode code, const std::string&, const std::string&) {
             // The notice doesn't hold up the callback: false goes to the caller while the notice
             // is still open. The caller thus gets an answer for either button.
             if (code != ButtonCode::Yes)
                 ShowNotice("未成年の方へ",
                            "20歳未満のお客様は保護者の同意なしに課金アイテムを購入することはできません。");
             callback(code == ButtonCode::Yes);
         }},
        {.title = "未成年の方へ",
         .message = "課金アイテムを買うために、おとうさんやおかあさんに許可（おゆるし）をもらいましたか？",
         .yes = "はい",
         .no = "いいえ"});
}

}  // namespace QuorveZodo::UI
