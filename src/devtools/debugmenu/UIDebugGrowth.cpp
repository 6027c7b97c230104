#include "UIDebugGrowth.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/AnimaEnhanceSkillGroupData.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CheckPointType.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/LimitBreakItemData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/StackItem.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "models/anima/AnimaEnhanceModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/anima_enhance_result_struct.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- What all of them need

void UIDebugGrowth::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIDebugGrowth::OnInventoryUpdated);
}
Routine UIDebugGrowth::Updated(int before) {
    constexpr double kMoment = 2;
    co_await Until([&] { return updates_ != before; }, kMoment);
}
Routine UIDebugGrowth::Finish(Routine steps, std::string report) {
    problems_.clear();
    co_await std::move(steps);
    std::string problems;
    for (const auto& [problem, names] : problems_) {
        for (const std::string& name : names)
            problems += name + (name == *names.rbegin() ? ": " : ", ");
        problems += problem + "\n";
    }
    throw Ended(problems.empty() ? report : problems);
}
Routine UIDebugGrowth::GoOnAfter(Routine steps) {
    try {
        co_await std::move(steps);
    } catch (const Ended& ended) {
        problems_.try_emplace(ended.what());
    }
}
Routine UIDebugGrowth::LeaveOutRefused(std::string name, Routine steps) {
    try {
        co_await std::move(steps);
    } catch (const Refused& refused) {
        problems_[refused.what()].insert(name);
    }
}
void UIDebugGrowth::Note(const Character& who, const char* problem, std::uint32_t result) {
    if (result)
        problems_[FormatText("{0} ({1}).", problem, result)].insert(who->Name);
}
UIDebugGrowth::Character UIDebugGrowth::Begin(const char* what, const Serials& characters, std::size_t place) {
    const auto character = ItemInventoryModel::Get().GetCharacterFromSerial(characters[place]);
    if (character)
        ShowProgress(FormatText("{0} : {1} : {2}/{3}", what, character->Name, place + 1, characters.size()));
    return character && character->Data ? character : nullptr;
}
Routine UIDebugGrowth::ForEach(const char* what, Serials characters, Steps steps) {
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const Character character = Begin(what, characters, i);
        if (!character)
            continue;
        co_await LeaveOutRefused(character->Name, steps(character));
    }
}

Routine UIDebugGrowth::Need(std::uint64_t itemCode, std::uint64_t count, std::uint32_t grant) {
    if (ItemInventoryModel::Get().GetPossessionCount(itemCode) >= static_cast<std::int64_t>(count))
        co_return;
    const std::vector<Grant> things{{itemCode, grant}};
    co_await GiveAndWait(things);
}
Routine UIDebugGrowth::NeedGold(std::uint64_t gold) {
    const std::uint32_t owned = ItemInventoryModel::Get().GetGoldCount(), limit = ItemInventoryModel::GoldLimit();
    if (owned >= gold)
        co_return;
    if (limit < gold)
        throw Refused("ゴールドの上限が低すぎます");
    const std::vector<Grant> things{{kGold, limit - owned}};
    co_await GiveAndWait(things);
}

// ---- Skills. The last digit of a skill's code is its level.

Routine UIDebugGrowth::RaiseSkills(Serials characters, int level) {
    const auto facility = NorwendFacilityInstallModel::Get().UnlockSkillLevel();
    if (!facility)
        throw Ended("Debugスキル強化 : スキル施設が設置されていません！。スキル施設を設置してください！");
    if (std::int64_t{*facility} < level)
        throw Ended(
            "Debugスキル強化 : "
            "指定されたレベルにはスキル施設のレベルが足りません！。スキル施設のレベルを上げてください！");
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const Character character = Begin("Debugスキル強化", characters, i);
        if (!character || !character->Skill)
            continue;
        const CharacterInventoryInfo::SkillSet skills = *character->Skill;  // they change on the way
        const auto raise = [&](std::uint64_t code, bool isPassive) {
            return LeaveOutRefused(FormatText("{0} ({1})", character->Name, code),
                                   RaiseSkill(character->Serial, code, level, isPassive));
        };
        co_await raise(skills.defaultSkillCode, false);
        for (const std::uint64_t code : skills.activeSkillCodeList)
            co_await raise(code, false);
        for (const std::uint32_t code : skills.passiveSkillCodeList)
            co_await raise(code, true);
    }
}

