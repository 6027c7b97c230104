/*
 * Moves the blend shapes of a character's faces towards the expression with the highest priority
 * among those asked for, with blinks and talking on top. SetSettingFromSceneObject makes one
 * parameter for each shape of the model. Add and Remove change wanted_, whereupon
 * UpdateFacePatternList picks active_ and hands it to the parameters. OnFrame lets each parameter
 * step closer to its goal and write its weight. Eyes and mouths are in params_ as well as in lists
 * of their own, which the calls for blinking and talking go through.
 */
#include "CharacterFaceController.h"

#include <algorithm>
#include <cmath>

#include "characters/actions/MotionController.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "engine/ComponentType.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Rendering.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/WallClock.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterFacePatternData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_item_code_token.h"

COMPONENT(CharacterFaceController);

using namespace Norwend;
using Row = NorwendData::CharacterFacePatternData;

// The expression shown when nothing else is wanted, and the one that others must outrank.
static constexpr std::int32_t DefaultPatternDataCode = 1;

// ---- The shapes of a face

// One of them, on its way to what is wanted: 0 to 100.
struct CharacterFaceController::ReflectionParam {
    explicit ReflectionParam(const CharacterBaseModelSetting::FaceBlendShapesInfo& info) : info(info) {}
    virtual ~ReflectionParam() = default;

    // False when the pattern has nothing to say about it.
    virtual bool SetActivePattern(const Row& pattern) {
        const auto& weights = pattern.blendShapsParamList;
        // A shape that the pattern doesn't name keeps its last goal; it isn't reset to 0.
        if (!weights.Contains(info.name) || !IsMeantBy(pattern))
            return false;
        defaultChangeTime = pattern.changeSpeed;
        SetValue(weights.Find(info.name));
        return true;
    }
    virtual void OnUpdate(const CharacterBaseModelSetting& settings) {
        if (nowValue == endValue)
            return;
        lerpTime += Time::Delta() * lerpSpeed;
        // Takes endValue itself at the end, so that HasArrived can compare exactly.
        nowValue = lerpTime >= 1 ? endValue : startValue + (endValue - startValue) * lerpTime;
        ReflectionNowValue(settings);
    }

    void SetValue(float value, std::optional<float> speed = {}) {
        // Starts from what is shown now, so a new goal halfway makes no jump.
        startValue = nowValue;
        endValue = value;
        lerpTime = 0;
        // A way of 100 has factor 1, one of 20 has 1.8: at speed 5 they take 0.2 and about 0.11
        // seconds. So defaultChangeTime is a speed, not a duration.
        lerpSpeed = speed.value_or(defaultChangeTime) * (2 - std::abs(value - nowValue) / 100);  // short ways are fast
    }
    bool HasArrived() const { return nowValue == endValue; }
    // Patterns count the faces from 1; 0 is all of them.
    bool IsMeantBy(const Row& pattern) const {
        return pattern.targetFaceIndex == 0 || pattern.targetFaceIndex == std::max(info.target, 1);
    }
    // The model may have been put away with another face.
    void TakeNowValue(const CharacterBaseModelSetting& settings) {
        // Only nowValue is taken. A shape that no pattern then names still has 0 as start and
        // goal, so the next update puts it straight back to 0.
        if (const auto [mesh, index] = ShapeIn(settings); mesh)
            nowValue = mesh->BlendShapeWeight(index);
    }

