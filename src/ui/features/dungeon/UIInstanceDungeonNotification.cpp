/*
 * Turns what happens in a dungeon, in the war and in an Enigma into entries of the notification
 * window. OnShown ties each signal of the network receiver and of the models to a handler. A
 * handler builds its text from the dictionary and passes it to Window::Add, mostly through a small
 * helper that sets the kind of entry and what goes with it. The handlers keep nothing between two
 * events; the name of the boss is read from the model's current dungeon when an event comes in.
 */
#include "UIInstanceDungeonNotification.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/EnigmaOrderData.h"
#include "masterdata/IconData.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Skills.h"
#include "models/UITextAnalysis.h"
#include "models/war/WarModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enigma_battle_notify_struct.h"
#include "protocol/enigma_order_struct.h"
#include "protocol/instancedungeon_event_account_struct.h"

COMPONENT(UIInstanceDungeonNotification);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Window = UIInstanceDungeonNotificationWindow;
using Contents = Window::ContentsType;

namespace {

void AddWarInfo(const std::string& message) {
    Window::Add({Contents::War, message});
}
void AddDungeonInfo(const std::string& message) {
    Window::Add({Contents::InstanceDungeon, message});
}
// Takes whatever has an icon and a name, so the Player of a server message and the Account of the
// model both fit. The score is 0, as a dungeon entry has none.
template <class T>
void AddMember(const std::string& message, const T& player, bool isVictory = false) {
    Window::Add({Contents::InstanceDungeon, message, Window::ToIcon(player.icon), 0, isVictory, player.name});
}
// The victory flag stays false even for a won battle; of the helpers, AddMember alone can set it.
void AddEnigmaInfo(const std::string& message, const std::string& player, const Window::PlayerIcon& icon,
                   std::uint32_t score) {
    Window::Add({Contents::Enigma, message, Window::ToIcon(icon), score, false, player});
}
// Gives an empty row when there is no current dungeon, so the handlers can read its fields without
// a check.
const NorwendData::InstanceDungeonData& Dungeon() {
    return OrEmpty(InstanceDungeonModel::Get().CurrentInstanceDungeonData);
}

}  // namespace

void UIInstanceDungeonNotification::OnShown() {
    // Without a receiver nothing is followed, not even the signals of the models further down. The
    // check must come first, because the receiver is taken by reference right after it.
    if (!NetworkManager::ExistReceiver())
        return;
    using Me = UIInstanceDungeonNotification;
    auto& receiver = NetworkManager::GetInstance()->GetReceiver();
    // This signal announces windows of several types, so the handler has to pick out the one for a
    // dungeon.
    Follow(receiver.A2C_show_information_window, &Me::OnDugeonStart);
    Follow(receiver.A2C_instancedungeon_encount_boss, &Me::OnEncountBoss);
    Follow(receiver.A2C_instancedungeon_subjugation_boss, &Me::OnSubjugationBoss);
    Follow(receiver.A2C_instancedungeon_limittime, &Me::OnLimitTime);
    Follow(receiver.A2C_instancedungeon_event, &Me::OnDungeonEvent);
    Follow(receiver.A2C_instancedungeon_leave_member, &Me::OnLeaveMember);
    // Joining, dying and coming back are reported by the model with an Account, while leaving
    // comes straight from the server with a Player.
    auto& dungeon = InstanceDungeonModel::Get();
    Follow(dungeon.OnPlayerJoin, &Me::OnPlayerJoin);
    Follow(dungeon.OnPlayerDead, &Me::OnPlayerDead);
    Follow(dungeon.OnPlayerRespawn, &Me::OnPlayerRespawn);

    Follow(WarModel::Get().OnFirstTimeNotificationInArea, &Me::OnFirstTimeNotificationInArea);
    Follow(receiver.A2C_notify_war_battle_challenge, &Me::OnWarBattleChallenge);
    Follow(receiver.A2C_notify_war_battle_win, &Me::OnWarBattleWin);
    Follow(receiver.A2C_notify_war_battle_lose, &Me::OnWarBattleLose);
    Follow(receiver.A2C_notify_war_battle_defeat, &Me::OnWarBattleDefeat);
    Follow(receiver.A2C_notify_war_interval_report, &Me::OnWarIntervalReport);

    Follow(receiver.A2C_notify_enigma_battle_challenge, &Me::OnEnigmaBattleChallenge);
    Follow(receiver.A2C_notify_enigma_battle_win, &Me::OnEnigmaBattleWin);
    Follow(receiver.A2C_notify_enigma_battle_lose, &Me::OnEnigmaBattleLose);
    Follow(receiver.A2C_notify_enigma_get_treasure, &Me::OnEnigmaGetTreasure);
    Follow(receiver.A2C_notify_enigma_order_progress, &Me::OnEnigmaOrderProgress);
    Follow(EnigmaModel::Get().OnUpdateAchievedEnigmaOrder, &Me::OnUpdateAchievedEnigmaOrder);
}

