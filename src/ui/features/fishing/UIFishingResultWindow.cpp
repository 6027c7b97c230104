/*
 * Plays the outcome of one catch, then leads the player through what it brought. Setup stores the
 * data and starts one of two routines in scene_: a short failure effect, or the fish model loaded,
 * leaping along a curve and giving way to the card. Closing is a chain: first the reward window,
 * then the level-up window, then this one, and each link uses up its data so that it isn't shown
 * twice. The routines look up the model and the camera again after each wait, since either may be
 * gone by then.
 */
#include "UIFishingResultWindow.h"

#include <algorithm>

#include "UIFishAchievementNotification.h"
#include "UIFishingLevelUpWindow.h"
#include "characters/actions/MotionController.h"
#include "core/constants/EffectID.h"
#include "core/constants/SEID.h"
#include "devtools/DebugManager.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "field/scene/FieldFishing.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/FishAchievementData.h"
#include "masterdata/FishData.h"
#include "masterdata/FishExpData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Fishing.h"
#include "masterdata/lookups/Maps.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFishingResultWindow);

using namespace Norwend::Zoz;
using Norwend::EffectID;

// ---- Its life

void UIFishingResultWindow::OnShown() {
    fishAchievementNotification->Reset();
    // Each showing adds the rows again, so the old ones go first. For anyone but a developer the
    // list stays empty.
    debugAchievementSelection->Clear();
    if (DebugManager::IsDeveloper())
        for (const auto& achievement : AllRows(Tables().PartialData->FishAchievementTable))
            debugAchievementSelection->AddItem(achievement->name.Str(), achievement);
    debugAchievementSelection->Select(0, false);
}
void UIFishingResultWindow::OnHidden() {
    // The scene stops before the avatar is unloaded, because its routines move that model from
    // frame to frame.
    scene_.Stop();
    if (avatarLoader)
        avatarLoader->UnloadAvatar();
}

void UIFishingResultWindow::Setup(std::uint32_t result, const Fish& newFish, const Fish& oldFish,
                                  const Rewards& rewards, const std::vector<std::uint32_t>& achievementcodes,
                                  std::uint64_t before_exp, std::uint64_t after_exp) {
    // OnClickClose reads these two objects to learn whether there is anything to close, so hiding
    // them also holds the back key until the card or the failure button is up.
    mainContainer->SetActive(false);
    centerCloseButton->SetActive(false);
    fadeSprite->GetObject().SetActive(false);
    // A scene still running would read the members that are replaced below.
    scene_.Stop();
    // Any result but 0 means failure, and so does a fish code without a row. PlayResult and the
    // card use newFishData unchecked, so they are only started when it is set.
    newFishData = result ? nullptr : FishingTableHelper::GetFishData(newFish.fish_code);
    if (!newFishData) {
        // With no rewards and equal experience, a close passes straight through ShowLevelUp and
        // ends there.
        rewardsArray.clear();
        beforeExp = afterExp = 0;
        scene_ = Start(PlayFailedResult());
        return;
    }
    this->newFish = newFish;
    this->oldFish = oldFish;
    rewardsArray = rewards;
    achievementArrary = achievementcodes;
    beforeExp = before_exp;
    afterExp = after_exp;
    // May be null; PlayResult then builds no model.
    fishNpcData = FieldNpcTableHelper::GetFieldNpcData(newFishData->fishNpcCode);
    // Started last, because the routine reads everything stored above.
    scene_ = Start(PlayResult());
}

// ---- It got away

Routine UIFishingResultWindow::PlayFailedResult() {
    PlaySE(Sound::SEID::PhaseFailed);
    co_await Seconds(fialedSeWaitSecond);
    resultEffect->Play(EffectID::ItemSynthesisFailedEffect);
    // The button appears once the effect has started; nobody has to wait for its end.
    centerCloseButton->SetActive(true);
}

// ---- It leaps out of the water

