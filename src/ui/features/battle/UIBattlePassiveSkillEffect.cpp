#include "UIBattlePassiveSkillEffect.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Skills.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIBattlePassiveSkillEffectPanel);
COMPONENT(UIBattlePassiveSkillEffect);

using namespace Norwend;
using namespace Norwend::Zoz;

void UIBattlePassiveSkillEffectPanel::Set(const Content& content) {
    nameLabel->text = content.name;
    descriptionLabel->text = content.description;
    characterIcon->Set(content.icon);
    dailyBuffIcon->GetObject().SetActive(content.isDailyBuff);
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
        contents.push_back({formation->name.Str(), TextOf("DIC_BATTLE_FORMATION_EFFECT"), FaceOf(one)});
}
void UIBattlePassiveSkillEffect::AddLeaderSkill(Contents& contents, const BattleObjectData& one, std::uint32_t code) {
    if (const auto skill = code ? LeaderSkillTableHelper::GetLeaderSkillData(code) : nullptr)
        contents.push_back({skill->name.Str(), skill->description.Str(), FaceOf(one)});
}

// What an Enigma gives several times is told as often.
void UIBattlePassiveSkillEffect::AddPassiveSkills(Contents& contents, const PlayerBattleData& one) {
    std::vector<std::uint32_t> codes, given;
    const auto add = [](std::vector<std::uint32_t>& list, std::uint32_t code) {
        const bool isNew = !Contains(list, code);
        if (isNew)
            list.push_back(code);
        return isNew;
    };
    for (const std::uint32_t code : one.PlayerInformation.passiveskills)
        add(codes, code);
    const auto& allies = Models::EnigmaModel::Get().AllyPassiveCodeList;
    for (const std::uint32_t code : allies)
        if (add(given, code))
            codes.insert(codes.end(), static_cast<std::size_t>(std::count(allies.begin(), allies.end(), code)) - 1,
                         code);
    for (const std::uint32_t code : codes) {
        const bool isDailyBuff = FirstRow(DailyBuffTableHelper::DailyBuffGroupTable(),
                                          [=](const auto& row) { return row.PassiveCode == code; }) != nullptr;
        for (const auto& skill : PassiveSkillTableHelper::GetPassiveSkillAllData(code))
            if (skill.isVisible)
                contents.push_back({skill.name.Str(), skill.description.Str(), FaceOf(one), isDailyBuff});
    }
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
    for (const Panels* panels : {&playerInfoPanels, &mobInfoPanels})
        for (auto& panel : *panels)
            panel.Hide();
    GetObject().SetActive(true);
}

// ---- How it is told

void UIBattlePassiveSkillEffect::OnFrame() {
    Step(player_, playerInfoPanels);
    Step(mob_, mobInfoPanels);
    if (player_.state == State::End && mob_.state == State::End)
        GetObject().SetActive(false);
}

void UIBattlePassiveSkillEffect::Step(Side& side, const Panels& panels) {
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
        if (side.waiting.empty())
            continue;
        panel.Set(side.waiting.front());
        panel.PlayIn();
        side.waiting.pop_front();
    }
}
