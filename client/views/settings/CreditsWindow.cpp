#include <initializer_list>

#include "client/ui/Group.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// Whose work is in the game.
class CreditsWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    std::shared_ptr<Group> makeColumn() const;
};

INJECTABLE(CreditsWindow)

namespace {

constexpr double WIDTH = 700;  // between the vines

struct Credit {
    const char* work;
    std::initializer_list<const char*> names;
};

// As the licences ask. A name that is missing here is missing in the README too.
const Credit CREDITS[] = {
    {"Icons", {"Lorc, Delapouite and contributors", "game-icons.net", "Creative Commons BY 3.0"}},
    {"Typefaces",
     {"Sansita by Omnibus-Type", "Berkshire Swash by Astigmatic", "SIL Open Font License"}},
    {"Instruments",
     {"MuseScore_General by S. Christian Collins", "after Fluid by Frank Wen and Michael Cowgill",
      "MIT License"}},
    {"All Else", {"The scribes of Quillmarch"}},
};

}  // namespace

void CreditsWindow::init() { preloadBackground("background/qm_credits_popup.png"); }

void CreditsWindow::compose() {
    SpecialPopupView::compose();
    const auto page = addPage();
    page->addLabel(localeText("credits.title"), 450, 62, {.size = 40});
    page->addScrolled(makeColumn(), 100, 92, WIDTH, 500);
}

std::shared_ptr<Group> CreditsWindow::makeColumn() const {
    constexpr double ABOVE_HEADING = 34;
    constexpr double BELOW_NAME = 6;
    const auto column = makeGroup();
    double y = 0;
    const auto add = [&](const char* text, const TextStyle& style) {
        const auto line = column->addText(text, 0, y, style);
        y += line->height();
    };
    for (const auto& [work, names] : CREDITS) {
        y += ABOVE_HEADING;
        add(work, {.size = 30, .width = WIDTH});
        for (const char* name : names) {
            add(name, {.color = Letters::BROWN, .width = WIDTH});
            y += BELOW_NAME;
        }
    }
    return column;
}

}  // namespace quill
