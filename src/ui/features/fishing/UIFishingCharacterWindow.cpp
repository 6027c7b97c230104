/*
 * Lets the player look at those who may fish for him and settle on one. Open looks up the saved
 * one, loads the model and builds the cells of the first tab. A click on a usable cell reaches
 * OnCallSelectCharacter, which changes only the preview; OnClickChangeCharacter then saves the
 * choice and, during fishing, replaces the character in the field. The window's fishChara,
 * charaInfo and charaData describe the one in the preview, and LoadAvater reads them, so they have
 * to be set before it runs.
 */
#include "UIFishingCharacterWindow.h"

#include "characters/actions/MotionController.h"
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldFishing.h"
#include "masterdata/CharacterData.h"
#include "masterdata/FishCharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/SHOP_CATEGORY.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Fishing.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_avatar_index.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIModelView.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFishingCharacterCell);
COMPONENT(UIFishingCharacterWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_avatar_index;
using NorwendData::FishCharacterData;
using NorwendData::FishCharaType;

// The row of the player's own character goes before the base row. The result can be null, and
// callers test it.
static Ptr<const NorwendData::CharacterData> CharacterOf(const Shared<CharacterInventoryInfo>& owned,
                                                         std::uint64_t baseCode) {
    return owned ? owned->Data : CharacterTableHelper::GetBaseCharacterData(baseCode);
}

// Of the one who fishes for the player now.
static std::uint32_t CurrentCode() {
    return static_cast<std::uint32_t>(Config::GetGameConfig().CurrentFishCharacterTableCode.value());
}

// ---- Somebody

bool UIFishingCharacterCell::IsUsable() const {
    return FishingCharacters::IsUsable(*fishCara);
}

void UIFishingCharacterCell::Setup(UIFishingCharacterWindow& window, const Row& row) {
    baseWindow = window;
    // These fields come first because IsUsable, SetEquipmentMark and ShowOffer read them rather
    // than take arguments.
    fishCara = row;
    charaInfo = ItemInventoryModel::Get().GetCharacterFromBase(row->baseCode);
    charaData = CharacterOf(charaInfo, row->baseCode);
    // Without character data the cell is hidden, and nothing below, which dereferences charaData,
    // is reached.
    if (!charaData)
        return GetObject().SetActive(false);
    labelName->text = charaInfo ? charaInfo->Name : charaData->name.Str();
    labelDescription->text = row->description.Str();
    labelGetDescription->text = row->getDescription.Str();
    iconChara->Setup(*charaData);
    const bool isUsable = IsUsable();
    SetEquipmentMark();
    SetSelectMark(window.Chosen());
    // Outfits can be changed only for a character the player owns, never for an NPC.
    objCostume->SetActive(!row->isNpc && charaInfo);
    objRootEnable->SetActive(isUsable);
    objRootDisable->SetActive(!isUsable);
    // Only a locked fairy is offered. For the others the call still matters, since it hides a
    // button and a price left from an earlier Setup.
    ShowOffer(!isUsable && row->fisherType == FishCharaType::Fairy);
}

void UIFishingCharacterCell::ShowOffer(bool isLocked) {
    // A null offer is never on sale, so a fairy without a shop entry, or with one not on sale now,
    // keeps the button but shows no price.
    const auto offer = isLocked ? ShopTabLineUpItemTableHelper::GetByItemCode(fishCara->requiredItemCode) : nullptr;
    purchaseButton->GetObject().SetActive(isLocked);
    const bool isOnSale = offer && ShopModel::Get().IsOnSale(*offer);
    sellInfoRoot->SetActive(isOnSale);
    if (!isOnSale)
        return;
    const std::uint32_t expiredAt = ShopModel::Get().ExpiredAt(*offer);
    // An expiry of 0 means no time limit: the label is hidden, and the text made from 0 below is
    // not seen.
    purchaseTimeLimitLabel->GetObject().SetActive(expiredAt != 0);
    const DateTime end = Norwend::GameTime::UnixToLocalDate(expiredAt);
    purchaseTimeLimitLabel->text = FormatText(TextOf("DIC_COSTUME_PURCHASE_LIMIT_TIME_LABEL_FORMAT"), end.Month(),
                                              end.Day(), end.Hour(), end.Minute(), end.Second());
    priceLabel->text = AmountText(offer->priceCount);
    if (const auto currency = ItemTableHelper::GetStackItem(offer->priceCode))
        priceIcon->Set(currency->icon);
}

void UIFishingCharacterCell::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIFishingCharacterCell::OnInventoryUpdated);
}
void UIFishingCharacterCell::OnInventoryUpdated() {
    // The event may come before the first Setup, hence the test. Setup gets a copy of the row
    // because it assigns to fishCara, which its argument would otherwise refer to.
    if (baseWindow && fishCara)
        Setup(*baseWindow, Row(fishCara));
}

