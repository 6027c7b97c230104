/*
 * Shows what a character would become by evolving and what that costs, then carries it out. SetUp
 * derives evolvableState_ from the next form and the level, ShowCosts may change it for want of
 * materials or gold, and ShowButton reads the outcome, so they must run in this order. A click
 * leads through one or two dialogs and Send to the coroutine Evolve, which asks the server, waits
 * for the inventory and hands over to a result scene. Meanwhile isAsking_ holds off inventory
 * updates and further clicks.
 */
#include "UICharacterEvolution.h"

#include <algorithm>

#include "CharacterWindow.h"
#include "CharacterWindowLists.h"
#include "UICharacterEvolutionResult.h"
#include "UIMaterialCell.h"
#include "app/NorwendSceneManager.h"
#include "core/WindowIndex.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/IconData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/MutationTableData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "models/character/CharacterRequests.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/guild/GrowthPrice.h"
#include "models/inventory/InventoryRequests.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_evolution_type.h"
#include "protocol/enum_item_code_token.h"
#include "sound/SoundManager.h"
#include "ui/features/library/UICharacterSelectIconWindow.h"
#include "ui/features/norwend/interior/FacilityCrew.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/shop/UISellGoldItemWindow.h"
#include "ui/features/skill/SkillCategoryIcon.h"
#include "ui/features/skill/UISkillDetailWindow.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UICharacterEvolution);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using NorwendData::CampaignType;

void UICharacterEvolution::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UICharacterEvolution::OnInventoryUpdated);
}
void UICharacterEvolution::OnHidden() {
    // The member is emptied before the scene ends. Evolve's wait for a mutated form also stops on
    // an empty evolutionResult_.
    if (const auto scene = std::exchange(evolutionResult_, nullptr))
        scene->End();
    IsEvolving = IsMutationEvolve = isAsking_ = false;
}
void UICharacterEvolution::OnInventoryUpdated() {
    // While a request runs, Evolve watches the inventory itself, and a SetUp in between would
    // replace the preview. At other times, a change of gold or materials has to reach the costs
    // and the button.
    if (characterInfo_ && !isAsking_)
        SetUp(characterInfo_);
}

// ---- What it would become

void UICharacterEvolution::SetUp(const Shared<Character>& characterInfo) {
    characterInfo_ = characterInfo;
    const auto& data = OrEmpty(characterInfo->Data);
    const auto& evolution = OrEmpty(data.evolution);
    const auto next = CharacterTableHelper::GetCharacterData(evolution.characterCode, data.gender);
    // With a releaseLevel of 50, level 49 is too low and 50 is enough. Without a next form the
    // level doesn't matter.
    const bool isTooLow = next && static_cast<std::int64_t>(characterInfo->Level) < evolution.releaseLevel;
    evolvableState_ = !next ? EvoluableState::NextNone : isTooLow ? EvoluableState::Level : EvoluableState::evoluable;
    MarkedPortrait::MarkLooks(*this);
    evolveNowItemIcon->Setup(data);
    evolveNowLevelLabel->text = std::to_string(characterInfo->Level);
    evolveNowMaxLevelLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), characterInfo->MaxLevel());
    for (SceneObject* part : {evolveNextCharacterIconObject.Get(), nextLevelObj.Get(), materialsAreaObj.Get()})
        UIUtility::SetActive(part, next != nullptr);
    UIUtility::SetActive(nextNoneObj, !next);
    nextNoneLabel->text = next ? "" : FormatText(TextOf("DIC_EVOLUTION_ERROR_ALREADY_FIN"), data.rarity);
    unevolableLabel->text =
        isTooLow ? FormatText(TextOf("DIC_EVOLUTION_COST_NOT_ENOUGH_LV"), evolution.releaseLevel) : "";
    UIUtility::SetActive(unevolableLabel, isTooLow);
    ShowNewSkill(OrEmpty(next));
    ShowMutation();
    if (next)
        ShowNext(*next);
    ShowCosts();
    ShowButton();
}

void UICharacterEvolution::ShowNext(const NorwendData::CharacterData& next) {
    // The total experience is carried over and read against the next form's own table, so the
    // level may come out different. Without a matching row the present level is shown.
    const auto level =
        CharacterExpTableHelper::GetCharacterLevelParamByNowTotalExp(next.expCode, characterInfo_->Expericence);
    evolveNextItemIcon->Setup(next);
    evolveNextLevelLabel->text = std::to_string(level ? level->level : characterInfo_->Level);
    // The limit breaks already made count for the next form too, but with the highest level from
    // its table.
    const auto limit =
        LimitBreakTableHelper::GetLimitBreakData(next.limitBreakTableCode, characterInfo_->LimitBreakCount);
    evolveNextMaxLevelLabel->text =
        FormatText(TextOf("DIC_CMN_MAX_FORMAT"), limit ? limit->maxLevel : characterInfo_->MaxLevel());
}

