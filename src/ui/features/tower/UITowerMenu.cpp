/*
 * Runs the tower screen. SetUp blanks it and requests the player's standing, and
 * OnReceiveTowerPlayerData fills the head, the team, the buttons and the lists once the answer is
 * there. Teams, floors and progress stay in TowerManager, and the methods read them from there
 * whenever they need them. Skips, resets, failed starts and the end of the schedule all lead back
 * to SetUp, so the screen is rebuilt from a new answer instead of being patched. The battle button
 * only opens UITowerBattleStartWindow, whose callbacks send the requests.
 */
#include "UITowerMenu.h"

#include <algorithm>

#include "UITowerBattleStartWindow.h"
#include "UITowerRankingList.h"
#include "UITowerRewardWindow.h"
#include "battle/party/BattleManager.h"
#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Texture.h"
#include "field/managers/TowerManager.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerData.h"
#include "masterdata/TowerFloorData.h"
#include "masterdata/TowerScheduleData.h"
#include "masterdata/lookups/Towers.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_pointitem_type.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UITowerCharacterCell);
COMPONENT(UITowerMenu);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::GameTime;
using namespace Norwend::Network::mission_protocol;

void UITowerCharacterCell::SetUp(const Shared<CharacterInventoryInfo>& character, bool displayHP, float hp) {
    icon->GetObject().SetActive(static_cast<bool>(character));
    if (character)
        icon->SetupWithLevel(*character->Data, static_cast<int>(character->Level));
    // An empty slot hides the HP part whatever displayHP says; the value set below then can't be
    // seen.
    hpPart->SetActive(character && displayHP);
    hpBar->SetValue(hp);
}

// ---- The tower

static bool HasRanking(TowerType type) {
    return type == TowerType::Talonwisp || type == TowerType::Babel;
}

void UITowerMenu::Open() {
    if (const auto menu = WindowManager::GetWindow<UIGameMenu>())
        menu->ReplaceCurrentWindow(*this);
    WindowBase::Open();
}
void UITowerMenu::Close() {
    WindowManager::Close(WindowIndex::TowerBattleStartWindow);  // which asks here
    WindowBase::Close();
}
void UITowerMenu::OnShown() {
    Follow(BattleFormationModel::GetBattleFormationModel().OnReceiveInfo, &Me::OnReceiveInfo);
    FieldManager::ForceSelfMoveStop(false);
    const auto towers = TowerManager::GetInstance();
    if (!towers)
        return;
    Follow(towers->OnCompleteRcvTowerPlayerData, &Me::OnReceiveTowerPlayerData);
    Follow(towers->OnTowerBattleStart, &Me::OnTowerBattleStart);
    // Skip and reset share one handler, as either changes the standing and calls for a new
    // request.
    Follow(towers->OnTowerSkipFloor, &Me::OnChanged);
    Follow(towers->OnTowerReset, &Me::OnChanged);
    Follow(towers->OnSaveBattleFormationData, &Me::OnTeamSaved);
}
void UITowerMenu::SetUp(std::uint32_t towerEventCode) {
    // Setting up the same event again, as SetUpAgain does, keeps the old picture on screen until
    // the next one is loaded. Only another event clears it at once.
    if (towerEventCode_ != towerEventCode)
        titleTexture->texture = {};
    towerEventCode_ = towerEventCode;
    // Zero means that the standing isn't known yet: OnFrame leaves the schedule alone, and
    // SetupDeck, OnReceiveInfo and OnClickRewardButton turn back until the answer has set these.
    towerCode_ = endAt_ = 0;
    areListsDue_ = false;
    WhyGrey::EnableButton(battleButton, false, nullptr);
    // Showing no rows takes the previous floors away while the answer is awaited, so the fill
    // function has nothing to do.
    floors_.Show(*floors, floorCell, {}, [](UITowerTableCell&, const TowerFloor&) {});
    for (const auto* part : {&teamEditButton, &scoreRoot, &characterCountRoot, &timeRoot, &pointShopButton})
        (*part)->SetActive(false);
    // The request takes a bit mask; only the bit for stack is set.
    ItemInventoryModel::Get().RequestItemInventory(1u << enum_inventory_type::stack);
    if (const auto towers = TowerManager::GetInstance())
        towers->RequestTowerPlayerData(towerEventCode);
    if (const auto battle = BattleManager::GetInstance())
        battle->IsTowerBattle = false;
}

