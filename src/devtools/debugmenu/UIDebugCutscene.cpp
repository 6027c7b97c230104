/*
 * Plays a cutscene picked by chapter and race number. Opening the page brings back the numbers
 * used last; a click parses and saves both, then runs a routine that waits for the asset files,
 * closes the window and hands the playback over to the field.
 */
#include "UIDebugPageBase.h"
#include "app/GameMainObject.h"
#include "core/assets/AssetBundlePath.h"
#include "core/assets/ResourcesPath.h"
#include "direction/cutscenes/CutsceneManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "field/scene/FieldScene.h"

using namespace Norwend::Zoz;

// Plays the cutscene of a chapter, as one of the peoples sees it.
class UIDebugCutscene : public UIDebugPageBase {
private:
    static constexpr const char *kChapter = "CutsceneInput_Capter", *kRace = "CutsceneInput_Race";
    void OnOpen() override {
        CutsceneInput_Capter->SetValue(Load(kChapter, "0000000"));
        CutsceneInput_Race->SetValue(Load(kRace, "00"));
    }
    void OnClickPlayCutscene();
    Routine Play(int chapter, int race);

    Bound<InputField> CutsceneInput_Capter{kChapter}, CutsceneInput_Race{kRace};
    Handler onPlay_{"OnClickPlayCutscene", this, &UIDebugCutscene::OnClickPlayCutscene};
};
COMPONENT(UIDebugCutscene);

void UIDebugCutscene::OnClickPlayCutscene() {
    // Both inputs are read before either is tested, so a bad chapter does not keep the race from
    // being saved.
    const auto chapter = TryParseAndSave(kChapter, *CutsceneInput_Capter);
    const auto race = TryParseAndSave(kRace, *CutsceneInput_Race);
    if (chapter && race)
        Run("Looking for it...", Play(*chapter, *race));
}
Routine UIDebugCutscene::Play(int chapter, int race) {
    std::vector<std::string> files;  // for everybody, and for the people
    // Race 0 stands for the file that everybody shares. A race of 2 therefore asks for the files
    // of 0 and 2.
    for (const int of : {0, race})
        files.push_back(AssetBundlePath::ToRelativePath(ResourcesPath::GetCutsceneFilePath(chapter, of)));
    // The wait comes before closing, so the page stays open while the files are being looked for.
    co_await ExpectScene(files);
    CloseWindow();
    // Copies the two numbers, because the action may run after this routine and its parameters are
    // gone.
    const auto play = [=] {
        // If there is no cutscene manager at that moment, nothing is played.
        if (const auto cutscenes = CutsceneManager::GetInstance())
            FieldScene::GetInstance()->Start(cutscenes->PlayFromLoadScreen(chapter, race, false, true));
    };
    ActionInField({GameMainObject::GetInstance().Get(), play});
}
