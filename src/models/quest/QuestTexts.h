#pragma once
#include <string>

#include "masterdata/QuestData.h"

namespace Norwend::Zoz {

// Texts of quests as the player reads them, with their commands expanded.
struct QuestTexts {
    using Data = NorwendData::QuestData;
    static std::string Name(const Data& data) { return AnalysisText(data, data.name); }
    static std::string Description(const Data& data) { return AnalysisText(data, data.description); }
    static std::string Overview(const Data& data) { return AnalysisText(data, data.overview); }
    static std::string InformationText(const Data& data) { return AnalysisText(data, data.informationText); }
    static std::string Progress(const Data& data) { return AnalysisText(data, data.progress); }
    static std::string Difficulty(const Data& data);  // the battle power that it takes
    static std::string TimeLeft(const Data& data);    // until its date; empty without one, or afterwards
    static std::string AnalysisText(const Data& data, std::string_view text);  // which may speak of this quest
};

}  // namespace Norwend::Zoz
