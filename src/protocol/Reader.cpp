#include "protocol/Serializer.h"
#include "protocol/Wire.h"

#include <algorithm>
#include <cstring>

namespace Palvo::inline Communication::inline Protobuf {
namespace {

[[noreturn]] void Fail() { throw ProtocolError(); }

bool IsValidUtf8(const unsigned char* at, const unsigned char* end) {
    while (at != end) {
        uint64_t eight;
        if (end - at >= 8 && (std::memcpy(&eight, at, 8), (eight & 0x8080808080808080) == 0)) {
            at += 8;
            continue;
        }
        const unsigned char lead = *at++;
        if (lead < 0x80) continue;
        const int more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
        if (lead < 0xC2 || lead > 0xF4 || end - at < more) return false;
        // No overlong forms, no surrogates, nothing above the last character.
        const unsigned char least = lead == 0xE0 ? 0xA0 : lead == 0xF0 ? 0x90 : 0x80;
        const unsigned char most = lead == 0xED ? 0x9F : lead == 0xF4 ? 0x8F : 0xBF;
        if (*at < least || *at > most) return false;
        for (int i = 1; i < more; ++i)
            if ((at[i] & 0xC0) != 0x80) return false;
        at += more;
    }
    return true;
}

// `at` is where the rest of a record begins, and `end` where the record ends. Both are handed from function
// to function so that they stay in registers.
class Reader {
public:
    explicit Reader(std::string_view body)
        : _bodyEnd(body.data() + body.size()), _memory((1 << 20) + 32 * body.size()) {}

    // Inlined, so that the records of a list are read in one loop and not by a call each.
    [[gnu::always_inline]] void ReadFields(const char* at, const char* end, const MessageSchema& message,
                                           char* object) {
        while (at != end) {
            uint64_t header;
            at = Integer(at, end, header);
            const FieldSchema& field = message.Find(header >> 3);
            at = ReadField(at, end, header, field, object + field.Offset);
        }
    }

private:
    // What was read, and where the rest begins: both in registers.
    template <class T> struct Read {
        const char* At;
        T Value;
    };

    [[gnu::always_inline]] static const char* Integer(const char* at, const char* end, uint64_t& value) {
        if (at != end && !(*at & 0x80)) {
            value = uint8_t(*at);
            return at + 1;
        }
        if (end - at >= 2 && !(at[1] & 0x80)) {
            value = (*at & 0x7F) | uint64_t(at[1]) << 7;
            return at + 2;
        }
        const auto [rest, integer] = LongInteger(at, end);
        value = integer;
        return rest;
    }
    // Reads an integer of up to eight bytes at once: the upmost bit of each tells whether another one
    // follows. The rest begins at `at` itself if the integer is longer. All eight bytes have to be there.
    [[gnu::always_inline]] static Read<uint64_t> ShortInteger(const char* at) {
        uint64_t bytes;
        std::memcpy(&bytes, at, 8);
        const uint64_t ends = ~bytes & 0x8080808080808080;
        bytes &= ends ^ (ends - 1);
        bytes = (bytes & 0x7F007F007F007F00) >> 1 | (bytes & 0x007F007F007F007F);
        bytes = (bytes & 0x3FFF00003FFF0000) >> 2 | (bytes & 0x00003FFF00003FFF);
        bytes = (bytes & 0x0FFFFFFF00000000) >> 4 | (bytes & 0x000000000FFFFFFF);
        return {ends ? at + __builtin_ctzll(ends) / 8 + 1 : at, bytes};
    }
    [[gnu::noinline]] static Read<uint64_t> LongInteger(const char* at, const char* end) {
        uint64_t value = 0;
        int shift = 0;
        if (end - at >= 8) {
            const auto first = ShortInteger(at);
            if (first.At != at) return first;
            value = first.Value;
            at += 8;
            shift = 56;
        }
        for (; at != end && shift < 64; shift += 7) {
            const auto byte = uint8_t(*at++);
            value |= uint64_t(byte & 0x7F) << shift;
            if (byte & 0x80) continue;
            if (shift == 63 && byte > 1) break;
            return {at, value};
        }
        Fail();
    }
    static const char* Length(const char* at, const char* end, uint64_t& length) {
        at = Integer(at, end, length);
        if (length > size_t(end - at)) Fail();
        return at;
    }
    template <class T> static const char* Fixed(const char* at, const char* end, T& value) {
        if (size_t(end - at) < sizeof(T)) Fail();
        std::memcpy(&value, at, sizeof(T));
        return at + sizeof(T);
    }

    // The fields of a record, or the elements of a packed list, and what follows them.
    struct Part {
        const char* At;
        const char* End;
        const char* Rest;
    };
    [[gnu::always_inline]] static Part Record(const char* at, const char* end, uint64_t header) {
        if ((header & 7) == Bytes) [[likely]] {
            uint64_t length;
            at = Length(at, end, length);
            return {at, at + length, at + length};
        }
        if ((header & 7) != Group) Fail();
        return GroupRecord(at, end, header);
    }

