/*
 * Loads small layouts from text and reads which labels can be seen, to check when an empty list
 * says so. The note comes only after a delay, so a test waits 0.7 seconds for it, while two frames
 * are enough to see it go.
 */
#include "engine/Label.h"
#include "tests/GameTest.h"

class EmptyNoteTest : public GameTest {
protected:
    // What is written in the list now.
    static std::string Read(const SceneObject& list) {
        std::string words;
        // A label that is hidden adds nothing, so an empty result means that no words are seen,
        // not that there is no label.
        for (const auto* label : list.FindAllBelow<Label>())
            words += label->IsShown() ? label->text.Get() : "";
        return words;
    }
};

TEST_F(EmptyNoteTest, AnEmptyListSaysSoUntilSomethingIsInIt) {
    auto& list = LoadLayout(ui, "test", "List empty=\"No letters yet.\"");
    Frames(2);
    EXPECT_EQ(Read(list), "") << "it may still be on its way";
    Wait(0.7f);
    EXPECT_EQ(Read(list), "No letters yet.");
    list.FindChild("Content")->SetActive(false);  // as windows hide a list
    Frames(2);
    EXPECT_EQ(Read(list), "");
    list.FindChild("Content")->SetActive(true);
    auto& letter = Build<Label>(*list.FindDescendant("Content"), "letter");
    letter.text = "Welcome";
    Frames(2);
    EXPECT_EQ(Read(list), "Welcome");
}

TEST_F(EmptyNoteTest, AWindowMaySayItInWordsOfItsOwn) {
    const auto& window = LoadLayout(ui, "test", "Layers\n  List\n  EmptyText text=\"Your filter leaves nothing.\"");
    Wait(0.7f);
    EXPECT_EQ(Read(window), "Your filter leaves nothing.");
    window.Children().back()->SetActive(false);  // it is still waiting for the answer
    Wait(0.7f);
    EXPECT_EQ(Read(window), "");
}
