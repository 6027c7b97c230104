#pragma once
#include <unordered_map>
#include <vector>

#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"

// What the look-ups share: going over the rows of a table of any shape, in the order of the file.

namespace Norwend::Zoz {

template <class T>
using Rows = std::vector<Ptr<const T>>;
using NorwendData::OrEmpty;

// Visits rows until `visit` gives true. Null rows are passed over; lists and maps inside are gone through.
template <class T, class F>
bool VisitRows(const Ptr<const T>& row, F& visit) {
    return row && visit(*row);
}
template <class T, class F>
bool VisitRows(const NorwendData::List<T>& rows, F& visit) {
    for (const T& row : rows)
        if (visit(row))
            return true;
    return false;
}
template <class K, class V, class F>
bool VisitRows(const NorwendData::Map<K, V>& rows, F& visit) {
    for (const auto& entry : rows)
        if (VisitRows(entry.value, visit))
            return true;
    return false;
}

template <class Table>
struct RowOf;
template <class T>
struct RowOf<Ptr<const T>> {
    using Type = T;
};
template <class T>
struct RowOf<NorwendData::List<T>> {
    using Type = T;
};
template <class K, class V>
struct RowOf<NorwendData::Map<K, V>> : RowOf<V> {};
template <class Table>
using RowType = typename RowOf<Table>::Type;

template <class Table, class F>
Ptr<const RowType<Table>> FirstRow(const Table& table, F condition) {
    Ptr<const RowType<Table>> found;
    auto visit = [&](const RowType<Table>& row) {
        if (!condition(row))
            return false;
        found = &row;
        return true;
    };
    VisitRows(table, visit);
    return found;
}

template <class Table, class F>
Rows<RowType<Table>> AllRows(const Table& table, F condition) {
    Rows<RowType<Table>> found;
    auto visit = [&](const RowType<Table>& row) {
        if (condition(row))
            found.push_back(&row);
        return false;
    };
    VisitRows(table, visit);
    return found;
}

template <class Table>
Rows<RowType<Table>> AllRows(const Table& table) {
    return AllRows(table, [](const auto&) { return true; });
}

// By a member that isn't the key of the table.
template <class Table, class R, class M, class V>
Ptr<const RowType<Table>> FirstRow(const Table& table, M R::*member, const V& value) {
    return FirstRow(table, [&](const R& row) { return row.*member == value; });
}
template <class Table, class R, class M, class V>
Rows<RowType<Table>> AllRows(const Table& table, M R::*member, const V& value) {
    return AllRows(table, [&](const R& row) { return row.*member == value; });
}

inline const NorwendData::NorwendDatabase& Tables() {
    return *DatabaseAsset::GetInstance().Database;
}
inline const NorwendData::NorwendDatabase2& Tables2() {
    return *DatabaseAsset::GetInstance().Database2;
}

// Something worked out of the tables, once for each world's data.
template <class T>
class TableCache {
public:
    template <class F>
    T& Get(F build) {
        if (generation_ != DatabaseAsset::Generation()) {
            value_ = build();
            generation_ = DatabaseAsset::Generation();
        }
        return value_;
    }
    T& Get() {
        return Get([] { return T(); });
    }

private:
    T value_{};
    int generation_ = -1;
};

template <class>
struct MemberOf;
template <class R, class M>
struct MemberOf<M R::*> {
    using Type = M;
};

// The rows of a whole table with this value in a member that isn't the key, out of an index that is built at the first
// question: for what whole screens of characters and items ask. `FirstRow` and `AllRows` do for the rest.
template <auto Member, class Table, class Value = typename MemberOf<decltype(Member)>::Type>
const Rows<RowType<Table>>& RowsBy(const Table& table, std::type_identity_t<Value> value) {
    using Index = std::unordered_map<Value, Rows<RowType<Table>>>;
    static TableCache<Index> cache;
    const Index& index = cache.Get([&] {
        Index rows;
        for (const auto& row : AllRows(table))
            rows[(*row).*Member].push_back(row);
        return rows;
    });
    static const Rows<RowType<Table>> none;
    const auto found = index.find(value);
    return found == index.end() ? none : found->second;
}
template <auto Member, class Table, class Value = typename MemberOf<decltype(Member)>::Type>
Ptr<const RowType<Table>> FirstRowBy(const Table& table, std::type_identity_t<Value> value) {
    const auto& rows = RowsBy<Member>(table, value);
    return rows.empty() ? nullptr : rows.front();
}

}  // namespace Norwend::Zoz
