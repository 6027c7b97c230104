/*
 * Registers the builders of the title and the field, and puts the objects that outlast a scene
 * into the scene it is given. A builder runs when its scene is loaded and fills the root it
 * receives, with MakeScene supplying the windows, models and effects that both scenes need.
 * AddGame prepares everything without choosing a scene; StartGame adds the object that does.
 */
#include "GameScenes.h"

#include "app/GameMainObject.h"
#include "app/GraphicsConfig.h"
#include "app/MemoryWarningReceiver.h"
#include "app/NorwendSceneManager.h"
#include "app/TitleScene.h"
#include "core/input/InputWrapper.h"
#include "core/input/ScreenInputController.h"
#include "devtools/DebugConsole.h"
#include "devtools/DebugManager.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Interface.h"
#include "engine/Scene.h"
#include "field/scene/FieldScene.h"
#include "field/weather/LightController.h"
#include "sound/SoundManager.h"
#include "ui/features/login/TitleAndroidBackEventListener.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/widgets/UISwapReferenceFont.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonUIManager.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectCollisionHelper.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Zoz;

// A scene with windows of its own, which go with it. Gives the object of its effects.
template <class T>
static SceneObject& MakeScene(SceneObject& root) {
    auto& top = root.AddChild("Interface");
    top.Add<InterfaceRoot>();
    top.AddChild("Windows").Add<WindowManager>();
    top.AddChild("Models").Add<UIModelViewManager>();
    // The scene's own component follows the window and model managers, so both are in place when
    // it is added.
    top.Add<T>();
    top.Add<DebugOfScene>();
    return root.AddChild("Effects").Add<EffectRootController>().GetObject();
}

static void MakeFieldScene(SceneObject& root) {
    auto& sun = root.AddChild("Sun");
    sun.Add<Light>().range = 0;
    sun.Add<LightController>().EnableLightControl = true;
    Build<CameraRootComponent>(root, "CameraRoot");
    root.AddChild("Touches").Add<ScreenInputController>();
    // MakeScene returns the object named Effects, so the helper sits beside the
    // EffectRootController and not on the interface.
    MakeScene<FieldScene>(root).Add<EffectCollisionHelper>();
}

static void MakeTitle(SceneObject& root) {
    auto& behind = root.AddChild("Background");
    behind.Add<InterfaceRoot>();
    auto& picture = behind.AddChild("Picture");
    // The object is inactive while the component is added, so the template's path is set before it
    // first becomes active.
    picture.SetActive(false);
    picture.Add<TitleBackGround>().backgroundTemplate = "UI/Parts_Title/Prefab/TitleBackGround.prefab";
    picture.SetActive(true);
    behind.Add<TitleAndroidBackEventListener>();
    MakeScene<TitleScene>(root);
}

static void AddCommonInterface(SceneObject& root) {
    auto& top = root.AddChild("CommonInterface");
    top.SetPersistent();
    // The font's object is made under the same persistent parent, so it lasts as long as the
    // interface that refers to it.
    top.Add<InterfaceRoot>().font.Set(&UISwapReferenceFont::Make(top).GetObject());
    top.Add<CommonUIManager>();
    top.Add<CommonDialogManager>();
    top.Add<FadeManager>();
    top.Add<UIBadgeHeartbeat>();
    top.Add<WaitUIProcessController>();
    top.Add<NorwendSceneManager>();
    top.Add<DebugConsoleKey>();
    top.AddChild("TapEffects").Add<TapEffectController>();
    // The sound hangs from the root and not from the common interface, so it has to be made
    // persistent itself.
    root.AddChild("Sound").Add<SoundManager>().GetObject().SetPersistent();
}

void AddGame(Scene& scene) {
    scene.RegisterLoader(TitleScene::kName, MakeTitle);
    scene.RegisterLoader("FieldScene", MakeFieldScene);
    AddCommonInterface(scene.Root());
    scene.Root().AddChild("ResolutionSettings").Add<ResolutionSettings>();
    auto& main = scene.Root().AddChild("GameMainObject");
    // This must precede the Add calls below: on an active object the services would be live as
    // soon as they were added.
    main.SetActive(false);
    main.SetPersistent();
    main.Add<GameMainObject>();
    main.Add<InputWrapper>();
    main.Add<MemoryWarningReceiver>();
}

void StartGame(Scene& scene) {
    // Comes first, so that the loaders are registered and the common interface exists before
    // StartScene is added.
    AddGame(scene);
    scene.Root().AddChild("StartScene").Add<StartScene>();
}
