#include "UIPlaceAim.h"

#include <limits>
#include <vector>

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Texture.h"
#include "engine/Time.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNotices.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BlockData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/RaidData.h"
#include "masterdata/TextOf.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/FieldMode.h"
#include "protocol/enum_event_type.h"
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
    Ref<SceneObject> place{};   // in place of somebody
};

// Arms and heads of a large boss can't be reached by themselves.
bool IsPart(const FieldObjectData& one) {
    const auto row = one.npcData();
    return row && row->partsIndex;
}
// Raids have names of their own for bosses that look like others.
std::string NameOf(const FieldObjectData& one, Type type) {
    const auto raids = RaidManager::GetInstance();
    return type == Type::Raid && raids && raids->RaidTableData ? raids->RaidTableData->name.Str() : one.Name;
}
// A raid's boss shows for a while how it leaves.
bool IsLeaving(const FieldObjectData& one) {
    const auto raids = RaidManager::GetInstance();
    return raids && raids->IsLeaving(one.ObjectID);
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
        if (!one || one->IsSelf() || FieldMapMarks::GetIconType(*one) != type || IsPart(*one) || IsLeaving(*one))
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

// What the map marks, the first that there is of them, and what is to be done with it.
struct Kind {
    Type type;
    const char *text, *sign;
};
std::vector<Kind> KindsHere() {
    constexpr const char* kFight = "Find and defeat the {0}!";
    if (InstanceDungeonModel::Get().IsNowInstanceLightDungeon())
        return {{Type::Npc, "Look around. {0} leads you out.", "npc"}};
    switch (CurrentFieldMode()) {
        case FieldMode::War:
            return {{Type::EnemyWithID, "Attack their defenders! {0} is near.", "raid"}};
        case FieldMode::Enigma:
            return {{Type::EnigmaOrderTarget, kFight, "enigma_target"},
                    {Type::EnigmaOrderTargetMediumBoss, kFight, "enigma_target_boss"},
                    {Type::EnigmaMediumBoss, kFight, "boss_medium"},
                    {Type::EnigmaBoss, kFight, "boss"}};
        default:
            return {{Type::Raid, "Fight {0} together!", "raid"}};
    }
}

// Before an elite tower stands its door. Inside there is something at the top of the stairs, and much to fight: who is
// beaten there comes back, as long as the player may stay.
Aim AimAtTower() {
    using Event = Norwend::Network::mission_protocol::enum_event_type;
    const auto block = FieldScene::GetCurrentBlockData();
    const bool isOutside = block && block->blockId == 1;
    if (const auto blocks = BlockManager::GetInstance())
        for (const auto& location : blocks->ActiveEventLocationList)
            if (location->IsOpen(isOutside ? Event::blockmove : Event::material))
                return {isOutside ? "Go into the tower." : "Find what lies up the stairs.",
                        {},
                        isOutside ? "tower" : "material",
                        location->rectInfo.gameObj};
    const auto enemy = Nearest(Type::Enemy);
    const int won = EliteDungeonModel::Get().Victories;
    const std::string more =
        won > 0 ? FormatText("Won: {0}. More come until time's up.", won) : std::string("More come until time's up.");
    return enemy ? Aim{FormatText("Defeat the {0}!\n{1}", enemy->Name, more), enemy, "enemy"}
                 : Aim{"Well fought!\n" + more, {}, "enemy"};
}

// It may be in another block, and one that has won stays away until the player has made room for it.
Aim AimAtBoss() {
    const std::string boss = InstanceDungeonModel::Get().CurrentInstanceDungeonData->bossName.Str();
    const auto target = Nearest(Type::DungeonBoss, boss);
    return {FormatText(target ? TextOf("DIC_INSTANCE_DUNGEON_START_MESSAGE") : "Look around for the {0}!", boss),
            target};
}

Aim AimHere() {
    const auto& dungeon = InstanceDungeonModel::Get();
    if (dungeon.IsBossBeaten())
        return {"Well done! Take your finds home.", {}};
    if (dungeon.IsNowInstanceDungeonMonster())
        return AimAtBoss();
    if (EliteDungeonModel::Get().IsNowEliteDungeon())
        return AimAtTower();
    for (const Kind& kind : KindsHere())
        if (const auto target = Nearest(kind.type))
            return {FormatText(kind.text, NameOf(*target, kind.type)), target, kind.sign};
    return {};
}

}  // namespace

void UIPlaceAim::OnShown() {
    if (const auto blocks = BlockManager::GetInstance())
        Follow(blocks->OnBlockChange, &UIPlaceAim::OnBlockChange);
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
    place_ = aim.place;
    root->SetActive(!aim.text.empty());
    aimLabel->text = aim.text;
    signSprite->spriteName = aim.sign;
    goSign->GetObject().SetActive(target_ || place_ || InstanceDungeonModel::Get().IsBossBeaten());
    ShowSign(IsOnTheWay());
}
bool UIPlaceAim::IsOnTheWay() const {
    const auto& way = AutoMoveModel::Get();
    return way.IsAutoMoving() && (target_ ? way.IsTarget(*target_) : wayToPlace_ == way.TargetPoint);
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

// Whoever has gone through the door doesn't look for it on its other side.
void UIPlaceAim::OnBlockChange() {
    auto& way = AutoMoveModel::Get();
    if (wayToPlace_ && way.TargetPoint == wayToPlace_)
        way.Clear(true);
    wayToPlace_.reset();
}
void UIPlaceAim::OnClickGo() {
    nextLook_ = 0;
    if (InstanceDungeonModel::Get().IsBossBeaten())
        return FieldNotices::ExitSpecialArea({});
    if (!target_ && !place_)
        return;
    if (IsOnTheWay())
        return FieldManager::ForceSelfMoveStop(false);
    auto& way = AutoMoveModel::Get();
    way.DropGoals();
    if (target_)
        way.RequestAutoMove(*target_, false);
    else
        way.RequestAutoMove(place_->Position(), false);
    wayToPlace_ = target_ ? std::nullopt : way.TargetPoint;
}
