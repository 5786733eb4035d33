/*
 * Makes the parts of the interface and puts them on a canvas. The drawer or its injector makes a
 * part, and add() hands it to place(), which moves it and appends it to the canvas, so the order
 * of calls is the order of drawing. Buttons and switches are then turned about their middle, which
 * changes what their position means but not where they are seen.
 */
#include "client/ui/Composer.h"

#include "client/framework/input/TapEvents.h"
#include "client/ui/Group.h"
#include "client/ui/TextField.h"
#include "client/ui/button/Switch.h"
#include "client/ui/list/ScrollArrows.h"
#include "client/ui/list/Scroller.h"

namespace quill {

INJECTABLE(Group)

std::shared_ptr<platform::Image> Composer::addImage(std::string_view key, double x, double y) {
    return add(drawer_->image(key), x, y);
}

std::shared_ptr<platform::NineSlice> Composer::addBox(std::string_view key, double x, double y,
                                                      double width, double height, double border) {
    return add(drawer_->box(key, width, height, border), x, y);
}

std::shared_ptr<platform::Image> Composer::addPicture(const std::string& path, double x, double y) {
    const auto picture = drawer_->picture(path);
    // A null picture must not reach place(), which uses the part unchecked.
    return picture ? add(picture, x, y) : nullptr;
}

std::shared_ptr<platform::Text> Composer::addText(std::string text, double x, double y,
                                                  const TextStyle& style) {
    return add(drawer_->text(std::move(text), style), x, y);
}

std::shared_ptr<platform::Text> Composer::addLabel(std::string text, double x, double y,
                                                   const TextStyle& style) {
    const auto label = addText(std::move(text), x, y, style);
    label->setCentred();
    return label;
}

std::shared_ptr<BitmapTextButton> Composer::addButton(std::string_view key, std::string label,
                                                      double x, double y, const ButtonStyle& style,
                                                      Click click) {
    const auto button = drawer_->button(key, std::move(label), style, std::move(click));
    // Added by its corner first, then given its middle as its place: a button of 100 by 40 at (10,
    // 20) is afterwards at (60, 40). Whoever moves it later has to reckon with the middle.
    return turnAboutMiddle(add(button, x, y));
}

std::shared_ptr<Button> Composer::addImageButton(std::string_view key, double x, double y,
                                                 Click click, const char* sound) {
    return turnAboutMiddle(add(drawer_->imageButton(key, sound, std::move(click)), x, y));
}

std::shared_ptr<Switch> Composer::addSwitch(const SwitchPictures& pictures, std::string label,
                                            double x, double y, const ButtonStyle& style,
                                            Click click) {
    const auto button = drawer_->toggle(pictures, std::move(label), style, std::move(click));
    return turnAboutMiddle(add(button, x, y));
}

std::shared_ptr<TextField> Composer::addTextField(double x, double y, double width, double height,
                                                  double size, platform::TextAlign align) {
    return add(drawer_->injector().instantiate<TextField>(width, height, size, align), x, y);
}

// The box is added before the field and so lies beneath it. The click gets no text: the caller
// reads what was typed from the field that is returned.
std::shared_ptr<TextField> Composer::addEntry(double x, double y, Click submit) {
    const auto box = addImage("loginTextEntry", x, y);
    const auto field = addTextField(x + 20, y + 24, 430, 50, 32, platform::TextAlign::CENTER);
    field->onEnter([submit = std::move(submit)](const std::string&) { submit(); });
    field->answerFor(*box);
    field->keepFocus();
    return field;
}

std::shared_ptr<Scroller> Composer::addScrolled(std::shared_ptr<platform::DisplayObject> part,
                                                double x, double y, double width, double height) {
    const auto view = add(drawer_->injector().instantiate<Scroller>(), x, y);
    // Measured before the part is moved into the function below, which leaves this pointer null.
    // The room above counts as well: a part that begins at 10 and is 300 high needs a cell of 310,
    // or its last 10 would be missing.
    const auto bounds = part->contentBounds();  // it may begin with some room
    view->setLayout({.scrollY = true, .cellHeight = bounds.y + bounds.height});
    view->resize(width, height);
    // The scroller is a list with a single row, so the index doesn't matter. The function holds
    // the part and keeps it alive as long as the scroller has the function.
    view->setFunctions([part = std::move(part)](int) { return part; }, {});
    // One key makes one row. It is set last, when the layout, the size and the function that gives
    // the row are in place.
    view->setKeys({"part"});
    return view;
}

std::shared_ptr<ScrollArrows> Composer::addArrows(std::shared_ptr<Scroller> list,
                                                  const ArrowLook& look) {
    return addPart<ScrollArrows>(0, 0, std::move(list), look);
}

std::shared_ptr<Group> Composer::addGroup(double x, double y) { return add(makeGroup(), x, y); }

std::shared_ptr<Group> Composer::makeGroup() const {
    return drawer_->injector().instantiate<Group>();
}

void Composer::onTap(platform::DisplayObject& object, Click tapped) {
    // Listens for as long as the object lives, not the composer, so what the function captures
    // must last that long.
    object.events().listen(TAP, object.life(), std::move(tapped));
}

void Composer::place(const std::shared_ptr<platform::DisplayObject>& part, double x, double y) {
    part->moveTo(x, y);
    canvas_.addChild(part);
}

}  // namespace quill
