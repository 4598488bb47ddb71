#pragma once

#include "core/Owner.h"
#include "core/Signal.h"
#include "engine/views/GuardedObject.h"

#include <QString>

#include <string>

// The bound properties of view models. They stand in the class after `Q_OBJECT`, which needs a line of its
// own; what follows them needs an access specifier.
//
//     PROPERTY(QString, Title)          GetTitle(), and SetTitle(), which announces every value
//     PROPERTY(bool, CanCollect, true)  the same with a first value
//     QUIET_PROPERTY(int, Count)        announces only what differs from the value before
//     OWN_PROPERTY(QString, Text)       the class writes SetText() itself; the value is in _valueText
//     COMPUTED(QString, TimeText)       the class writes GetTimeText() const; whoever changes it announces it
//     TRIGGER(FadeOut)                  SetFadeOut(true) starts something once: onTriggerFadeOut in the view
//
// A getter only returns: views read whenever they like. A type with a comma needs an alias.
#define PROPERTY(Type, Name, ...)                                                                            \
    BOUND_GETTER(Type, Name)                                                                                 \
    void Set##Name(Type const& value) {                                                                      \
        _value##Name = value;                                                                                \
        OnPropertyChanged(#Name);                                                                            \
    }                                                                                                        \
    BOUND_VALUE(Type, Name, __VA_ARGS__)
#define QUIET_PROPERTY(Type, Name, ...)                                                                      \
    BOUND_GETTER(Type, Name)                                                                                 \
    void Set##Name(Type const& value) {                                                                      \
        if (_value##Name == value) return;                                                                   \
        _value##Name = value;                                                                                \
        OnPropertyChanged(#Name);                                                                            \
    }                                                                                                        \
    BOUND_VALUE(Type, Name, __VA_ARGS__)
#define OWN_PROPERTY(Type, Name, ...)                                                                        \
    BOUND_GETTER(Type, Name)                                                                                 \
    void Set##Name(Type const& value);                                                                       \
    BOUND_VALUE(Type, Name, __VA_ARGS__)
#define COMPUTED(Type, Name)                                                                                 \
    Q_PROPERTY(Type Name READ Get##Name NOTIFY Name##Changed)                                                \
public:                                                                                                      \
    Type Get##Name() const;                                                                                  \
    Q_SIGNAL void Name##Changed();                                                                           \
                                                                                                             \
private:
#define TRIGGER(Name)                                                                                        \
    BOUND_GETTER(bool, Name)                                                                                 \
    void Set##Name(bool const& value) {                                                                      \
        _value##Name = value;                                                                                \
        OnPropertyChanged(#Name);                                                                            \
        if (value) Q_EMIT trigger##Name();                                                                   \
    }                                                                                                        \
    Q_SIGNAL void trigger##Name();                                                                           \
    BOUND_VALUE(bool, Name, false)

#define BOUND_GETTER(Type, Name)                                                                             \
    Q_PROPERTY(Type Name READ Get##Name WRITE Set##Name NOTIFY Name##Changed)                                \
public:                                                                                                      \
    Type const& Get##Name() const { return _value##Name; }                                                   \
    Q_SIGNAL void Name##Changed();
#define BOUND_VALUE(Type, Name, ...)                                                                         \
private:                                                                                                     \
    Type _value##Name{__VA_ARGS__};

namespace Palvo {

// What a screen, a panel or a row shows and lets the player do. The view of TownHallViewModel is the file
// TownHallView.qml, wherever it lies below src/; it reads the properties, and calls what is Q_INVOKABLE.
class ViewModel : public GuardedObject, protected virtual Owner {
    Q_OBJECT
public:
    ~ViewModel() override;

    // Bound views read the property again inside this call; then the listeners hear of it.
    virtual void OnPropertyChanged(const std::string& propertyName);
    Event<ViewModel&, const std::string&> PropertyChanged;

    // Deletes it once its callers have returned and its views have gone, to whose animations it no longer
    // answers. Owned pointers call this.
    void Retire();
    Q_SIGNAL void closing();

protected:
    ViewModel();
    bool HasRetired() const override { return HasEnded(); }
};

} // namespace Palvo