    const CharacterBaseModelSetting::FaceBlendShapesInfo info;

protected:
    float endValue = 0;

private:
    void ReflectionNowValue(const CharacterBaseModelSetting& settings) {
        if (const auto [mesh, index] = ShapeIn(settings); mesh)
            mesh->SetBlendShapeWeight(index, nowValue);
        else if (const auto* face = settings.GetFaceMeshRenderer(info.target);
                 face && !std::exchange(hasReported_, true))
            Log::Warning(
                FormatText("Error FaceSkinnedMeshRenderer.SetBlendShapeWeight\nName : {0},  index : {1},  "
                           "blendShapeCount : {2}",
                           settings.GetObject().name, info.index, face->blendShapes->size()));
    }
    std::pair<SkinnedRenderer*, std::size_t> ShapeIn(const CharacterBaseModelSetting& settings) {
        auto* mesh = settings.GetFaceMeshRenderer(info.target);
        if (!mesh)
            return {};
        // The list goes on from one face to the next.
        const int count = static_cast<int>(mesh->blendShapes->size());
        // A second face's shapes follow the first's in the list. With 3 shapes each, index 4 is
        // shape 1 of the second face; the subtraction relies on both faces having equally many.
        const int index = info.target >= 2 ? info.index - count : info.index;
        if (index < 0 || index >= count)
            return {};
        return {mesh, static_cast<std::size_t>(index)};
    }

    float nowValue = 0, startValue = 0;
    float lerpSpeed = 1, lerpTime = 0, defaultChangeTime = 5;
    bool hasReported_ = false;
};

struct CharacterFaceController::ReflectionEyesParam : ReflectionParam {
    using ReflectionParam::ReflectionParam;

    // A blink that is under way is forgotten.
    bool SetActivePattern(const Row& pattern) override {
        if (!ReflectionParam::SetActivePattern(pattern))
            return false;
        winkStep = pattern.enableAutoWink ? WinkStep::Wait : WinkStep::None;
        // The base call has just put the pattern's weight into endValue; after a blink the eyes
        // return to it.
        patternValue = endValue;
        winkRandomMinTime = pattern.winkWaitTimeMin;
        winkRandomMaxTime = pattern.winkWaitTimeMax;
        winkSpeed = pattern.winkSpeed;
        winkWaitTime = GetWinkWaitTime();
        return true;
    }
    void OnUpdate(const CharacterBaseModelSetting& settings) override {
        constexpr float kShut = 100;
        // The steps run Wait, ToClose, ToOpen and back to Wait. They change before the base
        // update, so a new way begins in the same frame.
        if (winkStep == WinkStep::ToOpen && HasArrived()) {
            winkStep = WinkStep::Wait;
            winkWaitTime = GetWinkWaitTime();
        } else if (winkStep == WinkStep::ToClose && HasArrived()) {
            winkStep = WinkStep::ToOpen;
            SetValue(patternValue, winkSpeed);
        } else if (winkStep == WinkStep::Wait && !bStop && (winkWaitTime -= Time::Delta()) < 0) {
            winkStep = WinkStep::ToClose;
            SetValue(kShut, winkSpeed);
        }
        ReflectionParam::OnUpdate(settings);
    }
    float GetWinkWaitTime() const { return Random::Range(winkRandomMinTime, winkRandomMaxTime); }

    // While set, the countdown to the next blink stands still; a blink under way still ends.
    bool bStop = false;

private:
    enum class WinkStep { None, Wait, ToClose, ToOpen } winkStep = WinkStep::None;
    float patternValue = 0, winkWaitTime = 0, winkRandomMinTime = 5, winkRandomMaxTime = 7, winkSpeed = 8;
};

struct CharacterFaceController::ReflectionMouthParam : ReflectionParam {
    using ReflectionParam::ReflectionParam;

