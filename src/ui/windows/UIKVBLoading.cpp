/*
 * Fills the loading screen of a battle with the stage's name, text and background and with a
 * random tip. SetUp prepares the stage, blanks the tip and then draws one through OnClickNext, the
 * same method that a click calls. A tip's icon is loaded asynchronously, and lastIconPath decides
 * whether an arriving picture still belongs to the tip on the screen.
 */
#include "UIKVBLoading.h"

#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/Rows.h"
#include "masterdata/Tips.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::DatabaseAsset;
using Norwend::Zoz::ResourcesPath;
using Norwend::Zoz::ResourceStore;

COMPONENT(UIKVBLoading);

void UIKVBLoading::SetUp(GameSceneType /*prev*/, GameSceneType /*now*/,
                         Ptr<const NorwendData::NorwendBattleGameData> gameData) {
    SetupStage(gameData);
    HideProgress();
    // Blank first: if there are no tips to draw from, OnClickNext returns early and no tip of an
    // earlier loading stays.
    ShowTip("", "");
    UIUtility::SetActive(kvbTipsIcon, false);
    OnClickNext();
}

void UIKVBLoading::SetupStage(Ptr<const NorwendData::NorwendBattleGameData> gameData) {
    UIUtility::SetActive(kvbStageNameLabel, static_cast<bool>(gameData));
    UIUtility::SetActive(kvbStageDescriptionLabel, static_cast<bool>(gameData));
    // Clears the last stage's picture; the loop below also takes an empty texture as a sign that
    // it must go on looking.
    stageTexture->texture = nullptr;
    if (gameData) {
        UIUtility::SetLabelText(kvbStageNameLabel, gameData->GameName());
        UIUtility::SetLabelText(kvbStageDescriptionLabel, gameData->description);
        // The dot ends the number: code 1 gives "kvb_loading1.", which fits "kvb_loading1.png" but
        // not "kvb_loading12.png".
        const std::string name = BG_NAME_PREFIX + std::to_string(gameData->loadingStageBackgroundCode) + ".";
        // Compares file names without their folders; a path with no slash is compared whole. The
        // first match that loads as a texture wins, and nothing is loaded after it.
        for (const std::string& path : backgroundTextures.Get())
            if (path.substr(path.rfind('/') + 1).starts_with(name) && !stageTexture->texture)
                stageTexture->texture = std::dynamic_pointer_cast<Texture>(Assets::Load(path));
    }
    // One of the two is shown: the stage's own picture, or the default when there is no game data,
    // no match or no texture.
    UIUtility::SetActive(stageTexture, static_cast<bool>(stageTexture->texture));
    UIUtility::SetActive(defaultBackgroundTexture, !stageTexture->texture);
}

void UIKVBLoading::OnClickNext() {
    const auto& battle = DatabaseAsset::GetInstance().Database->PartialDataKVB;
    // Without the battle tables the count is 0, as with an empty table, and the tip on the screen
    // stays as it is.
    const int count = battle ? static_cast<int>(battle->NorwendBattleLoadingTipsTable.size()) : 0;
    if (!count)
        return;
    // An even draw with no memory, so the same tip may come twice running. The result is an index,
    // so Range must leave out count itself.
    const auto& tip = battle->NorwendBattleLoadingTipsTable[static_cast<std::size_t>(Random::Range(0, count))];
    ShowTip("【" + std::string(tip.title) + "】", std::string(tip.text));
    UpdateIcon(&tip);
}

void UIKVBLoading::UpdateIcon(const NorwendData::Tips* tip) {
    const auto icon = tip->icon;
    const std::string path = icon && !icon->IsEmpty() ? ResourcesPath::GetIconTexPath(icon->type, icon->code) : "";
    const bool isThere = path == lastIconPath && kvbTipsIcon->texture;
    UIUtility::SetActive(kvbTipsIcon, !path.empty() && isThere);
    // Set before the load starts, since the callback compares against it; an empty path is kept
    // too, so that a tip without an icon turns away late pictures.
    lastIconPath = path;
    const auto store = ResourceStore::Instance();
    if (!path.empty() && !isThere && store)
        store->LoadResourceAsync<Texture>(path, {this, [this, path](Shared<Texture> texture) {
                                                     // The player may have gone on meanwhile: if A's
                                                     // picture arrives when B's path is the last one, it
                                                     // is dropped.
                                                     if (path == lastIconPath)
                                                         OnIconLoaded(std::move(texture));
                                                 }});
}

void UIKVBLoading::OnIconLoaded(Shared<Texture> icon) {
    // A failed load gives null, which hides the icon instead of showing an empty one.
    kvbTipsIcon->texture = icon;
    UIUtility::SetActive(kvbTipsIcon, static_cast<bool>(icon));
}
