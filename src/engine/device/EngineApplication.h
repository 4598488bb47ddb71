#pragma once

#include "engine/contracts/IApplication.h"

namespace Palvo {

class EngineApplication final : public IApplication {
public:
    ApplicationPlatform Platform() override;
    std::string Identifier() override;
    std::string Version() override;
    ApplicationLanguage SystemLanguage() override;
    void OpenURL(const std::string& url) override;
    void Quit() override;
};

} // namespace Palvo
