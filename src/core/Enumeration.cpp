#include "core/Enumeration.h"

#include <algorithm>
#include <charconv>

namespace Palvo {
namespace {

std::string_view TrimmedWord(std::string_view text) {
    const size_t first = text.find_first_not_of(" \n\t");
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(" \n\t") - first + 1);
}

} // namespace

EnumerationTable::EnumerationTable(std::string typeName, std::string_view members)
    : _typeName(std::move(typeName)) {
    int32_t next = 0;
    while (!members.empty()) {
        const size_t comma = members.find(',');
        std::string_view member = members.substr(0, comma);
        members = comma == members.npos ? std::string_view() : members.substr(comma + 1);
        if (const size_t equals = member.find('='); equals != member.npos) {
            const std::string_view value = TrimmedWord(member.substr(equals + 1));
            std::from_chars(value.data(), value.data() + value.size(), next);
            member = member.substr(0, equals);
        }
        if (const std::string_view name = TrimmedWord(member); !name.empty())
            _members.push_back({std::string(name), next++});
    }
    _byValue.resize(_members.size());
    for (uint32_t i = 0; i < _byValue.size(); ++i) _byValue[i] = i;
    std::stable_sort(_byValue.begin(), _byValue.end(),
                     [&](uint32_t a, uint32_t b) { return _members[a].Value < _members[b].Value; });
}

const EnumerationTable::Member* EnumerationTable::Find(int32_t value) const {
    const auto found =
        std::lower_bound(_byValue.begin(), _byValue.end(), value,
                         [&](uint32_t i, int32_t wanted) { return _members[i].Value < wanted; });
    return found != _byValue.end() && _members[*found].Value == value ? &_members[*found] : nullptr;
}

const EnumerationTable::Member* EnumerationTable::Find(std::string_view name) const {
    for (const Member& member : _members)
        if (member.Name == name) return &member;
    return nullptr;
}

} // namespace Palvo
