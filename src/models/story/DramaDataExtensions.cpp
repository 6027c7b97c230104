/*
 * Runs a drama row's text through the text analysis together with the row's code, and finds a
 * speaker's name from the npc table or the player's own characters.
 */
#include "DramaDataExtensions.h"

#include "masterdata/FieldNpcData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/UITextAnalysis.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Zoz {

std::string DramaDataExtensions::AnalysisText(const NorwendData::DramaData& data, std::string_view text) {
    const TextAnalysis::OptionalArgs line{static_cast<std::uint32_t>(data.code), true};
    return UITextAnalysis::Analysis(text, &line);
}

// Code 0 isn't looked up; it ends in the same placeholder name as a code without a row.
std::string DramaDataExtensions::SpeakerName(std::uint64_t fieldNpcCode) {
    const auto npc = fieldNpcCode ? FieldNpcTableHelper::GetFieldNpcData(fieldNpcCode) : nullptr;
    if (!npc)
        return TextOf("DIC_DRAMA_HISTORY_EMPTY_NAME");
    const auto person = npc->personData;
    // The inventory is asked by series. An avatar that the player doesn't own keeps the npc's
    // name.
    const auto own = CharacterTableHelper::IsAvatar(person)
                         ? Models::ItemInventoryModel::Get().GetCharacterFromSeries(person->series)
                         : nullptr;
    return own ? own->Name : npc->name.Str();
}

}  // namespace Norwend::Zoz
