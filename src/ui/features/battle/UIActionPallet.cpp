#include "UIActionPallet.h"

#include <algorithm>
#include <cmath>

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/Fighters.h"
#include "battle/party/PreparationSkill.h"
#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Skills.h"
#include "models/login/UserFlagModel.h"
#include "ui/features/battle/UIActionKibidango.h"
#include "ui/features/battle/UIActionSkillButton.h"
#include "ui/features/battle/UIActionTargetButton.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIActionPallet);
COMPONENT(UIActionSkillPallet);

using Norwend::EffectID;
using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;
using Norwend::Zoz::GameSettingsHelper;

// ---- One of the player's people

static constexpr std::uint32_t kFirstSkill = 10;

void UIActionSkillPallet::Initialize(BattleObjectData& character) {
    character_ = character;
    targetCharaButton->SetOwner(character);
    if (const auto person = character.PersonData(); person && person->battleIcon)
        characterIcon->Set(*person->battleIcon);
    character.OnUpdateSkillList.Add(this, &UIActionSkillPallet::UpdateSkillButton);
    if (const auto battle = BattleManager::GetInstance())  // also while the screen is held the other way
        battle->Objects->OnChangeSummonCharacterCount.Add(this, &UIActionSkillPallet::OnChangeSummonCharacterCount);
    aliveSummonCharacterCountLabel->GetObject().SetActive(false);
    UpdateSkillButton();
}
void UIActionSkillPallet::OnShown() {
    if (const auto battle = BattleManager::GetInstance())
        Follow(battle->Preparation->PreparationSkillAction, &UIActionSkillPallet::OnPreparationSkillAction);
    Follow(UserFlagModel::Get().OnUpdateFlags, &UIActionSkillPallet::OnUpdateFlags);
    OnUpdateFlags();
}
void UIActionSkillPallet::UpdateSkillButton() {
    constexpr int kNamed = 2;
    int count = 0;
    for (std::size_t i = 0; i < skillButtons.size(); ++i) {
        const auto slot = kFirstSkill + static_cast<std::uint32_t>(i);
        const auto* skill = character_->GetSkill(slot);
        const bool isThere = skill && skill->ExistSkill();
        skillButtons[i].GetObject().SetActive(isThere && UIActionPallet::KnowsSkills());
        if (isThere)
            skillButtons[i].SetSkill(*character_, slot);
        count += isThere;
    }
    for (auto& button : skillButtons)
        button.ShowName(count <= kNamed);
    if (skillGrid) {  // it has room for two rows
        const float rows = std::ceil(static_cast<float>(count) / static_cast<float>(skillGrid->maxPerLine));
        skillGrid->GetObject().SetLocalScale(Vector3::One() * (rows > 2 ? 2 / rows : 1));
        skillGrid->Reposition();
    }
    UpdateSummonCharacterUpperLimit();
}

void UIActionSkillPallet::OnFrame() {
    if (!character_)
        return;
    gaugeProgress->SetValue(
        character_->MaxHp > 0 ? static_cast<float>(character_->NowHp()) / static_cast<float>(character_->MaxHp) : 0);
    if (auto* picture = characterIcon->IconSettings())
        picture->SetColor(character_->NowHp() < 1 ? Color::Gray() : Color::White());
    constexpr int kDanger = 40;  // percent, as over his head
    UIUtility::SetActive(danger, !character_->IsDead() && character_->PercentageHP() <= kDanger);
    UpdateSkillUnavailable();
}

// Who is only bound to his place keeps the skills for which he needn't leave it.
void UIActionSkillPallet::UpdateSkillUnavailable() {
    constexpr int kSilence = 1 | 2, kBind = 8;
    const auto& disabled = character_->DisableSkillFlag;
    const bool cannotAct =
        character_->IsDead() || character_->ImmobilizedFlag.IsActive() || disabled.IsActive(kSilence);
    for (auto& button : skillButtons) {
        button.UnavailableByCondition = cannotAct || (button.IsMovingSkill() && disabled.IsActive(kBind));
        button.UnavailableByStamina = character_->IsNoStamina();
    }
}

