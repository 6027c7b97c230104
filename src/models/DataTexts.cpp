/*
 * Ties table rows to the text analysis and to the player's flags. Quests and drama lines pass
 * their code along with a bool that tells the two apart, false for a quest and true for a drama
 * line.
 */
#include "DataTexts.h"

#include "UITextAnalysis.h"
#include "models/login/UserFlagModel.h"

namespace Norwend::Zoz {

std::string QuestTexts::AnalysisText(const Data& data, std::string_view text) {
    const TextAnalysis::OptionalArgs quest{data.code, false};
    return UITextAnalysis::Analysis(text, &quest);
}

std::string DramaDataExtensions::AnalysisText(const NorwendData::DramaData& data, std::string_view text) {
    const TextAnalysis::OptionalArgs line{static_cast<std::uint32_t>(data.code), true};
    return UITextAnalysis::Analysis(text, &line);
}

bool AvatarItemDataExtension::IsUnlocked(const NorwendData::AvatarItemData& item) {
    const auto flags = Models::UserFlagModel::GetCategory("FLAG_CATEGORY_AVATAR_ITEM");
    // Without the flag category, the item counts as locked.
    return flags && flags->GetFlag(item.flagIndex, static_cast<std::uint32_t>(item.flagBitCount));
}

}  // namespace Norwend::Zoz
