/*
 * Swaps the running scene for a viewer of one named thing, or goes to the title. GoTo checks the
 * name and registers Make as the loader, then Leave disconnects if need be and requests the scene
 * under the same name.
 */
#include "OtherScene.h"

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "app/TitleScene.h"
#include "core/NetworkManager.h"
#include "devtools/GalleryWorld.h"
#include "devtools/LayoutViewer.h"
#include "engine/Interface.h"
#include "engine/Scene.h"
#include "engine/Until.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

static void Make(SceneObject& root, const std::string& name) {
    auto& top = root.AddChild("Interface");
    top.Add<InterfaceRoot>();
    top.AddChild("Windows").Add<WindowManager>();
    top.AddChild("Models").Add<UIModelViewManager>();
    GalleryWorld::LoadTables();
    GalleryWorld::GiveSomeOfAll();
    top.AddChild("Viewer").Add<LayoutViewer>().Show(name);
    NorwendSceneManager::RequestLoadFinish();
}

// Whoever leaves a server comes to the title.
static Routine Leave(std::string name) {
    if (NetworkManager::ExistSender()) {
        NetworkManager::GetInstance()->DisconnectServer();
        // Disconnecting leads to the title by a scene change of its own, so the next request waits
        // until that one is finished.
        co_await Until([] { return TitleScene::IsLoginOpen() && NorwendSceneManager::IsSceneChangeFinished(); });
    }
    NorwendSceneManager::RequestScene(name, NorwendSceneManager::GameSceneType::Menu);
}

bool OtherScene::GoTo(const std::string& name) {
    if (!name.empty() && !LayoutViewer::Knows(name))
        return false;
    if (name.empty()) {
        GameMainObject::GetInstance()->OfflineInit.reset();
        NetworkManager::GetInstance()->DisconnectServer();
        GameMainObject::GoToTitle();
        return true;
    }
    // Registered before Leave asks for the scene. The loader keeps its own copy of the name, as
    // GoTo's argument may be gone by then.
    currentScene->RegisterLoader(name, [name](SceneObject& root) { Make(root, name); });
    GameMainObject::StartRoutineFromOutside(Leave(name));
    return true;
}
