#pragma once
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PlayVoiceData.h"
#include "masterdata/Rows.h"

// The voice list: lines that a player can hear again once they are released.

namespace Norwend::Zoz {

struct PlayVoiceTableHelper {
    static const auto& PlayVoiceTable() { return Tables().PartialData->PlayVoiceTable; }
    static NorwendData::List<NorwendData::PlayVoiceData> Get(std::uint32_t personCode);
    static bool HasPlayVoiceData(std::uint32_t personCode) { return !Get(personCode).IsAbsent(); }
};

struct PlayVoiceTableExtensions {
    using Data = NorwendData::PlayVoiceData;
    static std::string CategoryName(const Data& data) { return GetString(data.categoryNameKey, data); }
    static std::string VoiceName(const Data& data);
    static std::string Description(const Data& data) { return GetString(data.descriptionKey, data); }
    // The text with its tags filled; the number itself when there is no text.
    static std::string GetString(std::uint32_t key, const Data& data);
    static Ptr<const NorwendData::CharacterStoryData> GetReleaseStory(const Data& data);
    static bool IsValidData(const Data& data);
};

}  // namespace Norwend::Zoz
