#include "engine/Input.h"
#include "engine/InputField.h"
#include "tests/GameTest.h"
#include "ui/widgets/UICountChooser.h"

class CountChooserTest : public GameTest, public Tracked {
public:
    void Note(int count) { told += std::to_string(count) + " "; }

protected:
    std::string told;
};

// Prices stand beside it: they follow each key, and the number stays as it is written until it is finished.
TEST_F(CountChooserTest, ANumberCountsWhileItIsWritten) {
    auto& chooser = MakeBuiltIn<UICountChooser>(ui, "UI/Kit/Count.prefab");
    chooser.Setup(2, 50, 5);
    chooser.OnChange = {this, &CountChooserTest::Note};
    auto& field = *chooser.GetObject().FindBelow<InputField>();
    field.SetSelected(true);
    field.Type(Input::kDeleteBack);
    for (const char* key : {"1", "2", "3"})
        field.Type(key);
    EXPECT_EQ(told, "2 12 50 ");
    EXPECT_EQ(field.Value(), "123");
    field.SetSelected(false);
    EXPECT_EQ(field.Value(), "50");
}