void UITowerMenu::OnReceiveTowerPlayerData(std::uint32_t result, const std::string& message) {
    const auto& towers = *TowerManager::GetInstance();
    // An answer without an error is still turned away if the tower or its master data is missing,
    // because ShowHead and EnableBattleStartButton use TowerData without a test. The server's
    // message is shown only with an error code.
    if (result || !towers.Current || !towers.Current->TowerData) {
        WayBack::TurnAway(*this);
        CommonDialogManager::Open_Ok(result ? message : TextOf("DIC_TOWERMENU_ERROR_MASTERCODE"));
        return;
    }
    towerCode_ = towers.Current->TowerCode;
    const auto schedule = TowerTableHelper::GetTowerScheduleData(towerCode_, GameTime::UnixTimeNow());
    // Without a schedule for this moment endAt_ stays 0, which hides the time and closes the
    // battle.
    endAt_ = schedule ? schedule->endAt : 0;
    // A running schedule is needed in any case; a tower that is all cleared stays open only if it
    // is repeatable.
    const bool canFight = schedule && (!towers.IsAllCleared() || towers.Current->TowerData->isRepeatable);
    ShowHead();
    ShowDeck();
    EnableBattleStartButton(canFight);
    teamEditButton->SetActive(canFight);
    // Set before the test for hiding: if the window is hidden now, the flag waits and
    // TemporirityDisplay shows the lists later.
    areListsDue_ = true;
    if (!IsTemporarilyHidden())
        ShowLists();
}
// Lists that aren't seen can't scroll, and don't hear answers.
void UITowerMenu::TemporirityDisplay(bool show) {
    WindowBase::TemporirityDisplay(show);
    if (show)
        ShowLists();
}
void UITowerMenu::ShowLists() {
    const auto towers = TowerManager::GetInstance();
    // Reads the flag and clears it in one step, so the lists are built once per answer, however
    // often the window is hidden and shown again.
    if (!std::exchange(areListsDue_, false) || !towers || !towers->Current)
        return;
    ShowTower();
    // For a tower without a ranking, 0 makes the list hide its head and send no request.
    rankingList->Show(HasRanking(towers->Current->Type) ? towerCode_ : 0);
}
void UITowerMenu::ShowHead() {
    const auto& towers = *TowerManager::GetInstance();
    const auto& tower = *towers.Current->TowerData;
    titleLabel->text = tower.name.Str();
    if (!tower.bannerName.Str().empty()) {
        titleLoad_ = LoadHandle<Texture>::Make();
        // Set before the load begins, so that a picture delivered at once isn't missed.
        titleLoad_->OnResult = {this, [this](Shared<Texture> picture) { titleTexture->texture = std::move(picture); }};
        ResourcesManager::GetInstance().LoadTowerTitleTexture(tower.bannerName.Str(), titleLoad_);
    }
    scoreRoot->SetActive(tower.displayScore);
    scoreLabel->text = AmountText(towers.Current->TotalScore);
    characterCountRoot->SetActive(tower.saveCharacter != 0);
    characterCountLabel->text = AmountText(towers.GetTowerCharacterCount());
    characterLimitLabel->text = FormatText(TextOf("DIC_TOWERMENU_CHARACTER_MAX_FORMAT"), tower.characterLimit);
    pointShopButton->SetActive(tower.displayShop);
    timeRoot->SetActive(endAt_ != 0);
}

