#include "UISceneLoading.h"

#include "engine/ComponentType.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleType.h"
#include "masterdata/LoadingTipsData.h"
#include "masterdata/Rows.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/map/WarpPointModel.h"
#include "ui/widgets/UIUtility.h"
#include "world/TheBattle.h"

using namespace Norwend::Models;
using NorwendData::BattleType;
using NorwendData::LoadingTipsData;

COMPONENT(UISceneLoading);

void UISceneLoading::OnSetUp() {
    const bool isWarping = WarpPointModel::Get().IsWarping;
    UIUtility::SetActive(warpNorwendAnimationObject, isWarping);
    UIUtility::SetActive(defaultNorwendAnimationObject, !isWarping);
}

namespace {

using Flag = std::uint8_t LoadingTipsData::*;
using Scene = NorwendSceneManagerGameSceneType;

BattleType CurrentBattle() {
    const auto battle = Norwend::TheBattle::Row();
    return battle ? battle->battleType : BattleType::Normal;
}

// For those battles that have tips of their own, and for the dungeons.
Flag OfContent(Flag raid, Flag dailyBoss, Flag tower, Flag enigma, Flag elite, Flag instance, Flag other) {
    switch (CurrentBattle()) {
        case BattleType::Raid:
            return raid;
        case BattleType::DailyBoss:
            return dailyBoss;
        case BattleType::Tower:
            return tower;
        case BattleType::Enigma:
            return enigma;
        default:
            return EliteDungeonModel::Get().IsNowEliteDungeon()         ? elite
                   : InstanceDungeonModel::Get().IsNowInstanceDungeon() ? instance
                                                                        : other;
    }
}

Flag IntoField(Scene previous) {
    using T = LoadingTipsData;
    if (previous == Scene::Field)
        return EliteDungeonModel::Get().IsNowEliteDungeon()         ? &T::flagSceneEliteDungeonToField
               : InstanceDungeonModel::Get().IsNowInstanceDungeon() ? &T::flagSceneInstanceDungeonToField
                                                                    : &T::flagSceneChangeArea;
    if (previous == Scene::Battle || previous == Scene::KVB)
        return OfContent(&T::flagSceneRaidToField, &T::flagSceneDailyBossToField, &T::flagSceneTowerToField,
                         &T::flagSceneEnigmaToField, &T::flagSceneEliteDungeonToField,
                         &T::flagSceneInstanceDungeonToField, &T::flagSceneBattleToField);
    return previous == Scene::Colosseum ? &T::flagSceneColosseumToField : &T::flagSceneTitleToGame;
}

Flag IntoBattle(Scene previous) {
    using T = LoadingTipsData;
    if (previous != Scene::Field)
        return &T::flagSceneTitleToGame;
    return OfContent(&T::flagSceneFieldToRaid, &T::flagSceneFieldToDailyBoss, &T::flagSceneFieldToTower,
                     &T::flagSceneFieldToEnigma, &T::flagSceneFieldToEliteDungeon, &T::flagSceneFieldToInstanceDungeon,
                     &T::flagSceneFieldToBattle);
}

Flag FlagOf(Scene now, Scene previous) {
    switch (now) {
        case Scene::Title:
            return &LoadingTipsData::flagSceneGameBegin;
        case Scene::Field:
            return IntoField(previous);
        case Scene::Battle:
            return IntoBattle(previous);
        case Scene::Colosseum:
            return &LoadingTipsData::flagSceneColosseumToField;
        default:
            return &LoadingTipsData::flagSceneUnkown;
    }
}

}  // namespace

std::optional<UILoadingBase::TipsList> UISceneLoading::GetTipsList() {
    if (!nowDisplayType || !Norwend::Zoz::DatabaseAsset::Initialized())
        return {};
    const Flag flag = FlagOf(*nowDisplayType, *prevDisplayType);
    TipsList list;
    for (const auto& row : Norwend::Zoz::DatabaseAsset::GetInstance().Database->LoadingTipsTable)
        if (row.*flag && (!row.degreeOfProgress || row.degreeOfProgress == nowTutorialState) && row.tips)
            list.push_back(row.tips);
    return list;
}
