// Makes the master data files of a world out of text tables:
//
//     tools/build play compile-tables && build/play/compile-tables [FOLDER OF TABLES] [FOLDER FOR THE FILES]
#include <iostream>

#include "engine/AppFolders.h"
#include "masterdata/TableCompiler.h"

int main(int count, char** arguments) {
    try {
        const std::filesystem::path tables = count > 1 ? arguments[1] : AppFolders::Content() / "masterdata";
        const std::filesystem::path folder = count > 2 ? arguments[2] : "Masters";
        const auto files = NorwendData::CompileTables(tables);
        Files::Write(folder / "NorwendData.bytes", files.norwendData);
        Files::Write(folder / "NorwendData2.bytes", files.norwendData2);
        std::cout << folder.string() << ": " << files.norwendData.size() << " and " << files.norwendData2.size()
                  << " bytes\n";
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