// ---- A dungeon

void UIInstanceDungeonNotification::OnDugeonStart(std::uint32_t windowType) {
    constexpr std::uint32_t kDungeon = 2;
    const auto& dungeon = Dungeon();
    // Goes to Window::Add directly, as no helper takes the boss's icon. A boss without one gets an
    // empty icon. Other window types add nothing.
    if (windowType == kDungeon)
        Window::Add({Contents::InstanceDungeon,
                     FormatText(TextOf("DIC_INSTANCE_DUNGEON_START_MESSAGE"), dungeon.bossName),
                     OrEmpty(dungeon.bossIconData)});
}
void UIInstanceDungeonNotification::OnEncountBoss(const Players& players) {
    // The first player alone is named and lends the entry his icon; an empty list has nobody to
    // name and adds nothing.
    if (!players.empty())
        AddMember(FormatText(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_ENCOUNT_BOSS"), players[0].name, Dungeon().bossName),
                  players[0]);
}
void UIInstanceDungeonNotification::OnSubjugationBoss(const Players& players) {
    if (players.empty())
        return;
    // The one entry that is marked as a victory. Two plain ones follow it, without a player or an
    // icon, so a defeated boss gives three entries in all.
    AddMember(FormatText(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_SUBJUGATION_BOSS"), players[0].name, Dungeon().bossName),
              players[0], true);
    AddDungeonInfo(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_AFTER1"));
    AddDungeonInfo(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_AFTER2"));
}
void UIInstanceDungeonNotification::OnLimitTime(std::uint64_t minutes) {
    AddDungeonInfo(FormatText(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_TIMELIMIT"), minutes));
}
void UIInstanceDungeonNotification::OnDungeonEvent(std::uint32_t eventType) {
    constexpr std::uint32_t kTimeOut = 1;
    // Other event types add nothing.
    if (eventType == kTimeOut)
        AddDungeonInfo(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_TIMEOUT"));
}
void UIInstanceDungeonNotification::OnLeaveMember(const Player& player) {
    // Name and icon come with the message itself, so the member needn't be in the model's list any
    // more.
    AddMember(FormatText(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_LEAVE"), player.name), player);
}
void UIInstanceDungeonNotification::OnPlayerJoin(const Account& account) {
    AddMember(FormatText(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_JOIN"), account.name), account);
}
void UIInstanceDungeonNotification::OnPlayerDead(const Account& account) {
    AddMember(FormatText(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_DEAD"), account.name), account);
}
void UIInstanceDungeonNotification::OnPlayerRespawn(const Account& account) {
    AddMember(FormatText(TextOf("DIC_INSTANCE_DUNGEON_NOTIFY_RESPAWN"), account.name), account);
}

// ---- The war

void UIInstanceDungeonNotification::OnFirstTimeNotificationInArea() {
    AddWarInfo(TextOf("DIC_WAR_NOTIFICATION_FIRSTTIME_IN_AREA"));
}
void UIInstanceDungeonNotification::OnWarBattleChallenge(const std::string& from, const std::string& to) {
    AddWarInfo(FormatText(TextOf("DIC_WAR_NOTIFICATION_BATTLE_CHALLENGE_FORMAT"), from, to));
}
void UIInstanceDungeonNotification::OnWarBattleWin(const std::string& from, const std::string& to,
                                                   std::uint32_t party) {
    // The party number goes into the text as its third value, after the two names.
    AddWarInfo(FormatText(TextOf("DIC_WAR_NOTIFICATION_BATTLE_WIN_FORMAT"), from, to, party));
}
void UIInstanceDungeonNotification::OnWarBattleLose(const std::string& from, const std::string& to,
                                                    std::uint32_t party) {
    AddWarInfo(FormatText(TextOf("DIC_WAR_NOTIFICATION_BATTLE_LOSE_FORMAT"), from, to, party));
}
void UIInstanceDungeonNotification::OnWarBattleDefeat(const std::string& from, const std::string& to,
                                                      std::uint32_t extra) {
    // The number picks the text and isn't shown itself: 2 looks up
    // "DIC_WAR_NOTIFICATION_BATTLE_DEFEAT_FORMAT_2". Each number that the server sends therefore
    // needs its own entry in the dictionary.
    AddWarInfo(FormatText(TextOf("DIC_WAR_NOTIFICATION_BATTLE_DEFEAT_FORMAT_" + std::to_string(extra)), from, to));
}
void UIInstanceDungeonNotification::OnWarIntervalReport() {
    AddWarInfo(TextOf("DIC_WAR_NOTIFICATION_INTERVAL_REPORT"));
}

// ---- An Enigma

void UIInstanceDungeonNotification::OnEnigmaBattleChallenge(const EnigmaBattle& battle) {
    // The opponent's name goes through UITextAnalysis first, as in the other battle messages of an
    // Enigma, while the player's name is used as it came.
    AddEnigmaInfo(FormatText(TextOf("DIC_ENIGMA_NOTIFICATION_BATTLE_CHALLENGE"), battle.from,
                             UITextAnalysis::Analysis(battle.to)),
                  battle.from, battle.icon, battle.score);
}
// A win may begin or end a passive skill of everybody.
void UIInstanceDungeonNotification::OnEnigmaBattleWin(const EnigmaBattle& battle) {
    const std::string to = UITextAnalysis::Analysis(battle.to);
    // Only the first code of a list counts, and an empty list gives 0, which stands for no skill
    // here.
    const auto first = [](const std::vector<std::uint32_t>& codes) { return codes.empty() ? 0 : codes[0]; };
    const std::uint32_t begun = first(battle.passive_code), ended = first(battle.remove_passive_code);
    // A skill that begins goes before one that ends. With 12 begun and 7 ended the text tells of
    // 12; with nothing begun and 7 ended it tells of the end of 7.
    const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(begun ? begun : ended);
    // The test for a missing skill must come first, since both other texts read its name. It
    // covers a win that changes no skill as well as a code without a row, and both give the plain
    // message.
    AddEnigmaInfo(!skill  ? FormatText(TextOf("DIC_ENIGMA_NOTIFICATION_BATTLE_WIN"), battle.from, to)
                  : begun ? FormatText(TextOf("DIC_ENIGMA_NOTIFICATION_BATTLE_WIN_AND_PASSIVE_ACTIVATE"), battle.from,
                                       to, skill->name)
                          : FormatText(TextOf("DIC_ENIGMA_NOTIFICATION_BATTLE_WIN_AND_PASSIVE_REMOVE"), battle.from, to,
                                       skill->name),
                  battle.from, battle.icon, battle.score);
}
void UIInstanceDungeonNotification::OnEnigmaBattleLose(const EnigmaBattle& battle) {
    // A lost battle is entered with a score of 0, whatever battle.score holds.
    AddEnigmaInfo(
        FormatText(TextOf("DIC_ENIGMA_NOTIFICATION_BATTLE_LOSE"), battle.from, UITextAnalysis::Analysis(battle.to)),
        battle.from, battle.icon, 0);
}
void UIInstanceDungeonNotification::OnEnigmaGetTreasure(const std::string& name, std::uint32_t type, const Icon& icon,
                                                        std::uint32_t score) {
    // The type is turned into a name by its key: type 3 looks up "DIC_ENIGMA_TREASURE_3". That
    // name then goes into the message as its second value.
    AddEnigmaInfo(FormatText(TextOf("DIC_ENIGMA_NOTIFICATION_GET_ITEM"), name,
                             TextOf("DIC_ENIGMA_TREASURE_" + std::to_string(type))),
                  name, icon, score);
}
void UIInstanceDungeonNotification::OnEnigmaOrderProgress(const std::string& player, const std::string& target,
                                                          std::uint32_t code, bool isForward, const Icon& icon) {
    const auto order = EnigmaOrderTableHelper::GetEnigmaOrderData(code);
    // The message is about the order's title, so a code without a row adds nothing. Progress and
    // reset differ in the text alone, and both have a score of 0.
    if (order)
        AddEnigmaInfo(FormatText(TextOf(isForward ? "DIC_ENIGMA_NOTIFICATION_ORDER_FORWARD"
                                                  : "DIC_ENIGMA_NOTIFICATION_ORDER_RESET"),
                                 player, target, UITextAnalysis::Analysis(order->title.Str())),
                      player, icon, 0);
}
void UIInstanceDungeonNotification::OnUpdateAchievedEnigmaOrder(const Order& order) {
    // Unlike progress, an achieved order is announced even without a row, with a blank title, so
    // its score is still shown. The entry has neither a player's name nor an icon, as the signal
    // brings none.
    const auto row = EnigmaOrderTableHelper::GetEnigmaOrderData(order.order_code);
    AddEnigmaInfo(FormatText(TextOf("DIC_ENIGMA_NOTIFICATION_GET_SCORE_ON_ORDER_ACHIEVED"),
                             UITextAnalysis::Analysis(OrEmpty(row).title.Str())),
                  {}, {}, order.score_on_achieve);
}
