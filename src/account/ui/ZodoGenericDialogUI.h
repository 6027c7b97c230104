#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Button;
class InputField;
class Label;

namespace QuorveZodo::UI::Impl {

// What the dialogs lie on: above everything else, shown while there is one.
class ZodoOverlayCanvas : public NorwendBehaviour {
public:
    static ZodoOverlayCanvas& Instance();
    static ZodoOverlayCanvas& Show();
    static void Hide();

private:
    void OnWake() override { instance_ = this; }
    int showCount_ = 0;  // of dialogs
    static inline Ref<ZodoOverlayCanvas> instance_;
};

// The one dialog of the account service: texts, up to two inputs and up to three buttons. What isn't given isn't shown.
class ZodoGenericDialogUI : public NorwendBehaviour {
public:
    enum class ButtonCode { Yes, No, Other };
    // The button, and what stands in the inputs: nothing for any other button than Yes.
    using ZodoGenericDialogCallback = Callback<ButtonCode, const std::string&, const std::string&>;
    struct Texts {
        std::string title{}, message{};
        const char* input1 = nullptr;  // placeholders
        const char* input2 = nullptr;
        std::string notice{};
        const char* yes = nullptr;
        const char* no = nullptr;
        const char* other = nullptr;
    };
    static ZodoGenericDialogUI& ShowModal(const ZodoGenericDialogCallback& callback, const Texts& texts);

private:
    Bound<Label> titleText{"titleText"}, messageText{"messageText"};
    BoundList<InputField> inputs{"inputs", 2};
    Bound<Label> noticeText{"noticeText"};
    Bound<Button> yesButton{"yesButton"}, noButton{"noButton"}, otherButton{"otherButton"};

    void OnWake() override;
    void SetTexts(const Texts& texts);
    void ArrangeButtons();
    void OnClick(ButtonCode code);
    void Dismiss();

    ZodoGenericDialogCallback callback_;
};

}  // namespace QuorveZodo::UI::Impl
