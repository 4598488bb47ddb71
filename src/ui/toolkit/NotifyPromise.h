#pragma once

#include "core/Promise.h"
#include "engine/views/GuardedObject.h"

#include <QVariant>

#include <functional>
#include <utility>

// Declares a property of a view model whose value must be asked for, such as whether the player can pay. Its
// constructor gives the first value and the question; what views write goes to the third argument.
//
//     NOTIFY_PROMISE(bool, CanAfford)       in the class
//     , _promiseCanAfford(false, [this] { return _inventory.CanAfford(_cost); })
//     visible: vm.CanAfford.NotifyPromiseResult
#define NOTIFY_PROMISE(Type, Name)                                                                           \
    Q_PROPERTY(Palvo::NotifyPromiseBase* Name READ Get##Name CONSTANT)                                       \
public:                                                                                                      \
    Palvo::NotifyPromiseBase* Get##Name() const { return &_promise##Name; }                                  \
    Palvo::NotifyPromise<Type>& Name() const { return _promise##Name; }                                      \
                                                                                                             \
private:                                                                                                     \
    mutable Palvo::NotifyPromise<Type> _promise##Name;

namespace Palvo {

class NotifyPromiseBase : public GuardedObject {
    Q_OBJECT
    Q_PROPERTY(QVariant NotifyPromiseResult READ Read WRITE Write NOTIFY NotifyPromiseResultChanged)
public:
    // Views read it again, which asks again.
    Q_INVOKABLE void OnPropertyChanged();
    Q_SIGNAL void NotifyPromiseResultChanged();

protected:
    NotifyPromiseBase();
    virtual Promise<> Fetch() = 0; // stays pending once this is gone
    virtual QVariant Value() const = 0;
    virtual void Write(const QVariant& value) = 0;

    void TryUpdate();

private:
    QVariant Read();

    bool _isOutdated = true; // asks once for each announcement, however often views read
    bool _isRunning = false;
    bool _isReading = false;
};

template <class T> class NotifyPromise final : public NotifyPromiseBase {
public:
    NotifyPromise(T defaultValue, std::function<Promise<T>()> promiseFunc,
                  std::function<void(const T&)> onValueSet = nullptr)
        : _result(std::move(defaultValue)), _promiseFunc(std::move(promiseFunc)),
          _onValueSet(std::move(onValueSet)) {}

    const T& NotifyPromiseResult() const { return _result; }
    void SetNotifyPromiseResult(const T& value) {
        _result = value;
        if (_onValueSet) _onValueSet(value);
    }
    Promise<T> GetResult() const { return _promiseFunc(); } // asks, and leaves the value alone

private:
    Promise<> Fetch() override {
        return Promise<>::Resolved()
            .Then(&_waits, [this] { return _promiseFunc(); })
            .Then(&_waits, [this](const T& value) { _result = value; });
    }
    QVariant Value() const override { return QVariant::fromValue(_result); }
    void Write(const QVariant& value) override { SetNotifyPromiseResult(value.value<T>()); }

    T _result;
    const std::function<Promise<T>()> _promiseFunc;
    const std::function<void(const T&)> _onValueSet;
    Scope _waits; // the last member: nothing arrives while the others go
};

} // namespace Palvo
