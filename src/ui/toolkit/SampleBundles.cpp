#include "ui/toolkit/SampleBundles.h"

#include "bundles/Bundle.h"

#include <QFile>

namespace Palvo {
namespace {

constexpr char TextBundleName[] = "text.en-us";

} // namespace

IAssetBundleProvider::BundlePromise SampleBundles::None() {
    return BundlePromise::Rejected(BundleError("Only texts are built in"));
}

IAssetBundleProvider::BundlePromise SampleBundles::Text() {
    return Promise<>::Resolved().Then(nullptr, []() -> Ref<const Bundle> {
        QFile file(QString(":/texts/%1.bundle").arg(TextBundleName));
        if (!file.open(QFile::ReadOnly)) throw BundleError("The client lacks its texts");
        return std::make_shared<const Bundle>(ReadBundle(TextBundleName, file.readAll().toStdString()));
    });
}

Promise<std::string> SampleBundles::GetTextAssetBundleName() {
    return Promise<std::string>::Resolved(TextBundleName);
}

Promise<Ref<IAssetBundleUpdateInfo>> SampleBundles::GetAssetBundleUpdateInfo() {
    return Promise<Ref<IAssetBundleUpdateInfo>>::Rejected(BundleError("Nothing is fetched"));
}

} // namespace Palvo
