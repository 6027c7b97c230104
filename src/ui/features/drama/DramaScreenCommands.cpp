#include "app/NorwendSceneManager.h"
#include "core/WindowIndex.h"
#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/PostEffectCamera.h"
#include "direction/events/SceneSurroundings.h"
#include "engine/Animation.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/DramaHeadlineData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Stories.h"
#include "sound/SoundManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/drama/UIDramaDescription.h"
#include "ui/features/drama/UIDramaTalkBalloon.h"
#include "ui/features/story/UIMoviePlayer.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

// What is only there to be seen or heard does nothing while the player skips.

using namespace Norwend::Zoz;

namespace {

// A place past the end gives an empty string, so callers needn't check the size. kNone is static
// because a reference to it leaves the function.
const std::string& At(const DramaCommands::Arguments& arguments, std::size_t place) {
    static const std::string kNone;
    return place < arguments.size() ? arguments[place] : kNone;
}

// The usual value stands in for a missing argument and for an unreadable one alike.
float Number(const DramaCommands::Arguments& arguments, std::size_t place, float usual) {
    return ParseNumber<float>(At(arguments, place)).value_or(usual);
}

}  // namespace

// ---- Over the whole screen

Routine DramaCommands::Fade(Arguments arguments) {
    // Only the beginning of the word counts; with any other word the routine ends at once.
    if (At(arguments, 0).starts_with("in"))
        co_await FadeManager::FadeInAndWait();
    else if (At(arguments, 0).starts_with("out"))
        co_await FadeManager::FadeOutAndWait();
}

Routine DramaCommands::Effect(Arguments arguments) {
    const auto id = ParseNumber<std::int32_t>(At(arguments, 0));
    if (const auto root = EffectRootController::FindEffectRoot(); root && id)
        co_await root->CreateAndPlayEndEffect(*id);
}

// Takes a bare id, "auto" with an id, or "full_screen" with a flag and an id. The bare id starts
// the effect and lets the drama go on; the other two need a wait, which this method can't do
// itself, hence deferred_.
void DramaCommands::UiEffect(const Arguments& arguments) {
    if (drama_.isSkipping_)
        return;
    const auto id = ParseNumber<std::int32_t>(At(arguments, 0));
    const auto root = EffectRootController::FindEffectRoot();
    if (At(arguments, 0) == "auto")
        deferred_ = {&DramaCommands::UiEffectToItsEnd, arguments};
    else if (At(arguments, 0) == "full_screen")
        deferred_ = {&DramaCommands::FullScreenEffect, arguments};
    else if (root && id)
        root->CreateOneShotUIEffect(*id, false, 0, 0, 1, {});
}

Routine DramaCommands::UiEffectToItsEnd(Arguments arguments) {
    // Place 0 holds "auto", so the id is in place 1.
    const auto id = ParseNumber<std::int32_t>(At(arguments, 1));
    const auto root = EffectRootController::FindEffectRoot();
    if (!root || !id)
        co_return;
    // Tells an effect that hasn't been made yet from one that came back null. Without it the null
    // at the start would end the wait before the effect exists.
    bool isAnswered = false;
    Ref<EffectController> effect;
    // The callback writes to this routine's locals by reference, so it mustn't run once they are
    // gone; waiter is passed along with it and lives just as long as they do.
    const Waiter waiter;
    root->CreateOneShotUIEffect(*id, false, 0, 0, 1, {&waiter, [&](Ref<EffectController> made) {
                                                          effect = made;
                                                          isAnswered = true;
                                                      }});
    co_await Until([&] { return isAnswered && (!effect || effect->IsDormancy()); });
}

Routine DramaCommands::FullScreenEffect(Arguments arguments) {
    // For {"full_screen", "1", "40"} this plays effect 40 with the flag set; anything but "1" in
    // the middle leaves the flag unset.
    const auto id = ParseNumber<std::int32_t>(At(arguments, 2));
    if (!id)
        co_return;
    // A local of the routine, so it lasts until the effect has been played to its end.
    ScreenHold hold;
    hold.Want({WindowIndex::Drama});
    co_await UIOneShotFullScreenEffectWindow::PlayAndWait(*id, At(arguments, 1) == "1");
}

