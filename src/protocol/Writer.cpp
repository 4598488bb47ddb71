/*
 * Turns a message in memory into Protocol Buffers bytes, led by its schema alone.
 * Serializer::Write hands both to a Writer that each thread keeps for itself; WriteFields walks
 * the fields, WriteField chooses the encoding by kind, and nested messages come back to
 * WriteFields through WriteRecords. A function that takes `at` returns the new beginning, and the
 * caller must go on with that one: a full buffer is replaced, and the old pointer dies with it.
 * Integer, Header and Time check no room themselves, so MakeRoom has to come before them.
 */
#include "protocol/Serializer.h"
#include "protocol/Wire.h"

#include <cstring>

namespace Palvo::inline Communication::inline Protobuf {
namespace {

// Writes a message from its end to its beginning: the length of a nested record then stands before it
// without having been counted beforehand. `at` is where the text written so far begins; it is handed from
// function to function so that it stays in a register.
class Writer {
public:
    std::string Write(const MessageSchema& message, const void* object) {
        const char* at = WriteFields(_end, message, static_cast<const char*>(object));
        // Both pointers are read after the writing, since the buffer may have moved. The copy must
        // be made before the next line, which can free the buffer under `at`.
        std::string written(at, size_t(_end - at));
        if (_end - _begin > LargestKeptBuffer) *this = Writer();
        return written;
    }

private:
    // The header and the length of a time, and its record of a count and a unit.
    static constexpr size_t LongestNumber = 24;
    static constexpr ptrdiff_t LargestKeptBuffer = 1 << 20;

    // Ensures `count` free bytes below `at`. The default covers the longest time: field numbers
    // have 16 bits, so 3 bytes of header, 1 of length, 11 for the count and 2 for the unit make 17
    // of the 24.
    char* MakeRoom(char* at, size_t count = LongestNumber) {
        if (size_t(at - _begin) >= count) [[likely]]
            return at;
        return Grow(at, count);
    }
    [[gnu::noinline]] char* Grow(char* at, size_t count) {
        const size_t size = size_t(_end - at);
        // Doubling keeps the total cost of copying in proportion to the text. The first call, with
        // no text and a count of 24, gets 1024 bytes.
        const size_t capacity = 2 * size + count + 1000;
        std::unique_ptr<char[]> buffer(new char[capacity]);
        // The text moves to the end of the new buffer, so that the free space lies before it. The
        // old buffer must live until this is done; at first there is none, and nothing to copy.
        if (size) std::memcpy(buffer.get() + capacity - size, at, size);
        _buffer = std::move(buffer);
        _begin = _buffer.get();
        _end = _begin + capacity;
        return _end - size;
    }

    // These need room for what they write.
    static char* Integer(char* at, uint64_t value) {
        if (value < 0x80) {
            *--at = char(value);
            return at;
        }
        // Seven bits to a byte, the lowest first, with the top bit set on all but the last: 300
        // becomes AC 02.
        if (value < 0x4000) {
            at[-1] = char(value >> 7);
            at[-2] = char(value | 0x80);
            return at - 2;
        }
        return LongInteger(at, value);
    }
    [[gnu::noinline]] static char* LongInteger(char* at, uint64_t value) {
        // The number of bytes is that of the significant bits divided by 7, rounded up: 16384 has
        // 15 bits, so (70 - 49) / 7 = 3. Knowing it beforehand lets the bytes be written forwards.
        // The value must not be zero, for which __builtin_clzll is undefined; Integer sends only
        // values from 0x4000 on.
        char* const begin = at - (70 - __builtin_clzll(value)) / 7;
        for (at = begin; value >= 0x80; value >>= 7) *at++ = char(value | 0x80);
        *at = char(value);
        return begin;
    }
    static char* Header(char* at, uint32_t number, WireType type) {
        return Integer(at, HeaderOf(number, type));
    }

    template <class F> char* Record(char* at, uint32_t number, F&& write) {
        // Kept as a distance from the end, because `write` may move the buffer. If 40 bytes stood
        // there before and 55 do afterwards, the record is 15 long. An empty record still gets its
        // header and a length of 0.
        const ptrdiff_t end = _end - at;
        at = MakeRoom(write(at));
        return Header(Integer(at, uint64_t(_end - at - end)), number, Bytes);
    }

    // Days and a count of zero are left out, so a time of zero is a record of length 0. The count
    // is zigzag coded to keep small negative numbers short: -1 becomes 1, and 1 becomes 2. The
    // record has at most 13 bytes, so one byte holds its length.
    static char* Time(char* at, uint32_t number, int64_t count, TimeUnit unit) {
        const char* const end = at;
        if (unit != TimeUnit::Days) {
            *--at = char(unit);
            *--at = char(HeaderOf(2, Varint));
        }
        if (count) {
            at = Integer(at, uint64_t(count) << 1 ^ uint64_t(count >> 63));
            *--at = char(HeaderOf(1, Varint));
        }
        const auto length = char(end - at);
        *--at = length;
        return Header(at, number, Bytes);
    }
    // In the greatest unit that holds the time exactly.
    static char* Time(char* at, uint32_t number, int64_t ticks) {
        if (ticks % TimeSpan::TicksPerMillisecond) return Time(at, number, ticks, TimeUnit::Ticks);
        if (ticks % TimeSpan::TicksPerSecond)
            return Time(at, number, ticks / TimeSpan::TicksPerMillisecond, TimeUnit::Milliseconds);
        // For example, 5400 seconds are whole minutes but not whole hours, and travel as 90
        // minutes. Negative times work alike, as only a remainder of zero counts.
        const int64_t seconds = ticks / TimeSpan::TicksPerSecond;
        if (seconds % 60) return Time(at, number, seconds, TimeUnit::Seconds);
        if (seconds % 3600) return Time(at, number, seconds / 60, TimeUnit::Minutes);
        if (seconds % 86400) return Time(at, number, seconds / 3600, TimeUnit::Hours);
        return Time(at, number, seconds / 86400, TimeUnit::Days);
    }

