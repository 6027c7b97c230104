/*
 * Holds small independent components that dress up an interface: arrows, colours, frame
 * animations, copied text, late-loaded pictures, depths, positions, balloons and buttons. Most
 * hang on the engine's events, such as the first frame, showing or each frame, and change a bound
 * widget or their own object. Colours are written in the late frame, through a virtual
 * `UpdateColor` that lets the child version treat many widgets with the same rule. The balloon and
 * the button wrapper are driven mainly by calls from outside.
 */
#include "SmallWidgets.h"

#include <algorithm>

#include "StrTableAcquisition.h"
#include "UIUtility.h"
#include "core/assets/ResourceStore.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Texture.h"
#include "engine/Time.h"
#include "field/scene/FieldScene.h"

COMPONENT(ScrollViewReadMoreArrow);
COMPONENT(WidgetColorModification);
COMPONENT(ChildWidgetColorModification);
COMPONENT(SpriteFrameAnimation);
COMPONENT(UILabelCopyText);
COMPONENT(UILabelEffect);
COMPONENT(UILocalizedTexture);
COMPONENT(CostGoldView);
COMPONENT(RelationalDepthAttacher);
COMPONENT(SyncPosition);
COMPONENT(UIBalloon);
COMPONENT(UIButtonController);
COMPONENT(UIBonusDungeonDisableUI);

// ---- Read more

void ScrollViewReadMoreArrow::OnFrame() {
    readMoreArrowSprite->SetEnabled(HasMore());
}

// How far the content reaches over the view, wherever the layout has put its beginning.
bool ScrollViewReadMoreArrow::HasMore() const {
    constexpr float kNothing = 0.5f;
    const Rect view = scrollView->GetPanel().ClipRegion();
    const Bounds content = scrollView->ContentBounds();
    // Downwards, the overhang is the view's lower edge minus the content's lowest point. It must
    // exceed `extraOffset`, which leaves room for padding at the end of a list.
    if (scrollView->movement == ScrollView::Movement::Vertical)
        return view.y - content.Min().y > extraOffset + kNothing;
    if (scrollView->movement != ScrollView::Movement::Horizontal)
        return false;
    // To the right, a view from 0 to 400 with content up to 450 has 50 left to show. In negative
    // mode the left edges are compared, and `negativeOffset` is the whole threshold.
    return isNegativeMode ? view.x - content.Min().x > negativeOffset
                          : content.Max().x - view.x - view.width > extraOffset + kNothing;
}

// ---- Colours

void WidgetColorModification::OnFirstFrame() {
    if (!m_widget)
        m_widget.Set(&GetObject());
    // Starting from the widget's own colour means the late frames change nothing until `color` is
    // set.
    if (m_widget)
        color = m_widget->color;
}
void WidgetColorModification::OnLateFrame() {
    // The colour is written again each late frame while enabled, so a colour set on the widget
    // elsewhere doesn't last.
    if (m_enable)
        UpdateColor();
}
void WidgetColorModification::UpdateColor() {
    if (m_widget)
        UpdateWidget(*m_widget);
}
void WidgetColorModification::UpdateWidget(Widget& widget) const {
    if (!widget.IsEnabled())
        return;
    // The other mode touches only the alpha, so the widget keeps its own red, green and blue.
    if (m_updateType == UpdateType::Color)
        widget.color = color;
    else
        widget.SetAlpha(color->a);
}

void ChildWidgetColorModification::OnFirstFrame() {
    // Widgets listed by hand come first; the children are searched only when the list is empty.
    // The base's first frame isn't run, so `color` isn't read from a widget here.
    for (Widget& widget : m_list)
        widgets_.emplace_back(widget);
    if (widgets_.empty())
        FindChildWidget();
}
void ChildWidgetColorModification::OnLateFrame() {
    // `m_findUI` is a request for one new search. It is served before the colouring, so widgets
    // just found get their colour in the same frame.
    if (m_findUI)
        FindChildWidget();
    WidgetColorModification::OnLateFrame();
}
bool ChildWidgetColorModification::FindChildWidget() {
    m_findUI = false;
    widgets_.clear();
    for (auto* widget : GetObject().FindAllBelow<Widget>())
        widgets_.emplace_back(widget);
    // With nothing to colour, the late updates stop until `m_enable` is set again.
    if (widgets_.empty())
        m_enable = false;
    return !widgets_.empty();
}
void ChildWidgetColorModification::UpdateColor() {
    for (const auto& widget : widgets_)
        if (widget)
            UpdateWidget(*widget);
}

