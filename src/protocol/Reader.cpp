#include "protocol/Serializer.h"
#include "protocol/Wire.h"

#include <cstring>
#include <protozero/varint.hpp>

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

class Reader {
public:
    explicit Reader(std::string_view body)
        : _at(body.data()), _end(body.data() + body.size()), _memory((1 << 20) + 64 * body.size()) {}

    // The header of the next field of the current record, or 0 at the record's end.
    uint32_t Next() {
        if (_at == _end) {
            if (_group) Fail();
            return 0;
        }
        const uint64_t header = Integer();
        if (header >> 32 || header < 8) Fail();
        if ((header & 7) != EndGroup) return uint32_t(header);
        if (header >> 3 != _group) Fail();
        return 0;
    }

    void ReadFields(const MessageSchema& message, char* object) {
        while (const uint32_t header = Next()) {
            if (const FieldSchema* field = message.Find(header >> 3))
                ReadField(header, *field->Type, object + field->Offset, false);
            else
                Skip(header, 0);
        }
    }

private:
    uint64_t Integer() {
        if (_at != _end && !(*_at & 0x80)) return uint8_t(*_at++);
        return protozero::decode_varint(&_at, _end);
    }
    size_t Length() {
        const uint64_t length = Integer();
        if (length > size_t(_end - _at)) Fail();
        return size_t(length);
    }
    template <class T> T Fixed() {
        if (size_t(_end - _at) < sizeof(T)) Fail();
        T value;
        std::memcpy(&value, _at, sizeof(T));
        _at += sizeof(T);
        return value;
    }

    // Calls read(), which has to read up to the end of the record that begins here.
    template <class F> void Record(uint32_t header, F&& read) {
        const char* const outerEnd = _end;
        const uint32_t outerGroup = _group;
        if ((header & 7) == Bytes) {
            const size_t length = Length();
            _end = _at + length;
            _group = 0;
        } else if ((header & 7) == Group) {
            _group = header >> 3;
        } else {
            Fail();
        }
        read();
        _end = outerEnd;
        _group = outerGroup;
    }

    // The ticks of a time, or the greatest and the smallest number for the marks of that meaning.
    int64_t Time(uint32_t header) {
        if ((header & 7) == Fixed64) return Fixed<int64_t>();
        int64_t count = 0;
        uint64_t unit = 0;
        Record(header, [&] {
            while (const uint32_t field = Next()) {
                switch (field) {
                case HeaderOf(1, Varint):
                    count = protozero::decode_zigzag64(Integer());
                    break;
                case HeaderOf(2, Varint):
                    unit = Integer();
                    break;
                case HeaderOf(3, Varint): // whether the date is local; here all are UTC
                    if (Integer() > 2) Fail();
                    break;
                default:
                    if (field >> 3 <= 3) Fail();
                    Skip(field, 0);
                }
            }
        });
        if (unit == uint64_t(TimeUnit::Extreme) && (count == 1 || count == -1))
            return count == 1 ? INT64_MAX : INT64_MIN;
        int64_t ticks;
        if (unit > uint64_t(TimeUnit::Ticks) || __builtin_mul_overflow(count, TicksPerUnit[unit], &ticks))
            Fail();
        return ticks;
    }

    template <class T> void Read(uint32_t header, T& value) {
        if constexpr (std::is_same_v<T, TimeSpan>) {
            value = TimeSpan(Time(header));
        } else if constexpr (std::is_same_v<T, DateTime>) {
            const int64_t ticks = Time(header);
            if (ticks == INT64_MAX)
                value = DateTime::MaxValue();
            else if (ticks == INT64_MIN)
                value = DateTime::MinValue();
            else if (ticks < -DateTime::UnixEpoch().Ticks() ||
                     ticks > DateTime::MaxValue().Ticks() - DateTime::UnixEpoch().Ticks())
                Fail();
            else
                value = DateTime(DateTime::UnixEpoch().Ticks() + ticks);
        } else {
            if ((header & 7) != WireTypeOf<T>()) Fail();
            ReadBare(value);
        }
    }
    // Reads a value that has no header of its own, as in a packed list.
    template <class T> void ReadBare(T& value) {
        if constexpr (std::is_same_v<T, std::string>) {
            const size_t length = Length();
            const auto* text = reinterpret_cast<const unsigned char*>(_at);
            if (!IsValidUtf8(text, text + length)) Fail();
            value.assign(_at, length);
            _at += length;
        } else if constexpr (std::is_floating_point_v<T>) {
            value = Fixed<T>();
        } else if constexpr (std::is_same_v<T, bool>) {
            value = Integer() != 0;
        } else {
            const uint64_t integer = Integer();
            value = T(integer);
            // A negative number comes with its sign spread over 64 bits.
            const bool fits = std::is_signed_v<T> && sizeof(T) == 4
                                  ? integer >> 32 == 0 || integer >> 32 == 0xFFFFFFFF
                                  : uint64_t(value) == integer;
            if (!fits) Fail();
        }
    }

