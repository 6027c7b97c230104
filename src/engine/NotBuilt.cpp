#include "NotBuilt.h"

#include <string>

#include "Log.h"

NotBuilt::NotBuilt(const char* name) {
    Log::Warning(std::string("not built yet: ") + name);
}
