#include "CardSortButton.h"

#include "core/settings/MyPlayerPrefs.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "masterdata/TextOf.h"
#include "sound/ChoiceSounds.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(CardSortButton);

using namespace Norwend::Zoz;
using Norwend::Models::CardSorting;
using Norwend::Models::CardSortKey;

namespace {

struct Way {
    CardSortKey key;
    const char* text;
};
constexpr Way kWays[] = {{CardSortKey::Default, "DIC_CARD_SORTKEY_DEFAULT"},
                         {CardSortKey::Level, "DIC_CARD_SORTKEY_LEVEL"},
                         {CardSortKey::Rarity, "DIC_CARD_SORTKEY_RARITY"},
                         {CardSortKey::TotalParameter, "DIC_CARD_SORTKEY_TOTAL_PARAMETER"},
                         {CardSortKey::TotalParameterBonus, "DIC_CARD_SORTKEY_TOTAL_PARAMETER_BONUS"},
                         {CardSortKey::Name, "DIC_CARD_SORTKEY_NAME"},
                         {CardSortKey::GetedAt, "DIC_CARD_SORTKEY_GETED_AT"},
                         {CardSortKey::ParamHp, "DIC_CARD_PARAMETER_HP"},
                         {CardSortKey::ParamPAtk, "DIC_CARD_PARAMETER_FATK"},
                         {CardSortKey::ParamMAtk, "DIC_CARD_PARAMETER_MATK"},
                         {CardSortKey::ParamPDef, "DIC_CARD_PARAMETER_FDEF"},
                         {CardSortKey::ParamMDef, "DIC_CARD_PARAMETER_MDEF"}};

}  // namespace

void CardSortButton::Initialize() {
    sortTypePopupList->Clear();
    for (const Way& way : kWays)
        sortTypePopupList->AddItem(TextOf(way.text), way.key);
    isDesc_ = MyPlayerPrefs::GetInt(CARD_SORT_KEY_ORDER_DESC, 1) != 0;
    const auto key = static_cast<CardSortKey>(
        MyPlayerPrefs::GetInt(CARD_SORT_KEY_ID_KEY, static_cast<std::int32_t>(CardSortKey::Default)));
    SetSortKey(CardSorting::Directed(key, isDesc_));  // as the arrow shows, also before the player has chosen any
}

void CardSortButton::SetSortKey(CardSortKey key) {
    sortKey_ = key;
    MyPlayerPrefs::SetInt(CARD_SORT_KEY_ID_KEY, static_cast<std::int32_t>(key));
    for (const Way& way : kWays)
        if (way.key == CardSorting::Rising(key))
            sortTypePopupList->SetValue(sortTypeLabel->text = TextOf(way.text), false);
    UIUtility::SetActive(ascButton, !isDesc_);
    UIUtility::SetActive(descButton, isDesc_);
}

void CardSortButton::SetIsDesc(bool isDesc) {
    if (isDesc == isDesc_)
        return;
    isDesc_ = isDesc;
    MyPlayerPrefs::SetInt(CARD_SORT_KEY_ORDER_DESC, isDesc);
    SetSortKey(CardSorting::Directed(sortKey_, isDesc));
}

void CardSortButton::OnChange() {
    PlayChoiceSounds();
    if (const auto* key = std::any_cast<CardSortKey>(&sortTypePopupList->Data()))
        SetSortKey(CardSorting::Directed(*key, isDesc_));
}
void CardSortButton::OnChangeSortOrder() {
    PlayChoiceSounds();
    SetIsDesc(!isDesc_);
}
