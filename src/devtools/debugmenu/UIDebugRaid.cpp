/*
 * Shows how the area's raid stands and offers ways to change the weather, join or ask for a raid,
 * try out an enigma's action and delete all raids. OnFrame reads the labels' values anew from
 * RaidManager, while the buttons go through the managers or the network. Deleting takes two steps:
 * OnDeleteallRaid asks for the feeds, and OnFeed, followed since OnShown, answers them with
 * commands. The enigma is made by OnTestCreateEniguma and kept in enigma_, where Act and
 * OnDeleteObj find it.
 */
#include "UIDebugPageBase.h"
#include "characters/actions/ActionController.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/managers/RaidManager.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/Rows.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/WeatherData.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/raid_feed_information_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Zoz;

// The raid of the area as it stands, and ways to call it forth.
class UIDebugRaid : public UIDebugPageBase {
private:
    using Feeds = std::vector<Norwend::Network::mission_protocol::raid_feed_information_struct>;
    void OnShown() override;
    void OnOpen() override;
    void OnFrame() override;
    void OnClickWeather();
    void OnRaidBattleClick();
    void OnRaidNextPhase();
    void OnDeleteallRaid();
    void OnTestCreateEniguma();
    void OnDeleteObj();
    void OnFeed(const Feeds& feeds);

    Bound<InputField> weatherCodeInput{"weatherCodeInput"}, weatherTypeInput{"weatherTypeInput"},
        enigmaActionCodeInput{"enigmaActionCodeInput"};
    Bound<Label> raidEventIdLabel{"raidEventIdLabel"}, raidNowPhaseLabel{"raidNowPhaseLabel"},
        raidNextPhaseCountLabel{"raidNextPhaseCountLabel"};
    using Me = UIDebugRaid;
    Handler onWeather_{"OnClick", this, &Me::OnClickWeather},
        onBattle_{"OnRaidBattleClick", this, &Me::OnRaidBattleClick},
        onNext_{"OnRaidNextPhase", this, &Me::OnRaidNextPhase}, onFeed_{"OnDeleteallRaid", this, &Me::OnDeleteallRaid},
        onCreate_{"OnTestCreateEniguma", this, &Me::OnTestCreateEniguma},
        onDelete_{"OnDeleteObj", this, &Me::OnDeleteObj};
    Routine Act(std::uint32_t action);
    Ref<NorwendObjectData> enigma_;  // to try its actions
    RoutineHandle acting_;
    bool isAsking_ = false;  // by its own button: others hear of feeds, too
};
COMPONENT(UIDebugRaid);

void UIDebugRaid::OnShown() {
    // A question left open from before is forgotten, so that a feed coming now for another reason
    // deletes nothing.
    isAsking_ = false;
    if (NetworkManager::ExistReceiver())
        Follow(NetworkManager::GetInstance()->GetReceiver().A2C_notify_raid_feed_information, &Me::OnFeed);
}
void UIDebugRaid::OnOpen() {
    const auto weather = WeatherManager::GetInstance();
    // Without any weather the two fields keep what they hold.
    if (weather && weather->nowWeatherData) {
        weatherCodeInput->SetValue(std::to_string(weather->nowWeatherData->code));
        weatherTypeInput->SetValue(std::to_string(weather->nowWeatherData->typeId));
    }
    enigmaActionCodeInput->SetValue("120");
}

void UIDebugRaid::OnFrame() {
    constexpr const char* kPhases[] = {"none", "appearance", "battle", "retreat", "destroy", "finish", "deleted"};
    const auto raids = RaidManager::GetInstance();
    const std::uint32_t phase = raids ? raids->RaidInfo.phase : 0;
    // Keeps the index within kPhases: its last is 6, so a phase of 7 or more is shown as "none",
    // without a countdown.
    const bool isOn = phase && phase < std::size(kPhases);
    // The limit is read only when isOn, which also implies that raids isn't null.
    const auto left = isOn ? raids->LimitNextPhaseTime.ToUnix() - Norwend::GameTime::DateTimeNow().ToUnix() : 0;
    // Once the limit has passed the difference is negative, and the label stays at zero.
    const int seconds = std::max(static_cast<int>(left), 0);
    raidNowPhaseLabel->text = kPhases[isOn ? phase : 0];
    raidEventIdLabel->text = std::to_string(raids ? raids->RaidInfo.raid_base.raidid : 0);
    // 125 seconds give 2 and 5, shown as 02:05.
    raidNextPhaseCountLabel->text = FormatText("{0:00}:{1:00}", seconds / 60, seconds % 60);
}

