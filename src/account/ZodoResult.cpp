#include "ZodoResult.h"

namespace QuorveZodo {

std::string AnyResult::ToText(const char* className) const {
    const std::string name(className);
    if (IsSuccess())
        return "[" + name + " success]";
    return "[" + name + " " + CodeName() + " " + (Cause ? Cause->ToText() : "") + " " + Detail() + "]";
}

}  // namespace QuorveZodo