    template <class T> char* Single(char* at, uint32_t number, const T& value) {
        if constexpr (std::is_same_v<T, std::string>) {
            // Leaves LongestNumber bytes free in front of the text, enough for its length and
            // header.
            at = MakeRoom(at, value.size() + LongestNumber) - value.size();
            std::memcpy(at, value.data(), value.size());
            return Header(Integer(at, value.size()), number, Bytes);
        } else if constexpr (std::is_arithmetic_v<T>) {
            // Integers are widened to 64 bits with their sign, so an int32_t of -1 takes ten
            // bytes, as the standard demands.
            at = MakeRoom(at);
            if constexpr (std::is_floating_point_v<T>)
                std::memcpy(at -= sizeof(T), &value, sizeof(T));
            else
                at = Integer(at, uint64_t(int64_t(value)));
            return Header(at, number, WireTypeOf<T>());
        } else {
            at = MakeRoom(at);
            // The two extremes go as 1 and -1 of their own unit, and must be caught before the
            // origin is subtracted.
            if (value == T::MaxValue()) return Time(at, number, 1, TimeUnit::Extreme);
            if (value == T::MinValue()) return Time(at, number, -1, TimeUnit::Extreme);
            const int64_t origin = std::is_same_v<T, DateTime> ? DateTime::UnixEpoch().Ticks() : 0;
            return Time(at, number, value.Ticks() - origin);
        }
    }
    // A plain zero is left out, except in a strict map.
    template <class T>
    [[gnu::always_inline]] char* Plain(char* at, const FieldSchema& field, const void* place) {
        const T& value = *static_cast<const T*>(place);
        // A DateTime is written whatever its value. An empty String counts as zero here, and so
        // does a negative zero, which compares equal to 0.
        if (!std::is_same_v<T, DateTime> && value == T() && !field.SendsZero) return at;
        return Single(at, field.Number, value);
    }

    [[gnu::always_inline]] char* WriteFields(char* at, const MessageSchema& message, const char* object) {
        const FieldSchema* const first = message.begin();
        // Going backwards through the ascending fields puts them into the body in ascending order.
        // The test comes before the step, so a message without fields is left at once.
        for (const FieldSchema* field = message.end(); field-- != first;)
            at = WriteField(at, *field, object + field->Offset);
        return at;
    }

    [[gnu::always_inline]] char* WriteField(char* at, const FieldSchema& field, const void* place) {
        switch (field.Kind) {
        case ValueKind::U32:
            return Plain<uint32_t>(at, field, place);
        case ValueKind::I32:
            return Plain<int32_t>(at, field, place);
        case ValueKind::Bool:
            return Plain<bool>(at, field, place);
        case ValueKind::F64:
            return Plain<double>(at, field, place);
        case ValueKind::Date:
            return Plain<DateTime>(at, field, place);
        // Presence decides here, not content: an empty text that is there is written.
        case ValueKind::Text:
            if (const auto& text = *static_cast<const std::optional<std::string>*>(place))
                return Single(at, field.Number, *text);
            return at;
        case ValueKind::Record:
        case ValueKind::Records:
        case ValueKind::Map:
            return WriteRecords(at, field.Number, *field.Type, place);
        case ValueKind::I64:
        case ValueKind::U16:
        case ValueKind::F32:
        case ValueKind::Span:
        case ValueKind::String:
        case ValueKind::Optional:
        case ValueKind::List:
            return WriteRareField(at, field, place);
        case ValueKind::None:
            break;
        }
        __builtin_unreachable(); // spares the jump a check of the kind
    }

    [[gnu::noinline]] char* WriteRareField(char* at, const FieldSchema& field, const void* place) {
        if (field.Kind == ValueKind::Optional)
            return WithTypeOf(field.Type->Element, [&]<class T> {
                // Goes to Single directly, past the test in Plain, so a zero that is present is
                // sent.
                const auto& value = *static_cast<const std::optional<T>*>(place);
                return value ? Single(at, field.Number, *value) : at;
            });
        if (field.Kind == ValueKind::List)
            return WithTypeOf(field.Type->Element, [&]<class T> {
                // Each element gets its own header, zeros included; leaving one out would shift
                // the others. The last is written first, so that the body has them in order.
                const auto& list = *static_cast<const std::vector<T>*>(place);
                for (size_t i = list.size(); i--;) at = Single<T>(at, field.Number, list[i]);
                return at;
            });
        return WithTypeOf(field.Kind, [&]<class T> { return Plain<T>(at, field, place); });
    }

    // Must not be inlined: nested messages recurse through here, and WriteFields cannot be inlined
    // into itself without end.
    [[gnu::noinline]] char* WriteRecords(char* at, uint32_t number, const ValueType& type,
                                         const void* field) {
        const Elements records = type.GetElements(field);
        for (size_t i = records.Count; i--;)
            at = Record(at, number, [&](char* at) {
                return WriteFields(at, *type.Message, records.First + i * type.Size);
            });
        return at;
    }

    // The text written so far always reaches up to _end. All three are null until the first Grow.
    std::unique_ptr<char[]> _buffer;
    char* _begin = nullptr;
    char* _end = nullptr;
};

} // namespace

std::string Serializer::Write(const MessageSchema& schema, const void* message) {
    // The next message finds the buffer of the last one.
    thread_local Writer writer;
    return writer.Write(schema, message);
}

} // namespace Palvo::inline Communication::inline Protobuf
