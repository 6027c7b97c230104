/*
 * Opens the shared store of small values and finds the paths of the save files. Store follows the
 * data folder, while each operation on a save file goes through GetSaveFilePath, which refuses
 * names that lead out of the folder.
 */
#include "MyPlayerPrefs.h"

#include "engine/AppFolders.h"
#include "masterdata/StringParseHelper.h"

Preferences& MyPlayerPrefs::Store() {
    static std::unique_ptr<Preferences> store;
    static std::filesystem::path file;
    const auto wanted = AppFolders::Data() / "preferences.json";  // another one after a test has changed the folder
    if (!store || file != wanted) {
        // The former store is gone before the new one opens. References that were taken from it
        // end here.
        store = nullptr;
        file = wanted;
        store = std::make_unique<Preferences>(file);
    }
    return *store;
}

std::int64_t MyPlayerPrefs::GetLong(std::string_view key, std::int64_t defaultValue) {
    return HasKey(key) ? Norwend::Zoz::StringParseHelper::Read_long(GetString(key)) : defaultValue;
}

std::string MySaveFile::GetSaveFilePath(std::string_view filePath) {
    // The common file lies beside the folder of the named ones, so DeleteAll doesn't touch it.
    if (filePath.empty())
        return (AppFolders::Data() / "savefile.json").string();
    if (!AppFolders::IsSafe(filePath))
        throw std::invalid_argument("no name of a save file: " + std::string(filePath));
    return (AppFolders::Data() / SaveFileRootDirectoryName / filePath).string();
}

bool MySaveFile::HasKey(std::string_view key, std::string_view filePath) {
    return Preferences(GetSaveFilePath(filePath)).HasKey(key);
}
bool MySaveFile::HasFile(std::string_view filePath) {
    // With an error code the file system doesn't throw, and a failure counts as no file. A refused
    // name still throws, because the path is made outside of that.
    std::error_code error;
    return std::filesystem::exists(GetSaveFilePath(filePath), error);
}
void MySaveFile::DeleteFile(std::string_view filePath) {
    std::error_code error;
    std::filesystem::remove(GetSaveFilePath(filePath), error);
}
void MySaveFile::DeleteAll() {
    std::error_code error;
    std::filesystem::remove_all(AppFolders::Data() / SaveFileRootDirectoryName, error);
}