void UIActionSkillPallet::OnPreparationSkillAction(std::uint32_t objectId) {
    if (!character_ || character_->ObjectID != objectId)
        return;
    const auto battle = BattleManager::GetInstance();
    for (auto& button : skillButtons)
        if (const auto* skill = button.Skill(); skill && battle->Preparation->IsPreparing(*character_, *skill))
            button.CreatePreparationEffect();
}

// ---- Those that he has summoned

void UIActionSkillPallet::UpdateSummonCharacterUpperLimit() {
    summonCharacterUpperLimit_ = 0;
    for (auto& button : skillButtons)
        if (const auto* skill = button.Skill(); skill && skill->GetSkillData()) {
            Norwend::Zoz::Rows<NorwendData::SkillActionData> actions;
            for (const auto& invocation : skill->GetSkillData()->skillActions)
                if (invocation.skillActionData)
                    actions.push_back(invocation.skillActionData);
            summonCharacterUpperLimit_ =
                std::max(summonCharacterUpperLimit_,
                         static_cast<int>(Norwend::Zoz::SkillActionSummonsTableHelper::GetSummonTotalLimit(actions)));
        }
}
void UIActionSkillPallet::OnChangeSummonCharacterCount(std::uint32_t objectId, int count) {
    if (!character_ || character_->ObjectID != objectId)
        return;
    const int shown = std::min(count, summonCharacterUpperLimit_);
    aliveSummonCharacterCountLabel->text = std::to_string(shown);
    aliveSummonCharacterCountLabel->color = count >= summonCharacterUpperLimit_ ? Color{1, 0, 0, 1} : Color::White();
    aliveSummonCharacterCountLabel->GetObject().SetActive(shown > 0);
}

// ---- The whole team

bool UIActionPallet::KnowsSkills() {
    return !UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuItemBattleSKilles);
}

void UIActionPallet::SetupActionPallet() {
    for (auto& pallets : pallets_)
        UIUtility::DeleteObjects(pallets);
    auto heroes = BattleManager::GetInstance()->Orders->OwnCharacters();
    std::sort(heroes.begin(), heroes.end(), [](const auto& a, const auto& b) { return a->ObjectID < b->ObjectID; });
    for (const auto& hero : heroes)
        for (const bool isUpright : {false, true}) {
            auto& pallet = (isUpright ? uprightPalletTemplate : skillPalletTemplate).Copy(*skillPalletRoot);
            pallet.GetObject().name = hero->Name;
            pallet.Initialize(*hero);
            pallets_[isUpright].emplace_back(pallet);
        }
    ShowPallets();
    tameItems->Setup();
}
void UIActionPallet::OnFrame() {
    if (Display::IsUpright() != isUpright_)  // the screen has been turned
        ShowPallets();
}
void UIActionPallet::ShowPallets() {
    isUpright_ = Display::IsUpright();
    for (const bool isUpright : {false, true})
        for (const auto& pallet : pallets_[isUpright])
            UIUtility::SetActive(pallet, isUpright == isUpright_);
}

static bool IsListed(const std::vector<std::int32_t>& battles, std::uint32_t code) {
    return Contains(battles, static_cast<std::int32_t>(code));
}
void UIActionPallet::DisableActionPallet(Disable type, std::uint32_t battleCode) {
    battleCode_ = battleCode;
    escapeRoot->SetActive(type == Disable::None &&
                          !IsListed(GameSettingsHelper::ExitButtonEffectSetBattleId(), battleCode));
    autoSkillRoot->SetActive(type < Disable::EscapeAndAutoSkill &&
                             !IsListed(GameSettingsHelper::AutoSkillButtonEffectSetBattleId(), battleCode));
    autoCameraRoot->SetActive(type != Disable::EscapeAndAutoButtons);
}
void UIActionPallet::CheckButtonEffect() {
    if (IsListed(GameSettingsHelper::AutoSkillButtonEffectSetBattleId(), battleCode_))
        Bring(*autoSkillRoot);
    if (IsListed(GameSettingsHelper::ExitButtonEffectSetBattleId(), battleCode_))
        Bring(*escapeRoot);
}
void UIActionPallet::Bring(SceneObject& root) {
    root.SetActive(true);
    PlayEffectOver(EffectID::BattleUiActionEffect, root);
}
