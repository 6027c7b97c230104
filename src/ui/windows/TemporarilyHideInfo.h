#pragma once
#include <map>
#include <vector>

#include "core/assets/TemplateTable.h"
#include "engine/Ref.h"

class WindowBase;

// A part of the screen that others want out of the way. Each of them registers in a numbered category; what a category
// does to the target ends with its last user, in whatever order they come and go. Users that are destroyed leave by
// themselves. Changes show at the next frame, so that nothing blinks when one user replaces another.
class TemporarilyHideInfo {
public:
    virtual ~TemporarilyHideInfo() = default;

    bool IsRegistererd(int categoryIndex) const { return RegistererdCount(categoryIndex) > 0; }
    int RegistererdCount(int categoryIndex) const;
    void Register(WindowBase* user, int categoryIndex);
    void Unregister(WindowBase* user, int categoryIndex);
    void Reset(int categoryIndex);
    void ResetAll();
    void OnUpdate();
    void Refresh(int categoryIndex) { OnCountUpdate(categoryIndex); }  // at once, whatever has changed
    void RefreshAll();

protected:
    virtual void OnCountUpdate(int categoryIndex) = 0;
    virtual bool IsForWhole(int /*categoryIndex*/) const { return true; }  // hides the whole target
    bool IsWholeShown() const;

private:
    struct CategoryInfo {
        std::vector<Ref<WindowBase>> users;
        bool wasRegistererd = false;  // at the last frame
    };
    std::map<int, CategoryInfo> RegistererdCategoryDic;
};

// The marks over the objects of the world.
class TemporarilyHide3DUIInfo : public TemporarilyHideInfo {
    void OnCountUpdate(int categoryIndex) override;
};

class TemporarilyHideBattleUIInfo : public TemporarilyHideInfo {
    void OnCountUpdate(int categoryIndex) override;
};

// A window. It must be open to change; one that opens takes the state of things at once.
class TemporarilyHideWindowInfo : public TemporarilyHideInfo {
public:
    using WindowIndex = Game::NewResources::WindowIndex;
    static std::unique_ptr<TemporarilyHideWindowInfo> Make(WindowIndex target);

protected:
    void OnCountUpdate(int categoryIndex) override;
    virtual void Apply(WindowBase& window, int categoryIndex);

private:
    WindowIndex Target{};
};

class FieldMenuTemporarilyHideInfo : public TemporarilyHideWindowInfo {
public:
    static constexpr int OpenFieldMenuBar = 1, ForceCloseFieldMenuBar = 2, SwitchHomeButton = 3,
                         HideFieldUIElements = 4;

private:
    void Apply(WindowBase& window, int categoryIndex) override;
    bool IsForWhole(int categoryIndex) const override { return categoryIndex < 1 || categoryIndex > 4; }
};

class GameMenuTemporarilyHideInfo : public TemporarilyHideWindowInfo {
public:
    static constexpr int CloseState = 1, CloseCurrencyMenuDisplayStatus = 2, DisableCloseButton = 3;

private:
    void Apply(WindowBase& window, int categoryIndex) override;
    bool IsForWhole(int categoryIndex) const override { return categoryIndex < 1 || categoryIndex > 3; }
};

class GuildWindowTemporarilyHideInfo : public TemporarilyHideWindowInfo {
public:
    static constexpr int HideGuildCurrency = 1;

private:
    void Apply(WindowBase& window, int categoryIndex) override;
    bool IsForWhole(int categoryIndex) const override { return categoryIndex != HideGuildCurrency; }
};

class CharacterWindowTemporarilyHideInfo : public TemporarilyHideWindowInfo {
public:
    static constexpr int HideFilterButton = 1, HideSortButton = 2;

private:
    void Apply(WindowBase& window, int categoryIndex) override;
    bool IsForWhole(int categoryIndex) const override { return categoryIndex < 1 || categoryIndex > 2; }
};
