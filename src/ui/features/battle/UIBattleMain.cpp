/*
 * Stands between the battle and the parts of its display: most calls are handed on to the one part
 * concerned. BattleInitialize brings the parts back to their start and enters those who already
 * fight; later arrivals and departures change the same friend list. The display itself remembers
 * whether the player only watches, whether it is hidden, and whether others have fought, which
 * matters when it is removed.
 */
#include "UIBattleMain.h"

#include "app/NorwendSceneManager.h"
#include "battle/party/BattleManager.h"
#include "core/assets/ResourceStore.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "ui/features/battle/UIActionPallet.h"
#include "ui/features/battle/UIBattleAnotherPlayerJoinNotify.h"
#include "ui/features/battle/UIBattleCharacterHP.h"
#include "ui/features/battle/UIBattleClocks.h"
#include "ui/features/battle/UIBattleFriendListMenu.h"
#include "ui/features/battle/UIBattleInformation.h"
#include "ui/features/battle/UIBattleNotices.h"
#include "ui/features/battle/UIBattlePassiveSkillEffect.h"
#include "ui/features/battle/UIBattleTeamPassiveSkillEffect.h"
#include "ui/features/battle/UIBattleVisitorMenu.h"
#include "ui/features/settings/UIEnelgySavingWindow.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIBattleMain);

using namespace Norwend::Zoz;

Ref<UIBattleMain> UIBattleMain::GetInstance() {
    return WindowManager::GetWindow<UIBattleMain>();
}
bool UIBattleMain::IsShown() {
    const auto display = GetInstance();
    return display && display->IsOpen();
}
bool UIBattleMain::IsHide() {
    using Norwend::Zoz::NorwendSceneManager;
    const auto display = GetInstance();
    // A missing display and the field scene count as hidden too, whatever isHide_ says.
    return !display || NorwendSceneManager::GetNowSceneType() == NorwendSceneManager::GameSceneType::Field ||
           display->isHide_;
}

void UIBattleMain::OnRemoved() {
    // Nothing here sets isReinforcement_ back, so a single fellow fighter in any battle of this
    // display is enough. The configuration must allow the clearing as well.
    if (isReinforcement_ && Config::GetGameConfig().CanAssetCacheDelete())
        ResourceStore::Instance()->Clear();
}
// For HideDisplay, on means that the whole display is seen, and off that it is hidden. Any other
// part number goes the temporary way, which is told only on or off and not which part.
void UIBattleMain::ShowPart(int part, bool on) {
    if (static_cast<BattlePart>(part) != BattlePart::HideDisplay)
        TemporirityDisplay(on);
    else
        on ? Show() : Hide();
}
void UIBattleMain::Show() {
    isHide_ = false;
    mainPanel->alpha = 1;
}
void UIBattleMain::Hide() {
    isHide_ = true;
    // Only the transparency changes. The object isn't switched off here, so parts such as the
    // friend list can go on with their work.
    mainPanel->alpha = 0;
}
void UIBattleMain::SetIsVisitor(bool isVisitor) {
    isVisitor_ = isVisitor;
    VisitorMenu->SetUp(isVisitor);
}

// ---- Others

void UIBattleMain::BattleInitialize(const Players& players) {
    // Whoever only watches must be marked after this call, since it makes him a fighter again.
    SetIsVisitor(false);
    battleInformation->Clear();
    anotherPlayerJoinNotify->SetUp();
    levelSyncNotiry->Setup();
    // This has to come before the loop below, because Clear also drops requests that still wait
    // and would take the new friends with them.
    FriendListMenu->Clear();
    BoostItem->Clear();
    ActionPallet->SetupActionPallet();
    objEliteManaLost->SetActive(Norwend::Models::EliteDungeonModel::Get().IsInnerEliteLostMana());
    for (const Player& player : players)
        if (player.inbattle)
            AddFriend(player);
    // The energy saving window counts battles only while it is open.
    const auto saving = WindowManager::GetWindow<UIEnelgySavingWindow>();
    if (saving && saving->IsOpen())
        saving->IncrementBattleCount();
}
// The list merely queues the newcomer; his row appears when the requests before him are done.
void UIBattleMain::AddFriend(const Player& player) {
    FriendListMenu->AddFriend(player.playerid, player.playername, player.explorerrank.rank);
    isReinforcement_ = true;
}
void UIBattleMain::ReceiveAnotherPlayerJoin(const Player& player, std::uint64_t characterCode) {
    const auto character = CharacterTableHelper::GetCharacterData(characterCode);
    // An unknown character or one without a person costs only the picture: the message and the row
    // still come.
    const auto person = character ? character->personData : nullptr;
    anotherPlayerJoinNotify->PushMessage(
        FormatText(TextOf("DIC_BATTLE_ANOTHER_PLAYER_JOIN_NOTIFICATION_FORMAT1"), player.playername),
        person ? person->icon : nullptr, player.playerid);
    // For somebody who has a row already, the message is shown again but the list drops the
    // request.
    AddFriend(player);
}
// A watcher is announced without a picture and gets no row.
void UIBattleMain::ReceiveAnotherPlayerVisit(const Player& player) {
    anotherPlayerJoinNotify->PushMessage(
        FormatText(TextOf("DIC_BATTLE_ANOTHER_PLAYER_VISIT_NOTIFICATION_FORMAT1"), player.playername));
}
void UIBattleMain::ReceiveAnotherPlayerLeave(const Player& player) {
    // Watchers got no row when they came, and the player himself isn't treated as a friend, so
    // neither is taken out.
    if (player.inbattle && player.playerid != BattleManager::SelfPlayerID())
        FriendListMenu->RemoveFriend(player.playerid);
}
void UIBattleMain::DontEscapeReceiveAnotherPlayerJoin() {
    anotherPlayerJoinNotify->PushMessage(TextOf("DIC_RESULT_ESCAPE_ERROR_INSERT"));
}
void UIBattleMain::OnEnigmaCharacterNotAvailable() {
    UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::ENIGMA_BATTLE_UNAVAILABLE);
}

// ---- What goes on

void UIBattleMain::ShowWave(std::uint32_t now, std::uint32_t max) {
    battleInformation->Setup(now, max);
}
void UIBattleMain::ShowInformation(const std::string& text) {
    battleInformation->Setup(text);
}
void UIBattleMain::ShowBoss(Ref<BattleObjectData> boss) {
    // Without a boss the bar is put to rest, as SetTarget needs an object to refer to.
    boss ? BossHpBar->SetTarget(*boss) : BossHpBar->Dormancy();
}
void UIBattleMain::ShowBoostItem(std::uint32_t result, std::uint32_t value) {
    BoostItem->OnUpdateBoostItem(result, value);
}
void UIBattleMain::DisableActionPallet(BattleUiDisableType type, std::uint32_t battleCode) {
    ActionPallet->DisableActionPallet(type, battleCode);
}
// The lose window calls this for a retry, after it has set the battle's own limit to 0, so that
// the old countdown doesn't run on into the new try.
void UIBattleMain::StopLimitTime() {
    LimitTime->DeactivateTimer();
}
void UIBattleMain::ShowStartEffects() {
    // The buttons are checked in any case; only the two displays of passive skills depend on the
    // player knowing skills.
    ActionPallet->CheckButtonEffect();
    if (!UIActionPallet::KnowsSkills())
        return;  // there is enough to learn
    passiveSkillEffect->Setup();
    teamPassiveSkillEffect->Setup();
}
