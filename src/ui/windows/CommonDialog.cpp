/*
 * Shows one question at a time in a single window that serves each request in turn. Each
 * OpenDialog runs through Open, which refuses the request still waiting and empties the body, then
 * switches on the parts it needs: fixed buttons with one callback, or a list of pooled buttons
 * with an action each. IsWaitingAnswer holds the window open; a click lowers it before the
 * callback or action runs, so that this may call Close. request_ tells late pictures from current
 * ones.
 */
#include "CommonDialog.h"

#include "core/LayerUtility.h"
#include "core/assets/ResourceStore.h"
#include "core/constants/SEID.h"
#include "core/input/KeyInputTransfer.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/FirstSight.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Toggle.h"
#include "ui/widgets/UILineUp.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/ReturnKey.h"

using Norwend::Zoz::ResourceStore;
namespace LayerUtility = Norwend::Zoz::LayerUtility;

COMPONENT(CommonDialog);
COMPONENT(CommonDialogBtn);

// ---- The fixed buttons

void CommonDialogBtn::Setup(bool enable, const std::string& text, std::optional<int> seid) {
    // Runs for all four types when a request has fixed buttons, so that text, sound and lock of an
    // earlier one don't linger: without a sound in the request the button goes back to defaultSE.
    GetObject().SetActive(enable);
    SetButtonEnable(true);
    textLabel->text = text;
    buttonEvent->ChangeSe(seid.value_or(defaultSE));
}

void CommonDialogBtn::SetButtonEnable(bool enable) {
    UIUtility::EnableButton(uiButton, enable);
}

// ---- Keys

// Return presses "OK" or "Yes". Nobody answers what he can't have read.
class CommonDialogKeys : public Component {
private:
    void OnShown() override { key_ = {}; }
    void OnFrame() override {
        if (key_.WentDown())
            Agree();
    }
    void Agree() const {
        auto& dialog = GetObject().Get<CommonDialog>();
        // OK is tried before YES, so with both on show Return means OK. The search ends at the
        // first visible one, even when the press is then dropped because the dialog has only just
        // come into sight.
        for (const auto type : {CommonDialog::ButtonType::OK, CommonDialog::ButtonType::YES})
            if (auto* button = dialog.GetButton(type); button && button->GetObject().IsActiveInHierarchy()) {
                Norwend::Zoz::KeyInputTransfer::GetInstance().ResetHeatTime();  // it is no key of the field's now
                return FirstSight::IsOf(GetObject()) ? void() : dialog.OnClickButton(button->GetObject());
            }
    }
    ReturnKey key_;
};
COMPONENT(CommonDialogKeys);

// ---- Opening

void CommonDialog::OnWake() {
    GetObject().Require<CommonDialogKeys>();
    for (auto* button : m_btnParent->FindAllBelow<CommonDialogBtn>(true)) {
        button->GetObject().Wake();  // its own sound has to be known before a request changes it
        buttonList.emplace_back(button);
    }
}

void CommonDialog::Open(bool isDisplayCommonLayer) {
    // First, while m_callback still belongs to the old request, which hears here that it was
    // replaced. Its callback may call Close without effect, as IsWaitingAnswer is still set.
    Refuse();
    PlaySE(Sound::SEID::WindowOpen);
    IsWaitingAnswer = true;
    ++request_;
    m_callback = {};
    UIUtility::SetLayer(GetObject(), (isDisplayCommonLayer ? LayerUtility::GuiCommon : LayerUtility::GuiFront).Layer());
    WindowBase::Open();
    ResetBody();
}

void CommonDialog::ResetBody() {
    choices_.clear();
    m_mainTextLabel->text = "";
    m_checkboxMsgLabel->text = "";
    for (const auto& button : buttonList)
        UIUtility::SetActive(button, false);
    HideChoices();
    UIUtility::SetActive(m_poolBtnTable, false);
    UIUtility::SetActive(m_checkbox, false);
    UIUtility::SetActive(m_buttonScrollWidget, false);
    for (const auto* view : {m_labelScrollView.Get(), m_buttonScrollView.Get()}) {
        UIUtility::SetActive(view, false);
        UIUtility::SetActive(view->verticalScrollBar, false);
    }
}

