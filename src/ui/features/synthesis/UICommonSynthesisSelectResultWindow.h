#pragma once
#include "engine/Event.h"
#include "ui/framework/WindowBase.h"

namespace NorwendData {
struct INorwendItemData;
}

// What a synthesis shall make.
class UICommonSynthesisSelectResultWindow : public WindowBase {
public:
    Event<const NorwendData::INorwendItemData&> OnSelectItemNotify;

    void Setup(std::uint32_t rarity, std::uint64_t groupId, std::optional<std::uint32_t> partsCategory);
};