// ---- Frames

void SpriteFrameAnimation::OnFirstFrame() {
    if (isStartPlay)
        Play();
    else
        sprite->SetEnabled(false);
}
void SpriteFrameAnimation::Play() {
    sprite->SetEnabled(true);
    isPlaying_ = true;
    // The first picture gets its full time, since the countdown starts as it is shown.
    workTime_ = frameTime;
    Show(0);
}
void SpriteFrameAnimation::Stop(bool hide) {
    if (hide)
        sprite->SetEnabled(false);
    else
        isPlaying_ = false;
}
void SpriteFrameAnimation::Show(std::size_t index) {
    // An empty `playList` ends here too, leaving the sprite's picture as it was.
    if (index >= playList->size())
        return;
    const int number = playList.Get()[index];
    // The hundreds choose the set and the rest the picture: 305 becomes "anim3_05".
    sprite->spriteName = FormatText("anim{0}_{1:d2}", number / 100, number % 100);
    playIndex_ = index;
}
void SpriteFrameAnimation::OnFrame() {
    if (!isPlaying_)
        return;
    workTime_ -= Time::Delta();
    if (workTime_ > 0)
        return;
    // Adding 1 to the index, not taking 1 from the size, keeps the test right for an empty list.
    // At the end without a loop, the last picture stays visible.
    if (playIndex_ + 1 < playList->size())
        Show(playIndex_ + 1);
    else if (isLoop)
        Show(0);
    else
        isPlaying_ = false;
    // One picture at most is passed per frame, and time left over is dropped: with a `frameTime`
    // of 0.1, a frame of 0.25 still moves on by one.
    workTime_ = frameTime;
}

// ---- Labels and pictures

void UILabelCopyText::UpdateLabel() {
    // The label on the own object is a fallback, used only when no targets are listed.
    if (auto* own = copyTargets.size() ? nullptr : GetObject().Find<Label>())
        own->text = copySource->text;
    for (Label& target : copyTargets)
        target.text = copySource->text;
}
void UILabelCopyText::OnShown() {
    // `updateTiming` picks one of the three events; the other two then do nothing.
    if (updateTiming == UpdateTiming::Shown)
        UpdateLabel();
}
void UILabelCopyText::OnFirstFrame() {
    if (updateTiming == UpdateTiming::FirstFrame)
        UpdateLabel();
}
void UILabelCopyText::OnFrame() {
    if (updateTiming == UpdateTiming::Frame)
        UpdateLabel();
}

void UILabelEffect::OnHidden() {
    // The effect doesn't come back by itself when the label is shown again; it has to be set anew.
    if (label)
        label->effect = Label::Effect::None;
}

void UILocalizedTexture::OnFirstFrame() {
    if (!IsDataSet())
        return;
    // Hidden until the load answers, so the picture set before isn't seen in the meantime.
    uiTexture->SetEnabled(false);
    Norwend::Zoz::ResourceStore::Instance()->LoadResourceAsync<Texture>(
        texturePath, Callback<Shared<Texture>>(this, [this](Shared<Texture> texture) {
            uiTexture->texture = std::move(texture);
            uiTexture->SetEnabled(true);
        }));
}

void CostGoldView::SetCostLabelText(std::uint32_t cost) {
    label->text = std::to_string(cost);
}
void CostGoldView::UpdateLabelColor(bool isLack) {
    // The caller decides whether gold is lacking; setting the cost leaves the colour alone.
    label->color = isLack ? lackOfGoldLabelColor : defaultLabelColor;
}

// ---- Places

