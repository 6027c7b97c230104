/*
 * Keeps each player's letters in player.company.mails and serves the requests to list, send, open,
 * protect and delete them. The letters are reached through MailsOf, which puts in two first
 * letters on first use. Sending stores a copy for the sender, then hands one to each receiver;
 * residents reply later through Answer. Whatever arrives goes through Deliver, which also sends
 * the receiver his list anew. Ids come from one counter shared by all players.
 */
#include <algorithm>
#include <utility>

#include "engine/Contains.h"
#include "localworld/Residents.h"
#include "localworld/SmallTalk.h"
#include "localworld/Topic.h"
#include "protocol/enum_mail_object_status.h"
#include "protocol/enum_mail_reference_type.h"
#include "protocol/enum_mail_request_status.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Letters between players. Those whom nobody plays write back.
class Mails : public Topic {
public:
    explicit Mails(Players& players) : Topic(players, "mail") {
        On(&DispatcherServer::C2A_request_mail_get_list, &Mails::OnList);
        On(&DispatcherServer::C2A_request_mail_send, &Mails::OnSend);
        On(&DispatcherServer::C2A_request_mail_open, &Mails::OnOpen);
        On(&DispatcherServer::C2A_request_mail_protection, &Mails::OnProtect);
        On(&DispatcherServer::C2A_request_mail_delete, &Mails::OnDelete);
        LineForConnected("send TEXT", "those who run the game write to everybody", &Mails::Write);
    }

private:
    using Mail = mail_struct;
    using Ids = std::vector<std::uint64_t>;

    // Account 0 stands for no player and gives an empty sender, as in the welcome letter and the
    // news.
    mail_user_struct UserOf(std::uint32_t account) {
        return account ? mail_user_struct{account, players.NameOf(account), DisplayIdOf(account)} : mail_user_struct{};
    }
    // Ids rise strictly, even for letters written at the same moment: with last_ 100 and Now() 100
    // the next is 101. OnList relies on this to sort by age.
    std::uint64_t NextId() { return last_ = std::max(last_ + 1, Now()); }  // also after a new start
    Mail Letter(std::uint32_t from, const std::vector<std::uint32_t>& to, const std::string& title,
                const std::string& text, std::uint64_t answers = 0) {
        // A letter begins as the receiver's copy; OnSend changes the type only in the copy that
        // the sender keeps.
        Mail mail{NextId(), answers, UserOf(from), {}, title, Now(), from != 0, enum_mail_reference_type::receiver};
        for (const std::uint32_t account : to)
            mail.to.push_back(UserOf(account));
        mail.text = text;
        return mail;
    }
    std::vector<Mail>& MailsOf(Player& player) {
        auto& mails = player.company.mails;
        // The flag decides, not an empty list, so a player who deletes these letters doesn't get
        // them again.
        if (!std::exchange(player.company.hasMail, true)) {
            mails.push_back(Letter(0, {player.id}, "Welcome aboard",
                                   "The road is long, and the kettle is always warm.\\nCheck your presents: there's "
                                   "something in there for your first few days."));
            mails.push_back(Letter(kResidents[1].id, {player.id}, "We should travel together",
                                   "I heard you have a wagon of your own now! Write to me when you pass the harbour."));
        }
        return mails;
    }

