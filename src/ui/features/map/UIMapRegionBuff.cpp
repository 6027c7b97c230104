/*
 * Shows which items give buffs in the current region, with an icon for each kind of buff, and
 * explains the items on a click. OnShown gathers it all: the region's list gives the caption and
 * the meanings kept for the click, and the inventory model tells SetUp which buffs are on.
 */
#include "UIMapRegionBuff.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldScene.h"
#include "masterdata/IconData.h"
#include "masterdata/MapRegionBuffItemData.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Maps.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIMapRegionBuffIcon);
COMPONENT(UIMapRegionBuff);

void UIMapRegionBuffIcon::SetUp(BuffIconType buffIconType, const MapRegionBuffState& state) {
    // values, kNames and the configured codes are all indexed by BuffIconType, so its order must
    // be monsters, experience, gold, starting at 0.
    const float values[] = {state.data.monsterCatchUp, state.data.experienceUp, state.data.goldUp};
    const auto type = static_cast<std::size_t>(buffIconType);
    // A value above 0 without the item gives an inactive icon that still has its name; a value of
    // 0 gives one without a name.
    const bool isOn = state.haveBuffItem && values[type] > 0;
    const auto& codes = (isOn ? activeCodes : inactiveCodes).Get();
    NorwendData::IconData picture;
    picture.type = iconType;
    picture.code = type < codes.size() ? codes[type] : 0;
    buffIcon->Set(picture);
    static constexpr const char* kNames[] = {"DIC_MAP_REGION_BUFF_BEASTS", "DIC_MAP_REGION_BUFF_EXPERIENCE",
                                             "DIC_MAP_REGION_BUFF_GOLD"};
    nameLabel->text = values[type] > 0 ? TextOf(kNames[type]) : "";
    activeEffect->SetActive(isOn);
}

void UIMapRegionBuff::OnShown() {
    using Type = UIMapRegionBuffIcon::BuffIconType;
    const std::uint32_t region = OrEmpty(FieldScene::GetCurrentRegionData()).code;
    std::vector<Type> types;
    std::string givers;
    meanings_.clear();
    for (const auto& buff : MapRegionBuffItemTableHelper::GetMapRegionBuffDataList(region)) {
        // Set within the loop, so a region without buff items shows no icons, and several items
        // still give just three.
        types = {Type::EXPERIENCE_UP, Type::GOLD_UP, Type::MONSTER_CATCH_UP};
        const auto item = ItemTableHelper::GetItemData(buff->itemCode, true);
        givers += (givers.empty() ? "" : ", ") + item.Name.Str();
        meanings_ += (meanings_.empty() ? "" : "\n") +
                     FormatText(TextOf("DIC_CMN_ITEM_MEANS"), item.Name.Str(), item.Description.Str());
    }
    UIUtility::SetActive(whatIsIt, !types.empty());
    captionLabel->text = types.empty() ? "" : FormatText(TextOf("DIC_MAP_REGION_BUFF"), givers);
    const auto state = Norwend::Models::ItemInventoryModel::Get().GetMapRegionBuffState(region);
    icons_.Show(uiGrid, iconTemplate, types, [&](UIMapRegionBuffIcon& icon, Type type) { icon.SetUp(type, state); });
}
void UIMapRegionBuff::OnClickWhatIsIt() {
    CommonDialogManager::Open_Ok(meanings_);
}