// The highest one comes first.
void UITowerMenu::ShowTower() {
    const auto& towers = *TowerManager::GetInstance();
    std::vector<TowerFloor> rows;
    for (const auto& floor : TowerTableHelper::GetAllFloorData(towerCode_))
        rows.push_back(floor);
    std::stable_sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a->floor > b->floor; });
    floors_.Show(*floors, floorCell, rows, [](UITowerTableCell& cell, const TowerFloor& floor) {
        // Fetches the tower anew instead of capturing the local reference, so it doesn't depend on
        // ShowTower still running.
        const auto& tower = *TowerManager::GetInstance()->Current;
        cell.SetUp(floor, {.isCurrent = floor->floor == tower.FloorCode, .isCleared = tower.IsCleared(floor->floor)});
    });
    // Searched after the sorting, so the index fits the rows as shown: with floors 1 to 10, floor
    // 8 is at index 2. If the selected floor isn't among them, the list keeps its position.
    const auto selected = std::find_if(
        rows.begin(), rows.end(), [floor = towers.SelectedFloor()](const auto& row) { return row->floor == floor; });
    if (selected != rows.end())
        floors_.Focus(static_cast<std::size_t>(selected - rows.begin()));
}
void UITowerMenu::ShowTowerReflesh() {
    // Goes over the cells that are already there; ShowTower would show all rows again and move the
    // focus.
    for (auto* cell : floors_.Cells())
        cell->Get<UITowerTableCell>().RefreshSelectFloor();
}

// Once all is done, a tower that can be begun anew offers that in place of the battle.
void UITowerMenu::EnableBattleStartButton(bool isEnabled) {
    const bool isResetable = TowerManager::GetInstance()->Current->TowerData->isResetable;
    // endAt_ tells the two reasons apart: with a schedule the tower must be done, and with 0 there
    // is no schedule to fight in.
    WhyGrey::EnableButton(battleButton, isEnabled, endAt_ ? "DIC_WHY_TOWER_DONE" : "DIC_TOWERMENU_ERROR_SCHEDULE");
    // Exactly one of the two buttons is visible. Disabled and not resetable leaves the grey battle
    // button with its reason; disabled and resetable swaps it for the reset.
    battleButton->GetObject().SetActive(isEnabled || !isResetable);
    resetButton->GetObject().SetActive(!isEnabled && isResetable);
}

// The last second still belongs to the schedule.
void UITowerMenu::OnFrame() {
    towerPointLabel->text = AmountText(ItemInventoryModel::Get().GetPossessionPoint(enum_pointitem_type::tower));
    if (!endAt_)
        return;
    const std::uint32_t now = GameTime::UnixTimeNow();
    // With endAt_ at 1000, second 1000 still shows 0 left and 1001 sets the screen up again. That
    // zeroes endAt_, so the request goes out once and not in each frame. Returning here also keeps
    // the unsigned subtraction below from wrapping.
    if (now > endAt_)
        return SetUpAgain();
    remainingTimeLabel->text = TimeLeftText("DIC_TOWERMENU_REMAINING_TIME_FORMAT", endAt_ - now);
}

// ---- The team. Who has none for this tower yet takes the one that he walks with.

