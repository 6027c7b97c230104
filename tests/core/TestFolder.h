#pragma once
#include <unistd.h>

#include "core/Instances.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/AppFolders.h"

// A device of its own for one test: no preferences, no account, no files.
class TestFolder {
public:
    TestFolder() : folder_(std::filesystem::temp_directory_path() / ("norwend-test-" + std::to_string(getpid()))) {
        AppFolders::UseFolder(folder_);
        Clear();
        Instances::ForgetAll();
        Norwend::Zoz::NorwendPlayerPrefs::SetDisplayId("");
    }
    ~TestFolder() {
        Instances::ForgetAll();
        Clear();
    }
    TestFolder(const TestFolder&) = delete;

private:
    void Clear() {
        MyPlayerPrefs::DeleteAll();
        MyPlayerPrefs::Save();  // nothing is still being written there
        std::filesystem::remove_all(folder_);
    }
    std::filesystem::path folder_;
};
