#include "UIActionKibidango.h"

#include "battle/party/BattleManager.h"
#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BlockData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DropData.h"
#include "masterdata/DropItemData.h"
#include "masterdata/MobCaptureData.h"
#include "masterdata/NorwendDatabasePartial3.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/StackItemManager.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/widgets/UIIcon.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

COMPONENT(UIActionKibidangoButton);
COMPONENT(UIActionKibidango);

using namespace Norwend;
using namespace Norwend::Zoz;

// ---- An item

// Some blocks have a kind of their own, which counts in place of the common one.
static std::uint64_t KindOfBlock(std::uint64_t itemCode) {
    const auto& user = Models::UserInfoModel::Get();
    const auto block =
        BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(user.MasterAreaCode(), user.MasterAreaBlock);
    const std::uint32_t group = OrEmpty(block).groupId;
    const auto own = !group ? nullptr : FirstRow(Tables().PartialData3->MobCaptureTable, [&](const auto& row) {
        return row.blockGroupId == group && row.blockWriteCode == itemCode;
    });
    return own ? own->code : itemCode;
}

void UIActionKibidangoButton::Setup(UIActionKibidango& group, bool mayCatch) {
    group_ = group;
    mayCatch_ = mayCatch;
    code_ = KindOfBlock(itemCode);
    const auto count = Models::ItemInventoryModel::Get().GetPossessionCount(code_);
    countLabel->text = FormatText(TextOf("DIC_CMN_NUMBER_FORMAT3"), count);
    countLabel->color = count > 0 ? canColor : cantColor;
    if (const auto item = Tables().StackedItemTable.Find(code_); item && item->icon)
        icon->Set(*item->icon);
}
void UIActionKibidangoButton::OnClickMe() {
    if (!group_)
        return;
    if (!Models::ItemInventoryModel::Get().HasItem(code_))
        group_->ShowError("DIC_BATTLE_KIBIDAN_ERROR_NONE");
    else if (!mayCatch_)
        group_->ShowError("DIC_BATTLE_KIBIDAN_ERROR_NORWEND_LEVEL");
    else
        group_->Throw(code_);
}

// ---- All of them

static bool CanTame(const NorwendData::DropData& drop) {
    const auto level =
        DatabaseAsset::GetInstance().GetNorwendLevelData(Models::NorwendFacilityInstallModel::Get().NorwendExp);
    const auto beast = CharacterTableHelper::GetCharacterData(drop.items[0].code);
    return level && beast && static_cast<std::int64_t>(level->beastRarityLimit) >= beast->rarity;
}

void UIActionKibidango::Setup() {
    const auto row = BattleManager::GetInstance()->TableData;
    const auto drop = row && row->monsterDrop ? Tables().DropTable.Find(row->monsterDrop) : nullptr;
    const auto flags = Models::UserFlagModel::GetCategory(Models::UserFlagKey::CategoryMenuItem);
    const bool isUsed = drop && !drop->items.empty() && !Models::UserInfoModel::Get().IsOneshotCatch &&
                        flags->GetFlag(Models::UserFlagKey::IndexMenuItemBattleKibidan);
    GetObject().SetActive(isUsed);
    if (!isUsed)
        return;
    const bool mayCatch = row->monsterDropIgnoreNorwendLevel || CanTame(*drop);
    for (auto& button : buttons)
        button.Setup(*this, mayCatch);
    errorLabel->text = "";
    ShowButtons(false);
}

void UIActionKibidango::OnClickKibidan() {
    ShowButtons(!isOpen_);
}
void UIActionKibidango::ShowButtons(bool isOpen) {
    isOpen_ = isOpen;
    buttonsTween->GetObject().SetActive(isOpen);
    buttonsTween->ResetToBeginning();
    buttonsTween->PlayForward();
}
void UIActionKibidango::ShowError(const char* textKey) {
    errorLabel->text = TextOf(textKey);
    errorTween->ResetToBeginning();
    errorTween->PlayForward();
}

void UIActionKibidango::Throw(std::uint64_t itemCode) {
    GetObject().SetActive(false);
    const auto effects = EffectRootController::FindEffectRoot();
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
        if (effects && one && one->IsNorwend() && one->IsSelf()) {
            effects->CreateTransformEffectToController({.id = EffectID::KibidanFire, .targetObjectData = one}, {});
            break;
        }
    if (const auto items = StackItemManager::GetInstance())
        items->UseStackItem(itemCode);
}
