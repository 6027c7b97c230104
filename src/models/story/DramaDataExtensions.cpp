#include "DramaDataExtensions.h"

#include "models/UITextAnalysis.h"

namespace Norwend::Zoz {

std::string DramaDataExtensions::AnalysisText(const NorwendData::DramaData& data, std::string_view text) {
    const TextAnalysis::OptionalArgs line{static_cast<std::uint32_t>(data.code), true};
    return UITextAnalysis::Analysis(text, &line);
}

}  // namespace Norwend::Zoz
