/*
 * Fills a developer window with the fighters of a colosseum battle, either as their cards describe
 * them or as they stand on the map. Reload picks the objects for the chosen display, sorts them
 * into two teams and hands each to a cell's Setup, which works out equipment, base values and
 * passive gains. The numbers are those of the last Reload, which runs when the window is shown, on
 * the reload button and when a toggle changes. The small menu at the end opens this window and
 * deletes it again when the menu itself is removed.
 */
#include "UIColosseumCharacterStatusWindow.h"

#include <cmath>

#include "app/GameMainObject.h"
#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumObjectData.h"
#include "devtools/DebugManager.h"
#include "devtools/UIBattleMonitorWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/ItemData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/STATUS.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "models/character/CharacterParameterInfo.h"
#include "protocol/enum_effecttype.h"
#include "ui/features/colosseum/battle/UIColosseumBattleMainOnline.h"
#include "ui/features/colosseum/battle/UIColosseumTimerControllerOnline.h"
#include "ui/windows/WindowManager.h"
#include "world/states/ConditionController.h"

COMPONENT(UIColosseumCharacterCell);
COMPONENT(UIColosseumCharacterStatusWindow);
COMPONENT(UIDebugColosseumMenu);

using namespace Norwend::Zoz;
using namespace Norwend::Models;
using NorwendData::STATUS;

// ---- One of them

UIColosseumCharacterCell::Rates UIColosseumCharacterCell::CalcPassiveStatusRates(
    const NorwendData::CharacterData& character) {
    using Effect = Norwend::Network::mission_protocol::enum_effecttype;
    // The order must match Rates, the bases in Setup and the status labels, because all of them
    // are joined by index alone.
    static constexpr std::int32_t kEffects[] = {Effect::rate_physics_attack, Effect::rate_magic_attack,
                                                Effect::rate_physics_defence, Effect::rate_magic_defence};
    Rates rates{};
    if (!character.skill)
        return rates;
    // Several skills with the same effect add up: 10 and 5 give 15. A code without a row in the
    // table is passed over, and other kinds of effect add 0.
    for (const std::uint32_t code : character.skill->passiveSkillCodeList)
        if (const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(code))
            for (std::size_t i = 0; i < rates.size(); ++i)
                rates[i] += static_cast<std::int32_t>(skill->effectType) == kEffects[i] ? skill->effectValue : 0;
    return rates;
}
// The sign is written apart from the number, hence the absolute value: a gain of -120 becomes
// "－120", and 0 becomes "±0". The rate keeps whatever sign it has.
std::string UIColosseumCharacterCell::PassiveText(std::int64_t gain, double rate) {
    const char* sign = gain > 0 ? "＋" : gain < 0 ? "－" : "±";
    return FormatText("{0}{1}\n({2}%)", sign, std::abs(gain), rate);
}

static Ptr<const NorwendData::ItemData> EquipmentOf(const ColosseumObjectData& data, std::size_t place,
                                                    std::uint64_t usual) {
    // The avatar list may be shorter than the place asked for, or hold something that is no
    // equipment. Both cases fall back to the usual item, and the result can still be null.
    const auto& avatar = data.ColosseumCharacterData.avatar;
    const auto item = place < avatar.size() ? ItemTableHelper::GetEquipment(avatar[place]) : nullptr;
    return item ? item : ItemTableHelper::GetEquipment(usual);
}

