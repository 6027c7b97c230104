/*
 * Leads a buyer from the age window through the server's answer to a question about the parents'
 * consent. AskForAge opens the window and sends year and month to the API, whose answer goes to
 * AskParents. That one ends at once on a failure or for a buyer who isn't a child, and otherwise
 * asks in a dialog. The flag given to callback is true only for a buyer who isn't a child or who
 * answers yes.
 */
#include "account/ZodoPurchase.h"
#include "account/ZodoWebAPI.h"
#include "ui/features/shop/UIZodoAgeConfirmWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

// What buyers are asked about their age.

namespace QuorveZodo::Impl {

void ZodoPurchaseWrapper::AskForAge(const ZodoPurchase::InputAgeWithUICallback& callback) {
    using Window = UIZodoAgeConfirmWindow;
    // The captured self keeps the wrapper alive for as long as the window or the request holds
    // this function; shared_from_this needs the wrapper to be owned by a shared_ptr already.
    const Window::EndAction onEnd(this, [this, self = shared_from_this(), callback](
                                            Window::eResult result, std::uint32_t year, std::uint32_t month) {
        // A cancel comes with 0 for year and month, so it must not reach the API.
        if (result == Window::eResult::Cancel)
            callback(ZodoUIResult::UserCanceled(), false);
        else
            API->InputAge(ZodoSessionToken(), static_cast<int>(year), static_cast<int>(month),
                          {this, [this, self, callback](const ZodoAPIResult& answer, bool isChild) {
                               AskParents(answer, isChild, callback);
                           }});
    });
    WindowManager::CreateAndOpen<Window>([onEnd](Window& window) { window.Setup(onEnd); });
}

void ZodoPurchaseWrapper::AskParents(const ZodoAPIResult& answer, bool isChild,
                                     const ZodoPurchase::InputAgeWithUICallback& callback) {
    static constexpr int kDepth = 10000;  // in front of everything
    constexpr const char* kQuestion =
        "未成年の方へ\n 幻魔石/ゴールドを買うために、おとうさんやおかあさんに許可（おゆるし）をもらいましたか？";
    static constexpr const char* kRefusal =
        "未成年の方へ\n 20歳未満のお客様は保護者の同意なしに幻魔石/ゴールドを購入することはできません。";
    // Checked first, so that isChild is read from a successful answer only.
    if (!answer.IsSuccess()) {
        callback(ZodoUIResult::Failure(CauseOf(answer)), false);
        return;
    }
    if (!isChild) {
        callback(ZodoUIResult::Success(), true);
        return;
    }
    // Has to stand before the opening that it is meant for; the refusal below sets it again for
    // its own dialog.
    CommonDialog::RequestDepthOnce = kDepth;
    CommonDialogManager::OpenYesNo(
        kQuestion,
        {this,
         [self = shared_from_this(), callback](CommonDialog::Result result, CommonDialog::ButtonType::Value pressed,
                                               CommonDialog& dialog) {
             // The dialog ended without a usable answer, which counts as a cancel, not as a no:
             // the refusal isn't shown.
             if (result != CommonDialog::Result::Success) {
                 callback(ZodoUIResult::UserCanceled(), false);
                 return;
             }
             if (pressed == CommonDialog::ButtonType::YES) {
                 callback(ZodoUIResult::Success(), true);
             } else {
                 CommonDialog::RequestDepthOnce = kDepth;
                 // After a no the callback isn't called here but handed to the refusal dialog, so
                 // the purchase goes on waiting while the buyer reads it. It holds self as well,
                 // since the question's own function may be gone by then.
                 const Callback<> cancel(self.get(),
                                         [self, callback] { callback(ZodoUIResult::UserCanceled(), false); });
                 CommonDialogManager::OpenOk(kRefusal, CommonDialogManager::InAnyCase(cancel), true);
             }
             dialog.Close();  // unless it asks the next question already
         }},
        true);  // in front of the purchase's wait overlay
}

}  // namespace QuorveZodo::Impl