    bool SetActivePattern(const Row& pattern) override {
        if (!ReflectionParam::SetActivePattern(pattern))
            return false;
        // The weight to return to after talking. talkStep is left as it is, so a mouth goes on
        // talking when the expression changes.
        patternValue = endValue;
        enableTalkMouth = pattern.enableTalkMouth;
        talkOpenValue = pattern.taklMouth;
        return true;
    }
    void OnUpdate(const CharacterBaseModelSetting& settings) override {
        if (enableTalkMouth)
            Talk();
        ReflectionParam::OnUpdate(settings);
    }
    void SetTalkMouth(bool on) {
        // Asking again while the mouth talks doesn't start it over. Turning off only marks End;
        // the next Talk sends the mouth back to patternValue.
        if (on && (talkStep == TalkStep::None || talkStep == TalkStep::End))
            talkStep = TalkStep::Start;
        else if (!on && talkStep != TalkStep::None)
            talkStep = TalkStep::End;
    }
    void SetOpenMouthSize(std::optional<float> size) { inputTalkOpenValue = size; }

private:
    void Talk() {
        // Talking swings between the open size and 0, turning whenever the mouth arrives. End is
        // looked at first, so that it stops even halfway.
        if (talkStep == TalkStep::End) {
            talkStep = TalkStep::None;
            SetValue(patternValue);
        } else if (talkStep == TalkStep::ToOpen && HasArrived()) {
            talkStep = TalkStep::ToClose;
            SetValue(0);
        } else if (talkStep == TalkStep::Start || (talkStep == TalkStep::ToClose && HasArrived())) {
            talkStep = TalkStep::ToOpen;
            // A size from the caller goes before the pattern's taklMouth: with 60 given and 80 in
            // the table, it opens to 60. A new size counts from the next opening.
            SetValue(inputTalkOpenValue.value_or(talkOpenValue));
        }
    }

    enum class TalkStep { None, Start, ToOpen, ToClose, End } talkStep = TalkStep::None;
    float patternValue = 0, talkOpenValue = 0;
    std::optional<float> inputTalkOpenValue;
    bool enableTalkMouth = false;
};

// ---- Whose face it is

void CharacterFaceController::SetSetting(Ref<MotionController> motionCtrl) {
    if (motionCtrl)
        SetSettingFromSceneObject(motionCtrl->GetObject());
}

// Replaces the parameters but keeps wanted_, so the new model takes on the expressions already
// asked for. It must run before Add, which ignores requests while there are no shapes.
void CharacterFaceController::SetSettingFromSceneObject(SceneObject& model) {
    params_.clear();
    eyes_.clear();
    mouths_.clear();
    setting_ = CharacterBaseModelSetting::Of(model);
    for (const auto& info : setting_->faceBlendShapeList) {
        if (info.name == "eye")
            params_.push_back(eyes_.emplace_back(Shared<ReflectionEyesParam>::Make(info)));
        else if (info.name == "mouth")
            params_.push_back(mouths_.emplace_back(Shared<ReflectionMouthParam>::Make(info)));
        else
            params_.push_back(Shared<ReflectionParam>::Make(info));
    }
    // Must come before UpdateFacePatternList, whose SetValue takes nowValue as the start of the
    // way.
    for (const auto& param : params_)
        param->TakeNowValue(*setting_);
    UpdateFacePatternList();
}

// ---- Expressions

CharacterFaceController::Pattern CharacterFaceController::GetPatternData(std::int32_t code,
                                                                         std::uint64_t baseCharacterCode,
                                                                         std::uint64_t personCode) {
    using namespace Norwend::Zoz;
    using Token = Network::mission_protocol::enum_item_code_token;
    if (!DatabaseAsset::Initialized())
        return nullptr;
    // The rows of one code are searched from the closest to the most general: the person's own,
    // the clothes of an owned character, the base character, then 0.
    const auto rows = Tables().CharacterFacePatternTable.Find(code);
    if (const auto own = personCode ? rows.Find(personCode) : nullptr)
        return own;
    // Who stands for a character of the player's has the face that goes with its clothes.
    const auto person = PersonTableHelper::GetPersonData(static_cast<std::uint32_t>(personCode));
    const auto owned = person && person->ShouldCheckForInventory()
                           ? Models::ItemInventoryModel::Get().GetCharacterFromSeries(person->series)
                           : nullptr;
    constexpr std::size_t kUniform = Network::mission_protocol::enum_avatar_index::uniform;
    if (owned && owned->Avatars.size() > kUniform) {
        std::uint64_t worn = owned->Avatars[kUniform];
        // A character or monster worn as clothes counts by its personCode, a costume by its own
        // code; anything else becomes 0 and is skipped.
        const auto token = DataUtility::ToCodeToken(worn);
        if (token == Token::character || token == Token::monster) {
            const auto character = CharacterTableHelper::GetCharacterData(worn);
            worn = character ? character->personCode : 0;
        } else if (token != Token::costume) {
            worn = 0;
        }
        if (const auto dressed = worn ? rows.Find(worn) : nullptr)
            return dressed;
    }
    const auto ofCharacter = rows.Find(baseCharacterCode);
    return ofCharacter ? ofCharacter : rows.Find(0);
}

