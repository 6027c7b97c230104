/*
 * Builds the list of a character's status values and, beneath each, the sources it is made of.
 * SetUp walks through the items in their order, asks SourcesOf for the parts where they are
 * needed, and creates a line and perhaps a detail block for each item. The blocks start hidden,
 * and ShowDetails switches them all together. Within SourcesOf the order counts: what belongs to
 * the base is added first, because rates are worked out from that sum.
 */
#include "UIAbilityList.h"

#include <cmath>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/AccessoryAbilityData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/MutationTableData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_effecttype.h"
#include "sound/SoundManager.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using Item = CharacterStats::AbilityItems;

COMPONENT(UIAbilityDetailedInfo);
COMPONENT(UIAbilityList);

// ---- Where a value comes from

namespace {

struct Gain {
    std::string name;
    std::uint32_t effectType;
    double value;
};

// The sources of one value. Skills raise what the character and its things give, not what came by birth.
class Sources {
public:
    explicit Sources(Item item) : item_(item) {}
    // An empty value leaves no line, so callers can pass on texts without checking them.
    void Add(const std::string& name, const std::string& value) {
        if (!value.empty())
            list_.emplace_back(name, value);
    }
    // The value counts towards the base even if its text is empty and no line appears.
    void AddBase(const std::string& name, float value, const std::string& text) {
        Add(name, text);
        base_ += value;
    }
    // What skills and accessories do to this value. Rates raise what all fixed gains have made of it.
    void AddGains(const std::vector<Gain>& gains) {
        using Effect = Norwend::Network::mission_protocol::enum_effecttype;
        // The item's number is the distance from the first effect type, add_hp or rate_hp, so both
        // groups of effects must keep the order of the items up to Intelligence. Items after it
        // have no such effects and are left out.
        const auto index = static_cast<std::uint32_t>(item_);
        const auto isFixed = [=](const Gain& gain) { return gain.effectType == Effect::add_hp + index; };
        if (item_ > Item::Intelligence)
            return;
        // Fixed gains are summed in a pass of their own, so the order of the list doesn't matter.
        // With a base of 1000, a fixed gain of 200 and a rate of 10, the rate's line shows 1200 *
        // 10 / 100 = 120. Two rates don't raise each other, as both start from 1200.
        double base = base_;
        for (const Gain& gain : gains)
            base += isFixed(gain) ? gain.value : 0;
        for (const Gain& gain : gains)
            if (isFixed(gain) || gain.effectType == Effect::rate_hp + index)
                Add(gain.name, AmountText(std::nearbyint(isFixed(gain) ? gain.value : base * gain.value / 100)));
    }
    std::vector<UIAbilityDetailedInfo::Source> Take() { return std::move(list_); }

private:
    Item item_;
    std::vector<UIAbilityDetailedInfo::Source> list_;
    float base_ = 0;
};

float CostumeBonus(Item item, const UIAbilityList::Character& character) {
    using Adder = Norwend::Models::AddCharacterParameterInfo;
    // Indexed by the item's number, so this order has to match the first five items. Any item
    // beyond them has no costume bonus and gives 0.
    static constexpr float Adder::*kMembers[] = {&Adder::Hp, &Adder::PhysicsAttack, &Adder::MagicAttack,
                                                 &Adder::PhysicsDefense, &Adder::MagicDefense};
    const auto index = static_cast<std::size_t>(item);
    return index < std::size(kMembers) ? character.CostumeParameterAdderInfo().*kMembers[index] : 0;
}

bool IsDamage(Item item) {
    return item == Item::DamageIncrease || item == Item::DamageDecrease;
}

}  // namespace

std::vector<UIAbilityDetailedInfo::Source> UIAbilityList::SourcesOf(Item item, const Character& characterInfo) {
    Sources sources(item);
    // The damage items get no line for the character itself, so their list can stay empty, and
    // SetUp relies on that to leave them out.
    if (!IsDamage(item)) {
        const auto known = characterInfo.ParameterInfo();
        // Without known parameters the character counts with default ones.
        const auto parameters = known ? *known : Norwend::Models::CharacterParameterInfo();
        sources.AddBase(characterInfo.Name, CharacterStatsExtensions::ToValue(item, parameters),
                        CharacterStatsExtensions::ToDisplayValue(item, characterInfo, parameters));
        if (const int own = CharacterStatsExtensions::ToIndividualValue(item, characterInfo); own >= 1)
            sources.Add(TextOf("DIC_CHARACTER_MENU_STATUS_EVOLUTION_BONUS"), AmountText(own));
    }
    for (const auto& equipment : characterInfo.EquipmentInventoryInfos())
        if (const int value = CharacterStatsExtensions::ToValue(item, equipment->NowArmorParam); value > 0)
            sources.AddBase(OrEmpty(equipment->Data).name.Str(), static_cast<float>(value),
                            IsDamage(item) ? FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), value) : AmountText(value));
    // Part of the base, so it has to be added before AddGains for the rates to raise it too.
    if (const float bonus = CostumeBonus(item, characterInfo); bonus != 0)
        sources.AddBase(TextOf("DIC_CHARACTER_MENU_STATUS_COSTUME"), bonus, AmountText(bonus));
    std::vector<Gain> gains;
    for (const auto& skill : characterInfo.GetPassiveSkillDataListAfterAnimaEnhance())
        for (const auto& effect : PassiveSkillTableHelper::GetPassiveSkillAllData(skill->code))
            if (effect.sourceType == 0)
                gains.push_back({effect.name.Str(), effect.effectType, effect.effectValue});
    for (const auto& ability : characterInfo.AccessoryUnlockedAbilities())
        gains.push_back({OrEmpty(ability->Data()).name.Str(), ability->EffectType(), ability->AvailableEffectValue()});
    sources.AddGains(gains);
    // Added after the gains and without touching the base, so no rate is applied to it.
    const auto& anima = characterInfo.AnimaEnhanceValueDic();
    if (const auto risen = anima.find(item); risen != anima.end())
        sources.Add(TextOf("DIC_ANIMAENHANCE_VALUE_BUTTON"), risen->second);
    return sources.Take();
}

