/*
 * Keeps notices in a queue and plays them through a banner one at a time. Add puts a notice at the
 * end and opens the window if need be; being shown starts the endless routine ShowNotifications,
 * which hands the front notice to ShowNotification and waits for it. The notice stays at the front
 * while it is told, which is why IsTelling can go by the queue alone once the window is open.
 * Notices of a place that the player has left are dropped, and a scene that is loading holds the
 * queue up.
 */
#include "UIInstanceDungeonNotificationWindow.h"

#include "app/NorwendSceneManager.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "field/scene/FieldScene.h"
#include "masterdata/TextOf.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/war/WarModel.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

COMPONENT(UIInstanceDungeonNotificationWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::EffectID;

void UIInstanceDungeonNotificationWindow::Add(const NotifyInfo& info) {
    using Me = UIInstanceDungeonNotificationWindow;
    // The notice is captured by value, so the callback doesn't depend on the caller's object.
    WindowManager::PerformedToWindow<Me>(WindowIndex::InstanceDungeonNotificationWindow, [info](Me& window) {
        // The notice is queued before the window opens, so it is already there when the routine
        // starts.
        window.infoQueue.push_back(info);
        if (!window.IsOpen())
            window.Open();
    });
}
NorwendData::IconData UIInstanceDungeonNotificationWindow::ToIcon(const PlayerIcon& icon) {
    NorwendData::IconData data;
    // An icon with nothing but default values gives a default IconData, the same as a notice
    // without an icon has.
    if (icon == PlayerIcon())
        return data;
    data.type = icon.type;
    data.code = icon.code;
    data.frame = icon.frame;
    data.decoration = icon.decoration;
    return data;
}

// Nobody wants to hear of a place that he has left.
bool UIInstanceDungeonNotificationWindow::IsStillOf(ContentsType type) {
    const auto scene = FieldScene::GetInstance();
    // None and Enigma belong to no place and are always told. A normal battle needs a field scene,
    // so without one its notices are dropped.
    return type == ContentsType::InstanceDungeon ? InstanceDungeonModel::Get().IsNowInstanceDungeon()
           : type == ContentsType::War           ? WarModel::Get().IsNowWarMode()
           : type == ContentsType::NormalBattle  ? scene && scene->IsBattleScene()
                                                 : true;
}
// Either sign counts: a scene change that is not finished, or an instance that says it is loading.
// isValid() is asked first so that the instance is used only where there is one.
static bool IsSceneLoading() {
    return !NorwendSceneManager::IsSceneChangeFinished() ||
           (NorwendSceneManager::isValid() && NorwendSceneManager::GetInstance()->IsLoading());
}

void UIInstanceDungeonNotificationWindow::HideBanner() {
    banner->Set(0);
    banner->SetEnabled(false);
}
Routine UIInstanceDungeonNotificationWindow::ShowNotifications() {
    // A banner cut off when the window was hidden may still be half visible, so each start begins
    // by hiding it.
    HideBanner();
    for (;;) {
        // This wait must come before any continue: without it an empty queue would spin forever
        // within one frame.
        co_await NextFrame();
        if (infoQueue.empty() || IsSceneLoading())
            continue;
        if (IsStillOf(infoQueue.front().contentsType))
            co_await ShowNotification(infoQueue.front());
        infoQueue.pop_front();  // one that is hidden before its end comes again
    }
}
// The notice is taken by value because the routine goes on over many frames and needs its own
// copy.
Routine UIInstanceDungeonNotificationWindow::ShowNotification(NotifyInfo info) {
    messageLabel->text = info.message;
    belowWarBanner->SetActive(info.contentsType == ContentsType::War && !Display::IsUpright());
    iconSprite->GetObject().SetActive(!info.icon.IsEmpty());
    MarkedPortrait::Mark(*iconSprite, info.player);
    if (!info.icon.IsEmpty())
        iconSprite->SetupOnlyIcon(info.icon);
    // A score of 0 means that there is none, so it is never shown as a gain of nothing.
    enigmaScoreRoot->SetActive(info.score != 0);
    enigmaScoreLabel->text = FormatText(TextOf("DIC_CMN_FORMAT_ADDITION"), info.score);
    if (info.score)
        PlayEffect(EffectID::EnigmaGetScore, enigmaScoreRoot.Get());
    banner->PlayForward();
    // The last notice left the factor at 1. Without this reset the loop below would end at once
    // and the new message would not be seen.
    banner->ResetToBeginning();
    while (banner->Factor() < 1) {
        // Checked on each frame, since the player can leave in the middle of a notice. Returning
        // here also skips the celebration, and the caller still takes the notice off the queue.
        if (!IsStillOf(info.contentsType)) {
            HideBanner();
            co_return;
        }
        // The banner stands still while a scene loads, so a notice doesn't run out behind the
        // loading screen.
        banner->SetEnabled(!IsSceneLoading());
        co_await NextFrame();
    }
    // Comes after the banner has run its course. With no place given, PlayEffect leaves the
    // effect's position and size alone.
    if (info.isVictory)
        PlayEffect(EffectID::InstanceDungeonCelebrate, nullptr);
}
void UIInstanceDungeonNotificationWindow::PlayEffect(int effect, SceneObject* place) {
    const auto root = EffectRootController::FindEffectRoot();
    if (!root)
        return;
    const Ref<SceneObject> at(place);
    // The effect arrives later through a callback, so both it and the place are tested again there
    // before they are used.
    root->CreateOneShotUIEffect(effect, false, 0, 0, 1, {this, [=, this](Ref<EffectController> made) {
                                                             if (!made || !at)
                                                                 return;
                                                             const float size = enigmaGetScoreEffectSize;
                                                             made->GetObject().SetPosition(at->Position());
                                                             made->GetObject().SetLocalScale({size, size, size});
                                                         }});
}
