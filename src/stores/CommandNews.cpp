#include "stores/CommandNews.h"

namespace Palvo {
namespace {
CommandNews* currentNews = nullptr;
}

CommandNews::CommandNews() { currentNews = this; }

CommandNews::~CommandNews() {
    if (currentNews == this) currentNews = nullptr;
}

CommandNews& CommandNews::Instance() {
    if (!currentNews) {
        static CommandNews outsideGame;
        currentNews = &outsideGame;
    }
    return *currentNews;
}

} // namespace Palvo