void UITowerMenu::ShowDeck() {
    const auto towers = TowerManager::GetInstance();
    const auto deck = towers->GetFormationData(towerCode_);
    // The answer to this request comes to OnReceiveInfo, which saves that team for the tower
    // through SetupDeck and so returns here with a team to show.
    if (!deck || deck->IsEmpty())
        return BattleFormationModel::GetBattleFormationModel().RequestInfo();
    const bool displayHp = towers->Current && OrEmpty(towers->Current->TowerData).saveCharacter;
    deck_.Show(*characterGrid, characterCell, deck->Slots, [&](UITowerCharacterCell& cell, const auto& slot) {
        // A character without a record for this tower is shown unhurt, at 1.
        const auto wounds = towers->GetTowerCharacterData(slot.Serial);
        cell.SetUp(slot.InventoryInfo(), displayHp, wounds ? wounds->HunderedFloorHPRate() : 1);
    });
}
void UITowerMenu::SetupDeck(const Formation& formation) {
    const auto team = formation.GetActiveFormation();
    if (!team || !towerCode_)
        return;
    // Saving comes first, because ShowDeck reads the team back from the manager; the other way
    // round it would find none and send another request.
    TowerManager::GetInstance()->SaveFormationData({towerCode_, "test", *team});
    ShowDeck();
}
void UITowerMenu::OnReceiveInfo(const Shared<Formation>& formation) {
    const auto towers = TowerManager::GetInstance();
    const auto deck = towers && towerCode_ ? towers->GetFormationData(towerCode_) : std::nullopt;
    // The deck is tested again here, since this event may also come when ShowDeck hasn't asked,
    // and a team kept for the tower must not be overwritten.
    if (formation && towerCode_ && (!deck || deck->IsEmpty()))
        SetupDeck(*formation);
}
void UITowerMenu::OnClickTeamEditButton() {
    const auto towers = TowerManager::GetInstance();
    const auto deck = towers->GetFormationData(towerCode_);
    const auto floor = towers->GetCurrentFloorData();
    if (!deck || !floor)
        return;
    towers->BeginEditing(towerCode_, deck->Name);
    const auto team = Shared<Formation>::Make(TowerManager::PlayerPrefsFormationToBattleFormation(*deck));
    // Captures the event code and not this, because the menu is closed below, long before the way
    // back is taken.
    const auto comeBack = [event = towerEventCode_] { TowerManager::OpenTowerMenu(event); };
    const auto& tower = *towers->Current;
    const CharacterWindowTeams::Tower task{floor, tower.EnemyHpRateList, tower.IsCleared(floor->floor)};
    // The team, the wounds and the task go in as copies, so filling the window doesn't depend on
    // this menu staying open.
    WindowManager::ShowCharacterWindow(
        [=, wounds = tower.TowerCharacterList, isRanked = HasRanking(tower.Type)](CharacterWindow& window) {
            // Only the view for ranked towers is given the wounds.
            if (isRanked)
                window.teams->ShowTowerFormation(team, wounds, task);
            else
                window.teams->ShowEventTowerFormation(team, task);
            window.ActionOnClose = WayBack::To({&window, comeBack});
        });
    Close();
}

// ---- What can be done here

