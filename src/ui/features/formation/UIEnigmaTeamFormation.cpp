/*
 * Runs the panel beside the team in an Enigma: it shows the limits, checks the team against the
 * season's limit of characters and decides whether edits are sent. Setup stores the formation and
 * clears isEditCancel_. Leaving through the back button sets that flag before the window can
 * close, and SavaFormation sends nothing while it is set. Sallying clears it and closes the window
 * only if the team passes the check.
 */
#include "UIEnigmaTeamFormation.h"

#include <algorithm>

#include "core/WindowIndex.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldNotices.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/EnigmaSeasonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/formation/UIRegulationTeamFormationIcon.h"
#include "ui/windows/CommonDialogManager.h"

using Norwend::Models::EnigmaModel;
using Norwend::Zoz::OrEmpty;
using Norwend::Zoz::TextOf;

COMPONENT(UIEnigmaTeamFormation);

void UIEnigmaTeamFormation::OnShown() {
    screen_.Want({WindowIndex::FieldMenu, WindowIndex::QuestList, WindowIndex::QuestDetailWindow,
                  WindowIndex::ChatWindow, WindowIndex::NorwendWarpWindow});
}

void UIEnigmaTeamFormation::Setup(const Shared<BattleFormation>& formation) {
    const auto& enigma = EnigmaModel::Get();
    // Without a formation this is 0, so all the places below are shown as closed.
    const std::uint32_t members = formation ? formation->MaxMember : 0;
    isEditCancel_ = false;
    formation_ = formation;
    enigmaRecommendBattlePowerLabel->text = AmountText(
        OrEmpty(Norwend::Zoz::EnigmaTableHelper::GetEnigmaData(enigma.CurrentEnigmaCode)).recommendBattlePower);
    maxFormationMemberLabel->text = FormatText(TextOf("DIC_ENIGMA_FORMATION_MAX"), members);
    maxSallyMemberNumLabel->text = FormatText(TextOf("DIC_ENIGMA_FORMATION_MAX_CHARACTER_FORMAT"),
                                              OrEmpty(enigma.CurrentSeasonData()).limitCharacterCount);
    alreadySallyMemberNumLabel->text = std::to_string(enigma.CharacterHpList.size());
    // With room for 3 members, places 0 to 2 are opened and the rest closed. The loop is bound by
    // the places on screen, not by MaxMember.
    for (std::size_t i = 0; i < regulationMembers.size(); ++i)
        i < members ? regulationMembers[i].Initialization() : regulationMembers[i].SetUpClosed();
}

// Besides giving the answer, this opens a dialog when the limit is exceeded. With no season or no
// active team it returns false without a word.
bool UIEnigmaTeamFormation::UpdateRegulationStatus() const {
    const auto& enigma = EnigmaModel::Get();
    const auto season = enigma.CurrentSeasonData();
    const auto team = formation_ ? formation_->GetActiveFormation() : nullptr;
    if (!season || !team)
        return false;
    const auto& used = enigma.CharacterHpList;
    const auto members = team->GetCharacters();
    // Counts only members who aren't in CharacterHpList yet, since those who are have already been
    // counted against the limit.
    const auto added = std::count_if(members.begin(), members.end(), [&](std::uint32_t serial) {
        return std::none_of(used.begin(), used.end(), [=](const auto& one) { return one.Serial == serial; });
    });
    // With a limit of 10 and 8 characters used, a team with one new member makes 9 and passes;
    // three new ones make 11 and fail. Exactly 10 is still allowed.
    if (used.size() + static_cast<std::size_t>(added) <= season->limitCharacterCount)
        return true;
    CommonDialogManager::Open_Ok(TextOf("DIC_ENIGMA_FORMATION_EXCEEDED_LIMIT"));
    return false;
}

void UIEnigmaTeamFormation::SavaFormation() {
    // The flag is tested first, so a cancelled edit doesn't bring up the limit dialog. The check
    // returns true only when formation_ is set, which the next line relies on.
    if (!isEditCancel_ && UpdateRegulationStatus())
        EnigmaModel::Get().ReuqestUpdateFormation(*formation_);
}

void UIEnigmaTeamFormation::CloseWindow() {
    if (auto* window = GetObject().FindAbove<CharacterWindow>())
        window->Close();
}
void UIEnigmaTeamFormation::OnClickSally() {
    isEditCancel_ = false;  // he may have asked to leave before, and had to stay
    // A team that fails the check leaves the window open, so the player can change it and try
    // again.
    if (UpdateRegulationStatus())
        CloseWindow();
}

// Without a team nobody stays in an Enigma.
void UIEnigmaTeamFormation::OnClickBack() {
    const auto& enigma = EnigmaModel::Get();
    // Passed to both questions below. If the player stays, the flag is taken back, or later edits
    // would not be saved.
    const Callback<> stay(this, [this] { isEditCancel_ = false; });
    // Set before asking, because CloseWindow may follow straight from the answer and the flag must
    // already stand by then.
    isEditCancel_ = true;
    // Applies only inside an Enigma with an empty formation that has never been organized; the
    // player is then asked about leaving the area, not about dropping the edit.
    if (enigma.IsNowEnigmaMode() && enigma.IsEmptyBattleFormation() && !enigma.IsOrganizedEvenOnce())
        return Norwend::Zoz::FieldNotices::ExitSpecialArea(stay);
    CommonDialogManager::Open_OkCancel(TextOf("DIC_ENIGMA_FORMATION_EDIT_CANCEL_COMFIRM"),
                                       {this, &UIEnigmaTeamFormation::CloseWindow}, stay);
}
