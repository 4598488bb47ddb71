#include "protocol/Serializer.h"
#include "protocol/Wire.h"

#include <cstring>

namespace Palvo::Communication::Protobuf {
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

// `at` is where the rest of the body begins; it is handed from function to function so that it stays in a
// register.
class Reader {
public:
    explicit Reader(std::string_view body)
        : _end(body.data() + body.size()), _memory((1 << 20) + 32 * body.size()) {}

    const char* ReadFields(const char* at, const MessageSchema& message, char* object) {
        uint32_t header;
        while (at = Next(at, header), header) {
            if (const FieldSchema* field = message.Find(header >> 3)) [[likely]]
                at = ReadField(at, header, field->Kind, *field->Type, object + field->Offset, false);
            else
                at = Skip(at, header);
        }
        return at;
    }

private:
    // What was read, and where the rest begins: both in registers.
    template <class T> struct Read {
        const char* At;
        T Value;
    };

    // The header of the next field of the current record, or 0 at the record's end.
    [[gnu::always_inline]] const char* Next(const char* at, uint32_t& header) const {
        // Nearly all headers are a single byte.
        if (at != _end && int8_t(*at) >= 8 && (*at & 7) != EndGroup) [[likely]] {
            header = uint32_t(*at);
            return at + 1;
        }
        const auto [end, value] = NextOfAnyLength(at);
        header = value;
        return end;
    }
    [[gnu::noinline]] Read<uint32_t> NextOfAnyLength(const char* at) const {
        if (at == _end) {
            if (_group) Fail();
            return {at, 0};
        }
        uint64_t value;
        at = Integer(at, value);
        if (value >> 32 || value < 8) Fail();
        if ((value & 7) != EndGroup) return {at, uint32_t(value)};
        if (value >> 3 != _group) Fail();
        return {at, 0};
    }

    [[gnu::always_inline]] const char* Integer(const char* at, uint64_t& value) const {
        if (at != _end && !(*at & 0x80)) {
            value = uint8_t(*at);
            return at + 1;
        }
        if (_end - at >= 2 && !(at[1] & 0x80)) {
            value = (*at & 0x7F) | uint64_t(at[1]) << 7;
            return at + 2;
        }
        const auto [end, integer] = LongInteger(at);
        value = integer;
        return end;
    }
    [[gnu::noinline]] Read<uint64_t> LongInteger(const char* at) const {
        uint64_t value = 0;
        for (int shift = 0; at != _end && shift < 64; shift += 7) {
            const auto byte = uint8_t(*at++);
            value |= uint64_t(byte & 0x7F) << shift;
            if (byte & 0x80) continue;
            if (shift == 63 && byte > 1) break;
            return {at, value};
        }
        Fail();
    }
    const char* Length(const char* at, uint64_t& length) const {
        at = Integer(at, length);
        if (length > size_t(_end - at)) Fail();
        return at;
    }
    template <class T> const char* Fixed(const char* at, T& value) const {
        if (size_t(_end - at) < sizeof(T)) Fail();
        std::memcpy(&value, at, sizeof(T));
        return at + sizeof(T);
    }

    // Calls read(at), which has to read up to the end of the record that begins here.
    template <class F> const char* Record(const char* at, uint32_t header, F&& read) {
        const char* const outerEnd = _end;
        const uint32_t outerGroup = _group;
        if ((header & 7) == Bytes) [[likely]] {
            uint64_t length;
            at = Length(at, length);
            _end = at + length;
            _group = 0;
        } else if ((header & 7) == Group) {
            _group = header >> 3;
        } else {
            Fail();
        }
        at = read(at);
        _end = outerEnd;
        _group = outerGroup;
        return at;
    }

    // The ticks of a time, or the greatest and the smallest number for the marks of that meaning.
    const char* Time(const char* at, uint32_t header, int64_t& ticks) {
        if ((header & 7) == Fixed64) return Fixed(at, ticks);
        uint64_t count = 0, unit = 0, kind = 0;
        if (const char* end = PlainTime(at, header, count, unit)) {
            at = end;
        } else {
            count = unit = 0;
            at = Record(at, header, [&](const char* at) {
                uint32_t field;
                while (at = Next(at, field), field) {
                    if (field == HeaderOf(1, Varint))
                        at = Integer(at, count);
                    else if (field == HeaderOf(2, Varint))
                        at = Integer(at, unit);
                    else if (field == HeaderOf(3, Varint)) // local or not; here all dates are UTC
                        at = Integer(at, kind);
                    else if (field >> 3 > 3)
                        at = Skip(at, field);
                    else
                        Fail();
                }
                return at;
            });
        }
        ticks = int64_t(count >> 1) ^ -int64_t(count & 1);
        if (unit == uint64_t(TimeUnit::Extreme) && (ticks == 1 || ticks == -1))
            ticks = ticks == 1 ? INT64_MAX : INT64_MIN;
        else if (unit > uint64_t(TimeUnit::Ticks) || kind > 2 ||
                 __builtin_mul_overflow(ticks, TicksPerUnit[unit], &ticks))
            Fail();
        return at;
    }

