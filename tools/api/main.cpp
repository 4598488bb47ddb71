// Shows the operations of the servers, and calls them.
#include "../message/Records.h"
#include "api/pipeline/WebRequestInfoSignal.h"
#include "api/records/ApiRoute.h"
#include "api/routes/LumoraHttpApiClient.h"
#include "api/tests/ApiFakes.h"
#include "engine/network/QtHttpTransport.h"
#include "foundation/Configuration.h"
#include "protocol/MessageJson.h"

#include <QCoreApplication>

#include <nlohmann/json.hpp>

#include <algorithm>
#include <chrono>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>
#include <sstream>
#include <thread>

using namespace Palvo;

namespace {

// Also the answer to any command that Run does not recognise.
constexpr const char* Help = R"(api list                           every operation, a line each
api call OPERATION [KEY=VALUE]...  calls one, and prints each attempt and what the client makes of the answer
api run                            calls each with sample values, a line each

The keys are the names in the path and the fields of the body; a value may be JSON.

  --server URL        http://127.0.0.1:8085/ by default
  --as TOKEN          signs in first, with this token of a sign-in provider
  --certificate FILE  the certificate that the server must have, as PEM
)";

// The set-up of the API tests over a real network transport. Its clock stands still unless Wait
// moves it.
struct Tool : ApiOver<QtHttpTransport> {
    LumoraHttpApiClient Lumora{Pipeline};

    Tool() { Time.Utc = DateTime::SystemUtcNow(); }

    // A route is called through the table that it belongs to, so the two stay together. The
    // pointers must not outlive the tool.
    std::vector<std::pair<RouteTable*, const Route*>> Routes() {
        std::vector<std::pair<RouteTable*, const Route*>> routes;
        for (RouteTable* table : {static_cast<RouteTable*>(&Client), static_cast<RouteTable*>(&Lumora)})
            for (const Route& route : table->Routes()) routes.emplace_back(table, &route);
        return routes;
    }

    // Lets the time pass until the promise has settled.
    template <class T> const Promise<T>& Wait(const Promise<T>& promise) {
        // Network events and the clock of the client both depend on this loop: without it no
        // answer would arrive and no wait between attempts would end. The result refers to the
        // promise that was passed in, so callers that pass a temporary one copy the result at
        // once.
        auto last = std::chrono::steady_clock::now();
        while (promise.IsPending()) {
            QCoreApplication::processEvents();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            const auto now = std::chrono::steady_clock::now();
            // The measured time is passed on, not the 2 ms of the sleep, because handling events
            // may take much longer.
            Advance(std::chrono::duration<float>(now - last).count());
            Time.Utc = DateTime::SystemUtcNow();
            last = now;
        }
        return promise;
    }
};

using Words = std::vector<std::string>;

// Removes the option and its value, so that only the command and its arguments are left. An absent
// option gives an empty text, just like an empty value. Only the first occurrence is taken.
std::string TakeOption(Words& words, const std::string& name) {
    const auto found = std::find(words.begin(), words.end(), name);
    if (found == words.end()) return "";
    if (found + 1 == words.end()) throw Error(name + " needs a value");
    // Copied before the erase, which moves the words that follow into its place.
    const std::string value = found[1];
    words.erase(found, found + 2);
    return value;
}

std::string Upper(std::string text) {
    // The character goes in as unsigned because toupper is undefined for negative values.
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::toupper(c); });
    return text;
}

// "5 x 0.5 s" for waits of 0.5 s, 1 s, 1.5 s and so on.
std::string RetryText(const RouteRules& rules) {
    std::ostringstream text;
    // Two significant digits, not two decimals: 0.25 stays as it is, but 1.25 is shortened.
    text.precision(2);
    text << rules.Retries;
    if (rules.Wait > 0) text << " x " << rules.Wait << " s";
    if (rules.LeastWait > 0) text << ", at least " << rules.LeastWait << " s";
    return text.str();
}

// "std::shared_ptr<Palvo::Api::Poco::Empire>" is an Empire.
std::string RecordName(const std::string& type) {
    // Works without a namespace or brackets, too: if no colon is found, npos + 1 wraps to 0 and
    // the name starts at the beginning.
    const std::string name = type.substr(type.rfind(':') + 1);
    return name.substr(0, name.find('>'));
}

