/*
 * Judges the editor's team by the rules of a battle and sends it off when it meets them. Setup
 * fetches the rules, fills the panel and, for a guest, starts a countdown. How the player came
 * here then decides what is shown, who gets the team and what leaving means. A host or a guest
 * owes an answer, and isAnswered_ lets just one out for each Setup, be it by going, running away,
 * running out of time or removal of the panel. Setup has to come first, since many of the methods
 * use the editor without a check.
 */
#include "UIRegulationTeamFormation.h"

#include <algorithm>

#include "core/NetworkManager.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/managers/BattleMemoriesManager.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldTouch.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/BattleRegulationParameterData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/RegulationCategoryType.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/formation/ParameterRegulationHelper.h"
#include "models/formation/RegulationUtility.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/party/FieldPartyModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/UICharacterBuffListWindow.h"
#include "ui/features/character/UISelectCharacterStyle.h"
#include "ui/features/formation/UIRegulationInfoWindow.h"
#include "ui/features/formation/UIRegulationTeamFormationIcon.h"
#include "ui/features/formation/UITeamFormation.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Helper::ParameterRegulationHelper;
using Status = UIRegulationTeamFormation::EntoryStatus;

COMPONENT(UIRegulationTeamFormation);

// The kind of panel outranks the edit mode, and both outrank the task: a RegulationInstance panel
// is Instance even in Raid mode. It is worked out anew at each call, so a change in the editor
// counts at once.
static Status StatusOf(const UITeamFormation& editor) {
    return editor.Kind().panel == TeamFormationKind::Panel::RegulationInstance ? Status::Instance
           : editor.CurrentEditMode() == TeamEditMode::Raid                    ? Status::Raid
                                                                               : editor.CurrentTask().entoryStatus;
}

void UIRegulationTeamFormation::Setup(UITeamFormation& editor) {
    editor_ = editor;
    const auto status = StatusOf(editor);
    const auto* window = GetObject().FindAbove<CharacterWindow>();
    // A guest's answer carries this number; without a CharacterWindow above it is 0.
    battleInstanceId_ = window ? window->BattleInstanceID : 0;
    mayGoFrom_ = 0;
    // Just a host and a guest have somebody waiting. For the others the answer counts as given, so
    // Leave sends nothing for them.
    isAnswered_ = status != Status::Host && status != Status::Guest;
    // A point in time, not a length: CountDown subtracts the current time from it in each frame.
    decidesUntil_ = Time::Now() + GameSettingsHelper::FieldPartyRegulationBattleWaitTimeRequestBtl();
    regulation_ = status == Status::Raid
                      ? TeamRegulation()
                      : TeamRegulation(RegulationTeamTableHelper::GetRegulationTeamData(editor.RegulationId()));
    // The hold of an earlier Setup ends in any case, but Instance takes no new one.
    screen_.End();
    if (status != Status::Instance)
        screen_.Want({WindowIndex::FieldMenu, WindowIndex::QuestList, WindowIndex::QuestDetailWindow,
                      WindowIndex::ChatWindow, WindowIndex::NorwendWarpWindow,
                      WindowIndex::CharacterLibraryDetailWindow, WindowIndex::StoryWindow,
                      WindowIndex::RetryBattleListWindow, ScreenState::InvalidTouchCharacter});
    // This comes before UpdateRegulationStatus, which reads the teamFlagSerials_ filled here.
    // ShowDemands has to precede it too, as it sets up the icons that are then marked.
    ShowBattle();
    ShowDemands();
    ShowButtons();
    // A countdown from an earlier Setup would run on against the new deadline, so it stops
    // whatever the status is now.
    countDown_.Stop();
    if (status == Status::Guest)
        countDown_ = WindowManager::GetInstance()->Start(CountDown());
    const bool canGo = UpdateRegulationStatus();
    // One rule without throughRegulationFlag is enough to keep the player here: two flagged rules
    // and one unflagged make it true.
    const bool isEnforced = std::any_of(regulation_.GetRules().begin(), regulation_.GetRules().end(),
                                        [](const auto& rule) { return !rule->throughRegulationFlag; });
    // No rules at all also means waiting for a tap. Only a set of rules that are all flagged goes
    // on by itself.
    if (isEnforced || regulation_.GetRules().empty())
        return;
    // The same way as a tap, so the team is judged once more and the pause between taps begins.
    if (canGo)
        return OnClickSally();
    // The team cannot go by itself, so the autopilot ends here and the choice is the player's.
    FieldManager::ForceSelfMoveStop(false);
    AutopilotManager::StopAndTell();
}

