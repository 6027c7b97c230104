#include "UIDebugPageBase.h"
#include "app/GameMainObject.h"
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

    Bound<InputField> CutsceneInput_Capter{kChapter}, CutsceneInput_Race{kRace};
    Handler onPlay_{"OnClickPlayCutscene", this, &UIDebugCutscene::OnClickPlayCutscene};
};
COMPONENT(UIDebugCutscene);

void UIDebugCutscene::OnClickPlayCutscene() {
    const auto chapter = TryParseAndSave(kChapter, *CutsceneInput_Capter);
    const auto race = TryParseAndSave(kRace, *CutsceneInput_Race);
    if (!chapter || !race)
        return;
    CloseWindow();
    const auto play = [=] {
        if (const auto cutscenes = CutsceneManager::GetInstance())
            FieldScene::GetInstance()->Start(cutscenes->PlayFromLoadScreen(*chapter, *race, false, true));
    };
    ActionInField({GameMainObject::GetInstance().Get(), play});
}
