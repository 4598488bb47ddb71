#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Palvo {

// What an enumeration knows of itself at run time: its name, and its members in the order of their
// declaration.
class EnumerationTable {
public:
    struct Member {
        std::string Name;
        int32_t Value;
    };

    // Reads the members from their own source text, "None, Gold = 1, Wood".
    EnumerationTable(std::string typeName, std::string_view members);

    const std::string& TypeName() const { return _typeName; }
    const std::vector<Member>& Members() const { return _members; }
    const Member* Find(int32_t value) const;
    const Member* Find(std::string_view name) const;

private:
    std::string _typeName;
    std::vector<Member> _members;
    std::vector<uint32_t> _byValue;
};

// Declares an enumeration with names at run time:
//     ENUMERATION(GameState, Init = 0, MappingView = 1, BaseView = 2)
#define ENUMERATION(Type, ...)                                                                               \
    enum class Type : int32_t { __VA_ARGS__ };                                                               \
    inline const ::Palvo::EnumerationTable& DescribeEnumeration(Type) {                                      \
        static const ::Palvo::EnumerationTable table(#Type, #__VA_ARGS__);                                   \
        return table;                                                                                        \
    }

template <class E>
concept Enumeration = requires(E e) {
    DescribeEnumeration(e);
};

template <Enumeration E> const EnumerationTable& TableOf() { return DescribeEnumeration(E()); }

template <Enumeration E> bool IsDefined(E value) { return TableOf<E>().Find(int32_t(value)) != nullptr; }

// The member's declared name, or the digits of a value that has none.
template <Enumeration E> std::string ToString(E value) {
    const EnumerationTable::Member* member = TableOf<E>().Find(int32_t(value));
    return member ? member->Name : std::to_string(int32_t(value));
}

template <Enumeration E> std::optional<E> Parse(std::string_view name) {
    const EnumerationTable::Member* member = TableOf<E>().Find(name);
    return member ? std::optional(E(member->Value)) : std::nullopt;
}

} // namespace Palvo
