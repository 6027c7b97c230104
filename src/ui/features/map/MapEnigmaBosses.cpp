#include "MapEnigmaBosses.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/features/enigma/UIEnigmaPassiveInfo.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;

COMPONENT(UIEnigmaMediumBossInfoCell);
COMPONENT(MapEnigmaBosses);

void UIEnigmaMediumBossInfoCell::SetUp(const FieldEnigmaBossData& boss) {
    numberSprite->spriteName = boss.MediumBossSpriteName();
    bossHpBar->SetValue(boss.CurrentHpRate());
    buffContainer->SetActive(passiveInfo->Set(boss));
}

void MapEnigmaBosses::OnShown() {
    UIUtility::DeleteObjects(cells_);
    const auto& enigma = EnigmaModel::Get();
    auto bosses = enigma.IsNowEnigmaMode() ? enigma.GetFieldEnigmaBossList() : std::vector<FieldEnigmaBossData>();
    std::erase_if(bosses, [](const auto& boss) { return boss.IsCore(); });
    std::stable_sort(bosses.begin(), bosses.end(), [](const auto& a, const auto& b) {
        return a.MobFieldData->BlockNpcTableIndex() < b.MobFieldData->BlockNpcTableIndex();
    });
    for (const auto& boss : bosses) {
        auto& cell = *UIUtility::Instantiate(enigmaMediumBossTable, enigmaMediumBossTemplate);
        cell.GetObject().SetActive(true);
        cell.SetUp(boss);
        cells_.emplace_back(cell);
    }
}
