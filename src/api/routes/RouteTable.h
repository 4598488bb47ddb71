#pragma once

#include "api/contracts/Operation.h"
#include "api/pipeline/HttpApiRequest.h"
#include "api/pipeline/ResponseTypes.h"
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "core/Owner.h"
#include "core/Turns.h"

#include <functional>
#include <map>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

// A row of the table of routes, inside a function of a RouteTable:
//
//     ROUTE(Empires.Members.Put, "api/empires/{empireId}/members/{username}", {3, 0.5f},
//           As<UpdateEmpireMemberProtoRepsonse>, In<UpdateEmpireMemberProtoRequest>)
//
// The operation's own name is the method. Its first parameters fill the path in their order. A part in
// brackets is left out when its value is absent or blank.
//
// The result is made from the whole answer, As<Response>, from a field, &Response::Field, from a field that
// must be there, Needs(&Response::Field), or by a function of the message and the HTTP response.
//
// The body is made from the last parameter, In<Request>, or from one parameter for each field that is named,
// &Request::Field.
#define ROUTE(Operation, ...) Tie(#Operation, Operation, __VA_ARGS__);

namespace Palvo {

class HttpApiPipeline;

// When an operation reports a progress of 1 by itself, just before it ends.
enum LastProgress { Never, WhenSettled, WhenResolved };

struct RouteRules {
    int Retries = 0;
    float Wait = 0; // seconds before the first retry, twice that before the second, and so on
    LastProgress Last = Never;
    float LeastWait = 0;
    bool IsPaid = false; // see RetryPolicy
    BaseUrl Base = BaseUrl::Universe;
    bool UsesSslPinning = Base == BaseUrl::Universe;
    bool ChecksToken = true;
    bool IsInTurn = false;
};

// Of what the player pays for, gets once, creates or says: whoever sends it uses a PaidCommand.
constexpr RouteRules Paid(int retries, float wait = 0, LastProgress last = Never, float leastWait = 0) {
    return {.Retries = retries, .Wait = wait, .Last = last, .LeastWait = leastWait, .IsPaid = true};
}

struct Route {
    std::string Name; // as callers write it: "Empires.Members.Put"
    HttpMethod Method{};
    std::string Path;
    RouteRules Rules;
    const ResponseType* Response = nullptr;
    const Communication::MessageSchema* Request = nullptr; // of a body that is a message
    std::string Result;                                    // the type that the operation resolves with
};

// A parameter as the text of a path.
struct PathValue {
    std::string Text;
    bool IsAbsent = false;