void UIColosseumCharacterCell::Setup(const ColosseumObjectData& data, bool isOnMap) {
    constexpr std::size_t kCostume = 5, kMain = 6, kSub = 7;
    const auto& row = OrEmpty(data.CharacterData);
    const auto& record = data.ColosseumCharacterData;
    nameLabel->text = FormatText("{0}\n{1}, Lv {2}\n{3}", row.name.Str(), row.code, record.level.level,
                                 kCostume < record.avatar.size() ? record.avatar[kCostume] : 0);
    const auto main = EquipmentOf(data, kMain, row.defaultSlot1EquipItem),
               sub = EquipmentOf(data, kSub, row.defaultSlot2EquipItem);
    std::string worn;
    for (const auto& item : {main, sub})
        if (item)
            worn += FormatText("★{0} {1}\n", item->rarity, item->name.Str());
    equipmentLabel->text = worn;

    // If there are no parameters for this character and level, a default-constructed set takes
    // their place, so the code below needs no further checks.
    const auto parameters = CharacterParameterInfo::GetCharacterParameterInfo(row, data.Level);
    const CharacterParameterInfo usual;
    const auto& own = parameters ? *parameters : usual;
    // Adds what the main and the sub item give to one value. An item that is missing or has no
    // base parameters counts as 0.
    const auto with = [&](std::int32_t value, STATUS status) {
        for (const auto& item : {main, sub})
            value += item && item->baseParam ? item->baseParam->Get(status) : 0;
        return value;
    };
    const std::int32_t bases[] = {with(own.PhysicsAttack, STATUS::ATK), with(own.MagicAttack, STATUS::MATK),
                                  with(own.PhysicsDefense, STATUS::DEF), with(own.MagicDefense, STATUS::MDEF)};
    const Rates rates = CalcPassiveStatusRates(row);
    for (std::size_t i = 0; i < rates.size(); ++i) {
        // Cut off towards zero, not rounded: 15% of 333 is 49.95, so the gain is 49 and the label
        // shows 382.
        const auto gain = static_cast<std::int32_t>(rates[i] / 100 * bases[i]);
        statusLabels[i].text = FormatText("{0}\n{1}", bases[i] + gain, PassiveText(gain, rates[i]));
    }
    // Here the gain is worked out backwards, from the battle's maximum: 2000 by the tables and
    // 2300 in battle make 300 more, or 15%. It can be negative, and a table value of 0 gives 0%
    // instead of a division by zero.
    const std::int32_t hp = with(own.Hp, STATUS::MAX_HP), more = data.MaxHp - hp;
    hpLabel->text =
        isOnMap ? FormatText(
                      "{0} / {1}\n{2}", data.NowHp(), data.MaxHp,
                      PassiveText(
                          more, std::nearbyint(hp ? 100.0f * static_cast<float>(more) / static_cast<float>(hp) : 0.0f)))
                : "???\n±???\n(???%)";
    resistLabel->text =
        UIBattleMonitorCell::ResistancesText({row.resistSlash, row.resistBlow, row.resistStab, row.resistMagic});
    // Emptied first, since ShowPlace runs for the map alone and a cell that is set up again would
    // otherwise keep its old texts.
    placeLabel->text = stateLabel->text = std::string();
    if (isOnMap)
        ShowPlace(data);
}
void UIColosseumCharacterCell::ShowPlace(const ColosseumObjectData& data) {
    const Vector3 place = data.GetObject().Position();
    placeLabel->text = FormatText("{0:F1}\n{1:F1}\n{2:F1}", place.x, place.y, place.z);
    std::string conditions;
    // Conditions without an effect row have no name to show and are left out.
    if (data.ConditionCtrl)
        for (const auto& [type, condition] : data.ConditionCtrl->StackedConditionDictionary())
            if (condition.ConditionEffect)
                conditions += FormatText("[{0}{1}]\n", condition.ConditionEffect->name.Str(), condition.StackNumber);
    stateLabel->text = conditions;
}

// ---- All of them

void UIColosseumCharacterStatusWindow::OnShown() {
    Reload();
}
void UIColosseumCharacterStatusWindow::Reload() {
    constexpr std::uint32_t kEnemyTeam = 2;
    const bool isOnMap = displayTypes[1].IsOn();
    if (const auto battle = WindowManager::GetWindow<UIColosseumBattleMainOnline>())
        gameTimerLabel->text = battle->GetTimerControl().NowGameTimeString();
    const auto colosseum = ColosseumManager::GetInstance();
    const auto* inventory = colosseum ? colosseum->RootInventoryController.get() : nullptr;
    ColosseumInventoryController::Objects people[2];
    if (inventory && !isOnMap) {
        people[0] = inventory->CharacterDataInventory;
        people[1] = inventory->EnemyCharacterDataInventory;
    } else if (inventory) {
        // The comparison serves as the index: team 2 goes to list 1, and whoever has another team
        // number goes to list 0.
        for (const auto& one : inventory->CreatedCharacterInventory)
            if (one && !one->IsNorwend() && !one->GimmickData())
                people[one->TeamId == kEnemyTeam].push_back(one);
    }
    for (std::size_t i = 0; i < teams.size(); ++i) {
        // The lists of cards are taken over as they are, empty places included. These must go
        // before the cells are shown, because Setup gets each object dereferenced.
        std::erase_if(people[i], [](const auto& one) { return !one; });
        // Filter 0 shows both teams, filter 1 the first and filter 2 the second. A hidden team
        // still gets its cells filled.
        teams[i].SetActive(filters[0].IsOn() || filters[i + 1].IsOn());
        cells_[i].Show(rows[i], cell, people[i],
                       [=](UIColosseumCharacterCell& one, const auto& data) { one.Setup(*data, isOnMap); });
    }
}

// ---- The way to it

void UIDebugColosseumMenu::OnFrame() {
    buttons->SetActive(GameMainObject::IsOfflineMode() ||
                       DebugManager::IsMenuActive(DebugManager::OptionTypes::DebugInfo));
}
void UIDebugColosseumMenu::OnClickChatactersStatus() {
    WindowManager::CreateAndOpen(WindowIndex::ColosseumDebug);
}
void UIDebugColosseumMenu::OnRemoved() {
    // Deletes only while there is a window manager, as this may be removed after it.
    if (WindowManager::GetInstance())
        WindowManager::Delete(WindowIndex::ColosseumDebug);
}
