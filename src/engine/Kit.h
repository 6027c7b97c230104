#pragma once
#include <map>
#include <string>

// What all layouts share, from the folder UI/Kit of the program.
namespace Kit {

using Values = std::map<std::string, std::string>;

const Values& Theme();  // colours and sizes by name

struct Part {
    std::string path, text;
};
// A layout that others use, by its name in the kit or by its path below UI; null when there is none.
const Part* Find(const std::string& name);

}  // namespace Kit
