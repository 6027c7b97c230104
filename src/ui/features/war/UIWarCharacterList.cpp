/*
 * Lines up the characters of three groups in one run of cells, at most maxCells. Show pairs each
 * character with its fate, and Set turns that into the filter, the icon and the health bar of a
 * cell.
 */
#include "UIWarCharacterList.h"

#include "engine/ComponentType.h"
#include "engine/Slider.h"
#include "masterdata/lookups/Characters.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIWarCharacterCell);
COMPONENT(UIWarCharacterList);

using namespace Norwend::Zoz;

void UIWarCharacterCell::Set(const Character& character, Fate fate) {
    deadFilterObject->SetActive(fate == Fate::DeadBefore);
    killFilterObject->SetActive(fate == Fate::Killed);
    const auto data = CharacterTableHelper::GetCharacterData(character.character_code,
                                                             static_cast<NorwendData::GENDER>(character.gender));
    // A character without master data clears the icon, so the cell doesn't keep an earlier one's.
    if (data)
        icon->SetupWithLevel(*data, static_cast<int>(character.level));
    else
        icon->Clear();
    hpBar->SetValue(character.hprate, false);
}

void UIWarCharacterList::Show(const Characters& alreadyDead, const Characters& dead, const Characters& live) {
    using Fate = UIWarCharacterCell::Fate;
    std::vector<std::pair<const UIWarCharacterCell::Character*, Fate>> all;
    // The order decides who is left out when room runs short: with 2 dead before, 1 killed and 4
    // alive, a limit of 6 drops the last of the living.
    for (const auto& [characters, fate] :
         {std::pair(&alreadyDead, Fate::DeadBefore), std::pair(&dead, Fate::Killed), std::pair(&live, Fate::Alive)})
        for (const auto& character : *characters)
            if (all.size() < static_cast<std::size_t>(maxCells.Get()))
                all.emplace_back(&character, fate);
    cells_.Show(characterCellGrid, characterCellTemplate, all,
                [](UIWarCharacterCell& cell, const auto& one) { cell.Set(*one.first, one.second); });
}