void UICharacterEvolution::ShowMutation() {
    const auto rows = MutationTableHelper::GetMutationList(characterInfo_->ItemCode);
    UIUtility::SetActive(mutateObject, !rows.empty());
    // A character in its last form still needs the arrow if it can mutate.
    UIUtility::SetActive(nextArrow, evolvableState_ != EvoluableState::NextNone || !rows.empty());
    if (rows.empty())
        return;
    // A single destination can be shown as it is. With several the outcome is open, so a sprite
    // takes the icon's place.
    const bool isKnown = rows.size() == 1;
    UIUtility::SetActive(mutationNextMutateItemIcon, isKnown);
    UIUtility::SetActive(unknownSprite, !isKnown);
    if (isKnown)
        mutationNextMutateItemIcon->Setup(OrEmpty(CharacterTableHelper::GetCharacterData(rows[0]->destinationCode)));
    const auto& names = unknownRarityTextureNames.Get();
    const auto rarity = static_cast<std::size_t>(std::max(0, OrEmpty(characterInfo_->Data).rarity));
    // The rarity is the index, and the last name serves all higher ones: with 4 names, rarity 2
    // takes index 2 and rarity 6 takes index 3. A negative rarity counts as 0.
    if (!isKnown && !names.empty())
        UIUtility::SetSprite(unknownSprite, names[std::min(rarity, names.size() - 1)]);
}

// The last one is what the new form brings.
void UICharacterEvolution::ShowNewSkill(const NorwendData::CharacterData& next) {
    const auto& codes = OrEmpty(next.skill).passiveSkillCodeList;
    passiveSkillData_ = codes.empty() ? nullptr : PassiveSkillTableHelper::GetPassiveSkillData(codes[codes.size() - 1]);
    // Without a next form SetUp passes an empty row, so the area is hidden then as well.
    UIUtility::SetActive(newSkillAreaObj, passiveSkillData_ != nullptr);
    if (!passiveSkillData_)
        return;
    newSkillNameLabel->text = passiveSkillData_->name.Str();
    newskillIconCell->Set(OrEmpty(passiveSkillData_->icon));
    skillCategoryIcon->SetUp(SkillCategoryIcon::SkillCategory::Passive);
}

void UICharacterEvolution::ShowCosts() {
    // SetUp comes back here after inventory changes, so the old cells and sums must go first. A
    // cost list without gold leaves the price and the campaign code at 0.
    UIUtility::DeleteObjects(materialCells_);
    requiredGold_ = 0;
    campaignCode_ = 0;
    const auto& data = OrEmpty(characterInfo_->Data);
    const auto& owned = ItemInventoryModel::Get();
    const bool isLast = evolvableState_ == EvoluableState::NextNone;
    if (campaignBand) {
        campaignBand->ActivateAndSetUp(CampaignType::CharacterEvolution, data.baseCharacterCode);
        // Has to follow the set-up above, which could otherwise show the band again.
        if (isLast)
            UIUtility::SetActive(campaignBand, false);
    }
    bool isMaterialShort = false;
    if (!isLast)
        for (const auto& cost :
             EvolutionCostTableHelper::GetEvolutionCostItems(OrEmpty(data.evolution).evolutionCostCode)) {
            // Gold gets a label and no cell. GrowthPrice works out the amount and the code of the
            // campaign, which Evolve later sends with the request. The amount is assigned, not
            // added up, so one gold row per list is expected.
            if (DataUtility::IsGold(cost.itemCode)) {
                const GrowthPrice price(cost.count, CampaignType::CharacterEvolution, data.baseCharacterCode);
                requiredGold_ = price.gold;
                campaignCode_ = price.CampaignCode();
                continue;
            }
            const auto count = static_cast<std::uint32_t>(owned.GetPossessionCount(cost.itemCode));
            // One short material decides: if 5 are needed and 3 owned, a later row with plenty
            // doesn't clear the flag.
            isMaterialShort |= count < cost.count;
            auto& cell = *UIUtility::Instantiate(evolutionMaterialTable, evolutionMaterialCell);
            cell.GetObject().SetActive(true);
            cell.SetUpEvolutionCostCell(ItemTableHelper::GetItemData(cost.itemCode, true), cost.count, count, true);
            materialCells_.emplace_back(cell);
        }
    const bool isGoldShort = !owned.HasEnoughGold(requiredGold_);
    requiredGoldLabel->text = AmountText(requiredGold_);
    requiredGoldLabel->color = isGoldShort ? Color{1, 0, 0, 1} : goldLabelDefaultColor.Get();
    // Missing materials replace even the Level state, while missing gold is noted only if nothing
    // else stands in the way. In the last form no costs are read, so NextNone stays.
    if (isMaterialShort)
        evolvableState_ = EvoluableState::Materials;
    else if (isGoldShort && isEvoluable())
        evolvableState_ = EvoluableState::Gold;
}