    // Times make up much of a message, and nearly all of them are a count and a unit in this order. Returns
    // the end of such a time, and null for any other.
    const char* PlainTime(const char* at, uint32_t header, uint64_t& count, uint64_t& unit) const {
        constexpr int longest = 14;
        if ((header & 7) != Bytes || _end - at <= longest || *at > longest || *at < 2) return nullptr;
        const char* const end = at + 1 + *at;
        if (at[1] != HeaderOf(1, Varint)) return nullptr;
        at = Integer(at + 2, count);
        if (end - at == 2 && at[0] == HeaderOf(2, Varint) && !(at[1] & 0x80)) {
            unit = uint64_t(at[1]);
            at += 2;
        }
        return at == end ? at : nullptr;
    }

    template <class T> const char* Single(const char* at, uint32_t header, T& value) {
        if constexpr (std::is_same_v<T, TimeSpan>) {
            int64_t ticks;
            at = Time(at, header, ticks);
            value = TimeSpan(ticks);
            return at;
        } else if constexpr (std::is_same_v<T, DateTime>) {
            constexpr int64_t origin = DateTime::UnixEpoch().Ticks();
            int64_t ticks;
            at = Time(at, header, ticks);
            if (ticks == INT64_MAX)
                value = DateTime::MaxValue();
            else if (ticks == INT64_MIN)
                value = DateTime::MinValue();
            else if (ticks < -origin || ticks > DateTime::MaxValue().Ticks() - origin)
                Fail();
            else
                value = DateTime(origin + ticks);
            return at;
        } else {
            if ((header & 7) != WireTypeOf<T>()) Fail();
            return Bare(at, value);
        }
    }
    // Reads a value that has no header of its own, as in a packed list.
    template <class T> const char* Bare(const char* at, T& value) const {
        if constexpr (std::is_same_v<T, std::string>) {
            uint64_t length;
            at = Length(at, length);
            const auto* text = reinterpret_cast<const unsigned char*>(at);
            if (!IsValidUtf8(text, text + length)) Fail();
            value.assign(at, length);
            return at + length;
        } else if constexpr (std::is_floating_point_v<T>) {
            return Fixed(at, value);
        } else {
            uint64_t integer;
            at = Integer(at, integer);
            value = T(integer);
            // A negative number comes with its sign spread over 64 bits.
            const bool fits = std::is_same_v<T, bool> || uint64_t(value) == integer ||
                              (std::is_same_v<T, int32_t> && integer >> 32 == 0);
            if (!fits) Fail();
            return at;
        }
    }

    [[gnu::always_inline]] const char* ReadField(const char* at, uint32_t header, ValueKind kind,
                                                 const ValueType& type, void* field, bool insideMap) {
        switch (kind) {
        case ValueKind::U32:
            return Single(at, header, *static_cast<uint32_t*>(field));
        case ValueKind::I32:
            return Single(at, header, *static_cast<int32_t*>(field));
        case ValueKind::Bool:
            return Single(at, header, *static_cast<bool*>(field));
        case ValueKind::F64:
            return Single(at, header, *static_cast<double*>(field));
        case ValueKind::Date:
            return Single(at, header, *static_cast<DateTime*>(field));
        case ValueKind::Text: {
            auto& text = *static_cast<std::optional<std::string>*>(field);
            return Single(at, header, text ? *text : text.emplace());
        }
        case ValueKind::Record:
        case ValueKind::Records:
            return ReadRecords(at, header, type, field);
        case ValueKind::Map:
            return ReadEntries(at, header, type, field, type.Strict || insideMap);
        default:
            return ReadRareField(at, header, type, field);
        }
    }

    [[gnu::noinline]] const char* ReadRareField(const char* at, uint32_t header, const ValueType& type,
                                                void* field) {
        if (type.Kind == ValueKind::Optional)
            return WithTypeOf(type.Element, [&]<class T> {
                return Single(at, header, static_cast<std::optional<T>*>(field)->emplace());
            });
        if (type.Kind == ValueKind::List)
            return WithTypeOf(type.Element, [&]<class T> {
                return ReadElements(at, header, *static_cast<std::vector<T>*>(field));
            });
        return WithTypeOf(type.Kind, [&]<class T> { return Single(at, header, *static_cast<T*>(field)); });
    }

