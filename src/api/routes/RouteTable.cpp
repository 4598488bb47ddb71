#include "api/routes/RouteTable.h"

#include "api/pipeline/HttpApiPipeline.h"
#include "core/Uri.h"

#include <algorithm>

namespace Palvo {

std::string FillPath(const std::string& path, const std::vector<PathValue>& values) {
    std::string filled;
    auto value = values.begin();
    size_t bracket = 0;
    bool isLeftOut = false;
    for (size_t i = 0; i < path.size(); ++i) {
        if (path[i] == '[') {
            bracket = filled.size();
            isLeftOut = false;
        } else if (path[i] == ']') {
            if (isLeftOut) filled.resize(bracket);
        } else if (path[i] == '{') {
            // Servers and network libraries take such a segment for a step to another folder.
            const bool isInQuery = filled.find('?') != filled.npos;
            if (!isInQuery && (value->Text == "." || value->Text == ".."))
                throw Error("\"" + value->Text + "\" cannot be part of an address");
            filled += EscapeUri(value->Text);
            isLeftOut |= value->IsAbsent;
            ++value;
            i = path.find('}', i);
        } else {
            filled += path[i];
        }
    }
    return filled;
}

size_t RouteTable::Add(Route route) {
    route.Name.resize(std::min(route.Name.find(".Of<"), route.Name.size()));
    route.Method = Parse<HttpMethod>(route.Name.substr(route.Name.rfind('.') + 1)).value();
    _routes.push_back(std::move(route));
    return _routes.size() - 1;
}

Promise<HttpApiAnswer> RouteTable::Call(const Route& route, const std::vector<PathValue>& values,
                                        std::string body) {
    const RouteRules& rules = route.Rules;
    HttpApiRequest request;
    request.Base = rules.Base;
    request.Method = route.Method;
    request.Path = FillPath(route.Path, values);
    request.Body = std::move(body);
    request.Response = route.Response;
    request.UsesSslPinning = rules.UsesSslPinning;
    request.ChecksToken = rules.ChecksToken;
    request.Retry.Count = rules.Retries;
    request.Retry.IsPaid = rules.IsPaid;
    if (rules.Wait > 0 || rules.LeastWait > 0)
        request.Retry.Wait = [step = rules.Wait, least = rules.LeastWait](int retry) {
            return std::max(least, step * float(retry));
        };
    if (!rules.IsInTurn) return _pipeline.Send(std::move(request));
    // What a command without a body sets is the last part of its path.
    const size_t end = !route.Request ? request.Path.rfind('/') : request.Path.npos;
    return _turns[request.Path.substr(0, end)].Take(
        this, [this, request = std::move(request)] { return _pipeline.Send(request); });
}

void RouteTable::Run(size_t row, const std::vector<PathValue>& values, std::string body,
                     const Detail::PromiseCore::Pointer& result,
                     std::function<Value(const HttpApiAnswer&)> read) {
    const RouteRules& rules = _routes[row].Rules;
    Promise<HttpApiAnswer> sent;
    try {
        sent = Call(_routes[row], values, std::move(body));
    } catch (const Error&) {
        return result->Reject(std::current_exception());
    }
    sent.Progress(this, [result](float progress) { result->Report(progress); });
    sent.Then(this,
              [result, &rules, read = std::move(read)](const HttpApiAnswer& answer) {
                  const Value value = read(answer);
                  if (rules.Last != Never) result->Report(1);
                  result->Resolve(value);
              })
        .Catch(this, [result, &rules](const std::exception_ptr& error) {
            if (rules.Last == WhenSettled) result->Report(1);
            result->Reject(error);
        });
}

} // namespace Palvo
