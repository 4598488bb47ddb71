#pragma once

#include "core/Enumeration.h"
#include "core/Errors.h"
#include "core/Promise.h"
#include "engine/contracts/Sprite.h"

#include <QHash>
#include <QString>
#include <QVariant>

#include <cmath>
#include <functional>
#include <string>
#include <type_traits>
#include <utility>

namespace Palvo {

// Conversions that ask a service before there is something to show: the picture of an item, the text for a
// building. Each area lists its own in the constructor of a set, and binds it:
//
//     PetAdapters::PetAdapters(IPetTypeSpriteProvider& pets) {
//         Add("KeyValueToPetTypeSprite", [&](PetTypeEnum kind, uint32_t level) { return pets.GetSprite(kind,
//         level); });
//     }
//     container.Bind<AdapterSet>().To<PetAdapters>();
//
// A view names them, and hands several values as a list, members of enumerations also by name:
//
//     SpriteImage { by: "KeyValueToPetTypeSprite"; value: ["PetAlpha", vm.Level] }
//     Adapted { id: title; by: "BuildingSkinEnumToSkinTitleStringAdapter"; value: vm.Skin } // title.result
class AdapterSet {
public:
    using Adapter = std::function<Promise<QVariant>(const QVariant& value)>;

    virtual ~AdapterSet() = default;
    const QHash<QString, Adapter>& Adapters() const { return _adapters; }

protected:
    template <class F> void Add(const QString& name, F convert) {
        AddAs(name, std::move(convert), &F::operator());
    }

private:
    template <class F, class Result, class... Values>
    void AddAs(const QString& name, F convert, Promise<Result> (F::*)(Values...) const) {
        _adapters[name] = [convert = std::move(convert)](const QVariant& value) {
            return Call<Values...>(convert, value, std::index_sequence_for<Values...>())
                .Then(nullptr, [](const Result& result) { return ToView(result); });
        };
    }
    template <class... Values, class F, size_t... I>
    static auto Call(const F& convert, const QVariant& value, std::index_sequence<I...>) {
        if constexpr (sizeof...(Values) == 1)
            return convert(FromView<std::remove_cvref_t<Values>>(value)...);
        else
            return convert(FromView<std::remove_cvref_t<Values>>(value.toList().value(I))...);
    }

    template <class T> static T FromView(const QVariant& value) {
        if constexpr (std::is_same_v<T, std::string>) {
            return value.toString().toStdString();
        } else {
            if constexpr (Enumeration<T>)
                if (value.typeId() == QMetaType::QString)
                    if (const auto member = Parse<T>(value.toString().toStdString())) return *member;
            bool isNumber = false;
            const double number = value.toDouble(&isNumber);
            const bool isWhole = number == std::floor(number);
            if (!isNumber || (!isWhole && !std::is_floating_point_v<T>)) throw InvalidCastError();
            return isWhole ? T(value.toLongLong()) : T(number);
        }
    }
    static QVariant ToView(const Sprite& sprite) { return QString::fromStdString(sprite.Source); }
    static QVariant ToView(const std::string& text) { return QString::fromStdString(text); }

    QHash<QString, Adapter> _adapters;
};

} // namespace Palvo
