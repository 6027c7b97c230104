/*
 * Shows the characters that a skill summons as pages to swipe through, either at one rarity or
 * paired with those of the next level. Both SetCharacter overloads follow one order: remove the
 * old pages, work out the equipment bonus, pick the characters with SummonedAt, add a page for
 * each and hand them all to the pager. The pages are kept in summonCharacterStatsObjs_, which
 * links these steps.
 */
#include "UISkillSummonsDetailWindow.h"

#include <algorithm>

#include "SummonCharacterStats.h"
#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "masterdata/SkillActionSummonsData.h"
#include "models/character/CharacterStats.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UISkillSummonsDetailWindow);

namespace {

struct Summoned {
    Ptr<const NorwendData::SkillActionSummonsData> summons;
    std::uint64_t code;
};

// Each of them once.
std::vector<Summoned> SummonedAt(int rarity, const UISkillSummonsDetailWindow::SummonsList& summonsDataList) {
    std::vector<Summoned> all;
    for (const auto& summons : summonsDataList) {
        // Rarity counts from 1 and the codes from 0, so rarity 3 reads index 2. Rarity 0 or below
        // gives code 0 instead of wrapping round to a huge index.
        const auto code = rarity > 0 ? summons->characterCodes.Get(static_cast<std::size_t>(rarity) - 1) : 0;
        if (SummonCharacterStats::IsKnown(code) &&
            std::none_of(all.begin(), all.end(), [code](const auto& known) { return known.code == code; }))
            all.push_back({summons, code});
    }
    return all;
}

float GetSummonStatusUpCoeByEquipment(const UISkillSummonsDetailWindow::Equipment& equipInfos) {
    // The items add up in whole percent: 15 and 10 make 25, a bonus of 0.25.
    int sum = 0;
    for (const auto& equipment : equipInfos)
        sum +=
            CharacterStatsExtensions::ToValue(CharacterStats::AbilityItems::SummonStatusUp, equipment->NowArmorParam);
    return static_cast<float>(sum) / 100;
}

}  // namespace

void UISkillSummonsDetailWindow::OnWake() {
    scrollPageController->scrollView->onDragStarted.Add(this, &UISkillSummonsDetailWindow::OnDragStarted);
}

void UISkillSummonsDetailWindow::SetCharacter(const SummonsList& summonsDataList, const Equipment& equipInfos,
                                              int rarity, std::uint32_t level) {
    ClearSummonCharacterStats();
    const float bonus = GetSummonStatusUpCoeByEquipment(equipInfos);
    for (const auto& [summons, code] : SummonedAt(rarity, summonsDataList))
        AddPage().SetCharacter(*summons, code, level, bonus);
    ShowPages();
}

void UISkillSummonsDetailWindow::SetCharacter(const SummonsList& summonsDataList,
                                              const SummonsList& nextSummonsDataList, const Equipment& equipInfos,
                                              std::uint32_t level, int currentRarity, int nextRarity) {
    ClearSummonCharacterStats();
    const float bonus = GetSummonStatusUpCoeByEquipment(equipInfos);
    const auto now = SummonedAt(currentRarity, summonsDataList), next = SummonedAt(nextRarity, nextSummonsDataList);
    // Pairs go by position, up to the shorter list: 2 now and 3 next give 2 pages.
    for (std::size_t i = 0; i < std::min(now.size(), next.size()); ++i)
        AddPage().SetCharacter(*now[i].summons, now[i].code, *next[i].summons, next[i].code, level, bonus);
    ShowPages();
}

void UISkillSummonsDetailWindow::ClearSummonCharacterStats() {
    // ShowPages passes on whatever the list holds, so old pages have to go before new ones are
    // added.
    UIUtility::DeleteObjects(summonCharacterStatsObjs_);
}

SummonCharacterStats& UISkillSummonsDetailWindow::AddPage() {
    auto& page = *UIUtility::Instantiate(scrollPageController->centerSnap, summonCharacterStats);
    page.GetObject().SetActive(true);
    summonCharacterStatsObjs_.emplace_back(page);
    return page;
}

void UISkillSummonsDetailWindow::ShowPages() {
    std::vector<SceneObject*> pages;
    for (const auto& page : summonCharacterStatsObjs_)
        pages.push_back(&page->GetObject());
    // Called once all pages exist, since it takes the whole list.
    scrollPageController->Initialize(pages);
}
