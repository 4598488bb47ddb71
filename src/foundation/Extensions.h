#pragma once

#include <algorithm>
#include <vector>

namespace Palvo {

// Whether two lists hold equal elements, each as often; in the same order if that matters.
template <class T>
bool ContentEquals(std::vector<T> collection, std::vector<T> otherCollection, bool orderMatters = false) {
    if (collection.size() != otherCollection.size()) return false;
    if (!orderMatters) {
        std::stable_sort(collection.begin(), collection.end());
        std::stable_sort(otherCollection.begin(), otherCollection.end());
    }
    return collection == otherCollection;
}

// Whether two maps hold the same keys with equal values, whatever their order.
template <class Map>
requires requires { typename Map::mapped_type; }
bool ContentEquals(const Map& dictionary, const Map& otherDictionary) {
    if (dictionary.Count() != otherDictionary.Count()) return false;
    return std::all_of(dictionary.begin(), dictionary.end(), [&](const auto& entry) {
        const auto* other = otherDictionary.Find(entry.first);
        return other && *other == entry.second;
    });
}

} // namespace Palvo
