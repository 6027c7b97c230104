#include "UIEquipmentSlotEnhanceWindow.h"

#include <algorithm>

#include "UIEnhanceLevelBanner.h"
#include "core/NetworkManager.h"
#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/character/CharacterRequests.h"
#include "models/equipment/WornEquipment.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/login/UserFlagModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/equipment_slot_enhance_material_struct.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowView.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/shop/CheckGold.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIEquipmentSlotEnhanceWindow);

static std::uint32_t Highest() {
    return GameSettingsHelper::EquipmentSlotEnhanceLevelMax();
}

// ---- Its life

void UIEquipmentSlotEnhanceWindow::OnShown() {
    WindowBase::OnShown();
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIEquipmentSlotEnhanceWindow::OnInventoryUpdated);
}
void UIEquipmentSlotEnhanceWindow::OnHidden() {
    WindowBase::OnHidden();
    isEnhancing_ = false;
    info_ = nullptr;
    materialEquipments_.clear();
    shouldClearMaterials_ = true;
    targetLevel_ = 0;
    crystalItemCode_ = 0;
}
void UIEquipmentSlotEnhanceWindow::OnInventoryUpdated() {
    if (!info_ || isEnhancing_)
        return;
    info_ = FindPiece();
    Refresh();
}

UIEquipmentSlotEnhanceWindow::Equipment UIEquipmentSlotEnhanceWindow::FindPiece() const {
    const auto worn = WornEquipment(character_->Serial, OrEmpty(info_->Data).equipSlot);
    return worn ? worn : info_;
}

void UIEquipmentSlotEnhanceWindow::Setup(const Shared<Character>& character, const Equipment& info) {
    const auto flags = UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial);
    if (flags->GetValue(UserFlagKey::IndexTutorialEquipmentSlotEnhance) < 1) {
        OnClickHelp();
        UserFlagModel::Set(UserFlagKey::CategoryTutorial, UserFlagKey::IndexTutorialEquipmentSlotEnhance, 1);
    }
    UIUtility::SetActive(helpButton, GameSettingsHelper::TutorialEquipmentSlotEnhanceDramaCode() != 0);
    character_ = character;
    info_ = info;
    if (info->EnhanceLevel >= targetLevel_)
        targetLevel_ = std::min(info->EnhanceLevel + 1, Highest());
    Refresh();
}

// ---- What it takes

void UIEquipmentSlotEnhanceWindow::SetTarget(std::uint32_t level) {
    targetLevel_ = std::min(std::max(level, info_->EnhanceLevel + 1), Highest());
    materialEquipments_.clear();
    shouldClearMaterials_ = true;
    Refresh();
}

void UIEquipmentSlotEnhanceWindow::Refresh() {
    const auto& data = OrEmpty(info_->Data);
    needs_ = SlotEnhanceNeeds(data.equipBaseCharacterCode, data.equipSlot, info_->EnhanceLevel, targetLevel_);
    UIUtility::SetLabelText(equipmentNameLabel, data.name.Str());
    currentLevelBanner->Set(info_->EnhanceLevel);
    nextLevelBanner->Set(targetLevel_);
    UIUtility::EnableButton(levelUpButton, targetLevel_ < Highest());
    UIUtility::EnableButton(levelDownButton, targetLevel_ > info_->EnhanceLevel + 1);
    ChooseCrystal();
    ShowMaterials();
}

// Beasts have crystals of their own, and take those of heroes where these are short.
void UIEquipmentSlotEnhanceWindow::ChooseCrystal() {
    const auto& owned = ItemInventoryModel::Get();
    const std::uint64_t ofHeroes = GameSettingsHelper::HeroEquipmentSlotEnhanceItemCode(),
                        ofBeasts = GameSettingsHelper::BeastEquipmentSlotEnhanceItemCode();
    const auto isEnough = [&](std::uint64_t code) { return owned.HasEnoughItem(code, needs_.Crystals); };
    const bool isBeastOwned = character_->IsMonster && owned.HasItem(ofBeasts);
    const std::uint64_t before = crystalItemCode_;
    crystalItemCode_ = isBeastOwned && (isEnough(ofBeasts) || !isEnough(ofHeroes)) ? ofBeasts : ofHeroes;
    if (isBeastOwned && crystalItemCode_ == ofHeroes && before != ofHeroes)
        CommonDialogManager::Open_Ok(TextOf("DIC_EQUIPMENTSLOTENHANCE_CHANGE_CRYSTAL"));
}

std::uint32_t UIEquipmentSlotEnhanceWindow::SelectedOf(std::int32_t rarity) const {
    std::uint32_t count = 0;
    for (const auto& piece : materialEquipments_)
        if (OrEmpty(piece->Data).rarity == rarity)
            count += piece->Count;
    return count;
}
bool UIEquipmentSlotEnhanceWindow::HasMaterials() const {
    for (std::size_t i = 0; i < needs_.Pieces.size(); ++i)
        if (SelectedOf(SlotEnhanceNeeds::kRarities[i]) < needs_.Pieces[i])
            return false;
    return ItemInventoryModel::Get().HasEnoughItem(crystalItemCode_, needs_.Crystals);
}