void UICharacterEvolution::ShowButton() {
    const bool isGoldShort = evolvableState_ == EvoluableState::Gold;
    // Missing gold leaves the button usable, because a click then opens the window for selling
    // items.
    UIUtility::EnableButton(evolutionConfirmButton, (isEvoluable() || isGoldShort) && !isAsking_);
    evolutionConfirmButtonLabel->text = TextOf(isGoldShort ? "DIC_CMN_GOLD" : "DIC_CHARACTER_MENU_BUTTON_EVOLUTION");
}

void UICharacterEvolution::OnClickPassiveSkillDetailButton() {
    SoundManager::OneShotSE(Sound::SEID::Decided);
    if (passiveSkillData_)
        WindowManager::CreateAndOpen<UISkillDetailWindow>(
            WindowIndex::PassiveSkillDetailWindow, {},
            [skill = passiveSkillData_, character = characterInfo_](UISkillDetailWindow& window) {
                window.SetUpPassiveSkill(skill, character->Serial, character, false, {});
            });
}
void UICharacterEvolution::OnClickMutation() {
    UICharacterSelectIconWindow::Characters characters;
    for (const auto& row : MutationTableHelper::GetMutationList(characterInfo_->ItemCode))
        if (const auto character = CharacterTableHelper::GetCharacterData(row->destinationCode))
            characters.push_back(character);
    WindowManager::CreateAndOpen<UICharacterSelectIconWindow>([characters](UICharacterSelectIconWindow& window) {
        window.Setup(TextOf("DIC_MUTATION_WINDOW_TITLE"), characters);
    });
}

// ---- Evolving

void UICharacterEvolution::OnClickEvolve() {
    if (isAsking_)
        return;
    // Asks for the missing part only: with 1000 required and 300 owned, 700.
    if (evolvableState_ == EvoluableState::Gold)
        return UISellGoldItemWindow::OpenSellGoldItemWindow(requiredGold_ - ItemInventoryModel::Get().GetGoldCount());
    if (isEvoluable())
        CommonDialogManager::Open_OkCancel(TextOf("DIC_EVOLUTION_DIALOG_ASK"),
                                           {this, &UICharacterEvolution::OnConfirmed});
}
void UICharacterEvolution::OnConfirmed() {
    // Only a worn costume brings a second question, as TakeEvolved replaces it after a mutation.
    if (DataUtility::ToCodeToken(characterInfo_->CostumeCode()) == enum_item_code_token::costume)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_EVOLUTION_DIALOG_COSTUME_WARNING_ASK"),
                                           {this, &UICharacterEvolution::Send});
    else
        Send();
}

void UICharacterEvolution::Send() {
    // If TellEnd returns true, nothing is sent. Its callback sets the window up again, so the
    // price and the campaign code are worked out anew before the next try.
    if (UICampaignBand::TellEnd(campaignBand, {this, [this] { SetUp(characterInfo_); }}))
        return;
    // Tested again because the inventory may have changed while the dialogs were open.
    if (isEvoluable() && !isAsking_)
        Start(Evolve());
}

namespace {

// The loading screen, for as long as somebody wants it.
class Loading {
public:
    Loading() : scenes_(NorwendSceneManager::GetInstance()) {
        // Without a scene manager nothing is started here and nothing has to be ended later.
        if (scenes_)
            routine_ = scenes_->Start(scenes_->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Field, true));
    }
    // Covers every way out of Evolve. After an explicit End it starts no second fade.
    ~Loading() { End(); }
    RoutineHandle End() {
        routine_.Stop();
        // Emptying scenes_ lets only the first call start the fade-out; later calls return the
        // same handle.
        if (const auto scenes = std::exchange(scenes_, nullptr))
            ending_ = scenes->Start(scenes->FadeAndStopLoading());
        return ending_;
    }

private:
    Ref<NorwendSceneManager> scenes_;
    RoutineHandle routine_, ending_;
};

}  // namespace

// Evolving keeps the serial and changes the item code, so a new code under the old serial is the
// sign. A character that isn't found counts as not evolved.
bool UICharacterEvolution::HasEvolved(const Character& before) const {
    const auto own = ItemInventoryModel::Get().GetCharacterFromSerial(before.Serial);
    return own && own->ItemCode != before.ItemCode;
}

