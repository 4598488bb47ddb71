#pragma once

#include <initializer_list>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Palvo {

struct DuplicateKeyError : std::invalid_argument {
    DuplicateKeyError() : std::invalid_argument("An item with the same key has already been added.") {}
};
struct MissingKeyError : std::out_of_range {
    MissingKeyError() : std::out_of_range("The given key was not present in the map.") {}
};

// A map that keeps the order in which its keys were added. Small maps are searched in a row, which beats
// hashing; larger ones keep an index.
template <class Key, class Value, class Hash = std::hash<Key>> class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;
    using key_type = Key;
    using mapped_type = Value;
    using value_type = Entry;
    using iterator = typename std::vector<Entry>::iterator;
    using const_iterator = typename std::vector<Entry>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const Entry& entry : entries) Add(entry.first, entry.second);
    }

    // Adds a new key; throws DuplicateKeyError for a present one.
    Value& Add(Key key, Value value) {
        if (Find(key)) throw DuplicateKeyError();
        return Append(std::move(key), std::move(value));
    }
    // Adds a key or replaces its value in place.
    Value& Set(Key key, Value value) {
        if (Value* present = Find(key)) return *present = std::move(value);
        return Append(std::move(key), std::move(value));
    }
    // The value of the key, which is added with an empty value if it is new.
    Value& operator[](const Key& key) {
        Value* present = Find(key);
        return present ? *present : Append(key, Value());
    }

    const Value* Find(const Key& key) const {
        const size_t i = IndexOf(key);
        return i < _entries.size() ? &_entries[i].second : nullptr;
    }
    Value* Find(const Key& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
    const Value& At(const Key& key) const {
        if (const Value* value = Find(key)) return *value;
        throw MissingKeyError();
    }
    Value& At(const Key& key) { return const_cast<Value&>(std::as_const(*this).At(key)); }
    bool Contains(const Key& key) const { return Find(key) != nullptr; }

    bool Remove(const Key& key) {
        const size_t i = IndexOf(key);
        if (i == _entries.size()) return false;
        _entries.erase(_entries.begin() + ptrdiff_t(i));
        Reindex();
        return true;
    }
    void Clear() {
        _entries.clear();
        _index.clear();
    }
    void Reserve(size_t count) { _entries.reserve(count); }

    size_t Count() const { return _entries.size(); }
    bool IsEmpty() const { return _entries.empty(); }

    iterator begin() { return _entries.begin(); }
    iterator end() { return _entries.end(); }
    const_iterator begin() const { return _entries.begin(); }
    const_iterator end() const { return _entries.end(); }

    // Equal maps hold equal entries in the same order.
    bool operator==(const OrderedMap& other) const { return _entries == other._entries; }

private:
    static constexpr size_t LargestWithoutIndex = 12;

    size_t IndexOf(const Key& key) const {
        if (!_index.empty()) {
            const auto found = _index.find(key);
            return found == _index.end() ? _entries.size() : found->second;
        }
        size_t i = 0;
        while (i < _entries.size() && !(_entries[i].first == key)) ++i;
        return i;
    }
    Value& Append(Key key, Value value) {
        _entries.emplace_back(std::move(key), std::move(value));
        if (!_index.empty())
            _index.emplace(_entries.back().first, _entries.size() - 1);
        else if (_entries.size() > LargestWithoutIndex)
            Reindex();
        return _entries.back().second;
    }
    void Reindex() {
        _index.clear();
        if (_entries.size() <= LargestWithoutIndex) return;
        for (size_t i = 0; i < _entries.size(); ++i) _index.emplace(_entries[i].first, i);
    }

    std::vector<Entry> _entries;
    std::unordered_map<Key, size_t, Hash> _index;
};

} // namespace Palvo
