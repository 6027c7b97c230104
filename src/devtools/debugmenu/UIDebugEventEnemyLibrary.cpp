#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Events.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "protocol/SenderClient.h"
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
    void OnInformation(const std::vector<EventEnemyLibraryModel::EventDetail>& events);

    Bound<InputField> eventCodeInput{"eventCodeInput"};
    Bound<SceneObject> eventEnemyLibraryButtonRoot{"eventEnemyLibraryButtonRoot"};
    Bound<Label> progressCountLabel{"progressCountLabel"}, libraryLabel{"libraryLabel"};
    using Me = UIDebugEventEnemyLibrary;
    Handler onSearch_{"OnClickSerch", this, &Me::OnClickSerch}, onLibrary_{"OnClickLibrary", this, &Me::OnClickLibrary},
        onProgress_{"OnClickProgress", this, &Me::OnClickProgress};
    std::uint32_t eventCode_ = 0;
    std::optional<Wanted> wanted_;  // until the answer has come
};
COMPONENT(UIDebugEventEnemyLibrary);

void UIDebugEventEnemyLibrary::OnShown() {
    eventEnemyLibraryButtonRoot->SetActive(false);
    wanted_.reset();
    Follow(EventEnemyLibraryModel::Get().OnReceiveEventEnemyLibraryInformation, &Me::OnInformation);
}
void UIDebugEventEnemyLibrary::Ask(Wanted wanted) {
    if (wanted == Wanted::Count)
        eventCode_ = StringParseHelper::Read_uint(eventCodeInput->Value());
    eventEnemyLibraryButtonRoot->SetActive(eventCode_ != 0);
    if (!eventCode_)
        return;
    wanted_ = wanted;
    libraryLabel->text = OrEmpty(EventEnemyLibraryTableHelper::GetLibraryData(eventCode_)).description.Str();
    EventEnemyLibraryModel::Get().RequestEventEnemyLibraryInformation(eventCode_);
}

void UIDebugEventEnemyLibrary::OnInformation(const std::vector<EventEnemyLibraryModel::EventDetail>& events) {
    const auto wanted = std::exchange(wanted_, std::nullopt);
    const bool isTold =
        std::any_of(events.begin(), events.end(), [this](const auto& event) { return event.eventcode == eventCode_; });
    if (wanted == Wanted::Count) {
        std::size_t total = 0;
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
