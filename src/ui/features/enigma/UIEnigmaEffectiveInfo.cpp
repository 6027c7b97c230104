/*
 * Fills the panel with the characters who earn more in an Enigma and the passive effects of both
 * sides. Setup runs one routine for allies and enemies alike, which drops empty codes, hides a
 * side that has none and gives each other code to a UIEnigmaBuffCell. The characters come from the
 * master data by the Enigma's code, the effects from the caller.
 */
#include "UIEnigmaEffectiveInfo.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/EnigmaCharacterBuffData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIEnigmaBuffCell);
COMPONENT(UIEnigmaEffectiveInfo);

using namespace Norwend::Zoz;

bool UIEnigmaBuffCell::Setup(std::uint32_t skillCode) {
    const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(skillCode);
    // The result tells the caller whether to show the cell, as its labels are left untouched here.
    if (!skill)
        return false;
    buffIcon->Set(skill->icon);
    buffNameLabel->text = skill->name.Str();
    descriptionLabel->text = skill->description.Str();
    buffNameLabel->color = skill->isBuff ? buffTextColor.Get() : debuffTextColor.Get();
    arrowUp->SetActive(skill->isBuff);
    arrowDown->SetActive(!skill->isBuff);
    return true;
}

void UIEnigmaEffectiveInfo::Setup(std::uint32_t enigmaCode, const Codes& allyPassiveCodeList,
                                  const Codes& enemyPassiveCodeList) {
    SetScoreUpCharacter(enigmaCode);
    const auto show = [this](auto& cells, auto& table, auto& root, Codes codes) {
        // A code of 0 stands for no effect, so {0, 12, 0, 7} becomes {12, 7}. The list is a copy,
        // and the caller's stays whole.
        std::erase(codes, 0u);
        root->SetActive(!codes.empty());
        cells.Show(table, passiveCellBase, codes,
                   [](UIEnigmaBuffCell& cell, std::uint32_t code) { cell.GetObject().SetActive(cell.Setup(code)); });
    };
    show(allyPassiveCellList, allyPassiveTable, allyRoot, allyPassiveCodeList);
    show(enemyPassiveCellList, enemyPassiveTable, enemyRoot, enemyPassiveCodeList);
    // The scroll view is optional: the panel may be placed without one.
    if (auto* view = GetObject().FindBelow<ScrollView>())
        view->ResetPosition();
}

void UIEnigmaEffectiveInfo::SetScoreUpCharacter(std::uint32_t enigmaCode) {
    std::vector<Ptr<const NorwendData::CharacterData>> characters;
    // Here param is a character's code. Rows whose character isn't found are left out, and without
    // any character the whole section is hidden.
    for (const auto& row : AllRows(EnigmaCharacterBuffTableHelper::GetEnigmaCharacterBuffDataList(enigmaCode)))
        if (const auto character = CharacterTableHelper::GetBaseCharacterData(row->param))
            characters.push_back(character);
    scoreUpRoot->SetActive(!characters.empty());
    scoreUpCharaIconList.Show(scoreUpCharacterTable, scoreUpCharacterIcon, characters,
                              [](UIItemDataIcon& icon, const auto& character) { icon.Setup(*character); });
}