void CharacterFaceController::UpdateFacePatternList() {
    active_ = GetPatternData(DefaultPatternDataCode, 0, 0);
    // Without a default pattern the shapes keep their goals, even if others are wanted.
    if (!active_)
        return;
    // Only a higher priotiry wins: with the default at 0 and two wanted at 10, the one asked for
    // first stays.
    for (const auto& [code, pattern] : wanted_)
        if (active_->priotiry < pattern->priotiry)
            active_ = pattern;
    for (const auto& param : params_)
        param->SetActivePattern(*active_);
}

void CharacterFaceController::Add(std::int32_t code, float delayRemoveSeconds, std::uint64_t baseCharacterCode,
                                  std::uint64_t personCode) {
    if (params_.empty())
        return;
    // The time is set before the check for codes already wanted, so asking again can lengthen a
    // stay: with 2 seconds left, 5 makes it 5, while with 5 left, 2 changes nothing.
    if (delayRemoveSeconds > 0) {
        constexpr float kLongest = 86'400;
        DateTime& removal = removals_[code];
        removal = std::max(removal, WallClock::UtcNow().AddSeconds(std::min(delayRemoveSeconds, kLongest)));
    }
    if (std::ranges::any_of(wanted_, [code](const auto& one) { return one.first == code; }))
        return;
    if (const auto pattern = GetPatternData(code, baseCharacterCode, personCode)) {
        wanted_.emplace_back(code, pattern);
        UpdateFacePatternList();
    }
}

// What was to be removed later still is, even if it is asked for again meanwhile.
void CharacterFaceController::Remove(std::int32_t code) {
    if (std::erase_if(wanted_, [code](const auto& one) { return one.first == code; }))
        UpdateFacePatternList();
}
void CharacterFaceController::RemoveAll() {
    if (wanted_.empty())
        return;
    Restart();
    UpdateFacePatternList();
}
void CharacterFaceController::Restart() {
    // The shapes aren't touched here; they change with the next UpdateFacePatternList.
    removals_.clear();
    wanted_.clear();
}

void CharacterFaceController::RemoveDelayed() {
    if (removals_.empty())
        return;
    const DateTime now = WallClock::UtcNow();
    for (auto removal = removals_.begin(); removal != removals_.end();) {
        if (removal->second > now) {
            ++removal;
            continue;
        }
        // The code is copied before erase destroys its entry. Remove leaves removals_ alone, so
        // the iterator stays valid.
        const std::int32_t code = removal->first;
        removal = removals_.erase(removal);
        Remove(code);
    }
}

// ---- Eyes and mouths

void CharacterFaceController::StartEyeAnimation() {
    for (const auto& eye : eyes_)
        eye->bStop = false;
}
void CharacterFaceController::StopEyeAnimation() {
    for (const auto& eye : eyes_)
        eye->bStop = true;
}

// Only the face that the expression is of talks.
void CharacterFaceController::SetTalkMouth(bool on, std::optional<float> openMouthSize) {
    for (const auto& mouth : mouths_) {
        // Turning off reaches every mouth. Turning on also silences those of the other face, which
        // keep their old size: with targetFaceIndex 2, only a mouth with target 2 talks.
        const bool isMeant = !on || !active_ || mouth->IsMeantBy(*active_);
        if (isMeant)
            mouth->SetOpenMouthSize(openMouthSize);
        mouth->SetTalkMouth(on && isMeant);
    }
}

void CharacterFaceController::OnFrame() {
    // Goes first, so that a face whose expression has just run out moves towards the next one in
    // this frame.
    RemoveDelayed();
    if (setting_)
        for (const auto& param : params_)
            param->OnUpdate(*setting_);
}
