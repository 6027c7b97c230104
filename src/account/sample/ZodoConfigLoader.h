#pragma once
#include <string>
#include <vector>

namespace QuorveZodo::Sample {

// The environments that the sample screens know: a file each, among the program's data. Tokens and keys never ship with
// the program; the local world writes the file for itself.
struct ZodoConfigLoader {
    static std::vector<std::string> ConfigNames();
    static void Initialize(const std::string& configName);  // throws std::runtime_error when there is no such file
};

}  // namespace QuorveZodo::Sample
