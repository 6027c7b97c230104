/*
 * Reads the commands out of a row's text and carries them out. Run offers each word to the drama's
 * own analysis and then to Execute, which finds it in the keyword table: an order is called at
 * once, a work is put into deferred_. After the whole text, Run waits until the drama is neither
 * paused nor hidden, awaits the work and at last starts the scene in chain_. Orders steer this
 * through IsPause and chain_, so both have to be set before Run gets that far.
 */
#include "DramaCommands.h"

#include "app/GameMainObject.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "ui/features/drama/UIDrama.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// A word is that command whose keyword it begins with, the first one in this order.
const DramaCommands::Command DramaCommands::kCommands[] = {
    {"/chain_drama", &DramaCommands::Chain},
    {"/pause_on", &DramaCommands::PauseOn},
    {"/pause_off", &DramaCommands::PauseOff},
    {"/filter_on", &DramaCommands::FilterOn},
    {"/filter_off", &DramaCommands::FilterOff},
    {"/if_chain_drama", &DramaCommands::ChainIf},
    {"/random_chain_drama", &DramaCommands::ChainAnywhere},
    {"/fade", nullptr, &DramaCommands::Fade},
    {"/effect", nullptr, &DramaCommands::Effect},
    {"/ui_effect", &DramaCommands::UiEffect},
    {"/env_anim", nullptr, &DramaCommands::EnvironmentClip},
    {"/flash_anim_back", nullptr, &DramaCommands::BackFlashClip},
    {"/flash_anim", nullptr, &DramaCommands::FlashClip},
    {"/old_tale", &DramaCommands::OldTale},
    {"/set_post_effect", &DramaCommands::SetPostEffect},
    {"/play_se", &DramaCommands::PlaySe},
    {"/play_bgm", &DramaCommands::PlayBgm},
    {"/end_bgm", &DramaCommands::EndBgm},
    {"/play_movie", nullptr, &DramaCommands::PlayMovie},
    {"/play_npc_join", &DramaCommands::PlayNpcJoin},
    {"/play_story_npc_join", &DramaCommands::PlayStoryNpcJoin},
    {"/stop_all", &DramaCommands::Nothing},
    {"/restart_all", &DramaCommands::Nothing},
    {"/description", nullptr, &DramaCommands::Description},
    {"/config", &DramaCommands::Configure},
    {"/reset_balloon", nullptr, &DramaCommands::ResetBalloon},
    {"/load_end", nullptr, &DramaCommands::LoadEnd},
    {"/load_start", nullptr, &DramaCommands::LoadStart},
    {"/hide_menu", &DramaCommands::HideMenu},
    {"/open_menu_window", &DramaCommands::OpenMenuWindow},
    {"/show_facility_model", &DramaCommands::ShowFacilityModel},
    {"/open_world_map", &DramaCommands::OpenWorldMap},
    {"/confirmation", &DramaCommands::Confirm},
    {"/dungeon_exit_confirmation", &DramaCommands::ConfirmDungeonExit},
    {"/open_menu_quest_order", &DramaCommands::OpenQuestOrder},
    {"/send_quest_clear", &DramaCommands::SendQuestClear},
    {"/send_synchronize_quest_clear", &DramaCommands::SendQuestClearAndWait},
    {"/goto_avatar_setup", &DramaCommands::GoToAvatarSetup},
    {"/goto_avatar_item_purchase", &DramaCommands::GoToAvatarItemPurchase},
    {"/tutorial", &DramaCommands::StartTutorial},
    {"/story_start", &DramaCommands::StoryStart},
    {"/story_end", &DramaCommands::StoryEnd},
    {"/play_current_bgm", &DramaCommands::PlayCurrentBgm},
    {"/wait_seconds", nullptr, &DramaCommands::WaitSeconds},
    {"/headline_text", &DramaCommands::Headline},
    {"/kvb_top_open", &DramaCommands::OpenNorwendBattle},
    {"/kvb_go_practice_field", &DramaCommands::PracticeNorwendBattle},
    {"/kvb_go_equip_load", &DramaCommands::EquipNorwendBattle},
    {"/kvb_open_assist", &DramaCommands::OpenNorwendBattleAssistant},
    {"/kvb_start", &DramaCommands::StartNorwendBattle},
};

// ---- A row of them

