#include "ItemDetails.h"

#include "engine/TextFormat.h"
#include "masterdata/CardData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Library.h"
#include "masterdata/lookups/Norwend.h"
#include "models/achievement/HonorTitleModel.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/library/UICharacterLibraryDetailWindow.h"
#include "ui/features/library/UIEquipmentLibraryDetailWindow.h"
#include "ui/features/library/UIEquipmentSkillDetailWindow.h"
#include "ui/features/library/UIMaterialLibraryDetailWindow.h"
#include "ui/features/norwend/UINorwendFacilityDescriptionWindow.h"
#include "ui/features/norwend/UINorwendPartsExteriorInfo.h"
#include "ui/features/quest/UIQuestRewardDetailWindow.h"
#include "ui/features/shop/UIPackItemDetailWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using NorwendData::INorwendItemData;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

namespace {

bool OpenTitle(const INorwendItemData& item, const ItemDetails::Origin& origin) {
    const auto title = DatabaseAsset::GetInstance().GetTitleHonorData(item.Code);
    const int count = title && Norwend::Models::HonorTitleModel::IsOpened(*title) ? 1 : 0;
    WindowManager::CreateAndOpen<UIQuestRewardDetailWindow>(
        [item, count](UIQuestRewardDetailWindow& window) { window.Setup(item, count, false); }, origin.previousWindow);
    return true;
}

bool OpenNorwendPart(const INorwendItemData& item, const ItemDetails::Origin& origin) {
    WindowManager::CreateAndOpen<UINorwendPartsExteriorInfo>(
        [code = item.Code, serial = origin.serial](UINorwendPartsExteriorInfo& window) {
            serial ? window.SetReinforce(serial, false) : window.Set(code, false);
        },
        origin.previousWindow);
    return true;
}

// Only who is in the collection has a page there.
bool OpenCharacter(const INorwendItemData& item, const ItemDetails::Origin& origin) {
    const auto library = CharacterLibraryManager::GetInstance();
    if (!library)
        return true;  // outside the field nobody has a page
    const auto character = CharacterTableHelper::GetCharacterData(item.Code);
    const auto entry = character ? library->LibraryModel.GetCharacterLibrary(character->baseCharacterCode) : nullptr;
    if (!entry)
        return false;
    WindowManager::CreateAndOpen<UICharacterLibraryDetailWindow>(
        [entry](UICharacterLibraryDetailWindow& window) {
            window.SetUp(entry, 0);
            window.ToggleToTab(UICharacterLibraryDetailWindow::Tab::Attribute);
        },
        origin.previousWindow);
    return true;
}

// Anima aren't in the collection; of other materials only those that are have a page.
bool OpenMaterial(const INorwendItemData& item, const ItemDetails::Origin& origin) {
    const std::int32_t token = DataUtility::ToCodeToken(item.Code);
    const bool isAnima = token == Token::anima || token == Token::anima2;
    if (!isAnima && !LibraryTableHelper::GetByItemCode(item.Code))
        return false;
    WindowManager::CreateAndOpen<UIMaterialLibraryDetailWindow>(
        [item, token, isAcquirable = origin.isAcquirable](UIMaterialLibraryDetailWindow& window) {
            switch (token) {
                case Token::anima:
                    return window.SetupByAnimaData(item);
                case Token::anima2:
                    return window.SetupByAnima2Data(item);
                default:
                    return window.SetUpByStackItemId(item.Code, isAcquirable, true);
            }
        },
        origin.previousWindow);
    return true;
}

bool OpenEquipment(const INorwendItemData& item, const ItemDetails::Origin& origin) {
    WindowManager::CreateAndOpen<UIEquipmentLibraryDetailWindow>(
        [code = item.Code](UIEquipmentLibraryDetailWindow& window) {
            window.SetUp(ItemTableHelper::GetEquipment(code), false);
        },
        origin.previousWindow);
    return true;
}

// ---- What a shop tells of it

void OfferPack(std::uint64_t code, bool) {
    WindowManager::CreateAndOpen<UIPackItemDetailWindow>(
        [code](UIPackItemDetailWindow& window) { window.SetUp(code); });
}
void OfferExterior(std::uint64_t code, bool) {
    using Window = UINorwendPartsExteriorInfo;
    if (ItemTableHelper::ExistItemData(code))
        WindowManager::CreateAndOpen<Window>([code](Window& window) { window.Set(code, false); });
}
void OfferFacility(std::uint64_t code, bool isPurchasable) {
    const auto facility = NorwendFacilityTableHelper::GetItem(code);
    if (!facility)
        return;
    if (facility->descriptionBundleId)
        UINorwendFacilityDescriptionWindow::Create(facility->descriptionBundleId, {});
    else  // nobody has drawn it yet
        WindowManager::CreateAndOpen<UINorwendPartsInfo>(
            [code](UINorwendPartsInfo& window) { window.Set(code, false); });
    if (isPurchasable && !BadgeManager::ContainsCheckedNorwendFacilityShopData(code))
        BadgeManager::CheckNorwendFacilityShopData(code);
}

// The windows of each kind. Materials that aren't named here share one.
struct KindWindows {
    std::int32_t token;
    bool (*open)(const INorwendItemData& item, const ItemDetails::Origin& origin) = nullptr;
    void (*offer)(std::uint64_t code, bool isPurchasable) = nullptr;
};
constexpr KindWindows kWindows[] = {
    {Token::equipment, OpenEquipment},
    {Token::title, OpenTitle},
    {Token::character, OpenCharacter},
    {Token::packitem, nullptr, OfferPack},
    {Token::norwend_parts, OpenNorwendPart, OfferExterior},
    {Token::norwend_cover, nullptr, OfferExterior},
    {Token::norwend_facilities, nullptr, OfferFacility},
};
KindWindows WindowsOf(std::uint64_t itemCode) {
    const std::int32_t token = DataUtility::ToCodeToken(itemCode);
    for (const KindWindows& windows : kWindows)
        if (windows.token == token)
            return windows;
    return {token, ItemKind::OfToken(token).isMaterial ? OpenMaterial : nullptr};
}

}  // namespace