// ---- Layers with clips

void DramaCommands::Reset(Ref<Animation> player, const char* reset, bool evenIdle) {
    // Unless evenIdle is set, a layer that isn't playing is left alone, so its reset clip isn't
    // started for nothing.
    if (player && (evenIdle || player->IsPlaying()))
        player->Play(reset);
}

static constexpr const char *kEnvironmentReset = "DramaEnvReset", *kFlashReset = "DramaFlashReset";

void DramaCommands::ResetClips(bool evenIdle) {
    Reset(drama_.environmentAnimation, kEnvironmentReset, evenIdle);
    Reset(drama_.flashAnimation, kFlashReset, evenIdle);
    Reset(drama_.flashBackAnimation, kFlashReset, evenIdle);
}

// This and the two flash commands differ only in layer and reset clip. The arguments are moved
// into Play, whose routine needs them after this call has returned.
Routine DramaCommands::EnvironmentClip(Arguments arguments) {
    return Play(drama_.environmentAnimation, kEnvironmentReset, std::move(arguments));
}
Routine DramaCommands::FlashClip(Arguments arguments) {
    return Play(drama_.flashAnimation, kFlashReset, std::move(arguments));
}
Routine DramaCommands::BackFlashClip(Arguments arguments) {
    return Play(drama_.flashBackAnimation, kFlashReset, std::move(arguments));
}

// "play" doesn't wait for the clip: a drama that needs its end sends "wait" afterwards. "stop"
// goes over to the reset clip, but only if something is playing.
Routine DramaCommands::Play(Ref<Animation> player, const char* reset, Arguments arguments) {
    const std::string what = At(arguments, 0);
    if (!player || drama_.isSkipping_)
        co_return;
    if (what == "play")
        player->Play(At(arguments, 1));
    else if (what == "wait")
        co_await Until([&] { return !player || !player->IsPlaying(); });
    else if (what == "stop")
        Reset(player, reset, false);
}

void DramaCommands::OldTale(const Arguments& arguments) {
    // Both words are tested, so that an unknown one changes nothing instead of counting as
    // "close".
    if (At(arguments, 0) == "open" || At(arguments, 0) == "close")
        drama_.oldTaleObject->SetActive(At(arguments, 0) == "open");
}

void DramaCommands::Headline(const Arguments& arguments) {
    // Comes before the test for skipping and needs no code, so a headline opened earlier is also
    // taken away while the player skips.
    if (At(arguments, 0) == "close")
        drama_.headlineObject->SetActive(false);
    const auto code = ParseNumber<std::uint32_t>(At(arguments, 1));
    if (At(arguments, 0) != "open" || drama_.isSkipping_ || !code)
        return;
    const auto row = DramaHeadlineTableHelper::GetHeadlineData(*code);
    if (!row)
        return;
    // The label is filled in before it is shown, so the former headline's text doesn't appear. A
    // row without a pivot leaves the label's as it is.
    drama_.headlineLabel->text = std::string(row->text);
    drama_.headlineLabel->fontSize = static_cast<int>(row->fontSize);
    if (const auto pivot = DramaHeadlineTableHelper::GetPivotPosition(row))
        drama_.headlineLabel->pivot = *pivot;
    drama_.headlineObject->SetActive(true);
}

void DramaCommands::SetPostEffect(const Arguments& arguments) {
    if (const auto code = ParseNumber<std::uint32_t>(At(arguments, 0)))
        CameraUtil::SetPostEffect(*code, PostEffectSceneType::Drama, false);
}

