/*
 * Lists battle parts or covers by tab and requests the chosen one for the player, several times if
 * wanted. OnOpen and OnChangeTab fill the list through ShowList, and OnClickGive reads the choice
 * from it together with the number typed in.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendBattleCoverData.h"
#include "masterdata/NorwendBattlePartsCategory.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Norwend.h"
#include "ui/widgets/ChosenTab.h"

using namespace Norwend::Zoz;

// Parts and covers for battles between Norwends, to be given to the player.
class UIDebugNorwendParts : public UIDebugPageBase {
private:
    enum class ListType { Weapon, Cover, Armor, Accessory };  // in the order of the tabs
    void OnOpen() override;
    void OnChangeTab();
    void ShowList(ListType type);
    void OnClickGive();

    BoundList<Toggle> tabs{"tabs", 4};
    Bound<UIDebugList> partsList{"partsList"};
    Bound<InputField> numInput{"numInput"};
    Handler onTab_{"OnChangeTab", this, &UIDebugNorwendParts::OnChangeTab},
        onGive_{"OnClickGive", this, &UIDebugNorwendParts::OnClickGive};
};
COMPONENT(UIDebugNorwendParts);

void UIDebugNorwendParts::OnOpen() {
    // The first tab stands for Weapon, so the list below must be given the same type.
    for (std::size_t i = 0; i < tabs.size(); ++i)
        tabs[i].Set(i == 0, false);
    ShowList(ListType::Weapon);
}
void UIDebugNorwendParts::OnChangeTab() {
    // While no tab is on, the list stays as it is.
    if (const auto type = ChosenTab<ListType>(tabs))
        ShowList(*type);
}

void UIDebugNorwendParts::ShowList(ListType type) {
    constexpr std::uint32_t kArmor = 3, kAccessory = 5;  // categories of parts
    const auto& tables = OrEmpty(Tables().PartialDataKVB);
    std::vector<UIDebugList::Row> rows;
    if (type == ListType::Cover)
        for (const auto& cover : AllRows(tables.NorwendBattleCoverTable))
            rows.push_back({cover->name.Str(), cover->norwendTableCode});
    else
        for (const auto& part : AllRows(tables.NorwendBattlePartsTable)) {
            // Weapons are told by the part's own category, armor and accessories by that of the
            // item behind it. A part without an item is left out even if it is a weapon, because
            // its line needs the item's rarity and level.
            const auto item = NorwendPartsTableHelper::GetItem(part->norwendPartCode);
            const bool isOfType = type == ListType::Weapon
                                      ? part->partsCategory == NorwendData::NorwendBattlePartsCategory::Weapon
                                      : item && item->category == (type == ListType::Armor ? kArmor : kAccessory);
            if (item && isOfType)
                rows.push_back({FormatText("{0} ★{1} Lv{2}", part->name.Str(), item->rarity,
                                           static_cast<std::uint32_t>(item->level)),
                                part->norwendPartCode});
        }
    partsList->Show(rows);
}
void UIDebugNorwendParts::OnClickGive() {
    constexpr std::uint32_t kMost = 100;
    const auto& part = partsList->chosen;
    // 250 becomes 100, and 0 asks for nothing.
    const auto count = std::min(StringParseHelper::Read_uint(numInput->Value()), kMost);
    // One grant for each piece: a count of 3 makes three grants with the same code.
    if (part && count)
        AskFor(std::vector(count, Grant{part->code}), part->name + " のリクエストを投げました");
}
