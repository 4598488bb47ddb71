#pragma once

#include "protocol/Message.h"

#include <memory>
#include <string_view>

// What is known of a message at run time: enough to read it, write it and show it without its type.
// The tables are constant data, made from the declarations by Describe.h.
namespace Palvo::Communication {

enum class ValueKind : uint8_t {
    U32,
    I32,
    I64,
    U16,
    Bool,
    F32,
    F64,
    Date,
    Span,
    String,
    Text,     // an optional string
    Optional, // an optional number or time
    List,     // of numbers, times or strings
    Record,   // an optional message
    Records,  // a list of messages
    Map,
};

// The records of a field, or the entries of a map, in a row.
struct Elements {
    const char* First;
    size_t Count;
};

// The type of a field, of a key or of a value.
struct ValueType {
    ValueKind Kind;
    ValueKind Element = {};                 // of Optional and List
    const MessageSchema* Message = nullptr; // of Record and Records
    uint32_t Size = 0;                      // of one of the Elements
    Elements (*GetElements)(const void* field) = nullptr;

    // Makes room for more records, or makes the only one if there is none yet; returns the first of them.
    void* (*Add)(void* field, size_t count) = nullptr;

    // Of maps. Put returns the empty value of a key, which it adds if it is new; if it is not, a strict map
    // refuses it with null.
    const ValueType* Key = nullptr;
    const ValueType* Value = nullptr;
    uint32_t ValueOffset = 0;
    bool Strict = false;
    void* (*Put)(void* field, const void* key, bool strict) = nullptr;
    void (*Reserve)(void* field, size_t count) = nullptr;
};

struct FieldSchema {
    const ValueType* Type;
    const char* Name;
    const char* TypeName;
    uint32_t Offset;
    uint16_t Number;
    ValueKind Kind; // that of the type, close at hand
};

struct MessageSchema {
    int32_t Key;
    const char* Name;
    uint32_t Size;
    uint16_t FieldCount;
    uint16_t LastNumber;
    const FieldSchema* Fields;     // in ascending order
    const uint8_t* FieldsByNumber; // one more than the field's place, or zero
    void (*Construct)(void* place);
    void (*Destroy)(void* message);

    // A new message, as its constructor leaves it.
    std::shared_ptr<void> Make() const {
        const auto destroy = [this](void* message) {
            Destroy(message);
            ::operator delete(message);
        };
        void* const message = ::operator new(Size);
        Construct(message);
        return {message, destroy};
    }

    const FieldSchema* Find(uint32_t number) const {
        const unsigned place = number <= LastNumber ? FieldsByNumber[number] : 0;
        return place ? Fields + place - 1 : nullptr;
    }
    const FieldSchema* Find(std::string_view name) const {
        for (const FieldSchema& field : *this)
            if (field.Name == name) return &field;
        return nullptr;
    }
    const FieldSchema* begin() const { return Fields; }
    const FieldSchema* end() const { return Fields + FieldCount; }
};

} // namespace Palvo::Communication
