#include "UICharacterOutfit.h"

#include <algorithm>

#include "core/ComponentExtensions.h"
#include "core/NetworkManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Shops.h"
#include "models/character/CharacterRequests.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/shop/ShopModel.h"
#include "ui/features/character/CostumeCell.h"
#include "ui/widgets/BringIntoView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Norwend::GameTime;

COMPONENT(UICharacterOutfit);

void UICharacterOutfit::OnShown() {
    Follow(ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo, &UICharacterOutfit::OnUpdateInventory);
    Follow(UserFlagModel::Get().OnUpdateCostumeFlags, &UICharacterOutfit::Refresh);  // he has bought some
}

// ---- What there is to wear

void UICharacterOutfit::SetUp(const Shared<Character>& charaInfo, const OnDress& onChangeCharacterModelView,
                              bool isFromLibrary) {
    CurrentCharacter = charaInfo;
    if (charaInfo == prevCharaInfo_)
        return;
    prevCharaInfo_ = charaInfo;
    onChangeCharacterModelView_ = onChangeCharacterModelView;
    isFromLibrary_ = isFromLibrary;
    UIUtility::SetActive(confirmWearButton, !isFromLibrary);
    costumeTable->sorting = Arrangement::Sorting::Custom;
    costumeTable->onCustomSort = {this, &UICharacterOutfit::CustomTableSort};
    ShowCostumes();
    ComponentExtensions::DelayNextFrame(*this, {this, &UICharacterOutfit::ResetPosition});
}
void UICharacterOutfit::ShowCostumes() {
    DeselectAllCostume();
    SetupRarityCostumes();
    SetupPremiumCostumes();
    costumeTable->Reposition();
}
void UICharacterOutfit::ResetPosition() {
    costumeTable->Reposition();
    costumeScrollView->ResetPosition();
}

// From the lowest rarity that the character has, along its evolutions.
void UICharacterOutfit::SetupRarityCostumes() {
    for (auto& cell : rarityCostumeCells)
        UIUtility::SetActive(cell, false);
    if (isFromLibrary_ || !CurrentCharacter || !CurrentCharacter->Data)
        return;
    const auto& own = *CurrentCharacter->Data;
    Ptr<const NorwendData::CharacterData> look;
    for (std::size_t rarity = 1; rarity <= rarityCostumeCells.size() && !look; ++rarity)
        look = CharacterTableHelper::GetBaseCharacterDataByRarity(own.baseCharacterCode,
                                                                  static_cast<std::int32_t>(rarity), own.gender);
    const std::uint64_t worn = CurrentCharacter->CostumeCode();
    for (std::size_t i = 0; i < rarityCostumeCells.size() && look; ++i) {
        auto& cell = rarityCostumeCells[i];
        UIUtility::SetActive(cell, true);
        cell.Setup(*this, *look, static_cast<std::int32_t>(own.rarity));
        cell.SetEquipped(worn ? worn == look->code : own.rarity == look->rarity);
        look = CharacterTableHelper::GetCharacterData(OrEmpty(look->evolution).characterCode, own.gender);
    }
}

// Those that are sold for the shortest time come first.
void UICharacterOutfit::SetupPremiumCostumes() {
    const auto expiredAt = [now = GameTime::UnixTimeNow()](const NorwendData::CostumeTableData& costume) {
        const auto offer = ShopTabLineUpItemTableHelper::GetByItemCode(costume.ItemCodeForCheckSale());
        const std::uint64_t end = offer ? ShopModel::Get().ExpiredAt(*offer) : 0;
        return end >= now ? end : ~std::uint64_t{0};
    };
    Rows<NorwendData::CostumeTableData> costumes;
    if (CurrentCharacter && CurrentCharacter->Data)
        costumes = CostumeTableHelper::GetDataListFromBaseCode(CurrentCharacter->Data->baseCharacterCode);
    std::sort(costumes.begin(), costumes.end(), [&](const auto& a, const auto& b) {
        return std::pair(expiredAt(*a), a->code) < std::pair(expiredAt(*b), b->code);
    });
    while (premiumCostumeCells_.size() < costumes.size())
        premiumCostumeCells_.emplace_back(*UIUtility::Instantiate(costumeTable, premiumCostumeCellBase));
    premiumCount_ = costumes.size();
    for (std::size_t i = 0; i < premiumCostumeCells_.size(); ++i) {
        auto& cell = *premiumCostumeCells_[i];
        UIUtility::SetActive(cell, i < premiumCount_);
        if (i >= premiumCount_)
            continue;
        cell.Setup(*this, *costumes[i]);
        // In the collection he only tries it on.
        cell.SetEquipped(!isFromLibrary_ && CurrentCharacter->CostumeCode() == costumes[i]->code);
    }
}

