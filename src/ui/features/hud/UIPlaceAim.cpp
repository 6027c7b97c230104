#include "UIPlaceAim.h"

#include <limits>

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Texture.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNotices.h"
#include "masterdata/Records.h"
#include "masterdata/TextOf.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/FieldMode.h"
#include "ui/features/map/FieldMapMarks.h"
#include "world/objects/FieldObjectData.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIPlaceAim);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Type = UIFieldMapIconType;

namespace {

struct Aim {
    std::string text;  // empty: there is none
    Ref<FieldObjectData> target;
    const char* sign = "boss";  // of the atlas "Map"
};

// Arms and heads of a large boss can't be reached by themselves.
bool IsPart(const FieldObjectData& one) {
    const auto row = one.npcData();
    return row && row->partsIndex;
}
// The nearest one that the map marks so. Whoever bears the name comes before all others.
Ref<FieldObjectData> Nearest(Type type, const std::string& name = {}) {
    constexpr float kFar = 10'000;
    const auto field = FieldManager::GetInstance();
    Ref<FieldObjectData> nearest;
    float least = std::numeric_limits<float>::max();
    if (!field || !field->Self)
        return nearest;
    for (const auto& [id, one] : field->CharacterList) {
        if (!one || one->IsSelf() || FieldMapMarks::GetIconType(*one) != type || IsPart(*one))
            continue;
        const float distance = Distance(one->GetObject().Position(), field->Self->GetObject().Position()) +
                               (name.empty() || one->Name == name ? 0 : kFar);
        if (distance < least) {
            least = distance;
            nearest = one;
        }
    }
    return nearest;
}

Aim AimHere() {
    const auto& dungeon = InstanceDungeonModel::Get();
    if (dungeon.IsBossBeaten())
        return {"Well done! Take your finds home.", {}};
    if (dungeon.IsNowInstanceDungeonMonster()) {
        const std::string boss = dungeon.CurrentInstanceDungeonData->bossName.Str();
        return {FormatText(TextOf("DIC_INSTANCE_DUNGEON_START_MESSAGE"), boss), Nearest(Type::DungeonBoss, boss)};
    }
    const bool isWar = CurrentFieldMode() == FieldMode::War;
    const auto target = dungeon.IsNowInstanceLightDungeon() ? Nearest(Type::Npc)
                        : isWar                             ? Nearest(Type::EnemyWithID)
                                                            : Nearest(Type::Raid);
    if (!target)
        return {};
    return {FormatText(dungeon.IsNowInstanceLightDungeon() ? "Look around, and ask {0}."
                       : isWar                             ? "Attack their defenders! {0} is near."
                                                           : "Fight {0} together!",
                       target->Name),
            target, dungeon.IsNowInstanceLightDungeon() ? "npc" : "raid"};
}

}  // namespace

void UIPlaceAim::OnShown() {
    nextLook_ = 0;
    OnFrame();
}
void UIPlaceAim::OnFrame() {
    constexpr double kBetweenLooks = 0.5;
    if (Time::UnscaledNow() < nextLook_)
        return;
    nextLook_ = Time::UnscaledNow() + kBetweenLooks;
    Look();
}
void UIPlaceAim::Look() {
    const Aim aim = AimHere();
    target_ = aim.target;
    root->SetActive(!aim.text.empty());
    aimLabel->text = aim.text;
    signSprite->spriteName = aim.sign;
    const auto& way = AutoMoveModel::Get();
    ShowSign(target_ && way.IsAutoMoving() && way.IsTarget(*target_));
}
void UIPlaceAim::ShowSign(bool isOnTheWay) {
    const std::string sign = isOnTheWay ? "feed_auto_on01" : "feed_auto_off01";
    const auto store = ResourceStore::Instance();
    if (!store || std::exchange(sign_, sign) == sign)
        return;
    store->LoadResourceAsync<Texture>(ResourcesPath::GetLocalizedFeedPath(sign),
                                      {this, [this, sign](Shared<Texture> picture) {
                                           if (sign == sign_)
                                               goSign->texture = std::move(picture);
                                       }});
}

void UIPlaceAim::OnClickGo() {
    nextLook_ = 0;
    if (InstanceDungeonModel::Get().IsBossBeaten())
        return FieldNotices::ExitSpecialArea({});
    if (!target_)
        return;
    FieldManager::AbortAutopilot();
    AutoMoveModel::Get().RequestAutoMove(*target_, false);
}
