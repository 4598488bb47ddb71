#pragma once

#include "core/Errors.h"
#include "foundation/contracts/ITextProvider.h"

#include <map>

namespace Palvo {

// Answers with the texts that a test gives it.
struct FakeTextProvider : ITextProvider {
    std::map<std::string, std::string> Texts;

    Promise<std::string> GetText(const std::string& key) override {
        const auto text = Texts.find(key);
        if (text == Texts.end()) return Promise<std::string>::Rejected(Error(key + " key does not exsist!"));
        return Promise<std::string>::Resolved(text->second);
    }
    Promise<std::string> GetText(const TextWithArgs& key) override {
        return GetText(key.Key).Then(nullptr, [key](std::string text) {
            for (size_t i = 0; i < key.Args.size(); ++i) {
                const std::string place = "{" + std::to_string(i) + "}";
                for (size_t at; (at = text.find(place)) != text.npos;)
                    text.replace(at, place.size(), key.Args[i]);
            }
            return text;
        });
    }
    Promise<std::vector<std::string>> GetText(const std::vector<std::string>& keys) override {
        return GetEach(keys);
    }
    Promise<std::vector<std::string>> GetText(const std::vector<TextWithArgs>& keys) override {
        return GetEach(keys);
    }
    Promise<> Setup() override { return Promise<>::Resolved(); }

private:
    template <class Key> Promise<std::vector<std::string>> GetEach(const std::vector<Key>& keys) {
        std::vector<Promise<std::string>> texts;
        for (const Key& key : keys) texts.push_back(GetText(key));
        return All(texts);
    }
};

} // namespace Palvo
