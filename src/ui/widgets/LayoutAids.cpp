/*
 * Small components that fit a layout to the size at hand, or run its texts and tweens. Those that
 * follow a size compare it with the one they last used, in each frame, and act only on a
 * difference. Others act once, on waking, on the first frame or on being shown, or wait for a call
 * such as ChangeLayout, Setup or ScrollPosition.
 */
#include "LayoutAids.h"

#include <algorithm>

#include "engine/Anchors.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Tween.h"

COMPONENT(UIChangePosByPanel);
COMPONENT(UIChangeScaleByPanel);
COMPONENT(UIChangeScaleByWidget);
COMPONENT(UIMinimumSizeGuarantor);
COMPONENT(UILayoutChanger);
COMPONENT(UILabelTasitionControllerAlpha);
COMPONENT(UIPlatformContolActive);
COMPONENT(UITableColumnCountResizer);
COMPONENT(UITablePosition);
COMPONENT(UITweenRestarter);
COMPONENT(UITweenScaleTemplateHelper);

void UIChangePosByPanel::OnFrame() {
    if (!BasePanel || BasePanel->ViewSize().x == BaseSizePosX)
        return;
    const float width = BasePanel->ViewSize().x;
    // The object moves by half the change in width: from 1000 to 1200 it goes 100 to the right.
    // The new width becomes the base, so the next step counts from there and doesn't add this one
    // again.
    GetObject().SetLocalPosition(GetObject().LocalPosition() + Vector3{(width - BaseSizePosX) / 2, 0, 0});
    BaseSizePosX = width;
}

// ---- Scales

void UIChangeScale::OnFirstFrame() {
    if (const float width = Width(); width > 0)
        Rescale(width);
}
void UIChangeScale::OnFrame() {
    // A width of 0 stands for a missing panel or widget as well, and leaves the scale as it is.
    if (const float width = Width(); !OnStartOnly && width > 0 && width != savedWidth_)
        Rescale(width);
}
void UIChangeScale::Rescale(float width) {
    // A base of 1000 and a width of 800 give 0.8, if the limits allow it. The upper limit is
    // applied last and wins over a lower one that is greater; without a base the scale is 1.
    const float scale =
        BaseWidth > 0 ? std::min(std::max(width / BaseWidth, ScaleLimitMin.Get()), ScaleLimitMax.Get()) : 1;
    GetObject().SetLocalScale({scale, scale, GetObject().LocalScale().z});
    savedWidth_ = width;
    CallOnce(onChanged);
}
float UIChangeScaleByPanel::Width() const {
    return BasePanel ? BasePanel->ViewSize().x : 0;
}
float UIChangeScaleByWidget::Width() const {
    return BaseWidget ? static_cast<float>(BaseWidget->Width()) : 0;
}
void UIChangeScaleByWidget::Setup(Widget& widget, bool onStartOnly, const Callback<>& changed) {
    BaseWidget.Set(&widget.GetObject());
    OnStartOnly = onStartOnly;
    onChanged = changed;
}

void UIMinimumSizeGuarantor::OnFrame() {
    // The pad's own share is taken out of the whole before comparing. With a minimum of 300 and a
    // whole of 250, 50 of it pad, 100 are missing; once the whole has grown to 300 the result is
    // 100 again, so the size settles.
    const auto missing = [](float minimum, int whole, int pad) {
        return std::max(static_cast<int>(minimum - static_cast<float>(whole - pad)), 0);
    };
    const int width = missing(targetMinimumSize->x, targetWidget->Width(), padWidget->Width());
    const int height = missing(targetMinimumSize->y, targetWidget->Height(), padWidget->Height());
    // This runs in each frame, so the table is laid out again only when the pad really changes.
    if (width == padWidget->Width() && height == padWidget->Height())
        return;
    padWidget->SetSize(width, height);
    if (table)
        table->Reposition();
}

void UILayoutChanger::ChangeLayout(Mode mode) {
    if (mode == Mode::None)
        return;
    for (auto& setting : settings) {
        // Every mode but Campaign takes the normal layout, apart from None, which has returned
        // already.
        const auto& source = mode == Mode::Campaign ? setting.campaignRect : setting.normalRect;
        if (!setting.changeTarget || !source)
            continue;
        Anchors &to = setting.changeTarget->GetAnchors(), &from = source->GetAnchors();
        // Only the distances are copied; what the target is anchored to stays its own.
        to.left.absolute = from.left.absolute;
        to.right.absolute = from.right.absolute;
        to.bottom.absolute = from.bottom.absolute;
        to.top.absolute = from.top.absolute;
        to.UpdateNow();
    }
}