SceneObject* UIFishingResultWindow::Model() const {
    // Null while no avatar is built. Callers ask again after each wait and don't keep the pointer.
    const auto& built = avatarLoader->BuildedAvatarModel;
    return built ? built->Model.Get() : nullptr;
}
// Also null when the model's controller is of another type; PlayMotion then does nothing.
MotionController* UIFishingResultWindow::Motions() const {
    return Model() ? dynamic_cast<MotionController*>(avatarLoader->BuildedAvatarModel->MotionController.Get())
                   : nullptr;
}

// The card comes in any case, so that nobody stays here for a fish that has no body.
Routine UIFishingResultWindow::PlayResult() {
    constexpr float kPatience = 5;  // seconds, for the model
    if (fishNpcData) {
        // Reset before the build is asked for. Done later, it could wipe out an early report and
        // cost the whole wait.
        isLoaded_ = false;
        avatarLoader->OnAvatarLoaded = {this, [this] { isLoaded_ = true; }};
        avatarLoader->BuildNpcCharacter(
            {.Index = 1, .CharacterCode = fishNpcData->code, .PersonData = fishNpcData->personData});
        // Ends with the report or after kPatience seconds, whichever comes first. That is why the
        // next step asks for Model() and not for isLoaded_.
        co_await Until([&] { return isLoaded_; }, kPatience);
    }
    if (Model())
        co_await PullUp();
    else
        SetupUI();
}

void UIFishingResultWindow::FrameFish() {
    constexpr float kUpright = 0.58f;  // it leaps across the screen, which is narrow there
    avatarLoader->View->UsePostEffect(false);
    avatarLoader->ActiveInput(false);
    // The leap uses one rect however the screen is held; SetupUI puts in the two separate ones for
    // the card.
    avatarLoader->uprightViewportRect = defaultCharacterViewportRect.Get();
    avatarLoader->UpdateViewportRect(defaultCharacterViewportRect);
    // A resultModelScale of 2 gives 1.16 on an upright screen and 2 otherwise. PullUp sets the
    // plain scale again for the card.
    Model()->SetLocalScale(Vector3::One() * newFishData->resultModelScale * (Display::IsUpright() ? kUpright : 1));
    FrameCharacter(*avatarLoader, OrEmpty(fishNpcData->personData), newFishData->radiusPhysique, nullptr);
}

Routine UIFishingResultWindow::PullUp() {
    FrameFish();
    co_await PlayMotion(newFishData->resultMotionId);
    co_await Leap();
    pullUpEffect->Play(EffectID::FishingPullUp);
    co_await PulseCamera();
    co_await Seconds(standByTime);
    tweenAlpha->Play(true);
    tweenAlpha->ResetToBeginning();
    fadeSprite->GetObject().SetActive(true);
    co_await Seconds(tweenAlpha->duration);
    SetupUI();
    if (Model()) {
        // Takes back what Leap and FrameFish left on the model: the end of the curve, its angles
        // and the upright scale.
        Model()->SetLocalPosition({});
        Model()->SetLocalScale(Vector3::One() * newFishData->resultModelScale);
        Model()->SetRotation(Quaternion::Euler(0, newFishData->resultModelAngle, 0));
    }
    co_await PlayMotion(newFishData->resultIdleMotionId);
    co_await Seconds(loadUITime);
    tweenAlpha->PlayReverse();
    co_await Seconds(tweenAlpha->duration);
    avatarLoader->ActiveInput(true);
    fadeSprite->GetObject().SetActive(false);
}

Routine UIFishingResultWindow::PlayMotion(std::uint32_t motionId) {
    const auto motion = static_cast<MOTION_ID>(motionId);
    const MotionIds motions{motion};
    if (Motions())
        co_await Motions()->LoadMotions(motions);
    // Asked again, since the model may have gone while its motions were loading.
    if (Motions())
        Motions()->RequestMotion(motion);
}

