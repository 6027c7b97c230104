/*
 * Lists the Enigma's bosses other than the core beside the map, ordered by their index in the
 * block's NPC table. OnShown rebuilds the cells and then hides the buffs, so each opening starts
 * with them folded; two buttons switch them through ShowBuffs.
 */
#include "MapEnigmaBosses.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/features/enigma/UIEnigmaPassiveInfo.h"
#include "world/objects/MobFieldData.h"

using namespace Norwend::Models;

COMPONENT(UIEnigmaMediumBossInfoCell);
COMPONENT(MapEnigmaBosses);

void UIEnigmaMediumBossInfoCell::SetUp(const FieldEnigmaBossData& boss) {
    numberSprite->spriteName = boss.MediumBossSpriteName();
    bossHpBar->SetValue(boss.CurrentHpRate());
    // Kept for ShowBuff, which leaves the container closed for a boss without a buff.
    hasBuff_ = passiveInfo->Set(boss);
}

void MapEnigmaBosses::OnShown() {
    const auto& enigma = EnigmaModel::Get();
    // Outside the Enigma the list is empty, which also hides both buttons.
    auto bosses = enigma.IsNowEnigmaMode() ? enigma.GetFieldEnigmaBossList() : std::vector<FieldEnigmaBossData>();
    std::erase_if(bosses, [](const auto& boss) { return boss.IsCore(); });
    std::stable_sort(bosses.begin(), bosses.end(), [](const auto& a, const auto& b) {
        return a.MobFieldData->BlockNpcTableIndex() < b.MobFieldData->BlockNpcTableIndex();
    });
    cells_.Show(enigmaMediumBossTable, enigmaMediumBossTemplate, bosses,
                [](UIEnigmaMediumBossInfoCell& cell, const auto& boss) { cell.SetUp(boss); });
    ShowBuffs(false);
}
void MapEnigmaBosses::ShowBuffs(bool on) {
    for (const auto& cell : cells_)
        cell->ShowBuff(on);
    // One button shows at a time, and none without cells.
    showEnigmaBuffButton->SetActive(!on && cells_.size() > 0);
    hideEnigmaBuffButton->SetActive(on && cells_.size() > 0);
}
