#pragma once

#include <array>
#include <cstddef>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>

// Walks the fields of any plain struct in the order of their declaration, with their names:
//
//     ForEachField(building, [](std::string_view name, const auto& value) { ... });
//
// It needs nothing of the struct but that it is an aggregate without bases, of at most 59 fields.
namespace Palvo {
namespace Detail {

struct AnyField {
    template <class T> operator T() const;
};
template <size_t> using AnyFieldAt = AnyField;

template <class T, size_t... I> constexpr bool CanHold(std::index_sequence<I...>) {
    return requires { T{AnyFieldAt<I>()...}; };
}
// Between two bounds: the struct takes as many values as it has fields, or fewer.
template <class T, size_t Least = 0, size_t Most = 59> constexpr size_t CountFields() {
    constexpr size_t middle = (Least + Most + 1) / 2;
    if constexpr (Least == Most)
        return Least;
    else if constexpr (CanHold<T>(std::make_index_sequence<middle>()))
        return CountFields<T, middle, Most>();
    else
        return CountFields<T, Least, middle - 1>();
}

} // namespace Detail

template <class T> constexpr size_t FieldCount = Detail::CountFields<std::remove_const_t<T>>();

// Calls use(field...) with all fields at once.
template <class T, class F> constexpr decltype(auto) WithFields(T& record, F&& use) {
    constexpr size_t count = FieldCount<T>;
    // Only a declaration that names each field can take a struct apart: fields a0 to a9, b0 to b9 and so on.
#define ONES_0(x)
#define ONES_1(x) x##0
#define ONES_2(x) ONES_1(x), x##1
#define ONES_3(x) ONES_2(x), x##2
#define ONES_4(x) ONES_3(x), x##3
#define ONES_5(x) ONES_4(x), x##4
#define ONES_6(x) ONES_5(x), x##5
#define ONES_7(x) ONES_6(x), x##6
#define ONES_8(x) ONES_7(x), x##7
#define ONES_9(x) ONES_8(x), x##8
#define ALL_10(x) ONES_9(x), x##9
#define TENS_0(...) __VA_ARGS__
#define TENS_1(...) ALL_10(a) __VA_OPT__(, ) __VA_ARGS__
#define TENS_2(...) ALL_10(a), ALL_10(b) __VA_OPT__(, ) __VA_ARGS__
#define TENS_3(...) ALL_10(a), ALL_10(b), ALL_10(c) __VA_OPT__(, ) __VA_ARGS__
#define TENS_4(...) ALL_10(a), ALL_10(b), ALL_10(c), ALL_10(d) __VA_OPT__(, ) __VA_ARGS__
#define TENS_5(...) ALL_10(a), ALL_10(b), ALL_10(c), ALL_10(d), ALL_10(e) __VA_OPT__(, ) __VA_ARGS__
#define CASE(tens, ones)                                                                                     \
    if constexpr (count == tens * 10 + ones) {                                                               \
        auto& [TENS_##tens(ONES_##ones(z))] = record;                                                        \
        return use(TENS_##tens(ONES_##ones(z)));                                                             \
    }
#define CASES(tens)                                                                                          \
    CASE(tens, 0)                                                                                            \
    CASE(tens, 1)                                                                                            \
    CASE(tens, 2)                                                                                            \
    CASE(tens, 3) CASE(tens, 4) CASE(tens, 5) CASE(tens, 6) CASE(tens, 7) CASE(tens, 8) CASE(tens, 9)

    if constexpr (count == 0) return use();
    CASE(0, 1)
    CASE(0, 2)
    CASE(0, 3)
    CASE(0, 4)
    CASE(0, 5) CASE(0, 6) CASE(0, 7) CASE(0, 8) CASE(0, 9) CASES(1) CASES(2) CASES(3) CASES(4) CASES(5)
}

namespace Detail {

// A record that is never made: only the addresses of its fields are asked for, as programs are compiled.
#ifdef __clang__
#pragma clang diagnostic ignored "-Wundefined-var-template"
#endif
template <class T> struct Unmade { T Record; };
template <class T> extern const Unmade<T> TheUnmade;

// Older compilers, such as those for phones, take a field's address as an argument only inside of something.
template <class F> struct FieldAddress { F* Field; };
template <size_t Index> struct PickAddress {
    template <class... F> constexpr auto operator()(F&... fields) const {
        return std::get<Index>(std::tuple(FieldAddress<F>{&fields}...));
    }
};

// The compiler writes the field's address as "... Resource::ResourceValue)}]".
template <auto Address> consteval auto NameOfAddress() {
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(0, text.find_last_not_of(")}]") + 1);
    return text.substr(text.find_last_of(":.") + 1);
}

template <class T, size_t... I> consteval auto NameFields(std::index_sequence<I...>) {
    return std::array<std::string_view, sizeof...(I)>{
        NameOfAddress<WithFields(TheUnmade<T>.Record, PickAddress<I>())>()...};
}

} // namespace Detail

template <class T>
constexpr std::array<std::string_view, FieldCount<T>>
    FieldNames = Detail::NameFields<std::remove_const_t<T>>(std::make_index_sequence<FieldCount<T>>());

template <class T, class Visitor> constexpr void ForEachField(T& record, Visitor&& visit) {
    WithFields(record, [&](auto&... fields) {
        size_t i = 0;
        (visit(FieldNames<T>[i++], fields), ...);
    });
}

} // namespace Palvo
