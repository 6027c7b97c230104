#pragma once
#include <map>
#include <string>
#include <vector>

namespace LocalWorld {

struct ContentBundle {
    std::string name;                           // with its variant: "masters/norwenddata.common"
    std::map<std::string, std::string> assets;  // relative path -> bytes
    std::vector<std::string> dependencies{};
};

// The files that a content server offers: path below its address -> bytes.
std::map<std::string, std::string> BuildContent(const std::vector<ContentBundle>& bundles);

}  // namespace LocalWorld
