#include "UIMapRegionBuff.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "field/scene/FieldScene.h"
#include "masterdata/Records.h"
#include "masterdata/lookups/Maps.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UIMapRegionBuffIcon);
COMPONENT(UIMapRegionBuff);

void UIMapRegionBuffIcon::SetUp(BuffIconType buffIconType, const MapRegionBuffState& state) {
    const float values[] = {state.data.monsterCatchUp, state.data.experienceUp, state.data.goldUp};
    const auto type = static_cast<std::size_t>(buffIconType);
    const bool isOn = state.haveBuffItem && values[type] > 0;
    const auto& codes = (isOn ? activeCodes : inactiveCodes).Get();
    NorwendData::IconData picture;
    picture.type = iconType;
    picture.code = type < codes.size() ? codes[type] : 0;
    buffIcon->Set(picture);
    activeEffect->SetActive(isOn);
}

void UIMapRegionBuff::OnShown() {
    using Type = UIMapRegionBuffIcon::BuffIconType;
    const std::uint32_t region = OrEmpty(FieldScene::GetCurrentRegionData()).code;
    const bool exists = !MapRegionBuffItemTableHelper::GetMapRegionBuffDataList(region).empty();
    UIUtility::DeleteObjects(icons_);
    if (!exists)
        return;
    const auto state = Norwend::Models::ItemInventoryModel::Get().GetMapRegionBuffState(region);
    for (const Type type : {Type::EXPERIENCE_UP, Type::GOLD_UP, Type::MONSTER_CATCH_UP}) {
        auto& icon = *UIUtility::Instantiate(uiGrid, iconTemplate);
        icon.GetObject().SetActive(true);
        icon.SetUp(type, state);
        icons_.emplace_back(icon);
    }
    uiGrid->Reposition();
}
