/*
 * Lets the player pick a number of hours for a training, shows the level it leads to, and sends
 * the request. The plan holds the hours and works out the results; each change goes through it and
 * then through Show, which redraws all labels and buttons from it. Setup has to come first, since
 * Show reads the character.
 */
#include "UITrainingPreview.h"

#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "models/character/AutoTrainingModel.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UITrainingPreview);

void UITrainingPreview::Setup(std::uint32_t facilitySerial, Facility facility, const Shared<Character>& character) {
    facilitySerial_ = facilitySerial;
    character_ = character;
    plan_ = {facility, character};
    Show();
}
void UITrainingPreview::Show() {
    const std::string most = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), character_->MaxLevel());
    hourLabel->text = std::to_string(plan_.Hour());
    beforeLevelLabel->text = std::to_string(character_->Level);
    afterLevelLabel->text = std::to_string(plan_.LevelAfter());
    beforeMaxLevelLabel->text = afterMaxLevelLabel->text = most;
    expGauge->SetValue(plan_.GaugeAfter(), false);
    // The hours stay between 1 and the fewest that reach the highest level, as more would bring
    // nothing.
    UIUtility::EnableButton(lessButton, plan_.Hour() > 1);
    UIUtility::EnableButton(moreButton, plan_.Hour() < plan_.ReachMaxLevelMinimumHour());
}
void UITrainingPreview::AddTrainingHour() {
    plan_.SetHour(plan_.Hour() + 1);
    Show();
}
void UITrainingPreview::SubtractTrainingHour() {
    plan_.SetHour(plan_.Hour() - 1);
    Show();
}

// ---- Training

static bool HasHelpers() {
    const auto& guild = GuildModel::Get();
    // One friend is enough, but a guild needs two members, since the player is one of them.
    return !FriendModel::Get().FriendInfoDict.empty() || (guild.IsBelongingGuild() && guild.GetGuildMemberNum() >= 2);
}

// Does nothing while the plan has a reason against it, and onStarted isn't called then.
void UITrainingPreview::Send(const Callback<>& onStarted) {
    if (!plan_.WhyNot())
        Start(Train(onStarted));
}
// Takes the callback by value, because the routine goes on after Send has returned.
Routine UITrainingPreview::Train(Callback<> onStarted) {
    constexpr std::uint32_t kSecondsAnHour = 3600;
    // Kept for the texts below, as Setup may put in another character during the wait.
    const auto character = character_;
    const Answer answer = AutoTrainingModel::SendRequestUseTrainingFacility(
        facilitySerial_, character->Serial, static_cast<std::uint32_t>(plan_.Hour()) * kSecondsAnHour);
    co_await answer;
    if (!answer.Worked())
        co_return;
    if (const auto person = OrEmpty(character->Data).personData)
        RealTimeTalkManager::Request(RealTimeTalkManager::Training, person->series, false);
    if (HasHelpers())
        CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_SUPPORT_TRAINING_SEND"), character->Name), onStarted);
    else
        onStarted();
}
