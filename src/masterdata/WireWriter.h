#pragma once
#include <string>

#include "masterdata/WireType.h"

namespace NorwendData {

// The bytes of a whole file: the root record with everything in it.
std::string WriteFile(const RecordType& type, const void* root);

}  // namespace NorwendData