void List(Tool& tool) {
    // Tabs between the columns and one line per operation, so that other tools can cut and sort
    // the list.
    for (const auto& [table, route] : tool.Routes())
        std::cout << route->Name << '\t' << Upper(ToString(route->Method)) << '\t' << route->Path << '\t'
                  << ToString(route->Rules.Base) << '\t' << RetryText(route->Rules) << '\t'
                  << (route->Rules.UsesSslPinning ? "pinned" : "not pinned") << '\t' << route->Response->Name
                  << '\n';
}

Words PlacesOf(const std::string& path) {
    Words places;
    // In "/a/{id}" the brace opens at 3 and closes at 6, which leaves 6 - 3 - 1 = 2 characters:
    // "id". The names come in the order of the path.
    for (size_t i = path.find('{'); i != path.npos; i = path.find('{', i + 1))
        places.push_back(path.substr(i + 1, path.find('}', i) - i - 1));
    return places;
}

// Values follow the order of the places in the path. Body stays empty for a route that takes no
// request.
struct Request {
    std::vector<PathValue> Values;
    std::string Body;
};

Request Read(const Route& route, const Words& arguments) {
    std::map<std::string, std::string> values;
    for (const std::string& argument : arguments) {
        // Only the first equals sign divides, so "a=b=c" gives a the value "b=c". If a key is
        // repeated, the last value counts.
        const size_t equals = argument.find('=');
        if (equals == argument.npos) throw Error(argument + " is no KEY=VALUE");
        values[argument.substr(0, equals)] = argument.substr(equals + 1);
    }
    Request request;
    for (const std::string& place : PlacesOf(route.Path)) {
        const auto value = values.find(place);
        // A place without an argument is not an error here: it is passed on as empty, with the
        // flag set.
        request.Values.push_back({value == values.end() ? "" : value->second, value == values.end()});
        // What the path has used must not turn up in the body as well.
        values.erase(place);
    }
    // This refusal also lets Find go on to another operation of the same name.
    if (!route.Request && !values.empty())
        throw Error(route.Name + " takes no " + values.begin()->first + ": its path is " + route.Path);
    if (route.Request) {
        nlohmann::json fields = nlohmann::json::object();
        for (const auto& [name, value] : values) {
            // Parsing without exceptions marks bad JSON as discarded, and the text itself is then
            // used: level=3 becomes a number, name=Bob a string. Digits that are meant as a string
            // need JSON quotes.
            fields[name] = nlohmann::json::parse(value, nullptr, false);
            if (fields[name].is_discarded()) fields[name] = value;
        }
        // The fields go through the message of the route, so the body has the form that the
        // serializer gives it, not that of the arguments.
        const auto message = route.Request->Make();
        Communication::FromJson(*route.Request, message.get(), fields.dump());
        request.Body = Serializer::Write(*route.Request, message.get());
    }
    return request;
}

// The pointer has no type of its own: it must be an answer to this very route, whose names decide
// how it is read.
std::string Show(const Route& route, const void* answer) {
    const Communication::MessageSchema* message = Serializer::Find(route.Response->Name);
    if (!message) return "a " + route.Response->Name;
    // Several records may be made of one message, so the name in the result type has to match as
    // well. If none does, the message is shown as JSON.
    for (const RecordType& record : RecordTypes())
        if (record.Message == message && record.Name == RecordName(route.Result))
            return record.Name + " " + record.Show(answer);
    return route.Response->Name + " " + Communication::ToJson(*message, answer);
}

// Some operations share a name: the arguments tell which is meant.
std::pair<RouteTable*, const Route*> Find(Tool& tool, const std::string& name, const Words& arguments,
                                          Request& request) {
    std::string problem = "There is no operation " + name + "; see `api list`";
    for (const auto& [table, route] : tool.Routes()) {
        if (route->Name != name) continue;
        try {
            // Read throws if the arguments do not fit, and then request is left alone. The first
            // operation that accepts them wins.
            request = Read(*route, arguments);
            return {table, route};
        } catch (const std::exception& error) {
            // Replaces the text about an unknown name: if no candidate fits, the reason of the
            // last one is reported.
            problem = error.what();
        }
    }
    throw Error(problem);
}

