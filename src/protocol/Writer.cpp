#include "protocol/Serializer.h"
#include "protocol/Wire.h"

#include <cstring>

namespace Palvo::Communication::Protobuf {
namespace {

// Writes a message from its end to its beginning: the length of a nested record then stands before it
// without having been counted beforehand.
class Writer {
public:
    std::string_view Written() const { return {_at, Size()}; }

    void WriteFields(const MessageSchema& message, const char* object) {
        for (const FieldSchema* field = message.end(); field != message.begin();) {
            --field;
            WriteField(field->Number, *field->Type, object + field->Offset, false);
        }
    }

private:
    size_t Size() const { return size_t(_buffer.get() + _capacity - _at); }

    char* Prepend(size_t count) {
        if (size_t(_at - _buffer.get()) < count) Grow(count);
        return _at -= count;
    }
    void Grow(size_t count) {
        const size_t size = Size();
        const size_t capacity = std::max<size_t>(2 * _capacity, size + count + 1024);
        std::unique_ptr<char[]> buffer(new char[capacity]);
        char* const at = buffer.get() + capacity - size;
        if (size) std::memcpy(at, _at, size);
        _buffer = std::move(buffer);
        _capacity = capacity;
        _at = at;
    }

    void Integer(uint64_t value) {
        if (value < 0x80) {
            *Prepend(1) = char(value);
            return;
        }
        const int bits = 64 - __builtin_clzll(value);
        char* at = Prepend(size_t(bits + 6) / 7);
        for (; value >= 0x80; value >>= 7) *at++ = char(value | 0x80);
        *at = char(value);
    }
    void Header(uint32_t number, WireType type) { Integer(HeaderOf(number, type)); }

    template <class F> void Record(uint32_t number, F&& write) {
        const size_t end = Size();
        write();
        Integer(Size() - end);
        Header(number, Bytes);
    }

    void Time(uint32_t number, int64_t count, TimeUnit unit) {
        Record(number, [&] {
            if (unit != TimeUnit::Days) {
                Integer(uint64_t(unit));
                Header(2, Varint);
            }
            if (count) {
                Integer(uint64_t(count) << 1 ^ uint64_t(count >> 63));
                Header(1, Varint);
            }
        });
    }
    // In the greatest unit that holds the time exactly.
    void Time(uint32_t number, int64_t ticks) {
        int unit = int(TimeUnit::Ticks);
        while (unit && ticks % TicksPerUnit[unit - 1] == 0) --unit;
        Time(number, ticks / TicksPerUnit[unit], TimeUnit(unit));
    }

    template <class T> void Write(uint32_t number, const T& value) {
        if constexpr (std::is_same_v<T, TimeSpan>) {
            if (value == TimeSpan::MaxValue() || value == TimeSpan::MinValue())
                Time(number, value == TimeSpan::MaxValue() ? 1 : -1, TimeUnit::Extreme);
            else
                Time(number, value.Ticks());
        } else if constexpr (std::is_same_v<T, DateTime>) {
            if (value == DateTime::MaxValue() || value == DateTime::MinValue())
                Time(number, value == DateTime::MaxValue() ? 1 : -1, TimeUnit::Extreme);
            else
                Time(number, value.Ticks() - DateTime::UnixEpoch().Ticks());
        } else {
            if constexpr (std::is_same_v<T, std::string>) {
                std::memcpy(Prepend(value.size()), value.data(), value.size());
                Integer(value.size());
            } else if constexpr (std::is_floating_point_v<T>) {
                std::memcpy(Prepend(sizeof(T)), &value, sizeof(T));
            } else {
                Integer(uint64_t(int64_t(value)));
            }
            Header(number, WireTypeOf<T>());
        }
    }

    // Inside a pair of a strict map, even a zero is written.
    void WriteField(uint32_t number, const ValueType& type, const void* field, bool strict) {
        switch (type.Kind) {
        case ValueKind::Text:
            if (const auto& text = *static_cast<const std::optional<std::string>*>(field))
                Write(number, *text);
            return;
        case ValueKind::Optional:
            return WithTypeOf(type.Element, [&]<class T> {
                if (const auto& value = *static_cast<const std::optional<T>*>(field)) Write(number, *value);
            });
        case ValueKind::List:
            return WithTypeOf(type.Element, [&]<class T> {
                const auto& list = *static_cast<const std::vector<T>*>(field);
                for (size_t i = list.size(); i--;) Write(number, T(list[i]));
            });
        case ValueKind::Record:
        case ValueKind::Records: {
            const Elements records = type.GetElements(field);
            for (size_t i = records.Count; i--;)
                Record(number, [&] { WriteFields(*type.Message, records.First + i * type.Size); });
            return;
        }
        case ValueKind::Map:
            return WriteMap(number, type, field, strict || type.Strict);
        default:
            return WithTypeOf(type.Kind, [&]<class T> {
                const T& value = *static_cast<const T*>(field);
                if (strict || std::is_same_v<T, DateTime> || value != T()) Write(number, value);
            });
        }
    }

    void WriteMap(uint32_t number, const ValueType& type, const void* field, bool strict) {
        const Elements entries = type.GetElements(field);
        for (size_t i = entries.Count; i--;) {
            const char* entry = entries.First + i * type.Size;
            Record(number, [&] {
                WriteField(2, *type.Value, entry + type.ValueOffset, strict);
                WriteField(1, *type.Key, entry, strict);
            });
        }
    }

    std::unique_ptr<char[]> _buffer;
    size_t _capacity = 0;
    char* _at = nullptr;
};

} // namespace

std::string Serializer::Write(const MessageSchema& schema, const void* message) {
    Writer writer;
    writer.WriteFields(schema, static_cast<const char*>(message));
    return std::string(writer.Written());
}

} // namespace Palvo::Communication::Protobuf