// ---- What is shown

// Whom the battle makes stronger or weaker by name.
static UICharacterBuffListWindow::Parameters FavouredCharacters(std::uint32_t battleCode) {
    // Rows of other categories are left out. The result points to the rows and does not copy them,
    // so they must outlast whoever keeps it.
    constexpr std::uint32_t kBaseCharacter = 3;
    UICharacterBuffListWindow::Parameters favoured;
    for (const auto& row : ParameterRegulationHelper::GetRegulationList(battleCode))
        if (row.categoryType == kBaseCharacter)
            favoured.push_back(&row);
    return favoured;
}

void UIRegulationTeamFormation::ShowBattle() {
    const auto status = StatusOf(*editor_);
    const auto& battle = DatabaseAsset::GetInstance().GetBattleData(editor_->BattleCode());
    // An empty list sets no limit on the members; that is how UpdateRegulationStatus reads it.
    teamFlagSerials_ = battle.cantTeamFlag ? BattleFormationModel::Get().TeamFlagSerials : std::vector<std::uint32_t>();
    // A battle code of 0 hides the area as well, since there is no battle to tell about.
    UIUtility::SetActive(infoAreaObject, battle.code && status != Status::TeamFlag && status != Status::Instance);
    UIUtility::SetActive(multiDisplayObject, status == Status::Raid || battle.joinPlayerNum > 1);
    enemyBattlePowerLabel->text = AmountText(battle.battlePower);
    // Without a team the colour stays as it was.
    if (const auto team = editor_->SelectedTeam())
        UpdateBpColor(BattlePowerUtility::GetPartyBattlePower(team));
    totalWaveLabel->text = FormatText(TextOf("DIC_CMN_WAVE"), battle.wavenum);
    UIUtility::SetActive(arrowsNote, !ParameterRegulationHelper::GetRegulationList(battle.code).empty());
    // The note above needs just one row of any category; the button needs a raid and a row of the
    // category that FavouredCharacters keeps.
    UIUtility::SetActive(buffCharactersInfoButton, status == Status::Raid && !FavouredCharacters(battle.code).empty());
}

// The check for an empty list is needed because all_of is true for one: a rule without arguments
// would pass as free.
static bool IsFree(const NorwendData::RegulationTeamTableData& rule) {
    return !rule.argument.empty() && std::all_of(rule.argument.begin(), rule.argument.end(), [](std::uint64_t value) {
        return value == RegulationUtility::BlankCode;
    });
}

void UIRegulationTeamFormation::ShowDemands() {
    const auto& rules = regulation_.GetRules();
    // A single free rule counts as none, but two rules count even if both are free.
    const bool hasRules = rules.size() > 1 || (rules.size() == 1 && !IsFree(*rules.front()));
    UIUtility::SetActive(requiredMemberGo, hasRules);
    UIUtility::SetActive(noRegulationGo, !hasRules);
    // With several rules, the first one alone gives the text.
    regulationGeassLabel->text = rules.empty() ? "" : rules.front()->geassText.Str();
    UIRegulationTeamFormationIcon::Show(regulation_, regulationMembers,
                                        {this, &UIRegulationTeamFormation::OnClickRegulationCell});
}

