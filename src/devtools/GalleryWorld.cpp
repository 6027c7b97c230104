#include "GalleryWorld.h"

#include "core/NetworkManager.h"
#include "engine/AppFolders.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TableCompiler.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonUIManager.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WindowManager.h"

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
