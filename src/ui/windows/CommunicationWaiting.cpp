#include "CommunicationWaiting.h"

#include "WindowManager.h"
#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Construction.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"

// Stands beside a component that waits and tells when it is hidden.
class WaitWatch : public Component {
public:
    Event<> onHidden;

private:
    void OnHidden() override { onHidden.Raise(); }
};
COMPONENT(WaitWatch);
COMPONENT(CommunicationWaiting);

namespace {

struct Openers {
    int count = 0;
    unsigned generation = 0;
};
Openers& Now() {
    static auto& openers = Instances::Slot<Openers>();
    return openers;
}

void WithWindow(const WindowManager::WindowAction<CommunicationWaiting>& action) {
    WindowManager::PerformedToCreateAndWindow<CommunicationWaiting>(action);
}

}  // namespace

// ---- For all who wait

void CommunicationWaiting::OpenWnd(const std::string& text) {
    ++Now().count;
    WithWindow([text](CommunicationWaiting& window) {
        window.Open();
        window.Setup(text);
    });
}

void CommunicationWaiting::CloseWnd() {
    Now().count = std::max(0, Now().count - 1);
    if (!IsWaiting())
        WindowManager::Close(WindowIndex::CommunicationWaiting);  // one that is still being made stays closed
}

CommunicationWaiting::Hold::Hold() : component_(Construction::now ? Construction::now->made : nullptr) {}

void CommunicationWaiting::Hold::Begin(const std::string& text) {
    if (isOpen_ && generation_ == Generation())
        return;
    if (component_)
        component_->GetObject().Require<WaitWatch>().onHidden.Add(this, &Hold::End);
    isOpen_ = true;
    generation_ = Generation();
    OpenWnd(text);
}

void CommunicationWaiting::Hold::BeginForAnswer() {
    Begin();
    limit_.Begin({this, &Hold::End});
}

void CommunicationWaiting::Hold::End() {
    limit_.End();
    if (std::exchange(isOpen_, false) && generation_ == Generation())
        CloseWnd();
}

void CommunicationWaiting::ForceClose() {
    if (!IsWaiting())
        return;
    Now().count = 0;
    ++Now().generation;
    WindowManager::Close(WindowIndex::CommunicationWaiting);
}

unsigned CommunicationWaiting::Generation() {
    return Now().generation;
}

bool CommunicationWaiting::IsWaiting() {
    return Now().count > 0;
}

void CommunicationWaiting::SetProgress(float progress, const std::string& addText) {
    WithWindow([=](CommunicationWaiting& window) { window.SetProgressText(progress, addText); });
}

// ---- The window

void CommunicationWaiting::Open() {
    // Asked for before the window was there, and answered meanwhile.
    if (IsWaiting() && (!IsOpen() || isDuringCloseAnimation()))
        WaitOverlay::Open();
}

void CommunicationWaiting::Close() {
    if (!IsWaiting() && IsOpen())
        WaitOverlay::Close();
}

void CommunicationWaiting::Setup(const std::string& text) {
    loadLabel->text = loadLabelText = text;
    loadAddLabelText.clear();
    masterProgress = nowProgress = 0;
    for (auto& band : widgets)
        band.GetObject().SetActive(!text.empty());
}

void CommunicationWaiting::SetProgressText(float progress, const std::string& addText) {
    loadAddLabelText = addText;
    masterProgress = progress;
}

void CommunicationWaiting::OnFrame() {
    if (nowProgress >= masterProgress)
        return;
    nowProgress = std::min(nowProgress + NEXT_FRAME_TIME, masterProgress);
    loadLabel->text =
        FormatText("{0} : {1}% {2}", loadLabelText, static_cast<int>(nowProgress * 100), loadAddLabelText);
}
