#include "UICharacterMultiSelectWindow.h"

#include <algorithm>
#include <set>

#include "CharacterWindow.h"
#include "CharacterWindowLists.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "models/inventory/CharacterFiltering.h"
#include "models/inventory/InventoryRequests.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIMultiSelectRightLayout);
COMPONENT(UICharacterMultiSelectDischarge);
COMPONENT(UICharacterMultiSelectHeroTapFavorite);
COMPONENT(UICharacterMultiSelectWindow);

static UICharacterMultiSelectList::Characters Owned(bool isMonster) {
    return ItemInventoryModel::Get().CharacterInventoryInfoDic.Select(
        [=](const auto& character) { return character->IsMonster == isMonster; });
}

// ---- The window

void UICharacterMultiSelectWindow::Begin(UIMultiSelectRightLayout& mode, bool isForBeasts) {
    mode_ = mode;
    for (UIMultiSelectRightLayout* panel : {static_cast<UIMultiSelectRightLayout*>(dischargeMode.Get()),
                                            static_cast<UIMultiSelectRightLayout*>(heroTapFavoriteMode.Get())})
        UIUtility::SetActive(panel, panel == &mode);
    auto& filter = InventoryFilterModel::Get().Character;
    const auto owned = Owned(isForBeasts);
    if (std::none_of(owned.begin(), owned.end(), [&](const auto& character) {
            return CharacterFiltering::IsFilteringCharacter(*character, filter);
        }))
        filter.ClearFilterOnly();
    mode.SetUp(*charaList);
}
void UICharacterMultiSelectWindow::OpenAsBeastDischargeMode() {
    Begin(*dischargeMode, true);
}
void UICharacterMultiSelectWindow::OpenAsHeroTapFavoriteMode() {
    Begin(*heroTapFavoriteMode, false);
}
void UICharacterMultiSelectWindow::ShowFavorites() {
    WindowManager::CreateAndOpen<UICharacterMultiSelectWindow>(
        [](UICharacterMultiSelectWindow& window) { window.OpenAsHeroTapFavoriteMode(); });
}

// ---- What all modes do

void UIMultiSelectRightLayout::SetUp(UICharacterMultiSelectList& list) {
    charaMultiList = list;
    titleLabel->text = TextOf(TitleText());
    okButtonLabel->text = TextOf(OKButtonText());
    list.onTapCallBack = {this, &UIMultiSelectRightLayout::OnCellTap};
    list.Setup({});  // until the mode knows whom it offers
    OnSetUp();
    scrollView->ResetPosition();
}

void UIMultiSelectRightLayout::OnCellTap(const Characters& chosen) {
    while (previewCellList.size() < std::max(chosen.size(), SlotCount())) {
        auto& cell = *UIUtility::Instantiate(uiTable, cellBase);
        cell.ShowWarningObjectFunc = {this, [this](const Character& character) { return IsWarned(character); }};
        previewCellList.emplace_back(cell);
    }
    for (std::size_t i = 0; i < previewCellList.size(); ++i) {
        auto& cell = *previewCellList[i];
        const Shared<Character> character = i < chosen.size() ? chosen[i] : nullptr;
        UIUtility::SetActive(cell, character || i < SlotCount());
        if (character && cell.characterInfo != character)
            cell.Setup(character);
        else if (!character)
            cell.ResetData();
        cell.SetButtonActive(false);
        UIUtility::SetActive(cell.stanimaContainer, false);
        UIUtility::SetActive(cell.itemDataIcon, static_cast<bool>(character));
        cell.SetLockIconActive(i >= SelectableNum());
    }
    uiTable->Reposition();
}

Callback<> UIMultiSelectRightLayout::OnConfirmOpen() {
    return {this, [this] { isOpeningConfirmDialog = true; }};
}

void UIMultiSelectRightLayout::OnHidden() {
    if (const auto characters = WindowManager::GetActiveCharacterWindow()) {
        auto& filter = InventoryFilterModel::Get().Character;
        filter.IsChange = filter.IsFiltering();
        characters->lists->RefreshFilterButton();
    }
    if (std::exchange(isOpeningConfirmDialog, false) && CommonDialogManager::IsCommonDialogOpened())
        CommonDialogManager::ForceClose();
}

void UIMultiSelectRightLayout::Leave() {
    const Callback<> close(this, [] { WindowManager::Close(WindowIndex::CharacterMultiSelectWindow); });
    if (const char* question = QuestionBeforeLoss())
        CommonDialogManager::Open_YesNo(TextOf(question), close);
    else
        close();
}

// ---- Letting beasts go

std::size_t UICharacterMultiSelectDischarge::SelectableNum() const {
    return GameSettings::Get<std::uint32_t>("GAMEMENU_BEAST_DISCHARGE_SELECTABLE_MAX", 0, "10");
}
bool UICharacterMultiSelectDischarge::IsWarned(const Character& character) const {
    return ItemInventoryModel::IsWarnDeleting(character);
}

