/*
 * Fills one chat line from a message, with colours that depend on its type and on the side it is
 * good for. Set switches the line on and keeps its end time; OnFrame compares that with the clock
 * and switches the line off.
 */
#include "UINorwendBattleChatLine.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"

COMPONENT(UINorwendBattleChatLine);

using Norwend::Zoz::TextOf;

void UINorwendBattleChatLine::Show(Label& label, const std::string& text, const Color& color) {
    label.text = text;
    label.color = color;
    // An empty text switches its label off, which is how Set drops the second name for types other
    // than Kill.
    label.GetObject().SetActive(!text.empty());
}
void UINorwendBattleChatLine::Clear() {
    GetObject().SetActive(false);
}
void UINorwendBattleChatLine::OnFrame() {
    // The end is a moment on the unscaled clock, not a length of time, so slowed or stopped game
    // time doesn't keep the line longer.
    if (Time::UnscaledNow() >= stopDisplayTime_)
        Clear();
}

void UINorwendBattleChatLine::Set(const ChatMessage& chat) {
    using enum ChatMessageType;
    // Light enough for a dark ground.
    constexpr Color selfTeamColor{0, 166 / 255.0f, 1, 1}, enemyTeamColor{1, 138 / 255.0f, 118 / 255.0f, 1},
        stampColor{0, 1, 252 / 255.0f, 1};
    // For a kill by the player's side the first name gets the own colour and the second the
    // enemy's; for a kill by the others the two are swapped.
    const Color good = chat.isSelfTeam ? selfTeamColor : enemyTeamColor;
    const Color bad = chat.isSelfTeam ? enemyTeamColor : selfTeamColor;
    const bool isNews = chat.type == ConquestArea || chat.type == System;
    stopDisplayTime_ = chat.stopDisplayTime;
    GetObject().SetActive(true);
    Show(*fromNameLabel, isNews ? TextOf("DIC_CHAT_TYPE_1") : chat.fromPlayerName,
         chat.type == Kill                         ? good
         : chat.type == Dead || chat.type == Stamp ? selfTeamColor
                                                   : Color::White());
    defeatLabelFix->GetObject().SetActive(chat.type == Kill);
    Show(*toNameLabel, chat.type == Kill ? chat.toPlayerName : "", bad);
    // Dead has a fixed text, and its message is ignored.
    Show(*messageLabel, chat.type == Dead ? TextOf("DIC_KVB_CHAT_MEMBER_DEFEATED") : chat.message,
         chat.type == Dead           ? enemyTeamColor
         : chat.type == ConquestArea ? good
         : chat.type == Stamp        ? stampColor
                                     : Color::White());
}
