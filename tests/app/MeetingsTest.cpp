#include <cmath>

#include "engine/Input.h"
#include "field/scene/FieldManager.h"
#include "models/login/UserInfoModel.h"
#include "protocol/SenderClient.h"
#include "tests/app/RoadGame.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

// Whatever takes the field's place while something else does: in the end the player walks and opens his menu.
class MeetingsTest : public RoadGame {
protected:
    MeetingsTest() {
        EnterField();
        frameSeconds = 0.05f;
    }

    void Begin(const std::string& what) {
        if (what == "journey")
            NetworkManager::GetInstance()->GetSender()->C2A_request_areamove(IsInVillage() ? 1021 : 1011);
        else
            world.Tell(what);
    }
    static bool IsInVillage() { return Norwend::Models::UserInfoModel::Get().MasterAreaCode() == 101; }

    // What a player does who wants to go on: he skips, taps, agrees, flees and comes back.
    void GoOn() {
        for (const std::string way :
             {"CommonDialog.Yes", "CommonDialog.Ok", "UIEventSceneMenu.OnClickSkip", "UICutsceneMenu.OnClickSkip",
              "UIDrama.OnClickSkip", "UIDrama.OnTouch", "UIActionEscape.OnClickEscape", "LoginWindow.OnClickBackGround",
              "UIWebViewWindow.OnClickClose"}) {
            ButtonPress press(scene.Root(), way);
            const bool isThere = IsSeen(way.substr(0, way.find('.')).c_str());
            for (int frame = 0; isThere && frame < 12 && !press.IsDone(); ++frame)
                Frame();
        }
    }
    bool CanWalk() {
        const auto field = FieldManager::GetInstance();
        if (!IsInField() || !field || !field->Self || !field->Self->IsEnable || UIDrama::IsDramaMode ||
            NorwendSceneManager::GetInstance()->IsLoading())
            return false;
        const Vector3 before = field->Self->GetObject().Position();
        Input::TouchBegins(0, {400, 300});
        for (int frame = 0; frame < 20; ++frame) {
            Input::TouchMoves(0, {400, 300 + std::min(frame, 10) * 20.0f});
            Frame();
        }
        Input::TouchEnds(0);
        Frame();
        return field->Self && Distance(field->Self->GetObject().Position(), before) > 0.5f;
    }
};

TEST_F(MeetingsTest, TheFieldComesBackWhateverMeets) {
    static constexpr const char* kAll[] = {"battle start 1001", "story scene 1001", "story scene 77",
                                           "story scene 2000000100", "story drama 2", "field move", "journey",
                                           "area close"};
    int shift = 0;
    for (const char* first : kAll)
        for (const char* second : kAll) {
            const float apart = 0.4f * static_cast<float>(shift++ % 6);
            const auto begin = std::chrono::steady_clock::now();
            SCOPED_TRACE(std::string(first) + ", after " + std::to_string(apart) + " s " + second);
            Begin(first);
            for (float passed = 0; passed < apart; passed += frameSeconds) {
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
                Frame();
            }
            Begin(second);
            for (int frame = 0; frame < 10; ++frame)
                Frame();
            EXPECT_TRUE(Until([&] { return CanWalk() || (GoOn(), false); }, std::chrono::seconds(30))) << Shown();
            Press("UIFieldMenu.OnClickGameMenu");
            Press("UIGameMenu.OnClickClose");
            std::printf("%s + %.1f %s: %.1f s\n", first, apart, second,
                        std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
            if (HasFailure())
                return;
        }
}
