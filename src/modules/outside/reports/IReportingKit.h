#pragma once

#include "core/Enumeration.h"

#include <string>
#include <utility>
#include <vector>

namespace Palvo {

ENUMERATION(ReportKind, Session, Message, Warning, Breadcrumb, ViewEntered, ViewExited, Request, Analytics,
            Attribution)

// Takes what the makers of the game want to know of its use and its failures. Any thread may report.
class IReportingKit {
public:
    virtual ~IReportingKit() = default;
    using Fields = std::vector<std::pair<std::string, std::string>>;
    virtual void Report(ReportKind kind, const Fields& fields) = 0;
};

} // namespace Palvo