bool ItemDetails::Open(const INorwendItemData& item, const Origin& origin) {
    const auto open = WindowsOf(item.Code).open;
    return !open || open(item, origin);
}

void ItemDetails::OpenOffer(std::uint64_t itemCode, bool isPurchasable) {
    if (const auto offer = WindowsOf(itemCode).offer)
        offer(itemCode, isPurchasable);
}

void ItemDetails::OpenAsReward(const INorwendItemData& item, std::optional<int> count) {
    const int shown = count ? *count : Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(item.Code);
    WindowManager::CreateAndOpen<UIQuestRewardDetailWindow>(
        [item, shown, isOwned = !count](UIQuestRewardDetailWindow& window) { window.Setup(item, shown, isOwned); });
}
std::string ItemDetails::NameOf(const INorwendItemData& item) {
    if (item.As<NorwendData::CardData>())
        return FormatText(TextOf("DIC_CARD_NAME_FORMAT"), item.Name);
    const char* suffix = item.As<NorwendData::CharacterAnimaData>()    ? "DIC_CMN_ANIMA_SUFFIX"
                         : item.As<NorwendData::CharacterAnima2Data>() ? "DIC_CMN_ANIMA2_SUFFIX"
                                                                       : nullptr;
    return item.Name.Str() + (suffix ? TextOf(suffix) : "");
}
void ItemDetails::ShowReward(UIItemDataIcon& icon, std::uint64_t itemCode, std::uint32_t count) {
    const auto item = ItemTableHelper::GetItemData(itemCode);
    icon.SetupWithReceiveCount(item, count);
    icon.onClick.Set(&icon, [item, count] { OpenAsReward(item, static_cast<int>(count)); });
}

bool ItemDetails::OpenSkills(const INorwendItemData& item) {
    if (!item.As<NorwendData::ItemData>() || !ItemTableHelper::HaveEquipmentSkillInfo(item.Code))
        return false;
    WindowManager::CreateAndOpen<UIEquipmentSkillDetailWindow>(
        [code = item.Code](UIEquipmentSkillDetailWindow& window) { window.SetUp(code); });
    return true;
}

// ---- A click on an icon

void UIItemDataIcon::OpenDetailWindow() {
    if ((item_ || ownIcon_) && ItemDetails::Open(item_, {isAcquirable_, serial_, PrevWindow}))
        OnOpenDetailWindowAction.Raise();
}
void UIItemDataIcon::OpenQuestRewardDetailWindow() {
    if (item_)
        ItemDetails::OpenAsReward(item_);
}
void UIItemDataIcon::OpenDetailWindowForLottery() {
    if (item_ && !ItemDetails::OpenSkills(item_))
        OpenDetailWindow();
}
