#pragma once
#include "engine/Callback.h"
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct INorwendItemData;
}

// What a synthesis shall make.
class UICommonSynthesisSelectResultWindow : public PlainWindow {
public:
    Callback<const NorwendData::INorwendItemData&> OnSelectItemNotify;  // of whoever opened it last

    void Setup(std::uint32_t rarity, std::uint64_t groupId, std::optional<std::uint32_t> partsCategory);
};
