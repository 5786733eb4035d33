#pragma once

#include <string>

#include "base/BusListener.h"

namespace platform {
class Runtime;
}

namespace quill {

class Injector;
class LanguageRepository;

/// The language in which the player reads the game: their own choice, else that of the device,
/// among those on offer.
class LocaleModel : public BusListener {
public:
    static constexpr const char* DEFAULT = "en-US";

    void postConstruct();

    const std::string& language() const { return language_; }
    /// Remembers another language and tells the bus.
    void setLanguage(const std::string& language);
    /// Two letters, as in "en".
    std::string detectedLanguage() const;

private:
    void choose();
    void remember();

    Inject<Injector> injector_;
    Inject<LanguageRepository> languages_;
    Inject<platform::Runtime> runtime_;
    std::string language_ = DEFAULT;
};

}  // namespace quill
