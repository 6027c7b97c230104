/*
 * Shows a banner at the start of a battle: whom a team skill helps, what it raises and by what
 * factor. Setup fills the rows from the battle's SelfTeamPassiveCode and starts the clock, and
 * ShowPassiveSkill turns one skill into words through WhomKey and WhatKey. OnFrame then plays a
 * second effect at effectTime and closes the banner at endTime. buffScale ties the two halves
 * together: the row filled last decides which of three effects ShowGain picks.
 */
#include "UIBattleTeamPassiveSkillEffect.h"

#include "battle/party/BattleManager.h"
#include "core/constants/EffectID.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/enum_effecttype.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

COMPONENT(UIBattleTeamPassiveSkillEffect);

using namespace Norwend;
using namespace Norwend::Zoz;
using Skill = NorwendData::PassiveSkillData;

// ---- In words

// Whom it is for: an element, a species, a role or a gender. Null: that can't be told.
static const char* WhomKey(const Skill& skill) {
    // The keys stand in the order of the filter's values, counted from first. Type 1 with the
    // value 3 gives index 2 and so DIC_TEAMBUFF_EF; type 4 counts from 0, so 0 gives
    // DIC_TEAMBUFF_RA.
    static constexpr struct {
        std::uint32_t type;
        std::uint64_t first;
        std::initializer_list<const char*> keys;
    } kFilters[] = {{1,
                     1,
                     {"DIC_TEAMBUFF_EE", "DIC_TEAMBUFF_EW", "DIC_TEAMBUFF_EF", "DIC_TEAMBUFF_ES", "DIC_TEAMBUFF_EL",
                      "DIC_TEAMBUFF_ED", "DIC_TEAMBUFF_EO"}},
                    {2,
                     1,
                     {"DIC_TEAMBUFF_SH", "DIC_TEAMBUFF_SE", "DIC_TEAMBUFF_SD", "DIC_TEAMBUFF_SO", "DIC_TEAMBUFF_SL",
                      "DIC_TEAMBUFF_SG", "DIC_TEAMBUFF_SA"}},
                    {4,
                     0,
                     {"DIC_TEAMBUFF_RA", "DIC_TEAMBUFF_RN", "DIC_TEAMBUFF_RS", "DIC_TEAMBUFF_RM", "DIC_TEAMBUFF_RT",
                      "DIC_TEAMBUFF_RH", "DIC_TEAMBUFF_RB", "DIC_TEAMBUFF_RJ", "DIC_TEAMBUFF_RZ"}},
                    {5, 1, {"DIC_TEAMBUFF_GM", "DIC_TEAMBUFF_GW"}}};
    for (const auto& filter : kFilters) {
        // A known type without a value ends in null too, just like an unknown type.
        if (filter.type != skill.targetFilterType || skill.targetFilterParam.empty())
            continue;
        const std::uint64_t index = skill.targetFilterParam[0] - filter.first;  // below the first: past the end
        return index < filter.keys.size() ? filter.keys.begin()[index] : nullptr;
    }
    return nullptr;
}
// What gets stronger. A second row that does the same for magic makes one word of both.
static const char* WhatKey(std::uint32_t type, std::uint32_t other) {
    using Effect = Network::mission_protocol::enum_effecttype;
    // other is 0 where there is no second row. The order of the two rows doesn't matter: physical
    // with magic and magic with physical give the same joint word.
    switch (type) {
        case Effect::rate_hp:
            return "DIC_TEAMBUFF_PARAM_HP";
        case Effect::rate_physics_attack:
            return other == Effect::rate_magic_attack ? "DIC_TEAMBUFF_PARAM_ATK" : "DIC_TEAMBUFF_PARAM_FATK";
        case Effect::rate_magic_attack:
            return other == Effect::rate_physics_attack ? "DIC_TEAMBUFF_PARAM_ATK" : "DIC_TEAMBUFF_PARAM_MATK";
        case Effect::rate_physics_defence:
            return other == Effect::rate_magic_defence ? "DIC_TEAMBUFF_PARAM_DEF" : "DIC_TEAMBUFF_PARAM_FDEF";
        case Effect::rate_magic_defence:
            return other == Effect::rate_physics_defence ? "DIC_TEAMBUFF_PARAM_DEF" : "DIC_TEAMBUFF_PARAM_MDEF";
        default:
            return nullptr;
    }
}

