#include "UIColosseumCreateDuelRoomWindow.h"

#include <array>
#include <charconv>
#include <sstream>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "ui/features/colosseum/ColosseumRooms.h"
#include "ui/features/colosseum/UIDuelMapSelectButton.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIColosseumCreateDuelRoomWindow);

using namespace Norwend::Zoz;
using Ranks = ColosseumRankingTableHelper;

static constexpr std::uint32_t kRanksOfRooms = 7, kLowestLevel = 1, kHighestLevel = 99;

static std::uint32_t NumberIn(std::string_view text) {
    std::uint32_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

void UIColosseumCreateDuelRoomWindow::Open() {
    WindowBase::Open();
    mapSelect->onChosen = {this, [this] { mapSelectToggle->Set(true); }};
    RestoreLast();
    UpdateTowerLevel();
    UpdateLimitationMenu();
}

// ---- What is remembered: tower, level, equal strength, map, watching, hidden cards. 0 is "off".

void UIColosseumCreateDuelRoomWindow::RestoreLast() {
    auto& config = Config::GetGameConfig();
    chatInput->SetValue(config.DuelCreatePassword.value());
    std::istringstream last(config.DuelCreateNums.value());
    std::array<std::uint32_t, 6> numbers{};
    std::string text;
    if (!std::getline(last, text, ',') || text.empty())
        return;
    for (std::uint32_t& number : numbers) {
        number = NumberIn(text);
        text.clear();
        std::getline(last, text, ',');  // older versions kept fewer
    }
    const auto& [tower, level, isEqual, map, watches, hidesCards] = numbers;
    towerRank_ = tower ? tower : 1;
    towerRankToggle->Set(tower != 0);
    if (level)
        SetLevelLimit(level);
    levelLimitToggle->Set(level != 0);
    limitParamToggle->Set(isEqual != 0);
    if (map)
        mapSelect->SetSelectMapID(map);
    mapSelectToggle->Set(map != 0);
    watcherToggle->Set(watches != 0);
    blindCardToggle->Set(hidesCards != 0);
}
void UIColosseumCreateDuelRoomWindow::KeepForNextTime(const std::string& password, std::uint32_t level,
                                                      std::uint32_t mapId) {
    auto& config = Config::GetGameConfig();
    config.DuelCreatePassword.SetValue(password);
    config.DuelCreateNums.SetValue(FormatText("{0},{1},{2},{3},{4},{5}", towerRankToggle->IsOn() ? towerRank_ : 0,
                                              level, limitParamToggle->IsOn() ? 1 : 0, mapId,
                                              watcherToggle->IsOn() ? 1 : 0, blindCardToggle->IsOn() ? 1 : 0));
}

// ---- The terms

void UIColosseumCreateDuelRoomWindow::ChangeTowerLevel(int steps) {
    towerRank_ = static_cast<std::uint32_t>(static_cast<int>(towerRank_) + steps);
    UpdateTowerLevel();
}
void UIColosseumCreateDuelRoomWindow::UpdateTowerLevel() {
    const auto most = std::max(1u, static_cast<std::uint32_t>(Ranks::GetAll(kRanksOfRooms).size()));
    towerRank_ = std::clamp(towerRank_, 1u, most);
    const bool isOn = towerRankToggle->IsOn();
    increaseRankButton->SetActive(isOn && towerRank_ < most);
    decreaseRankButton->SetActive(isOn && towerRank_ > 1);
    const auto rank = Ranks::Get(kRanksOfRooms, towerRank_);
    if (!rank)
        return;
    towerRankLabel->text = rank->name.Str();
    towerRankLabel->color = isOn ? activeColor : inactiveColor;
    if (rankIcon)
        rankIcon->Set(rank->icon);
    UIUtility::SetSprite(emblemSprite, Ranks::GetEmblemName(rank));
}

std::uint32_t UIColosseumCreateDuelRoomWindow::LevelLimit() const {
    return NumberIn(levelLimitInput->Value());
}
void UIColosseumCreateDuelRoomWindow::SetLevelLimit(std::int64_t level) {
    const auto bounded = static_cast<std::uint32_t>(std::clamp<std::int64_t>(level, kLowestLevel, kHighestLevel));
    levelLimitInput->SetValue(std::to_string(bounded), false);
    levelLimitToggle->Set(true);
    levelLimitPlusObject->SetActive(bounded < kHighestLevel);
    levelLimitMinusObject->SetActive(bounded > kLowestLevel);
}
void UIColosseumCreateDuelRoomWindow::UpdateLimitationMenu() {
    const bool hasLimits = ColosseumRooms::HasLimits();
    const auto cost = ColosseumRooms::CostOfDeck();
    limitParamContainer->SetActive(!hasLimits);
    deckCapacityContainer->SetActive(hasLimits && cost);
    if (cost)
        deckCapacityLabel->text = FormatText(TextOf("DIC_COLOSSEUM_DECK_COST_VALUE_FORMAT"), cost->deck, cost->limit);
}

void UIColosseumCreateDuelRoomWindow::OnClickOK() {
    const auto manager = ColosseumManager::GetInstance();
    auto room = ColosseumRooms::Make(*chatInput, watcherToggle->IsOn(), true);
    if (!manager || !room)
        return;
    room->towerLevel = towerRankToggle->IsOn() ? towerRank_ : 0;
    room->characterLevel = levelLimitToggle->IsOn() ? LevelLimit() : 0;
    room->isLimitParam = !room->hasLimits && limitParamToggle->IsOn();
    room->selectMapId = mapSelectToggle->IsOn() ? mapSelect->SelectedMapID : 0;
    room->clOption = blindCardToggle->IsOn() ? 1 : 0;
    KeepForNextTime(room->password, room->characterLevel, room->selectMapId);
    manager->OnRequestCreateDuelRoom(*room);
    Close();
}
