/*
 * Shows over a character a picture for what he has to tell, or his name on the beast floor. Set
 * stores who he is and of which type, and Refresh chooses the picture, at once and then again
 * every updateSpan seconds, because events and stories can begin or end meanwhile. OnLateFrame
 * places the balloon anew in each frame.
 */
#include "UINorwendFacilityNpcInfo.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "models/hud/DailyBuffModel.h"
#include "models/story/StoryModel.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendFacilityNpcInfo);

using namespace Norwend::Models;
using Norwend::Zoz::OrEmpty;

void UINorwendFacilityNpcInfo::Set(const NorwendData::CharacterData& character, NpcType type, const std::string& name) {
    character_ = &character;
    type_ = type;
    UIHeight = OrEmpty(character.personData).height;
    UIUtility::SetLabelText(nameLabel, name);
    UIUtility::SetActive(nameLabel, type == NpcType::BeastFloorNpc);
    Refresh();
}

void UINorwendFacilityNpcInfo::OnWake() {
    // The resting place is read before OnLateFrame first moves the balloon.
    home_ = balloon->LocalPosition();
}
void UINorwendFacilityNpcInfo::OnLateFrame() {
    // Starts from home_ so that the shifts made by GiveWay don't add up from frame to frame.
    balloon->SetLocalPosition(home_);
    UINorwendObjectPartsInfo::OnLateFrame();
    GiveWay(*balloon, *this, HangingMarks::Rank::Sign);
}
void UINorwendFacilityNpcInfo::OnFrame() {
    timeElapsed_ += Time::Delta();
    if (timeElapsed_ < updateSpan)
        return;
    timeElapsed_ = 0;
    Refresh();
}
void UINorwendFacilityNpcInfo::Refresh() {
    if (!character_ || type_ == NpcType::BeastFloorNpc)
        return ShowBalloon(nullptr);
    // Quest and event characters carry the story picture at all times; the checks below are for
    // normal ones, and there the anniversary goes before a cross story.
    if (type_ != NpcType::NormalNpc)
        return ShowBalloon(storySprite.Get());
    auto& stories = StoryModel::Get();
    const std::uint32_t series = OrEmpty(character_->personData).series;
    if (DailyBuffModel::Get().CheckCanAnniversaryTapEvent(static_cast<std::uint32_t>(character_->baseCharacterCode)))
        ShowBalloon(anniversarySprite.Get());
    else if (stories.HasAchievableCrossStory(series) && stories.CrossStoryTimeCheck(series))
        ShowBalloon(crossStorySprite.Get());
    else
        ShowBalloon(nullptr);
}
// The balloon is shown exactly when a picture is given; the name label is separate and stays as
// Set left it.
void UINorwendFacilityNpcInfo::ShowBalloon(const Sprite* picture) {
    UIUtility::SetActive(balloon, picture);
    for (Sprite* one : {storySprite.Get(), crossStorySprite.Get(), anniversarySprite.Get()})
        UIUtility::SetActive(one, one == picture);
}
