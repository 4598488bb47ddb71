// Shows, makes and checks the messages that the client and the server exchange.
#include "Records.h"
#include "core/Errors.h"
#include "protocol/Hex.h"
#include "protocol/MessageJson.h"
#include "protocol/Schema.h"
#include "protocol/Serializer.h"

#include <iostream>
#include <iterator>

using namespace Palvo;
using namespace Palvo::Communication;

namespace {

constexpr const char* Help = R"(message list                 every message: its key and its name
message fields NAME          the fields of a message: number, name and type
message decode NAME [--hex]  reads the bytes of a message, or their hexadecimal digits, and prints it as JSON
message encode NAME [--hex]  reads JSON and writes the bytes of the message, or their hexadecimal digits
message record               every record of the client: its name and the messages that it is made of
message record NAME [MESSAGE] [--hex]  reads the bytes of a message and prints the record that the client
                             makes of it; the message must be named where there are several
message recode               reads lines of a name, a tab and hexadecimal digits, takes each message through
                             its JSON form and back, and prints the same kind of lines
)";

const MessageSchema& MessageOf(const std::string& name) {
    if (const MessageSchema* message = Serializer::Find(name)) return *message;
    throw Error("There is no message " + name + "; see `message list`");
}

std::string Decode(const MessageSchema& message, std::string_view body) {
    const auto object = message.Make();
    Serializer::Read(message, object.get(), body);
    return ToJson(message, object.get());
}

std::string Encode(const MessageSchema& message, std::string_view json) {
    const auto object = message.Make();
    FromJson(message, object.get(), json);
    return Serializer::Write(message, object.get());
}

std::string StandardInput() { return {std::istreambuf_iterator<char>(std::cin), {}}; }

void PrintFields(const MessageSchema& message) {
    for (const FieldSchema& field : message)
        std::cout << field.Number << '\t' << field.Name << '\t' << field.TypeName << '\n';
}

int Recode() {
    int failures = 0;
    std::string line;
    for (int number = 1; std::getline(std::cin, line); ++number) {
        try {
            const size_t tab = line.find('\t');
            if (tab == line.npos) throw Error("a name, a tab and hexadecimal digits are expected");
            const MessageSchema& message = MessageOf(line.substr(0, tab));
            const std::string body = Encode(message, Decode(message, FromHex(line.substr(tab + 1))));
            std::cout << message.Name << '\t' << ToHex(body) << '\n';
        } catch (const std::exception& error) {
            std::cerr << "line " << number << ": " << error.what() << '\n';
            ++failures;
        }
    }
    return failures ? 1 : 0;
}

void PrintRecord(std::vector<std::string> words) {
    const bool isHex = words.back() == "--hex";
    if (isHex) words.pop_back();
    const RecordType& type = FindRecordType(words.at(1), words.size() > 2 ? words[2] : "");
    const std::string input = StandardInput();
    const auto message = type.Message->Make();
    Serializer::Read(*type.Message, message.get(), isHex ? FromHex(input) : input);
    std::cout << type.Show(message.get()) << '\n';
}

int Run(const std::vector<std::string>& words) {
    const std::string command = words.empty() ? "" : words[0];
    const bool isHex = words.size() == 3 && words[2] == "--hex";
    if (command == "list" && words.size() == 1) {
        for (const MessageSchema* message : Serializer::KnownTypes())
            std::cout << message->Key << '\t' << message->Name << '\n';
    } else if (command == "fields" && words.size() == 2) {
        PrintFields(MessageOf(words[1]));
    } else if (command == "decode" && (words.size() == 2 || isHex)) {
        const std::string input = StandardInput();
        std::cout << Decode(MessageOf(words[1]), isHex ? FromHex(input) : input) << '\n';
    } else if (command == "encode" && (words.size() == 2 || isHex)) {
        const std::string body = Encode(MessageOf(words[1]), StandardInput());
        std::cout << (isHex ? ToHex(body) + '\n' : body);
    } else if (command == "record" && words.size() == 1) {
        for (const RecordType& type : RecordTypes())
            std::cout << type.Name << '\t' << type.Message->Name << '\n';
    } else if (command == "record" && words.size() <= 4) {
        PrintRecord(words);
    } else if (command == "recode" && words.size() == 1) {
        return Recode();
    } else {
        const bool wantsHelp = command == "--help" || command == "help";
        (wantsHelp ? std::cout : std::cerr) << Help;
        return wantsHelp ? 0 : 2;
    }
    return 0;
}

} // namespace

int main(int argc, char** argv) {
    std::ios::sync_with_stdio(false);
    try {
        return Run({argv + 1, argv + argc});
    } catch (const std::exception& error) {
        std::cerr << "message: " << error.what() << '\n';
        return 1;
    }
}
