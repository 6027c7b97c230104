#include "GalleryWorld.h"

#include <set>

#include "core/NetworkManager.h"
#include "engine/AppFolders.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/Rows.h"
#include "masterdata/TableCompiler.h"
#include "models/character/DummyCharacter.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonUIManager.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using namespace Norwend::Models;

void GalleryWorld::GiveSomeOfAll() {
    constexpr std::uint32_t kSome = 20;
    auto& inventory = ItemInventoryModel::Get();
    std::uint32_t serial = 0;
    std::set<std::uint64_t> known;
    for (const auto& data : AllRows(Tables().CharacterTable)) {
        if (!known.insert(data->baseCharacterCode).second)
            continue;
        auto record = MakeDummyCharacter(data->code, 0);
        record.serial = ++serial;
        record.stamina = {.stamina = 100 - serial * 3, .maxstamina = 100};
        inventory.CharacterInventoryInfoDic[serial] = Shared<CharacterInventoryInfo>::Make(record);
    }
    for (const auto& item : AllRows(Tables().StackedItemTable))
        inventory.StackItemInventoryInfoDic[item->id] = Shared<StackItemInventoryInfo>::Make(item->id, kSome);
}

void GalleryWorld::LoadTables() {
    const auto world = NorwendData::CompileTables(AppFolders::Content() / "masterdata");
    DatabaseAsset::GetInstance().Deserialize(world.norwendData, world.norwendData2);
}

void GalleryWorld::Require(SceneObject& top) {
    if (WindowManager::isValid())
        return;
    LoadTables();
    NetworkManager::SetInstance(Shared<NetworkManager>::Make());  // its clock
    NetworkManager::GetInstance()->InitializeManager();
    CharacterLibraryManager::SetInstance(Shared<CharacterLibraryManager>::Make());
    CharacterLibraryManager::GetInstance()->InitializeManager();
    auto& managers = top.AddChild("Managers");
    managers.Add<WindowManager>();
    managers.Add<CommonDialogManager>();
    managers.Add<CommonUIManager>();
    managers.Add<FadeManager>();
    managers.Add<UIModelViewManager>();
    GiveSomeOfAll();
}