int UIAbilityList::EvolutionStepsOf(const Character& characterInfo) {
    const auto& data = OrEmpty(characterInfo.Data);
    std::uint64_t first = data.baseCharacterCode;
    // A character that came from a mutation is counted from the first rarity of its source, not
    // from its own. With rarity 5 now and a first rarity of 3, that makes 2 steps.
    if (const auto mutation = MutationTableHelper::GetMutationDataByDestinationCode(data.code))
        first = OrEmpty(CharacterTableHelper::GetCharacterData(mutation->sourceCode)).baseCharacterCode;
    return data.rarity - CharacterTableHelper::GetFirstRarityByBaseCode(first);
}

// Each step may have brought as much as that.
bool UIAbilityList::IsAtMaximum(Item item, const Character& characterInfo) {
    const int own = CharacterStatsExtensions::ToIndividualValue(item, characterInfo);
    // A blank character that carries only the highest individual values, so that the same
    // conversion tells what one step can bring. If that is 10 and there were 2 steps, an own value
    // of 20 is the maximum. The check for more than 0 matters with no steps at all, where 0 would
    // equal 0.
    Character best;
    best.IndividualValue = ItemInventoryModel::GetMaxIVStat(characterInfo);
    return own > 0 && own == CharacterStatsExtensions::ToIndividualValue(item, best) * EvolutionStepsOf(characterInfo);
}

void UIAbilityDetailedInfo::SetUp(const std::vector<Source>& sources) {
    infoViews_.Show(grid, infoPrefab, sources,
                    [](UIAbilityBasicInfo& line, const Source& source) { line.SetUp(source.first, source.second); });
}

// ---- The list

void UIAbilityList::OnWake() {
    statsScroll->onDragStarted.Add(this, &UIAbilityList::OnDragStarted);
}
void UIAbilityList::OnDragStarted() {
    SoundManager::OneShotSE(Sound::SEID::Swipe);
}

void UIAbilityList::SetUp(const Character& characterInfo, Kind kind) {
    // Lines of an earlier call have to go first, since the loop only appends.
    UIUtility::DeleteObjects(abilityBasicInfoCells_);
    UIUtility::DeleteObjects(abilityDetailedInfoCells_);
    const Item last = kind == Kind::Main ? Item::MagicDefense : Item::FluctuatElixirNum;
    // Runs over the numbers up to and including the last item, so the items must be numbered from
    // 0 without gaps.
    for (int index = 0; index <= static_cast<int>(last); ++index) {
        const auto item = static_cast<Item>(index);
        // Sources are gathered only for the details, or to find out whether a damage item has
        // anything to show.
        const auto sources = kind == Kind::All || IsDamage(item) ? SourcesOf(item, characterInfo)
                                                                 : std::vector<UIAbilityDetailedInfo::Source>();
        if (item == Item::SummonStatusUp || (IsDamage(item) && sources.empty()))
            continue;
        auto& cell = *UIUtility::Instantiate(basicStatsTable, abilityBasicInfo);
        cell.SetUp(item, characterInfo);
        // Has to follow the cell's SetUp, which clears the mark.
        cell.SetWidgetAtMaxStat(IsAtMaximum(item, characterInfo));
        cell.GetObject().SetActive(true);
        abilityBasicInfoCells_.emplace_back(cell);
        if (kind != Kind::All)
            continue;
        // Goes into the same table straight after its value, which puts the block below that line.
        auto& details = *UIUtility::Instantiate(basicStatsTable, abilityDetaildInfo);
        details.SetUp(sources);
        abilityDetailedInfoCells_.emplace_back(details);
    }
    // Hides the new blocks and lays out the table before the scroll view gets its starting place.
    ShowDetails(false);
    // Serial, base character and kind together name the list, so that one character's lists of
    // different kinds are kept apart.
    ListPlace::StartUnlessSeen(*statsScroll,
                               ListOf(characterInfo.Serial, OrEmpty(characterInfo.Data).baseCharacterCode, kind));
}

void UIAbilityList::ShowDetails(bool isDisplay) {
    UIUtility::SetActiveObjects(abilityDetailedInfoCells_, isDisplay);
    // The table is laid out anew because switching the blocks changes how much room the lines
    // need.
    basicStatsTable->Reposition();
}
