#pragma once
#include <cstdint>

#include "masterdata/Forward.h"

class TextureWidget;

namespace NorwendData {
struct GuildMissionData;
}

// Pictures of the guild's missions. A widget that is gone when its picture comes is left alone.
namespace GuildMissionPictures {

void SetItemIcon(std::uint64_t stackItemCode, TextureWidget& widget);  // seen once the picture is there
void SetItemIcon(const NorwendData::GuildMissionData& mission, TextureWidget& widget);
void SetBanner(const NorwendData::GuildMissionData& mission, TextureWidget& widget);

}  // namespace GuildMissionPictures
