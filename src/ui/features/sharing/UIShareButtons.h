#pragma once
#include "UISnsConfirmDialog.h"

// Buttons that tell others of what is on the screen. They themselves aren't in the picture.
class UIShareButtons : public NorwendBehaviour {
public:
    void SetUp(const std::string& title, const std::string& text);
    // By a tap on them, or on what has opened for it: whatever else goes on by taps waits.
    bool IsSharing(const SceneObject* touched) const;
    Callback<> OnShared;

private:
    using SnsType = UISnsConfirmDialog::SnsType;
    void OnClickTwitter() { Begin(SnsType::Twitter); }
    void OnClickFacebook() { Begin(SnsType::Facebook); }
    void OnClickOrison();
    void Begin(std::optional<SnsType> service);  // none: the companion site
    Routine Share(std::optional<SnsType> service);
    void OnClosed(WindowBase& window);
    void OnHidden() override { isSharing_ = false; }

    Bound<SceneObject> buttons{"buttons"};
    Handler onClickTwitter_{"OnClickTwitter", this, &UIShareButtons::OnClickTwitter, Absent},
        onClickFacebook_{"OnClickFacebook", this, &UIShareButtons::OnClickFacebook, Absent},
        onClickOrison_{"OnClickOrison", this, &UIShareButtons::OnClickOrison, Absent};
    std::string title_, text_;
    bool isSharing_ = false;
};
