#pragma once
#include <string>

#include "masterdata/DramaData.h"

namespace Norwend::Zoz {

// Texts of stories as the player reads them, with their commands expanded.
struct DramaDataExtensions {
    static std::string Text(const NorwendData::DramaData& data) { return AnalysisText(data, data.text); }
    static std::string AnalysisText(const NorwendData::DramaData& data, std::string_view text);
    // Whoever speaks: the hero goes by the name that the player has given; nobody is "???".
    static std::string SpeakerName(std::uint64_t fieldNpcCode);
};

}  // namespace Norwend::Zoz