// Of what crystals are made; null where they are only found.
static Ptr<const NorwendData::StackItem> SourceOf(std::uint64_t crystal) {
    const std::uint64_t source =
        StackedItemConvertTableHelper::GetIngoingId(OrEmpty(StackedItemTableHelper::GetStackItem(crystal)).groupId);
    const auto materials = StackedItemTableHelper::GetStackItemsByGroupId(source);
    return source && !materials.empty() ? materials.front() : nullptr;
}

void UIEquipmentSlotEnhanceWindow::ShowMaterials() {
    const auto& owned = ItemInventoryModel::Get();
    const std::string fraction = TextOf("DIC_CMN_FRACTION_FORMAT5");
    const auto& data = OrEmpty(info_->Data);
    const auto kinds = SlotEnhanceNeeds::KindsOf(data.equipBaseCharacterCode, data.equipSlot);
    for (std::size_t i = 0; i < materials.size(); ++i) {
        const std::int32_t rarity = SlotEnhanceNeeds::kRarities[i];
        const auto kind =
            std::find_if(kinds.begin(), kinds.end(), [=](const auto& one) { return one->rarity == rarity; });
        if (kind != kinds.end())
            materials[i].itemIcon->Setup(**kind);
        else
            materials[i].itemIcon->Clear();
        materials[i].numberLabel->text =
            needs_.Pieces[i] ? FormatText(fraction, SelectedOf(rarity), needs_.Pieces[i]) : "";
        UIUtility::SetActive(materials[i].filter, !needs_.Pieces[i]);
    }
    const auto crystal = ItemTableHelper::GetItemData(crystalItemCode_, true);
    itemIcon->Setup(crystal);
    itemNameLabel->text = crystal.Name.Str();
    UIUtility::SetActive(craftButton, SourceOf(crystalItemCode_) != nullptr);
    countLabel->text = FormatText(fraction, owned.GetPossessionCount(crystalItemCode_), needs_.Crystals);

    const bool isGoldEnough = owned.HasEnoughGold(needs_.Gold);
    goldLabel->text = AmountText(needs_.Gold);
    goldLabel->color = isGoldEnough ? enhoughLabelColor : notEnhoughLabelColor;
    const bool isPossible = needs_.IsPossible && HasMaterials();
    enhanceLebel->text =
        TextOf(isGoldEnough || !isPossible ? "DIC_EQUIPMENTSLOTENHANCE_MAIN_WINDOW_BUTTON_DECISION" : "DIC_CMN_GOLD");
    WhyGrey::EnableButton(enhanceButton, isPossible && !isEnhancing_,
                          isEnhancing_ ? nullptr : "DIC_WHY_SLOT_MATERIALS");
}

void UIEquipmentSlotEnhanceWindow::OnClickCell() {
    const auto setUp = [this](EquipmentSlotMaterialSelectWindow& window) {
        const auto& data = OrEmpty(info_->Data);
        window.Setup(data.equipBaseCharacterCode, data.equipSlot, info_->EnhanceLevel, targetLevel_,
                     std::exchange(shouldClearMaterials_, false));
        window.OnClickConfirmEvent = {this, [this](const auto& selected) {
                                          materialEquipments_ = selected;
                                          ShowMaterials();
                                      }};
    };
    WindowManager::CreateAndOpen<EquipmentSlotMaterialSelectWindow>({this, setUp});
}

// To where crystals are made.
void UIEquipmentSlotEnhanceWindow::OnClickCrystaleItem() {
    if (const auto material = SourceOf(crystalItemCode_); material && SynthesisModel::OpenSynthesisWindow(*material))
        Close();
}
void UIEquipmentSlotEnhanceWindow::OnClickHelp() {
    if (const std::int32_t drama = GameSettingsHelper::TutorialEquipmentSlotEnhanceDramaCode())
        UIDrama::Play(drama, GameSettingsHelper::TutorialEquipmentSlotEnhanceDramaIndex(),
                      {.option = GameSettingsHelper::TutorialEquipmentSlotEnhanceDramaOption(),
                       .reset = GameSettingsHelper::TutorialEquipmentSlotEnhanceDramaReset()});
}

// ---- Enhancing

void UIEquipmentSlotEnhanceWindow::OnClickEnhance() {
    if (!CheckGold(needs_.Gold))
        return;
    CommonDialogManager::Open_OkCancel(TextOf("DIC_EQUIPMENTSLOTENHANCE_WARNING_3"),
                                       {this, [this] {
                                            if (!isEnhancing_ && HasMaterials() && NetworkManager::ExistSender())
                                                Start(Enhance());
                                        }});
}