// An inactive button counts as free in its pool, so hiding it also gives it back.
void CommonDialog::HideChoices() {
    for (const auto* pool : {&normalButtonPool, &bannerButtonPool})
        for (const auto& button : *pool)
            UIUtility::SetActive(button, false);
}

// The scroll view has a panel of its own, which is put one above the window's: a requested depth
// of 50 gives 50 and 51. The request is used up here, so the next opening has the default again.
void CommonDialog::SetDepth(ScrollView& scrollView) {
    const auto panel = uiPanel();
    const int depth = RequestDepthOnce.value_or(DefaultPanalDepth());
    RequestDepthOnce = {};
    panel->depth = depth;
    scrollView.GetPanel().depth = depth + 1;
}

void CommonDialog::OpenDialog(const DialogRequest& req, bool isDisplayCommonLayer, bool useScroll) {
    Open(isDisplayCommonLayer);
    // Each type is a bit of buttonFlags: OK | CANCEL shows these two and hides YES and NO.
    const auto setup = [&](ButtonType::Value type, const std::string& text, std::optional<int> sound) {
        for (const auto& button : buttonList)
            if (button && button->m_type == type)
                button->Setup(req.buttonFlags & type, text, sound);
    };
    setup(ButtonType::OK, req.okText, req.okButtonSe);
    setup(ButtonType::YES, req.yesText, req.yesButtonSe);
    setup(ButtonType::NO, req.noText, req.noButtonSe);
    setup(ButtonType::CANCEL, req.cancelText, req.cancelButtonSe);
    buttonLineup->Reposition();
    buttonLineup->Centering({});
    UIUtility::SetActive(m_labelScrollView, true);
    SetDepth(*m_labelScrollView);
    ShowMessage(req.text, useScroll);
    // Last, since Open has emptied it. Without a callback, OnClickButton closes the dialog itself;
    // with one, the callback has to.
    m_callback = req.callback;
}

void CommonDialog::ShowMessage(const std::string& text, bool useScroll) {
    m_mainTextLabel->text = text;
    auto& view = *m_labelScrollView;
    view.GetPanel().ResetAndUpdateAnchors();
    // In a view 300 high a message of 420 scrolls from the top, while one of 120 stands in the
    // middle without bar or dragging, unless useScroll asks for them.
    const bool scrolls = useScroll || view.GetPanel().ViewSize().y < static_cast<float>(m_mainTextLabel->Height());
    scrollCollider->SetEnabled(scrolls);
    UIUtility::SetActive(view.verticalScrollBar, scrolls);
    view.contentPivot = scrolls ? Pivot::Top : Pivot::Center;
    view.ResetPosition();
}

void CommonDialog::OpenDialog(const DialogRequest& req, const std::string& checkboxMsg, bool isCheck,
                              const Callback<bool>& onToggleChangeValue, bool isDisplayCommonLayer, bool useScroll) {
    OpenDialog(req, isDisplayCommonLayer, useScroll);
    UIUtility::SetActive(m_checkbox, true);
    // The last request's listener goes before Set, so that it can't hear of the new starting
    // value.
    m_checkbox->onChange.Clear();
    m_checkbox->Set(isCheck, false);
    m_checkboxMsgLabel->text = checkboxMsg;
    // A toggle that is shown for the first time tells how it starts, which is no change.
    m_checkbox->onChange.Set(this, [this, onToggleChangeValue, told = isCheck]() mutable {
        // told is the last value seen. Starting unticked, a first notice with false equals it and
        // stays silent; a tick then gives true against false, and the listener hears true.
        if (m_checkbox->IsOn() != std::exchange(told, m_checkbox->IsOn()))
            onToggleChangeValue(told);
    });
}

// ---- Choices

void CommonDialog::BeginChoices(Vector2 padding, bool isDisplayCommonLayer) {
    Open(isDisplayCommonLayer);
    UIUtility::SetActive(m_poolBtnTable, true);
    UIUtility::SetActive(m_buttonScrollView, true);
    UIUtility::SetActive(m_buttonScrollWidget, true);
    m_poolBtnTable->padding = padding;
}

