/*
 * Sets up what a gallery needs around it: compiled tables, managers and a filled inventory.
 * Require does it all, in an order that counts: the tables come first, since GiveSomeOfAll reads
 * them at the end. LoadTables can also be used alone; it compiles the masterdata folder, on
 * request with rows added for loose field files, and hands the result to the DatabaseAsset
 * instance.
 */
#include "GalleryWorld.h"

#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>

#include "core/AssetPaths.h"
#include "core/NetworkManager.h"
#include "core/assets/AssetBundlePath.h"
#include "engine/AppFolders.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "masterdata/StringParseHelper.h"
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
namespace fs = std::filesystem;

void GalleryWorld::GiveSomeOfAll() {
    constexpr std::uint32_t kSome = 20;
    auto& inventory = ItemInventoryModel::Get();
    std::uint32_t serial = 0;
    std::set<std::uint64_t> known;
    for (const auto& data : AllRows(Tables().CharacterTable)) {
        // Rows that share a base character count as one, so only the first of them enters the
        // inventory, and serials run from 1 without gaps.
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

// Blocks whose art still lies in loose files of its own, NUMBER.txt and NUMBER_attr.txt, are those of one more area.
static void AddLooseBlocks(nlohmann::ordered_json& tables) {
    constexpr std::uint32_t kArea = 999, kFirstMap = 900'000'000;
    const fs::path folder = AppFolders::Content() / AssetBundlePath::ToRelativePath(AssetPaths::FieldDataPath());
    std::error_code error;
    // Opened with an error code, a missing folder yields no files instead of an exception, and the
    // tables stay as they are.
    for (const auto& file : fs::recursive_directory_iterator(folder, error)) {
        const auto number = ParseNumber<std::uint32_t>(file.path().stem().string());
        if (!number || file.path().extension() != ".txt")
            continue;
        // The path within the content folder and without its ending: Area/12.txt becomes Area/12,
        // and its companion is looked for as Area/12_attr.txt.
        const std::string path = fs::relative(file.path(), AppFolders::Content()).replace_extension();
        // A copy, so the first map itself stays unchanged; MapTable needs at least one row, or
        // at() throws.
        auto map = tables.at("MapTable").at(0);  // the usual size and weather
        map["id"] = kFirstMap + *number;
        map["fieldPaths"] = {path};
        map["cameraPath"] = fs::exists(AppFolders::Content() / (path + "_attr.txt")) ? path + "_attr" : "";
        map["wayPointPath"] = "";
        map["minimapId"] = 0;
        tables["MapTable"].push_back(map);
        // File 12 gives 900000012 as map id, block code and key alike, with 12 as blockId. The key
        // comes from the number alone, without the folder, so a number should occur once among all
        // subfolders.
        tables["BlockTable"][std::to_string(kFirstMap + *number)] = {
            {"code", kFirstMap + *number},
            {"areaCode", kArea},
            {"blockId", *number},
            {"mapId", kFirstMap + *number},
            {"blockName", "Loose files " + std::to_string(*number)}};
    }
}

void GalleryWorld::LoadTables(bool withLooseBlocks) {
    const auto world = NorwendData::CompileTables(AppFolders::Content() / "masterdata",
                                                  withLooseBlocks ? AddLooseBlocks : NorwendData::TableEdit());
    DatabaseAsset::GetInstance().Deserialize(world.norwendData, world.norwendData2);
}

void GalleryWorld::Require(SceneObject& top) {
    // A valid WindowManager is the sign that all this was done, so a second gallery in the scene
    // leaves tables and managers alone.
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
