/*
 * Declares the loading screen for battles, which adds a stage and a tip icon to LoadingWindow.
 * SetUp is the way in and may be called without game data; after that, clicks on the tip lead
 * through OnClickNext and UpdateIcon to OnIconLoaded.
 */
#pragma once
#include "LoadingWindow.h"
#include "core/constants/NorwendSceneManagerGameSceneType.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Texture;
class TextureWidget;

namespace NorwendData {
struct NorwendBattleGameData;
}

// The loading screen of the battles between players' Norwends: the stage, and tips about it.
class UIKVBLoading : public LoadingWindow {
public:
    using GameSceneType = NorwendSceneManagerGameSceneType;
    // Followed by the stage's background code and a dot, this is how a file name in
    // backgroundTextures has to begin.
    static constexpr const char* BG_NAME_PREFIX = "kvb_loading";

    Setting<std::vector<std::string>> backgroundTextures{"backgroundTextures"};  // their paths
    Bound<TextureWidget> stageTexture{"stageTexture"}, defaultBackgroundTexture{"defaultBackgroundTexture"};
    Bound<Label> kvbStageNameLabel{"kvbStageNameLabel"}, kvbStageDescriptionLabel{"kvbStageDescriptionLabel"};
    Bound<TextureWidget> kvbTipsIcon{"kvbTipsIcon"};

    // With null gameData the stage's labels are hidden and the default background is shown; the
    // two scene types aren't used.
    void SetUp(GameSceneType prev, GameSceneType now, Ptr<const NorwendData::NorwendBattleGameData> gameData);

private:
    void SetupStage(Ptr<const NorwendData::NorwendBattleGameData> gameData);
    void OnClickNext();
    void UpdateIcon(const NorwendData::Tips* tip);
    void OnIconLoaded(Shared<Texture> icon);
    // The icon path of the latest tip, empty if it has none; an answer for another path is
    // ignored.
    std::string lastIconPath;
    Handler onClickNext_{"OnClickNext", this, &UIKVBLoading::OnClickNext};
};
