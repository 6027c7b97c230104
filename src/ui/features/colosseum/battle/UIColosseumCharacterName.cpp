/*
 * Writes name, rarity and level of a character in the colour of his side and keeps them near him
 * on the screen. SetName has to come before FadeIn, because OnFrame hides the tag as soon as it
 * has no target. Place runs whenever OverWorld places things, and hiding the tag forgets the
 * target.
 */
#include "UIColosseumCharacterName.h"

#include "battle/colosseum/ColosseumManager.h"
#include "battle/colosseum/ColosseumObjectData.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/OverWorld.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "ui/features/battle/HangingMarks.h"
#include "ui/features/battle/WorldPlace.h"

COMPONENT(UIColosseumCharacterName);

using namespace Norwend::Zoz;

void UIColosseumCharacterName::SetName(ColosseumObjectData& objectData) {
    target_ = objectData;
    nameLabel->text = objectData.Name;
    rarityLabel->text =
        FormatText(TextOf("DIC_COLOSSEUMBATTLE_RARITY_FORMAT"), OrEmpty(objectData.CharacterData).rarity);
    levelLabel->text = TextOf("DIC_CMN_LEVEL") + std::to_string(objectData.Level);
    const auto manager = ColosseumManager::GetInstance();
    // Without a manager, everybody counts as near.
    isNear_ = !manager || manager->IsNearSide(objectData.TeamId);
    for (auto* label : {&nameLabel, &rarityLabel, &levelLabel})
        (*label)->color = isNear_ ? playerCharacterFontColor : enemyCharacterFontColor;
    GetObject().SetActive(true);
}

void UIColosseumCharacterName::FadeIn(PlayType playType) {
    // OnFrame reads this once the tween has stopped, and then starts the way out.
    fadesOut_ = playType == PlayType::FadeInAndFadeOut;
    GetObject().SetActive(true);
    tweenAlpha->delay = 0;
    tweenAlpha->PlayForward();
    tweenAlpha->ResetToBeginning();
}
void UIColosseumCharacterName::FadeOut() {
    // Otherwise OnFrame would begin another fade each time this one ended.
    fadesOut_ = false;
    tweenAlpha->delay = delayTime;
    tweenAlpha->PlayReverse();
    tweenAlpha->ResetToBeginning();
}

void UIColosseumCharacterName::OnFrame() {
    if (!target_)
        return GetObject().SetActive(false);
    if (fadesOut_ && !tweenAlpha->IsPlaying())
        FadeOut();
}
void UIColosseumCharacterName::Place() {
    constexpr float kAbove = 70, kBelow = 60, kInset = 110;  // his gauge lies between
    constexpr Vector2 kOutOfSight{0, 5000};
    if (!target_)
        return;
    // Moved away, not switched off: OnHidden would forget the target, and the tag couldn't come
    // back with him.
    if (!target_->GetObject().IsActive())  // he hangs on a finger that is over the hand
        return GetObject().SetLocalPosition(kOutOfSight);
    // Behind an opponent stand his towers, whose gauges have to be seen.
    const WorldPlace place(target_->GetObject().Position() + Vector3(0, isNear_ ? target_->UIHeight : 0, 0));
    // An own character's tag hangs 70 above his UIHeight, an opponent's 60 below his position.
    // Whoever is out of sight gets a place at the border, 110 inside it.
    const Vector2 at = place.IsSeen() ? place.At(GetObject()) + Vector2{0, isNear_ ? kAbove : -kBelow}
                                      : place.AtBorder(GetObject(), kInset);
    constexpr float kOnUpright = 1.3f;  // all that the screen shows is small there
    const float scale = Display::IsUpright() ? kOnUpright : 1;
    GetObject().SetLocalScale({scale, scale, 1});
    const auto* ground = GetObject().Find<Widget>();
    // A tag that is fully faded needs no room among the other marks.
    if (!ground || ground->Alpha() <= 0)
        return GetObject().SetLocalPosition(at);
    // The rect is measured before scaling: a width of 200 takes up 260 on an upright screen.
    const Rect own = ground->LocalRect();
    const Rect room{own.x * scale, own.y * scale, own.width * scale, own.height * scale};
    GetObject().SetLocalPosition(HangingMarks::Place(*this, HangingMarks::Rank::Name, at, room));
}
void UIColosseumCharacterName::OnShown() {
    Follow(OverWorld::OnPlace(), &UIColosseumCharacterName::Place);
}
void UIColosseumCharacterName::OnHidden() {
    target_ = nullptr;
}