Routine UICharacterEvolution::Evolve() {
    constexpr double kPatience = 10;  // for the change of the inventory
    // A copy keeps the old item code and costume for the comparisons below, whatever happens to
    // the inventory entry.
    const auto before = characterInfo_->Clone();
    const auto answer =
        InventoryRequests::SendCharacterEvolutionRequest(before->ItemCode, before->Serial, campaignCode_);
    // Has to be set before the first wait, or an inventory update arriving meanwhile would run
    // SetUp.
    isAsking_ = true;
    ShowButton();
    Loading loading;
    OnClickOk.Raise();
    co_await answer;
    IsMutationEvolve = answer && std::get<3>(*answer) == enum_evolution_type::mutation;
    // The inventory may follow the answer with a delay, so it gets some time. Without an answer
    // there is nothing to wait for.
    const double patience = answer ? kPatience : 0;
    if (!IsMutationEvolve)
        co_await Until([&] { return HasEvolved(*before); }, patience);
    // The inventory decides, not the answer: if the answer is lost but the new form is there, the
    // evolution goes on, and if no new form comes in time it counts as failed. A mutation passes,
    // because its form is awaited later, while the scene is already showing.
    if (!IsMutationEvolve && !HasEvolved(*before)) {
        // The loading screen has to be gone before the message appears.
        co_await loading.End();
        isAsking_ = false;
        ShowButton();
        answer.Worked({}, "DIC_EVOLUTION_FAILED_ERROR_MESSAGE");
        co_return;
    }

    IsEvolving = true;
    evolvedCharacterInfo_ = before;
    // For a mutation the scene starts without the new form and gets it at the end of this routine.
    const auto after = IsMutationEvolve ? nullptr : TakeEvolved(*before);
    bool isSceneMade = false;
    const Waiter waiter;
    GrowthScene::Create<UICharacterEvolutionResult>(ResourceID::EvolutionResultRoot, &waiter,
                                                    [&](Ref<UICharacterEvolutionResult> scene) {
                                                        evolutionResult_ = scene;
                                                        isSceneMade = true;
                                                    });
    // The flag is awaited and not the scene, so that a creation reporting an empty scene ends the
    // wait too. Without a scene, OnSceneOver tidies up as after a normal ending.
    co_await Until([&] { return isSceneMade; }, kPatience);
    co_await loading.End();
    if (!evolutionResult_) {
        OnSceneOver();
        co_return;
    }
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->SetScreenFilter(true);
    evolutionResult_->Setup(before, after, IsMutationEvolve, {this, &UICharacterEvolution::OnSceneOver});
    if (!IsMutationEvolve)
        co_return;
    // No time limit here: the wait ends when the mutated form arrives or the scene is gone, and
    // the second case must be told apart before the scene is used.
    co_await Until([&] { return !evolutionResult_ || HasEvolved(*before); });
    if (evolutionResult_)
        evolutionResult_->SetMutationCharacterInfo(TakeEvolved(*before));
}

// It puts on the clothes of its new form. Only a premium costume stays, unless it has become somebody else.
Shared<UICharacterEvolution::Character> UICharacterEvolution::TakeEvolved(const Character& before) {
    // The serial must be in the inventory. Evolve calls this only after HasEvolved was true, which
    // ensures it.
    const auto after = ItemInventoryModel::Get().GetCharacterFromSerial(before.Serial)->Clone();
    const std::uint64_t code = after->ItemCode;
    const bool isPremium = DataUtility::ToCodeToken(before.CostumeCode()) == enum_item_code_token::costume;
    // A mutation is recognised by its code: if the regular next form is 200 and the new code is
    // 300, the character has mutated.
    const bool hasMutated = code != OrEmpty(OrEmpty(before.Data).evolution).characterCode;
    if (hasMutated || !isPremium)
        std::ignore = CharacterRequests::Wear(after->Serial, code);  // who is refused sees what he wears
    // Set on the copy at once, since the answer to Wear isn't awaited. A list too short for this
    // place stays as it is.
    if (after->Avatars.size() > enum_avatar_index::uniform)
        after->Avatars[enum_avatar_index::uniform] = code;
    // The servant on display in the field has changed its form under the same serial, so it is
    // requested again.
    if (after->Serial == UserInfoModel::Get().FieldDisplayServantSerial)
        UserInfoModel::Get().SendReuqestChangeFieldServant(after->Serial);
    const auto aboard = WindowManager::GetWindow<UINorwendFacilityEdit>();
    if (!before.IsMonster && aboard)
        aboard->crew->RemakeNpcAll();  // he walks about there, too
    return after;
}

void UICharacterEvolution::OnSceneOver() {
    // Taken out first, so a second call finds nothing and sends no further notice of battle power.
    const auto before = std::exchange(evolvedCharacterInfo_, nullptr);
    evolutionResult_ = nullptr;
    IsEvolving = IsMutationEvolve = isAsking_ = false;
    if (const auto window = WindowManager::GetActiveCharacterWindow()) {
        window->lists->SetupCharacterLists(true);
        window->SetScreenFilter(false);
    }
    if (before)
        BattlePowerNotificationModel::Get().NotifyCharacter(before->Serial);
}
