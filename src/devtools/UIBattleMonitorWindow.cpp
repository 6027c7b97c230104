/*
 * Shows the values of all who are in a battle, in four groups with a title each. OnShown
 * subscribes to the monitor answers, OnFrame asks for a new one about once a second, and
 * OnRecvBattleMonitor replaces the stored records. Each frame the fighters are sorted into groups
 * and UpdateCells matches them with cells by id. A cell joins what the fighter object knows, such
 * as name, place and conditions, with the numbers of the last record.
 */
#include "UIBattleMonitorWindow.h"

#include "battle/party/BattleManager.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/MobData.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "world/states/ConditionController.h"

COMPONENT(UIBattleMonitorCell);
COMPONENT(UIBattleMonitorWindow);

using namespace Norwend::Zoz;

// ---- One of them

std::string UIBattleMonitorCell::ResistancesText(const std::array<std::uint32_t, 4>& values) {
    // 1 means resistant, any other value but 0 weak, and 0 is left out: {1, 0, 2, 0} becomes "斬 /
    // 突". The order of kKinds must match that of the values handed in.
    constexpr std::uint32_t kResists = 1;
    static constexpr const char* kKinds[] = {"斬", "打", "突", "魔"};
    std::string resist, weak;
    for (std::size_t i = 0; i < values.size(); ++i)
        if (values[i])
            (values[i] == kResists ? resist : weak) += kKinds[i];
    return resist + " / " + weak;
}
// A template because mobs and characters have different row types that share these four field
// names.
template <class Row>
static std::string ResistancesOf(const Row& row) {
    return UIBattleMonitorCell::ResistancesText({row.resistSlash, row.resistBlow, row.resistStab, row.resistMagic});
}
static std::string ConditionsOf(const BattleObjectData& one) {
    std::string text;
    // Conditions without an effect row have no name to show and are passed over; no controller
    // gives an empty text.
    if (one.ConditionCtrl)
        for (const auto& [type, condition] : one.ConditionCtrl->StackedConditionDictionary())
            if (condition.ConditionEffect)
                text += FormatText("{0} [{1}]\n", condition.ConditionEffect->name.Str(), condition.StackNumber);
    return text;
}

void UIBattleMonitorCell::Show(const BattleObjectData& one, const Record& record) const {
    const auto set = [](const Bound<Label>& label, const std::string& text) { label->text = text; };
    const Vector3 place = one.GetObject().Position();
    set(nameLabel, FormatText("{0}\n{1}, Lv {2}{3}", one.Name, one.ObjectID, one.Level, one.IsDead() ? ", dead" : ""));
    set(positionLabel, FormatText("{0:F1}\n{1:F1}\n{2:F1}", place.x, place.y, place.z));
    set(hpLabel, FormatText("{0}\n/ {1}", record.hp, record.status.hp));
    // Of the two rows the mob's goes first, and a Norwend shows no resistances whatever its rows
    // hold.
    const auto mob = one.mobData();
    const auto character = one.charaData();
    set(resistLabel, one.IsNorwend() ? "" : mob ? ResistancesOf(*mob) : character ? ResistancesOf(*character) : "");
    // The present value stands above its base in brackets: 120 over 100 reads 120.0 and (100.0).
    const auto value = [](float now, float base) { return FormatText("{0:F1}\n({1:F1})", now, base); };
    const auto& now = record.status;
    const auto& base = record.base_status;
    set(attackLabel, value(now.physics_attack, base.physics_attack));
    set(magicAttackLabel, value(now.magic_attack, base.magic_attack));
    set(defenceLabel, value(now.physics_defence, base.physics_defence));
    set(magicDefenceLabel, value(now.magic_defence, base.magic_defence));
    const auto& passive = record.passive_status;
    const auto gain = [](const char* name, float added, float rate) {
        return FormatText("{0} +{1} : {2}%\n", name, added, rate);
    };
    set(passiveLabel, gain("HP", passive.hp_add, passive.hp_rate) + gain("ATK", passive.atk_add, passive.atk_rate) +
                          gain("DEF", passive.def_add, passive.def_rate) +
                          gain("MATK", passive.matk_add, passive.matk_rate) +
                          gain("MDEF", passive.mdef_add, passive.mdef_rate));
    set(stateLabel, ConditionsOf(one));
}