int UICharacterOutfit::PlaceOf(const SceneObject* cell) const {
    if (const auto* ofRarity = cell->Find<RarityCostumeCell>())
        return static_cast<int>(premiumCount_) + ofRarity->Rarity();
    const auto place = std::find_if(premiumCostumeCells_.begin(), premiumCostumeCells_.end(),
                                    [=](const auto& premium) { return &premium->GetObject() == cell; });
    return static_cast<int>(place - premiumCostumeCells_.begin());
}

// ---- Trying on

void UICharacterOutfit::DeselectAllCostume() {
    for (auto& cell : rarityCostumeCells)
        cell.SetSelected(false);
    for (const auto& cell : premiumCostumeCells_)
        cell->SetSelected(false);
    costumeCodeForChange_ = 0;
    WhyGrey::EnableButton(confirmWearButton, false, "DIC_WHY_CHOOSE_OUTFIT");
}

void UICharacterOutfit::OnChangedCostume(const Shared<Character>& charaInfo, std::uint64_t costumeCode) {
    DeselectAllCostume();
    costumeCodeForChange_ = costumeCode;
    onChangeCharacterModelView_(charaInfo, costumeCode);
}
void UICharacterOutfit::TryOn(CostumeCell& cell) {
    OnChangedCostume(CurrentCharacter, cell.Code());
    cell.SetSelected(true);
    WhyGrey::EnableButton(confirmWearButton, cell.CanWear(), "DIC_WHY_OUTFIT");
}
void UICharacterOutfit::SelectPremiumCostumeCell(std::uint64_t itemCode) {
    for (std::size_t i = 0; i < premiumCount_; ++i)
        if (auto& cell = *premiumCostumeCells_[i]; cell.Code() == itemCode) {
            cell.OnClickSelected();
            return BringIntoView(cell.GetObject());
        }
}

void UICharacterOutfit::CloseClear() {
    DeselectAllCostume();
    UIUtility::DeleteObjects(premiumCostumeCells_);
    premiumCount_ = 0;
    prevCharaInfo_ = nullptr;
    GetObject().SetActive(false);
}

// ---- Wearing

void UICharacterOutfit::OnClickConfirmWear() {
    const bool isServant = CurrentCharacter->IsSelectedFieldServant(),
               isAvatar = CurrentCharacter->IsSelectedFieldAvatar();
    std::string text = TextOf("DIC_COSTUME_CONFIRM_WEAR_BUTTON_CLICK");
    if (isServant || isAvatar)
        text += "\n" + TextOf(isServant && isAvatar ? "DIC_CHARACTER_CHANGE_TOGETHER_SERVANT_AND_FIELD_AVATAR"
                              : isServant           ? "DIC_CHARACTER_CHANGE_TOGETHER_SERVANT"
                                                    : "DIC_CHARACTER_CHANGE_TOGETHER_FIELD_AVATAR");
    CommonDialogManager::Open_OkCancel(text, {this, [this, serial = CurrentCharacter->Serial] {
                                                  if (costumeCodeForChange_ && NetworkManager::ExistSender())
                                                      Start(Wear(serial, costumeCodeForChange_));
                                              }});
}

// The cells follow the change of the inventory.
Routine UICharacterOutfit::Wear(std::uint32_t serial, std::uint64_t costume) {
    const bool isServant = CurrentCharacter->IsSelectedFieldServant();
    const Answer answer = CharacterRequests::Wear(serial, costume);
    WhyGrey::EnableButton(confirmWearButton, false, nullptr);
    co_await answer;
    if (!answer.Worked())
        WhyGrey::EnableButton(confirmWearButton, true, nullptr);
    else if (isServant)
        UserInfoModel::Get().SendReuqestChangeFieldServant(serial);
}

void UICharacterOutfit::OnUpdateInventory(const ItemInventoryModel::Characters&, const Characters& updated) {
    if (Contains(updated, CurrentCharacter))
        Refresh();
}
// What is tried on stays so, until it is worn.
void UICharacterOutfit::Refresh() {
    const std::uint64_t tried = costumeCodeForChange_;
    ShowCostumes();
    for (auto* cell : GetObject().FindAllBelow<CostumeCell>())
        if (tried && cell->Code() == tried && !cell->IsEquiped())
            return TryOn(*cell);
}