// Takes the first inactive button of the pool, or copies one from the template. Activating it
// marks it as taken: after a list of three, a list of five uses those three again and makes two.
Button& CommonDialog::AddChoice(ButtonPool& pool, Template<Button>& source, const Callback<>& action) {
    const auto free = std::find_if(pool.begin(), pool.end(),
                                   [](const auto& button) { return button && !button->GetObject().IsActive(); });
    Button& button = free != pool.end() ? **free : source.Copy(m_poolBtnTable->GetObject());
    if (free == pool.end())
        pool.emplace_back(button);
    button.GetObject().SetActive(true);
    button.SetClickable(true, true);
    button.onClick.Set(this, &CommonDialog::OnClickChoiceButton);
    choices_.push_back({button, action});
    return button;
}

void CommonDialog::EndChoices(bool useScroll) {
    auto& view = *m_buttonScrollView;
    SetDepth(view);
    // The table places the buttons before their bounds are measured against the view below.
    m_poolBtnTable->Reposition();
    view.GetPanel().ResetAndUpdateAnchors();
    view.ResetPosition();
    const bool scrolls = useScroll || view.GetPanel().ViewSize().y < view.ContentBounds().Size().y;
    UIUtility::SetActive(view.verticalScrollBar, scrolls);
    if (scrolls)
        view.SetDragAmount(0, 0, true);
}

void CommonDialog::OpenDialog(const std::vector<Choice>& providers, Vector2 padding, bool isDisplayCommonLayer,
                              bool useScroll) {
    BeginChoices(padding, isDisplayCommonLayer);
    for (const Choice& choice : providers) {
        auto& button = AddChoice(normalButtonPool, normalButtonTemplate, choice.action);
        UIUtility::SetLabelText(button.GetObject().FindBelow<Label>(), choice.caption);
    }
    EndChoices(useScroll);
}

void CommonDialog::OpenDialog(const std::vector<BannerProvider>& providers, Vector2 padding, bool isDisplayCommonLayer,
                              bool useScroll) {
    BeginChoices(padding, isDisplayCommonLayer);
    for (const BannerProvider& provider : providers)
        ShowBanner(AddChoice(bannerButtonPool, bannerButtonTemplate, provider.onClick), provider);
    EndChoices(useScroll);
}

// A downloaded atlas is a folder of pictures that bears its name; those of the program need none.
static std::string PictureInAtlas(const std::string& atlasPath, const std::string& spriteName) {
    if (spriteName.empty())
        return "";
    // Cuts the ending off the atlas path: UI/Shop.prefab with bg gives UI/Shop/bg.png, and without
    // an atlas it is Sprites/bg.png.
    const std::string folder = atlasPath.empty() ? "Sprites" : atlasPath.substr(0, atlasPath.rfind('.'));
    return folder + "/" + spriteName + ".png";
}

void CommonDialog::ShowBanner(Button& button, const BannerProvider& provider) {
    if (auto* background = button.GetObject().FindBelow<Sprite>()) {
        WidgetExtensions::SetSpriteAll(button, provider.bgSpriteName);
        background->SetEnabled(!provider.bgSpriteName.empty());
        LoadPicture(*background, PictureInAtlas(provider.bgAtlasPathWithExtension, provider.bgSpriteName),
                    provider.shouldAutoFitBG);
    }
    if (auto* front = button.GetObject().FindBelow<TextureWidget>())
        LoadPicture(*front, provider.frontImagePathWithExtension, provider.shouldAutoFitFI);
}

// Empties the widget at once, since a pooled banner may still hold the picture of an earlier
// request. The load may end later: if it began under request 7 and request_ is 8 by then, the
// button may serve another banner, and the picture is dropped.
template <class T>
void CommonDialog::LoadPicture(T& widget, const std::string& path, bool shouldAutoFit) {
    widget.texture = nullptr;
    const auto store = ResourceStore::Instance();
    if (path.empty() || !store)
        return;
    const auto show = [this, banner = Ref(widget), request = request_, shouldAutoFit](Shared<Texture> picture) {
        if (!banner || request != request_)
            return;
        banner->texture = picture;
        if (shouldAutoFit && picture)
            FitIntoBanner(*banner, picture->Width(), picture->Height());
    };
    store->LoadResourceAsync<Texture>(path, {this, show});
}

