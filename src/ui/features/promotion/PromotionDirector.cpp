/*
 * Plays promotions one at a time in a coroutine: PlayList waits for PlayOne, which picks a process
 * by category, then marks the entry as seen and goes on to the next. The processes read their
 * settings by place from the parameters of the data and return early when what they need is
 * missing, which counts as played. Windows and muted sound belong to local objects whose
 * destructors undo them, so they are undone however the coroutine's frame ends.
 */
#include "PromotionDirector.h"

#include "app/NorwendSceneManager.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/PROMOTION_CATEGORY.h"
#include "masterdata/PromotionData.h"
#include "masterdata/StringParseHelper.h"
#include "models/login/UserFlagModel.h"
#include "sound/SoundManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/promotion/PromotionWindow.h"
#include "ui/features/story/UIMoviePlayer.h"
#include "ui/windows/WindowManager.h"

COMPONENT(Norwend::Zoz::PromotionDirector);

namespace Norwend::Zoz {

using NorwendData::PROMOTION_CATEGORY;

// A list that is too short gives an empty result, just as a failed parse can, so callers need one
// test for both. With two parameters, place 2 is empty and the list is not read.
template <class T>
static std::optional<T> Parameter(const NorwendData::PromotionData& data, std::size_t place) {
    return place < data.parameters.size() ? ParseNumber<T>(std::string_view(data.parameters[place])) : std::nullopt;
}

void PromotionDirector::Play(std::vector<Data> promotions, const Callback<>& onComplete) {
    routine.Stop();
    routine = Start(PlayList(std::move(promotions), onComplete));
}

// Both parameters are taken by value because the coroutine goes on after Play has returned. The
// reference in the loop points into this copy of the list.
Routine PromotionDirector::PlayList(std::vector<Data> promotions, Callback<> onComplete) {
    for (const Data& data : promotions) {
        co_await PlayOne(data);
        // Reached only when the entry has finished, so a list stopped midway leaves the current
        // one unmarked. An entry of another category, or without usable parameters, is marked as
        // well.
        UpdateViewedFlag(*data);
    }
    onComplete();
}

Routine PromotionDirector::PlayOne(Data data) {
    switch (data->category) {
        case PROMOTION_CATEGORY::EVENT_SCENE:
            co_await PlayEventSceneProcess(data);
            break;
        case PROMOTION_CATEGORY::DRAMA:
            co_await PlayDramaProcess(data);
            break;
        case PROMOTION_CATEGORY::MOVIE:
            co_await PlayMovieProcess(data);
            break;
        case PROMOTION_CATEGORY::IMAGE:
            co_await PlayImageProcess(data);
            break;
        default:
            break;
    }
}

void PromotionDirector::UpdateViewedFlag(const NorwendData::PromotionData& data) {
    // Index 0 together with bit 0 stands for "no flag"; index 0 with bit 3 is still written.
    if (data.flagIndex || data.flagBitPosition)
        Models::UserFlagModel::UpdateBit(Models::UserFlagKey::CategoryClientSetting, data.flagIndex,
                                         data.flagBitPosition, true);
}

// The loading screen makes room for it, as for an acted scene: the place behind it is there already.
Routine PromotionDirector::PlayDramaProcess(Data data) {
    const auto code = Parameter<std::int32_t>(*data, 0), index = Parameter<std::int32_t>(*data, 1);
    if (!code || !index)
        co_return;
    const auto scenes = NorwendSceneManager::GetInstance();
    // Remembered before the fade, so that the loading screen is brought back only if it was up at
    // the start.
    const bool isLoading = scenes && scenes->IsLoading();
    if (isLoading)
        co_await scenes->FadeAndStopLoading();
    const auto drama = UIDrama::Play(*code, *index);
    co_await Until([&] { return !UIDrama::IsPlaying(drama); });
    if (isLoading)
        co_await scenes->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Field, false);
}

Routine PromotionDirector::PlayEventSceneProcess(Data data) {
    const auto code = Parameter<std::uint64_t>(*data, 0);
    if (!code || !FieldScene::isValid())
        co_return;
    bool isOver = false;
    const Waiter waiter;
    // The lambda writes to isOver in this coroutine's frame, so its owner, waiter, lives in the
    // same frame.
    const Callback<> onEnd(&waiter, [&] { isOver = true; });
    FieldScene::GetInstance()->PlayEventScene(*code, onEnd, true, true, true);
    // The wait also ends when the field scene is gone, as the end might then never be reported.
    co_await Until([&] { return isOver || !FieldScene::isValid(); });
}

// Its window ends with whoever shows it.
struct ShownWindow {
    explicit ShownWindow(WindowIndex index) : index(index) {}
    ~ShownWindow() { WindowManager::Delete(index); }
    const WindowIndex index;
};

// A picture stays until it is touched, or for its time.
Routine PromotionDirector::PlayImageProcess(Data data) {
    const auto endType =
        static_cast<EndType>(Parameter<std::int32_t>(*data, 4).value_or(static_cast<std::int32_t>(EndType::WaitToTap)));
    // Checked before the window is opened: its Setup returns on the same missing numbers before it
    // sets what a touch does, which would leave a window that no touch closes.
    const bool hasPicture = Parameter<std::uint32_t>(*data, 0) && Parameter<std::uint32_t>(*data, 1);
    if (!hasPicture || (endType != EndType::WaitToSecond && endType != EndType::WaitToTap))
        co_return;
    const ShownWindow window(WindowIndex::PromotionWindow);
    PromotionWindow::Show(data);
    const float seconds = Parameter<float>(*data, 5).value_or(0);
    float shown = 0;
    while (WindowManager::IsActiveWindow(window.index)) {
        const bool isOpen = static_cast<bool>(WindowManager::GetWindow(window.index));
        // Time counts only in frames where the window can be got, so waiting for it costs the
        // picture nothing. With 3 seconds and frames of 0.5, the sixth such frame closes it;
        // without a time, the first one does.
        if (isOpen && endType == EndType::WaitToSecond && (shown += Time::Delta()) >= seconds)
            WindowManager::Close(window.index);
        co_await NextFrame();
    }
}

Routine PromotionDirector::PlayMovieProcess(Data data) {
    if (data->parameters.empty())
        co_return;
    struct Silence {
        Silence() { SoundManager::Mute(); }
        ~Silence() { SoundManager::Unmute(); }
    } const silence;
    // Declared after the silence, so it is destroyed before it: the player is deleted first, and
    // only then does the sound return.
    const ShownWindow window(WindowIndex::FullscreenMoviePlayer);
    const Callback<> onEnd(+[] { WindowManager::Close(WindowIndex::FullscreenMoviePlayer); });
    UIMoviePlayer::Show(std::string(data->parameters[0]), onEnd, false);
    co_await WindowManager::UntilClosed(window.index);
}

}  // namespace Norwend::Zoz
