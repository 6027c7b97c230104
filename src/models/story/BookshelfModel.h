#pragma once
#include <optional>

#include "masterdata/IconData.h"
#include "models/Model.h"
#include "protocol/history_book_struct.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

class AdvancedBookshelfData;

// The library of the world's diaries and histories. Entries of the history bring a reward, once.
// What opens windows stands in ui/features/story/StoryModelWindows.cpp.
class BookshelfModel : public Model<BookshelfModel> {
public:
    using Items = std::vector<Network::mission_protocol::stack_item_struct>;

    BookshelfModel();
    void Reset() override { UnreceivedHistoryIdList.reset(); }

    // Entries whose reward waits; none until the server has told them.
    std::optional<std::vector<std::uint64_t>> UnreceivedHistoryIdList;
    Event<> onUpdateHistoryRewardList;

    void SendRequestGetRewardEventListInfo();
    void SendRequestStartPlay(std::uint64_t code);
    void SendRequestEndPlay(std::uint64_t code);
    // One at a time; without `onReward` the usual window shows it.
    void SendRequstGetPlayReward(std::uint64_t historyCode, const Callback<const Items&>& onReward = {});

    bool HasUnreceiveRewardIdList() const { return UnreceivedHistoryIdList.has_value(); }
    bool ExistNewHistory() const;
    bool HasReward(const AdvancedBookshelfData& entry) const;  // that waits for who sees it
    bool IsEventRewardGot(std::uint64_t code) const;           // also while nothing is known

private:
    void OnList(std::uint32_t result, const Network::mission_protocol::history_book_struct& books);
    void OnReward(std::uint32_t result, std::uint64_t code, const Items& items);
    void ShowItems(const Items& items);

    Callback<const Items&> onReward_;
};

// What an entry plays, by its number in the tables.
enum class BookshelfPlay : std::uint32_t { Scene = 1, OtherScene = 2, Text = 4, Picture = 5, Film = 6 };

// An entry of the bookshelf, whichever of its tables it is from, as a cell shows it.
class AdvancedBookshelfData {
public:
    explicit AdvancedBookshelfData(const NorwendData::BookshelfDiaryData& row);
    explicit AdvancedBookshelfData(const NorwendData::BookshelfHistoryData& row);
    explicit AdvancedBookshelfData(const NorwendData::BookshelfMovieData& row);
    explicit AdvancedBookshelfData(const NorwendData::BookshelfHollowbardsData& row);

    // The row it is made of, if it is one of these.
    Ptr<const NorwendData::BookshelfDiaryData> diaryData;
    Ptr<const NorwendData::BookshelfHistoryData> historyData;

    std::uint64_t Code = 0;
    std::string DisabledText, EnabledText, DescriptionText;
    std::uint32_t PlayType = 0;
    std::uint64_t PlayDataCode = 0;
    std::string PlayDataMovieZodo, PlayDataImageZodo;
    NorwendData::IconData icon;

    void TextAnalyis();     // expands the commands in its texts
    bool IsLocked() const;  // until the server has set its flag

private:
    struct Flag {
        std::uint64_t category = 0, index = 0, value = 0;
        bool isBit = false, isOptional = false;
    } flag_;
    template <class Row>
    void TakeEntry(const Row& row);
    template <class Row>
    void TakeArticle(const Row& row);
};

}  // namespace Norwend::Models
