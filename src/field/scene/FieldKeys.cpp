/*
 * Turns the keys that went down in a frame into what happens in the field. OnUpdate runs through a
 * row of checks that grow stricter, and each step relies on those before it: pictures need only
 * that nobody is typing, chat that no dialog is open, gestures and the menu key an area, and
 * windows and the camera that no menu is active. Switching the menu and taking a picture have to
 * wait for a later moment, so they run as routines that the scene starts. Pictures of the screen
 * and pictures handed over as PNG data get their names in the same way.
 */
#include "FieldKeys.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "core/input/FieldKeyBindInfoManager.h"
#include "core/input/KeyInputTransfer.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/AppFolders.h"
#include "engine/Input.h"
#include "engine/InputField.h"
#include "engine/Log.h"
#include "engine/Screen.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/scene/AvatarScene.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldTouch.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/GameSettings.h"
#include "masterdata/TextOf.h"
#include "models/chat/ChatLogModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_chattype.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/map/UIExpandMap.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/menu/UIPcKeyboardHelpWindow.h"
#include "ui/features/sharing/UISnsPhotoModeWindow.h"
#include "ui/widgets/UIFold.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

// The binding is looked up at each call, so a key that the player has bound anew counts at once.
static bool WentDown(FieldActionType action) {
    return Input::WentDown(FieldKeyBindInfoManager::GetInstance()->GetKeyCode(action));
}
// The key that closes windows closes the menu, too, but never opens it.
static bool ClosesMenu() {
    // Without an open menu this ends before the key is looked at, so the press stays with whatever
    // else closes windows.
    const auto menu = WindowManager::GetWindow<UIGameMenu>();
    return menu && menu->IsOpen() && KeyInputTransfer::GetInstance().GetKey(FieldActionType::CloseWindow) &&
           WentDown(FieldActionType::CloseWindow);
}

void FieldKeys::OnUpdate() {
    auto& keys = KeyInputTransfer::GetInstance();
    // This comes before all else, because the letters being typed may be bound to actions as well.
    if (InputField::selection)  // the player writes
        return;
    // Stands above the checks for dialogs and special scenes, so that a picture can be taken of
    // these, too.
    if (keys.GetKeyOnHeatTime(FieldActionType::ScreenShot)) {
        keys.ResetHeatTime();
        CallScreenShot();
    }
    if (AvatarScene::IsAvatarScene() || CommonDialogManager::IsCommonDialogOpened())
        return;
    if (FieldScene::IsPlayingSpecialScene())  // what opened now would only be seen later, over something else
        return;
    if (!scene_.IsNorwendBattleScene())  // which has keys of its own
        UIChatWindow::OpenChatFromShortcutKey();
    if (!scene_.IsAreaScene())
        return;
    // Gestures and the menu key come before the check for an active menu. Behind it, the key could
    // no longer close the menu that it has opened.
    CharacterEmotion();
    if ((keys.GetKey(FieldActionType::Menu) && WentDown(FieldActionType::Menu)) || ClosesMenu())
        scene_.Start(SwitchGameMenu());
    if (WindowManager::IsActivedMenu())
        return;
    OpenWindows();
    TurnCamera();
}

// The angle grows with the time that a key is held and not with the number of frames: an axis of 1
// over a frame of 0.02 seconds turns the camera by 1 * 90 * 0.02 = 1.8 degrees.
void FieldKeys::TurnCamera() {
    constexpr float kDegreesPerSecond = 90;
    auto* camera = CameraUtil::Control<FieldCameraControl>();
    if (!camera || !camera->EnableInteractive)
        return;
    const auto& keys = KeyInputTransfer::GetInstance();
    const auto turn = [&](FieldActionType forth, FieldActionType back) {
        return keys.GetAxis(forth, back) * kDegreesPerSecond * Time::Delta();
    };
    // At 0 the angle isn't set at all, so a frame without these keys leaves the camera as it is.
    if (const float up = turn(FieldActionType::CameraUp, FieldActionType::CameraDown); up != 0)
        camera->SetVerticalAngle(camera->VerticalAngle + up);
    // The signs differ: up adds to the vertical angle, while right takes away from the horizontal
    // one.
    if (const float right = turn(FieldActionType::CameraRight, FieldActionType::CameraLeft); right != 0)
        camera->SetHorizontalAngle(camera->HorizontalAngle - right);
}

