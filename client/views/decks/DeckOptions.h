#pragma once

#include <memory>
#include <string>

#include "client/ui/Popover.h"

namespace quill {

class CastleFigure;
class DeckEditorModel;
class DeckEditorSaver;
class DialogPopupController;
class TextField;
class WindowController;

/// Name and castle of the deck that is edited, and the way to be rid of it. It opens in the middle
/// of the screen, above all that was added before it, and closes when something else is done there.
class DeckOptions : public Popover {
public:
    DeckOptions() : Popover(Shrouds::STANDARD) {}
    void postConstruct();
    void openOptions();

private:
    void addName(const std::string& label);
    void removeName();
    void addCastle();
    void onViewState();
    void placeWindow();
    void showDeck();
    void onKey();
    void onFocus();
    void selectName();
    void rename();
    void chooseCastle();
    void askToDelete();

    Inject<DeckEditorModel> editor_;
    Inject<DeckEditorSaver> saver_;
    Inject<DialogPopupController> dialogs_;
    Inject<WindowController> windows_;
    std::shared_ptr<Group> window_;
    std::shared_ptr<platform::Image> nameBox_;
    std::shared_ptr<TextField> name_;  // while it is open
    std::string oldName_;              // stays where nothing is typed
    std::shared_ptr<CastleFigure> castle_;
};

}  // namespace quill
