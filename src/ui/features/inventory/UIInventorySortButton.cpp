/*
 * Keeps the sort key and direction that the player chose among the keys a page offers. Offer
 * builds the choices from the table below, and SetSortKey picks from them alone. The direction is
 * held twice, in isDesc and in which key of a pair sortKey is, so a change of either goes through
 * SetSortKey to keep them together.
 */
#include "UIInventorySortButton.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/PopupList.h"
#include "masterdata/TextOf.h"
#include "sound/ChoiceSounds.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::TextOf;
using Key = Norwend::Models::InventorySortKey;

COMPONENT(UIInventorySortButton);

// Pairs each key with its opposite direction and its text. A key without a row here is dropped by
// Offer without a word.
static constexpr struct {
    Key key, desc;
    const char* label;
} kKeys[] = {
    {Key::Default, Key::DefaultDesc, "DIC_SORTKEY_DEFAULT"},
    {Key::Level, Key::LevelDesc, "DIC_SORTKEY_LEVEL"},
    {Key::Rarity, Key::RarityDesc, "DIC_SORTKEY_RARITY"},
    {Key::BattlePower, Key::BattlePowerDesc, "DIC_SORTKEY_BATTLEPOWR"},
    {Key::Name, Key::NameDesc, "DIC_SORTKEY_NAME"},
    {Key::Count, Key::CountDesc, "DIC_SORTKEY_COUNT"},
    {Key::Equipment, Key::EquipmentDesc, "DIC_SORTKEY_EQUIPMENT"},
    {Key::GetedAt, Key::GetedAtDesc, "DIC_SORTKEY_GETED_AT"},
    {Key::HP, Key::HPDesc, "DIC_SORTKEY_HP"},
    {Key::Defense, Key::DefenseDesc, "DIC_SORTKEY_DEFENSE"},
    {Key::SpeedCorrection, Key::SpeedCorrectionDesc, "DIC_SORTKEY_SPEED_CORRECTION"},
    {Key::Expiration, Key::ExpirationDesc, "DIC_SORTKEY_EXPIRATION"},
    {Key::UseStamina, Key::UseStaminaDesc, "DIC_SORTKEY_USE_STAMINA"},
};

void UIInventorySortButton::Initialize(const std::vector<Key>& keys) {
    // None is in no row, so Offer finds the old choice gone and falls back to the default.
    sortKey = Key::None;
    Offer(keys);
}
void UIInventorySortButton::Offer(const std::vector<Key>& keys) {
    offers_.clear();
    // The choices stand in the order of `keys`, not in that of the table.
    for (const Key key : keys)
        for (const auto& row : kKeys)
            if (row.key == key)
                offers_.push_back({row.key, row.desc, TextOf(row.label)});
    sortTypePopupList->items = GetLabels();
    const bool isOffered = std::any_of(offers_.begin(), offers_.end(), [this](const auto& offer) {
        return sortKey == offer.asc || sortKey == offer.desc;
    });
    if (isOffered)
        return;
    // If isDesc was true, this gives DefaultDesc and the next line turns it into Default. If it
    // was false, SetIsDesc returns early, so the arrows are set separately.
    SetSortKey(Key::Default);
    SetIsDesc(false);
    SetSortOrderWidget(isDesc);
}

std::vector<std::string> UIInventorySortButton::GetLabels() const {
    std::vector<std::string> labels;
    for (const OfferedKey& offer : offers_)
        labels.push_back(offer.label);
    return labels;
}

void UIInventorySortButton::SetSortKey(Key key) {
    for (const OfferedKey& offer : offers_)
        if (key == offer.asc || key == offer.desc) {
            // The direction comes from isDesc, not from the key passed: LevelDesc while ascending
            // gives Level.
            sortKey = isDesc ? offer.desc : offer.asc;
            sortTypePopupList->SetValue(offer.label, false);
            return;
        }
}

void UIInventorySortButton::SetIsDesc(bool desc) {
    // isDesc has its new value from here on, which SetSortKey below needs to pick the right key of
    // the pair.
    if (std::exchange(isDesc, desc) == desc)
        return;
    SetSortOrderWidget(desc);
    SetSortKey(sortKey);
}

void UIInventorySortButton::SetSortOrderWidget(bool desc) {
    UIUtility::SetActive(descSortButtonWidget, desc);
    UIUtility::SetActive(ascSortButtonWidget, !desc);
}

void UIInventorySortButton::OnChange() {
    PlayChoiceSounds();
    // The list gives back only the text, so the offer is found by its label.
    const std::string chosen = sortTypePopupList->Value();
    for (const OfferedKey& offer : offers_)
        if (offer.label == chosen)
            return SetSortKey(offer.asc);
}

void UIInventorySortButton::OnChangeSortOrder() {
    PlayChoiceSounds();
    SetIsDesc(!isDesc);
}
