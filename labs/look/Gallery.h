/*
 * Declares the gallery screen and its chain of popups, whose base class does the layout and leaves
 * the title and the next step to two small subclasses.
 */
#pragma once

#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

// A declaration is enough for the Inject member below; the source file includes the full header,
// as it calls build.
class DrawNotificationIcon;

/// Every control in every state, for those who build and judge them
class Gallery : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void addButtons();
    void addStates(const char* key, const char* label, double y);
    void addChoices();
    void addFields();
    void addMarchers();
    void addChoosing();

    Inject<DrawNotificationIcon> counts_;
    Inject<WindowController> windows_;
    List<int> marchers_;
    // Empty until addMarchers runs; afterwards both the slider and the list write to it.
    std::shared_ptr<platform::Text> chosen_;
};

/// One popup over another: each opens the next.
class GalleryPopup : public SpecialPopupView {
protected:
    explicit GalleryPopup(std::string title) : title_(std::move(title)) {}
    void init() override;
    void compose() override;
    // Called by the "Next" button that compose adds.
    virtual void openNext() = 0;

    // Protected, not private, because FirstGalleryPopup opens the second popup through it.
    Inject<WindowController> windows_;

private:
    std::string title_;
};
class FirstGalleryPopup : public GalleryPopup {
public:
    FirstGalleryPopup() : GalleryPopup("A popup") {}
    void openNext() override;
};
class SecondGalleryPopup : public GalleryPopup {
public:
    SecondGalleryPopup() : GalleryPopup("Above the other") {}
    void openNext() override;
};

}  // namespace quill