void UIRegulationTeamFormation::ShowButtons() {
    const auto status = StatusOf(*editor_);
    // Has to match the raid case in SendTeam, which stores the team instead of joining when
    // canBattle is false.
    const bool isSaved = status == Status::Raid && !editor_->CurrentTask().canBattle;
    // In these three nobody waits for an answer, so the button speaks of cancelling and not of
    // escape.
    const bool isBack = status == Status::Memories || status == Status::Retry || status == Status::Raid;
    UIUtility::SetActive(timeCountArea, status == Status::Guest);
    UIUtility::SetActive(sallyButton, status != Status::Instance);
    UIUtility::SetActive(escapeButton, status != Status::TeamFlag && status != Status::Instance);
    escapeButtonLabel->text = TextOf(isBack ? "DIC_CMN_CANCEL" : "DIC_FORMATION_ESCAPE");
    goButtonLabel->text = TextOf(isSaved                      ? "DIC_PHOTO_BTN_SAVE"
                                 : status == Status::TeamFlag ? "DIC_FORMATION_DECIDE"
                                                              : "DIC_FORMATION_SALLY");
}

void UIRegulationTeamFormation::UpdateBpColor(std::uint32_t teamBp) {
    // The method is public and may be called before Setup has given an editor.
    if (!editor_)
        return;
    const auto& battle = DatabaseAsset::GetInstance().GetBattleData(editor_->BattleCode());
    // Equal power does not exceed: a team of 5000 against 5000 keeps the other colour, 5001
    // changes it.
    enemyBattlePowerLabel->color = battle.battlePower < teamBp ? exceededDifficultyColor : notExceededDifficultyColor;
}

// Besides the answer it redraws the marks, the note and the go button, so call it whenever the
// team has changed.
bool UIRegulationTeamFormation::UpdateRegulationStatus() {
    const auto team = editor_ ? editor_->SelectedTeam() : nullptr;
    // Nothing is redrawn here: without a team the marks and the button keep their last state.
    if (!team)
        return false;
    // Judge runs before the demands are read, so that isMet belongs to this team. An empty result
    // means that no rule is broken.
    const auto broken = regulation_.Judge(TeamRegulation::Team(*team));
    for (std::size_t i = 0; i < regulationMembers.size() && i < regulation_.Demands().size(); ++i)
        regulationMembers[i].ShowSuccess(regulation_.Demands()[i].isMet);
    UIUtility::SetActive(dupulicateDescriptionObject, Contains(broken, TeamRegulation::Category::IgnoreSameBeast));
    const auto members = team->GetCharacters();
    // One stranger is enough to fail: with serials 7, 8 and 9 allowed, a team of 7 and 12 stays
    // here. A team without members passes this test, and the rules alone decide.
    const bool isFlagged = teamFlagSerials_.empty() ||
                           std::all_of(members.begin(), members.end(),
                                       [this](std::uint32_t serial) { return Contains(teamFlagSerials_, serial); });
    const bool canGo = broken.empty() && isFlagged;
    WhyGrey::EnableButton(sallyButton, canGo, "DIC_WHY_TEAM_RULES");
    return canGo;
}

// ---- Going

// The battle takes a moment to begin: a second tap would ask for another one.
void UIRegulationTeamFormation::OnClickSally() {
    constexpr double kMoment = 2;
    // The time is tested first, so a hasty tap is not even judged. The team is judged afresh, as
    // it may have changed since the button was drawn.
    if (Time::Now() < mayGoFrom_ || !UpdateRegulationStatus())
        return;
    // A tap at 10.0 blocks further ones until 12.0. A team that was turned down does not start
    // this pause, so the player may correct it and tap again at once.
    mayGoFrom_ = Time::Now() + kMoment;
    // The team cannot be null here, because UpdateRegulationStatus returns false without one.
    SendTeam(*editor_->SelectedTeam());
}

