/*
 * Answers the back key on the title screen: a target window makes it step aside, otherwise it
 * opens a dialog whose confirmation quits the app through the scene.
 */
#include "TitleAndroidBackEventListener.h"

#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "masterdata/StringTableHelper.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(TitleAndroidBackEventListener);

void TitleAndroidBackEventListener::OnBackButtonAction() {
    if (GetTargetWindow())
        return;  // the game's own listener hands the key to it
    CommonDialogManager::Open_OkCancel(Norwend::Zoz::StringTableHelper::Get("DIC_CMN_GAME_QUIT_DIALOG"),
                                       Callback<>(this, [this] { GetScene().QuitApp(); }), {}, true);
}