void Call(Tool& tool, const std::string& name, const Words& arguments) {
    Request request;
    const auto [table, route] = Find(tool, name, arguments, request);
    // Subscribed before the call, so that the first attempt is printed, too. The endl flushes,
    // which shows an attempt while Wait is still busy with the next.
    tool.WebRequest.Subscribe(nullptr, [](const WebRequestInfo& info) {
        std::cout << Upper(ToString(info.Method)) << ' ' << info.Url << "  " << info.Code << ' ' << info.Error
                  << (info.Error.empty() ? "" : ", ") << info.EndMs - info.StartMs << " ms, " << info.BytesOut
                  << " bytes out, " << info.BytesIn << " in" << std::endl;
    });
    const auto answer = tool.Wait(table->Call(*route, request.Values, request.Body));
    // The attempts have been printed by now; main prints this error and ends with 1.
    if (answer.IsRejected()) throw Error(MessageOf(answer.Failure()));
    std::cout << Show(*route, answer.Value().Data.get()) << '\n';
}

// Every operation once, with 1 for every value of its path and an empty body.
void RunAll(Tool& tool) {
    int failures = 0;
    WebRequestInfo last;
    // A later attempt overwrites an earlier one, so the line of an operation shows the address and
    // size of its last attempt.
    tool.WebRequest.Subscribe(nullptr, [&](const WebRequestInfo& info) { last = info; });
    for (const auto& [table, route] : tool.Routes()) {
        // A path with two places gets two values of 1.
        const std::vector<PathValue> values(PlacesOf(route->Path).size(), PathValue{"1"});
        const auto answer = tool.Wait(table->Call(*route, values, ""));
        // Counts a rejection as 1 and goes on. Refused operations do not change the exit code of
        // the tool.
        failures += answer.IsRejected();
        std::cout << Upper(ToString(route->Method)) << '\t' << last.Url << '\t' << last.BytesIn << " bytes\t"
                  << (answer.IsRejected() ? MessageOf(answer.Failure()) : route->Response->Name) << std::endl;
    }
    std::cout << tool.Routes().size() << " operations, " << failures << " refused or failed\n";
}

void Run(Words words) {
    // Options are taken out first, wherever they stand, because the command is then found at the
    // front and the number of words is checked below.
    const std::string server = TakeOption(words, "--server");
    const std::string certificate = TakeOption(words, "--certificate");
    const std::string player = TakeOption(words, "--as");
    const std::string command = words.empty() ? "" : words[0];

    if (!certificate.empty()) {
        std::ifstream file(certificate);
        if (!file) throw Error("Cannot read " + certificate);
        // Set before the Tool is made, and so before the first request is sent.
        Configuration::CurConfig().ServerCertificate = std::string(std::istreambuf_iterator<char>(file), {});
    }
    Tool tool;
    ApiRoute& manifest = *tool.Info.Manifest;
    manifest.UniverseRoute = server.empty() ? "http://127.0.0.1:8085/" : server;
    // One server plays all the roles, so a single address is enough.
    manifest.AuthenticationRoute = manifest.LeaderboardRoute = manifest.LumoraRoute = manifest.UniverseRoute;
    if (!player.empty()) {
        // The tokens must be in place before the command runs. Call and RunAll subscribe later, so
        // the attempts to sign in are not printed.
        const auto tokens = tool.Wait(tool.Client.Login.Facebook.Post(player));
        if (tokens.IsRejected()) throw Error("Cannot sign in: " + MessageOf(tokens.Failure()));
        tool.Jwt.SetJwt(tokens.Value()->Jwt, tokens.Value()->RefreshToken);
    }

    // The number of words has to fit as well: "list" with a further word prints the help.
    if (command == "list" && words.size() == 1)
        List(tool);
    else if (command == "call" && words.size() >= 2)
        Call(tool, words[1], Words(words.begin() + 2, words.end()));
    else if (command == "run" && words.size() == 1)
        RunAll(tool);
    else
        std::cout << Help;
}

} // namespace

int main(int argc, char** argv) {
    // Has to exist before Run, whose waiting processes the events of Qt.
    QCoreApplication application(argc, argv);
    try {
        Run(Words(argv + 1, argv + argc));
        return 0;
    } catch (const std::exception& error) {
        // Errors go to the error stream with exit code 1, apart from the results. Printing the
        // help counts as success.
        std::cerr << error.what() << '\n';
        return 1;
    }
}
