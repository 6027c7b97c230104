#include "PlayerBattleData.h"

#include <set>

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/enum_item_code_token.h"

COMPONENT(PlayerBattleData);

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

// An outfit may be the body of a monster.
static Ptr<const NorwendData::PersonTableData> PersonOfCostume(const std::vector<std::uint64_t>& avatar) {
    constexpr std::size_t kCostume = 5;
    const std::uint64_t code = avatar.size() > kCostume ? avatar[kCostume] : 0;
    if (code == 0)
        return nullptr;
    return DataUtility::ToCodeToken(code) == Token::monster
               ? OrEmpty(CharacterTableHelper::GetCharacterData(code)).personData
               : NorwendObjectData::GetCostumePerson(code);
}

void PlayerBattleData::Initialize(::ObjectType type, const Record& info) {
    const auto& base = info.baseinformation;
    const auto& character = info.characterinfo;
    Initialize(base);
    PlayerInformation = info;
    const auto gender = character.avatar.empty() ? 0 : character.avatar[0];
    CharacterData = CharacterTableHelper::GetCharacterData(character.code, static_cast<NorwendData::GENDER>(gender));
    const auto& row = OrEmpty(CharacterData);
    Level = character.level.level;
    Name = character.name.empty() ? row.name.Str() : character.name;
    ObjectType = type;
    TeamId = base.teamid;
    MoveSpeed = row.moveSpeed;
    Gender = static_cast<std::uint32_t>(row.gender);
    SetPerson(row.personData, row.radiusPhysique, base.scale, PersonOfCostume(character.avatar));
    Stamina = info.stamina;

    SetNormalSkill(info.defaultskill.skillcode);
    std::set<std::uint64_t> known{info.defaultskill.skillcode};
    std::uint32_t slot = kFirstActiveSlot;
    for (const auto& skill : info.activeskill)
        if (known.insert(skill.skillcode).second && SkillTableHelper::GetSkillData(skill.skillcode))
            SetUseSkill(slot++, skill.skillcode, skill.availabletime);
    TakeConditions(base);
}

std::vector<Ptr<const NorwendData::SkillData>> PlayerBattleData::GetPlayerUseSkill() const {
    std::vector<Ptr<const NorwendData::SkillData>> skills;
    for (const auto& [slot, skill] : m_useSkillList)
        skills.push_back(skill.GetSkillData());
    return skills;
}
bool PlayerBattleData::IsSelfMob() const {
    return IsSelf() && DataUtility::ToCodeToken(PlayerInformation.characterinfo.code) == Token::monster;
}

void PlayerBattleData::OnUpdate() {
    for (auto& [slot, skill] : m_useSkillList)
        skill.UpdateCoolTime();
}

void PlayerBattleData::OnShown() {
    if (const auto network = NetworkManager::GetInstance())
        Follow(network->OnApplicationPauseRelease, &PlayerBattleData::OnApplicationPauseRelease);
}
void PlayerBattleData::OnApplicationPauseRelease() {
    for (auto& [slot, skill] : m_useSkillList)
        skill.OnApplicationPauseRelease();
}