// False leaves the row as it was: the code has no data, the lists are too short, or whom or what
// can't be told.
bool UIBattleTeamPassiveSkillEffect::ShowPassiveSkill(std::uint32_t passiveCode, std::size_t index) {
    const auto rows = PassiveSkillTableHelper::GetPassiveSkillAllData(passiveCode);
    if (rows.empty() || index >= std::min({objLabels.size(), labelType.size(), labelScale.size()}))
        return false;
    const Skill& skill = rows[0];
    // Without a filter type the text names nobody: the empty string isn't null, so it passes the
    // check below and adds no word.
    const char* whom = skill.targetFilterType ? WhomKey(skill) : "";
    const char* what = WhatKey(skill.effectType, rows.size() > 1 ? rows[1].effectType : 0);
    if (!whom || !what)
        return false;
    labelType[index].text = (*whom ? TextOf(whom) : "") + TextOf(what);
    // In percent with the base included and the fraction cut off: an effectValue of 25.7 becomes
    // 125 and is shown as 1.25. The clamp comes before the cast, because a double beyond the range
    // of int has no defined conversion.
    buffScale = static_cast<int>(std::clamp(skill.effectValue, -100.0, 1e6)) + 100;
    labelScale[index].text = FormatText("{0:F2}", buffScale / 100.0);
    objLabels[index].SetActive(true);
    return true;
}

// ---- The banner

void UIBattleTeamPassiveSkillEffect::Setup() {
    GetObject().SetActive(false);
    effectCtrFirst.End();
    for (auto& row : objLabels)
        row.SetActive(false);
    const auto battle = BattleManager::GetInstance();
    if (!battle)
        return;
    std::size_t count = 0;
    // Codes of 0 and skills without isBattleStartEffect take up no row. One that can't be shown
    // ends the setup while the object is still inactive, so the banner doesn't appear with a gap.
    for (const std::uint32_t code : battle->SelfTeamPassiveCode) {
        const auto skill = code ? PassiveSkillTableHelper::GetPassiveSkillData(code) : nullptr;
        if (skill && skill->isBattleStartEffect && !ShowPassiveSkill(code, count++))
            return;
    }
    if (!count)
        return;
    GetObject().SetActive(true);
    updateTime = 0;
    effectCtrFirst.PlayOnScreen({.id = EffectID::BattleTeamPassiveFirstEffect, .target = GetObject()});
}

void UIBattleTeamPassiveSkillEffect::OnFrame() {
    // Comparing the time before and after the frame makes ShowGain run once, in the frame that
    // crosses effectTime: with 2, the step from 1.99 to 2.01 does it.
    const float before = std::exchange(updateTime, updateTime + Time::Delta());
    if (before < effectTime && updateTime >= effectTime)
        ShowGain();
    if (updateTime < endTime)
        return;
    effectCtrFirst.End();
    GetObject().SetActive(false);
}
void UIBattleTeamPassiveSkillEffect::ShowGain() const {
    // With the default limits 149 takes the first effect, 150 the second and 200 the third.
    // limitUpper has to stay below limitMax, or the middle one can't come up.
    const int id = buffScale < limitUpper ? EffectID::BattleTeamPassiveSecond1Effect
                   : buffScale < limitMax ? EffectID::BattleTeamPassiveSecond2Effect
                                          : EffectID::BattleTeamPassiveSecond3Effect;
    const auto effects = EffectRootController::FindEffectRoot();
    const auto eye = CameraUtil::FindMainCameraObject();
    if (effects && eye)
        effects->CreateEffectToController({.id = id, .position = eye->Position() + eye->Forward() * 3}, {});
}