template <class T>
static void LieAbove(SceneObject& object, int offset) {
    auto* own = object.Find<T>();
    const auto* around = object.GetParent() ? object.GetParent()->FindAbove<T>() : nullptr;
    // With 10 around it and an offset of 2 the depth becomes 12. It is computed once per call, so
    // a later change around it needs another `Attach`.
    if (own && around)
        own->depth = around->depth + offset;
}
void RelationalDepthAttacher::Attach() {
    if (mode == Mode::Widget)
        LieAbove<Widget>(GetObject(), DepthOffset);
    else if (mode == Mode::Panel)
        LieAbove<Panel>(GetObject(), DepthOffset);
}

void SyncPosition::SyncTarget() {
    if (!Target)
        return;
    const Vector3 source = SyncTargetIsLocal ? Target->LocalPosition() : Target->Position();
    // Scaled first, then shifted: 10 with a factor of 2 and 5 added gives 25. A factor of 0 pins
    // that axis to the added value.
    const Vector3 place{source.x * MultiplePosition->x + AdditivePosition->x,
                        source.y * MultiplePosition->y + AdditivePosition->y,
                        source.z * MultiplePosition->z + AdditivePosition->z};
    // Written in the same space it was read from, local or world.
    SyncTargetIsLocal ? GetObject().SetLocalPosition(place) : GetObject().SetPosition(place);
}
void SyncPosition::OnShown() {
    if (Execute == PositionUpdate::OnShown)
        SyncTarget();
}
void SyncPosition::OnFirstFrame() {
    if (Execute == PositionUpdate::OnFirstFrame)
        SyncTarget();
}
void SyncPosition::OnFrame() {
    if (Execute == PositionUpdate::OnFrame)
        SyncTarget();
}

// ---- Balloon

void UIBalloon::Open(const std::string& description, int balloonArrowIndex) {
    // Closing first hides the arrow of an earlier call, so only one is shown.
    Close();
    root->SetActive(true);
    // An index out of range takes the nearest arrow: of three, 5 gives the last and -1 the first.
    // Without arrows the upper bound would be -1, below the lower one, which `std::clamp` doesn't
    // allow.
    if (arrows.size())
        arrows[static_cast<std::size_t>(std::clamp(balloonArrowIndex, 0, static_cast<int>(arrows.size()) - 1))]
            .SetActive(true);
    // A negative `maxDuration` keeps the balloon open until `Close`, since `UpdateTime` skips
    // negative times.
    currentDurationTime_ = maxDuration;
    contentLabel->text = description;
}
void UIBalloon::Close() {
    for (SceneObject& arrow : arrows)
        arrow.SetActive(false);
    currentDurationTime_ = 0;
    root->SetActive(false);
}
void UIBalloon::UpdateTime() {
    if (currentDurationTime_ < 0)
        return;
    currentDurationTime_ -= Time::Delta();
    if (currentDurationTime_ < 0)
        Close();
}

// ---- Button wrapper

// It goes once it has given its text, which stays.
void UIButtonController::OnWake() {
    const auto* fixed = buttonLabel ? buttonLabel->GetObject().Find<StrTableAcquisition>() : nullptr;
    // Noted once at waking, and `SetupButtonLabel` relies on it from then on to leave such a
    // label's text alone.
    isLabelFixed_ = fixed && fixed->IsEnabled();
}
void UIButtonController::SetupButtonLabel(const std::string& text) {
    if (buttonLabel && !isLabelFixed_)
        buttonLabel->text = text;
}
void UIButtonController::SetupButtonAsSelected(bool selected) {
    UIUtility::SetActive(buttonSelectedEffect, selected);
}
void UIButtonController::SetupButtonEnable(bool enable) {
    button->SetState(enable ? Button::State::Normal : Button::State::Disabled, true);
    // The collider follows the state, so a disabled button doesn't catch touches either.
    if (buttonCollider)
        buttonCollider->SetEnabled(enable);
}

void UIBonusDungeonDisableUI::OnFirstFrame() {
    const auto field = Norwend::Zoz::FieldScene::GetInstance();
    // Outside a field, or in one without a time limit, the buttons stay as they are.
    if (!field || !field->HasLimitTime())
        return;
    for (std::size_t i = 0; i < disabledButtons.size(); ++i)
        UIUtility::EnableButton(disabledButtons.Get(i), false);
}