static std::uint32_t CostOfNextLevel(std::uint64_t code, bool isPassive) {
    if (!isPassive)
        return OrEmpty(SkillTableHelper::GetSkillData(code)).evolutionCostCodes.Get(0);
    return OrEmpty(PassiveSkillTableHelper::GetPassiveSkillData(static_cast<std::uint32_t>(code)))
        .evolutionCostCodes.Get(0);
}

Routine UIDebugGrowth::RaiseSkill(std::uint32_t serial, std::uint64_t code, int level, bool isPassive) {
    constexpr std::uint64_t kHighest = 5;
    constexpr std::uint32_t kMaterials = 1000;
    for (; code && code % 10 <= kHighest && static_cast<int>(code % 10) < level; ++code) {
        const std::uint32_t cost = CostOfNextLevel(code, isPassive);
        if (!cost)
            continue;
        for (const auto& item : EvolutionCostTableHelper::GetEvolutionCostItems(cost))
            if (item.itemCode == kGold)
                co_await NeedGold(item.count);
            else
                co_await Need(item.itemCode, item.count, kMaterials);
        const int before = updates_;
        const auto active = SendFor(
            &DispatcherClient::A2C_response_character_skilllevel_up,
            [&](SenderClient& sender) {
                if (!isPassive)
                    sender.C2A_request_character_skilllevel_up(serial, code, cost, 0);
            },
            serial);
        const auto passive = SendFor(
            &DispatcherClient::A2C_response_character_passiveskilllevel_up,
            [&](SenderClient& sender) {
                if (isPassive)
                    sender.C2A_request_character_passiveskilllevel_up(serial, static_cast<std::uint32_t>(code), cost,
                                                                      0);
            },
            serial);
        co_await Until([&] { return active.Heard() || passive.Heard(); }, kPatience);
        const std::uint32_t result = isPassive ? std::get<0>(Heard(passive)) : std::get<0>(Heard(active));
        if (!active && !passive)
            throw Refused(FormatText("the skill stays as it is ({0}).", result));
        co_await Updated(before);
    }
}

// ---- Limits

Routine UIDebugGrowth::BreakLimits(Serials characters, int maxLevel) {
    if (maxLevel < 0)
        throw Ended("指定の数値がおかしいです。確認してください");
    const Steps steps = [=, this](const Character& character) { return BreakLimitsOf(character, maxLevel); };
    co_await ForEach("限界突破中", characters, steps);
}
Routine UIDebugGrowth::BreakLimitsOf(Character character, int maxLevel) {
    while (static_cast<int>(character->MaxLevel()) < maxLevel && character->NextLimitBreakData())
        co_await BreakLimit(character);
}
Routine UIDebugGrowth::BreakLimit(Character character) {
    const auto step = character->LimitBreakData();
    for (const auto& item :
         LimitBreakTableHelper::GetNecessaryItem(step, character->AnimaCode(), character->Anima2Code()))
        co_await Need(item.itemCode, item.count, item.count);
    co_await NeedGold(LimitBreakTableHelper::GetGold(step));
    const int before = updates_;
    const auto answer = SendFor(
        &DispatcherClient::A2C_response_character_limitbreak,
        [&](SenderClient& sender) { sender.C2A_request_character_limitbreak(character->Serial, 0, 1); },
        character->Serial);
    co_await answer;
    if (const std::uint32_t result = std::get<0>(*answer))
        throw Refused(FormatText("no limit was broken ({0}).", result));
    co_await Updated(before);
}

// ---- Anima

Routine UIDebugGrowth::OpenAnima(Serials characters) {
    if (!NorwendFacilityInstallModel::Get().AnimaEnhanceFacilityLevel())
        throw Ended("Debug才気の器 : 才気の器が設置されていません！。才気の器を設置してください！");
    const Steps steps = [this](const Character& character) { return OpenCheckpoints(character); };
    co_await ForEach("Debug才気の器", characters, steps);
}

