#include "UIEnigmaSeasonResultWindow.h"

#include "UIEnigmaRankingWindow.h"
#include "app/AccessPoint.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "protocol/enigma_world_result_information_struct.h"
#include "ui/features/colosseum/SeasonRewardScene.h"

COMPONENT(UIEnigmaSeasonResultWindow);

using namespace Norwend::Zoz;

void UIEnigmaSeasonResultWindow::SetUp(std::uint32_t /*seasonCode*/, const World& worldInfo, const Score& scoreInfo,
                                       const Treasures& treasureInfos) {
    const auto& world = AccessPoint::Current().world;
    worldLabel->text = world ? world->WorldName : "";
    totalDestroyCountLabel->text = FormatText(TextOf("DIC_ENIGMA_DESTROY_COUNT"), worldInfo.destroy_enigma_count);
    rankLabel->text = EnigmaRankText(scoreInfo.rank);
    scoreLabel->text = AmountText(scoreInfo.score);
    treasures->Show(treasureInfos);
    resultDetailRoot->SetActive(false);
    scene->Play();
}
void UIEnigmaSeasonResultWindow::OnClickResultDetail() {
    resultDetailRoot->SetActive(true);
}
