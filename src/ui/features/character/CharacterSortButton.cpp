/*
 * Offers the sort keys in a popup and keeps the chosen key and direction in the player's
 * preferences. Initialize must run first, and again after the hidden keys change, since it builds
 * the offered rows that the other methods search. Each row pairs an ascending with a descending
 * key, so the direction is part of the key, and isDesc_ says which half of the pair to take.
 * Changes of key go through SetSortKey, which saves the key and updates the popup.
 */
#include "CharacterSortButton.h"

#include <algorithm>

#include "core/settings/MyPlayerPrefs.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/PopupList.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "models/inventory/InventoryFilterModel.h"
#include "sound/ChoiceSounds.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Models::InventoryFilterModel;
using Norwend::Zoz::TextOf;

COMPONENT(CharacterSortButton);

static constexpr const char* CHARACTER_SORT_KEY_ID_KEY = "CharacterSortKeyId";
static constexpr const char* CHARACTER_SORT_KEY_ORDER_DESC = "CharacterSortOrderDesc";

using enum Norwend::Models::InventorySortKey;
// The popup lists the rows in this order. The default row has to stay first, because RowOf falls
// back to it.
const CharacterSortButton::Row CharacterSortButton::kRows[] = {
    {"DIC_SORTKEY_ADVICE", Default, DefaultDesc},
    {"DIC_SORTKEY_IN_TEAM_DECK", InTeamDeck, InTeamDeckDesc},
    {"DIC_SORTKEY_LEVEL", Level, LevelDesc},
    {"DIC_SORTKEY_RARITY", Rarity, RarityDesc},
    {"DIC_SORTKEY_BATTLEPOWR", BattlePower, BattlePowerDesc},
    {"DIC_SORTKEY_NAME", Name, NameDesc},
    {"DIC_SORTKEY_COST", Cost, CostDesc},
    {"DIC_SORTKEY_CAMPAIGN", Campaign, CampaignDesc},
    {"DIC_SORTKEY_CHARACTER_GETED_AT", GetedAt, GetedAtDesc},
    {"DIC_SORTKEY_STATUS_HP", HP, HPDesc},
    {"DIC_SORTKEY_STATUS_ATK", Attack, AttackDesc},
    {"DIC_SORTKEY_STATUS_MAT", MagicAttack, MagicAttackDesc},
    {"DIC_SORTKEY_STATUS_DEF", Defense, DefenseDesc},
    {"DIC_SORTKEY_STATUS_MDF", MagicDefense, MagicDefenseDesc},
    {"DIC_SORTKEY_ENIGMA_PARAM_UP", EnigmaScoreUp, EnigmaScoreUpDesc, true},
    {"DIC_SORTKEY_ENIGMA_STAMINA", EnigmaStamina, EnigmaStaminaDesc, true},
    {"DIC_SORTKEY_DECK_COST", DeckCost, DeckCostDesc},
};

void CharacterSortButton::Initialize() {
    rows_.clear();
    std::vector<std::string> labels;
    for (const Row& row : kRows) {
        // Hiding either direction hides the whole row. The default row stays even then, so the
        // popup is never empty.
        const bool isHidden = Contains(hidden_, row.ascending) || Contains(hidden_, row.descending);
        if ((isHidden && row.ascending != Default) ||
            (row.isOnlyInEnigma && !Norwend::Models::EnigmaModel::Get().IsNowEnigmaMode()))
            continue;
        rows_.push_back(&row);
        labels.push_back(TextOf(row.label));
    }
    sortTypePopupList->items = labels;
    // Without a saved choice the order is descending.
    isDesc_ = MyPlayerPrefs::GetInt(CHARACTER_SORT_KEY_ORDER_DESC, 1) != 0;
    auto key = static_cast<InventorySortKey>(MyPlayerPrefs::GetInt(CHARACTER_SORT_KEY_ID_KEY, 1));
    // The list goes the way that the arrow shows, also before the player has chosen any.
    if (const Row& row = RowOf(rows_, key); key == row.ascending || key == row.descending)
        key = isDesc_ ? row.descending : row.ascending;
    SetSortKey(key);
    ShowDirection();
}

// The first one stands for keys that aren't offered now.
const CharacterSortButton::Row& CharacterSortButton::RowOf(const std::vector<const Row*>& rows, InventorySortKey key) {
    const auto found = std::find_if(rows.begin(), rows.end(),
                                    [key](const Row* row) { return row->ascending == key || row->descending == key; });
    return found == rows.end() ? kRows[0] : **found;
}

Norwend::Models::InventorySortKey CharacterSortButton::SortKey(InventorySortType purpose) const {
    using enum Norwend::Models::InventorySortType;
    // For these purposes the two default keys change places, so a list under DefaultDesc is sorted
    // by Default. Other keys, such as LevelDesc, stay as chosen. The saved key isn't touched.
    const bool wantsWeak = purpose == MonsterDischarge || purpose == RecycleMonster || purpose == Training;
    if (wantsWeak && sortKey_ == InventorySortKey::DefaultDesc)
        return InventorySortKey::Default;
    return wantsWeak && sortKey_ == InventorySortKey::Default ? InventorySortKey::DefaultDesc : sortKey_;
}

void CharacterSortButton::SetSortKey(InventorySortKey value) {
    // Sorting by cost also makes the icons show the cost. Other keys leave the icons as they are.
    if (value == Cost || value == CostDesc)
        InventoryFilterModel::Get().Character.IconDisp = InventoryFilterModel::eIconDisp::Cost;
    MyPlayerPrefs::SetInt(CHARACTER_SORT_KEY_ID_KEY, static_cast<std::int32_t>(value));
    sortKey_ = value;
    const std::string label = TextOf(RowOf(rows_, value).label);
    sortTypePopupList->SetValue(label, false);
}

void CharacterSortButton::SetIsDesc(bool value) {
    if (isDesc_ == value)
        return;
    isDesc_ = value;
    MyPlayerPrefs::SetInt(CHARACTER_SORT_KEY_ORDER_DESC, value);
    // Takes the other half of the same pair, as from Level to LevelDesc. If the current key isn't
    // offered, this moves to the default row.
    const Row& row = RowOf(rows_, sortKey_);
    SetSortKey(value ? row.descending : row.ascending);
    ShowDirection();
}
void CharacterSortButton::ShowDirection() {
    UIUtility::SetActive(ascButton, !isDesc_);
    UIUtility::SetActive(descButton, isDesc_);
}

void CharacterSortButton::OnChange() {
    PlayChoiceSounds();
    const std::string& chosen = sortTypePopupList->Value();
    // The popup gives back only the translated text, so the row is found by its label. An unknown
    // text changes nothing.
    const auto row =
        std::find_if(rows_.begin(), rows_.end(), [&](const Row* offered) { return TextOf(offered->label) == chosen; });
    if (row != rows_.end())
        SetSortKey(isDesc_ ? (*row)->descending : (*row)->ascending);
}
void CharacterSortButton::OnChangeSortOrder() {
    PlayChoiceSounds();
    SetIsDesc(!isDesc_);
}

void CharacterSortButton::SetupObjectState(bool state) {
    UIUtility::SetActive(sortTypePopupList, state);
    // Showing brings back just the arrow of the current direction, while hiding has to switch off
    // both.
    if (state)
        return ShowDirection();
    UIUtility::SetActive(ascButton, false);
    UIUtility::SetActive(descButton, false);
}
