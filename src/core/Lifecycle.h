#pragma once

namespace Palvo {

// The lists that the container serves. A class bound to one is made when the container starts.

class IInitializable {
public:
    virtual ~IInitializable() = default;
    virtual void Initialize() = 0; // once, in the order of the bindings
};

class ITickable {
public:
    virtual ~ITickable() = default;
    virtual void Tick() = 0; // once a frame
    // Lower orders tick first, equal ones in the order of the bindings.
    virtual int TickOrder() const { return 0; }
};

class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0; // when the container is torn down
};

} // namespace Palvo
