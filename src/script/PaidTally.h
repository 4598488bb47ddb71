#pragma once

#include <set>
#include <string>
#include <vector>

namespace Palvo {

class Container;

// Counts what the local server tells of commands that must not be carried out twice: those whose route is
// marked Paid. Others, such as the spells that the army takes along, do no harm the second time.
class PaidTally final {
public:
    void Clear() { _done.clear(), _sent.clear(); }
    void Add(const Container& services, const std::string& told); // by GET /control/commands

    const std::set<std::string>& Sent() const { return _sent; }
    int CountDone(const std::string& command) const;

private:
    std::set<std::string> _sent;
    std::vector<std::string> _done;
};

} // namespace Palvo