void UIFishingCharacterCell::SetSelectMark(const Character& data) {
    objLight->SetActive(data == charaData);
}
void UIFishingCharacterCell::SetEquipmentMark() {
    objEquipment->SetActive(fishCara->code == CurrentCode());
}

void UIFishingCharacterCell::OnClickMe() {
    // The order matters: IsUsable dereferences fishCara. Setup fills baseWindow together with
    // fishCara, so one test covers both.
    if (fishCara && IsUsable())
        baseWindow->OnCallSelectCharacter(charaInfo, charaData);
}

// A free function that holds nothing of the cell, because the window with the cell is closed by
// the time it runs. The fishing window is opened first and the choice of characters after it, as
// the player left them.
static void ComeBackFromOutfits() {
    WindowManager::CreateAndOpen(WindowIndex::FishingWindow);
    WindowManager::CreateAndOpen(WindowIndex::FishingCharacterWindow);
}
// The player goes from fishing to his characters, and fishes again once he leaves them.
void UIFishingCharacterCell::OnClickChangeCostume() {
    if (!charaInfo)
        return;
    InventoryFilterModel::Get().ResetCharacterFilter();
    // Captures a copy of the character and not this, since the lambda itself closes the window
    // that the cell belongs to.
    const auto setUp = [character = charaInfo](CharacterWindow& window) {
        constexpr int kDelay = 3;  // frames
        window.ShowCharacterOutfitViewFromOutside(character, {}, kDelay);
        window.ActionOnClose = WayBack::To(&ComeBackFromOutfits);
        WindowManager::Close({WindowIndex::FishingCharacterWindow, WindowIndex::FishingWindow});
    };
    WindowManager::CreateAndOpen<CharacterWindow>(setUp);
}

void UIFishingCharacterCell::OnClickPurchaseButton() {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_FISHING_GO_PIXIESHOP_DIALOG_LABEL"),
                                       {this, &UIFishingCharacterCell::OpenShop});
}
void UIFishingCharacterCell::OpenShop() {
    WindowManager::CreateAndOpen<UIShopWindow>([](UIShopWindow& shop) {
        shop.SetUp(GameSettingsHelper::MenuShopCode(), static_cast<std::uint32_t>(NorwendData::SHOP_CATEGORY::FISHING));
    });
}

// ---- All of them

static Ptr<const FishCharacterData> FisherOf(std::uint64_t baseCode) {
    return FirstRow(FishingTableHelper::GetFishCharacterTable(), &FishCharacterData::baseCode, baseCode);
}

void UIFishingCharacterWindow::Open() {
    WindowBase::Open();
    // The saved code may have no row. Then fishChara and charaInfo are null, and LoadAvater leaves
    // the view empty.
    fishChara = FishingTableHelper::GetFishCharacterData(CurrentCode());
    selectBaseCode = OrEmpty(fishChara).baseCode;
    charaInfo = fishChara ? ItemInventoryModel::Get().GetCharacterFromBase(selectBaseCode) : nullptr;
    charaData = CharacterOf(charaInfo, selectBaseCode);
    LoadAvater();
    buttonChangeCharacter->GetObject().SetActive(false);
    // Comes last because each new cell asks Chosen() whether to light up, which needs charaData of
    // this opening and not of the one before.
    SetupTab(Type::Character);
}
void UIFishingCharacterWindow::Close() {
    avatarLoader->UnloadAvatar();
    WindowBase::Close();
}