// FieldManager takes IsEnable from the player while an area changes and gives it back in Arrive,
// so until then these keys open nothing.
static bool CanOpenWindows() {
    const auto field = FieldManager::GetInstance();
    return field && field->Self && field->Self->IsEnable && !WindowManager::IsActivedMenu();
}
// New players get the menu in a lesson, and may have read of its key before.
static void TellWhenMenuComes() {
    using Models::UserFlagKey;
    const std::string text = TextOf("DIC_FIELD_MENU_COMES_LATER");
    // The newest text is compared with the one in First, so pressing the key again and again
    // doesn't fill the list with the same notice.
    auto& notices = Models::FieldNotificationModel::Get();
    if (Models::UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)
            ->GetFlag(UserFlagKey::IndexMenuItemFieldMenuButton) &&
        notices.First() != text)
        notices.Add(text);
}
// The usual key is that which leads back, too: one frame later it is known whether it has. It opens the menu for
// whoever has a button for it.
Routine FieldKeys::SwitchGameMenu() {
    // Kept from before the wait, to compare with the frame in which the way back was last used.
    // For a press in frame 100, a use in 100 or 101 ends the routine, while one in 99 belongs to
    // an earlier press and doesn't count.
    const auto pressedAt = Time::Frame();
    co_await NextFrame();
    if (UIAndroidBackEventListener::usedAt >= pressedAt)
        co_return;
    // Looked up only after the wait, since a window may have come or gone in that frame.
    const auto menu = WindowManager::GetWindow<UIGameMenu>();
    const auto field = WindowManager::GetWindow<UIFieldMenu>();
    // One press does one thing: it puts away a fold if there is one, and only otherwise closes or
    // opens the menu. In the field a fold goes away even when CanOpenWindows would say no.
    if (menu && menu->IsOpen()) {
        if (!UIFold::PutOneAway(menu->GetObject()))
            menu->OnClickClose();
    } else if (field && !UIFold::PutOneAway(field->GetObject()) && CanOpenWindows()) {
        if (field->gameMenuButton->IsActive())
            field->OnClickGameMenu();
        else
            TellWhenMenuComes();
    }
}
// A running autopilot can be stopped at any time; only for a new one is the model asked, and then
// the map opens.
static void SwitchAutopilot() {
    const auto autopilot = AutopilotManager::GetInstance();
    if (autopilot && autopilot->IsAutopilotActive())
        FieldManager::AbortAutopilot();
    else if (Models::NorwendFacilityInstallModel::Get().IsEnableAutopilot())
        UIExpandMap::OpenForAutoPatrol();
}

// Each of them closes by the same key. Nobody looks at a map while he is taken elsewhere.
void FieldKeys::OpenWindows() {
    if (!CanOpenWindows())
        return;
    // The order is the precedence: when several keys are due in one frame, the first in this table
    // wins and the others open nothing.
    static constexpr std::pair<FieldActionType, void (*)()> kWindows[] = {
        {FieldActionType::AutoMove, &SwitchAutopilot},
        {FieldActionType::Help, &UIPcKeyboardHelpWindow::Show},
        {FieldActionType::ExpandMap, &UIExpandMap::OpenFromField},
        {FieldActionType::SnsPhotoMode, &UISnsPhotoModeWindow::EnterPhotoMode},
        {FieldActionType::SwitchDisplayHUD, &UISnsPhotoAutoMoveWindow::Switch}};
    auto& keys = KeyInputTransfer::GetInstance();
    for (const auto& [action, open] : kWindows)
        if (keys.GetKeyOnHeatTime(action)) {
            keys.ResetHeatTime();
            return open();
        }
}

