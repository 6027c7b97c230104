#pragma once
#include "engine/TextFormat.h"
#include "masterdata/FieldReaderBase.h"

namespace Norwend::Zoz {

// A table with commas between its cells. The names of the columns stand in the first line that begins with "##" or
// "#column"; whoever reads the file cuts the other lines and hands them over one by one.
class CsvFieldReader : public FieldReaderBase {
public:
    static constexpr int INVALID_FIELD_INDEX = -1;

    // `fieldsLineNum`: where the names stand, which is never the last line.
    static std::optional<CsvFieldReader> FindAndParseFields(const std::vector<std::string>& lineList,
                                                            std::size_t& fieldsLineNum);

    void ReadField(const std::vector<std::string>& fieldLine);
    void SetLine(std::vector<std::string> cells) { cells_ = std::move(cells); }
    const std::vector<std::string>& GetLine() const { return cells_; }

    int GetFieldIndex(std::string_view key) const;  // of two columns with one name, the first
    bool ContainsKey(std::string_view key) const { return GetFieldIndex(key) != INVALID_FIELD_INDEX; }
    std::vector<std::pair<std::string, int>> GetFieldIndices(const Pattern& pattern) const;
    std::size_t GetNumFields() const;
    bool IsValidField() const { return GetNumFields() > 0; }
    const std::vector<std::string>& GetOrderedFields() const { return names_; }  // empty where a column has no name

    using FieldReaderBase::Get;
    std::string Get(std::string_view key) const override;
    std::vector<std::string> Get(const Pattern& pattern) const override;

    // By the type that is asked for; its empty value where there is no such column.
    template <class T>
    T SafeRead(std::string_view key) const {
        if (!ContainsKey(key))
            return T();
        if constexpr (std::is_same_v<T, bool>)
            return Read_bool(key);
        else if constexpr (std::is_same_v<T, std::string>)
            return Read_Text(key);
        else
            return ParseNumber<T>(Get(key)).value_or(0);
    }

    // Into the current row; a column that isn't there is left out.
    void SetLineData(std::string_view fieldName, std::string data) {
        SetLineData(GetFieldIndex(fieldName), std::move(data));
    }
    void SetLineData(int fieldIndex, std::string data);
    template <class Field, class Number>
    requires std::is_arithmetic_v<Number>
    void SetLineData(Field field, Number data) {
        if constexpr (std::is_same_v<Number, bool>)
            SetLineData(field, std::string(data ? "1" : "0"));
        else
            SetLineData(field, FormatText("{0}", data));
    }
    template <class Field>
    void SetLineData(Field field, DateTime data) {
        SetLineData(field, std::to_string(static_cast<std::int32_t>(data.ToUnix())));
    }

private:
    std::string Cell(std::size_t index) const { return index < cells_.size() ? cells_[index] : std::string(); }

    std::vector<std::string> names_;
    std::vector<std::string> cells_;
};

}  // namespace Norwend::Zoz
