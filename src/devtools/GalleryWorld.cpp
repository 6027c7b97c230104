#include "GalleryWorld.h"

#include "content/CharacterLibraryManager.h"
#include "core/NetworkManager.h"
#include "engine/AppFolders.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TableCompiler.h"
#include "ui/framework/CommonDialogManager.h"
#include "ui/framework/CommonUIManager.h"
#include "ui/framework/FadeManager.h"
#include "ui/framework/WindowManager.h"

using namespace Norwend::Zoz;

void GalleryWorld::Require(SceneObject& top) {
    if (WindowManager::isValid())
        return;
    const auto world = NorwendData::CompileTables(AppFolders::Content() / "masterdata");
    DatabaseAsset::GetInstance().Deserialize(world.norwendData, world.norwendData2);
    NetworkManager::SetInstance(Shared<NetworkManager>::Make());  // its clock
    NetworkManager::GetInstance()->InitializeManager();
    CharacterLibraryManager::SetInstance(Shared<CharacterLibraryManager>::Make());
    CharacterLibraryManager::GetInstance()->InitializeManager();
    auto& managers = top.AddChild("Managers");
    managers.Add<WindowManager>();
    managers.Add<CommonDialogManager>();
    managers.Add<CommonUIManager>();
    managers.Add<FadeManager>();
}
