#pragma once
#include <stdexcept>
#include <string>

#include "masterdata/Arena.h"
#include "masterdata/WireType.h"

namespace NorwendData {

// Why a file can't be read, with table, record, field and position.
struct FileError : std::runtime_error {
    using runtime_error::runtime_error;
};

// A file that has been read, with the memory of everything in it.
class LoadedFile {
public:
    const void* Root() const { return root; }

    std::string bytes;  // texts point into it
    std::vector<Arena> arenas;
    void* root = nullptr;
};

// Reads a whole file as one record. Its tables are independent of each other, so several threads share them.
std::unique_ptr<LoadedFile> ReadFile(const RecordType& root, std::string bytes);

}  // namespace NorwendData
