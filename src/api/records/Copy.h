#pragma once

#include "api/records/Convert.h"
#include "core/Fields.h"
#include "protocol/Message.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <tuple>

// Copies all fields between a record and a message by their names. Only exceptions are stated:
//
//     Copy<"ItemID = ItemId, -Distance, MapVillage!">(message, record);
//
//     A = B    the record's field A goes with the message's field B
//     A = *    A is made from the whole message
//     -A       A is left alone
//     A!       without the message that A is made from there is no record: throws a MissingFieldError
//     A?       without it, A is a new record
//
// A field of the record that the message lacks does not compile, nor does a misspelt exception.
namespace Palvo {

// A text as an argument of a template. Compilers show it when they complain.
template <size_t Size> struct FixedText {
    char Letters[Size]{};

    constexpr FixedText() = default;
    consteval FixedText(const char (&letters)[Size]) { std::copy_n(letters, Size, Letters); }
    consteval explicit FixedText(std::string_view text) { std::copy_n(text.data(), text.size(), Letters); }
    constexpr operator std::string_view() const { return Letters; }
};

namespace Detail {

enum class IfMissing : uint8_t { TakeNothing, Throw, TakeNew };

struct Source {
    uint16_t Number = 0; // of the message's field
    IfMissing Missing = IfMissing::TakeNothing;
    bool IsLeftAlone = false;
    FixedText<64> Name;

    constexpr bool IsWhole() const { return std::string_view(Name) == "*"; }
};

template <class Message> consteval uint16_t NumberOf(std::string_view name) {
    uint16_t number = 0;
    Message::ForEachField([&](const Communication::FieldName& field, auto) {
        if (field.Name == name) number = field.Number;
    });
    return number;
}

template <class Record, class Message, FixedText Exceptions> consteval auto FindSources() {
    std::array<Source, FieldCount<Record>> sources{};
    for (size_t i = 0; i < sources.size(); ++i) sources[i].Name = FixedText<64>(FieldNames<Record>[i]);

    const auto text = Exceptions; // a copy, since sanitizers hinder the compiler in reading the original
    std::string_view exceptions = text;
    while (!exceptions.empty()) {
        std::string_view name = exceptions.substr(0, exceptions.find(", "));
        exceptions.remove_prefix(std::min(name.size() + 2, exceptions.size()));
        Source exception;
        exception.IsLeftAlone = name.starts_with('-');
        name.remove_prefix(exception.IsLeftAlone);
        if (name.ends_with('!')) exception.Missing = IfMissing::Throw;
        if (name.ends_with('?')) exception.Missing = IfMissing::TakeNew;
        name.remove_suffix(exception.Missing != IfMissing::TakeNothing);
        const size_t equals = name.find(" = ");
        exception.Name = FixedText<64>(equals == name.npos ? name : name.substr(equals + 3));

        size_t place = 0;
        while (FieldNames<Record>[place] != name.substr(0, equals))
            ++place; // fails if the record has no such field
        sources[place] = exception;
    }
    for (Source& source : sources)
        if (!source.IsLeftAlone && !source.IsWhole()) source.Number = NumberOf<Message>(source.Name);
    return sources;
}

// Calls use(I) for I from 0 on, as numbers that are known to the compiler.
template <size_t Count, class F> constexpr void ForEachIndex(F&& use) {
    [&]<size_t... I>(std::index_sequence<I...>) { (use(std::integral_constant<size_t, I>()), ...); }
    (std::make_index_sequence<Count>());
}

template <class Record, class Message, FixedText Field, bool HasSource> struct CheckSource {
    static_assert(HasSource, "The message has no such field: name the record's source, or leave it alone");
};

template <class Record, class Message, FixedText Exceptions> struct CopyPlan {
    static constexpr auto Sources = FindSources<Record, Message, Exceptions>();

    // The place of the record's field that goes with a field of the message, or the number of fields.
    static consteval size_t PlaceOf(uint16_t number) {
        size_t place = 0;
        while (place < Sources.size() && Sources[place].Number != number) ++place;
        return place;
    }

    static consteval bool Check() {
        ForEachIndex<Sources.size()>([](auto place) {
            constexpr Source source = Sources[place];
            constexpr bool hasSource = source.Number && PlaceOf(source.Number) == place;
            CheckSource<Record, Message, source.Name, hasSource || source.IsLeftAlone || source.IsWhole()>();
        });
        return true;
    }
    static_assert(Check());

    // Calls use(place, member) for each member of the message that goes with a field of the record.
    template <class F> static void ForEachPair(F&& use) {
        Message::ForEachField(
            [&]<uint16_t Number>(const Communication::FieldOf<Number>&, [[maybe_unused]] auto member) {
                constexpr size_t place = PlaceOf(Number);
                if constexpr (place < Sources.size()) use(std::integral_constant<size_t, place>(), member);
            });
    }
};

template <FixedText Exceptions, class Message, class Record>
void CopyAnswer(const Message& message, Record& record) {
    using Plan = CopyPlan<Record, Message, Exceptions>;
    WithFields(record, [&](auto&... fields) {
        [[maybe_unused]] const auto all = std::tie(fields...);
        Plan::ForEachPair([&](auto place, auto member) {
            constexpr Source source = Plan::Sources[place];
            auto& field = std::get<place>(all);
            if constexpr (source.Missing == IfMissing::Throw) Required(message.*member, source.Name);
            Assign(message.*member, field);
            if constexpr (source.Missing == IfMissing::TakeNew)
                if (!field) field = std::make_shared<typename std::decay_t<decltype(field)>::element_type>();
        });
        ForEachIndex<Plan::Sources.size()>([&](auto place) {
            if constexpr (Plan::Sources[place].IsWhole()) Assign(message, std::get<place>(all));
        });
    });
}

template <FixedText Exceptions, class Record, class Message>
void CopyRequest(const Record& record, Message& message) {
    WithFields(record, [&](const auto&... fields) {
        const auto all = std::tie(fields...);
        CopyPlan<Record, Message, Exceptions>::ForEachPair(
            [&](auto place, auto member) { Assign(std::get<place>(all), message.*member); });
    });
}

} // namespace Detail

template <FixedText Exceptions = "", class From, class To> void Copy(const From& from, To& to) {
    if constexpr (requires { From::Schema; })
        Detail::CopyAnswer<Exceptions>(from, to);
    else
        Detail::CopyRequest<Exceptions>(from, to);
}

// Define the conversions that take nothing but exceptions.
#define COPY(Record, Message, ...)                                                                           \
    void Convert(const Message& message, Record& record) { Copy<__VA_ARGS__>(message, record); }
#define COPY_BACK(Record, Message, ...)                                                                      \
    void Convert(const Record& record, Message& message) { Copy<__VA_ARGS__>(record, message); }

} // namespace Palvo
