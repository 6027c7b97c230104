/*
 * Turns the bit masks of purposes and moods into texts, lets the player change them in a filter
 * window, and posts a party's call for members to the chats. Choose works on a shared copy of the
 * aims, which the two sections write and the confirming callback reads. Post builds its message
 * with the same texts that the party windows show.
 */
#include "FieldPartyRecruit.h"

#include <bit>

#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/chat/ChatMarkup.h"
#include "models/guild/GuildModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/enum_chattype.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/windows/CommonFilterWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Network::mission_protocol::enum_chattype;
using Norwend::Zoz::TextOf;

// ---- Purposes and moods

static std::string Join(const std::vector<std::string>& texts, const std::string& none) {
    // Two texts "A" and "B" become "A/B"; an empty list gives `none`.
    std::string all;
    for (const auto& text : texts)
        all += (all.empty() ? "" : "/") + text;
    return all.empty() ? none : all;
}
std::string FieldPartyRecruit::PurposeText(std::uint32_t purpose) {
    const auto& model = FieldPartyModel::Get();
    return Join(model.GetFieldPartyPurposeTexts(purpose), model.GetFieldPartyPurposeText(FieldPartyPurposeType::NONE));
}
std::string FieldPartyRecruit::MoodText(std::uint32_t mood) {
    const auto& model = FieldPartyModel::Get();
    return Join(model.GetFieldPartyMoodTexts(mood), model.GetFieldPartyMoodText(FieldPartyMoodType::NONE));
}

// An item's key is the place of its bit.
template <class TextOfType>
static FilterLayoutProvider::Items ItemsOf(const std::map<std::uint32_t, int>& types, TextOfType textOf) {
    FilterLayoutProvider::Items items;
    // The type 8 has its single bit at place 3, so its key is 3. The type has to be a single bit,
    // because lower bits alone decide the key: 12 would give 2, the same as 4.
    for (const auto& [type, position] : types)
        items.emplace_back(std::countr_zero(type), textOf(type));
    return items;
}

void FieldPartyRecruit::Choose(const std::string& title, Aims aims, bool isSingle, const Callback<Aims>& onDecided) {
    // The two numbers differ so that ticking a mood doesn't clear the purpose. Without isSingle
    // both sections get group 0.
    constexpr int kPurposes = 5, kMoods = 6;  // groups of which one can be on
    // Captures by value, onDecided included, because the window's callbacks run after Choose has
    // returned.
    const auto open = [=](CommonFilterWindow& window) {
        const auto& model = FieldPartyModel::Get();
        // Shared, because the callbacks are separate copies and have to write to the same aims. It
        // starts with the given ones, so a section that reports nothing keeps its old value.
        const auto chosen = std::make_shared<Aims>(aims);
        const auto section = [&](const FilterLayoutProvider::Items& items, std::uint32_t Aims::*aim, const char* header,
                                 int group, float width) {
            const auto initialize = [=](AbstractFilterLayoutView& view) {
                if (auto* named = dynamic_cast<NamedCheckboxLayoutView*>(&view))
                    named->Initialize(TextOf(header), isSingle ? group : 0, width);
            };
            // The member pointer tells which half of the aims this section writes, so one lambda
            // serves both.
            const auto decide = [=](std::uint64_t bits) { (*chosen).*aim = static_cast<std::uint32_t>(bits); };
            return FilterLayoutProvider(ResourceID::LeftNamedCheckboxFilterLayoutView, items, aims.*aim,
                                        group == kPurposes, {}, {&window, initialize}, {&window, decide});
        };
        const auto purposes =
            ItemsOf(model.PurposeMap(), [&](std::uint32_t type) { return model.GetFieldPartyPurposeText(type); });
        const auto moods =
            ItemsOf(model.MoodMap(), [&](std::uint32_t type) { return model.GetFieldPartyMoodText(type); });
        window.Setup(title,
                     {section(purposes, &Aims::purpose, "DIC_FIELD_PARTY_PURPOSE_LABEL", kPurposes, 0.75f),
                      section(moods, &Aims::mood, "DIC_FIELD_PARTY_MOOD_LABEL", kMoods, 1)},
                     {&window, [=](CommonFilterWindow& filter) {
                          // The filter is closed first, so onDecided runs after that and may open
                          // a window of its own.
                          filter.Close();
                          onDecided(*chosen);
                      }});
    };
    WindowManager::CreateAndOpen<CommonFilterWindow>(open);
}

// ---- The call for members

void FieldPartyRecruit::Post(const FieldPartyInfo& party) {
    const std::string text =
        FormatText(TextOf("DIC_FIELD_PARTY_RECURUIT_MSG_FORMAT"), PurposeText(party.PartyPurposeType),
                   MoodText(party.PartyMoodType), party.PartyName);
    const auto say = [&](const std::string& tag, std::uint32_t chat) {
        // The inner lambda copies tag and text, so it doesn't depend on the locals of Post.
        WindowManager::PerformedToWindow<UIChatWindow>(
            WindowIndex::ChatWindow, [=](UIChatWindow& window) { window.OnSubmitChat(tag + text, chat); });
    };
    if (party.ShouldThrowDefaultChat())
        say(ChatMarkup::GetFieldPartyRecruitInputKey(party.PartyId, party.PartyPurposeType, party.PartyMoodType),
            enum_chattype::shut);
    // Independent of the chat above: a party may post to both, to one or to neither. Without guild
    // information the tag carries guild id 0.
    if (party.ShouldThrowGuildChat()) {
        const auto& guild = GuildModel::Get().GuildInfo;
        say(ChatMarkup::GetFieldPartyRecruitForGuildInputKey(party.PartyId, guild ? guild->GuildId : 0,
                                                             party.PartyPurposeType, party.PartyMoodType),
            enum_chattype::guild);
    }
}
