/*
 * Finds a layout or component by name, builds it, shows it, and builds it anew when something
 * below the UI folder changes. Show remembers the name and the newest file time; OnFrame compares
 * that time again at intervals and, on a change, destroys what is shown and calls ShowNow. Each
 * showing starts a Review, which waits for the window to fill itself, gives empty labels a caption
 * and logs what LayoutCheck finds.
 */
#include "LayoutViewer.h"

#include "GalleryWorld.h"
#include "LayoutCheck.h"
#include "core/assets/TemplateTable.h"
#include "engine/AppFolders.h"
#include "engine/Assets.h"
#include "engine/ComponentType.h"
#include "engine/DefaultLook.h"
#include "engine/Kit.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "ui/windows/WindowBase.h"

COMPONENT(LayoutViewer);

namespace fs = std::filesystem;

// The path of the layout that a name stands for; empty when it has none.
std::string LayoutViewer::FindLayout(const std::string& name) {
    // Returned without a look at the disk; Knows does that itself for paths.
    if (name.ends_with(".prefab"))
        return name;
    for (const WindowIndex index : Game::NewResources::AllWindows())
        if (const auto& entry = Game::NewResources::EntryOf(index); entry.windowClass == name)
            return std::string(entry.path) + ".prefab";
    // A file with the right name returns at once, while a file that mentions the class is only
    // remembered, so a matching file name wins even when it is met later.
    std::string ofClass;
    for (const auto& file : fs::recursive_directory_iterator(AppFolders::Content() / "UI")) {
        const std::string path = fs::relative(file.path(), AppFolders::Content());
        if (file.path().filename() == name + ".prefab")
            return path;
        if (!path.ends_with(".prefab"))
            continue;
        // The line break added to the text lets a match at its very end count and keeps the index
        // below in range. The space asked for after the name keeps Foo from matching FooBar.
        const std::string text = Files::Read(file.path()) + "\n", line = "\n  : " + name;
        if (const auto found = text.find(line); found != text.npos && std::isspace(text[found + line.size()]))
            ofClass = path;
    }
    return ofClass;
}

bool LayoutViewer::Knows(const std::string& name) {
    return FindType(name) ||
           (name.ends_with(".prefab") ? fs::exists(AppFolders::Content() / name) : !FindLayout(name).empty());
}
void LayoutViewer::Show(const std::string& name) {
    name_ = name;
    // Taken before anything is loaded, so a save in the meantime still shows as a change.
    change_ = LastChange();
    ShowNow();
}

void LayoutViewer::ShowNow() {
    auto& top = *GetObject().GetParent();
    const std::string path = FindLayout(name_);
    const auto* type = FindType(name_);
    if (!path.empty() && !path.starts_with("UI/Gallery/"))
        GalleryWorld::Require(top);
    // Null without a path or when the asset is no Prefab; then the component type has to do.
    const auto layout = path.empty() ? nullptr : std::dynamic_pointer_cast<Prefab>(Assets::Load(path));
    if (!layout && !type)
        throw std::invalid_argument("no component or layout '" + name_ + "'");
    shown_ = layout ? &layout->Make(top, false) : &Build(top, name_, *type, false);
    if (auto* window = shown_->Find<WindowBase>())
        window->Open();
    else
        shown_->SetActive(true);
    // An older review may still be waiting, and would go on to examine the new object as well.
    review_.Stop();
    review_ = Start(Review());
}

void LayoutViewer::OnFrame() {
    // Unscaled, so that saves are noticed even while the game's time stands still. The wait spares
    // walking the whole folder in each frame.
    const double now = Time::UnscaledNow();
    if (now < nextLook_)
        return;
    nextLook_ = now + 0.3;
    // The new time is stored before anything is rebuilt, so a layout that fails to show isn't
    // tried again until the next change.
    if (const auto change = LastChange(); change != std::exchange(change_, change)) {
        Kit::ReadAgain();
        if (shown_)
            shown_->DestroyNow();
        ShowNow();
    }
}

void LayoutViewer::FillTexts() {
    for (auto* label : shown_->FindAllBelow<Label>())
        if (const auto* object = &label->GetObject(); label->text->empty() && object->name != "title") {
            // A label on an object named Text takes the name of its parent, and an ending Label is
            // cut off: countLabel gives the caption of count.
            std::string name = object->name == "Text" ? object->GetParent()->name : object->name;
            if (name.ends_with("Label"))
                name.resize(name.size() - 5);
            label->text = DefaultLook::CaptionOf(name);
        }
}

Routine LayoutViewer::Review() {
    co_await Seconds(0.4f);  // by then its code has filled what it can
    // What was shown may be gone after any wait, so it is tested each time.
    if (shown_)
        FillTexts();
    co_await Seconds(0.2f);
    if (shown_)
        for (const std::string& problem : LayoutCheck::Problems(*shown_))
            Log::Warning(name_ + ": " + problem);
}

fs::file_time_type LayoutViewer::LastChange() {
    auto last = fs::file_time_type::min();
    std::error_code error;  // a file may go while it is saved
    // For a file that has vanished last_write_time returns the smallest time, which the maximum
    // ignores.
    for (const auto& file : fs::recursive_directory_iterator(AppFolders::Content() / "UI", error))
        last = std::max(last, file.last_write_time(error));
    return last;
}
