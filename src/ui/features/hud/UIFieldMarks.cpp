#include "UIFieldMarks.h"

#include <algorithm>

#include "core/assets/ResourceStore.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "protocol/enum_baseobject_type.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIFieldMarks);

Ref<UIFieldMarks> UIFieldMarks::Find() {
    const auto root = Active3DUIRoot::GetInstance();
    const auto store = ResourceStore::Instance();
    if (!isValid() && root && store)
        if (const auto layout = store->LoadResource<Prefab>("UI/Parts_Field/Prefab/UIFieldMarks.prefab"))
            layout->Make(root->GetObject());
    return GetInstance();
}

void UIFieldMarks::Follow(FieldObjectData& one) {
    const bool isRaid = one.BaseInfo().type == Norwend::Network::mission_protocol::enum_baseobject_type::raid;
    if (!isRaid)
        characters_.Next(GetObject()).SetTarget(one);
    else if (!one.BaseInfo().modelsocket.parentobjectid)  // not a part of one
        raids_.Next(GetObject()).SetTarget(one);
}
void UIFieldMarks::Point(FieldObjectData& player) {
    if (player.IsAnother())
        indicators_.Next(GetObject()).SetTarget(player);
}
void UIFieldMarks::Follow(NorwendFieldData& norwend) {
    for (const auto& mark : norwends_.all)
        if (mark && mark->IsOver(norwend))
            return mark->SetTarget(norwend);  // it has changed
    norwends_.Next(GetObject()).SetTarget(norwend);
}
bool UIFieldMarks::IsBeforeRaidBoss() const {
    return std::ranges::any_of(raids_.all, [](const auto& mark) { return mark && mark->IsBefore(); });
}
Ref<FieldObjectData> UIFieldMarks::NamedAt(Vector2 pixels) const {
    constexpr float kFinger = 8;  // virtual pixels around the words
    const auto* root = InterfaceRoot::Above(GetObject());
    const Vector2 place = root ? root->FromScreen(pixels) : Vector2();
    const UIFieldPlate* touched = nullptr;
    const auto look = [&](const UIFieldPlate& plate) {
        const auto name = plate.IsShown() ? plate.PlaceOfName() : std::nullopt;
        if (name && place.x > name->x - kFinger && place.x < name->x + name->width + kFinger &&
            place.y > name->y - kFinger && place.y < name->y + name->height + kFinger &&
            (!touched || plate.IsReadBefore(*touched)))
            touched = &plate;
    };
    for (const auto& plate : characters_.all)
        if (plate)
            look(*plate);
    for (const auto& plate : norwends_.all)
        if (plate && !plate->IsOfSelf())  // behind the name of his own he means the ground
            look(*plate);
    return touched ? touched->Owner() : nullptr;
}
std::optional<Vector3> UIFieldMarks::OutOfSightAt(Vector2 pixels) const {
    const auto* root = InterfaceRoot::Above(GetObject());
    const Vector2 place = root ? root->FromScreen(pixels) : Vector2();
    if (const auto goal = goal_->LeadsFrom(place))
        return goal;
    for (const auto& indicator : indicators_.all)
        if (const auto there = indicator ? indicator->LeadsFrom(place) : std::nullopt)
            return there;
    return std::nullopt;
}
void UIFieldMarks::OnBattlePower() {
    for (const auto& mark : characters_.all)
        if (mark)
            mark->SetSpecInfo();
}

// ---- Names, the field's menu and each other

// They run along it while the camera turns.
void UIFieldMarks::GiveWayAtBorder(std::vector<Rect>& covered) {
    if (goal_->IsShown())
        goal_->GiveWay(covered);
    for (const auto& indicator : indicators_.all)
        if (indicator && indicator->IsShown())
            indicator->GiveWay(covered);
}
void UIFieldMarks::OnFrame() {
    constexpr double kPause = 0.25;  // the look takes too long for each frame
    const double now = Time::UnscaledNow();
    const bool looks = now >= nextLook_;
    if (looks) {
        nextLook_ = now + kPause;
        const auto menu = WindowManager::GetWindow(WindowIndex::FieldMenu);
        buttons_ = goal_->IsShown()         ? FreeRoom::CoveredForTheWorld()  // also by the words of a lesson
                   : menu && menu->IsOpen() ? FreeRoom::CoveredBy(menu->GetObject())
                                            : std::vector<Rect>();
    }
    auto covered = buttons_;
    GiveWayAtBorder(covered);
    if (!looks)
        return;
    for (const auto& plate : raids_.all)
        if (const auto place = plate ? plate->Covered() : std::nullopt)
            covered.push_back(*place);
    for (const auto& plate : characters_.all)
        if (plate && plate->IsShown())
            plate->FadeBehindScenery();
    std::vector<UIFieldPlate*> names;
    const auto add = [&names](const auto& plates) {
        const auto first = static_cast<std::ptrdiff_t>(names.size());
        for (const auto& plate : plates.all)
            if (plate && plate->IsShown())
                names.push_back(plate.Get());
        std::stable_sort(names.begin() + first, names.end(),
                         [](const auto* a, const auto* b) { return a->IsReadBefore(*b); });
    };
    add(characters_);
    add(norwends_);  // the player's own is nearer than whomever he looks for
    for (UIFieldPlate* name : names) {
        name->GiveWay(covered);
        name->HideSignsBehind(buttons_);
        if (const auto place = name->PlaceOfName())
            covered.push_back(*place);
    }
    for (const auto& boss : raids_.all)
        if (boss)
            boss->GiveWay({});  // to nobody
}
