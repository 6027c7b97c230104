/*
 * Shows the teams that may be attacked and counts down to the next refresh of them. Setup fills
 * the table and starts the countdown, OnFrame moves it on, and a refresh hands its answer to Setup
 * again, which starts the cycle anew. The state of the countdown is refreshAt_: as long as it is
 * not 0, a tap on refresh sends no request. Each row keeps a copy of its opponent, from which it
 * opens the view of the team or the confirmation of a battle.
 */
#include "UIArenaOpponentWindow.h"

#include <algorithm>

#include "UIArenaBattleConfirmationWindow.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/ArenaSelectEnemyDeckData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Arena.h"
#include "models/arena/ArenaModel.h"
#include "models/guild/GuildModel.h"
#include "sound/SoundManager.h"
#include "ui/features/formation/UITeamFormationViewWindow.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIArenaOpponentContainer);
COMPONENT(UIArenaOpponentWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- A team. Its leader comes first.

void UIArenaOpponentContainer::Setup(const Opponent& opponent) {
    // The handlers of the row run long after this call, so they need a copy of their own.
    opponent_ = opponent;
    MarkedPortrait::Mark(*this, opponent.AccountId);
    playerNameLabel->text = opponent.AccountName;
    defeatScorelabel->text = AmountText(opponent.DefeatScore);
    bpLabel->text = AmountText(opponent.Bp);
    GuildModel::SetupGuildFlagAndName(guildFlagIcon, guildLabel, opponent.FlagData, opponent.GuildName);
    // These point into the opponent passed in and are used within this call only.
    std::vector<const ArenaBattleCharacterInfo*> members;
    for (const auto& [serial, character] : opponent.CharactereDict)
        if (character.CharacterData)
            members.push_back(&character);
    // Brings the leader to the front and leaves the others in their order: A, B, L, C with L as
    // leader becomes L, A, B, C. The loop below then marks the first cell as the leader's.
    std::stable_partition(members.begin(), members.end(),
                          [&](const auto* one) { return one->SerialId == opponent.Team.LeaderSerial; });
    for (std::size_t i = 0; i < charaIconList.size(); ++i) {
        charaIconList[i].GetObject().SetActive(i < members.size());
        if (i < members.size())
            charaIconList[i].Setup(*members[i], i == 0);
    }
    const auto& level = opponent.LevelData;
    UIUtility::SetActive(levelSprite, static_cast<bool>(level));
    // Without a level the color is clear, and its alpha of 0 selects the plain color below. That
    // also resets a row that showed a colored name before.
    const Color color = level ? ArenaTableHelper::GetPowerLevelEffectColor(level->code) : Color::Clear();
    playerNameLabel->color = bpLabel->color = color.a > 0 ? color : plainNameColor.Get();
    if (level)
        levelSprite->spriteName = level->spriteName.Str();
}
void UIArenaOpponentContainer::ShowTeam(const Opponent& opponent) {
    using Window = UITeamFormationViewWindow;
    // Captured by value, so the setup of the window does not depend on the row that was tapped.
    WindowManager::CreateAndOpen<Window>([opponent](Window& window) {
        MarkedPortrait::Mark(window, opponent.AccountId);
        window.Setup({opponent.Team}, {}, {opponent.Bp});
        window.SetupCharaCountLabel(false, 0, 0);
    });
}
void UIArenaOpponentContainer::OnClickBattle() {
    using Window = UIArenaBattleConfirmationWindow;
    // Checked before the confirmation opens, which would close itself without a team.
    if (ArenaModel::Get().ExistAttackTeam())
        WindowManager::CreateAndOpen<Window>([opponent = *opponent_](Window& window) { window.Setup(opponent); });
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_ARENA_DIALOG_NO_ATTACK_TEAM_LEFT"));
}

// ---- All of them

void UIArenaOpponentWindow::OnShown() {
    ArenaModel::Get().ClearPreviousOpponentPlayerInfo();
}
void UIArenaOpponentWindow::OnRemoved() {
    // The model may be gone by the time the window is removed, so it is asked for only if it
    // exists.
    if (ArenaModel::Exists())
        ArenaModel::Get().ClearNextOpponentRefreshTime();
}
void UIArenaOpponentWindow::Setup(const Opponents& offer) {
    // Also the callback of a refresh, so an offer may replace an earlier one. The label for an
    // empty list is optional.
    UIUtility::SetActive(emptyLabel, offer.empty());
    rows_.Show(
        *opponents, cellTemplate, offer,
        [](UIArenaOpponentContainer& cell, const auto& opponent) { cell.Setup(opponent); }, true);
    StartUpdateTimeLeftLabelRoutine();
}

void UIArenaOpponentWindow::StartUpdateTimeLeftLabelRoutine() {
    const auto at = ArenaModel::Get().GetOpponentRefreshTimeLeft();
    // No time to wait for becomes 0, which leaves the button enabled and makes OnFrame return at
    // once.
    refreshAt_ = at ? at.ConvertToServerTime() : 0;
    refreshBtn->SetState(refreshAt_ ? Button::State::Disabled : Button::State::Normal, true);
    refreshTimeLeftLable->text = TextOf("DIC_ARENA_MENU_TIME_LEFT_REFRESH_AVALIABLE");
}
// A second tap comes too early for a moment yet.
void UIArenaOpponentWindow::OnFrame() {
    constexpr std::int64_t kSecond = 1000;
    if (!refreshAt_)
        return;
    // Both times become signed before the subtraction, as the difference drops below zero once the
    // time has passed.
    const std::int64_t left = static_cast<std::int64_t>(refreshAt_) -
                              static_cast<std::int64_t>(Norwend::GameTime::Now().ConvertToServerTime());
    // Counted in milliseconds and shown in whole seconds: 4500 left gives 4.
    refreshTimeLeftLable->text =
        left > 0 ? FormatText(TextOf("DIC_ARENA_MENU_TIME_LEFT_REFRESH_WAIT"), ArenaTexts::TimeLeft(left / kSecond))
                 : TextOf("DIC_ARENA_MENU_TIME_LEFT_REFRESH_AVALIABLE");
    // The button looks ready from 0 on, but refreshAt_ is cleared only a second later. At -400 a
    // tap still gets just the sound; from -1000 on it sends the request.
    if (left <= 0)
        refreshBtn->SetState(Button::State::Normal, true);
    if (left <= -kSecond)
        refreshAt_ = 0;
}
void UIArenaOpponentWindow::OnClickRefesh() {
    // While refreshAt_ is set the tap is answered by a sound alone, if there is a sound manager.
    if (!refreshAt_)
        ArenaModel::RequestRefreshEnemyDeck({this, &UIArenaOpponentWindow::Setup});
    else if (const auto sounds = SoundManager::GetInstance())
        sounds->OneShotSE(Sound::SEID::GetRewardSingle, GetObject().Position());
}
void UIArenaOpponentWindow::OnClickClose() {
    Close();
    // The way back is called by hand here and not left in ActionOnClose. When the confirmation
    // window closes this one for a battle, it asks for the top menu itself.
    const auto comeBack = WayBack::To(&ArenaModel::RequestOpenArenaTopMenu);
    comeBack(*this);
}
