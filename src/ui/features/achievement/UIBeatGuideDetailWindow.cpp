#include "UIBeatGuideDetailWindow.h"

#include "core/constants/EffectID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/AchievementTable.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/IconData.h"
#include "masterdata/MobData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/TitleTableData.h"
#include "masterdata/lookups/Quests.h"
#include "models/Answer.h"
#include "models/achievement/HonorTitleModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/stack_item_struct.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIHonorCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UIBeatGuideDetailWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Status = AchievementModel::AchievementItemStatus;

// ---- An entry

BeatGuideEntry::BeatGuideEntry(const AchievementModel::AchievementEntity& entity)
    : achievement(Tables().AchievementTable.Find(entity.Code)) {
    if (!achievement)
        return;
    monster = Tables().MobTable.Find(static_cast<std::uint32_t>(achievement->index_1));
    if (const auto rewards = QuestRewardTableHelper::GetRewards(achievement->reward_code); !rewards.empty())
        title = DatabaseAsset::GetInstance().GetTitleHonorData(rewards[0].itemCode);
}
std::string BeatGuideEntry::Text() const {
    return FormatText(TextOf("DIC_BEAT_GUIDE_ACHIEVEMENT_TITLE_FORMAT"), OrEmpty(monster).name.Str());
}
void BeatGuideEntry::ShowMonster(UIItemDataIcon& icon) const {
    UIUtility::SetActive(icon, monster != nullptr);
    if (monster)
        icon.SetupOnlyIcon(OrEmpty(monster->Icon()));
}

// ---- The window

void UIBeatGuideDetailWindow::Setup(const Entity& entity) {
    beatGuideData_ = entity;
    const BeatGuideEntry entry(*entity);
    titleData_ = entry.title;
    achievementTitleLabel->text = entry.Text();
    achievementDescriptionLabel->text = OrEmpty(entry.achievement).description.Str();
    UIUtility::SetActive(titleIcon, titleData_ != nullptr);
    titleIcon->Setup(titleData_ ? titleData_->code : 0);
    titleDescriptionLabel->text = OrEmpty(titleData_).description.Str();
    entry.ShowMonster(*charaIcon);
    UpdateSetHonorButtonState();
}
void UIBeatGuideDetailWindow::UpdateSetHonorButtonState() {
    WhyGrey::EnableButton(setTitleButton, titleData_ && beatGuideData_ && beatGuideData_->Status == Status::Receipt,
                          "DIC_WHY_TITLE_LATER");
}

void UIBeatGuideDetailWindow::Opened() {
    WindowBase::Opened();
    if (beatGuideData_ && beatGuideData_->Status == Status::UnReceipt)
        Start(Claim(false));
}
// The achievements, from which he has come, tell him of a refusal. The button asks once more then.
Routine UIBeatGuideDetailWindow::Claim(bool isToBeWorn) {
    WhyGrey::EnableButton(setTitleButton, false, nullptr);
    const std::uint32_t code = beatGuideData_->Code;
    const auto answer = SendFor(
        &DispatcherClient::A2C_response_achievement_reward,
        [=](SenderClient&) { AchievementModel::Get().RequestReward(code); }, code);
    co_await answer;
    WhyGrey::EnableButton(setTitleButton, titleData_ != nullptr, nullptr);
    if (answer && isToBeWorn)
        OnClickSetHonor();
    else if (answer)
        PlayEffectOver(Norwend::EffectID::AchievementReceive, titleIcon);
}

void UIBeatGuideDetailWindow::OnClickSetHonor() {
    if (!titleData_)
        return;
    if (beatGuideData_->Status == Status::UnReceipt) {
        Start(Claim(true));
        return;
    }
    HonorTitleModel::Get().RequestEquip(titleData_->code);
    Close();
}