// A picture with its text has a layout of its own.
void DramaCommands::CloseDescription() {
    // Raising the count makes any description still loading out of date, so it won't appear after
    // being closed.
    ++descriptions_;
    if (const auto shown = std::exchange(description_, nullptr))
        shown->GetObject().Destroy();
}
// False while a description is still loading, as description_ is null until its prefab has
// arrived.
bool DramaCommands::IsDescribing() const {
    return description_ && description_->IsOpen();
}
// Ends as soon as the load is asked for, not when the description is on screen. Both "open" and
// "close" first remove the current one, so there is at most one at a time.
Routine DramaCommands::Description(Arguments arguments) {
    const auto id = ParseNumber<std::int32_t>(At(arguments, 1));
    const bool opens = At(arguments, 0) == "open";
    if (opens || At(arguments, 0) == "close")
        CloseDescription();
    if (!opens || !id || *id < 0 || !ResourceStore::Instance())
        co_return;
    // Keeps the count as it was at the request. If 3 is opened at count 1 and 4 at count 2 before
    // 3 has loaded, the prefab for 3 finds 2 instead of 1 and is dropped.
    const auto show = [this, number = descriptions_](Shared<Prefab> prefab) {
        if (number != descriptions_)
            return;
        description_ = prefab ? prefab->Make(drama_.GetObject()).Find<UIDramaDescription>() : nullptr;
        if (description_)
            description_->Open();
    };
    ResourceStore::Instance()->LoadResourceAsync<Prefab>(ResourcesPath::GetTemplateDescriptionPath(*id),
                                                         {&drama_, show});
}

// ---- Sounds

void DramaCommands::PlaySe(const Arguments& arguments) {
    const auto id = ParseNumber<std::int32_t>(At(arguments, 0));
    if (id && !drama_.isSkipping_)
        SoundManager::OneShotSE(*id, {}, "Drama", Number(arguments, 1, 1), Number(arguments, 2, 1));
}

void DramaCommands::PlayBgm(const Arguments& arguments) {
    const auto id = ParseNumber<std::int32_t>(At(arguments, 0));
    // The script's order isn't that of the call: {"8", "2", "0.5", "3"} becomes (8, 2, 0, 3, 0,
    // 0.5).
    if (id && !drama_.isSkipping_)
        SoundManager::PlayCrossFadeBGM(*id, Number(arguments, 1, 1), 0, Number(arguments, 3, 1), 0,
                                       Number(arguments, 2, 1));
}

void DramaCommands::EndBgm(const Arguments& arguments) {
    if (drama_.isSkipping_)
        return;
    // Without a number, or with 0, this calls StopBGM(false, 0); "1.5" gives StopBGM(true, 1.5).
    const float seconds = Number(arguments, 0, 0);
    SoundManager::StopBGM(seconds > 0, seconds);
}

void DramaCommands::PlayCurrentBgm(const Arguments& arguments) {
    // A missing argument counts as 1 but an unreadable one as 0: {"2", "x"} gives 2, 0, 1, 1.
    const auto seconds = [&](std::size_t place) { return Number(arguments, place, place < arguments.size() ? 0 : 1); };
    if (const auto weather = WeatherManager::GetInstance())
        weather->ForceUpdateBgm(seconds(0), seconds(1), seconds(2), seconds(3));
}

// ---- Films and loading screens

Routine DramaCommands::PlayMovie(Arguments arguments) {
    // Skipping ends before the film, so the commands after it can be seen and heard again.
    drama_.isSkipping_ = false;
    co_await UIMoviePlayer::PlayAlone(At(arguments, 0));
}

Routine DramaCommands::LoadStart(Arguments) {
    if (const auto scenes = NorwendSceneManager::GetInstance())
        co_await scenes->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Field, true);
}

Routine DramaCommands::LoadEnd(Arguments) {
    return SceneSurroundings::ClearScreen();
}

// ---- Time

Routine DramaCommands::WaitSeconds(Arguments arguments) {
    // The end is fixed once, so the wait doesn't depend on how often it is checked: 1.5 asked for
    // at 10 ends at 11.5. Skipping cuts it short, and without a number it is over at once.
    const double end = Time::Now() + Number(arguments, 0, 0);
    co_await Until([&] { return drama_.isSkipping_ || Time::Now() >= end; });
}

Routine DramaCommands::ResetBalloon(Arguments arguments) {
    constexpr float kClosing = 0.3f;
    // Closing isn't itself waited for; the pause after it, 0.3 seconds unless the script gives
    // another, keeps the next command back meanwhile.
    drama_.talkBalloon->Close();
    co_await Seconds(Number(arguments, 0, kClosing));
}
