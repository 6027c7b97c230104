#include "UINorwendBattleRealTimeHelpMsgController.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattleRealTimeHelpMsgController);
COMPONENT(UINorwendBattleFieldMenuTutorialCtrl);

void UINorwendBattleRealTimeHelpMsgController::Init() {
    const auto battle = NorwendBattleManager::GetInstance();  // the first one has a lesson of its own
    SetEnabled(Norwend::Zoz::Config::GetGameConfig().NorwendBattleUseRealTimeHelpMsg.value() &&
               !(battle && (battle->IsVisitor || battle->IsTutorial())));
    next_ = 0;
    checkLeftTime_ = 1;
    timeLeft_ = 0;
    Place();
}

void UINorwendBattleRealTimeHelpMsgController::OpenMsgUI(SceneObject& control, const std::string& text, float maxTime) {
    target_ = control;
    buttonsAbove_ = next_ < helpRooms->size() ? static_cast<float>(helpRooms.Get()[next_]) : 0;
    msgLabel->text = text;
    timeLeft_ = maxTime;
    Place();
}

void UINorwendBattleRealTimeHelpMsgController::OnFrame() {
    constexpr float checkIntervalTime = 10;
    if (timeLeft_ > 0) {
        timeLeft_ -= Time::Delta();
        Place();
    }
    if (next_ >= std::min(helpTargets.size(), helpKeys->size()))
        return;
    checkLeftTime_ -= Time::Delta();
    if (checkLeftTime_ >= 0)
        return;
    checkLeftTime_ += checkIntervalTime;
    if (timeLeft_ > 0)
        return;
    if (auto* control = helpTargets.Get(next_); control && control->IsActiveInHierarchy())
        OpenMsgUI(*control, Norwend::Zoz::TextOf("DIC_KVB_GAME_REAL_TIME_HELP_MSG_" + helpKeys.Get()[next_]), maxTime);
    ++next_;
}

void UINorwendBattleRealTimeHelpMsgController::Place() {
    const auto* control = target_ && timeLeft_ > 0 ? target_->Find<Widget>() : nullptr;
    UIUtility::SetActive(msg, control);
    UIUtility::SetActive(msgMark, control);
    if (control) {
        const int size = std::max(control->Width(), control->Height());
        msgMark->SetSize(size, size);
        msgMark->GetObject().SetPosition(target_->Position());
        PlaceText(static_cast<float>(size) / 2);
    }
}
// Above what it means, or below where that is at the top; all of it on the screen.
void UINorwendBattleRealTimeHelpMsgController::PlaceText(float radius) {
    constexpr float kMargin = 20;
    auto& object = msg->GetObject();
    const auto* root = InterfaceRoot::Above(object);
    if (!root)
        return;
    const Vector2 half = root->Size() / 2;
    const float away = radius + buttonsAbove_ + static_cast<float>(msg->Height()) / 2 + kMargin,
                side = half.x - static_cast<float>(msg->Width()) / 2 - kMargin;
    const Vector3 control = object.GetParent()->ToLocal(target_->Position());
    object.SetLocalPosition(
        {Maths::Clamp(control.x, -side, side), control.y + (control.y + 2 * away < half.y ? away : -away), 0});
}

void UINorwendBattleFieldMenuTutorialCtrl::OnFrame() {
    for (std::size_t i = 0; i < std::min(origins.size(), copies.size()); ++i)
        if (const auto* origin = origins.Get(i)) {
            copies[i].GetObject().SetPosition(origin->GetObject().Position());
            copies[i].SetSize(origin->Width(), origin->Height());
        }
}
