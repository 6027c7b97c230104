#pragma once
#include <cstdint>
#include <string>

#include "masterdata/Forward.h"

class UIIcon;

namespace NorwendData {
struct RaidEventScheduleData;
}

// What windows of raids have in common.
namespace RaidTexts {
std::uint64_t SecondsUntil(std::uint64_t time);  // the server's, in milliseconds; 0 when it has passed
std::string TimeLeft(std::uint64_t time, const char* key = "DIC_RAID_HISTORY_TIME_LAST");
std::string Points(std::uint64_t points);
std::string Place(std::uint32_t order, const char* keyOfNone = "DIC_RAID_HISTORY_DETAIL_RANK_OUT");  // in a ranking
std::string Period(const NorwendData::RaidEventScheduleData& boss);  // in which results count
void ShowFace(UIIcon& icon, std::uint64_t fieldNpcCode);
}  // namespace RaidTexts