// The player's own gestures are chosen in the window of gestures; these five are everybody's.
void FieldKeys::CharacterEmotion() {
    static constexpr std::pair<FieldActionType, const char*> kGestures[] = {
        {FieldActionType::Emotion1, "EMOTION_KEYBOARD_NO_01"},
        {FieldActionType::Emotion2, "EMOTION_KEYBOARD_NO_02"},
        {FieldActionType::Emotion3, "EMOTION_KEYBOARD_NO_03"},
        {FieldActionType::Emotion4, "EMOTION_KEYBOARD_NO_04"},
        {FieldActionType::Emotion5, "EMOTION_KEYBOARD_NO_05"}};
    const auto field = FieldManager::GetInstance();
    for (const auto& [action, setting] : kGestures)
        if (field && KeyInputTransfer::GetInstance().GetKey(action)) {
            const auto code = GameSettings::Get<std::uint32_t>(setting, 0, "0");
            if (const auto emotion = Models::ItemInventoryModel::IsContainsEmotionData(code))
                field->Touches->RequestEmotion(*emotion);
            // Ends the search even if the player doesn't own the gesture, so with the first and
            // third keys held only the first is considered.
            return;
        }
}

// ---- Pictures

void FieldKeys::CallScreenShot() {
    scene_.Start(ScreenShot());
}
// The texts give its name: it stays in the folder whatever they say, and beside earlier ones.
static std::filesystem::path NextPicture() {
    // A separator in a text would lead into another folder, so "10/05" becomes "10-05". A text
    // that is just "." or ".." would mean the folder itself or the one above, and is replaced as a
    // whole.
    const auto part = [](std::string text) {
        std::replace_if(
            text.begin(), text.end(), [](char sign) { return sign == '/' || sign == '\\'; }, '-');
        return text == "." || text == ".." ? std::string("Norwend") : text;
    };
    // The text holds only the pattern for the time; the braces around it make it a format for
    // argument 0.
    const std::string time = FormatText("{0:" + TextOf("DIC_PHOTO_FILENAME_TIME") + "}", LocalTime::Now());
    const auto folder = AppFolders::Documents() / part(TextOf("DIC_PHOTO_FOLDER_NAME"));
    const std::string name = part(TextOf("DIC_PHOTO_FILENAME_PREFIX") + time);
    auto file = folder / (name + ".png");
    // The first picture has no number: name.png is followed by name_2.png and name_3.png. Nothing
    // is created here, so asking twice without writing gives the same path.
    for (int i = 2; std::filesystem::exists(file); ++i)
        file = folder / (name + "_" + std::to_string(i) + ".png");
    return file;
}
std::filesystem::path FieldKeys::SavePicture(const std::string& png) {
    const auto file = NextPicture();
    std::filesystem::create_directories(file.parent_path());
    Files::Write(file, png);
    return file;
}
Routine FieldKeys::ScreenShot() {
    // The picture is of what is shown, so the frame has to be drawn to its end first.
    co_await EndOfFrame();
    const auto file = NextPicture();
    // Written for success and replaced in the catch, so that one line goes to the chat either way.
    std::string message = FormatText(TextOf("DIC_PHOTO_CHAT_SAVE"), file.string());
    try {
        std::filesystem::create_directories(file.parent_path());
        Screen::SaveShown(file);
    } catch (const std::exception& mistake) {
        Log::Warning(mistake.what());
        message = TextOf("DIC_PHOTO_SAVE_FAILE");
    }
    Models::ChatLogModel::Get().AddChatLog(Network::mission_protocol::enum_chattype::system, {}, 0, 0,
                                           TextOf("DIC_PHOTO_CHAT_NAME"), message);
}

}  // namespace Norwend::Zoz
