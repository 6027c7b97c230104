#include "ItemDetails.h"

#include "masterdata/DatabaseAsset.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Library.h"
#include "models/achievement/HonorTitleModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/Enums.h"
#include "ui/features/library/UICharacterLibraryDetailWindow.h"
#include "ui/features/library/UIEquipmentLibraryDetailWindow.h"
#include "ui/features/library/UIEquipmentSkillDetailWindow.h"
#include "ui/features/library/UIMaterialLibraryDetailWindow.h"
#include "ui/features/norwend/UINorwendPartsExteriorInfo.h"
#include "ui/features/quest/UIQuestRewardDetailWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using NorwendData::INorwendItemData;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

namespace {

void OpenTitle(const INorwendItemData& item, const ItemDetails::Origin& origin) {
    const auto title = DatabaseAsset::GetInstance().GetTitleHonorData(item.Code);
    const int count = title && Norwend::Models::HonorTitleModel::IsOpened(*title) ? 1 : 0;
    WindowManager::CreateAndOpen<UIQuestRewardDetailWindow>(
        WindowIndex::QuestRewardDetailWindow, origin.previousWindow,
        [item, count](UIQuestRewardDetailWindow& window) { window.Setup(item, count, false); });
}

void OpenNorwendPart(const INorwendItemData& item, const ItemDetails::Origin& origin) {
    WindowManager::CreateAndOpen<UINorwendPartsExteriorInfo>(
        WindowIndex::NorwendPartsExteriorInfo, origin.previousWindow,
        [code = item.Code, serial = origin.serial](UINorwendPartsExteriorInfo& window) {
            serial ? window.SetReinforce(serial, false) : window.Set(code, false);
        });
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
        WindowIndex::CharacterLibraryDetailWindow, origin.previousWindow,
        [entry](UICharacterLibraryDetailWindow& window) {
            window.SetUp(entry, 0);
            window.ToggleToTab(UICharacterLibraryDetailWindow::Tab::Attribute);
        });
    return true;
}

// Anima aren't in the collection; of other materials only those that are have a page.
void OpenMaterial(const INorwendItemData& item, const ItemDetails::Origin& origin) {
    const std::int32_t token = DataUtility::ToCodeToken(item.Code);
    const bool isAnima = token == Token::anima || token == Token::anima2;
    if (!isAnima && !LibraryTableHelper::GetByItemCode(item.Code))
        return;
    WindowManager::CreateAndOpen<UIMaterialLibraryDetailWindow>(
        WindowIndex::MaterialLibraryDetailWindow, origin.previousWindow,
        [item, token, isAcquirable = origin.isAcquirable](UIMaterialLibraryDetailWindow& window) {
            switch (token) {
                case Token::anima:
                    return window.SetupByAnimaData(item);
                case Token::anima2:
                    return window.SetupByAnima2Data(item);
                default:
                    return window.SetUpByStackItemId(item.Code, isAcquirable, true);
            }
        });
}

}  // namespace

bool ItemDetails::Open(const INorwendItemData& item, const Origin& origin) {
    if (ItemKind::Of(item.Code).isMaterial) {
        OpenMaterial(item, origin);
        return true;
    }
    switch (DataUtility::ToCodeToken(item.Code)) {
        case Token::equipment:
            WindowManager::CreateAndOpen<UIEquipmentLibraryDetailWindow>(
                WindowIndex::EquipmentLibraryDetailWindow, origin.previousWindow,
                [code = item.Code](UIEquipmentLibraryDetailWindow& window) {
                    window.SetUp(ItemTableHelper::GetEquipment(code), false);
                });
            return true;
        case Token::title:
            OpenTitle(item, origin);
            return true;
        case Token::norwend_parts:
            OpenNorwendPart(item, origin);
            return true;
        case Token::character:
            return OpenCharacter(item, origin);
        default:
            return true;
    }
}

void ItemDetails::OpenAsReward(const INorwendItemData& item) {
    const int count = Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(item.Code);
    WindowManager::CreateAndOpen<UIQuestRewardDetailWindow>(
        WindowIndex::QuestRewardDetailWindow, {},
        [item, count](UIQuestRewardDetailWindow& window) { window.Setup(item, count, true); });
}

bool ItemDetails::OpenSkills(const INorwendItemData& item) {
    if (!item.As<NorwendData::ItemData>() || !ItemTableHelper::HaveEquipmentSkillInfo(item.Code))
        return false;
    WindowManager::CreateAndOpen<UIEquipmentSkillDetailWindow>(
        WindowIndex::EquipmentSkillDetailWindow, {},
        [code = item.Code](UIEquipmentSkillDetailWindow& window) { window.SetUp(code); });
    return true;
}
