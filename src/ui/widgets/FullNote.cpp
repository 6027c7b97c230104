/*
 * Compares the length of the text with the field's limit in each frame, and touches the note only
 * when it has to appear or go.
 */
#include "core/NorwendBehaviour.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Utf8.h"

// Says how much a field takes, once the player has written as much.
class FullNote : public NorwendBehaviour {
private:
    void OnFrame() override;
    Bound<Label> note{"note"};
};
COMPONENT(FullNote);

void FullNote::OnFrame() {
    const auto& field = GetObject().Get<InputField>();
    const int limit = field.characterLimit;
    // The limit counts UTF-16 units, so a character beyond the basic plane, such as an emoji,
    // takes two of them.
    const bool isFull = field.IsSelected() && limit > 0 && field.validation == InputField::Validation::None &&
                        Utf8::Utf16Length(field.Value()) >= static_cast<std::size_t>(limit);
    if (isFull == note->GetObject().IsActive())
        return;
    note->text = FormatText("{0} max", limit);
    note->GetObject().SetActive(isFull);
}
