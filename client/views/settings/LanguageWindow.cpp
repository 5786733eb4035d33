#include "client/controller/StateEvent.h"
#include "client/framework/localization/LanguageRepository.h"
#include "client/framework/localization/LocaleModel.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// Lets the player choose the language of the game. As long as there is one, nothing opens it.
class LanguageWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void choose(const std::string& language);

    Inject<LanguageRepository> languages_;
    Inject<LocaleModel> locale_;
};

INJECTABLE(LanguageWindow)

void LanguageWindow::init() {
    preloadBackground("background/qm_options_language_popup.png");
    preloadSheet("ui-options");
}

void LanguageWindow::compose() {
    SpecialPopupView::compose();
    const auto page = addPage();
    page->addLabel(localeText("options.language.header"), 215, 58);
    auto list = page->addList<LanguageData>(
        34, 84, 362, 383, {.gapY = 18, .scrollY = true, .centerH = true, .offsetY = 18},
        {.key = [](const LanguageData& language) { return language.name; },
         .draw =
             [this](const LanguageData& language) {
                 return drawer_->button("optionsButtonOff", language.label, {},
                                        [this, name = language.name] { choose(name); });
             }});
    list.setRows(languages_->all());
}

void LanguageWindow::choose(const std::string& language) {
    if (language != locale_->language()) {
        locale_->setLanguage(language);
        send(StateEvent::RELOAD);
    }
    close();
}

}  // namespace quill