// The first one of its group of which the board may still have another.
static std::uint32_t SkillFor(const AnimaEnhanceModel::Checkpoint& checkpoint,
                              const CharacterInventoryInfo& character) {
    constexpr std::uint32_t kUsual = 990'000'118;  // of large ones
    const auto skills = AnimaEnhanceTableHelper::GetAnimaEnhanceSkillDataList(checkpoint.skillGroupId);
    std::uint32_t first = 0;
    for (const auto& skill : skills) {
        if (skill.passiveSkillCode == kUsual && checkpoint.checkpointType == NorwendData::CheckPointType::Large)
            return kUsual;
        if (!first &&
            AnimaEnhanceModel::SumSkillSelectedCount(skill.passiveSkillCode, character) < skill.selectableMaxCount)
            first = skill.passiveSkillCode;
    }
    return first;
}

Routine UIDebugGrowth::OpenCheckpoints(Character character) {
    constexpr std::uint32_t kLimitBreaks = 2;
    constexpr std::int32_t kLowestRarity = 5;
    const std::uint32_t board = character->Data->animaEnhanceCode;
    if (!board || character->Data->rarity < kLowestRarity)
        co_return;
    while (character->LimitBreakCount < kLimitBreaks && character->NextLimitBreakData())
        co_await BreakLimit(character);
    for (std::uint32_t code = 1; AnimaEnhanceTableHelper::GetAnimaEnhanceData(board, code); ++code) {
        const auto checkpoint = AnimaEnhanceTableHelper::GetAnimaEnhanceData(board, code);
        if (AnimaEnhanceModel::FindOpened(*character, code))
            continue;
        co_await Need(character->AnimaCode(), checkpoint->requireAnimaCost, checkpoint->requireAnimaCost);
        co_await NeedGold(checkpoint->requireGoldCost);
        if (const auto why = AnimaEnhanceModel::GetOpenCheckPointErrorMessage(*character, *checkpoint); !why.empty())
            throw Refused(why);
        const int before = updates_;
        const auto answer =
            AnimaEnhanceModel::RequestOpenAnimaEnhanceCheckPoint(character->Serial, SkillFor(*checkpoint, *character));
        co_await answer;
        const auto& [result] = Heard(answer);
        if (result.state)
            throw Refused(FormatText("checkpoint {0} stays shut ({1}).", code, result.state));
        character->OpenCheckPointsProcessing(result.character_info.anima_enhance_checkpoints);
        co_await Updated(before);
    }
}

// ---- Formations

Routine UIDebugGrowth::RaiseFormations(int level) {
    using Formation = NorwendData::BattleFormationTableData;
    constexpr std::uint32_t kTeachesFormation = 40, kLeastGoldLimit = 1'000'000;
    if (ItemInventoryModel::GoldLimit() < kLeastGoldLimit)
        throw Ended("Debug自動修練 : 目的レベルまでのゴールド倉庫が足りません。神ゴールド倉庫を設置してください!");
    const auto& formations = Tables().BattleFormationTable;
    for (const auto& [itemCode, item] : Tables().StackedItemTable) {
        const auto first = item->effectType == kTeachesFormation ? formations.Find(item->effectParam) : nullptr;
        if (!first)
            continue;
        ShowProgress("Debug陣形強化 : " + first->name.Str());
        std::uint64_t code = first->code;
        for (const std::uint64_t owned : BattleFormationModel::Get().OwnBattleFormationList)
            if (const Formation& known = OrEmpty(formations.Find(owned)); known.formationGroup == first->formationGroup)
                code = known.evolutionCode;
        co_await LeaveOutRefused(first->name.Str(), RaiseFormation(code, level));
    }
}
Routine UIDebugGrowth::RaiseFormation(std::uint64_t code, int level) {
    constexpr std::uint32_t kMaterials = 1000;
    const auto& formations = Tables().BattleFormationTable;
    for (auto next = formations.Find(code); next && static_cast<int>(next->level) <= level;
         next = formations.Find(next->evolutionCode)) {
        co_await Need(next->evolutionCostItem, next->evolutionCostItemCount, kMaterials);
        co_await NeedGold(next->evolutionCostGoldCount);
        const int before = updates_;
        const auto answer = SendFor(&DispatcherClient::A2C_response_get_battleformation, [&](SenderClient&) {
            BattleFormationModel::Get().RequestGetFormation(next->code, 0);
        });
        co_await answer;
        if (const std::uint32_t result = std::get<0>(*answer))
            throw Refused(FormatText("isn't learnt ({0}).", result));
        co_await Updated(before);
    }
}