    template <class T> static PathValue Of(const T& value) {
        if constexpr (std::is_same_v<T, bool>)
            return {value ? "True" : "False"};
        else if constexpr (std::is_enum_v<T>)
            return {std::to_string(int32_t(value))};
        else if constexpr (std::is_integral_v<T>)
            return {std::to_string(value)};
        else if constexpr (std::is_same_v<T, std::string>)
            return {value, value.find_first_not_of(" \t\r\n") == value.npos};
        else if constexpr (std::is_same_v<T, std::optional<std::string>>)
            return {value.value_or(""), !value};
        else if constexpr (requires { value.ItemType; })
            return Of(value.ItemType); // an argument record stands for its item
        else
            return {}; // belongs to the body
    }
};

// Of which the last one counts, such as the spells that the army takes along: each waits until the one before
// it about the same thing has ended, so that the server hears them in their order.
constexpr RouteRules InTurn(RouteRules rules) {
    rules.IsInTurn = true;
    return rules;
}

// Fills the places of a path, in order. A value that would lead to another folder is refused.
std::string FillPath(const std::string& path, const std::vector<PathValue>& values);

namespace Detail {

template <class R> struct FromWhole {
    using Response = R;
    template <class Result> Result Read(const R& response, const HttpResponse&) const {
        return To<Result>(response);
    }
};
template <class R, class Field> struct FromField {
    using Response = R;
    Field R::*Member;
    template <class Result> Result Read(const R& response, const HttpResponse&) const {
        return To<Result>(response.*Member);
    }
};
template <class R, class Field> struct FromRequiredField {
    using Response = R;
    Field R::*Member;
    template <class Result> Result Read(const R& response, const HttpResponse&) const {
        return To<Result>(Required(response.*Member, "its result"));
    }
};
template <class R, class Made> struct ByFunction {
    using Response = R;
    Made (*Make)(const R&, const HttpResponse&);
    template <class Result> Result Read(const R& response, const HttpResponse& http) const {
        return Make(response, http);
    }
};

template <class Source> Source SourceOf(Source source) { return source; }
template <class R, class Field> FromField<R, Field> SourceOf(Field R::*member) { return {member}; }
template <class R, class Made> ByFunction<R, Made> SourceOf(Made (*make)(const R&, const HttpResponse&)) {
    return {make};
}

template <class Message> struct FromLast {};

template <class Message> constexpr const Communication::MessageSchema* SchemaOf() {
    if constexpr (IsMessage<Message>)
        return &Message::Schema;
    else
        return nullptr;
}

template <class... Parts> struct BodyOf { // none
    static constexpr const Communication::MessageSchema* Schema = nullptr;
};
template <class Message> struct BodyOf<FromLast<Message>> {
    static constexpr const Communication::MessageSchema* Schema = SchemaOf<Message>();
    template <class Args> static std::string Write(const Args& args, FromLast<Message>) {
        const auto& last = std::get<std::tuple_size_v<Args> - 1>(args);
        if constexpr (IsMessage<Message>)
            return Serializer::Serialize(To<Message>(last));
        else
            return JsonSerializer::Serialize(last);
    }
};
template <class Message, class... Field> struct BodyOf<Field Message::*...> {
    static constexpr const Communication::MessageSchema* Schema = &Message::Schema;
    template <class Args> static std::string Write(const Args& args, Field Message::*... fields) {
        Message message;
        [&]<size_t... I>(std::index_sequence<I...>) {
            constexpr size_t first = std::tuple_size_v<Args> - sizeof...(Field);
            (Assign(std::get<first + I>(args), message.*fields), ...);
        }
        (std::index_sequence_for<Field...>());
        return Serializer::Serialize(message);
    }
};

} // namespace Detail

template <class Response> constexpr Detail::FromWhole<Response> As;
template <class Request> constexpr Detail::FromLast<Request> In;
template <class R, class Field> Detail::FromRequiredField<R, Field> Needs(Field R::*member) {
    return {member};
}

// Ties operations to their routes.
class RouteTable : protected Owner {
public:
    const std::vector<Route>& Routes() const { return _routes; }
    // Sends a request by its row alone. Throws an Error if a value does not fit the path.
    Promise<HttpApiAnswer> Call(const Route& route, const std::vector<PathValue>& values, std::string body);

protected:
    explicit RouteTable(HttpApiPipeline& pipeline) : _pipeline(pipeline) {}

    template <class Result, class... Args, class Source, class... Body>
    void Tie(const char* name, Operation<Result(Args...)>& operation, const char* path, RouteRules rules,
             Source resultSource, Body... body) {
        const auto source = Detail::SourceOf(resultSource);
        using Response = typename decltype(source)::Response;
        const size_t row = Add({name,
                                {},
                                path,
                                rules,
                                &ResponseTypeOf<Response>,
                                Detail::BodyOf<Body...>::Schema,
                                Detail::NameOf<Result>()});

        operation = [this, row, source, body...](const Args&... args) {
            std::string content;
            if constexpr (sizeof...(Body) > 0)
                content = Detail::BodyOf<Body...>::Write(std::tie(args...), body...);
            const Promise<Result> result;
            Run(row, {PathValue::Of(args)...}, std::move(content), result.Core(),
                [source](const HttpApiAnswer& answer) -> Value {
                    if constexpr (std::is_void_v<Result>)
                        return nullptr;
                    else
                        return std::make_shared<const Result>(source.template Read<Result>(
                            *static_cast<const Response*>(answer.Data.get()), answer.Http));
                });
            return result;
        };
    }

private:
    using Value = Detail::PromiseCore::Value;

    size_t Add(Route route);
    void Run(size_t row, const std::vector<PathValue>& values, std::string body,
             const Detail::PromiseCore::Pointer& result, std::function<Value(const HttpApiAnswer&)> read);

    HttpApiPipeline& _pipeline;
    std::vector<Route> _routes;
    std::map<std::string, Turns> _turns; // by what the commands are about
};

} // namespace Palvo