// ---- All of them

void UIBattleMonitorWindow::OnShown() {
    // Without a receiver there is nothing to follow, and the cells show default records.
    if (NetworkManager::ExistReceiver())
        Follow(NetworkManager::GetInstance()->GetReceiver().A2C_response_battle_monitor,
               &UIBattleMonitorWindow::OnRecvBattleMonitor);
    // Makes the first frame ask at once instead of waiting out the interval.
    untilRequest_ = 0;
}
void UIBattleMonitorWindow::OnRecvBattleMonitor(const std::vector<Record>& objects) {
    // Each answer replaces the whole set, so those it no longer mentions do not keep old numbers.
    // If an id comes twice, the later record stays.
    records_.clear();
    for (const auto& record : objects)
        records_[record.battleobjectid] = record;
}
const UIBattleMonitorWindow::Record& UIBattleMonitorWindow::GetBattleMonitorData(std::uint32_t battleObjectId) const {
    // Static, because a reference is returned and must outlive the call. A reference to a found
    // record holds only until the next answer clears the map.
    static const Record kUnknown;
    const auto found = records_.find(battleObjectId);
    return found == records_.end() ? kUnknown : found->second;
}

void UIBattleMonitorWindow::OnFrame() {
    constexpr float kRate = 1;
    // Unscaled time, so slow motion or a pause by time scale does not hold up the requests.
    untilRequest_ -= Time::UnscaledDelta();
    if (untilRequest_ <= 0) {
        // Set anew rather than added to, so a long frame leads to one request and not to several
        // in a row.
        untilRequest_ = kRate;
        NetworkManager::SenderCL([](auto& sender) { sender.C2A_request_battle_monitor(0); });
    }
    const auto battle = BattleManager::GetInstance();
    // The places match kNames, groupRoots and groups_: players and Norwends 0, enemies 1, gimmicks
    // 2, the rest 3. The first test that fits decides. Without a battle all four stay empty, and
    // UpdateCells then removes the old cells.
    std::array<std::vector<BattleObjectData*>, 4> members;
    if (battle)
        for (const auto& [id, one] : battle->CharacterList)
            if (one)
                members[one->IsPlayer() || one->IsNorwend() ? 0
                        : one->IsEnemy()                    ? 1
                        : one->IsGimmick()                  ? 2
                                                            : 3]
                    .push_back(one.Get());
    for (std::size_t team = 0; team < members.size(); ++team)
        UpdateCells(team, members[team]);
}

void UIBattleMonitorWindow::UpdateCells(std::size_t team, const std::vector<BattleObjectData*>& members) {
    static constexpr const char* kNames[] = {"PLAYER", "ENEMY", "GIMMICK", "OTHER"};
    auto& [title, cells] = groups_[team];
    // The title is made once, at the group's first update, and afterwards only shown or hidden.
    if (!title) {
        title = _separatorTemplate.Copy(groupRoots[team]);
        title->text = kNames[team];
    }
    title->GetObject().SetActive(!members.empty());
    // All former cells move to left, and those still needed are taken back. With cells 1, 2, 3 and
    // members 2, 3, 4, cells 2 and 3 are kept, 4 is copied and 1 is destroyed.
    auto left = std::exchange(cells, {});
    for (auto* one : members) {
        const auto* known = left.Find(one->ObjectID);
        // An entry may be there while its cell is gone, hence both tests; a fresh copy then takes
        // its place.
        auto& cell = known && *known ? **known : _cellTemplate.Copy(groupRoots[team]);
        // Taken out so that the loop at the end does not destroy a cell in use. known must not be
        // read after this, but cell refers to the cell itself and stays valid.
        left.Erase(one->ObjectID);
        cells[one->ObjectID] = cell;
        cell.Show(*one, GetBattleMonitorData(one->ObjectID));
    }
    // What remains belongs to fighters who have left the battle or moved to another group, where
    // they get a cell of their own.
    for (const auto& [id, cell] : left)
        if (cell)
            cell->GetObject().Destroy();
}
