#pragma once
#include <algorithm>
#include <cstdint>
#include <deque>
#include <stdexcept>
#include <vector>

namespace Pooling {

// Objects to be used again, the one that has waited longest first.
template <class T>
class ObjectPool {
public:
    std::size_t Count() const { return objects_.size(); }
    T Get() {
        if (objects_.empty())
            throw std::logic_error("the pool is empty");
        T object = std::move(objects_.front());
        objects_.pop_front();
        return object;
    }
    void Put(T item) { objects_.push_back(std::move(item)); }
    auto begin() const { return objects_.begin(); }
    auto end() const { return objects_.end(); }

private:
    std::deque<T> objects_;
};

}  // namespace Pooling

namespace Quorve::Norwend {

struct uint2 {
    std::uint32_t x = 0, y = 0;
    static constexpr uint2 Create(std::uint32_t x, std::uint32_t y) { return {x, y}; }
};

// Cells by column and row. A place outside throws.
template <class T>
class Grid2D {
public:
    Grid2D(std::uint32_t numColumns, std::uint32_t numRows)
        : columns_(numRows ? numColumns : 0), rows_(numColumns ? numRows : 0), cells_(std::size_t{columns_} * rows_) {}
    std::uint32_t Columns() const { return columns_; }
    std::uint32_t Rows() const { return rows_; }

    void Init(const T& initValue) { std::fill(cells_.begin(), cells_.end(), initValue); }
    const T& Get(std::uint32_t column, std::uint32_t row) const { return cells_[Index(column, row)]; }
    void Set(std::uint32_t column, std::uint32_t row, const T& value) { cells_[Index(column, row)] = value; }
    void SetRowValues(std::uint32_t row, const T& value) {
        for (std::uint32_t column = 0; column < columns_; ++column)
            Set(column, row, value);
    }
    void SetColumnValues(std::uint32_t column, const T& value) {
        for (std::uint32_t row = 0; row < rows_; ++row)
            Set(column, row, value);
    }
    const std::vector<T>& To1DArray() const { return cells_; }  // row by row

private:
    std::size_t Index(std::uint32_t column, std::uint32_t row) const {
        if (column >= columns_ || row >= rows_)
            throw std::out_of_range("no such cell");
        return std::size_t{row} * columns_ + column;
    }

    std::uint32_t columns_, rows_;
    std::vector<T> cells_;
};

// A list that grows by doubling and lets its array be used as it is.
template <class T>
class SimpleList {
public:
    explicit SimpleList(std::uint32_t initialCapacity = 16) : array_(initialCapacity) {}
    void Add(const T& element) {
        if (count_ == array_.size())
            array_.resize(std::max<std::size_t>(array_.size() * 2, 1));
        array_[count_++] = element;
    }
    std::uint32_t Count() const { return count_; }
    std::vector<T>& GetArray() { return array_; }  // only the first Count() elements count
    void Clear() { count_ = 0; }

private:
    std::vector<T> array_;
    std::uint32_t count_ = 0;
};

}  // namespace Quorve::Norwend
