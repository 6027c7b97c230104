#include "ChatIconSelecter.h"

#include <algorithm>

#include "masterdata/CharacterData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/StackItem.h"
#include "masterdata/StackedItemFrameData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/chat/ChatLogModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/library/UICharacterFrameWindow.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/features/library/UICharacterRarityWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend {

using Models::ItemInventoryModel;

ChatIconSelecter::ChatIconSelecter(UICharacterLibraryWindow& libraryWindow) : libraryWindow_(libraryWindow) {
    for (const ObjectOrNull part : {ObjectOrNull(libraryWindow.fieldAvatarUseDeckLeaderRoot),
                                    ObjectOrNull(libraryWindow.fieldServantRoot), ObjectOrNull(libraryWindow.tabCard)})
        UIUtility::SetActive(part, false);
    for (const auto* tab : {&libraryWindow.tabHero, &libraryWindow.tabBeast, &libraryWindow.tabVIP,
                            &libraryWindow.tabMaterial, &libraryWindow.tabEquipment})
        UIUtility::SetActive(*tab, true);
}

void ChatIconSelecter::Setup() {
    libraryWindow_->Ask("Your picture in the chat", "Tap whoever shall stand beside your words.");
    libraryWindow_->Setup(Models::CharacterLibraryModel::LibraryCategory::Hero);
}

void ChatIconSelecter::OnClickLibraryCell(const Entry& cellData) {
    frameIcon_ = decoration_ = 0;  // those that somebody else has earned
    if (!cellData->IsMonster() && !cellData->IsHero())
        return Choose(cellData->Data.Icon);
    if (!cellData->HasAnyOpenedRarity)
        return CommonDialogManager::Open_Ok(Zoz::TextOf("DIC_WHY_NOT_MET"));
    WindowManager::CreateAndOpen<UICharacterRarityWindow>(
        Callback<UICharacterRarityWindow&>(this, [this, cellData](UICharacterRarityWindow& window) {
            window.OnTapCell.Clear();
            window.OnTapCell.Add(this, &ChatIconSelecter::OnCharacter);
            window.Setup(cellData, false);
        }));
}

void ChatIconSelecter::OnCharacter(Ptr<const NorwendData::CharacterData> character) {
    character_ = character;
    frameIcon_ = decoration_ = 0;
    AskWhatElse();
}

// The player goes on to a frame or a decoration, as far as there are any.
void ChatIconSelecter::AskWhatElse() {
    const bool hasFrames = CanOpenSelectWindow(character_->baseCharacterCode, SelectType::frame);
    const bool hasDecorations = CanOpenSelectWindow(character_->baseCharacterCode, SelectType::decoration);
    if (hasFrames && hasDecorations)
        CommonDialogManager::Open_MultipleButton(
            {{Zoz::TextOf("DIC_CHAT_FRAME_SELECTION"), {this, [this] { OpenSelectWindow(SelectType::frame); }}},
             {Zoz::TextOf("DIC_CHAT_DECORATION_SELECTION"),
              {this, [this] { OpenSelectWindow(SelectType::decoration); }}},
             {"Use this picture", {this, &ChatIconSelecter::Finish}},
             {Zoz::TextOf("DIC_CMN_CANCEL"), {}}},
            {0, 5});
    else if (hasFrames || hasDecorations)
        OpenSelectWindow(hasFrames ? SelectType::frame : SelectType::decoration);
    else
        Finish();
}

void ChatIconSelecter::OpenSelectWindow(SelectType selectType) {
    const bool isFrame = selectType == SelectType::frame;
    (isFrame ? frameIcon_ : decoration_) = 0;
    const auto items = GetItemList(character_->baseCharacterCode, selectType);
    if (items.empty())
        return;
    WindowManager::CreateAndOpen<UICharacterFrameWindow>(
        Callback<UICharacterFrameWindow&>(this, [this, items, isFrame](UICharacterFrameWindow& window) {
            window.OnTapCell.Clear();
            window.OnTapCell.Add(this, isFrame ? &ChatIconSelecter::OnFrame : &ChatIconSelecter::OnDecoration);
            window.Setup(items, isFrame ? "DIC_CHAT_FRAME_SELECTION" : "DIC_CHAT_DECORATION_SELECTION");
        }));
}

void ChatIconSelecter::OnPick(std::uint64_t& choice, std::uint64_t itemCode) {
    choice = itemCode;
    const bool canChooseBoth = CanOpenSelectWindow(character_->baseCharacterCode, SelectType::frame) &&
                               CanOpenSelectWindow(character_->baseCharacterCode, SelectType::decoration);
    canChooseBoth ? AskWhatElse() : Finish();
}

void ChatIconSelecter::Finish() {
    if (const auto window = WindowManager::GetWindow<UICharacterRarityWindow>()) {
        window->ClearAction();
        window->Close();
    }
    Choose(NorwendData::INorwendItemData(*character_).Icon);
}

void ChatIconSelecter::Choose(Ptr<const NorwendData::IconData> icon) {
    selectIcon_ = Zoz::OrEmpty(icon);
    if (!libraryWindow_)
        return;
    libraryWindow_->Close();
    libraryWindow_->ClearAction();
}

void ChatIconSelecter::OnClose() {
    if (selectIcon_)
        Models::ChatLogModel::Get().SetSelfIcon(*selectIcon_, frameIcon_, decoration_);
}

// ---- What a character has earned

// The weakest piece of equipment counts, and of several copies the strongest.
static std::uint32_t EarnedLevel(std::uint64_t baseCharacterCode, ChatIconSelecter::SelectType selectType) {
    constexpr std::uint32_t kWithoutEquipment = 99;
    std::uint32_t best = 0;
    for (const auto& character : ItemInventoryModel::Get().GetCharactersFromBase(baseCharacterCode)) {
        std::uint32_t weakest = kWithoutEquipment;
        for (const auto& equipment : character->Equipments)
            weakest = std::min(weakest, selectType == ChatIconSelecter::SelectType::frame ? equipment.auxrarelevel
                                                                                          : equipment.enhance_level);
        best = std::max(best, weakest);
    }
    return best;
}

std::vector<std::uint64_t> ChatIconSelecter::GetItemList(std::uint64_t baseCharacterCode, SelectType selectType) {
    constexpr std::uint32_t kFrameEffect = 400, kDecorationEffect = 401;
    const std::uint32_t effect = selectType == SelectType::frame ? kFrameEffect : kDecorationEffect;
    const std::uint32_t level = EarnedLevel(baseCharacterCode, selectType);
    std::vector<std::uint64_t> codes;
    for (const auto& [code, row] : Zoz::OrEmpty(Zoz::Tables().PartialData2).StackedItemFrameTable) {
        if (!row || row->auxRareLevel > level || !ItemInventoryModel::Get().FindStackItem(row->itemCode))
            continue;
        const auto item = Zoz::ItemTableHelper::GetStackItem(row->itemCode);
        if (item && item->effectType == effect)
            codes.push_back(row->itemCode);
    }
    return codes;
}

}  // namespace Norwend
