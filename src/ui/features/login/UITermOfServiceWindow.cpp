/*
 * Shows the legal documents in one window that has two pages: a top page with the question, and a
 * document page with one text at a time. Ask opens the top page and keeps the two answers; Show
 * goes directly to a document and keeps none. The category that was asked for decides later
 * whether leaving a document returns to the top page or closes the window. The licence text is
 * fetched from the CDN, file after file, and gathered in its label.
 */
#include "UITermOfServiceWindow.h"

#include "app/GameMainObject.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UITermOfServiceWindow);

using namespace Norwend::Zoz;

// ---- Opening

void UITermOfServiceWindow::Ask(const Callback<>& onAccept, const Callback<>& onDecline) {
    WindowManager::PerformedToCreateAndWindow<UITermOfServiceWindow>(
        [=](UITermOfServiceWindow& window) { window.Request(onAccept, onDecline); });
}

void UITermOfServiceWindow::Show(DisplayCategory category, std::optional<WindowIndex> previousWindow) {
    WindowManager::PerformedToCreateAndWindow<UITermOfServiceWindow>([=](UITermOfServiceWindow& window) {
        // Set before Request, because Request already opens the window.
        window.previousWindow = previousWindow;
        window.Request(category);
    });
}

void UITermOfServiceWindow::Request(const Callback<>& onAccept, const Callback<>& onDecline) {
    // Basic marks the window as opened for an answer; OcClickGoToTop relies on it to find the way
    // back to the question.
    category_ = DisplayCategory::Basic;
    onAccept_ = onAccept;
    onDecline_ = onDecline;
    Open();
    ShowPage(false);
}

void UITermOfServiceWindow::Request(DisplayCategory category) {
    category_ = category;
    // Answers left from an earlier question mustn't be called while somebody merely reads.
    onAccept_ = onDecline_ = {};
    Open();
    OpenConfirmWindow(category);
}

// ---- Pages

void UITermOfServiceWindow::ShowPage(bool isDocument) {
    UIUtility::SetActive(topWindow, !isDocument);
    UIUtility::SetActive(confirmWindow, isDocument);
}

// Doesn't touch category_, so a document opened from the top page still leads back there.
void UITermOfServiceWindow::OpenConfirmWindow(DisplayCategory category) {
    struct Document {
        const char* titleKey;
        Bound<Label>& text;
    };
    const Document documents[] = {
        {"DIC_TOS_TERM_OF_SERVICE_TITLE", termOfServiceMainText},
        {"DIC_TOS_PRIVACY_POLICY_TITLE", privacyPolicyMainText},
        {"DIC_TOS_STONE_TERM_OF_SERVICE_TITLE", stoneTermOfServiceMainText},
        {"DIC_TOS_PRIVACY_PROTECTION_TITLE", privacyProtectionMainText},
        {"DIC_TOS_FUND_SETTLEMENT_LAW_TITLE", fundSettlementLawMainText},
        {"DIC_TOS_LICENSE_TITLE", licenseMainText},
        {"DIC_TOS_CREDIT_TITLE", creditMainText},
    };
    // Basic has no document, so the categories are shifted by one: TermOfService, 1, becomes index
    // 0 and Credit, 7, becomes 6. Basic, 0, wraps round to the largest size_t and is caught by the
    // range check below.
    const auto chosen = static_cast<std::size_t>(category) - 1;
    if (chosen >= std::size(documents))
        return;
    // The entries are compared by address, which works because the loop runs over the array itself
    // by reference.
    for (const auto& document : documents)
        UIUtility::SetActive(document.text, &document == &documents[chosen]);
    // The label grows with its text, so that a long document can be scrolled.
    if (const auto& text = documents[chosen].text)
        text->overflow = Label::Overflow::ResizeHeight;
    UIUtility::SetLabelText(confirmTitleLabel, TextOf(documents[chosen].titleKey));
    ShowPage(true);
    // The scroll view is shared by the documents; without the reset the next one would open where
    // the last was left.
    if (confirmScrollView)
        confirmScrollView->ResetPosition();
}

void UITermOfServiceWindow::OcClickGoToTop() {
    category_ == DisplayCategory::Basic ? ShowPage(false) : Close();
}

// ---- Answers

void UITermOfServiceWindow::OnClickAccept() {
    // The other answer is dropped before the call, so that nothing done inside the callback can
    // set it off as well.
    onDecline_ = {};
    CallOnce(onAccept_);
    Close();
}
void UITermOfServiceWindow::OnClickDecline() {
    onAccept_ = {};
    CallOnce(onDecline_);
    Close();
}
void UITermOfServiceWindow::Close() {
    // Closing is no answer: both callbacks are dropped without being called.
    onAccept_ = onDecline_ = {};
    WindowBase::Close();
}

// ---- The licences of others, which change with each version

void UITermOfServiceWindow::OnWake() {
    for (auto* text : {&termOfServiceMainText, &privacyPolicyMainText, &stoneTermOfServiceMainText,
                       &privacyProtectionMainText, &fundSettlementLawMainText, &licenseMainText, &creditMainText})
        UIUtility::SetActive(*text, false);
    ShowPage(false);
    // LoadLicense appends to this label, so a placeholder text would end up in front of the
    // licences.
    UIUtility::SetLabelText(licenseMainText, "");
}

// One after the other, so that they stand in their order; one that doesn't arrive is left out.
void UITermOfServiceWindow::LoadLicense(std::size_t index) {
    static constexpr const char* kFiles[] = {"DIC_TOS_LICENSE_COMMON_TEXT", "DIC_TOS_LICENSE_ANDROID_TEXT"};
    const auto world = AccessPoint::Current().world;
    if (!world || index >= std::size(kFiles))
        return;
    // The next request starts only after this text is in place. With "A" and then "B" the label
    // holds "A", a line break and "B"; if the first file fails, it holds "B" alone, without a
    // leading break.
    const Callback<const std::string&> onText(this, [this, index](const std::string& text) {
        const std::string& before = licenseMainText->text;
        licenseMainText->text = before.empty() ? text : before + "\n" + text;
        LoadLicense(index + 1);
    });
    const Callback<const std::string&> onError(this, [this, index](const std::string&) { LoadLicense(index + 1); });
    GameMainObject::SimpleWebRequest(FormatText("{0}/licences/{1}.txt", world->CdnUrl, kFiles[index]), onText, onError);
}
