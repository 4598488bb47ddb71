/*
 * Prints a message as a proto3 schema on the standard output, together with the messages it refers
 * to. After main has found the message by name and printed the preamble, SchemaPrinter builds the
 * text of each message field by field. Line prints the messages a field needs before Print puts
 * out the one in hand, so definitions never interleave.
 */
#include "protocol/Schema.h"
#include "protocol/Serializer.h"

#include <cstdio>
#include <set>

using namespace Palvo;
using namespace Palvo::Communication;

namespace {

// The kind is passed apart from the type so that a List or Optional can ask again with its
// Element: a list of I32 gives int32. Maps get no name here, as Line spells them out.
std::string NameOf(const ValueType& type, ValueKind kind) {
    switch (kind) {
    case ValueKind::U32:
    case ValueKind::U16:
        return "uint32";
    case ValueKind::I32:
        return "int32";
    case ValueKind::I64:
        return "int64";
    case ValueKind::Bool:
        return "bool";
    case ValueKind::F32:
        return "float";
    case ValueKind::F64:
        return "double";
    case ValueKind::Date:
    case ValueKind::Span:
        return "Time";
    case ValueKind::String:
    case ValueKind::Text:
        return "string";
    case ValueKind::Optional:
    case ValueKind::List:
        return NameOf(type, type.Element);
    case ValueKind::Record:
    case ValueKind::Records:
        return type.Message->Name;
    case ValueKind::Map:
    case ValueKind::None:
        break;
    }
    return "";
}

class SchemaPrinter {
public:
    void Print(const MessageSchema& message) {
        // Entering the name before the fields are visited also ends the recursion for messages
        // that contain each other.
        if (!_printed.insert(message.Name).second) return;
        std::string text = std::string("message ") + message.Name + " {\n";
        for (const FieldSchema& field : message)
            text += Line(*field.Type, std::string("F_") + field.Name, field.Number);
        std::puts((text + "}").c_str());
    }

private:
    std::string Line(const ValueType& type, const std::string& name, int number) {
        if (type.Message && type.Kind != ValueKind::Map) Print(*type.Message);
        const std::string rest = " " + name + " = " + std::to_string(number);
        const std::string typeName = NameOf(type, type.Kind);
        switch (type.Kind) {
        case ValueKind::Records:
            return "  repeated " + typeName + rest + ";\n";
        case ValueKind::List:
            // The writer gives each number in a list its own header, whereas proto3 packs them by
            // default. Strings and messages cannot be packed, so they take no such option.
            return "  repeated " + typeName + rest +
                   (typeName == "string" || typeName == "Time" ? ";\n" : " [packed = false];\n");
        case ValueKind::Text:
        case ValueKind::Optional:
            return "  optional " + typeName + rest + ";\n";
        case ValueKind::Map: {
            const FieldSchema* const fields = type.Message->begin();
            const std::string key = NameOf(*fields[0].Type, fields[0].Kind);
            const ValueType& value = *fields[1].Type;
            // A map travels as repeated records of a key and a value, so a pair message describes
            // the same bytes. A map X from int32 to lists of strings becomes F_X_Pair with an
            // int32 Key and a repeated string Value.
            if (value.Kind != ValueKind::List && value.Kind != ValueKind::Records &&
                value.Kind != ValueKind::Map) {
                if (value.Message) Print(*value.Message);
                return "  map<" + key + ", " + NameOf(value, value.Kind) + ">" + rest + ";\n";
            }
            // The standard has no maps of lists or maps; these are lists of such records.
            return "  message " + name + "_Pair {\n  " + key + " Key = 1;\n" + Line(value, "Value", 2) +
                   "  }\n  repeated " + name + "_Pair" + rest + ";\n";
        }
        default:
            return "  " + typeName + rest + ";\n";
        }
    }

    std::set<std::string> _printed;
};

} // namespace

int main(int argc, char** argv) {
    const MessageSchema* message = argc == 2 ? Serializer::Find(argv[1]) : nullptr;
    if (!message) {
        std::fputs("protocol_schema MESSAGE    prints a message and all that it contains as a schema for the "
                   "Protocol Buffers compiler\n",
                   stderr);
        return 2;
    }
    // Time is spelled out by hand because times have a ValueKind but no MessageSchema. sint64
    // matches the zigzag count of the writer.
    std::puts("syntax = \"proto3\";\npackage Standard;\n"
              "message Time {\n  sint64 Value = 1;\n  uint32 Scale = 2;\n  uint32 Kind = 3;\n}");
    SchemaPrinter().Print(*message);
}
