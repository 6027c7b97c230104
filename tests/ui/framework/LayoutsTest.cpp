#include <filesystem>

#include "engine/AppFolders.h"
#include "tests/GameTest.h"

using LayoutsTest = GameTest;

// A mistake in one is told by the log alone: the window's members stand in for it.
TEST_F(LayoutsTest, AllOfTheProgramCanBeBuilt) {
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(AppFolders::Content())) {
        if (file.path().extension() != ".prefab")
            continue;
        const std::string path = std::filesystem::relative(file.path(), AppFolders::Content());
        EXPECT_NO_THROW(std::dynamic_pointer_cast<Prefab>(Assets::Load(path))->Make(ui, false)) << path;
        ++count;
    }
    EXPECT_GT(count, 20);
}