// TeamFlag and a raid that is only saved close the window here; the other cases leave it open. The
// caller has judged the team already, so no rule is looked at again.
void UIRegulationTeamFormation::SendTeam(const Team& team) {
    switch (StatusOf(*editor_)) {
        case Status::Host:
            return SendHostAnswer(team, true);
        case Status::Guest:
            return SendGuestAnswer(team, true);
        case Status::TeamFlag:
            FieldBattles::SendBattleTeamFlag(team);
            return CloseWindow();
        case Status::Memories:
            if (const auto field = FieldManager::GetInstance())
                field->Battles->SendBattleMemories(editor_->CurrentTask().battleId, team);
            break;
        case Status::Retry:
            if (const auto field = FieldManager::GetInstance())
                field->Battles->SendBattleRetry(editor_->CurrentTask().battleId, team);
            break;
        case Status::Raid: {
            const auto raids = RaidManager::GetInstance();
            const auto& task = editor_->CurrentTask();
            // Without the manager or the raid of the task nothing is sent, and the window stays.
            if (!raids || !task.raid)
                break;
            // A raid that can be fought is joined now; otherwise the team is stored for it and the
            // window closes.
            if (task.canBattle)
                return raids->SendRequestJoinRaidBattle(task.raidObjectId, *task.raid, team);
            raids->SaveFormationData(*task.raid, team);
            return CloseWindow();
        }
        case Status::Instance:
        case Status::None:
            break;
    }
}

void UIRegulationTeamFormation::SendHostAnswer(const Team& team, bool goes) {
    // The exchange sets the mark and reads the old one in a single step. After a yes, the refusal
    // from Leave finds true and is dropped.
    if (std::exchange(isAnswered_, true))
        return;
    FieldBattles::SendBattleTeamRegulation(team, goes);
    if (const auto field = FieldManager::GetInstance(); field && !goes)
        field->Touches->LeaveAlone();
}
void UIRegulationTeamFormation::SendGuestAnswer(const Team& team, bool goes) {
    // The same mark as for a host, so time running out after a tap sends no second answer.
    if (!std::exchange(isAnswered_, true))
        FieldPartyModel::Get().SendPopEncountRegulationBattlePartyMember(editor_->CurrentTask().accountId,
                                                                         battleInstanceId_, goes, team);
}

void UIRegulationTeamFormation::SaveFormation() {
    const auto memories = BattleMemoriesManager::GetInstance();
    // The order matters: StatusOf needs an editor, and a true UpdateRegulationStatus proves that
    // there is a team to dereference. A team that breaks the rules is not saved.
    if (memories && editor_ && StatusOf(*editor_) == Status::Memories && UpdateRegulationStatus())
        memories->SaveFormationData(editor_->CurrentTask().battleId, *editor_->SelectedTeam());
}

// ---- Leaving

void UIRegulationTeamFormation::CloseWindow() {
    if (auto* window = GetObject().FindAbove<CharacterWindow>())
        window->Close();
}

void UIRegulationTeamFormation::OnClickEscape() {
    // A host is asked before running away; the others leave at once.
    if (StatusOf(*editor_) == Status::Host)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_STACK_CHECK_HEIGHT_ESC_DIALOG"),
                                           {this, &UIRegulationTeamFormation::RunAway});
    else
        RunAway();
}
void UIRegulationTeamFormation::RunAway() {
    const auto status = StatusOf(*editor_);
    const auto team = editor_->SelectedTeam();
    // The status allows one of the two answers at most; the other ways of coming here just close.
    if (status == Status::Host && team)
        SendHostAnswer(*team, false);
    if (status == Status::Guest && team)
        SendGuestAnswer(*team, false);
    // Closing comes after the answer: should it remove this panel, Leave finds the answer given
    // and stays silent.
    CloseWindow();
}

// It goes on while the cards hide the editor: whoever has asked still waits.
Routine UIRegulationTeamFormation::CountDown() {
    // The 1 only lets the loop begin; the first pass replaces it with the real time left.
    for (double left = 1; left > 0;) {
        left = std::max(decidesUntil_ - Time::Now(), 0.0);
        // Nearly rounds up, so that the last second does not read 0 too soon: 2.3 shows 3, 2.05
        // shows 2 and 0 shows 0.
        timeCountLabel->text = std::to_string(static_cast<int>(left + 0.9));
        co_await NextFrame();
        // Looked at after the wait, since the player may have answered during that frame. Without
        // it, the end of the countdown would close the window after a yes.
        if (isAnswered_)
            co_return;
    }
    // Silence until the deadline counts as a refusal.
    RunAway();
}

