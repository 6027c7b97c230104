#include "UIBattleNotices.h"

#include "battle/party/BattleManager.h"
#include "battle/party/PlayerBattleData.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"

COMPONENT(UIBattleLevelSyncNotify);
COMPONENT(UIBattleBoostItem);

void UIBattleLevelSyncNotify::Setup() {
    constexpr float kSeconds = 5;
    const auto battle = BattleManager::GetInstance();
    if (!battle)
        return;
    left_ = 0;
    for (const auto& [id, one] : battle->CharacterList)
        if (const auto* hero = dynamic_cast<const PlayerBattleData*>(one.Get());
            hero && hero->IsSelf() && hero->PlayerInformation.param_sync)
            left_ = kSeconds;
    notify->SetActive(left_ > 0);
}
void UIBattleLevelSyncNotify::OnFrame() {
    if (left_ > 0 && (left_ -= Time::Delta()) <= 0)
        notify->SetActive(false);
}

void UIBattleBoostItem::Clear() {
    boostRoot->SetActive(false);
}
void UIBattleBoostItem::OnUpdateBoostItem(std::uint32_t result, std::uint32_t value) {
    boostRoot->SetActive(!result);
    if (!result)
        itemEffectValueLabel->text = FormatText(Norwend::Zoz::TextOf("DIC_CMN_FORMAT_PERCENTAGE"), value);
}
