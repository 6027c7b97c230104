#pragma once
#include "engine/OrNull.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Button;
class UINotificationBadgeController;

namespace NorwendData {
struct CharacterData;
}

// The ways to a character's stories beside whoever shows it, with the news of each.
struct StoryButtons {
    OrNull<Button> story, crossStory;
    OrNull<UINotificationBadgeController> news, crossNews;
    void ShowFor(Ptr<const NorwendData::CharacterData> hero) const;  // null: nobody with stories
};
