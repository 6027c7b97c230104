/*
 * Lists characters by base code, then offers the chosen one's rarities, evolution items, gear and
 * costumes as grants. OnWake fills the list and hides itemRoot until OnChosen has filled rows_,
 * from which the other buttons work. All grants go through Send, which drops empty codes before
 * AskFor.
 */
#include <algorithm>
#include <map>
#include <set>

#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/lookups/Characters.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

// A character at any of its rarities, with all that belongs to it: what it takes to evolve, its gear and its costumes.
class UIDebugAddCharaItem : public UIDebugPageBase {
private:
    using Character = NorwendData::CharacterData;
    void OnWake() override;
    void OnChosen(const UIDebugList::Row& row);
    void Send(std::vector<Grant> things);
    void OnClickEvoItems();
    void OnClickEquipItems();
    void OnClickPremiumCostume();

    Bound<UIDebugList> characterList{"characterList"};
    Bound<SceneObject> itemRoot{"itemRoot"};  // once somebody is chosen
    Bound<Label> nameLabel{"nameLabel"};
    BoundList<Button> rarityButtons{"rarityButtons", 6};  // from 1 on
    using Me = UIDebugAddCharaItem;
    Handler onEvo_{"OnClickEvoItems", this, &Me::OnClickEvoItems},
        onEquip_{"OnClickEquipItems", this, &Me::OnClickEquipItems},
        onCostume_{"OnClickPremiumCostume", this, &Me::OnClickPremiumCostume};
    std::vector<Ptr<const Character>> rows_;  // of the chosen one, by rarity
};
COMPONENT(UIDebugAddCharaItem);

static bool CanGet(const NorwendData::CharacterData& row) {
    return row.baseCharacterCode && !row.ungetable && CharacterTableHelper::IsGetCharacter(row.baseCharacterCode);
}

void UIDebugAddCharaItem::OnWake() {
    // Rows of one character may differ in name. The greatest string wins, so an empty name loses
    // to any other and the order of the table doesn't matter.
    std::map<std::uint64_t, std::string> names;  // by base code
    for (const auto& [code, row] : Tables().CharacterTable)
        if (row && CanGet(*row))
            names[row->baseCharacterCode] = std::max(names[row->baseCharacterCode], row->name.Str());
    std::vector<UIDebugList::Row> rows;
    for (const auto& [baseCode, name] : names)
        rows.push_back({name, baseCode});
    characterList->Show(rows);
    characterList->onChosen = {this, &Me::OnChosen};
    itemRoot->SetActive(false);
}
// chosen.code is a base code, as OnWake put it in the list. rows_ is emptied first, so nothing of
// the character chosen before is left in later grants.
void UIDebugAddCharaItem::OnChosen(const UIDebugList::Row& chosen) {
    rows_.clear();
    for (const auto& row : CharacterTableHelper::GetByBaseCharacterCodes(chosen.code))
        if (CanGet(*row))
            rows_.push_back(row);
    itemRoot->SetActive(true);
    nameLabel->text = chosen.name;
    // Button 0 stands for rarity 1 and button 5 for rarity 6. A rarity without a row that isn't an
    // avatar has its button hidden. Avatars stay in rows_, so their costs and gear still count.
    for (std::size_t i = 0; i < rarityButtons.size(); ++i) {
        const auto row = std::find_if(rows_.begin(), rows_.end(), [=](const auto& one) {
            return one->rarity == static_cast<int>(i) + 1 && !CharacterTableHelper::IsAvatar(one);
        });
        UIUtility::SetActive(&rarityButtons[i], row != rows_.end());
        // The code is captured by value, because the next choice refills rows_.
        if (row != rows_.end())
            rarityButtons[i].onClick.Set(this, [this, code = (*row)->code] { Send({{code}}); });
    }
}

// An empty gear slot has code 0 and is removed here, so callers need not check. The number in the
// message is what remains.
void UIDebugAddCharaItem::Send(std::vector<Grant> things) {
    std::erase_if(things, [](const Grant& thing) { return !thing.itemCode; });
    AskFor(things, FormatText("Things asked for: {0}", things.size()));
}
// Costs are not added up: an item needed at two rarities makes two grants, each with its own
// count.
void UIDebugAddCharaItem::OnClickEvoItems() {
    std::vector<Grant> things;
    for (const auto& row : rows_)
        for (const auto& cost : Tables().EvolutionCostTable.Find(OrEmpty(row->evolution).evolutionCostCode))
            things.push_back({cost.itemCode, cost.count});
    Send(things);
}
void UIDebugAddCharaItem::OnClickEquipItems() {
    // A set, so that gear shared by several rarities is granted once.
    std::set<std::uint64_t> codes;
    for (const auto& row : rows_)
        codes.insert({row->defaultSlot1EquipItem, row->defaultSlot2EquipItem});
    std::vector<Grant> things;
    for (const std::uint64_t code : codes)
        things.push_back({code});
    Send(things);
}
void UIDebugAddCharaItem::OnClickPremiumCostume() {
    std::vector<Grant> things;
    // All of rows_ share one base code, so the first is enough to compare with.
    for (const auto& [code, costume] : Tables().CostumeTable)
        if (costume && !rows_.empty() && costume->baseCharacterCode == rows_[0]->baseCharacterCode)
            things.push_back({costume->code});
    Send(things);
}
