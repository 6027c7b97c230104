/*
 * Sets up a battle with its camera, units, cards and three timers, and removes the units when it
 * is hidden. OnFrame drives the timers, whose handlers refresh the cards, write the clocks and
 * recover elixir. A dragged card calls CreateCharacter, which pays the elixir and has Make build
 * the unit; the card sets it going at the next spawn time. units_ is the parent of the units and
 * also tells whether a battle is on.
 */
#include "UIColosseumBattleMain.h"

#include <algorithm>

#include "battle/colosseum/ColosseumCameraControl.h"
#include "battle/colosseum/ColosseumOfflineAI.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/ShapeText.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/features/colosseum/offline/UIClosseumCharacterDragItem.h"
#include "ui/features/colosseum/offline/UIColosseumElixirGauge.h"

COMPONENT(UIColosseumBattleMain);

using State = ColosseumOfflineAI::DynamicallyState;

void UIColosseumBattleMain::Open() {
    WindowBase::Open();
    if (const auto component = CameraUtil::FindCameraComponent()) {
        const auto before = component->Control();
        const auto control = std::make_shared<ColosseumCameraControl>(component->GetObject());
        // The earlier control's data is loaded first and the speed ratio set afterwards, so that
        // the load can't replace it.
        if (before)
            control->LoadCameraData(before->Attribute);
        control->Attribute.HorizontalMoveSpeedRatio = 12;
        component->SetCameraControl(control);
        component->Stop = false;
        control->InitializeCameraConfiguration();
    }
    // Has to exist before CreateEnemies, which puts its units below it.
    units_ = GetScene().Root().AddChild("OfflineUnits");
    CreateEnemies();
    elixirGauge->Refill();
    for (auto& item : dragItems)
        item.Initialize(*this);
    constexpr int kCards = 5, kBattle = 180;
    // The timers are members and outlive a closing. Without the clearing, a second Open would add
    // each handler again and it would run twice.
    for (auto* timer : {&spawnTimer_, &battleTimer_, &elixirTimer_}) {
        timer->ForceAllClearing();
        timer->Excute.Clear();
        timer->AddIntervalExcute.Clear();
    }
    spawnTimer_.SetInterval(kCards, 1, true);
    battleTimer_.SetInterval(kBattle, 0.5f, true);
    elixirTimer_.SetInterval(kBattle, 1, true);
    spawnTimer_.Excute.Add(this, &UIColosseumBattleMain::OnSpawnTime);
    spawnTimer_.AddIntervalExcute.Add(this, &UIColosseumBattleMain::OnIntervalCardOpenTimer);
    battleTimer_.AddIntervalExcute.Add(this, &UIColosseumBattleMain::OnIntervalBattleTimer);
    elixirTimer_.AddIntervalExcute.Add(this, &UIColosseumBattleMain::OnIntervalElixirTimer);
}
void UIColosseumBattleMain::OnHidden() {
    // Emptying units_ stops OnFrame and makes CreateCharacter refuse until the next Open. A second
    // call finds nothing to destroy.
    if (const auto units = std::exchange(units_, nullptr))
        units->Destroy();
}
void UIColosseumBattleMain::OnFrame() {
    if (!units_)
        return;
    for (auto* timer : {&spawnTimer_, &battleTimer_, &elixirTimer_})
        timer->OnUpdate();
    ShowCards();
}

// ---- Who fights

ColosseumOfflineAI& UIColosseumBattleMain::Make(int shape, int color, Vector3 place) {
    // What each cost looks like, and last those who stand there.
    constexpr const char* kShapes[] = {
        "box 0/0.5/0 1/1/1 accent", "tube 0/0/0 0/1.6/0 0.5 0.5 12 accent", "ball 0/0.5/0 0.5/0.5/0.5 accent 2",
        "tube 0/0.5/0 0/1.5/0 0.5 0.5 12 accent\nball 0/0.5/0 0.5/0.5/0.5 accent 2\nball 0/1.5/0 0.5/0.5/0.5 accent 2",
        "tube 0/0/0 0/1.6/0 0.5 0.5 12 accent"};
    // shape counts from 1 and must not go beyond the five entries above. The tint is chosen
    // separately, so the enemies can have the last shape with color 0.
    const Color tint = UIColosseumCostCard::ColorOf(color);
    // Scales 0 to 1 up to 0 to 255: red 1, green 0.5 and blue 0 become FF, 7F and 00, which are
    // packed below as FF7F00.
    const auto part = [](float value) { return static_cast<std::uint32_t>(value * 255); };
    auto& object = units_->AddChild("Unit");
    auto& renderer = object.Add<MeshRenderer>();
    renderer.mesh = ReadShapes(std::string("color accent FFFFFF\n") + kShapes[shape - 1],
                               part(tint.r) << 16 | part(tint.g) << 8 | part(tint.b));
    renderer.sharedMaterials = std::vector{Material::FromText("shader Plain")};
    object.SetPosition(place);
    auto& one = object.Add<ColosseumOfflineAI>();
    // Both sides are built here, so damage to either shows a number.
    one.OnReceiveDamage.Add(this, &UIColosseumBattleMain::SetDamageDisplay);
    return one;
}
Ref<ColosseumOfflineAI> UIColosseumBattleMain::CreateCharacter(int cost, Vector3 place) {
    // units_ is tested first, so no elixir is spent when there is nowhere to put the character.
    // Spend both tests and pays.
    if (!units_ || !elixirGauge->Spend(cost))
        return nullptr;
    auto& one = Make(cost, cost, place);
    // ShowCards reads this to colour the cell.
    one.Cost = cost;
    return one;
}
void UIColosseumBattleMain::CreateEnemies() {
    constexpr float kRow = 8;
    // Seven in a row, the middle one first. They are born on the other side and wait, while the
    // player's characters begin by searching.
    for (const float x : {0, -6, -4, -2, 2, 4, 6}) {
        auto& one = Make(UIColosseumCostCard::kMost + 1, 0, {x, 0, kRow});
        one.BornInitialize(false, State::Wait);
    }
}