// Those that belong to a level, then to the grade that begins with it.
static std::vector<int> EffectsOf(std::uint32_t before, std::uint32_t after) {
    using Id = Norwend::EffectID;
    const std::uint32_t bronze = GameSettingsHelper::EquipmentSlotEnhanceBronzeLevel(),
                        silver = GameSettingsHelper::EquipmentSlotEnhanceSilverLevel(),
                        gold = GameSettingsHelper::EquipmentSlotEnhanceGoldLevel();
    std::vector<int> effects;
    if (after <= bronze)
        effects.push_back(Id::SlotEnhanceBronzeRankUp);
    else if (after <= gold)
        effects.push_back(Id::SlotEnhanceSliverRankUp);
    else if (after == Highest())
        effects.push_back(Id::SlotEnhanceGoldRankUp);
    if (before <= bronze && after > bronze && after <= silver)
        effects.push_back(Id::SlotEnhanceGradeUpSliver);
    else if (before <= silver && after > silver && after <= gold)
        effects.push_back(Id::SlotEnhanceGradeUpGold);
    else if (after == Highest())
        effects.push_back(Id::SlotEnhanceGradeUpRainbow);
    return effects;
}

Routine UIEquipmentSlotEnhanceWindow::Enhance() {
    isEnhancing_ = true;
    const std::uint32_t serial = character_->Serial, slot = OrEmpty(info_->Data).equipSlot, target = targetLevel_,
                        before = info_->EnhanceLevel;
    const float rate = needs_.EnhanceRate;
    std::vector<Norwend::Network::mission_protocol::equipment_slot_enhance_material_struct> spent;
    for (const auto& piece : materialEquipments_)
        spent.push_back({piece->ItemCode, piece->Count});
    if (needs_.Crystals)
        spent.push_back({crystalItemCode_, needs_.Crystals});
    const Answer answer = CharacterRequests::EnhanceSlot(serial, slot, target, spent);
    co_await answer;
    if (!answer.Worked({}, "DIC_EQUIPMENTSLOTENHANCE_ERROR")) {
        isEnhancing_ = false;
        ShowMaterials();
        co_return;
    }
    materialEquipments_.clear();
    shouldClearMaterials_ = true;
    for (const int effect : EffectsOf(before, target))
        co_await UIOneShotFullScreenEffectWindow::PlayAndWait(effect, false);
    constexpr double kPatience = 10;
    co_await Until([&] { return FindPiece()->EnhanceLevel >= target; }, kPatience);
    isEnhancing_ = false;
    BattlePowerNotificationModel::Get().NotifyCharacter(serial);
    CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_EQUIPMENTSLOTENHANCE_RESULT_MSG"), rate),
                                 {this, &UIEquipmentSlotEnhanceWindow::OnResultRead});
}

void UIEquipmentSlotEnhanceWindow::OnResultRead() {
    const Callback<> next(this, &UIEquipmentSlotEnhanceWindow::CloseIfSlotLevelMax);
    const auto window = WindowManager::GetWindow<CharacterWindow>();
    if (character_->IsMonster && !character_->IsFavorite() && window)
        window->view->Favorite(next);
    else
        next();
    if (info_)
        Setup(character_, FindPiece());
}
void UIEquipmentSlotEnhanceWindow::CloseIfSlotLevelMax() {
    if (info_ && FindPiece()->EnhanceLevel >= Highest())
        CommonDialogManager::Open_Ok(TextOf("DIC_EQUIPMENTSLOTENHANCE_WARNING_4"),
                                     {this, &UIEquipmentSlotEnhanceWindow::Close});
}

// ---- All places of a character are as good as can be: there is a title for it, and one beast of a kind is told.

static bool IsComplete(const CharacterInventoryInfo& character) {
    const auto& worn = character.EquipmentInventoryInfos();
    return !worn.empty() &&
           std::all_of(worn.begin(), worn.end(), [](const auto& piece) { return piece->EnhanceLevel >= Highest(); });
}

void UIEquipmentSlotEnhanceWindow::Close() {
    constexpr std::uint64_t EnhanceTitleItemCode = 43'000'000'004;
    if (info_ && IsComplete(*character_) && ItemInventoryModel::Get().HasItem(EnhanceTitleItemCode)) {
        const auto others =
            ItemInventoryModel::Get().GetCharactersFromBase(OrEmpty(character_->Data).baseCharacterCode);
        const bool isKnown = std::any_of(others.begin(), others.end(), [this](const auto& other) {
            return other->Serial != character_->Serial && IsComplete(*other);
        });
        if (!character_->IsMonster || !isKnown)
            CommonDialogManager::Open_Ok(TextOf("DIC_EQUIPMENTSLOTENHANCE_COMPLET"));
    }
    WindowBase::Close();
}
