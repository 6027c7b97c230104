/*
 * Looks up an event by its code, lists its enemies and asks the model how far the player is. Each
 * button goes through Ask, which notes what is wanted and sends the request; OnInformation then
 * writes the count or opens a window. Resetting and counting up send commands and ask for the
 * count again, so the label follows the change. The code that the last search stored is what the
 * other buttons work with.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EventEnemyLibraryData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Events.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "ui/features/library/UIEventEnemyLibraryEnemyListWindow.h"
#include "ui/features/library/UIEventEnemyLibraryMissionListWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// What an event wants to see defeated, and how far the player is.
class UIDebugEventEnemyLibrary : public UIDebugPageBase {
private:
    enum class Wanted { Count, Library, Progress };
    void OnShown() override;
    void Ask(Wanted wanted);
    void OnClickSerch() { Ask(Wanted::Count); }
    void OnClickLibrary() { Ask(Wanted::Library); }
    void OnClickProgress() { Ask(Wanted::Progress); }
    void OnClickReset();
    void OnClickCountup();
    void OnInformation(const std::vector<EventEnemyLibraryModel::EventDetail>& events);

    Bound<InputField> eventCodeInput{"eventCodeInput"};
    Bound<SceneObject> eventEnemyLibraryButtonRoot{"eventEnemyLibraryButtonRoot"};
    Bound<Label> progressCountLabel{"progressCountLabel"}, libraryLabel{"libraryLabel"};
    Bound<UIDebugList> enemyList{"enemyList"};
    Bound<InputField> countInput{"countInput"};
    using Me = UIDebugEventEnemyLibrary;
    Handler onSearch_{"OnClickSerch", this, &Me::OnClickSerch}, onLibrary_{"OnClickLibrary", this, &Me::OnClickLibrary},
        onProgress_{"OnClickProgress", this, &Me::OnClickProgress}, onReset_{"OnClickReset", this, &Me::OnClickReset},
        onCountUp_{"OnClickCountup", this, &Me::OnClickCountup};
    // The event of the last search, whose enemies are listed; 0 for none. Changing the input field
    // alone doesn't change it.
    std::uint32_t eventCode_ = 0;
    std::optional<Wanted> wanted_;  // until the answer has come
};
COMPONENT(UIDebugEventEnemyLibrary);

static std::string NameOf(const NorwendData::EventEnemyLibraryData::EventEnemyLibraryEnemyData& enemy) {
    const auto character = CharacterTableHelper::GetBaseCharacterData(enemy.baseCharacterCode);
    // An enemy with rarity 0 is written without a star, and the format then makes no use of the
    // second value.
    return FormatText(enemy.rarity ? "{0} ★{1}" : "{0}", OrEmpty(character).name.Str(), enemy.rarity);
}

void UIDebugEventEnemyLibrary::OnShown() {
    eventEnemyLibraryButtonRoot->SetActive(false);
    // An answer to a request from an earlier showing then opens no window.
    wanted_.reset();
    Follow(EventEnemyLibraryModel::Get().OnReceiveEventEnemyLibraryInformation, &Me::OnInformation);
}
void UIDebugEventEnemyLibrary::Ask(Wanted wanted) {
    const std::uint32_t code = StringParseHelper::Read_uint(eventCodeInput->Value());
    // The exchange stores the new code and gives back the old one, so with 5 stored and 7 typed
    // the list is built anew. With the same code it is left alone, which keeps the chosen enemy
    // when a reset or count-up asks again.
    if (wanted == Wanted::Count && std::exchange(eventCode_, code) != code) {
        std::vector<UIDebugList::Row> rows;
        for (const auto& enemy : EventEnemyLibraryTableHelper::GetEnemyList(eventCode_))
            rows.push_back({NameOf(enemy), rows.size()});
        enemyList->Show(rows);
    }
    eventEnemyLibraryButtonRoot->SetActive(eventCode_ != 0);
    if (!eventCode_)
        return;
    // Set before the request goes out, so that the answer finds it however soon it comes.
    wanted_ = wanted;
    libraryLabel->text = OrEmpty(EventEnemyLibraryTableHelper::GetLibraryData(eventCode_)).description.Str();
    EventEnemyLibraryModel::Get().RequestEventEnemyLibraryInformation(eventCode_);
}

void UIDebugEventEnemyLibrary::OnInformation(const std::vector<EventEnemyLibraryModel::EventDetail>& events) {
    // Taken out at once, so one question is answered once; information that comes without a
    // question changes nothing here.
    const auto wanted = std::exchange(wanted_, std::nullopt);
    const bool isTold =
        std::any_of(events.begin(), events.end(), [this](const auto& event) { return event.eventcode == eventCode_; });
    // The count is written even if the answer doesn't name the event, whereas the windows open
    // only if it does.
    if (wanted == Wanted::Count) {
        std::size_t total = 0;
        // The total is the number of missions over all the enemies: two enemies with 3 and 4
        // missions make 7.
        for (const auto& enemy : EventEnemyLibraryTableHelper::GetEnemyList(eventCode_))
            total += enemy.missionList.size();
        progressCountLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"),
                                              EventEnemyLibraryModel::Get().GetAchievedMissionCount(eventCode_), total);
    } else if (wanted && isTold) {
        if (wanted == Wanted::Library)
            UIEventEnemyLibraryEnemyListWindow::OpenFor(eventCode_, &UIEventEnemyLibraryMissionListWindow::OpenFor);
        else
            UIEventEnemyLibraryProgressWindow::OpenFor(eventCode_);
        CloseWindow();
    }
}

// ---- How many of them the player has defeated

void UIDebugEventEnemyLibrary::OnClickReset() {
    SendCommands({FormatText("library reset {0}", eventCode_)}, "Nobody is defeated.");
    Ask(Wanted::Count);
}
void UIDebugEventEnemyLibrary::OnClickCountup() {
    const auto enemies = EventEnemyLibraryTableHelper::GetEnemyList(eventCode_);
    const auto count = ParseNumber<std::uint32_t>(countInput->Value());
    // The list is fetched anew, so the index of the chosen row is checked against it before use.
    if (!count || !enemyList->chosen || enemyList->chosen->code >= enemies.size())
        return;
    const auto& enemy = enemies[enemyList->chosen->code];
    // For event 12, enemy 300, rarity 4 and a count of 5 the command is "library defeat 12 300 4
    // 5".
    SendCommands(
        {FormatText("library defeat {0} {1} {2} {3}", eventCode_, enemy.baseCharacterCode, enemy.rarity, *count)},
        FormatText("{0} more are defeated.", *count));
    Ask(Wanted::Count);
}
