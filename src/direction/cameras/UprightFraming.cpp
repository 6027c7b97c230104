/*
 * Reframes an event scene for a narrow picture by turning, tilting and moving the eye. Apply finds
 * who speaks, works out the wanted change from everybody the wide screen would show, and glides
 * towards it. The turn and the way back are added to the pose the eye comes with, so that pose has
 * to be set anew before each call, or they would pile up.
 */
#include "UprightFraming.h"

#include <algorithm>
#include <cmath>

#include "direction/cameras/CameraControl.h"
#include "direction/events/EffectCommands.h"
#include "direction/events/EventSceneSystem.h"
#include "direction/events/FaceCommands.h"
#include "engine/Physics.h"
#include "world/objects/EventCharacterData.h"

UprightFraming::UprightFraming(EventSceneSystem& scene) : scene_(scene) {}

void UprightFraming::Cut() {
    // The next Apply takes the wanted view at once instead of gliding over from the shot before.
    isNew_ = true;
    speaker_.reset();
}

// Who has spoken last stays in the picture until somebody else is about to speak.
void UprightFraming::FindSpeaker() {
    constexpr float kSoon = 0.5f;  // seconds
    const EventScene::TalkCharacter* next = nullptr;
    for (const auto* command : scene_->FindCommands("TalkCharacter")) {
        const auto& talk = static_cast<const EventScene::TalkCharacter&>(*command);
        if (talk.InTime) {
            speaker_ = talk.ObjectId;
            return;
        }
        const float wait = talk.StartTime - scene_->CommandTime;
        // Of those about to speak the earliest counts: at time 10, a talk at 10.3 comes before one
        // at 10.45, and one at 10.6 is still too far off.
        if (!talk.IsStarted && wait >= 0 && wait < kSoon && (!next || talk.StartTime < next->StartTime))
            next = &talk;
    }
    if (next)
        speaker_ = next->ObjectId;
}

std::vector<UprightFraming::One> UprightFraming::Everybody(const SceneObject& eye) const {
    constexpr float kLeast = 0.4f;  // arms need some room
    const Vector3 forward = eye.Forward().Flat();
    std::vector<One> all;
    const auto add = [&](const NorwendObjectData* data, Vector3 place, float radius, float height) {
        const Vector3 way = place - eye.Position();
        const float distance = way.Flat().Length();
        // Whoever stands around the eye itself is left out: MiddleOf takes the arcsine of radius
        // over distance, which needs a distance larger than the radius.
        if (distance > radius)
            all.push_back(
                {data, distance, SignedAngle(forward, way.Flat(), Vector3::Up()), radius, way.y, way.y + height});
    };
    for (const auto& [id, data] : scene_->CharacterList)
        if (data && data->GetObject().IsActiveInHierarchy() && !data->IsEventSceneHide())
            add(data.Get(), data->GetObject().Position(), std::max(data->BodyRadius, kLeast), data->Height);
    // Lights of effects count as well, as points without height. Their missing data tells them
    // from characters later on.
    for (const auto* command : scene_->FindCommands("CreateEffect"))
        if (const auto* light = static_cast<const EventScene::CreateEffect*>(command)->Light())
            add(nullptr, light->Position(), kLeast, 0);
    return all;
}

float UprightFraming::MiddleOf(const std::vector<One>& group) {
    float left = 180, right = -180;
    for (const One& one : group) {
        // Half the angle that the body covers. Two at -10 and 30 degrees, each covering 5 to
        // either side, reach from -15 to 35, so the middle is 10.
        const float half = std::asin(one.radius / one.distance) * Maths::kRadiansToDegrees;
        left = std::min(left, one.bearing - half);
        right = std::max(right, one.bearing + half);
    }
    return (left + right) / 2;
}
// How far the eye has to step back until all of them are between the edges of the picture; below 0: it may come nearer.
float UprightFraming::WayBack(const std::vector<One>& group, float turn, float beside) {
    float back = -1000;
    for (const One& one : group) {
        const float angle = (one.bearing - turn) * Maths::kDegreesToRadians;
        // A step back adds to the depth but not to the distance sideways, which has to stay within
        // beside times the depth. Straight ahead at distance 4 with radius 0.5 and beside 0.25,
        // that gives 2 - 4 = -2: the eye may come 2 nearer.
        back = std::max(
            back, (std::abs(std::sin(angle)) * one.distance + one.radius) / beside - std::cos(angle) * one.distance);
    }
    return back;
}

