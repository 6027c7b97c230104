#include "QuestTexts.h"

#include "models/UITextAnalysis.h"

namespace Norwend::Zoz {

std::string QuestTexts::AnalysisText(const Data& data, std::string_view text) {
    const TextAnalysis::OptionalArgs quest{data.code, false};
    return UITextAnalysis::Analysis(text, &quest);
}

}  // namespace Norwend::Zoz
