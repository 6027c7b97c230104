/*
 * Keeps the codes of talks the player has already chosen in a single player preference, as Base64
 * text over packed four-byte numbers. Nothing is cached here: a check or a change reads and
 * decodes the stored list again, and a change writes the whole list back. A talk counts as new as
 * long as its code isn't in that list.
 */
#include "core/settings/MyPlayerPrefs.h"
#include "engine/Codecs.h"
#include "engine/Contains.h"
#include "engine/Log.h"
#include "masterdata/lookups/Norwend.h"

// What people aboard have told the player already.

namespace Norwend::Zoz {

std::vector<std::uint32_t> NorwendFacilityTalkTableHelper::GetSavedDataList() {
    std::vector<std::uint32_t> codes;
    try {
        const std::string bytes = Codecs::Base64Decode(MyPlayerPrefs::GetString(ALREADY_SELECTED_TALK_FLAG_ID));
        // An incomplete group at the end is dropped: 10 bytes give two codes.
        for (std::size_t i = 0; i + 4 <= bytes.size(); i += 4) {
            std::uint32_t code = 0;
            // The lowest byte comes first, as SaveDataList writes it: 1, 2, 0, 0 gives 513. The
            // cast to an unsigned byte keeps values from 128 up from spreading their sign into the
            // higher bits.
            for (std::size_t byte = 0; byte < 4; ++byte)
                code |= std::uint32_t{static_cast<std::uint8_t>(bytes[i + byte])} << 8 * byte;
            codes.push_back(code);
        }
    } catch (const CodecError&) {
        Log::Caught("The talks that were already chosen");
    }
    return codes;
}
void NorwendFacilityTalkTableHelper::SaveDataList(const std::vector<std::uint32_t>& value) {
    std::string bytes;
    for (const std::uint32_t code : value)
        for (int shift = 0; shift < 32; shift += 8)
            bytes += static_cast<char>(code >> shift);
    MyPlayerPrefs::SetString(ALREADY_SELECTED_TALK_FLAG_ID, Codecs::Base64Encode(bytes));
}
bool NorwendFacilityTalkTableHelper::IsNewTalk(std::uint32_t code) {
    const auto codes = GetSavedDataList();
    return !Contains(codes, code);
}
void NorwendFacilityTalkTableHelper::SetToOldTalk(std::uint32_t code) {
    // Keeps a code from being stored twice.
    if (!IsNewTalk(code))
        return;
    auto codes = GetSavedDataList();
    codes.push_back(code);
    SaveDataList(codes);
}
void NorwendFacilityTalkTableHelper::ClearTalkFlagData() {
    MyPlayerPrefs::DeleteKey(ALREADY_SELECTED_TALK_FLAG_ID);
}

}  // namespace Norwend::Zoz
