#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "base/Injector.h"
#include "client/ui/Dock.h"
#include "client/ui/Drawer.h"
#include "platform/display/Image.h"

namespace quill {

class BitmapTextButton;
class Button;
class Group;
class ScrollArrows;
class Scroller;
class Switch;
class TextField;
struct ArrowLook;
struct ListLayout;
template <class Row>
class List;
template <class Row>
struct ListItems;

/// The words in which screens and their parts say what one sees, from bottom to top. Each adds a
/// part on top and gives it back. Places and sizes are design units, and a place is that of the
/// part's upper left corner.
class Composer {
public:
    std::shared_ptr<platform::Image> addImage(std::string_view key, double x = 0, double y = 0);
    std::shared_ptr<platform::NineSlice> addBox(std::string_view key, double x, double y,
                                                double width, double height, double border);
    /// Null when the picture isn't loaded.
    std::shared_ptr<platform::Image> addPicture(const std::string& path, double x = 0,
                                                double y = 0);
    std::shared_ptr<platform::Text> addText(std::string text, double x, double y,
                                            const TextStyle& style = {});
    /// A text whose middle is its place, also when it says something else.
    std::shared_ptr<platform::Text> addLabel(std::string text, double x, double y,
                                             const TextStyle& style = {});
    std::shared_ptr<BitmapTextButton> addButton(std::string_view key, std::string label, double x,
                                                double y, Click click) {
        return addButton(key, std::move(label), x, y, {}, std::move(click));
    }
    std::shared_ptr<BitmapTextButton> addButton(std::string_view key, std::string label, double x,
                                                double y, const ButtonStyle& style, Click click);
    std::shared_ptr<Button> addImageButton(std::string_view key, double x, double y, Click click,
                                           const char* sound = ClickSounds::CONFIRM);
    /// A button that shows whether it is chosen. The click decides: call `setOn()`.
    std::shared_ptr<Switch> addSwitch(const SwitchPictures& pictures, std::string label, double x,
                                      double y, const ButtonStyle& style, Click click);
    /// Parts that move, show and hide together. The place is that of their origin.
    std::shared_ptr<Group> addGroup(double x = 0, double y = 0);
    /// A group that isn't added yet.
    std::shared_ptr<Group> makeGroup() const;

    /// A place to type in; the box around it is a part of its own.
    std::shared_ptr<TextField> addTextField(double x, double y, double width, double height,
                                            double size = 24,
                                            platform::TextAlign align = platform::TextAlign::LEFT);
    /// The long field of a window, with its box, for a name or a code. Enter submits what was
    /// typed. "ui-options" must be loaded.
    std::shared_ptr<TextField> addEntry(double x, double y, Click submit);
    /// Rows of data of any type; a side of 0 shows all of them. Include "client/ui/list/List.h".
    template <class Row>
    List<Row> addList(double x, double y, double width, double height, const ListLayout& layout,
                      ListItems<Row> items);
    /// A part that is too high for its place, as a long text: the player scrolls it.
    std::shared_ptr<Scroller> addScrolled(std::shared_ptr<platform::DisplayObject> part, double x,
                                          double y, double width, double height);

    /// Two arrows for the mouse, which move the list. Include "client/ui/list/ListLayout.h".
    std::shared_ptr<ScrollArrows> addArrows(std::shared_ptr<Scroller> list, const ArrowLook& look);

    /// A new part of a class of its own, as a Panel or a Slider. The values go to its constructor.
    template <class Part, class... Values>
    std::shared_ptr<Part> addPart(double x, double y, Values&&... values) {
        return add(drawer_->injector().instantiate<Part>(std::forward<Values>(values)...), x, y);
    }
    /// The same for one that wants nothing but its look, as an Amount.
    template <class Part>
    std::shared_ptr<Part> addPart(double x, double y, typename Part::Look look) {
        return add(drawer_->injector().instantiate<Part>(std::move(look)), x, y);
    }
    template <class Part>
    std::shared_ptr<Part> add(std::shared_ptr<Part> part, double x = 0, double y = 0) {
        place(part, x, y);
        return part;
    }

    /// The part's middle comes to where its corner was.
    template <class Part>
    static std::shared_ptr<Part> centre(std::shared_ptr<Part> part) {
        setDockPivot(*part, Dock::CENTER);
        return part;
    }
    /// The part stays where it is, but turns and grows about its middle; that is its place now.
    template <class Part>
    static std::shared_ptr<Part> turnAboutMiddle(std::shared_ptr<Part> part) {
        keepPlace(*part, Dock::CENTER);
        return part;
    }

protected:
    /// Calls the function when the object, or anything in it, is tapped.
    static void onTap(platform::DisplayObject& object, Click tapped);

    explicit Composer(platform::Container& canvas) : canvas_(canvas) {}

    Inject<Drawer> drawer_;

private:
    void place(const std::shared_ptr<platform::DisplayObject>& part, double x, double y);

    platform::Container& canvas_;
};

}  // namespace quill
