#pragma once

#include "core/Enumeration.h"

#include <string>

namespace Palvo {

// The servers read these names.
ENUMERATION(ApplicationPlatform, OSXEditor = 0, WindowsEditor = 7, IPhonePlayer = 8, Android = 11, Linux = 12)
ENUMERATION(ApplicationLanguage, Afrikaans = 0, Arabic = 1, Basque = 2, Belarusian = 3, Bulgarian = 4,
            Catalan = 5, Chinese = 6, Czech = 7, Danish = 8, Dutch = 9, English = 10, Estonian = 11,
            Faroese = 12, Finnish = 13, French = 14, German = 15, Greek = 16, Hebrew = 17, Hungarian = 18,
            Icelandic = 19, Indonesian = 20, Italian = 21, Japanese = 22, Korean = 23, Latvian = 24,
            Lithuanian = 25, Norwegian = 26, Polish = 27, Portuguese = 28, Romanian = 29, Russian = 30,
            SerboCroatian = 31, Slovak = 32, Slovenian = 33, Spanish = 34, Swedish = 35, Thai = 36,
            Turkish = 37, Ukrainian = 38, Vietnamese = 39, ChineseSimplified = 40, ChineseTraditional = 41,
            Unknown = 42)

// The application as the system knows it.
class IApplication {
public:
    virtual ~IApplication() = default;
    virtual ApplicationPlatform Platform() = 0;
    virtual std::string Identifier() = 0;
    virtual std::string Version() = 0;
    virtual ApplicationLanguage SystemLanguage() = 0;
    virtual void OpenURL(const std::string& url) = 0; // in a browser, or in the application it belongs to
    virtual void Quit() = 0;
};

} // namespace Palvo
