#include "UICharacterOutfit.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UICharacterOutfit);

void UICharacterOutfit::SetUp(const Shared<Character>&, const Callback<const Shared<Character>&, std::uint64_t>&,
                              bool) {
    NOT_BUILT("UICharacterOutfit::SetUp");
}
void UICharacterOutfit::OnChangedCostume(const Shared<Character>&, std::uint64_t) {
    NOT_BUILT("UICharacterOutfit::OnChangedCostume");
}
void UICharacterOutfit::SelectPremiumCostumeCell(std::uint64_t) {
    NOT_BUILT("UICharacterOutfit::SelectPremiumCostumeCell");
}
void UICharacterOutfit::CloseClear() {
    NOT_BUILT("UICharacterOutfit::CloseClear");
}
