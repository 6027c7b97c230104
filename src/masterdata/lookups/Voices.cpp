/*
 * Fills in the texts of the voice list and judges whether its rows can be used. GetString does the
 * main work: it finds a text by key and replaces the tags with what GetReleaseStory, the
 * characters and the quests supply. What a row's params mean depends on its releaseType, so
 * GetReleaseStory and IsValidData look at the type before they read them. IsValidData also calls
 * VoiceName, to name a refused row in the log.
 */
#include "Voices.h"

#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/QuestData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Quests.h"

namespace Norwend::Zoz {

using namespace NorwendData;
using ReleaseType = PlayVoiceData::ReleaseType;

static constexpr std::string_view kQuestCodeTag = "</quest_code>";

List<PlayVoiceData> PlayVoiceTableHelper::Get(std::uint32_t personCode) {
    // Searched by the base number, so person codes that convert to the same one share their lines.
    return Tables().PartialData->PlayVoiceTable.Find(PersonTableHelper::ToBasePersonCode(personCode));
}

// `value` is only asked for when the text has the tag.
template <class F>
static void ReplaceTag(std::string& text, std::string_view tag, F value) {
    std::size_t at = text.find(tag);
    if (at == text.npos)
        return;
    const std::string replacement = value();
    // The search resumes behind the inserted text, so a value that holds the tag itself can't make
    // the loop endless. With tag T and value aT, "T-T" becomes "aT-aT".
    for (; at != text.npos; at = text.find(tag, at + replacement.size()))
        text.replace(at, tag.size(), replacement);
}

std::string PlayVoiceTableExtensions::GetString(std::uint32_t key, const Data& data) {
    const auto found = Tables().PartialData->PlayVoiceStrTable.Find(key);
    // A missing text shows as its number, "4012" for key 4012, and no tag is looked for.
    if (found.IsAbsent())
        return std::to_string(key);
    std::string text = found.Str();
    ReplaceTag(text, "</story>", [&] {
        const auto story = GetReleaseStory(data);
        return story ? std::to_string(story->orderNo) : "?";
    });
    ReplaceTag(text, "</character_name>", [&] {
        const auto story = GetReleaseStory(data);
        // Without a release story the row's own character gives the name.
        const std::uint64_t code = story ? story->baseCharacterCode : data.baseCharacterCode;
        return OrEmpty(CharacterTableHelper::GetBaseCharacterData(code)).name.Str();
    });
    ReplaceTag(text, "</rarity>", [&] { return data._param1 ? std::to_string(data.releaseMinRarity()) : "?"; });
    ReplaceTag(text, kQuestCodeTag,
               [&] { return OrEmpty(QuestTableHelper::GetQuest(data.releaseQuestCode())).name.Str(); });
    return text;
}

std::string PlayVoiceTableExtensions::VoiceName(const Data& data) {
    std::string name = GetString(data.voiceNameKey, data);
    // Joined without a space: "Greeting" with serial number 2 reads "Greeting2".
    if (data.sameVoiceNameSerialNumber)
        name += std::to_string(*data.sameVoiceNameSerialNumber);
    return name;
}

Ptr<const CharacterStoryData> PlayVoiceTableExtensions::GetReleaseStory(const Data& data) {
    if (data.releaseType != ReleaseType::MinUserFlagValue || !data._param2 || !data._param3)
        return nullptr;
    const auto& stories = CharacterStoryTableHelper::SortedCharacterNormalStoryTable();
    const auto ofFlag = stories.find(static_cast<std::uint32_t>(data.releaseUserFlagIndex()));
    // The first story to reach the needed value is taken, so the order within the list decides:
    // for 5, the values 3, 6 and 9 give the story with 6.
    if (ofFlag != stories.end())
        for (const auto& story : ofFlag->second)
            if (static_cast<std::int64_t>(story->value) >= data.releaseMinUserFlagValue())
                return story;
    return nullptr;
}

bool PlayVoiceTableExtensions::IsValidData(const Data& data) {
    const std::string_view description = Tables().PartialData->PlayVoiceStrTable.Find(data.descriptionKey);
    // A description that names a quest needs one to name: another releaseType or an unknown quest
    // makes the row invalid, without a log entry.
    if (description.find(kQuestCodeTag) != description.npos &&
        (data.releaseType != ReleaseType::QuestClear || !QuestTableHelper::GetQuest(data.releaseQuestCode())))
        return false;
    switch (data.releaseType) {
        case ReleaseType::LibraryClose:
        case ReleaseType::LibraryOpen:
            return true;
        case ReleaseType::MinRarity:
            // 1 and 6 are both allowed. With 7, or without a value, the row is logged and refused.
            if (data._param1 && data.releaseMinRarity() >= 1 && data.releaseMinRarity() <= 6)
                return true;
            Log::Error(data._param1
                           ? FormatText("{0}:{1} レアリティ{2}が1-6の範囲外でした。この行は取り込まれません。",
                                        data.basePersonCode, VoiceName(data), data.releaseMinRarity())
                           : FormatText("{0}:{1} レアリティの値が存在しませんでした。この行は取り込まれません。",
                                        data.basePersonCode, VoiceName(data)));
            return false;
        case ReleaseType::MinUserFlagValue:
        case ReleaseType::EqualUserFlagBit:
            return data._param1 && data._param2 && data._param3;
        case ReleaseType::QuestClear:
            return data._param1 && data._param2 && data._param3 && data._param4;
    }
    // Reached by a releaseType that has no case above; such a row is refused, not let through.
    Log::Error("不明なReleaseTypeです");
    return false;
}

}  // namespace Norwend::Zoz
