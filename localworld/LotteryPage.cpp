#include "LotteryPage.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "WorldTables.h"
#include "engine/AppFolders.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/LotteryWishListData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/StackItem.h"
#include "protocol/enum_lottery_type.h"

namespace LocalWorld {

using Norwend::Network::mission_protocol::enum_lottery_type;

static std::string NameOf(std::uint64_t code) {
    const auto& tables = WorldTables();
    if (const auto hero = tables.CharacterTable.Find(code)) {
        std::string name = hero->name.Str() + " ";
        for (std::int64_t i = 0; i < hero->rarity; ++i)
            name += "★";
        return name;
    }
    if (const auto equipment = tables.ItemTable.Find(code))
        return equipment->name.Str();
    const auto item = tables.StackedItemTable.Find(code);
    return item ? item->name.Str() : "";
}

static std::string Line(const std::string& name, std::uint32_t count, double percent) {
    return FormatText("<tr><td>{0}<td class=number>{1}<td class=number>{2:F2}%\n", name, count, percent);
}
// The rarest first; `percent`: of all draws come from this list.
static std::string LinesOf(std::uint32_t list, double percent) {
    const auto things = WorldTables().LotteryItemTable.Find(list);
    std::vector<NorwendData::LotteryItemData> rows(things.begin(), things.end());
    std::stable_sort(rows.begin(), rows.end(),
                     [](const auto& a, const auto& b) { return a.probability < b.probability; });
    double all = 0;
    for (const auto& row : rows)
        all += row.probability;
    std::string lines;
    for (const auto& row : rows)
        lines += Line(NameOf(row.itemCode), row.itemCount, percent * row.probability / all);
    return lines;
}
static std::string LinesOf(const NorwendData::LotteryData::LotteryDrawData& draw) {
    if (draw.lotteryType != enum_lottery_type::WISHLIST)
        return LinesOf(draw.lotteryItemDataCode, 100);
    for (const auto& wish : WorldTables2().LotteryWishlistTable)
        if (wish.code == draw.lotteryItemDataCode)
            return Line("Whom you wish for", 1, wish.probability) +
                   LinesOf(wish.anotherTable, 100.0 - wish.probability);
    return "";
}

static std::string Which(std::uint32_t first, std::uint32_t count, bool isEnd) {
    const char* text = first == 1  ? (count > 1 ? "the first {2}" : "the first one")
                       : isEnd     ? (count > 1 ? "the last {2}" : "the last one")
                       : count > 1 ? "numbers {0} to {1}"
                                   : "number {0}";
    return FormatText(text, first, first + count - 1, count);
}
// Draws that give the same are told of once.
static std::string Odds(const std::vector<std::uint64_t>& lotteries) {
    struct Part {
        std::vector<std::string> draws;
        std::string lines;  // what they give
    };
    std::vector<Part> parts;
    for (const std::uint64_t code : lotteries) {
        const auto lottery = WorldTables().LotteryTable.Find(code);
        const auto& draws = lottery->lotteryDrawList;
        std::uint32_t first = 1;
        for (const auto& draw : draws) {
            std::string name = lottery->name.Str();
            if (draws.size() > 1)
                name += ": " + Which(first, draw.count, &draw == &draws.back());
            first += draw.count;
            const std::string lines = LinesOf(draw);
            const auto same = std::ranges::find(parts, lines, &Part::lines);
            (same == parts.end() ? parts.emplace_back(Part{{}, lines}) : *same).draws.push_back(name);
        }
    }
    std::string text;
    for (const auto& [draws, lines] : parts) {
        if (draws.size() == 1) {
            text += "<h2>" + draws[0] + "</h2>\n";
        } else {
            text += "<h2>Each of these gives</h2>\n<ul>\n";
            for (const std::string& draw : draws)
                text += "<li>" + draw + "\n";
            text += "</ul>\n";
        }
        text += "<table>\n<tr><th>What<th class=number>How many<th class=number>Odds\n" + lines + "</table>\n";
    }
    return text;
}

std::string LotteryPage(std::uint64_t code) {
    const auto& tables = WorldTables();
    std::string title = "Lottery", all;
    std::vector<std::uint64_t> lotteries;
    std::uint32_t last = 0;
    for (const auto& offer : tables.LotterySaleSettingTable) {
        if (!offer.isParent && offer.lotteryGroupCode != std::exchange(last, offer.lotteryGroupCode))
            all += FormatText("<tr><td><a href=lottery{0}>{1}</a><td>{2}\n", offer.lotteryGroupCode, offer.name,
                              tables.LotteryTable.Find(offer.leftPackCode)->description);
        if (offer.lotteryGroupCode != code)
            continue;
        title = offer.name.Str();
        lotteries.push_back(offer.leftPackCode);
        if (offer.rightPackCode)
            lotteries.push_back(offer.rightPackCode);
    }
    if (const auto alone = lotteries.empty() ? tables.LotteryTable.Find(code) : nullptr) {
        title = alone->name.Str();
        lotteries = {code};
    }
    return FormatText(
        Files::Read(AppFolders::Content() / "online" / "pages" / "lottery.html"), title,
        lotteries.empty() ? "<table>\n<tr><th>Lottery<th>What it gives\n" + all + "</table>" : Odds(lotteries));
}

}  // namespace LocalWorld
