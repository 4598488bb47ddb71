#pragma once

#include "core/Errors.h"

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

// Lists of records, each known by one of its members.
namespace Palvo {

// The first entry whose member has this value, or null.
template <class List, class Member, class Value>
auto FindBy(List& list, Member member, const Value& value) -> decltype(&*list.begin()) {
    const auto found = std::ranges::find(list, value, member);
    return found == list.end() ? nullptr : &*found;
}

// The list with newer entries: each takes the place of the one with the same member, at the end.
template <class T, class Member>
std::vector<T> Merged(std::vector<T> list, const std::vector<T>& newer, Member member) {
    for (const T& entry : newer) {
        const auto old = std::ranges::find(list, std::invoke(member, entry), member);
        if (old != list.end()) list.erase(old);
        list.push_back(entry);
    }
    return list;
}

} // namespace Palvo
