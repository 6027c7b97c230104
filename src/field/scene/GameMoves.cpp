#include "app/GameMainObject.h"
#include "app/GraphicsConfig.h"
#include "app/LoginDialogs.h"
#include "app/NorwendSceneManager.h"
#include "app/TitleScene.h"
#include "battle/party/BattleManager.h"
#include "core/NetworkManager.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/StringTableHelper.h"
#include "sound/SoundManager.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/Patience.h"

// From the title to the field, and back.

namespace Norwend::Zoz {

void GameMainObject::GoToTitle() {
    LoginDialogs::CloseDownload();
    FieldScene::ClearSpecialSceneFlag();
    TitleScene::RequestSceneMove();
}
void GameMainObject::ClearGameCaches() {
    SoundManager::ClearSeCache();
    if (const auto field = FieldManager::GetInstance())
        field->OnClearGameCaches();
    if (const auto battle = BattleManager::GetInstance())
        battle->OnClearGameCaches();
}
void GameMainObject::GoToField() {
    GraphicsConfig::Initialize();
    NorwendSceneManager::RequestScene("FieldScene", NorwendSceneManager::GameSceneType::Field);
    if (isValid()) {
        GetInstance()->fieldWatch_.Stop();
        GetInstance()->fieldWatch_ = GetInstance()->Start(GetInstance()->WatchField());
    }
}

// A field that never comes must not keep the player on the loading screen. Once it is there, it watches itself.
Routine GameMainObject::WatchField() {
    Patience patience(120);
    const auto isComing = [] {
        return !NorwendSceneManager::IsSceneChangeFinished() &&
               NorwendSceneManager::GetNowSceneType() == NorwendSceneManager::GameSceneType::Field &&
               !FieldScene::isValid();
    };
    co_await Until([&] { return !isComing() || patience.IsOver(); });
    if (!isComing())
        co_return;
    CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ERROR_SV_CONNECTION"), {}, true);
    NetworkManager::GetInstance()->DisconnectServer();
    GoToTitle();
}

}  // namespace Norwend::Zoz