void UIDebugRaid::OnClickWeather() {
    const auto code = ParseNumber<int>(weatherCodeInput->Value()), type = ParseNumber<int>(weatherTypeInput->Value());
    // Both must be numbers; otherwise nothing happens and the menu stays open.
    if (!code || !type)
        return;
    if (Tables().WeatherTable.Find(*code).empty())
        return CommonDialogManager::Open_Ok("There is no such weather.");
    if (const auto weather = WeatherManager::GetInstance())
        weather->ReloadWeatherDataDirectly(*code, *type);
    CloseWindow();
}
void UIDebugRaid::OnRaidBattleClick() {
    const auto raids = RaidManager::GetInstance();
    // A raidid of 0 means that no raid is here. The button then does the same as the one for the
    // next phase.
    if (raids && raids->RaidInfo.raid_base.raidid)
        raids->SendRequestJoinRaidBattle();
    else
        OnRaidNextPhase();
}
void UIDebugRaid::OnRaidNextPhase() {
    const auto raids = RaidManager::GetInstance();
    // The question is sent only while there is no raid. With one here, or without a manager, the
    // dialog is all that happens.
    if (!raids || raids->RaidInfo.raid_base.raidid)
        return CommonDialogManager::Open_Ok("The server alone goes on with a raid that is here.");
    raids->SendRequestRaidInformation();
    CommonDialogManager::Open_Ok("No raid is here. The server was asked whether one comes.");
}

// ---- An enigma at the world's origin

void UIDebugRaid::OnTestCreateEniguma() {
    constexpr std::uint32_t kEnigma = 199'990'000;
    const auto action = ParseNumber<std::uint32_t>(enigmaActionCodeInput->Value());
    if (!action)
        return;
    // The one before goes first; once enigma_ is overwritten, nothing here could destroy it any
    // more.
    OnDeleteObj();
    enigma_ = RaidManager::MakeEnigma(kEnigma, {});
    if (enigma_)
        acting_ = Start(Act(*action));
    else
        CommonDialogManager::Open_Ok("No enigma can come here.");
}
// It knows what to do as soon as it has its body, which begins with standing about.
Routine UIDebugRaid::Act(std::uint32_t action) {
    const auto hasBody = [this] {
        // An enigma that has gone, or that has no model control, will get no body, so the wait
        // ends for these as well.
        return !enigma_ || !enigma_->RangeSwithModelCtrl || enigma_->RangeSwithModelCtrl->ActiveRootObject();
    };
    co_await Until(hasBody, kPatience);
    // One frame more lets the standing about begin, so that the chosen action comes after it.
    co_await NextFrame();
    // Everything is tested again, because the enigma may have been deleted during the wait.
    if (enigma_ && enigma_->ActionCtrl && !enigma_->ActionCtrl->StartAction(action))
        CommonDialogManager::Open_Ok("It doesn't know how to do that.");
}
void UIDebugRaid::OnDeleteObj() {
    if (enigma_)
        enigma_->GetObject().Destroy();
    // If no new one follows, an Act that is still waiting sees this and ends without starting an
    // action.
    enigma_ = nullptr;
}

// ---- The end of all raids, wherever they are

void UIDebugRaid::OnDeleteallRaid() {
    NetworkManager::SenderCL([this](auto& sender) {
        // Raised before the request goes out, so that the answer finds it set.
        isAsking_ = true;
        sender.C2A_request_raid_feed_information(0);
    });
}
void UIDebugRaid::OnFeed(const Feeds& feeds) {
    // Reads and lowers the flag in one go: one click answers one feed, and feeds that others asked
    // for pass by.
    if (!std::exchange(isAsking_, false))
        return;
    if (feeds.empty())
        return CommonDialogManager::Open_Ok("レイドはいません！");
    std::vector<std::string> commands;
    // One command for each raid, such as "raid delete 42".
    for (const auto& raid : feeds)
        commands.push_back(FormatText("raid delete {0}", raid.raidid));
    SendCommands(commands, "レイドを削除するコマンドを送りました！");
}