Vector3 UIFishingResultWindow::SampleCurve(Vector3 start, Vector3 end, Vector3 control, float t) {
    return Lerp(Lerp(start, control, Maths::Clamp01(t)), Lerp(control, end, Maths::Clamp01(t)), Maths::Clamp01(t));
}

// Fastest in the middle of its way.
Routine UIFishingResultWindow::Leap() {
    for (float t = 0; t < 1 && Model();) {
        // The factor is 1 at both ends and 1.5 at t = 0.5, so with a base speed of 1 the leap
        // takes about 0.76 seconds. The cap at 1 makes the last step land exactly on the end point
        // and ends the loop.
        t = std::min(t + (1 + 2 * t * (1 - t)) * Time::Delta() * pullUpCurveBaseSpeed, 1.0f);
        Model()->SetLocalPosition(SampleCurve(pullUpCurveStartPos, pullUpCurveEndPos, pullUpCurveControlPos, t));
        // The same t drives place and angles, so both arrive together.
        Model()->SetLocalAngles(SampleCurve(pullUpRotCurveStart, pullUpRotCurveEnd, pullUpRotCurveControl, t));
        co_await NextFrame();
    }
}

Routine UIFishingResultWindow::PulseCamera() {
    const auto camera = [this] { return avatarLoader->View ? avatarLoader->View->GetCamera() : nullptr; };
    if (!camera())
        co_return;
    const float angle = camera()->fieldOfView;
    // Half a sine wave narrows the view and widens it again. With the default settings an angle of
    // 60 falls to 55 after about 1.6 seconds and is back after about 3.1.
    for (float x = 0; x < Maths::kPi && camera(); x += Time::Delta() * sinCurveIncreaseTime) {
        camera()->fieldOfView = angle - std::sin(x) * sinCurveSize;
        co_await NextFrame();
    }
    if (!camera())
        co_return;
    // The last step seldom falls exactly on the end of the wave, so the first angle is put back by
    // hand.
    camera()->fieldOfView = angle;
    camera()->GetObject().SetLocalAngles({});
}

// ---- The card

void UIFishingResultWindow::SetupUI() {
    // Runs with or without a model and so doesn't touch it. From here on OnClickClose is allowed
    // to close.
    mainContainer->SetActive(true);
    avatarLoader->uprightViewportRect = uprightViewportRect.Get();
    avatarLoader->UpdateViewportRect(viewCharacterViewportRect);
    expRootObj->SetActive(beforeExp != afterExp);
    // Going from 120 to 150 shows 30. Both values are unsigned, so this counts on afterExp being
    // no smaller.
    expLabel->text = FormatText(TextOf("DIC_CMN_FORMAT_ADDITION"), afterExp - beforeExp);
    fishIcon->Set(fishNpcData ? OrEmpty(fishNpcData->personData).icon : nullptr);
    fishNameLabel->text = newFishData->name.Str();
    weightLabel->text = FormatText(TextOf("DIC_FISHING_FORMAT_WEIGHT_KG"), newFish.fish_weight);
    // A grade of 3 lights the objects 0, 1 and 2 and turns the others off.
    for (std::size_t i = 0; i < rarityObjArray.size(); ++i)
        rarityObjArray[i].SetActive(newFishData->grade > i);
    ShowLength();
    resultEffect->Play(EffectID::ItemSynthesisSuccessEffect);
    ShowAchievements();
    if (const auto fishing = FieldFishing::GetInstance())
        fishing->UpdateFishExp();
}

void UIFishingResultWindow::ShowLength() {
    const auto length = [](const Fish& fish) {
        return FormatText(TextOf("DIC_FISHING_FORMAT_LENGTH_CM"), fish.fish_size);
    };
    // An old fish_code of 0 means there was no earlier catch: that earns the "new" badge, not a
    // record. A record must be strictly larger, so 30 after 30 is none.
    const bool isFirst = oldFish.fish_code == 0, isRecord = !isFirst && oldFish.fish_size < newFish.fish_size;
    newBadge->SetText(isFirst ? TextOf("DIC_CMN_NEW") : "");
    newRecordContainer->SetActive(isRecord);
    normalLengthLabel->text = isRecord ? "" : length(newFish);
    beforeLenghtLabel->text = length(oldFish);
    newLengthLabel->text = length(newFish);
    descriptionLabel->text = TextOf(isRecord ? "DIC_FISHING_RESULT_NEW_RECORD" : "DIC_FISHING_RESULT_SUCESS");
}