    void ReadField(uint32_t header, const ValueType& type, void* field, bool insideMap) {
        switch (type.Kind) {
        case ValueKind::Text: {
            auto& text = *static_cast<std::optional<std::string>*>(field);
            return Read(header, text ? *text : text.emplace());
        }
        case ValueKind::Optional:
            return WithTypeOf(type.Element, [&]<class T> {
                T value;
                Read(header, value);
                *static_cast<std::optional<T>*>(field) = value;
            });
        case ValueKind::List:
            return WithTypeOf(type.Element,
                              [&]<class T> { ReadList(header, *static_cast<std::vector<T>*>(field)); });
        case ValueKind::Record:
        case ValueKind::Records:
            return ReadRecords(header, type, field);
        case ValueKind::Map:
            return ReadEntry(header, type, field, type.Strict || insideMap);
        default:
            return WithTypeOf(type.Kind, [&]<class T> { Read(header, *static_cast<T*>(field)); });
        }
    }

    template <class T> void ReadList(uint32_t header, std::vector<T>& list) {
        T value;
        if constexpr (std::is_arithmetic_v<T>) {
            if ((header & 7) == Bytes)
                return Record(header, [&] {
                    while (_at != _end) {
                        ReadBare(value);
                        list.push_back(value);
                    }
                });
        }
        Claim(sizeof(T));
        Read(header, value);
        list.push_back(std::move(value));
    }

    void ReadRecords(uint32_t header, const ValueType& type, void* field) {
        const size_t count = type.Kind == ValueKind::Records ? CountRecords(header) : 1;
        Claim(count * type.Size);
        char* record = static_cast<char*>(type.Add(field, count));
        for (size_t i = 0; i < count; ++i, record += type.Size) {
            if (i) Next();
            Record(header, [&] { ReadFields(*type.Message, record); });
        }
    }
    // How many records of the same list follow each other from here, so that the list grows but once.
    size_t CountRecords(uint32_t header) const {
        size_t count = 1;
        if ((header & 7) != Bytes) return count;
        for (const char* at = _at;; ++count) {
            const uint64_t length = protozero::decode_varint(&at, _end);
            if (length > size_t(_end - at)) Fail();
            at += length;
            if (at == _end || protozero::decode_varint(&at, _end) != header) return count;
        }
    }

    void ReadEntry(uint32_t header, const ValueType& type, void* map, bool strict) {
        Claim(type.Size);
        struct Entry {
            Reader* In;
            uint32_t Header;
            const ValueType& Type;
            bool Strict;
        } entry{this, header, type, strict};
        const auto fill = [](void* context, void* key, void* value) {
            const Entry& entry = *static_cast<Entry*>(context);
            entry.In->Record(entry.Header, [&] {
                bool hasKey = false;
                while (const uint32_t field = entry.In->Next()) {
                    if (field >> 3 == 1) {
                        entry.In->ReadField(field, *entry.Type.Key, key, false);
                        hasKey = true;
                    } else if (field >> 3 == 2) {
                        entry.In->ReadField(field, *entry.Type.Value, value, true);
                    } else {
                        entry.In->Skip(field, 0);
                    }
                }
                if (!hasKey && entry.Strict && entry.Type.Key->Kind == ValueKind::String) Fail();
            });
        };
        if (!type.Insert(map, strict, fill, &entry)) Fail();
    }

    void Skip(uint32_t header, int depth) {
        switch (header & 7) {
        case Varint:
            Integer();
            break;
        case Fixed64:
            Fixed<uint64_t>();
            break;
        case Bytes:
            _at += Length();
            break;
        case Fixed32:
            Fixed<uint32_t>();
            break;
        case Group:
            if (depth == DeepestGroup) Fail();
            Record(header, [&] {
                while (const uint32_t field = Next()) Skip(field, depth + 1);
            });
            break;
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

    const char* _at;
    const char* _end;    // of the current record
    uint32_t _group = 0; // the field number of the current record if it is framed as a group
    size_t _memory;
};

} // namespace

void Serializer::Read(const MessageSchema& schema, void* message, std::string_view body) {
    try {
        Reader(body).ReadFields(schema, static_cast<char*>(message));
    } catch (const protozero::exception&) {
        Fail();
    }
}

} // namespace Palvo::Communication::Protobuf
