/*
 * Carries out the small changes that windows make to scene objects and widgets, testing for a
 * missing target before the engine is called. Copies made under a parent are settled to its place
 * and layer, while removal hides and detaches an object before destroying it. Texts pass through
 * one conversion. The last part holds helpers without a target: waiting, random numbers, texture
 * indexes and the question about unsuitable characters.
 */
#include "UIUtility.h"

#include "engine/BoxPart.h"
#include "engine/Button.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Slider.h"
#include "engine/Spring.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Zoz {

static std::string ToText(const FormatValue& value) {
    std::string text;
    value.AppendTo(text, {});
    return text;
}

// ---- Activity and layers

void UIUtility::SetActive(ObjectOrNull instance, bool state) {
    if (instance)
        instance->SetActive(state);
}

void UIUtility::SetActiveObjects(const ListMember& objects, bool active) {
    // A reference may outlive what it points to, so dead ones are skipped. One without a component
    // points at the object itself.
    for (const AnyRef& ref : objects.refs)
        if (IsAlive(ref.life))
            (ref.component ? ref.component->GetObject() : *static_cast<SceneObject*>(ref.pointer)).SetActive(active);
}

void UIUtility::SetLayer(ObjectOrNull root, int layer) {
    // The root stands for its whole tree: when it has the layer already, children with another
    // layer keep theirs.
    if (root && root->layer != layer)
        ExecuteActionRecursively(*root, [layer](SceneObject& object) { object.layer = layer; });
}

// ---- Copies and their end

SceneObject* UIUtility::Instantiate(ObjectOrNull parent, ObjectOrNull source) {
    if (!source)
        return nullptr;
    auto& above = parent ? *parent : source->GetScene().Root();
    auto& copy = Copy(*source, above, source->IsActive());
    // Without a parent the copy goes under the scene's root and isn't settled, so its pose, scale
    // and layer aren't changed here.
    if (parent)
        Settle(copy, *parent);
    return &copy;
}

void UIUtility::Settle(SceneObject& copy, SceneObject& parent) {
    copy.SetLocalPose({});
    BoxPart::SetScale(copy, Vector3::One());
    SetLayer(copy, parent.layer);
}

void UIUtility::DeleteObject(ObjectOrNull instance) {
    if (!instance)
        return;
    instance->SetActive(false);
    // Out of the parent first, so that a table laid out in the same frame no longer counts it.
    instance->SetParent(instance->GetScene().Root(), false);
    instance->Destroy();
}

void UIUtility::DeleteChildren(ObjectOrNull instance, bool isDestroyImmediate) {
    if (!instance)
        return;
    // The list is copied, since destroying a child can change the parent's own list during the
    // loop.
    const auto children = instance->Children();
    for (auto* child : children)
        isDestroyImmediate ? child->DestroyNow() : child->Destroy();
}

void UIUtility::DetachChildren(ObjectOrNull object) {
    if (!object)
        return;
    const auto children = object->Children();
    for (auto* child : children)
        child->SetParent(object->GetScene().Root());
}

// ---- Widgets

void UIUtility::SetLabelText(OrNull<Label> label, const FormatValue& value) {
    if (label)
        label->text = ToText(value);
}

void UIUtility::SetLabelColor(OrNull<Label> label, const Color& color) {
    if (label)
        label->color = color;
}

void UIUtility::SetLableOutline(OrNull<Label> label, const Color& color) {
    if (label)
        label->effectColor = color;
}

void UIUtility::SetInputValue(OrNull<InputField> input, const FormatValue& value) {
    if (input)
        input->SetValue(ToText(value));
}

void UIUtility::SetDepth(OrNull<Widget> widget, int depth) {
    if (widget)
        widget->depth = depth;
}

void UIUtility::SetDepth(OrNull<Panel> panel, int depth) {
    if (panel)
        panel->depth = depth;
}

void UIUtility::SetSprite(OrNull<Sprite> sprite, const std::string& sprite_name, bool onlyNameChange) {
    if (!sprite)
        return;
    // An empty name hides the sprite but leaves its last spriteName in place; a later name shows
    // it again.
    SetActive(*sprite, !sprite_name.empty());
    if (sprite_name.empty())
        return;
    sprite->spriteName = sprite_name;
    if (!onlyNameChange)
        sprite->MakeNativeSize();
}

void UIUtility::SetProgressBarValue(OrNull<ProgressBar> progressBar, float value) {
    if (progressBar)
        progressBar->SetValue(value);
}

void UIUtility::SetToggleValue(OrNull<Toggle> toggle, bool active, bool notify) {
    if (toggle)
        toggle->Set(active, notify);
}