static constexpr std::string_view kSkipText = "/skip_text";

// Goes through the text with the same analysis as Run but executes no command. One hit anywhere is
// enough, and later words can't undo it.
bool DramaCommands::HasSkipText(std::string_view text) {
    bool isFound = false;
    TextAnalysis::Analysis(text, nullptr, [&](std::string_view word, const TextAnalysis::OptionalArgs*) {
        isFound |= word.starts_with(kSkipText);
        return std::string();
    });
    return isFound;
}

// Drops a chain and a work that haven't been used yet, so that they can't act in a later row.
void DramaCommands::Forget() {
    chain_.reset();
    deferred_ = {};
}

void DramaCommands::BeginAnother() {
    // Callbacks of windows that were opened for the drama before hold the old number and do
    // nothing from now on. That is why the pause and the hidden UI area, which they would have put
    // right, are reset here.
    ++number_;
    offeredQuest_ = 0;
    drama_.IsPause = false;
    drama_.objUIArea->SetActive(true);
}

// A scene that another one replaces while it waits leaves everything to that one.
Routine DramaCommands::Run(std::string text) {
    // Kept before the first command acts, so that each check after a wait can tell whether this
    // scene is still the running one.
    const int walk = drama_.walk_;
    TextAnalysis::Analysis(text, nullptr, [this](std::string_view word, const TextAnalysis::OptionalArgs*) {
        // A word that the drama's own analysis has taken, by returning true, doesn't reach the
        // table.
        if (!drama_.options_.analysis(word, drama_))
            Execute(word);
        return std::string();
    });
    const auto isReplaced = [&] { return walk != drama_.walk_; };
    // An order in this text may just have paused the drama. A replacement ends the wait as well;
    // without that, this routine would go on waiting for the state of the new scene.
    co_await Until([&] { return isReplaced() || (!drama_.IsPause && !drama_.IsTemporarilyHidden()); });
    if (isReplaced())
        co_return;
    // The work is taken out of deferred_ even if a chain keeps it from running:
    // "</wait_seconds$1></chain_drama$5>" goes to scene 5 without the wait.
    if (const auto deferred = std::exchange(deferred_, {}); deferred.work && !chain_)
        co_await (this->*deferred.work)(deferred.arguments);
    // The work may have taken long, and chain_ now belongs to whichever scene is running, so the
    // check has to come before it is read.
    if (isReplaced())
        co_return;
    // The work may itself have set the chain. It is emptied before StartDrama, so the next scene
    // doesn't begin with it.
    if (const auto scene = std::exchange(chain_, {}))
        drama_.StartDrama(*scene);
}

void DramaCommands::Execute(std::string_view word) {
    // A keyword that begins with another one has to stand before it in the table:
    // "/flash_anim_back" would otherwise be taken for "/flash_anim".
    const auto* command = std::find_if(std::begin(kCommands), std::end(kCommands), [word](const Command& candidate) {
        return word.starts_with(candidate.keyword);
    });
    if (command == std::end(kCommands)) {
        // This word isn't in the table because HasSkipText looks for it separately, so it deserves
        // no warning.
        if (!word.starts_with(kSkipText))
            Log::Warning("no drama knows the command '" + std::string(word) + "'");
        return;
    }
    const auto fields = SplitText(word, '$');
    // The first field is the keyword: "/fade$out" leaves the single argument "out".
    Arguments arguments(fields.begin() + 1, fields.end());
    if (command->work)
        deferred_ = {command->work, std::move(arguments)};
    else
        (this->*command->order)(arguments);
}

// ---- Other scenes

void DramaCommands::ChainTo(const std::string& index) {
    // An index that can't be read leaves an earlier chain as it is; a readable one replaces it.
    if (const auto scene = ParseNumber<std::int32_t>(index))
        chain_ = scene;
}

void DramaCommands::Chain(const Arguments& arguments) {
    if (!arguments.empty())
        ChainTo(arguments[0]);
}

void DramaCommands::ChainAnywhere(const Arguments& arguments) {
    // Unreadable scenes are left out before the draw, so they can't be drawn. A scene that is
    // given twice has two places in the list.
    std::vector<std::int32_t> scenes;
    for (const auto& argument : arguments)
        if (const auto scene = ParseNumber<std::int32_t>(argument))
            scenes.push_back(*scene);
    // This relies on Range leaving out its upper end: three scenes ask for 0 to 3 and may get 0, 1
    // or 2.
    if (!scenes.empty())
        chain_ = scenes[static_cast<std::size_t>(Random::Range(0, static_cast<int>(scenes.size())))];
}