void UICharacterMultiSelectDischarge::OnShown() {
    auto& inventory = ItemInventoryModel::Get();
    Follow(InventoryRequests::Get().OnRecvResponceDischargeCustmer,
           &UICharacterMultiSelectDischarge::OnRecvResponceDischarge);
    Follow(inventory.OnDeleteCharacterInventoryInfo, &UICharacterMultiSelectDischarge::OnDeleteCharacterInventoryInfo);
}
void UICharacterMultiSelectDischarge::OnSetUp() {
    ShowBeasts({});
}

void UICharacterMultiSelectDischarge::ShowBeasts(const std::vector<std::uint32_t>& without) {
    Characters beasts = Owned(true);
    std::erase_if(beasts, [&](const auto& beast) { return Contains(without, beast->Serial); });
    if (beasts.empty())
        return CommonDialogManager::Open_Ok(
            TextOf("DIC_EQUIP_NOT_HAVE_BEAST"),
            {this, [] { WindowManager::Close(WindowIndex::CharacterMultiSelectWindow); }});
    List().Setup({.characters = beasts,
                  .selectableNum = SelectableNum(),
                  .sortType = InventorySortType::MonsterDischarge,
                  .isOnlyFree = true});
}

void UICharacterMultiSelectDischarge::OnClickOK() {
    InventoryRequests::Get().RequestDischarge(List().GetSelectedInfoList(), OnConfirmOpen(),
                                              {this, [this] { isOpeningConfirmDialog = false; }});
}

// After a refusal all are still there, and chosen.
void UICharacterMultiSelectDischarge::OnRecvResponceDischarge(bool isSuccess,
                                                              const std::vector<std::uint32_t>& serials) {
    if (isSuccess)
        ShowBeasts(serials);
}

void UICharacterMultiSelectDischarge::OnDeleteCharacterInventoryInfo() {
    using Model = InventoryFilterModel;
    if (Owned(true).empty())
        Model::Get().Character.ReleaseSpecificFilter(Model::Beast);
    if (const auto characters = WindowManager::GetActiveCharacterWindow())
        characters->lists->SetupCharacterLists(false);
}

// ---- Favourites

std::size_t UICharacterMultiSelectHeroTapFavorite::SelectableNum() const {
    return UserInfoModel::Get().GetHeroTapFavoriteSelectableNum();
}
std::size_t UICharacterMultiSelectHeroTapFavorite::SlotCount() const {
    constexpr std::uint32_t kMost = 100;  // that a screen should be asked for
    return std::min(GameSettings::Get<std::uint32_t>("NORWEND_FACILITY_HERO_FAVORITE_ANIMA_COUNT", 0, "20"), kMost);
}

using BaseCodes = std::set<std::uint32_t>;
static std::uint32_t BaseCodeOf(const CharacterInventoryInfo& hero) {
    return static_cast<std::uint32_t>(NorwendData::OrEmpty(hero.Data).baseCharacterCode);
}
static UICharacterMultiSelectList::Characters FavoritesAmong(const UICharacterMultiSelectList::Characters& heroes) {
    UICharacterMultiSelectList::Characters favorites;
    for (const auto& hero : heroes)
        if (Contains(*InventoryRequests::Get().HeroTapFavoriteBasecodes, BaseCodeOf(*hero)))
            favorites.push_back(hero);
    return favorites;
}
const char* UICharacterMultiSelectHeroTapFavorite::QuestionBeforeLoss() const {
    const auto codesOf = [](const Characters& heroes) {
        BaseCodes codes;
        for (const auto& hero : heroes)
            codes.insert(BaseCodeOf(*hero));
        return codes;
    };
    const bool isChanged = isReady_ && codesOf(List().GetSelectedInfoList()) != codesOf(FavoritesAmong(Owned(false)));
    return isChanged ? "DIC_CHARACTER_HERO_TAP_FAVORITE_CLOSE_WITHOUT" : nullptr;
}

Routine UICharacterMultiSelectHeroTapFavorite::MultiListSetupRoutine() {
    auto& inventory = InventoryRequests::Get();
    isReady_ = false;
    inventory.SendRequestGetHeroTapFavorite();
    co_await Until([&] { return inventory.HeroTapFavoriteBasecodes.has_value(); });
    const Characters heroes = Owned(false);
    List().Setup({.characters = heroes, .selectableNum = SelectableNum(), .forceSelectList = FavoritesAmong(heroes)});
    isReady_ = true;
}

void UICharacterMultiSelectHeroTapFavorite::OnClickOK() {
    if (isReady_)
        InventoryRequests::Get().RequestHeroTapRegistFavorite(List().GetSelectedInfoList(), OnConfirmOpen());
}

static const FeatureGallery::Row kFavorites{"Favourite heroes", &UICharacterMultiSelectWindow::ShowFavorites};
