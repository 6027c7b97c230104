/*
 * Turns the controls for a duel's terms into Terms and back, and these into the comma text that
 * settings keep. A term counts only while its toggle is on; otherwise 0 or false stands for it.
 * The tower rank lives in towerRank_, the level in its input field, the map in mapSelect. Changes
 * of rank end in UpdateTowerLevel, which bounds the rank and redraws it.
 */
#include "UIDuelTerms.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ParseText.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Colosseum.h"
#include "ui/features/colosseum/UIDuelMapSelectButton.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIDuelTerms);

using Ranks = Norwend::Zoz::ColosseumRankingTableHelper;

void UIDuelTerms::OnShown() {
    // Picking a map also ticks its toggle, or Chosen would still answer 0.
    mapSelect->onChosen = {this, [this] { mapSelectToggle->Set(true); }};
    UpdateTowerLevel();
}

UIDuelTerms::Terms UIDuelTerms::Chosen() const {
    return {towerRankToggle->IsOn() ? towerRank_ : 0, levelLimitToggle->IsOn() ? LevelLimit() : 0,
            limitParamToggle->IsOn(), mapSelectToggle->IsOn() ? mapSelect->SelectedMapID : 0};
}
void UIDuelTerms::Show(const Terms& terms) {
    // 0 means no such term, but the rank itself starts at 1.
    towerRank_ = terms.towerLevel ? terms.towerLevel : 1;
    towerRankToggle->Set(terms.towerLevel != 0);
    if (terms.levelLimit)
        SetLevelLimit(terms.levelLimit);
    levelLimitToggle->Set(terms.levelLimit != 0);
    limitParamToggle->Set(terms.isLimitParam);
    if (terms.mapId)
        mapSelect->SetSelectMapID(terms.mapId);
    mapSelectToggle->Set(terms.mapId != 0);
    UpdateTowerLevel();
}

std::vector<std::uint32_t> UIDuelTerms::ReadNumbers(const std::string& kept) {
    std::vector<std::uint32_t> numbers;
    if (!kept.empty())
        for (const std::string_view part : SplitText(kept, ','))
            numbers.push_back(Norwend::Zoz::StringParseHelper::Read_uint(part));
    return numbers;
}
void UIDuelTerms::ShowKept(const std::vector<std::uint32_t>& numbers) {
    // Missing numbers count as 0: "3,50" gives tower level 3, level limit 50 and nothing else.
    const auto at = [&](std::size_t index) { return index < numbers.size() ? numbers[index] : 0; };
    Show({at(0), at(1), at(2) != 0, at(3)});
}
std::string UIDuelTerms::Text() const {
    const Terms terms = Chosen();
    return FormatText("{0},{1},{2},{3}", terms.towerLevel, terms.levelLimit, terms.isLimitParam ? 1 : 0, terms.mapId);
}

void UIDuelTerms::ChangeTowerLevel(int steps) {
    // Going below 1 or past the top is put right by the clamp in UpdateTowerLevel: 1 and a step of
    // -1 give 0, then 1.
    towerRank_ = static_cast<std::uint32_t>(static_cast<int>(towerRank_) + steps);
    UpdateTowerLevel();
}
void UIDuelTerms::UpdateTowerLevel() {
    const auto group = static_cast<std::uint32_t>(rankGroup.Get());
    // At least 1 even for an empty group, since std::clamp needs its bounds in order.
    const auto most = std::max(1u, static_cast<std::uint32_t>(Ranks::GetAll(group).size()));
    towerRank_ = std::clamp(towerRank_, 1u, most);
    const bool isOn = towerRankToggle->IsOn();
    increaseRankButton->SetActive(isOn && towerRank_ < most);
    decreaseRankButton->SetActive(isOn && towerRank_ > 1);
    const auto rank = Ranks::Get(group, towerRank_);
    if (!rank)
        return;
    towerRankLabel->text = rank->name.Str();
    towerRankLabel->color = isOn ? activeColor : inactiveColor;
    if (rankIcon)
        rankIcon->Set(rank->icon);
    UIUtility::SetSprite(emblemSprite, Ranks::GetEmblemName(rank), true);
}

std::uint32_t UIDuelTerms::LevelLimit() const {
    return Norwend::Zoz::StringParseHelper::Read_uint(levelLimitInput->Value());
}
// Signed, so that 0 less 1 arrives as -1 and becomes 1 instead of wrapping round to 99.
void UIDuelTerms::SetLevelLimit(std::int64_t level) {
    constexpr std::int64_t kLowest = 1, kHighest = 99;
    const std::int64_t bounded = std::clamp(level, kLowest, kHighest);
    levelLimitInput->SetValue(std::to_string(bounded), false);
    levelLimitToggle->Set(true);
    levelLimitPlusObject->SetActive(bounded < kHighest);
    levelLimitMinusObject->SetActive(bounded > kLowest);
}
// Whoever leaves it empty wants no limit that he didn't want before.
void UIDuelTerms::OnChangeLevelLimit() {
    // Asked before SetLevelLimit, which ticks the toggle itself; the last line puts the wanted
    // state back.
    const bool isOn = levelLimitToggle->IsOn() || ParseNumber<std::uint32_t>(levelLimitInput->Value());
    SetLevelLimit(LevelLimit());
    levelLimitToggle->Set(isOn);
}
