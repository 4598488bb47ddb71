// Shows, makes and checks the messages that the client and the server exchange.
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
            std::cout << message.Name << '\t'
                      << ToHex(Encode(message, Decode(message, FromHex(line.substr(tab + 1))))) << '\n';
        } catch (const std::exception& error) {
            std::cerr << "line " << number << ": " << error.what() << '\n';
            ++failures;
        }
    }
    return failures ? 1 : 0;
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
