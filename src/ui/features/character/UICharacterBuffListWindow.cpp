/*
 * Lists the shares by which characters' parameters are raised or lowered, with the icons of those
 * each share applies to. The window sorts the parameters, gathers neighbours with the same rate
 * into one share, and gives each share to a cell, which shows it as a percentage.
 */
#include "UICharacterBuffListWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/BattleRegulationParameterData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UICharacterBuffListCell);
COMPONENT(UICharacterBuffListWindow);

void UICharacterBuffListCell::Setup(float value, const Rows<NorwendData::CharacterData>& characters) {
    // The rate is a factor: 1.5 is shown as 50, and 0.75 as -25.
    const float percent = (value - 1) * 100;
    UIUtility::SetActive(upBuffArrow, percent >= 1);
    UIUtility::SetActive(downBuffArrow, percent < 1);
    parameterRateLabel->text = FormatText(TextOf("DIC_CHARA_BUFF_WINDOW_RATE_FORMAT"), percent);
    icons_.Show(table, iconTemplate, characters, [](UIIcon& icon, const auto& character) {
        icon.Clear();  // who has no picture doesn't wear another's
        icon.Set(OrEmpty(character->personData).icon);
    });
}

// The strongest first; each character once for each share.
void UICharacterBuffListWindow::Setup(Parameters parameterList) {
    // The negated rate puts high rates first, while a lower priority number wins among equals.
    // Rates 1.2, 1.5 and 1.2 with priorities 2, 9 and 1 end up as 1.5, then 1.2 with priority 1,
    // then 1.2 with priority 2.
    std::stable_sort(parameterList.begin(), parameterList.end(), [](const auto& a, const auto& b) {
        return std::pair(-a->parameterRate, a->priority) < std::pair(-b->parameterRate, b->priority);
    });
    std::vector<std::pair<float, Rows<NorwendData::CharacterData>>> shares;
    for (const auto& parameter : parameterList) {
        const auto character = CharacterTableHelper::GetBaseCharacterData(parameter->categoryTarget);
        // Skipped before a share is opened, so no share is left without characters.
        if (!character)
            continue;
        // Comparing with the last share is enough only because the sorting has put equal rates
        // next to each other.
        if (shares.empty() || shares.back().first != parameter->parameterRate)
            shares.push_back({parameter->parameterRate, {}});
        auto& characters = shares.back().second;
        if (!Contains(characters, character))
            characters.push_back(character);
    }
    cells_.Show(table, cellTemplate, shares,
                [](UICharacterBuffListCell& cell, const auto& share) { cell.Setup(share.first, share.second); });
    // The cells are new, so the view goes back to its start.
    scrollView->ResetPosition();
}
