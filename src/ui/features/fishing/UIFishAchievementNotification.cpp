#include "UIFishAchievementNotification.h"

#include "app/NorwendSceneManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "masterdata/FishAchievementData.h"
#include "masterdata/TextOf.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIFishAchievementNotification);

using namespace Norwend::Zoz;

void UIFishAchievementNotification::Play(float delay, Ptr<const NorwendData::FishAchievementData> data) {
    Reset();
    if (!data)
        return;
    label->text = FormatText(TextOf("DIC_ACHIVEMENT_UNLOCK_FORMAT"), data->name);
    icon->Set(data->icon);
    GetObject().SetActive(true);
    Start(PlayAchievement(delay));
}

// Its routine ends with the object's activity.
void UIFishAchievementNotification::Reset() {
    GetObject().SetActive(false);
    tweenAlpha->PlayForward();
    tweenAlpha->ResetToBeginning();
    tweenPosition->PlayForward();
    tweenPosition->ResetToBeginning();
    tweenAlpha->SetEnabled(false);
    tweenPosition->SetEnabled(false);
    icon->Clear();
}

Routine UIFishAchievementNotification::PlayAchievement(float delay) {
    co_await Seconds(delay);
    if (!NorwendSceneManager::isValid() || !NorwendSceneManager::GetInstance()->IsLoading())
        SoundManager::OneShotSE(Sound::SEID::LibraryUpdate);
    tweenPosition->PlayForward();
    tweenAlpha->PlayForward();
    co_await Seconds(duration - tweenAlpha->duration);
    tweenAlpha->PlayReverse();
    co_await Seconds(tweenAlpha->duration);
    Reset();
}
