#pragma once
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "engine/Routine.h"

class Asset;

namespace Norwend::Zoz {

// The texts in lines that steer the field, from wherever they lie. A missing one has no lines. Every line ends with a
// line end: what follows the last one isn't read, but by ReadData.
struct ControlText {
    using Lines = std::vector<std::string>;

    static Lines ReadData(const std::string& readFileName);  // a file of the program; without its empty lines
    static void ReadBlockPathData(const std::string& readFileName, const Callback<const Lines&>& onResult);
    static Routine LoadBlockCameraData(std::string readFileName, Callback<const Lines&> onResult);
    static Lines LoadBlockCameraData(const Asset* text);
    static Lines ReadActionDataFromExternalResources(const std::string& readFileName);

    // ---- For the tools
    static std::string GetDefaultActionText();                   // what a new file of actions begins with
    static Lines ReadFileData(const std::string& readFileName);  // throws when there is no such file
    static bool WriteData(bool isAdd, const std::string& writeFileName, const Lines& list);  // nothing between them
    static bool WriteData(bool isAdd, const std::string& writeFileName, const std::string& text);  // and a line end
};

}  // namespace Norwend::Zoz
