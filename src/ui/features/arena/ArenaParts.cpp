#include "ArenaParts.h"

#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRemainingTime.h"

COMPONENT(UIArenaCharacterCell);

using Norwend::Zoz::TextOf;

std::string ArenaTexts::TimeLeft(std::int64_t seconds) {
    constexpr std::int64_t kMinute = 60, kHour = 3600, kDay = 24 * kHour, kManyDays = 4 * kDay;
    return seconds >= kManyDays ? FormatText(TextOf("DIC_MEMORIES_LAST_TIME_FULL"), seconds / kDay,
                                             seconds % kDay / kHour, seconds % kHour / kMinute)
                                : PhaseTimeText(static_cast<std::uint64_t>(seconds));
}

void UIArenaCharacterCell::Setup(const Character& character, bool isLeader) {
    const auto& data = NorwendData::OrEmpty(character.CharacterData);
    charaIcon->ShowLeaderIcon = isLeader;
    charaIcon->SetupWithLevel(data, static_cast<int>(character.Level));
    elementIcon->SetAttribute(static_cast<int>(data.attribute));
}
