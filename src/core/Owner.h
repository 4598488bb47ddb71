#pragma once

namespace Palvo {

class Owner;

// Something that ends with its owner: a promise's handler, a subscription, a wait, a routine.
class Bond {
public:
    Bond(const Bond&) = delete;
    Bond& operator=(const Bond&) = delete;

protected:
    Bond() = default;
    ~Bond() { Untie(); }

    // Ties this to an owner, or to nobody. An owner that has ended ends it at once.
    void Tie(Owner* owner);
    void Untie();
    virtual void OnOwnerEnded() = 0;

private:
    friend class Owner;
    Owner* _owner = nullptr;
    Bond* _previous = nullptr;
    Bond* _next = nullptr;
};

// Base of whatever waits, listens or runs routines: all of that ends with it.
//
// A class derives from it privately, or protectedly if others derive from the class, and names `this` in
// every `Then`, `Subscribe`, `Wait` and `Run`. Since a base is destroyed after the members of the class,
// whoever deletes an owner calls EndOwned first; `Owned` pointers do.
class Owner {
public:
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;

    // Ends all that is owned, for good: what is tied later ends at once.
    void EndOwned();
    bool HasEnded() const { return _hasEnded; }

protected:
    Owner() = default;
    ~Owner() { EndOwned(); }
    void DropOwned();

private:
    friend class Bond;
    Bond* _first = nullptr;
    bool _hasEnded = false;
};

// An owner that is a member: it ends what belongs to a part of a life, such as the time a screen is shown.
class Scope final : public Owner {
public:
    // Ends all that is owned so far; the scope can be used again.
    void Renew() { DropOwned(); }
};

} // namespace Palvo
