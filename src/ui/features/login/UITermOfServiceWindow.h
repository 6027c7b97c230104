/*
 * Declares the window for the legal documents and its two ways in: Ask, which wants an answer, and
 * Show, which opens one document. Both create the window and then call the matching Request, which
 * sets the category and the callbacks before opening. From there the handlers switch between the
 * top page and the documents, or give the answer and close.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;

// The game's legal documents. A new player accepts the terms here; everybody else reads one document.
class UITermOfServiceWindow : public WindowBase {
public:
    // The order is a rule: the value less one is the index into the document table of
    // OpenConfirmWindow, so a new category needs its entry at the same place there.
    enum class DisplayCategory {
        Basic,
        TermOfService,
        PrivacyPolicy,
        StoneTermOfService,
        PrivacyProtection,
        FundSettlementLaw,
        License,
        Credit
    };

    static void Ask(const Callback<>& onAccept, const Callback<>& onDecline);
    static void Show(DisplayCategory category, std::optional<WindowIndex> previousWindow = {});

    void Request(const Callback<>& onAccept, const Callback<>& onDecline);
    void Request(DisplayCategory category);
    void OpenConfirmWindow(DisplayCategory category);
    // Also forgets the pending answers, so neither is called after the window is closed.
    void Close() override;
    DisplayCategory Category() const { return category_; }

private:
    void OnWake() override;
    // Licences are fetched whatever document is open, so they may arrive while another one is
    // being read.
    void OnFirstFrame() override { LoadLicense(0); }
    void LoadLicense(std::size_t index);
    // Exactly one of the two pages is active afterwards.
    void ShowPage(bool isDocument);
    void OcClickGoToTos() { OpenConfirmWindow(DisplayCategory::TermOfService); }
    void OcClickGoToPp() { OpenConfirmWindow(DisplayCategory::PrivacyPolicy); }
    void OcClickGoToTop();
    void OnClickAccept();
    void OnClickDecline();

    Bound<SceneObject> topWindow{"topWindow"}, confirmWindow{"confirmWindow"};
    Bound<Label> confirmTitleLabel{"confirmTitleLabel"};
    Bound<ScrollView> confirmScrollView{"confirmScrollView", Absent};
    // In the order of the categories.
    Bound<Label> termOfServiceMainText{"termOfServiceMainText"}, privacyPolicyMainText{"privacyPolicyMainText"},
        stoneTermOfServiceMainText{"stoneTermOfServiceMainText"},
        privacyProtectionMainText{"privacyProtectionMainText"}, fundSettlementLawMainText{"fundSettlementLawMainText"},
        licenseMainText{"licenseMainText"}, creditMainText{"creditMainText"};
    Handler ocClickGoToTos_{"OcClickGoToTos", this, &UITermOfServiceWindow::OcClickGoToTos};
    Handler ocClickGoToPp_{"OcClickGoToPp", this, &UITermOfServiceWindow::OcClickGoToPp};
    BackHandler ocClickGoToTop_{"OcClickGoToTop", this, &UITermOfServiceWindow::OcClickGoToTop};
    Handler onClickAccept_{"OnClickAccept", this, &UITermOfServiceWindow::OnClickAccept};
    Handler onClickDecline_{"OnClickDecline", this, &UITermOfServiceWindow::OnClickDecline};

    // What the window was opened for, not the document now on show.
    DisplayCategory category_{};
    // Both are empty while a document is merely read.
    Callback<> onAccept_, onDecline_;
};