std::optional<UprightFraming::Change> UprightFraming::ChangeFor(const SceneObject& eye, const View& view) const {
    constexpr float kFurthest = 0.35f, kNearest = -0.45f;  // parts of the way to the speaker
    constexpr float kPart = 0.5f;                          // of the picture's height that he may fill
    constexpr float kFree = 1.6f;                          // before the lens
    const float edge = std::atan(view.besideOnWideScreen) * Maths::kRadiansToDegrees;
    std::vector<One> all = Everybody(eye);
    // Who is outside the wide picture is not meant to be seen, and must not draw the narrow one
    // towards himself.
    std::erase_if(all, [&](const One& one) { return std::abs(one.bearing) > edge; });
    const auto speaker = speaker_ ? scene_->GetCharaData(*speaker_) : nullptr;
    // Without a speaker, the one nearest to the middle of the picture leads.
    const auto first = speaker
                           ? std::ranges::find(all, speaker.Get(), &One::data)
                           : std::ranges::min_element(all, {}, [](const One& one) { return std::abs(one.bearing); });
    if (first == all.end())
        return std::nullopt;  // a voice from elsewhere, or a landscape
    // The leading one goes to the front and is kept out of the sorting, so the group below always
    // has him.
    std::iter_swap(all.begin(), first);
    std::sort(all.begin() + 1, all.end(), [middle = all.front().bearing](const One& a, const One& b) {
        // False sorts before true, so lights come first, then characters by their angle from the
        // leading one.
        return std::pair(!!a.data, std::abs(a.bearing - middle)) < std::pair(!!b.data, std::abs(b.bearing - middle));
    });
    std::vector<One> group;
    const float away = all.front().distance;
    for (const One& one : all) {
        group.push_back(one);
        // Each one joins only if the eye need not step back too far for him: with the leading one
        // 4 away, at most 1.4. Who does not fit is dropped, and the next is still tried.
        if (group.size() > 1 && WayBack(group, MiddleOf(group), view.beside) > kFurthest * away)
            group.pop_back();
    }
    Change change{.turn = MiddleOf(group)};
    // How near the eye may come to the leading one. With height 1.8 and view.above 0.5 he fills
    // half the picture from 3.6 away, so from 4 the limit is -0.4, which is stricter than the -1.8
    // of kNearest.
    float nearest = std::max(kNearest * away, (all.front().high - all.front().low) / (2 * view.above * kPart) - away);
    for (const One& one : all)
        nearest = std::max(nearest, std::min(kFree + one.radius - one.distance, 0.0f));
    // Without a speaker the eye never comes nearer, it only steps back.
    change.back = std::max(WayBack(group, change.turn, view.beside), speaker ? nearest : 0);
    float low = 1000, high = -1000;
    for (const One& one : group) {
        const float distance = std::max(one.distance + change.back, kFree);
        // Heights become slopes as seen after the step. Slopes from -0.5 to 0.1 have their middle
        // at -0.2, which is a pitch of about 11 degrees downwards.
        low = std::min(low, one.low / distance);
        high = std::max(high, one.high / distance);
    }
    change.pitch = -std::atan((low + high) / 2) * Maths::kRadiansToDegrees;
    return change;
}

void UprightFraming::Apply(SceneObject& eye, const View& view, float part) {
    constexpr float kRadius = 0.3f;
    if (!scene_)
        return;
    FindSpeaker();
    const Vector3 angles = eye.Rotation().Angles();
    // Brings an angle such as 350 to -10, so that blending does not go the long way round.
    const float pitch = Maths::DeltaAngle(0, angles.x);
    // With nobody to frame, the view glides back to the one the scene itself has set.
    const Change wanted = ChangeFor(eye, view).value_or(Change{.turn = 0, .pitch = pitch, .back = 0});
    part = std::exchange(isNew_, false) ? 1 : part;
    now_ = {Maths::Lerp(now_.turn, wanted.turn, part), Maths::Lerp(now_.pitch, wanted.pitch, part),
            Maths::Lerp(now_.back, wanted.back, part)};
    eye.SetRotation(Quaternion::Euler(now_.pitch, angles.y + now_.turn, angles.z));
    // Taken after the turn, and level, so that a tilted eye neither rises nor sinks as it steps
    // back.
    const Vector3 backwards = -eye.Forward().Flat().Normalized();
    float back = now_.back;
    // Only a step backwards can meet an unseen wall. The shortened way is not kept in now_, so the
    // glide goes on undisturbed once the wall is gone.
    if (back > 0)
        if (const auto wall = CameraControl::FirstWall({eye.Position(), backwards}, kRadius, back))
            back = wall->distance;
    eye.SetPosition(eye.Position() + backwards * back);
}