// By its smaller side, and never larger than the template of the banners.
void CommonDialog::FitIntoBanner(Widget& widget, int width, int height) {
    const auto* banner = bannerButtonTemplate.Original().GetObject().Find<Widget>();
    if (!banner || width <= 0 || height <= 0)
        return;
    const int roomX = banner->Width(), roomY = banner->Height();
    // With room for 600 by 200, a picture of 300 by 100 is doubled to 600 by 200. One of 400 by
    // 100 would become 800 by 200, and its width is held at 600.
    const float scale = width < height ? static_cast<float>(roomX) / static_cast<float>(width)
                                       : static_cast<float>(roomY) / static_cast<float>(height);
    widget.SetSize(std::min(static_cast<int>(scale * static_cast<float>(width)), roomX),
                   std::min(static_cast<int>(scale * static_cast<float>(height)), roomY));
}

// ---- The answer

void CommonDialog::OnClickButton(Ref<SceneObject> buttonObject) {
    IsWaitingAnswer = false;
    auto* button = buttonObject ? buttonObject->Find<CommonDialogBtn>() : nullptr;
    if (!button)
        return;
    // Hides the button against a second press until Setup shows it again.
    button->SetButtonLock(true);
    if (m_callback)
        CallOnce(m_callback, Result::Success, button->m_type, *this);
    else if (IsOpen())
        Close();
}

// One handler serves the whole list; Button::current tells which was clicked, and choices_ gives
// its action. It doesn't close the dialog, so the action has to.
void CommonDialog::OnClickChoiceButton() {
    const auto clicked = Button::current;
    if (!clicked)
        return;
    IsWaitingAnswer = false;
    clicked->SetClickable(false);
    const auto choice =
        std::find_if(choices_.begin(), choices_.end(), [&](const Shown& c) { return c.button == clicked; });
    // Called through a copy: the action may open the next dialog, whose ResetBody clears choices_
    // while it still runs.
    if (choice != choices_.end())
        Callback<>(choice->action)();
}

CommonDialogBtn* CommonDialog::GetButton(ButtonType::Value type) const {
    const auto found = std::find_if(buttonList.begin(), buttonList.end(),
                                    [&](const auto& button) { return button && button->m_type == type; });
    return found == buttonList.end() ? nullptr : found->Get();
}

bool CommonDialog::ExecuteButtonEvent(ButtonType::Value type) {
    auto* button = GetButton(type);
    if (!button || !button->GetObject().IsActiveInHierarchy())
        return false;
    OnClickButton(button->GetObject());
    return true;
}

// In a dialog of Yes and No back means No, and with OK alone it means OK. A list of choices shows
// no fixed button, so back does nothing there.
void CommonDialog::OnBackButton() {
    if (!ExecuteButtonEvent(ButtonType::CANCEL) && !ExecuteButtonEvent(ButtonType::NO))
        ExecuteButtonEvent(ButtonType::OK);
}

// A callback that has opened the next question may still call this afterwards: IsWaitingAnswer is
// set again by then, and the new question stays.
void CommonDialog::Close() {
    if (IsWaitingAnswer || !IsOpen() || isDuringCloseAnimation())
        return;
    PlaySE(Sound::SEID::WindowClose);
    m_callback = {};
    WindowBase::Close();
    HideChoices();
}

// The action may ask the next question, which has no more time than the first; some ask for ever.
void CommonDialog::Refuse() {
    constexpr int kQuestionsInARow = 4;
    // The flag stays set meanwhile, so a refused callback can't close the window. Another round
    // follows only if the callback has left a new request with a callback of its own.
    for (int i = 0; i < kQuestionsInARow && IsWaitingAnswer && m_callback; ++i)
        CallOnce(m_callback, Result::Error_OvreWrite, ButtonType::CANCEL, *this);
}

void CommonDialog::ForceClose() {
    // The request is told first, while m_callback is still there; then the flag must drop, or
    // Close would return at once.
    Refuse();
    IsWaitingAnswer = false;
    Close();
}