void UIColosseumBattleMain::ShowCards() {
    auto units = units_->FindAllBelow<ColosseumOfflineAI>();
    std::erase_if(units, [](const auto* one) { return !one->IsUser(); });
    // With three units of the user, cells 0 to 2 are seen and the rest are not. Units beyond the
    // last cell get none.
    for (std::size_t i = 0; i < characterCardCells.size(); ++i) {
        characterCardCells[i].SetSeen(i < units.size());
        if (i < units.size())
            characterCardCells[i].SetCardColor(units[i]->Cost);
    }
}

// ---- As time goes on

void UIColosseumBattleMain::OnSpawnTime() {
    for (auto& item : dragItems)
        item.Refresh();
}
void UIColosseumBattleMain::OnIntervalCardOpenTimer(float seconds) {
    actionCounterLabel->text = std::to_string(static_cast<int>(seconds));
}
void UIColosseumBattleMain::OnIntervalBattleTimer(float seconds) {
    constexpr int kBattle = 180, kLast = 60;
    // seconds counts up, so kBattle has to match the one in Open. At 125 there are 55 left, and
    // the format gets 0 and 55.
    const int left = kBattle - static_cast<int>(seconds);
    // Half seconds decide the colour in the last minute: 125.0 gives 250, which is even and white;
    // 125.5 gives 251, which is odd and red.
    const bool flashes = left <= kLast && static_cast<int>(seconds * 2) % 2;
    battleTimerLabel->text = FormatText(Norwend::Zoz::TextOf("DIC_CMN_TIME_FORMAT"), left / 60, left % 60);
    battleTimerLabel->color = flashes ? Color{1, 0, 0, 1} : Color::White();
}
void UIColosseumBattleMain::OnIntervalElixirTimer(float seconds) {
    constexpr int kPoint = 5;
    // Recovers when the whole seconds divide by five: at 10 it does, at 12 it doesn't.
    if (static_cast<int>(seconds) % kPoint == 0)
        elixirGauge->Recover();
}

// ---- What is seen of it

void UIColosseumBattleMain::SetDamageDisplay(ColosseumOfflineAI& one, int damage) {
    constexpr float kAbove = 2;
    // Each hit gets its own copy, so several numbers can rise at once. The place is taken at the
    // moment of the hit, so the number doesn't follow the unit.
    auto& text = damageText.Copy(GetObject());
    text.text = AmountText(damage);
    text.GetObject().SetActive(true);
    Start(Rise(text, one.GetObject().Position() + Vector3(0, kAbove, 0)));
}
Routine UIColosseumBattleMain::Rise(Ref<Label> text, Vector3 place) {
    constexpr float kSeconds = 0.5f;
    // Rises by one unit of the world in half a second: after 0.25 seconds it is 0.5 up. The place
    // on the interface is worked out anew each frame, since the camera may move. text is tested
    // because the label may be gone before the end.
    for (float time = 0; time < kSeconds && text; time += Time::Delta()) {
        auto& object = text->GetObject();
        object.SetLocalPosition(WorldPlace(place + Vector3(0, time / kSeconds, 0)).At(object));
        co_await NextFrame();
    }
    if (text)
        text->GetObject().Destroy();
}

// ---- The camera

void UIColosseumBattleMain::OnClickCameraInitializeButton() {
    constexpr float kUsual = 30;
    // Leaves both sliders where they are. With another kind of camera control nothing happens,
    // here as in the two handlers below.
    if (auto* camera = CameraUtil::Control<ColosseumCameraControl>()) {
        camera->VerticalAngle = kUsual;
        camera->SetTargetHeight(0);
    }
}
void UIColosseumBattleMain::OnPositionSlider() {
    constexpr float kHighest = 30;
    // A slider value of 0.5 gives a height of 15.
    if (auto* camera = CameraUtil::Control<ColosseumCameraControl>())
        camera->SetTargetHeight(positionSlider->Value() * kHighest);
}
void UIColosseumBattleMain::OnAngleSlider() {
    constexpr float kSteepest = 80;
    // A slider value of 0.5 gives an angle of 40.
    if (auto* camera = CameraUtil::Control<ColosseumCameraControl>())
        camera->VerticalAngle = angleSlider->Value() * kSteepest;
}
