#include "core/Container.h"

#include "core/Frames.h"
#include "core/Log.h"

#include <algorithm>

namespace Palvo {

using Detail::Bound;
using Detail::Service;
using Detail::TypeKey;

namespace {

// A service that fails is logged: the others still get their turn.
template <class T> void CallEach(const std::vector<T*>& services, void (T::*operation)(), const char* name) {
    for (T* service : services) {
        try {
            (service->*operation)();
        } catch (...) {
            Log::Exception(std::current_exception(), "Container." + std::string(name) + "() Failed!");
        }
    }
}

} // namespace

Container::Binding& Container::Binding::Eager() {
    for (const auto& bound : _bound) bound->IsEager = true;
    return *this;
}

Container::Binding& Container::Binding::Transient() {
    for (const auto& bound : _bound) bound->IsTransient = true;
    return *this;
}

Container::Binding& Container::Binding::StandIn() {
    for (const auto& bound : _bound) bound->IsStandIn = true;
    return *this;
}

Container::Binding& Container::Binding::Limit(TypeKey user) {
    for (const auto& bound : _bound) bound->OnlyFor = user;
    return *this;
}

Container::~Container() {
    _ticking.EndOwned();
    CallEach(_disposables, &IDisposable::Dispose, "Dispose");
    // Nothing may call into an object that is gone: end all before deleting any.
    for (const Owned<void>& object : _made) object.get_deleter().EndOwned();
    while (!_made.empty()) _made.pop_back();
}

std::shared_ptr<Bound> Container::AddOne(TypeKey contract, std::shared_ptr<Service> service,
                                         void* (*cast)(void*)) {
    for (const auto& known : _bindings[contract])
        if (known->Of == service && !known->OnlyFor) return known;
    auto bound = std::make_shared<Bound>();
    bound->Of = std::move(service);
    bound->Cast = cast;
    _bindings[contract].push_back(bound);
    _inOrder.push_back(bound);
    return bound;
}

std::vector<Bound*> Container::Candidates(TypeKey contract, TypeKey user) const {
    std::vector<Bound*> candidates;
    const auto found = _bindings.find(contract);
    if (found == _bindings.end()) return candidates;
    for (const auto& bound : found->second)
        if (!bound->OnlyFor || bound->OnlyFor == user) candidates.push_back(bound.get());
    const auto isStandIn = [](const Bound* bound) { return bound->IsStandIn; };
    if (!std::all_of(candidates.begin(), candidates.end(), isStandIn)) std::erase_if(candidates, isStandIn);
    return candidates;
}

void* Container::ResolveFor(TypeKey contract, TypeKey user, std::string (*name)()) const {
    const std::vector<Bound*> candidates = Candidates(contract, user);
    if (candidates.empty()) throw ContainerError("Nothing is bound for " + name());
    if (candidates.size() > 1) throw ContainerError("More than one class is bound for " + name());
    return Instance(*candidates[0]);
}

void* Container::Instance(Bound& bound) const {
    Service& service = *bound.Of;
    if (service.Instance && !bound.IsTransient) return bound.Cast(service.Instance);
    if (service.IsBeingMade) throw ContainerError(service.Name + " needs itself: a Lazy<> breaks the circle");

    struct Making {
        explicit Making(bool& flag) : _flag(flag) { _flag = true; }
        ~Making() { _flag = false; }
        bool& _flag;
    } const making(service.IsBeingMade);
    Ending ending;
    void* object = service.Make(*this, ending);
    _made.emplace_back(object, ending);
    if (!bound.IsTransient) service.Instance = object;
    return bound.Cast(object);
}

void Container::Start(Frames& frames) {
    const auto isReplaced = [this](const Bound& bound) {
        return bound.IsStandIn && std::none_of(_bindings.begin(), _bindings.end(), [&](const auto& entry) {
                   const auto candidates = Candidates(entry.first, bound.OnlyFor);
                   return std::find(candidates.begin(), candidates.end(), &bound) != candidates.end();
               });
    };
    for (size_t i = 0; i < _inOrder.size(); ++i)
        if (_inOrder[i]->IsEager && !isReplaced(*_inOrder[i])) Instance(*_inOrder[i]);

    const Every<IInitializable> initializables = ResolveEvery<IInitializable>(nullptr);
    const Every<ITickable> tickables = ResolveEvery<ITickable>(nullptr);
    _disposables = ResolveEvery<IDisposable>(nullptr);
    CallEach(initializables, &IInitializable::Initialize, "Initialize");
    for (ITickable* tickable : tickables)
        frames.Tick(
            &_ticking, [tickable] { tickable->Tick(); }, tickable->TickOrder());
}

} // namespace Palvo