    template <class T> const char* ReadElements(const char* at, uint32_t header, std::vector<T>& list) {
        T value;
        if constexpr (std::is_arithmetic_v<T>) {
            if ((header & 7) == Bytes)
                return Record(at, header, [&](const char* at) {
                    while (at != _end) {
                        at = Bare(at, value);
                        list.push_back(value);
                    }
                    return at;
                });
        }
        Claim(sizeof(T));
        at = Single(at, header, value);
        list.push_back(std::move(value));
        return at;
    }

    const char* ReadRecords(const char* at, uint32_t header, const ValueType& type, void* field) {
        const size_t count = type.Kind == ValueKind::Records ? CountRecords(at, header) : 1;
        Claim(count * type.Size);
        char* record = static_cast<char*>(type.Add(field, count));
        for (size_t i = 0; i < count; ++i, record += type.Size) {
            if (i) at = Next(at, header);
            at = Record(at, header, [&](const char* at) { return ReadFields(at, *type.Message, record); });
        }
        return at;
    }
    // How many records of the same list follow each other from here, so that the list grows but once.
    size_t CountRecords(const char* at, uint32_t header) const {
        size_t count = 1;
        if ((header & 7) != Bytes) return count;
        for (;; ++count) {
            uint64_t length;
            at = Length(at, length);
            at += length;
            uint64_t next;
            if (at == _end || (at = Integer(at, next), next != header)) return count;
        }
    }

    const char* ReadEntries(const char* at, uint32_t header, const ValueType& type, void* map, bool strict) {
        const size_t count = CountRecords(at, header);
        Claim(count * type.Size);
        if (!type.GetElements(map).Count) type.Reserve(map, count);
        for (size_t i = 0; i < count; ++i) {
            if (i) at = Next(at, header);
            at = ReadEntry(at, header, type, map, strict);
        }
        return at;
    }
    const char* ReadEntry(const char* at, uint32_t header, const ValueType& type, void* map, bool strict) {
        return Record(at, header, [&](const char* at) {
            std::string text;
            uint32_t number = 0;
            void* const key = type.Key->Kind == ValueKind::String ? static_cast<void*>(&text) : &number;
            bool hasKey = false;
            uint32_t field;
            // The key comes first as a rule, but need not: it is looked for before the value is read into
            // its place.
            bool isFirst = true;
            for (const char* scan = at; !hasKey && (scan = Next(scan, field), field);) {
                hasKey = field >> 3 == 1;
                if (!hasKey)
                    scan = Skip(scan, field);
                else if (type.Key->Kind == ValueKind::U32)
                    scan = Single(scan, field, number);
                else
                    scan = ReadRareField(scan, field, *type.Key, key);
                if (hasKey && isFirst) at = scan;
                isFirst = false;
            }
            if (strict && !hasKey && key == &text) Fail();
            void* const value = type.Put(map, key, strict);
            if (!value) Fail();
            while (at = Next(at, field), field)
                at = field >> 3 == 2 ? ReadField(at, field, type.Value->Kind, *type.Value, value, true)
                                     : Skip(at, field);
            return at;
        });
    }

    const char* Skip(const char* at, uint32_t header, int depth = 0) {
        uint64_t value;
        uint32_t half;
        switch (header & 7) {
        case Varint:
            return Integer(at, value);
        case Fixed64:
            return Fixed(at, value);
        case Fixed32:
            return Fixed(at, half);
        case Bytes:
            at = Length(at, value);
            return at + value;
        case Group:
            if (depth == DeepestGroup) Fail();
            return Record(at, header, [&](const char* at) {
                uint32_t field;
                while (at = Next(at, field), field) at = Skip(at, field, depth + 1);
                return at;
            });
        default:
            Fail();
        }
    }

    // An empty record takes two bytes on the wire and may take hundreds in memory: a small body must not
    // grow into something that the device cannot hold.
    void Claim(size_t bytes) {
        if (bytes > _memory) Fail();
        _memory -= bytes;
    }

    static constexpr int DeepestGroup = 64;

    const char* _end;    // of the current record
    uint32_t _group = 0; // the field number of the current record if it is framed as a group
    size_t _memory;
};

} // namespace

void Serializer::Read(const MessageSchema& schema, void* message, std::string_view body) {
    Reader(body).ReadFields(body.data(), schema, static_cast<char*>(message));
}

} // namespace Palvo::Communication::Protobuf
