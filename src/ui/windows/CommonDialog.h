#pragma once
#include "WindowBase.h"
#include "core/constants/CommonDialogButtonType.h"
#include "ui/widgets/UINorwendButtonEvent.h"

class Button;
class CommonDialogBtn;
class HitBox;
class Label;
class ScrollView;
class Sprite;
class Table;
class TextureWidget;
class Texture;
class Toggle;
class UILineUp;
class Widget;

// The one dialog for messages that wait for an answer; CommonDialogManager opens it. Each request hears of its end
// once: also when a newer one takes its place, or the dialog is closed by force.
class CommonDialog : public WindowBase {
public:
    using ButtonType = CommonDialogButtonType;                // bits
    enum class Result { Success = 0, Error_OvreWrite = -1 };  // the latter: it was taken away, and nobody has pressed
    using CB_Dialog = Callback<Result, ButtonType::Value, CommonDialog&>;

    struct DialogRequest {
        std::string text{};
        int buttonFlags = 0;
        CB_Dialog callback{};
        std::string okText{}, yesText{}, noText{}, cancelText{};
        std::optional<int> okButtonSe{}, yesButtonSe{}, noButtonSe{}, cancelButtonSe{};  // none: the button's own
    };
    struct Choice {
        std::string caption{};
        Callback<> action{};
    };
    struct BannerProvider {
        std::string bgAtlasPathWithExtension{}, bgSpriteName{};
        bool shouldAutoFitBG = false;
        std::string frontImagePathWithExtension{};
        bool shouldAutoFitFI = false;
        Callback<> onClick{};
    };

    Bound<SceneObject> m_btnParent{"m_btnParent"};  // of the fixed buttons
    Bound<UILineUp> buttonLineup{"buttonLineup"};
    Bound<HitBox> scrollCollider{"scrollCollider"};  // lets the message be dragged
    Bound<Label> m_mainTextLabel{"m_mainTextLabel"};
    Bound<ScrollView> m_labelScrollView{"m_labelScrollView"}, m_buttonScrollView{"m_buttonScrollView"};
    Bound<Widget> m_buttonScrollWidget{"m_buttonScrollWidget"};  // frames the choices
    Template<Button> normalButtonTemplate{"normalButtonTemplate"}, bannerButtonTemplate{"bannerButtonTemplate"};
    Bound<Table> m_poolBtnTable{"m_poolBtnTable"};  // of the choices
    Bound<Toggle> m_checkbox{"m_checkbox"};
    Bound<Label> m_checkboxMsgLabel{"m_checkboxMsgLabel"};

    static inline std::optional<int> RequestDepthOnce;  // of the panel, for the next opening only

    void OpenDialog(const DialogRequest& req, bool isDisplayCommonLayer, bool useScroll);
    void OpenDialog(const DialogRequest& req, const std::string& checkboxMsg, bool isCheck,
                    const Callback<bool>& onToggleChangeValue, bool isDisplayCommonLayer, bool useScroll);
    void OpenDialog(const std::vector<Choice>& providers, Vector2 padding, bool isDisplayCommonLayer, bool useScroll);
    void OpenDialog(const std::vector<BannerProvider>& providers, Vector2 padding, bool isDisplayCommonLayer,
                    bool useScroll);
    void Close() override;  // once it is answered
    void ForceClose();      // unanswered

    void OnClickButton(Ref<SceneObject> buttonObject);
    void OnBackButton();
    CommonDialogBtn* GetButton(ButtonType::Value type) const;
    const CB_Dialog& callback() const { return m_callback; }

private:
    using ButtonPool = std::vector<Ref<Button>>;

    void OnWake() override;
    void OnRemoved() override { IsWaitingAnswer = false; }
    void Open(bool isDisplayCommonLayer);
    void Refuse();
    void ResetBody();
    void HideChoices();
    void SetDepth(ScrollView& scrollView);
    void ShowMessage(const std::string& text, bool useScroll);
    void BeginChoices(Vector2 padding, bool isDisplayCommonLayer);
    Button& AddChoice(ButtonPool& pool, Template<Button>& source, const Callback<>& action);
    void EndChoices(bool useScroll);
    void OnClickChoiceButton();
    bool ExecuteButtonEvent(ButtonType::Value type);
    void ShowBanner(Button& button, const BannerProvider& provider);
    template <class T>
    void LoadPicture(T& widget, const std::string& path, bool shouldAutoFit);
    void FitIntoBanner(Widget& widget, int width, int height);

    CB_Dialog m_callback;
    bool IsWaitingAnswer = false;
    int request_ = 0;  // grows with each: pictures of an older one come too late
    std::vector<Ref<CommonDialogBtn>> buttonList;
    struct Shown {
        Ref<Button> button;
        Callback<> action;
    };
    std::vector<Shown> choices_;
    ButtonPool normalButtonPool, bannerButtonPool;

    Handler onClickButton_{"OnClickButton", this, &CommonDialog::OnClickButton, Absent};
    BackHandler onBackButton_{"OnBackButton", this, &CommonDialog::OnBackButton, Absent};
};

// One of its fixed buttons.
class CommonDialogBtn : public NorwendBehaviour {
public:
    Bound<Label> textLabel{"textLabel"};
    Bound<UINorwendButtonEvent> buttonEvent{"buttonEvent"};
    Setting<CommonDialog::ButtonType::Value> m_type{"m_type"};
    Bound<Button> uiButton{"uiButton"};

    void Setup(bool enable, const std::string& text, std::optional<int> seid);
    void SetButtonEnable(bool enable);
    void SetButtonLock(bool is_lock) { GetObject().SetActive(!is_lock); }

private:
    void OnWake() override { defaultSE = buttonEvent->SeID; }
    int defaultSE = 0;
};
