#include "api/routes/RouteTable.h"

#include "api/pipeline/HttpApiPipeline.h"
#include "api/pipeline/Uri.h"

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

size_t RouteTable::Add(const char* name, const char* path, const RouteRules& rules,
                       const ResponseType* response, const Communication::MessageSchema* request) {
    std::string operation(name);
    operation.resize(std::min(operation.find(".Of<"), operation.size()));
    const std::string method = operation.substr(operation.rfind('.') + 1);
    _routes.push_back({operation, Parse<HttpMethod>(method).value(), path, rules, response, request});
    return _routes.size() - 1;
}

void RouteTable::Run(size_t row, const std::vector<PathValue>& values, std::string body,
                     const Detail::PromiseCore::Pointer& result,
                     std::function<Value(const HttpApiAnswer&)> read) {
    const Route& route = _routes[row];
    const RouteRules rules = route.Rules;
    HttpApiRequest request;
    try {
        request.Path = FillPath(route.Path, values);
    } catch (const Error&) {
        return result->Reject(std::current_exception());
    }
    request.Base = rules.Base;
    request.Method = route.Method;
    request.Body = std::move(body);
    request.Response = route.Response;
    request.UsesSslPinning = rules.UsesSslPinning;
    request.ChecksToken = rules.ChecksToken;
    request.Retry.Count = rules.Retries;
    if (rules.Wait > 0 || rules.LeastWait > 0)
        request.Retry.Wait = [rules](int retry) {
            return std::max(rules.LeastWait, rules.Wait * float(retry));
        };

    const Promise<HttpApiAnswer> sent = _pipeline.Send(std::move(request));
    sent.Progress(this, [result](float progress) { result->Report(progress); });
    sent.Then(this,
              [result, rules, read = std::move(read)](const HttpApiAnswer& answer) {
                  const Value value = read(answer);
                  if (rules.Last != Never) result->Report(1);
                  result->Resolve(value);
              })
        .Catch(this, [result, rules](const std::exception_ptr& error) {
            if (rules.Last == WhenSettled) result->Report(1);
            result->Reject(rules.OnFailure ? rules.OnFailure(error) : error);
        });
}

} // namespace Palvo
