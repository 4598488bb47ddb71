#pragma once

#include "core/Owner.h"

#include <map>
#include <string>

namespace Palvo {

class Container;
template <class T> class Promise;

// What the client knows of the player, each thing by a path: "base/12,6/BuildingLevel" is "3". After any play
// a new start should tell the same.
class PlayerState final : private Owner {
public:
    void AskStores(const Container& services);
    void LookAtMap(const Container& services);
    void LookAtBase(const Container& services); // the one that is loaded
    bool IsAnswered() const { return _waiting == 0; }

    std::string AllFacts() const; // a line each
    // A line for each thing that is not the same in another state, or none.
    std::string DifferencesFrom(const PlayerState& other) const;

private:
    // What a clock or a working building changes is the same if it is nearly so.
    struct Fact {
        std::string Text;
        double Amount = 0, Leeway = 0;
        bool IsSameAs(const Fact& other) const;
    };

    template <class T> void Ask(const std::string& what, const Promise<T>& answer);
    template <class T> void Write(const std::string& path, const T& value);

    std::map<std::string, Fact> _facts;
    int _waiting = 0;
};

} // namespace Palvo
