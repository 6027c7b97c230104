#pragma once
#include "AnswerLimit.h"
#include "WaitOverlay.h"

class Label;

// The overlay that keeps the player from acting while a server's answer is awaited.
class CommunicationWaiting : public WaitOverlay {
public:
    static constexpr float NEXT_FRAME_TIME = 0.003f;  // the most that the shown progress rises in a frame

    // One who waits, as a member of whoever asks: it ends by hand, at the latest with its owner. A component that is
    // hidden waits no longer: its routines have ended, too.
    class Hold : public Tracked {
    public:
        Hold();
        Hold(const Hold&) = delete;
        ~Hold() { End(); }
        void Begin(const std::string& text = "connecting...");  // once until it ends
        void BeginForAnswer();                                  // of the game server, which may never come
        void End();

    private:
        Component* const component_;  // whose member it is, if any
        bool isOpen_ = false;
        unsigned generation_ = 0;
        AnswerLimit limit_;
    };

    // Counts: it stays until each opener has closed it.
    static void OpenWnd(const std::string& text = "connecting...");
    static void CloseWnd();
    static void ForceClose();
    static unsigned Generation();  // grows with each ForceClose: what was opened before needs no closing
    static bool IsWaiting();
    static void SetProgress(float progress, const std::string& addText);  // 0 to 1

    Bound<Label> loadLabel{"loadLabel"};

    void Open() override;
    void Close() override;  // does nothing while somebody waits
    void Setup(const std::string& text);
    void SetProgressText(float progress, const std::string& addText);

private:
    void OnFrame() override;
    std::string loadLabelText, loadAddLabelText;
    float masterProgress = 0, nowProgress = 0;
};
