#pragma once
#include "masterdata/WireReader.h"

namespace NorwendData {

// Tables written by hand, as JSON with comments: tables by name, rows by key, members by name.
//
//     {"ItemTable": {"8000000511": {"name": "Iron Ore", "rarity": 2, "icon": {"type": 3, "code": 12}}}}
//
// Keys keep their order, enumerators stand by name, dates as "2026-01-31 12:00:00". What isn't known is an error with
// the path to it. Tables inside the root's containers stand among its own.
std::unique_ptr<LoadedFile> ReadTextTables(const RecordType& root, std::string_view json);

// A record in the same form, on one line: for logs, and to look into a file. What is absent is left out.
std::string WriteText(const RecordType& type, const void* record);
template <class T>
std::string WriteText(const T& record) {
    return WriteText(RecordTypeOf<T>::value, &record);
}

}  // namespace NorwendData
