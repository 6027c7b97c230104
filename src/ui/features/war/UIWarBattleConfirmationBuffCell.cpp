/*
 * Fills one cell with a skill's name and icon and an arrow, up for a help and down for a
 * hindrance. An effect is first reduced to its skill, and a null skill hides the cell.
 */
#include "UIWarBattleConfirmationBuffCell.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/PassiveSkillData.h"
#include "models/war/WarPlayers.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIWarBattleConfirmationBuffCell);

void UIWarBattleConfirmationBuffCell::Setup(const Shared<Norwend::Models::WarFieldEffectInfo>& effect, bool isBuff) {
    info = effect;
    // A missing effect and one that isn't enabled both end as null here; info keeps the effect in
    // either case.
    Setup(effect && effect->IsEnable ? effect->PassiveSkillData : nullptr, isBuff);
}
void UIWarBattleConfirmationBuffCell::Setup(Skill skillData, bool isBuff) {
    GetObject().SetActive(static_cast<bool>(skillData));
    if (!skillData)
        return;
    effectParamLabel->text = skillData->name.Str();
    icon->Set(skillData->icon);
    arrowUp->GetObject().SetActive(isBuff);
    arrowDown->GetObject().SetActive(!isBuff);
}
void UIWarBattleConfirmationBuffCell::SetupArenaRestoreBuffData() {
    // Sets just the arrows; name, icon and visibility stay as they were.
    arrowUp->GetObject().SetActive(true);
    arrowDown->GetObject().SetActive(false);
}
