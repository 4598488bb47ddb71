#pragma once

#include "protocol/Message.h"

#include <memory>
#include <string_view>

// What is known of a message at run time: enough to read it, write it and show it without its type.
// The tables are constant data, made from the declarations by Describe.h.
namespace Palvo::inline Communication {

enum class ValueKind : uint8_t {
    None, // of fields that a message does not have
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
    Map,      // a list of entries, which are messages of a key and a value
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
    const MessageSchema* Message = nullptr; // of Record, Records and the entries of a Map
    uint32_t Size = 0;                      // of one of the Elements
    Elements (*GetElements)(const void* field) = nullptr;

    // Makes room for more records, or makes the only one if there is none yet; returns the first of them.
    void* (*Add)(void* field, size_t count) = nullptr;

    // Of maps: takes up the entries that were added last, once they are filled. Returns false if one of their
    // keys was there already, which a strict map does not allow.
    bool (*Settle)(void* field, size_t added) = nullptr;
    bool Strict = false;
    bool NeedsKey = false; // a strict map may leave out a key of zero, but not a text
};

struct FieldSchema {
    const ValueType* Type;
    const char* Name;
    const char* TypeName;
    uint32_t Offset;
    uint16_t Number;
    ValueKind Kind; // that of the type, close at hand
    bool SendsZero; // as the keys and values of strict maps do
};

struct MessageSchema {
    int32_t Key;
    const char* Name;
    uint32_t Size;
    uint16_t FieldCount;
    uint16_t LastNumber;
    const FieldSchema* Fields;     // in ascending order, behind one that stands for all unknown ones
    const uint8_t* FieldsByNumber; // their places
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

    // The field of this number, or one of the kind None.
    const FieldSchema& Find(uint64_t number) const {
        return Fields[number <= LastNumber ? FieldsByNumber[number] : 0];
    }
    const FieldSchema* Find(std::string_view name) const {
        for (const FieldSchema& field : *this)
            if (field.Name == name) return &field;
        return nullptr;
    }
    const FieldSchema* begin() const { return Fields + 1; }
    const FieldSchema* end() const { return begin() + FieldCount; }
};

} // namespace Palvo::inline Communication
