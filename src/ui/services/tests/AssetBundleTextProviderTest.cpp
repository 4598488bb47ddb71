/*
 * Checks how AssetBundleTextProvider reads texts from an XML document in a bundle, fills in
 * arguments and behaves when loads are late, repeated or failing; one more test covers Unescape by
 * itself. TextTest puts a document into FakeBundles and calls Initialize to load it. Its Get
 * helpers turn the promise of a text into one string, so that texts, failures and pending answers
 * compare alike.
 */
#include "ui/services/AssetBundleTextProvider.h"

#include "core/Errors.h"
#include "foundation/content/ResetTextAssetBundleSignal.h"
#include "ui/services/Unescape.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/services/tests/ServiceTest.h"

namespace Palvo {
namespace {

struct TextTest : ServiceTest {
    FakeBundles Bundles;
    ResetTextAssetBundleSignal Reset;
    // Declared after the members it is built from, so that they exist before it and outlive it.
    AssetBundleTextProvider Texts{Bundles, Reset, Timers};

    // The bundle also carries a JSON text asset ahead of the document, which the provider has to
    // pass over.
    static IAssetBundleProvider::BundlePromise Document(const std::string& entries) {
        return FakeBundles::Loaded("text",
                                   {{AssetType::Text, "AssetBundleVersion", "json", "{}"},
                                    {AssetType::Text, "Strings", "xml",
                                     "<?xml version=\"1.0\"?><resources>" + entries + "</resources>"}});
    }
    void Load(const std::string& entries) {
        Bundles.Bundles["Text"] = Document(entries);
        Texts.Initialize();
    }
    // The "! " in front sets a failure apart from a text that happens to read the same.
    static std::string Outcome(const Promise<std::string>& text) {
        if (text.IsPending()) return "pending";
        if (text.IsResolved()) return text.Value();
        text.Catch(nullptr, [](const std::exception&) {});
        return "! " + MessageOf(text.Failure());
    }
    std::string Get(const std::string& key) { return Outcome(Texts.GetText(key)); }
    std::string Get(const std::string& key, const std::vector<std::string>& args) {
        return Outcome(Texts.GetText(TextWithArgs(key, args)));
    }
};

TEST_F(TextTest, ReadsTheDocument) {
    Load(R"(
        <!-- a comment --> loose text
        <string key="Gold">Gold</string> <string key="gold">Silver</string>
        <string key="Lines">One\ntwo <b>three</b> <![CDATA[<4>]]></string>
        <string key="Empty"/> <string key="Blank"> </string>
        <string>No key</string> <string key="Bad">\q</string>
        <composite key="Later">{{greet}}{{{greet}}</composite>
        <composite key="Greet">{{GOLD}}, {{name}}! {{early}} {{}} {0}</composite>
        <composite key="Early">early</composite> <composite key="gold">never</composite>)");
    // Keys match whatever their case, and the first entry wins: neither the later string nor the
    // composite of that name replaces it.
    EXPECT_EQ(Get("GOLD"), "Gold");
    // Tags inside a text go while their content stays, CDATA is taken literally, and \n becomes a
    // line break.
    EXPECT_EQ(Get("lines"), "One\ntwo three <4>");
    EXPECT_EQ(Get("empty") + Get("blank"), " ");
    // An unknown name is filled with nothing, and so is {{early}}, whose composite stands further
    // down in the document. Empty braces and numbered places stay.
    EXPECT_EQ(Get("greet"), "Gold, !  {{}} {0}");
    // Greet also stands below Later, so both references turn out empty, and the surplus brace goes
    // with them.
    EXPECT_EQ(Get("later"), "");
    // The unknown escape \q costs this one key; the rest of the document still loads.
    EXPECT_EQ(Get("Bad"), "! Bad key does not exsist!");
    EXPECT_EQ(Logged.Exceptions, std::vector<std::string>(2, "Failed to add text asset bundle key"));
}

TEST_F(TextTest, FillsThePlaces) {
    Load(R"(<string key="of">{1} of {0}</string> <string key="one">{0}</string>
            <string key="two">{0}{1}</string> <string key="plain">plain {a}</string>)");
    EXPECT_EQ(Get("of", {"A", "B"}), "B of A");
    // A place without an argument becomes empty as long as some argument is given.
    EXPECT_EQ(Get("of", {"A"}), " of A");
    // A word joiner after < and [ keeps an argument from being read as markup.
    EXPECT_EQ(Get("one", {"<b>[x"}), "<\u2060b>[\u2060x"); // and no mark
    EXPECT_EQ(Get("of"), "{1} of {0}");
    // Places are filled in one pass: the {1} that came in as an argument is not replaced by x.
    EXPECT_EQ(Get("one", {"{1}", "x"}), "{1}");
    EXPECT_EQ(Get("two", {"{1}", "x"}), "{1}x"); // a player's name is no slot
    EXPECT_EQ(Get("plain", {"A"}), "plain {a}");
    EXPECT_EQ(Texts.GetText(std::vector<TextWithArgs>{{"one", {"1"}}, {"plain"}}).Value(),
              (std::vector<std::string>{"1", "plain {a}"}));
    // One missing key rejects the whole request, though the other key exists.
    const auto missing = Texts.GetText(std::vector<std::string>{"one", "missing"});
    missing.Catch(nullptr, [](const std::exception&) {});
    EXPECT_EQ(MessageOf(missing.Failure()), "One or more keys does not exist!");
}

TEST_F(TextTest, AnswersAfterEachLoadWithTheNewestTexts) {
    // Asked before any load, the text is not refused but answered by the first document.
    const auto early = Texts.GetText("a");
    Load(R"(<string key="a">old</string>)");
    EXPECT_EQ(Outcome(early), "old");

    // A slow answer to the load before does not replace a newer one.
    const IAssetBundleProvider::BundlePromise slow;
    Bundles.Bundles["Text"] = slow;
    Texts.Initialize();
    Reset.Fire();
    // Put in place after the reset and still the one that is read, since the provider waits before
    // it loads again.
    Bundles.Bundles["Text"] = Document(R"(<string key="a">new</string>)");
    const auto waiting = Texts.GetText("a");
    // The reset holds answers back, even though the old text is still known: pending after 0.9
    // seconds, answered after 1.1.
    Pass(0.9f);
    EXPECT_EQ(Outcome(waiting), "pending");
    Pass(0.2f);
    EXPECT_EQ(Outcome(waiting), "new");
    slow.Follow(Document(R"(<string key="a">slow</string>)"));
    EXPECT_EQ(Get("a"), "new");
}

TEST_F(TextTest, KeepsItsTextsWhenALoadFails) {
    Load(R"(<string key="a">old</string>)");
    Bundles.Bundles["Text"] = FakeBundles::Loaded("text", {{AssetType::Text, "Strings", "xml", "<cut"}});
    // Setup hands its failure to the caller, while Initialize logs it. That is why the log below
    // holds one entry after two failed loads.
    const auto unreadable = Texts.Setup();
    unreadable.Catch(nullptr, [](const std::exception&) {});
    EXPECT_EQ(MessageOf(unreadable.Failure()), "No text document found!");
    Bundles.Bundles["Text"] = IAssetBundleProvider::BundlePromise::Rejected(Error("offline"));
    Texts.Initialize();
    EXPECT_EQ(Logged.Exceptions, std::vector<std::string>{"AssetBundleTextProvider Constructor failed!"});
    EXPECT_EQ(Get("a"), "old");
}

TEST(Unescape, ReadsWhatABackslashStandsFor) {
    EXPECT_EQ(Unescape(R"(a\tb\\ \{\x41\u00e9\ud83d\ude00\101\cA)"), "a\tb\\ {Aé😀A\x01");
    // In turn: an unknown letter, an underscore, a digit that is not octal, a text that ends after
    // the backslash, too few digits, a sign that is no hex digit, and half a pair.
    for (const char* wrong : {R"(\q)", R"(\_)", R"(\9)", R"(\)", R"(\x4)", R"(\u12g4)", R"(\ud83d)"})
        EXPECT_THROW(Unescape(wrong), Error) << wrong;
}

} // namespace
} // namespace Palvo
