#include <algorithm>
#include <cmath>
#include <limits>

#include "BattleCameraControl.h"
#include "battle/party/BattleManager.h"
#include "engine/Interface.h"
#include "world/objects/BattleObjectData.h"

bool BattleCameraControl::SeesAlongFight() const {
    return Display::IsUpright() && !raidBody_;
}

float BattleCameraControl::HeadingTo() const {
    constexpr float kAcross = 55;  // degrees: nobody hides those behind him
    return headingMoveTo_ + (SeesAlongFight() ? side_ * kAcross : 0);
}
float BattleCameraControl::Slope() const {
    constexpr float kLeast = 28;  // so that those in the back stand above those in front
    return SeesAlongFight() ? std::max(VerticalAngle, kLeast) : VerticalAngle;
}

static bool Fights(const BattleObjectData& one) {
    return !one.IsDead() && !one.IsBone && !one.IsGimmick() && !one.IsNorwendParts() && !one.IsNorwend();
}

void BattleCameraControl::ChooseSide() {
    float friends = 0, enemies = 0, friendCount = 0, enemyCount = 0;
    if (const auto battle = BattleManager::GetInstance())
        for (const auto& [id, one] : battle->CharacterList)
            if (one && Fights(*one)) {
                (one->IsEnemy() ? enemies : friends) += one->GetObject().Position().x;
                (one->IsEnemy() ? enemyCount : friendCount) += 1;
            }
    if (friendCount > 0 && enemyCount > 0)
        side_ = enemies / enemyCount < friends / friendCount ? -1 : 1;
}

// The row of those in front has to stand above the heroes' cards, which cover the lower edge.
std::optional<Vector3> BattleCameraControl::MiddleOfFight() {
    constexpr float kNear = 12;  // of the player's people: in a war others fight elsewhere
    constexpr float kAround = 1, kAboveCards = 0.52f;
    const auto battle = BattleManager::GetInstance();
    const auto* camera = Camera::Main();
    furtherTo_ = 0;
    if (!battle || !camera || !SeesAlongFight())
        return {};
    const Vector3 own = focus_.MiddleOfAll(targetMoveTo_), forward = Heading(), right{forward.z, 0, -forward.x};
    struct Place {
        float across, along, radius;
    };
    std::vector<Place> places;
    constexpr float kFar = std::numeric_limits<float>::max();
    Vector2 least{kFar, kFar}, most{-kFar, -kFar};
    for (const auto& [id, one] : battle->CharacterList) {
        if (!one || !Fights(*one) || Distance(one->GetObject().Position(), own) > kNear)
            continue;
        const Vector3 at = one->GetObject().Position();
        const Place place{Dot(at, right), Dot(at, forward), std::max(one->BodyRadius, kAround)};
        least = {std::min(least.x, place.across - place.radius), std::min(least.y, place.along)};
        most = {std::max(most.x, place.across + place.radius), std::max(most.y, place.along)};
        places.push_back(place);
    }
    if (places.empty())
        return {};
    const Vector2 middle = (least + most) / 2, screen = Display::Size();
    const float slope = Slope() * Maths::kDegreesToRadians, height = GetLookAtPosition({}).y;
    const float halfHeight = std::tan(camera->fieldOfView / 2 * Maths::kDegreesToRadians);
    const float halfWidth = halfHeight * screen.x / screen.y;
    float away = 0;
    for (const Place& place : places) {
        const float along = place.along - middle.y;
        const float beside = (std::abs(place.across - middle.x) + place.radius) / halfWidth;
        const float below = (height * std::cos(slope) - along * std::sin(slope)) / (halfHeight * kAboveCards);
        away = std::max(away, (std::max(beside, below) - along * std::cos(slope)) * std::cos(slope));
    }
    furtherTo_ = std::max(away - Attribute.Depth, 0.0f);
    return right * middle.x + forward * middle.y + Vector3(0, own.y, 0);
}

void BattleCameraControl::ComeToFight(float left) {
    constexpr float kTurned = 50, kFurther = 8;
    if (!emptyTarget_)
        return;
    HorizontalAngle = HeadingTo();
    emptyTarget_->SetLocalPosition(targetMoveTo_ = MiddleOfFight().value_or(targetMoveTo_));
    HorizontalAngle -= side_ * kTurned * left * left;
    further_ = furtherTo_ + kFurther * left * left;
    LookFrom(PlaceFor(targetMoveTo_), 1);
    further_ = furtherTo_;
}
