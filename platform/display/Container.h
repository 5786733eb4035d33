#pragma once

#include <memory>
#include <vector>

#include "platform/display/DisplayObject.h"

namespace platform {

/// A display object that holds others. Its children are drawn in order, the last one on top.
class Container : public DisplayObject {
public:
    Container();
    ~Container() override;

    /// Puts the child on top; a child of another container leaves that first, by its removeChild().
    void addChild(std::shared_ptr<DisplayObject> child);
    /// 0 is the bottom; an index beyond the end means the top.
    virtual void addChildAt(std::shared_ptr<DisplayObject> child, int index);
    virtual void removeChild(DisplayObject& child, bool dispose = false);
    void removeChildren(bool dispose = false);

    int count() const { return static_cast<int>(children_.size()); }
    const std::vector<std::shared_ptr<DisplayObject>>& children() const { return children_; }
    /// The place of the child, -1 for an object that is none.
    int indexOf(const DisplayObject& child) const;
    void setIndex(DisplayObject& child, int index);
    /// Whether the object is this one or lies anywhere inside it.
    bool contains(const DisplayObject* object) const;

    /// Sorts the children by `before(a, b)`; equal ones keep their order.
    void sortChildren(
        const std::function<bool(const DisplayObject&, const DisplayObject&)>& before);

    /// The topmost direct child of the class, or null.
    template <class Class>
    std::shared_ptr<Class> find() const {
        for (auto child = children_.rbegin(); child != children_.rend(); ++child) {
            if (auto found = std::dynamic_pointer_cast<Class>(*child)) return found;
        }
        return nullptr;
    }

    /// Around all children, also those that are hidden now: a layout holds while they come and go.
    Rectangle contentBounds() const override;
    DisplayObject* hitTest(Point local) override;
    void draw(Painter& painter) override;
    void dispose() override;

private:
    void enter(Scene* scene, Objects& listeners) override;

    std::vector<std::shared_ptr<DisplayObject>> children_;
};

}  // namespace platform
