/*
 * Measures what the shown effects cost and lets the limits on effects and their files be changed.
 * The Tell functions turn the current state into text; the page calls two of them on each frame,
 * while the overlay calls the one picked in the popup. Page and overlay share that choice and the
 * overlay's edge through static members of EffectStats, so they last when the page is closed.
 * Presets only fill the input fields, and nothing reaches EffectInstance before
 * OnClickSetupEffectConfig.
 */
#include <algorithm>
#include <map>

#include "UIDebugPageBase.h"
#include "devtools/DebugOverlay.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ParseText.h"
#include "engine/PopupList.h"
#include "engine/SceneObject.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Toggle.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/effects/EffectController.h"

namespace {

// Used in both directions, for showing bytes and for reading the limit, so that a value shown in
// the field means the same when it is set again.
constexpr double kMegabyte = 1 << 20;

// What is known of effects, for the ones of each name and for all.
struct Sum {
    int effects = 0, sparks = 0;
    float milliseconds = 0;

    Sum& operator+=(const SeenEffect& effect) {
        const auto& cost = effect.LastCost();
        ++effects;
        sparks += cost.sparks;
        milliseconds += cost.milliseconds;
        return *this;
    }
};

std::string TellAll() {
    Sum sum;
    for (const auto* effect : SeenEffect::AllShown())
        sum += *effect;
    return FormatText("{0} effects of {1}\n{2} sparks\n{3:0.00} ms a picture", sum.effects,
                      EffectInstance::GetLimits().effects, sum.sparks, sum.milliseconds);
}

std::string TellFiles() {
    std::size_t bytes = 0;
    for (const auto& file : EffectInstance::Files())
        bytes += file.bytes;
    const auto& limits = EffectInstance::GetLimits();
    // For example, 3,145,728 bytes are shown as "3.000 MB".
    return FormatText("{0} files of {1}\n{2:0.000} MB of {3:0.#}", EffectInstance::Files().size(), limits.files,
                      static_cast<double>(bytes) / kMegabyte, static_cast<double>(limits.bytes) / kMegabyte);
}

// The dearest first.
std::string TellEach(float (*costOf)(const Sum&), const char* format) {
    constexpr std::size_t kMost = 12;
    std::map<std::string, Sum> sums;
    for (const auto* effect : SeenEffect::AllShown()) {
        // Effects below one EffectController are summed under its number, as are those of other
        // controllers with the same number. An effect without a controller goes by the name of its
        // object.
        const auto* whole = effect->GetObject().FindAbove<EffectController>();
        sums[whole ? std::to_string(whole->EffectId) : effect->GetObject().name] += *effect;
    }
    // The cost stands first because pairs are compared by their first member; the name only
    // decides between equal costs.
    std::vector<std::pair<float, std::string>> rows;
    for (const auto& [name, sum] : sums)
        rows.emplace_back(costOf(sum), name);
    // Sorting the reversed range puts the largest first: costs of 1, 3 and 2 end up as 3, 2, 1.
    std::sort(rows.rbegin(), rows.rend());
    // The minimum keeps resize from growing a short list, which would add empty rows.
    rows.resize(std::min(rows.size(), kMost));
    std::string text;
    for (const auto& [cost, name] : rows)
        text += (text.empty() ? "" : "\n") + FormatText(format, name, cost);
    return text.empty() ? "None is shown" : text;
}

// A null function means that there is nothing to tell, which also hides the overlay.
struct Kind {
    const char* name;
    std::string (*tell)();
};
// The popup is filled in this order and its index is used here directly. The row without a
// function has to stay first, as EffectStats starts with it and OnChangePopup falls back to it.
const Kind kKinds[] = {
    {"Nothing", nullptr},
    {"All effects", &TellAll},
    {"Files", &TellFiles},
    {"Effects by name",
     [] { return TellEach([](const Sum& s) { return static_cast<float>(s.effects); }, "{0}  {1}"); }},
    {"Sparks by name", [] { return TellEach([](const Sum& s) { return static_cast<float>(s.sparks); }, "{0}  {1}"); }},
    {"Time by name", [] { return TellEach([](const Sum& s) { return s.milliseconds; }, "{0}  {1:0.000} ms"); }}};

}  // namespace

// Lies over the game, also when the menu has gone.
class EffectStats : public DebugOverlay<EffectStats> {
public:
    Bound<Label> label{"label"};
    Bound<Box> corner{"corner"};

    static inline const Kind* kind = kKinds;
    static inline bool isBelow = false;

private:
    void OnFrame() override {
        constexpr double kInterval = 0.5;
        // Unscaled time keeps the text fresh when the game is slowed or paused. As next_ starts at
        // 0, the first text comes without the wait; later a new choice can take up to half a
        // second to appear.
        if (Time::UnscaledNow() < next_ || !kind->tell)
            return;
        next_ = Time::UnscaledNow() + kInterval;
        label->text = kind->tell();
        // The edge is read on the same beat as the text, so the toggle only needs to set the flag.
        corner->pivot = isBelow ? Pivot::Bottom : Pivot::Top;
    }
    double next_ = 0;
};
COMPONENT(EffectStats);