    // The ticks of a time, or the greatest and the smallest number for the marks of that meaning.
    Read<int64_t> Time(const char* at, const char* end, uint64_t header) {
        // Times make up much of a message, and nearly all of them are a count and a unit in this order.
        constexpr int longest = 14;
        if ((header & 7) == Bytes && _bodyEnd - at > longest && at[1] == HeaderOf(1, Varint)) {
            const char* const rest = at + 1 + *at;
            const auto [next, count] = ShortInteger(at + 2);
            if (next + 2 == rest && rest <= end && *next == HeaderOf(2, Varint))
                return {rest, Ticks(count, uint8_t(next[1]))};
        }
        return RareTime(at, end, header);
    }
    [[gnu::noinline]] static Read<int64_t> RareTime(const char* at, const char* end, uint64_t header) {
        if ((header & 7) == Fixed64) {
            int64_t ticks;
            at = Fixed(at, end, ticks);
            return {at, ticks};
        }
        uint64_t count = 0, unit = 0, kind = 0;
        const Part time = Record(at, end, header);
        for (at = time.At; at != time.End;) {
            uint64_t field;
            at = Integer(at, time.End, field);
            if (field == HeaderOf(1, Varint))
                at = Integer(at, time.End, count);
            else if (field == HeaderOf(2, Varint))
                at = Integer(at, time.End, unit);
            else if (field == HeaderOf(3, Varint)) // local or not; here all dates are UTC
                at = Integer(at, time.End, kind);
            else if (field >> 3 > 3)
                at = Skip(at, time.End, field);
            else
                Fail();
        }
        if (kind > 2) Fail();
        return {time.Rest, Ticks(count, unit)};
    }
    [[gnu::always_inline]] static int64_t Ticks(uint64_t count, uint64_t unit) {
        int64_t ticks = int64_t(count >> 1) ^ -int64_t(count & 1);
        if (unit <= uint64_t(TimeUnit::Ticks)) {
            if (__builtin_mul_overflow(ticks, TicksPerUnit[unit], &ticks)) Fail();
            return ticks;
        }
        if (unit != uint64_t(TimeUnit::Extreme) || (ticks != 1 && ticks != -1)) Fail();
        return ticks == 1 ? INT64_MAX : INT64_MIN;
    }

    template <class T> const char* Single(const char* at, const char* end, uint64_t header, T& value) {
        if constexpr (std::is_same_v<T, TimeSpan>) {
            const auto [rest, ticks] = Time(at, end, header);
            value = TimeSpan(ticks);
            return rest;
        } else if constexpr (std::is_same_v<T, DateTime>) {
            constexpr int64_t origin = DateTime::UnixEpoch().Ticks();
            const auto [rest, ticks] = Time(at, end, header);
            if (ticks >= -origin && ticks <= DateTime::MaxValue().Ticks() - origin)
                value = DateTime(origin + ticks);
            else if (ticks == INT64_MAX)
                value = DateTime::MaxValue();
            else if (ticks == INT64_MIN)
                value = DateTime::MinValue();
            else
                Fail();
            return rest;
        } else {
            if ((header & 7) != WireTypeOf<T>()) Fail();
            return Bare(at, end, value);
        }
    }
    // Reads a value that has no header of its own, as in a packed list.
    template <class T> static const char* Bare(const char* at, const char* end, T& value) {
        if constexpr (std::is_same_v<T, std::string>) {
            uint64_t length;
            at = Length(at, end, length);
            const auto* text = reinterpret_cast<const unsigned char*>(at);
            if (!IsValidUtf8(text, text + length)) Fail();
            value.assign(at, length);
            return at + length;
        } else if constexpr (std::is_floating_point_v<T>) {
            return Fixed(at, end, value);
        } else {
            uint64_t integer;
            at = Integer(at, end, integer);
            value = T(integer);
            // A negative number comes with its sign spread over 64 bits.
            const bool fits = std::is_same_v<T, bool> || uint64_t(value) == integer ||
                              (std::is_same_v<T, int32_t> && integer >> 32 == 0);
            if (!fits) Fail();
            return at;
        }
    }

    [[gnu::always_inline]] const char* ReadField(const char* at, const char* end, uint64_t header,
                                                 const FieldSchema& field, void* place) {
        switch (field.Kind) {
        case ValueKind::None:
            return Skip(at, end, header);
        case ValueKind::U32:
            return Single(at, end, header, *static_cast<uint32_t*>(place));
        case ValueKind::I32:
            return Single(at, end, header, *static_cast<int32_t*>(place));
        case ValueKind::Bool:
            return Single(at, end, header, *static_cast<bool*>(place));
        case ValueKind::F64:
            return Single(at, end, header, *static_cast<double*>(place));
        case ValueKind::Date:
            return Single(at, end, header, *static_cast<DateTime*>(place));
        case ValueKind::Text: {
            auto& text = *static_cast<std::optional<std::string>*>(place);
            return Single(at, end, header, text ? *text : text.emplace());
        }
        case ValueKind::Record:
        case ValueKind::Records:
        case ValueKind::Map:
            return ReadRecords(at, end, header, *field.Type, place);
        case ValueKind::I64:
        case ValueKind::U16:
        case ValueKind::F32:
        case ValueKind::Span:
        case ValueKind::String:
        case ValueKind::Optional:
        case ValueKind::List:
            return ReadRareField(at, end, header, *field.Type, place);
        }
        __builtin_unreachable(); // spares the jump a check of the kind
    }

