#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <stdexcept>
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
        const size_t i = IndexOf(key, _entries.size());
        return i < _entries.size() ? &_entries[i].second : nullptr;
    }
    Value* Find(const Key& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
    const Value& At(const Key& key) const {
        if (const Value* value = Find(key)) return *value;
        throw MissingKeyError();
    }
    Value& At(const Key& key) { return const_cast<Value&>(std::as_const(*this).At(key)); }
    bool Contains(const Key& key) const { return Find(key) != nullptr; }

    // For readers that fill many entries at once: makes room for them and returns the first. They can be
    // found once Settle has taken them up, which has to follow. Where a key was there already, its new value
    // replaces the old one; Settle returns whether all keys were new.
    Entry* Extend(size_t count) {
        _entries.resize(_entries.size() + count);
        return _entries.data() + (_entries.size() - count);
    }
    bool Settle(size_t added) {
        const size_t count = _entries.size();
        size_t settled = count - added;
        for (size_t i = settled; i < count; ++i) {
            const size_t present = IndexOf(_entries[i].first, settled);
            if (present < settled) {
                _entries[present].second = std::move(_entries[i].second);
                continue;
            }
            if (i != settled) _entries[settled] = std::move(_entries[i]);
            if (++settled > LargestWithoutIndex) Index(settled);
        }
        _entries.resize(settled);
        return settled == count;
    }

    bool Remove(const Key& key) {
        const size_t i = IndexOf(key, _entries.size());
        if (i == _entries.size()) return false;
        _entries.erase(_entries.begin() + ptrdiff_t(i));
        Reindex(_entries.size());
        return true;
    }
    void Clear() {
        _entries.clear();
        _slots.clear();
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

    // The place of the key among the first entries, or their count.
    size_t IndexOf(const Key& key, size_t count) const {
        if (!_slots.empty()) {
            const uint32_t place = _slots[SlotOf(key)];
            return place ? place - 1 : count;
        }
        size_t i = 0;
        while (i < count && !(_entries[i].first == key)) ++i;
        return i;
    }
    // The slot that holds the key's place, or the free one that would.
    size_t SlotOf(const Key& key) const {
        const size_t mask = _slots.size() - 1;
        size_t slot = Hash()(key) * 0x9E3779B97F4A7C15 >> 32 & mask;
        while (_slots[slot] && !(_entries[_slots[slot] - 1].first == key)) slot = (slot + 1) & mask;
        return slot;
    }
    Value& Append(Key key, Value value) {
        _entries.emplace_back(std::move(key), std::move(value));
        if (_entries.size() > LargestWithoutIndex) Index(_entries.size());
        return _entries.back().second;
    }
    // Adds the last of so many entries to the index of the others.
    void Index(size_t count) {
        if (2 * count > _slots.size())
            Reindex(count);
        else
            _slots[SlotOf(_entries[count - 1].first)] = uint32_t(count);
    }
    void Reindex(size_t count) {
        _slots.clear();
        if (count <= LargestWithoutIndex) return;
        size_t size = 64;
        while (size < 3 * count) size *= 2;
        _slots.resize(size);
        for (size_t i = 0; i < count; ++i) _slots[SlotOf(_entries[i].first)] = uint32_t(i + 1);
    }

    std::vector<Entry> _entries;
    std::vector<uint32_t> _slots; // a hash table of places in _entries, counted from one; at most half full
};

} // namespace Palvo
