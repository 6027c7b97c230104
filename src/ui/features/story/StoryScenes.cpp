#include "StoryScenes.h"

#include "direction/cutscenes/CutscenePlayer.h"
#include "engine/FlagHold.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/NorwendFacilityTalkData.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/story/StoryMode.h"
#include "sound/SoundManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

std::uint64_t StoryScenes::SceneOf(const Talk& talk) {
    using Token = FieldStories::EventSceneToken;
    if (talk.dramaCode || talk.eventSceneCode || !talk.cutsceneCode)
        return talk.dramaCode ? 0 : talk.eventSceneCode;
    const int species = CutscenePlayer::ConvCutsceneCodeToSpecies(talk.cutsceneCode);
    if (species && !Norwend::Models::ItemInventoryModel::Get().GetAvatar(species))
        return 0;
    return FieldStories::EventSceneTokenToCode(species ? Token::Cutscene : Token::Chapter) +
           static_cast<std::uint64_t>(talk.cutsceneCode);
}

Routine StoryScenes::Play(std::uint64_t sceneCode, FieldStories::Options options) {
    const auto scene = FieldScene::GetInstance();
    if (!scene)
        co_return;
    bool isOver = false;
    const Waiter waiter;
    scene->Stories->PlayEventScene(sceneCode, {&waiter, [&] { isOver = true; }}, options);
    co_await Until([&] { return isOver; });
}

bool StoryScenes::CanReplay() {
    if (Norwend::Models::EnigmaModel::Get().IsNowEnigmaMode()) {
        CommonDialogManager::Open_Ok(TextOf("DIC_CAN_NOT_EXECUTE_STORY_LOG_IN_ENIGMA"));
        return false;
    }
    return !UINorwendAlertDuvar::TellIfBattleWaits();
}
Routine StoryScenes::Replay(std::uint64_t sceneCode) {
    struct Music {  // of the place, whatever the scene has played
        const int before = SoundManager::isValid() ? SoundManager::GetInstance()->PlayBGMID : 0;
        ~Music() {
            if (before)
                SoundManager::PlayBGM(before);  // also where the scene has ended in silence
        }
    } const music;
    struct Sharp {  // behind the menus that have led here; whoever talks in the scene is in front of a blurred one
        Sharp() { WindowManager::IgnoreEffectBlurUser(); }
        ~Sharp() { WindowManager::ClearIgnoreEffectBlurUserList(); }
    } const sharp;
    const FieldStories::Options again{.isFinishWithLoadScreen = false, .isMemory = true};
    co_await Play(sceneCode, again);
}
Routine StoryScenes::Replay(Ptr<const Talk> talk) {
    if (const auto scene = SceneOf(*talk)) {
        co_await Replay(scene);
    } else if (talk->dramaCode) {
        const FlagHold memory(StoryMode::IsDramaMemories);
        const std::uint32_t request = UIDrama::Play(talk->dramaCode, talk->dramaIndex);
        co_await Until([=] { return !UIDrama::IsPlaying(request); });
    }
}