void UIFishingCharacterWindow::SetupTab(Type type) {
    normalTabSelectObj->SetActive(type == Type::Character);
    fairyTabSelectObj->SetActive(type == Type::Fairy);
    // Builds cells for the rows of one type. The chosen character is kept when the tab changes, so
    // its cell is lit again when the player comes back to it.
    charaCells.Show(tableRoot, objCharacterCell,
                    AllRows(FishingTableHelper::GetFishCharacterTable(), &FishCharacterData::fisherType, type),
                    [this](UIFishingCharacterCell& cell, const Row& row) { cell.Setup(*this, row); });
    scrollView->ResetPosition();
}

void UIFishingCharacterWindow::OnCallSelectCharacter(const Owned& info, const Character& data) {
    // A click on the one already shown is dropped here, which spares loading the same model again.
    if (!data || data == charaData)
        return;
    for (const auto& cell : charaCells)
        cell->SetSelectMark(data);
    const auto current = FishingTableHelper::GetFishCharacterData(CurrentCode());
    // The button shows only while the preview differs from the saved one. With base code 10 saved,
    // a click on 20 shows it and a click back on 10 hides it; if the saved code has no row, it
    // shows for anybody.
    buttonChangeCharacter->GetObject().SetActive(!current || current->baseCode != data->baseCharacterCode);
    // Null if the table has no row for this character; OnClickChangeCharacter then does nothing.
    fishChara = FisherOf(data->baseCharacterCode);
    selectBaseCode = data->baseCharacterCode;
    charaInfo = info;
    charaData = data;
    LoadAvater();
}

void UIFishingCharacterWindow::OnClickChangeCharacter() {
    if (!fishChara)
        return;
    // Saved before the cells are marked, as SetEquipmentMark compares each cell with the saved
    // code.
    Config::GetGameConfig().CurrentFishCharacterTableCode.SetValue(static_cast<std::int32_t>(fishChara->code));
    for (const auto& cell : charaCells)
        cell->SetEquipmentMark();
    LoadAvater();
    buttonChangeCharacter->GetObject().SetActive(false);
    const auto fishing = FieldFishing::GetInstance();
    // Outside the fishing field there is nobody to replace, but the choice is already saved.
    if (!fishing)
        return;
    // The fisher is made anew from the saved choice first; then the player's own character is
    // hidden, unless the row says it stays.
    fishing->Characters.ReSelfCreateFishingCharacter();
    fishing->Characters.HideSelfCharacter(!fishChara->keepSelfChara());
}

// ---- What they look like, with the rod in their hands

void UIFishingCharacterWindow::LoadAvater() {
    // Unloads before the test, so that no earlier model stays in view when there is nothing to
    // show.
    avatarLoader->UnloadAvatar();
    if (!fishChara || !charaData)
        return;
    avatarLoader->UpdateViewportRect(defaultCharacterViewportRect);
    // Set before BuildAvatar, so the call isn't missed even if the model is ready at once.
    avatarLoader->OnAvatarLoaded = {this, &UIFishingCharacterWindow::OnAvatarLoaded};
    const auto rod = static_cast<std::uint64_t>(Config::GetGameConfig().FishEquipmentRod.value());
    UIAvatarModel model{.Index = 1, .CharacterCode = charaData->code, .PersonData = charaData->personData};
    if (charaInfo)
        model.Avatar = charaInfo->Avatars;
    // Grows the list until slot1 exists and never shortens it: an empty list gets slot1 + 1
    // entries, a longer one keeps its length. The rod then replaces whatever the character held
    // there. This is the model's own list, so the inventory is not changed.
    model.Avatar.resize(std::max<std::size_t>(model.Avatar.size(), enum_avatar_index::slot1 + 1));
    model.Avatar[enum_avatar_index::slot1] = rod;
    avatarLoader->BuildAvatar(model, {}, true);
}

void UIFishingCharacterWindow::OnAvatarLoaded() {
    avatarLoader->View->UsePostEffect(false);
    // The idle motion is requested only if the controller is of the expected kind and the motion
    // could be registered. Otherwise the model is still framed, just without it.
    if (auto* motions = dynamic_cast<MotionController*>(avatarLoader->BuildedAvatarModel->MotionController.Get());
        motions && motions->RegisterMotion(MOTION_ID::F_FISH_IDLE))
        motions->RequestMotion(MOTION_ID::F_FISH_IDLE);
    FrameCharacter(*avatarLoader, *charaData, charaData->personData);
}