void DramaCommands::ChainIf(const Arguments& arguments) {
    // The first argument is the condition, the last is the scene, and those between belong to the
    // condition: "user_flag_over$3$7$10$42" passes 3, 7 and 10 to Holds and goes on with scene 42.
    if (arguments.size() >= 2 && Holds(arguments[0], {arguments.begin() + 1, arguments.end() - 1}))
        ChainTo(arguments.back());
}

// Kinds are told apart by how they begin, so a longer form is sorted out inside the branch of its
// shorter one. The platform comes first because its argument is a word; the kinds after it need a
// number in the first place. An unknown kind doesn't hold.
bool DramaCommands::Holds(const std::string& kind, const Arguments& arguments) {
    const auto number = [&](std::size_t place) {
        const auto value = place < arguments.size() ? ParseNumber<std::int64_t>(arguments[place]) : std::nullopt;
        return value;
    };
    const auto first = number(0), second = number(1), third = number(2);
    const auto is = [&kind](std::string_view start) { return kind.starts_with(start); };
    if (is("platform"))
        return !arguments.empty() && arguments[0] == "Android";
    if (!first)
        return false;
    if (is("avatar_species") || is("avatar_gender")) {
        const auto avatar = ItemInventoryModel::Get().GetAvatar(static_cast<std::int32_t>(*first));
        // An avatar that isn't there counts as a match in offline mode and as none otherwise.
        if (!avatar)
            return GameMainObject::IsOfflineMode();
        // For the species it is enough that the avatar exists, as the first number was the key to
        // find it. The gender needs a second number to compare.
        return is("avatar_species") ||
               (second && avatar->Data && static_cast<std::int64_t>(avatar->Data->gender) == *second);
    }
    if (is("story_species") || is("story_gender")) {
        const auto* key = is("story_species") ? UserFlagKey::IndexSinarioSpecies : UserFlagKey::IndexSinarioGender;
        return UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue(key) == *first;
    }
    if (is("user_flag")) {
        if (!second || !third)
            return false;
        const auto category = UserFlagModel::GetCategory(static_cast<std::uint64_t>(*first));
        const auto index = static_cast<std::uint64_t>(*second);
        // The bit has a fourth number to be compared with: "user_flag_bit$3$7$2$1" asks whether
        // bit 2 of entry 7 in category 3 is 1. If the fourth is missing, the comparison with the
        // empty optional fails.
        if (is("user_flag_bit"))
            return category->GetBitValue(index, static_cast<std::uint32_t>(*third)) == number(3);
        const std::int64_t value = category->GetValue(index);
        // Both limits are included: with 10 as the third number, "_over" holds from 10 upwards and
        // "_under" up to 10. Another ending asks for the very value.
        return kind.ends_with("_over") ? value >= *third : kind.ends_with("_under") ? value <= *third : value == *third;
    }
    if (is("quest_achieved"))
        return *first != 0;
    if (is("have_characater"))
        return ItemInventoryModel::Get().HasCharacterByBaseCode(static_cast<std::uint64_t>(*first));
    return is("kvb_assist") && Config::GetGameConfig().NorwendBattleAssistant.value() == *first;
}

// ---- Small ones

void DramaCommands::PauseOn(const Arguments&) {
    drama_.IsPause = true;
}
void DramaCommands::PauseOff(const Arguments&) {
    drama_.IsPause = false;
}
void DramaCommands::FilterOn(const Arguments&) {
    drama_.filterSprite->SetEnabled(true);
}
void DramaCommands::FilterOff(const Arguments&) {
    drama_.filterSprite->SetEnabled(false);
}

void DramaCommands::Configure(const Arguments& arguments) {
    // With fewer than two arguments the value stays empty, which also keeps the next line from
    // reading arguments[0] where there is none.
    const auto value = arguments.size() >= 2 ? ParseNumber<std::int32_t>(arguments[1]) : std::nullopt;
    if (value && arguments[0] == "hide_field_menu")
        Config::GetGameConfig().HideFieldMenu.SetValue(*value != 0);
}