    void OnList(Player& player, std::uint32_t begin, std::uint32_t end, std::uint32_t status) {
        std::vector<Mail> list;
        for (const Mail& mail : MailsOf(player))
            if (status == enum_mail_request_status::all ||
                (mail.mailtype == enum_mail_reference_type::sender) == (status == enum_mail_request_status::sent))
                list.push_back(mail);
        // Newest first, since higher ids are later. Sorting must come before the cut, because
        // begin and end count places in this order.
        std::stable_sort(list.begin(), list.end(), [](const Mail& a, const Mail& b) { return a.mailid > b.mailid; });
        // Cuts out the places from begin up to, but without, end. Of 5 letters, begin 2 and end 4
        // drop the first two and keep min(3, 2) = 2. A begin past the end of the list leaves
        // nothing.
        list.erase(list.begin(), list.begin() + std::min<std::ptrdiff_t>(begin, std::ssize(list)));
        // The inner min keeps the unsigned difference from wrapping: begin 4 and end 2 give 2 - 2
        // = 0, an empty list.
        list.resize(std::min<std::size_t>(list.size(), end - std::min(begin, end)));
        player.sender.A2C_response_mail_get_list(begin, end, list);
    }
    void OnSend(Player& player, const std::vector<std::uint32_t>& to, const std::string& title, const std::string& text,
                std::uint64_t parent) {
        const auto isKnown = [&](std::uint32_t account) {
            return FindResident(account) || players.accounts.Has(account);
        };
        // All receivers are checked before anything is stored, so one unknown account stops the
        // whole letter.
        if (to.empty() || text.empty() || !std::all_of(to.begin(), to.end(), isKnown))
            return player.sender.A2C_response_mail_send(enum_result_state::error_invalid, {});
        // This copy stays as the receivers get it. The sender's copy below has the same id but
        // counts as sent and opened.
        const Mail mail = Letter(player.id, to, title, text, parent);
        auto& mails = MailsOf(player);
        mails.push_back(mail);
        mails.back().mailtype = enum_mail_reference_type::sender;
        mails.back().status = enum_mail_object_status::opened;
        player.sender.A2C_response_mail_send(0, mails.back());
        for (const std::uint32_t account : to)
            if (FindResident(account))
                After(2, [=, this, id = player.id] { Answer(id, account, mail); });
            else
                Deliver(players.Find(account), mail);
    }
    // He sees it at once, wherever he looks at his mails.
    void Deliver(Player& to, const Mail& mail) {
        constexpr std::uint32_t kMost = 99;
        MailsOf(to).push_back(mail);
        OnList(to, 0, kMost, enum_mail_request_status::all);
    }
    void Answer(std::uint32_t player, std::uint32_t resident, const Mail& mail) {
        Player& asker = players.Find(player);
        // The mark isn't piled up: "Hello" becomes "Re: Hello", and "Re: Hello" stays as it is.
        const std::string title = (mail.title.starts_with("Re: ") ? "" : "Re: ") + mail.title;
        const std::string text = AnswerTo(mail.text, asker.ShownName(), MailsOf(asker).size());
        // The id of the answered letter goes along as the parent; the asker's own sent copy bears
        // the same one.
        Deliver(asker, Letter(resident, {player}, title, text, mail.mailid));
    }

    template <class Change>
    std::uint32_t ForEach(Player& player, const Ids& ids, Change change) {
        // Counts the letters found against the ids asked for. Ids 5 and 6 with only 5 present give
        // 1 of 2 and an error, though the change to 5 remains. An empty list of ids succeeds.
        std::size_t found = 0;
        for (Mail& mail : MailsOf(player))
            if (Contains(ids, mail.mailid)) {
                change(mail);
                ++found;
            }
        return found == ids.size() ? 0 : enum_result_state::error_invalid;
    }
    void OnOpen(Player& player, const Ids& ids) {
        player.sender.A2C_response_mail_open(
            ForEach(player, ids, [](Mail& mail) { mail.status = enum_mail_object_status::opened; }));
    }
    void OnProtect(Player& player, std::uint32_t protect, const Ids& ids) {
        player.sender.A2C_response_mail_protection(ForEach(player, ids, [=](Mail& mail) { mail.protect = protect; }),
                                                   protect);
    }
    void OnDelete(Player& player, const Ids& ids) {
        bool isProtected = false;
        // This first pass only looks. Nothing is erased until all ids are found and none is
        // protected, so a deletion happens wholly or not at all.
        const std::uint32_t result = ForEach(player, ids, [&](const Mail& mail) { isProtected |= mail.protect != 0; });
        if (result || isProtected)
            return player.sender.A2C_response_mail_delete(enum_result_state::error_invalid);
        std::erase_if(MailsOf(player), [&](const Mail& mail) { return Contains(ids, mail.mailid); });
        player.sender.A2C_response_mail_delete(0);
    }

    void Write(Player& player, const std::string& text) { Deliver(player, Letter(0, {player.id}, "News", text)); }

    std::uint64_t last_ = 0;
};
TOPIC(Mails);

}  // namespace LocalWorld