// What effects cost, and how many may be there.
class UIDebugEffectSystemInfo : public UIDebugPageBase {
private:
    struct Preset {
        const char* label;
        int fileCount, instanceCount, megaByte;
    };
    // These differ only in the number of files: 150, 300 or 600, each with 450 effects and 6 MB.
    static constexpr Preset presetPairs[] = {
        {"キャッシュLv1(最低)", 150, 450, 6}, {"キャッシュLv2", 300, 450, 6}, {"キャッシュLv3(最大)", 600, 450, 6}};
    void OnWake() override;
    void OnOpen() override;
    void OnFrame() override;
    void OnChangePopup();
    void OnClickReverseRenderToggle() { EffectStats::isBelow = reverseToogle->IsOn(); }
    void OnClickPreset();
    void OnClickSetupEffectConfig();

    Bound<PopupList> popupList{"popupList"}, presetPopupList{"presetPopupList"};
    Bound<Label> costLabel{"costLabel"}, filesLabel{"filesLabel"};
    Bound<Toggle> reverseToogle{"reverseToogle"};
    Bound<InputField> fileInputLabel{"fileInputLabel"}, instanceInputLabel{"instanceInputLabel"},
        unitMemoryInputLabel{"unitMemoryInputLabel"};
    using Me = UIDebugEffectSystemInfo;
    Handler onPopup_{"OnChangePopup", this, &Me::OnChangePopup},
        onReverse_{"OnClickReverseRenderToggle", this, &Me::OnClickReverseRenderToggle},
        onPreset_{"OnClickPreset", this, &Me::OnClickPreset},
        onSetup_{"OnClickSetupEffectConfig", this, &Me::OnClickSetupEffectConfig};
};
COMPONENT(UIDebugEffectSystemInfo);

void UIDebugEffectSystemInfo::OnWake() {
    for (const Kind& kind : kKinds)
        popupList->AddItem(kind.name);
    for (const Preset& preset : presetPairs)
        presetPopupList->AddItem(preset.label);
}
// Shows what holds now, so input that was typed but never set is replaced.
void UIDebugEffectSystemInfo::OnOpen() {
    popupList->SetValue(EffectStats::kind->name, false);
    reverseToogle->Set(EffectStats::isBelow, false);
    const auto& limits = EffectInstance::GetLimits();
    fileInputLabel->SetValue(std::to_string(limits.files));
    instanceInputLabel->SetValue(std::to_string(limits.effects));
    unitMemoryInputLabel->SetValue(FormatText("{0:0.###}", static_cast<double>(limits.bytes) / kMegabyte));
}
void UIDebugEffectSystemInfo::OnFrame() {
    costLabel->text = TellAll();
    filesLabel->text = TellFiles();
}

void UIDebugEffectSystemInfo::OnChangePopup() {
    const int index = popupList->SelectedIndex();
    // A negative index, with nothing chosen, counts as the first row.
    EffectStats::kind = &kKinds[std::max(index, 0)];
    EffectStats::Show(static_cast<bool>(EffectStats::kind->tell));
}
void UIDebugEffectSystemInfo::OnClickPreset() {
    const int index = presetPopupList->SelectedIndex();
    if (index < 0)
        return;
    const Preset& preset = presetPairs[index];
    fileInputLabel->SetValue(std::to_string(preset.fileCount));
    instanceInputLabel->SetValue(std::to_string(preset.instanceCount));
    unitMemoryInputLabel->SetValue(std::to_string(preset.megaByte));
}

void UIDebugEffectSystemInfo::OnClickSetupEffectConfig() {
    const auto files = ParseNumber<int>(fileInputLabel->Value()),
               effects = ParseNumber<int>(instanceInputLabel->Value());
    const auto megabytes = ParseNumber<double>(unitMemoryInputLabel->Value());
    // The values are tested for being there before they are read. Files and effects must be at
    // least 1, while 0 megabytes is allowed; the upper bound of 4096 keeps the product below at
    // 4,294,967,296 bytes or less.
    if (!files || !effects || !megabytes || *files <= 0 || *effects <= 0 || *megabytes < 0 || *megabytes > 4096)
        return CommonDialogManager::Open_Ok("These are no numbers of files, effects and megabytes.");
    // Fractions are allowed: 0.5 becomes 524,288 bytes. The limits hold before the question is
    // asked, so its answer only decides about the files already loaded.
    EffectInstance::SetLimits({*files, *effects, static_cast<std::size_t>(*megabytes * kMegabyte)});
    CommonDialogManager::Open_OkCancel("From now on that holds. Are the files that are loaded to be forgotten, too?",
                                       {this, [] { EffectInstance::ForgetFiles(); }});
}
