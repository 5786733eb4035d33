#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class LanguageRepository;
class LocaleModel;

/// Lets the player choose the language of the game.
class LanguageWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void choose(const std::string& language);

    Inject<LanguageRepository> languages_;
    Inject<LocaleModel> locale_;
};

}  // namespace quill