void UIUtility::EnableButton(OrNull<Button> targetButton, bool isEnabled, bool doChangeState) {
    if (!targetButton)
        return;
    if (doChangeState)
        targetButton->SetState(isEnabled ? Button::State::Normal : Button::State::Disabled, true);
    // Looks and touch are separate: with doChangeState off, only the hit box changes.
    if (auto* box = targetButton->GetObject().Find<HitBox>())
        box->SetEnabled(isEnabled);
}

void UIUtility::SwitchToEnableOfChildrenWidgets(ObjectOrNull obj, bool enable) {
    if (obj)
        for (auto* widget : obj->FindAllBelow<Widget>())
            widget->SetEnabled(enable);
}

int UIUtility::CalculateNextDepth(ObjectOrNull go) {
    // Starting at -1 makes an empty or missing tree give 0; depths 3 and 7 give 8.
    int greatest = -1;
    if (go)
        for (auto* widget : go->FindAllBelow<Widget>())
            greatest = std::max<int>(greatest, widget->depth);
    return greatest + 1;
}

// ---- Places

void UIUtility::SetLocalScale(ObjectOrNull instance, Vector3 scale) {
    if (instance && instance->LocalScale() != scale)
        instance->SetLocalScale(scale);
}

void UIUtility::ResetPanelPosition(OrNull<Panel> panel, float x, float y, float strength) {
    if (panel)
        SpringPanel::Begin(panel->GetObject(), {-x, -y, panel->GetObject().LocalPosition().z}, strength);
}

void UIUtility::SetPanelPosition(OrNull<Panel> panel, float x, float y) {
    if (!panel)
        return;
    // Both move by opposite amounts, so the clipped area stays in place while the contents shift:
    // for y = -200 the object goes to 200 and the clip centre to -200.
    panel->clipCenter = Vector2{x, y};
    panel->GetObject().SetLocalPosition({-x, -y, panel->GetObject().LocalPosition().z});
}

void UIUtility::ApplyMaxRectFromChildren(ObjectOrNull self, Rect& rect, bool shouldIncludeInactive) {
    rect = {};
    if (!self)
        return;
    // Both corners start at the origin: one unscaled widget from (10, 20) to (110, 70) gives width
    // 110, height 70 and centre (55, 35).
    Vector2 low, high;
    for (auto* widget : self->FindAllBelow<RectWidget>(shouldIncludeInactive)) {
        const auto corners = widget->WorldCorners();
        const Vector3 scale = widget->GetObject().WorldScale();
        low = {std::min(low.x, corners[0].x * scale.x), std::min(low.y, corners[0].y * scale.y)};
        high = {std::max(high.x, corners[2].x * scale.x), std::max(high.y, corners[2].y * scale.y)};
    }
    rect.width = std::abs(high.x - low.x);
    rect.height = std::abs(high.y - low.y);
    rect.x = low.x + rect.width * 0.5f;
    rect.y = low.y + rect.height * 0.5f;
}

// ---- Others

Routine UIUtility::waitRoutine(float seconds) {
    // Time is added before each wait: 0.1 seconds at 0.04 a frame takes three frames, and zero or
    // less ends without waiting.
    for (float elapsed = 0; elapsed < seconds;) {
        elapsed += Time::Delta();
        co_await NextFrame();
    }
}

float UIUtility::Random(float min, float max) {
    // Equal ends give their value without using up a random number.
    return min == max ? min : ::Random::Range(min, max);
}

int UIUtility::Random(int min, int max) {
    return min == max ? min : ::Random::Inclusive(min, max);
}

void UIUtility::GetTextureParamFromID(int icon_id, int storage_num, int& file_index, int& index) {
    // Icon 37 with 10 to a file is at index 7 of file 3; storage_num must not be 0.
    file_index = icon_id / storage_num;
    index = icon_id - storage_num * file_index;
}

bool UIUtility::CheckWebErrorWord(const std::string& word, const Callback<const std::string&>& OnApproval) {
    if (!NgwordTableHelper::CheckWebErrorWord(word))
        return false;
    // The cleaned word is captured by value because the answer comes after this call has returned.
    // The result says only that something was found, not that the player agreed.
    const std::string cleaned = NgwordTableHelper::AnalysisWebErrorWord(word);
    if (const auto manager = CommonDialogManager::GetInstance())
        CommonDialogManager::Open_OkCancel(TextOf("DIC_CMN_ERROR_WORD_DIALOG"),
                                           {manager.Get(), [OnApproval, cleaned] { OnApproval(cleaned); }});
    return true;
}

}  // namespace Norwend::Zoz
