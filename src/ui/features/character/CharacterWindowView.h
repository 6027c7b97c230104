/*
 * Declares the part of the character window that shows one character: its texts and stars, its
 * model with the weapon switches, and the buttons. A display call takes a shared character, and
 * its variants add a costume code or a list of avatar codes to be shown in place of what is worn.
 * What is tried on lives apart from the character, as one value for what is wanted and one for
 * what is shown. The click handlers and widgets are tied to this object by text names.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/character/CharacterInventoryInfo.h"

class Button;
class CharacterWindow;
class EquipmentSlotsController;
class Label;
class Sprite;
class UIAvatarComponent;
class UINotificationBadgeController;
class UIRarityStarsTable;

// The chosen character of the character window: its name and stars, its model, and the buttons around it.
class CharacterWindowView : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Codes = std::vector<std::uint64_t>;

    // Public, unlike the widgets bound further down, so code outside the view can reach this group
    // directly.
    Bound<SceneObject> LeftButtonsRoot{"LeftButtonsRoot", Absent};

    // Shows somebody, with the panel of the present tab.
    void SetDisplayCharacter(const Shared<Character>& character, bool isForceAvatarLoad, bool resetCam);
    // Takes one costume by its code, where the next method takes a whole list of avatar codes;
    // Fitting has a field for each of these two cases.
    void SetDisplayCharacterForOutfitWindow(const Shared<Character>& character, std::uint64_t costumeCode);
    void SetDisplayCharacterWithOverrideAvatarData(const Shared<Character>& character, const Codes& avatarData);
    void RefreshDisplayingCharacterModel(bool resetFitting);  // true: nothing is tried on any more
    // Resets the wanted fitting and leaves shownFitting_ and the model alone. If costume 7 was
    // wanted and shown, fitting_ goes back to code 0 while shownFitting_ still says 7, and that
    // difference remains for the next display to find.
    void EndFitting() { fitting_ = {}; }                      // the next look at the character shows it

    void LoadAvatar(const Shared<Character>& character, bool isForceLoad, bool resetCam);
    void UnloadAvatar();
    bool UnChangeableModel() const;  // there is no room for a model now
    // Answers from the flag without looking at the model, so code that loads or unloads the avatar
    // has to keep the flag in step.
    bool IsAvatarLoaded() const { return isAvatarLoaded_; }
    SceneObject* ModelRoot() const;
    SceneObject* AvatarPlace() const;  // the widget that shows it

    void RefreshStoryStatus();
    // The callback may be left out, and is then an empty one.
    void Favorite(const Callback<>& onFavoritedCharacter = {});  // keeps a beast that has been grown

private:
    CharacterWindow& Window() const;
    // Gives a reference and not a copy: code that needs the character after a wait or in a
    // callback has to take its own Shared.
    const Shared<Character>& Active() const;
    void ShowName(const Character& character);
    void ShowButtons(const Character& character);
    void ShowHatButtons(const Character& character);
    void ShowFavoriteButton(const Character& character);
    void ShowVoice(const Character& character);
    // The person is handed over beside the data because it need not be the data's own: a costume
    // can bring another person with it.
    void OnAvatarLoaded(const NorwendData::CharacterData& data, Ptr<const NorwendData::PersonTableData> person);
    void Hide(std::size_t part, bool isHidden);
    // The callback is taken by value, since a routine outlives the call that started it and a
    // reference to the caller's callback could be dead when it resumes.
    Routine ChangeFavorite(bool isFavorite, Callback<> onDone);

    void OnClickStory();
    void OnClickCrossStory();
    void OnClickTestVoice();
    void OnClickChangeName();
    void OnClickInvisibleCap();
    void OnClickCommonAccessory();
    void OnClickFavorite();
    void OnClickZuzeRevova();
    void OnClickStyleButton();
    void OnClickLookEnhanceValue();
    void OnChangeName(const std::string& name);
    void OnStyleWindowClose(const Shared<Character>& lastSelectedCharacter);

    // The names are plain strings, so renaming a field does not change what it is bound to, and
    // the compiler can't notice a mismatch.
    Bound<Label> characterNameLabel{"characterNameLabel"};
    Bound<UIRarityStarsTable> rarityStarsTable{"rarityStarsTable"}, favorabilityStarsTable{"favorabilityStarsTable"};
    Bound<UIAvatarComponent> avatarDisplay{"avatarDisplay"};
    Bound<EquipmentSlotsController> equipmentSlotsController{"equipmentSlotsController", Absent};
    Bound<SceneObject> cvObject{"cvObject", Absent};
    Bound<Label> cvLabel{"cvLabel"};
    Bound<Button> cvButton{"cvButton", Absent};
    Bound<Button> CharacterStoryButton{"CharacterStoryButton"}, CharacterCrossStoryButton{"CharacterCrossStoryButton"};
    Bound<UINotificationBadgeController> characterStoryNotification{"characterStoryNotification", Absent},
        characterCrossStoryNotification{"characterCrossStoryNotification", Absent};
    Bound<SceneObject> selectCharacterStyleButton{"selectCharacterStyleButton", Absent},
        outfitButton{"outfitButton", Absent}, CharacterChangeNameButton{"CharacterChangeNameButton", Absent},
        CharacterFavoriteButton{"CharacterFavoriteButton", Absent}, InvisibleCapButton{"InvisibleCapButton", Absent},
        invisibleCommonAccessoryButton{"invisibleCommonAccessoryButton", Absent};
    Bound<Sprite> CharacterFavoriteSprite{"CharacterFavoriteSprite", Absent},
        InvisibleCapSprite{"InvisibleCapSprite", Absent},
        invisibleCommonAccessorySprite{"invisibleCommonAccessorySprite", Absent};
    Bound<Button> zuzeRevovaButton{"zuzeRevovaButton", Absent}, enhanceValueButton{"enhanceValueButton", Absent};

    Handler onClickStory_{"OnClickStory", this, &CharacterWindowView::OnClickStory, Absent},
        onClickCrossStory_{"OnClickCrossStory", this, &CharacterWindowView::OnClickCrossStory, Absent},
        onClickTestVoice_{"OnClickTestVoice", this, &CharacterWindowView::OnClickTestVoice, Absent},
        onClickChangeName_{"OnClickChangeName", this, &CharacterWindowView::OnClickChangeName, Absent},
        onClickInvisibleCap_{"OnClickInvisibleCap", this, &CharacterWindowView::OnClickInvisibleCap, Absent},
        onClickCommonAccessory_{"OnClickCommonAccessory", this, &CharacterWindowView::OnClickCommonAccessory, Absent},
        onClickFavorite_{"OnClickFavorite", this, &CharacterWindowView::OnClickFavorite, Absent},
        onClickZuzeRevova_{"OnClickZuzeRevova", this, &CharacterWindowView::OnClickZuzeRevova, Absent},
        onClickStyle_{"OnClickStyleButton", this, &CharacterWindowView::OnClickStyleButton, Absent},
        onClickEnhance_{"OnClickLookEnhanceValue", this, &CharacterWindowView::OnClickLookEnhanceValue, Absent};

    // Code 0 with no list means that nothing is tried on. A list that is there but empty is a
    // different state from no list, and the defaulted comparison keeps the two apart.
    struct Fitting {  // what the player tries on, or has lent to the picture
        std::uint64_t costumeCode = 0;
        std::optional<Codes> avatar{};
        bool operator==(const Fitting&) const = default;
    };
    Fitting fitting_, shownFitting_;
    Shared<Character> displayed_;
    bool isAvatarLoaded_ = false;
};