    [[gnu::noinline]] const char* ReadRareField(const char* at, const char* end, uint64_t header,
                                                const ValueType& type, void* place) {
        if (type.Kind == ValueKind::Optional)
            return WithTypeOf(type.Element, [&]<class T> {
                return Single(at, end, header, static_cast<std::optional<T>*>(place)->emplace());
            });
        if (type.Kind == ValueKind::List)
            return WithTypeOf(type.Element, [&]<class T> {
                return ReadElements(at, end, header, *static_cast<std::vector<T>*>(place));
            });
        return WithTypeOf(type.Kind,
                          [&]<class T> { return Single(at, end, header, *static_cast<T*>(place)); });
    }

    template <class T>
    const char* ReadElements(const char* at, const char* end, uint64_t header, std::vector<T>& list) {
        T value;
        if constexpr (std::is_arithmetic_v<T>) {
            if ((header & 7) == Bytes) {
                const Part packed = Record(at, end, header);
                if (list.empty()) list.reserve(CountPacked<T>(packed));
                for (at = packed.At; at != packed.End;) {
                    at = Bare(at, packed.End, value);
                    list.push_back(value);
                }
                return packed.Rest;
            }
        }
        if (list.empty()) list.reserve(CountElements(at, end, header));
        Claim(sizeof(T));
        at = Single(at, end, header, value);
        list.push_back(std::move(value));
        return at;
    }

    const char* ReadRecords(const char* at, const char* end, uint64_t header, const ValueType& type,
                            void* place) {
        const size_t count = type.Kind == ValueKind::Record ? 1 : CountElements(at, end, header);
        Claim(count * type.Size);
        char* element = static_cast<char*>(type.Add(place, count));
        for (size_t i = 0; i < count; ++i, element += type.Size) {
            if (i) at = Integer(at, end, header);
            const Part record = Record(at, end, header);
            if (type.NeedsKey && !HasKey(record)) Fail();
            ReadFields(record.At, record.End, *type.Message, element);
            at = record.Rest;
        }
        if (type.Settle && !type.Settle(place, count) && type.Strict) Fail();
        return at;
    }
    [[gnu::noinline]] static bool HasKey(const Part& entry) {
        for (const char* at = entry.At; at != entry.End;) {
            uint64_t header;
            at = Integer(at, entry.End, header);
            if (header == HeaderOf(1, Bytes)) return true;
            at = Skip(at, entry.End, header);
        }
        return false;
    }
    // How many elements of the same list follow each other from here, so that the list grows but once.
    static size_t CountElements(const char* at, const char* end, uint64_t header) {
        for (size_t count = 1;; ++count) {
            at = (header & 7) == Bytes ? PastBytes(at, end) : Skip(at, end, header);
            uint64_t next;
            if (at == end || (at = Integer(at, end, next), next != header)) return count;
        }
    }
    template <class T> static size_t CountPacked(const Part& packed) {
        if constexpr (std::is_floating_point_v<T>) return size_t(packed.End - packed.At) / sizeof(T);
        return size_t(std::count_if(packed.At, packed.End, [](char byte) { return !(byte & 0x80); }));
    }

    static const char* PastBytes(const char* at, const char* end) {
        uint64_t length;
        at = Length(at, end, length);
        return at + length;
    }
    static const char* Skip(const char* at, const char* end, uint64_t header, int depth = 0) {
        if (header < 8 || header >> 32) Fail();
        uint64_t value;
        uint32_t half;
        switch (header & 7) {
        case Varint:
            return Integer(at, end, value);
        case Fixed64:
            return Fixed(at, end, value);
        case Fixed32:
            return Fixed(at, end, half);
        case Bytes:
            return PastBytes(at, end);
        case Group:
            return GroupRecord(at, end, header, depth).Rest;
        default:
            Fail();
        }
    }
    // A group goes up to a mark of its end.
    [[gnu::noinline]] static Part GroupRecord(const char* at, const char* end, uint64_t header,
                                              int depth = 0) {
        if (depth == DeepestGroup) Fail();
        for (const char* mark = at;;) {
            uint64_t field;
            const char* const rest = Integer(mark, end, field);
            if (field == header - Group + EndGroup) return {at, mark, rest};
            mark = Skip(rest, end, field, depth + 1);
        }
    }

    // An empty record takes two bytes on the wire and may take hundreds in memory: a small body must not
    // grow into something that the device cannot hold.
    void Claim(size_t bytes) {
        if (bytes > _memory) Fail();
        _memory -= bytes;
    }

    static constexpr int DeepestGroup = 64;

    const char* _bodyEnd;
    size_t _memory;
};

} // namespace

void Serializer::Read(const MessageSchema& schema, void* message, std::string_view body) {
    Reader(body).ReadFields(body.data(), body.data() + body.size(), schema, static_cast<char*>(message));
}

} // namespace Palvo::inline Communication::inline Protobuf