TowerFloor UITowerMenu::HighestFloor() const {
    // The result can be null, without a current tower for one, so callers have to test it.
    const auto& tower = TowerManager::GetInstance()->Current;
    return tower ? TowerTableHelper::GetFloorData(towerCode_, tower->HightestFloorCode) : nullptr;
}
void UITowerMenu::BattleStart() {
    using Window = UITowerBattleStartWindow;
    const auto towers = TowerManager::GetInstance();
    const auto deck = towers->GetFormationData(towerCode_);
    const auto chosen = towers->GetCurrentFloorData();
    if (!deck || !chosen)
        return;
    const auto& tower = *towers->Current;
    // Noted before the battle, as a win may make the floor count as cleared. UIFinishTowerWindow
    // hands it to the reward grid.
    towers->IsRetryChallenge = tower.IsCleared(chosen->floor);
    const auto highest = HighestFloor();
    // The player can skip while he stands below the highest floor's skipableFloor: with 20 there,
    // floor 12 can skip and floor 20 can't. A reset is offered only once the tower has begun, and
    // not beside a skip that works.
    const bool isSkipable = tower.TowerData->isSkipable, canSkip = highest && tower.FloorCode < highest->skipableFloor,
               canReset = tower.TowerData->isResetable && tower.HasBegun() && !(canSkip && isSkipable);
    // Takes the deck and the flags as copies, so they are still there if the window is set up
    // after BattleStart has returned.
    const auto setUp = [=, this](Window& window) {
        window.OnBattleStart = {this, &Me::OnBattleStart};
        window.OnSkipFloor = {this, &Me::OnTapSkipFloor};
        window.OnReset = {this, &Me::OnTapReset};
        window.SetUp(*deck, isSkipable, canSkip, canReset);
    };
    WindowManager::CreateAndOpen<Window>({this, setUp});
}
void UITowerMenu::OnBattleStart() {
    // Reads the team from the manager again, so the request carries what is kept at the moment of
    // the click.
    const auto towers = TowerManager::GetInstance();
    const auto deck = towers->GetFormationData(towerCode_);
    if (!deck || !towers->Current)
        return;
    const auto team = TowerManager::PlayerPrefsFormationToStruct(*deck);
    // Only the request for a repeatable tower names the selected floor; the other one leaves it
    // out.
    if (OrEmpty(towers->Current->TowerData).isRepeatable)
        towers->RequestTowerSelectedFloorBattleStart(towerEventCode_, towers->SelectedFloor(), team);
    else
        towers->RequestTowerBattleStart(towerEventCode_, team);
}
// The battle takes over by itself.
void UITowerMenu::OnTowerBattleStart(std::uint32_t result, const std::string& message) {
    // A failure shows its message and sets the screen up again, through OnChanged.
    if (result)
        OnChanged(result, message);
}
void UITowerMenu::OnTapSkipFloor() {
    const auto highest = HighestFloor();
    if (!highest)
        return;
    const auto& tower = *TowerManager::GetInstance()->Current;
    // The min keeps the unsigned subtraction from wrapping: floor 12 with skipableFloor 20 gives
    // 8, and floor 25 gives 0.
    const std::uint32_t count = highest->skipableFloor - std::min(tower.FloorCode, highest->skipableFloor);
    // The question names the floor to arrive at, but the request carries the number of floors to
    // skip, fixed before the dialog opens.
    CommonDialogManager::Open_OkCancel(
        FormatText(TextOf("DIC_TOWERMENU_CONFIRM_FLOOR_SKIP"), highest->skipableFloor),
        {this, [=, this] { TowerManager::GetInstance()->RequestTowerFloorSkip(towerEventCode_, count); }});
}
void UITowerMenu::OnTapReset() {
    CommonDialogManager::Open_OkCancel(
        TextOf("DIC_TOWERMENU_CONFIRM_RESET"),
        {this, [this] { TowerManager::GetInstance()->RequestTowerReset(towerEventCode_); }});
}
void UITowerMenu::OnChanged(std::uint32_t result, const std::string& message) {
    if (result)
        CommonDialogManager::Open_Ok(message);
    // Runs after a failure too, so the screen shows the standing as the server has it now.
    SetUpAgain();
}

// ---- Other windows

void UITowerMenu::OnClickRewardButton() {
    const auto towers = TowerManager::GetInstance();
    if (!towerCode_ || !towers->Current)
        return;
    const auto& tower = *towers->Current;
    // A resetable tower is judged by its highest floor, not the current one. If that is 30 and
    // there is no floor 31, all is clear and highestFloor is 31. Otherwise, or if that floor isn't
    // found, the current floor and the tower's own flag count.
    const auto highest = tower.TowerData->isResetable ? HighestFloor() : nullptr;
    const bool isAllClear =
        highest ? !TowerTableHelper::GetFloorData(towerCode_, tower.HightestFloorCode + 1) : tower.IsAllCleared;
    UITowerRewardWindow::Create(towerCode_, {.rank = towers->OwnRank(TowerManager::RankingType::User),
                                             .score = tower.TotalScore,
                                             .floor = tower.FloorCode,
                                             .highestFloor = highest ? highest->floor + 1 : tower.FloorCode,
                                             .isAllClear = isAllClear});
}
void UITowerMenu::OnClickPointShopButton() {
    constexpr std::uint32_t kTower = 46;  // a category of the shop
    // SetUpAgain goes along as the callback; it requests the inventory as well as the standing.
    UIShopWindow::OpenShopWindow(GameSettingsHelper::TowerShopCode(), kTower, {}, {this, &Me::SetUpAgain});
}
void UITowerMenu::OnClickHelpButton() {
    const auto comeBack = [this](UIWebViewWindow& window) {
        // The event passes the window, which SetUpAgain doesn't take, hence the lambda around it.
        window.ActionOnClosed = {this, [this](WindowBase&) { SetUpAgain(); }};
    };
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::TowerHelp), {this, comeBack});
}
