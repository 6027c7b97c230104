#include "StoryButtons.h"

#include "engine/Button.h"
#include "masterdata/CharacterData.h"
#include "masterdata/StoryType.h"
#include "masterdata/lookups/Characters.h"
#include "models/hud/BadgeManager.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Zoz;

void StoryButtons::ShowFor(Ptr<const NorwendData::CharacterData> hero) const {
    const auto& data = OrEmpty(hero);
    const std::uint64_t base = data.originalBaseCode ? data.originalBaseCode : data.baseCharacterCode;
    const bool canRead = hero && !Norwend::Models::UserInfoModel::Get().IsInGoldExpDungeon();
    const auto show = [&](OrNull<Button> button, NorwendData::StoryType type) {
        const bool exists = hero && !CharacterStoryTableHelper::GetCharacterStories(base, type).empty();
        UIUtility::SetActive(button.Get(), exists);
        WhyGrey::EnableButton(button, exists && canRead, "DIC_WHY_NO_STORIES_HERE");
    };
    show(story, NorwendData::StoryType::NORMAL);
    show(crossStory, NorwendData::StoryType::CROSS);
    UIUtility::SetVisibleBadge(news, hero && BadgeManager::HasCharacterStoryReward(base));
    UIUtility::SetVisibleBadge(crossNews, hero && BadgeManager::HasNewCrossStory(base));
}
