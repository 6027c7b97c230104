#include <algorithm>

#include "masterdata/CharacterData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Skills.h"
#include "models/anima/AnimaConverterModel.h"
#include "models/anima/AnimaEnhanceModel.h"
#include "protocol/enum_effecttype.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/anima/UIAnimaConverterCompleteWindow.h"
#include "ui/features/anima/UIAnimaEnhanceWindow.h"
#include "ui/features/character/UICharacterListWindow.h"
#include "ui/features/skill/UILookSkillUpgradeDiffWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::PassiveSkillTableHelper;
using Zoz::StringTableHelper;

void AnimaEnhanceModel::OpenAnimaEnhanceCharacterSelectWindow() {
    if (!CheckAnimaEnhanceFacility())
        return;
    static constexpr std::int32_t kLowestRarity = 5;
    WindowManager::CreateAndOpen<UICharacterListWindow>([](UICharacterListWindow& window) {
        window.Setup(
            {&window, [](const Character& character) { OpenAnimaEnhanceWindow(character); }},
            {.titleText = StringTableHelper::Get("DIC_ANIMAENHANCE_SELECT_CHARACTER_TITLE"),
             .facilityType = Network::mission_protocol::enum_norwendfacility_effect_type::anima_enhance_character,
             .disableSelector = {&window,
                                 [](const CharacterInventoryInfo& character) {
                                     return Zoz::OrEmpty(character.Data).rarity < kLowestRarity;
                                 }},
             .disableText = StringTableHelper::Get("ANIMA_ENHANCE_LACK_LEVEL")});
    });
}
void AnimaEnhanceModel::OpenAnimaEnhanceWindow(const Character& character) {
    if (CheckAnimaEnhanceFacility())
        WindowManager::CreateAndOpen<UIAnimaEnhanceWindow>(
            [character](UIAnimaEnhanceWindow& window) { window.Setup(character); });
}

void AnimaEnhanceModel::OpenLookSkillUpgradeDiffWindow(const CharacterInventoryInfo& character, const Effect& effect) {
    const auto slot = static_cast<std::int32_t>(effect.effectValue);  // from 1
    if (effect.effectType != Network::mission_protocol::enum_effecttype::sp_passive_skill_levelup || !character.Skill ||
        slot < 1 || static_cast<std::size_t>(slot) > character.Skill->passiveSkillCodeList.size())
        return;
    const auto place = static_cast<std::size_t>(slot) - 1;
    const std::uint32_t code = PassiveSkillTableHelper::OverrideSkillCode(character.Skill->passiveSkillCodeList[place],
                                                                          character.GetOverridePassiveSkillID(place));
    const auto& enhanced = character.AnimaEnhancedPassiveSkillIndexList;
    const auto times = static_cast<int>(std::count(enhanced.begin(), enhanced.end(), slot));
    WindowManager::CreateAndOpen<UILookSkillUpgradeDiffWindow>([code, times](UILookSkillUpgradeDiffWindow& window) {
        window.Setup(PassiveSkillTableHelper::GetEnhancedPassiveSkillData(code, times),
                     {.code = code, .animaEnhancedTimes = times, .passiveSkill = true});
    });
}

void AnimaConverterModel::ShowTaken(const Network::mission_protocol::stack_item_struct& anima) {
    WindowManager::CreateAndOpen<UIAnimaConverterCompleteWindow>([anima](UIAnimaConverterCompleteWindow& window) {
        window.Setup(anima.itemcode, anima.count, "DIC_ANIMA_CONVERTER_RATE_SELECT_WINDOW_TITLE");
    });
}

}  // namespace Norwend::Models
