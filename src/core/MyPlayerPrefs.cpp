/*
 * Keeps one preferences store open for the whole program, and opens the named save files afresh
 * for each call. Both lie below the app's data folder, which is asked for again each time, so a
 * changed folder takes effect at the next call.
 */
#include "MyPlayerPrefs.h"

#include "engine/AppFolders.h"
#include "masterdata/StringParseHelper.h"

Preferences& MyPlayerPrefs::Store() {
    static std::unique_ptr<Preferences> store;
    static std::filesystem::path file;
    const auto wanted = AppFolders::Data() / "preferences.json";  // another one after a test has changed the folder
    if (!store || file != wanted) {
        // The old store is let go before the path changes and the new one opens, so there are
        // never two at once.
        store = nullptr;
        file = wanted;
        store = std::make_unique<Preferences>(file);
    }
    return *store;
}

std::int64_t MyPlayerPrefs::GetLong(std::string_view key, std::int64_t defaultValue) {
    return HasKey(key) ? Norwend::Zoz::StringParseHelper::Read_long(GetString(key)) : defaultValue;
}

// Names that IsSafe refuses all share the file "default", so reading, writing and deleting through
// such names meet in that one file.
static std::filesystem::path FileOf(std::string_view filePath) {
    const auto folder = AppFolders::Data() / MySaveFile::SaveFileRootDirectoryName;
    return AppFolders::IsSafe(filePath) ? folder / filePath : folder / "default";
}

std::string MySaveFile::Get(std::string_view key, std::string defaultValue, std::string_view filePath) {
    return Preferences(FileOf(filePath)).GetString(key, std::move(defaultValue));
}
void MySaveFile::Set(std::string_view key, std::string value, std::string_view filePath) {
    Preferences(FileOf(filePath)).SetString(key, std::move(value));
}
bool MySaveFile::HasKey(std::string_view key, std::string_view filePath) {
    return Preferences(FileOf(filePath)).HasKey(key);
}
bool MySaveFile::HasFile(std::string_view filePath) {
    std::error_code error;
    return std::filesystem::exists(FileOf(filePath), error);
}
void MySaveFile::DeleteFile(std::string_view filePath) {
    std::error_code error;
    std::filesystem::remove(FileOf(filePath), error);
}
void MySaveFile::DeleteAll() {
    std::error_code error;
    std::filesystem::remove_all(AppFolders::Data() / SaveFileRootDirectoryName, error);
}
