#pragma once
#include <string>

#include "masterdata/Records.h"

namespace Norwend::Zoz {

// Texts of stories as the player reads them, with their commands expanded.
struct DramaDataExtensions {
    static std::string Text(const NorwendData::DramaData& data) { return AnalysisText(data, data.text); }
    static std::string AnalysisText(const NorwendData::DramaData& data, std::string_view text);
};

}  // namespace Norwend::Zoz
