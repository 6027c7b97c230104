/*
 * Lists the defenders of one side, pairing each with the effect of the facility that belongs to
 * the same player. The window takes the mixed objects of a field, keeps the ones that have a name
 * and then searches the full list again for each one's facility. The cell draws what it is handed
 * and searches nothing itself.
 */
#include "UIWarFieldSituationListWindow.h"

#include <algorithm>

#include "UIWarFieldEffect.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "masterdata/TextOf.h"
#include "models/war/WarModel.h"

COMPONENT(UIWarFieldSituationListCell);
COMPONENT(UIWarFieldSituationListWindow);

using Norwend::Models::WarModel;

void UIWarFieldSituationListCell::Setup(const UIWarFieldSituationMap::Thing& info, std::uint32_t effectId) {
    minimapNumberIconSprite->spriteName = WarModel::GetWarFieldMapEnemyNumberSpriteName(info.display_number);
    playerName->text = info.name;
    remainingLabel->text = WarModel::GetRemaingingPeopleString(info.live_character_count, info.total_character_count);
    defeatedLabel->SetActive(info.defeated);
    effect->Show(info.passive_code, effectId, info.defeated);
}

// Each of them with the facility that protects him.
void UIWarFieldSituationListWindow::Setup(const std::vector<UIWarFieldSituationMap::Thing>& infos, bool isAlly) {
    using Thing = UIWarFieldSituationMap::Thing;
    titleLabel->text =
        Norwend::Zoz::TextOf(isAlly ? "DIC_WAR_MENU_ALLY_MEMBER_INFO" : "DIC_WAR_MENU_ENEMY_MEMBER_INFO");
    std::vector<Thing> defenders;
    std::copy_if(infos.begin(), infos.end(), std::back_inserter(defenders),
                 [](const Thing& one) { return !one.name.empty(); });
    cells_.Show(uiGrid, cellTemplate, defenders, [&](UIWarFieldSituationListCell& cell, const Thing& defender) {
        // A facility is an entry with a non-zero effect_id, joined to the defender by
        // defense_player_id. If the defender has id 7 and an entry with id 7 has effect_id 31, the
        // cell gets 31; with no such entry it falls back to the defender's own effect_id.
        const auto facility = std::find_if(infos.begin(), infos.end(), [&](const Thing& one) {
            return one.effect_id && one.defense_player_id == defender.defense_player_id;
        });
        cell.Setup(defender, facility == infos.end() ? defender.effect_id : facility->effect_id);
    });
    scrollView->ResetPosition();
}
