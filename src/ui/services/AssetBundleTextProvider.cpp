#include "ui/services/AssetBundleTextProvider.h"

#include "bundles/Bundle.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/content/ResetTextAssetBundleSignal.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "ui/services/Unescape.h"

#include <pugixml.hpp>

#include <algorithm>
#include <cctype>
#include <charconv>

namespace Palvo {
namespace {

std::string ToLower(std::string key) {
    for (char& c : key) c = char(std::tolower(uint8_t(c)));
    return key;
}

// All text in an element and below it.
std::string InnerText(const pugi::xml_node& element) {
    std::string text;
    for (const pugi::xml_node& child : element.children())
        text += child.type() == pugi::node_element ? InnerText(child) : child.value();
    return text;
}

// Replaces each {{key}}.
template <class Find> std::string Compose(const std::string& text, Find find) {
    std::string result;
    for (size_t i = 0; i < text.size();) {
        const size_t end = text.find('}', i);
        const bool isReference = text.compare(i, 2, "{{") == 0 && end != text.npos && end > i + 2 &&
                                 text.compare(end, 2, "}}") == 0;
        if (!isReference) {
            result += text[i++];
            continue;
        }
        result += find(text.substr(i + 2, end - i - 2));
        i = end + 2;
    }
    return result;
}

// Players write names that look like marks. An unseen word joiner keeps them from being taken for such.
std::string WithoutMarks(const std::string& argument) {
    std::string text;
    for (const char c : argument) {
        text += c;
        if (c == '<' || c == '[') text += "\u2060";
    }
    return text;
}

} // namespace

AssetBundleTextProvider::AssetBundleTextProvider(IAssetBundleProvider& assetBundleProvider,
                                                 ResetTextAssetBundleSignal& resetTextAssetBundleSignal,
                                                 PromiseTimerRunner& timers)
    : _assetBundleProvider(assetBundleProvider), _timers(timers) {
    resetTextAssetBundleSignal.Subscribe(this, [this] {
        if (!_isSetup.IsPending()) _isSetup = {};
        _timers.Wait(this, 1).Then(this, [this] { Initialize(); });
    });
}

void AssetBundleTextProvider::Initialize() {
    Setup().Catch(this, [](const std::exception&) {}); // it has been logged
}

Promise<> AssetBundleTextProvider::Setup() {
    if (!_isSetup.IsPending()) _isSetup = {};
    const int setup = ++_latestSetup;
    const auto isLatest = [this, setup] { return setup == _latestSetup; };
    return _assetBundleProvider.Text()
        .Catch(this,
               [](const std::exception_ptr& error) {
                   Log::Exception("Couldnt setup! " + MessageOf(error),
                                  "AssetBundleTextProvider Constructor failed!");
                   return Promise<Ref<const Bundle>>::Rejected(error);
               })
        .Then(this,
              [this, isLatest](const Ref<const Bundle>& bundle) {
                  if (!isLatest()) return _isSetup;
                  _allText = Read(*bundle);
                  return Promise<>::Resolved();
              })
        .Finally(this, [this, isLatest] {
            if (isLatest()) _isSetup.Resolve();
        });
}

AssetBundleTextProvider::Texts AssetBundleTextProvider::Read(const Bundle& bundle) {
    pugi::xml_document document;
    const auto isDocument = [&](const Asset& asset) {
        // Whatever a document declares beside its elements is skipped: it cannot name files or grow.
        constexpr unsigned options = pugi::parse_default | pugi::parse_ws_pcdata;
        return asset.Type == AssetType::Text &&
               document.load_buffer(asset.Data.data(), asset.Data.size(), options, pugi::encoding_utf8);
    };
    if (std::none_of(bundle.Assets.begin(), bundle.Assets.end(), isDocument))
        throw Error("No text document found!");

    Texts texts;
    std::vector<std::pair<std::string, std::string>> composites;
    for (const pugi::xml_node& entry : document.document_element().children()) {
        if (entry.type() != pugi::node_element) continue;
        try {
            const pugi::xml_attribute key = entry.attribute("key");
            if (!key) throw Error("A text has no key");
            std::string text = Unescape(InnerText(entry));
            if (std::string_view(entry.name()) == "composite")
                composites.emplace_back(ToLower(key.value()), std::move(text));
            else
                texts.try_emplace(ToLower(key.value()), std::move(text));
        } catch (const std::exception& error) {
            Log::Exception(error, "Failed to add text asset bundle key");
        }
    }
    // They see the plain texts and the composites before them.
    for (const auto& [key, text] : composites)
        texts.try_emplace(key, Compose(text, [&texts](const std::string& other) {
                              const auto found = texts.find(ToLower(other));
                              return found == texts.end() ? std::string() : found->second.OriginalValue;
                          }));
    return texts;
}

std::string AssetBundleTextProvider::TextValueWithArgs::GetValueWithArguments(
    const std::vector<std::string>& args) const {
    std::string text = OriginalValue;
    // From the last slot on: what an argument brings along is no slot.
    for (size_t open = text.rfind('{'); open != text.npos;
         open = open ? text.rfind('{', open - 1) : text.npos) {
        size_t slot = 0;
        const char* const end = text.data() + text.size();
        const auto [close, error] = std::from_chars(text.data() + open + 1, end, slot);
        if (error != std::errc() || close == end || *close != '}') continue;
        const size_t length = size_t(close - text.data()) + 1 - open;
        text.replace(open, length, slot < args.size() ? WithoutMarks(args[slot]) : "");
    }
    return text;
}

const AssetBundleTextProvider::TextValueWithArgs&
AssetBundleTextProvider::Find(const std::string& key) const {
    const auto found = _allText.find(ToLower(key));
    if (found == _allText.end()) throw Error(key + " key does not exsist!");
    return found->second;
}

template <class Key> Promise<std::string> AssetBundleTextProvider::GetOne(const Key& key) {
    return _isSetup.Then(this, [this, key] { return Answer(key); });
}

template <class Key>
Promise<std::vector<std::string>> AssetBundleTextProvider::GetAll(const std::vector<Key>& keys) {
    return _isSetup.Then(this, [this, keys] {
        std::vector<std::string> texts;
        try {
            for (const Key& key : keys) texts.push_back(Answer(key));
        } catch (const Error&) {
            throw Error("One or more keys does not exist!");
        }
        return texts;
    });
}

// The overloads of GetText
template Promise<std::string> AssetBundleTextProvider::GetOne(const std::string&);
template Promise<std::string> AssetBundleTextProvider::GetOne(const TextWithArgs&);
template Promise<std::vector<std::string>> AssetBundleTextProvider::GetAll(const std::vector<std::string>&);
template Promise<std::vector<std::string>> AssetBundleTextProvider::GetAll(const std::vector<TextWithArgs>&);

} // namespace Palvo
