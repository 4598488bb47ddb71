#pragma once

#include "core/Promise.h"

#include <functional>
#include <stdexcept>

namespace Palvo {

// One operation of a server, called like a function:
//
//     _api.Empires.Get(empireId).Then(this, [this](const Ref<EmpireRetrieve>& answer) { ... });
//
// The API client ties each to its route. A test makes the family that it needs and ties what it expects:
//
//     IApiClientEmpires empires;
//     empires.Get = [](const std::string& id) { return Promise<Ref<EmpireRetrieve>>::Resolved(...); };
template <class... Signatures> class Operation;

template <class Result, class... Args> class Operation<Result(Args...)> {
public:
    Operation() = default;
    Operation(Operation&&) = default;

    Promise<Result> operator()(const Args&... args) const {
        if (!_call) return Promise<Result>::Rejected(std::logic_error("This operation has no route"));
        return _call(args...);
    }
    template <class F>
    requires std::is_invocable_r_v<Promise<Result>, F&, const Args&...> Operation& operator=(F call) {
        _call = std::move(call);
        return *this;
    }

private:
    std::function<Promise<Result>(const Args&...)> _call;
};

// Operations of one name that differ in their parameters. Each is tied by itself: `Put.Of<1>() = ...`.
template <class First, class Second> class Operation<First, Second> : Operation<First>, Operation<Second> {
public:
    using Operation<First>::operator();
    using Operation<Second>::operator();

    template <int I> auto& Of() {
        if constexpr (I == 0)
            return static_cast<Operation<First>&>(*this);
        else
            return static_cast<Operation<Second>&>(*this);
    }
};

} // namespace Palvo
