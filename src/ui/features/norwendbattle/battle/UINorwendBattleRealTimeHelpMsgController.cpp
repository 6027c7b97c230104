#include "UINorwendBattleRealTimeHelpMsgController.h"

#include <algorithm>

#include "UINorwendBattleHUDController.h"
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
        PlaceText(*control);
    }
}
// As near to what it means as it can be without lying over anything that the player could press or read, wherever he
// has put that.
void UINorwendBattleRealTimeHelpMsgController::PlaceText(const Widget& control) {
    constexpr float kMargin = 16, kStep = 30;
    auto& object = msg->GetObject();
    const auto* root = InterfaceRoot::Above(object);
    if (!root)
        return;
    const auto half = [](const Widget& widget) {
        return Vector2{static_cast<float>(widget.Width()), static_cast<float>(widget.Height())} / 2;
    };
    struct Part {
        Vector2 middle, half;
    };
    const auto partOf = [&](const Widget& widget) {
        const auto toHere = [&](Vector2 corner) {
            return Vector2(object.GetParent()->ToLocal(widget.GetObject().ToWorld(Vector3(corner))));
        };
        const Vector2 middle = toHere({});
        return Part{middle, toHere(half(widget)) - middle};
    };
    std::vector<Part> taken{partOf(control)};
    for (const auto* part : GetObject().FindAllBelow<UINorwendBattleHUDParameter>())
        taken.push_back(partOf(part->TargetWidget()));
    const Vector2 size = half(*msg) + Vector2{kMargin, kMargin}, room = root->Size() / 2 - size;
    const auto isFree = [&](Vector2 place) {
        return std::ranges::none_of(taken, [&](const Part& part) {
            return std::abs(place.x - part.middle.x) < size.x + part.half.x &&
                   std::abs(place.y - part.middle.y) < size.y + part.half.y;
        });
    };
    const Vector2 middle = taken.front().middle;
    for (float away = 0; away < root->Size().y; away += kStep)
        for (const Vector2 way : {Vector2{0, away}, {-away, 0}, {0, -away}, {away, 0}, {-away, away}, {away, -away}}) {
            const Vector2 place{Maths::Clamp(middle.x + way.x, -room.x, room.x),
                                Maths::Clamp(middle.y + way.y, -room.y, room.y)};
            if (isFree(place)) {
                object.SetLocalPosition(Vector3(place));
                return;
            }
        }
}

void UINorwendBattleFieldMenuTutorialCtrl::OnFrame() {
    for (std::size_t i = 0; i < std::min(origins.size(), copies.size()); ++i)
        if (const auto* origin = origins.Get(i)) {
            copies[i].GetObject().SetPosition(origin->GetObject().Position());
            copies[i].SetSize(origin->Width(), origin->Height());
        }
}
