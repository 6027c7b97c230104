#pragma once
#include <unistd.h>

#include "core/Instances.h"
#include "core/NorwendPlayerPrefs.h"
#include "engine/AppFolders.h"

// A device of its own for one test: no preferences, no account, no files.
class TestFolder {
public:
    TestFolder() : folder_(std::filesystem::temp_directory_path() / ("norwend-test-" + std::to_string(getpid()))) {
        std::filesystem::remove_all(folder_);
        AppFolders::UseFolder(folder_);
        MyPlayerPrefs::DeleteAll();
        Instances::ForgetAll();
        Norwend::Zoz::NorwendPlayerPrefs::SetDisplayId("");
    }
    ~TestFolder() {
        Instances::ForgetAll();
        MyPlayerPrefs::DeleteAll();
        std::filesystem::remove_all(folder_);
    }
    TestFolder(const TestFolder&) = delete;

private:
    std::filesystem::path folder_;
};