void UIRegulationTeamFormation::Leave() {
    screen_.End();
    const auto team = editor_ ? editor_->SelectedTeam() : nullptr;
    // isAnswered_ begins as true and Setup clears it for a host or a guest alone, so the choice
    // below needs just two cases. It also makes a second Leave do nothing.
    if (!team || isAnswered_)
        return;
    StatusOf(*editor_) == Status::Host ? SendHostAnswer(*team, false) : SendGuestAnswer(*team, false);
}

// ---- Who waits there, and who may come

void UIRegulationTeamFormation::OnOpenRegulationInfo() {
    UIRegulationInfoWindow::OpenRegulationInfoWindow(&DatabaseAsset::GetInstance().GetBattleData(editor_->BattleCode()),
                                                     editor_->CurrentTask().monsterInfoTitle);
}

void UIRegulationTeamFormation::OnClickBuffCharacterInfo() {
    // The lambda takes its own copy of the list, so it does not depend on this local one.
    const auto favoured = FavouredCharacters(editor_->BattleCode());
    WindowManager::CreateAndOpen<UICharacterBuffListWindow>(
        [favoured](UICharacterBuffListWindow& window) { window.Setup(favoured); });
}

// The list beside the team shows only those who could meet the wish.
void UIRegulationTeamFormation::OnClickRegulationCell(const Demand& demand) {
    using enum NorwendData::RegulationCategoryType;
    using Filter = InventoryFilterModel;
    const auto value = static_cast<std::int32_t>(demand.value);
    // Kinds count from 1 and bits from 0: kind 1 gives 1, kind 3 gives 4. A kind of 0 or less
    // gives an empty mask instead of a negative shift.
    const auto bit = [](int kind) { return kind > 0 ? 1 << (kind - 1) : 0; };
    // Nobody is wanted for a ban, so the list gets an empty callback in place of a filter.
    if (demand.isBan)
        return editor_->NarrowList({});
    switch (demand.category) {
        // Both name a person, so the owned character is picked directly and the list is not
        // narrowed.
        case CharacterBaseCode:
        case SpecifiedOnly:
            return FindPerson(demand.value);
        // The gender is shifted by its full number, without the step down that bit makes: 1 gives
        // 2 here, where bit would give 1.
        case Gender:
            return editor_->NarrowList(
                {this, [=](auto& filter) { filter.GenderFilter = 1 << Filter::ConvertEnumGender(value); }});
        case Species:
            return editor_->NarrowList(
                {this, [=](auto& filter) { filter.RaceFilter = bit(Filter::ConvertEnumRace(value)); }});
        case Attribute:
            return editor_->NarrowList(
                {this, [=](auto& filter) { filter.AttributeFilter = bit(Filter::ConvertEnumAttribute(value)); }});
        case Roll:
            return editor_->NarrowList({this, [=](auto& filter) {
                                            filter.RoleFilter =
                                                bit(Filter::ConvertEnumRole(static_cast<std::uint32_t>(value)));
                                        }});
        // The remaining categories have no filter here, and the list stays as it is.
        default:
            return;
    }
}

void UIRegulationTeamFormation::FindPerson(std::uint64_t baseCharacterCode) {
    const auto& inventory = ItemInventoryModel::Get();
    auto person = inventory.GetCharacterFromBase(baseCharacterCode);
    const auto data = CharacterTableHelper::GetBaseCharacterData(baseCharacterCode);
    // The demanded base itself comes first. If the player lacks it, another style with the same
    // originalBaseCode will do, and the first one found is taken.
    if (!person && data && data->originalBaseCode)
        if (const auto styles = inventory.FindCharactersByOriginalBaseCode(data->originalBaseCode); !styles.empty())
            person = styles.front();
    if (!person)
        return;
    // Bound to the editor once, so that a direct pick and a choice among styles end in the same
    // method.
    const Callback<const Shared<CharacterInventoryInfo>&> pick(editor_.Get(), &UITeamFormation::SelectAndStartEdit);
    // Without a style button for this base there is nothing to ask, and the person found goes
    // straight to the editor.
    if (!inventory.IsShowSelectStyleButton(baseCharacterCode))
        return pick(person);
    UISelectCharacterStyle::Ask(*editor_, person, pick);
}
