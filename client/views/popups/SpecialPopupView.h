#pragma once

#include "client/views/ViewComponent.h"
#include "platform/data/Result.h"

namespace quill {

class MatchActivity;
class ServerConfigData;
class TextField;
class WindowController;

/// The base of the popup windows: a picture in the middle of the screen, which is shaded or
/// softened behind it. It fades in and out and tells how it was closed (WindowResult).
class SpecialPopupView : public ViewComponent {
public:
    bool isClosing() const override { return isClosing_; }

protected:
    /// For init(): the picture behind the content, by its path below "img/".
    void preloadBackground(const std::string& path);

    /// Fades in before a softened and shaded picture of the screen; while a match is played the
    /// board stays as it is. A tap beside the popup closes it.
    void compose() override;
    /// The same before the shaded picture, wherever it is.
    void composeShaded();
    /// The same before a plain shroud, wherever it is.
    void composeWithoutBlur(const Shroud& shroud = Shrouds::POPUP);
    /// Covers all that one sees by a softened and shaded picture of it.
    std::shared_ptr<platform::DisplayObject> addBlurShroud();
    /// Taps beside the popup do nothing from now on.
    void ignoreShroud();
    /// Or they close it without a sound.
    void closeQuietlyOnShroud();
    /// Or they do so only while nothing is typed there.
    void keepTyped(std::shared_ptr<TextField> field);

    /// Lets all that the popup shows so far spring up together, and gives it back as one.
    std::shared_ptr<Group> popIn();
    /// Lets the content spring up. Its place stays.
    void rewardPopIn(const std::shared_ptr<platform::DisplayObject>& content);

    /// What the keys for going back do. By itself: what a tap beside the popup does, whatever is
    /// typed.
    virtual void goBack();

    /// From now on a tap anywhere closes the popup.
    void closeOnTap();
    /// The same as soon as it has sprung up: who taps before that hasn't seen it.
    void closeOnLaterTap();
    /// What lies on the popup's picture. Places count from the upper left corner of that.
    std::shared_ptr<Group> addPage();

    // The ways out. The first one counts.
    void dispatchConfirm();
    void closeFromButton();
    void closeWithSound();
    void close();

    void abandon() override;

    /// The picture behind the content and half its size: its edges, seen from the middle.
    std::shared_ptr<platform::Image> background_;
    double centerX() const { return background_->width() / 2; }
    double centerY() const { return background_->height() / 2; }

private:
    platform::Result<std::shared_ptr<platform::Texture>> paintSoftly(platform::Point corner,
                                                                     int width, int height);
    void composeOn(std::shared_ptr<platform::DisplayObject> shroud);
    void onFadedOut();

    Inject<MatchActivity> activity_;
    Inject<ServerConfigData> serverConfig_;
    Inject<WindowController> windows_;
    std::string backgroundPath_;
    std::shared_ptr<platform::DisplayObject> shroud_;
    std::shared_ptr<TextField> typed_;  // null for a popup that may always be closed
    bool isClosing_ = false;
};

}  // namespace quill
