#include "UIFieldRaidCharacterInfo.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/managers/RaidManager.h"
#include "masterdata/RaidData.h"
#include "masterdata/RaidLevelLimitedParamData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Towers.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/raid/UIRaidDetailWindow.h"
#include "ui/windows/FreeRoom.h"
#include "world/objects/FieldObjectData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIFieldRaidCharacterInfo);

void UIFieldRaidCharacterInfo::SetTarget(Object& boss) {
    Attach(boss);
    isInitialize = false;
    Start(AskForNews());
}
Routine UIFieldRaidCharacterInfo::AskForNews() {
    for (;;) {
        if (const auto raids = RaidManager::GetInstance())
            raids->SendRequestRaidInformation();
        co_await Seconds(updateTimeInterval);
    }
}

float UIFieldRaidCharacterInfo::ScaleFactor(float range) const {
    return Maths::InverseLerp(range, visiablePerfectDistance, DistanceToSelf());
}
void UIFieldRaidCharacterInfo::OnFrame() {
    constexpr std::uint32_t kFight = 2;
    const auto raids = RaidManager::GetInstance();
    const bool isFight = raids && raids->RaidInfo.phase == kFight;  // which it may hear after it has come
    const float range = isFight ? visibleDistance.Get() : 0;
    const bool isSeen = Hang(range);
    isNear_ = isFight && Target() && DistanceToSelf() < visiablePerfectDistance;
    if (auto* panel = isSeen ? GetObject().Find<Panel>() : nullptr)
        panel->alpha = ScaleFactor(range);
    if (!isSeen || !SetSpecInfo())
        return;
    const auto& raid = raids->RaidInfo.raid_base;
    coreHPBar->SetValue(raid.maxhp ? static_cast<float>(raid.hp) / static_cast<float>(raid.maxhp) : 0);
    if ((timeLabelUpdateWaitTime -= Time::Delta()) > 0)
        return;
    timeLabelUpdateWaitTime = 1;
    const auto seconds =
        static_cast<int>(std::max(raids->LimitNextPhaseTime.SecondsSince(Norwend::GameTime::DateTimeNow()), 0.0));
    const auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    remainTimeLabel->text = FormatText(TextOf("DIC_FIELD_RAID_CHARACTERINFO_REMAINTIME_FORMAT"), seconds / 3600,
                                       twoDigits(seconds / 60 % 60), twoDigits(seconds % 60));
}

std::optional<Rect> UIFieldRaidCharacterInfo::Covered() const {
    const auto* panel = GetObject().Find<Panel>();
    const bool isSeen = ActionRootObject->IsActiveInHierarchy() && (!panel || panel->alpha > FreeRoom::kOpaque);
    const auto* ground = isSeen ? ActionRootObject->Find<RectWidget>() : nullptr;
    return ground ? std::optional(FreeRoom::PlaceOf(*ground)) : std::nullopt;
}

bool UIFieldRaidCharacterInfo::SetSpecInfo() {
    const auto raids = RaidManager::GetInstance();
    const auto& raid = raids->RaidInfo;
    if (isInitialize || !raids->RaidTableData || !raid.raid_base.raidid)
        return isInitialize;
    isInitialize = true;
    nameLabel->text = FormatText(TextOf("DIC_FIELD_CHARACTERINFO_LVNAME_FORMAT"), raid.raid_base.level,
                                 raids->RaidTableData->name.Str());
    noEnterSprite->SetActive(!raid.join_battle);
    levelSyncSprite->SetActive(IsTeamTooStrong(raid.raid_base.level));
    return true;
}

// Then it fights there with less than it has.
bool UIFieldRaidCharacterInfo::IsTeamTooStrong(std::uint32_t raidLevel) {
    const auto limit = RaidLevelLimitedParamTableHelper::GetRaidLevelLimitedParamData(raidLevel);
    const auto team = BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam();
    if (!limit || !team)
        return false;
    return std::any_of(team->FormationSlots.begin(), team->FormationSlots.end(), [&](const auto& slot) {
        const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(slot.Serial);
        const auto now = character ? character->ParameterInfo() : nullptr;
        return now && (std::cmp_greater(now->Hp, limit->limit_hp) || now->PhysicsAttack > limit->limit_physics_attack ||
                       now->PhysicsDefense > limit->limit_physics_defense ||
                       now->MagicAttack > limit->limit_magic_attack || now->MagicDefense > limit->limit_magic_defense ||
                       now->Speed > limit->limit_speed || now->Intellect > limit->limit_intellect);
    });
}

void UIFieldRaidCharacterInfo::OnClickDisplayScoreBoard() {
    if (const auto raids = RaidManager::GetInstance())
        UIRaidDetailWindow::OpenFor(raids->RaidInfo.raid_base.raidid, raids->RaidInfo.phase_next_at);
}
