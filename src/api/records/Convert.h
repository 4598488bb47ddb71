#pragma once

#include "core/Errors.h"
#include "core/GridPosition.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "core/Vector2.h"
#include "core/Version.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/ApiExceptions.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// The rules that all conversions between messages and records share.
namespace Palvo {

namespace Detail {

template <class T> inline const T Nothing{};
template <class T> constexpr bool IsText = std::is_same_v<T, std::string>;
template <class T> constexpr bool IsOptional = false;
template <class T> constexpr bool IsOptional<std::optional<T>> = true;
template <class T> constexpr bool IsRef = false;
template <class T> constexpr bool IsRef<Ref<T>> = true;
template <class T> constexpr bool IsList = false;
template <class T> constexpr bool IsList<std::vector<T>> = true;
template <class T> constexpr bool IsMap = requires { typename T::mapped_type; };

template <class T>
constexpr bool IsWhole = (std::is_integral_v<T> || std::is_enum_v<T>)&&!std::is_same_v<T, bool>;
// Kinds go by number, unknown ones too. Whole numbers keep their bits, broken ones lose precision at most.
template <class From, class To>
constexpr bool IsCast = (IsWhole<From> && IsWhole<To>) ||
                        (std::is_floating_point_v<To> && std::is_arithmetic_v<From> &&
                         !std::is_same_v<From, bool>);

} // namespace Detail

// An answer that lacks what its record cannot do without. The server has done what it was asked for.
struct MissingFieldError : UnreadableAnswerException {
    explicit MissingFieldError(std::string_view name)
        : UnreadableAnswerException("The answer lacks " + std::string(name)) {}
};

template <class T> const T& Required(const std::optional<T>& field, std::string_view name) {
    if (!field) throw MissingFieldError(name);
    return *field;
}

template <class To, class From> void Assign(const From& from, To& to);

// Makes one of the other, whatever holds them:
//
//     To<Ref<Empire>>(message.Empire)      empty if the message is absent
//     To<std::vector<Resource>>(message.Cost)
//     To<ResourceProto>(resource)
template <class T, class From> T To(const From& from) {
    T to{};
    Assign(from, to);
    return to;
}

template <class To, class From> void Assign(const From& from, To& to) {
    using namespace Detail;
    if constexpr (requires { Convert(from, to); }) {
        Convert(from, to);
    } else if constexpr (std::is_same_v<From, To>) {
        to = from;
    } else if constexpr (IsCast<From, To>) {
        to = static_cast<To>(from);
    } else if constexpr (IsRef<To> && !IsOptional<From>) {
        to = std::make_shared<typename To::element_type>();
        Assign(from, *to);
    } else if constexpr (IsOptional<From> && (IsOptional<To> || IsRef<To>)) {
        if (from)
            to = Palvo::To<To>(*from);
        else
            to = {};
    } else if constexpr (IsOptional<To>) {
        Assign(from, to.emplace());
    } else if constexpr (IsOptional<From>) { // what is missing reads as an empty one
        Assign(from ? *from : Nothing<typename From::value_type>, to);
    } else if constexpr (IsText<From> && std::is_same_v<To, Vector2>) {
        to = StringExtensions::LocationToVector2(from);
    } else if constexpr (IsText<From> && std::is_same_v<To, GridPosition>) {
        to = GridPosition::Parse(from);
    } else if constexpr (std::is_same_v<From, GridPosition> && IsText<To>) {
        to = from.ToString();
    } else if constexpr (IsText<From> && std::is_same_v<To, Version>) {
        if (!Version::TryParse(from, to)) to = {0, 0, 0};
    } else if constexpr (IsList<From> && IsList<To>) {
        to.clear();
        to.resize(from.size());
        for (size_t i = 0; i < from.size(); ++i) Assign(from[i], to[i]);
    } else if constexpr (IsMap<From> && IsMap<To>) {
        to.Clear();
        to.Reserve(from.Count());
        for (const auto& [key, value] : from) Assign(value, to[Palvo::To<typename To::key_type>(key)]);
    } else if constexpr (std::is_class_v<To> && std::is_convertible_v<From, To>) {
        to = from;
    } else {
        static_assert(std::is_void_v<To>, "These types do not convert");
    }
}

} // namespace Palvo
