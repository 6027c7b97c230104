#include "UIBattlePassiveSkillEffect.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DailyBuffGroupData.h"
#include "masterdata/LeaderSkillData.h"
#include "masterdata/MobData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIBattlePassiveSkillEffectPanel);
COMPONENT(UIBattlePassiveSkillEffect);

using namespace Norwend;
using namespace Norwend::Zoz;

void UIBattlePassiveSkillEffectPanel::Set(const Content& content) {
    nameLabel->text = content.name;
    descriptionLabel->text = content.description;
    characterIcon->Set(content.icon);
    dailyBuffIcon->GetObject().SetActive(content.kind == Kind::DailyBuff);
}

// ---- What there is to tell

static NorwendData::IconData FaceOf(const BattleObjectData& one) {
    const auto person = one.PersonData();
    return person && person->battleIcon ? *person->battleIcon : NorwendData::IconData{};
}
void UIBattlePassiveSkillEffect::AddFormation(Contents& contents, const BattleObjectData& one) {
    const auto formation =
        Tables().BattleFormationTable.Find(BattleManager::GetInstance()->SelfPlayerInfo.formationcode);
    if (formation && contents.empty())
        contents.push_back(
            {Kind::Formation, formation->name.Str(), TextOf("DIC_BATTLE_FORMATION_EFFECT"), FaceOf(one)});
}
void UIBattlePassiveSkillEffect::AddLeaderSkill(Contents& contents, const BattleObjectData& one, std::uint32_t code) {
    if (const auto skill = code ? LeaderSkillTableHelper::GetLeaderSkillData(code) : nullptr)
        contents.push_back({Kind::Leader, skill->name.Str(), skill->description.Str(), FaceOf(one)});
}

void UIBattlePassiveSkillEffect::AddPassiveSkills(Contents& contents, const PlayerBattleData& one) {
    for (const std::uint32_t code : one.PlayerInformation.passiveskills) {
        const bool isDailyBuff = FirstRow(DailyBuffTableHelper::DailyBuffGroupTable(),
                                          [=](const auto& row) { return row.PassiveCode == code; }) != nullptr;
        for (const auto& skill : PassiveSkillTableHelper::GetPassiveSkillAllData(code))
            if (skill.isVisible)
                contents.push_back({isDailyBuff ? Kind::DailyBuff : Kind::Passive, skill.name.Str(),
                                    skill.description.Str(), FaceOf(one)});
    }
}

// What several of them have is told once, and no more than the player reads before the fight wants his eyes: something
// of each kind, rather than all of the first ones.
void UIBattlePassiveSkillEffect::Shorten(Contents& contents, std::size_t panels) {
    constexpr std::size_t kTurns = 5;  // of two seconds
    Contents once;
    for (const auto& content : contents)
        if (std::ranges::none_of(once, [&](const auto& told) { return told.SaysTheSame(content); }))
            once.push_back(content);
    const auto countOfKind = [&](const auto& content) {
        return std::ranges::count(once, content.kind, &UIBattlePassiveSkillEffectPanel::Content::kind);
    };
    while (once.size() > kTurns * panels)
        once.erase(std::prev(std::ranges::max_element(once.rbegin(), once.rend(), {}, countOfKind).base()));
    contents = std::move(once);
}

void UIBattlePassiveSkillEffect::Setup() {
    Contents formation, leaders, passives;
    mob_ = {};
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList) {
        const auto* hero = dynamic_cast<const PlayerBattleData*>(one.Get());
        const auto* monster = dynamic_cast<const MobBattleData*>(one.Get());
        if (hero && hero->IsSelf()) {
            if (IsUsePlayerFormation)
                AddFormation(formation, *hero);
            if (IsUsePlayerPassive)
                AddPassiveSkills(passives, *hero);
            if (IsUsePlayerLeader && hero->CharacterData)
                AddLeaderSkill(leaders, *hero, OrEmpty(hero->CharacterData->skill).leaderSkillCode);
        } else if (monster && monster->mobData() && IsUseMobLeader) {
            AddLeaderSkill(mob_.waiting, *monster, monster->mobData()->leaderSkill);
        }
    }
    player_ = {std::move(formation)};
    for (const Contents* more : {&leaders, &passives})
        player_.waiting.insert(player_.waiting.end(), more->begin(), more->end());
    Shorten(player_.waiting, PlayerPanelsWithRoom());
    Shorten(mob_.waiting, mobInfoPanels.size());
    for (const Panels* panels : {&playerInfoPanels, &mobInfoPanels})
        for (auto& panel : *panels)
            panel.Hide();
    GetObject().SetActive(true);
}

// ---- How it is told

void UIBattlePassiveSkillEffect::OnFrame() {
    Step(player_, playerInfoPanels, PlayerPanelsWithRoom());
    Step(mob_, mobInfoPanels, mobInfoPanels.size());
    if (player_.state == State::End && mob_.state == State::End)
        GetObject().SetActive(false);
}

// One has room on any screen, beside that of the enemies.
std::size_t UIBattlePassiveSkillEffect::PlayerPanelsWithRoom() const {
    const auto* screen = InterfaceRoot::Above(GetObject());
    const float room = screen ? screen->Size().x / panelWidth - 1 : 1;
    return std::min(playerInfoPanels.size(), static_cast<std::size_t>(std::max(room, 1.0f)));
}

void UIBattlePassiveSkillEffect::Step(Side& side, const Panels& panels, std::size_t most) {
    for (const auto& panel : panels)
        if (panel.IsMoving())
            return;
    if (side.state == State::In) {
        for (auto& panel : panels)
            if (panel.IsShown())
                panel.PlayOut();
        side.state = State::Out;
        return;
    }
    side.state = side.waiting.empty() ? State::End : State::In;
    for (auto& panel : panels) {
        panel.Hide();
        if (side.waiting.empty() || most == 0)
            continue;
        --most;
        panel.Set(side.waiting.front());
        panel.PlayIn();
        side.waiting.pop_front();
    }
}