// ---- Texts in turn

void UILabelTasitionControllerAlpha::OnWake() {
    if (!uiLabel)
        uiLabel.Set(&GetObject());
    // Without a label there is nothing to do, so the component removes itself; the label is tested
    // in Setup too.
    if (!uiLabel)
        Destroy();
}
void UILabelTasitionControllerAlpha::Setup(std::vector<std::string> texts) {
    texts_ = std::move(texts);
    displayIndex_ = 0;
    fadesLeft_ = transitionTime;
    // Fade turns this round before it uses it, so the first fade goes in.
    fadesIn_ = false;
    if (!uiLabel)
        return;
    uiLabel->text = texts_.empty() ? "" : texts_[0];
    if (!texts_.empty()) {
        Fade();
        return;
    }
    // With no texts the label is made invisible, and the tween is stopped so that it can't bring
    // it back or call Fade.
    uiLabel->SetAlpha(0);
    if (auto* tween = GetObject().Find<TweenAlpha>())
        tween->SetEnabled(false);
}
void UILabelTasitionControllerAlpha::Fade() {
    if (texts_.empty())
        return;
    fadesIn_ = !fadesIn_;
    // Only fades inwards are counted, so a text is replaced while the label is faded out. With a
    // transitionTime of 2 every second fade inwards brings the next text, and after the last one
    // comes the first.
    if (fadesIn_ && --fadesLeft_ < 1) {
        fadesLeft_ = transitionTime;
        displayIndex_ = (displayIndex_ + 1) % texts_.size();
        uiLabel->text = texts_[displayIndex_];
    }
    auto& tween = TweenAlpha::Begin(GetObject(), duration, fadesIn_ ? 1 : 0);
    tween.delay = delay;
    // Each finished fade starts the opposite one, so the chain goes on by itself until Setup is
    // given an empty list.
    tween.onFinished.Set(this, &UILabelTasitionControllerAlpha::Fade);
}

// The client presents itself as the one for Android phones, and so do its layouts.
void UIPlatformContolActive::OnWake() {
    if (IsDisablePhone || IsDisableAndroid)
        GetObject().SetActive(false);
}

// ---- Tables

void UITableColumnCountResizer::OnFirstFrame() {
    // A panel 640 wide, with cells of 150 and a padding of 10, gets 4 columns. It is worked out
    // once, so a later change of the panel isn't followed.
    const float cell = table->padding->x + static_cast<float>(tableElement->Width());
    if (cell > 0)
        table->columns = std::max(1, static_cast<int>(panel->ViewSize().x / cell));
}

void UITablePosition::ScrollPosition(float position) {
    // A spring still at work would pull the list away from its new place. The reset makes the
    // position count from the start of the list, not from where it was.
    scrollView->DisableSpring();
    scrollView->ResetPosition();
    scrollView->MoveRelative({0, position, 0});
}
void UITablePosition::ScrollPositionToCell(int index) {
    const auto& cells = table->GetObject().Children();
    // Cells further down have a smaller y: with the first at 0 and the wanted one at -300, the
    // list moves up by 300. An index outside the cells, or a table without any, moves nothing.
    if (index >= 0 && index < static_cast<int>(cells.size()))
        ScrollPosition(cells[0]->LocalPosition().y - cells[static_cast<std::size_t>(index)]->LocalPosition().y);
}

// ---- Tweens

void UITweenRestarter::OnShown() {
    // The direction is set before the rewinding, so that each showing plays forward from the
    // start.
    tween->PlayForward();
    tween->ResetToBeginning();
}
void UITweenScaleTemplateHelper::OnFirstFrame() {
    if (!tween)
        tween.Set(&GetObject());
    // The values are copied once, so the template can serve several tweens, but later changes to
    // it don't arrive here.
    tween->from = tweenScaleTemplate->from;
    tween->to = tweenScaleTemplate->to;
    tween->CopySettings(*tweenScaleTemplate);
}
void UITweenScaleTemplateHelper::PlayForward() {
    tween->PlayForward();
    tween->ResetToBeginning();
}