void UIFishingResultWindow::ShowAchievements() {
    newAchivmentObj->SetActive(!achievementArrary.empty());
    // Depends on the size of this fish alone, so it can show without any new achievement.
    lastAchievementUnLockedObjRoot->SetActive(
        FishingTableHelper::IsLastCrownAchievementCleared(newFishData->baseCode, newFish.fish_size));
    if (achievementArrary.empty())
        return;
    // The highest code counts as the newest: of 101, 103 and 102 it plays 103. The list must not
    // be empty here, hence the return above.
    const std::uint32_t newest = *std::max_element(achievementArrary.begin(), achievementArrary.end());
    fishAchievementNotification->Play(1, Tables().PartialData->FishAchievementTable.Find(newest));
}

void UIFishingResultWindow::DebugOnClickPlayAchievement() {
    using Achievement = Ptr<const NorwendData::FishAchievementData>;
    // The pointer form gives null when the entry holds no achievement, and then nothing plays.
    if (const auto* chosen = std::any_cast<Achievement>(&debugAchievementSelection->Data()))
        fishAchievementNotification->Play(1, *chosen);
}

// ---- Its rewards, and perhaps a new level

void UIFishingResultWindow::OnClickClose() {
    if (!mainContainer->IsActive() && !centerCloseButton->IsActive())
        return;  // the back key, before there is anything to close
    if (rewardsArray.empty())
        return ShowLevelUp();
    const auto show = [this](UISimpleGetItemWindow& window) {
        UISimpleGetItemWindow::Counts counts;
        // The exchange empties rewardsArray while reading it, so a second run finds nothing.
        // Stacks of one item are added up: 2 and 3 of the same code show as 5.
        for (const auto& reward : std::exchange(rewardsArray, {}))
            counts[reward.itemcode] += reward.count;
        if (counts.empty())
            return;  // a second touch
        PlaySE(Sound::SEID::GetRewardSingle);
        window.Play(counts, TextOf("DIC_FISHING_RESULT_FISH_BONUS_FIX"),
                    TextOf("DIC_FISHING_RESULT_FISH_BONUS_DESCRIPTION"), "");
        window.ActionOnClose = {this, [this](WindowBase& closed) {
                                    closed.ActionOnClose = {};
                                    ShowLevelUp();
                                }};
    };
    WindowManager::PerformedToCreateAndWindow<UISimpleGetItemWindow>({this, show});
}

// Once; whatever else there was to tell has been closed.
void UIFishingResultWindow::ShowLevelUp() {
    // The exchange makes both values equal once the old one is read, so a later call sees no rise
    // and closes. For 90 and 120 the first call compares those two rows, the next one 120 with
    // itself.
    const auto before = FishingTableHelper::GetFishExpData(std::exchange(beforeExp, afterExp)),
               after = FishingTableHelper::GetFishExpData(afterExp);
    // Without a row for the new experience there is no level to show. Without one for the old, an
    // empty row's level is compared.
    if (!after || OrEmpty(before).level >= after->level)
        return Close();
    // The two rows are captured by value, so the callback doesn't depend on this call's locals.
    const auto show = [=, this](UIFishingLevelUpWindow& window) {
        window.Setup(before, after);
        window.ActionOnClose = {this, [this](WindowBase& closed) {
                                    closed.ActionOnClose = {};
                                    Close();
                                }};
    };
    WindowManager::CreateAndOpen<UIFishingLevelUpWindow>({this, show});
}
