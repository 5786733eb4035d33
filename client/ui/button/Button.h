#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "base/Inject.h"
#include "client/ui/Group.h"
#include "platform/tween/Tweener.h"

namespace platform {
class Armature;
class Display;
struct TouchEvent;
}  // namespace platform

namespace quill {

class BoneAssetLoader;
class PlatformConstants;

/// Does something when it is tapped. It shrinks a little under the finger, or lights up under the
/// mouse, and takes touches exactly when it is enabled and doesn't wait.
class Button : public Group {
public:
    Button();
    void postConstruct();

    /// The callbacks run in the order in which they came.
    void addClickCallback(std::function<void()> callback);
    void clearClickCallbacks() { callbacks_.clear(); }

    /// The picture below all else in the button, in place of the last one.
    virtual void setBackground(const std::shared_ptr<platform::DisplayObject>& background);

    void setEnabled(bool enabled);
    bool enabled() const { return enabled_; }
    /// The grey look alone: the button goes on working.
    void showAsDisabled();
    void showAsEnabled();
    /// Disabled buttons are pale, and only half grey.
    void setSubtleDisable(bool subtle);

    /// Takes touches in a rectangle of this size about its middle, whatever it shows.
    void setHitSize(std::optional<platform::Point> size);
    void setHideMouseOver(bool hide) { hideMouseOver_ = hide; }
    void showTapUp();

    /// Turns a wheel in place of the label while what the button does waits for a server.
    void startSpinner();
    void endSpinner();

    void addChildAt(std::shared_ptr<platform::DisplayObject> child, int index) override;
    void removeChild(platform::DisplayObject& child, bool dispose = false) override;
    /// The value is ignored: see above.
    void setTouchable(bool touchable) override;
    platform::DisplayObject* hitTest(platform::Point local) override;
    void dispose() override;

protected:
    /// Lets the content shrink towards its middle.
    virtual void alignContainer();
    virtual void updateSpinner() {}

    /// Where the label is, and the wheel in its place.
    virtual platform::Point middle() const;

    bool spinning() const { return spinning_; }
    platform::Rectangle backgroundBounds() const;

private:
    void onTouch(const platform::TouchEvent& event);
    void onTap();
    void press(const platform::TouchEvent& event);
    void hover(const platform::TouchEvent& event);
    void scaleContainer(double scale, double seconds);
    void showSpinner();
    std::shared_ptr<platform::Filter> grey() const;

    Inject<PlatformConstants> platform_;
    Inject<platform::Display> display_;
    Inject<platform::Tweener> tweener_;
    Inject<BoneAssetLoader> boneLoader_;

    std::vector<std::function<void()>> callbacks_;
    std::shared_ptr<platform::Container> container_;
    std::shared_ptr<platform::DisplayObject> background_;
    std::shared_ptr<platform::Armature> spinner_;
    std::optional<platform::Rectangle> hitBox_;
    bool enabled_ = true;
    bool looksDisabled_ = false;
    bool subtleDisable_ = false;
    bool spinning_ = false;
    bool isMouseOver_ = false;
    bool hideMouseOver_ = false;
};

}  // namespace quill
