#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "foundation/contracts/ITextProvider.h"

#include <string_view>
#include <unordered_map>

namespace Palvo {

class IAssetBundleProvider;
class PromiseTimerRunner;
struct Bundle;
struct ResetTextAssetBundleSignal;

// Reads the texts from the text bundle of the player's language, and again when there is a newer bundle.
// While it reads, questions wait; when it fails, the texts from before stay.
//
// The document is XML. Each child of its root is a text with a `key`; a `composite` holds others as {{key}}.
// Both write special characters with a backslash, such as \n, and may have places {0}, {1} for arguments.
class AssetBundleTextProvider final : public ITextProvider, public IInitializable, private Owner {
public:
    AssetBundleTextProvider(IAssetBundleProvider& assetBundleProvider,
                            ResetTextAssetBundleSignal& resetTextAssetBundleSignal,
                            PromiseTimerRunner& timers);

    void Initialize() override;
    Promise<std::string> GetText(const std::string& key) override { return GetOne(key); }
    Promise<std::vector<std::string>> GetText(const std::vector<std::string>& keys) override {
        return GetAll(keys);
    }
    Promise<std::string> GetText(const TextWithArgs& key) override { return GetOne(key); }
    Promise<std::vector<std::string>> GetText(const std::vector<TextWithArgs>& keys) override {
        return GetAll(keys);
    }
    Promise<> Setup() override;

private:
    struct TextValueWithArgs {
        explicit TextValueWithArgs(std::string originalValue) : OriginalValue(std::move(originalValue)) {}
        std::string GetValueWithArguments(const std::vector<std::string>& args) const;

        std::string OriginalValue;
    };
    using Texts = std::unordered_map<std::string, TextValueWithArgs>; // by their keys in lower case

    static Texts Read(const Bundle& bundle);
    const TextValueWithArgs& Find(const std::string& key) const;
    std::string Answer(const std::string& key) const { return Find(key).OriginalValue; }
    std::string Answer(const TextWithArgs& key) const {
        return Find(key.Key).GetValueWithArguments(key.Args);
    }
    template <class Key> Promise<std::string> GetOne(const Key& key);
    template <class Key> Promise<std::vector<std::string>> GetAll(const std::vector<Key>& keys);

    IAssetBundleProvider& _assetBundleProvider;
    PromiseTimerRunner& _timers;
    Texts _allText;
    Promise<> _isSetup; // however the latest attempt ended
    int _latestSetup = 0;
};

} // namespace Palvo
